// How a window looks, where it is, and how it is drawn.

#include "platform/qt/bitmap.h"
#include "platform/qt/painter.h"
#include "platform/qt/plain.h"
#include "platform/qt/text.h"
#include "platform/window/window.h"

#include <QCoreApplication>
#include <QIcon>
#include <QResizeEvent>

// Keeps a window's look and place in State and carries them over to its Qt widgets once these
// exist. Until then setters only record, and questions about visibility, enabling and place are
// answered from the record; later the widget itself is asked. Outer stands for the whole window
// with place, title and visibility, Client for the inner area with font, painting and coordinates.
// Enable works through SetStyle, MoveTo and SetSize through SetBounds.
WindowStyle TWindow::Style() const
{
    return State->Style;
}

// For a created child, a change of the Visible bit alone neither shows nor hides it; Show does
// that.
void TWindow::SetStyle(WindowStyle style)
{
    // The new style must be in place before SetScroll runs below, because that reads it to decide
    // whether a bar may be seen.
    WindowStyle before = std::exchange(State->Style, style);
    QWidget* widget = State->Outer;
    if (!widget || before == style)
        return;
    widget->setEnabled(!Has(style, WindowStyle::Disabled));
    State->Client->setAcceptDrops(Has(style, WindowStyle::AcceptFiles));
    if (!widget->isWindow()) {
        // A control may have a widget of another kind, without these bars and this layout; it is
        // only repainted.
        if (auto* outer = dynamic_cast<OuterWidget*>(widget)) {
            for (ScrollBar bar : {ScrollBar::Horizontal, ScrollBar::Vertical})
                SetScroll(bar, Scroll(bar)); // shown or not by its style
            // SetScroll lays out only when a bar appears or goes, so other style changes need this
            // call.
            outer->LayOut();
        }
        widget->update();
        return;
    }
    if (FlagsOf(style) != FlagsOf(before)) {
        // Visibility and place are read before the flags change, since that change hides the
        // window and may move it.
        bool shown = widget->isVisible();
        QRect place = widget->geometry();
        widget->setWindowFlags(FlagsOf(style)); // hides it
        widget->setGeometry(place);
        if (shown)
            widget->show();
    }
}

std::string TWindow::Title() const
{
    return State->Title;
}
void TWindow::SetTitle(std::string_view title)
{
    State->Title = title;
    if (State->Outer)
        State->Outer->setWindowTitle(ToQt(State->Title));
}
void TWindow::SetIcon(uint32_t picture)
{
    // The number is kept even when no such picture is found; the widget then keeps the icon it
    // had.
    State->Icon = picture;
    if (State->Outer && HasPicture(picture)) {
        QIcon icon;
        for (int size : {16, 24, 32, 48, 64})
            icon.addPixmap(QPixmap::fromImage(PictureOf(picture, size).Data().Image));
        State->Outer->setWindowIcon(icon);
    }
}

void TWindow::Show(ShowAs how)
{
    QWidget* widget = State->Outer;
    if (!widget) {
        // Before creation only the Visible bit can be kept: Minimized and Maximized are recorded
        // just like Normal.
        ChangeStyle(WindowStyle::Visible, how == ShowAs::Hidden ? WindowStyle::None : WindowStyle::Visible);
        return;
    }
    State->Style = how == ShowAs::Hidden ? State->Style & ~WindowStyle::Visible : State->Style | WindowStyle::Visible;
    // isHidden tells the window's own switch, so a hidden parent does not disturb the comparison
    // at the end.
    bool before = !widget->isHidden();
    switch (how) {
    case ShowAs::Hidden:
        // The capture may lie with a widget deep inside this one; it is given back before the
        // whole tree disappears.
        if (QWidget* catcher = QWidget::mouseGrabber(); catcher && (catcher == widget || widget->isAncestorOf(catcher)))
            catcher->releaseMouse();
        widget->hide();
        break;
    case ShowAs::NoActivate:
        widget->setAttribute(Qt::WA_ShowWithoutActivating);
        widget->show();
        // Taken back at once, so that a later ordinary show activates the window again.
        widget->setAttribute(Qt::WA_ShowWithoutActivating, false);
        break;
    case ShowAs::Minimized:
        widget->showMinimized();
        break;
    case ShowAs::Maximized:
        widget->showMaximized();
        break;
    case ShowAs::Normal:
        // A plain show would leave a minimized or maximized window in that state.
        if (widget->isWindow() && widget->windowState() & (Qt::WindowMinimized | Qt::WindowMaximized))
            widget->showNormal();
        else
            widget->show();
    }
    // Sent only when the switch really turned. Showing a hidden window sends 1, hiding a shown one
    // sends 0, and a second Show in a row sends nothing.
    if (before != !widget->isHidden())
        Send(msg::Show, !before);
}

bool TWindow::IsVisible() const
{
    return State->Outer && State->Outer->isVisible();
}
bool TWindow::IsShown() const
{
    return State->Outer ? !State->Outer->isHidden() : Has(State->Style, WindowStyle::Visible);
}
void TWindow::Enable(bool on)
{
    ChangeStyle(WindowStyle::Disabled, on ? WindowStyle::None : WindowStyle::Disabled);
}
bool TWindow::IsEnabled() const
{
    // Once created, a window also counts as disabled while a parent is; before that only its own
    // style bit is asked.
    return State->Outer ? State->Outer->isEnabled() : !Has(State->Style, WindowStyle::Disabled);
}
bool TWindow::IsMinimized() const
{
    return State->Outer && State->Outer->isMinimized();
}
bool TWindow::IsMaximized() const
{
    return State->Outer && State->Outer->isMaximized();
}
void TWindow::SetFont(const TFont& font)
{
    State->Font = font;
    if (State->Client)
        State->Client->setFont(FontOf(font));
}
const TFont& TWindow::Font() const
{
    // Climbs to the nearest ancestor with a font of its own. The reference may therefore point
    // into a parent's state and must not outlive it.
    return State->Font ? *State->Font : State->Parent ? State->Parent->Font() : DialogFont();
}
void TWindow::SetBackground(TColor color)
{
    State->Background = color;
    Invalidate();
}
void TWindow::BringToTop()
{
    if (!State->Outer)
        return;
    State->Outer->raise();
    if (!State->Outer->isWindow())
        return;
    // Only the minimized flag is removed, so a window that was maximized before comes back
    // maximized.
    if (IsMinimized())
        State->Outer->setWindowState(State->Outer->windowState() & ~Qt::WindowMinimized);
    State->Outer->activateWindow();
}

// Place.

TRect TWindow::Bounds() const
{
    if (!State->Outer)
        return State->Bounds;
    return FromQt(State->Outer->isWindow() ? State->Outer->frameGeometry() : State->Outer->geometry());
}

void TWindow::SetBounds(const TRect& bounds)
{
    State->Bounds = bounds;
    State->Placed = true;
    QWidget* widget = State->Outer;
    if (!widget)
        return;
    if (!widget->isWindow()) {
        widget->setGeometry(ToQt(bounds));
        return;
    }
    // Bounds include the frame, but Qt sizes a window without it. With bounds 400 wide and a frame
    // taking 16, the widget gets 384. The move below needs no such correction, as Qt places a
    // window by the corner of its frame.
    QSize frame = widget->frameGeometry().size() - widget->size();
    QSize size(bounds.Width() - frame.width(), bounds.Height() - frame.height());
    if (Has(State->Style, WindowStyle::Caption) && !Has(State->Style, WindowStyle::ThickFrame))
        widget->setFixedSize(size); // the desktop offers no sizing then
    else
        widget->resize(size);
    widget->move(bounds.left, bounds.top);
}

void TWindow::MoveTo(TPoint at)
{
    SetBounds({at, Bounds().Size()});
}
void TWindow::SetSize(TSize size)
{
    SetBounds({Bounds().TopLeft(), size});
}
TRect TWindow::ClientRect() const
{
    // Before creation no frame is known, so the client takes up the full bounds and FrameSize
    // gives zero.
    if (!State->Client)
        return {0, 0, State->Bounds.Width(), State->Bounds.Height()};
    return {0, 0, State->Client->width(), State->Client->height()};
}
TSize TWindow::FrameSize() const
{
    return {Bounds().Width() - ClientRect().Width(), Bounds().Height() - ClientRect().Height()};
}
TRect TWindow::ScreenRect() const
{
    if (!State->Outer || State->Outer->isWindow())
        return Bounds();
    // A child's Bounds are relative to its parent, so only their size fits here and the corner is
    // asked from Qt.
    QPoint at = State->Outer->mapToGlobal(QPoint());
    return {{at.x(), at.y()}, Bounds().Size()};
}
TPoint TWindow::FromScreen(TPoint screen) const
{
    if (!State->Client)
        return screen;
    QPoint at = State->Client->mapFromGlobal(QPoint(screen.x, screen.y));
    return {at.x(), at.y()};
}

// Drawing.

void TWindow::Paint(TDC&, bool, const TRect&) {}

// The erase flag has no effect here. The request is only noted: several before the next turn of
// the event loop end in one painting.
void TWindow::Invalidate(bool)
{
    if (State->Client)
        State->Client->update();
}
void TWindow::Invalidate(const TRect& area, bool)
{
    if (State->Client)
        State->Client->update(ToQt(area));
}
void TWindow::Update()
{
    QWidget* client = State->Client;
    if (!client || !client->isVisible())
        return;
    QWidget& window = *client->window();
    // The order matters: the window must be on the screen first, then a pending layout may change
    // its size, and only then is the client painted, at its final size. The desktop gets time only
    // if the size did change.
    host::AwaitShown(window);
    QSize before = window.size();
    QCoreApplication::sendPostedEvents(client, QEvent::LayoutRequest); // a dialog grows with its texts
    if (window.size() != before)
        host::LetDesktopWork(50);
    client->repaint();
}
void TWindow::SetRedraw(bool on)
{
    // Counts the calls that switch off. After off, off, on the count is 1 and painting stays off;
    // the next on brings 0. Further calls with on stay at 0 and are not saved up against a later
    // off.
    State->RedrawOff = std::max(0, State->RedrawOff + (on ? -1 : 1));
    if (State->Client)
        State->Client->setUpdatesEnabled(State->RedrawOff == 0);
}
void TWindow::ScrollContent(int dx, int dy, const TRect& area)
{
    // Given an area, Qt shifts only the pixels in it; child widgets stay where they are. The strip
    // laid bare is painted anew.
    if (State->Client)
        State->Client->scroll(dx, dy, ToQt(area));
}
TBitmap TWindow::Picture()
{
    // The widget is drawn afresh with its children, not copied from the screen, so windows lying
    // over it do not show. Before creation the bitmap is a default one.
    return State->Outer ? BitmapOf(State->Outer->grab().toImage()) : TBitmap();
}
