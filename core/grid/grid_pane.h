#pragma once
// One sheet of a grid: headers along the top and the left, cells between them, one of them the current one. Columns and
// rows can be resized and frozen; a cell is edited in place by the control of its type.

#include "core/grid/cells/cell_array.h"
#include "core/grid/cells/control_mgr.h"
#include "core/grid/hit_test.h"
#include "core/grid/messages.h"
#include "platform/window/window.h"

#include <optional>

class GridPane : public TWindow
{
public:
    explicit GridPane(TWindow* parent);

    void InitGrid() { RegisterControls(); } // after construction, so that a derived pane brings its own controls
    void ClearGrid();
    int GetId() const { return GridId; } // within its grid window; several may have the same
    void SetGridId(int id) { GridId = id; }

    // Columns and rows. Each ends a running edit without storing it.
    GridResult AddRow(int index, std::string_view name, int height, int id = NoGridId);
    GridResult AddCol(int index, std::string_view name, int width, CellType type, int id = NoGridId);
    GridResult DeleteRow(int row);
    GridResult DeleteCol(int column);
    GridResult MoveRow(int from, int to);
    GridResult MoveCol(int from, int to);
    GridResult SetColSize(int column, int width); // -1: the row headers
    GridResult SetRowSize(int row, int height);
    void SetColHdrHeight(int height);
    void SetRowHdrWidth(int width);
    GridResult FreezeCol(int column); // this one and all before it; -1 releases them
    GridResult FreezeRow(int row);
    // While paused, nothing is laid out nor painted. Nests.
    void DeferLayout(bool on);

    const Axis& Columns() const { return ColAxis; }
    const Axis& Rows() const { return RowAxis; }
    void SetColName(int column, std::string_view name) { SetData({GridColumn(column), GridRow::Header}, name); }
    void SetRowName(int row, std::string_view name) { SetData({GridColumn::Header, GridRow(row)}, name); }
    std::string GetColName(int column) const { return GetData({GridColumn(column), GridRow::Header}); }
    std::string GetRowName(int row) const { return GetData({GridColumn::Header, GridRow(row)}); }
    void SetColID(int column, int id);
    void SetRowID(int row, int id);
    int GetColID(int column) const { return ColAxis.Has(column) ? ColAxis[column].Id : NoGridId; }
    int GetRowID(int row) const { return RowAxis.Has(row) ? RowAxis[row].Id : NoGridId; }
    bool IsDirty() const { return Dirty; }
    bool IsDirtyCol(int column) const { return ColAxis.Has(column) && ColAxis[column].Dirty; }
    bool IsDirtyRow(int row) const { return RowAxis.Has(row) && RowAxis[row].Dirty; }
    void ClearDirty();

    // Cells. One that does not exist answers false, empty or null.
    std::string GetData(GridCell at) const;
    bool SetData(GridCell at, std::string_view text);
    std::any GetExtra(GridCell at, int selector = 0);
    bool SetExtra(GridCell at, std::any extra, int selector = 0);
    const TFont* GetAttributeData(GridCell at);
    // The font of all cells that look alike; rows that are too low for it grow.
    bool SetAttributeData(GridCell at, const TFont& font);
    CellType GetControlId(GridCell at);
    bool SetControlId(GridCell at, CellType type); // empties the cell
    bool IsReadOnly(GridCell at) const;
    bool IsSelected(GridCell at) const;
    bool IsCurrent(GridCell at) const;
    bool SetReadOnly(GridCell at, bool on);
    bool SetSelected(GridCell at, bool on);
    bool SetCurrent(GridCell at);
    void SetColReadOnly(int column, bool on);
    void SetRowReadOnly(int row, bool on);
    void SetGridReadOnly(bool on);
    GridCell CurrentCell() const { return Current; }
    TRect CellRect(GridCell at) const; // in the client; empty while it is out of sight
    void RedrawCell(GridCell at);

    bool BeginEdit(GridCell at); // which becomes the current cell
    bool EndEdit();              // false when nothing is edited, or its text was refused
    void LeaveEdit();            // as when the focus goes
    bool CancelEdit();           // drops what was typed
    bool IsEditing() const { return Editing.has_value(); }

    CellControl* GetControlFromID(CellType type) const { return Controls.GetControlFromID(type); }
    template <class Control>
    Control* GetControl(CellType type) const
    {
        return dynamic_cast<Control*>(GetControlFromID(type));
    }

    bool MakeVisible(GridCell at); // false when there is no such cell
    void Scroll(ScrollBar direction, int position);

    bool Find(TMessage& message) override;
    void Paint(TDC& dc, bool erase, const TRect& area) override;
    std::string GetClassName() override { return "GridPane"; }

protected:
    // Registers the standard controls, 101 to 104. A derived pane adds its own to `Controls` first.
    virtual void RegisterControls();
    ControlMgr Controls;

private:
    // A line that follows the mouse: the border of a column or row, or the freeze line.
    struct Drag
    {
        bool Across = false; // of columns
        bool Freezes = false;
        int Index = 0;
        int Grip = 0; // where the mouse took hold of the line
        int Line = 0; // where it is
    };

    CellItem* Cell(GridCell at);
    CellControl* ControlOf(GridCell at);
    // Lets a cell's control do something to it; what is being typed there goes. False without such a cell.
    template <class Action>
    bool Change(GridCell at, Action action)
    {
        CellControl* control = ControlOf(at);
        if (!control)
            return false;
        if (Editing == at)
            CancelEdit();
        action(*control, *Cell(at));
        return true;
    }
    bool IsCell(GridCell at) const { return ColAxis.Has(at.Column) && RowAxis.Has(at.Row); }
    GridCell Nearest(GridCell at) const;

    template <class Action>
    GridResult Rearrange(Action action);
    void Resize(Axis& axis, int index, int size, int smallest = 6);
    void Freeze(Axis& axis, int index);
    void CalcLayout();
    void Relayout();
    void PlaceEditor();
    void CloseEditor(bool takeFocus);
    void ReportScrollInfo();

    void PaintCell(TDC& dc, GridCell at, const TRect& area);
    void PaintLines(TDC& dc) const;

    void EvSetCursor(TMouseEvent& event);
    void EvLButtonDown(TMouseEvent& event);
    void EvLButtonDblClk(TMouseEvent& event);
    void EvLButtonUp(TMouseEvent& event);
    // What a control may hear of without ending an edit.
    template <void (CellControl::*Event)(CellItem&, const TMouseEvent&)>
    void PassToControl(TMouseEvent& event);
    void EvMouseMove(TMouseEvent& event);
    void EvMouseWheel(TMouseEvent& event);
    std::optional<GridTarget> Clicked(const TMouseEvent& event);
    void BeginTracking(TPoint at, const GridTarget& target);
    TRect DragLine() const;

    void EvKeyDown(TKeyEvent& event);
    void EvChar(TCharEvent& event);
    std::optional<GridCell> KeyTarget(const TKeyEvent& event) const;
    void FreezeByKey(int key);

    void EvSetFocus();
    void EvKillFocus();
    void MarkCurrent(bool on);
    void GnBeginEdit(TMessage& message);
    void GnEndEdit(TMessage& message);
    void GnCancelEdit(TMessage& message);
    void GnSetCurrent(TMessage& message);
    void GnMakeVisible(TMessage& message);
    void GnSetDirty(TMessage& message);

    int GridId = 0;
    Axis ColAxis, RowAxis;
    CellArray Cells;
    GridCell Current;
    std::optional<GridCell> Editing;
    bool Beyond = false;      // an edit has led over the edge: what is typed next belongs to no cell,
    bool TypedBeyond = false; // nor does the Enter that ends it
    std::optional<Drag> Tracking;
    GridCell Pressed; // where the mouse was pressed last
    int Deferred = 0; // pauses that are open
    bool Dirty = false, ReadOnly = false;
};
