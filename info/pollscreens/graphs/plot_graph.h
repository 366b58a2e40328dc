#pragma once
// Draws a definition on two axes: items, groups, or the votes on one item.

#include "info/pollscreens/graphs/graph_def.h"
#include "info/pollscreens/graphs/zt_graph.h"

class DualAxisGraph : public ZTGraph
{
public:
    void SetDefaultColor(const GraphXYScnColors& colors) { Colors = colors; }
    void SetDefaultFonts(const GraphXYScnFonts& fonts) { Fonts = fonts; }

    void Draw(TDC& dc, const TRect& place, const DualPlotDef& graph) const;

protected:
    const GraphScnColors& CommonColors() const override { return Colors; }
    const GraphScnFonts& CommonFonts() const override { return Fonts; }

private:
    GraphXYScnColors Colors;
    GraphXYScnFonts Fonts;
};
