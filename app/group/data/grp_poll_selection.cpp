/*
 * Leads a poll through the groups of a set, where an overlapping group takes one poll for each
 * subgroup and other kinds take one in all. The base class moves between screens; the methods here
 * move between subgroups, with Begin setting the start, Next and Walk changing Subgroup, and
 * Finish rebuilding the statistics. Subgroups already stored are found from the vote headers and
 * passed over when an unfinished group is resumed.
 */
#include "app/group/data/grp_poll_selection.h"

#include "app/group/data/group_kinds.h"
#include "app/group/data/grp_document.h"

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
    // Also fills SubgroupsOf, which StepsOf reads later. A group without usable subgroups is
    // switched off, since there would be nothing to ask.
    for (VoteScreen& screen : Screens)
        if (screen.Active && HasSteps(screen))
            screen.Active = CountSubgroups(screen.ItemId) > 0;
}

// A group that was left amid its subgroups is a gap.
void GrpPollSelectionMgr::LoadRunNumbers()
{
    QuestionSequence::LoadRunNumbers();
    for (VoteScreen& screen : Screens)
        if (screen.Run > 0 && screen.IsRunnable() && HasSteps(screen))
            if (const size_t stored = StoredSubgroups(screen.ItemId).size();
                stored > 0 && stored < size_t(StepsOf(screen)))
                screen.Run = -1;
}

std::set<int> GrpPollSelectionMgr::StoredSubgroups(int groupId) const
{
    std::set<int> stored;
    VisitVotes([&](const tWQMDDATARECORDHEADER0x01_tag& header) {
        // A negative SecondId marks a record that belongs to no single subgroup.
        if (header.ItemId == groupId && header.SecondId >= 0)
            stored.insert(int(header.SecondId));
    });
    return stored;
}

int GrpPollSelectionMgr::CountSubgroups(int groupId)
{
    tWQUESTION0x01_tag group;
    // A group with more than nine labels counts as having none, rather than being polled in part.
    const bool fits = GroupSet.LoadQuestion(groupId, group) && group.Choice.LabelCount <= MostSubgroups;
    return SubgroupsOf[groupId] = fits ? SubgroupCount(group) : 0;
}

int GrpPollSelectionMgr::StepsOf(const VoteScreen& screen) const
{
    // The lookup throws for a group that CountSubgroups has not seen, so FillPollingArray must
    // have run before.
    return HasSteps(screen) ? SubgroupsOf.at(screen.ItemId) : 1;
}

// Groups count their polls from 0, so a quarter is reached one poll later than with questions.
int GrpPollSelectionMgr::CueWith(int stepsLeft, bool atEnd) const
{
    const int total = TotalPolls();
    // With 8 polls in all, 5 remaining and no steps left, the place is 8 - 5 - 0 - 1 = 2.
    return SoundCue(total - RemainingPolls(AddsRuns) - stepsLeft - 1, total, atEnd);
}

bool GrpPollSelectionMgr::CheckEvents(PollEvent& event, const EventBeh& behaviour)
{
    const bool happened = QuestionSequence::CheckEvents(event, behaviour);
    // Replaces the cue of the base class, which counts from 1. A cue alone is enough to report an
    // event.
    if (CurrScreen())
        event.SoundCue = CueWith(0, event.End);
    return happened || event.SoundCue != soundcue::None;
}

// Subgroups.

bool GrpPollSelectionMgr::HasSteps(const VoteScreen& screen) const
{
    // Logical overlapping groups have no steps, as their members follow from equations instead of
    // polls.
    return screen.Method == pollkind::OverlappingGroups;
}

bool GrpPollSelectionMgr::Begin(const VoteScreen& screen, bool anew)
{
    Subgroups = CountSubgroups(screen.ItemId);
    // Starts before the first subgroup so that Next can find it: with 0 and 1 stored, polling goes
    // on at 2. If polled anew, the set is emptied first and all subgroups are asked again.
    Subgroup = -1;
    PassOverStored(screen);
    if (anew)
        PassedOver.clear();
    return Next();
}

// What an unfinished group has already is not asked again.
void GrpPollSelectionMgr::PassOverStored(const VoteScreen& screen)
{
    PassedOver = screen.Run > 0 ? std::set<int>() : StoredSubgroups(screen.ItemId);
}

bool GrpPollSelectionMgr::Next()
{
    // May run past the last subgroup; the false then says that the group is done.
    do
        ++Subgroup;
    while (PassedOver.contains(Subgroup));
    return Subgroup < Subgroups;
}

int GrpPollSelectionMgr::Left() const
{
    int left = 0;
    // Counts only what is still to be asked: at subgroup 1 of 4, with 3 stored, 1 is left.
    for (int behind = Subgroup + 1; behind < Subgroups; ++behind)
        left += !PassedOver.contains(behind);
    return left;
}

bool GrpPollSelectionMgr::IsStored(const VoteScreen& screen) const
{
    return StoredSubgroups(screen.ItemId).contains(Subgroup);
}

void GrpPollSelectionMgr::CheckStep(PollEvent& event)
{
    event.SoundCue = CueWith(Left(), false);
}

bool GrpPollSelectionMgr::Erase(const VoteScreen& screen)
{
    return GroupSet.EraseQuestionVotes(screen.ItemId);
}

bool GrpPollSelectionMgr::Finish(const VoteScreen& screen)
{
    return GroupSet.RebuildDisplayData(screen.ItemId);
}

// Nobody walks past a subgroup that has no votes yet: the group is left as a whole.
bool GrpPollSelectionMgr::Walk(const VoteScreen& screen, bool forward)
{
    if (forward)
        return screen.Run > 0 && Next();
    // At the first subgroup the step back is refused, and the caller has to leave the group.
    if (Subgroup == 0)
        return false;
    --Subgroup;
    // Reads the stored subgroups afresh, as more may have been polled since Begin.
    PassOverStored(screen);
    return true;
}

void GrpPollSelectionMgr::EnterFromBehind(const VoteScreen& screen)
{
    // Walking back into a complete group shows its last subgroup first; an unfinished one stays
    // where Begin has put it.
    if (screen.Run > 0)
        Subgroup = Subgroups - 1;
}
