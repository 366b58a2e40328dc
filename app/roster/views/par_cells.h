#pragma once
// What draws, edits and checks the cells of the roster's sheet.

#include "core/grid/cells/grid_edit.h"

#include <memory>
#include <vector>

class ParGridPane;

namespace parcell {
inline constexpr CellType Name{120}, Check{121}, Weight{122}, Port{123}, Address{124}; // a check holds "0" or "1"
}

std::vector<std::unique_ptr<CellControl>> MakeParCellControls(ParGridPane& pane);
