/*
 * Lays out a bar definition within a rectangle and paints it, or hands out the places of its bars
 * and labels. The chart's constructor does the measuring: it starts from the frame's body and
 * narrows the plot step by step. Drawing then only reads the result, and positions are computed
 * from the plot on demand, so they hold only once the layout is finished. The chart refers to the
 * definition, ink, colors and fonts without copying them, so these must outlive it.
 */
#include "info/pollscreens/graphs/bar_graph.h"

#include "info/pollscreens/graphs/graph_frame.h"
#include "info/pollscreens/plain_text.h"
#include "info/pollscreens/screens/layouts.h"

#include <cmath>

namespace {

// One definition laid out in one place.
class BarChart
{
public:
    BarChart(const TRect& screen, const SingleBarDef& graph, const ScreenInk& ink, const GraphBarScnColors& colors,
             const GraphBarScnFonts& fonts, std::optional<int> top = {})
        : Graph(graph), Ink(ink), Colors(colors), Fonts(fonts),
          Frame(screen, graph, ink, colors, fonts, WordsOf(graph), top), Plot(Frame.Body),
          Figures(ink.Sized(fonts.Values)), Labels(ink.Sized(fonts.Labels))
    {
        if (HasLevelAverage())
            Plot.right -= MeasureText(Ink.Font(Fonts.Marks), AverageText(Graph, '\n'), 0).cx + Frame.Gap;
        // The order counts: a scale takes room at the left and so narrows the labels, and the
        // headroom depends on whether figures or a scale were chosen.
        ChooseFigures();
        ChooseLabels();
        LeaveHeadroom();
    }

    void Draw(TDC& dc) const
    {
        Frame.Draw(dc);
        if (Plot.IsEmpty())
            return;
        if (WithScale)
            DrawScale(dc);
        for (int bar = 0; bar < Count(); ++bar)
            DrawOne(dc, bar);
        // The base line lies just below the bars, and LabelGap keeps the labels clear of it. The
        // average comes last, so its line crosses the bars instead of vanishing behind them.
        dc.FillRect({Plot.left, Plot.bottom, Plot.right, Plot.bottom + 2 * Frame.Thin}, Ink.Text(Colors.Frame));
        DrawAverage(dc);
    }

    int Count() const { return int(Graph.Bars.size()); }
    int LabelPoints() const { return Labels.Points(); }

    TRect BarPlace(int bar) const
    {
        const int width =
            std::max(1, std::min(int(std::lround(PlaceWidth() * 0.64)), PercentOf(Frame.Screen.Width(), 14)));
        const double value = Graph.Bars[size_t(bar)].Value;
        // A positive value gets at least a thin line of height, so that a tiny one still differs
        // from zero.
        const int top = value > 0 ? std::min(Y(value), Plot.bottom - Frame.Thin) : Plot.bottom;
        return {X(bar) - width / 2, top, X(bar) - width / 2 + width, Plot.bottom};
    }

    TRect LabelPlace(int bar) const
    {
        const int top = Plot.bottom + LabelGap() + (InTurn && bar % 2 ? LabelHeight : 0);
        return {{X(bar) - LabelWidth() / 2, top}, {LabelWidth(), LabelHeight}};
    }

private:
    bool HasLevelAverage() const
    {
        using enum SingleBarDef::Over;
        return Graph.Average && std::isfinite(*Graph.Average) && (Graph.Standing == Groups || Graph.Standing == Items);
    }

    double PlaceWidth() const
    {
        // Keeps a few bars from spreading over a wide plot: on a screen 600 high a place is at
        // most 270 wide.
        const double widest = PercentOf(Frame.Screen.Height(), 45);
        return std::min(double(Plot.Width()) / std::max({Graph.Places, Count(), 1}), widest);
    }
    // Counts from the middle of the plot, so the bars stay centered. With 4 bars, places of 100
    // and a plot from 0 to 600, bar 0 stands at 150 and bar 3 at 450; 0.5 gives 200, midway
    // between the first two.
    int X(double bar) const
    {
        return int(std::lround((Plot.left + Plot.right) / 2.0 + (bar - (Count() - 1) / 2.0) * PlaceWidth()));
    }
    // Values beyond the scale are held at its ends. With a Top of 50 and a plot 200 high, 20 lies
    // 80 above the base line, and 70 ends where 50 does.
    int Y(double value) const
    {
        return Plot.bottom - int(std::lround(std::clamp(value / Graph.Top, 0.0, 1.0) * Plot.Height()));
    }
    int LabelGap() const { return 2 * Frame.Thin + Frame.Gap / 2; }
    // In two lines a label may be twice as wide as a place, since its neighbours stand in the
    // other line.
    int LabelWidth() const { return InTurn ? int(2 * PlaceWidth()) : int(PlaceWidth() * 0.94); }
    int FigureHeight() const { return WithScale ? 0 : Figures.LineHeight(); }
    int MarkHeight() const { return Figures.LineHeight() * 6 / 10; }
    std::vector<double> Steps() const { return ScaleSteps(0, Graph.Top, 6); }

    std::vector<std::string> AllOf(std::string GraphBar::*text) const
    {
        std::vector<std::string> texts;
        for (const GraphBar& bar : Graph.Bars)
            texts.push_back(bar.*text);
        return texts;
    }

    void ChooseFigures()
    {
        const std::vector<std::string> figures = AllOf(&GraphBar::Figure);
        const TSize room{int(PlaceWidth() * 0.9), Frame.Screen.Height() / 8};
        Figures = FontForAll(figures, room, Figures);
        // When the figures do not fit even in the font found for them, a scale replaces them and
        // takes the width of its widest number from the left of the plot.
        WithScale = Graph.ValueMode == valuemode::Scale || !AllFit(figures, room, Figures.Font());
        if (!WithScale)
            return;
        int widest = 0;
        for (double step : Steps())
            widest = std::max(widest, TextWidth(Ink.Font(Fonts.Scale), ShortNumber(step)));
        Plot.left += widest + Frame.Gap;
    }

    void ChooseLabels()
    {
        std::vector<std::string> labels = AllOf(&GraphBar::Label);
        const int most = std::min(PercentOf(Frame.Screen.Height(), 22), Plot.Height() * 2 / 5);
        while (Smallest.Shrink()) {
        }
        auto hopeless = [&](const std::string& label) {
            return !AllFit({&label, 1}, {LabelWidth(), most}, Smallest.Font());
        };
        // The test reads LabelWidth, which depends on InTurn; that is still false during the
        // search, so labels are measured against the width for one line.
        InTurn = Graph.Standing == SingleBarDef::Over::Items && std::ranges::any_of(labels, hopeless);
        // One that is cut at any size does not make the others small.
        if (!InTurn)
            std::erase_if(labels, hopeless);
        // In two lines the font is chosen for three quarters of the width: with places of 40 a
        // label may take 80, but is fitted to 60.
        Labels = FontForAll(labels, {InTurn ? LabelWidth() * 3 / 4 : LabelWidth(), most}, Labels);

        LabelHeight = Labels.LineHeight();
        // Goes over the bars, not over the list above, which may have lost entries: IsCut needs
        // one for each bar.
        for (const GraphBar& bar : Graph.Bars) {
            IsCut.push_back(!InTurn && hopeless(bar.Label));
            const TFont font = (IsCut.back() ? Smallest : Labels).Font();
            LabelHeight = std::max(LabelHeight, std::min(most, WrappedHeight(bar.Label, LabelWidth(), font)));
        }
        Plot.bottom -= LabelGap() + LabelHeight * (InTurn ? 2 : 1);
    }

    void LeaveHeadroom()
    {
        // Makes room for the text above an upright average line, the mark of a correct bar and the
        // figure of the highest one. Half a line is enough for a scale, as its numbers are
        // centered on their lines.
        if (Graph.AveragePlace())
            Plot.top += Ink.Sized(Fonts.Marks).LineHeight();
        if (std::ranges::any_of(Graph.Bars, &GraphBar::Correct))
            Plot.top += MarkHeight();
        Plot.top += WithScale ? Ink.Sized(Fonts.Scale).LineHeight() / 2 : FigureHeight();
    }

    TRect FigurePlace(int bar) const
    {
        // With a scale the place has no size but still lies just above the bar, where the correct
        // mark needs it.
        const int width = WithScale ? 0 : TextWidth(Figures.Font(), Graph.Bars[size_t(bar)].Figure);
        return {{X(bar) - width / 2, BarPlace(bar).top - FigureHeight() - Frame.Thin}, {width, FigureHeight()}};
    }

    void DrawScale(TDC& dc) const
    {
        const ScreenFont font = Ink.Sized(Fonts.Scale);
        for (double step : Steps()) {
            const int y = Y(step), half = font.LineHeight() / 2;
            dc.SetPen({Ink.Text(Colors.ThinLines), 1, TPen::Style::Dot});
            dc.Line({Plot.left, y}, {Plot.right, y});
            DrawFitted(dc, ShortNumber(step), {Frame.Body.left, y - half, Plot.left - Frame.Gap, y + half}, font,
                       Ink.Text(Colors.Scale), TextAlign::Right);
        }
    }

    void DrawOne(TDC& dc, int index) const
    {
        const GraphBar& bar = Graph.Bars[size_t(index)];
        const bool current = bar.Mark & barmark::Current;
        const TRect figure = FigurePlace(index);
        if (bar.Mark & barmark::Anchor) {
            // Half a place further on lies the gap between this bar and the next.
            const int x = X(index + 0.5);
            dc.FillRect({x, Frame.Body.top, x + Frame.Thin, Plot.bottom}, Ink.Text(Colors.Marks));
        }
        DrawBar(dc, BarPlace(index), BarColor(bar, Ink, Colors),
                Ink.Text(current ? Colors.CurrentOutline : Colors.Outline), current ? 3 * Frame.Thin : Frame.Thin);
        if (!WithScale) {
            dc.SetFont(Figures.Font());
            dc.SetTextColor(Ink.Text(Colors.Values));
            dc.TextOut(figure.TopLeft(), bar.Figure);
        }
        if (bar.Correct) {
            // A triangle on its tip: at a size of 12 it reaches 8 to each side, and the tip meets
            // the top of the figure.
            const int size = MarkHeight(), x = X(index);
            const TPoint corners[] = {
                {x - size * 2 / 3, figure.top - size}, {x + size * 2 / 3, figure.top - size}, {x, figure.top}};
            dc.SetPen({.Line = TPen::Style::None});
            dc.SetBrush({Ink.Text(Colors.Marks)});
            dc.Polygon(corners);
        }
        DrawLabel(dc, index, current);
    }

    void DrawLabel(TDC& dc, int bar, bool current) const
    {
        TFont font = (IsCut[size_t(bar)] ? Smallest : Labels).Font();
        font.Bold |= current;
        font.Underline |= current;
        dc.SetFont(font);
        dc.SetTextColor(Ink.Text(Colors.Labels));
        // A letter is never cut, whatever little room it has.
        const int spare = Graph.Standing == SingleBarDef::Over::Items ? Labels.LineHeight() : 0;
        DrawWrapped(dc, Graph.Bars[size_t(bar)].Label, LabelPlace(bar).Grown(spare, 0), TextAlign::Center,
                    VertAlign::Top);
    }

    // It passes behind the figures.
    void DrawDashed(TDC& dc, TPoint from, TPoint to) const
    {
        // Excluding figures changes the clipping, which must not outlast this line. The line is
        // grown to an area so that it can touch them.
        TDCSaver saver(dc);
        const TRect line = TRect(from.x, from.y, to.x, to.y).Grown(Frame.Thin, Frame.Thin);
        for (int bar = 0; bar < Count(); ++bar)
            if (const TRect figure = FigurePlace(bar).Grown(3 * Frame.Thin, 0); !WithScale && figure.Touches(line))
                dc.Exclude(figure);
        dc.SetPen({Ink.Text(Colors.Marks), 2 * Frame.Thin, TPen::Style::Dash});
        dc.Line(from, to);
    }

    void DrawAverage(TDC& dc) const
    {
        dc.SetFont(Ink.Font(Fonts.Marks));
        dc.SetTextColor(Ink.Text(Colors.Marks));
        const int line = dc.Metrics().Height;
        if (const std::optional<double> place = Graph.AveragePlace()) {
            const std::string text = AverageText(Graph, ' ');
            const int x = X(*place), width = dc.TextExtent(text).cx;
            // Centered on the line but pushed back into the body: in a body from 0 to 400, a text
            // 100 wide for a line at 380 starts at 300, not 330.
            dc.TextOut({std::max(Frame.Body.left, std::min(x - width / 2, Frame.Body.right - width)), Frame.Body.top},
                       text);
            DrawDashed(dc, {x, Frame.Body.top + line}, {x, Plot.bottom});
        } else if (HasLevelAverage()) {
            const int y = Y(*Graph.Average);
            dc.DrawText(AverageText(Graph, '\n'), {Plot.right + Frame.Gap, y - line, Frame.Body.right, y + line},
                        {.Horizontal = TextAlign::Center, .Clip = false});
            DrawDashed(dc, {Plot.left, y}, {Plot.right, y});
        }
    }

    const SingleBarDef& Graph;
    const ScreenInk& Ink;
    const GraphBarScnColors& Colors;
    const GraphBarScnFonts& Fonts;
    // Members are initialised in this order: Plot starts from the frame's body, and Smallest
    // copies Labels before any shrinking.
    GraphFrame Frame;
    TRect Plot; // from the base line to the end of the scale
    ScreenFont Figures, Labels, Smallest = Labels;
    std::vector<bool> IsCut; // of each label
    int LabelHeight = 0;
    bool WithScale = false; // in place of figures
    bool InTurn = false;    // the labels stand in two lines
};

} // namespace

void SingleBarGraphVert::Draw(TDC& dc, const TRect& place, const SingleBarDef& graph) const
{
    TDCSaver saver(dc);
    dc.ClipTo(place);
    DrawGround(dc, place, graph.Decoration);
    graph.Decoration.DrawLogo(dc, place);
    BarChart(place, graph, Ink(), Colors, Fonts).Draw(dc);
}

void SingleBarGraphVert::DrawBelow(TDC& dc, const TRect& place, int top, const SingleBarDef& graph) const
{
    TDCSaver saver(dc);
    BarChart(place, graph, Ink(), Colors, Fonts, top).Draw(dc);
}

GraphEditPlaces SingleBarGraphVert::GetEditArray(const TRect& place, const SingleBarDef& graph) const
{
    constexpr int MostBars = 12;
    // Needs a name, because the chart still refers to it after the statement that builds it.
    const ScreenInk ink = Ink();
    // The same layout as in Draw, so the fields lie on what is painted. All bars take part in it,
    // even those beyond the 12 returned.
    const BarChart chart(place, graph, ink, Colors, Fonts);
    GraphEditPlaces places{.LabelPoints = chart.LabelPoints()};
    for (int bar = 0; bar < std::min(chart.Count(), MostBars); ++bar) {
        places.Labels.push_back(chart.LabelPlace(bar));
        places.Bars.push_back(chart.BarPlace(bar));
    }
    return places;
}
