// New users, meetings and sub-meetings: blank, from a template or backup, or as a copy.

#include "core/app/base_app.h"
#include "core/dialogs/boxes/wait.h"
#include "info/meetings/dialogs/copy_folder_dialog.h"
#include "info/meetings/dialogs/new_folder_dialog.h"
#include "info/meetings/dialogs/pick_archive_dialog.h"
#include "info/meetings/folders/filling.h"
#include "info/meetings/folders/saving_as.h"
#include "info/meetings/texts.h"
#include "info/meetings/user_manager.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

namespace text {
constexpr uint32_t Restoring = 19849, ReplaceMeeting = 41040;
}

namespace {

// Makes one folder in `home`. Afterwards the working model names it.
class Creation
{
public:
    Creation(CUserManager& users, TWindow* parent, const TreeFolder& home) : Users(users), Parent(parent), Home(home) {}

    // The name is told when the folder lies in `home`; of a user only when it is blank.
    bool Run(std::string& newName)
    {
        // Cleared first, so that a cancelled or failed run cannot leave an old name with the
        // caller.
        newName.clear();
        NewFolder wanted;
        // The tests run in this order: without a valid home no dialog opens, and without an
        // accepted answer nothing is made.
        if (!Home.IsValid() || !Ask(wanted) || !Make(wanted))
            return false;
        const TreeFolder made(Users.WorkingModel);
        // The parent is compared because an archive can be restored into another home than the one
        // the dialog began with.
        if (made.Parent() == Home && (made.Level() != FolderLevel::User || wanted.Kind == NewFolder::From::Blank))
            newName = made.Name();
        return true;
    }

private:
    TreeFolder Named(const TreeFolder& home, const std::string& name, bool master) const
    {
        // ForChildren picks by the level of `home`, so `master` matters only below a user: there
        // true gives a master meeting and false a plain one. In a master meeting the child is a
        // sub-meeting whatever `master` says.
        return home.Child(name, home.ForChildren(FolderLevel::User, master ? FolderLevel::Master : FolderLevel::Meeting,
                                                 FolderLevel::SubMeeting));
    }

    bool Ask(NewFolder& wanted)
    {
        // A name that is not free brings the dialog back with the same `wanted`, until it is free
        // or the person cancels. For the other kinds the name is not tested here, as a later
        // dialog settles it.
        while (NewFolderDlg(Parent, Home, wanted).Execute() == control::Ok) {
            if (wanted.Kind != NewFolder::From::Blank ||
                Users.IsNameFree(Parent, Named(Home, wanted.Name, wanted.Master)))
                return true;
        }
        return false;
    }

    bool Make(const NewFolder& wanted)
    {
        switch (wanted.Kind) {
        case NewFolder::From::Template:
            return FromArchive(Shelf::Templates);
        case NewFolder::From::Backup:
            return FromArchive(Shelf::Backups);
        case NewFolder::From::Copy:
            return AsCopy();
        default:
            return Blank(Named(Home, wanted.Name, wanted.Master));
        }
    }

    // The folder must be in place before the model opens it, and the model must name it before its
    // ini can be updated.
    bool Blank(const TreeFolder& folder)
    {
        if (!MakeBlankFolder(Users.App, folder))
            return false;
        IniPathManager& model = Users.WorkingModel;
        folder.OpenIn(model);
        // For the meeting levels the answer rests on the ini being there once the model has opened
        // the folder. For a user it is replaced by what SetTemplateUsr answers.
        bool written = folder.OpenIni()->Exists();
        if (folder.Level() == FolderLevel::User) {
            Users.SetTemplateSource();
            written = model.SetTemplateUsr(Users.TemplateSource);
        } else
            folder.Level() == FolderLevel::SubMeeting ? model.UpdateSubMtgIni() : model.UpdateMasterIni();
        if (!written)
            Users.App.DoMessage(text::CannotUseFile, {folder.IniPath()});
        return written;
    }

    bool FromArchive(Shelf shelf)
    {
        PickedArchive picked{Home};
        // `picked` lives outside the loop, so a refused name or a No to replacing leads back to
        // the dialog with the last choice still in it.
        while (PickArchiveDlg(Parent, Users, shelf, picked).Execute() == control::Ok) {
            const std::string extension = host::SplitPath(picked.Path).Ext;
            // Whether a master meeting comes out is read from the archive's extension, compared
            // without regard to case with the one that master meetings have on this shelf.
            const TreeFolder folder = Named(picked.Home, picked.Name,
                                            host::SameNoCase(extension, TraitsOf(FolderLevel::Master).ExtOn(shelf)));
            // Only a backup may replace, and only a meeting. An existing user, or any target of a
            // template, goes through IsNameFree instead.
            const bool replaces = shelf == Shelf::Backups && folder.Level() != FolderLevel::User && folder.Exists();
            if (replaces ? MayReplace(folder) : Users.IsNameFree(Parent, folder))
                return Restore(picked.Path, folder);
        }
        return false;
    }

    bool MayReplace(const TreeFolder& folder)
    {
        // ConfirmGoing also tests rights, locks and votes. The meeting is closed only after a Yes,
        // so a refusal leaves it open.
        return Users.ConfirmGoing(Parent, folder, text::ReplaceMeeting) == control::Yes && Users.CloseMeetingIn(folder);
    }

    bool Restore(const std::string& archive, const TreeFolder& folder)
    {
        ZTWaitMessage wait(Parent, GetString(text::Restoring));
        if (!RestoreFolder(Users.App, archive, folder))
            return false;
        // Taken down by hand, since the conversion offered next would otherwise stand beside the
        // wait message.
        wait.KillMessage();
        FinishUnpacking(Users.App, folder);
        // Set only after success: a failed restore leaves the working model as it was, and Run
        // reads the new folder from it.
        Users.WorkingModel.Copy(folder.Model());
        return true;
    }

    bool AsCopy()
    {
        // The dialog starts from `Home` and writes the chosen folder into `source`. MayUse is
        // asked about that choice before any of it is copied.
        TreeFolder source = Home;
        return CopyFolderDlg(Parent, Home, source).Execute() == control::Ok && Users.MayUse(Parent, source) &&
               SaveFolderAs(Users, Parent, source, Home, false);
    }

    CUserManager& Users;
    TWindow* Parent;
    const TreeFolder Home;
};

} // namespace

bool CUserManager::CreateUser(TWindow* parent, DriveBox& drives, std::string& newName)
{
    return Creation(*this, parent, TreeFolder(drives.GetText())).Run(newName);
}

bool CUserManager::CreateMtg(TWindow* parent, DriveBox& drives, UserBox& users, std::string& newName)
{
    return Creation(*this, parent, TreeFolder(drives.GetText()).Child(users.GetText())).Run(newName);
}

bool CUserManager::CreateSubMtg(TWindow* parent, DriveBox& drives, UserBox& users, MeetingBox& meetings,
                                std::string& newName)
{
    const TreeFolder master = TreeFolder(drives.GetText()).Child(users.GetText()).Child(meetings.GetText());
    // Only a master meeting can hold sub-meetings. For a plain meeting no dialog opens and the
    // answer is false.
    return master.Level() == FolderLevel::Master && Creation(*this, parent, master).Run(newName);
}
