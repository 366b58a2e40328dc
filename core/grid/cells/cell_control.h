#pragma once
// Draws and edits all cells of one type in a grid pane. This base keeps text, font and marks in the cell; a control
// overrides what its cells do differently.

#include "core/grid/cells/cell_item.h"
#include "core/grid/grid_font.h"
#include "platform/draw/dc.h"
#include "platform/window/message.h"

#include <string_view>

class GridPane;
class TWindow;

class CellControl
{
public:
    CellControl(GridPane& pane, CellType type, const TFont& font = GridFont())
        : Pane(pane), Served(type), DefaultFont(font)
    {
    }
    virtual ~CellControl() = default;
    CellControl(const CellControl&) = delete;
    CellControl& operator=(const CellControl&) = delete;

    CellType Type() const { return Served; }

    virtual void Draw(const CellItem& item, TDC& dc, const TRect& cell) const = 0;
    virtual std::string GetData(const CellItem& item) const { return item.Text; }
    virtual void SetData(CellItem& item, std::string_view text);
    virtual std::any GetExtra(const CellItem& item, int selector) const { return item.Extra; }
    virtual void SetExtra(CellItem& item, std::any extra, int selector) { item.Extra = std::move(extra); }
    virtual void SetReadOnly(CellItem& item, bool on);
    virtual void SetSelected(CellItem& item, bool on);
    virtual void SetCurrent(CellItem& item, bool on); // the pane follows

    // `own`: of this cell alone, not of all cells of the control.
    const TFont& GetAttributeData(const CellItem& item, bool own = true) const;
    virtual void SetAttributeData(CellItem& item, const TFont& font, bool own);

    virtual bool BeginEdit(CellItem& item) { return false; }
    virtual bool EndEdit() { return false; } // of the cell that is edited; false when its text is refused
    virtual void LeaveEdit() {}              // somebody works elsewhere: a text that is refused goes
    virtual bool CancelEdit() { return false; }
    virtual bool Validate(const CellItem& item) { return true; }
    // A window of the control's own that has the keys while a cell is edited. Null: the pane keeps them.
    virtual TWindow* EditWindow() { return nullptr; }

    virtual void LButtonDown(CellItem& item, const TMouseEvent& event) {}
    virtual void LButtonDblClk(CellItem& item, const TMouseEvent& event) {}
    virtual void LButtonUp(CellItem& item, const TMouseEvent& event) {}
    virtual void RButtonDown(CellItem& item, const TMouseEvent& event) {}
    virtual void RButtonUp(CellItem& item, const TMouseEvent& event) {}
    virtual void RButtonDblClk(CellItem& item, const TMouseEvent& event) {}
    virtual void KeyDown(CellItem& item, const TKeyEvent& event) {}

protected:
    intptr_t Tell(uint32_t message, CellItem& item); // the pane; see messages.h
    GridPane& Pane;

private:
    const CellType Served;
    TFont DefaultFont;
};
