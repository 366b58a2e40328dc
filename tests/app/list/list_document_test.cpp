/*
 * Works on the list document without its window: items in order, votes, the scores worked out from
 * pairs, and the export. The fixture's document has three items rated by three people, and the
 * tests check both what the document returns and, after reopening or exporting, what reached the
 * disk. Scores do not follow the votes by themselves, so ComputeCritDisplay comes between a new
 * comparison and the reading of its scores.
 */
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
    // The new item takes the order number of the second and asks for the place before it, so it
    // comes between Canteen and Bicycles.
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
    // Subsets belong to one list, so the bit set above is cleared in the copy. Number 1 is the
    // first item added, after the one already there.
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
    // A score is the share of an item's pairs that a person decided for it. The first person chose
    // A in both of its pairs, 100, and the second in neither, 0; the third has not voted.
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
    // If the former votes still counted, the second person would have 2 of 4 for A and so 50, not
    // 100.
    EXPECT_THAT(VotesOn(0, pairs), ElementsAre(100, 100, 50));
    tWGRAPHSTATS0x01_tag statistics;
    ASSERT_TRUE(Doc->LoadStats(Items[0], pairs, 1, statistics));
    EXPECT_NEAR(statistics.Average[0], 83.33, 0.01);
}

TEST_F(ListDocument, ScoresAreWholePercentsOfAllPairsOfAnItem)
{
    Items.push_back(AddItem(*Doc, "Library"));
    const int pairs = AddCriterion("Liking", pollkind::PairedComparison);
    for (size_t first = 0; first < Items.size(); ++first)
        for (size_t second = first + 1; second < Items.size(); ++second)
            Compare(first, second, pairs, {1, 2, int16_t(first == 0 && second == 1 ? 1 : int(NoVote))});
    ASSERT_TRUE(Doc->ComputeCritDisplay(pairs));
    // Each of four items is in three pairs, and unanswered ones count too: the third person's
    // single vote for A gives 1 of 3. Fractions are cut, so 2 of 3 is 66.
    EXPECT_THAT(VotesOn(0, pairs), ElementsAre(100, 0, 33));
    EXPECT_THAT(VotesOn(1, pairs), ElementsAre(66, 33, 0));
    EXPECT_THAT(VotesOn(2, pairs), ElementsAre(33, 66, NoVote));
    tWGRAPHSTATS0x01_tag statistics;
    ASSERT_TRUE(Doc->LoadStats(Items[1], pairs, 1, statistics));
    EXPECT_FLOAT_EQ(statistics.Average[0], 33);
}

TEST_F(ListDocument, ADeletedItemTakesItsVotesAlongAndLeavesTheScoresOfTheOthers)
{
    const int pairs = AddPairs();
    TouchedVotes votes = Doc->VotesOnItem(Items[0]);
    ASSERT_TRUE(Doc->ChangeWithout(votes, [&] { return Doc->DeleteStemRecord(Items[0]); }));
    EXPECT_FALSE(Doc->VotesOnItem(Items[0]).Any());
    tWGRAPHSTATS0x01_tag statistics;
    ASSERT_TRUE(Doc->LoadStats(Items[1], pairs, 1, statistics));
    EXPECT_EQ(statistics.Average[0], 50);
    // The scores still include the pair with the deleted item until they are computed anew. Then
    // the pair with C alone counts, and 1 of 1 is 100.
    EXPECT_THAT(VotesOn(1, pairs), ElementsAre(50, 50, NoVote));
    ASSERT_TRUE(Doc->ComputeCritDisplay(pairs)); // polled again
    EXPECT_THAT(VotesOn(1, pairs), ElementsAre(100, 0, NoVote));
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
    // The item added later is in no pair but has its column here, whereas the tables of ratings
    // leave out items without votes.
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
    // The second person passed the first item but rated the second, so the row stays, with -1 for
    // what is missing.
    EXPECT_THAT(text, HasSubstr("1,,1,5,4\r\n2,,-1,5,-1\r\n3,,1,5,2\r\n"));
}

TEST_F(ListDocument, BehavioursAreListed)
{
    std::vector<std::string> lines;
    ASSERT_TRUE(Doc->GetBehaviorListing(lines));
    ASSERT_EQ(lines.size(), 49u);
    EXPECT_EQ(lines[6], "Graph at the end\tNO");
    EXPECT_THAT(lines, Contains("Pause\tAt the end"));
    EXPECT_THAT(lines, Contains("Measure of variability\tDiversity"));
}
