#pragma once
// What the drawers of graphs share: their tables, and all that stands around bars or points.

#include "info/pollscreens/screen_ink.h"
#include "info/pollscreens/screen_style.h"
#include "info/pollscreens/screens/decoration.h"

#include <string_view>

class ZTGraph
{
public:
    virtual ~ZTGraph() = default;

    void SetColorTable(const ColorTable& colors) { Tables.Colors = colors; }
    void SetFontTable(FontTable fonts) { Tables.Fonts.assign(fonts.begin(), fonts.end()); }

    // In place of a graph that there is nothing to show in.
    void DisplayNoGraph(TDC& dc, const TRect& place, std::string_view text,
                        const ScreenDecoration& decoration = {}) const;

    // The caller has drawn ground and watermark. Else the drawer does, by the definition's decoration.
    bool Transparent = false;

protected:
    virtual const GraphScnColors& CommonColors() const = 0;
    virtual const GraphScnFonts& CommonFonts() const = 0;

    ScreenInk Ink() const { return {Tables, CommonColors().BlackAndWhite}; }
    bool DrawGround(TDC& dc, const TRect& place, const ScreenDecoration& decoration) const; // true: it is plain

    ScreenTables Tables;
};
