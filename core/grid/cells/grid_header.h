#pragma once
// The headers of columns and rows: raised, with a centred bold caption.

#include "core/grid/cells/cell_control.h"

class GridHeader : public CellControl
{
public:
    explicit GridHeader(GridPane& pane, CellType type = CellType::Header);
    void Draw(const CellItem& item, TDC& dc, const TRect& cell) const override;
    void SetReadOnly(CellItem&, bool) override {}
    void SetSelected(CellItem&, bool) override {}
    void SetCurrent(CellItem&, bool) override {}
};
