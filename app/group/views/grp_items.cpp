#include "app/group/views/grp_items.h"

#include "app/group/data/group_kinds.h"
#include "app/group/data/grp_document.h"
#include "app/group/dialogs/grp_behavior_sheets.h"
#include "core/app/base_app.h"
#include "core/util/files/names.h"
#include "info/workspace/notifications.h"

namespace dialog {
constexpr uint32_t GroupName = 1615;
}
namespace text {
constexpr uint32_t NameCaption = 18753, NamePrompt = 18754, DefaultName = 18795;
constexpr uint32_t SaveChanges = 18765, SaveLabels = 18766, NoLabels = 18831;
constexpr uint32_t DestroyVotes = 18839, SaveIntoCopy = 18847, OtherDataSet = 45017;
constexpr uint32_t NoEditor = 18794, NoLabelEditor = 18802, TooManySubgroups = 18830;
} // namespace text

namespace {

constexpr size_t longestName = 25;

constexpr ScaledItemTexts texts{
    .EditorView = viewid::GroupEditor,
    .Saved = vn::GroupSaved,
    .NameDialog = dialog::GroupName,
    .NameCaption = text::NameCaption,
    .NamePrompt = text::NamePrompt,
    .DefaultName = text::DefaultName,
    .SaveChanges = text::SaveChanges,
    .SaveLabels = text::SaveLabels,
    .NoLabels = text::NoLabels,
    .DestroyVotes = text::DestroyVotes,
    .OtherDataSet = text::OtherDataSet,
    .SaveIntoCopy = text::SaveIntoCopy,
    .NoEditor = text::NoEditor,
    .NoLabelEditor = text::NoLabelEditor,
    .TooManyBars = text::TooManySubgroups,
};

} // namespace

GroupItems::GroupItems(GrpSetDocument& groupSet) : QuestionSetItems(groupSet, texts), GroupSet(groupSet) {}

void GroupItems::MakeNew(Item& group, int kind)
{
    GroupSet.NewGroupRecord(group, kind);
}

bool GroupItems::Save(Item& group, Side side)
{
    const bool logical = IsLogicalGroup(group.Choice.Kind);
    if (logical)
        group.Active = 0;
    Item before;
    const bool isNew = group.Id < 1 || !Load(group.Id, before);
    if (!QuestionSetItems::Save(group, side) || !(isNew || GroupSet.Members.MoveEquations(before, group)))
        return false;
    // Its equations or the number of its subgroups may have changed.
    if (logical && GroupSet.DataExists())
        RecountGraphs(GroupSet);
    return true;
}

bool GroupItems::RunTemplate(TWindow* parent, Item& group, TemplateAction action, bool inEditor)
{
    // Templates know no equations, so a logical group counts as a polled one. A new group may become either kind.
    const int16_t kind = group.Choice.Kind;
    const bool isNew = action == TemplateAction::Load && !inEditor;
    Item shown = group;
    shown.Choice.Kind = isNew ? 0 : IsOverlappingGroup(kind) ? pollkind::OverlappingGroups : pollkind::ExclusiveGroups;
    if (!GroupTemplate(parent, shown, action, inEditor))
        return false;
    shown.Kind = shown.Choice.Kind = isNew ? shown.Choice.Kind : kind;
    TakeOverScale(shown.Choice);
    group = shown;
    return true;
}

bool GroupItems::RunBehaviors(TWindow* parent, Item& group)
{
    return RunGrpCurBehaviors(GroupSet, parent, group);
}

bool GroupItems::SaveBehaviors()
{
    return GroupSet.SaveBehaviors();
}

bool GroupItems::ShowsKeyNumbers() const
{
    return !GroupSet.Behaviors.HideKeyNumbers;
}

bool GroupItems::ShowsCounts() const
{
    return GroupSet.Behaviors.FreqMode != 0;
}

bool GroupItems::HasVotesOfKeys(const Item& group) const
{
    return !IsLogicalGroup(group.Choice.Kind);
}

void GroupItems::MendName(std::string& name, int kind) const
{
    if (IsLogicalGroup(kind) && name.find(_LogicalGrp) == name.npos)
        name = name.substr(0, longestName - _LogicalGrp.size()) + std::string(_LogicalGrp);
}
