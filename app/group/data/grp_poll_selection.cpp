#include "app/group/data/grp_poll_selection.h"

#include "app/group/data/group_kinds.h"
#include "app/group/data/grp_document.h"
#include "core/app/base_app.h"

#include <numeric>

namespace text {
constexpr uint32_t MayReplace = 18796;
}

GrpPollSelectionMgr::GrpPollSelectionMgr(GrpSetDocument& groupSet)
    : QuestionSequence(groupSet, screenkind::Group), GroupSet(groupSet)
{
}

bool GrpPollSelectionMgr::OpensBySubset() const
{
    return GroupSet.Behaviors.OpenAction == grpopen::BySubset;
}

void GrpPollSelectionMgr::FillPollingArray()
{
    QuestionSequence::FillPollingArray();
    for (VoteScreen& screen : Screens)
        if (screen.Active && HasSteps(screen))
            screen.Active = CountSubgroups(screen.ItemId) > 0;
}

// A group that was left amid its subgroups is a gap.
void GrpPollSelectionMgr::LoadRunNumbers()
{
    QuestionSequence::LoadRunNumbers();
    for (VoteScreen& screen : Screens)
        if (OnlyMissing && screen.Run > 0 && screen.IsRunnable() && HasSteps(screen))
            if (const int missing = int(Missing(screen).size()); missing > 0 && missing < StepsOf(screen))
                screen.Run = 0;
}

std::vector<int> GrpPollSelectionMgr::Missing(const VoteScreen& screen) const
{
    const std::optional<Memberships> all = GroupSet.Members.Load(false);
    const std::set<int> known = all ? all->KnownSubgroups(screen.ItemId, screen.Method) : std::set<int>();
    std::vector<int> missing;
    for (int subgroup = 0; subgroup < StepsOf(screen); ++subgroup)
        if (!known.contains(subgroup))
            missing.push_back(subgroup);
    return missing;
}

int GrpPollSelectionMgr::CountSubgroups(int groupId)
{
    tWQUESTION0x01_tag group;
    const bool fits = GroupSet.LoadQuestion(groupId, group) && group.Choice.LabelCount <= MostSubgroups;
    return SubgroupsOf[groupId] = fits ? SubgroupCount(group) : 0;
}

int GrpPollSelectionMgr::StepsOf(const VoteScreen& screen) const
{
    return HasSteps(screen) ? SubgroupsOf.at(screen.ItemId) : 1;
}

// Groups count their polls from 0, so a quarter is reached one poll later than with questions.
int GrpPollSelectionMgr::CueWith(int stepsLeft, bool atEnd) const
{
    const int total = TotalPolls();
    return SoundCue(total - RemainingPolls(AddsRuns) - stepsLeft - 1, total, atEnd);
}

bool GrpPollSelectionMgr::CheckEvents(PollEvent& event, const EventBeh& behaviour)
{
    const bool happened = QuestionSequence::CheckEvents(event, behaviour);
    if (CurrScreen())
        event.SoundCue = CueWith(0, event.End);
    return happened || event.SoundCue != soundcue::None;
}

// Subgroups.

bool GrpPollSelectionMgr::HasSteps(const VoteScreen& screen) const
{
    return screen.Method == pollkind::OverlappingGroups;
}

bool GrpPollSelectionMgr::Begin(const VoteScreen& screen)
{
    Step = 0;
    CountSubgroups(screen.ItemId);
    Asked = OnlyMissing && screen.Run <= 0 ? Missing(screen) : std::vector<int>();
    if (Asked.empty()) {
        Asked.resize(size_t(StepsOf(screen)));
        std::iota(Asked.begin(), Asked.end(), 0);
    }
    return !Asked.empty();
}

bool GrpPollSelectionMgr::HasVotes(const VoteScreen& screen, int ahead) const
{
    return std::ranges::count(Missing(screen), Asked[size_t(Step + ahead)]) == 0;
}

void GrpPollSelectionMgr::CheckStep(PollEvent& event)
{
    event.SoundCue = CueWith(Left(), false);
}

std::string GrpPollSelectionMgr::MayErase(const VoteScreen&)
{
    return GetString(text::MayReplace);
}

PollSteps::Older GrpPollSelectionMgr::MakeWay(const VoteScreen&)
{
    return Older::StayUntilReplaced;
}

bool GrpPollSelectionMgr::Finish(const VoteScreen& screen)
{
    return GroupSet.RebuildDisplayData(screen.ItemId);
}
