#pragma once

// The bases of a tool's access to the votes and statistics of its current data set. Removing what is not there is true.

#include "info/workspace/documents/polling_doc.h"
#include "records/votes.h"

#include <span>

struct tCONSPARSRVY_tag;

class BseVote
{
public:
    explicit BseVote(PollingDoc& document) : Doc(document) {}
    virtual ~BseVote() = default;

    bool HasVoteData();
    bool GetVoteCount(int& count); // of records
    bool RemoveVoteData();
    bool SurveyExercises(std::span<tCONSPARSRVY_tag> participants); // marks who voted
    virtual bool MergeVotes(const VoteMatrix& matrix, int subMeeting, std::span<const tCONSPARMAP_tag> map)
    {
        return false;
    }

protected:
    PollingDoc& Doc;
    tWQMDDATAFILEHEADER0x01_tag FileHeader;
};

class BseDisplay
{
public:
    explicit BseDisplay(PollingDoc& document) : Doc(document) {}
    virtual ~BseDisplay() = default;

    bool HasDisplayData();
    bool GetDisplayCount(int& count);
    bool RemoveDspData();

protected:
    PollingDoc& Doc;
    tWQMDDISPLAYFILEHEADER0x01_tag FileHeader;
};
