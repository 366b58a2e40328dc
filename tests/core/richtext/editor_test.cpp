#include "core/app/base_app.h"
#include "core/richtext/editor/editor_tool_bar.h"
#include "core/richtext/editor/field_editors.h"
#include "core/richtext/rtf/label_reader.h"
#include "core/richtext/rtf/label_writer.h"
#include "core/richtext/rtf/rtf2plain.h"
#include "platform/host/settings.h"
#include "platform/testing/person.h"
#include "platform/window/application.h"
#include "platform/window/clipboard.h"
#include "platform/window/frames/frame.h"

#include <gtest/gtest.h>

namespace {

constexpr uint32_t First = 11, Second = 12;
const TRect Upper{10, 40, 610, 240}, Lower{10, 250, 610, 450};

class Program : public zt5xbaseApp
{
public:
    Program() : zt5xbaseApp("Zentara", nullptr, {TModule::Load("Peltra32")}, {}) { Sounds = false; }
    void SetupViewChild(baseMDIChild&, TView&) override {}
};

// A view with two editors and their bar.
template <class Editor>
class View : public TWindow
{
public:
    View() : TWindow(nullptr, "Editors"), Bar(this), One(this, First, Upper), Other(this, Second, Lower)
    {
        SetStyle(WindowStyle::Overlapped);
        SetBounds({0, 0, 640, 480});
        Bar.SetBounds({0, 0, 640, 36});
        Create();
        Show();
        BringToTop();
        PumpMessages();
        One.SetFocus();
    }
    bool Find(TMessage& message) override
    {
        static constexpr TResponse<View> table[] = {OnMessage<View, &View::EvChar>(msg::Char)};
        return Relay.Find(message) || Answer(table, *this, message) || TWindow::Find(message);
    }
    void EvChar(TCharEvent& event) { Heard += event.Char; }

    std::string Heard;
    EditorToolBar Bar;
    Editor One, Other;
    EditorRelay Relay{*this, Bar};
};

struct Editing : testing::Test
{
    Program App;
};

void Command(SpcEdit& editor, uint32_t command)
{
    EXPECT_TRUE(editor.SendCommand(command));
}

TCommandEnabler Enabler(SpcEdit& editor, uint32_t command)
{
    TCommandEnabler enabler;
    enabler.Id = command;
    editor.AskEnabler(enabler);
    return enabler;
}

} // namespace

TEST_F(Editing, TakesWhatAPersonTypes)
{
    View<SpcChoiceEditor> view;
    SpcEdit& editor = view.One;
    person::Type("caf\xE9 Z\xFCrich");
    EXPECT_EQ(editor.Text().Chars(), "caf\xE9 Z\xFCrich");
    EXPECT_TRUE(editor.IsModified());

    struct
    {
        int Key;
        person::With With;
        std::string Text;
        TextRange Selection;
    } const cases[] = {
        {key::Home, {}, "caf\xE9 Z\xFCrich", {0, 0}},
        {key::Left, {}, "caf\xE9 Z\xFCrich", {0, 0}},
        {key::Right, {.Ctrl = true}, "caf\xE9 Z\xFCrich", {5, 5}},
        {key::Right, {.Ctrl = true, .Shift = true}, "caf\xE9 Z\xFCrich", {5, 11}},
        {key::Back, {}, "caf\xE9 ", {5, 5}},
        {key::Back, {}, "caf\xE9", {4, 4}},
        {key::Enter, {}, "caf\xE9\r", {5, 5}},
        {key::Enter, {.Shift = true}, "caf\xE9\r\n", {6, 6}},
        {key::Up, {.Shift = true}, "caf\xE9\r\n", {5, 6}},
        {key::Up, {}, "caf\xE9\r\n", {0, 0}},
        {key::Delete, {}, "af\xE9\r\n", {0, 0}},
        {key::End, {}, "af\xE9\r\n", {3, 3}},
        {key::End, {.Ctrl = true}, "af\xE9\r\n", {5, 5}},
        {'A', {.Ctrl = true}, "af\xE9\r\n", {0, 5}},
        {key::Right, {}, "af\xE9\r\n", {5, 5}},
        {'A', {.Ctrl = true}, "af\xE9\r\n", {0, 5}},
        {key::Delete, {}, "", {0, 0}},
        {key::Delete, {}, "", {0, 0}},
    };
    for (auto& c : cases) {
        person::Key(c.Key, c.With);
        EXPECT_EQ(editor.Text().Chars(), c.Text) << c.Key;
        EXPECT_EQ(editor.Text().GetSelection(), c.Selection) << c.Key;
    }
}

TEST_F(Editing, OverwritesButNeverALineEnd)
{
    View<SpcChoiceEditor> view;
    view.One.Insert("ab\rc");
    view.One.SetSelection(1, 1);
    person::Key(key::Insert);
    person::Type("xyz");
    EXPECT_EQ(view.One.Text().Chars(), "axyz\rc");
    view.One.SetSelection(1, 1);
    person::Key(key::Enter);
    EXPECT_EQ(view.One.Text().Chars(), "a\rxyz\rc");
    Command(view.One, cmd::EditTypeOver);
    EXPECT_FALSE(screen::Overwrite());
}

// The key that turns it on also asks for a new record.
TEST_F(Editing, EachEditorBeginsWithInserting)
{
    screen::SetOverwrite(true);
    View<SpcStemEditor> view;
    view.One.Insert("room");
    person::Key(key::Home);
    person::Type("A ");
    EXPECT_EQ(view.One.Text().Chars(), "A room");
}

TEST_F(Editing, FollowsTheMouse)
{
    View<SpcStemEditor> view;
    view.One.Insert("one two three");
    TPoint inWord = view.One.TextLines().PointAt(5).Moved(1, 5);
    person::Click(view.One, inWord);
    EXPECT_EQ(view.One.Text().Caret(), 5);
    person::Click(view.One, {590, 5});
    EXPECT_EQ(view.One.Text().Caret(), 13);
    TMouseEvent event{.At = inWord};
    view.One.SendEvent(msg::LButtonDblClk, event);
    EXPECT_EQ(view.One.Text().GetSelection(), (TextRange{4, 7}));
}

TEST_F(Editing, EnterGoesToTheViewWhereItMeansMore)
{
    View<SpcStemEditor> view;
    person::Type("a");
    person::Key(key::Enter);
    EXPECT_EQ(view.One.Text().Chars(), "a");
    EXPECT_EQ(view.Heard, "\r");
}

TEST_F(Editing, FormatsTheSelectionAndWhatIsTypedNext)
{
    View<SpcStemEditor> view;
    SpcEdit& editor = view.One;
    editor.Insert("one two");
    editor.SetSelection(0, 3);
    Command(editor, cmd::Bold);
    EXPECT_EQ(editor.Text().Format(0).Style, style::Bold);
    EXPECT_EQ(editor.Text().Format(3).Style, 0);
    EXPECT_EQ(Enabler(editor, cmd::Bold).State, TCommandEnabler::Check::On);
    editor.SetSelection(0, 7);
    EXPECT_EQ(Enabler(editor, cmd::Bold).State, TCommandEnabler::Check::Mixed);

    editor.SetSelection(4, 4);
    Command(editor, cmd::Italic);
    person::Type("x");
    EXPECT_EQ(editor.Text().Format(4).Style, style::Italic);
    EXPECT_EQ(editor.Text().Format(5).Style, 0) << "the character behind keeps its look";

    int before = editor.Text().Format(0).Height;
    Command(editor, cmd::FontSizeUp);
    EXPECT_EQ(editor.Text().Format(0).Height, LargerFontSize(before, SizeUnit::ScreenHeight));
}

TEST_F(Editing, TakesAFontFromTheDialog)
{
    View<SpcStemEditor> view;
    view.One.Insert("one two");
    view.One.SetSelection(0, 3);
    person::InNextDialog([](TDialog& dialog) {
        person::Choose(dialog, 10, "Times New Roman");
        person::Choose(dialog, 11, "Bold italic");
        person::Choose(dialog, 12, "36");
        person::Look(dialog, "font");
        person::Press(dialog, control::Ok);
    });
    Command(view.One, cmd::Fonts);
    const CharFormat& format = view.One.Text().Format(0);
    EXPECT_STREQ(view.One.Text().Fonts[format.Font].FaceName, "Times New Roman");
    EXPECT_EQ(format.Style, style::Bold | style::Italic);
    EXPECT_EQ(format.Height, PointSizeToLf(36));
    EXPECT_EQ(view.One.Text().Format(3).Style, 0);
}

TEST_F(Editing, TakesAColourOfThePalette)
{
    constexpr uint32_t fifth = 6039 + 5;
    View<SpcStemEditor> view;
    view.One.Insert("one two");
    view.One.SetSelection(0, 3);
    person::InNextDialog([](TDialog& dialog) {
        person::Press(dialog, fifth);
        person::Press(dialog, control::Ok);
    });
    Command(view.One, cmd::Color);
    EXPECT_EQ(view.One.Text().Format(2).Color, 5);
    EXPECT_EQ(view.One.Text().Format(3).Color, 0);
}

TEST_F(Editing, ShrinksUntilItsBoxHoldsTheText)
{
    View<SpcStemEditor> view;
    for (int i = 0; i < 40; ++i)
        view.One.Insert("many words ");
    EXPECT_TRUE(view.One.TextLines().Fits());
    EXPECT_GT(view.One.Text().Format(0).Height, PointSizeToLf(24));
    CharFormat before = view.One.Text().Format(0);
    view.One.SetBounds({0, 0, 50, 20});
    EXPECT_EQ(view.One.Text().Format(0), before) << "the window may grow again";
    view.Other.SetTextFormatted("\\fs48 " + view.One.Text().Chars()); // written on a wider screen
    EXPECT_TRUE(view.Other.TextLines().Fits());
    EXPECT_EQ(view.Other.Text().Format(0).Height, -32) << "a text that was only loaded keeps its sizes";
}

TEST_F(Editing, CopiesWithFormatsAndPastesOtherTexts)
{
    View<SpcStemEditor> view;
    view.One.SetTextFormatted(R"({\rtf1\fs48 one \fs40\b t\'fco})");
    view.One.SetSelection(4, 7);
    person::Key('C', {.Ctrl = true});
    EXPECT_EQ(clipboard::Text(), "t\xFCo");

    view.Other.SetFocus();
    person::Key('V', {.Ctrl = true});
    EXPECT_EQ(view.Other.Text().Chars(), "t\xFCo");
    EXPECT_EQ(view.Other.Text().Format(0), view.One.Text().Format(4));

    const struct
    {
        int Items; // that the choice has before
        std::string Pasted, Stem, Choice;
    } cases[] = {
        {1, "a\r\nb\r\nc", "a b c", "a\rb\rc"},
        {1, "a\n\nb\x01\n", "a  b", "a\r\rb"},
        {9, "a\nb\nc\nd", "a b c d", "a\rb"},
        {1, std::string(1020, '{'), "", ""}, // a record could not hold it, which a message says
    };
    for (const auto& c : cases) {
        View<SpcChoiceEditor> choices;
        choices.One.SetKeyRestrictions(1, 10);
        choices.One.Insert(std::string(size_t(c.Items - 1), '\r'));
        view.One.Clear();
        clipboard::Put(c.Pasted);
        for (SpcEdit* editor : {static_cast<SpcEdit*>(&view.One), static_cast<SpcEdit*>(&choices.One)}) {
            if (c.Stem.empty())
                person::Answer(control::Ok);
            editor->SendCommand(cmd::Paste);
            EXPECT_FALSE(person::IsAnswerLeft());
        }
        EXPECT_EQ(view.One.Text().Chars(), c.Stem);
        EXPECT_EQ(choices.One.Text().Chars().substr(size_t(c.Items - 1)), c.Choice);
    }

    // Of a label with formats, the texts that are too many join the last one.
    View<SpcChoiceEditor> from, to;
    from.One.Insert("x\ry\rz");
    from.One.SetSelection(0, 5);
    Command(from.One, cmd::Copy);
    to.One.SetKeyRestrictions(1, 2);
    to.One.Insert("a\r");
    Command(to.One, cmd::Paste);
    EXPECT_EQ(to.One.Text().Chars(), "a\rxyz");
}

TEST_F(Editing, FindsAndReplaces)
{
    View<SpcStemEditor> view;
    SpcEdit& editor = view.One;
    editor.Insert("aaa");
    editor.SetSelection(0, 0);
    for (int position : {0, 1, 2, -1})
        EXPECT_EQ(editor.Search({.Text = "A"}), position);
    EXPECT_EQ(editor.Search({.Text = "a"}, SpcEdit::SearchWay::Up), 1);

    struct
    {
        TFindRequest Request;
        TextRange Selection;
        std::string Text;
    } const cases[] = {
        {{.Do = TFindRequest::What::Replace, .Find = "one", .Replace = "1"}, {0, 3}, "1 oneone one"},
        {{.Do = TFindRequest::What::Replace, .Find = "one", .Replace = "1"}, {0, 7}, "one oneone one"},
        {{.Do = TFindRequest::What::ReplaceAll, .Find = "one", .Replace = "one one"},
         {0, 0},
         "one one one oneone one one one"},
        {{.Do = TFindRequest::What::ReplaceAll, .Find = "one", .Replace = "oneone", .Down = false},
         {14, 14},
         "oneone oneoneoneone oneone"},
        {{.Do = TFindRequest::What::ReplaceAll, .Find = "one", .Replace = "1", .WholeWord = true},
         {0, 0},
         "1 oneone 1"},
        {{.Do = TFindRequest::What::ReplaceAll, .Find = "one", .Replace = "1"}, {0, 3}, "1 11 1"},
        {{.Do = TFindRequest::What::ReplaceAll, .Find = "one", .Replace = "1"}, {7, 7}, "one one1 1"},
        {{.Do = TFindRequest::What::ReplaceAll, .Find = "one", .Replace = "1", .Down = false}, {7, 7}, "1 1one one"},
    };
    for (auto c : cases) {
        editor.SetTextFormatted("one oneone one");
        editor.SetSelection(c.Selection.From, c.Selection.To);
        editor.SendEvent(msg::FindReplace, c.Request);
        EXPECT_EQ(editor.Text().Chars(), c.Text);
    }
    TFindRequest request{.Find = "two"};
    person::Answer(control::Ok);
    editor.SendEvent(msg::FindReplace, request);
    EXPECT_FALSE(person::IsAnswerLeft());
}

TEST_F(Editing, ChecksTheSpelling)
{
    View<SpcStemEditor> view;
    SpcEdit& editor = view.One;
    editor.SetTextFormatted(R"({\rtf1\fs48 Teh \b quikc\b0  foxx jumsp})");
    person::InNextDialog([&](TDialog& dialog) {
        EXPECT_EQ(editor.Text().GetSelection(), (TextRange{0, 3}));
        person::Look(dialog, "spelling");
        person::Press(dialog, 6305); // ignore
    });
    person::Answer(control::Ok);
    person::InNextDialog([](TDialog& dialog) {
        person::Fill(dialog, 6303, "fox and hound");
        person::Press(dialog, control::Ok);
    });
    person::Answer(control::Cancel);
    editor.SpellCheck();
    EXPECT_FALSE(person::IsAnswerLeft());
    EXPECT_FALSE(editor.Text().IsSelected());
    EXPECT_EQ(editor.Text().Chars(), "Teh quick fox and hound jumsp");
    EXPECT_EQ(editor.Text().Format(4).Style, style::Bold);

    editor.SetTextFormatted("All is well");
    editor.SetSelection(4, 6);
    EXPECT_FALSE(editor.SpellCheck());
    EXPECT_EQ(editor.Text().GetSelection(), (TextRange{4, 6}));
    EXPECT_FALSE(editor.IsModified());
}

TEST_F(Editing, TellsOnceThatThereIsNoDictionary)
{
    constexpr auto machine = host::RegistryRoot::LocalMachine;
    constexpr std::string_view key = "SOFTWARE\\Corvane\\Zentara\\5.0", files = "MainLexFiles";
    host::WriteRegistry(machine, key, files, "none.clx");
    View<SpcStemEditor> view;
    view.One.Insert("Teh");
    person::Answer(control::Ok);
    view.One.SpellCheck();
    EXPECT_FALSE(person::IsAnswerLeft());
    view.One.SpellCheck();
    host::DeleteRegistryValue(machine, key, files);
}

TEST_F(Editing, TheBarShowsAndChangesTheFontOfTheEditorInUse)
{
    View<SpcStemEditor> view;
    auto& families = dynamic_cast<FontFamilyCombo&>(*view.Bar.ChildWithId(6016));
    auto& sizes = dynamic_cast<FontSizeCombo&>(*view.Bar.ChildWithId(6017));
    view.One.SetTextFormatted(R"({\rtf1{\fonttbl{\f0 Arial;}{\f1 Times New Roman;}}\f0\fs36 a\f1\fs40 b})");
    EXPECT_EQ(families.GetSelString(), "Arial");
    EXPECT_EQ(sizes.GetSelPointSize(), 18);
    view.One.SetSelection(0, 2);
    EXPECT_EQ(families.GetSelIndex(), -1);
    EXPECT_EQ(sizes.GetSelPointSize(), 0);

    person::Choose(view.Bar, 6016, "Courier New");
    person::Choose(view.Bar, 6017, "72");
    for (int i : {0, 1}) {
        EXPECT_STREQ(view.One.Text().Fonts[view.One.Text().Format(i).Font].FaceName, "Courier New");
        EXPECT_EQ(view.One.Text().Format(i).Height, PointSizeToLf(72));
    }
    person::Look(view, "editors");

    view.One.SetSelection(1, 1);
    families.SetFocus();
    view.Bar.SendCommand(cmd::SelectAll);
    EXPECT_EQ(view.One.Text().GetSelection(), (TextRange{0, 2})) << "commands mean the editor, not the box";
    families.ShowList();
    person::Key(key::Escape);
    view.BringToTop();
    PumpMessages();
    EXPECT_EQ(TWindow::FocusWindow(), &view.One);
}

TEST_F(Editing, AFontForSomeWordsLeavesTheOthersAsTheyAre)
{
    View<SpcStemEditor> view;
    view.One.Insert("one two");
    view.One.SetSelection(0, 3);
    person::Choose(view.Bar, 6016, "Courier New");
    EXPECT_NE(view.One.Text().Format(0).Font, view.One.Text().Format(4).Font);
    EXPECT_STREQ(view.One.Text().Fonts[view.One.Text().Format(4).Font].FaceName, "Arial");
}

TEST_F(Editing, StoresLabelsAsTheyAlwaysWere)
{
    const std::string head =
        R"({\rtf1\ansi\deff0\deftab720{\fonttbl{\f0\fswiss\fprq2 Arial;}}\deflang1033\pard\plain\f0\fs48\cf1)";
    const std::string converted =
        R"({\rtf1\ansi\deff0\deftab720{\fonttbl{\f0\fswiss\fprg2 Arial;}}\deflang1033\pard\plain\f0\fs48\cf3)";
    struct
    {
        std::string Loaded, Stored;
    } const cases[] = {
        {"", head + "}"},
        {"List Items", head + " List Items}"},
        {head + R"( Is \b this\plain  good?})", head + R"( Is \b this\plain  good?})"},
        {head + R"(\b\i a\b0 b\i0\u\strike c\strike0\u0})", head + R"(\b\i a\b0 b\i0\u\strike c\strike0\u0})"},
        {head + R"(\fs72\cf12\b A\plain\fs48\cf1\par\line  \{b\}\\})",
         head + R"(\fs72\cf12\b A\plain\fs48\cf1\par\line  \{b\}\\})"},
        {converted + R"( Yes\par No})", head + R"( Yes\par No})"},
        {head + R"( Cut \b he)", head + R"( Cut \b he\b0})"},
        {head + R"( Caf\'e9\tab })", head + " Caf\xE9\t}"},
    };
    View<SpcStemEditor> view;
    view.One.SetDefaultFont(tWFONTDESC_tag{DefaultLogFont(400), 0, 24});
    view.One.SetDefaultColor(1, 15, 4);
    for (auto& c : cases) {
        tWSTEM0x01_tag stem;
        stem.Text = c.Loaded;
        view.One.SetEditor(stem);
        EXPECT_FALSE(view.One.IsModified());
        EXPECT_TRUE(view.One.GetEditor(stem));
        EXPECT_EQ(stem.Text, c.Stored);
    }
}

TEST_F(Editing, AChoiceHasAKeyForEachItem)
{
    View<SpcKyLblChoiceEditor> view;
    tWCHOICE0x04_tag choice;
    choice.ZeroKey = 1;
    view.One.SetEditor(choice, true);
    for (int i = 0; i < 12; ++i) {
        person::Type("a");
        person::Key(key::Enter);
    }
    EXPECT_TRUE(view.One.GetEditor(choice));
    EXPECT_EQ(choice.LabelCount, 11);
    EXPECT_EQ(choice.LowestKey, 0);
    EXPECT_EQ(choice.HighestKey, 10);

    View<SpcGrpChoiceEditor> groups;
    for (int i = 0; i < 12; ++i) {
        person::Type("a");
        person::Key(key::Enter);
    }
    EXPECT_TRUE(groups.One.GetEditor(choice));
    EXPECT_EQ(choice.LowestKey, 1);
    EXPECT_EQ(choice.HighestKey, 9);

    View<SpcMaxKeyChoiceEditor> scale;
    EXPECT_TRUE(scale.One.GetEditor(choice, 0, 7));
    EXPECT_EQ(choice.ZeroKey, 1);
    EXPECT_EQ(choice.LabelCount, 8);
    EXPECT_EQ(choice.Kind, pollkind::MaximumKey);
}

TEST_F(Editing, GoesOnAfterARefusedKey)
{
    View<SpcGrpChoiceEditor> view;
    view.One.SetSizeRestrictions(20);
    view.One.Insert("a\ra\ra\ra\ra\ra\ra\ra\rl");
    person::Key(key::Enter); // no key is left for another one
    person::Type("ast");     // no room is left for the last letter
    EXPECT_EQ(view.One.GetLineObjectText(8), "las");
    person::Key(key::Back);
    person::Type("d");
    EXPECT_EQ(view.One.GetLineObjectText(8), "lad");
}

TEST_F(Editing, EachItemIsAnAnswerButForBlankOnesAtTheEnd)
{
    const std::pair<const char*, const char*> cases[] = {
        {"Yes\r\rNo\r \r", "Yes\n\nNo"},
        {"\rYes", "\nYes"},
        {"\r\r", ""},
    };
    for (const auto& [written, stored] : cases) {
        View<SpcKyLblChoiceEditor> view;
        view.One.Insert(written);
        tWCHOICE0x04_tag choice;
        EXPECT_TRUE(view.One.GetEditor(choice));
        EXPECT_EQ(Rtf2Plain().Convert(choice.KeyLabels), stored);
        EXPECT_EQ(choice.HighestKey, std::ranges::count(std::string_view(stored), '\n') + 1);
        EXPECT_EQ(view.One.Text().Chars(), written) << "somebody may be about to write there";
    }
}

TEST_F(Editing, TheSidesOfAComparisonStayApart)
{
    View<SpcPrdCmpLabelEditor> view, again;
    tWCHOICE0x04_tag choice;
    choice.BarLabels = "kept";
    view.One.Insert("Yes");
    view.Other.Insert("No");
    EXPECT_TRUE(GetEditor(choice, view.One, view.Other));
    SetEditor(choice, again.One, again.Other);
    EXPECT_EQ(again.One.Text().Chars() + "|" + again.Other.Text().Chars(), "Yes|No");
    EXPECT_EQ(choice.BarLabels, "kept");
    choice.KeyLabels = "alone";
    SetEditor(choice, again.One, again.Other);
    EXPECT_EQ(again.One.Text().Chars() + "|" + again.Other.Text().Chars(), "alone|");
}

TEST_F(Editing, WhatDoesNotFitIsTold)
{
    View<SpcPromptEditor> view;
    tWPROMPT0x01_tag prompt;
    view.One.Insert(std::string(200, 'x'));
    EXPECT_TRUE(view.One.GetEditor(prompt)) << "without its formatting it fits";

    view.One.Insert(std::string(50, '{')); // takes two bytes each
    view.One.SetModified(false);
    person::Answer(control::Ok);
    EXPECT_FALSE(view.One.GetEditor(prompt));
    EXPECT_FALSE(person::IsAnswerLeft());
    EXPECT_TRUE(view.One.IsModified());
    EXPECT_EQ(prompt.Text.View().substr(0, 20), R"({\rtf1\fs44 xxxxxxxx)");
}

TEST_F(Editing, TellsAndDeletesItsLines)
{
    View<SpcChoiceEditor> view;
    SpcEdit& editor = view.One;
    editor.Insert("one\rtwo\nthree");
    ASSERT_EQ(editor.GetNumLines(), 3);
    EXPECT_EQ(editor.GetLine(1), "two\n");
    EXPECT_EQ(editor.GetLineIndex(SpcEdit::CaretLine), 8);
    EXPECT_EQ(editor.GetLineIndex(3), -1);
    EXPECT_EQ(editor.GetLine(3), "");

    editor.SetSelection(4, 7);
    Command(editor, cmd::Italic);
    EXPECT_EQ(editor.GetStyleChange(), 0);
    editor.SetSelection(5, 9);
    EXPECT_EQ(editor.GetStyleChange(), style::Italic);

    EXPECT_FALSE(editor.DeleteSubText({8, 14}));
    EXPECT_TRUE(editor.DeleteLine(1));
    EXPECT_EQ(editor.Text().Chars(), "one\rthree");
}
