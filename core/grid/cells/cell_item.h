#pragma once
// What a grid keeps of one cell, or of the header of a column or row. How it looks and is edited is the business of the
// control that its type names.

#include "core/grid/grid_cell.h"
#include "platform/draw/font.h"

#include <any>
#include <memory>
#include <string>

struct CellItem
{
    std::string Text;
    std::unique_ptr<TFont> OwnFont; // null: the font of its control
    std::any Extra;                 // whatever a control keeps beside the text
    GridCell Place;
    CellType Type = CellType::None;
    bool ReadOnly = false, Selected = false, Current = false;
};
