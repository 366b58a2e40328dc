#include "platform/resource/module.h"
#include "platform/testing/person.h"
#include "platform/window/application.h"
#include "platform/window/controls/validator.h"
#include "tests/x11/desktop.h"

#include <gtest/gtest.h>

using desktop::Press;
using desktop::Until;

namespace {

constexpr uint32_t Name = 3001, Keypad = 3002, Notes = 3005;

TModule& Samples()
{
    return *TModule::Load("samples");
}

} // namespace

TEST(Keyboard, ComposesAccents)
{
    person::InNextDialog([](TDialog& open) {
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
        if (event.Key != key::Other)
            Heard += std::string(event.Ctrl ? "^" : "") + char(event.Key);
    }
    void EvChar(TCharEvent& event) { Heard += std::string("'") + event.Char; }
    std::string Heard;
};

} // namespace

TEST(Keyboard, TellsACommandFromACharacter)
{
    Listener window;
    window.SetBounds({100, 100, 500, 400});
    ASSERT_TRUE(window.Create());
    EXPECT_TRUE(Until([&] { return window.HasFocus(); }));
    Press("1 ctrl+1 a");
    EXPECT_TRUE(Until([&] { return window.Heard == "1'1^1A'a"; })) << window.Heard;
    Press("dead_acute e");
    EXPECT_TRUE(Until([&] { return window.Heard.ends_with("'\xE9"); })) << window.Heard;
}
