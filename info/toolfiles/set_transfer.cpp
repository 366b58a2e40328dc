#include "info/toolfiles/set_transfer.h"

#include "core/app/base_app.h"
#include "core/util/files/file_lists.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "info/meetings/archive/expander.h"
#include "info/meetings/dialogs/path_messages.h"
#include "info/meetings/folders/staged_folder.h"
#include "info/meetings/user_manager.h"
#include "info/workspace/documents/touched_votes.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/text.h"

#include <algorithm>

namespace {

namespace text {
constexpr uint32_t NotSaved = 17148, NotRenamed = 48033, NotDeleted = 14919, ReplaceWithVotes = 48030,
                   ReplaceVoters = 48037, Exists = 17139;
}

std::string TempFolder()
{
    const std::string folder = BaseApp->GetTempDir();
    return folder.empty() ? folder : folder + '\\';
}

CMtgIni IniBeside(const FileSetManager& set)
{
    return CMtgIni(set.GetFolder() + std::string(_MtgIni));
}

// The set is gone from its meeting.
void Forget(MtgDocManager& manager, const FileSetManager& set)
{
    CMtgIni ini = IniBeside(set);
    if (!ini.Exists())
        return;
    manager.Users().ClearMeeting(&ini, set.GetName() + set.GetDefExt(), set.GetTool());
    if (set.GetTool() == tool::Roster && host::SameNoCase(ini.GetActiveRoster(), set.GetName()))
        ini.SetActiveRoster({});
}

} // namespace

std::vector<std::unique_ptr<FileSetManager>> InSubMeetings(const FileSetManager& set)
{
    std::vector<std::unique_ptr<FileSetManager>> sets;
    const CPathManager folder(set.GetFolder());
    if (!folder.IsConsolidated() || folder.InSubMeeting() || set.GetTool() == tool::Roster)
        return sets;
    for (const std::string& name : DirectoryList(set.GetFolder())) {
        auto there = MakeSetManager(set.GetTool(), set.GetFolder() + name, set.GetName());
        if (!_fileExists(there->GetDefPath(), true))
            sets.push_back(std::move(there));
    }
    return sets;
}

std::vector<std::unique_ptr<FileSetManager>> InAllMeetings(const FileSetManager& set)
{
    std::vector<std::unique_ptr<FileSetManager>> sets = InSubMeetings(set);
    sets.insert(sets.begin(), MakeSetManager(set.GetTool(), set.GetFolder(), set.GetName()));
    return sets;
}

std::vector<std::string> AllFilesOf(const FileSetManager& set)
{
    std::vector<std::string> paths;
    for (const auto& there : InSubMeetings(set))
        std::ranges::copy(there->Files(), std::back_inserter(paths));
    std::ranges::copy(set.Files(), std::back_inserter(paths));
    return paths;
}

bool HasVotes(const FileSetManager& set)
{
    TouchedVotes votes;
    if (set.GetTool() == tool::Roster)
        votes.AddOfRoster(set.GetFolder(), set.GetName() + set.GetDefExt());
    else
        votes.Add(set);
    return votes.Any();
}

uint32_t ConfirmReplace(TWindow* parent, MtgDocManager& manager, const FileSetManager& old, uint32_t question)
{
    if (AllFilesOf(old).empty())
        return control::Yes;
    if (HasVotes(old))
        question = old.GetTool() == tool::Roster ? text::ReplaceVoters : text::ReplaceWithVotes;
    return DoPathConfirm(parent, question, manager.Paths(), host::Upper(old.GetName()));
}

bool IsFreeInSubMeetings(TWindow* parent, const FileSetManager& set, const std::string& name)
{
    for (const auto& there : InSubMeetings(set))
        if (!there->Files().empty() &&
            _fileExists(MakeSetManager(set.GetTool(), there->GetFolder(), name)->GetDefPath(), true)) {
            DoPathError(parent, text::Exists, CPathManager(there->GetFolder()), host::Upper(name));
            return false;
        }
    return true;
}

void RenameInSubMeetings(MtgDocManager& manager, const std::vector<std::unique_ptr<FileSetManager>>& sets,
                         const std::string& name)
{
    for (const auto& set : sets) {
        const std::string oldFile = set->GetName() + set->GetDefExt();
        if (!set->Files().empty() && !set->Rename(name)) {
            DoMessage(text::NotRenamed, {set->GetFolder() + set->GetName(), name});
            continue;
        }
        CMtgIni ini = IniBeside(*set);
        manager.Users().CheckMeeting(&ini, oldFile, name + set->GetDefExt(), set->GetTool());
    }
}

bool TrashSet(MtgDocManager& manager, const FileSetManager& set)
{
    if (!manager.CloseByPath(set.GetDefPath()))
        return false;
    for (const std::string& path : AllFilesOf(set)) {
        if (host::TrashFile(path) != FileError::None) {
            DoMessage(text::NotDeleted, {path});
            return false;
        }
    }
    for (const auto& there : InAllMeetings(set))
        Forget(manager, *there);
    return true;
}

// The whole meeting changes in one step, as votes of the old set may lie in several of its folders.
bool ReplaceSet(MtgDocManager& manager, const FileSetManager& from, const FileSetManager& to, WithVotes votes)
{
    const std::vector<std::string> design = from.DesignFiles();
    CPathManager home;
    if (!home.SetPath(to.GetFolder()) || home.GetMasterName().empty())
        return false;
    StagedFolder staged(TreeFolder(home).UpTo(FolderLevel::Meeting), StagedFolder::Failures::LeftToCaller);
    if (design.empty() || !manager.CloseByPath(to.GetDefPath()) || !staged.BeginAsItIs())
        return false;
    const auto remove = [&](const std::string& path) {
        const FileError error = host::DeleteFile(staged.Staged(path));
        return error == FileError::None || error == FileError::NotFound;
    };
    const auto addTo = [&](const std::string& folder) {
        return [&](const std::string& path) {
            const std::string copy = staged.Staged(folder + to.GetName() + host::SplitPath(path).Ext);
            return host::CopyFile(path, copy) == FileError::None && host::SetReadOnly(copy, false) == FileError::None;
        };
    };
    // Seen from a sub-meeting, a set of the master meeting has votes there as well.
    if (!std::ranges::all_of(AllFilesOf(*MakeSetManager(to.GetTool(), to.GetFolder(), to.GetName())), remove) ||
        !std::ranges::all_of(AllFilesOf(to), remove) ||
        (votes == WithVotes::Yes && !std::ranges::all_of(from.DataFiles(), addTo(to.GetDataFolder()))) ||
        !std::ranges::all_of(design, addTo(to.GetFolder())) || !staged.Commit(StagedFolder::Old::Recycle))
        return false;
    IniBeside(to).RemoveFileData(to.GetName() + to.GetDefExt()); // where the person last was in the old one
    return true;
}

bool InstallSet(MtgDocManager& manager, const FileSetManager& from, const FileSetManager& to, WithVotes votes)
{
    if (!manager.CloseByPath(to.GetDefPath()))
        return false;
    if (!ReplaceSet(manager, from, to, votes)) {
        DoMessage(text::NotSaved, {to.GetDefPath()});
        return false;
    }
    if (to.IsUntitled()) // it has a name now, whatever it had when it was packed
        MakeSetManager(to.GetDefPath())->SetUntitled(false);
    return true;
}

ScratchFolder::ScratchFolder() : Path(TempFolder())
{
    Clear();
}

ScratchFolder::~ScratchFolder()
{
    Clear();
}

bool ScratchFolder::Expand(const std::string& archive) const
{
    return !Path.empty() && Expander(*BaseApp, archive, Path, false).Expand();
}

std::vector<std::string> ScratchFolder::Files() const
{
    std::vector<std::string> paths;
    if (Path.empty())
        return paths;
    for (const std::string& name : FileList(Path, "", false))
        paths.push_back(Path + name);
    return paths;
}

std::vector<std::unique_ptr<FileSetManager>> ScratchFolder::Sets(int tool) const
{
    std::vector<std::unique_ptr<FileSetManager>> sets;
    for (const std::string& path : Files()) {
        if (GetToolId(host::SplitPath(path).Ext) == tool)
            sets.push_back(MakeSetManager(path));
    }
    return sets;
}

void ScratchFolder::Clear() const
{
    for (const std::string& path : Files()) {
        host::SetReadOnly(path, false);
        host::DeleteFile(path);
    }
}
