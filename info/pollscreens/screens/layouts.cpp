/*
 * Works out the rectangles of the screens from nothing but the size of the view and a few
 * switches. Each layout function sets up a Ruler, which turns percentages into coordinates and
 * cuts every box it hands out to the area inside the frame. The polling layouts build on each
 * other: WithoutBand gives the common parts, LayoutPolling adds the question above, and
 * LayoutPairCompPoll starts from that and places the counters anew.
 */
#include "info/pollscreens/screens/layouts.h"

#include <cmath>

namespace {

// Measures a screen in percent of its width and height; nothing that it answers lies in the frame.
class Ruler
{
public:
    explicit Ruler(const TRect& screen) : Screen(screen), Inside(screen.Grown(-ScreenFrameWidth, -ScreenFrameWidth)) {}

    int W(double percent) const { return PercentOf(Screen.Width(), percent); }
    int H(double percent) const { return PercentOf(Screen.Height(), percent); }
    int X(double percent) const { return Screen.left + W(percent); }
    int Y(double percent) const { return Screen.top + H(percent); }

    TRect Box(int left, int top, int right, int bottom) const
    {
        // A box with nothing left inside the frame becomes the default one, so parts that are left
        // out look alike to callers.
        TRect box = TRect(left, top, right, bottom) & Inside;
        return box.IsEmpty() ? TRect() : box;
    }
    // So many percent of the width in from both sides.
    TRect Row(double in, int top, int bottom) const { return Box(X(in), top, Screen.right - W(in), bottom); }
    // A 250th of the height, 3 on a screen 800 high, and at least 1 so that the line does not
    // vanish in small samples.
    int LineHeight() const { return std::max(1, Screen.Height() / 250); }
    TRect Line(int top) const { return Row(0, top, top + LineHeight()); }
    TRect Mirrored(const TRect& box) const
    {
        // Reflects about the middle of the screen: from 0 to 1000 a box of 5 to 95 becomes 905 to
        // 995.
        const int sum = Screen.left + Screen.right;
        return Box(sum - box.right, box.top, sum - box.left, box.bottom);
    }

    const TRect Screen, Inside;
};

constexpr double TextMargin = 4, ChoiceMargin = 10;

void PlaceCounters(PollLayout& layout, const Ruler& ruler, int top, int bottom)
{
    // Each figure takes 8 percent of the height and its bar the rest down to `bottom`. On a width
    // of 1000 the bar is 12 wide and centred in the margin of 100, from 44 to 56; the time's parts
    // are the mirror image.
    const int figuresEnd = top + ruler.H(8), width = std::max(6, ruler.W(1.2));
    layout.ResponseFigure = ruler.Box(ruler.Inside.left, top, ruler.X(ChoiceMargin - 0.5), figuresEnd);
    const int left = ruler.X(ChoiceMargin / 2) - width / 2;
    layout.ResponseBar = ruler.Box(left, figuresEnd, left + width, bottom);
    layout.TimeFigure = ruler.Mirrored(layout.ResponseFigure);
    layout.TimeBar = ruler.Mirrored(layout.ResponseBar);
}

PollLayout WithoutBand(const Ruler& ruler, int choicesTop)
{
    PollLayout layout;
    layout.Below = ruler.Row(0, ruler.Screen.top, ruler.Screen.bottom);
    layout.Prompt = ruler.Row(14, ruler.Y(90), ruler.Y(99));
    layout.Choices = ruler.Row(ChoiceMargin, choicesTop, ruler.Y(89));
    PlaceCounters(layout, ruler, choicesTop, ruler.Y(89));
    return layout;
}

TRect MiddleLine(const TRect& box, int height)
{
    // A line higher than the box would stick out on both sides, so it is cut to the box.
    const int top = box.top + (box.Height() - height) / 2;
    return TRect(box.left, top, box.right, top + height) & box;
}

} // namespace

int PercentOf(int length, double percent)
{
    return int(std::lround(length * percent / 100));
}

PollLayout LayoutPolling(const TRect& screen)
{
    const Ruler ruler(screen);
    const int line = ruler.Y(24), below = line + ruler.LineHeight();
    // At 800 high the line lies at 192 and is 3 thick, so the choices and counters start at 219.
    // Below is set again further down, because WithoutBand has given it the whole screen.
    PollLayout layout = WithoutBand(ruler, below + ruler.H(3));
    layout.Band = ruler.Row(0, screen.top, line);
    layout.Stem = ruler.Row(TextMargin, ruler.Inside.top + ruler.H(1), line - ruler.H(1));
    layout.Line = ruler.Line(line);
    layout.Below = ruler.Row(0, below, screen.bottom);
    return layout;
}

PollLayout LayoutMaxKeyPoll(const TRect& screen, bool withItem)
{
    const Ruler ruler(screen);
    return withItem ? LayoutPolling(screen) : WithoutBand(ruler, ruler.Y(4));
}

PairLayout LayoutPairCompPoll(const TRect& screen, bool withLabels)
{
    const Ruler ruler(screen);
    PairLayout layout{LayoutPolling(screen)};
    // Both halves share what lies between 3 and 88 percent, less the gap. At 800 high each gets
    // 328, the first from 24 and the second from 376 to 704.
    const int top = ruler.Y(3), gap = ruler.H(3), height = (ruler.Y(88) - top - gap) / 2;
    // Without labels this is 0, which leaves the label boxes empty and gives the items the full
    // halves.
    const int label = withLabels ? PercentOf(height, 28) : 0, second = top + height + gap;
    layout.FirstLabel = ruler.Row(ChoiceMargin, top, top + label);
    layout.FirstItem = ruler.Row(ChoiceMargin, top + label, top + height);
    layout.SecondLabel = ruler.Row(ChoiceMargin, second, second + label);
    layout.SecondItem = ruler.Row(ChoiceMargin, second + label, second + height);
    // Replaces the counters that LayoutPolling put beside the choices; they now run from the top
    // of the first item to the end of the second.
    PlaceCounters(layout, ruler, top + label, second + height);
    return layout;
}

PickemLayout LayoutPickem(const TRect& view)
{
    const Ruler ruler(view);
    PickemLayout layout;
    layout.Title = ruler.Row(TextMargin, ruler.Y(2), ruler.Y(14));
    layout.List = ruler.Box(ruler.X(4), ruler.Y(17), ruler.X(50), ruler.Y(96));
    // The frame takes 43 percent of the width and, from 17 to 60, 43 percent of the height, so the
    // sample has the proportions of the view.
    layout.SampleFrame = ruler.Box(ruler.X(53), ruler.Y(17), ruler.X(96), ruler.Y(17 + 96 - 53));
    layout.Sample = layout.SampleFrame.Grown(-1, -1);
    const int line = std::max(16, ruler.H(5));
    layout.NoSample = MiddleLine(layout.Sample, line);
    layout.Empty = MiddleLine(layout.List, line);
    return layout;
}

ListLayout LayoutListPickem(const TRect& view, bool withTitle)
{
    const Ruler ruler(view);
    ListLayout layout;
    int rest = view.top;
    if (withTitle) {
        const int titleEnd = ruler.Y(2) + ruler.H(18), line = titleEnd + ruler.H(1);
        layout.Title = ruler.Row(TextMargin, ruler.Y(2), titleEnd);
        layout.TitleGround = ruler.Row(0, view.top, line);
        layout.Line = ruler.Line(line);
        rest = line + ruler.LineHeight();
    }
    layout.Rest = ruler.Row(0, rest, view.bottom);
    layout.List = ruler.Row(TextMargin, rest + ruler.H(4), view.bottom - ruler.H(4));
    return layout;
}

TitleLayout LayoutTitle(const TRect& view)
{
    // Takes the boxes from the list's own layout, so that the title has the same width in the
    // editor as on the screen.
    const ListLayout list = LayoutListPickem(view, true);
    return {list.Title, list.Line};
}

TopicEditorLayout LayoutAgnTopicEditor(const TRect& view)
{
    const Ruler ruler(view);
    const int line = ruler.Y(42), below = line + ruler.LineHeight();
    return {.Editor = ruler.Row(TextMargin, ruler.Y(2), ruler.Y(40)),
            .Line = ruler.Line(line),
            .Below = ruler.Row(0, below, view.bottom),
            .Panel = ruler.Row(0, below + ruler.H(2), view.bottom)};
}
