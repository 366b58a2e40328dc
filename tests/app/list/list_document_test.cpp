#include "app/list/data/lst_export.h"
#include "core/util/meeting/subsets.h"
#include "platform/host/files/files.h"
#include "tests/app/list/rated_list.h"

using testing::Contains, testing::ElementsAre, testing::HasSubstr;

using ListDocument = ThreeIdeas;

TEST_F(ListDocument, ItemsKeepTheirOrderOnDisk)
{
    tWSTEM0x01_tag item;
    ASSERT_TRUE(Doc->LoadStemRecord(-1, item));
    item.Text = "Library";
    item.Order = Doc->GetStems()[1].Order;
    ASSERT_TRUE(Doc->SaveStemRecord(item, Side::Before));
    ASSERT_TRUE(Doc->DeleteStemRecord(Items[2]));
    EXPECT_THAT(Texts(Doc->GetStems()), ElementsAre("Canteen", "Library", "Bicycles"));

    Stop();
    Start();
    Doc = Open<ListSetDocument>(Folder + "IDEAS.WLM", runmode::Hidden);
    EXPECT_THAT(Texts(Doc->GetStems()), ElementsAre("Canteen", "Library", "Bicycles"));
    EXPECT_EQ(Criterion(Ease).Weight, 3);
}

TEST_F(ListDocument, ActiveItemsAreAddedToAnotherList)
{
    auto* other = Open<ListSetDocument>(MakeSet("BEST.WLM"), runmode::Hidden);
    AddItem(*other, "Its own");
    ListSetDocument::Items items = Doc->GetStems();
    items[1].Active = 0;
    items[0].Subsets = getSubsetMask(1); // of this list
    ASSERT_TRUE(Doc->SaveStemsToList(other->DocPath(), items));
    EXPECT_EQ(other->GetStems()[1].Subsets, 0u);
    EXPECT_THAT(Texts(other->GetStems()), ElementsAre("Its own", "Canteen", "Roof \"garden\""));
}

TEST_F(ListDocument, ErasingLeavesTheOtherVotes)
{
    ASSERT_TRUE(Doc->EraseStemData(Items[0]));
    ASSERT_TRUE(Doc->EraseCritData(Ease));
    EXPECT_THAT(Doc->Votes.RatedItems(), ElementsAre(std::pair(Items[1], Value), std::pair(Items[2], Value)));
    std::vector<int> withStatistics;
    Doc->Display.GetDspCritArray(withStatistics);
    EXPECT_THAT(withStatistics, ElementsAre(Value));
}

TEST_F(ListDocument, PairsGiveScores)
{
    const int pairs = AddPairs();
    EXPECT_THAT(VotesOn(0, pairs), ElementsAre(100, 0, NoVote));
    EXPECT_THAT(VotesOn(1, pairs), ElementsAre(50, 50, NoVote));
    EXPECT_THAT(VotesOn(2, pairs), ElementsAre(0, 100, NoVote));
}

TEST_F(ListDocument, PairsPolledAgainCountOnce)
{
    const int pairs = AddPairs();
    Compare(0, 1, pairs, {1, 1, 1});
    Compare(0, 2, pairs, {1, 1, 2}); // the other way round
    ASSERT_TRUE(Doc->ComputeCritDisplay(pairs));
    EXPECT_THAT(VotesOn(0, pairs), ElementsAre(100, 100, 50));
    tWGRAPHSTATS0x01_tag statistics;
    ASSERT_TRUE(Doc->LoadStats(Items[0], pairs, 1, statistics));
    EXPECT_NEAR(statistics.Average[0], 83.33, 0.01);
}

TEST_F(ListDocument, PairsThatSomebodyDidNotVoteOnTakeNothingFromTheirItems)
{
    const int pairs = AddCriterion("Liking", pollkind::PairedComparison);
    Compare(0, 1, pairs, {1, 1, 2});
    Compare(0, 2, pairs, {1, NoVote, 1});
    Compare(1, 2, pairs, {NoVote, NoVote, 1});
    ASSERT_TRUE(Doc->ComputeCritDisplay(pairs));
    EXPECT_THAT(VotesOn(0, pairs), ElementsAre(100, 100, 50));
    EXPECT_THAT(VotesOn(1, pairs), ElementsAre(0, 0, 100));
    EXPECT_THAT(VotesOn(2, pairs), ElementsAre(0, NoVote, 0));
}

TEST_F(ListDocument, AnItemLeftOutLosesItsScoreUntilItIsTaggedAgain)
{
    const int pairs = AddPairs();
    ListSetDocument::Items items = Doc->GetStems();
    items[0].Active = 0;
    ASSERT_TRUE(Doc->SaveStemPlaces(items));
    ASSERT_TRUE(Doc->ComputeCritDisplay(pairs));
    EXPECT_THAT(VotesOn(1, pairs), ElementsAre(100, 0, NoVote));
    EXPECT_FALSE(Doc->Votes.RatedItems().contains({Items[0], pairs}));
    items[0].Active = 1;
    ASSERT_TRUE(Doc->SaveStemPlaces(items) && Doc->ComputeDisplayData());
    EXPECT_THAT(VotesOn(0, pairs), ElementsAre(100, 0, NoVote));
}

TEST_F(ListDocument, ADeletedItemTakesItsPairsFromTheScoresOfTheOthers)
{
    const int pairs = AddPairs();
    const auto remove = [&](size_t item) {
        TouchedVotes votes = Doc->VotesOnItem(Items[item]);
        EXPECT_TRUE(Doc->ChangeWithout(votes, [&] { return Doc->DeleteStemRecord(Items[item]); }));
    };
    PutScores(1, pairs, {50, 50, 70}); // that of the third person was entered by hand

    remove(0);
    EXPECT_THAT(VotesOn(1, pairs), ElementsAre(100, 0, 70));
    EXPECT_THAT(VotesOn(2, pairs), ElementsAre(0, 100, NoVote));
    tWGRAPHSTATS0x01_tag statistics;
    ASSERT_TRUE(Doc->LoadStats(Items[2], pairs, 1, statistics));
    EXPECT_EQ(statistics.Average[0], 50);

    remove(1);
    EXPECT_THAT(Doc->Votes.RatedItems(), ElementsAre(std::pair(Items[2], Value))); // alone, it is compared with nothing
    EXPECT_FALSE(Doc->VotesOnItem(Items[1]).Any());
}

// Scores are stored as whole percents.
TEST_F(ListDocument, AveragesOfScoresAreExact)
{
    Items.push_back(AddItem(*Doc, "Library"));
    const int pairs = AddCriterion("Liking", pollkind::PairedComparison);
    for (size_t first = 0; first < Items.size(); ++first)
        for (size_t second = first + 1; second < Items.size(); ++second)
            Compare(first, second, pairs, {1, 1, 2});
    ASSERT_TRUE(Doc->ComputeCritDisplay(pairs));
    EXPECT_THAT(VotesOn(1, pairs), ElementsAre(67, 67, 33));

    const auto expectExact = [&] {
        GraphRecordContainer shown, printed;
        ASSERT_TRUE(Doc->GetAllDisplays(shown) && Doc->BuildGraphRecords(printed));
        for (const GraphRecordContainer& records : {shown, printed}) {
            const GraphRecord* liked = records.Find(int16_t(Items[1]), int16_t(pairs), 1, -1);
            ASSERT_TRUE(liked);
            EXPECT_NEAR(liked->Statistics.Average[0], 500 / 9., 0.001);
        }
    };
    expectExact();
    std::vector<tWGRAPHVALUES_tag> ofLast(1);
    ofLast[0].ItemId = int16_t(Items[1]);
    ASSERT_TRUE(Doc->Display.LoadParticipantValues(ofLast, 2, pairs));
    EXPECT_NEAR(ofLast[0].Averages[0], 100 / 3., 0.001);

    // Earlier releases cut them off.
    PutScores(1, pairs, {66, 66, 33});
    expectExact();
    TouchedVotes votes = Doc->VotesOnItem(Items[3]);
    ASSERT_TRUE(Doc->ChangeWithout(votes, [&] { return Doc->DeleteStemRecord(Items[3]); }));
    EXPECT_THAT(VotesOn(1, pairs), ElementsAre(50, 50, 50));
}

TEST_F(ListDocument, ExportHoldsATableForEachCriterion)
{
    AddPairs();
    AddItem(*Doc, "Added later");
    ExpectBox("was exported");
    ASSERT_TRUE(ExportList(*Doc, "OUT", {.ItemTexts = true, .CriterionHeadings = true}));
    std::string text;
    host::ReadWholeFile(Folder + "OUT.CSV", text);
    std::erase(text, '\r');
    EXPECT_THAT(text, HasSubstr("Votes\n3,4\nP,,A,B,C\n1,,1,5,4\n2,,2,5,-1\n3,,3,5,2\n\nEase\n"));
    EXPECT_THAT(text, HasSubstr("Votes\n3,4\nP,,A,B\n1,,4,1\n")); // the third item was not rated
    EXPECT_THAT(text, HasSubstr("Votes\n3,4\nP,,A,B,C,D\n1,,100,50,0,-1\n2,,0,50,100,-1\n3,,-1,-1,-1,-1\n"));
    EXPECT_THAT(text, HasSubstr("\n1,\"\",\"<10\"\n2,\"\",\"10s\"\n3,"));
    EXPECT_THAT(text, HasSubstr("\n10,\"\",\"90s\"\n11,\"\",\"100\"\n"));
    EXPECT_THAT(text, HasSubstr(R"("C - Roof ""garden""")"));
}

TEST_F(ListDocument, ExportOfVotersHoldsWhoeverRatedAnyItem)
{
    for (int criterion : {Value, Ease})
        Rate(0, criterion, {1, NoVote, 1});
    ExpectBox("was exported");
    ASSERT_TRUE(ExportList(*Doc, "OUT", {.VotersOnly = true}));
    std::string text;
    host::ReadWholeFile(Folder + "OUT.CSV", text);
    EXPECT_THAT(text, HasSubstr("1,,1,5,4\r\n2,,-1,5,-1\r\n3,,1,5,2\r\n"));
}

TEST_F(ListDocument, BehavioursAreListed)
{
    std::vector<std::string> lines;
    ASSERT_TRUE(Doc->GetBehaviorListing(lines));
    EXPECT_THAT(lines, Contains("Pause\tAt the end"));
    EXPECT_THAT(lines, Contains("Measure of variability\tDiversity"));
}
