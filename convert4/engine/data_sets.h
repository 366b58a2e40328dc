#pragma once
// The votes and statistics of one data set, from those of version 4. Of each poll the first run is taken.

#include "convert4/old/zt4_file.h"
#include "records/question.h"
#include "records/votes.h"

#include <string>

// What may have been polled, in the order in which it is stored. A question has no criterion: -1.
struct Poll
{
    int16_t ItemId, CriterionId, Kind;
};

struct VoteSet
{
    tWQMDDATAFILEHEADER0x01_tag Head;
    std::vector<tWQMDDATARECORDHEADER0x01_tag> Records;
    std::vector<int16_t> Votes; // a row for each record

    void Add(const tWQMDDATARECORDHEADER0x01_tag& header, std::span<const int16_t> votes);
    std::span<const int16_t> Row(size_t index) const
    {
        return std::span(Votes).subspan(index * Head.Width, Head.Width);
    }
    bool Save(std::string_view path) const;
};

struct DisplaySet
{
    tWQMDDISPLAYFILEHEADER0x01_tag Head;
    std::vector<tWQMDDISPLAYRECORDHEADER0x01_tag> Records;
    std::vector<tWGRAPHSTATS0x01_tag> Statistics;

    void Add(const tWQMDDATARECORDHEADER0x01_tag& header, const tWGRAPHSTATS0x01_tag& statistics);
    bool Save(std::string_view path) const;
};

VoteSet CvtVotes(const ZT4VoteDataFile& old, std::span<const Poll> polls);
DisplaySet CvtDisplays(const ZT4DisplayDataFile& old, std::span<const Poll> polls);

// Of a group whose subgroups overlap: a record for each subgroup, then one with the bits of all.
VoteSet CvtGroupVotes(const ZT4GroupDataFile& old, std::span<const tWQUESTION0x01_tag> groups);
// Version 4 kept no statistics of groups, so they are counted as after a poll: first the exclusive, then the others.
DisplaySet CountGroupVotes(const VoteSet& votes, std::span<const tWQUESTION0x01_tag> groups);
