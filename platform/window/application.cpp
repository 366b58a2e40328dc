/*
 * Keeps the current application object, runs its event loop and takes windows and documents down
 * in a fixed order. Run enters a Qt loop whose first event calls InitInstance; Quit stores the
 * status and ends the loops, after which Run passes that status through TermInstance. TModalLoop
 * nests a further loop inside a handler and puts the focus back afterwards. The screen functions
 * share a display count and a wait count, from which the pointer's shape is derived.
 */
#include "platform/window/application.h"

#include "platform/host/text.h"
#include "platform/qt/input_focus.h"
#include "platform/qt/painter.h"
#include "platform/qt/plain.h"
#include "platform/qt/toolkit.h"
#include "platform/window/frames/docview.h"
#include "platform/window/frames/frame.h"
#include "platform/window/instance.h"

#include <QApplication>
#include <QCursor>
#include <QEventLoop>
#include <QScreen>
#include <QSocketNotifier>
#include <QThread>
#include <QTimer>

#include <csignal>
#include <fcntl.h>
#include <optional>
#include <unistd.h>

struct TApplication::Impl
{
    std::string Name;
    TModule* Module = nullptr;
    TWindow* Main = nullptr;
    std::unique_ptr<TDocManager> Documents;
    int Status = 0;

    // Both the end of Run and the destructor call this, so a second call must do nothing: the
    // exchange leaves Main null, and resetting an empty pointer has no effect. Main is already
    // null while the window's destructor runs.
    void Free()
    {
        host::SweepGraves();
        delete std::exchange(Main, nullptr); // its children's views still speak with their documents
        Documents.reset();
    }
};

namespace {

TApplication* current = nullptr;

// The end of a session asks a program with this signal. It closes as by the button in its frame, questions included.
int signalPipe[2] = {-1, -1};

// A signal handler may call only a few functions, and write is one of them. The byte carries the
// request into the event loop, where windows can be used. The pipe does not block, so a full one
// drops the byte instead of hanging the program.
void OnTerminate(int)
{
    [[maybe_unused]] ssize_t written = write(signalPipe[1], "", 1);
}

void CloseOnTerminate()
{
    // One pipe serves the whole process; a later Run finds it open and leaves. If no pipe can be
    // had, SIGTERM keeps the effect it had before.
    if (signalPipe[0] >= 0 || pipe2(signalPipe, O_CLOEXEC | O_NONBLOCK) != 0)
        return;
    auto* notifier = new QSocketNotifier(signalPipe[0], QSocketNotifier::Read, qApp);
    QObject::connect(notifier, &QSocketNotifier::activated, notifier, [] {
        char asked;
        // Looks at `current` only now, since the application may have gone or been replaced since
        // the notifier was made.
        if (read(signalPipe[0], &asked, 1) != 1 || !current)
            return;
        current->MainWindow() ? current->MainWindow()->Post(msg::Close) : current->Quit();
    });
    struct sigaction action = {};
    action.sa_handler = OnTerminate;
    sigaction(SIGTERM, &action, nullptr);
}

std::vector<std::string>& GivenArguments()
{
    static std::vector<std::string> arguments;
    return arguments;
}

} // namespace

TApplication::TApplication(std::string name, TModule* module) : State(std::make_unique<Impl>())
{
    Toolkit();
    State->Name = std::move(name);
    State->Module = module;
    current = this;
    host::TakeQuestions(true);
}

TApplication::~TApplication()
{
    State->Free();
    // A later application may already have taken the place, and then keeps it.
    if (current == this)
        current = nullptr;
}

TApplication* TApplication::Current()
{
    return current;
}
const std::string& TApplication::Name() const
{
    return State->Name;
}
TModule* TApplication::Module() const
{
    return State->Module;
}
const std::vector<std::string>& TApplication::Arguments()
{
    return GivenArguments();
}
void TApplication::SetArguments(int argc, char** argv)
{
    GivenArguments().clear();
    for (int i = 1; i < argc; ++i)
        GivenArguments().push_back(host::FromUtf8(argv[i]));
}

int TApplication::Run()
{
    // Windows and documents go while the whole application object still lives, since they ask it things.
    struct End
    {
        Impl& State;
        ~End() { State.Free(); }
    } end{*State};

    CloseOnTerminate();
    QEventLoop loop;
    // The zero timer makes InitInstance an event inside the loop. Called directly, it would run
    // before there is a loop that could be ended.
    QTimer::singleShot(0, &loop, [this] { host::Guarded([this] { InitInstance(); }); });
    host::RunLoop(loop);
    // `end` is destroyed only after TermInstance has returned, and also when an exception leaves
    // the loop, so the main window is not freed before either.
    return TermInstance(State->Status);
}

void TApplication::InitInstance()
{
    InitMainWindow();
    if (!State->Main)
        return;
    State->Main->Create();
    State->Main->Show(CmdShow);
}
void TApplication::InitMainWindow() {}
int TApplication::TermInstance(int status)
{
    return status;
}

// Without a document manager the main window alone decides. With one, the views in the main window
// are asked first, then the documents without a view, which that first question does not reach.
// The first refusal ends the asking.
bool TApplication::CanClose()
{
    if (!State->Documents)
        return !State->Main || State->Main->CanClose();
    if (State->Main && !State->Documents->CanCloseViewsIn(*State->Main))
        return false;
    // Goes over a copy, so the loop stays valid if a document's CanClose changes the manager's
    // list.
    for (TDocument* document : std::vector(State->Documents->Documents())) {
        if (document->Views().empty() && !document->CanClose())
            return false;
    }
    return true;
}

bool TApplication::IdleAction(long count)
{
    return State->Main && State->Main->IsVisible() && State->Main->IdleAction(count);
}
bool TApplication::ProcessAppMsg(TMessage&)
{
    return false;
}
bool TApplication::Find(TMessage& message)
{
    return State->Documents && State->Documents->Find(message);
}

void TApplication::SetMainWindow(TWindow* window)
{
    State->Main = window;
}
TWindow* TApplication::MainWindow() const
{
    return State->Main;
}
void TApplication::ComeToFront()
{
    if (State->Main)
        State->Main->BringToTop();
    // Raised second, so that the dialog ends up above the main window.
    if (TWindow* dialog = host::WindowOf(QApplication::activeModalWidget()))
        dialog->BringToTop();
}
void TApplication::SetDocManager(std::unique_ptr<TDocManager> manager)
{
    State->Documents = std::move(manager);
}
TDocManager* TApplication::DocManager() const
{
    return State->Documents.get();
}

void TApplication::Quit(int status)
{
    // Run reads the status once its loop has ended, so it is stored before EndAllLoops, which
    // comes last.
    State->Status = status;
    instance::Leave();
    host::TakeQuestions(false);
    if (State->Documents)
        State->Documents->CloseAll();
    host::EndAllLoops();
}

// A loop inside a handler.

namespace {

// While another program has the keys, or the desktop still moves them, each window knows where they were in it.
TWindow* FocusToReturnTo()
{
    if (TWindow* focus = TWindow::FocusWindow())
        return focus;
    // With no live focus, Qt still remembers in each top widget which child had it. The open
    // dialog is asked first, then the main window; if no child is remembered, that window itself
    // is taken.
    const TApplication* application = TApplication::Current();
    QWidget* front = QApplication::activeModalWidget();
    if (!front && application && application->MainWindow())
        front = host::Outer(*application->MainWindow());
    return host::WindowOf(front && front->focusWidget() ? front->focusWidget() : front);
}

} // namespace

struct TModalLoop::Impl
{
    QEventLoop Loop;
    // A handle and not a pointer, because the window may be destroyed while the loop runs;
    // FocusBefore looks it up anew each time.
    TWindowHandle Focus{};
    std::optional<int> Result;
    bool IsInFront = false; // this program is the one that a person works in

    TWindow* FocusBefore() const
    {
        TWindow* focus = TWindow::FromHandle(Focus);
        return focus && !focus->IsClosing() && focus->IsVisible() ? focus : nullptr;
    }
    // IsInFront stays false until End finds that this program has the keys. A loop that ends in
    // the background therefore does not pull the person out of another program.
    void ReturnKeys() const
    {
        if (TWindow* focus = FocusBefore(); focus && IsInFront)
            host::PassKeys(*host::Outer(*focus)->window());
    }
};

TModalLoop::TModalLoop(TWindow* window) : State(std::make_unique<Impl>())
{
    // The focus is noted before TakeInput, which may move it.
    if (const TWindow* focus = FocusToReturnTo())
        State->Focus = focus->Handle();
    if (window && window->IsCreated())
        host::TakeInput(*host::Outer(*window));
}

TModalLoop::~TModalLoop()
{
    State->ReturnKeys(); // the window may have been hidden until now
    if (TWindow* focus = State->FocusBefore())
        focus->SetFocus();
}

int TModalLoop::Run()
{
    if (!State->Result) // a window may end its loop while it opens
        host::RunLoop(State->Loop);
    return State->Result.value_or(0);
}
void TModalLoop::End(int result)
{
    // Only the first result counts: after End(1), a further End(2) changes nothing and Run answers
    // 1.
    if (State->Result)
        return;
    State->Result = result;
    // Asked before the loop ends and windows go, since ReturnKeys relies on it both here and in
    // the destructor.
    State->IsInFront = host::HasKeys();
    State->ReturnKeys();
    State->Loop.exit();
}

// The screen, its pointer and its keys.

namespace screen {

namespace {

int pointerCount = 0;
int waiting = 0;
bool overwrite = false;

// Falls back to the primary screen when there is no application, no main window or no widget for
// it yet.
QScreen& Own()
{
    Toolkit();
    TApplication* application = TApplication::Current();
    QWidget* main = application ? host::ClientOrNull(application->MainWindow()) : nullptr;
    return main && main->screen() ? *main->screen() : *QGuiApplication::primaryScreen();
}

// The topmost override is what shows: nothing while the pointer is hidden, whoever waits.
void ShowShape()
{
    // Qt stacks override cursors. Emptying the stack first leaves at most one, so the shape
    // follows from the two counts alone.
    while (QGuiApplication::overrideCursor())
        QGuiApplication::restoreOverrideCursor();
    if (pointerCount < 0)
        QGuiApplication::setOverrideCursor(Qt::BlankCursor);
    else if (waiting > 0)
        QGuiApplication::setOverrideCursor(Qt::WaitCursor);
}

} // namespace

TRect Area()
{
    return FromQt(Own().geometry());
}
int PackedSize()
{
    // A screen of 1920 by 1080 gives 1080 * 65536 + 1920 = 70780800.
    return Area().Height() << 16 | Area().Width();
}
TRect WorkArea()
{
    const TApplication* application = TApplication::Current();
    const auto* frame = application ? dynamic_cast<TFrameWindow*>(application->MainWindow()) : nullptr;
    return frame && frame->IsFullScreen() ? Area() : FromQt(Own().availableGeometry());
}
TPoint Pointer()
{
    Toolkit();
    return {QCursor::pos().x(), QCursor::pos().y()};
}
void MovePointer(TPoint at)
{
    QCursor::setPos(at.x, at.y);
}
int ShowPointer(bool show)
{
    Toolkit();
    // The shape changes only when the count crosses zero: from 0 to -1 the pointer hides, from -1
    // to -2 nothing is redrawn, and two calls with true are then needed to bring it back.
    bool before = pointerCount < 0;
    pointerCount += show ? 1 : -1;
    if (before != (pointerCount < 0))
        ShowShape();
    return pointerCount;
}
void ShowWaitPointer(bool on)
{
    Toolkit();
    // Stops at zero, so a surplus false cannot cancel the next true.
    waiting = std::max(0, waiting + (on ? 1 : -1));
    ShowShape();
}
bool KeyIsDown(int key)
{
    // Qt's modifiers follow the events handled so far. Keys other than these three answer false.
    Qt::KeyboardModifiers down = Toolkit().keyboardModifiers();
    return key == 16   ? bool(down & Qt::ShiftModifier)
           : key == 17 ? bool(down & Qt::ControlModifier)
           : key == 18 ? bool(down & Qt::AltModifier)
                       : false;
}
bool Overwrite()
{
    return overwrite;
}
void SetOverwrite(bool on)
{
    overwrite = on;
    host::ArmIdle();
}
void Beep()
{
    Toolkit().beep();
}

} // namespace screen
