#pragma once

// The topics that an agenda runs one after the other, and the way back to it. Knows no windows.

#include <cstdint>
#include <deque>
#include <functional>
#include <optional>
#include <string>
#include <vector>

// What a topic can run beside the five tools.
namespace topictool {
inline constexpr int16_t KeypadTest = 6, NoFile = 7;
} // namespace topictool

struct tWAGNACTION_tag
{
    int16_t RunMode = 0; // runmode
    int16_t Origin = 0;  // where it was started: viewmode::Agenda or viewmode::Editor
    int16_t Tool = 0;
    int16_t TopicId = -1;
    bool Valid = false;
    std::string ToolPath;
    std::string AgendaPath; // opens again afterwards; empty: nothing does
    uint32_t Waiter = 0;    // handle of a view that stays open beside the action, and goes on afterwards
    uint32_t Number = 0;    // given when it starts
};

enum class ActionStatus
{
    None = 0,
    Ended = 3,
    GivenUp = 4 // or it could not start
};

struct tWAGNRESULT_tag
{
    int16_t TopicId = -1;
    ActionStatus Status = ActionStatus::None;
    bool RestDropped = false; // topics that were to follow have not been run
};

struct ResultStruct
{
    ActionStatus Kind = ActionStatus::Ended;
    bool EndSequence = false; // the rest is dropped, and nothing opens again
};

// A sequence that begins while an action runs lies on top of it; the one below goes on when it has ended.
class AgendaActions
{
public:
    // What is to be done next.
    struct Step
    {
        enum class Kind
        {
            Start,
            Return
        };
        Kind What;
        tWAGNACTION_tag Action; // to start; or the one that has ended
    };

    void Append(const tWAGNACTION_tag& action); // to the sequence that is being put together
    bool Begin();                               // that sequence; false without one
    void DropAppended() { Appended.clear(); }
    // False when no such action runs. What follows it waits for a sequence that runs beside it; others on top of it
    // are dropped.
    bool End(uint32_t number, const ResultStruct& result);
    void DropBeside(uint32_t number); // its document has made way: it leads nowhere, and nothing waits for it
    bool HasStep() const;
    std::optional<Step> TakeStep();
    void Clear();
    void ForEachPath(const std::function<void(std::string& path)>& change); // of tools and agendas

    const tWAGNACTION_tag* Running() const; // of the uppermost sequence; null between two actions
    bool HasActions() const;                // some wait
    const tWAGNRESULT_tag& LastResult() const { return Result; }

private:
    struct Sequence
    {
        std::deque<tWAGNACTION_tag> Waiting;
        std::optional<tWAGNACTION_tag> Running = {};
        std::optional<tWAGNACTION_tag> Finished = {}; // the last one, whose agenda is to open again
        bool IsBeside = false;                        // a view waits for it
    };

    std::vector<Sequence>::iterator Find(uint32_t number); // in which that action runs

    std::deque<tWAGNACTION_tag> Appended;
    std::vector<Sequence> Sequences;
    tWAGNRESULT_tag Result;
    uint32_t Started = 0;
};
