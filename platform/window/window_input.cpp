// Focus, mouse, timers and scroll bars of a window.

#include "platform/qt/plain.h"
#include "platform/window/application.h"
#include "platform/window/scroller.h"
#include "platform/window/window.h"

#include <QApplication>
#include <QResizeEvent>

#include <algorithm>

namespace {

// Turns the window's focus, mouse, timer and scroll calls into calls on the Qt widgets held in
// State. Focus, capture, cursor and timers act on the client widget, and without one no focus,
// grab, cursor or timer is set. Scroll settings go the other way round: they are stored first and
// then shown by a bar if there is one, so they can be read back in either case.
Qt::CursorShape ShapeOf(CursorShape shape)
{
    switch (shape) {
    case CursorShape::Arrow:
        return Qt::ArrowCursor;
    case CursorShape::Wait:
        return Qt::WaitCursor;
    case CursorShape::IBeam:
        return Qt::IBeamCursor;
    case CursorShape::Cross:
        return Qt::CrossCursor;
    case CursorShape::SizeWE:
        return Qt::SizeHorCursor;
    case CursorShape::SizeNS:
        return Qt::SizeVerCursor;
    case CursorShape::SizeAll:
        return Qt::SizeAllCursor;
    case CursorShape::Hand:
        return Qt::PointingHandCursor;
    case CursorShape::No:
        return Qt::ForbiddenCursor;
    case CursorShape::ColumnWidth:
        return Qt::SplitHCursor;
    case CursorShape::RowHeight:
        return Qt::SplitVCursor;
    }
    return Qt::ArrowCursor;
}

} // namespace

void TWindow::SetFocus()
{
    if (State->Client)
        State->Client->setFocus(Qt::OtherFocusReason);
}
bool TWindow::HasFocus() const
{
    return FocusWindow() == this;
}
TWindow* TWindow::FocusWindow()
{
    return qApp ? host::FocusWindow() : nullptr;
}
TWindow* TWindow::ActiveWindow()
{
    return qApp ? host::WindowOf(QApplication::activeWindow()) : nullptr;
}
void TWindow::SetCapture()
{
    // Qt lets only a visible widget grab the mouse, so a hidden window gets no capture.
    if (State->Client && State->Client->isVisible())
        State->Client->grabMouse();
}
void TWindow::ReleaseCapture()
{
    // HasCapture also proves that the client exists, so the pointer needs no check of its own.
    if (HasCapture())
        State->Client->releaseMouse();
}
bool TWindow::HasCapture() const
{
    return State->Client && QWidget::mouseGrabber() == State->Client;
}
void TWindow::SetCursor(CursorShape shape)
{
    if (State->Client)
        State->Client->setCursor(ShapeOf(shape));
}
void TWindow::SetTimer(uint32_t number, int milliseconds)
{
    // Timers maps Qt's timer id to the caller's number. Without this call, SetTimer(3, 500)
    // followed by SetTimer(3, 100) would leave two Qt timers both standing for 3, and KillTimer
    // would stop just one of them.
    KillTimer(number);
    if (State->Client)
        State->Timers[State->Client->startTimer(milliseconds, Qt::PreciseTimer)] = number;
}
void TWindow::KillTimer(uint32_t number)
{
    for (auto timer = State->Timers.begin(); timer != State->Timers.end(); ++timer)
        if (timer->second == number) {
            if (State->Client)
                State->Client->killTimer(timer->first);
            // Erasing makes the iterator invalid, so the loop must be left at once.
            State->Timers.erase(timer);
            return;
        }
}

// Scroll bars.

void TWindow::SetScroll(ScrollBar which, const TScrollInfo& info)
{
    // Stored before the bar is looked for: Scroll answers from here, and SetStyle feeds the same
    // values back when the style changes.
    State->ScrollInfo[int(which)] = info;
    QScrollBar* bar = State->Bars[int(which)];
    if (!bar)
        return;
    // New ranges and values would make the bar emit its signals as if the user had scrolled; they
    // stay blocked until the function ends.
    QSignalBlocker quiet(bar);
    bar->setPageStep(std::max(info.Page, 1));
    bar->setSingleStep(std::max(info.Line, 1));
    bar->setRange(info.Min, std::max(info.Max, info.Min));
    bar->setValue(info.Position);
    bool wanted = Has(State->Style, which == ScrollBar::Horizontal ? WindowStyle::HScroll : WindowStyle::VScroll);
    bool show = wanted && info.Max > info.Min;
    // True when the bar is not yet as it should be: wanted but hidden, or shown but not wanted.
    // Only then does the client's room change and a new layout pay off.
    if (show == bar->isHidden()) {
        bar->setVisible(show);
        QSize before = State->Client->size();
        static_cast<OuterWidget*>(State->Outer.data())->LayOut();
        // In a window that is just being shown, the toolkit notes the new size and then forgets to tell.
        if (State->Client && State->Client->testAttribute(Qt::WA_PendingResizeEvent)) {
            QResizeEvent event(State->Client->size(), before);
            QApplication::sendEvent(State->Client, &event);
        }
    }
}
TScrollInfo TWindow::Scroll(ScrollBar bar) const
{
    return State->ScrollInfo[int(bar)];
}
void TWindow::SetScrollPosition(ScrollBar bar, int position)
{
    TScrollInfo info = Scroll(bar);
    // The inner max keeps the upper limit from falling below the lower one, which std::clamp does
    // not allow. With Min 0 and Max 20, position 25 becomes 20; with Min 5 and Max 0 the result is
    // 5.
    info.Position = std::clamp(position, info.Min, std::max(info.Min, info.Max));
    SetScroll(bar, info);
}
TScroller* TWindow::Scroller() const
{
    return State->Scroller.get();
}
void TWindow::SetScroller(std::unique_ptr<TScroller> scroller)
{
    // The window owns the scroller; the former one is freed here, so pointers got earlier from
    // Scroller() must not be used afterwards.
    State->Scroller = std::move(scroller);
}

void TWindow::SetHelpContext(uint32_t id)
{
    State->HelpContext = id;
}
uint32_t TWindow::HelpContext() const
{
    // Only the window's own number; parents are not asked here.
    return State->HelpContext;
}
