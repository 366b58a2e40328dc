// The loops of a run: the program's own, and those inside handlers, for dialogs, menus and whatever else waits. Also
// what depends on them: an exception on its way out to Run, and the memory of windows that somebody may still hold.

#include "platform/qt/host.h"
#include "platform/qt/toolkit.h"
#include "platform/window/application.h"
#include "platform/window/wait.h"

#include <QApplication>
#include <QDeadlineTimer>
#include <QEventLoop>
#include <QThread>
#include <QTimer>
#include <QWindow>

namespace host {

namespace {

struct Loop
{
    int Number;          // grows from loop to loop
    int Handlers;        // on the stack when it began
    QEventLoop* Toolkit; // null: serves once what is waiting
};

struct Grave
{
    int Birth;
    std::function<void()> Free;
};

std::vector<Loop> loops;
int handlers = 0, painting = 0;
const QEventLoop* waiting = nullptr; // of WaitUntil
std::exception_ptr kept;
std::vector<Grave> graves;

struct LoopScope
{
    explicit LoopScope(QEventLoop* toolkit)
    {
        static int last = 0;
        loops.push_back({++last, handlers, toolkit});
        WakeQueue(); // what waits is served in here, too
    }
    ~LoopScope()
    {
        loops.pop_back();
        WakeQueue(); // what waited for the loop around has its turn
    }
};

bool IsTold(const Loop& loop)
{
    return loop.Toolkit && !loop.Toolkit->isRunning();
}

void RethrowKept()
{
    if (kept)
        std::rethrow_exception(std::exchange(kept, nullptr));
}

} // namespace

HandlerScope::HandlerScope()
{
    ++handlers;
}
HandlerScope::~HandlerScope()
{
    --handlers;
}

PaintScope::PaintScope()
{
    ++painting;
}
PaintScope::~PaintScope()
{
    --painting;
}

bool IgnoringInput()
{
    return waiting && !loops.empty() && loops.back().Toolkit == waiting; // a box that opens meanwhile is answered
}

int CurrentLoop()
{
    return loops.empty() ? 0 : loops.back().Number;
}

bool LoopIsEnding()
{
    return !loops.empty() && IsTold(loops.back());
}

void RunLoop(QEventLoop& loop)
{
    bool programEnds = !loops.empty() && IsTold(loops.front());
    {
        LoopScope scope(&loop);
        ArmIdle();
        if (!kept && !programEnds && painting == 0)
            loop.exec();
    }
    RethrowKept();
}

bool LetDesktopWork(int milliseconds, const std::function<bool()>& done)
{
    QEventLoop still; // never runs, so no message is served
    LoopScope scope(&still);
    QDeadlineTimer end(milliseconds);
    while (!done() && !end.hasExpired()) {
        still.processEvents(QEventLoop::ExcludeUserInputEvents | QEventLoop::X11ExcludeTimers);
        QThread::msleep(1);
    }
    return done();
}

void AwaitShown(QWidget& window)
{
    auto isExposed = [&] { return window.windowHandle() && window.windowHandle()->isExposed(); };
    if (!isExposed() && LetDesktopWork(300, [&] { return isExposed() && window.isActiveWindow(); }))
        LetDesktopWork(50); // moved into its place, it uncovers others
}

void EndAllLoops()
{
    for (Loop& loop : loops) {
        if (loop.Toolkit)
            loop.Toolkit->exit();
    }
}

void TakeInput(QWidget& window)
{
    if (QWidget* catcher = QWidget::mouseGrabber())
        catcher->releaseMouse();
    window.setWindowModality(Qt::ApplicationModal);
}

void Guarded(const std::function<void()>& code)
{
    try {
        code();
    } catch (...) {
        if (!kept)
            kept = std::current_exception();
        if (!loops.empty() && loops.back().Toolkit)
            loops.back().Toolkit->exit(); // it comes out there, and may go on to the loop around
    }
}

void Bury(int birth, std::function<void()> free)
{
    graves.push_back({birth, std::move(free)});
    WakeQueue();
}

void Bury(QWidget& widget)
{
    constexpr int outermost = 0;
    Bury(outermost, [widget = QPointer(&widget)] { delete widget; });
}

void SweepGraves()
{
    if (graves.empty() || handlers != (loops.empty() ? 0 : loops.back().Handlers))
        return;
    // Later loops have higher numbers: the handler that opened one of them may hold what was born before.
    bool inHandler = loops.size() > 1 || handlers > 0;
    auto waits = [&](const Grave& grave) { return inHandler && grave.Birth < CurrentLoop(); };
    auto ripe = std::stable_partition(graves.begin(), graves.end(), waits);
    std::vector<Grave> now(std::make_move_iterator(ripe), std::make_move_iterator(graves.end()));
    graves.erase(ripe, graves.end());
    for (Grave& grave : now)
        grave.Free();
}

} // namespace host

void PumpMessages()
{
    Toolkit();
    {
        host::LoopScope scope(nullptr);
        QCoreApplication::processEvents();
    }
    host::RethrowKept();
}

void WaitUntil(const std::function<bool()>& done)
{
    constexpr int moment = 10;
    if (done())
        return;
    QEventLoop loop;
    struct Scope
    {
        const QEventLoop* Before;
        ~Scope() { host::waiting = Before; }
    } scope{std::exchange(host::waiting, &loop)};
    QTimer look;
    QObject::connect(&look, &QTimer::timeout, [&] {
        host::Guarded([&] {
            if (done())
                loop.exit();
        });
    });
    look.start(moment);
    host::RunLoop(loop);
}
