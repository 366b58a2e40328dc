// What a meeting's ini remembers of its tool files, kept right when they are renamed, deleted and purged.

#include "core/app/base_app.h"
#include "core/util/files/file_lists.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/meetings/dialogs/path_messages.h"
#include "info/meetings/folders/file_kinds.h"
#include "info/meetings/texts.h"
#include "info/meetings/user_manager.h"
#include "info/workspace/documents/touched_votes.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/text.h"
#include "records/settings.h"

#include <algorithm>

using host::SameNoCase;

namespace text {
constexpr uint32_t NothingToPurge = 17138, ReallyPurge = 19640;
}

namespace {

// In the last-used, the start-up and the current file of the tool.
void ReplaceName(CMtgIni& ini, int toolNumber, std::string_view oldName, std::string_view newName)
{
    // An empty old name would match every slot that is not set and fill it with the new name.
    if (oldName.empty())
        return;
    const CMtgIni::Tool tool = IniPathManager::GetToolType(toolNumber);
    for (StartUpMode mode : {StartUpMode::LastUsed, StartUpMode::StartUp}) {
        if (SameNoCase(ini.GetTool(tool, mode), oldName))
            ini.SetTool(tool, mode, newName);
    }
    // The current file is kept apart from the two start-up modes, so it needs its own comparison.
    // An empty new name clears whichever slots match.
    if (SameNoCase(ini.GetCur(tool), oldName))
        ini.SetCur(tool, newName);
}

// False also when the disk does not tell whom the votes name.
bool RenameInVotes(const std::string& path, int tool, std::string_view oldName, std::string_view newName)
{
    VoteDataFile file;
    // A file that cannot be opened for a reason other than the disk counts as done, so the caller
    // gives no message for it.
    if (file.Open(path) != filecode::Done)
        return !file.DiskFailed();
    const bool roster = tool == tool::Roster;
    const std::string named = roster ? file.GetHeader().Roster.Str() : file.GetHeader().Grouping.Str();
    // Closed before the update, which works on the file by its path.
    file.Close();
    // Votes that name another roster or group are left untouched and count as success. Otherwise a
    // negative result of the update means failure.
    return !SameNoCase(named, oldName) ||
           (roster ? updateVoteRoster(path, newName) : updateVoteGroup(path, newName)) >= 0;
}

// Stops at the first file that cannot be removed and names it to the user. Files removed before
// that one stay removed.
bool DeletePollData(zt5xbaseApp& app, const std::string& folder)
{
    for (const std::string& path : FilesOfKind(folder, _DataMask)) {
        if (!removeFile(path, true)) {
            app.DoMessage(text::CannotDelete, {path});
            return false;
        }
    }
    return true;
}

} // namespace

bool CUserManager::GetCurInfo(int tool, tWFILEINFO_tag& info, int& dataSet)
{
    const std::string name = CurrentModel.GetCurrent(tool);
    return !name.empty() && CurrentModel.GetFileInfo(name, info, dataSet);
}

bool CUserManager::GetCurLstInfo(tWFILEINFO_tag& info, int& dataSet)
{
    return GetCurInfo(tool::List, info, dataSet);
}

bool CUserManager::GetCurQstInfo(tWFILEINFO_tag& info, int& dataSet)
{
    return GetCurInfo(tool::Question, info, dataSet);
}

bool CUserManager::GetCurGrpInfo(tWFILEINFO_tag& info, int& dataSet)
{
    return GetCurInfo(tool::Group, info, dataSet);
}

bool CUserManager::GetCurParInfo(tWFILEINFO_tag& info, int& dataSet)
{
    return GetCurInfo(tool::Roster, info, dataSet);
}

std::string CUserManager::GetCurrentData(int tool)
{
    // Numbers outside the range from Agenda to Roster give an empty name without asking the model.
    return tool >= tool::Agenda && tool <= tool::Roster ? CurrentModel.GetCurrent(tool) : "";
}

int CUserManager::GetDataSet(std::string_view fileName)
{
    return GetMtgIni() ? GetMtgIni()->GetFileSet(fileName) : dataset::None;
}

// By the ini's entries, not by the folder's files: a sub-meeting also remembers those of its master meeting.
void CUserManager::SetAllDataSets(int dataSet)
{
    CMtgIni* ini = GetMtgIni();
    for (const std::string& name : ini ? ini->GetFileNames() : std::vector<std::string>()) {
        tWFILEINFO_tag info;
        int old = 0;
        // Entries that already have the wanted data set are not written again. The info just read
        // is saved back unchanged; only the data set differs.
        if (IsOfKind(name, _WintoolExt) && ini->GetFile(name, info, old) && old != dataSet)
            ini->SaveFile(info, dataSet);
    }
}

void CUserManager::SetNewDataSets()
{
    SetAllDataSets(dataset::LookForOne);
}

void CUserManager::NullDataSets()
{
    SetAllDataSets(dataset::None);
}

void CUserManager::CheckCurrentData(std::string_view path, int tool)
{
    const host::PathParts parts = host::SplitPath(path);
    // The current file is remembered without its folder, so only name and extension of the path
    // are compared. The test for an empty name keeps a bare folder from matching when nothing is
    // current.
    if (!parts.Name.empty() && SameNoCase(GetCurrentData(tool), parts.Name + parts.Ext))
        CMtgIni(host::FolderOf(path) + std::string(_MtgIni)).SetCur(IniPathManager::GetToolType(tool), "");
}

void CUserManager::NullCurrentData(std::string_view folder)
{
    CMtgIni ini(host::JoinPath(folder, _MtgIni));
    // The current roster is not among the names cleared here.
    for (CMtgIni::Tool tool : {CMtgIni::Tool::List, CMtgIni::Tool::Question, CMtgIni::Tool::Group})
        ini.SetCur(tool, "");
    ini.NullFiles();
}

void CUserManager::UpdateVoteData(std::string_view folder, std::string_view oldName, std::string_view newName, int tool)
{
    // The header of a vote file is compared only for its roster and its grouping, so a rename in
    // any other tool needs no pass through the votes.
    if (oldName.empty() || (tool != tool::Roster && tool != tool::Group))
        return;
    for (const std::string& path : FilesOfKind(folder, _PollExtMask)) {
        // One file that fails is reported and the loop goes on, so the remaining votes still get
        // the new name.
        if (!RenameInVotes(path, tool, oldName, newName))
            App.DoMessage(text::CannotUseFile, {path});
    }
}

void CUserManager::CheckMeeting(CMtgIni* ini, std::string_view oldName, std::string_view newName, int tool)
{
    // Done before a null ini is replaced: null here means the current meeting's folder, while a
    // given ini points to its own. The votes are updated even if no ini is found afterwards.
    UpdateVoteData(ini ? host::FolderOf(ini->GetIniPath()) : GetCurrentPath(), oldName, newName, tool);
    if (!ini)
        ini = GetMtgIni();
    if (!ini)
        return;
    ini->RenameFileData(oldName, newName);
    ReplaceName(*ini, tool, oldName, newName);
    // Rosters are also renamed without their extension. Cutting at the last dot turns "A.B.C" into
    // "A.B"; a name without a dot stays whole, since rfind then gives npos.
    if (tool == tool::Roster)
        ini->RenameRoster(oldName.substr(0, oldName.rfind('.')), newName.substr(0, newName.rfind('.')));
}

void CUserManager::ClearMeeting(CMtgIni* ini, std::string_view name, int tool)
{
    if (!ini)
        ini = GetMtgIni();
    if (!ini)
        return;
    // "Plan 1.5" has no extension yet.
    const std::string_view extension = ToolExtension(tool, toolfile::Definition);
    // For that name SplitPath finds ".5", which is not the tool's extension, so the real one is
    // added. A name that already ends in it, in upper or lower case, is used as it is.
    const std::string file =
        std::string(name) + std::string(SameNoCase(host::SplitPath(name).Ext, extension) ? "" : extension);
    ini->RemoveFileData(file);
    ReplaceName(*ini, tool, file, "");
}

void CUserManager::ClearActiveRoster()
{
    CurrentModel.SetActiveRoster("");
}

// Looks for at least one file that is not empty among the poll data and, if asked, the rosters and
// lists. An empty folder name means the current meeting. The extensions lose their dot before they
// join the masks.
bool CUserManager::HasData(std::string_view folder, AlsoData also) const
{
    std::string masks(_DataMask);
    if (also.Rosters)
        masks = JoinMasks(masks, ToolExtension(tool::Roster, toolfile::Definition).substr(1));
    if (also.Lists)
        masks = JoinMasks(masks, ToolExtension(tool::List, toolfile::Definition).substr(1));
    const std::string place(folder.empty() ? GetCurrentPath() : folder);
    return std::ranges::any_of(host::ListFolder(place, "*", host::ListKind::Files), [&](const FileInfo& file) {
        return file.Size > 0 && IsOfKind(host::JoinPath(place, file.Name), masks);
    });
}

// Gives NoData without asking when there is nothing to lose, else the button the user pressed.
// Callers must tell the two apart, as NoData is no refusal.
int CUserManager::ConfirmKillData(TWindow* parent, const CPathManager& path, AlsoData also)
{
    if (!HasData(path.GetPath(true), also))
        return NoData;
    // Collects the data sets of the votes in the folder, so that the question can name what would
    // be destroyed.
    TouchedVotes votes;
    votes.AddAll(path.GetPath(true));
    return int(DoPathConfirm(parent, text::DestroyData, path, {votes.Sets()}, text::ConfirmCaption));
}

bool CUserManager::OkToKillData(TWindow* parent, const CPathManager& path)
{
    const int answer = ConfirmKillData(parent, path, {});
    return answer == NoData || answer == control::Yes;
}

// Asks first and deletes afterwards: no file is touched until the questions have been answered.
// True means the purge is finished, which includes finding nothing to do.
bool CUserManager::PurgeMeeting(TWindow* parent, const tWPURGEDATA_tag& purge, bool noIsDone)
{
    const std::string folder = CurrentModel.GetPath(true);
    MtgDocManager* manager = DocManager();
    const auto holds = [&](int tool) {
        return !FilesOfKind(folder, ToolExtension(tool, toolfile::Definition).substr(1)).empty();
    };
    // NoData stands both for poll data that was not to be purged and for a folder that has none.
    const int votes = purge.PollData ? ConfirmKillData(parent, CurrentModel, {}) : NoData;
    // With no votes, rosters or lists to purge, only the named participants can be left. They are
    // purged without the general question, and the message appears if that was not wanted, not
    // possible or without result.
    if (votes == NoData && !(purge.AnonParticipants && holds(tool::Roster)) &&
        !(purge.BlankLists && holds(tool::List))) {
        if (!(purge.NamedParticipants && manager && manager->PurgeNamedPars(folder)))
            App.DoMessage(text::NothingToPurge, {CurrentModel.GetShortMtgName()});
        return true;
    }
    // Nothing is purged on either way out. No counts as done if the caller wants it so; any other
    // answer but Yes gives false.
    if (votes != NoData && votes != control::Yes)
        return votes == control::No && noIsDone;
    if (purge.ConfirmPurge && App.UserYesNo(text::ReallyPurge, zt5xbaseApp::Default::Second) != control::Yes)
        return false;

    // This also removes poll files of zero length, which HasData does not count and the user was
    // not asked about.
    if (purge.PollData && !DeletePollData(App, folder))
        return false; // votes that stay need their rosters
    if (purge.BlankLists)
        PurgeBlankLists(folder);
    if (manager && purge.AnonParticipants)
        manager->PurgeAnonPars(folder);
    if (manager && purge.NamedParticipants)
        manager->PurgeNamedPars(folder);
    // Comes last, when the purge has got through, so that the ini no longer names current lists,
    // questions or groups.
    NullCurrentData(folder);
    return true;
}
