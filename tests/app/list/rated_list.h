/*
 * Gives tests a list with votes in it without running a poll on the screen. Begin has to come
 * first, since it opens the document that the other members work on; items and criteria are then
 * added and votes stored through StoreVotes. Results are not worked out by storing votes: that
 * takes a separate call, which ThreeIdeas makes after its last rating.
 */
#pragma once

// A list that is open without a view, and whose votes are stored as a poll stores them.

#include "app/list/data/lst_document.h"
#include "app/list/data/pair_scores.h"
#include "app/polling/poll/poll_result.h"
#include "info/datafiles/tools/text_substitution.h"
#include "tests/support/program_fixture.h"

class RatedList : public ProgramFixture
{
protected:
    using Keys = std::vector<int16_t>;

    // Null until Begin has opened the list.
    ListSetDocument* Doc = nullptr;
    // Numbers of the items that Begin added, by their place. Rate, Compare and VotesOn look them
    // up here.
    std::vector<int> Items;

    void Begin(int participants, const std::vector<std::string>& items)
    {
        MakeRoster("ROOM", participants);
        Doc = Open<ListSetDocument>(MakeSet("IDEAS.WLM"), runmode::Hidden);
        // Throws instead of noting a failed check, so a test does not go on with a null Doc.
        if (!Doc || !Doc->AlignRosterToDataSet())
            throw std::runtime_error("the list did not open");
        for (const std::string& text : items)
            Items.push_back(AddItem(*Doc, text));
    }

    static int AddItem(ListSetDocument& list, const std::string& text)
    {
        tWSTEM0x01_tag item;
        // Loading number -1 gives a new item with default values. Saving then fills in its number,
        // which is returned.
        list.LoadStemRecord(-1, item);
        item.Text = text;
        item.Order = -1;
        EXPECT_TRUE(list.SaveStemRecord(item));
        return item.Id;
    }

    // A scale runs from 1 to 5.
    int AddCriterion(const std::string& name, int method = pollkind::MaximumKey, int weight = 1)
    {
        ChoicePrompt criterion = Criterion(-1);
        // Comes before the other values are set, so that the defaults do not overwrite them.
        Doc->InitCritDefaults(criterion, method);
        criterion.Name = name;
        criterion.Order = -1;
        criterion.Weight = int16_t(weight);
        criterion.LowestKey = 1;
        criterion.HighestKey = 5;
        EXPECT_TRUE(Doc->SaveCritRecord(criterion, criterion.Prompt));
        return criterion.Id;
    }

    // Returns a copy; a change to it reaches the list through SaveCritRecord.
    ChoicePrompt Criterion(int id)
    {
        ChoicePrompt criterion;
        EXPECT_TRUE(Doc->LoadCritRecord(id, criterion, criterion.Prompt));
        return criterion;
    }

    // Items are named by their place.
    void Rate(size_t item, int criterion, Keys votes)
    {
        Store(ListVoteHeader(Items[item], criterion, pollkind::MaximumKey), std::move(votes));
    }
    void Compare(size_t first, size_t second, int criterion, Keys votes)
    {
        LdcVote::Header header = ListVoteHeader(Items[first], criterion, pollkind::PairedComparison);
        // Makes the record one of a pair. A vote of 1 is for the first item and 2 for the second,
        // so swapping the items turns the votes round.
        header.SecondId = int16_t(Items[second]);
        header.Variant = votevariant::Raw;
        Store(header, std::move(votes));
    }
    Keys VotesOn(size_t item, int criterion)
    {
        Keys votes;
        // Votes are looked up by the kind of criterion too, so it is read from the criterion
        // first.
        Doc->Votes.LoadVoteRecord(Items[item], criterion, Criterion(criterion).Kind, votes);
        return votes;
    }

    static std::vector<std::string> Texts(const ListSetDocument::Items& items)
    {
        std::vector<std::string> texts;
        for (const tWSTEM0x01_tag& item : items)
            texts.push_back(labels::Plain(item.Text));
        return texts;
    }

private:
    void Store(const LdcVote::Header& header, Keys votes)
    {
        EXPECT_TRUE(StoreVotes(*Doc, header, {.Votes = std::move(votes)}));
    }
};

// Three people have rated three items for their value and their ease, which counts three times.
class ThreeIdeas : public RatedList
{
protected:
    int Value = 0, Ease = 0;

    void SetUp() override
    {
        RatedList::SetUp();
        Begin(3, {"Canteen", "Bicycles", "Roof \"garden\""});
        Value = AddCriterion("Value");
        Ease = AddCriterion("Ease", pollkind::MaximumKey, 3);
        Rate(0, Value, {1, 2, 3});
        Rate(1, Value, {5, 5, 5});
        // The third item has a gap here and no votes at all for Ease.
        Rate(2, Value, {4, NoVote, 2});
        Rate(0, Ease, {4, 4, 4});
        Rate(1, Ease, {1, 1, 1});
        // Must follow the last rating, or the results would miss it.
        Doc->ComputeDisplayData();
    }

    // The first person likes them in the order of the list, the second the other way round; the third is away.
    int AddPairs()
    {
        const int pairs = AddCriterion("Liking", pollkind::PairedComparison);
        // The first person prefers Canteen to Bicycles with 1, Canteen to the garden with 2, as
        // Canteen is second there, and Bicycles to the garden with 1. The second person's keys are
        // the opposite.
        Compare(0, 1, pairs, {1, 2, NoVote});
        Compare(2, 0, pairs, {2, 1, NoVote});
        Compare(1, 2, pairs, {1, 2, NoVote});
        // Needed because the results from SetUp were worked out before this criterion existed.
        EXPECT_TRUE(Doc->ComputeCritDisplay(pairs));
        return pairs;
    }
};
