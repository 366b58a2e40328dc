/*
 * Rounds a figure first and then prints it in fixed notation.
 */
#include "info/datafiles/results/figures.h"

#include <charconv>
#include <cmath>

std::string FigureText(double value, int decimals)
{
    constexpr double floatNoise = 1e-7; // of the value
    if (value < 0)
        return {};
    const double scale = std::pow(10, decimals);
    // For 2.25 and 1 decimal, 22.5 plus noise and 0.5 floors to 23, giving 2.3.
    const double rounded = std::floor(value * scale * (1 + floatNoise) + 0.5) / scale;
    char text[64];
    const auto [end, error] = std::to_chars(text, std::end(text), rounded, std::chars_format::fixed, decimals);
    return error == std::errc() ? std::string(text, end) : std::string();
}
