#pragma once
// Draws a definition as upright bars.

#include "info/pollscreens/graphs/graph_def.h"
#include "info/pollscreens/graphs/zt_graph.h"

// Where a label editor puts its fields.
struct GraphEditPlaces
{
    std::vector<TRect> Labels, Bars; // a bar of no height is an empty rectangle on the base line
    int LabelPoints = 0;             // the size that the labels have, before the zoom
};

class SingleBarGraphVert : public ZTGraph
{
public:
    void SetDefaultColor(const GraphBarScnColors& colors) { Colors = colors; }
    void SetDefaultFonts(const GraphBarScnFonts& fonts) { Fonts = fonts; }

    void Draw(TDC& dc, const TRect& place, const SingleBarDef& graph) const;
    // Without ground, decoration and title, under something else that ends at `top`.
    void DrawBelow(TDC& dc, const TRect& place, int top, const SingleBarDef& graph) const;
    GraphEditPlaces GetEditArray(const TRect& place, const SingleBarDef& graph) const; // of at most 12 bars

protected:
    const GraphScnColors& CommonColors() const override { return Colors; }
    const GraphScnFonts& CommonFonts() const override { return Fonts; }

private:
    GraphBarScnColors Colors;
    GraphBarScnFonts Fonts;
};
