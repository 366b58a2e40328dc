/*
 * Keeps a child window in its place inside the main window's client, fits the child's own client
 * widget between title and edges, and turns the mouse into moves, resizes and window commands. A
 * new window state arrives through changeEvent or SetState; Arrange then settles the place and
 * LayOut the inside. Painting and hit tests both use the options that Title builds, so a button is
 * hit where it is drawn. Owner is a shared link that can hold null, so it is tested before the
 * window behind it is used.
 */
#include "platform/qt/mdi_frame.h"

#include "platform/qt/plain.h"

#include <QHBoxLayout>
#include <QMenuBar>
#include <QMouseEvent>
#include <QPainter>
#include <QToolButton>

#include <algorithm>

namespace {

constexpr int edge = 4, corner = 16; // pixels that size the window when they are dragged
constexpr int minimizedWidth = 180;
constexpr int reachable = 60; // so much of a title stays inside the client

} // namespace

MdiFrame::MdiFrame(TMDIChild& owner, QWidget* parent)
    // The Tab key and a control that goes leave the focus inside a window of this kind.
    : QWidget(parent, Qt::SubWindow), Owner(owner.Data().Link)
{
    // Hot buttons and edge cursors need move events while no mouse button is held.
    setMouseTracking(true);
    auto* client = new ClientWidget(owner, this);
    client->setCursor(Qt::ArrowCursor); // not the one of an edge
    owner.Data().Client = client;
}

// False also when the owner is gone, so code that has passed this test may use *Owner.
bool MdiFrame::HasTitle() const
{
    return *Owner && Has((*Owner)->Style(), WindowStyle::ThickFrame) && State != Qt::WindowMaximized;
}

QRect MdiFrame::TitleRect() const
{
    return {0, 0, width(), style()->pixelMetric(QStyle::PM_TitleBarHeight, nullptr, this)};
}

// Uses the owner without a test of its own: ButtonAt and paintEvent call it only after HasTitle.
QStyleOptionTitleBar MdiFrame::Title() const
{
    auto& owner = static_cast<TMDIChild&>(**Owner);
    bool active = owner.MdiClient().ActiveChild() == &owner;

    QStyleOptionTitleBar title;
    title.initFrom(this);
    title.rect = TitleRect();
    title.state.setFlag(QStyle::State_Active, active);
    title.palette.setCurrentColorGroup(active ? QPalette::Active : QPalette::Inactive);
    title.titleBarState = int(State) | (active ? int(QStyle::State_Active) : 0);
    title.titleBarFlags = Qt::SubWindow | Qt::WindowTitleHint | Qt::WindowSystemMenuHint | Qt::WindowCloseButtonHint;
    title.titleBarFlags.setFlag(Qt::WindowMinimizeButtonHint, Has(owner.Style(), WindowStyle::MinimizeBox));
    title.titleBarFlags.setFlag(Qt::WindowMaximizeButtonHint, Has(owner.Style(), WindowStyle::MaximizeBox));
    title.subControls = QStyle::SC_All;
    title.activeSubControls = Pressed != QStyle::SC_None ? Pressed : Hot;
    // A pressed button looks sunken only while the mouse is still over it. Once the mouse slides
    // off, Hot differs from Pressed and the button rises again, just as a release there does
    // nothing.
    title.state.setFlag(QStyle::State_Sunken, Pressed != QStyle::SC_None && Pressed == Hot);
    title.state.setFlag(QStyle::State_MouseOver, Hot != QStyle::SC_None);
    title.icon = windowIcon();
    // Asked for after the flags are set, since the buttons shown decide how much room is left for
    // the text.
    QRect room = style()->subControlRect(QStyle::CC_TitleBar, &title, QStyle::SC_TitleBarLabel, this);
    title.text = fontMetrics().elidedText(windowTitle(), Qt::ElideRight, room.width());
    return title;
}

void MdiFrame::SetState(Qt::WindowState state)
{
    // Normal is saved only on the way out of the normal state. From minimized to maximized neither
    // branch runs, so the place from before both survives for a later restore.
    if (State == Qt::WindowNoState)
        Normal = geometry();
    else if (state == Qt::WindowNoState)
        setGeometry(Normal);
    // Set before Arrange, whose setWindowState can bring a change event: changeEvent then finds
    // the state it already knows and does not call SetState again.
    State = state;
    Arrange();
}

// Puts the frame where its state wants it. A normal one is only pushed back until its title can be
// reached: 300 wide in a client of 800, x stays between -240 and 740, so 60 pixels remain visible
// on either side, and y never goes above 0.
void MdiFrame::Arrange()
{
    if (!*Owner || !parentWidget())
        return;
    QRect room = parentWidget()->rect();
    if (State == Qt::WindowMaximized)
        setGeometry(room);
    else if (State == Qt::WindowMinimized) {
        // Minimized children stand in a row along the bottom, in the order of MdiChildren. Hidden
        // ones take no slot: with two shown and minimized before this one, x is 2 * 180 = 360.
        int before = 0;
        for (TMDIChild* child : static_cast<TMDIChild*>(*Owner)->MdiClient().MdiChildren()) {
            if (child == *Owner)
                break;
            before += child->IsMinimized() && child->IsShown();
        }
        int high = TitleRect().height();
        setGeometry(before * minimizedWidth, room.height() - high, minimizedWidth, high);
    } else
        move(std::clamp(x(), std::min(0, reachable - width()), std::max(0, room.width() - reachable)),
             std::clamp(y(), 0, std::max(0, room.height() - TitleRect().height())));
    setWindowState(State); // which the toolkit forgets when a window is placed
    LayOut();              // the title may have come or gone
    update();
}

void MdiFrame::resizeEvent(QResizeEvent*)
{
    LayOut();
}

void MdiFrame::LayOut()
{
    if (!*Owner || !host::Client(**Owner))
        return;
    // A frame of 300 by 200 with a title of 24 puts the client at (4, 24) with 292 by 172.
    // Minimized, the frame is no higher than its title, and the height is held at 0 instead of
    // going negative.
    int around = State == Qt::WindowMaximized ? 0 : HasTitle() ? edge : 1;
    int top = HasTitle() ? TitleRect().height() : around;
    host::Client(**Owner)->setGeometry(around, top, width() - 2 * around, std::max(0, height() - top - around));
}

void MdiFrame::changeEvent(QEvent* event)
{
    QWidget::changeEvent(event);
    // Other state bits are masked off, so that they don't count as a change. If both remaining
    // bits are set, maximized wins.
    Qt::WindowStates state = windowState() & (Qt::WindowMaximized | Qt::WindowMinimized);
    if (event->type() == QEvent::WindowStateChange && state != State)
        SetState(state & Qt::WindowMaximized   ? Qt::WindowMaximized
                 : state & Qt::WindowMinimized ? Qt::WindowMinimized
                                               : Qt::WindowNoState);
    else if (event->type() == QEvent::WindowTitleChange)
        update(TitleRect());
}

void MdiFrame::paintEvent(QPaintEvent*)
{
    if (State == Qt::WindowMaximized || !*Owner)
        return;
    QPainter painter(this);
    painter.fillRect(rect(), palette().window());
    painter.setPen(palette().color(QPalette::Dark));
    painter.drawRect(rect().adjusted(0, 0, -1, -1));
    if (!HasTitle())
        return;
    QStyleOptionTitleBar title = Title();
    style()->drawComplexControl(QStyle::CC_TitleBar, &title, &painter, this);
}

// The mouse on the frame.

QStyle::SubControl MdiFrame::ButtonAt(QPoint at) const
{
    if (!HasTitle())
        return QStyle::SC_None;
    QStyleOptionTitleBar title = Title();
    QStyle::SubControl under = style()->hitTestComplexControl(QStyle::CC_TitleBar, &title, at, this);
    // Every other part, such as the label or the icon, counts as no button, so a press there
    // starts a drag.
    bool button = under == QStyle::SC_TitleBarMinButton || under == QStyle::SC_TitleBarMaxButton ||
                  under == QStyle::SC_TitleBarNormalButton || under == QStyle::SC_TitleBarCloseButton;
    return button ? under : QStyle::SC_None;
}

Qt::Edges MdiFrame::EdgesAt(QPoint at) const
{
    if (!HasTitle() || State == Qt::WindowMinimized)
        return {};
    // The edges are 4 pixels thick, but a corner reaches 16 along the top and bottom, and 16 up
    // the sides from below. At (10, 2) the answer is top and left; at (2, 10), only left.
    bool left = at.x() < edge, right = at.x() >= width() - edge;
    bool top = at.y() < edge, bottom = at.y() >= height() - edge;
    if (top || bottom) {
        left = at.x() < corner;
        right = at.x() >= width() - corner;
    } else if (left || right)
        bottom = at.y() >= height() - corner;
    Qt::Edges edges;
    edges.setFlag(Qt::LeftEdge, left);
    edges.setFlag(Qt::RightEdge, right);
    edges.setFlag(Qt::TopEdge, top);
    edges.setFlag(Qt::BottomEdge, bottom);
    return edges;
}

QRect MdiFrame::Dragged(QPoint by) const
{
    const QRect& before = Dragging->Before;
    if (!Dragging->Edges)
        return before.translated(by);
    // Never narrower than 180 pixels or lower than two titles. The limit holds the dragged side
    // and leaves the opposite one still: with left 100 and right 399, the left side stops at 399 +
    // 1 - 180 = 220. The + 1 and - 1 are there because QRect's right and bottom are the last
    // pixels inside.
    QSize least = minimumSize().expandedTo({3 * reachable, 2 * TitleRect().height()});
    QRect place = before;
    if (Dragging->Edges & Qt::LeftEdge)
        place.setLeft(std::min(before.left() + by.x(), before.right() + 1 - least.width()));
    if (Dragging->Edges & Qt::RightEdge)
        place.setRight(std::max(before.right() + by.x(), before.left() + least.width() - 1));
    // The top also stops at 0, or the title would leave the client.
    if (Dragging->Edges & Qt::TopEdge)
        place.setTop(std::clamp(before.top() + by.y(), 0, std::max(0, before.bottom() + 1 - least.height())));
    if (Dragging->Edges & Qt::BottomEdge)
        place.setBottom(std::max(before.bottom() + by.y(), before.top() + least.height() - 1));
    return place;
}

void MdiFrame::mousePressEvent(QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton || !HasTitle())
        return;
    Pressed = ButtonAt(event->pos());
    // Keeps the start in global coordinates, since the frame moves under the mouse and local ones
    // would move along. Each step is worked out from this start, so limits met on the way add up
    // to no drift.
    if (Pressed == QStyle::SC_None)
        Dragging = {EdgesAt(event->pos()), event->globalPosition().toPoint(), geometry()};
    update(TitleRect());
}

void MdiFrame::mouseMoveEvent(QMouseEvent* event)
{
    if (Dragging) {
        // A minimized frame keeps its slot in the row.
        if (State == Qt::WindowMinimized)
            return;
        setGeometry(Dragged(event->globalPosition().toPoint() - Dragging->From));
        // Brings the title back within reach if the drag took it too far.
        Arrange();
        return;
    }
    if (QStyle::SubControl under = ButtonAt(event->pos()); under != Hot) {
        Hot = under;
        update(TitleRect());
    }
    Qt::Edges edges = Hot == QStyle::SC_None ? EdgesAt(event->pos()) : Qt::Edges();
    bool sideways = edges & (Qt::LeftEdge | Qt::RightEdge), upright = edges & (Qt::TopEdge | Qt::BottomEdge);
    // Top left and bottom right share the falling diagonal: there left and top are both set or
    // both unset. The other two corners take the rising one.
    bool falling = bool(edges & Qt::LeftEdge) == bool(edges & Qt::TopEdge);
    setCursor(sideways && upright ? (falling ? Qt::SizeFDiagCursor : Qt::SizeBDiagCursor)
              : sideways          ? Qt::SizeHorCursor
              : upright           ? Qt::SizeVerCursor
                                  : Qt::ArrowCursor);
}

void MdiFrame::mouseReleaseEvent(QMouseEvent* event)
{
    Dragging.reset();
    // Pressed is cleared and the repaint asked for before the command runs, as the command may
    // close the window or open a loop of its own. The button counts only if the mouse is released
    // over the one it was pressed on.
    QStyle::SubControl button = std::exchange(Pressed, QStyle::SC_None);
    update(TitleRect());
    if (button != QStyle::SC_None && button == ButtonAt(event->pos()))
        Run(button);
}

void MdiFrame::mouseDoubleClickEvent(QMouseEvent* event)
{
    // Buttons are left out, so two quick clicks on one don't also maximize or restore the window.
    bool onTitle = TitleRect().contains(event->pos()) && ButtonAt(event->pos()) == QStyle::SC_None;
    if (event->button() == Qt::LeftButton && HasTitle() && onTitle)
        Run(State == Qt::WindowMinimized ? QStyle::SC_TitleBarNormalButton : QStyle::SC_TitleBarMaxButton);
}

void MdiFrame::leaveEvent(QEvent*)
{
    Hot = QStyle::SC_None;
    update(TitleRect());
}

void MdiFrame::Run(QStyle::SubControl button)
{
    // An exception must not pass through the toolkit's event code: Guarded keeps it and the loop
    // throws it again when it ends. The owner is there, as both callers have checked HasTitle,
    // directly or through ButtonAt.
    host::Guarded([&] {
        host::InputScope input;
        auto& child = static_cast<TMDIChild&>(**Owner);
        if (button == QStyle::SC_TitleBarCloseButton)
            child.Send(msg::Close);
        else if (button == QStyle::SC_TitleBarMinButton)
            child.Minimize();
        else if (button == QStyle::SC_TitleBarMaxButton)
            child.Maximize();
        else
            child.Restore();
    });
}

// In the menu bar, for a window that fills the client.
void host::ShowChildButtons(QMenuBar& bar, TMDIChild* child)
{
    // The old buttons go first, even for the same child, so calling this again never leaves two
    // sets.
    if (QWidget* old = bar.cornerWidget()) {
        bar.setCornerWidget(nullptr);
        old->hide();
        Bury(*old); // one of its buttons may be at work
    }
    if (!child)
        return;

    auto* buttons = new QWidget(&bar);
    auto* row = new QHBoxLayout(buttons);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(0);
    auto add = [&](QStyle::StandardPixmap picture, const char* tip, void (*run)(TMDIChild&)) {
        auto* button = new QToolButton(buttons);
        button->setIcon(bar.style()->standardIcon(picture));
        button->setToolTip(tip);
        button->setAutoRaise(true);
        button->setFixedSize(20, bar.fontMetrics().height()); // lets the bar keep its height
        button->setFocusPolicy(Qt::NoFocus);
        // Holds the handle and not the child, which may be gone by the time of a click; then the
        // lookup gives null and nothing runs. With `buttons` as context, the connection ends when
        // they are deleted.
        QObject::connect(button, &QToolButton::clicked, buttons, [run, handle = child->Handle()] {
            Guarded([&] {
                InputScope input;
                if (auto* window = TWindow::FromHandle<TMDIChild>(handle))
                    run(*window);
            });
        });
        row->addWidget(button);
    };
    add(QStyle::SP_TitleBarMinButton, "Minimize this window", [](TMDIChild& window) { window.Minimize(); });
    add(QStyle::SP_TitleBarNormalButton, "Make this window smaller", [](TMDIChild& window) { window.Restore(); });
    add(QStyle::SP_TitleBarCloseButton, "Close this window", [](TMDIChild& window) { window.Send(msg::Close); });
    bar.setCornerWidget(buttons);
    // A widget added to a parent that is already visible stays hidden until it is shown.
    buttons->show();
}
