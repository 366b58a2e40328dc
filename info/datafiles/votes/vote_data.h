#pragma once
// The votes of one data set: for every poll of an item a record with one vote for each participant position. Results:
// see filecode.

#include "info/datafiles/results/graph_values.h"
#include "info/datafiles/votes/result_file.h"
#include "records/roster.h"

#include <optional>

inline int VotesInRow(const tWQMDDATAFILEHEADER0x01_tag& header)
{
    return header.Width;
}

struct VoteDataFile : ResultFile<tWQMDDATAFILEHEADER0x01_tag, tWQMDDATARECORDHEADER0x01_tag, int16_t, VotesInRow>
{
    VoteDataFile() : ResultFile("5.00-QUESTIONDATA") {}

    // Who joined the roster after the stored votes were taken gets a place among them, without a vote.
    int OpenToWrite(std::string_view path, const tWQMDDATAFILEHEADER0x01_tag& fresh, size_t places);
};

// A pair belongs to both of its items.
bool IsOfItem(const tWQMDDATARECORDHEADER0x01_tag& header, int itemId);

// Who is in no subgroup has a word of groups all the same: that is none.
bool IsAnswer(const tWQMDDATARECORDHEADER0x01_tag& header, int16_t vote);
// Logical groups are worked out for everybody, also for those who were away.
bool IsOwnAnswer(const tWQMDDATARECORDHEADER0x01_tag& header, int16_t vote);

// A screen that closed before anybody voted has left a record.
bool HasVotes(const tWQMDDATARECORDHEADER0x01_tag& header, const StoredRow<int16_t>& row);

// Whether anybody has voted there. What cannot be read may hold votes.
bool HasVoters(std::string_view path);

// Whether both name the same poll.
bool isEqual(const tWQMDDATARECORDHEADER0x01_tag& a, const tWQMDDATARECORDHEADER0x01_tag& b);

// One record: with a selector above 0 the last one that `header` names, else the one at place -selector. `votes` gets
// `count` votes.
int loadRsltData(std::string_view path, int count, tWQMDDATAFILEHEADER0x01_tag& fileHeader,
                 tWQMDDATARECORDHEADER0x01_tag& header, std::vector<int16_t>& votes, int selector);
// A file of another roster, or of a wider one, is left alone, and one that has votes keeps the names in its header.
int saveRsltData(std::string_view path, const tWQMDDATAFILEHEADER0x01_tag& fileHeader,
                 const tWQMDDATARECORDHEADER0x01_tag& header, std::span<const int16_t> votes, SaveAs as);
int saveRsltHeader(std::string_view path, const tWQMDDATAFILEHEADER0x01_tag& fileHeader);

int getRsltCount(std::string_view path);
// Paired comparisons count by their scores, whatever the variant.
int getRsltCritCount(std::string_view path, int criterionId, int variant);
int getRsltQstCount(std::string_view path, int itemId, int criterionId, int variant);

// With a variant, every record of that variant goes too. A file without records is deleted.
int eraseCritData(std::string_view path, int criterionId, std::optional<int> variant = {});
int eraseQstData(std::string_view path, int itemId, std::optional<int> variant = {});
inline int eraseStemData(std::string_view path, int itemId)
{
    return eraseQstData(path, itemId);
}

// Marks who voted on anything; clears no mark.
int checkIfParVoted(std::string_view path, std::span<tCONSPARSRVY_tag> participants);
// Puts one participant's votes on a criterion into the first average of the items' graph values; -1 where there is
// none.
int loadParAvgs(std::string_view path, int participant, int criterionId, std::span<tWGRAPHVALUES_tag> values,
                int variant);

// The roster and the group set that the votes were taken with.
int setVoteRoster(std::string_view path, std::string_view roster);
int updateVoteGroup(std::string_view path, std::string_view grouping);
inline int updateVoteRoster(std::string_view path, std::string_view roster)
{
    return setVoteRoster(path, roster);
}
int getVoteRoster(std::string_view path, std::string& roster); // answers the width of the records
std::string getVoteGroup(std::string_view path);
