#pragma once
// Where each word of a help text stands.

#include "notes/help_file.h"
#include "platform/draw/font.h"

#include <map>

struct PageFonts
{
    TFont Title, Head, Body, Link;
};
enum class PageKind
{
    Page,
    PopUp // with a small title
};
PageFonts FontsFor(PageKind kind, const TFont& desktop);

struct PageLayout
{
    struct Word
    {
        TRect Place;
        std::string Text;
        const TFont* Font;
        int Link = -1; // index in `Links`
    };
    std::vector<Word> Words;
    std::vector<uint32_t> Links; // the topic that each leads to
    std::vector<TRect> Marks;    // of the points of lists
    std::map<uint32_t, int> Top; // of each item
    TSize Size;                  // that it needs
};
// The words keep addresses of `fonts`.
PageLayout LayOutPage(const HelpText& text, const std::vector<HelpText>& items, const PageFonts& fonts, int width);
