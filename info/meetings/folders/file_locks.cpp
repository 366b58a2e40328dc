/*
 * Keeps two records of a lock in step: the read-only mark on the files and a note in the folder's
 * ini. LockFiles sets both, LockAsNoted restores the marks from the notes, and IsUnlocked reads
 * notes and marks together before files are changed.
 */
#include "info/meetings/folders/file_locks.h"

#include "core/app/base_app.h"
#include "core/util/files/file_manager.h"
#include "core/util/files/names.h"
#include "info/meetings/folders/file_kinds.h"
#include "info/meetings/folders/tree_folder.h"
#include "info/meetings/texts.h"
#include "info/workspace/files/ini_files.h"

#include <algorithm>

namespace text {
constexpr uint32_t LockNotChanged = 41009;
}

namespace {

bool NoteLock(const TreeFolder& folder, bool lock)
{
    bool noted = true;
    for (const TreeFolder& child : folder.Children()) {
        // A child without an ini is skipped together with what lies below it. A failure is
        // remembered, but the other children are still noted.
        if (const auto ini = child.OpenIni(); ini->Exists())
            noted &= NoteLock(child, lock);
    }
    if (folder.OpenIni()->SetFileLock(lock))
        return noted;
    DoMessage(text::CannotUseFile, {folder.IniPath()});
    return false;
}

bool IsNotedAbove(const TreeFolder& folder)
{
    // Starts with the folder itself and climbs to the root, as a lock covers all that lies below
    // it.
    return folder.Level() != FolderLevel::Root && (folder.OpenIni()->GetFileLock() || IsNotedAbove(folder.Parent()));
}

// As the inis in it say: what a person has copied from a CD is read-only, too.
std::string FindFileOfLock(const TreeFolder& folder)
{
    if (folder.OpenIni()->GetFileLock())
        return FindLockedFile(folder.Path());
    std::string found;
    // Once a file is found, the remaining children are passed over without a search.
    for (const TreeFolder& child : folder.Children())
        found = found.empty() ? FindFileOfLock(child) : found;
    return found;
}

} // namespace

bool SetFilesReadOnly(std::string_view folder, bool on)
{
    FileManager files({}, folder);
    if (files.ChangeReadOnly(on, FileFilter::Except(_DefaultsMask), FileManager::SubFolders::Include))
        return true;
    BaseApp->DoMessage(text::LockNotChanged, MsgType::Error, {folder});
    return false;
}

void LockAsNoted(const TreeFolder& folder)
{
    // A noted lock covers the whole tree below, so the walk goes down only where none is noted.
    if (folder.OpenIni()->GetFileLock())
        SetFilesReadOnly(folder.Path(), true);
    else
        std::ranges::for_each(folder.Children(), LockAsNoted);
}

bool LockFiles(const TreeFolder& folder, bool lock)
{
    // The note is written only after the files have been changed.
    const bool done = folder.IsValid() && SetFilesReadOnly(folder.Path(), lock) && NoteLock(folder, lock);
    // Where unlocking failed halfway, the inis that still note a lock get their files marked
    // again.
    if (!lock)
        LockAsNoted(folder);
    return done;
}

bool IsUnlocked(const TreeFolder& folder)
{
    // Under a noted lock each read-only file in the folder counts. Otherwise only those count that
    // lie in subfolders with a note of their own.
    const std::string locked = IsNotedAbove(folder) ? FindLockedFile(folder.Path()) : FindFileOfLock(folder);
    if (!locked.empty())
        BaseApp->DoMessage(text::FilesAreLocked, MsgType::Error, {locked});
    return locked.empty();
}
