#include "platform/resource/module.h"
#include "platform/testing/person.h"
#include "platform/window/application.h"
#include "platform/window/controls/validator.h"
#include "tests/x11/desktop.h"

#include <gtest/gtest.h>
#include <map>

using desktop::Press;
using desktop::Until;

namespace {

constexpr uint32_t Name = 3001, Keypad = 3002, Notes = 3005, ShownOnly = 3011;

TModule& Samples()
{
    return *TModule::Load("samples");
}

} // namespace

TEST(Keyboard, ComposesAccents)
{
    person::InNextDialog([](TDialog& open) {
        open.SetItemText(Keypad, "7"); // or Enter asks for it
        Press("C a f");
        EXPECT_TRUE(Until([&] { return open.GetItemText(Name) == "Caf"; }));
        Press("dead_acute e");
        EXPECT_TRUE(Until([&] { return open.GetItemText(Name) == "Caf\xE9"; })) << open.GetItemText(Name);
        Press("Return");
    });
    EXPECT_EQ(TDialog(nullptr, 4001, &Samples()).Execute(), 1);
}

TEST(Keyboard, MovesThroughADialog)
{
    person::InNextDialog([](TDialog& open) {
        Press("Tab 1 2 Up");
        EXPECT_TRUE(Until([&] { return open.GetItemText(Keypad) == "13"; })) << open.GetItemText(Keypad);
        Press("alt+t a Return b"); // a new line, not the default button
        EXPECT_TRUE(Until([&] { return open.GetItemText(Notes) == "a\nb"; })) << open.GetItemText(Notes);
        Press("Escape");
    });
    EXPECT_EQ(TDialog(nullptr, 4001, &Samples()).Execute(), 2);
}

TEST(Keyboard, TakesALetterOfAButtonBeforeTheNextKey)
{
    person::InNextDialog([](TDialog& open) {
        open.SetItemText(Keypad, "7");
        Press("alt+s Return");
        EXPECT_TRUE(Until([&] { return !open.IsVisible(); }));
        EXPECT_EQ(open.GetItemCheck(ShownOnly), CheckState::Checked);
    });
    EXPECT_EQ(TDialog(nullptr, 4001, &Samples()).Execute(), 1);
}

namespace {

struct NeedsDigits : TValidator
{
    bool IsValid(std::string_view text) override { return text.find_first_not_of("0123456789") == text.npos; }
    void Error(TEdit& edit) override { MessageBox(edit.Parent(), "Only digits, please.", "Keypad"); }
};

} // namespace

// The edit asks for the focus back while it is on its way to another control, and a box opens between the two.
TEST(Keyboard, ComesBackToAWrongEdit)
{
    TDialog dialog(nullptr, 4001, &Samples());
    TEdit keypad(&dialog, Keypad);
    keypad.SetValidator(std::make_unique<NeedsDigits>());
    person::InNextDialog([&](TDialog& open) {
        bool asked = false;
        person::InNextDialog([&](TDialog& box) {
            asked = true;
            Press("Return");
            EXPECT_TRUE(Until([&] { return !box.IsVisible(); }));
        });
        Press("Tab x Tab");
        EXPECT_TRUE(Until([&] { return asked && keypad.HasFocus(); }));
        Press("BackSpace 7 Return");
        EXPECT_TRUE(Until([&] { return !open.IsVisible(); }));
    });
    EXPECT_EQ(dialog.Execute(), 1);
    EXPECT_EQ(keypad.GetText(), "7");
}

namespace {

struct Listener : TWindow
{
    Listener() { SetStyle(WindowStyle::Visible | WindowStyle::Overlapped); }
    bool Find(TMessage& message) override
    {
        using Self = Listener;
        static constexpr TResponse<Self> table[] = {
            OnMessage<Self, &Self::EvKeyDown>(msg::KeyDown),
            OnMessage<Self, &Self::EvChar>(msg::Char),
        };
        return Answer(table, *this, message) || TWindow::Find(message);
    }
    void EvKeyDown(TKeyEvent& event)
    {
        static const std::map<int, std::string> names = {{key::Home, "Home"},
                                                         {key::Left, "Left"},
                                                         {key::Delete, "Delete"},
                                                         {key::Add, "Add"},
                                                         {key::Enter, "Enter"}};
        const auto name = names.find(event.Key);
        if (event.Key != key::Other)
            Heard +=
                (event.Ctrl ? "^" : "") + (name == names.end() ? std::string(1, char(event.Key)) : name->second) + ' ';
    }
    void EvChar(TCharEvent& event) { Heard += std::string("'") + event.Char + ' '; }
    std::string Heard;
};

} // namespace

// A sign is none of the keys that have a number, and a digit with Ctrl is its place in the row above the letters.
TEST(Keyboard, TellsCommandsFromCharacters)
{
    static constexpr struct
    {
        const char *Layout, *Keys, *Heard;
    } cases[] = {
        {"us(intl)", "1 ctrl+1 a dead_acute e", "1 '1 ^1 A 'a '\xE9 "},
        {"us", "ctrl+2 ctrl+3 ctrl+4 ctrl+5 ctrl+6 ctrl+7 ctrl+0 c", "^2 ^3 ^4 ^5 ^6 ^7 ^0 C 'c "},
        {"us", "exclam numbersign dollar percent ampersand apostrophe parenleft parenright minus period",
         "'! '# '$ '% '& '' '( ') '- '. "},
        {"de", "at bracketleft braceright EuroSign ctrl+1", "'@ '[ '} '\x80 ^1 "},
        {"de", "a lstroke z", "A 'a Z 'z "}, // which no file can hold
        {"fr", "period percent ctrl+ampersand ctrl+eacute ctrl+apostrophe ctrl+agrave", "'. '% ^1 ^2 ^4 ^0 "},
        // By their places: the number pad's 7, 4, point and plus.
        {"us", "79 83 91 86", "Home Left Delete Add '+ "},
        {"us", "Num_Lock 79 83 91 86 Num_Lock", "7 '7 4 '4 '. Add '+ "},
    };
    Listener window;
    window.SetBounds({100, 100, 500, 400});
    ASSERT_TRUE(window.Create());
    EXPECT_TRUE(Until([&] { return window.HasFocus(); }));
    for (const auto& [layout, keys, heard] : cases) {
        desktop::SetLayout(layout);
        window.Heard.clear();
        Press(std::string(keys) + " Return");
        const std::string end = "Enter '\r ";
        EXPECT_TRUE(Until([&] { return window.Heard.ends_with(end); }));
        EXPECT_EQ(window.Heard, heard + end) << layout << ": " << keys;
    }
}
