#include "app/polling/graph/graph_engine.h"

#include "info/pollscreens/graphs/graph_def.h"

#include <gmock/gmock.h>

#include <functional>

using testing::ElementsAre;

namespace {

// 23 items whose averages rise with their place, and fall with it in all other lists; the even ones are in subset 1.
class Engine : public GraphEngine
{
public:
    using GraphEngine::SetList;
    using GraphEngine::Slice;
    int Items = 23;

    bool LoadData() override
    {
        if (!GetList(GraphList::Primary).empty())
            return true;
        SetList(GraphList::Primary, ValuesRising(1));
        SetList(GraphList::Compare, ValuesRising(-1));
        return true;
    }
    bool BuildCumulative() override
    {
        SetList(GraphList::Cumulative, ValuesRising(-1));
        return true;
    }

    Values ValuesRising(int by) const
    {
        Values values(Items);
        for (int16_t place = 0; place < Items; ++place)
            values[place] = {.Ordinal = place,
                             .Order = place,
                             .SelectionMask = place % 2 == 0,
                             .Averages = {float(by * place)},
                             .Spreads = {float(place % 5)}};
        return values;
    }

    std::vector<int> Page() const
    {
        std::vector<int> places;
        for (const tWGRAPHVALUES_tag& value : GetPageValues())
            places.push_back(value.Ordinal);
        return places;
    }
};

} // namespace

TEST(GraphEngine, MovesByPagesAndByItemsWhileThePageStaysFull)
{
    Engine engine;
    ASSERT_TRUE(engine.Reset());
    EXPECT_EQ(engine.GetPageCount(), 3);
    EXPECT_FALSE(engine.GoPrevious() || engine.GoPreviousPage());
    int steps = 0;
    while (engine.GoNext())
        ++steps;
    EXPECT_EQ(steps, 13);
    EXPECT_EQ(engine.Page().back(), 22);
    EXPECT_TRUE(engine.GoNextPage());
    EXPECT_THAT(engine.Page(), ElementsAre(20, 21, 22));
    EXPECT_FALSE(engine.GoNextPage() || engine.GoNext());

    engine.SetSegmentMode(true);
    EXPECT_TRUE(engine.GoNext());
    EXPECT_EQ(engine.GetCurrentItem(), 21);
    EXPECT_THAT(engine.Page(), ElementsAre(20, 21, 22));
}

TEST(GraphEngine, KeepsToItsSubsetAndItsItemWhenItSorts)
{
    Engine engine;
    engine.SetSubset(1);
    EXPECT_FALSE(engine.GoToItem(3));
    ASSERT_TRUE(engine.GoToItem(2));
    EXPECT_EQ(engine.GetPageCount(), 2);
    engine.SetSegmentMode(true);
    engine.SortLists(SortOrder::Descending);
    EXPECT_EQ(engine.GetCurrentItem(), 2);
    EXPECT_THAT(engine.Page(), ElementsAre(2, 0));
    engine.SetSegmentMode(false);

    engine.SetDisplayType(displaytype::Spread);
    engine.SetItemsPerPage(3);
    engine.GoFirst();
    EXPECT_THAT(engine.Page(), ElementsAre(4, 14, 8));

    engine.SetSubset(2);
    EXPECT_FALSE(engine.GoFirst() || engine.IsCurrentInSubset());
    EXPECT_THAT(engine.Page(), ElementsAre());
}

TEST(GraphEngine, FindsItsPlaceAgainAfterAReload)
{
    Engine engine;
    engine.Items = 300;
    engine.SortLists(SortOrder::Descending);
    engine.SetDisplayType(displaytype::Distribution);
    ASSERT_TRUE(engine.GoToItem(280));
    engine.PushState();
    engine.SetDisplayType(displaytype::Averages);
    engine.Unload();
    engine.Items = 290;
    ASSERT_TRUE(engine.PopState());
    EXPECT_EQ(engine.GetDisplayType(), displaytype::Distribution);
    EXPECT_TRUE(engine.GoNext());
    EXPECT_EQ(engine.GetCurrentItem(), 279);
    EXPECT_FALSE(engine.PopState());
}

TEST(GraphEngine, ProtectsASubgroupOfTwoAndNoEmptyOne)
{
    Engine engine;
    EXPECT_EQ(engine.GetSliceState(), SliceState::Refuse);
    engine.Slice = {.Id = 1, .Keys = {1, 3}, .Members = {0, 3, 2, 0}};
    for (auto [mode, state] : {std::pair{0, SliceState::Show}, {1, SliceState::Ask}, {2, SliceState::Refuse}}) {
        engine.Slice.Rules.ThresholdMode = mode;
        EXPECT_EQ(engine.GetSliceChoiceState(0), SliceState::Show);
        EXPECT_EQ(engine.GetSliceChoiceState(1), SliceState::Show);
        EXPECT_EQ(engine.GetSliceChoiceState(2), state);
        EXPECT_EQ(engine.GetSliceChoiceState(3), SliceState::Show);
        EXPECT_EQ(engine.GetSliceChoiceState(4), SliceState::Refuse);
        EXPECT_EQ(engine.GetSliceState(), state);
    }
}
