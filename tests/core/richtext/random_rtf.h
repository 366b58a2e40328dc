#pragma once
// Texts that are nearly RTF.

#include <random>
#include <string>
#include <string_view>

inline std::string RandomRtf(std::mt19937& random)
{
    constexpr std::string_view pieces[] = {
        "\\",     "{",    "}",      "\\'",       "\\bin",      "-",          "9999999999", " ",     "\\f",
        "\\fs",   "\\cf", "\\*",    "\\fonttbl", "\\colortbl", ";",          "Arial",      "\\b",   "\\plain",
        "\\par",  "0",    "\\rtf1", "\\froman",  "\\red",      "\\fcharset", "{\\f1 A;}",  "\r\n",  "\\line ",
        "\\fprq", "x",    "\xE9",   "\\{",       "\\i ",       "\\fs40 ",    "\\f1 ",      "\\cf3 "};
    std::string text;
    for (int n = int(random() % 40); n > 0; --n)
        text += random() % 8 ? std::string(pieces[random() % std::size(pieces)]) : std::string(1, char(random()));
    return text;
}
