#pragma once
// What a paired comparison gives each item: of its pairs, the percentage that a participant decided for it.

#include "info/datafiles/results/item_matrix.h"

// From a column for each stored pair to one for each of `items`, headed as its record of scores and marked as changed.
// Who voted on none of an item's pairs has no score. Pairs with other items do not count, and each pair only once.
VoteMatrix PairScores(const VoteMatrix& pairs, std::span<const int> items, int criterionId);

// Of an item's votes on a criterion; for a paired comparison, of its scores.
tWQMDDATARECORDHEADER0x01_tag ListVoteHeader(int itemId, int criterionId, int kind);
