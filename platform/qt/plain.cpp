/*
 * Builds the outer and inner widget of a window that paints itself, and passes scrolling, closing,
 * activation and moves on as messages. OuterWidget creates the client and both scroll bars;
 * EdgeWidth and FrameExtra say how much room edges and bars take, and LayOut and paintEvent both
 * go by them. Whoever shows or hides a bar must have LayOut run again, as only a resize does so
 * here. Handlers can close the window, so the owner link is tested again after a message.
 */
#include "platform/qt/plain.h"

#include "platform/qt/scrolling.h"
#include "platform/window/application.h"
#include "platform/window/scroller.h"

#include <QCoreApplication>
#include <QPainter>
#include <QStyle>
#include <QStyleOptionFrame>
#include <QWheelEvent>

ClientWidget::ClientWidget(TWindow& owner, QWidget* parent) : Host<QWidget>(owner, parent)
{
    setMouseTracking(true);
    setAttribute(Qt::WA_InputMethodEnabled);
    setAttribute(Qt::WA_OpaquePaintEvent); // the window fills its ground itself
    // A click on a window that has no use for keys leaves them to whoever has them.
    setFocusPolicy(Has(owner.Style(), WindowStyle::TabStop)                                ? Qt::StrongFocus
                   : host::Answers(owner, msg::KeyDown) || host::Answers(owner, msg::Char) ? Qt::ClickFocus
                                                                                           : Qt::NoFocus);
}

QVariant ClientWidget::inputMethodQuery(Qt::InputMethodQuery query) const
{
    // Input methods place their own window beside this rectangle.
    if (query == Qt::ImCursorRectangle)
        return Caret;
    if (query == Qt::ImEnabled)
        return true;
    return QWidget::inputMethodQuery(query);
}

OuterWidget::OuterWidget(TWindow& owner, QWidget* parent, Qt::WindowFlags flags)
    : QWidget(parent, flags), Owner(owner.Data().Link)
{
    TWindow::Impl& data = owner.Data();
    data.Client = new ClientWidget(owner, this);
    // Focus given to the outer widget goes to the client, where keys are handled.
    setFocusProxy(data.Client);

    for (ScrollBar which : {ScrollBar::Horizontal, ScrollBar::Vertical}) {
        auto* bar = new QScrollBar(which == ScrollBar::Horizontal ? Qt::Horizontal : Qt::Vertical, this);
        bar->hide();
        data.Bars[int(which)] = bar;
        host::TellScrolling(*bar, Owner, [this, bar, which](TScrollEvent event) {
            TWindow* window = *Owner;
            // The handler may end the window, hence the second look at *Owner before `window` is
            // used again.
            window->SendEvent(which == ScrollBar::Horizontal ? msg::HScroll : msg::VScroll, event);
            // The bar shows where the content really is.
            if (*Owner && !bar->isSliderDown()) {
                // Without the blocker, setValue would report a change and could send another
                // scroll message. While the user holds the slider, it is left where the hand has
                // it.
                QSignalBlocker quiet(bar);
                bar->setValue(window->Scroll(which).Position);
            }
        });
    }
}

// A top-level window gets its edge from the desktop, except a popup, which is frameless and draws
// its own line if it has a border. Inside a parent, a sunken edge wins over a border.
int OuterWidget::EdgeWidth() const
{
    WindowStyle shown = *Owner ? (*Owner)->Style() : WindowStyle::None;
    if (isWindow())
        return Has(shown, WindowStyle::Popup) && Has(shown, WindowStyle::Border) ? 1 : 0;
    return Has(shown, WindowStyle::SunkenEdge) ? 2 : Has(shown, WindowStyle::Border) ? 1 : 0;
}

QSize OuterWidget::FrameExtra() const
{
    int edges = 2 * EdgeWidth();
    if (!*Owner)
        return {edges, edges};
    TWindow::Impl& data = (*Owner)->Data();
    // isHidden tells whether the bar itself was hidden, so the sum is also right before the window
    // is first shown, when isVisible would still be false.
    auto thick = [](QScrollBar* bar, int size) { return bar && !bar->isHidden() ? size : 0; };
    return {edges + thick(data.Bars[1], data.Bars[1]->sizeHint().width()),
            edges + thick(data.Bars[0], data.Bars[0]->sizeHint().height())};
}

void OuterWidget::LayOut()
{
    if (!*Owner)
        return;
    TWindow::Impl& data = (*Owner)->Data();
    int edge = EdgeWidth();
    QSize extra = FrameExtra();
    // With 200 by 100, a sunken edge and a vertical bar of 16, the extra is 20 by 4: the client
    // gets 180 by 96 at (2, 2), and the bar starts at 182 and is 16 wide. The hidden horizontal
    // bar comes out with height 0.
    QRect inner(edge, edge, width() - extra.width(), height() - extra.height());
    data.Bars[0]->setGeometry(inner.left(), inner.bottom() + 1, inner.width(), extra.height() - 2 * edge);
    data.Bars[1]->setGeometry(inner.right() + 1, inner.top(), extra.width() - 2 * edge, inner.height());
    if (data.Client)
        data.Client->setGeometry(inner);
}

void OuterWidget::resizeEvent(QResizeEvent*)
{
    LayOut();
}

// Nobody inside wants it: it turns the bar.
void OuterWidget::wheelEvent(QWheelEvent* event)
{
    QScrollBar* bar = *Owner ? (*Owner)->Data().Bars[1] : nullptr;
    if (bar && !bar->isHidden())
        QCoreApplication::sendEvent(bar, event);
    else
        event->ignore();
}

void OuterWidget::paintEvent(QPaintEvent*)
{
    if (FrameExtra().isNull())
        return; // the client covers it
    int edge = EdgeWidth();
    QPainter painter(this);
    // This also covers the square in the corner between two visible bars, which neither of them
    // fills.
    painter.fillRect(rect(), palette().color(QPalette::Window));
    if (edge == 1) {
        painter.setPen(palette().color(QPalette::Dark));
        painter.drawRect(rect().adjusted(0, 0, -1, -1));
    } else if (edge > 1) {
        QStyleOptionFrame option;
        option.initFrom(this);
        option.lineWidth = 1;
        // Lets the style mark the frame as focused, though it is the client that has the focus.
        if (focusProxy() && focusProxy()->hasFocus())
            option.state |= QStyle::State_HasFocus;
        option.state |= QStyle::State_Sunken;
        style()->drawPrimitive(QStyle::PE_FrameLineEdit, &option, &painter, this);
    }
}

bool OuterWidget::event(QEvent* event)
{
    if (isWindow() && TopLevelEvent(Owner, *this, *event))
        return true;
    return QWidget::event(event);
}

// Only closing is dealt with for good. Activation and moves return false, so the toolkit does its
// own part as well.
bool TopLevelEvent(const std::shared_ptr<TWindow*>& owner, QWidget& widget, QEvent& event)
{
    TWindow* window = *owner;
    if (!window || window->IsClosing())
        return false;
    switch (event.type()) {
    case QEvent::Close:
        event.ignore(); // the window decides, and goes by itself
        host::Guarded([&] { window->Send(msg::Close); });
        return true;
    case QEvent::WindowActivate:
    case QEvent::WindowDeactivate:
        host::Guarded([&] {
            bool comes = event.type() == QEvent::WindowActivate;
            // The message names the other window only when this one loses activation; when it
            // gains it, null is passed.
            TFocusEvent focus{comes ? nullptr : TWindow::ActiveWindow()};
            window->SendEvent(msg::Activate, focus, comes);
        });
        // Keys go to the window itself while none of its children wants them.
        if (event.type() == QEvent::WindowActivate && *owner && !widget.focusWidget())
            host::Client(**owner)->setFocus(Qt::ActiveWindowFocusReason);
        // Starts a fresh round of idle calls, in which the active window is asked too.
        host::ArmIdle();
        return false;
    case QEvent::Move:
        host::Guarded([&] { window->Send(msg::Move); });
        return false;
    default:
        return false;
    }
}

Qt::WindowFlags FlagsOf(WindowStyle style)
{
    // The desktop keeps a dialog in front of its owner, and out of the list of windows.
    Qt::WindowFlags flags = Has(style, WindowStyle::MinimizeBox) ? Qt::Window : Qt::Dialog;
    if (Has(style, WindowStyle::Popup))
        flags |= Qt::FramelessWindowHint;
    else {
        // CustomizeWindowHint turns off the toolkit's default decorations, so just the buttons
        // added here are requested.
        flags |= Qt::CustomizeWindowHint | Qt::WindowTitleHint;
        if (Has(style, WindowStyle::SystemMenu))
            flags |= Qt::WindowSystemMenuHint | Qt::WindowCloseButtonHint;
        if (Has(style, WindowStyle::MinimizeBox))
            flags |= Qt::WindowMinimizeButtonHint;
        if (Has(style, WindowStyle::MaximizeBox))
            flags |= Qt::WindowMaximizeButtonHint;
    }
    if (Has(style, WindowStyle::TopMost))
        flags |= Qt::WindowStaysOnTopHint;
    return flags;
}

bool IsOwnWindow(WindowStyle style)
{
    return Has(style, WindowStyle::Caption) || Has(style, WindowStyle::Popup);
}
