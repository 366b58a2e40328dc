#include "info/toolfiles/tool_backup.h"

#include "core/app/base_app.h"
#include "core/dialogs/boxes/wait.h"
#include "core/util/files/files.h"
#include "core/util/files/tool_files.h"
#include "info/meetings/archive/compressor.h"
#include "info/meetings/boxes/drive_boxes.h"
#include "info/meetings/user_manager.h"
#include "info/toolfiles/set_transfer.h"
#include "info/toolfiles/shelf_page.h"
#include "info/workspace/documents/tool_set_doc.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"
#include "platform/host/text.h"

namespace {

namespace dialog {
constexpr uint32_t Restore = 1931, Backup = 1932, Manage = 1933;
}
namespace text {
constexpr uint32_t Caption = 19661, Exists = 16168, Restored = 17174, ReplaceSet = 17670, ReallyDelete = 17673,
                   ReplaceBackup = 17674, HasVotes = 19673, NoToolInside = 19670;
}
constexpr uint32_t UserLabel = 7223, UserBoxId = 7224, RestoreName = 7238, BackupName = 7239, ManageName = 7240;
constexpr uint32_t BackupList = 7241, KindBox = 7242, DriveBoxId = 7243, ActionBox = 7244;

constexpr THelpContext Help[] = {
    {8110400, 0, dialog::Restore}, {8110300, 0, dialog::Backup}, {8110500, 0, dialog::Manage}, {8110321, 0, UserBoxId},
    {8110331, 0, DriveBoxId},      {8110451, 0, KindBox},        {8110411, 0, RestoreName},    {8110311, 0, BackupName},
    {8115211, 0, ManageName},      {8110312, 0, BackupList},     {8110521, 0, ActionBox},
};

using Role = ShelfPage::Role;
constexpr ShelfPage::Layout BackupPage{Role::Save, dialog::Backup, BackupList, BackupName},
    RestorePage{Role::Load, dialog::Restore, BackupList, RestoreName},
    ManagePage{Role::Manage, dialog::Manage, BackupList, ManageName, ActionBox};

class ToolBase : public ShelfPage
{
public:
    ToolBase(ZTPropertySheet& sheet, MtgDocManager& manager, const Layout& layout)
        : ShelfPage(sheet, manager, layout, ::Help), Doc(manager.GetCurrentTool()),
          Users(this, UserBoxId, Does == Role::Save ? share::Add : share::Use, manager.Paths().GetUserName(), true)
    {
        ExistsText = text::Exists;
        DeleteText = text::ReallyDelete;
        if (Does != Role::Save)
            Kinds.emplace(this, KindBox, manager, Doc ? Doc->GetToolType() : tool::None);
        else if (Doc)
            Name->SetText(host::SplitPath(Doc->DocPath()).Name);
    }

    void SetupWindow() override
    {
        ShelfPage::SetupWindow();
        Drives.SetDirectory(Manager.Paths().GetDrive()[0]);
        FillUsers();
    }

    void EvCommand(uint32_t id, int code) override
    {
        if (code != notice::Selected || (id != DriveBoxId && id != UserBoxId && id != KindBox))
            return ShelfPage::EvCommand(id, code);
        if (id == DriveBoxId)
            FillUsers();
        Refill();
    }

private:
    int Tool() const { return Kinds ? Kinds->Tool() : Doc ? Doc->GetToolType() : tool::None; }
    std::string Root() const { return Drives.Letter() + (":\\" + Manager.Paths().GetDataRootPath()) + '\\'; }
    std::string UserFolder() const { return Users.GetCount() > 0 ? Root() + Users.GetSelString() + '\\' : Root(); }

    std::string Folder() const override { return UserFolder() + "BACKUP\\"; }
    std::string Extension() const override { return std::string(ToolExtension(Tool(), toolfile::Archive)); }
    int Access() const override
    {
        return Users.GetCount() > 0 ? AccessToUser(Manager, UserFolder()) : FileActionBox::FullAccess;
    }

    bool MayUse() override { return Users.GetCount() == 0 || MayUseFolder(this, Root() + Users.GetSelString()); }

    void FillUsers()
    {
        const bool any = Users.SetDirectory(Root(), Manager.Paths().GetUserName());
        EnableItem(UserBoxId, any);
        EnableItem(UserLabel, any);
    }

    bool Save(const std::string& name) override
    {
        if (!Doc || !Doc->CheckSetManager() || !MakeRoomFor(name, text::ReplaceBackup))
            return false;
        ZTWaitCursor wait;
        return Doc->NotifyViews(vn::FilesAreRead, true) &&
               Compressor(*BaseApp, PathOf(name), false).Compress(Doc->Set->Files());
    }

    bool Load(const std::string& newName) override
    {
        const auto target = MakeSetManager(Tool(), Manager.DataFolder(), newName);
        if (ConfirmReplace(this, Manager.Paths(), *target, text::ReplaceSet) != control::Yes)
            return false;
        const ScratchFolder scratch;
        if (!scratch.Expand(PathOf(Chosen())))
            return false;
        const auto sets = scratch.Sets(Tool());
        if (sets.empty()) {
            BaseApp->UserError(text::NoToolInside);
            return false;
        }
        const bool meetsRoster = !sets[0]->DataSets().empty() &&
                                 _fileExists(Manager.DataFolder() + ToolMask(tool::Roster, toolfile::Definition), true);
        if ((meetsRoster && BaseApp->UserYesNo(text::HasVotes) != control::Yes) ||
            !InstallSet(Manager, *sets[0], *target))
            return false;
        DoMessage(text::Restored, {host::Upper(newName)});
        return true;
    }

    ToolSetDoc* const Doc; // only the page that backs it up uses it after the beginning
    DriveBox Drives{this, DriveBoxId, true};
    AccessUserBox Users;
    std::optional<ToolKindBox> Kinds;
};

} // namespace

bool ToolBackup(TWindow* parent, MtgDocManager& manager, bool backup)
{
    ZTPropertySheet sheet(parent, text::Caption, {.HelpButton = true});
    ToolBase first(sheet, manager, backup ? BackupPage : RestorePage), manage(sheet, manager, ManagePage);
    return sheet.Execute() == control::Ok;
}
