#include "core/grid/tab_strip.h"

#include <gtest/gtest.h>

// Each tab is 8 * 7 + 2 * 8 = 72 wide at its lower edge, 80 with its slanted border.
static const TFont Mono{.Face = "Courier New", .Height = -12};

static TabStrip Strip(int tabs, int width)
{
    TabStrip strip;
    for (int i = 0; i < tabs; i++)
        strip.Add(-1, "Sheet  " + std::to_string(i));
    strip.Layout(width, 8, Mono);
    return strip;
}

TEST(TabStrip, FindsTheTabUnderAPoint)
{
    TabStrip strip = Strip(3, 1000);
    ASSERT_EQ(strip[0].Width, 72);
    struct
    {
        int x, tab;
    } cases[] = {{0, 0}, {83, 0}, {84, 1}, {163, 1}, {200, 2}, {244, TabStrip::None}};
    for (auto& c : cases)
        EXPECT_EQ(strip.At(c.x), c.tab) << c.x;

    // A corner of the tab before the first one in sight can be clicked.
    strip.SetFirst(1);
    EXPECT_EQ(strip.At(3), 0);
    EXPECT_EQ(strip.At(4), 1);
}

TEST(TabStrip, BringsTheSelectedTabIntoSight)
{
    TabStrip strip = Strip(10, 200);
    strip.Select(2); // half beyond the end: one step, no further
    EXPECT_EQ(strip.First(), 1);
    strip.Select(9);
    EXPECT_EQ(strip.Selected(), 9);
    EXPECT_LT(strip[9].Left, 200);
    strip.Select(0);
    EXPECT_EQ(strip.First(), 0);

    TabStrip narrow = Strip(3, 50);
    narrow.Select(1);
    EXPECT_EQ(narrow.First(), 1);
}

TEST(TabStrip, KeepsASelectionWhileTabsGo)
{
    struct
    {
        int selected, deleted, then;
    } cases[] = {{0, 0, 0}, {1, 1, 0}, {2, 0, 1}, {0, 2, 0}};
    for (auto& c : cases) {
        TabStrip strip = Strip(3, 1000);
        strip.Select(c.selected);
        EXPECT_TRUE(strip.Delete(c.deleted));
        EXPECT_EQ(strip.Selected(), c.then) << c.selected << " without " << c.deleted;
    }

    TabStrip strip = Strip(1, 1000);
    EXPECT_FALSE(strip.Delete(1));
    EXPECT_TRUE(strip.Delete(0));
    EXPECT_EQ(strip.Selected(), TabStrip::None);
    EXPECT_EQ(strip.First(), TabStrip::None);
    strip.Add(-1, "New");
    EXPECT_EQ(strip.Selected(), 0);
}
