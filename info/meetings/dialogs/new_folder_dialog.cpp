#include "info/meetings/dialogs/new_folder_dialog.h"

#include "platform/host/text.h"

namespace dialog {
constexpr uint32_t NewUser = 1963, NewMeeting = 1965, NewSubMeeting = 1967;
}

namespace {

constexpr uint32_t NameLabelId = 6545, MasterId = 6558;
constexpr uint32_t BlankId = 6569, CopyId = 6572; // in the order of NewFolder::From

} // namespace

NewFolderDlg::NewFolderDlg(TWindow* parent, const TreeFolder& home, NewFolder& wanted)
    : ZTUserInputDlg(parent, home.ForChildren(dialog::NewUser, dialog::NewMeeting, dialog::NewSubMeeting), wanted.Name),
      Wanted(wanted)
{
    FillInTitle(*this, host::Upper(home.ShortName()));
}

void NewFolderDlg::SetupWindow()
{
    ZTUserInputDlg::SetupWindow();
    Wanted.Kind = NewFolder::From::Blank;
    ZTCheck(BlankId, true);
    ZTCheck(MasterId, Wanted.Master);
}

void NewFolderDlg::EvCommand(uint32_t id, int code)
{
    if (code != notice::Clicked || id < BlankId || id > CopyId)
        return;
    Wanted.Kind = NewFolder::From(id - BlankId);
    EnableNameEdit(id == BlankId);
}

void NewFolderDlg::EnableNameEdit(bool on)
{
    if (!on) {
        Edit.Clear();
        ZTCheck(MasterId, false);
    }
    for (uint32_t id : {NameId, NameLabelId, MasterId})
        EnableItem(id, on);
    EnableItem(control::Ok, !on || !Edit.GetStrippedText().empty());
}

void NewFolderDlg::CmOk()
{
    Wanted.Master = ZTIsChecked(MasterId);
    ZTUserInputDlg::CmOk();
}
