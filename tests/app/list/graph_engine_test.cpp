/*
 * Drives the graph engine without a view and compares the bars and points it fills in with
 * averages worked out by hand. The document of three rated items comes from the fixture, Show
 * builds an engine on it for two criteria, and Bars reads out what the engine would draw. Changes
 * to the document are made before Show, since a new engine is made there.
 */
#include "app/list/graph/lst_graph_engine.h"
#include "tests/app/list/rated_list.h"

using testing::ElementsAre, testing::Pair;

namespace {

class ListGraph : public ThreeIdeas
{
protected:
    std::optional<LstGraphEngine> Engine;

    void Show(int compare, int primary, int type = displaytype::Averages)
    {
        // A fresh engine drops the sorting, anchor and criteria of an earlier call.
        Engine.emplace(*Doc);
        ASSERT_TRUE(Engine->SetCriteria(compare, primary));
        ASSERT_TRUE(Engine->Reset());
        ASSERT_TRUE(Engine->SetDisplayType(type));
    }

    std::vector<std::pair<std::string, double>> Bars()
    {
        SingleBarDef graph;
        EXPECT_TRUE(Engine->FillItemGraph(graph, Engine->GetDisplayType()));
        std::vector<std::pair<std::string, double>> bars;
        for (const GraphBar& bar : graph.Bars)
            bars.emplace_back(bar.Label, bar.Value);
        return bars;
    }
};

} // namespace

TEST_F(ListGraph, SortedAveragesKeepTheirLetters)
{
    Show(Ease, Value);
    EXPECT_THAT(Bars(), ElementsAre(Pair("A", 2), Pair("B", 5), Pair("C", 3)));
    Engine->SortLists(SortOrder::Descending);
    Engine->GoFirst();
    EXPECT_THAT(Bars(), ElementsAre(Pair("B", 5), Pair("C", 3), Pair("A", 2)));
}

TEST_F(ListGraph, TheCriterionPolledLastComesFirst)
{
    Doc->SeqInfo.LastPolledCritId = int16_t(Ease);
    Show(criterionchoice::LastPolled, criterionchoice::LastPolled);
    EXPECT_EQ(Engine->GetPrimaryCriterion(), Ease);
    EXPECT_EQ(Engine->GetCompareCriterion(), Value);
}

TEST_F(ListGraph, LeavesOutACriterionThatWasPassedWithoutAVote)
{
    const int passed = AddCriterion("Cost");
    Rate(0, passed, {NoVote, NoVote, NoVote});
    Doc->ComputeDisplayData();
    Doc->SeqInfo.LastPolledCritId = int16_t(passed);
    // Cost was polled last but holds no vote, so Ease, the last one with votes, takes its place.
    Show(criterionchoice::LastPolled, criterionchoice::LastPolled);
    EXPECT_EQ(Engine->GetPrimaryCriterion(), Ease);
    EXPECT_EQ(Engine->GetCompareCriterion(), Value);
}

TEST_F(ListGraph, CumulativeWeighsRatingsAndLeavesPairsOut)
{
    AddPairs();
    Doc->Behaviors.WeightsInUse = 1;
    Show(Ease, Value, displaytype::Cumulative);
    // Ease weighs 3 and Value 1: A is (2 + 3 * 4) / 4 = 3.5 and B is (5 + 3 * 1) / 4 = 2. C was
    // rated for Value alone and stays 3.
    EXPECT_THAT(Bars(), ElementsAre(Pair("A", 3.5), Pair("B", 2), Pair("C", 3)));
    Doc->Behaviors.WeightsInUse = 0;
    Show(Ease, Value, displaytype::Cumulative);
    EXPECT_THAT(Bars(), ElementsAre(Pair("A", 3), Pair("B", 3), Pair("C", 3)));
}

TEST_F(ListGraph, APlotHoldsWhatBothCriteriaRated)
{
    Show(Ease, Value);
    ASSERT_TRUE(Engine->SelectList(GraphList::Both));
    DualPlotDef plot;
    ASSERT_TRUE(Engine->FillItemPlot(plot, displaytype::Averages));
    std::vector<std::map<std::string, double>> points;
    // Keyed by name, the two values compare the same whichever criterion is the first of the plot.
    // C has no rating for Ease and so no point.
    for (const PlotPoint& point : plot.ItemPoints())
        points.push_back({{plot.FirstName, point.First}, {plot.SecondName, point.Second}});
    EXPECT_THAT(points, ElementsAre(ElementsAre(Pair("Ease", 4), Pair("Value", 2)),
                                    ElementsAre(Pair("Ease", 1), Pair("Value", 5))));
}

TEST_F(ListGraph, TrimmingKeepsTheBest)
{
    Show(Ease, Value);
    Engine->SortLists(SortOrder::Descending);
    ListSetDocument::Items items = Doc->GetStems();
    EXPECT_FALSE(Engine->MarkItemsToAnchor(items));
    // 2 is the item's number in the list, C, not its rank; by rank it would be A and nothing would
    // be trimmed.
    ASSERT_TRUE(Engine->SetAnchorItem(2));
    ASSERT_TRUE(Engine->MarkItemsToAnchor(items));
    EXPECT_THAT((std::array{int(items[0].Active), int(items[1].Active), int(items[2].Active)}), ElementsAre(0, 1, 1));
}

TEST_F(ListGraph, ADeletedItemHasNoBar)
{
    Doc->DeleteStemRecord(Items[0]);
    Show(Ease, Value);
    // The remaining items move up a letter, so the former B is now A.
    EXPECT_THAT(Bars(), ElementsAre(Pair("A", 5), Pair("B", 3)));
}

TEST_F(ListGraph, OneParticipantsAnswers)
{
    Show(Ease, Value);
    ASSERT_TRUE(Engine->LoadParticipants() && Engine->LastParticipant() && Engine->LoadParticipantValues());
    ASSERT_TRUE(Engine->SetDisplayType(displaytype::Participant));
    EXPECT_THAT(Bars(), ElementsAre(Pair("A", 3), Pair("B", 5), Pair("C", 2)));
}
