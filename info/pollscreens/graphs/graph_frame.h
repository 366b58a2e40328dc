#pragma once
// For the drawers alone: the words above and below a graph, and the place that they leave.

#include "info/pollscreens/graphs/graph_def.h"
#include "info/pollscreens/screen_ink.h"
#include "info/pollscreens/screen_style.h"
#include "platform/draw/dc.h"

#include <array>

class GraphFrame
{
public:
    using Line = std::array<std::string, 3>; // left, in the middle, right

    struct Words
    {
        Line Heading, Footer;
        bool FooterNamesAxis = false; // and looks like the heading
    };

    // With `top` the graph begins there, and has no title. All but the words outlives it.
    GraphFrame(const TRect& screen, const GraphDef& graph, const ScreenInk& ink, const GraphScnColors& colors,
               const GraphScnFonts& fonts, Words words, std::optional<int> top = {});

    void Draw(TDC& dc) const;

    TRect Body;
    const TRect Screen;
    const int Gap;  // between one part and the next
    const int Thin; // the width of a line

private:
    void PrepareTitle(SpcTextOut& title) const;
    void DrawLine(TDC& dc, const Line& texts, const TRect& box, std::array<int, 3> fonts,
                  std::array<int, 3> colors) const;
    int FooterFont() const { return Texts.FooterNamesAxis ? Fonts.AxisLabel : Fonts.Marks; }

    const GraphDef& Graph;
    const ScreenInk& Ink;
    const GraphScnColors& Colors;
    const GraphScnFonts& Fonts;
    Words Texts;
    TRect Title, Heading, Footer;
};

GraphFrame::Words WordsOf(const SingleBarDef& graph);
std::string AverageText(const SingleBarDef& graph, char between); // "Average 3.4"

// The numbers on a scale: each whole one while they are few, else some round ones.
std::vector<double> ScaleSteps(double low, double high, int mostWhole);

TColor BarColor(const GraphBar& bar, const ScreenInk& ink, const GraphBarScnColors& colors);
void DrawBar(TDC& dc, const TRect& bar, TColor color, TColor outline, int outlineWidth);
