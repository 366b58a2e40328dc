#pragma once

#include <string_view>

class TDC;
struct ListLayout;
struct tWMTGLOOKFEEL0x05_tag;

struct TitleStyle
{
    int Ink, Ground; // `lookcolor`s
    int Font;        // a `lookfont`
};

// At the head of the agenda or of a note, with the meeting's variables filled in.
void DrawAgendaTitle(TDC& dc, std::string_view label, const ListLayout& places, const tWMTGLOOKFEEL0x05_tag& look,
                     const TitleStyle& style);
