/*
 * Lays out points on two scales and draws them as named discs, plain dots, or rings that grow with
 * the number of votes on one spot. The constructor of the chart picks the points by DisplayType,
 * then settles the scales, the frame and the size of the letters, and last Inner, onto which X and
 * Y map the values. The drawing methods read that layout without changing it. They paint from back
 * to front, and some rely on a pen or font that was set in the dc before.
 */
#include "info/pollscreens/graphs/plot_graph.h"

#include "core/util/meeting/item_letters.h"
#include "info/pollscreens/graphs/disc_places.h"
#include "info/pollscreens/graphs/graph_frame.h"
#include "info/pollscreens/plain_text.h"

#include <cmath>

namespace {

constexpr int MostKeys = 12; // that each get their number on a scale

TRect Around(TPoint middle, int diameter)
{
    return {middle.Moved(-diameter / 2, -diameter / 2), {diameter, diameter}};
}

GraphFrame::Words WordsOf(const DualPlotDef& graph)
{
    // The first name stands at the upper left, for the vertical axis, and the second at the lower
    // right, for the horizontal one; the last value gives the footer the look of the heading.
    return {{graph.FirstName, graph.AxisLabel, graph.GroupLabel}, {graph.SubsetLabel, "", graph.SecondName}, true};
}

// To the whole keys around what is shown.
PlotScale Narrowed(const PlotScale& scale, std::span<const PlotPoint> points, double PlotPoint::*axis)
{
    // minmax needs at least one point, which the caller checks.
    const auto [least, most] = std::ranges::minmax(points, {}, axis);
    // On a scale from 1 to 5, values between 2.3 and 3.8 give 2 to 4.
    PlotScale narrow{std::max(scale.Low, std::floor(least.*axis)), std::min(scale.High, std::ceil(most.*axis))};
    // Points that share one whole value leave no span, so a key is added on each side within the
    // scale: 3 becomes 2 to 4, and 5 becomes 4 to 5. If there is still no span, the full scale is
    // kept.
    if (narrow.High <= narrow.Low)
        narrow = {std::max(scale.Low, narrow.High - 1), std::min(scale.High, narrow.High + 1)};
    return narrow.High > narrow.Low ? narrow : scale;
}

// One definition laid out in one place.
class PlotChart
{
public:
    PlotChart(const TRect& screen, const DualPlotDef& graph, const ScreenInk& ink, const GraphXYScnColors& colors,
              const GraphXYScnFonts& fonts)
        : Graph(graph), Ink(ink), Colors(colors), Frame(screen, graph, ink, colors, fonts, WordsOf(graph)),
          Letters(ink.Sized(fonts.Values)), Numbers(ink.Sized(fonts.Scale)), Vertical(graph.FirstScale),
          Horizontal(graph.SecondScale)
    {
        Points = OfVotes() ? graph.VotePoints() : OfGroups() ? graph.GroupPoints() : graph.ItemPoints();
        if (graph.ScaleMode == scalemode::Narrowed && !Points.empty()) {
            Vertical = Narrowed(Vertical, Points, &PlotPoint::First);
            Horizontal = Narrowed(Horizontal, Points, &PlotPoint::Second);
        }
        Box = Frame.Body;
        Box.top -= Frame.Gap / 2;
        Box.left += TextWidth(Numbers.Font(), "100") + Frame.Gap;
        Box.bottom -= Numbers.LineHeight();

        // Discs need room to move: together they take no more than half of it.
        while (2 * int(Points.size()) * Diameter() * Diameter() > Box.Width() * Box.Height() && Letters.Shrink()) {
        }
        const int margin = Diameter() / 2 + 4 * Frame.Thin;
        // Votes get half a cell at each end, so that a ring on the last key has its whole cell: in
        // a box 500 wide with 5 cells, Inner is 400 wide and the keys lie 100 apart. Discs get
        // their radius and a little more.
        Inner = OfVotes() ? Box.Grown(-Box.Width() / Cells(Horizontal) / 2, -Box.Height() / Cells(Vertical) / 2)
                          : Box.Grown(-margin, -margin);
    }

    void Draw(TDC& dc) const
    {
        Frame.Draw(dc);
        // Share divides by the span of a scale, so a scale without one has to stop here; the words
        // are drawn all the same.
        if (Inner.IsEmpty() || !(Vertical.High > Vertical.Low && Horizontal.High > Horizontal.Low))
            return;
        DrawScales(dc);
        DrawCross(dc);
        if (OfVotes()) {
            DrawVotes(dc);
            DrawStatistic(dc);
            return;
        }
        // Groups are drawn as discs even in the mode for dots, and so keep their numbers.
        if (Graph.ValueMode == valuemode::Dots && !OfGroups())
            for (const PlotPoint& point : Points)
                DrawDot(dc, At(point), Letters.LineHeight() * 2 / 3);
        else
            DrawDiscs(dc, Points);
    }

private:
    bool OfVotes() const { return Graph.DisplayType == displaytype::Distribution; }
    bool OfGroups() const { return Graph.DisplayType == displaytype::ByGroup; }
    static int Cells(const PlotScale& scale)
    {
        // Both ends hold votes, hence the added 1: from 1 to 5 in steps of 1 there are 5 cells.
        // The result serves as a divisor, so it is at least 1.
        return std::max(1, int((scale.High - scale.Low) / DualPlotDef::VoteStep(scale)) + 1);
    }

    std::string NameOf(const PlotPoint& point) const
    {
        // Number is a count of votes or the number of a group here, shown as it stands, while
        // items count from 0.
        if (OfVotes() || OfGroups())
            return std::to_string(point.Number);
        return Graph.ItemLabelStyle == itemlabel::Number ? std::to_string(point.Number + 1)
                                                         : createFamilyLetterBar(point.Number);
    }

    int Diameter() const
    {
        // The name of the last point is taken for the longest, and measured as a row of D. With a
        // line of 20 the disc is 30 wide, or 35 if that row takes 25.
        const int line = Letters.LineHeight();
        const int widest =
            Points.empty() || OfVotes() ? 0 : TextWidth(Letters.Font(), std::string(NameOf(Points.back()).size(), 'D'));
        return std::max(line * 3 / 2, widest + line / 2);
    }

    static double Share(double value, const PlotScale& scale)
    {
        // Values outside the scale land on its nearer end, which also keeps the arms of a
        // deviation inside the frame.
        return std::clamp((value - scale.Low) / (scale.High - scale.Low), 0.0, 1.0);
    }
    int X(double value) const { return Inner.left + int(std::lround(Share(value, Horizontal) * Inner.Width())); }
    // y grows downwards, so the low end of the scale lies at the bottom.
    int Y(double value) const { return Inner.bottom - int(std::lround(Share(value, Vertical) * Inner.Height())); }
    TPoint At(const PlotPoint& point) const { return {X(point.Second), Y(point.First)}; }

    void DrawScales(TDC& dc) const
    {
        const TColor frame = Ink.Text(Colors.Frame), numbers = Ink.Text(Colors.Scale);
        const int line = Numbers.LineHeight(), tick = Frame.Gap / 3;
        dc.SetPen({frame, 2 * Frame.Thin});
        dc.SetBrush({.Fill = TBrush::Style::None});
        dc.Rectangle(Box);
        dc.SetPen({frame, Frame.Thin});
        const std::vector<double> steps = ScaleSteps(Vertical.Low, Vertical.High, MostKeys);
        // A copy shrinks, if it can, until a line fits between two neighbouring steps; the
        // horizontal scale keeps the full size.
        ScreenFont font = Numbers;
        while (steps.size() > 1 && font.LineHeight() > Y(steps[0]) - Y(steps[1]) && font.Shrink()) {
        }
        for (double step : steps) {
            const int y = Y(step);
            dc.Line({Box.left - tick, y}, {Box.left, y});
            DrawFitted(dc, ShortNumber(step), {Frame.Body.left, y - line, Box.left - 2 * tick, y + line}, font, numbers,
                       TextAlign::Right);
        }
        for (double step : ScaleSteps(Horizontal.Low, Horizontal.High, MostKeys)) {
            const int x = X(step), top = Box.bottom + tick * 3 / 2;
            dc.Line({x, Box.bottom}, {x, Box.bottom + tick});
            DrawFitted(dc, ShortNumber(step), {x - 2 * line, top, x + 2 * line, top + line}, Numbers, numbers);
        }
    }

    void DrawLinesThrough(TDC& dc, TPoint at) const
    {
        dc.SetPen({Ink.Text(Colors.ThinLines), Frame.Thin});
        dc.Line({Box.left, at.y}, {Box.right, at.y});
        dc.Line({at.x, Box.top}, {at.x, Box.bottom});
    }

    void DrawCross(TDC& dc) const
    {
        const int mode = Graph.ScaleMode;
        if (mode == scalemode::Middle || mode == scalemode::MiddleToo)
            DrawLinesThrough(dc, At({(Vertical.Low + Vertical.High) / 2, (Horizontal.Low + Horizontal.High) / 2}));
        if ((mode != scalemode::Narrowed && mode != scalemode::AtAverages) || Points.empty())
            return;
        // The plain mean weighs each point alike: nine votes at 2 and a single one at 8 would give
        // 5, where the people average 2.6. For votes it therefore serves only if AveragePoint
        // returns nothing.
        PlotPoint average;
        for (const PlotPoint& point : Points) {
            average.First += point.First / double(Points.size());
            average.Second += point.Second / double(Points.size());
        }
        // A ring of votes stands for many people.
        DrawLinesThrough(dc, At(OfVotes() ? Graph.AveragePoint(Graph.Column).value_or(average) : average));
    }

    void DrawDot(TDC& dc, TPoint at, int diameter) const
    {
        dc.SetPen({.Line = TPen::Style::None});
        dc.SetBrush({Ink.Text(Colors.Bars)});
        dc.Ellipse(Around(at, diameter));
    }

    // Two filled discs are drawn much faster than one with a pen.
    void DrawRing(TDC& dc, TPoint at, int diameter, std::string_view text) const
    {
        DrawDot(dc, at, diameter);
        // DrawDot has switched the pen off, so only the brush changes here.
        dc.SetBrush({Ink.Ground(Colors.Ground)});
        dc.Ellipse(Around(at, diameter).Grown(-2 * Frame.Thin, -2 * Frame.Thin));
        dc.SetTextColor(Ink.Text(Colors.Values));
        // Measured in the font that the dc holds, so callers set it before.
        const TSize size = dc.TextExtent(text);
        dc.TextOut(at.Moved(-size.cx / 2, -size.cy / 2), text);
    }

    void DrawDiscs(TDC& dc, std::span<const PlotPoint> points) const
    {
        std::vector<TPoint> wanted;
        for (const PlotPoint& point : points)
            wanted.push_back(At(point));
        const int diameter = Diameter();
        // Asks for slightly larger discs than are drawn, to leave a gap between their rims. Places
        // belong to points by index.
        const std::vector<TPoint> places = PlaceDiscs(wanted, diameter + 3 * Frame.Thin, Inner);
        // The lines come before the discs, which cover their ends.
        for (size_t i = 0; i < points.size(); ++i) {
            if (places[i] == wanted[i])
                continue;
            dc.SetPen({Ink.Text(Colors.ThinLines), 1});
            dc.Line(wanted[i], places[i]);
        }
        dc.SetFont(Letters.Font());
        for (size_t i = 0; i < points.size(); ++i)
            DrawRing(dc, places[i], diameter, NameOf(points[i]));
        for (size_t i = 0; i < points.size(); ++i)
            if (places[i] != wanted[i])
                DrawDot(dc, wanted[i], 5 * Frame.Thin); // last, as another disc may lie there
    }

    void DrawVotes(TDC& dc) const
    {
        if (Points.empty())
            return;
        const int most = std::ranges::max(Points, {}, &PlotPoint::Number).Number;
        const int cell = std::min(Box.Width() / Cells(Horizontal), Box.Height() / Cells(Vertical)) - 6 * Frame.Thin;
        const bool counted = Graph.Statistic == plotstatistic::Counts;
        // One font, fitted to the highest count, serves all rings.
        const std::string widest[] = {std::to_string(most)};
        dc.SetFont(FontForAll(widest, {cell * 3 / 4, cell}, Letters).Font());
        for (const PlotPoint& point : Points) {
            const std::string text = counted ? NameOf(point) : "";
            const int least =
                counted ? std::max(dc.TextExtent(text).cx, dc.Metrics().Ascent) + 8 * Frame.Thin : 8 * Frame.Thin;
            // The root makes the area follow the count: if the most is 100 and a cell 60, 25 votes
            // get a ring of 30. The lower limit leaves room for the text.
            DrawRing(dc, At(point), std::max(least, int(cell * std::sqrt(double(point.Number) / most))), text);
        }
    }

    void DrawAverageCross(TDC& dc, const PlotPoint& point, bool deviation) const
    {
        const TPoint at = At(point);
        const int arm = Frame.Gap, end = Frame.Gap / 2;
        TRect reach(at.x - arm, at.y - arm, at.x + arm, at.y + arm);
        // The arms now reach one deviation to each side, cut at the ends of the scale: an average
        // of 4.5 with a deviation of 1.2 on a scale from 1 to 5 gives 3.3 to 5.
        if (deviation)
            reach = {X(point.Second - point.SecondDeviation), Y(point.First + point.FirstDeviation),
                     X(point.Second + point.SecondDeviation), Y(point.First - point.FirstDeviation)};
        dc.SetPen({Ink.Text(Colors.Marks), 2 * Frame.Thin});
        dc.Line({reach.left, at.y}, {reach.right, at.y});
        dc.Line({at.x, reach.top}, {at.x, reach.bottom});
        if (!deviation)
            return;
        for (int x : {reach.left, reach.right})
            dc.Line({x, at.y - end}, {x, at.y + end});
        for (int y : {reach.top, reach.bottom})
            dc.Line({at.x - end, y}, {at.x + end, y});
    }

    void DrawStatistic(TDC& dc) const
    {
        using namespace plotstatistic;
        const int statistic = Graph.Statistic;
        // This test and the one for GroupAverages below compare by size, so they rely on the order
        // of the constants.
        if (statistic < Average || statistic > GroupDeviations)
            return;
        const bool deviation = statistic == Deviation || statistic == GroupDeviations;
        const std::vector<PlotPoint> groups =
            statistic >= GroupAverages ? Graph.GroupPoints() : std::vector<PlotPoint>();
        // The cross for everybody also stands in when groups are wanted but there are none.
        if (const std::optional<PlotPoint> all = Graph.AveragePoint(Graph.Column); all && groups.empty())
            DrawAverageCross(dc, *all, deviation);
        for (const PlotPoint& group : groups)
            DrawAverageCross(dc, group, deviation);
        // Each cross has the number of its group at its upper right.
        dc.SetFont(Letters.Font());
        dc.SetTextColor(Ink.Text(Colors.Marks));
        dc.SetBackColor(Ink.Ground(Colors.Ground));
        dc.SetOpaque(true);
        // OfVotes holds here, so NameOf returns the number of the group unchanged.
        for (const PlotPoint& group : groups)
            dc.TextOut(At(group).Moved(4 * Frame.Thin, -dc.Metrics().Height - 2 * Frame.Thin), NameOf(group));
    }

    const DualPlotDef& Graph;
    const ScreenInk& Ink;
    const GraphXYScnColors& Colors;
    GraphFrame Frame;
    ScreenFont Letters, Numbers;
    // Copies, because the narrowed mode changes them while the definition keeps the full scales.
    PlotScale Vertical, Horizontal;
    std::vector<PlotPoint> Points;
    TRect Box;   // the frame
    TRect Inner; // from one end of the scales to the other
};

} // namespace

void DualAxisGraph::Draw(TDC& dc, const TRect& place, const DualPlotDef& graph) const
{
    TDCSaver saver(dc);
    dc.ClipTo(place);
    // Ground, logo and chart come in this order, as each is drawn over the one before.
    DrawGround(dc, place, graph.Decoration);
    graph.Decoration.DrawLogo(dc, place);
    PlotChart(place, graph, Ink(), Colors, Fonts).Draw(dc);
}
