#pragma once
// What came of one voting, and its way into the current data set of a document.

#include "info/datafiles/votes/result_file.h"

#include <vector>

class PollingDoc;
struct VoteScreen;

struct PollResult
{
    std::vector<int16_t> Votes; // by participant
    tWGRAPHSTATS0x01_tag Statistics;
    int16_t Run = 1; // 1 in a tool that cannot add any
};

tWQMDDATARECORDHEADER0x01_tag RecordHeaderOf(const VoteScreen& screen, const PollResult& result);
// False: not stored. Saying so is left to the polling view.
bool StoreVotes(PollingDoc& document, const tWQMDDATARECORDHEADER0x01_tag& header, const PollResult& result);
bool StoreVotesAndStatistics(PollingDoc& document, const tWQMDDATARECORDHEADER0x01_tag& header,
                             const PollResult& result);
