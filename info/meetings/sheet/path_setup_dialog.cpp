#include "info/meetings/sheet/path_setup_dialog.h"

#include "core/app/base_app.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "info/meetings/archive/dir_managers.h"
#include "info/meetings/folders/staged_folder.h"
#include "info/meetings/texts.h"
#include "info/workspace/files/ini_files.h"

namespace dialog {
constexpr uint32_t PathSetup = 1957;
}
namespace text {
constexpr uint32_t NoModelsAnywhere = 16152;
}

namespace {

constexpr uint32_t SourcesId = 6508, EmptyId = 6542, RemarkId = 41101;

// They hold nothing but their ini: what is made from them opens where it was left, and may keep templates.
bool MakeEmptyModels(const StagedFolder& user)
{
    using namespace sysfolder;
    CUsrIni userIni(user.File(_UsrIni));
    bool made = userIni.SetStartUpMode(StartUpMode::LastUsed) && userIni.SetTemplateAccess(share::Add);
    for (const std::string& model :
         {user.File(ModelMeeting), user.File(ModelMaster), host::JoinPath(user.File(ModelMaster), ModelSub)}) {
        made = made && ZTMakeDirectory(model) &&
               CMtgIni(host::JoinPath(model, _MtgIni)).SetStartUpMode(StartUpMode::LastUsed);
    }
    return made;
}

} // namespace

PathSetupDlg::PathSetupDlg(TWindow* parent, const TreeFolder& root)
    : ZTUserDlg(parent, dialog::PathSetup), ModelUser(root.Child(sysfolder::ModelUser)), Sources(this, SourcesId)
{
}

void PathSetupDlg::SetupWindow()
{
    const bool any = Sources.SetDirectory();
    if (!any)
        SetItemText(RemarkId, FormatText(GetString(text::NoModelsAnywhere), {ModelUser.Path().substr(2)}));
    ZTUserDlg::SetupWindow();
    ZTCheck(EmptyId, !any);
    EnableItem(EmptyId, !any);
}

void PathSetupDlg::EvCommand(uint32_t id, int code)
{
    if (id == EmptyId && code == notice::Clicked)
        EnableItem(control::Ok, ZTIsChecked(EmptyId));
}

void PathSetupDlg::CmOk()
{
    StagedFolder staged(ModelUser);
    bool made = staged.Begin();
    if (made && !ZTIsChecked(EmptyId)) {
        const TreeFolder source = TreeFolder(Sources.GetText()).Child(sysfolder::ModelUser);
        made = UserDirMgr(*BaseApp, source.Path(), {}).CopyFiles(staged.Path(), "");
    } else if (made && !(made = MakeEmptyModels(staged)))
        DoMessage(text::FolderNotMade, {ModelUser.Path()});
    Destroy(made && staged.Commit() ? control::Ok : control::Cancel);
}
