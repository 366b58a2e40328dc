#include "core/grid/axis.h"

#include <gtest/gtest.h>

// Columns 35 wide with their line, behind a header that ends at 38.
static Axis Columns(int count, int client, int size = 34)
{
    Axis axis(35);
    for (int i = 0; i < count; i++)
        axis.Insert(i, {.Size = size, .Id = i});
    axis.Layout(client);
    return axis;
}

TEST(Axis, LaysOutWhatFitsBehindTheHeader)
{
    Axis axis = Columns(10, 38 + 3 * 35 + 1);
    EXPECT_EQ(axis.Start(), 38);
    EXPECT_EQ(axis[0].Position, 38);
    EXPECT_EQ(axis[3].Position, 38 + 3 * 35);
    EXPECT_EQ(axis.LastVisible(), 3);
    EXPECT_FALSE(axis[4].LaidOut);

    axis.ScrollTo(5);
    axis.Layout(38 + 3 * 35 + 1);
    EXPECT_FALSE(axis[0].LaidOut);
    EXPECT_EQ(axis[5].Position, 38);
    EXPECT_EQ(axis.LastVisible(), 8);
}

TEST(Axis, FreezesWhatFitsAndMovesTheFreezeLineAlong)
{
    Axis axis = Columns(10, 200);
    EXPECT_TRUE(axis.Freeze(1));
    axis.Layout(200);
    EXPECT_EQ(axis.Start(), 36); // a plain line behind the header now
    EXPECT_EQ(axis.ScrollStart(), 36 + 35 + 37);
    EXPECT_EQ(axis.First(), 2);
    EXPECT_FALSE(axis.Freeze(1));

    // Frozen columns stay in sight, those scrolled away behind them take no room.
    EXPECT_TRUE(axis.ScrollTo(6));
    axis.Layout(200);
    EXPECT_TRUE(axis[1].LaidOut);
    EXPECT_FALSE(axis[5].LaidOut);
    EXPECT_EQ(axis[6].Position, axis.ScrollStart());

    // Scrolled or not, no more is frozen than the window holds.
    EXPECT_TRUE(axis.Freeze(8));
    EXPECT_EQ(axis.Frozen(), 3);
    EXPECT_TRUE(axis.Freeze(Axis::Header));
    axis.Layout(39);
    EXPECT_FALSE(axis.Freeze(0));
}

TEST(Axis, ScrollsAsFarAsTheLastItemNeeds)
{
    struct
    {
        int count, client, size;
        GridScrollInfo info;
    } cases[] = {
        {0, 200, 34, {0, 0, 0}},          {3, 38 + 3 * 35, 34, {0, 0, 0}}, {3, 38 + 3 * 35 - 1, 34, {0, 1, 0}},
        {10, 38 + 3 * 35, 34, {0, 7, 0}}, {1, 100, 500, {0, 0, 0}}, // one item alone is never scrolled away
        {3, 100, 500, {0, 2, 0}},
    };
    for (auto& c : cases)
        EXPECT_EQ(Columns(c.count, c.client, c.size).ScrollInfo(), c.info) << c.count << " in " << c.client;

    Axis axis = Columns(10, 38 + 3 * 35);
    EXPECT_FALSE(axis.ScrollTo(8));
    EXPECT_FALSE(axis.ScrollTo(0));
    EXPECT_TRUE(axis.ScrollTo(7));
    axis.Layout(1000); // all would fit: the way back stays open
    EXPECT_EQ(axis.ScrollInfo(), (GridScrollInfo{0, 7, 7}));
    EXPECT_TRUE(axis.ScrollTo(0));
}

TEST(Axis, BringsAnItemWhollyIntoSight)
{
    Axis axis = Columns(20, 38 + 3 * 35 + 10);
    EXPECT_EQ(axis.FirstThatShows(2), 0);
    EXPECT_EQ(axis.FirstThatShows(3), 1); // only its edge is seen
    EXPECT_EQ(axis.FirstThatShows(19), 17);
    axis.ScrollTo(17);
    EXPECT_EQ(axis.FirstThatShows(4), 4);
    axis[4].Size = 1000;
    EXPECT_EQ(axis.FirstThatShows(4), 4);
    axis.ScrollTo(0);
    EXPECT_EQ(axis.FirstThatShows(4), 4);
}

TEST(Axis, PagesThroughWhatTheWindowHolds)
{
    Axis rows(18);
    for (int i = 0; i < 40; i++)
        rows.Insert(i, {.Size = 18});
    rows.Layout(200);
    EXPECT_EQ(rows.PageForward(0), 8);
    EXPECT_EQ(rows.PageForward(35), 39);
    EXPECT_EQ(rows.PageBack(20), 12);
    EXPECT_EQ(rows.PageBack(3), 0);

    rows.Freeze(1);
    rows.Layout(200);
    EXPECT_EQ(rows.PageBack(5), 2); // not into the frozen rows
    rows[10].Size = 500;
    EXPECT_EQ(rows.PageForward(10), 10);
}

TEST(Axis, FindsWhatLiesAtAPlace)
{
    Axis axis = Columns(3, 300); // cells at 38..72, 73..107, 108..142
    EXPECT_EQ(axis.ItemAt(38), 0);
    EXPECT_EQ(axis.ItemAt(73), 1);
    EXPECT_EQ(axis.ItemAt(20), Axis::Nowhere);
    EXPECT_EQ(axis.ItemAt(200), Axis::Nowhere);

    struct
    {
        int place, index;
        bool border;
    } cases[] = {
        {10, Axis::Header, false},
        {33, Axis::Header, true},
        {37, Axis::Header, true},
        {38, 0, false},
        {70, 0, true},
        {74, 0, true},
        {75, 1, false},
        {144, 2, true},
        {145, Axis::Nowhere, false},
    };
    for (auto& c : cases) {
        EXPECT_EQ(axis.HeaderAt(c.place).Index, c.index) << c.place;
        EXPECT_EQ(axis.HeaderAt(c.place).Border, c.border) << c.place;
    }
}

TEST(Axis, DropsTheFreezeLineAtTheNearestBorder)
{
    Axis axis = Columns(3, 300);
    struct
    {
        int place, frozen;
    } cases[] = {
        {5, Axis::Header}, {40, Axis::Header}, {70, 0}, {80, 0}, {105, 1}, {110, 1}, {140, 1}, {200, Axis::Nowhere},
    };
    for (auto& c : cases)
        EXPECT_EQ(axis.FreezeAt(c.place), c.frozen) << c.place;
}

TEST(Axis, MovesItemsAndKeepsTheFreezeLineInPlace)
{
    Axis axis = Columns(4, 400);
    axis.Freeze(1);
    auto ids = [&] {
        std::vector<int> all;
        for (int i = 0; i < axis.Count(); i++)
            all.push_back(axis[i].Id);
        return all;
    };
    EXPECT_EQ(axis.Move(0, 3), GridResult::Done);
    EXPECT_EQ(ids(), (std::vector{1, 2, 3, 0}));
    EXPECT_EQ(axis.Move(3, 0), GridResult::Done);
    EXPECT_EQ(ids(), (std::vector{0, 1, 2, 3}));
    EXPECT_EQ(axis.Move(2, 2), GridResult::SamePlace);
    EXPECT_EQ(axis.Move(0, 4), GridResult::OutOfRange);
    EXPECT_EQ(axis[1].Separator, 3);
    EXPECT_EQ(axis[0].Separator, 1);

    EXPECT_EQ(axis.Delete(4), GridResult::OutOfRange);
    EXPECT_EQ(axis.Delete(1), GridResult::Done);
    EXPECT_EQ(axis.Frozen(), Axis::Header);
    EXPECT_EQ(axis.First(), 0);
}
