// One queue for all windows: first in, first out, in modal loops too. One wake-up of the toolkit serves all of it. The
// same wake-up frees the windows that have closed, and an idle moment is one that finds the queue empty.

#include "platform/qt/host.h"
#include "platform/qt/toolkit.h"
#include "platform/window/application.h"

#include <QApplication>
#include <QEventLoop>
#include <QTimer>
#include <QWindow>

#include <deque>
#include <mutex>

namespace host {

namespace {

struct Posted
{
    TWindowHandle Window;
    uint32_t Id;
    int64_t Param1, Param2;
    bool Command;
};

struct Grave
{
    int Birth;
    std::function<void()> Free;
};

const QEvent::Type wakeType = QEvent::Type(QEvent::registerEventType());

std::vector<QEventLoop*> running;

// Its caller goes on first; the rest waits for the loop around.
bool LoopIsEnding()
{
    return !running.empty() && !running.back()->isRunning();
}

class Queue : public QObject
{
public:
    static Queue& Get()
    {
        static Queue* queue = new Queue; // outlives whatever posts while the program ends
        return *queue;
    }

    void Add(const Posted& message)
    {
        bool wake;
        {
            std::lock_guard lock(Guard);
            Incoming.push_back(message);
            wake = !std::exchange(Waking, true);
        }
        if (wake)
            QCoreApplication::postEvent(this, new QEvent(wakeType));
    }

    void Wake()
    {
        {
            std::lock_guard lock(Guard);
            if (std::exchange(Waking, true))
                return;
        }
        QCoreApplication::postEvent(this, new QEvent(wakeType));
    }

    bool IsEmpty()
    {
        std::lock_guard lock(Guard);
        return Incoming.empty() && Ready.empty();
    }

    std::vector<Grave> Graves;

    void Sweep()
    {
        if (Graves.empty() || !AtTopOfLoop())
            return;
        int loop = CurrentLoop();
        std::vector<Grave> ripe;
        for (size_t i = 0; i < Graves.size();) {
            if (std::max(Graves[i].Birth, 1) < loop) {
                ++i;
                continue;
            }
            ripe.push_back(std::move(Graves[i]));
            Graves.erase(Graves.begin() + ptrdiff_t(i));
        }
        for (Grave& grave : ripe)
            grave.Free();
    }

protected:
    bool event(QEvent* event) override
    {
        if (event->type() != wakeType)
            return QObject::event(event);
        Guarded([this] { Serve(); });
        return true;
    }

private:
    void Serve()
    {
        {
            std::lock_guard lock(Guard);
            Waking = false;
            Ready.insert(Ready.end(), Incoming.begin(), Incoming.end());
            Incoming.clear();
        }
        Sweep();
        // What is posted from now on waits, so that input and painting have their turn.
        for (size_t left = Ready.size(); left > 0 && !Ready.empty() && !LoopIsEnding(); --left) {
            Posted message = Ready.front();
            Ready.pop_front();
            if (!Ready.empty())
                Wake(); // a handler may open a loop of its own, which goes on from here
            Deliver(message);
        }
        Sweep();
        ArmIdle();
    }

    static void Deliver(const Posted& message)
    {
        TWindow* window = TWindow::FromHandle(message.Window);
        if (!window || window->IsClosing())
            return;
        if (message.Command)
            window->SendCommand(message.Id);
        else
            window->Send(message.Id, uintptr_t(message.Param1), intptr_t(message.Param2));
    }

    std::mutex Guard;
    std::vector<Posted> Incoming;
    std::deque<Posted> Ready;
    bool Waking = false;
};

class IdleTimer : public QObject
{
public:
    static IdleTimer& Get()
    {
        static IdleTimer* timer = new IdleTimer;
        return *timer;
    }

    void Arm()
    {
        Count = 0;
        Timer.start(0, this);
    }

protected:
    void timerEvent(QTimerEvent*) override
    {
        Timer.stop();
        if (!Queue::Get().IsEmpty())
            return; // serving it arms the timer again
        Guarded([this] {
            bool again = false;
            TApplication* application = TApplication::Current();
            if (application)
                again = application->IdleAction(Count);
            TWindow* active = TWindow::ActiveWindow();
            if (active && (!application || active != application->MainWindow()))
                again |= active->IdleAction(Count);
            ++Count;
            if (again)
                Timer.start(30, this);
        });
    }

private:
    QBasicTimer Timer;
    long Count = 0;
};

} // namespace

void WakeQueue()
{
    if (qApp)
        Queue::Get().Wake();
}

void Bury(int birth, std::function<void()> free)
{
    Queue::Get().Graves.push_back({birth, std::move(free)});
    WakeQueue();
}

void SweepGraves()
{
    Queue::Get().Sweep();
}

void ArmIdle()
{
    IdleTimer::Get().Arm();
}

void RunLoop(QEventLoop& loop)
{
    running.push_back(&loop);
    {
        LoopScope scope;
        WakeQueue();
        ArmIdle();
        if (!HasKept())
            loop.exec();
    }
    std::erase(running, &loop);
    RethrowKept();
}

void AwaitShown(QWidget& window)
{
    auto isExposed = [&] { return window.windowHandle() && window.windowHandle()->isExposed(); };
    if (isExposed())
        return;
    QEventLoop still; // never runs, so no message is served
    running.push_back(&still);
    QTimer patience;
    patience.setSingleShot(true);
    patience.start(300);
    for (bool shown = false; patience.isActive();) {
        still.processEvents(QEventLoop::ExcludeUserInputEvents | QEventLoop::WaitForMoreEvents);
        if (!shown && isExposed() && window.isActiveWindow()) {
            shown = true;
            patience.start(50); // moved into its place, it uncovers others
        }
    }
    std::erase(running, &still);
    WakeQueue();
}

void LeaveAllLoops()
{
    if (!running.empty())
        running.back()->exit(-1); // each rethrows into the next
}

} // namespace host

void TWindow::PostTo(TWindowHandle window, uint32_t id, TNumber param1, TNumber param2)
{
    host::Queue::Get().Add({window, id, param1.Value, param2.Value, false});
}

void TWindow::PostCommandTo(TWindowHandle window, uint32_t command)
{
    host::Queue::Get().Add({window, command, 0, 0, true});
}

void PumpMessages()
{
    Toolkit();
    {
        host::LoopScope scope;
        host::WakeQueue();
        QCoreApplication::processEvents();
    }
    host::RethrowKept();
}
