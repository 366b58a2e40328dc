// A list from its first screen to its graphs.

#include "app/list/views/end_segment_view.h"
#include "app/list/views/lst_graph_view.h"
#include "app/list/views/lst_polling_view.h"
#include "app/list/views/lst_text_graph.h"
#include "core/app/view_frame.h"
#include "info/datafiles/results/display_data.h"
#include "info/datafiles/tools/stems.h"
#include "platform/window/frames/frame.h"
#include "tests/support/poll_fixture.h"

using testing::ElementsAre;

namespace {

// ByItem and BySubset are bits of SequenceOrder and may be joined. AfterCriterion and AfterItem
// serve as a PauseRule, AfterSubset as a bit of GraphRuleFlags.
constexpr int ByItem = 1, BySubset = 2, AfterCriterion = 1, AfterItem = 2, AfterSubset = 4;

// Three items, and two participants.
class ListPoll : public PollFixture
{
protected:
    // Items get the numbers 1 to 3, which Course and Pairs write as A to C. With no pauses and no
    // graphs set, a poll runs through unless a test changes the rules.
    void SetUp() override
    {
        PollFixture::SetUp();
        Seat(2);
        List = Open<ListSetDocument>(MakeSet("IDEAS.WLM"));
        for (const char* text : {"Apples", "Bread", "Cheese"}) {
            tWSTEM0x01_tag item;
            defaultStem0x01(item, -1);
            // An order of -1 puts the item behind those already there.
            item.Order = -1;
            item.Text = text;
            ASSERT_TRUE(List->SaveStemRecord(item));
        }
        List->Behaviors.PauseRule = pauserule::Never;
        List->Behaviors.GraphRuleFlags = 0;
    }

    void AddCriterion(const char* name, int16_t method, int16_t abstainMode = 0)
    {
        tWCHOICE0x04_tag criterion;
        tWPROMPT0x01_tag prompt;
        defaultChoice0x04(criterion, prompt, -1);
        criterion.Name = name;
        criterion.Order = -1;
        criterion.Kind = method;
        criterion.AbstainMode = abstainMode;
        // A pair is answered with 1 for its first item or 2 for its second; the other methods run
        // up to 5.
        criterion.HighestKey = criterion.LabelCount = method == pollkind::PairedComparison ? 2 : 5;
        criterion.KeyLabels =
            method == pollkind::MaximumKey ? "Rate it from @l@ to @h@" : "One\\par Two\\par Three\\par Four\\par Five";
        ASSERT_TRUE(List->SaveCritRecord(criterion, prompt));
    }

    // Needs a ToolView as the active view. An empty order polls the whole list, and Settle lets
    // the first screen come up before any votes are given.
    void Begin(const PollOrder& order = {})
    {
        ActiveView<ToolView>()->Route().StartPolling(order);
        Settle();
    }
    // Each screen goes on by itself when both have voted.
    void Votes(std::initializer_list<const char*> screens)
    {
        for (const char* keys : screens) {
            ASSERT_TRUE(IsVoting()) << keys;
            Vote(keys);
        }
    }

    // Each screen as item and criterion, with "|" where the poll pauses and "G" where its graph shows.
    std::string Course(int item = -1, int criterion = -1)
    {
        // Asks the sequence itself, without views or votes, so a whole course can be compared as
        // one string.
        LstPollSelectionMgr sequence(*List, List->Behaviors);
        item < 0 && criterion < 0 ? sequence.RequestSeries() : sequence.RequestVote(item, criterion);
        std::string course;
        while (const VoteScreen* screen = sequence.NextRunScreen()) {
            PollEvent event;
            // Tells what follows the screen just fetched, so it belongs between two calls of
            // NextRunScreen, with a fresh event each time.
            sequence.CheckEvents(event, {});
            // Pairs have no single item and show as "*". Item 2 on criterion 3 gives "B3"; one
            // digit is enough for up to nine criteria.
            course += {screen->ItemId < 0 ? '*' : char('A' + screen->ItemId - 1), char('0' + screen->CriterionId)};
            course += std::string(event.EndSegment ? "|" : "") + (event.ShowGraph ? "G " : " ");
        }
        return course;
    }

    // Each pair that was voted on with its votes, as "BC12": the first chose B, the second C.
    std::vector<std::string> Pairs() const
    {
        std::vector<std::string> pairs;
        VoteDataFile file;
        // Without a data file the result is empty, the same as when no pair was stored.
        if (file.OpenExisting(List->GetDataPath()) == filecode::Done)
            file.ForEach([&](int, const auto& header, const auto& row) {
                // Ratings have no second item and are passed over, so criteria of both kinds can
                // share the file.
                if (header.SecondId <= 0)
                    return;
                std::string& pair = pairs.emplace_back();
                pair = {char('A' + header.ItemId - 1), char('A' + header.SecondId - 1)};
                // As wide as the file, so someone who did not vote still has a place: a 1 and a
                // gap become "1-".
                std::vector<int16_t> votes(size_t(file.Width()));
                row.CopyTo(votes);
                for (int16_t vote : votes)
                    pair += vote == NoVote ? "-" : std::to_string(vote);
            });
        return pairs;
    }

    std::vector<float> Averages(int criterion) const
    {
        std::vector<tWGRAPHVALUES_tag> values;
        loadDspAvgs(List->GetDisplayPath(), criterion, values, SpreadMeasure::Diversity);
        // Sorting by item makes index 0 Apples, 1 Bread and 2 Cheese, however the display file is
        // ordered. A criterion without a result gives an empty list.
        std::ranges::sort(values, {}, &tWGRAPHVALUES_tag::ItemId);
        std::vector<float> averages;
        for (const tWGRAPHVALUES_tag& value : values)
            averages.push_back(value.Averages[0]);
        return averages;
    }

    // Three screens for Taste are followed by three for Price. Returns null when the view that
    // comes up is not an LstGraphView, so callers that use the pointer check it first.
    LstGraphView* RateOnTwoCriteria()
    {
        AddCriterion("Taste", pollkind::LabelChoices);
        AddCriterion("Price", pollkind::MaximumKey);
        Begin();
        Votes({"12", "55", "33", "44", "11", "23"});
        Command(cmd::ShowGraph);
        return ActiveView<LstGraphView>();
    }

    ListSetDocument* List = nullptr;
};

} // namespace

TEST_F(ListPoll, GoesInTheOrderAndPausesAsItsBehavioursSay)
{
    AddCriterion("Taste", pollkind::LabelChoices);
    AddCriterion("Better", pollkind::PairedComparison);
    AddCriterion("Price", pollkind::MaximumKey);
    struct Case
    {
        int Order, Pause, Graphs;
        const char* Course;
    };
    // Pairs take one screen for all items, so by item they come once, after A1, and are not
    // repeated for B and C. They also make a segment of their own: the pause after an item falls
    // on both sides of "*2". Graph flag 8 waits for the end, while 2 shows a graph after each
    // criterion but the last.
    for (const Case& one : {Case{0, AfterCriterion, 8, "A1 B1 C1| *2| A3 B3 C3|G "},
                            {0, pauserule::AtTheEnd, 2, "A1 B1 C1G *2G A3 B3 C3| "},
                            {ByItem, AfterItem, 0, "A1| *2| A3| B1 B3| C1 C3| "},
                            {ByItem, pauserule::Never, 3, "A1G *2G A3G B1G B3G C1G C3 "}}) {
        List->Behaviors.SequenceOrder = int16_t(one.Order);
        List->Behaviors.PauseRule = int16_t(one.Pause);
        List->Behaviors.GraphRuleFlags = int16_t(one.Graphs);
        EXPECT_EQ(Course(), one.Course);
    }
    List->Behaviors.SequenceOrder = List->Behaviors.GraphRuleFlags = 0;
    // A request for one criterion or one item narrows the series. The pairs stay in the course of
    // item 2, which takes part in them, but not in that of criterion 3.
    EXPECT_EQ(Course(-1, 3), "A3 B3 C3 ");
    EXPECT_EQ(Course(2), "B1 *2 B3 ");
    EXPECT_EQ(Course(2, 3), "B3 ");
}

TEST_F(ListPoll, SubsetBySubsetComparesAllItemsOnce)
{
    AddCriterion("Taste", pollkind::LabelChoices);
    AddCriterion("Better", pollkind::PairedComparison);
    AddCriterion("Price", pollkind::MaximumKey);
    // Subsets are bits: 1 is the subset numbered 0, with Apples and Cheese, and 2 is the one
    // numbered 1, with Bread.
    for (const auto& [id, subset] : {std::pair(1, 1u), {2, 2u}, {3, 1u}}) {
        tWSTEM0x01_tag item;
        ASSERT_TRUE(List->LoadStemRecord(id, item));
        item.Subsets = subset;
        ASSERT_TRUE(List->SaveStemRecord(item));
    }
    tWSUBSET0x02_tag& subsets = List->InitSubsets();
    subsets.Count = 2;
    subsets.Subsets[0] = {.Number = 0, .Active = 1};
    subsets.Subsets[1] = {.Number = 1, .Active = 1};
    List->Behaviors.GraphRuleFlags = AfterSubset;
    List->Behaviors.SequenceOrder = BySubset;
    // Both subsets run through the ratings, but the pairs come once, in the first of them, and
    // still compare Bread with the others.
    EXPECT_EQ(Course(), "A1 C1G *2G A3 C3G B1 B3 ");
    List->Behaviors.SequenceOrder = BySubset | ByItem;
    EXPECT_EQ(Course(), "A1G *2G A3 C1 C3G B1 B3 ");
    tWSTEM0x01_tag everywhere;
    ASSERT_TRUE(List->LoadStemRecord(1, everywhere));
    // Both bits are set, so the item belongs to both subsets; asked for by itself it must still
    // give one screen and not two.
    everywhere.Subsets = 3;
    ASSERT_TRUE(List->SaveStemRecord(everywhere));
    EXPECT_EQ(Course(1, 3), "A3 "); // alone it is in no series
}

TEST_F(ListPoll, OfPairsThatWasStoppedGoesOnAndGivesOneResult)
{
    AddCriterion("Better", pollkind::PairedComparison);
    Begin();
    person::Look(*ActiveView(), "list-pair");
    Votes({"22", "22"});
    EndSeries();
    EXPECT_EQ(Stored(List->GetDataPath()).size(), 2u);

    // The pairs are BC, CA and AB. The last one is stored on the way out.
    List->Behaviors.PollDataRunMode = int(DataExists::Replace);
    // This answer counts even though the list is set to replace: the two stored pairs stay, and
    // the poll goes on with AB.
    person::Answer(control::Ok); // keeps them
    Begin({.Request = pollrequest::Criterion, .CriterionId = 1});
    // One vote of two does not move the screen on, so the poll is still on AB when it is ended,
    // and the box asks about that vote.
    Votes({"1"});
    ExpectBox("keep the votes", control::Yes);
    Command(cmd::EndPoll);
    EXPECT_THAT(Pairs(), ElementsAre("BC22", "CA22", "AB1-"));
    const std::vector<float> scores = Averages(1);
    ASSERT_EQ(scores.size(), 3u);
    // Apples won both its pairs with the first participant, 100, and one of two with the second,
    // 50, which makes 75. Cheese won one of two with both.
    EXPECT_EQ(scores[0], 75); // the second participant has voted on one of its pairs
    EXPECT_EQ(scores[2], 50);

    // Now that it is done, it is replaced as a whole.
    Begin({.Request = pollrequest::Criterion, .CriterionId = 1});
    // The old votes are still there when the new poll starts; they go as new ones come in.
    EXPECT_EQ(Pairs().size(), 3u);
    Votes({"11", "22", "11"});
    EXPECT_THAT(Pairs(), ElementsAre("BC11", "CA22", "AB11"));
}

TEST_F(ListPoll, OfPairsThatWasStoppedBeginsAnewWhenItIsReplaced)
{
    AddCriterion("Better", pollkind::PairedComparison);
    Begin();
    Votes({"22", "22"});
    EndSeries();
    // Unlike an answer that keeps the stored pairs, this one makes the poll start again at BC and
    // take three screens instead of one.
    ChooseToReplace();
    Begin({.Request = pollrequest::Criterion, .CriterionId = 1});
    // Starting anew does not delete by itself: until somebody votes, both old pairs are kept.
    EXPECT_EQ(Pairs().size(), 2u);
    Votes({"11", "21", "11"});
    EXPECT_THAT(Pairs(), ElementsAre("BC11", "CA21", "AB11"));
}

TEST_F(ListPoll, OfPairsWaitsWithItsResultForOneThatWasLeftOut)
{
    AddCriterion("Better", pollkind::PairedComparison);
    Begin();
    Votes({"11"});
    // These boxes come in this order while CA is on the screen. CA is left unstored, no graph can
    // be shown, and the poll moves on to AB.
    ExpectBox("store it all the same", control::No);
    ExpectBox("show the graph", control::Yes);
    ExpectBox("no graph to show yet");
    Command(cmd::ShowGraph);
    Votes({"11"});
    EXPECT_THAT(Pairs(), ElementsAre("BC11", "AB11"));
    // Two of three pairs are no result yet, so there are no averages, not partial ones.
    EXPECT_THAT(Averages(1), testing::IsEmpty());

    person::Answer(control::Ok); // only what is missing
    Begin();
    Votes({"22"});
    // With CA added, Apples has won both its pairs, Bread one of two and Cheese none.
    EXPECT_THAT(Averages(1), ElementsAre(100, 50, 0));
}

TEST_F(ListPoll, OfPairsIsReplacedOnlyWhenThatIsAgreedAndSomebodyVotes)
{
    AddCriterion("Taste", pollkind::LabelChoices);
    AddCriterion("Better", pollkind::PairedComparison);
    Begin();
    Votes({"12", "55", "33", "11", "22", "12"});
    tWSTEM0x01_tag item;
    defaultStem0x01(item, -1);
    item.Order = -1;
    // The fourth item comes after the votes, so it lacks a rating and its pairs with the other
    // three.
    item.Text = "Dates";
    ASSERT_TRUE(List->SaveStemRecord(item));
    const std::vector<std::string> before = Pairs();

    person::Answer(control::Ok); // only what is missing
    Begin();
    ExpectBox("drop the votes", control::Yes);
    Command(cmd::NextScreen);
    // No leaves the poll where it stands, without voting, so the same command can ask again; Yes
    // opens the voting.
    for (uint32_t answer : {control::No, control::Yes}) {
        ExpectBox("replace", answer);
        Command(cmd::Advance);
        EXPECT_EQ(IsVoting(), answer == control::Yes);
    }
    while (ActiveView<PollingView>()) // nobody votes
        Command(cmd::Advance);
    EXPECT_EQ(Pairs(), before);
    // Three averages and not four: the old result stands as well, without the new item.
    EXPECT_EQ(Averages(2).size(), 3u);
}

TEST_F(ListPoll, OfPairsKeepsThoseThatAPersonWalksAwayFrom)
{
    AddCriterion("Taste", pollkind::LabelChoices);
    AddCriterion("Better", pollkind::PairedComparison);
    for (uint32_t away : {cmd::PreviousScreen, cmd::NextScreen}) {
        Begin({.Request = pollrequest::Criterion, .CriterionId = 2});
        Votes({"12", "21"});
        ExpectBox("drop the votes", control::Yes);
        // Walking away drops the votes of the pair on the screen. BC and CA stay, and AB ends up
        // stored with two gaps.
        Command(away);
        while (ActiveView<PollingView>()) // nobody votes any more
            Command(cmd::Advance);
        EXPECT_THAT(Pairs(), ElementsAre("BC12", "CA21", "AB--"));
        // Clears the criterion so that the second way out starts from the same empty state.
        ASSERT_TRUE(List->EraseCritVotes(2));
    }
}

TEST_F(ListPoll, OfPairsComesToItsResultWhenTheMissingOnesAreNoLongerCompared)
{
    AddCriterion("Better", pollkind::PairedComparison);
    Begin();
    Votes({"12"});
    EndSeries();
    auto items = List->GetStems();
    // Without Apples, BC is the one pair left to compare, and it has been voted on.
    items[0].Active = 0;
    List->SaveStemPlaces(items);
    Begin({.Request = pollrequest::Criterion, .CriterionId = 1});
    // There is nothing to ask, yet the poll must still work out the result: one vote each for
    // Bread and Cheese, 50 and 50.
    EXPECT_FALSE(IsVoting());
    EXPECT_THAT(Pairs(), ElementsAre("BC12"));
    EXPECT_THAT(Averages(1), ElementsAre(50, 50));
}

TEST_F(ListPoll, ThatIsReplacedKeepsItsRoster)
{
    AddCriterion("Better", pollkind::PairedComparison);
    Begin();
    Votes({"11", "22", "11"});
    // Another roster, of another size, turns up between the two polls. The votes still belong to
    // ROOM.WPM, so two keys go on completing a screen.
    MakeRoster("OTHER", 5);
    ASSERT_TRUE(List->LoadDataSet(0, false));
    List->Behaviors.PollDataRunMode = int(DataExists::Replace);
    Begin({.Request = pollrequest::Criterion, .CriterionId = 1});
    Votes({"22", "11", "22"});
    EXPECT_THAT(Pairs(), ElementsAre("BC22", "CA11", "AB22"));
    EXPECT_EQ(List->GetVoteRoster(), "ROOM.WPM");
}

TEST_F(ListPoll, OfPairsTakesNoScoreFromWhoeverAbstains)
{
    constexpr int16_t byTen = 1;
    AddCriterion("Better", pollkind::PairedComparison, byTen);
    Begin();
    // The second participant presses 0 throughout and is left out of the averages. The first chose
    // Cheese, Apples and Apples: two wins of two, none, and one of two.
    Votes({"20", "20", "10"}); // BC, CA and AB
    EXPECT_THAT(Averages(1), ElementsAre(100, 0, 50));
}

TEST_F(ListPoll, PassesOverPairsOfOneItemAndSaysSo)
{
    AddCriterion("Better", pollkind::PairedComparison);
    AddCriterion("Taste", pollkind::LabelChoices);
    auto items = List->GetStems();
    // Cheese alone is left, which makes no pair. The poll says so and begins at the next criterion
    // instead of stopping.
    items[0].Active = items[1].Active = 0;
    List->SaveStemPlaces(items);
    ExpectBox("two tagged items");
    Begin();
    EXPECT_EQ(List->PollCriterion, 2);
    EXPECT_EQ(List->PollItem, 3);
}

TEST_F(ListPoll, PausesAtTheEndOfASegmentAndGoesOnAfterItsGraph)
{
    AddCriterion("Taste", pollkind::LabelChoices);
    AddCriterion("Price", pollkind::MaximumKey);
    List->Behaviors.PauseRule = AfterCriterion;
    Begin();
    Votes({"12", "55", "33"});
    ASSERT_TRUE(ActiveView<EndSegmentVw>());
    person::Look(*ActiveView(), "list-end-segment");
    Command(cmd::ShowGraph);
    ASSERT_TRUE(ActiveView<LstGraphView>());
    // Leaving the graph takes the poll on to Price and not back to the pause before it.
    Command(cmd::Advance);
    person::Look(*ActiveView(), "list-maximum-key");
    Votes({"44", "11", "23"});
    ASSERT_TRUE(ActiveView<EndSegmentVw>());
    Command(cmd::Advance);
    EXPECT_TRUE(ActiveView<ToolView>()->IsNamesView());
    // The pause and graph views must be gone by now, with the names view alone remaining.
    EXPECT_EQ(List->Views().size(), 1u);
    // 1 and 2 make 1.5 for Apples, 5 and 5 make 5, 3 and 3 make 3.
    EXPECT_THAT(Averages(1), ElementsAre(1.5, 5, 3));
    EXPECT_THAT(Averages(2), ElementsAre(4, 1, 2.5));
}

TEST_F(ListPoll, OfOneItemGoesOnBehindItsPauses)
{
    AddCriterion("Taste", pollkind::LabelChoices);
    AddCriterion("Price", pollkind::MaximumKey);
    List->Behaviors.PauseRule = pauserule::EachScreen;
    // Neither order names a criterion, so both take their item through Taste and Price with a
    // pause behind each screen. Two items on two criteria leave four records.
    for (const auto& [request, item] : {std::pair(pollrequest::ItemOnCriterion, 2), {pollrequest::Criterion, 3}}) {
        Begin({.Request = request, .ItemId = item});
        for (const char* keys : {"12", "34"}) {
            Votes({keys});
            ASSERT_TRUE(ActiveView<EndSegmentVw>());
            Command(cmd::Advance);
        }
        EXPECT_TRUE(ActiveView<ToolView>()->IsNamesView());
    }
    EXPECT_EQ(Stored(List->GetDataPath()).size(), 4u);
}

TEST_F(ListPoll, AgainFromTheGraphReplacesUnasked)
{
    LstGraphView* graph = RateOnTwoCriteria();
    ASSERT_TRUE(graph);
    Command(cmd::ShowPrimaryList);
    const int criterion = graph->Engine().GetCurrentCriterion();
    Command(cmd::LstAverages);
    // The averages show several items at once, so there is no single one to poll again, and the
    // command answers with a box.
    ExpectBox("distribution of one item");
    Command(cmd::PollAgain);
    Vote("bb");
    ExpectBox("again", control::Yes);
    Command(cmd::PollAgain);
    Votes({"24"});
    // Bread now has 2 and 4, an average of 3. The count stays at six because the new record took
    // the place of the old one.
    EXPECT_EQ(Averages(criterion)[1], 3);
    EXPECT_EQ(Stored(List->GetDataPath()).size(), 6u);
}

TEST_F(ListPoll, GraphsShowTwoCriteriaAndTrimTheList)
{
    LstGraphView* graph = RateOnTwoCriteria();
    ASSERT_TRUE(graph);
    Command(cmd::LstAverages);
    ASSERT_TRUE(Command(cmd::ShowBothLists));
    // std::get throws unless two criteria are plotted, so this also checks the kind of graph. An
    // anchor is refused here, since it needs a single list.
    EXPECT_EQ(std::get<DualPlotDef>(graph->CurrentGraph()).ItemPoints().size(), 3u);
    EXPECT_FALSE(Command(cmd::SetAnchor));
    person::Look(*graph, "list-plot");

    person::InNextDialog([](TDialog& box) {
        person::Choose(box, 4556, "Taste");
        person::Look(box, "list-criteria");
        person::Press(box, control::Ok);
    });
    Command(cmd::ChooseGraphCriteria);
    for (uint32_t command :
         {cmd::ShowPrimaryList, cmd::SortDescending, cmd::GraphFirst, cmd::SetAnchor, cmd::GraphNext})
        EXPECT_TRUE(Command(command)) << command;
    person::Look(*graph, "list-anchor");
    ExpectBox("trim", control::Yes);
    person::Answer(control::Ok);
    Command(cmd::TrimToAnchor);
    const auto items = List->GetStems();
    // By Taste, from the top, the order is Bread 5, Cheese 3 and Apples 1.5, so trimming untags
    // Apples. By Price it would be Bread that comes last. The anchor is gone once it has been
    // used.
    EXPECT_TRUE(!items[0].Active && items[1].Active && items[2].Active);
    EXPECT_EQ(graph->Engine().GetAnchorItem(), -1);
}

TEST_F(ListPoll, GraphIsFollowedByItsTextForm)
{
    // Has to be set before the poll, since these decide which view the first graph opens in. The
    // helper then returns null, which does not matter here.
    List->Behaviors.AvgOrder = valuemode::TextList;
    List->Behaviors.DspFirstGraph = 0;
    List->Behaviors.DspFirstGraphKind = displaytype::Averages;
    RateOnTwoCriteria();
    ASSERT_TRUE(ActiveView<LvwListTextGraph>());
    Command(cmd::LstDistribution);
    EXPECT_TRUE(ActiveView<LstGraphView>());
    Command(cmd::LstSpread);
    EXPECT_TRUE(ActiveView<LvwListTextGraph>());
    Command(cmd::Advance);
    EXPECT_EQ(List->Views().size(), 1u);
}

TEST_F(ListPoll, ClosingAllInASeriesAsksNoViewThatHasClosedAlready)
{
    List->Behaviors.AvgOrder = valuemode::TextList;
    List->Behaviors.DspFirstGraph = 0;
    List->Behaviors.DspFirstGraphKind = displaytype::Averages;
    AddCriterion("Taste", pollkind::LabelChoices);
    Begin();
    Votes({"12"});
    // One key leaves the second screen unfinished, so the poll is still running when the graph is
    // asked for.
    Vote("3");
    person::Answer(control::Yes);
    Command(cmd::ShowGraph);
    ASSERT_TRUE(ActiveView<LvwListTextGraph>());
    person::Answer(control::Yes); // the series ends
    // One answer too many, on purpose: a view that had closed already but was still asked would
    // use it up. That it is left over shows a single question was put.
    person::Answer(control::No);
    Command(cmd::CloseChildren);
    Settle();
    EXPECT_TRUE(person::IsAnswerLeft());
    EXPECT_TRUE(App->MDIClient->MdiChildren().empty());
}
