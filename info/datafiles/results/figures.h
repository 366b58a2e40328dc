#pragma once
// Figures as people read them, alike on the screen, on paper and in exports.

#include <string>

// An average where nobody voted. It has no bar and no text.
inline constexpr float NoFigure = -1;

// With so many decimals and always a point: a comma would part the fields of an exported file. Halves round up, also
// where the value was stored as a float: 2.25 and 3.65 are 2.3 and 3.7. Nothing for what is below 0.
std::string FigureText(double value, int decimals);
