#pragma once
// The votes of a document's current data set. Faults are told unless a function says otherwise.

#include "info/datafiles/results/item_matrix.h"
#include "info/datafiles/votes/result_file.h"
#include "info/workspace/documents/vote_bases.h"

#include <functional>

class VoteStore : public BseVote
{
public:
    using BseVote::BseVote;
    using Header = tWQMDDATARECORDHEADER0x01_tag;

    std::vector<Header> LoadHeaders();        // of all records, as they are stored; none without votes. Tells nothing
    bool GetRunCount(int itemId, int& count); // false, and 0, without a file. Tells nothing

    // With `which` above 0 the record that the header names, else the one at place -which. One vote for each
    // participant.
    bool LoadVotes(Header& header, std::vector<int16_t>& votes, int which = ById);
    bool SaveVotes(const Header& header, std::span<const int16_t> votes, SaveAs as);
    bool EraseVotes(int itemId); // true also when there are none

    bool LoadMatrix(VoteMatrix& matrix, bool report, int run = -1); // a column for each record
    bool SaveMatrix(VoteMatrix& matrix);                            // its changed columns
    // Takes the columns that `wanted` accepts into the rows that the map gives this sub-meeting's participants.
    bool MergeColumns(const VoteMatrix& from, int subMeeting, std::span<const tCONSPARMAP_tag> map,
                      const std::function<bool(const Header&)>& wanted);

protected:
    const tWQMDDATAFILEHEADER0x01_tag& NewFileHeader(); // names the designated roster and group set
};
