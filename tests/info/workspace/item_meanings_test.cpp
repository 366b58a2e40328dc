#include "info/workspace/files/item_meanings.h"

#include "records/votes.h"

#include <gtest/gtest.h>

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
