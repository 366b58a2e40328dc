/*
 * Puts questions, agenda topics and lists into cells, with an overload of Render for each kind in
 * the variant. A question takes one cell for its screen and, unless paired, another for its
 * labels; topics and lists go on over as many cells as they need. At.Step carries the place within
 * an element from one cell to the next. Measuring has to move it just as painting does, or pages
 * would break elsewhere than they were counted.
 */
#include "info/reports/rendering/screen_renderer.h"

#include "info/pollscreens/screens/list_painters.h"
#include "info/pollscreens/screens/vote_painters.h"

#include <limits>

namespace {

constexpr int BehindNote = std::numeric_limits<int>::max(); // the step of a topic's settings

template <class Painter, class Style>
Painter PainterWith(const Style& style)
{
    return Painter(style.Fonts, style.Colors, style.AllFonts, style.Palette);
}

template <class Painter, class... Data>
void Paint(TDC& dc, const TRect& cell, Painter painter, const Data&... data)
{
    painter.SetPaintData(data...);
    painter.Paint(dc, cell);
}

void PaintVoteScreen(TDC& dc, const TRect& cell, const QuestionElement& question, const ScreenDecoration& decoration)
{
    const auto decorated = [&](auto painter) {
        painter.Decoration = decoration;
        return painter;
    };
    const tWSTEM0x01_tag* stem = question.Stem ? &*question.Stem : nullptr;
    const tWCHOICE0x04_tag* choice = &question.Choice;
    const tWPROMPT0x01_tag* prompt = &question.Prompt;
    if (choice->Kind == pollkind::PairedComparison)
        Paint(dc, cell, decorated(PainterWith<PaintComp>(question.Style)), stem, nullptr, choice, prompt);
    else if (choice->Kind == pollkind::MaximumKey)
        Paint(dc, cell, decorated(PainterWith<PaintMaxKey>(question.Style)), stem, choice, prompt);
    else
        Paint(dc, cell, decorated(PainterWith<PaintQst>(question.Style)), stem, choice, prompt);
}

} // namespace

bool ScreenRenderer::Render(TDC* dc, const TRect& cell)
{
    return std::visit([&](const auto& element) { return Render(dc, cell, element); }, CurrentPart());
}

bool ScreenRenderer::NextHalf()
{
    // A paired question is through after its screen, since the next cell belongs to the other
    // item.
    if (Paired || InSecondHalf())
        return IncrementItem();
    ++At.Step;
    // True lets the labels follow in the next cell of the same page, if one is left.
    return true;
}

bool ScreenRenderer::Render(TDC* dc, const TRect& cell, const QuestionElement& question)
{
    if (dc && InSecondHalf())
        Paint(*dc, cell, PainterWith<PaintLabels>(question.LabelStyle), &question.Choice);
    else if (dc)
        PaintVoteScreen(*dc, cell, question, Decoration);
    return NextHalf();
}

bool ScreenRenderer::Render(TDC* dc, const TRect& cell, const AgendaTopicElement& topic)
{
    if (At.Step == BehindNote) {
        if (dc)
            Paint(*dc, cell, PainterWith<PaintTopicSettings>(topic.Style), topic.Settings);
        return IncrementItem();
    }
    auto painter = PainterWith<PaintAgenda>(topic.Style);
    painter.SetPaintData(&topic.Topic, topic.Note);
    const int next = dc ? painter.Paint(*dc, cell, At.Step) : painter.Measure(cell, At.Step);
    // The painter answers the step at which the next cell starts: a note that got from 0 to 4 goes
    // on at 4. An answer that is no higher means the note is through, and the settings then take a
    // cell of their own.
    At.Step = next > At.Step ? next : BehindNote;
    return true;
}

// The page ends with the list, so that the halves of the screens behind it stay together.
bool ScreenRenderer::Render(TDC* dc, const TRect& cell, const ItemsPicklistElement& list)
{
    auto painter = PainterWith<PaintPicklist>(list.Style);
    painter.SetPaintData(list.Items, list.Title, list.IdStyle, list.Uniform);
    const int next = dc ? painter.Paint(*dc, cell, At.Step) : painter.Measure(cell, At.Step);
    // As with a topic's note, a step that does not rise means that nothing is left to show.
    if (next > At.Step) {
        At.Step = next;
        return true;
    }
    // Also sets the step back to 0 for the next element. Its answer is dropped, because it would
    // be true while the composite has more parts and the page would go on.
    IncrementItem();
    return false;
}
