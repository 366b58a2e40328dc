#include "platform/testing/person.h"
#include "platform/window/application.h"
#include "platform/window/frames/frame.h"
#include "tests/x11/desktop.h"

#include <QApplication>
#include <gtest/gtest.h>

using desktop::Press;
using desktop::Until;

namespace {

constexpr uint32_t copy = 77, letter = 78;

// Answers a command and notes the keys that it gets.
struct Field : TWindow
{
    explicit Field(TWindow* parent) : TWindow(parent) { ChangeStyle({}, WindowStyle::TabStop); }
    bool Find(TMessage& message) override
    {
        using Self = Field;
        static constexpr TResponse<Self> table[] = {
            OnCommand<Self, &Self::CmCopy>(copy),
            OnMessage<Self, &Self::EvChar>(msg::Char),
        };
        return Answer(table, *this, message) || TWindow::Find(message);
    }
    void CmCopy() { ++Copied; }
    void EvChar(TCharEvent& event) { Typed += event.Char; }
    int Copied = 0;
    std::string Typed;
};

struct Program : TApplication
{
    Program() : TApplication("test")
    {
        auto* client = new TMDIClient;
        TMenuItem edit{.What = TMenuItem::Kind::Popup, .Text = "&Edit", .Items = {{.Id = copy, .Text = "&Copy"}}};
        Frame = new TDecoratedMDIFrame("Main", TMenu({edit}), client);
        Frame->SetAccelerators({{.Key = 'X', .Command = letter}});
        Frame->SetBounds({100, 80, 900, 680});
        SetMainWindow(Frame);
        Frame->Create();
        Frame->Show();
        auto* view = new TWindow;
        First = new Field(view);
        Second = new Field(view);
        First->SetBounds({10, 10, 200, 100});
        Second->SetBounds({10, 110, 200, 200});
        Child = new TMDIChild(*client, "Child", view);
        Child->Create();
        EXPECT_TRUE(Until([&] { return TWindow::ActiveWindow() == Frame; }));
    }
    bool Find(TMessage& message) override
    {
        using Self = Program;
        static constexpr TResponse<Self> table[] = {OnCommand<Self, &Self::CmLetter>(letter)};
        return Answer(table, *this, message) || TApplication::Find(message);
    }
    void CmLetter() { ++Letters; }
    TDecoratedMDIFrame* Frame;
    TMDIChild* Child;
    Field *First, *Second;
    int Letters = 0;
};

} // namespace

TEST(Menus, ByKeyboardWorkOnTheWindowThatHadTheFocus)
{
    Program program;
    program.Second->SetFocus();
    for (const char* keys : {"alt+e c", "alt+e Return", "Alt_L Down Return"}) {
        program.Second->Copied = 0;
        Press(keys);
        EXPECT_TRUE(Until([&] { return program.Second->Copied == 1; })) << keys;
        EXPECT_TRUE(Until([&] { return program.Second->HasFocus(); })) << keys;
    }
    const auto leaveMenu = [](const char* key) {
        ASSERT_TRUE(Until([] { return QApplication::activePopupWidget(); }));
        Press(key);
        ASSERT_TRUE(Until([] { return !QApplication::activePopupWidget(); })); // until then it takes the keys
    };
    Press("alt+e x");
    leaveMenu("Escape");
    Press("a");
    EXPECT_TRUE(Until([&] { return program.Second->Typed == "a"; })) << program.Second->Typed;
    Press("alt+e");
    leaveMenu("F1");
    Press("b");
    EXPECT_TRUE(Until([&] { return program.Second->Typed == "ab"; })) << program.Second->Typed;
    EXPECT_EQ(program.Letters, 0);
    Press("x");
    EXPECT_TRUE(Until([&] { return program.Letters == 1; }));
}

TEST(Children, ThatCameToTheFrontWhileAnotherWindowHadTheKeysGetThem)
{
    Program program;
    auto* other = new TFrameWindow(nullptr, "Other");
    other->SetBounds({0, 0, 90, 60});
    other->Create();
    other->Show();
    ASSERT_TRUE(Until([&] { return TWindow::ActiveWindow() == other; }));
    auto* view = new TWindow;
    auto* field = new Field(view);
    auto* last = new TMDIChild(*program.Frame->MdiClient(), "Last", view);
    last->Create();
    field->SetFocus();
    field->Hide();
    other->Destroy();
    ASSERT_TRUE(Until([&] { return TWindow::ActiveWindow() == program.Frame; }));
    Press("a");
    EXPECT_EQ(program.Frame->MdiClient()->ActiveChild(), last);
}
