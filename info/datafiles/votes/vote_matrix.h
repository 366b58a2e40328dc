#pragma once
// The votes of many items at once, read from a vote data file and written back. The loads answer how many columns they
// filled, or a code (see filecode); `rows` is the number of participants.

#include "info/datafiles/results/item_matrix.h"
#include "records/stem.h"

#include <string_view>

inline constexpr int AnyRun = -1;

// A column for each item of `items`, with its votes on one criterion. An item that was polled often shows its last run.
int loadVoteMatrix(std::string_view path, std::span<const tWSTEMPREFIX_tag> items, int criterionId, VoteMatrix& matrix,
                   int rows, int run = AnyRun);
// A column for each record; those of other runs leave theirs empty, at the end.
int loadVoteMatrix(std::string_view path, VoteMatrix& matrix, int rows, int run = AnyRun);
// The pairs of a paired-comparison criterion.
int loadVoteCompareMatrix(std::string_view path, int criterionId, VoteMatrix& matrix, int rows);
// A column for each group of a grouping question that allows several.
int loadVoteOverlapMatrix(std::string_view path, int questionId, VoteMatrix& matrix, int rows);
// The memberships in all grouping questions, a word of group bits for each participant.
int loadGrpVoteMatrix(std::string_view path, VoteMatrix& matrix, int rows);

// Puts the columns back into the records that they were loaded from.
int saveVoteMatrix(std::string_view path, std::span<const tWSTEMPREFIX_tag> items, int criterionId,
                   const VoteMatrix& matrix, int rows);
// Writes the changed columns. One that the file does not know is added, and stays marked as changed.
int saveVoteMatrix(std::string_view path, const tWQMDDATAFILEHEADER0x01_tag& fileHeader, VoteMatrix& matrix, int rows);
