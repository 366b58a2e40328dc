#pragma once
// The kinds of report. Print settings store these numbers.

enum class RptReportTable : int
{
    None = 0,
    General = 1,
    Feedback = 2,
    Diversity = 3,
    DiversityFeedback = 4,
    SubGroups = 5,
    Membership = 6,
    Cumulative = 7,
    CumulativeBySubGroup = 8,
    ByParticipant = 9,
    QuizByParticipant = 10,
    QuizClass = 11,
    QuizFeedback = 12,
    Frequencies = 13,
    Roster = 14,
    Behaviors = 16,
    Agenda = 17
};

enum class RptGraphTable : int
{
    None = 0,
    Averages = 1,
    Feedback = 2,
    Diversity = 3,
    SubGroupAverages = 5,
    GroupFrequencies = 6,
    Cumulative = 7,
    CumulativeBySubGroup = 8,
    CorrectBySubGroup = 9,
    Frequencies = 10
};

enum class RptScreenDef : int
{
    None = 0,
    Definitions = 1, // of a list: its items, then each criterion
    EachPoll = 2     // of a list: each item on each criterion
};

enum class TableLines : int
{
    None,
    Solid,
    Dotted, // draws nothing
    AlternatingGrey
};

// What a report holds; any of them together.
namespace printwhat {
inline constexpr unsigned Definitions = 1, Behaviors = 2, Tables = 4, Graphs = 8, Topics = 16;
inline constexpr unsigned NeedData = Tables | Graphs;
} // namespace printwhat
