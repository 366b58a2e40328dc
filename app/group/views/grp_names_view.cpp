#include "app/group/views/grp_names_view.h"

#include "app/common/commands.h"
#include "app/group/data/group_kinds.h"
#include "app/group/data/grp_clipboard.h"
#include "app/group/dialogs/group_assign_dialog.h"
#include "app/group/dialogs/group_selector.h"
#include "app/group/views/grp_commands.h"
#include "app/group/views/grp_items.h"
#include "app/polling/commands.h"
#include "core/app/base_app.h"
#include "core/util/files/file_lists.h"
#include "core/util/files/tool_files.h"
#include "info/workspace/notifications.h"

namespace menu {
constexpr uint32_t Groups = 311, GroupsPopup = 313;
}
namespace topic {
constexpr uint32_t Groups = 3992000;
}
namespace text {
constexpr uint32_t Caption = 18763, NoSample = 18755, Empty = 18756, FormatName = 18815;
constexpr uint32_t Delete = 18834, DeleteWithVotes = 18803, OutOfStep = 16038, NotInFile = 16039;
constexpr uint32_t NothingToPoll = 18784, NoOpenAction = 18797, Untagged = 18835, NoEditor = 18794,
                   CannotPollLogical = 45030;
} // namespace text

namespace {

constexpr NamesViewText names{.Outline = {.Saved = vn::GroupSaved,
                                          .ClipboardFormat = text::FormatName,
                                          .Delete = text::Delete,
                                          .DeleteWithVotes = text::DeleteWithVotes,
                                          .OutOfStep = text::OutOfStep,
                                          .NotInFile = text::NotInFile,
                                          .Untagged = text::Untagged},
                              .TitleId = 4002,
                              .ListId = 4003,
                              .NoSample = text::NoSample,
                              .Empty = text::Empty,
                              .ItemBehaviors = cmd::GroupBehaviors,
                              .NewFromTemplate = cmd::NewFromTemplate,
                              .KeepAsTemplate = cmd::KeepAsTemplate};

} // namespace

GroupNamesVw::GroupNamesVw(GrpSetDocument& groupSet)
    : GrpViewOf(groupSet, names, std::make_unique<GroupItems>(groupSet), GrpCopyDialog, GrpClipboardFormat)
{
    QueryId = viewid::Groups;
    SetMenus(menu::Groups, menu::Groups, menu::GroupsPopup);
    SetCaptionTxt(text::Caption);
    SetHelpCtxId(topic::Groups);
}

std::vector<uint32_t> GroupNamesVw::GetToolBarIds()
{
    return {cmd::CloseDocument,
            cmd::SaveCloseView,
            0,
            cmd::PurgeFile,
            cmd::FileNotes,
            cmd::Print,
            0,
            cmd::NewRecord,
            cmd::EditRecord,
            cmd::GraphLabels,
            0,
            cmd::MoveRecordUp,
            cmd::MoveRecordDown,
            0,
            cmd::Advance,
            cmd::TurboQuestion,
            cmd::GoHome,
            0,
            cmd::PollingBehaviors,
            cmd::GraphBehaviors,
            0,
            cmd::ShowGraph};
}

bool GroupNamesVw::Find(TMessage& message)
{
    using Self = GroupNamesVw;
    static constexpr TResponse<Self> table[] = {
        OnCommand<Self, &Self::CmAssign, &Self::CeAssign>(cmd::AssignToGroups),
    };
    return Answer(table, *this, message) || GrpViewOf::Find(message);
}

void GroupNamesVw::EvActivate()
{
    MeetingHasRoster =
        GroupSet.CheckSetManager() && !GroupSet.TemplateFlag &&
        !FileList(GroupSet.Set->GetDataFolder(), ToolMask(tool::Roster, toolfile::Definition), false).empty();
    GrpViewOf::EvActivate();
}

bool GroupNamesVw::MayTag(int)
{
    if (!SelectedName() || !IsLogicalGroup(SelectedName()->Kind))
        return true;
    BaseApp->UserInfo(text::CannotPollLogical);
    return false;
}

void GroupNamesVw::NewRecord(int place)
{
    int16_t kind = pollkind::ExclusiveGroups;
    if (RunGroupSelector(this, kind) && !GroupSet.OpenEditor(viewid::GroupEditor, -1, kind, place))
        BaseApp->SysError(text::NoEditor);
}

bool GroupNamesVw::PasteRecords()
{
    return PasteGroups(GroupSet);
}

void GroupNamesVw::Advance()
{
    if (!ReadyToAdvance(GroupSet.HasItems(), text::NothingToPoll))
        return;
    switch (GroupSet.Behaviors.OpenAction) {
    case grpopen::Series:
    case grpopen::BySubset:
        Route().StartPolling({.ReturnMode = viewmode::Names, .Request = pollrequest::Series, .ItemId = SelectedId()});
        break;
    case grpopen::Pick:
        PollSelected();
        break;
    default:
        CannotPoll(text::NoOpenAction);
    }
}

void GroupNamesVw::CmAssign()
{
    if (!VnCommit(false) || !RunGrpAssignDlg(GroupSet, this))
        return;
    GroupSet.SaveFileInfo(SelectedId()); // as after a poll, it is now the set that cuts the meeting's graphs
    RecountGraphs(GroupSet);
}
