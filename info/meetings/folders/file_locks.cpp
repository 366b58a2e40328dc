#include "info/meetings/folders/file_locks.h"

#include "core/app/base_app.h"
#include "core/util/files/file_manager.h"
#include "core/util/files/names.h"
#include "info/meetings/folders/file_kinds.h"
#include "info/meetings/folders/tree_folder.h"
#include "info/meetings/texts.h"
#include "info/workspace/files/ini_files.h"

namespace text {
constexpr uint32_t LockNotChanged = 41009;
}

namespace {

bool NoteLock(const TreeFolder& folder, bool lock)
{
    bool noted = true;
    for (const TreeFolder& child : folder.Children()) {
        if (child.OpenIni()->Exists())
            noted &= NoteLock(child, lock);
    }
    if (folder.OpenIni()->SetFileLock(lock))
        return noted;
    DoMessage(text::CannotUseFile, {folder.IniPath()});
    return false;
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

bool LockFiles(const TreeFolder& folder, bool lock)
{
    return folder.IsValid() && SetFilesReadOnly(folder.Path(), lock) && NoteLock(folder, lock);
}

bool IsUnlocked(std::string_view folder)
{
    const std::string locked = FindLockedFile(folder);
    if (!locked.empty())
        BaseApp->DoMessage(text::FilesAreLocked, MsgType::Error, {locked});
    return locked.empty();
}
