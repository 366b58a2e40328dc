/*
 * Copies a meeting, master meeting or user folder, or packs it into an archive, from a listing
 * made beforehand. ListTree turns the source into a tree with one entry per folder, the top one
 * first and parents before what lies in them, holding the full paths of the files that come along.
 * CopyFiles and Compress check that tree, then hand it to CopyInto file by file or to Pack in one
 * go. A folder that could not be listed is noted in Unreadable and reported by IsListedWhole.
 */
#include "info/meetings/archive/dir_managers.h"

#include "core/app/base_app.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "info/meetings/archive/expander.h"
#include "info/meetings/folders/file_kinds.h"
#include "info/meetings/folders/tree_folder.h"
#include "info/meetings/texts.h"
#include "info/meetings/user_manager.h"
#include "info/workspace/files/path_manager.h"
#include "info/workspace/files/tool_set_managers.h"
#include "platform/host/files/trees.h"
#include "platform/host/text.h"

#include <algorithm>
#include <set>
#include <utility>

namespace {

// An empty part adds no separator, so the top folder, whose name is empty, leaves the other part
// unchanged.
std::string Joined(std::string_view folder, std::string_view name)
{
    return folder.empty() || name.empty() ? std::string(folder) + std::string(name) : host::JoinPath(folder, name);
}

// Without a backslash rfind gives npos, and npos + 1 wraps to 0, so the whole text is the name.
std::string LastName(std::string_view path)
{
    return std::string(path.substr(path.rfind('\\') + 1));
}

bool IsTemplateFolder(std::string_view path)
{
    return host::SameNoCase(LastName(path), sysfolder::Templates);
}

// Those of a meeting's masks that hold in its sub-meetings too.
std::string MasksBelow(std::string_view except)
{
    const std::string_view data = HasMasks(except, _SaveDataMask) ? _SaveDataMask
                                  : HasMasks(except, _DataMask)   ? _DataMask
                                                                  : "";
    return JoinMasks(data, HasMasks(except, _DefaultsMask) ? _DefaultsMask : "");
}

} // namespace

ArchivingManager::ArchivingManager(zt5xbaseApp& app, std::string_view source, Options options)
    : FileManager(options, source), App(app), Source(host::FullPath(source))
{
}

bool ArchivingManager::MakeFolder(std::string_view folder)
{
    const bool made = ZTMakeDirectory(folder);
    if (!made)
        Show(text::FolderNotMade, std::string(folder));
    return made;
}

bool ArchivingManager::Expand(std::string_view archiveName, std::string_view target, bool removeArchive, bool askEach)
{
    // An empty target is refused here, because Expander would take it for the current folder.
    return !target.empty() && Expander(App, host::JoinPath(Source, archiveName), target, removeArchive).Expand(askEach);
}

bool ArchivingManager::Pack(const std::vector<FolderFiles>& tree, std::string_view archiveName,
                            std::string_view archiveFolder, bool removeSources)
{
    return !archiveFolder.empty() && MakeFolder(archiveFolder) &&
           Compressor(App, host::JoinPath(archiveFolder, archiveName), removeSources).CompressTree(tree);
}

bool ToolBackupMgr::Compress(std::string_view archiveName, std::string_view archiveFolder, std::string_view mask,
                             bool removeSources)
{
    FolderFiles files;
    for (const std::string& name : mask.empty() ? std::vector<std::string>() : GetSourceSet(mask))
        files.Paths.push_back(host::JoinPath(Source, name));
    return !files.Paths.empty() && Pack({files}, archiveName, archiveFolder, removeSources);
}

MasterDirMgr::MasterDirMgr(zt5xbaseApp& app, std::string_view source, FolderParts parts, Options options)
    : ArchivingManager(app, source, options), Parts(parts)
{
}

bool MasterDirMgr::CopyFiles(std::string_view target, std::string_view except)
{
    Tree tree = ListTree(except, Purpose::Copy);
    if (Parts.DataApart)
        SetDataApart(tree);
    // Arrange comes last because it may change the tree; no file is copied until these checks
    // pass.
    if (!IsListedWhole() || !MayUse(tree) || !Arrange(tree))
        return false;
    bool done = true;
    for (const FolderFiles& folder : tree) {
        const std::string to = Joined(target, folder.Name);
        if (!MakeFolder(to))
            return false;
        for (const std::string& file : folder.Paths) {
            // CopyInto runs whatever `done` holds, so without StopOnError the copy goes on after a
            // failure and still answers false at the end.
            done &= CopyInto(to, file);
            if (!done && How.StopOnError)
                return false;
        }
    }
    return done;
}

// What the person chooses to skip is no failure.
bool MasterDirMgr::CopyInto(const std::string& folder, const std::string& file)
{
    std::string to = host::JoinPath(folder, LastName(file)), other;
    bool go = true;
    // When CanCopy refuses, `go` is the answer: true for a file that was skipped, false for a
    // failure. It may also name another target in `other`.
    if (MustAsk(to) && !CanCopy(to, other, go))
        return go;
    if (!other.empty())
        to = other;
    if (host::CopyFile(file, to) == FileError::None)
        return true;
    Show(text::CannotCopy, file);
    return false;
}

// The top folder must be first in the tree. Its data files are dropped and then listed afresh from
// the source, so they come along in the data folder even when `except` had left them out.
void MasterDirMgr::SetDataApart(Tree& tree)
{
    std::erase_if(tree.front().Paths, [](const std::string& path) { return IsOfKind(path, _SaveDataMask); });
    FolderFiles data{DataFolder()};
    for (const FileInfo& file : List("", host::ListKind::Files)) {
        if (const std::string path = host::JoinPath(Source, file.Name); IsOfKind(path, _SaveDataMask))
            data.Paths.push_back(path);
    }
    if (!data.Paths.empty())
        tree.push_back(std::move(data));
}

bool MasterDirMgr::MustAsk(const std::string& target) const
{
    return !How.Overwrite && _fileExists(target, false);
}

std::string MasterDirMgr::DataFolder() const
{
    return WithoutMasterExt(LastName(Source));
}

std::vector<FileInfo> MasterDirMgr::List(const std::string& name, host::ListKind kind)
{
    const std::string folder = Joined(Source, name);
    std::vector<FileInfo> list;
    std::vector<std::string> strangers;
    if (host::ListFolder(folder, "*", kind, list) != FileError::None ||
        host::ListStrangers(folder, strangers) != FileError::None)
        Unreadable = folder;
    std::erase_if(list, [&](const FileInfo& info) { return std::ranges::binary_search(strangers, info.Name); });
    // A folder is listed for files and again for subfolders; the second listing must not enter the
    // same strangers again.
    for (const std::string& stranger : kind == host::ListKind::Files ? strangers : std::vector<std::string>())
        Strangers.push_back(host::JoinPath(folder, stranger));
    return list;
}

// Sub-meetings and meetings may have passwords of their own.
bool MasterDirMgr::MayUse(const Tree& tree) const
{
    return std::ranges::all_of(
        tree, [&](const FolderFiles& folder) { return MayUseFolder(nullptr, Joined(Source, folder.Name)); });
}

// A folder that could not be listed must not pass for an empty one.
bool MasterDirMgr::IsListedWhole()
{
    if (Unreadable.empty())
        return true;
    // exchange clears the name while it is shown, so the next operation on this object does not
    // fail for an old reason.
    Show(text::FolderNotMade, std::exchange(Unreadable, ""));
    return false;
}

bool MasterDirMgr::Compress(std::string_view archiveName, std::string_view archiveFolder, std::string_view except,
                            bool removeSources)
{
    Tree tree = ListTree(except, removeSources ? Purpose::Move : Purpose::Archive);
    // What comes out again would no longer be a link.
    for (FolderFiles& folder : tree)
        std::erase_if(folder.Paths, [&](const std::string& path) {
            FileInfo info;
            return removeSources && host::GetFileInfo(path, info) == FileError::None && info.Link;
        });
    // With removeSources, Pack also deletes the files, so their folders can go afterwards. The
    // loop below ends before index 0, which is the source folder itself.
    if (!IsListedWhole() || !(removeSources || MayUse(tree)) || !Pack(tree, archiveName, archiveFolder, removeSources))
        return false;
    // The deepest first; one that still holds something stays.
    for (size_t i = tree.size() - 1; removeSources && i > 0; --i)
        host::RemoveFolder(Joined(Source, tree[i].Name));
    return true;
}

MasterDirMgr::Tree MasterDirMgr::ListTree(std::string_view except, Purpose purpose)
{
    Tree tree;
    ListMeeting(tree, "", except, purpose);
    // For a move the master's files must stay out: Pack removes what is in the tree, and the
    // master meeting would lose its sets.
    if (const TreeFolder folder{CPathManager(Source)};
        purpose != Purpose::Move && folder.Level() == FolderLevel::SubMeeting)
        AddSetsOfVotes(tree.front().Paths, folder.Parent().Path());
    return tree;
}

// A sub-meeting votes on the sets of its master meeting, which another master meeting does not have.
void MasterDirMgr::AddSetsOfVotes(std::vector<std::string>& files, const std::string& master) const
{
    std::set<std::string> sets;
    // The set's extension keeps one character of the votes file's. Index 0 is the dot, so ".W2X"
    // gives ".W2M". Upper makes names that differ in letter case one entry.
    for (const std::string& file : files)
        if (const host::PathParts parts = host::SplitPath(file); IsPollData(file))
            sets.insert(host::Upper(parts.Name + ".W" + parts.Ext.substr(2, 1) + 'M'));
    // Sets are added after the loop over `files`, as appending during it could invalidate its
    // iterators. One that the source holds itself is skipped.
    for (const std::string& set : sets)
        if (const std::string path = host::JoinPath(master, set);
            !host::FileExists(host::JoinPath(Source, set)) && host::FileExists(path))
            std::ranges::move(MakeSetManager(path)->DesignFiles(), std::back_inserter(files));
}

bool MasterDirMgr::StaysBehind(const std::string& folder, const std::string& file, std::string_view except) const
{
    const std::string extension = host::SplitPath(file).Ext;
    // A note stays behind only in the top folder and under that folder's own name: for BUDGET.CON,
    // BUDGET with the note extension. Other notes come along even when the mask is given.
    if (host::SameNoCase(extension, _MtgNoteExt))
        return folder.empty() && HasMasks(except, _MtgNoteMask) &&
               host::SameNoCase(file, WithoutMasterExt(LastName(Source)) + std::string(_MtgNoteExt));
    // An ini that is not a folder's own comes along, even if `except` names INI.
    if (host::SameNoCase(extension, ".INI") && !IsFolderIni(file))
        return false;
    return IsOfKind(host::JoinPath(Joined(Source, folder), file), except);
}

void MasterDirMgr::ListFiles(Tree& tree, const std::string& name, std::string_view except)
{
    // The entry is made before its files are known, so a copy creates folders without files too.
    // Compress relies on parents entering before their subfolders.
    FolderFiles& folder = tree.emplace_back(name);
    for (const FileInfo& file : List(name, host::ListKind::Files)) {
        // A template folder comes along whole; `except` is not applied to its files.
        if (IsTemplateFolder(name) || !StaysBehind(name, file.Name, except))
            folder.Paths.push_back(host::JoinPath(Joined(Source, name), file.Name));
    }
}

std::vector<std::string> MasterDirMgr::SubFoldersOf(const std::string& name, Purpose purpose)
{
    std::vector<std::string> folders;
    for (const FileInfo& folder : List(name, host::ListKind::Folders)) {
        // Links are not followed, which also keeps ListDeep from running in circles through a link
        // to a folder above.
        if (!folder.Link && (!IsTemplateFolder(folder.Name) || Parts.WithTemplate || purpose == Purpose::Move))
            folders.push_back(Joined(name, folder.Name));
    }
    return folders;
}

// Folders in a master meeting are its sub-meetings; those in others are the person's own, and belong to the meeting.
void MasterDirMgr::ListMeeting(Tree& tree, const std::string& name, std::string_view except, Purpose purpose)
{
    ListFiles(tree, name, except);
    const bool master = IsMasterName(LastName(Joined(Source, name)));
    // The branches differ in the masks passed down. With sub-meetings only the data and defaults
    // masks still apply below. Without them a copy leaves these folders out, while an archive that
    // keeps data takes them with the design mask added.
    for (const std::string& folder : SubFoldersOf(name, purpose)) {
        if (!master || IsTemplateFolder(folder))
            ListDeep(tree, folder, except, purpose);
        else if (Parts.WithSubMeetings)
            ListDeep(tree, folder, MasksBelow(except), purpose);
        // An archive without sub-meetings still keeps their votes, when it keeps any.
        else if (purpose != Purpose::Copy && !HasMasks(except, _DataMask))
            ListDeep(tree, folder, JoinMasks(_DesignMask, MasksBelow(except)), purpose);
    }
}

void MasterDirMgr::ListDeep(Tree& tree, const std::string& name, std::string_view except, Purpose purpose)
{
    ListFiles(tree, name, except);
    for (const std::string& folder : SubFoldersOf(name, purpose))
        ListDeep(tree, folder, except, purpose);
}

UserDirMgr::UserDirMgr(zt5xbaseApp& app, std::string_view source, FolderParts parts, bool stopOnError)
    : MasterDirMgr(app, source, {parts.WithTemplate, parts.WithSubMeetings, false},
                   {.Overwrite = true, .StopOnError = stopOnError})
{
}

void UserDirMgr::RemoveNoteMask(std::string& except)
{
    const size_t at = except.find(_MtgNoteMask);
    // One separator goes with the mask: the one before it, or at the start the one after it. With
    // ABC as the mask, "X|ABC|Y" loses 4 characters from index 1 and leaves "X|Y".
    if (at != except.npos)
        except.erase(at == 0 ? 0 : at - 1, _MtgNoteMask.size() + 1);
}

MasterDirMgr::Tree UserDirMgr::ListTree(std::string_view except, Purpose purpose)
{
    Tree tree;
    ListFiles(tree, "", except);
    // With templates, sub-meetings, design and data all left out, the meetings are not looked
    // into.
    if (!Parts.WithTemplate && !Parts.WithSubMeetings && HasMasks(except, _DesignMask) && HasMasks(except, _DataMask))
        return tree;
    std::string inMeetings(except);
    RemoveNoteMask(inMeetings);
    for (const std::string& meeting : SubFoldersOf("", purpose))
        ListMeeting(tree, meeting, inMeetings, purpose);
    return tree;
}
