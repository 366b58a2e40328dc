/*
 * Shows a row of tabs above a frame and tells the window when another tab is chosen. The pane
 * holds the tab bar and paints the frame itself; the tab control works on that bar through its
 * pane. Add and Delete block the bar's signals, while SetSel lets them through, so that the pane
 * is painted anew, and sets Quiet to hold back the notice.
 */
#include "platform/qt/tab_pane.h"

#include "platform/qt/control.h"

#include <QScopedValueRollback>
#include <QStyleOptionTabWidgetFrame>
#include <QStylePainter>

TabPane::TabPane(TTabControl& owner) : Host<QWidget>(owner), Bar(new Host<QTabBar>(owner, this))
{
    Bar->setDrawBase(false);
    Bar->setExpanding(false);
    setFocusProxy(Bar);
}

QRect TabPane::Frame() const
{
    // The frame reaches up under the bar: with a bar 30 high and an overlap of 2 it begins at 28,
    // and the content, by Margins, at 29.
    int overlap = style()->pixelMetric(QStyle::PM_TabBarBaseOverlap, nullptr, this);
    return rect().adjusted(0, Bar->sizeHint().height() - overlap, 0, 0);
}

QMargins TabPane::Margins() const
{
    return Bar->count() ? QMargins(1, Frame().top() + 1, 1, 1) : QMargins();
}

void TabPane::resizeEvent(QResizeEvent*)
{
    Bar->setGeometry(0, 0, width(), Bar->sizeHint().height());
}

void TabPane::paintEvent(QPaintEvent*)
{
    if (!Bar->count())
        return;
    QStylePainter painter(this);
    QStyleOptionTabWidgetFrame frame;
    frame.initFrom(this);
    frame.rect = Frame();
    frame.shape = Bar->shape();
    frame.lineWidth = 1;
    frame.tabBarSize = Bar->sizeHint();
    frame.tabBarRect = Bar->geometry();
    // tabRect counts from the bar's corner, the frame from the pane's.
    frame.selectedTabRect = Bar->tabRect(Bar->currentIndex()).translated(Bar->pos());
    painter.drawPrimitive(QStyle::PE_FrameTabWidget, frame);
}

namespace {

QTabBar& BarOf(const TTabControl& tabs)
{
    return *host::WidgetOf<TabPane>(tabs).Bar;
}

} // namespace

QWidget* TTabControl::NewWidget()
{
    auto* pane = new TabPane(*this);
    host::On(*this, *pane->Bar, &QTabBar::currentChanged, [this, pane] {
        pane->update();
        if (!pane->Quiet)
            host::Tell(*this, notice::Selected);
    });
    return pane;
}

int TTabControl::Add(std::string_view label)
{
    // The first tab added becomes the current one, which would send a notice.
    QSignalBlocker quiet(BarOf(*this));
    return BarOf(*this).addTab(ToQt(label));
}

void TTabControl::SetLabel(int index, std::string_view label)
{
    BarOf(*this).setTabText(index, ToQt(label));
}

std::string TTabControl::Label(int index) const
{
    return FromQt(BarOf(*this).tabText(index));
}

void TTabControl::Delete(int index)
{
    // Taking out the current tab makes another one current; that stays silent.
    QSignalBlocker quiet(BarOf(*this));
    BarOf(*this).removeTab(index);
}

int TTabControl::GetCount() const
{
    return BarOf(*this).count();
}

int TTabControl::GetSel() const
{
    return BarOf(*this).currentIndex();
}

void TTabControl::SetSel(int index)
{
    auto& pane = host::WidgetOf<TabPane>(*this);
    QScopedValueRollback quiet(pane.Quiet, true);
    pane.Bar->setCurrentIndex(index);
}
