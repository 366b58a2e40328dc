#pragma once
// The votes of a poll and the statistics of its graphs, as the vote, display and group vote files keep them.

#include <cstddef>
#include <cstdint>

inline constexpr int16_t NoVote = -1;

// How an item is answered: the kind of its choice scale, kept with its votes and statistics.
namespace pollkind {
inline constexpr int16_t LabelChoices = 1;
inline constexpr int16_t MaximumKey = 2;
inline constexpr int16_t PairedComparison = 4;
inline constexpr int16_t CorrectAnswer = 6;
inline constexpr int16_t Cumulative = 97;              // statistics alone: over many items or criteria
inline constexpr int16_t CumulativeCorrectAnswer = 98; // statistics alone: over correct-answer questions
inline constexpr int16_t ExclusiveGroups = 100;
inline constexpr int16_t OverlappingGroups = 101;
inline constexpr int16_t LogicalExclusiveGroups = 102;
inline constexpr int16_t LogicalOverlappingGroups = 103;
} // namespace pollkind

// What the values of a vote record are, where its kind alone does not tell.
namespace votevariant {
inline constexpr int16_t Raw = 0;
inline constexpr int16_t GroupSlices = 1; // one bit for each group
inline constexpr int16_t Scores = 2;      // what a paired comparison gave an item, 0 to 100
} // namespace votevariant

#pragma pack(push, 1)

struct tWQMDDATAFILEHEADER0x01_tag
{
    int16_t Version = 0;
    int16_t RecordVersion = 0;
    char Roster[25] = {};   // who voted
    char Grouping[25] = {}; // the group set in force
    char Spare[50] = {};
    int16_t Width = 0; // values in every record of the file
};
static_assert(sizeof(tWQMDDATAFILEHEADER0x01_tag) == 106);
static_assert(offsetof(tWQMDDATAFILEHEADER0x01_tag, Width) == 104);

struct tWQMDDISPLAYFILEHEADER0x01_tag
{
    int16_t Version = 0;
    int16_t RecordVersion = 0;
    char Roster[25] = {}; // filled by conversions only
    char Spare[75] = {};
    int16_t GroupId = 0; // the grouping question that splits the statistics; 0 or below: none
};
static_assert(sizeof(tWQMDDISPLAYFILEHEADER0x01_tag) == 106);

// What votes or statistics belong to.
struct PollRecordHeader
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
struct tWQMDDATARECORDHEADER0x01_tag : PollRecordHeader
{
};
struct tWQMDDISPLAYRECORDHEADER0x01_tag : PollRecordHeader
{
};
static_assert(sizeof(tWQMDDATARECORDHEADER0x01_tag) == 16 && sizeof(tWQMDDISPLAYRECORDHEADER0x01_tag) == 16);

// The graph statistics of one item. Each field has one value for everybody, then one for each of nine groups.
struct tWGRAPHSTATS0x01_tag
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

struct tWGMDDATAFILEHEADER0x01_tag
{
    char Spare[54] = {};
    int16_t Width = 0;
    char More[4] = {};
};
static_assert(sizeof(tWGMDDATAFILEHEADER0x01_tag) == 60);

struct tWGMDDATARECORDHEADER0x01_tag
{
    int16_t Spare = 0;
    int16_t Id = 0;
    int16_t Unused = 0;
    int16_t SecondId = 0;
    char More[22] = {};
};
static_assert(sizeof(tWGMDDATARECORDHEADER0x01_tag) == 30);

#pragma pack(pop)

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
