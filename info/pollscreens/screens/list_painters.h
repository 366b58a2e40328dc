#pragma once
// Screens that only reports and the agenda draw. Each keeps a copy of what it is given.

#include "info/pollscreens/screen_ink.h"
#include "info/pollscreens/screen_style.h"
#include "platform/draw/geometry.h"
#include "records/agenda.h"
#include "records/choice.h"
#include "records/stem.h"

#include <optional>
#include <string>

class TDC;

template <class FontRecord, class ColorRecord>
class ScreenPainter
{
public:
    ScreenPainter(const FontRecord& fonts, const ColorRecord& colors, FontTable fontTable, const ColorTable& colorTable)
        : Fonts(fonts), Colors(colors), Tables(fontTable, colorTable)
    {
    }

protected:
    ScreenInk Ink() const { return {Tables, Colors.BlackAndWhite}; }

    FontRecord Fonts;
    ColorRecord Colors;
    ScreenTables Tables;
};

// The labels of the keys as they stand under bars; of a maximum-key scale its text.
class PaintLabels : public ScreenPainter<GraphBarScnFonts, GraphBarScnColors>
{
public:
    using ScreenPainter::ScreenPainter;
    void SetPaintData(const tWCHOICE0x04_tag* choice);
    void Paint(TDC& dc, const TRect& screen) const;

private:
    std::optional<tWCHOICE0x04_tag> Choice;
};

// A topic with its note, which goes on from page to page: on paper there is nobody to scroll it.
class PaintAgenda : public ScreenPainter<AgnScnFonts, AgnScnColors>
{
public:
    using ScreenPainter::ScreenPainter;
    void SetPaintData(const tWAGNTOPIC0x01_tag* topic, std::string_view note);

    // Both answer the line of the note to go on with, 0 after the last.
    int Paint(TDC& dc, const TRect& screen, int first = 0) const { return Page(&dc, screen, first); }
    int Measure(const TRect& screen, int first = 0) const { return Page(nullptr, screen, first); }

private:
    int Page(TDC* dc, const TRect& screen, int first) const;

    std::string Topic, Note;
};

// Lines of a name, a tab and a value.
class PaintTopicSettings : public ScreenPainter<AgnScnFonts, AgnScnColors>
{
public:
    using ScreenPainter::ScreenPainter;
    void SetPaintData(std::string_view text) { Text = text; }
    void Paint(TDC& dc, const TRect& screen) const;

private:
    std::string Text;
};

// The items of a list, page by page.
class PaintPicklist : public ScreenPainter<ListScnFonts, ListScnColors>
{
public:
    using ScreenPainter::ScreenPainter;
    // An empty title takes no room. `itemLabelStyle`: 0 none, 1 letters, 2 numbers.
    void SetPaintData(std::span<const tWSTEM0x01_tag> items, std::string_view title, int itemLabelStyle, bool uniform);

    // Both answer the item to go on with, 0 after the last. The first of a page is always on it, smaller if it must be.
    int Paint(TDC& dc, const TRect& screen, int first = 0) const { return Page(&dc, screen, first); }
    int Measure(const TRect& screen, int first = 0) const { return Page(nullptr, screen, first); }

private:
    int Page(TDC* dc, const TRect& screen, int first) const;

    std::vector<std::string> Items;
    std::string Title;
    int LabelStyle = 1;
    bool Uniform = false;
};
