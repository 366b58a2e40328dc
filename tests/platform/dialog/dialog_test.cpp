/*
 * Tests dialogs with their controls and validators, mostly as a person meets them. Execute does
 * not return until the dialog closes, so the deeds done inside are handed to InNextDialog
 * beforehand; other tests call Create and work the controls directly. The dialogs come from the
 * "samples" module or from text written in the test. Controls report to their dialog through the
 * table in its Find, and validators report to a string, so the small classes here turn events into
 * text that can be compared.
 */
#include "platform/window/dialogs/dialog.h"

#include "platform/qt/toolkit.h"
#include "platform/resource/dialog_text.h"
#include "platform/resource/module.h"
#include "platform/testing/person.h"
#include "platform/window/application.h"
#include "platform/window/clipboard.h"
#include "platform/window/controls/validator.h"

#include <QAbstractEventDispatcher>
#include <QApplication>
#include <QClipboard>
#include <QGuiApplication>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QScreen>

#include <gmock/gmock.h>

using namespace testing;

namespace {

// These numbers must agree with the controls of dialog 4001 in the module.
constexpr uint32_t Name = 3001, Keypad = 3002, Arrows = 3003, Group = 3004, Meetings = 3020, Browse = 3026;

TModule& Samples()
{
    return *TModule::Load("samples");
}

// Writes down what its controls tell.
class Participant : public TDialog
{
public:
    Participant() : TDialog(nullptr, 4001, &Samples()), NameEdit(this, Name, 25), GroupBox(this, Group) {}

    void SetupWindow() override
    {
        // The base call comes first, as the lines below fill and select in controls that it sets
        // up.
        TDialog::SetupWindow();
        WasVisible = IsVisible();
        // The value needs more than 32 bits and shows whether item data is kept whole.
        GroupBox.AddString("Red", intptr_t(0x1234567890));
        GroupBox.AddString("Blue", 2);
        GroupBox.SetSelIndex(0);
        NameEdit.SetText("Anna");
    }
    bool Find(TMessage& message) override
    {
        using Self = Participant;
        // Each notice gets its own letter, so the order and number of reports can be read from one
        // string. What the table does not answer goes on to TDialog.
        static constexpr TResponse<Self> table[] = {
            OnNotice<Self, &Self::Noted<'n'>>(Name, notice::Changed),
            OnNotice<Self, &Self::Noted<'g'>>(Group, notice::Selected),
            OnNotice<Self, &Self::Noted<'l'>>(Meetings, notice::Selected),
            OnNotice<Self, &Self::Noted<'d'>>(Meetings, notice::DoubleClicked),
            OnNotice<Self, &Self::Noted<'u'>>(Arrows, notice::Selected),
            OnCommand<Self, &Self::Noted<'b'>>(Browse),
        };
        return Answer(table, *this, message) || TDialog::Find(message);
    }

    // The letter is a template argument because the table takes member functions without
    // arguments; each letter makes a function of its own.
    template <char Letter>
    void Noted()
    {
        Told += Letter;
    }
    std::string Told;
    // Begins as true, so the check for false also fails if SetupWindow never ran.
    bool WasVisible = true;
    TEdit NameEdit;
    TComboBox GroupBox;
};

} // namespace

TEST(Dialog, AnswersWithTheButtonThatClosedIt)
{
    // Ok gives 1; Cancel, Escape and a close message give 2. In the last row two Tabs reach
    // Cancel, and Enter then presses the button with the focus instead of the default one.
    struct
    {
        std::function<void(TDialog&)> Deed;
        int Result;
    } const cases[] = {
        {[](TDialog& open) { person::Press(open, control::Ok); }, 1},
        {[](TDialog& open) { person::Press(open, control::Cancel); }, 2},
        {[](TDialog&) { person::Key(key::Enter); }, 1},
        {[](TDialog&) { person::Key(key::Escape); }, 2},
        {[](TDialog& open) { open.Send(msg::Close); }, 2},
        {[](TDialog&) { person::Key(key::Tab), person::Key(key::Tab), person::Key(key::Enter); }, 2},
    };
    // One object goes through all the cases, so a closed dialog must be able to open again.
    TDialog dialog(nullptr, 4000, &Samples());
    for (auto& one : cases) {
        person::InNextDialog(one.Deed);
        EXPECT_EQ(dialog.Execute(), one.Result);
    }
    // A dialog that the module does not have gives -1 instead of opening.
    EXPECT_EQ(TDialog(nullptr, 4999, &Samples()).Execute(), -1);
}

// A view closes, say, while a question is open.
TEST(Dialog, EndsWithTheWindowThatItBelongsTo)
{
    auto* owner = new TWindow;
    owner->Create();
    person::InNextDialog([&](TDialog& open) {
        // Closing the owner unwinds both loops: the question returns Cancel although it has no
        // such button, and then the dialog itself ends with 2.
        person::InNextDialog([&](TDialog&) { owner->CloseWindow(); });
        EXPECT_EQ(MessageBox(&open, "Go on?", "Poll", BoxButtons::YesNo), control::Cancel);
        EXPECT_FALSE(open.IsVisible());
    });
    EXPECT_EQ(TDialog(owner, 4000, &Samples()).Execute(), 2);
}

TEST(Dialog, TakesTheLetterOfAButton)
{
    person::InNextDialog([](TDialog&) { person::Type("n"); });
    EXPECT_EQ(MessageBox(nullptr, "Go on?", "Poll", BoxButtons::YesNo, BoxIcon::Question), control::No);
}

// "Mayer" says neither yes nor no to a question that its first letter has raised.
TEST(Dialog, IsNotAnsweredByTheRestOfAWord)
{
    Participant dialog;
    person::InNextDialog([&](TDialog& open) {
        dialog.NameEdit.SetFocus();
        person::Type("M");
        person::InNextDialog([](TDialog& box) {
            // These letters hold both a y and an n, and either would answer the box if it took
            // keys typed on from the edit. Pressing Yes afterwards is a deliberate choice and
            // counts.
            person::Type("ayer N");
            EXPECT_TRUE(box.IsVisible());
            person::Press(box, control::Yes);
        });
        EXPECT_EQ(MessageBox(&open, "With names?", "Roster", BoxButtons::YesNo), control::Yes);
        person::Press(open, control::Cancel);
    });
    dialog.Execute();
}

TEST(Dialog, IsSetUpBeforeItShows)
{
    Participant dialog;
    person::InNextDialog([](TDialog& open) {
        person::Look(open, "participant");
        EXPECT_EQ(open.GetItemText(Name), "Anna");
        EXPECT_EQ(open.GetItemText(Group), "Red");
        EXPECT_TRUE(open.Item(Name)->HasFocus());
        person::Type("Bob"); // over the selected text
        person::Fill(open, Keypad, "7");
        person::Press(open, control::Ok);
    });
    EXPECT_EQ(dialog.Execute(), 1);
    EXPECT_FALSE(dialog.WasVisible);
    EXPECT_EQ(dialog.NameEdit.GetText(), "Bob"); // still there after closing
    EXPECT_EQ(dialog.GroupBox.GetItemData(0), intptr_t(0x1234567890));
}

namespace {

// Puts itself into the corner before all its text is there.
struct Corner : TDialog
{
    Corner() : TDialog(nullptr, 4001, &Samples()) {}
    void SetupWindow() override
    {
        TDialog::SetupWindow();
        TRect work = screen::WorkArea();
        TSize size = Bounds().Size();
        // The place is worked out from the size before the long text below makes the dialog grow.
        MoveTo({work.right - size.cx, work.bottom - size.cy});
        SetItemText(3030, std::string(400, 'x') + "\n\n\n\n\n\n");
    }
};

} // namespace

TEST(Dialog, StaysInTheCornerWhenItGrows)
{
    person::InNextDialog([](TDialog& open) {
        TRect work = screen::WorkArea(), place = open.Bounds();
        // Growth has to go up and to the left, so both edges still touch the work area.
        EXPECT_EQ(place.right, work.right);
        EXPECT_EQ(place.bottom, work.bottom);
        // Staying in the corner is not enough: the dialog must also have become tall enough for
        // its text.
        EXPECT_LE(open.NeededSize().cy, open.ClientRect().Height());
        person::Press(open, control::Cancel);
    });
    Corner().Execute();
}

TEST(Dialog, ComesBackWhenTheScreenGetsSmaller)
{
    TDialog dialog(nullptr, 4001, &Samples());
    ASSERT_TRUE(dialog.Create());
    TRect work = screen::WorkArea();
    // Only 40 pixels each way are left inside the work area.
    dialog.MoveTo({work.right - 40, work.bottom - 40});
    QScreen* screen = QGuiApplication::primaryScreen();
    // The screen cannot really shrink here, so Qt's signal is sent by hand with the geometry
    // unchanged. The dialog must come back until it just touches both edges.
    emit screen->availableGeometryChanged(screen->availableGeometry());
    EXPECT_EQ(dialog.Bounds().right, work.right);
    EXPECT_EQ(dialog.Bounds().bottom, work.bottom);
}

TEST(Dialog, RestsOnceItIsLaidOut)
{
    TDialog dialog(nullptr, 4001, &Samples());
    ASSERT_TRUE(dialog.Create());
    auto* events = QAbstractEventDispatcher::instance();
    int turns = 0;
    // processEvents returns false once nothing is waiting. A layout that keeps causing another
    // would never get there and would run into the limit of 50.
    while (turns < 50 && events->processEvents(QEventLoop::AllEvents))
        turns++;
    EXPECT_LT(turns, 50);
}

namespace {

struct FromText : TDialog
{
    explicit FromText(std::string_view text) : TDialog(nullptr, resource::ReadDialog(text), nullptr) {}
};

} // namespace

TEST(Dialog, IsMadeAnewFromItsResource)
{
    FromText dialog(R"(dialog 1 "Twice"
  edit 11 "Fixed:" readonly
  edit 12 "Number:" spin 13 range 1 9
  check 14 "On" checked
  tabs 15
    tab "One"
      edit 16
    tab "Two"
  list 17 "Only shown:" readonly
  buttons ok cancel)");
    // The second run must find everything as the text describes it. The box unchecked in the first
    // run is checked again, and the list holds no entry left over.
    for (int run = 1; run <= 2; run++) {
        SCOPED_TRACE(run);
        person::InNextDialog([](TDialog& open) {
            EXPECT_EQ(dynamic_cast<TTabControl&>(*open.Item(15)).GetCount(), 2);
            // Control 16 lies on the first tab, which is the one in front.
            EXPECT_TRUE(open.Item(16)->IsVisible());
            EXPECT_EQ(open.GetItemCheck(14), CheckState::Checked);
            open.SetItemCheck(14, CheckState::Unchecked);
            open.Item(11)->SetFocus();
            person::Type("x");
            EXPECT_EQ(open.GetItemText(11), "");
            auto& shown = dynamic_cast<TListBox&>(*open.Item(17));
            shown.AddString("Anna");
            // The click lands on the only entry, yet a list that is only shown selects nothing.
            person::Click(shown, {5, 5});
            EXPECT_EQ(shown.GetSelIndex(), -1);
            open.SetItemText(12, "3");
            open.Item(12)->SetFocus();
            // The arrow key works through the spin control tied to the edit, from 3 to 4 within
            // its range of 1 to 9.
            person::Key(key::Up);
            EXPECT_EQ(open.GetItemText(12), "4");
            person::Key(key::Escape);
        });
        dialog.Execute();
    }
}

TEST(Dialog, LeadsTheTabKeyThroughItsControls)
{
    FromText dialog(R"(dialog 1 "Order"
  edit 11
  row
    edit 12 default
    check 13 "Check"
  tabs 14
    tab "Page"
      edit 15
  edit 16
  buttons ok cancel)");
    person::InNextDialog([](TDialog& open) {
        EXPECT_TRUE(open.Item(12)->HasFocus());
        // Presses Tab the given number of times and collects the control that has the focus after
        // each.
        auto next = [](int count) {
            std::vector<uint32_t> order;
            for (int i = 0; i < count; i++) {
                person::Key(key::Tab);
                order.push_back(TWindow::FocusWindow()->Id());
            }
            return order;
        };
        // The focus starts on 12, the default. The tab control is a stop itself, followed by its
        // page, and after Cancel the round begins again at 11.
        EXPECT_THAT(next(8), ElementsAre(13, 14, 15, 16, control::Ok, control::Cancel, 11, 12));
        // Control 16 leaves its place before Ok and now follows 11, so the round from 12 meets it
        // last.
        open.Item(16)->SetTabAfter(open.Item(11));
        EXPECT_THAT(next(7), ElementsAre(13, 14, 15, control::Ok, control::Cancel, 11, 16));
        person::Press(open, control::Cancel);
    });
    dialog.Execute();
}

TEST(List, KeepsWhatIsChosenWhenEntriesComeAndGo)
{
    TListBox list(nullptr, 1, {0, 0, 100, 100}, true);
    for (auto entry : {"a", "b", "c"})
        list.AddString(entry);
    list.SetSel(0, true);
    list.SetSel(2, true);
    // With a and c chosen at 0 and 2, an entry put in front moves them to 1 and 3. Deleting a at 1
    // then leaves c at 2.
    list.InsertString(0, "new");
    EXPECT_THAT(list.GetSelIndexes(), ElementsAre(1, 3));
    list.DeleteString(1);
    EXPECT_THAT(list.GetSelIndexes(), ElementsAre(2));

    TComboBox combo(nullptr, 2, TComboBox::Kind::DropDown);
    // This text matches no entry, so changes to the list must not overwrite it.
    combo.SetText("typed");
    combo.AddString("a");
    combo.InsertString(0, "b");
    combo.DeleteString(1);
    EXPECT_EQ(combo.GetText(), "typed");
}

// Only a person's choice is told, but an edit tells whoever sets its text.
TEST(Dialog, ControlsTellWhatAPersonDoes)
{
    Participant dialog;
    ASSERT_TRUE(dialog.Create());
    // Empties the record first, so each result holds only what the one deed caused.
    auto told = [&](const std::function<void()>& deed) {
        dialog.Told.clear();
        deed();
        return dialog.Told;
    };
    auto& meetings = dynamic_cast<TListBox&>(*dialog.Item(Meetings));
    meetings.AddString("May");
    meetings.AddString("June");

    EXPECT_EQ(told([&] { dialog.GroupBox.SetSelIndex(1); }), "");
    EXPECT_EQ(told([&] { person::Choose(dialog, Group, "Red"); }), "g");
    EXPECT_EQ(told([&] { meetings.SetSelIndex(0); }), "");
    EXPECT_EQ(told([&] { person::Choose(dialog, Meetings, "June"); }), "l");
    EXPECT_EQ(told([&] { dialog.NameEdit.SetText("Anna"); }), "n");
    // Two letters make three notices, so the edit reports every step of the change and not just
    // the outcome.
    EXPECT_EQ(told([&] { person::Fill(dialog, Name, "Jo"); }), "nnn");
    EXPECT_EQ(told([&] { person::Press(dialog, Browse); }), "b");

    dialog.SetItemText(Keypad, "998");
    person::Press(dialog, Keypad);
    // The first key goes from 998 to 999, the upper end. The second changes nothing and is not
    // told, hence a single "u".
    EXPECT_EQ(told([&] { person::Key(key::Up), person::Key(key::Up); }), "u");
    EXPECT_EQ(dialog.GetItemText(Keypad), "999");
}

// What the resource describes can be covered, freed, or go to a window that is no dialog.
TEST(Dialog, LetsTheProgramMoveItsControls)
{
    TWindow elsewhere;
    elsewhere.SetStyle(WindowStyle::Visible | WindowStyle::Overlapped);
    ASSERT_TRUE(elsewhere.Create());
    TDialog dialog(nullptr, 4001, &Samples());
    // Declared after its parent, so it is destroyed before it.
    TWindow own(&dialog);
    ASSERT_TRUE(dialog.Create());
    TWindow *list = dialog.Item(Meetings), *browse = dialog.Item(Browse), *group = dialog.Item(Group);
    dialog.PlaceOver(Meetings, own);
    EXPECT_EQ(own.Bounds(), list->Bounds());

    // Once in another window the button is no longer laid out by the dialog, and keeps the bounds
    // set here.
    browse->SetParent(&elsewhere);
    browse->SetBounds({5, 6, 100, 40});
    browse->SetTabAfter(group); // no neighbour any more
    EXPECT_THAT(elsewhere.Children(), ElementsAre(browse));
    group->MoveTo({1, 2});
    // The dialog must forget a freed control, or the new layout below would reach for it.
    delete dialog.Item(Keypad);
    dialog.SetSize({700, 600}); // everything else finds a new place
    dialog.Show();
    PumpMessages();
    // The window laid over the list follows it to its new place, while the two controls moved by
    // hand stay where they were put.
    EXPECT_EQ(own.Bounds(), list->Bounds());
    EXPECT_GT(own.Bounds().top, 200);
    EXPECT_EQ(browse->Bounds(), TRect(5, 6, 100, 40));
    EXPECT_EQ(group->Bounds().TopLeft(), (TPoint{1, 2}));
}

TEST(Dialog, GreysAndHidesALabelWithItsField)
{
    TDialog dialog(nullptr, 4001, &Samples());
    ASSERT_TRUE(dialog.Create());
    // The label is found by its text and looked up afresh at each call. The cast at the end gives
    // both returns the same type, which the lambda needs.
    auto label = [&] {
        for (TWindow* child : dialog.Children()) {
            if (child->Title() == "&Group:")
                return child;
        }
        return static_cast<TWindow*>(nullptr);
    };
    // Only the field is named here; the label has to follow by itself.
    dialog.EnableItem(Group, false);
    EXPECT_FALSE(label()->IsEnabled());
    dialog.ShowItem(Group, false);
    EXPECT_FALSE(label()->IsVisible());
    dialog.ShowItem(Group);
    EXPECT_TRUE(label()->IsVisible());
}

// Validators.

namespace {

struct DigitsOnly : TValidator
{
    explicit DigitsOnly(std::string& errors) : Errors(errors) {}
    // An empty text passes, since it contains nothing that is not a digit.
    bool IsValid(std::string_view text) override { return text.find_first_not_of("0123456789") == text.npos; }
    // Notes the refused text instead of opening a box, so a test can count the complaints.
    void Error(TEdit& edit) override { Errors += edit.GetText() + ";"; }
    std::string& Errors;
};

struct Judged : TDialog
{
    Judged() : TDialog(nullptr, 4001, &Samples()), One(this, Name), Two(this, Keypad)
    {
        One.SetValidator(std::make_unique<DigitsOnly>(Errors));
        Two.SetValidator(std::make_unique<DigitsOnly>(Errors));
    }
    // Stands before the edits because their validators refer to it: members go in reverse order,
    // so it outlives them.
    std::string Errors;
    TEdit One, Two;
};

} // namespace

TEST(Validator, JudgesAnEditThatLosesTheFocus)
{
    Judged dialog;
    ASSERT_TRUE(dialog.Create());
    person::Fill(dialog, Name, "1.5");
    // The dot is refused only when the edit is left; while typing it is accepted.
    EXPECT_EQ(dialog.One.GetText(), "1.5");

    // Neither Help nor Browse counts as leaving the edit for good, so nothing is judged yet.
    person::Press(dialog, control::Help);
    person::Press(dialog, Browse);
    EXPECT_EQ(dialog.Errors, "");

    dialog.One.SetFocus();
    // Tab does count: one complaint is made and the focus comes back.
    person::Key(key::Tab);
    EXPECT_EQ(dialog.Errors, "1.5;");
    EXPECT_TRUE(dialog.One.HasFocus());
}

TEST(Edit, TakesAPasteWholeOrNotAtAll)
{
    // The text goes between the two blanks of "Dr.  sen.", 9 characters long. Anna makes 13, which
    // fits; Annabella would make 18 and is refused whole, not cut. A line end at the close is
    // dropped, and one in the middle becomes a blank unless the edit has many lines. A letter that
    // the edit cannot hold refuses the whole paste too.
    const struct
    {
        const char16_t* Pasted;
        std::string Text, Told;
        bool ManyLines = false;
    } cases[] = {
        {u"Anna\r\n", "Dr. Anna sen.", ""},
        {u"A\nB", "Dr. A B sen.", ""},
        {u"A\nB", "Dr. A\nB sen.", "", true},
        {u"Annabella", "Dr.  sen.", "no room"},
        {u"Annabella", "Dr.  sen.", "no room", true},
        {u"\u0141ucja", "Dr.  sen.", "cannot be kept"},
        {u"\u0141ucja", "Dr.  sen.", "cannot be kept", true},
    };
    for (const auto& one : cases) {
        TEdit name(nullptr, Name, 14, "", {0, 0, 200, 100}, one.ManyLines);
        name.Create();
        name.SetText("Dr.  sen.");
        name.SetSelection(4, 4);
        Toolkit().clipboard()->setText(QString::fromUtf16(one.Pasted));
        std::string told;
        // Prepared only where a message is expected, or the deed would be left waiting for a later
        // dialog.
        if (!one.Told.empty())
            person::InNextDialog([&](TDialog& box) {
                for (TWindow* child : box.Children())
                    told += child->Title();
                person::Press(box, control::Ok);
            });
        if (auto* lines = qobject_cast<QPlainTextEdit*>(name.Widget()))
            lines->paste();
        else
            static_cast<QLineEdit*>(name.Widget())->paste();
        PumpMessages();
        EXPECT_EQ(name.GetText(), one.Text);
        // Compares whether a message came at all, since the search below finds an empty text in
        // anything.
        EXPECT_EQ(told.empty(), one.Told.empty());
        EXPECT_NE(told.find(one.Told), told.npos) << told;
    }
}

TEST(Validator, TwoWrongEditsDoNotCallEachOtherForEver)
{
    Judged dialog;
    ASSERT_TRUE(dialog.Create());
    dialog.One.SetText("one");
    dialog.Two.SetText("two");
    dialog.One.SetFocus();
    // Going to the second edit makes the first complain and take the focus back. The second, wrong
    // as well, loses it by that and must not complain in turn.
    person::Press(dialog, Keypad);
    PumpMessages();
    EXPECT_EQ(dialog.Errors, "one;");
    EXPECT_TRUE(dialog.One.HasFocus());
}

TEST(Validator, KnowsANumberOfARange)
{
    // Both ends belong to the range and leading zeros are allowed. Refused are an empty text, a
    // trailing blank, and a number too large for 32 bits.
    TRangeValidator votes(-5, 30);
    for (const char* good : {"-5", "0", "30", "007"})
        EXPECT_TRUE(votes.IsValid(good)) << good;
    for (const char* bad : {"", "-6", "31", "3 ", "x", "99999999999"})
        EXPECT_FALSE(votes.IsValid(bad)) << bad;
}

TEST(Validator, HoldsOkButNotCancel)
{
    Judged dialog;
    person::InNextDialog([&](TDialog& open) {
        dialog.One.SetText("one");
        // Enter stands for Ok, so the wrong edit is judged and the dialog stays open. Cancel then
        // closes it with no second complaint.
        person::Key(key::Enter);
        EXPECT_TRUE(open.IsVisible());
        EXPECT_EQ(dialog.Errors, "one;");
        person::Press(open, control::Cancel);
    });
    EXPECT_EQ(dialog.Execute(), 2);
    EXPECT_EQ(dialog.Errors, "one;");
}

TEST(InputDialog, GivesTheTextOnlyWithOk)
{
    std::string text = "old";
    // Cancel comes first and must leave "old" in place. With Ok, typing replaces the old text and
    // stops at 8 characters, so "a longer one" becomes "a longer".
    for (uint32_t button : {control::Cancel, control::Ok}) {
        person::InNextDialog([&](TDialog& open) {
            person::Look(open, "input");
            person::Type("a longer one");
            person::Press(open, button);
        });
        TInputDialog dialog(nullptr, "New folder", "&Name of the folder:", text, 8);
        EXPECT_EQ(dialog.Execute(), int(button));
        EXPECT_EQ(text, button == control::Ok ? "a longer" : "old");
    }
}
