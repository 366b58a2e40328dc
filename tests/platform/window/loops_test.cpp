/*
 * Checks nested message loops, such as modal boxes, file choosers and menus, and what they do to
 * the windows and handlers around them. A Doer carries out functions that the test gives it,
 * mostly when a posted message arrives, so the deed runs inside whichever loop is turning at that
 * moment. In this way a test can close the program, throw or destroy a window from within, and
 * then see that the loops end, pass exceptions on and keep windows alive for as long as a handler
 * needs them.
 */
#include "platform/testing/person.h"
#include "platform/window/alarm.h"
#include "platform/window/application.h"
#include "platform/window/dialogs/choosers.h"
#include "platform/window/frames/menu.h"

#include <QApplication>
#include <QFileDialog>
#include <QTest>

#include <gtest/gtest.h>
#include <stdexcept>
#include <thread>

namespace {

// Lies above msg::User, the range that Windows leaves to programs, so no system message has this
// number.
constexpr uint32_t act = msg::User + 1;

// Does what it is told when a posted message of its number, a timer or a click arrives.
struct Doer : TWindow
{
    explicit Doer(TWindow* parent = nullptr) : TWindow(parent)
    {
        SetStyle(WindowStyle::Overlapped | WindowStyle::Visible);
        SetBounds({0, 0, 300, 200});
    }
    // Reports the end of the object if a test has set the flag, which must outlive the window.
    ~Doer() override { Gone ? void(*Gone = true) : void(); }
    bool Find(TMessage& message) override
    {
        using Self = Doer;
        static constexpr TResponse<Self> table[] = {
            OnMessage<Self, &Self::EvAct>(act),
            OnMessage<Self, &Self::EvTimer>(msg::Timer),
            OnMessage<Self, &Self::EvFocus>(msg::KillFocus),
            OnMessage<Self, &Self::EvPress>(msg::LButtonDown),
        };
        return Answer(table, *this, message) || TWindow::Find(message);
    }
    void Paint(TDC&, bool, const TRect&) override { Run(OnPaint); }
    // The first value of the posted message is the index of the deed, so Deeds has to be filled
    // before the message is served.
    void EvAct(uintptr_t deed, intptr_t) { Run(Deeds[deed]); }
    void EvTimer()
    {
        ++Events;
        Run(OnTimer);
    }
    // Losing the focus counts like a timer tick, so Events at 0 means that neither came.
    void EvFocus() { ++Events; }
    void EvPress() { Run(OnPress); }
    // An empty function is passed over, so a test sets only what it needs.
    static void Run(const std::function<void()>& deed) { deed ? deed() : void(); }

    std::vector<std::function<void()>> Deeds;
    std::function<void()> OnPaint, OnTimer, OnPress;
    int Events = 0;
    bool* Gone = nullptr;
};

struct Program : TApplication
{
    explicit Program(std::function<void(Doer&)> start) : TApplication("test"), Start(std::move(start)) {}
    // The main window is set before the base class goes on, so that it uses this one. Start comes
    // last because it works on that window, and the cast holds because a Doer was made here.
    void InitInstance() override
    {
        SetMainWindow(new Doer);
        TApplication::InitInstance();
        Start(static_cast<Doer&>(*MainWindow()));
    }
    std::function<void(Doer&)> Start;
};

// What the toolkit has open for a person to answer.
void CloseMenuOrChooser()
{
    if (QWidget* menu = QApplication::activePopupWidget())
        menu->close();
    if (auto* chooser = qobject_cast<QFileDialog*>(QApplication::activeModalWidget()))
        chooser->reject();
}

void OpenMenu(TWindow& window)
{
    TMenu({{.Id = 5, .Text = "Do"}}).Track(window, {5, 5});
}

// Serves messages for about the given time in a loop of its own. The alarm is declared after the
// loop that it ends, and so goes first.
void Turn(int milliseconds)
{
    TModalLoop loop;
    TAlarm end([&] { loop.End(0); });
    end.Set(milliseconds);
    loop.Run();
}

} // namespace

TEST(Loops, WhoOpenedOneStillHoldsWindowsFromBefore)
{
    bool gone = false, goneTooSoon = false;
    Program program([&](Doer& main) {
        Doer* born = nullptr;
        {
            // The window is made inside this loop, but the code that opened the loop keeps the
            // pointer beyond its end.
            TModalLoop first;
            main.Deeds = {[&] {
                born = new Doer;
                first.End(0);
            }};
            main.Post(act, 0);
            first.Run();
        }
        born->Gone = &gone;
        born->Create();
        main.Deeds = {[&] { born->Destroy(); }};
        main.Post(act, 0);
        // The window is destroyed while this second loop turns. The object must still last until
        // the handler that holds the pointer is done, so gone has to be false here and true only
        // after Run.
        Turn(50);
        goneTooSoon = gone;
        main.CloseWindow();
    });
    program.Run();
    EXPECT_FALSE(goneTooSoon);
    EXPECT_TRUE(gone);
}

TEST(Loops, EndWithTheProgramWhateverIsOpen)
{
    // One entry for each kind of loop that can be open when the program ends. The box must answer
    // as if it had been cancelled.
    static constexpr void (*open[])(Doer&) = {
        [](Doer&) { TModalLoop().Run(); },
        [](Doer& main) { EXPECT_EQ(MessageBox(&main, "Text", "Title", BoxButtons::YesNo), control::Cancel); },
        [](Doer& main) { ChooseFileToOpen(&main, {}); },
        [](Doer& main) { OpenMenu(main); },
    };
    for (auto opens : open) {
        Program program([&](Doer& main) {
            main.Deeds = {[&] { main.CloseWindow(); }};
            // Posted before the loop opens, so that it is served inside that loop; opens returns
            // only after that.
            main.Post(act, 0);
            opens(main);
            // With the main window closed, a new box has to come back without waiting for anybody.
            EXPECT_FALSE(MessageBox(&main, "Nobody reads this any more.", "Title") == 0);
        });
        program.Run();
        EXPECT_EQ(program.MainWindow(), nullptr);
    }
}

TEST(Loops, ThrowWhatAHandlerInsideThrew)
{
    static constexpr auto fail = [] { throw std::runtime_error("on purpose"); };
    // The first four throw from a posted message, painting, a timer and a click. The last three
    // throw from a posted message while a box, a chooser or a menu is open, so the exception has
    // to cross that loop as well.
    static constexpr void (*start[])(Doer&) = {
        [](Doer& main) { main.Post(act, 0); },
        [](Doer& main) { main.OnPaint = fail; },
        [](Doer& main) {
            main.OnTimer = fail;
            main.SetTimer(1, 1);
        },
        [](Doer& main) {
            main.OnPress = fail;
            person::Click(main, {5, 5});
        },
        [](Doer& main) {
            main.Post(act, 0);
            MessageBox(&main, "Text", "Title");
        },
        [](Doer& main) {
            main.Post(act, 0);
            ChooseFileToOpen(&main, {});
        },
        [](Doer& main) {
            main.Post(act, 0);
            OpenMenu(main);
        },
    };
    int number = 0;
    for (auto starts : start) {
        Program program([&](Doer& main) {
            main.Deeds = {fail};
            starts(main);
        });
        EXPECT_THROW(program.Run(), std::runtime_error) << number;
        ++number;
    }
}

TEST(Loops, OfMenusAndChoosersServePostedMessages)
{
    Doer window;
    window.Create();
    // The plus turns each lambda into a plain function pointer; without it the two would differ in
    // type and could not share a list.
    for (auto open : {+[](Doer& main) { OpenMenu(main); }, +[](Doer& main) { ChooseFileToOpen(&main, {}); }}) {
        bool served = false;
        window.Deeds = {[&] {
            served = true;
            CloseMenuOrChooser();
        }};
        // The other thread waits 50 milliseconds so that the menu or the chooser is open when its
        // message comes. The deed then closes it, and only that lets the call to open return. The
        // thread takes the handle and not the window.
        std::thread other([handle = window.Handle()] {
            std::this_thread::sleep_for(std::chrono::milliseconds(50));
            TWindow::PostTo(handle, act, 0);
        });
        open(window);
        other.join();
        EXPECT_TRUE(served);
    }
}

namespace {

// Closes a window, itself or one around it, in the handler of any message of one number, and goes on working.
struct Quitter : TWindow
{
    Quitter(TWindow* parent, uint32_t when, bool all, int& worked)
        : TWindow(parent), When(when), All(all), Worked(worked)
    {
        ChangeStyle({}, WindowStyle::TabStop);
        SetBounds({0, 0, 100, 100});
    }
    bool Find(TMessage& message) override
    {
        if (message.What != TMessage::Kind::Message || message.Id != When)
            return TWindow::Find(message);
        // A probe, a window that is not created yet and one that is already closing get a plain
        // yes, so the work below is done once for each window.
        if (message.Probe || !IsCreated() || IsClosing())
            return true;
        (All ? Parent() : this)->Destroy();
        // The window is already destroyed when this loop turns, yet the default processing and the
        // members are still used after it. The object must therefore outlive its own handler.
        Turn(2);
        DefaultProcessing();
        ++Worked;
        return true;
    }
    uint32_t When;
    bool All;
    int& Worked;
};

} // namespace

TEST(Windows, MayCloseInTheirOwnHandlersAndGoOnWorking)
{
    for (uint32_t when : {msg::Paint, msg::EraseBackground, msg::Size, msg::KeyDown, msg::Char, msg::KeyUp,
                          msg::LButtonDown, msg::LButtonUp, msg::SetFocus, msg::KillFocus, msg::Timer, msg::Show}) {
        for (bool all : {false, true}) {
            int worked = 0;
            auto* frame = new Doer;
            // Only the handle is kept: FromHandle gives null once the window is gone, while a
            // pointer could not tell.
            TWindowHandle handle = (new Quitter(frame, when, all, worked))->Handle();
            frame->Create();
            Turn(5);
            if (TWindow* window = TWindow::FromHandle(handle); window && when == msg::Timer)
                window->SetTimer(1, 1); // nothing else: it may be gone at any moment
            else if (window) {
                // Brings on the mouse, key and focus messages that do not come by themselves. Any
                // step may be the one that ends the window, so the handle is asked again before
                // the next.
                person::Click(*window, {9, 9});
                if (TWindow::FromHandle(handle))
                    person::Type("a");
                if (TWindow::FromHandle(handle))
                    frame->SetFocus();
            }
            Turn(5);
            PumpMessages();
            EXPECT_EQ(worked, 1) << when << all;
            EXPECT_EQ(TWindow::FromHandle(handle), nullptr);
            // With all set, the Quitter has already destroyed the frame.
            if (!all)
                frame->Destroy();
        }
    }
}

TEST(OtherThreads, AreAnsweredUntilTheProgramEndsAndThenWaitForNobody)
{
    std::vector<intptr_t> answers;
    std::thread asks;
    Program program([&](Doer& main) {
        main.Deeds = {[&] { main.CloseWindow(); }};
        asks = std::thread([&, handle = main.Handle()] {
            answers.push_back(InWindowThread([] { return 7; }));
            TWindow::PostTo(handle, act, 0);
            // Asks until 0 comes back, the answer when the program has ended. The program is told
            // to close only after the first answer, so the list reads 7, perhaps some 8s, and then
            // 0.
            while (answers.back() != 0)
                answers.push_back(InWindowThread([] { return 8; }));
        });
    });
    program.Run();
    asks.join();
    EXPECT_EQ(answers.front(), 7);
}

TEST(ClosedWindows, HearNothingMoreAndLetGoOfTheMouse)
{
    Program program([](Doer& main) {
        auto* window = new Doer(&main);
        window->Create();
        window->SetFocus();
        window->SetCapture();
        window->SetTimer(1, 1);
        // Destroyed while it holds the focus, the mouse and a running timer. Events is set back
        // afterwards, so the focus lost on the way does not count.
        window->Destroy();
        window->Events = 0;
        Turn(30);
        EXPECT_EQ(window->Events, 0);
        EXPECT_EQ(QWidget::mouseGrabber(), nullptr);
        main.CloseWindow();
    });
    program.Run();
}

TEST(Mouse, GoesToABoxThatOpensWhileAWindowHoldsIt)
{
    Doer window;
    window.Create();
    window.OnPress = [&] {
        window.SetCapture();
        // The answer has to lie ready before the box opens, because MessageBox returns only when
        // it is answered. None may be left over at the end.
        person::Answer(control::Yes);
        EXPECT_EQ(MessageBox(&window, "Text", "Title", BoxButtons::YesNo), control::Yes);
    };
    person::Click(window, {5, 5});
    EXPECT_FALSE(person::IsAnswerLeft());
}

TEST(HelpKey, DoesNothingWhereNobodyHelps)
{
    Doer window;
    window.Create();
    // There is nothing to compare: the key press only has to come back.
    person::Key(key::F1);
}
