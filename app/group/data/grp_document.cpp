/*
 * Carries the group set as a document: it opens the views, starts polling, makes and loads groups,
 * takes over questions from other tools and writes the exports. Definitions of groups come from
 * the question cache, and memberships are read and written through Members. Whatever changes
 * memberships must call UpdateResults afterwards, because logical groups and all statistics are
 * derived from them.
 */
#include "app/group/data/grp_document.h"

#include "app/common/behaviors/scale_pages.h"
#include "app/common/data/document_file.h"
#include "app/group/data/group_kinds.h"
#include "app/group/data/grp_export.h"
#include "app/group/dialogs/grp_behavior_sheets.h"
#include "app/group/views/grp_views.h"
#include "core/app/base_app.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/settings/behaviors.h"
#include "info/datafiles/tools/groups.h"
#include "info/workspace/notifications.h"
#include "info/workspace/requests.h"
#include "platform/host/text.h"

namespace text {
constexpr uint32_t NoGroupsToPoll = 18784, GroupTool = 18785;
constexpr uint32_t NoMembersToExport = 18808, NoGroupsToExport = 18809, GroupsExported = 18810;
constexpr uint32_t CannotConvert = 45031, OtherRoster = 45032, GroupNotSaved = 45033, VotesNotSaved = 45034;
} // namespace text

namespace {

// Accepts the kinds whose answers are single keys on a scale of choices, label choices also under
// their older number 3.
bool CanBecomeGroup(int kind)
{
    constexpr int olderLabelChoices = 3;
    return kind == pollkind::LabelChoices || kind == olderLabelChoices || kind == pollkind::CorrectAnswer;
}

} // namespace

// Subgroups count from key 1: who pressed 0 would be in none, and all others in the one before theirs.
void TakeOverScale(tWCHOICE0x04_tag& choice, std::span<int16_t> votes)
{
    // A group has no right answer, so this is done even if the scale itself needs no move.
    choice.CorrectKeys = 0;
    if (!choice.ZeroKey || choice.HighestKey > MostSubgroups)
        return;
    // Adds 1 to each key from 0 to HighestKey and 0 to the rest. With HighestKey 4, a 0 becomes 1
    // and a 4 becomes 5, while -1 for no vote and a stray 7 stay.
    for (int16_t& key : votes)
        key += key >= 0 && key <= choice.HighestKey;
    // Comes after the votes, since their loop needs HighestKey as it was when they were given.
    MoveKeys(choice, false);
}

// BehaviorsOnDisk is bound to Behaviors, which must therefore stay declared before it in the
// class.
GrpSetDocument::GrpSetDocument(MtgDocManager& manager)
    : QuestionSetDoc(manager, vn::GroupSaved),
      BehaviorsOnDisk(*this, Behaviors,
                      {defaultGrpBehaviors0x02, loadGrpBehaviors, saveGrpBehaviors, transferGrpBehaviors}),
      Definitions(CachedFileOf(*this, &ToolSetDoc::GetDefPath))
{
}

std::string GrpSetDocument::GetApplicationTitle()
{
    return GetString(text::GroupTool);
}

int GrpSetDocument::GetToolTypeId()
{
    return tool::Group;
}

// Picking and polling by subset both begin in the view of groups, even when the set is empty. A
// series needs at least one group; without one, or with an unknown action, the user is told and
// nothing starts.
bool GrpSetDocument::StartByItself()
{
    if (Behaviors.OpenAction == grpopen::Pick || Behaviors.OpenAction == grpopen::BySubset)
        return ActivatePick(viewid::Groups);
    if (Behaviors.OpenAction == grpopen::Series && HasItems())
        return ActivatePoll(pollrequest::Series);
    BaseApp->UserInfo(text::NoGroupsToPoll);
    return false;
}

int GrpSetDocument::VerifyFiles()
{
    const int code = VerifyQuestionFiles();
    // The behaviours file is looked at only if the question files are in order, so the first fault
    // found is the one returned.
    return code == filecode::Done ? Verify({{GetBehPath(), BehaviorsOnDisk.Reader()}}) : code;
}

// Views.

ztbseview* GrpSetDocument::OpenViewById(uint32_t viewId, int id)
{
    // Only the two editors belong to one group; for other views the id is ignored.
    if (viewId != viewid::GroupEditor && viewId != viewid::GraphLabelEditor)
        return OpenView(viewId);
    tWQUESTION0x01_tag group;
    return LoadQuestion(id, group) ? OpenEditor(viewId, id, group.Kind, group.Order) : nullptr;
}

TView* GrpSetDocument::MakeView(uint32_t viewId)
{
    // The group editor gets no view unless EditInfo holds one of the four group kinds, so callers
    // must expect null.
    return viewId != viewid::GroupEditor || IsGroupKind(EditInfo.Kind) ? MakeGrpView(*this, viewId) : nullptr;
}

void GrpSetDocument::ChooseSlicingGroup(TWindow& graphView, int groupId)
{
    RunGrpSliceBehaviors(*this, graphView, groupId);
}

// Groups.

void GrpSetDocument::NewGroupRecord(tWQUESTION0x01_tag& group, int kind) const
{
    defaultGroup(group, -1);
    // The kind is kept twice, in the group and in its choice, and both must agree.
    group.Kind = group.Choice.Kind = int16_t(kind);
    // Logical is asked first because a logical overlapping group would also pass as overlapping.
    // For other kinds the stem keeps its default text.
    if (IsGroupKind(kind))
        group.Stem.Text = IsLogicalGroup(kind)       ? Behaviors.LogicalQuestion
                          : IsOverlappingGroup(kind) ? Behaviors.OverlappingQuestion
                                                     : Behaviors.ExclusiveQuestion;
}

bool GrpSetDocument::LoadItem(int groupId, tWQUESTION0x01_tag& group)
{
    return LoadQuestion(groupId, group, QuestionCache::Faults::Silent);
}

bool GrpSetDocument::LoadItemVotes(int groupId, int kind, std::vector<int16_t>& membership)
{
    return Members.LoadMembership(groupId, kind, membership);
}

bool GrpSetDocument::LoadVoteMatrix(VoteMatrix& matrix, bool report)
{
    std::optional<Memberships> all = Members.Load(report);
    // The records are moved out of a local object, which spares a copy. If loading fails the
    // matrix is emptied, so no old votes are left in it.
    matrix = all ? std::move(all->Records()) : VoteMatrix();
    return matrix.Cols() > 0;
}

int GrpSetDocument::GetGroupResultCount(int groupId)
{
    int count = 0;
    // Returns 0 for a failed count as well as for a group that was never polled.
    return CheckSetManager() && Votes.GetRunCount(groupId, count) ? count : 0;
}

bool GrpSetDocument::AddGroupFromQuestion(tWQUESTION0x01_tag group, std::span<const int16_t> votes,
                                          std::string_view roster)
{
    const auto warn = [](uint32_t why) {
        BaseApp->UserWarning(why);
        return false;
    };
    if (!CanBecomeGroup(group.Kind))
        return warn(text::CannotConvert);
    // Votes count by position, so they mean nothing with another roster.
    const std::string ownRoster = GetVoteRoster();
    // Asks only if there are votes and both rosters matter: a set without a roster takes the new
    // one. File names are compared without regard to case.
    if (!votes.empty() && !ownRoster.empty() && !host::SameNoCase(roster, ownRoster)) {
        if (BaseApp->UserYesNo(text::OtherRoster) != control::Yes)
            return false;
        // A yes brings in the group alone, without its votes; any other answer drops the whole
        // request.
        votes = {};
    }
    if (!votes.empty() && !DataExists() && !NewDataSet(roster))
        return false;

    // TakeOverScale changes keys in place, and the caller's votes must stay as they are.
    std::vector<int16_t> keys(votes.begin(), votes.end());
    // With -1 everywhere the group counts as new and cannot replace one that has the question's
    // old id.
    group.Id = group.Stem.Id = group.Choice.Id = group.Order = -1;
    group.Kind = group.Choice.Kind = pollkind::ExclusiveGroups;
    TakeOverScale(group.Choice, keys);
    if (!SaveQuestion(group))
        return warn(text::GroupNotSaved);
    if (keys.empty())
        return true;
    // The header needs the id that the group got when it was saved, so this cannot come earlier.
    // If it fails, the group is already in the set, only without members.
    if (!Members.SaveVotes(GroupVoteHeader(group.Id, group.Kind), keys))
        return warn(text::VotesNotSaved);
    SaveFileInfo(group.Id);
    UpdateResults();
    return true;
}

// Exports.

bool GrpSetDocument::ExportData(TWindow* parent, std::string_view name, ExportFormat format)
{
    // Runs last, from ExportDocument, once the settings are agreed on. Either warning ends the
    // export with false before any section is written.
    const auto write = [this](TextExport& out) {
        QstRecordContainer groups;
        if (!LoadAllQuestions(groups) || groups.Empty()) {
            BaseApp->SysWarning(text::NoGroupsToExport);
            return false;
        }
        std::optional<Memberships> all = Members.Load();
        if (!all || all->Records().Cols() == 0) {
            BaseApp->SysWarning(text::NoMembersToExport);
            return false;
        }
        GrpDataExport(out, groups, *all).Export();
        return true;
    };
    tWEXPSETTINGS_tag settings;
    return CheckSetManager() &&
           GetExpSettings(parent, settings, format, ExportTool::Group, NameOfDataSet(GetDataSet())) &&
           ExportDocument(*this, name, settings, text::GroupsExported, write);
}

bool GrpSetDocument::WriteGroupSections(TextExport& out)
{
    QstRecordContainer groups;
    std::optional<Memberships> all = Members.Load();
    // Gives no warning of its own, so the borrowing tool has to act on the false.
    if (!all || !LoadAllQuestions(groups))
        return false;
    // Has to come before GrpDataExport is made, as its constructor marks the voters of the groups;
    // marks from the tool's own votes would otherwise mix with them.
    out.ForgetVoters();
    GrpDataExport sections(out, groups, *all);
    if (out.Settings.GroupData)
        sections.WriteGroupData();
    if (out.Settings.GroupDefinitions)
        sections.WriteGroupDefinitions();
    return true;
}
