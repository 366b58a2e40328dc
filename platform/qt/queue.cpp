// One queue for all windows: first in, first out, in modal loops too. One wake-up of the toolkit serves all of it. The
// same wake-up frees the windows that have closed, and an idle moment is one that finds the queue empty.

#include "platform/qt/host.h"
#include "platform/qt/toolkit.h"
#include "platform/window/application.h"

#include <QApplication>
#include <QTimer>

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

const QEvent::Type wakeType = QEvent::Type(QEvent::registerEventType());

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
        SweepGraves();
        // What is posted from now on waits, so that input and painting have their turn. When the loop is about to end,
        // its caller goes on first, and the rest is for the loop around.
        for (size_t left = Ready.size(); left > 0 && !Ready.empty() && !LoopIsEnding(); --left) {
            Posted message = Ready.front();
            Ready.pop_front();
            if (!Ready.empty())
                Wake(); // a handler may open a loop of its own, which goes on from here
            Deliver(message);
        }
        SweepGraves();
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

void ArmIdle()
{
    IdleTimer::Get().Arm();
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
