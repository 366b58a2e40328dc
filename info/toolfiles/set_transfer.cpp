#include "info/toolfiles/set_transfer.h"

#include "core/app/base_app.h"
#include "core/util/files/file_lists.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "info/meetings/archive/expander.h"
#include "info/meetings/dialogs/path_messages.h"
#include "info/meetings/folders/file_locks.h"
#include "info/meetings/user_manager.h"
#include "info/workspace/documents/touched_votes.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/files/failures.h"
#include "platform/host/files/trees.h"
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

// Moves the files of a document, in all folders where it has any. Unless all has been done, they move back.
class FileMoves
{
public:
    explicit FileMoves(const FileSetManager& set) : Failed(set.GetFolder() + set.GetName()) {}
    ~FileMoves()
    {
        for (; !Done.empty(); Done.pop_back())
            Done.back().From.empty() ? host::DeleteFile(Done.back().To)
                                     : host::MoveFile(Done.back().To, Done.back().From);
    }

    const std::string& WhatFailed() const { return Failed; }

    // The trash gets its files first. They wait beside their places, under names that no list shows, as copies do.
    bool Remove(const FileSetManager& set)
    {
        const uint64_t failures = host::DiskFailures();
        const std::vector<std::string> paths = AllFilesOf(set);
        if (host::DiskFailures() != failures) // votes that were not seen would be left behind
            return false;
        return std::ranges::all_of(paths, [&](const std::string& path) {
            const std::string aside = Beside(path, ".old");
            FileInfo info;
            const bool moved = host::GetFileInfo(path, info) == FileError::None && !info.ReadOnly &&
                               host::KeepInTrash(path) == FileError::None && Move(path, aside, host::Existing::Replace);
            (moved ? Removed.emplace_back() : Failed) = moved ? aside : path;
            return moved;
        });
    }
    // They get the name of `to`, and can be written to. What they are copied from may lie in their places.
    bool Copy(const std::vector<std::string>& paths, const std::string& folder, const FileSetManager& to)
    {
        return std::ranges::all_of(paths, [&](const std::string& path) {
            const std::string place = folder + to.GetName() + host::SplitPath(path).Ext, copy = Beside(place, ".copy");
            Done.push_back({"", copy});
            Copies.push_back({copy, place});
            return host::CopyFile(path, copy) == FileError::None && host::SetReadOnly(copy, false) == FileError::None;
        });
    }
    bool PutCopiesInPlace()
    {
        return std::ranges::all_of(Copies, [&](const Step& copy) { return Move(copy.From, copy.To); });
    }
    bool Rename(const SetList& sets, const std::string& name)
    {
        for (const auto& set : sets)
            for (const std::string& path : set->Files())
                if (!Move(path, host::FolderOf(path) + name + host::SplitPath(path).Ext))
                    return false;
        return true;
    }
    void Keep()
    {
        Done.clear();
        for (const std::string& path : Removed)
            host::DeleteFile(path);
    }

private:
    struct Step
    {
        std::string From, To; // the first is empty for a copy
    };

    static std::string Beside(const std::string& path, std::string_view extension)
    {
        const size_t name = path.rfind('\\') + 1;
        return path.substr(0, name) + '.' + path.substr(name) + std::string(extension);
    }

    bool Move(const std::string& from, const std::string& to, host::Existing old = host::Existing::Refuse)
    {
        const bool moved = host::MoveFile(from, to, old) == FileError::None;
        if (moved)
            Done.push_back({from, to});
        return moved;
    }

    std::vector<Step> Done, Copies;
    std::vector<std::string> Removed;
    std::string Failed;
};

// Votes in a folder that cannot be read would be left behind.
bool AreInReach(const SetList& sets)
{
    return std::ranges::all_of(sets, [](const auto& set) { return host::FolderExists(set->GetFolder()); });
}

// Their inis, and the votes that name the set, follow it to its new name.
void FollowName(MtgDocManager& manager, const SetList& sets, const std::string& name)
{
    for (const auto& set : sets) {
        CMtgIni ini = IniBeside(*set);
        manager.Users().CheckMeeting(&ini, set->GetName() + set->GetDefExt(), name + set->GetDefExt(), set->GetTool());
    }
}

} // namespace

SetList InSubMeetings(const FileSetManager& set)
{
    SetList sets;
    const TreeFolder master{CPathManager(set.GetFolder())};
    const bool liesThere = host::SameNoCase(master.File(""), set.GetFolder()); // and not in an old copy of all data
    if (master.Level() != FolderLevel::Master || !liesThere || set.GetTool() == tool::Roster)
        return sets;
    std::vector<TreeFolder> folders;
    bool known = master.ListChildren(folders);
    for (const TreeFolder& folder : folders) {
        auto there = MakeSetManager(set.GetTool(), folder.Path(), set.GetName());
        const Presence own = FilePresence(there->GetDefPath(), true);
        known &= own != Presence::Unknown;
        if (own == Presence::NotThere)
            sets.push_back(std::move(there));
    }
    // A folder that cannot be read makes a change fail, instead of leaving votes out.
    if (!known)
        sets.push_back(MakeSetManager(set.GetTool(), set.GetFolder() + '?', set.GetName()));
    return sets;
}

SetList InAllMeetings(const FileSetManager& set)
{
    SetList sets = InSubMeetings(set);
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

TouchedVotes VotesOf(const FileSetManager& set)
{
    TouchedVotes votes;
    if (set.GetTool() == tool::Roster)
        votes.AddOfRoster(set.GetFolder(), set.GetName() + set.GetDefExt());
    else
        votes.Add(set);
    return votes;
}

uint32_t ConfirmReplace(TWindow* parent, const CPathManager& place, const FileSetManager& old, uint32_t question)
{
    if (AllFilesOf(old).empty())
        return control::Yes;
    const TouchedVotes votes = VotesOf(old);
    if (votes.Any())
        question = old.GetTool() == tool::Roster ? text::ReplaceVoters : text::ReplaceWithVotes;
    const uint32_t answer = DoPathConfirm(parent, question, place, {host::Upper(old.GetName()), votes.Where()});
    return answer == control::Yes && !votes.MayGo(parent) ? control::No : answer;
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

bool RenameSet(MtgDocManager& manager, const FileSetManager& set, const std::string& name)
{
    if (!IsUnlocked(TreeFolder(CPathManager(set.GetFolder()))))
        return false; // the agendas that name it would not follow
    const SetList inSubMeetings = InSubMeetings(set);
    {
        FileMoves moves(set);
        if (!AreInReach(inSubMeetings) || !moves.Rename(InAllMeetings(set), name)) {
            BaseApp->DoMessage(text::NotRenamed, MsgType::Error, {moves.WhatFailed(), name});
            return false;
        }
        moves.Keep();
    }
    FollowName(manager, inSubMeetings, name);
    return true;
}

bool TrashSet(MtgDocManager& manager, const FileSetManager& set)
{
    if (!manager.CloseByPath(set.GetDefPath()))
        return false;
    FileMoves moves(set);
    if (!moves.Remove(set)) {
        DoMessage(text::NotDeleted, {moves.WhatFailed()});
        return false;
    }
    moves.Keep();
    for (const auto& there : InAllMeetings(set))
        Forget(manager, *there);
    return true;
}

bool ReplaceSet(MtgDocManager& manager, const FileSetManager& from, const FileSetManager& to, WithVotes votes)
{
    const std::vector<std::string> design = from.DesignFiles();
    const SetList inSubMeetings = votes == WithVotes::OfSubMeetingsToo ? InSubMeetings(from) : SetList();
    FileMoves moves(to);
    // Seen from a sub-meeting, a set of the master meeting has votes there as well.
    if (design.empty() || !AreInReach(inSubMeetings) ||
        (votes != WithVotes::No && !moves.Copy(from.DataFiles(), to.GetDataFolder(), to)) ||
        !moves.Copy(design, to.GetFolder(), to) ||
        !moves.Remove(*MakeSetManager(to.GetTool(), to.GetFolder(), to.GetName())) || !moves.Remove(to) ||
        !moves.Rename(inSubMeetings, to.GetName()) || !moves.PutCopiesInPlace())
        return false;
    moves.Keep();
    if (to.IsUntitled()) // it has a name now, whatever it had when it was packed
        MakeSetManager(to.GetDefPath())->SetUntitled(false);
    IniBeside(to).RemoveFileData(to.GetName() + to.GetDefExt()); // where the person last was in the old one
    FollowName(manager, inSubMeetings, to.GetName());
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
