#pragma once
// The text form of a bar graph: what people voted on, with the result beside each answer.

#include "info/pollscreens/graphs/graph_def.h"
#include "info/pollscreens/graphs/zt_graph.h"

class ZTGraphText : public ZTGraph
{
public:
    void SetQstColor(const PollScnColors& colors) { QuestionColors = colors; }
    void SetQstFonts(const PollScnFonts& fonts) { QuestionFonts = fonts; }
    void SetDspColor(const GraphBarScnColors& colors) { Colors = colors; }
    void SetDspFonts(const GraphBarScnFonts& fonts) { Fonts = fonts; }

    // Both copy. The records come with their placeholders filled; each may be missing.
    void SetQuestionData(const tWSTEM0x01_tag* item, const tWCHOICE0x04_tag* choice, const tWPROMPT0x01_tag* prompt);
    void SetGraphData(const SingleBarDef& graph) { Graph = graph; }

    void Draw(TDC& dc, const TRect& place) const;
    void DisplayMessage(TDC& dc, const TRect& place, std::string_view text) const
    {
        DisplayNoGraph(dc, place, text, Graph.Decoration);
    }

protected:
    const GraphScnColors& CommonColors() const override { return Colors; }
    const GraphScnFonts& CommonFonts() const override { return Fonts; }

private:
    // These two answer where they end.
    int DrawBand(TDC& dc, const TRect& place, bool plainGround) const;
    int DrawScaleText(TDC& dc, const TRect& place, int top) const;
    void DrawRows(TDC& dc, const TRect& place, int top) const;
    ScreenInk QuestionInk() const { return {Tables, Colors.BlackAndWhite || QuestionColors.BlackAndWhite}; }

    PollScnColors QuestionColors;
    PollScnFonts QuestionFonts;
    GraphBarScnColors Colors;
    GraphBarScnFonts Fonts;
    std::string Item;
    tWCHOICE0x04_tag Choice;
    SingleBarDef Graph;
};
