#pragma once
// The fonts of a text, to which its characters refer by number. Number 0, the default, is always there.

#include "core/richtext/font_sizes.h"

#include <vector>

// The same face: it serves every size and style.
bool SameFace(const LOGFONT& a, const LOGFONT& b);

class FontInfoArray
{
public:
    int Count() const { return int(Fonts.size()); }
    const LOGFONT& operator[](int number) const;       // the default's for a number that does not exist
    int Find(const LOGFONT& font, int from = 0) const; // -1 when it is missing
    int Add(const LOGFONT& font);                      // its number, or -1 when the table is full
    void SetDefaultFont(const LOGFONT& font) { Fonts.front() = font; }
    void ResetFont() { Fonts.resize(1); } // only the default stays

private:
    std::vector<LOGFONT> Fonts = {DefaultLogFont(400)};
};
