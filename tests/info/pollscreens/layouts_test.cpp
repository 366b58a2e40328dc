/*
 * Checks the screen layouts as plain geometry: each layout function turns a screen rectangle into
 * named parts, and ExpectApart examines those parts together.
 */
#include "info/pollscreens/screens/layouts.h"

#include <gtest/gtest.h>
#include <vector>

namespace {

// The screen is first shrunk by the frame on all sides. A part lies wholly inside when cutting it
// to that area changes nothing, and comparing with earlier parts alone covers each pair once.
void ExpectApart(const TRect& screen, const std::vector<TRect>& parts)
{
    const TRect inside = screen.Grown(-ScreenFrameWidth, -ScreenFrameWidth);
    for (size_t i = 0; i < parts.size(); ++i) {
        EXPECT_FALSE(parts[i].IsEmpty()) << i;
        EXPECT_EQ(parts[i] & inside, parts[i]) << i;
        for (size_t other = 0; other < i; ++other)
            EXPECT_FALSE(parts[i].Touches(parts[other])) << i << " and " << other;
    }
}

TEST(Layouts, NoPartOverlapsAnotherOrTheFrame)
{
    // The last screen is 1920 by 1080 but starts at (30, 70), so a layout that reckons from zero
    // instead of the screen's corner fails here.
    for (const TRect& screen : {TRect(0, 0, 640, 480), TRect(0, 0, 1024, 768), TRect(30, 70, 1950, 1150)}) {
        SCOPED_TRACE(screen.Width());
        auto p = LayoutPolling(screen);
        ExpectApart(screen,
                    {p.Stem, p.Line, p.Choices, p.Prompt, p.ResponseFigure, p.ResponseBar, p.TimeFigure, p.TimeBar});
        p = LayoutMaxKeyPoll(screen);
        ExpectApart(screen, {p.Choices, p.Prompt, p.ResponseFigure, p.ResponseBar, p.TimeFigure, p.TimeBar});
        const auto c = LayoutPairCompPoll(screen);
        ExpectApart(screen, {c.FirstLabel, c.FirstItem, c.SecondLabel, c.SecondItem, c.Prompt, c.ResponseFigure,
                             c.ResponseBar, c.TimeFigure, c.TimeBar});
        const auto names = LayoutPickem(screen);
        ExpectApart(screen, {names.Title, names.List, names.SampleFrame});
        const auto list = LayoutListPickem(screen, true);
        ExpectApart(screen, {list.Title, list.Line, list.List});
        const auto topic = LayoutAgnTopicEditor(screen);
        ExpectApart(screen, {topic.Editor, topic.Line, topic.Panel});
    }
}

TEST(Layouts, AListWithoutTitleKeepsItsMargins)
{
    const ListLayout layout = LayoutListPickem({0, 0, 1000, 800}, false);
    // The margins are 40 of 1000 across and 32 of 800 down, a twenty-fifth of each side, and the
    // list takes the room of the absent title.
    EXPECT_EQ(layout.List, TRect(40, 32, 960, 768));
    EXPECT_TRUE(layout.Title.IsEmpty() && layout.Line.IsEmpty() && layout.TitleGround.IsEmpty());
}

} // namespace
