/*
 * Splits the screen of a graph into a title, a heading line, a body and a footer line, draws the
 * words around the body, and holds helpers for scales and bars. The constructor does the whole
 * layout: it starts from the screen less its margins and cuts one part after another off Body, so
 * the order of its steps decides who gets room first. Draw then fills the places found there and
 * leaves Body to the caller.
 */
#include "info/pollscreens/graphs/graph_frame.h"

#include "core/richtext/sample_painters.h"
#include "core/util/meeting/open_meeting.h"
#include "info/pollscreens/plain_text.h"
#include "info/pollscreens/screens/layouts.h"

#include <cmath>

namespace {

bool IsEmpty(const GraphFrame::Line& line)
{
    return std::ranges::all_of(line, &std::string::empty);
}

} // namespace

GraphFrame::GraphFrame(const TRect& screen, const GraphDef& graph, const ScreenInk& ink, const GraphScnColors& colors,
                       const GraphScnFonts& fonts, Words words, std::optional<int> top)
    : Screen(screen), Gap(PercentOf(screen.Height(), 2)), Thin(std::max(1, screen.Height() / 500)), Graph(graph),
      Ink(ink), Colors(colors), Fonts(fonts), Texts(std::move(words))
{
    Body = screen.Grown(-PercentOf(screen.Width(), 4), -Gap * 3 / 2);
    const TRect logo = graph.Decoration.LogoPlace(screen);
    const bool lowerLogo = !logo.IsEmpty() && logo.top > screen.top + screen.Height() / 2;

    if (top) {
        Body.top = *top + Gap;
    } else if (!graph.Title.empty()) {
        // The title may take 18 percent of the height at first, is narrowed beside the logo, and
        // then gives back what its text does not need. PrepareTitle has to come before the
        // measuring, as it sets font and lead.
        Title = {Body.TopLeft(), {Body.Width(), PercentOf(screen.Height(), 18)}};
        Title = graph.Decoration.BesideLogo(Title, screen);
        SpcShowTitle title;
        PrepareTitle(title);
        Title.bottom = std::min(Title.bottom, Title.top + title.GetFittedSize(graph.Title, Title).cy);
        Body.top = Title.bottom + Gap;
    }
    if (!logo.IsEmpty() && !lowerLogo)
        Body.top = std::max(Body.top, logo.bottom + Gap / 2);

    if (!IsEmpty(Texts.Heading)) {
        const int height = std::max(ink.Sized(fonts.AxisLabel).LineHeight(), ink.Sized(fonts.GroupLabel).LineHeight());
        Heading = {Body.TopLeft(), {Body.Width(), height}};
        Body.top = Heading.bottom + Gap;
    }

    // A lower logo makes a footer even without words, so that the body ends above the logo; the
    // words then keep one gap beside it.
    if (!IsEmpty(Texts.Footer) || lowerLogo) {
        Footer = {Body.left, Body.bottom - ink.Sized(FooterFont()).LineHeight(), Body.right, Body.bottom};
        if (lowerLogo) {
            Footer.top = std::min(Footer.top, logo.top);
            if (graph.Decoration.LogoPosition == logoposition::LowerLeft)
                Footer.left = logo.right + Gap;
            else
                Footer.right = logo.left - Gap;
        }
        Body.bottom = Footer.top - Gap;
    }
}

void GraphFrame::PrepareTitle(SpcTextOut& title) const
{
    Ink.Prepare(title, Colors.Title, Fonts.Title);
    if (const std::string label = ItemLabelText(Graph.ItemLabelStyle, Graph.TitlePosition); !label.empty())
        title.SetLead(label + " ");
}

void GraphFrame::Draw(TDC& dc) const
{
    if (!Title.IsEmpty()) {
        SpcShowTitle title;
        PrepareTitle(title);
        title.DrawText(dc, Graph.Title, Title);
    }
    DrawLine(dc, Texts.Heading, Heading, {Fonts.AxisLabel, Fonts.AxisLabel, Fonts.GroupLabel},
             {Colors.AxisLabel, Colors.AxisLabel, Colors.GroupLabel});
    const int color = Texts.FooterNamesAxis ? Colors.AxisLabel : Colors.Marks;
    DrawLine(dc, Texts.Footer, Footer, {FooterFont(), FooterFont(), FooterFont()}, {Colors.AxisLabel, color, color});
}

// The three keep apart: they shrink together, and the middle one leaves the middle before anything is cut.
void GraphFrame::DrawLine(TDC& dc, const Line& texts, const TRect& box, std::array<int, 3> fonts,
                          std::array<int, 3> colors) const
{
    std::array sized = {Ink.Sized(fonts[0]), Ink.Sized(fonts[1]), Ink.Sized(fonts[2])};
    std::array<int, 3> widths;
    const int room = box.Width() - 4 * Gap;
    int sum = 0;
    for (bool smaller = true; smaller;) {
        sum = 0;
        for (size_t i = 0; i < texts.size(); ++i)
            sum += widths[i] = TextWidth(sized[i].Font(), texts[i]);
        // count_if visits all three fonts in each round, where any_of would stop at the first that
        // shrinks. The loop ends when the texts fit or no font gets smaller.
        smaller = sum > room && std::ranges::count_if(sized, &ScreenFont::Shrink) > 0;
    }
    if (sum == 0 || room <= 0)
        return;
    // Texts that are still too wide lose the same share: 300, 100 and 200 in a room of 300 become
    // 150, 50 and 100. If they fit, min keeps their widths.
    for (int& width : widths)
        width = std::min(width, MulDiv(width, room, sum));

    // Centred if possible, else moved right past the left text, but held back by the right one. In
    // a box from 0 to 1000 with a gap of 10 and widths of 500, 200 and 100, the centred 400
    // becomes 520, below the limit of 680.
    const int middle = std::min(std::max(box.left + (box.Width() - widths[1]) / 2, box.left + widths[0] + 2 * Gap),
                                box.right - widths[2] - 2 * Gap - widths[1]);
    const std::array lefts = {box.left, middle, box.right - widths[2]};
    for (size_t i = 0; i < texts.size(); ++i)
        DrawFitted(dc, texts[i], {lefts[i], box.top, lefts[i] + widths[i], box.bottom}, sized[i], Ink.Text(colors[i]));
}

GraphFrame::Words WordsOf(const SingleBarDef& graph)
{
    std::string figures;
    auto add = [&](const std::string& text) { figures += (figures.empty() ? "" : "      ") + text; };
    if (graph.Average && graph.Standing == SingleBarDef::Over::Answers)
        add(_MtgLabels.Labels[GraphLabel::PercentCorrect].Str() + " " + ShortNumber(std::round(*graph.Average)));
    if (graph.Respondents)
        add(_MtgLabels.Responses.Str() + " " + std::to_string(*graph.Respondents));
    if (graph.Abstentions)
        add(_MtgLabels.Abstains.Str() + " " + std::to_string(*graph.Abstentions));
    if (graph.Diversity)
        add(SpreadLabel(graph.Measure) + " " + SpreadFigure(*graph.Diversity, graph.Measure));
    return {{graph.AxisLabel, graph.NameLabel, graph.GroupLabel}, {graph.SubsetLabel, "", figures}};
}

std::string AverageText(const SingleBarDef& graph, char between)
{
    const double average = graph.Average.value_or(0);
    // Beside the bars of groups, which are averages, too, it is that of all people, also of those in none of them.
    const bool ofGroups = graph.Standing == SingleBarDef::Over::Groups, percent = graph.Percentages && ofGroups;
    return _MtgLabels.Labels[ofGroups ? GraphLabel::All : GraphLabel::Average].Str() + between +
           (percent ? ShortNumber(std::round(average)) + "%" : AverageFigure(average));
}

std::vector<double> ScaleSteps(double low, double high, int mostWhole)
{
    constexpr double MostSteps = 6, Slack = 1e-6;
    const double span = high - low;
    if (!(span > 0))
        return {low};
    double step = 1;
    // Whole steps give way to round ones for a long span, or for a short one from 0 to a broken
    // number. The smallest candidate that makes at most six steps wins, as the loop goes
    // downwards: 0 to 100 with mostWhole 12 gives 20, and 0 to 2.5 gives 0.5.
    if (span > mostWhole || (span < 3 && low == 0 && high != std::floor(high))) {
        const double ten = std::pow(10, std::floor(std::log10(span / MostSteps)));
        for (double times : {10, 5, 2, 1})
            if (span / (ten * times) <= MostSteps)
                step = ten * times;
    }
    std::vector<double> steps;
    // Multiplying a count keeps rounding errors from adding up, and the slack saves an end that
    // the division misses by a hair. From 1 to 100 in steps of 20, the first number is 20.
    for (double count = std::ceil(low / step - Slack); count * step <= high + Slack; ++count)
        steps.push_back(count * step + 0.0); // never a negative zero
    return steps;
}

TColor BarColor(const GraphBar& bar, const ScreenInk& ink, const GraphBarScnColors& colors)
{
    // Band counts from 1, and a value outside the table means none. A band goes before the bar's
    // own colour.
    if (bar.Band >= 1 && bar.Band <= std::ssize(colors.Bands))
        return ink.Band(colors.Bands[bar.Band - 1], bar.Band - 1);
    return bar.Colour && !ink.IsBlackAndWhite() ? *bar.Colour : ink.Bar(colors.Bars);
}

void DrawBar(TDC& dc, const TRect& bar, TColor color, TColor outline, int outlineWidth)
{
    // A sliver keeps its colour.
    const TRect inside = bar.Grown(-outlineWidth, -outlineWidth);
    // With an outline of 2, a bar 8 wide has 4 left inside and is outlined, while one 6 wide has 2
    // left and is not.
    const bool outlined = inside.Width() > outlineWidth && inside.Height() > outlineWidth;
    dc.FillRect(bar, outlined ? outline : color);
    if (outlined)
        dc.FillRect(inside, color);
}
