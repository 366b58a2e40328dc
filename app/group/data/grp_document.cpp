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
#include "info/datafiles/tools/roster.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/workspace/files/ini_files.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"
#include "info/workspace/requests.h"
#include "platform/host/text.h"

namespace text {
constexpr uint32_t NoGroupsToPoll = 18784, GroupTool = 18785;
constexpr uint32_t NoMembersToExport = 18808, NoGroupsToExport = 18809, GroupsExported = 18810;
constexpr uint32_t CannotConvert = 45031, GroupNotSaved = 45033, VotesNotSaved = 45034;
} // namespace text

namespace {

bool CanBecomeGroup(int kind)
{
    constexpr int olderLabelChoices = 3;
    return kind == pollkind::LabelChoices || kind == olderLabelChoices || kind == pollkind::CorrectAnswer;
}

// The one that was made of the same question for other people; -1: a new one, whose name then has a number if need be.
int FindGroupToFill(GrpSetDocument& groups, tWQUESTION0x01_tag& group)
{
    const std::vector<tWPICKEMNAME_tag> names = groups.LoadQuestionNames();
    const std::string name = group.Name.Str();
    for (int number = 2;; ++number) {
        const auto namesake = std::ranges::find(names, group.Name, &tWPICKEMNAME_tag::Name);
        if (namesake == names.end())
            return -1;
        tWQUESTION0x01_tag stored;
        if (!groups.HasDataRecord(namesake->Id) && groups.LoadQuestion(namesake->Id, stored) &&
            stored.Kind == group.Kind && stored.Stem.Text == group.Stem.Text &&
            stored.Choice.KeyLabels == group.Choice.KeyLabels)
            return namesake->Id;
        const std::string mark = " (" + std::to_string(number) + ')';
        group.Name = name.substr(0, sizeof group.Name - 1 - mark.size()) + mark;
    }
}

// To the data set of that roster, or to a new one that names it.
bool TurnToVotesOf(GrpSetDocument& groups, std::string_view roster)
{
    if (groups.DataExists() && host::SameNoCase(roster, groups.GetAlignedParName()))
        return true;
    if (const int own = groups.Set->HighestDataSetOf(roster); own != dataset::None)
        return groups.LoadDataSet(own, false);
    return groups.NewDataSet(roster);
}

} // namespace

// Subgroups count from key 1: who pressed 0 would be in none, and all others in the one before theirs.
void TakeOverScale(tWCHOICE0x04_tag& choice, std::span<int16_t> votes)
{
    choice.CorrectKeys = 0;
    if (!choice.ZeroKey || choice.HighestKey > MostSubgroups)
        return;
    for (int16_t& key : votes)
        key += key >= 0 && key <= choice.HighestKey;
    MoveKeys(choice, false);
}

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
    return code == filecode::Done ? Verify({{GetBehPath(), BehaviorsOnDisk.Reader()}}) : code;
}

// Views.

ztbseview* GrpSetDocument::OpenViewById(uint32_t viewId, int id)
{
    if (viewId != viewid::GroupEditor && viewId != viewid::GraphLabelEditor)
        return OpenView(viewId);
    tWQUESTION0x01_tag group;
    return LoadQuestion(id, group) ? OpenEditor(viewId, id, group.Kind, group.Order) : nullptr;
}

TView* GrpSetDocument::MakeView(uint32_t viewId)
{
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
    group.Kind = group.Choice.Kind = int16_t(kind);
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
    matrix = all ? std::move(all->Records()) : VoteMatrix();
    return matrix.Cols() > 0;
}

int GrpSetDocument::GetGroupResultCount(int groupId)
{
    int count = 0;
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
    if (!votes.empty() && !TurnToVotesOf(*this, roster))
        return false;

    std::vector<int16_t> keys(votes.begin(), votes.end());
    group.Order = -1;
    group.Kind = group.Choice.Kind = pollkind::ExclusiveGroups;
    TakeOverScale(group.Choice, keys);
    group.Id = group.Stem.Id = group.Choice.Id = int16_t(FindGroupToFill(*this, group));
    if (group.Id < 0 && !SaveQuestion(group))
        return warn(text::GroupNotSaved);
    if (keys.empty())
        return true;
    if (!Members.SaveVotes(GroupVoteHeader(group.Id, group.Kind), keys))
        return warn(text::VotesNotSaved);
    SaveFileInfo(group.Id);
    UpdateResults();
    return true;
}

// Exports.

bool GrpSetDocument::ExportData(TWindow* parent, std::string_view name, ExportFormat format)
{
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
    if (!all || !LoadAllQuestions(groups))
        return false;
    out.ForgetVoters();
    GrpDataExport sections(out, groups, *all);
    if (out.Settings.GroupData)
        sections.WriteGroupData();
    if (out.Settings.GroupDefinitions)
        sections.WriteGroupDefinitions();
    return true;
}
