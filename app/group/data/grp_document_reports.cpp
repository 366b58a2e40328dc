// What reports ask of a group set.

#include "app/group/data/grp_behaviors.h"
#include "app/group/data/grp_document.h"
#include "core/util/meeting/choice_keys.h"
#include "core/util/meeting/choice_labels.h"
#include "info/reports/rotation_desc.h"
#include "info/reports/text_records.h"

namespace {

// The pointer leads into the given list and is good only while that list is unchanged; null means
// that no entry has this id.
const RotationDesc* FirstOf(const ToolSetDoc::Rotations& rotations, int groupId)
{
    const auto found = std::ranges::find_if(rotations, [&](const RotationDesc& rotation) {
        int id = -1;
        return rotation.GetRecId(id) && id == groupId;
    });
    return found == rotations.end() ? nullptr : &*found;
}

} // namespace

bool GrpSetDocument::GetBehaviorListing(std::vector<std::string>& lines)
{
    // The temporary list of names lives until the call has returned, long enough for the span made
    // from it.
    ListGrpBehaviors(lines, Behaviors, LookFeel, LoadQuestionNames());
    return true;
}

// In a record of membership words everybody has a value, so only the single records tell who has voted.
bool GrpSetDocument::FillParRotations(Rotations& rotations, bool onlyWithData)
{
    // Asks for everybody, because the choice of those with votes is made below by this class's own
    // rule.
    if (!QuestionSetDoc::FillParRotations(rotations, false))
        return false;
    VoteMatrix records;
    if (onlyWithData)
        LoadVoteMatrix(records, false);
    // The record id of a person is the row in the matrix. Without an id the row stays -1, the loop
    // does not run and the person counts as not having voted.
    const auto hasVoted = [&](const RotationDesc& person) {
        int row = -1;
        person.GetRecId(row);
        for (int column = 0; row >= 0 && row < records.Rows() && column < records.Cols(); ++column)
            if (IsSingleRecord(records.GetColHeaders()[column]) && records.At(row, column) >= 0)
                return true;
        return false;
    };
    std::erase_if(rotations, [&](const RotationDesc& person) { return onlyWithData && !hasVoted(person); });
    return true;
}

bool GrpSetDocument::FillGrpRotations(Rotations& rotations, bool onlyWithData)
{
    rotations.clear();
    const Names names = LoadQuestionNames();
    for (const tWPICKEMNAME_tag& name : names) {
        tWQUESTION0x01_tag group;
        if (!LoadItem(name.Id, group) || (onlyWithData && GetGroupResultCount(name.Id) == 0))
            continue;
        // Subgroup 0 stands for the group as a whole and the labels follow from 1, so a group with
        // 3 labels gives four entries, 0 to 3.
        for (int subgroup = 0; subgroup <= std::clamp<int>(group.Choice.LabelCount, 0, KeySet().size()); ++subgroup)
            rotations.emplace_back().SetGrpSubGroup(name, subgroup);
    }
    // Tells whether the set has groups at all; the list may still be empty when none has data.
    return !names.empty();
}

bool GrpSetDocument::FillGroupTexts(const Rotations& groups, TextRecordContainer& texts)
{
    texts.RemoveAll();
    const Names names = LoadQuestionNames();
    for (const tWPICKEMNAME_tag& name : names) {
        tWQUESTION0x01_tag group;
        if (!FirstOf(groups, name.Id) || !LoadItem(name.Id, group))
            continue;
        // Numbers the texts as FillGrpRotations does: the name of the group under 0, its labels
        // from 1. The two must stay in step or labels end up with the wrong subgroup.
        int subgroup = 0;
        texts.Add({name.Name.Str(), GroupKey(name.Id, subgroup)});
        for (const std::string& label : getGroupChoices(group))
            texts.Add({label, GroupKey(name.Id, ++subgroup)});
    }
    return !names.empty();
}

// Replaces each group by its stored graphs, in the order of the averages, so a group with several
// graphs appears several times.
bool GrpSetDocument::ExpandGrpRotations(Rotations& rotations)
{
    std::vector<tWGRAPHVALUES_tag> values;
    if (!FoundDataSet() || !Display.LoadAverages(values, SpreadMeasure::Diversity))
        return false;
    // Collected apart, since FirstOf still searches and points into rotations during the loop.
    Rotations graphs;
    for (const tWGRAPHVALUES_tag& value : values) {
        tWPICKEMNAME_tag name;
        if (const RotationDesc* group = FirstOf(rotations, value.ItemId); group && group->GetPickemName(name))
            graphs.emplace_back().SetQstData(name, value.FilePosition, 1);
    }
    // If nothing matches, the caller keeps the list it came with.
    if (!graphs.empty())
        rotations = graphs;
    return !graphs.empty();
}
