#pragma once
// What a rich-text editor, the view around it and the formatting bar tell each other.

#include "platform/window/message.h"

namespace msg {
// An editor tells its parent: "this is my font", with an empty face or a height of 0 where the selection is mixed.
// To an editor it means "use this face".
inline constexpr uint32_t EditorFont = 31245; // LOGFONT
// The same for the colour, a number of the palette.
inline constexpr uint32_t EditorColor = 31247;   // Param2
inline constexpr uint32_t EditorFontAsk = 31244; // LOGFONT: takes the font of what is typed next
inline constexpr uint32_t EditorSize = 31246;    // Param2: the height to use, as in a LOGFONT
inline constexpr uint32_t EditorCaretAt = 31277; // TRect, in the editor's client; an outline tells its selected row
} // namespace msg

namespace cmd {
inline constexpr uint32_t EditFind = 24351, EditReplace = 24352, EditFindNext = 24353, EditFindKill = 663;
inline constexpr uint32_t FontSizeUp = 596, FontSizeDown = 597;
inline constexpr uint32_t EditTypeOver = 605, SelectAll = 606, LineBreak = 607;
inline constexpr uint32_t Regular = 703, Bold = 704, Italic = 705, Underline = 706, StrikeOut = 709;
inline constexpr uint32_t Color = 707, Fonts = 708, CharCase = 710;
inline constexpr uint32_t EditRefresh = 1103;
} // namespace cmd
