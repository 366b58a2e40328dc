/*
 * Saves a user, a meeting or a sub-meeting as a copy, as an archive among the templates or
 * backups, or by way of the merge wizard. The CUserManager entry points turn the box texts into a
 * source and a home for SaveFolderAs, which shows the dialog and passes its SaveRequest to Save.
 * There access is checked and the open meeting stored before the kind of saving picks the branch.
 * The steps answer with an Outcome, so that a refusal leads back to the dialog with the same
 * request, while success or failure ends the loop.
 */
#include "info/meetings/folders/saving_as.h"

#include "core/app/base_app.h"
#include "core/dialogs/boxes/wait.h"
#include "core/util/files/files.h"
#include "info/meetings/dialogs/save_as_dialog.h"
#include "info/meetings/merge/merge_wizard.h"
#include "info/meetings/texts.h"
#include "info/meetings/user_manager.h"
#include "platform/host/files/paths.h"

namespace text {
constexpr uint32_t WritingArchive = 19850, Copying = 41013;
}

namespace {

// Keeps a failure, which ends the saving, apart from a refusal that the person can answer with
// another name or place.
enum class Outcome
{
    Done,
    Failed,
    AskAgain
};

Outcome OutcomeOf(bool done)
{
    return done ? Outcome::Done : Outcome::Failed;
}

// The level given to Child takes part in the check: CopyAsMaster gets the master extension added,
// while a plain meeting whose typed name already makes it a master comes out invalid.
TreeFolder CopyOf(const TreeFolder& source, const SaveRequest& request)
{
    switch (request.Kind) {
    case SaveKind::SubModel:
        // The model has a fixed name, so the name in the request is not used.
        return request.Home.Child(sysfolder::ModelSub);
    case SaveKind::CopyAsSub:
        return request.Home.Child(request.Name, FolderLevel::SubMeeting);
    case SaveKind::CopyAsMaster:
        return request.Home.Child(request.Name, FolderLevel::Master);
    default:
        // Any source but a user becomes a plain meeting here, also a master or a sub-meeting.
        return request.Home.Child(request.Name,
                                  source.Level() == FolderLevel::User ? FolderLevel::User : FolderLevel::Meeting);
    }
}

Outcome SaveCopy(CUserManager& users, TWindow* parent, const TreeFolder& source, const SaveRequest& request)
{
    const TreeFolder copy = CopyOf(source, request);
    // The model can have no other name, so it is not asked whether that one is free; the meeting
    // in it just has to be closed. The other copies need a free name.
    if (request.Kind == SaveKind::SubModel ? !users.CloseMeetingIn(copy) : !users.IsNameFree(parent, copy))
        return Outcome::AskAgain;
    // Lives to the end of the function, so it spans the whole copying.
    const ZTWaitMessage wait(parent, GetString(text::Copying));
    if (!CopyFolder(users.App, source, copy, request.Options))
        return Outcome::Failed;
    // The working model moves to the copy only once that is complete; after a failure it is left
    // alone here.
    copy.OpenIn(users.WorkingModel);
    return Outcome::Done;
}

Outcome SaveArchive(CUserManager& users, TWindow* parent, const TreeFolder& source, const SaveRequest& request)
{
    // Set before the checks, since the floppy test and the path of the shelf are both taken from
    // the working model. After a refusal it still names this home.
    users.WorkingModel.Copy(request.Home.Model());
    if (request.Kind == SaveKind::FloppyBackup && !users.FloppyPathOk(users.WorkingModel))
        return Outcome::AskAgain;
    const Shelf shelf = request.Kind == SaveKind::Template ? Shelf::Templates : Shelf::Backups;
    const std::string folder = TreeFolder(users.WorkingModel).ShelfPath(shelf);
    // The extension depends on the level of the source as well as on the shelf, so a user and a
    // meeting of the same name do not meet in one file.
    const std::string name = request.Name + std::string(source.Traits().ExtOn(shelf));
    // The name is tested with its extension, but the message shows just what was typed.
    if (!_isValidName(name)) {
        users.App.DoMessage(text::NameRefused, MsgType::Error, {request.Name});
        return Outcome::AskAgain;
    }
    if (users.FileExists(folder, name, source.Level() != FolderLevel::User))
        return Outcome::AskAgain;
    const ZTWaitMessage wait(parent, GetString(text::WritingArchive));
    return OutcomeOf(ArchiveFolderTo(users.App, source, host::JoinPath(folder, name), request.Options));
}

// Templates can be added where a user shares them.
Outcome Save(CUserManager& users, TWindow* parent, const TreeFolder& source, const SaveRequest& request)
{
    // Storing comes after the question of access, so a refused request stores nothing. It must
    // come before the branches below, which work from the files of the source.
    if ((request.Kind != SaveKind::Template && !users.MayUse(parent, request.Home)) || !users.StoreMeetingIn(source))
        return Outcome::AskAgain;
    switch (request.Kind) {
    case SaveKind::Merge:
        // The wizard gets the source alone; name, home and options of the request play no part.
        return OutcomeOf(MtgMergeWiz(parent, users, source).Run());
    case SaveKind::Template:
    case SaveKind::Backup:
    case SaveKind::FloppyBackup:
        return SaveArchive(users, parent, source, request);
    default:
        return SaveCopy(users, parent, source, request);
    }
}

// An empty `given` stands for what the box shows. The result is a view into one of the two
// arguments, so `shown` must outlive it; the callers keep the box texts in local strings for that.
std::string_view Or(std::string_view given, const std::string& shown)
{
    return given.empty() ? shown : given;
}

} // namespace

bool SaveFolderAs(CUserManager& users, TWindow* parent, const TreeFolder& source, const TreeFolder& home,
                  bool offerMerge)
{
    SaveRequest request{home, source.ShortName(),
                        source.Level() == FolderLevel::Master       ? SaveKind::CopyAsMaster
                        : source.Level() == FolderLevel::SubMeeting ? SaveKind::CopyAsSub
                                                                    : SaveKind::CopyAsNew};
    // The source is looked up again before each round. A source that has gone and a cancelled
    // dialog both give false, as a failed saving does.
    while (source.Exists() && SaveAsDlg(parent, source, request, offerMerge).Execute() == control::Ok) {
        if (const Outcome outcome = Save(users, parent, source, request); outcome != Outcome::AskAgain)
            return outcome == Outcome::Done;
    }
    return false;
}

bool CUserManager::SaveAsUser(TWindow* parent, DriveBox& drives, std::string_view user, std::string_view fromDrive)
{
    const std::string drive = drives.GetText();
    // Source and home may lie on different drives: with "D" in `fromDrive` and C in the box, the
    // user is read from D, while C is the home offered.
    return SaveFolderAs(*this, parent, TreeFolder(Or(fromDrive, drive)).Child(user), TreeFolder(drive), false);
}

bool CUserManager::SaveAsMtg(TWindow* parent, DriveBox& drives, UserBox& users, std::string_view meeting,
                             bool offerMerge, std::string_view fromDrive, std::string_view fromUser)
{
    const std::string drive = drives.GetText(), user = users.GetText();
    return SaveFolderAs(*this, parent, TreeFolder(Or(fromDrive, drive)).Child(Or(fromUser, user)).Child(meeting),
                        TreeFolder(drive).Child(user), offerMerge);
}

bool CUserManager::SaveAsSubMtg(TWindow* parent, DriveBox& drives, UserBox& users, MeetingBox& meetings,
                                std::string_view sub, std::string_view fromDrive, std::string_view fromUser,
                                std::string_view fromMaster)
{
    const std::string drive = drives.GetText(), user = users.GetText(), master = meetings.GetText();
    // Each level falls back on its own box, so a caller can give just the part that differs from
    // what is shown.
    const TreeFolder source =
        TreeFolder(Or(fromDrive, drive)).Child(Or(fromUser, user)).Child(Or(fromMaster, master)).Child(sub);
    return SaveFolderAs(*this, parent, source, TreeFolder(drive).Child(user).Child(master), false);
}
