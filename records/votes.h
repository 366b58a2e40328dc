#pragma once
// The votes of a poll and the statistics of its graphs, as the vote, display and group vote files keep them.

#include "records/poll_kind.h"
#include "records/text_field.h"

#include <cstdint>

inline constexpr int16_t NoVote = -1;

// What the values of a vote record are, where its kind alone does not tell.
namespace votevariant {
inline constexpr int16_t Raw = 0;
inline constexpr int16_t GroupSlices = 1; // one bit for each group
inline constexpr int16_t Scores = 2;      // what a paired comparison gave an item, 0 to 100
} // namespace votevariant

struct [[gnu::packed]] tWQMDDATAFILEHEADER0x01_tag
{
    int16_t Version = 0;
    int16_t RecordVersion = 0;
    TextField<25> Roster;   // who voted
    TextField<25> Grouping; // the group set in force
    char Spare[50] = {};
    int16_t Width = 0; // values in every record of the file
};
static_assert(sizeof(tWQMDDATAFILEHEADER0x01_tag) == 106);
static_assert(offsetof(tWQMDDATAFILEHEADER0x01_tag, Width) == 104);

struct [[gnu::packed]] tWQMDDISPLAYFILEHEADER0x01_tag
{
    int16_t Version = 0;
    int16_t RecordVersion = 0;
    TextField<25> Roster; // filled by conversions only
    char Spare[75] = {};
    int16_t GroupId = 0; // the grouping question that splits the statistics; 0 or below: none
};
static_assert(sizeof(tWQMDDISPLAYFILEHEADER0x01_tag) == 106);

// What votes or statistics belong to.
struct [[gnu::packed]] PollRecordHeader
{
    int16_t Version = 0;
    int16_t ItemId = 0;
    int16_t SecondId = 0; // the other item of a pair, or the index of an overlapping group
    int16_t CriterionId = 0;
    int16_t Kind = 0; // see pollkind
    int16_t Variant = 0;
    int16_t Flags = 0;
    int16_t Run = 0; // from 1: which poll of the item
};
struct [[gnu::packed]] tWQMDDATARECORDHEADER0x01_tag : PollRecordHeader
{
};
struct [[gnu::packed]] tWQMDDISPLAYRECORDHEADER0x01_tag : PollRecordHeader
{
};
static_assert(sizeof(tWQMDDATARECORDHEADER0x01_tag) == 16 && sizeof(tWQMDDISPLAYRECORDHEADER0x01_tag) == 16);

// The graph statistics of one item. Each field has one value for everybody, then one for each of nine groups.
struct [[gnu::packed]] tWGRAPHSTATS0x01_tag
{
    static constexpr int Groups = 10;
    static constexpr int Counters = 14;
    static constexpr int FullScores = 11; // the counter of paired-comparison scores of 100
    static constexpr int Abstentions = 13;

    int16_t Spare[2] = {};
    int16_t Kind = 0;
    int16_t Lowest = 0; // key of the scale
    int16_t Highest = 0;
    int32_t Counts[Groups][Counters] = {}; // responses by key, with the weights of the participants
    int32_t Responses[Groups] = {};
    int32_t Sum[Groups] = {};
    int32_t SumOfSquares[Groups] = {};
    float Average[Groups] = {};
    float Deviation[Groups] = {};        // sum of the squared distances from the average
    float LargestDeviation[Groups] = {}; // what that sum can be at most
    float Diversity[Groups] = {};        // the one in percent of the other
};
static_assert(sizeof(tWGRAPHSTATS0x01_tag) == 850);
static_assert(offsetof(tWGRAPHSTATS0x01_tag, Responses) == 570 && offsetof(tWGRAPHSTATS0x01_tag, Diversity) == 810);

struct [[gnu::packed]] tWGMDDATAFILEHEADER0x01_tag
{
    char Spare[54] = {};
    int16_t Width = 0;
    char More[4] = {};
};
static_assert(sizeof(tWGMDDATAFILEHEADER0x01_tag) == 60);

struct [[gnu::packed]] tWGMDDATARECORDHEADER0x01_tag
{
    int16_t Spare = 0;
    int16_t Id = 0;
    int16_t Unused = 0;
    int16_t SecondId = 0;
    char More[22] = {};
};
static_assert(sizeof(tWGMDDATARECORDHEADER0x01_tag) == 30);

inline void defaultVoteSet0x01(tWQMDDATAFILEHEADER0x01_tag& header, int width)
{
    header = {};
    header.Version = header.RecordVersion = 1;
    header.Width = static_cast<int16_t>(width);
}

inline void defaultDisplaySet0x01(tWQMDDISPLAYFILEHEADER0x01_tag& header, int groupId)
{
    header = {};
    header.Version = header.RecordVersion = 1;
    header.GroupId = static_cast<int16_t>(groupId);
}

inline void defaultRecordHeader0x01(tWQMDDATARECORDHEADER0x01_tag& header)
{
    header = {};
    header.Version = 1;
    header.ItemId = header.SecondId = header.CriterionId = -1;
}

inline void defaultDspRecordHeader0x01(tWQMDDISPLAYRECORDHEADER0x01_tag& header)
{
    header = {};
    header.Version = 1;
    header.ItemId = header.SecondId = header.CriterionId = -1;
}
