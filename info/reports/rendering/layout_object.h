#pragma once
// Divides a page into gutters along its edges and a grid of equal cells. All places are in twips from the corner of the
// paper, so a page is the same on every device.

#include "platform/print/printer.h"

// How the cells follow each other; bits.
namespace fillorder {
inline constexpr int Across = 1;                         // along a row first, else along a column
inline constexpr int FirstUpwards = 2, OtherUpwards = 4; // the coordinate counts from 0
inline constexpr int AsRead = Across | FirstUpwards | OtherUpwards;
} // namespace fillorder

class LayoutObject
{
public:
    enum class Side
    {
        Top,
        Bottom,
        Left,
        Right
    };

    // `margins` in thousandths of an inch. What the printer does not reach is margin anyway.
    LayoutObject(const TSheet& sheet, const TRect& margins, int itemsPerPage, int fillOrder = fillorder::AsRead);

    // Takes a band from what is left for the cells, and answers it.
    TRect AddGutter(Side side, int thickness);
    int FigureLabelHeight = 0; // kept free under each figure

    void ResetLayout() { Index = 0; }
    void NextItem() { Index = (Index + 1) % Cells(); }
    void PrevItem() { Index = (Index + Cells() - 1) % Cells(); }
    bool IsLayoutFull() const { return Index == Cells() - 1; } // this is the last cell

    TRect Cell() const;
    TRect Figure(TSize shape) const; // as large as it fits into the cell, in its middle
    TRect FigureLabel(TSize shape) const;

private:
    int Cells() const { return Columns * Rows; }

    TRect Content;
    int Columns = 1, Rows = 1;
    int FillOrder;
    int Index = 0;
};

// Where a sheet lies on a device.
class SheetMapping
{
public:
    SheetMapping(TDC& dc, TSize sheet, const TRect& onDevice) : DC(dc), Sheet({}, sheet), Device(onDevice) {}

    void MapTwips() const;
    void MapInto(const TRect& place, TSize logical) const; // (0, 0) to `logical` covers the place

    TDC& DC;

private:
    TRect Sheet, Device;
};
