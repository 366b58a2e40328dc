#pragma once
// One step of a poll, and what the sequence reports after it. In memory only.

#include <cstdint>

namespace screenkind {
inline constexpr int Group = 2, Question = 3, Item = 4, Participant = 5; // Item: of a list, on a criterion
}

struct VoteScreen
{
    int Valid = 1;
    int Kind = 0;    // see screenkind
    int ItemId = -1; // question, group, item or roster position; -1 for the pairs of a criterion
    bool Active = false;
    int CriterionId = -1;
    bool CriterionActive = false;
    int Method = 0;      // see pollkind
    int Run = 0;         // 0: not polled in this data set; -1: only some of its steps are
    uint32_t Subset = 0; // the mask of its subset; 0 outside series by subset

    bool IsRunnable() const { return Active && (Kind != screenkind::Item || CriterionActive); }
    bool operator==(const VoteScreen&) const = default;
};

namespace soundcue {
inline constexpr int None = 0, Screen = 1, Quarter = 2, End = 3;
}

struct PollEvent
{
    int SoundCue = soundcue::None;
    bool EndSegment = false; // the poll pauses
    bool ShowGraph = false;
    bool End = false;
    bool NoScreen = false;

    void Reset() { *this = {}; }
    bool operator==(const PollEvent&) const = default;
};

// The rules of a tool by which events come about. Only lists use the last two.
struct EventBeh
{
    int16_t PauseRule = 0;
    int16_t GraphRules = 0;
    int16_t Order = 0;
};
