/*
 * Keeps the table of faces behind the font numbers of a text. SameFace() decides what counts as
 * one entry and Find() searches by it, while Add() appends without looking for duplicates, so
 * callers search first.
 */
#include "core/richtext/font_info.h"

#include <cstring>

constexpr size_t MostFonts = 256; // a character holds its font's number in a byte

bool SameFace(const LOGFONT& a, const LOGFONT& b)
{
    // The bound on the comparison allows for a name that fills its whole array.
    return a.CharSet == b.CharSet && a.Width == b.Width && a.Escapement == b.Escapement &&
           a.Orientation == b.Orientation && std::strncmp(a.FaceName, b.FaceName, sizeof a.FaceName) == 0;
}

const LOGFONT& FontInfoArray::operator[](int number) const
{
    return number >= 0 && number < Count() ? Fonts[size_t(number)] : Fonts.front();
}

int FontInfoArray::Find(const LOGFONT& font, int from) const
{
    for (int i = from; i < Count(); ++i)
        if (SameFace(Fonts[size_t(i)], font))
            return i;
    return -1;
}

int FontInfoArray::Add(const LOGFONT& font)
{
    if (Fonts.size() == MostFonts)
        return -1;
    Fonts.push_back(font);
    return Count() - 1;
}
