/*
 * Checks when votes cast on one list of items and criteria may be read against another list.
 * ListOf builds the two lists, and each case describes a vote header and names the text that the
 * other list lacks, if it lacks one.
 */
#include "info/workspace/files/item_meanings.h"

#include "records/poll_kind.h"
#include "records/votes.h"

#include <gmock/gmock.h>

namespace {

struct Criterion
{
    const char *Name, *Labels;
};

// Items and criteria are numbered from 1.
ItemMeanings ListOf(const std::vector<const char*>& texts, const std::vector<Criterion>& scales)
{
    std::vector<tWSTEM0x01_tag> items;
    for (const char* text : texts) {
        // The id is taken after the entry is added, so the first one gets 1.
        items.emplace_back().Text = text;
        items.back().Id = int16_t(items.size());
    }
    std::vector<ChoicePrompt> criteria;
    for (const auto& [name, labels] : scales) {
        ChoicePrompt& criterion = criteria.emplace_back();
        criterion.Id = int16_t(criteria.size());
        criterion.Name = name;
        criterion.KeyLabels = labels;
        criterion.HighestKey = criterion.LabelCount = 2;
    }
    ItemMeanings meanings;
    meanings.Take(items, criteria);
    return meanings;
}

} // namespace

TEST(ItemMeanings, AgreeWhereNumberTextAndKeysAreTheSame)
{
    const ItemMeanings own =
        ListOf({"Canteen", "Bicycles", "Parking"}, {{"Cost", "Low\\par High"}, {"Use", "No\\par Yes"}});
    // Differs from the first list in two places: the text of item 2, and the order of the key
    // labels of criterion 2, where key 1 now means Yes instead of No.
    const ItemMeanings master =
        ListOf({"Canteen", "New bicycles", "Parking"}, {{"Cost", "Low\\par High"}, {"Use", "Yes\\par No"}});
    const struct
    {
        // A Second of -1 means that the vote is on one item only. Case {1, 3, 1} compares Canteen
        // with Parking, equal in both lists, and agrees; {1, 2, 1} fails on its second item and
        // reports "Bicycles", the wording of the asking list.
        int Item, Second, Criterion;
        const char* Lacking; // null: they agree
    } cases[] = {
        {1, -1, 1, nullptr}, {2, -1, 1, "Bicycles"}, {1, -1, 2, "Use"}, {1, 3, 1, nullptr}, {1, 2, 1, "Bicycles"}};
    for (const auto& [item, second, criterion, lacking] : cases) {
        SCOPED_TRACE(std::to_string(item) + " and " + std::to_string(second) + " by " + std::to_string(criterion));
        PollRecordHeader votes{.ItemId = int16_t(item), .SecondId = int16_t(second), .CriterionId = int16_t(criterion)};
        votes.Kind = second > 0 ? pollkind::PairedComparison : pollkind::LabelChoices;
        votes.Variant = votevariant::Raw;
        EXPECT_EQ(own.Agrees(master, votes), !lacking);
        if (lacking) {
            EXPECT_EQ(own.LackingIn(master, votes), lacking);
        }
    }
}
