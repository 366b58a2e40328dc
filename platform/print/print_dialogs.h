#pragma once
// The controls of the two dialogs of a TPrinter.

#include <cstdint>

namespace printcontrol {
inline constexpr uint32_t Printer = 10, Paper = 11, Portrait = 12, Landscape = 13;
inline constexpr uint32_t Margins = 14, Left = 15, Top = 16, Right = 17, Bottom = 18;
inline constexpr uint32_t AllPages = 20, SomePages = 21, From = 22, To = 23, Copies = 24;
} // namespace printcontrol
