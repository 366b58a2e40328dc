/*
 * Turns votes on pairs of items into a score for each item and participant: the percentage of
 * decided comparisons that the item won. PairScores does the counting, and Percent the rounding.
 * ScoresWithout uses it to take an item out of stored scores: it works them out with and without
 * the item, and Update exchanges those that match the first result for the second. Drops has to be
 * asked before Update, since a criterion may have no scores left.
 */
#include "info/datafiles/votes/pair_scores.h"

#include "info/datafiles/votes/vote_data.h"
#include "info/datafiles/votes/vote_matrix.h"

#include <algorithm>
#include <cmath>
#include <set>

tWQMDDATARECORDHEADER0x01_tag ListVoteHeader(int itemId, int criterionId, int kind)
{
    tWQMDDATARECORDHEADER0x01_tag header;
    defaultRecordHeader0x01(header);
    header.ItemId = int16_t(itemId);
    header.CriterionId = int16_t(criterionId);
    header.Kind = int16_t(kind);
    // Scores of paired comparisons are worked out from raw votes, so they are marked apart from
    // them.
    header.Variant = kind == pollkind::PairedComparison ? votevariant::Scores : votevariant::Raw;
    header.Flags = header.Run = 1;
    return header;
}

namespace {

// Rounds to the nearest whole number, halves upwards: 2 of 3 gives 403 / 6 = 67, and 1 of 8 gives
// 208 / 16 = 13. `decided` must be above 0.
int Percent(int won, int decided)
{
    return (won * 200 + decided) / (2 * decided);
}

// Gives the number of columns when the item has none.
int ColumnOf(const VoteMatrix& scores, int itemId)
{
    const auto& headers = scores.GetColHeaders();
    return int(std::ranges::find_if(headers, [=](const auto& one) { return one.ItemId == itemId; }) - headers.begin());
}

} // namespace

VoteMatrix PairScores(const VoteMatrix& pairs, std::span<const int> items, int criterionId)
{
    constexpr int16_t ForFirst = 1, ForSecond = 2;
    const int count = int(items.size());
    VoteMatrix scores;
    // One item has nothing to be compared with. The empty matrix tells this to Drops, by its lack
    // of columns.
    if (count < 2 || scores.CreateMatrix(pairs.Rows(), count) <= 0)
        return {};
    std::vector<std::vector<int>> decided(size_t(count), std::vector<int>(size_t(pairs.Rows()))); // by item and row
    std::vector<std::vector<int>> won = decided;
    // An id that is not among the items gives `count`, which is how pairs with an item that was
    // left out are skipped.
    auto placeOf = [&](int id) { return int(std::ranges::find(items, id) - items.begin()); };

    std::set<std::pair<int, int>> counted;
    for (int pair = pairs.Cols() - 1; pair >= 0; --pair) { // of one that is stored twice, the later
        const int first = placeOf(pairs.GetColHeaders()[size_t(pair)].ItemId);
        const int second = placeOf(pairs.GetColHeaders()[size_t(pair)].SecondId);
        // The smaller place goes first in the set, so A against B and B against A are the same
        // pair. The insertion stands last, so that a pair that is skipped anyway is not noted.
        if (first == count || second == count || first == second || !counted.insert(std::minmax(first, second)).second)
            continue;
        const std::span<const int16_t> votes = pairs.Column(pair);
        for (size_t row = 0; row < votes.size(); ++row) {
            // A row without a choice counts for neither item. Who prefers A to B and A to C but
            // skips B against C gives A 2 of 2, and B and C 0 of 1 each.
            if (votes[row] != ForFirst && votes[row] != ForSecond)
                continue;
            ++decided[size_t(first)][row];
            ++decided[size_t(second)][row];
            ++won[size_t(votes[row] == ForFirst ? first : second)][row];
        }
    }

    for (int item = 0; item < count; ++item) {
        // Without a decided pair there is nothing to divide by, and the cell stays as CreateMatrix
        // made it.
        for (int row = 0; row < scores.Rows(); ++row)
            if (const int all = decided[size_t(item)][size_t(row)])
                scores.At(row, item) = int16_t(Percent(won[size_t(item)][size_t(row)], all));
        scores.GetColHeaders()[size_t(item)] =
            ListVoteHeader(items[size_t(item)], criterionId, pollkind::PairedComparison);
        scores.SetChanged(item);
    }
    return scores;
}

// Tries each number of decided pairs up to items - 1, as participants may skip some. Three items
// give 0, 50 and 100; four add 33 and 67. The set sorts the scores and drops repeated ones.
std::vector<int> PossibleScores(int items)
{
    std::set<int> scores;
    for (int decided = 1; decided < items; ++decided)
        for (int won = 0; won <= decided; ++won)
            scores.insert(Percent(won, decided));
    return {scores.begin(), scores.end()};
}

// Looks for a share won / pairs that gives this whole score, from the largest number of pairs
// down. With 4 items, 67 is found as 2 of 3 by rounding: ceil(1.995) = 2, and 200 < 202.5. The
// score 66 fails that test but passes the one for cutting off, 200 < 201; both give 66.67. A score
// that no share fits comes back unchanged.
double ExactScore(int score, int items)
{
    for (int pairs = items - 1; pairs > 0 && score > 0; --pairs) // that somebody voted on; most vote on all
        for (const double lowest : {score - 0.5, double(score)}) // rounded, or cut off
            if (const double won = std::ceil(lowest * pairs / 100); won * 100 < (lowest + 1) * pairs)
                return 100 * won / pairs;
    return score;
}

ScoresWithout::ScoresWithout(std::string_view path, int itemId)
{
    const auto leaves = [=](const auto& header) {
        return header.ItemId == itemId && header.Variant == votevariant::Scores;
    };
    std::string roster;
    VoteMatrix votes;
    // The matrix is loaded only if the item has scores at all. Otherwise Comparisons stays empty,
    // so Drops says no and Update changes nothing.
    if (CountRecords<VoteDataFile>(path, leaves) > 0 && loadVoteMatrix(path, votes, getVoteRoster(path, roster)) > 0)
        *this = ScoresWithout(votes, leaves);
}

ScoresWithout::ScoresWithout(const VoteMatrix& votes,
                             const std::function<bool(const tWQMDDATARECORDHEADER0x01_tag&)>& leaves)
{
    std::map<int, std::pair<std::vector<int>, std::vector<int>>> compared; // all items, and those that stay
    for (const auto& header : votes.GetColHeaders())
        if (header.Variant == votevariant::Scores) {
            auto& [all, staying] = compared[header.CriterionId];
            all.push_back(header.ItemId);
            if (!leaves(header))
                staying.push_back(header.ItemId);
        }
    for (const auto& [criterion, items] : compared) {
        // A copy for each criterion, because KeepColumns removes the columns of the others.
        VoteMatrix pairs = votes;
        pairs.KeepColumns(
            [=](const auto& header) { return header.CriterionId == criterion && header.Variant == votevariant::Raw; });
        // Without raw comparisons the scores cannot be worked out again, and without a leaving
        // item they need not be. Such a criterion gets no entry and keeps its scores.
        if (items.first.size() > items.second.size() && pairs.Cols() > 0)
            Comparisons[criterion] = {PairScores(pairs, items.first, criterion),
                                      PairScores(pairs, items.second, criterion)};
    }
}

// True for all scores of a criterion in which fewer than two items stay: if one of two leaves, the
// other loses its scores too.
bool ScoresWithout::Drops(const tWQMDDATARECORDHEADER0x01_tag& header) const
{
    const auto found = Comparisons.find(header.CriterionId);
    return header.Variant == votevariant::Scores && found != Comparisons.end() && found->second.After.Cols() == 0;
}

// The item must be one that stays, as `after` has no column for the others, and the rows must
// stand in the order of the votes that the object was made from.
void ScoresWithout::Update(const tWQMDDATARECORDHEADER0x01_tag& header, std::span<int16_t> scores) const
{
    const auto found = Comparisons.find(header.CriterionId);
    if (header.Variant != votevariant::Scores || found == Comparisons.end())
        return;
    const auto& [before, after] = found->second;
    const int old = ColumnOf(before, header.ItemId), now = ColumnOf(after, header.ItemId);
    for (int row = 0; row < int(scores.size()); ++row) {
        const int16_t score = scores[size_t(row)], made = before.At(row, old);
        // Stored scores may be rounded or cut off, so for 2 of 3 both 67 and 66 are recognised. A
        // score that matches neither did not come from these comparisons and is kept.
        if (score == made || score == int(ExactScore(made, before.Cols())))
            scores[size_t(row)] = after.At(row, now);
    }
}
