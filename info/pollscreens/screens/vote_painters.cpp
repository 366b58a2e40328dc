/*
 * Paints the voting screens in layers: ground, watermark, the texts of the kind of screen, logo,
 * and last the counters and the frame. VotePainter::Paint keeps that order and asks the derived
 * class for its Layout and PaintParts. ResponseArea and TimeArea work out the same layout, so that
 * a caller can repaint the figures alone; texts outside the clip box are then skipped.
 * SetPaintData has to come first, for painting changes nothing in the painter.
 */
#include "info/pollscreens/screens/vote_painters.h"

#include "core/app/format_text.h"
#include "core/richtext/rtf/rtf2plain.h"
#include "core/richtext/sample_painters.h"
#include "core/util/meeting/choice_keys.h"
#include "core/util/meeting/choice_labels.h"
#include "info/pollscreens/plain_text.h"
#include "platform/resource/module.h"
#include "platform/window/application.h"

namespace text {
constexpr uint32_t PollsToGo = 29130, PressAKey = 42005;
}

// One painting of a screen.
struct VotePainter::Canvas
{
    TDC& DC;
    TRect Screen;
    // Ink is a local of the running Paint, so a Canvas must not outlive that call.
    const ScreenInk& Ink;
    const VotePainter& Painter;
    PollLayout Layout;
    double Scale;
    bool PlainGround; // no watermark lies on it

    // AnswersEnd can only pull the right edge in, as the smaller of the two counts: answers that
    // end at 1000 stop at 800 when the end is 800, and stay at 1000 when it is 1200 or not set.
    TRect Beside(TRect answers) const
    {
        answers.right = std::min(answers.right, Painter.AnswersEnd.value_or(answers.right));
        return answers;
    }

    // Most paintings are of a counter alone, which need not wait for a text to be laid out.
    void Label(SpcTextOut&& label, std::string_view text, const TRect& box, int color, int font) const
    {
        if (text.empty() || box.IsEmpty() || !box.Touches(DC.ClipBox()))
            return;
        // The box gives way to the logo here, because Paint draws the logo later, on top of the
        // texts.
        Ink.Prepare(label, color, font, Painter.Sample);
        label.DrawText(DC, text, Painter.Decoration.BesideLogo(box, Screen, Scale));
    }
};

namespace {

// Screens are painted without a running program, too.
std::string Wording(uint32_t id, const char* bare)
{
    // Without the module the bare pattern serves, so it needs as many places as the caller has
    // numbers: two for the keys, one for the polls to go.
    const TModule* module = TModule::Load("Peltra32");
    return module ? module->Text(id) : bare;
}

// A scale for which nobody has written a text still tells its keys.
std::string ChoicesText(const tWCHOICE0x04_tag& choice)
{
    // RTF without a visible character is still no empty string, so its plain text has to tell
    // whether there is a wording. Other kinds keep their labels even when these are empty.
    if (choice.Kind != pollkind::MaximumKey || !Rtf2Plain().Convert(choice.KeyLabels).empty())
        return choice.KeyLabels.Str();
    const KeyRange keys = getMinMaxKey(choice);
    return FormatText(Wording(text::PressAKey, "%d - %d"), {keys.Low, keys.High});
}

// Rounds tenths up to whole seconds, so that 0 shows only when the time is over: 1 tenth gives
// "1", 590 give "59", and 591 give 60 seconds, thus "1:00". The added zero keeps 65 seconds from
// reading "1:5". A negative time counts as 0.
std::string TimeFigure(int tenths)
{
    const int seconds = (std::max(tenths, 0) + 9) / 10;
    if (seconds < 60)
        return std::to_string(seconds);
    return std::to_string(seconds / 60) + (seconds % 60 < 10 ? ":0" : ":") + std::to_string(seconds % 60);
}

// Fills the place from the bottom up: 5 of 20 in a place 200 high gives a bar of 50. More
// responses than expected just fill it. A whole of 0 or less gives no bar, which avoids a division
// by zero and a clamp whose bounds are out of order.
void DrawGauge(TDC& dc, const TRect& place, int part, int whole, TColor color, TColor ground)
{
    if (place.IsEmpty())
        return;
    const int height = whole > 0 ? MulDiv(place.Height(), std::clamp(part, 0, whole), whole) : 0;
    dc.FillRect(place, ground);
    dc.FillRect({place.left, place.bottom - height, place.right, place.bottom}, color);
    dc.FrameRect(place, color);
}

// Half 0 is the upper one, 1 the lower. Both get the same height, so an odd one leaves its last
// row free: 41 gives 0 to 20 and 20 to 40.
TRect HalfOf(const TRect& box, int half)
{
    const int height = box.Height() / 2;
    return {box.TopLeft().Moved(0, half * height), {box.Width(), height}};
}

// Only its place is painted anew when it changes, so it must not stand out of it.
void DrawFigure(TDC& dc, std::string_view figure, const TRect& place, ScreenFont font, TColor color)
{
    // The loop ends when the font is low enough or Shrink can do no more. The font is a copy, so
    // the caller's keeps its size.
    while (MetricsOf(font.Font()).Height > place.Height() && font.Shrink()) {
    }
    DrawFitted(dc, figure, place, font, color);
}

// The upper half of the response box takes a figure such as "12 / 20", the lower one the polls to
// go, which show whatever ResponseState says. Time has to come last, because the function returns
// early when there is none.
void DrawCounters(TDC& dc, const VotePainter& painter, const ScreenInk& ink, const PollLayout& layout,
                  const PollCounters& counters)
{
    const PollScnColors& colors = painter.Colors;
    const PollScnFonts& fonts = painter.Fonts;
    const TColor ground = ink.Ground(colors.CounterGround);
    if (painter.ResponseState & barstate::Figure)
        DrawFigure(dc, FormatText("%d / %d", {counters.Responses, counters.Expected}), HalfOf(layout.ResponseFigure, 0),
                   ink.Sized(fonts.ResponseFigure), ink.Text(colors.ResponseFigure));
    if (painter.ResponseState & barstate::Bar)
        DrawGauge(dc, layout.ResponseBar, counters.Responses, counters.Expected, ink.Bar(colors.ResponseBar), ground);

    if (counters.Remaining >= 0) {
        const TRect place = HalfOf(layout.ResponseFigure, 1).Grown(0, -1);
        // Filled only if its ground differs from that of the screen; otherwise a watermark stays
        // visible behind the figure.
        if (ink.Ground(colors.RemainingGround) != ink.Ground(colors.Ground))
            dc.FillRect(place, ink.Ground(colors.RemainingGround));
        DrawFigure(dc, FormatText(Wording(text::PollsToGo, "%d"), {counters.Remaining}), place,
                   ink.Sized(fonts.Remaining), ink.Text(colors.Remaining));
    }

    if (counters.TimeStart <= 0)
        return;
    if (painter.TimeState & barstate::Figure)
        DrawFigure(dc, TimeFigure(counters.TimeLeft), HalfOf(layout.TimeFigure, 0), ink.Sized(fonts.TimeFigure),
                   ink.Text(colors.TimeFigure));
    // This bar empties as time goes by: with 300 of 1200 tenths left, a quarter of it is filled.
    if (painter.TimeState & barstate::Bar)
        DrawGauge(dc, layout.TimeBar, counters.TimeLeft, counters.TimeStart, ink.Bar(colors.TimeBar), ground);
}

// The four strips lie inside the box, so the frame takes its width from the content and not from
// what is around it.
void DrawFrame(TDC& dc, const TRect& box, int width, TColor color)
{
    dc.FillRect({box.left, box.top, box.right, box.top + width}, color);
    dc.FillRect({box.left, box.bottom - width, box.right, box.bottom}, color);
    dc.FillRect({box.left, box.top, box.left + width, box.bottom}, color);
    dc.FillRect({box.right - width, box.top, box.right, box.bottom}, color);
}

} // namespace

void DrawScreenFrame(TDC& dc, const TRect& screen, TColor color)
{
    DrawFrame(dc, screen, ScreenFrameWidth, color);
}

VotePainter::VotePainter(const PollScnFonts& fonts, const PollScnColors& colors, FontTable fontTable,
                         const ColorTable& colorTable)
    : Fonts(fonts), Colors(colors), Tables(fontTable, colorTable)
{
}

void VotePainter::Paint(TDC& dc, const TRect& place, const PollCounters* counters) const
{
    TDCSaver saver(dc);
    dc.ClipTo(place);
    const ScreenInk ink(Tables, Colors.BlackAndWhite);
    // A sample shrinks logo and watermark with its width: 320 on a screen 1280 wide gives 0.25.
    // The scale never exceeds 1, and the inner max avoids a division by zero.
    const double scale = Sample ? std::min(1.0, double(place.Width()) / std::max(1, screen::Area().Width())) : 1;

    dc.FillRect(place, ink.Ground(GroundColor()));
    // The watermark needs the ground beneath it and the texts above it. PaintParts learns from the
    // result whether it may fill a ground of its own.
    const bool plainGround = !Decoration.DrawWatermark(dc, place, scale);
    const Canvas canvas{dc, place, ink, *this, Layout(place), scale, plainGround};
    PaintParts(canvas);
    Decoration.DrawLogo(dc, place, scale);
    if (Sample)
        return;
    if (counters)
        DrawCounters(dc, *this, ink, canvas.Layout, *counters);
    // The frame comes last because grounds may run up to the edge, as the band of a question does,
    // and it has to cover them there.
    DrawScreenFrame(dc, place, ink.Text(Colors.Frame));
}

// The polls to go need no rectangle of their own, since they stand in the lower half of
// ResponseFigure. The screen must be the one given to Paint, or the areas do not match.
TRect VotePainter::ResponseArea(const TRect& screen) const
{
    const PollLayout layout = Layout(screen);
    return layout.ResponseFigure | layout.ResponseBar;
}

TRect VotePainter::TimeArea(const TRect& screen) const
{
    const PollLayout layout = Layout(screen);
    return layout.TimeFigure | layout.TimeBar;
}

// A null record wipes out what an earlier call left, so nothing of the last question stays on the
// screen.
void VotePainter::Keep(const tWSTEM0x01_tag* item, const tWCHOICE0x04_tag* choice, const tWPROMPT0x01_tag* prompt)
{
    Item = item ? std::optional(item->Text.Str()) : std::nullopt;
    Choice = choice ? std::optional(*choice) : std::nullopt;
    Prompt = prompt ? prompt->Text.Str() : "";
}

// A question.

void PaintQst::SetPaintData(const tWSTEM0x01_tag* item, const tWCHOICE0x04_tag* choice, const tWPROMPT0x01_tag* prompt)
{
    Keep(item, choice, prompt);
}

PollLayout PaintQst::Layout(const TRect& screen) const
{
    return LayoutPolling(screen);
}

void PaintQst::PaintParts(const Canvas& canvas) const
{
    const PollLayout& layout = canvas.Layout;
    // A sample has no frame that would cover the edges.
    const int edge = Sample ? ScreenFrameWidth : 0;
    // The ground of the stem reaches from the top corner over the full width, not just over the
    // band. It would hide a watermark, and it must be there before the stem is written on it.
    if (canvas.PlainGround && !layout.Band.IsEmpty())
        canvas.DC.FillRect({canvas.Screen.TopLeft(), {canvas.Screen.Width(), layout.Band.bottom - canvas.Screen.top}},
                           canvas.Ink.Ground(Colors.StemGround));
    canvas.DC.FillRect(layout.Line.Grown(edge, 0), canvas.Ink.Text(Colors.Frame));

    canvas.Label(SpcShowSampleCenter(Sample), Item.value_or(""), layout.Stem, Colors.Stem, Fonts.Stem);
    if (Choice)
        canvas.Label(SpcShowChoice(Sample, *Choice, KeyNumbers), ChoicesText(*Choice), canvas.Beside(layout.Choices),
                     Colors.Choices, Fonts.Choices);
    canvas.Label(SpcShowSampleTopCenter(Sample), Prompt, layout.Prompt, Colors.Prompt, Fonts.Prompt);
}

// A question of this kind has an item without text; its scale says all.
PollLayout PaintMaxKey::Layout(const TRect& screen) const
{
    // An item whose RTF holds no visible text counts as none, so the layout keeps no room for it.
    return LayoutMaxKeyPoll(screen, Item && !Rtf2Plain().Convert(*Item).empty());
}

// A pair.

void PaintComp::SetPaintData(const tWSTEM0x01_tag* first, const tWSTEM0x01_tag* second, const tWCHOICE0x04_tag* choice,
                             const tWPROMPT0x01_tag* prompt)
{
    Keep(first, choice, prompt);
    SecondItem = second ? second->Text.Str() : "";
}

PollLayout PaintComp::Layout(const TRect& screen) const
{
    return LayoutPairCompPoll(screen);
}

void PaintComp::PaintParts(const Canvas& canvas) const
{
    // The canvas carries only a PollLayout, so the boxes of the pair are worked out again, from
    // the same rectangle.
    const PairLayout layout = LayoutPairCompPoll(canvas.Screen);
    const std::array<std::string, 2> labels = Choice ? getChoiceLabelsCompare(*Choice) : std::array<std::string, 2>();
    auto side = [&](const std::string& label, const TRect& above, std::string_view item, const TRect& place) {
        const TRect frame = canvas.Beside(place);
        // On a screen 800 high the margin is 12: the text keeps 24 from the frame at the sides and
        // 12 above and below.
        const int margin = PercentOf(canvas.Screen.Height(), 1.5);
        canvas.Label(SpcShowSampleCenter(Sample), label, canvas.Beside(above), Colors.PairLabels, Fonts.PairLabels);
        DrawFrame(canvas.DC, frame, layout.Line.Height(), canvas.Ink.Text(Colors.PairFrames));
        canvas.Label(SpcShowSampleCenter(Sample), item, frame.Grown(-2 * margin, -margin), Colors.PairItems,
                     Fonts.PairItems);
    };
    side(labels[0], layout.FirstLabel, Item.value_or(""), layout.FirstItem);
    side(labels[1], layout.SecondLabel, SecondItem, layout.SecondItem);
    canvas.Label(SpcShowSampleTopCenter(Sample), Prompt, layout.Prompt, Colors.Prompt, Fonts.PairPrompt);
}

// The end of a segment.

PollLayout PaintEndSegment::Layout(const TRect& screen) const
{
    return LayoutMaxKeyPoll(screen);
}

void PaintEndSegment::PaintParts(const Canvas& canvas) const
{
    // The text borrows the box, colour and font of the choices.
    canvas.Label(SpcShowSampleCenter(Sample), Text, canvas.Layout.Choices, Colors.Choices, Fonts.Choices);
}
