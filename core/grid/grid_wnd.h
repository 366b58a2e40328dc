#pragma once
// The grid control: sheets, one shown at a time, behind tabs at the bottom, with the scroll bars of the shown one.

#include "core/grid/grid_pane.h"
#include "core/grid/work_book_tab.h"
#include "platform/window/controls/controls.h"

class GridWnd : public TWindow
{
public:
    GridWnd(TWindow* parent, const TRect& bounds, uint32_t id);

    bool AddGrid(std::string tab, int id);
    bool DeleteGrid(int index);
    void DeleteAll();
    bool SetCurGrid(int index); // false when there is no such sheet, or the shown one refuses to be left
    GridPane* GetCurGrid() const { return GetGrid(Current); }
    GridPane* GetGrid(int index) const; // null when there is none
    GridPane* GetGridById(int id) const;
    int GetGridCount() const { return int(Panes.size()); }

    bool IsDirty() const;
    void ClearDirty();
    bool OkToClose(); // ends a running edit; false when its text is refused

    bool Find(TMessage& message) override;
    bool PreProcessMsg(TMessage& message) override;
    std::string GetClassName() override { return "GridWnd"; }

protected:
    virtual GridPane* AllocGrid() { return new GridPane(this); }

private:
    void EvSize();
    void EvSetFocus();
    void EvHScroll(TScrollEvent& event);
    void EvVScroll(TScrollEvent& event);
    void GnSyncScrollBars(TMessage& message);
    void GnNextPane() { Tabs.SelectNextTab(); }
    void GnPrevPane() { Tabs.SelectPrevTab(); }
    void GnTabSelChanged();
    bool GnCanTabSelChange() { return OkToClose(); }

    void ShowSelected(GridPane* before);
    void SyncScrollBars();
    TRect PaneArea() const;

    TScrollBar HorizontalBar, VerticalBar;
    WorkBookTab Tabs;
    std::vector<GridPane*> Panes; // children of this window, in the order of their tabs
    int Current = -1;
};
