#include "info/meetings/dialogs/location_dialog.h"

#include "core/app/base_app.h"
#include "core/dialogs/controls/validators.h"
#include "info/meetings/texts.h"
#include "info/toolfiles/browse_dialog.h"
#include "info/workspace/files/ini_files.h"

namespace dialog {
constexpr uint32_t Locations = 2007;
}
namespace text {
constexpr uint32_t Sounds = 19649, Pictures = 19650;
}

namespace {

constexpr uint32_t KindsId = 6733, FolderId = 6735;

} // namespace

LocationDlg::LocationDlg(TWindow* parent, CSysIni& ini)
    : ZTUserDlg(parent, dialog::Locations), Ini(ini), Folders{ini.GetSoundPath(), ini.GetGraphicPath()},
      Kinds(this, KindsId), Entry(this, FolderId)
{
}

void LocationDlg::SetupWindow()
{
    Kinds.AddString(GetString(text::Sounds));
    Kinds.AddString(GetString(text::Pictures));
    Kinds.SetSelIndex(0);
    ZTUserDlg::SetupWindow();
    Entry.SetText(ChosenFolder());
}

std::string& LocationDlg::ChosenFolder()
{
    return Folders[Kinds.GetSelIndex() > 0];
}

void LocationDlg::EvCommand(uint32_t id, int code)
{
    if (id == KindsId && code == notice::Selected)
        Entry.SetText(ChosenFolder());
    else if (id == FolderId && code == notice::Changed)
        EnableItem(control::Ok, !Entry.GetStrippedText().empty());
    else if (id == control::Browse && code == notice::Clicked)
        CmBrowse();
}

void LocationDlg::CmBrowse()
{
    std::string folder = Entry.GetStrippedText();
    if (BrowseDlg(this, folder).Execute() == control::Ok)
        Entry.SetText(ChosenFolder() = folder);
    Entry.SetFocus();
}

// Judged only here: a folder that has gone must not keep anybody from Cancel, or from the other kind.
void LocationDlg::CmOk()
{
    if (!CRVDirValidator(Empty::Refused).Valid(Entry.GetStrippedText(), Entry))
        return Entry.SetFocus();
    ChosenFolder() = Entry.GetStrippedText();
    if (Ini.SetSoundPath(Folders[0]) && Ini.SetGraphicPath(Folders[1]))
        ZTUserDlg::CmOk();
    else
        DoMessage(text::CannotUseFile, {Ini.GetIniPath()});
}
