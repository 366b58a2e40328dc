#include "core/grid/grid_wnd.h"

#include "core/grid/grid_font.h"

#include <algorithm>
#include <utility>

constexpr uint32_t HorizontalBarId = 101, VerticalBarId = 102, TabsId = 103;
constexpr int TabHeight = 16;

GridWnd::GridWnd(TWindow* parent, const TRect& bounds, uint32_t id)
    : TWindow(parent), HorizontalBar(this, HorizontalBarId, ScrollBar::Horizontal),
      VerticalBar(this, VerticalBarId, ScrollBar::Vertical), Tabs(this, TabsId)
{
    SetId(id);
    SetBounds(bounds);
    ChangeStyle(WindowStyle::None, WindowStyle::SunkenEdge | WindowStyle::TabStop);
    HorizontalBar.Enable(false);
    VerticalBar.Enable(false);
}

bool GridWnd::Find(TMessage& message)
{
    using Self = GridWnd;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvSize>(msg::Size),
        OnMessage<Self, &Self::EvSetFocus>(msg::SetFocus),
        OnMessage<Self, &Self::EvHScroll>(msg::HScroll),
        OnMessage<Self, &Self::EvVScroll>(msg::VScroll),
        OnMessage<Self, &Self::GnSyncScrollBars>(msg::GridSyncScrollBars),
        OnMessage<Self, &Self::GnNextPane>(msg::GridNextPane),
        OnMessage<Self, &Self::GnPrevPane>(msg::GridPrevPane),
        OnMessage<Self, &Self::GnTabSelChanged>(msg::GridTabSelChanged),
        OnMessage<Self, &Self::GnCanTabSelChange>(msg::GridCanTabSelChange),
    };
    return Answer(table, *this, message) || TWindow::Find(message);
}

// The main window would take Ctrl+Tab for its own windows.
bool GridWnd::PreProcessMsg(TMessage& message)
{
    auto* press = message.Id == msg::KeyDown ? static_cast<TKeyEvent*>(message.Event) : nullptr;
    if (!press || !press->Ctrl || press->Key != key::Tab || !GetCurGrid())
        return TWindow::PreProcessMsg(message);
    GetCurGrid()->SendEvent(msg::KeyDown, *press);
    return true;
}

// Sheets.

bool GridWnd::AddGrid(std::string tab, int id)
{
    GridPane* pane = AllocGrid();
    if (!pane)
        return false;
    pane->ChangeStyle(WindowStyle::Visible, WindowStyle::None);
    pane->InitGrid();
    pane->SetGridId(id);
    Panes.push_back(pane);
    Tabs.AddTab(-1, std::move(tab));
    if (IsCreated())
        pane->Create();
    ShowSelected(GetCurGrid());
    return true;
}

bool GridWnd::DeleteGrid(int index)
{
    GridPane* pane = GetGrid(index);
    if (!pane)
        return false;
    pane->CancelEdit();
    GridPane* shown = GetCurGrid();
    Panes.erase(Panes.begin() + index);
    Tabs.DeleteTab(index);
    ShowSelected(shown);
    pane->Destroy();
    return true;
}

void GridWnd::DeleteAll()
{
    while (!Panes.empty())
        DeleteGrid(int(Panes.size()) - 1);
}

GridPane* GridWnd::GetGrid(int index) const
{
    return index >= 0 && index < int(Panes.size()) ? Panes[index] : nullptr;
}

GridPane* GridWnd::GetGridById(int id) const
{
    auto found = std::ranges::find(Panes, id, &GridPane::GetId);
    return found == Panes.end() ? nullptr : *found;
}

bool GridWnd::SetCurGrid(int index)
{
    return Tabs.SelectTab(index);
}

// Shows the sheet of the selected tab in place of the one before.
void GridWnd::ShowSelected(GridPane* before)
{
    Current = Tabs.GetSelectedTab();
    GridPane* pane = GetCurGrid();
    if (pane && pane != before) {
        pane->SetBounds(PaneArea());
        pane->Show(ShowAs::NoActivate);
    }
    // The focus stays in the grid, also while that has no sheet.
    const TWindow* focus = FocusWindow();
    if (pane != before && focus && (focus == this || focus->IsChildOf(this)))
        (pane ? *pane : static_cast<TWindow&>(*this)).SetFocus();
    if (before && before != pane)
        before->Hide();
    SyncScrollBars();
}

bool GridWnd::IsDirty() const
{
    return std::ranges::any_of(Panes, &GridPane::IsDirty);
}

void GridWnd::ClearDirty()
{
    for (GridPane* pane : Panes)
        pane->ClearDirty();
}

bool GridWnd::OkToClose()
{
    GridPane* pane = GetCurGrid();
    return !pane || !pane->IsEditing() || pane->EndEdit();
}

void GridWnd::GnTabSelChanged()
{
    ShowSelected(GetCurGrid());
    if (GridPane* pane = GetCurGrid())
        pane->SetFocus();
}

void GridWnd::EvSetFocus()
{
    if (GridPane* pane = GetCurGrid())
        pane->SetFocus();
}

// Layout and scrolling.

TRect GridWnd::PaneArea() const
{
    TSize client = ClientRect().Size();
    return {0, 0, client.cx - VerticalBar.Bounds().Width(), client.cy - Tabs.Bounds().Height()};
}

void GridWnd::EvSize()
{
    TSize client = ClientRect().Size();
    int bar = TScrollBar::Thickness(), strip = std::max(bar, GridPixels(TabHeight));
    int top = client.cy - strip, right = client.cx - bar, middle = client.cx * 3 / 5;
    Tabs.SetBounds({0, top, middle, client.cy});
    HorizontalBar.SetBounds({middle, top, right, client.cy});
    VerticalBar.SetBounds({right, 0, client.cx, top});
    if (GridPane* pane = GetCurGrid())
        pane->SetBounds(PaneArea());
}

void GridWnd::GnSyncScrollBars(TMessage& message)
{
    if (GetCurGrid() && GetCurGrid()->Handle() == TWindowHandle(message.Param1))
        SyncScrollBars();
}

static void Sync(TScrollBar& bar, const Axis* axis)
{
    GridScrollInfo info = axis ? axis->ScrollInfo() : GridScrollInfo();
    bar.Enable(info.Range() > 0);
    int page = axis ? std::max(1, axis->LastVisible() - axis->First()) : 1;
    bar.SetInfo({.Min = info.Min, .Max = info.Max, .Page = page, .Position = info.Position});
}

void GridWnd::SyncScrollBars()
{
    GridPane* pane = GetCurGrid();
    Sync(HorizontalBar, pane ? &pane->Columns() : nullptr);
    Sync(VerticalBar, pane ? &pane->Rows() : nullptr);
}

void GridWnd::EvHScroll(TScrollEvent& event)
{
    if (GridPane* pane = GetCurGrid())
        pane->Scroll(ScrollBar::Horizontal, event.Position);
}

void GridWnd::EvVScroll(TScrollEvent& event)
{
    if (GridPane* pane = GetCurGrid())
        pane->Scroll(ScrollBar::Vertical, event.Position);
}
