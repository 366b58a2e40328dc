// A folder's content moves into one archive inside it, and out again.

#include "core/app/base_app.h"
#include "core/dialogs/boxes/wait.h"
#include "core/util/files/names.h"
#include "info/meetings/archive/dir_managers.h"
#include "info/meetings/archive/expander.h"
#include "info/meetings/dialogs/path_messages.h"
#include "info/meetings/folders/file_kinds.h"
#include "info/meetings/folders/file_locks.h"
#include "info/meetings/folders/filling.h"
#include "info/meetings/folders/tree_folder.h"
#include "info/meetings/texts.h"
#include "info/meetings/user_manager.h"

namespace text {
constexpr uint32_t ReallyCompress = 17645, CompressCaption = 19617, Unpacking = 41008;
constexpr uint32_t CompressingUser = 41042, CompressingMeeting = 41053, CompressingSub = 41054;
} // namespace text

namespace {

// Nothing on the disk is touched until the person has agreed, the meeting is closed and the lock
// is dealt with. The three callers differ only in how deep the folder lies.
bool Compress(CUserManager& users, TWindow* parent, const TreeFolder& folder, bool unlock)
{
    if (!folder.Exists())
        return false;
    // An archive with no ini beside it means that the content is packed already, which counts as
    // success. Where both are there, packing goes on.
    if (folder.IsArchived() && !folder.OpenIni()->Exists())
        return true;
    users.WorkingModel.Copy(folder.Model());
    if (!DoPathOk(parent, text::ReallyCompress, users.WorkingModel, {}, text::CompressCaption, PathNotice::Information))
        return false;
    // IsUnlocked goes by the locks that the inis note, so `unlock` passes over a noted lock
    // without a message. SetFilesReadOnly then clears the mark everywhere below, also on files
    // that are read-only without any noted lock.
    if (!users.CloseMeetingIn(folder) || !(unlock || IsUnlocked(folder)) || !SetFilesReadOnly(folder.Path(), false))
        return false;

    const ZTWaitMessage wait(parent, GetString(folder.Parent().ForChildren(
                                         text::CompressingUser, text::CompressingMeeting, text::CompressingSub)));
    // The archive takes the folder's own short name and is written into that same folder.
    const std::string archive = folder.ShortName() + std::string(folder.Traits().ArchiveExt);
    if (folder.Level() == FolderLevel::User)
        return UserDirMgr(users.App, folder.Path(), {}).Compress(archive, folder.Path(), _MtgNoteMask, true);
    return MasterDirMgr(users.App, folder.Path(), {}).Compress(archive, folder.Path(), _MtgNoteMask, true);
}

bool Expand(CUserManager& users, const TreeFolder& folder)
{
    // A folder that is not archived skips the unpacking, so expanding it again only asks whether
    // it exists and may be entered.
    if (folder.IsArchived()) {
        {
            // The inner braces take the wait message down before FinishUnpacking, which may put a
            // question about converting files.
            const ZTWaitMessage wait(users.App.MainWindow(), GetString(text::Unpacking));
            if (!Expander(users.App, folder.ArchivePath(), folder.Path(), true).Unpack())
                return false;
        }
        FinishUnpacking(users.App, folder);
    }
    // Entry is judged last, when the inis have come out of the archive.
    return folder.Exists() && users.MayEnter(nullptr, folder);
}

} // namespace

bool CUserManager::CompressUser(TWindow* parent, std::string_view drive, std::string_view user, bool unlock)
{
    return Compress(*this, parent, TreeFolder(drive).Child(user), unlock);
}

bool CUserManager::CompressMtg(TWindow* parent, std::string_view drive, std::string_view user, std::string_view meeting,
                               bool unlock)
{
    return Compress(*this, parent, TreeFolder(drive).Child(user).Child(meeting), unlock);
}

bool CUserManager::CompressSub(TWindow* parent, std::string_view drive, std::string_view user, std::string_view master,
                               std::string_view sub, bool unlock)
{
    return Compress(*this, parent, TreeFolder(drive).Child(user).Child(master).Child(sub), unlock);
}

bool CUserManager::ExpandUser()
{
    return Expand(*this, TreeFolder(CurrentModel).UpTo(FolderLevel::User));
}

bool CUserManager::ExpandMaster()
{
    return Expand(*this, TreeFolder(CurrentModel).UpTo(FolderLevel::Meeting));
}

bool CUserManager::ExpandSub()
{
    return Expand(*this, TreeFolder(CurrentModel));
}

bool CUserManager::ExpandMtgPath(std::string_view path)
{
    // A model of its own, so that expanding some other path leaves CurrentModel and WorkingModel
    // as they are. A path that it refuses is not expanded.
    CPathManager model;
    return model.SetPath(path) && Expand(*this, TreeFolder(model));
}
