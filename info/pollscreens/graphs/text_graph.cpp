#include "info/pollscreens/graphs/text_graph.h"

#include "core/richtext/sample_painters.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/pollscreens/graphs/bar_graph.h"
#include "info/pollscreens/graphs/graph_frame.h"
#include "info/pollscreens/plain_text.h"
#include "info/pollscreens/screens/layouts.h"

namespace {

constexpr int HighestOnTop = 1; // among the switches of a choice

// Points at the label of a correct answer.
void DrawMark(TDC& dc, int left, int middle, int size, TColor color)
{
    const TPoint corners[] = {{left, middle - size * 2 / 3}, {left, middle + size * 2 / 3}, {left + size, middle}};
    dc.SetPen({.Line = TPen::Style::None});
    dc.SetBrush({color});
    dc.Polygon(corners);
}

} // namespace

void ZTGraphText::SetQuestionData(const tWSTEM0x01_tag* item, const tWCHOICE0x04_tag* choice, const tWPROMPT0x01_tag*)
{
    Item = item && !labels::Plain(item->Text).empty() ? item->Text.Str() : "";
    Choice = choice ? *choice : tWCHOICE0x04_tag();
}

void ZTGraphText::Draw(TDC& dc, const TRect& place) const
{
    TDCSaver saver(dc);
    dc.ClipTo(place);
    const bool plainGround = DrawGround(dc, place, Graph.Decoration);
    int top = Item.empty() ? place.top : DrawBand(dc, place, plainGround);
    Graph.Decoration.DrawLogo(dc, place);
    if (Graph.Standing != SingleBarDef::Over::Scores && Choice.Kind != pollkind::MaximumKey)
        return DrawRows(dc, place, top);

    if (Choice.Kind == pollkind::MaximumKey)
        top = DrawScaleText(dc, place, top);
    SingleBarGraphVert bars;
    bars.SetColorTable(Tables.Colors);
    bars.SetFontTable(Tables.Fonts);
    GraphBarScnColors colors = Colors;
    colors.BlackAndWhite |= QuestionColors.BlackAndWhite;
    bars.SetDefaultColor(colors);
    bars.SetDefaultFonts(Fonts);
    bars.DrawBelow(dc, place, top, Graph);
}

int ZTGraphText::DrawBand(TDC& dc, const TRect& place, bool plainGround) const
{
    const ScreenInk ink = QuestionInk();
    const PollLayout layout = LayoutPolling(place);
    if (plainGround)
        dc.FillRect({place.left, place.top, place.right, layout.Line.top}, ink.Ground(QuestionColors.StemGround));
    dc.FillRect(layout.Line.Grown(ScreenFrameWidth, 0), ink.Text(QuestionColors.Frame));
    SpcShowTitle label;
    ink.Prepare(label, plainGround ? QuestionColors.Stem : Colors.Title, QuestionFonts.Stem);
    label.DrawText(dc, Item, Graph.Decoration.BesideLogo(layout.Stem, place));
    return layout.Line.bottom;
}

int ZTGraphText::DrawScaleText(TDC& dc, const TRect& place, int top) const
{
    const int margin = PercentOf(place.Width(), 4);
    TRect box(place.left + margin, top + PercentOf(place.Height(), 2), place.right - margin,
              place.top + PercentOf(place.Height(), 40));
    box = Graph.Decoration.BesideLogo(box, place);
    SpcShowSampleTopCenter label(false);
    QuestionInk().Prepare(label, Colors.Title, QuestionFonts.Choices);
    label.DrawText(dc, Choice.KeyLabels, box);
    return std::min(box.bottom, box.top + label.TextLines().Size().cy);
}

void ZTGraphText::DrawRows(TDC& dc, const TRect& place, int top) const
{
    SingleBarDef graph = Graph;
    graph.SetUpLongLabels(Choice);
    const ScreenInk ink = QuestionInk();
    GraphFrame::Words words = WordsOf(graph);
    if (graph.AveragePlace())
        words.Footer[1] = AverageText(graph, ' ');
    const GraphFrame frame(place, graph, ink, Colors, Fonts, words, top);
    frame.Draw(dc);
    const TRect& body = frame.Body;
    const int count = int(graph.Bars.size());
    if (count == 0 || body.Height() < count)
        return;

    std::vector<std::string> texts, figures;
    for (const GraphBar& bar : graph.Bars) {
        texts.push_back(bar.Label);
        figures.push_back(bar.Figure);
    }
    const int row = std::min(body.Height() / count, PercentOf(place.Height(), 16));
    int labelEnd = body.left + body.Width() / 2 - frame.Gap;
    const int mark = std::ranges::any_of(graph.Bars, &GraphBar::Correct) ? std::min(row / 2, frame.Gap * 3 / 2) : 0;
    const int keyLeft = body.left + mark * 3 / 2;
    auto labelLeft = [&](const ScreenFont& font) {
        return keyLeft + TextWidth(font.Font(), count > 9 ? "10.  " : "9.  ");
    };
    ScreenFont font = ink.Sized(QuestionFonts.Choices);
    while (!AllFit(texts, {labelEnd - labelLeft(font), row * 9 / 10}, font.Font()) && font.Shrink()) {
    }
    // Short labels leave their room to the bars.
    int needed = body.left + body.Width() / 4;
    for (const std::string& text : texts)
        needed = std::max(needed, labelLeft(font) + TextWidth(font.Font(), text) + frame.Gap);
    labelEnd = std::min(labelEnd, needed);
    const int base = labelEnd + frame.Gap;
    const ScreenFont figureFont = FontForAll(figures, {body.Width() / 6, row}, ink.Sized(Fonts.Values));
    int longest = body.right - base;
    for (const std::string& figure : figures)
        longest = std::min(longest, body.right - base - frame.Gap - TextWidth(figureFont.Font(), figure));

    for (int i = 0; i < count; ++i) {
        const GraphBar& bar = graph.Bars[size_t(i)];
        const int y = body.top + row * (Choice.DisplaySwitches[HighestOnTop] ? count - 1 - i : i);
        const TRect label(labelLeft(font), y, labelEnd, y + row);
        dc.SetFont(font.Font());
        dc.SetTextColor(ink.Text(Colors.Labels));
        const int height = std::min(WrappedHeight(bar.Label, label.Width(), dc.Font()), row);
        dc.TextOut({keyLeft, y + (row - height) / 2}, std::to_string(graph.FirstKey + i) + ".");
        DrawWrapped(dc, bar.Label, label, TextAlign::Left, VertAlign::Middle);
        if (bar.Correct)
            DrawMark(dc, body.left, y + (row - height + font.LineHeight()) / 2, mark, ink.Text(Colors.Marks));

        const int length =
            bar.Value > 0 ? std::max(frame.Thin, int(longest * std::min(bar.Value / graph.Top, 1.0))) : 0;
        DrawBar(dc, TRect(base, y, base + length, y + row).Grown(0, -row * 18 / 100), BarColor(bar, ink, Colors),
                ink.Text(Colors.Outline), frame.Thin);
        DrawFitted(dc, bar.Figure, {base + length + frame.Gap, y, body.right, y + row}, figureFont,
                   ink.Text(Colors.Values), TextAlign::Left);
    }
    dc.FillRect({base - 2 * frame.Thin, body.top, base, body.top + row * count}, ink.Text(Colors.Frame));
}
