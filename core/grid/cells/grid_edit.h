#pragma once
// Cells of text, edited in place. One edit window serves all cells of the control.

#include "core/grid/cells/cell_control.h"
#include "core/grid/messages.h"
#include "platform/window/controls/controls.h"

class GridEdit : public TEdit, public CellControl
{
public:
    explicit GridEdit(GridPane& pane, CellType type = CellType::Text, int limit = 0);

    void Draw(const CellItem& item, TDC& dc, const TRect& cell) const override;
    bool BeginEdit(CellItem& item) override;
    bool EndEdit() override;
    void LeaveEdit() override;
    bool CancelEdit() override;
    TWindow* EditWindow() override { return this; }
    void LButtonDown(CellItem& item, const TMouseEvent& event) override;
    void LButtonDblClk(CellItem& item, const TMouseEvent& event) override;

    bool Find(TMessage& message) override;

protected:
    void EvKillFocus(TFocusEvent& event) override;
    void EvKeyDown(TKeyEvent& event);

private:
    bool Accepts();
    void Close(uint32_t message);

    CellItem* Edited = nullptr;
    EditEnd Reason = EditEnd::Outside; // of the end that is asked for
    bool Validating = false;
};
