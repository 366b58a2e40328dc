/*
 * Builds folders and archives for new, restored, copied and saved meetings. A folder is first
 * filled in a StagedFolder, given its note or templates, and then committed to its real place, so
 * an early return leaves the target as it was. Copying and packing go through one manager chosen
 * by level, which also gathers the names of what it had to leave out. ArchiveFolderTo writes
 * straight to the archive's path and therefore moves the old archive to the trash first. A
 * restored folder still needs FinishUnpacking, which the caller runs.
 */
#include "info/meetings/folders/filling.h"

#include "core/app/base_app.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "info/meetings/archive/dir_managers.h"
#include "info/meetings/archive/expander.h"
#include "info/meetings/dialogs/left_out_dialog.h"
#include "info/meetings/folders/file_kinds.h"
#include "info/meetings/folders/file_locks.h"
#include "info/meetings/folders/staged_folder.h"
#include "info/meetings/texts.h"
#include "info/meetings/user_manager.h"
#include "info/workspace/files/ini_files.h"
#include "info/workspace/files/tool_set_managers.h"
#include "platform/host/files/files.h"
#include "platform/host/text.h"

#include <algorithm>
#include <memory>

namespace text {
constexpr uint32_t OntoItself = 41010;
}

namespace {

constexpr FileManager::Options Overwriting = {.Overwrite = true, .StopOnError = true};

// The user's own before the system's.
std::vector<TreeFolder> ModelsOf(const TreeFolder& folder)
{
    // The system's model user is sought as a child of the root above the folder's own user.
    const TreeFolder user = folder.UpTo(FolderLevel::User), system = user.Parent().Child(sysfolder::ModelUser);
    const std::string_view model = folder.Traits().Model;
    switch (folder.Level()) {
    case FolderLevel::User:
        return {system};
    case FolderLevel::SubMeeting:
        // From near to far: the model in its own master meeting, the one in the user's model
        // master, then the system's.
        return {folder.Parent().Child(model), user.Child(sysfolder::ModelMaster).Child(model),
                system.Child(sysfolder::ModelMaster).Child(model)};
    default:
        return {user.Child(model), system.Child(model)};
    }
}

bool CopyPlainFiles(const std::string& from, const std::string& to)
{
    return FileManager(Overwriting, from).CopyFiles(to, FileFilter::All(), FileManager::SubFolders::Leave);
}

// A user gets the system's, a meeting its user's.
bool TakeTemplates(StagedFolder& staged, const TreeFolder& folder)
{
    if (folder.Level() == FolderLevel::SubMeeting)
        return true;
    // ModelsOf gives a user just one entry, the system's, so front() is that. A meeting's parent
    // is its user.
    const TreeFolder giver = folder.Level() == FolderLevel::User ? ModelsOf(folder).front() : folder.Parent();
    const std::string from = giver.ShelfPath(Shelf::Templates), to = staged.File(sysfolder::Templates);
    if (_dirExists(from))
        return CopyPlainFiles(from, to);
    // With nothing to take, an empty templates folder is made, so that the new folder has one
    // either way.
    if (ZTMakeDirectory(to))
        return true;
    // Names the place where the folder was to be, as the staged path would mean nothing to the
    // person.
    DoMessage(text::FolderNotMade, {folder.ShelfPath(Shelf::Templates)});
    return false;
}

// The note of a folder travels by itself, as it takes the new name.
std::string MasksOf(SaveOptions options)
{
    // These masks tell what is left out, not what is taken: a wanted part adds nothing. With
    // Design on and PollData off, the result is the data mask and the note mask.
    return JoinMasks(JoinMasks(options.Design ? "" : _DesignMask, options.PollData ? "" : _DataMask), _MtgNoteMask);
}

std::unique_ptr<MasterDirMgr> ManagerOf(zt5xbaseApp& app, const TreeFolder& source, SaveOptions options)
{
    const FolderParts parts{options.Templates, options.SubMeetings, options.KeepDataApart};
    if (source.Level() == FolderLevel::User)
        return std::make_unique<UserDirMgr>(app, source.Path(), parts);
    return std::make_unique<MasterDirMgr>(app, source.Path(), parts);
}

// A sub-meeting that becomes a master meeting needs what it has used of its master: all but what it has a set of its
// own for.
bool TakeSetsOf(const TreeFolder& master, const std::string& to)
{
    for (const FileInfo& file : host::ListFolder(master.Path(), "*.W?M")) {
        const auto set = MakeSetManager(host::JoinPath(master.Path(), file.Name));
        // A file is passed over when it is no set, is a folder or is already there under that
        // name. Only then is Copy tried, and only its failure reaches the message.
        if (!set || file.Folder || host::FileExists(host::JoinPath(to, file.Name)) ||
            set->Copy(to, set->GetName(), false))
            continue;
        DoMessage(text::CannotUseFile, {set->GetDefPath()});
        return false;
    }
    return true;
}

bool CopyContent(zt5xbaseApp& app, const TreeFolder& source, const TreeFolder& copy, StagedFolder& staged,
                 SaveOptions options, std::vector<std::string>& leftOut)
{
    // An archived source travels as one file, renamed after the copy and its level. The options
    // cannot apply, since the archive is not opened.
    if (source.IsArchived())
        return staged.TakeFile(source.ArchivePath(), copy.ShortName() + std::string(copy.Traits().ArchiveExt));
    const auto manager = ManagerOf(app, source, options);
    if (!manager->CopyFiles(staged.Path(), MasksOf(options)) ||
        (options.KeepDataApart && !staged.TakeIni(source, source.ShortName())))
        return false;
    leftOut = manager->LeftOut();
    // Only a sub-meeting turned into a master meeting loses the master it borrowed from, and its
    // sets come along only when both the design and the sub-meetings were asked for.
    const bool withMaster = source.Level() == FolderLevel::SubMeeting && copy.Level() == FolderLevel::Master &&
                            options.Design && options.SubMeetings;
    return !withMaster || TakeSetsOf(source.Parent(), staged.Path());
}

// A backup and a copy bring the master's sets behind the votes. Where the master meeting has just the same, one is
// enough.
void DropSetsOf(const TreeFolder& master, const std::string& staged)
{
    for (const FileInfo& file : host::ListFolder(staged, "*.W?M", host::ListKind::Files)) {
        const auto set = MakeSetManager(host::JoinPath(staged, file.Name));
        // Sets of tools that are not lent give an empty list. all_of is true for that, but the
        // loop below then has nothing to delete.
        const std::vector<std::string> files =
            set && IsLent(set->GetTool()) ? set->DesignFiles() : std::vector<std::string>();
        // All files of a set must match the master's, name by name. One that differs or is missing
        // there keeps the whole set, as half a set would be of no use.
        if (std::ranges::all_of(files, [&](const std::string& path) {
                return SameContent(path, host::JoinPath(master.Path(), path.substr(path.rfind('\\') + 1)));
            }))
            for (const std::string& path : files)
                host::DeleteFile(path);
    }
}

bool PutInPlace(StagedFolder& staged, const TreeFolder& folder)
{
    // Sets are dropped while the folder is still staged, so the sub-meeting never appears with
    // doubles of its master's.
    if (folder.Level() == FolderLevel::SubMeeting)
        DropSetsOf(folder.Parent(), staged.Path());
    // An existing folder must be unlocked before it is replaced, and the old one goes to the
    // recycle bin.
    return folder.Exists() ? IsUnlocked(folder) && staged.Commit(StagedFolder::Old::Recycle) : staged.Commit();
}

// Backups of all users may lie in one folder: what is replaced may be somebody else's.
bool KeepOld(const std::string& path)
{
    // Nothing there to keep is as good as kept; any other error stops the caller before it
    // overwrites.
    const FileError kept = host::KeepInTrash(path);
    if (kept != FileError::None && kept != FileError::NotFound)
        DoMessage(text::CannotDelete, {path});
    return kept == FileError::None || kept == FileError::NotFound;
}

bool CopyBeside(const std::string& from, const std::string& to)
{
    const host::PathParts parts = host::SplitPath(to);
    ZTMakeDirectory(parts.Drive + parts.Dir);
    host::SetReadOnly(to, false); // as the copy of a locked file is
    return FileManager(Overwriting).CopyFile(from, to);
}

} // namespace

bool MakeBlankFolder(zt5xbaseApp& app, const TreeFolder& folder)
{
    StagedFolder staged(folder);
    if (!staged.Begin())
        return false;
    const std::vector<TreeFolder> models = ModelsOf(folder);
    const auto model = std::ranges::find_if(models, &TreeFolder::Exists);
    // Without a model the person is told, by the path of the last place looked in, but the folder
    // is still made and gets its templates.
    if (model == models.end())
        app.DoMessage(text::ModelMissing, {models.back().Path()});
    else if (!CopyPlainFiles(model->Path(), staged.Path()))
        return false;
    return TakeTemplates(staged, folder) && staged.Commit();
}

bool RestoreFolder(zt5xbaseApp& app, const std::string& archive, const TreeFolder& folder)
{
    const host::PathParts parts = host::SplitPath(archive);
    // The directory part ends with a backslash, which is cut off before the folder is tested:
    // "\Backups\" becomes "\Backups".
    if (!MayUseFolder(nullptr, parts.Drive + parts.Dir.substr(0, parts.Dir.size() - 1)))
        return false;
    StagedFolder staged(folder);
    // Each step needs the one before: the content is unpacked into the staged folder, the note
    // from beside the archive joins it, and only then is a folder in the way replaced.
    return staged.Begin() && Expander(app, archive, staged.Path(), false).Unpack() &&
           staged.TakeNote(_changeExt(archive, _MtgNoteExt)) && PutInPlace(staged, folder);
}

// In this order: locked files cannot be converted.
void FinishUnpacking(zt5xbaseApp& app, const TreeFolder& folder)
{
    OfferConversion(app, folder.Path());
    LockAsNoted(folder); // an archive does not keep that files were locked, but the inis in it do
}

bool CopyFolder(zt5xbaseApp& app, const TreeFolder& source, const TreeFolder& copy, SaveOptions options)
{
    // A copy inside its source would take itself in, and one around it would replace the very
    // files being read.
    if (copy.Contains(source) || source.Contains(copy)) {
        app.UserError(text::OntoItself);
        return false;
    }
    StagedFolder staged(copy);
    std::vector<std::string> leftOut;
    if (!staged.Begin() || !CopyContent(app, source, copy, staged, options, leftOut) ||
        !staged.TakeNote(source.NotePath()) || !PutInPlace(staged, copy))
        return false;
    // Told only after the copy is in place; a failed one has had its own message.
    TellLeftOut(leftOut);
    return true;
}

bool ArchiveFolderTo(zt5xbaseApp& app, const TreeFolder& source, const std::string& archive, SaveOptions options)
{
    const host::PathParts parts = host::SplitPath(archive);
    const std::string note = _changeExt(archive, _MtgNoteExt);
    // Both old files go before anything is written. Otherwise a source without a note would leave
    // the former note beside the new archive.
    if (!KeepOld(archive) || !KeepOld(note))
        return false;
    const auto manager = ManagerOf(app, source, options);
    // The path is handed over in two pieces: for "D:\B\QUIZ.X" these are "QUIZ.X" and "D:\B\". A
    // source that is archived already is copied as it is.
    const bool written = source.IsArchived() ? CopyBeside(source.ArchivePath(), archive)
                                             : manager->Compress(parts.Name + parts.Ext, parts.Drive + parts.Dir,
                                                                 MasksOf(options), false);
    // A source need not have a note; one that it has must arrive, or the whole is counted as
    // failed.
    if (!written || (_fileExists(source.NotePath(), false) && !CopyBeside(source.NotePath(), note)))
        return false;
    TellLeftOut(manager->LeftOut());
    return true;
}
