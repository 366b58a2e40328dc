#include "platform/window/frames/menu.h"

#include "platform/qt/host.h"
#include "platform/qt/menus.h"
#include "platform/qt/painter.h"
#include "platform/qt/text.h"
#include "platform/window/application.h"
#include "platform/window/frames/frame.h"

#include <QApplication>
#include <QEventLoop>
#include <QKeyEvent>

#include <algorithm>

namespace {

constexpr const char* listed = "listed"; // marks the entries made for child windows

template <class Items>
auto* FindIn(Items& items, uint32_t command)
{
    using Item = std::remove_reference_t<decltype(items.front())>;
    Item* found = nullptr;
    for (Item& item : items) {
        if (item.What == TMenuItem::Kind::Command && item.Id == command)
            return &item;
        if (item.What == TMenuItem::Kind::Popup && (found = FindIn(item.Items, command)))
            return found;
    }
    return found;
}

bool RemoveFrom(std::vector<TMenuItem>& items, uint32_t command)
{
    for (size_t i = 0; i < items.size(); ++i) {
        if (items[i].What == TMenuItem::Kind::Command && items[i].Id == command) {
            items.erase(items.begin() + ptrdiff_t(i));
            return true;
        }
        if (RemoveFrom(items[i].Items, command))
            return true;
    }
    return false;
}

// The menu that arranges the child windows also lists them.
void ListChildren(QMenu& menu, TDecoratedMDIFrame& frame)
{
    for (QAction* action : menu.actions())
        if (action->property(listed).toBool())
            delete action;
    std::vector<TMDIChild*> children = frame.MdiClient()->ShownChildren();
    if (children.empty())
        return;
    menu.addSeparator()->setProperty(listed, true);
    for (size_t i = 0; i < children.size(); ++i) {
        QAction* action = menu.addAction(ToQt(host::NumberedEntry(i, children[i]->Title())));
        action->setProperty(listed, true);
        action->setCheckable(true);
        action->setChecked(children[i] == frame.MdiClient()->ActiveChild());
        QObject::connect(action, &QAction::triggered, &menu, [handle = children[i]->Handle()] {
            host::Guarded([&] {
                if (auto* child = TWindow::FromHandle<TMDIChild>(handle))
                    child->Activate();
            });
        });
    }
}

void Refresh(QMenu& menu, TWindowHandle handle)
{
    TWindow* window = TWindow::FromHandle(handle);
    auto* frame = dynamic_cast<TFrameWindow*>(window);
    TWindow* target = frame ? frame->CommandTarget() : window;
    if (!target)
        return;
    auto arranges = [](QAction* action) { return action->data().toUInt() == cmd::CascadeChildren; };
    QList<QAction*> actions = menu.actions();
    if (auto* main = dynamic_cast<TDecoratedMDIFrame*>(window);
        main && std::any_of(actions.begin(), actions.end(), arranges))
        ListChildren(menu, *main);
    for (QAction* action : menu.actions()) {
        if (action->menu() || action->isSeparator() || action->property(listed).toBool())
            continue;
        TCommandEnabler enabler{.Id = action->data().toUInt()};
        target->AskEnabler(enabler);
        action->setEnabled(enabler.Enabled);
        action->setCheckable(enabler.State != TCommandEnabler::Check::None);
        action->setChecked(enabler.State == TCommandEnabler::Check::On);
        if (!enabler.Text.empty())
            action->setText(ToQt(enabler.Text));
    }
}

} // namespace

const TMenuItem* TMenu::Find(uint32_t command) const
{
    return FindIn(Items, command);
}
TMenuItem* TMenu::Find(uint32_t command)
{
    return FindIn(Items, command);
}
bool TMenu::Remove(uint32_t command)
{
    return RemoveFrom(Items, command);
}

TMenu TMenu::Merged(const TMenu& child) const
{
    std::vector<TMenuItem> all;
    auto from = [](const std::vector<TMenuItem>& items, int group) {
        std::vector<TMenuItem> result;
        std::copy_if(items.begin(), items.end(), std::back_inserter(result),
                     [group](const TMenuItem& item) { return item.Group == group; });
        return result;
    };
    for (int group = 0; group <= 5; ++group) {
        std::vector<TMenuItem> items = from(child.Items, group);
        if (items.empty())
            items = from(Items, group);
        all.insert(all.end(), items.begin(), items.end());
    }
    return TMenu(std::move(all));
}

uint32_t TMenu::Track(TWindow& window, TPoint screen) const
{
    QMenu menu;
    uint32_t choice = 0;
    host::FillMenu(menu, Items, window.Handle(), [&](uint32_t command) { choice = command; });
    QEventLoop loop;
    QObject::connect(&menu, &QMenu::aboutToHide, &loop, &QEventLoop::quit);
    menu.popup(QPoint(screen.x, screen.y));
    if (menu.isVisible())
        host::RunLoop(loop);
    return choice;
}

bool TAccelerator::Matches(const TKeyEvent& event) const
{
    return event.Key == Key && event.Ctrl == Ctrl && event.Shift == Shift && event.Alt == Alt;
}

namespace host {

namespace {

// F1 asks for help on the entry that is marked in the menu. Both F1 and Escape lead out of the menus at once.
class MenuKeys : public QObject
{
public:
    explicit MenuKeys(QMenu& menu) : QObject(&menu), Menu(menu) { menu.installEventFilter(this); }

    bool eventFilter(QObject*, QEvent* event) override
    {
        const int pressed = event->type() == QEvent::KeyPress ? static_cast<QKeyEvent*>(event)->key() : 0;
        if (pressed == Qt::Key_Escape && qobject_cast<QMenuBar*>(Menu.parentWidget())) {
            LeaveMenus();
            return true;
        }
        if (pressed != Qt::Key_F1)
            return false;
        QAction* marked = Menu.activeAction();
        if (!marked || marked->menu())
            return true;
        QRect entry = Menu.actionGeometry(marked);
        entry.moveTopLeft(Menu.mapToGlobal(entry.topLeft()));
        LeaveMenus();
        Guarded([&] {
            TWindow* main = TApplication::Current() ? TApplication::Current()->MainWindow() : nullptr;
            THelpInfo info{.Control = marked->data().toUInt(), .Place = FromQt(entry)};
            if (main)
                main->SendEvent(msg::Help, info);
        });
        return true;
    }

private:
    static void LeaveMenus()
    {
        while (QWidget* open = QApplication::activePopupWidget())
            open->close();
        // The menu bar would go on taking the keys, and not show it.
        if (auto* bar = qobject_cast<QMenuBar*>(QApplication::focusWidget())) {
            QKeyEvent leave(QEvent::KeyPress, Qt::Key_Escape, Qt::NoModifier);
            QCoreApplication::sendEvent(bar, &leave);
        }
    }

    QMenu& Menu;
};

} // namespace

std::string NumberedEntry(size_t index, std::string_view name)
{
    // From the tenth on its key would be that of the first.
    std::string text = (index < 9 ? "&" : "") + std::to_string(index + 1) + " ";
    for (char c : name)
        text.append(c == '&' ? 2 : 1, c);
    return text;
}

void FillMenu(QMenu& menu, const std::vector<TMenuItem>& items, TWindowHandle window,
              const std::function<void(uint32_t)>& chosen)
{
    for (const TMenuItem& item : items) {
        if (item.What == TMenuItem::Kind::Separator)
            menu.addSeparator();
        else if (item.What == TMenuItem::Kind::Popup)
            FillMenu(*menu.addMenu(ToQt(item.Text)), item.Items, window, chosen);
        else {
            QAction* action = menu.addAction(ToQt(item.Text));
            action->setData(item.Id);
            QObject::connect(action, &QAction::triggered, &menu, [chosen, id = item.Id] {
                Guarded([&] {
                    InputScope input;
                    chosen(id);
                });
            });
        }
    }
    new MenuKeys(menu);
    QObject::connect(&menu, &QMenu::aboutToShow, &menu, [&menu, window] { Guarded([&] { Refresh(menu, window); }); });
}

void FillMenuBar(QMenuBar& bar, const TMenu& menu, TFrameWindow& frame)
{
    for (QAction* action : bar.actions()) {
        if (action->menu())
            Bury(*action->menu()); // it may be the one whose command runs
    }
    bar.clear();
    TWindowHandle handle = frame.Handle();
    auto tell = [handle](uint32_t message, uintptr_t command = 0) {
        Guarded([&] {
            if (TWindow* window = TWindow::FromHandle(handle))
                window->Send(message, command);
        });
    };
    auto run = [handle](uint32_t command) {
        if (auto* window = TWindow::FromHandle<TFrameWindow>(handle))
            window->CommandTarget()->SendCommand(command);
    };

    for (const TMenuItem& item : menu.Items) {
        if (item.What == TMenuItem::Kind::Command) {
            QAction* action = bar.addAction(ToQt(item.Text));
            QObject::connect(action, &QAction::triggered, &bar, [run, id = item.Id] { Guarded([&] { run(id); }); });
            continue;
        }
        if (item.What != TMenuItem::Kind::Popup)
            continue;
        QMenu* popup = bar.addMenu(ToQt(item.Text));
        FillMenu(*popup, item.Items, handle, run);
        QObject::connect(popup, &QMenu::aboutToShow, &bar, [tell] { tell(msg::EnterMenuLoop); });
        QObject::connect(popup, &QMenu::aboutToHide, &bar, [tell] {
            tell(msg::MenuSelect);
            tell(msg::ExitMenuLoop);
        });
        QObject::connect(popup, &QMenu::hovered, &bar,
                         [tell](QAction* action) { tell(msg::MenuSelect, action->data().toUInt()); });
    }
}

} // namespace host
