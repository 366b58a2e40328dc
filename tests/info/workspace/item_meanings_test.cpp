#include "info/workspace/files/item_meanings.h"

#include "records/votes.h"

#include <gmock/gmock.h>

namespace {

ItemMeanings ListOf(const std::vector<std::pair<int, std::string>>& texts)
{
    std::vector<tWSTEM0x01_tag> items;
    for (const auto& [id, text] : texts) {
        items.emplace_back().Id = int16_t(id);
        items.back().Text = text;
    }
    ItemMeanings meanings;
    meanings.Take(items, {});
    return meanings;
}

} // namespace

TEST(ItemMeanings, FindAnItemThatStandsElsewhereUnlessItMayBeAnother)
{
    const ItemMeanings master = ListOf({{1, "Canteen"}, {2, "New bicycles!"}, {3, "Parking"}, {4, "Parking"}});
    const ItemMeanings own = ListOf(
        {{1, "Canteen"}, {2, "Old bicycles"}, {4, "Parking"}, {5, "New bicycles"}, {6, "canteen"}, {7, "Parking"}});
    const struct
    {
        int Item, Second, ItemThere, SecondThere; // 0: none
    } pairs[] = {{1, 4, 1, 4}, {5, 1, 2, 1}, {1, 5, 1, 2}, {1, 2, 0, 0}, {1, 7, 0, 0}, {6, 4, 0, 0}, {1, 9, 0, 0}};
    for (const auto& [item, second, itemThere, secondThere] : pairs) {
        SCOPED_TRACE(std::to_string(item) + " and " + std::to_string(second));
        PollRecordHeader votes{.ItemId = int16_t(item), .SecondId = int16_t(second), .CriterionId = -1};
        votes.Kind = pollkind::PairedComparison;
        votes.Variant = votevariant::Raw;
        EXPECT_EQ(own.Agrees(master, votes), item == itemThere && second == secondThere);
        EXPECT_EQ(own.Find(master, votes), itemThere > 0);
        EXPECT_EQ(int(votes.ItemId), itemThere ? itemThere : item);
        EXPECT_EQ(int(votes.SecondId), secondThere ? secondThere : second);
    }
}

TEST(ItemMeanings, FindACriterionByItsNameOrByTheWordsOfItsScreen)
{
    struct Criterion
    {
        int Id;
        const char *Name, *Prompt;
        int There = 0; // 0: none
    };
    const auto listOf = [](const std::vector<Criterion>& all, int kind) {
        std::vector<ChoicePrompt> criteria;
        for (const Criterion& one : all) {
            ChoicePrompt& criterion = criteria.emplace_back();
            criterion.Id = int16_t(one.Id);
            criterion.Name = one.Name;
            criterion.Prompt.Text = one.Prompt;
            criterion.Kind = int16_t(kind);
            criterion.KeyLabels = "Low\\par Medium\\par High";
            criterion.HighestKey = criterion.LabelCount = 3;
        }
        tWSTEM0x01_tag item;
        item.Id = 1;
        ItemMeanings meanings;
        meanings.Take({&item, 1}, criteria);
        return meanings;
    };
    const std::vector<Criterion> own = {{1, "Cost", "", 2},         {2, "Benefit", "", 1}, {3, "Urgency", ""},
                                        {4, "Qualtiy", "", 4},      {5, "fun!", "", 3},    {6, "", "How dear?", 7},
                                        {8, "", "How safe is it?"}, {9, "", "", 9}};
    for (int kind : {pollkind::LabelChoices, pollkind::PairedComparison, pollkind::MaximumKey}) {
        const ItemMeanings ours = listOf(own, kind), master = listOf({{1, "Benefit", ""},
                                                                      {2, "Cost", ""},
                                                                      {3, "Fun", ""},
                                                                      {4, "Quality", ""},
                                                                      {7, "", "How dear?"},
                                                                      {8, "", "How sure is it?"},
                                                                      {9, "", ""}},
                                                                     kind);
        for (const Criterion& one : own) {
            SCOPED_TRACE(std::to_string(kind) + ": " + one.Name + one.Prompt);
            PollRecordHeader votes{.ItemId = 1, .CriterionId = int16_t(one.Id), .Kind = int16_t(kind)};
            votes.Variant = votevariant::Scores;
            EXPECT_EQ(ours.Agrees(master, votes), one.There == one.Id);
            if (!one.There) {
                EXPECT_THAT(ours.LackingIn(master, votes), testing::StartsWith(*one.Name ? one.Name : one.Prompt));
            }
            EXPECT_EQ(ours.Find(master, votes), one.There > 0);
            EXPECT_EQ(int(votes.CriterionId), one.There ? one.There : one.Id);
        }
    }
}

TEST(ItemMeanings, TellQuestionsWithTheSameWordsByTheirNames)
{
    const auto setOf = [](const std::vector<std::tuple<int, std::string, std::string>>& all) {
        std::vector<tWQUESTION0x01_tag> questions;
        for (const auto& [id, name, text] : all) {
            tWQUESTION0x01_tag& question = questions.emplace_back();
            question.Id = int16_t(id);
            question.Name = name;
            question.Stem.Text = text;
        }
        ItemMeanings meanings;
        meanings.Take(questions);
        return meanings;
    };
    const ItemMeanings master =
        setOf({{1, "Motion 1", "Agreed?"}, {2, "Motion 2", "Agreed?"}, {3, "Cars", "More parking?"}});
    const ItemMeanings own =
        setOf({{1, "Motion 2", "Agreed?"}, {2, "Motion 3", "Agreed?"}, {3, "Places", "More parking?"}});
    for (const auto& [id, there] : {std::pair{1, 2}, {2, 0}, {3, 3}}) {
        PollRecordHeader votes{.ItemId = int16_t(id), .CriterionId = -1};
        EXPECT_EQ(own.Find(master, votes), there > 0) << id;
        EXPECT_EQ(int(votes.ItemId), there ? there : id);
    }
}
