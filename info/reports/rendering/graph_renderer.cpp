/*
 * Draws the current graph of a composite into one cell and steps on to the next. The type held in
 * the variant picks the DrawGraph overload; bars and plots share DrawWith, while a text graph
 * needs the colours and fonts of both its question and its labels. Each drawer lives for one
 * drawing and gets its tables and styles before its data.
 */
#include "info/reports/rendering/graph_renderer.h"

#include "info/pollscreens/graphs/bar_graph.h"
#include "info/pollscreens/graphs/plot_graph.h"
#include "info/pollscreens/graphs/text_graph.h"

namespace {

template <class Style>
void SetTables(ZTGraph& drawer, const Style& style)
{
    drawer.SetColorTable(style.Palette);
    drawer.SetFontTable(style.AllFonts);
}

template <class Drawer, class Element>
void DrawWith(TDC& dc, const TRect& cell, const Element& element)
{
    Drawer drawer;
    SetTables(drawer, element.Style);
    drawer.SetDefaultColor(element.Style.Colors);
    drawer.SetDefaultFonts(element.Style.Fonts);
    drawer.Draw(dc, cell, element.Graph);
}

void DrawGraph(TDC& dc, const TRect& cell, const BarGraphElement& bars)
{
    DrawWith<SingleBarGraphVert>(dc, cell, bars);
}

void DrawGraph(TDC& dc, const TRect& cell, const PlotElement& plot)
{
    DrawWith<DualAxisGraph>(dc, cell, plot);
}

void DrawGraph(TDC& dc, const TRect& cell, const TextGraphElement& text)
{
    const QuestionElement& question = text.Question;
    ZTGraphText drawer;
    SetTables(drawer, question.Style);
    drawer.SetQstColor(question.Style.Colors);
    drawer.SetQstFonts(question.Style.Fonts);
    drawer.SetDspColor(question.LabelStyle.Colors);
    drawer.SetDspFonts(question.LabelStyle.Fonts);
    // These point into `text`, which stays alive until Draw returns. Null stands for a question
    // without a stem.
    drawer.SetQuestionData(question.Stem ? &*question.Stem : nullptr, &question.Choice, &question.Prompt);
    drawer.SetGraphData(text.Graph);
    drawer.Draw(dc, cell);
}

} // namespace

bool GraphRenderer::Render(TDC* dc, const TRect& cell)
{
    // Takes the element by value: the decoration goes into a copy, and the stored graph stays as
    // it was.
    const auto draw = [&](auto element) {
        element.Graph.Decoration = Decoration;
        DrawGraph(*dc, cell, element);
    };
    if (dc)
        std::visit(draw, CurrentPart());
    // Runs without a context too, so measuring moves on just as drawing does.
    return IncrementItem();
}
