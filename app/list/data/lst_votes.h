#pragma once
// The votes of a list's current data set: a record for each item on each criterion. A paired comparison has one for
// each pair, and the scores that come of them stand in for the votes of its items.

#include "app/common/data/vote_store.h"
#include "records/stem.h"

#include <set>

class LdcVote : public VoteStore
{
public:
    using VoteStore::VoteStore;

    // What has votes, or scores. These tell nothing.
    std::set<std::pair<int, int>> RatedItems(); // item and criterion
    std::set<int> PolledCriteria();
    int GetItemCritVoteCount(int itemId, int criterionId);
    int GetCritVoteCount(int criterionId);

    bool LoadVoteRecord(int itemId, int criterionId, int kind, std::vector<int16_t>& votes);
    bool EraseCritVotes(int criterionId); // true also when there are none

    // A column for each of these items. That of one without votes is empty, but headed so that it can be saved.
    bool LoadItemVoteMatrix(std::span<const tWSTEMPREFIX_tag> items, int criterionId, int kind, VoteMatrix& matrix,
                            bool report = true);
    bool LoadCompareMatrix(int criterionId, VoteMatrix& pairs);
    bool SaveScores(VoteMatrix& scores, int criterionId); // in place of all that the criterion had
};
