#include "platform/window/front.h"

#include "platform/host/clock.h"
#include "platform/qt/host.h"
#include "platform/window/frames/frame.h"

#include <QApplication>

#include <optional>

static std::optional<int64_t> LastChange;

bool LiesOpen(const TWindow& window)
{
    if (QApplication::activePopupWidget() || QApplication::activeModalWidget())
        return false;
    for (const TWindow* at = &window; at; at = at->Parent())
        if (const auto* child = dynamic_cast<const TMDIChild*>(at);
            child && (child->IsMinimized() || child->MdiClient().ActiveChild() != child))
            return false;
    const QWidget* outer = host::Outer(window);
    const QWidget* active = QApplication::activeWindow(); // null: another program is in front
    return outer && !outer->window()->isMinimized() && (!active || active == outer->window());
}

bool PersonActs()
{
    return host::DeliveringInput();
}

void ScreenChanged()
{
    LastChange = host::Milliseconds();
}

bool IsMeantForLast(int milliseconds)
{
    return PersonActs() && LastChange && host::Milliseconds() - *LastChange < milliseconds;
}
