#include "platform/testing/impatient_hands.h"

#include "platform/qt/host.h"
#include "platform/qt/toolkit.h"
#include "platform/window/application.h"
#include "platform/window/dialogs/dialog.h"
#include "platform/window/frames/frame.h"

#include <QAbstractButton>
#include <QAbstractEventDispatcher>
#include <QApplication>
#include <QDialog>
#include <QLabel>
#include <QTest>
#include <QTimer>
#include <QWindow>

#include <csignal>
#include <fstream>
#include <gtest/gtest.h>
#include <random>
#include <unistd.h>

namespace {

constexpr int MovesToLeaveBoxes = 300;
constexpr int LastGroupOfViews = 3; // see TMenu

constexpr Qt::Key Keys[] = {
    Qt::Key_Return, Qt::Key_Return, Qt::Key_Escape, Qt::Key_Tab,       Qt::Key_Tab,      Qt::Key_Space, Qt::Key_Space,
    Qt::Key_Up,     Qt::Key_Down,   Qt::Key_Down,   Qt::Key_Left,      Qt::Key_Right,    Qt::Key_Home,  Qt::Key_End,
    Qt::Key_Delete, Qt::Key_Insert, Qt::Key_PageUp, Qt::Key_Backspace, Qt::Key_PageDown, Qt::Key_F2,    Qt::Key_F3,
    Qt::Key_F4,     Qt::Key_F5,     Qt::Key_F6,     Qt::Key_F7,        Qt::Key_F8,       Qt::Key_F9,    Qt::Key_F12,
    Qt::Key_0,      Qt::Key_1,      Qt::Key_1,      Qt::Key_2,         Qt::Key_2,        Qt::Key_3,     Qt::Key_9,
    Qt::Key_A,      Qt::Key_E,      Qt::Key_G,      Qt::Key_N,         Qt::Key_Y,        Qt::Key_Minus, Qt::Key_Plus,
};

void KeepToTheTestsOwn()
{
    setenv("CUPS_SERVER", "/nonexistent", 1);
    std::ofstream(std::string(getenv("ZENTARA_HOME")) + "/machine.ini", std::ios::app) << "\n[Drive Z]\nFolder=C\n";
}

// Help and notes open in programs of their own, which nobody would close.
void EndStartedPrograms()
{
    std::ifstream children("/proc/self/task/" + std::to_string(getpid()) + "/children");
    for (pid_t child; children >> child;)
        kill(child, SIGKILL);
}

// The toolkit does not know of one that took all input after it had opened.
QWidget* WindowThatTakesAll()
{
    if (QWidget* box = QApplication::activeModalWidget())
        return box;
    for (QWidget* window : QApplication::topLevelWidgets()) {
        if (window->isVisible() && window->isModal())
            return window;
    }
    return nullptr;
}

void CollectCommands(const std::vector<TMenuItem>& items, std::vector<const TMenuItem*>& commands)
{
    for (const TMenuItem& item : items) {
        if (item.What == TMenuItem::Kind::Command && item.Id != cmd::Exit)
            commands.push_back(&item);
        CollectCommands(item.Items, commands);
    }
}

class Hands : public QObject
{
public:
    Hands(const ImpatientHands& plan, TFrameWindow& main) : Plan(plan), Main(main), Dice(plan.Seed)
    {
        // A person's input is taken when the program waits for it, in whichever loop that is.
        connect(QAbstractEventDispatcher::instance(), &QAbstractEventDispatcher::aboutToBlock, this, [this] {
            if (!Next.isActive())
                Next.start(1);
        });
        Next.setSingleShot(true);
        connect(&Next, &QTimer::timeout, this, [this] { host::Guarded([this] { Move(); }); });
    }

    void Run() { Loop.Run(); }

private:
    size_t Below(size_t count) { return Dice() % count; }

    void Tell(const std::string& what) const
    {
        if (getenv("ZT_MOVES"))
            fprintf(stderr, "%d: %s\n", Made, what.c_str());
    }

    void Move()
    {
        EndStartedPrograms();
        QWidget* popup = QApplication::activePopupWidget();
        QWidget* box = WindowThatTakesAll();
        const bool isLeaving = ++Made > Plan.Moves;
        if (Made > Plan.Moves + MovesToLeaveBoxes) {
            ADD_FAILURE() << "There is no way out of " << (box ? box->windowTitle().toStdString() : "a menu");
            return Main.Application()->Quit();
        }
        if (popup)
            return InMenu(*popup);
        if (box)
            return InBox(*box, isLeaving);
        if (isLeaving)
            return Loop.End(1);
        if (Plan.Meanwhile)
            Plan.Meanwhile();
        InMainWindow();
    }

    void InMenu(QWidget& popup)
    {
        constexpr Qt::Key keys[] = {Qt::Key_Down, Qt::Key_Down, Qt::Key_Up, Qt::Key_Return, Qt::Key_Escape};
        Tell("in a menu");
        QTest::keyClick(&popup, keys[Below(std::size(keys))]);
    }

    void InBox(QWidget& box, bool isLeaving)
    {
        const QLabel* text = box.findChildren<QLabel*>().value(1);
        Tell("in " + (box.windowTitle() + ": " + (text ? text->text().simplified() : "")).toStdString());
        if (auto* chooser = qobject_cast<QDialog*>(&box); chooser && !host::WindowOf(&box))
            return chooser->reject();
        const size_t kind = Below(10);
        if (kind == 0 || (isLeaving && kind < 7))
            Press(box, Qt::Key_Escape);
        else if (kind < 4 || isLeaving)
            ClickOn<QAbstractButton>(box);
        else if (kind < 7)
            ClickOn<QWidget>(box);
        else
            PressAny(box);
    }

    void InMainWindow()
    {
        QWidget* window = QApplication::activeWindow();
        if (!window || Below(10) == 0)
            window = host::Client(Main)->window();
        const size_t kind = Below(10);
        if (kind < 4)
            ChooseCommand();
        else if (kind < 6)
            ClickOn<QWidget>(*window);
        else
            PressAny(*window);
    }

    void ChooseCommand()
    {
        std::vector<const TMenuItem*> commands;
        // Mostly those that the active view has brought.
        std::vector<TMenuItem> menus = Main.ShownMenu().Items;
        if (Below(5) > 0)
            std::erase_if(menus,
                          [](const TMenuItem& menu) { return menu.Group == 0 || menu.Group > LastGroupOfViews; });
        CollectCommands(menus, commands);
        TWindow* target = Main.CommandTarget();
        std::erase_if(commands, [&](const TMenuItem* item) {
            TCommandEnabler enabler{.Id = item->Id};
            return !target->AskEnabler(enabler) || !enabler.Enabled;
        });
        if (commands.empty())
            return;
        const TMenuItem& item = *commands[Below(commands.size())];
        Tell("command " + std::to_string(item.Id) + " " + item.Text + " in " + Main.Title());
        target->PostCommand(item.Id);
    }

    void Press(QWidget& window, Qt::Key key, Qt::KeyboardModifiers with = {})
    {
        Tell("key " + QKeySequence(with | key).toString().toStdString());
        window.activateWindow();
        QTest::keyClick(window.windowHandle(), key, with);
    }

    void PressAny(QWidget& window)
    {
        constexpr Qt::KeyboardModifier modifiers[] = {Qt::ControlModifier, Qt::ShiftModifier};
        const size_t with = Below(10);
        Press(window, Keys[Below(std::size(Keys))], with < std::size(modifiers) ? modifiers[with] : Qt::NoModifier);
    }

    template <class Kind>
    void ClickOn(QWidget& window)
    {
        QList<Kind*> all = window.findChildren<Kind*>();
        all.removeIf([&](QWidget* one) {
            return one->window() != &window || one->visibleRegion().isEmpty() || one->inherits("QMenuBar");
        });
        if (all.empty())
            return;
        QWidget& widget = *all[qsizetype(Below(size_t(all.size())))];
        const QRect seen = widget.visibleRegion().boundingRect();
        const QPoint within(int(Below(size_t(seen.width()))), int(Below(size_t(seen.height()))));
        const QPoint at = widget.mapTo(&window, seen.topLeft() + within);
        const size_t how = Below(8);
        Tell(std::string(how == 0   ? "right click on "
                         : how == 1 ? "double click on "
                                    : "click on ") +
             widget.metaObject()->className() + " " + widget.property("text").toString().toStdString());
        window.activateWindow();
        // The first click may close the window.
        const QPointer<QWindow> handle = window.windowHandle();
        for (int click = 0; click < (how == 1 ? 2 : 1); ++click) {
            const Qt::MouseButton button = how == 0 ? Qt::RightButton : Qt::LeftButton;
            const int moveBefore = Made;
            if (handle)
                QTest::mousePress(handle, button, {}, at);
            if (handle)
                QTest::mouseRelease(handle, button, {}, at, click == 0 && how == 1 ? 1 : -1);
            if (Made != moveBefore)
                break;
        }
    }

    const ImpatientHands& Plan;
    TFrameWindow& Main;
    std::mt19937 Dice;
    TModalLoop Loop;
    QTimer Next;
    int Made = 0;
};

} // namespace

void ImpatientHands::Use(TFrameWindow& main) const
{
    KeepToTheTestsOwn();
    Hands(*this, main).Run();
    EndStartedPrograms();
}
