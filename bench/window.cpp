// The window layer beside the bare toolkit: how soon a window is painted, and what a posted message costs.

#include "bench/best_time.h"
#include "bench/limits.h"
#include "platform/window/application.h"
#include "platform/window/frames/frame.h"

#include <QApplication>
#include <QEvent>
#include <QProcess>
#include <QWidget>

#include <cstring>

namespace {

constexpr int messages = 100'000;

struct BareWindow : QWidget
{
    // Ending the event loop at the first paint ends the process soon after, so its lifetime can
    // serve as the measure.
    void paintEvent(QPaintEvent*) override { QCoreApplication::exit(0); }
};

int RunBare(int argc, char** argv)
{
    // The application is declared before the window and so outlives it, as Qt demands of widgets.
    QApplication application(argc, argv);
    BareWindow window;
    window.resize(800, 600);
    window.show();
    return QApplication::exec();
}

struct Page : TWindow
{
    void Paint(TDC&, bool, const TRect&) override { Application()->Quit(); }
};

struct Program : TApplication
{
    Program() : TApplication("bench") {}
    // The frame gets a menu and a status bar, so the layer has more to build and paint than the
    // bare window it is compared with.
    void InitMainWindow() override
    {
        auto* frame = new TDecoratedFrame(nullptr, "bench", new Page);
        frame->SetMenu(
            TMenu({{.What = TMenuItem::Kind::Popup, .Text = "&File", .Items = {{.Id = 1, .Text = "Exit"}}}}));
        frame->Insert(*new TStatusBar(frame, TGadget::Border::Recessed, TStatusBar::CapsLock),
                      TDecoratedFrame::Location::Bottom);
        SetMainWindow(frame);
    }
};

// Starts this same program again with the argument that picks the window, and waits for its end.
// The time thus covers loading, the first paint and the shutdown.
double StartOf(const char* self, const char* which)
{
    return BestMilliseconds([&] { QProcess::execute(self, {which}); }, 10);
}

struct EventCounter : QObject
{
    // Returns true for whatever arrives, so an event counts as handled and goes no further.
    bool event(QEvent*) override { return ++Count > 0; }
    int Count = 0;
};

struct MessageCounter : TWindow
{
    bool Find(TMessage& message) override
    {
        using Self = MessageCounter;
        static constexpr TResponse<Self> table[] = {OnMessage<Self, &Self::EvCount>(msg::User)};
        return Answer(table, *this, message);
    }
    void EvCount() { ++Count; }
    int Count = 0;
};

} // namespace

int main(int argc, char** argv)
{
    // The child processes come in here. They must branch off before the application object below
    // is made, because each of them makes its own.
    if (argc > 1 && !std::strcmp(argv[1], "bare"))
        return RunBare(argc, argv);
    if (argc > 1 && !std::strcmp(argv[1], "layer"))
        return Program().Run();

    QCoreApplication* toolkit = new QApplication(argc, argv);
    double bare = StartOf(argv[0], "bare"), layer = StartOf(argv[0], "layer");
    ReportRatio("from the start to the first painted window, beside the toolkit", layer, bare, 1.5);
    // Qt allows one application object at a time. This one serves the child runs and is gone
    // before the window and the counters are made.
    delete toolkit;

    MessageCounter window;
    EventCounter object;
    // Posting and delivery are timed together, here and for the events below, so that both sides
    // do the same work.
    double posted = BestMilliseconds([&] {
        for (int i = 0; i < messages; ++i)
            window.Post(msg::User, i);
        PumpMessages();
    });
    // Qt's queue takes over each posted event and deletes it after delivery, hence a new without a
    // delete.
    double events = BestMilliseconds([&] {
        for (int i = 0; i < messages; ++i)
            QCoreApplication::postEvent(&object, new QEvent(QEvent::User));
        QCoreApplication::sendPostedEvents();
    });
    ReportRatio("100,000 posted messages, beside the toolkit's events", posted, events, 0.2);
    // If either counter is still 0, nothing was delivered and its time means nothing, so the exit
    // code is 1.
    return window.Count > 0 && object.Count > 0 ? 0 : 1;
}
