/*
 * Copies, renames, deletes and write-protects sets of files in a source folder and, where asked,
 * in the folders below it. The functions for sets call Begin first, which clears Cancelled and
 * checks the source folder; FoldersOf and FilesOf then list names, and ForEach runs an action on
 * them. Questions and reports go through Show, whose answer decides whether a file is replaced or
 * deleted. Cancelled carries a cancel from TryCopy out through nested ForEach calls.
 */
#include "core/util/files/file_manager.h"

#include "core/app/base_app.h"
#include "core/util/files/file_lists.h"
#include "core/util/files/files.h"
#include "platform/host/files/files.h"

#include <algorithm>

using host::JoinPath;

namespace {

// MayReplace and MayDelete are questions, whose answer is compared with Yes or Cancel; the others
// only report.
enum : uint32_t
{
    CannotSelectDrive = 14010,
    CopyFailed = 14011,
    NoSuchFolder = 14916,
    DeleteFailed = 14919,
    MayReplace = 17909,
    MayDelete = 17910
};

enum : uint32_t
{
    Cancel = 2,
    Yes = 6
};

uint32_t ShowBox(uint32_t id, const std::string& text)
{
    return DoMessage(id, {text});
}

// What a tree consists of, as paths below its top, which comes first and is empty.
std::vector<std::string> FoldersOf(const std::string& top, FileManager::SubFolders subFolders)
{
    std::vector<std::string> folders = {""};
    // The list grows while it is walked, level by level, so a parent stands before its children:
    // "", "a", "b", "a/x". DeleteFiles relies on this order.
    for (size_t i = 0; subFolders == FileManager::SubFolders::Include && i < folders.size(); ++i) {
        // A copy, because push_back below may move the strings.
        const std::string parent = folders[i];
        // Links are left out, since one that leads back to a folder above would keep this going.
        for (const FileInfo& info : host::ListFolder(JoinPath(top, parent), "*", host::ListKind::Folders))
            if (!info.Link)
                folders.push_back(parent.empty() ? info.Name : JoinPath(parent, info.Name));
    }
    return folders;
}

std::string Below(const std::string& top, const std::string& folder)
{
    return folder.empty() ? top : JoinPath(top, folder);
}

std::vector<std::string> FilesOf(const std::string& folder, std::string_view mask)
{
    return FileList(folder, mask, false);
}

std::vector<std::string> FilesOf(const std::string& folder, const FileFilter& filter)
{
    std::vector<std::string> names = FilesOf(folder, "");
    std::erase_if(names, [&](const std::string& name) { return !filter.Takes(name); });
    return names;
}

std::string Renamed(const std::string& name, std::string_view newName)
{
    return std::string(newName) + host::SplitPath(name).Ext;
}

} // namespace

// True when the action succeeded for each name, and so for no names at all. Cancelled is looked at
// only after a failure, so an action that cancels must return false too; the outer call of a
// nested pair then sees the same flag and stops as well.
template <class Action>
bool FileManager::ForEach(const std::vector<std::string>& names, Action act) const
{
    bool done = true;
    for (const std::string& name : names) {
        if (act(name))
            continue;
        done = false;
        if (How.StopOnError || Cancelled)
            break;
    }
    return done;
}

FileManager::FileManager(Options options, ShowMessage show) : Show(show ? std::move(show) : ShowBox), How(options) {}

FileManager::FileManager(Options options, std::string_view sourceDir, ShowMessage show)
    : FileManager(options, std::move(show))
{
    SetSourceDir(sourceDir);
}

void FileManager::SetSourceDir(std::string_view folder)
{
    SourceDir = host::FullPath(folder);
}

// Gives nothing when no source was set, without a message, or when the folder is missing, after a
// message about the drive or the folder.
std::optional<std::string> FileManager::Begin()
{
    Cancelled = false;
    if (!SourceDir || host::FolderExists(*SourceDir))
        return SourceDir;
    const bool hasDrive = _drvExists(SourceDir->front());
    Show(hasDrive ? NoSuchFolder : CannotSelectDrive, hasDrive ? *SourceDir : SourceDir->substr(0, 2));
    return std::nullopt;
}

bool FileManager::MakeTarget(const std::string& folder) const
{
    const bool made = ZTMakeDirectory(folder);
    if (!made)
        Show(NoSuchFolder, folder);
    return made;
}

std::vector<std::string> FileManager::GetSourceSet(std::string_view mask)
{
    const auto source = Begin();
    return source ? FilesOf(*source, mask) : std::vector<std::string>();
}

std::vector<std::string> FileManager::GetSourceFiles(const FileFilter& filter)
{
    const auto source = Begin();
    return source ? FilesOf(*source, filter) : std::vector<std::string>();
}

bool FileManager::CopyFileSet(std::string_view targetDir, std::string_view mask, std::string_view newName)
{
    const std::string target(targetDir);
    const std::vector<std::string> names = GetSourceSet(mask);
    // An empty set is a failure here, and no target folder is made for it. A skipped file counts
    // as done.
    return !names.empty() && MakeTarget(target) && ForEach(names, [&](const std::string& name) {
        return TryCopy(JoinPath(*SourceDir, name), JoinPath(target, Renamed(name, newName))) != Result::Failed;
    });
}

bool FileManager::RenameFileSet(std::string_view mask, std::string_view newName)
{
    const auto source = Begin();
    // The names are listed before the first rename, so a file whose new name fits the mask is not
    // met again.
    return source && ForEach(FilesOf(*source, mask), [&](const std::string& name) {
               return host::MoveFile(JoinPath(*source, name), JoinPath(*source, Renamed(name, newName))) ==
                      FileError::None;
           });
}

bool FileManager::CopyFiles(std::string_view targetDir, const FileFilter& filter, SubFolders subFolders)
{
    const auto source = Begin();
    // The folders are listed before a target is made, so a new target inside the source is not
    // copied into itself.
    return source && ForEach(FoldersOf(*source, subFolders), [&](const std::string& folder) {
               const std::string from = Below(*source, folder), to = Below(std::string(targetDir), folder);
               return MakeTarget(to) && ForEach(FilesOf(from, filter), [&](const std::string& name) {
                          return TryCopy(JoinPath(from, name), JoinPath(to, name)) != Result::Failed;
                      });
           });
}

bool FileManager::CopyFile(std::string_view from, std::string_view to)
{
    Cancelled = false;
    // Unlike in the sets, a skipped file gives false here.
    return TryCopy(std::string(from), std::string(to)) == Result::Copied;
}

FileManager::Result FileManager::TryCopy(const std::string& from, std::string to)
{
    if (!How.Overwrite && _fileExists(to, false)) {
        std::string newName;
        bool go = true;
        const bool allowed = CanCopy(to, newName, go);
        Cancelled = !go;
        // A refusal skips this one file; a cancel is a failure, which makes ForEach look at
        // Cancelled and stop.
        if (!allowed)
            return go ? Result::Skipped : Result::Failed;
        to = newName.empty() ? to : newName;
    }
    if (host::CopyFile(from, to) == FileError::None)
        return Result::Copied;
    Show(CopyFailed, to);
    return Result::Failed;
}

// Yes allows the copy, Cancel clears go, and another answer leaves go set but refuses this file.
// newName is not touched, so TryCopy keeps its target.
bool FileManager::CanCopy(const std::string& path, std::string& newName, bool& go)
{
    const uint32_t answer = Show(MayReplace, path);
    go = answer != Cancel;
    return answer == Yes;
}

bool FileManager::Delete(const std::string& path, bool ask, bool recycle) const
{
    // An answer other than Yes leaves the file and still counts as success, so ForEach goes on.
    if ((ask && Show(MayDelete, path) != Yes) || removeFile(path, recycle))
        return true;
    Show(DeleteFailed, path);
    return false;
}

bool FileManager::DeleteFileSet(std::string_view mask, bool ask, bool recycle)
{
    const auto source = Begin();
    return source && ForEach(FilesOf(*source, mask),
                             [&](const std::string& name) { return Delete(JoinPath(*source, name), ask, recycle); });
}

bool FileManager::DeleteFiles(const FileFilter& filter, DeleteOptions options)
{
    const auto source = Begin();
    if (!source)
        return false;
    std::vector<std::string> folders = FoldersOf(*source, options.SubFolders ? SubFolders::Include : SubFolders::Leave);
    const bool deleted = ForEach(folders, [&](const std::string& folder) {
        const std::string path = Below(*source, folder);
        return ForEach(FilesOf(path, filter),
                       [&](const std::string& name) { return Delete(JoinPath(path, name), options.Ask, true); });
    });
    // After a failed deletion the folders are still tried unless StopOnError is set, but the
    // result stays false.
    if (!options.RemoveFolders || (!deleted && How.StopOnError))
        return deleted;
    // Turned round, children come before their parents, which could not be removed while they hold
    // a folder.
    std::reverse(folders.begin(), folders.end());
    folders.pop_back(); // the source folder itself
    return ForEach(folders,
                   [&](const std::string& folder) {
                       const FileError error = host::RemoveFolder(JoinPath(*source, folder));
                       // A folder that still holds files, because the filter or the user spared
                       // them, is no failure.
                       return error == FileError::None || error == FileError::NotEmpty;
                   }) &&
           deleted;
}

bool FileManager::ChangeReadOnly(bool readOnly, const FileFilter& filter, SubFolders subFolders)
{
    const auto source = Begin();
    return source && ForEach(FoldersOf(*source, subFolders), [&](const std::string& folder) {
               const std::string path = Below(*source, folder);
               return ForEach(FilesOf(path, filter), [&](const std::string& name) {
                   return host::SetReadOnly(JoinPath(path, name), readOnly) == FileError::None;
               });
           });
}
