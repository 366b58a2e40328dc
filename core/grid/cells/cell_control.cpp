#include "core/grid/cells/cell_control.h"

#include "core/grid/grid_pane.h"

void CellControl::SetData(CellItem& item, std::string_view text)
{
    item.Text = text;
    Pane.RedrawCell(item.Place);
}

void CellControl::SetReadOnly(CellItem& item, bool on)
{
    item.ReadOnly = on;
    Pane.RedrawCell(item.Place);
}

void CellControl::SetSelected(CellItem& item, bool on)
{
    item.Selected = on;
    Pane.RedrawCell(item.Place);
}

void CellControl::SetCurrent(CellItem& item, bool on)
{
    item.Current = on;
    Pane.RedrawCell(item.Place);
    if (on)
        Tell(msg::GridSetCurrent, item);
}

intptr_t CellControl::Tell(uint32_t message, CellItem& item)
{
    return Pane.Send(message, reinterpret_cast<uintptr_t>(&item));
}

const TFont& CellControl::GetAttributeData(const CellItem& item, bool own) const
{
    return own && item.OwnFont ? *item.OwnFont : DefaultFont;
}

void CellControl::SetAttributeData(CellItem& item, const TFont& font, bool own)
{
    if (own) {
        item.OwnFont = std::make_unique<TFont>(font);
        Pane.RedrawCell(item.Place);
        return;
    }
    item.OwnFont.reset();
    DefaultFont = font;
    Pane.Invalidate(false);
}
