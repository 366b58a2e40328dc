#include "core/grid/cells/grid_header.h"

#include "core/grid/grid_font.h"
#include "platform/draw/colors.h"

GridHeader::GridHeader(GridPane& pane, CellType type) : CellControl(pane, type, GridFont(true)) {}

void GridHeader::Draw(const CellItem& item, TDC& dc, const TRect& cell) const
{
    dc.FillRect(cell, ColorOf(SystemColor::Face));
    dc.DrawEdge(cell, TDC::Edge::Raised);
    dc.SetFont(GetAttributeData(item));
    dc.SetTextColor(ColorOf(SystemColor::FaceText));
    dc.DrawText(item.Text, cell.Grown(-3, 0),
                {.Horizontal = TextAlign::Center, .Vertical = VertAlign::Middle, .SingleLine = true, .Ellipsis = true});
}
