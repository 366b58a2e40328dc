/*
 * Drives a running main window with pseudo-random input until the planned moves are made and open
 * boxes and menus are left, or until it gives up. When the event loop is about to wait, a one-shot
 * timer starts; its timeout makes a move, which looks afresh at what lies in front (a popup, a
 * modal box or the main window) and picks a deed for it. A deed may open a box with a loop of its
 * own, in which the same timer goes on, so moves can nest inside moves. Code that has let events
 * run therefore compares the move counter with its earlier value before it goes on.
 */
#include "platform/testing/impatient_hands.h"

#include "platform/qt/host.h"
#include "platform/qt/toolkit.h"
#include "platform/window/application.h"
#include "platform/window/dialogs/dialog.h"
#include "platform/window/frames/frame.h"

#include <QAbstractButton>
#include <QAbstractEventDispatcher>
#include <QApplication>
#include <QFileDialog>
#include <QLabel>
#include <QLineEdit>
#include <QMenu>
#include <QTabBar>
#include <QTest>
#include <QTimer>
#include <QWindow>

#include <csignal>
#include <cxxabi.h>
#include <fstream>
#include <gtest/gtest.h>
#include <map>
#include <random>
#include <unistd.h>

namespace {

// Granted beyond the plan for getting out of boxes and menus: with 100 planned moves, the 401st
// gives up.
constexpr int MovesToLeaveBoxes = 300;
constexpr int TurnsInADeadEnd = 300; // of a millisecond and more: the program may have an alarm set
// Renewed at the start of each move; if no further one comes in this time, SIGALRM, left at its
// default, ends the process.
constexpr unsigned SecondsOfAHang = 100;
constexpr int LastGroupOfViews = 3; // see TMenu

// A key that stands here twice is drawn twice as often: Return has two chances in 42, Escape one.
constexpr Qt::Key Keys[] = {
    Qt::Key_Return, Qt::Key_Return, Qt::Key_Escape, Qt::Key_Tab,       Qt::Key_Tab,      Qt::Key_Space, Qt::Key_Space,
    Qt::Key_Up,     Qt::Key_Down,   Qt::Key_Down,   Qt::Key_Left,      Qt::Key_Right,    Qt::Key_Home,  Qt::Key_End,
    Qt::Key_Delete, Qt::Key_Insert, Qt::Key_PageUp, Qt::Key_Backspace, Qt::Key_PageDown, Qt::Key_F2,    Qt::Key_F3,
    Qt::Key_F4,     Qt::Key_F5,     Qt::Key_F6,     Qt::Key_F7,        Qt::Key_F8,       Qt::Key_F9,    Qt::Key_F12,
    Qt::Key_0,      Qt::Key_1,      Qt::Key_1,      Qt::Key_2,         Qt::Key_2,        Qt::Key_3,     Qt::Key_9,
    Qt::Key_A,      Qt::Key_E,      Qt::Key_G,      Qt::Key_N,         Qt::Key_Y,        Qt::Key_Minus, Qt::Key_Plus,
};

constexpr const char* Words[] = {"1",
                                 "2",
                                 "12",
                                 "0",
                                 "-5",
                                 "99999",
                                 "Plan",
                                 "QUIZ",
                                 "a b",
                                 "%s",
                                 "..\\*",
                                 "{\\b @h@",
                                 "A text that is a good deal longer than anybody had in mind for this place"};

// Has to come before the first move, and needs ZENTARA_HOME to be set, since a std::string cannot
// be made from a null pointer.
void KeepToTheTestsOwn()
{
    // Clients of CUPS take their server from this variable, and where no server listens they find
    // none of the machine's printers.
    setenv("CUPS_SERVER", "/nonexistent", 1);
    std::ofstream(std::string(getenv("ZENTARA_HOME")) + "/machine.ini", std::ios::app) << "\n[Drive Z]\nFolder=C\n";
}

// Help and notes open in programs of their own, which nobody would close.
void EndStartedPrograms()
{
    // Linux lists here, as numbers parted by spaces, the children that the main thread has
    // started; the id of that thread is the id of the process. If the file cannot be opened, the
    // loop ends at once.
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

// Flattens the menu tree, depth first. The pointers lead into `items`, so the caller must keep
// that vector alive and unchanged while it uses them. Exit is left out because it would end the
// run early.
void CollectCommands(const std::vector<TMenuItem>& items, std::vector<const TMenuItem*>& commands)
{
    for (const TMenuItem& item : items) {
        if (item.What == TMenuItem::Kind::Command && item.Id != cmd::Exit)
            commands.push_back(&item);
        CollectCommands(item.Items, commands);
    }
}

std::string ClassOf(const TWindow& window)
{
    // typeid of a polymorphic object gives its most derived class. The demangled name comes from
    // malloc, hence `free` as the deleter.
    const std::unique_ptr<char, void (*)(void*)> name(
        abi::__cxa_demangle(typeid(window).name(), nullptr, nullptr, nullptr), free);
    return name.get();
}

// " dialog 1512", for each dialog, page and panel that shows in it.
std::string DialogsIn(const TWindow& window)
{
    const QWidget* widget = host::Outer(window);
    // A hidden window ends the search of its branch, so a place is named by what shows.
    if (!widget || !widget->isVisible())
        return {};
    const auto* dialog = dynamic_cast<const TDialog*>(&window);
    // A dialog without a template number adds nothing itself, but its children are still searched.
    std::string numbers = dialog && dialog->TemplateId() ? " dialog " + std::to_string(dialog->TemplateId()) : "";
    for (const TWindow* child : window.Children())
        numbers += DialogsIn(*child);
    return numbers;
}

// Buttons and tab bars count even when they take no focus, since a click works on them all the
// same. A plain label has no focus policy and is passed over.
bool IsControl(const QWidget* widget)
{
    return widget->isEnabled() &&
           (widget->focusPolicy() != Qt::NoFocus || widget->inherits("QAbstractButton") || widget->inherits("QTabBar"));
}

// One run over one main window. It holds references to the plan and the window, so both must
// outlive it; nested moves share its counter, its place and its dice.
class Hands : public QObject
{
public:
    Hands(const ImpatientHands& plan, TFrameWindow& main) : Plan(plan), Main(main), Dice(plan.Seed)
    {
        // A person's input is taken when the program waits for it, in whichever loop that is.
        connect(QAbstractEventDispatcher::instance(), &QAbstractEventDispatcher::aboutToBlock, this, [this] {
            // A timer already running is left alone: starting it afresh at every wait would put
            // the move off for as long as events kept coming.
            if (Next.isActive())
                return;
            // Assumed here, and taken back by eventFilter if anything happens before the timeout.
            AtRest = true;
            Next.start(1);
        });
        Next.setSingleShot(true);
        connect(&Next, &QTimer::timeout, this, [this] {
            // Without rest or haste this turn passes without a move, and the next wait starts the
            // timer again.
            if (AtRest || InHaste)
                host::Guarded([this] { Move(); });
        });
        Toolkit().installEventFilter(this);
    }
    // The alarm of the last move would otherwise go off later, in the middle of another test.
    ~Hands() override { alarm(0); }

    void Run() { Loop.Run(); }

private:
    bool eventFilter(QObject* receiver, QEvent*) override
    {
        // The timeout itself arrives as an event for `Next`, and must not count as something that
        // happened.
        AtRest &= receiver == &Next;
        return false;
    }

    // Gives 0 to count - 1; count must not be 0. The generator and the remainder are the same with
    // every standard library, which the library's own distributions do not promise.
    size_t Below(size_t count) { return Dice() % count; }

    // Mostly one of those that have been tried least in this place.
    size_t Choose(const std::vector<std::string>& names)
    {
        // Three times in four it walks over the names from a random start, wrapping round, and
        // keeps the first with the fewest tries; otherwise the random one stands. With tries 2, 0,
        // 1, 0 and a start at index 2, index 3 wins, because index 1 comes later and is not lower.
        // `names` must not be empty.
        size_t chosen = Below(names.size());
        for (size_t i = 0, first = chosen, looked = Below(4) ? names.size() : 0; i < looked; ++i)
            if (const size_t other = (first + i) % names.size();
                Tried[{Place, names[other]}] < Tried[{Place, names[chosen]}])
                chosen = other;
        // Counted by place and name, not by position, so a count survives when the list changes;
        // equal names in one place share it.
        ++Tried[{Place, names[chosen]}];
        return chosen;
    }

    void Tell(const std::string& what) const
    {
        if (getenv("ZT_MOVES"))
            fprintf(stderr, "%d:%s: %s\n", Made, Place.c_str(), what.c_str());
    }

    void Fail(const std::string& why)
    {
        ADD_FAILURE() << "Move " << Made << " of seed " << Plan.Seed << ", in" << Place << ": " << why;
        // Sends the following moves into leaving. The counter is not set back if the moves for
        // leaving have already begun.
        Made = std::max(Made, Plan.Moves);
    }

    // Serves both messages and the counts in Choose, so a command starts from a count of its own
    // in each kind of view. Boxes of the toolkit share a single name.
    std::string PlaceOf(QWidget* box) const
    {
        if (box)
            return host::WindowOf(box) && !qobject_cast<QDialog*>(box) ? DialogsIn(*host::WindowOf(box))
                                                                       : " a box of the toolkit";
        // A main window of another class has no child to ask, and its place says " no view".
        const auto* frame = dynamic_cast<const TDecoratedMDIFrame*>(&Main);
        const TMDIChild* child = frame ? frame->MdiClient()->ActiveChild() : nullptr;
        return (child && child->ClientWindow() ? " view " + ClassOf(*child->ClientWindow()) : " no view") +
               DialogsIn(Main);
    }

    // Empty means that there is a way on. The plan's own question comes last, when the window
    // could take input.
    std::string DeadEnd() const
    {
        if (!host::Client(Main)->updatesEnabled())
            return "the screen is frozen";
        if (!host::Client(Main)->isEnabled())
            return "the main window takes no input";
        return Plan.DeadEnd ? Plan.DeadEnd() : "";
    }

    void Move()
    {
        alarm(SecondsOfAHang);
        EndStartedPrograms();
        QWidget* popup = QApplication::activePopupWidget();
        QWidget* box = WindowThatTakesAll();
        Place = PlaceOf(box);
        // Asked at rest and with nothing in front, because behind a modal box a main window that
        // takes no input is normal.
        if (const std::string why = AtRest && !box && !popup ? DeadEnd() : ""; !why.empty()) {
            // Turns spent here are not moves. The 300th in a row fails the test; one turn with a
            // way on sets the count back to 0.
            if (++TurnsStuck < TurnsInADeadEnd)
                return;
            Fail("No way on: " + why);
            return Loop.End(1);
        }
        TurnsStuck = 0;
        // With 100 planned moves, numbers 1 to 100 are ordinary, and from 101 on they close what
        // is open.
        const bool isLeaving = ++Made > Plan.Moves;
        // Decides whether the next timeout may move before the program is at rest. Without Hurry
        // no number is drawn; one draw more or less anywhere shifts all later choices of a seed.
        InHaste = Plan.Hurry && !isLeaving && Below(5) == 0;
        // MayInsist can excuse a box that stays, and then the run ends without a failure. The
        // application is told to quit either way.
        if (Made > Plan.Moves + MovesToLeaveBoxes) {
            if (!Plan.MayInsist || !Plan.MayInsist())
                Fail("There is no way out of " + (box ? box->windowTitle().toStdString() : "a menu"));
            return Main.Application()->Quit();
        }
        // A popup takes the input even when a modal box is open below it, so it is dealt with
        // first.
        if (popup)
            InMenu(*popup);
        else if (box)
            InBox(*box, isLeaving);
        else if (isLeaving)
            Loop.End(1);
        else
            InMainWindow();
    }

    // False when it has led to other moves, after which all may be different.
    bool LetThingsHappen(bool inBox)
    {
        // Meanwhile may turn an event loop in which the timer makes moves. A changed counter tells
        // the caller that its box may be gone.
        const int moveBefore = Made;
        if (Plan.Meanwhile)
            Plan.Meanwhile(inBox);
        return Made == moveBefore;
    }

    void InMenu(QWidget& popup)
    {
        constexpr Qt::Key keys[] = {Qt::Key_Down, Qt::Key_Down, Qt::Key_Up, Qt::Key_Return, Qt::Key_Escape};
        auto* menu = qobject_cast<QMenu*>(&popup);
        // Half the time an entry is made active and Return takes it. An empty menu, or a popup of
        // another kind, gets a random key instead.
        const bool picks = menu && !menu->actions().empty() && Below(2);
        Tell("in a menu");
        if (picks)
            menu->setActiveAction(menu->actions()[qsizetype(Below(size_t(menu->actions().size())))]);
        QTest::keyClick(&popup, picks ? Qt::Key_Return : keys[Below(std::size(keys))]);
    }

    // It shows the whole machine, and can rename and delete there: it gets a name or is left, and no key or click.
    void InChooser(QDialog& chooser)
    {
        // Qt's own file dialog gives its name field this object name; where there is none, the
        // dialog is rejected.
        auto* name = chooser.findChild<QLineEdit*>("fileNameEdit");
        if (!name || Below(2))
            return chooser.reject();
        // There are just two names, HANDS0 and HANDS1, so a later choice may meet a file that an
        // earlier one has made.
        name->setText(QString(getenv("ZENTARA_HOME")) + "/C/HANDS" + QString::number(Below(2)));
        chooser.accept();
    }

    void InBox(QWidget& box, bool isLeaving)
    {
        // value(1) gives null when the box has fewer than two labels. The text is used for telling
        // alone.
        const QLabel* text = box.findChildren<QLabel*>().value(1);
        Tell("in " + (box.windowTitle() + ": " + (text ? text->text().simplified() : "")).toStdString());
        // The pointer becomes null if the box is destroyed meanwhile, so it is tested before the
        // box is asked whether it shows.
        if (const QPointer<QWidget> stays = &box; !LetThingsHappen(true) || !stays || !box.isVisible())
            return;
        if (auto* chooser = qobject_cast<QFileDialog*>(&box))
            return InChooser(*chooser);
        // In a box that has much to try they stay longer.
        const size_t kind = Below(box.findChildren<QAbstractButton*>().size() > 5 && Below(3) ? 14 : 20);
        // Of 20 draws, 10 click on a control, 2 click anywhere, 2 type, 2 press Return and 4 press
        // any key. With more than five buttons, two times in three the draw stays below 14 and
        // leaves out the last two kinds, which may close the box. When leaving, Escape comes 14
        // times in 20 and a click on a control otherwise, for boxes that do not heed Escape.
        if (isLeaving && kind < 14)
            Press(box, Qt::Key_Escape);
        else if (isLeaving || kind < 10)
            ClickOnControl(box);
        else if (kind < 12)
            ClickAnywhere(box);
        else if (kind < 14)
            Type(box);
        else if (kind < 16)
            Press(box, Qt::Key_Return);
        else
            PressAny(box);
    }

    void InMainWindow()
    {
        if (!LetThingsHappen(false))
            return;
        // Looked up after LetThingsHappen, which may have changed the active window. There may be
        // none, and then the main window is taken, as it is one time in ten anyway.
        QWidget* window = QApplication::activeWindow();
        if (!window || Below(10) == 0)
            window = host::Client(Main)->window();
        // Of 20 draws, 9 choose a command, 2 click anywhere, 1 clicks on a control, 2 type and 6
        // press any key.
        const size_t kind = Below(20);
        if (kind < 9)
            ChooseCommand();
        else if (kind < 11)
            ClickAnywhere(*window);
        else if (kind < 12)
            ClickOnControl(*window);
        else if (kind < 14)
            Type(*window);
        else
            PressAny(*window);
    }

    void ChooseCommand()
    {
        // These point into `menus`, so menus have to be removed before the commands are collected,
        // not after.
        std::vector<const TMenuItem*> commands;
        // Mostly those that the active view has brought.
        std::vector<TMenuItem> menus = Main.ShownMenu().Items;
        // Seven times in eight, menus outside groups 1 to 3 are dropped.
        if (Below(8) > 0)
            std::erase_if(menus,
                          [](const TMenuItem& menu) { return menu.Group == 0 || menu.Group > LastGroupOfViews; });
        CollectCommands(menus, commands);
        TWindow* target = Main.CommandTarget();
        // Asks about the state of this moment: a command goes if it is spared, if AskEnabler
        // returns false for it, or if it is disabled.
        std::erase_if(commands, [&](const TMenuItem* item) {
            TCommandEnabler enabler{.Id = item->Id};
            return std::ranges::count(Plan.Spared, item->Id) || !target->AskEnabler(enabler) || !enabler.Enabled;
        });
        std::vector<std::string> names;
        for (const TMenuItem* item : commands)
            names.push_back("command " + std::to_string(item->Id) + " " + item->Text);
        if (names.empty())
            return;
        // 0 stands for no wish, which is so two times in three or when nothing is favoured. A
        // favoured command need not be in a menu, and if it is disabled now the ordinary choice
        // follows.
        const uint32_t wanted = Plan.Favoured.empty() || Below(3) ? 0 : Plan.Favoured[Below(Plan.Favoured.size())];
        if (TCommandEnabler enabler{.Id = wanted}; wanted && target->AskEnabler(enabler) && enabler.Enabled) {
            Tell("command " + std::to_string(wanted));
            return target->PostCommand(wanted);
        }
        const size_t chosen = Choose(names);
        Tell(names[chosen]);
        target->PostCommand(commands[chosen]->Id);
    }

    // Up to `times`, without waiting in between.
    void Repeat(QWidget& window, size_t times, const std::function<void(QWindow*, size_t)>& deed)
    {
        // InBox has already handed file dialogs to InChooser, so one that arrives here came
        // another way, and the test fails before a key or click reaches it.
        if (qobject_cast<QFileDialog*>(&window))
            return Fail("The hands were about to touch the machine's own files");
        window.activateWindow();
        const QPointer<QWindow> handle = window.windowHandle(); // the first deed may close it
        // A deed may let another move run inside it. Then, or when the window is gone or hidden,
        // the remaining turns are dropped, as they were meant for what was there before.
        const int moveBefore = Made;
        for (size_t turn = 0; turn < times && handle && handle->isVisible() && Made == moveBefore; ++turn)
            deed(handle, turn);
    }

    void Press(QWidget& window, Qt::Key key, Qt::KeyboardModifiers with = {})
    {
        // One time in six the key is pressed three times.
        const size_t times = Below(6) ? 1 : 3;
        Tell("key " + QKeySequence(with | key).toString().toStdString() + (times > 1 ? ", thrice" : ""));
        Repeat(window, times, [&](QWindow* handle, size_t) { QTest::keyClick(handle, key, with); });
    }

    void PressAny(QWidget& window)
    {
        constexpr Qt::KeyboardModifier modifiers[] = {Qt::ControlModifier, Qt::ShiftModifier};
        const size_t with = Below(10);
        // 0 adds Ctrl, 1 adds Shift, and 2 to 9 add nothing.
        Press(window, Keys[Below(std::size(Keys))], with < std::size(modifiers) ? modifiers[with] : Qt::NoModifier);
    }

    void Type(QWidget& window)
    {
        const std::string word = Words[Below(std::size(Words))];
        Tell("type " + word);
        // One turn for each character; if the window closes midway, the rest of the word is
        // dropped.
        Repeat(window, word.size(), [&](QWindow* handle, size_t turn) { QTest::keyClick(handle, word[turn]); });
    }

    // Leaves out children that are windows of their own, since the clicks go to the handle of
    // `window`, and whatever has no part showing. The menu bar is left to ChooseCommand.
    static QList<QWidget*> SeenIn(QWidget& window)
    {
        QList<QWidget*> all = window.findChildren<QWidget*>();
        all.removeIf([&](QWidget* one) {
            return one->window() != &window || one->visibleRegion().isEmpty() || one->inherits("QMenuBar");
        });
        return all;
    }

    QPoint PointIn(const QRect& area)
    {
        // An empty area counts as one pixel, because Below cannot take 0, and gives its top left
        // corner.
        return area.topLeft() +
               QPoint{int(Below(size_t(std::max(area.width(), 1)))), int(Below(size_t(std::max(area.height(), 1))))};
    }

    // Where a click does something: on a tab, a row, the mark of a check box.
    void ClickOnControl(QWidget& window)
    {
        // Both lists grow together, so one index serves for the spot and its name.
        std::vector<std::pair<QWidget*, QPoint>> spots;
        std::vector<std::string> names;
        const auto add = [&](QWidget* widget, QPoint at, const QString& text) {
            const TWindow* owner = host::WindowOf(widget);
            spots.emplace_back(widget, at);
            const uint32_t id = owner ? owner->Data().Id : 0;
            names.push_back(std::to_string(id) + " " + text.toStdString());
            // Begins at two tries unless there is a count already, so these buttons, which tend to
            // close the box, wait while others have fewer.
            if (id == control::Cancel || id == control::Close || id == control::Help)
                Tried.try_emplace({Place, names.back()}, 2); // the others first
        };
        for (QWidget* widget : SeenIn(window)) {
            if (!IsControl(widget))
                continue;
            // The point lies in the part that shows: 8 pixels from the left for a button, within
            // the top 60 pixels for other controls, so that a tall list with few rows is hit where
            // its rows are.
            const QRect seen = widget->visibleRegion().boundingRect();
            if (auto* tabs = qobject_cast<QTabBar*>(widget)) {
                for (int tab = 0; tab < tabs->count(); ++tab)
                    add(tabs, tabs->tabRect(tab).center(), tabs->tabText(tab));
            } else if (auto* button = qobject_cast<QAbstractButton*>(widget))
                add(button, {seen.left() + 8, seen.center().y()}, button->text() + button->toolTip());
            else
                add(widget, PointIn({seen.topLeft(), seen.size().boundedTo({seen.width(), 60})}), {});
        }
        if (spots.empty())
            return;
        const size_t chosen = Choose(names);
        const size_t times = Below(8) ? 1 : 2;
        Tell((times == 1 ? "click on " : "double click on ") + names[chosen]);
        Click(window, spots[chosen].first->mapTo(&window, spots[chosen].second), Qt::LeftButton, times);
    }

    void ClickAnywhere(QWidget& window)
    {
        const QList<QWidget*> all = SeenIn(window);
        if (all.empty())
            return;
        QWidget& widget = *all[qsizetype(Below(size_t(all.size())))];
        const auto anywhere = [&] { return widget.mapTo(&window, PointIn(widget.visibleRegion().boundingRect())); };
        constexpr const char* ways[] = {"right click on ", "double click on ", "drag in ", "click on "};
        // Draws 3 to 5 are cut to 3, so half of the deeds are plain clicks, and a right click, a
        // double click and a drag share the other half.
        const size_t how = std::min<size_t>(Below(6), std::size(ways) - 1);
        const QPoint at = anywhere();
        Tell(ways[how] + std::string(widget.metaObject()->className()));
        if (how == 2)
            Drag(window, at, anywhere());
        else
            Click(window, at, how == 0 ? Qt::RightButton : Qt::LeftButton, how == 1 ? 2 : 1);
    }

    void Click(QWidget& window, QPoint at, Qt::MouseButton button, size_t times)
    {
        // The press alone may destroy the window, so the pointer is tested before the release.
        // After a release with the default delay of -1, Qt Test moves its clock past the time for
        // a double click; the 1 between two clicks keeps them together as one.
        Repeat(window, times, [&](QPointer<QWindow> handle, size_t turn) {
            QTest::mousePress(handle, button, {}, at);
            if (handle)
                QTest::mouseRelease(handle, button, {}, at, turn + 1 < times ? 1 : -1);
        });
    }

    void Drag(QWidget& window, QPoint from, QPoint to)
    {
        // Goes by way of the middle, so the button is held through two movements: from (10, 10) to
        // (50, 30) it passes (30, 20).
        Repeat(window, 1, [&](QPointer<QWindow> handle, size_t) {
            QTest::mousePress(handle, Qt::LeftButton, {}, from);
            for (const QPoint& at : {(from + to) / 2, to})
                if (handle)
                    QTest::mouseMove(handle, at);
            if (handle)
                QTest::mouseRelease(handle, Qt::LeftButton, {}, to);
        });
    }

    const ImpatientHands& Plan;
    TFrameWindow& Main;
    std::mt19937 Dice;
    QTimer Next;
    // Made includes nested moves, which is how a caller notices them. TurnsStuck counts turns in a
    // dead end without a break.
    int Made = 0, TurnsStuck = 0;
    bool AtRest = false; // nothing has happened for a whole turn of the loop
    // Set by one move for the timeout that follows it.
    bool InHaste = false;
    std::string Place;
    std::map<std::pair<std::string, std::string>, int> Tried; // by place and name
    TModalLoop Loop; // goes first: when it gives the keys back, a box may open, which the hands answer
};

} // namespace

void ImpatientHands::Use(TFrameWindow& main) const
{
    KeepToTheTestsOwn();
    // The temporary object lives until Run returns; its destructor then stops the alarm, and what
    // the last move started is ended after that.
    Hands(*this, main).Run();
    EndStartedPrograms();
}
