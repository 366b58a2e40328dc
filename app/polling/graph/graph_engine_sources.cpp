// What every graph engine takes from the roster and the group set.

#include "app/polling/audience.h"
#include "app/polling/graph/graph_engine.h"
#include "core/app/base_app.h"
#include "core/util/meeting/choice_labels.h"
#include "info/datafiles/base/pick_names.h"
#include "info/datafiles/base/record_container.h"
#include "info/datafiles/votes/group_slices.h"
#include "info/workspace/documents/polling_doc.h"

#include <bit>

// The document's group becomes the slice in three steps: the old slice is cleared, the group is
// read and each person's membership counted, and the name, keys and rules are filled in. The
// identifier is set only when the membership has loaded, so it tells success from failure at the
// end. The text for a missing group appears only when the group file could be borrowed but does
// not hold the item.
bool GraphEngine::LoadSliceOf(PollingDoc& document, uint32_t goneText)
{
    const int before = Slice.Id, choice = Slice.Choice;
    ResetSlice();
    const DocLoan groups = document.GroupId > 0 ? document.LendAlignedGroup() : DocLoan();
    const bool found = groups && groups->LoadItem(document.GroupId, Slice.Question);
    if (groups && !found)
        BaseApp->UserInfo(goneText);

    if (const auto membership = found ? LoadMembership(document, document.GroupId) : std::nullopt) {
        Slice.Id = document.GroupId;
        // One person may be in several subgroups and counts in each. Bits 0b101 raise Members[1]
        // and Members[3], as the lowest set bit gives the column less one and is then cleared.
        for (int16_t words : *membership)
            for (unsigned subgroups = GroupsOfSlice(words); subgroups; subgroups &= subgroups - 1)
                ++Slice.Members[size_t(std::countr_zero(subgroups) + 1)];
    }
    if (Slice.Id < 0) {
        document.GroupId = -1;
        ResetSlice();
        return false;
    }
    Slice.Question.Name = PickName(Slice.Question).Name;
    Slice.Keys = getMinMaxKey(Slice.Question.Choice);
    if (const auto* rules = groups.As<SlicingGroups>())
        Slice.Rules = rules->GetSliceRules();
    // The chosen column is taken over only for the same group, because a column number says
    // nothing about the subgroups of another.
    if (Slice.Id == before)
        SetSliceChoice(choice);
    return true;
}

bool GraphEngine::LoadParticipantsOf(PollingDoc& document)
{
    ParRecordContainer roster;
    document.GetAllParticipants(roster);
    Participants.assign(roster.begin(), roster.end());
    std::erase_if(Participants, IsEmptyRow);
    return FirstParticipant();
}

std::string GraphEngine::GroupLabel() const
{
    return Slice.Id < 0 ? std::string() : getGroupAxisLabel(Slice.Question, Slice.Choice);
}

std::string GraphEngine::SubsetLabel(PollingDoc& document) const
{
    return Set.Subset > 0 ? document.GetCurrentSubsetString(Set.Subset) : std::string();
}
