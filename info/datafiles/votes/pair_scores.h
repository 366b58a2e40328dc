#pragma once
// What a paired comparison gives each item: of its pairs on which a participant voted, the share that they decided for
// it. The pairs hold the votes. The scores are made of them, and stand in for the votes of the items; they are stored
// as whole percents. Earlier releases cut these off.

#include "info/datafiles/results/item_matrix.h"

#include <functional>
#include <map>
#include <string_view>

// Of an item's votes on a criterion; for a paired comparison, of its scores.
tWQMDDATARECORDHEADER0x01_tag ListVoteHeader(int itemId, int criterionId, int kind);

// From a column for each stored pair to one for each of `items`, headed as its record of scores and marked as changed.
// Who voted on none of an item's pairs has no score. Pairs with other items do not count, and each pair only once.
VoteMatrix PairScores(const VoteMatrix& pairs, std::span<const int> items, int criterionId);

// All that so many items can get of one participant, in order.
std::vector<int> PossibleScores(int items);

// What a stored score stands for when so many items were compared: of four, 67 is two thirds, and so is 66. One that
// comes of no pairs, because somebody has corrected it, is what it says.
double ExactScore(int score, int items);

// What becomes of stored scores when items leave them: those that they were compared with lose a pair.
class ScoresWithout
{
public:
    ScoresWithout(std::string_view path, int itemId);
    ScoresWithout(const VoteMatrix& votes, const std::function<bool(const tWQMDDATARECORDHEADER0x01_tag&)>& leaves);

    // Whether this record goes, too: an item that is left alone has no score.
    bool Drops(const tWQMDDATARECORDHEADER0x01_tag& header) const;
    // Makes the scores of a record anew, but for those that somebody has corrected.
    void Update(const tWQMDDATARECORDHEADER0x01_tag& header, std::span<int16_t> scores) const;

private:
    struct Comparison
    {
        VoteMatrix Before, After; // a column for each item that stays
    };
    std::map<int, Comparison> Comparisons; // by criterion: those that lose an item
};
