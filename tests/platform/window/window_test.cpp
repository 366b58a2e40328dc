/*
 * Drives real windows through the toolkit and checks what reaches them: messages, wheel, keys,
 * clicks, commands, focus and the ending of loops. Many tests let Diary windows append a line to a
 * shared list for what they receive, then compare the whole list, so a wrong order, a missing line
 * and a surplus one all show. Posted messages wait until PumpMessages or a running loop fetches
 * them, while sent ones and toolkit events are answered before the call returns.
 */
#include "platform/qt/host.h"
#include "platform/testing/person.h"
#include "platform/window/application.h"
#include "platform/window/scroller.h"

#include <QApplication>
#include <QKeyEvent>
#include <QWheelEvent>

#include <csignal>
#include <gtest/gtest.h>
#include <stdexcept>
#include <thread>

namespace {

constexpr uint32_t first = 0x401, second = 0x402;

// Writes down what reaches it.
class Diary : public TWindow
{
public:
    // The list is held by reference and even the destructor writes to it, so it must be declared
    // before the window and outlive it.
    Diary(std::vector<std::string>& lines, TWindow* parent = nullptr) : TWindow(parent), Lines(lines) {}
    ~Diary() override { Lines.push_back("gone"); }

    // The table gets the first look; a message that it does not answer goes on to TWindow.
    bool Find(TMessage& message) override
    {
        using Self = Diary;
        // Command 77 has an enabler that refuses, 78 has none, and 79 is missing altogether. The
        // Commands test rests on these three cases.
        static constexpr TResponse<Self> table[] = {
            OnMessage<Self, &Self::EvFirst>(first),        OnMessage<Self, &Self::EvSecond>(second),
            OnMessage<Self, &Self::EvKey>(msg::KeyDown),   OnMessage<Self, &Self::EvChar>(msg::Char),
            OnCommand<Self, &Self::CmDo, &Self::CeDo>(77), OnCommand<Self, &Self::CmDo>(78),
        };
        return Answer(table, *this, message) || TWindow::Find(message);
    }
    void CleanupWindow() override
    {
        Lines.push_back("cleanup");
        TWindow::CleanupWindow();
    }

    // Work for the midst of the next `first` message, run once. It lets a test open a nested loop,
    // close the window or throw while a handler is still on the stack.
    std::function<void()> During;

private:
    intptr_t EvFirst(uintptr_t number, intptr_t)
    {
        Lines.push_back("first " + std::to_string(number));
        // The exchange empties During before the call. So the function may set a new During for a
        // later message while it runs, and a nested `first` does not start it again.
        if (During)
            std::exchange(During, nullptr)();
        // The sender gets this back: Send(first, 8) returns 9.
        return intptr_t(number) + 1;
    }
    void EvSecond() { Lines.push_back("second"); }
    void EvKey(TKeyEvent& event)
    {
        Lines.push_back("key " + std::to_string(event.Key));
        DefaultProcessing();
    }
    void EvChar(TCharEvent& event) { Lines.push_back(std::string("char ") + event.Char); }
    void CmDo() { Lines.push_back("command"); }
    void CeDo(TCommandEnabler& enabler) { enabler.Enable(false); }

    std::vector<std::string>& Lines;
};

using Lines = std::vector<std::string>;

// sendEvent delivers at once and does not take the event, so it can live on the stack and the
// notes are complete without a pump.
void Press(TWindow& window, int key, const char* text, Qt::KeyboardModifiers with = {})
{
    QKeyEvent event(QEvent::KeyPress, key, with, text);
    QApplication::sendEvent(host::Client(window), &event);
}

} // namespace

TEST(Messages, PostedOnesArriveInOrderAcrossWindowsAndInsideANestedLoop)
{
    Lines lines;
    Diary one(lines), two(lines);
    one.During = [&] {
        TModalLoop loop;
        two.Post(second);
        // Number 2 already waits ahead of the two messages posted here, so it is the one that ends
        // the nested loop. `second` and number 3 are left for the outer loop. By then During is
        // empty again, and nothing touches the loop that is gone.
        two.During = [&] { loop.End(5); };
        two.Post(first, 3);
        EXPECT_EQ(loop.Run(), 5);
        lines.push_back("loop ended");
    };
    one.Post(first, 1);
    two.Post(first, 2); // waits behind the first one, so the nested loop serves it
    two.During = nullptr;
    PumpMessages();
    PumpMessages();
    EXPECT_EQ(lines, (Lines{"first 1", "first 2", "loop ended", "second", "first 3"}));
}

TEST(Messages, AnotherThreadPostsAndWhatIsForAClosedWindowIsDropped)
{
    Lines lines;
    Diary one(lines);
    auto* gone = new Diary(lines);
    // Taken while the window lives, because the thread posts to it after the deletion.
    TWindowHandle handle = gone->Handle();
    delete gone;
    // Joining before the pump means both posts are made by then, so the result does not hang on
    // timing.
    std::thread([&] {
        TWindow::PostTo(handle, first, 1);
        TWindow::PostTo(one.Handle(), first, 2);
    }).join();
    PumpMessages();
    EXPECT_EQ(lines, (Lines{"gone", "first 2"}));
    EXPECT_EQ(one.Send(first, 8), 9);
}

// A window may close inside its own handler, so the object has to outlive that handler. "cleanup"
// comes at once, yet the nested loop serves "first 9" without freeing the window. Of the two
// "gone", the first is `other`, which ends with the function, and the second is the window, freed
// once the outer loop has control again.
TEST(Windows, CloseAtOnceButAreFreedOnlyWhenTheirLoopTurns)
{
    Lines lines;
    auto* window = new Diary(lines);
    window->SetStyle(WindowStyle::Popup | WindowStyle::Visible);
    window->Create();
    window->During = [&] {
        window->CloseWindow();
        TModalLoop loop;
        Diary other(lines);
        other.During = [&] { loop.End(0); };
        other.Post(first, 9);
        loop.Run();
        // This reads the window after a whole nested loop, which would be a use of freed memory
        // had that loop deleted it.
        lines.push_back("still here: " + std::to_string(window->IsClosing()));
    };
    window->Post(first, 1);
    PumpMessages();
    PumpMessages();
    EXPECT_EQ(lines, (Lines{"first 1", "cleanup", "first 9", "still here: 1", "gone", "gone"}));
}

TEST(Windows, AScrollBarThatComesWhileTheWindowOpensLeavesLessRoom)
{
    struct Scrolled : TWindow
    {
        using TWindow::TWindow;
        int Told = 0;
        void EvSize(TSizeEvent& event)
        {
            // Stored before the bar is set: should SetScroll bring another size message at once,
            // its newer width is not overwritten by this older one.
            Told = event.Client.cx;
            SetScroll(ScrollBar::Vertical, {.Max = 10});
        }
        bool Find(TMessage& message) override
        {
            using Self = Scrolled;
            static constexpr TResponse<Self> table[] = {OnMessage<Self, &Self::EvSize>(msg::Size)};
            return Answer(table, *this, message) || TWindow::Find(message);
        }
    };
    TWindow frame;
    frame.SetStyle(WindowStyle::Overlapped | WindowStyle::Visible);
    auto& content = *new Scrolled(&frame);
    content.ChangeStyle(WindowStyle::None, WindowStyle::VScroll);
    content.SetBounds({0, 0, 100, 100});
    frame.Create();
    // The two checks belong together: the bar has taken some of the 100, and the last width told
    // is the one now in force, so the window heard of its size again after the bar came.
    EXPECT_LT(content.ClientRect().Width(), 100);
    EXPECT_EQ(content.Told, content.ClientRect().Width());
}

TEST(Windows, ScrollWithTheWheel)
{
    TWindow window;
    window.SetStyle(WindowStyle::Visible | WindowStyle::VScroll);
    window.SetBounds({0, 0, 100, 100});
    window.SetScroller(std::make_unique<TScroller>(window, TSize{1, 10}, TSize{0, 50}));
    ASSERT_TRUE(window.Create());
    QPointF at(50, 50);
    // One notch towards the user is -120, in eighths of a degree. The position counts in lines,
    // not pixels, so the expected 3 means three lines of height 10.
    QWheelEvent down(at, at, {}, {0, -120}, Qt::NoButton, Qt::NoModifier, Qt::NoScrollPhase, false);
    QApplication::sendEvent(host::Outer(window), &down); // where the toolkit brings what the client leaves
    EXPECT_EQ(window.Scroller()->Position(), TPoint(0, 3));
}

TEST(Windows, AnExceptionOfAHandlerComesOutOfRunThroughEveryNestedLoop)
{
    // A local class cannot use the automatic variables of its function, so the notes are static.
    // They are cleared in case the test is repeated in one process.
    static Lines notes;
    notes.clear();
    struct Program : TApplication
    {
        Program() : TApplication("test") {}
        void InitMainWindow() override
        {
            auto* main = new Diary(notes);
            main->SetStyle(WindowStyle::Overlapped);
            // The first message replaces During with a function that throws, posts the second and
            // enters a nested loop. The exception then leaves that loop, the first handler and Run
            // in turn, so "never" is not noted, and the main window is already freed when the
            // notes are compared.
            main->During = [main] {
                main->During = [] { throw std::runtime_error("on purpose"); };
                main->Post(first, 2);
                TModalLoop().Run();
                notes.push_back("never");
            };
            main->Post(first, 1);
            SetMainWindow(main);
        }
    } program;
    EXPECT_THROW(program.Run(), std::runtime_error);
    EXPECT_EQ(notes, (Lines{"first 1", "first 2", "gone"}));
}

TEST(Windows, TheEndOfASessionAsksTheMainWindowToClose)
{
    static int asked;
    asked = 0;
    struct Main : TWindow
    {
        // Refuses the first time and agrees the second, so one test sees both answers.
        bool CanClose() override { return ++asked > 1; }
        void SetupWindow() override
        {
            raise(SIGTERM);
            SetTimer(1, 20);
        }
        bool Find(TMessage& message) override
        {
            // A tick raises the signal again only between the refusal and the second question;
            // before the first question and after the second one it does nothing.
            if (message.Id == msg::Timer && !message.Probe && asked == 1)
                raise(SIGTERM);
            return TWindow::Find(message);
        }
    };
    struct Program : TApplication
    {
        Program() : TApplication("test") {}
        void InitMainWindow() override
        {
            SetMainWindow(new Main);
            MainWindow()->SetStyle(WindowStyle::Overlapped);
        }
    } program;
    program.Run();
    EXPECT_EQ(asked, 2);
}

// Ctrl+3 gives a press without a character, although the event carries the text "3". The a with
// two dots has no key code here, hence 0, and its two UTF-8 bytes arrive as the single byte E4.
TEST(Keys, ArriveAsPressAndCharacterAndCtrlDigitIsNoCharacter)
{
    Lines lines;
    Diary window(lines);
    window.SetStyle(WindowStyle::Popup | WindowStyle::Visible);
    window.Create();
    Press(window, Qt::Key_A, "a");
    Press(window, Qt::Key_3, "3", Qt::ControlModifier);
    Press(window, Qt::Key_Adiaeresis, "\xC3\xA4");
    EXPECT_EQ(lines, (Lines{"key 65", "char a", "key 51", "key 0", "char \xE4"}));
}

TEST(Keys, StayWhereTheyAreWhenAWindowWithoutUseForThemIsClicked)
{
    Lines lines;
    TWindow main;
    main.SetStyle(WindowStyle::Popup | WindowStyle::Visible);
    main.SetBounds({0, 0, 300, 100});
    // A Diary answers key messages and takes the focus when clicked; the plain windows here have
    // no handler for keys and must leave it alone.
    auto &one = *new Diary(lines, &main), &two = *new Diary(lines, &main);
    auto& picture = *new TWindow(&main);
    one.SetBounds({0, 0, 100, 100});
    two.SetBounds({100, 0, 200, 100});
    picture.SetBounds({200, 0, 250, 100});
    main.Create();
    person::Click(one, {5, 5});
    EXPECT_TRUE(one.HasFocus());
    for (TWindow* other : {&picture, &main}) {
        // Points count from the clicked window's own corner. The children cover main up to x =
        // 250, so 270 hits its bare part, while 5 lies inside the picture.
        person::Click(*other, {other == &main ? 270 : 5, 50});
        EXPECT_TRUE(one.HasFocus());
    }
    person::Click(two, {5, 5});
    EXPECT_TRUE(two.HasFocus());
}

TEST(Commands, ClimbToTheParentAndAreEnabledWhenSomebodyAnswers)
{
    Lines lines;
    Diary parent(lines);
    TWindow child(&parent);
    // The child answers none of these itself, so the results come from the parent: 77 is refused
    // by its enabler, 78 has a handler and no enabler, and 79 finds nobody.
    struct
    {
        uint32_t command;
        bool enabled;
    } cases[] = {{77, false}, {78, true}, {79, false}};
    for (auto& c : cases) {
        TCommandEnabler enabler{.Id = c.command};
        child.AskEnabler(enabler);
        EXPECT_EQ(enabler.Enabled, c.enabled) << c.command;
    }
    child.PostCommand(77); // posted ones run without asking
    PumpMessages();
    EXPECT_EQ(lines, Lines{"command"});
}

TEST(Focus, TellsWhereItComesFromAndGoes)
{
    struct Told : TWindow
    {
        using TWindow::TWindow;
        bool Find(TMessage& message) override
        {
            using Self = Told;
            static constexpr TResponse<Self> table[] = {
                OnMessage<Self, &Self::EvSetFocus>(msg::SetFocus),
                OnMessage<Self, &Self::EvKillFocus>(msg::KillFocus),
            };
            return Answer(table, *this, message) || TWindow::Find(message);
        }
        void EvSetFocus(TFocusEvent& event) { From = event.Other; }
        void EvKillFocus(TFocusEvent& event) { To = event.Other; }
        TWindow *From = nullptr, *To = nullptr;
    };
    TWindow main;
    main.SetStyle(WindowStyle::Popup | WindowStyle::Visible);
    auto &one = *new Told(&main), &two = *new Told(&main);
    main.Create();
    // Lets the opening settle, so that main has the focus before `one` asks for it.
    PumpMessages();
    one.SetFocus();
    EXPECT_EQ(one.From, &main);
    two.SetFocus();
    EXPECT_EQ(one.To, &two);
    EXPECT_EQ(two.From, &one);
    TWindow other;
    other.SetStyle(WindowStyle::Popup | WindowStyle::Visible);
    other.Create();
    PumpMessages();
    // The window that loses the focus is told the other one even when that is a separate top-level
    // window.
    EXPECT_EQ(two.To, &other);
}
