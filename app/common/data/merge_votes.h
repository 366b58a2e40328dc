#pragma once
// Consolidation: the votes of one sub-meeting go into the rows that its participants have in the common roster.

#include "info/datafiles/results/item_matrix.h"
#include "records/roster.h"

#include <functional>
#include <span>

// Takes each column of `from` that `wanted` accepts. A column that `to` lacks is added; an empty `to` gets `rows` rows.
// Rows that either matrix does not have are passed over. Answers how many columns are marked as changed by this.
int MergeVoteColumns(VoteMatrix& to, int rows, const VoteMatrix& from, int subMeeting,
                     std::span<const tCONSPARMAP_tag> map,
                     const std::function<bool(const tWQMDDATARECORDHEADER0x01_tag&)>& wanted);
