#include "app/list/data/pair_scores.h"

#include <algorithm>
#include <set>

tWQMDDATARECORDHEADER0x01_tag ListVoteHeader(int itemId, int criterionId, int kind)
{
    tWQMDDATARECORDHEADER0x01_tag header;
    defaultRecordHeader0x01(header);
    header.ItemId = int16_t(itemId);
    header.CriterionId = int16_t(criterionId);
    header.Kind = int16_t(kind);
    header.Variant = kind == pollkind::PairedComparison ? votevariant::Scores : votevariant::Raw;
    header.Flags = header.Run = 1;
    return header;
}

VoteMatrix PairScores(const VoteMatrix& pairs, std::span<const int> items, int criterionId)
{
    constexpr int16_t ForFirst = 1, ForSecond = 2;
    const int count = int(items.size());
    VoteMatrix scores;
    if (count < 2 || scores.CreateMatrix(pairs.Rows(), count) <= 0)
        return {};
    auto placeOf = [&](int id) { return int(std::ranges::find(items, id) - items.begin()); };

    std::set<std::pair<int, int>> counted;
    for (int pair = pairs.Cols() - 1; pair >= 0; --pair) { // of one that is stored twice, the later
        const int first = placeOf(pairs.GetColHeaders()[size_t(pair)].ItemId);
        const int second = placeOf(pairs.GetColHeaders()[size_t(pair)].SecondId);
        if (first == count || second == count || first == second || !counted.insert(std::minmax(first, second)).second)
            continue;
        const std::span<const int16_t> votes = pairs.Column(pair);
        const std::span<int16_t> ofFirst = scores.Column(first), ofSecond = scores.Column(second);
        for (size_t row = 0; row < votes.size(); ++row) {
            if (votes[row] != ForFirst && votes[row] != ForSecond)
                continue;
            ofFirst[row] = int16_t(std::max<int>(ofFirst[row], 0) + (votes[row] == ForFirst));
            ofSecond[row] = int16_t(std::max<int>(ofSecond[row], 0) + (votes[row] == ForSecond));
        }
    }

    for (int item = 0; item < count; ++item) {
        for (int16_t& score : scores.Column(item))
            if (score > 0)
                score = int16_t(score * 100 / (count - 1));
        scores.GetColHeaders()[size_t(item)] =
            ListVoteHeader(items[size_t(item)], criterionId, pollkind::PairedComparison);
        scores.SetChanged(item);
    }
    return scores;
}
