// Gives a user own copies of the system's models, and takes them away again.

#include "core/app/base_app.h"
#include "core/dialogs/boxes/wait.h"
#include "info/meetings/archive/dir_managers.h"
#include "info/meetings/boxes/drive_boxes.h"
#include "info/meetings/dialogs/user_dialog_bases.h"
#include "info/meetings/folders/file_locks.h"
#include "info/meetings/folders/tree_folder.h"
#include "info/meetings/texts.h"
#include "info/meetings/user_manager.h"
#include "platform/host/files/trees.h"
#include "platform/host/text.h"

#include <algorithm>

namespace dialog {
constexpr uint32_t Propagate = 1976;
}

namespace {

constexpr uint32_t MeetingId = 6677, MasterId = 6676, SubId = 6675;

// Which models a user has of his own. PropagateUser compares the state found with the state wanted
// to see whether there is anything to do.
struct OwnModels
{
    bool Meeting, Master, Sub;
    bool operator==(const OwnModels&) const = default;
};

class PropagateDlg : public ZTUserDlg
{
public:
    PropagateDlg(TWindow* parent, std::string_view user, OwnModels& models)
        : ZTUserDlg(parent, dialog::Propagate), Models(models)
    {
        FillInTitle(*this, host::Upper(user));
    }

    void SetupWindow() override
    {
        ZTUserDlg::SetupWindow();
        ZTCheck(MeetingId, Models.Meeting);
        ZTCheck(MasterId, Models.Master);
        ZTCheck(SubId, Models.Sub);
    }

    void CmOk() override
    {
        // The caller's struct is written only on OK, so a cancelled dialog leaves it equal to the
        // state found.
        Models = {ZTIsChecked(MeetingId), ZTIsChecked(MasterId), ZTIsChecked(SubId)};
        ZTUserDlg::CmOk();
    }

private:
    // Refers to the caller's variable, which must outlive the dialog.
    OwnModels& Models;
};

// One master meeting with a sub-meeting model is enough for the box to be ticked, even if the
// others lack it.
bool AnyMasterHasSubModel(const TreeFolder& user)
{
    return std::ranges::any_of(user.Children(),
                               [](const TreeFolder& meeting) { return meeting.Child(sysfolder::ModelSub).Exists(); });
}

bool Give(zt5xbaseApp& app, const TreeFolder& model, const TreeFolder& copy, bool withSubFolders = true)
{
    // The empty mask leaves no kind of file out. Sub-folders come along unless the caller says
    // otherwise.
    if (model.Exists())
        return MasterDirMgr(app, model.Path(), {.WithSubMeetings = withSubFolders}).CopyFiles(copy.Path(), "");
    app.DoMessage(text::ModelMissing, {model.Path()});
    return false;
}

bool TakeAway(CUserManager& users, const TreeFolder& copy)
{
    // Nothing to take away is a success, so the models can be removed again after a run that
    // stopped halfway.
    if (!copy.Exists())
        return true;
    if (!IsUnlocked(copy))
        return false;
    if (host::TrashFolder(copy.Path()) != FileError::None) {
        users.App.DoMessage(text::CannotDelete, {copy.Path()});
        return false;
    }
    // When the current meeting lay in the removed folder, the model steps back out of it: from a
    // sub-meeting to its master, otherwise to the user. It must not go on naming a folder that has
    // gone.
    if (copy.Contains(TreeFolder(users.CurrentModel)))
        copy.Level() == FolderLevel::SubMeeting ? users.CurrentModel.NullSubMtg() : users.CurrentModel.NullMaster();
    return true;
}

} // namespace

// In each master meeting of the user but the model. An archived one is left alone.
bool CUserManager::DoPropagateSubs(const CPathManager& user, const CPathManager& system, bool remove)
{
    const TreeFolder model =
        TreeFolder(system).UpTo(FolderLevel::User).Child(sysfolder::ModelMaster).Child(sysfolder::ModelSub);
    // all_of stops at the first failure; the master meetings handled before it keep their change.
    return std::ranges::all_of(TreeFolder(user).UpTo(FolderLevel::User).Children(), [&](const TreeFolder& master) {
        // Answering true passes over a folder without ending the walk.
        if (master.Level() != FolderLevel::Master || master.IsModel() || master.IsArchived())
            return true;
        const TreeFolder copy = master.Child(sysfolder::ModelSub);
        return remove ? TakeAway(*this, copy) : Give(App, model, copy);
    });
}

void CUserManager::PropagateUser(TWindow* parent, DriveBox& drives, std::string_view name)
{
    using namespace sysfolder;
    const TreeFolder user = TreeFolder(drives.GetText()).Child(name);
    const TreeFolder system = TreeFolder(App.GetStartupPath()).Child(ModelUser);
    const TreeFolder meeting = user.Child(ModelMeeting), master = user.Child(ModelMaster);
    // Taken from the disk before the dialog opens, as each later step acts on the difference
    // between `had` and `wanted`.
    const OwnModels had = {meeting.Exists(), master.Exists(), AnyMasterHasSubModel(user)};
    OwnModels wanted = had;
    // The system's own user is refused, as its models are the source of all copies. The meeting is
    // closed last, so that a cancelled or unchanged dialog does not close it.
    if (!user.Exists() || user == system || PropagateDlg(parent, name, wanted).Execute() != control::Ok ||
        wanted == had || !CloseMeetingIn(user))
        return;

    const ZTWaitMessage wait(parent);
    if (wanted.Master != had.Master) {
        // The master meetings are reached only when the user's own model master was given or
        // removed without failure.
        if (wanted.Master ? Give(App, system.Child(ModelMaster), master, wanted.Sub) : TakeAway(*this, master))
            DoPropagateSubs(user.Model(), system.Model(), !wanted.Master);
    } else if (wanted.Sub != had.Sub) {
        const TreeFolder sub = master.Child(ModelSub);
        // Without a model master there is no place for the sub-meeting model in it, so only the
        // master meetings are treated. Where there is one, it must succeed first.
        if (!had.Master ||
            (wanted.Sub ? Give(App, system.Child(ModelMaster).Child(ModelSub), sub) : TakeAway(*this, sub)))
            DoPropagateSubs(user.Model(), system.Model(), !wanted.Sub);
    }
    // Independent of the two branches above: it runs even when they failed. The answer is dropped,
    // since Give and TakeAway tell of a missing model, a lock or a failed removal themselves.
    if (wanted.Meeting != had.Meeting)
        wanted.Meeting ? Give(App, system.Child(ModelMeeting), meeting) : TakeAway(*this, meeting);
}
