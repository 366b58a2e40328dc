#pragma once
// What the parts of a grid tell each other.

#include "platform/window/message.h"

namespace msg {

// A cell control to its pane; the first parameter is the CellItem.
inline constexpr uint32_t GridBeginEdit = 0x401;
inline constexpr uint32_t GridEndEdit = 0x402;    // first parameter: EditEnd
inline constexpr uint32_t GridCancelEdit = 0x403; // first parameter: EditEnd
inline constexpr uint32_t GridSetCurrent = 0x404;
inline constexpr uint32_t GridMakeVisible = 0x406; // answers whether the cell is in sight
inline constexpr uint32_t GridSetDirty = 0x407;

// A vote editor to its view: CellItem and GridVoteEdit. The view sets the cell's range and answers true.
inline constexpr uint32_t GridVoteRange = 0x408;

// A pane to its grid window, posted. The first parameter is the pane's window handle.
inline constexpr uint32_t GridSyncScrollBars = 0x414;
inline constexpr uint32_t GridNextPane = 0x415;
inline constexpr uint32_t GridPrevPane = 0x416;

// The sheet tabs to their grid window; the first parameter is the tab's index.
inline constexpr uint32_t GridTabSelChanged = 0x41E;
inline constexpr uint32_t GridCanTabSelChange = 0x41F; // answers whether the shown pane may be left

} // namespace msg

// Why the edit of a cell ended.
enum class EditEnd
{
    Outside = 0, // not by the editor itself
    Enter = 1,
    ShiftTab = 2,
    Tab = 3,
    Escape = 4,
    FocusLost = 5
};
