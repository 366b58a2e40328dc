#include "info/workspace/manager/agenda_actions.h"

#include "info/workspace/requests.h"
#include "platform/host/text.h"

#include <algorithm>
#include <utility>

void AgendaActions::Append(const tWAGNACTION_tag& action)
{
    if (action.Valid)
        Appended.push_back(action);
}

bool AgendaActions::Begin()
{
    if (Appended.empty())
        return false;
    // Only what the way back leads through stays below; the documents of all else have been closed.
    const tWAGNACTION_tag& first = Appended.front();
    while (!first.Waiter && !Sequences.empty() &&
           !(Running() && host::SameNoCase(Running()->ToolPath, first.AgendaPath)))
        Sequences.pop_back();
    const bool isBeside = first.Waiter != 0;
    Sequences.push_back({.Waiting = std::exchange(Appended, {}), .IsBeside = isBeside});
    return true;
}

std::vector<AgendaActions::Sequence>::iterator AgendaActions::Find(uint32_t number)
{
    return std::ranges::find_if(Sequences,
                                [&](const Sequence& one) { return one.Running && one.Running->Number == number; });
}

bool AgendaActions::End(uint32_t number, const ResultStruct& result)
{
    const auto own = Find(number);
    if (own == Sequences.end())
        return false;
    // What was thrown in goes on, and is done first.
    if (own + 1 != Sequences.end() && !own[1].IsBeside)
        Sequences.erase(own + 1, Sequences.end());
    tWAGNACTION_tag ended = *std::exchange(own->Running, std::nullopt);
    if (result.EndSequence) {
        Clear();
    } else if (result.Kind != ActionStatus::Ended || own->Waiting.empty()) {
        Result = {ended.TopicId, result.Kind, !own->Waiting.empty()};
        own->Finished = std::move(ended);
        own->Waiting.clear();
    }
    return true;
}

void AgendaActions::DropBeside(uint32_t number)
{
    if (const auto own = Find(number); own != Sequences.end() && own->IsBeside)
        Sequences.erase(own, Sequences.end());
}

bool AgendaActions::HasStep() const
{
    return !Sequences.empty() && !Sequences.back().Running;
}

std::optional<AgendaActions::Step> AgendaActions::TakeStep()
{
    if (!HasStep())
        return std::nullopt;
    Sequence& top = Sequences.back();
    if (top.Finished) {
        const Step back = {Step::Kind::Return, *top.Finished};
        Sequences.pop_back();
        return back;
    }
    top.Running = top.Waiting.front();
    top.Running->Number = ++Started;
    top.Waiting.pop_front();
    if (top.Running->RunMode != runmode::Results && top.Running->RunMode != runmode::Poll)
        top.Waiting.clear();
    return Step{Step::Kind::Start, *top.Running};
}

void AgendaActions::Clear()
{
    Appended.clear();
    Sequences.clear();
}

void AgendaActions::ForEachPath(const std::function<void(std::string& path)>& change)
{
    const auto changeBoth = [&](tWAGNACTION_tag& action) {
        change(action.ToolPath);
        change(action.AgendaPath);
    };
    for (Sequence& one : Sequences) {
        std::ranges::for_each(one.Waiting, changeBoth);
        for (auto* action : {&one.Running, &one.Finished})
            if (*action)
                changeBoth(**action);
    }
}

const tWAGNACTION_tag* AgendaActions::Running() const
{
    return !Sequences.empty() && Sequences.back().Running ? &*Sequences.back().Running : nullptr;
}

bool AgendaActions::HasActions() const
{
    return !Appended.empty() ||
           std::ranges::any_of(Sequences, [](const Sequence& one) { return !one.Waiting.empty(); });
}
