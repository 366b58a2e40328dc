// The page that names the installation's 16 sounds and chooses their files.

#include "core/app/base_app.h"
#include "core/dialogs/boxes/input_dialogs.h"
#include "core/dialogs/controls/validators.h"
#include "core/util/files/file_lists.h"
#include "info/settings/look_feel/look_feel_page.h"
#include "info/toolfiles/browse_dialog.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/files/paths.h"
#include "platform/sound/sound.h"

namespace {

namespace dialog {
constexpr uint32_t SoundSet = 1915, SoundFiles = 1916, NewName = 1918;
}
namespace text {
constexpr uint32_t KeepFile = 17653, RenameCaption = 19810, NamePrompt = 19799, FirstExtension = 19870,
                   SecondExtension = 19871;
}
constexpr uint32_t SoundBox = 7490, PathEdit = 7491, Play = 3348, Rename = 3350;
constexpr uint32_t FileRows = 7493, FolderText = 7494, PlayChosen = 3033;

// Lets a person pick a sound file from one folder, hear it, or go to another folder. After Ok the
// caller reads Folder and Path from the object.
class SndBrowseDlg : public ZTDialog
{
public:
    SndBrowseDlg(TWindow* parent, std::string folder) : ZTDialog(parent, dialog::SoundFiles), Folder(std::move(folder))
    {
    }

    std::string Folder, Path; // the choice

    void SetupWindow() override
    {
        ZTDialog::SetupWindow();
        Fill();
    }

    bool Find(TMessage& message) override
    {
        using Self = SndBrowseDlg;
        static constexpr TResponse<Self> table[] = {
            OnCommand<Self, &Self::CmOtherFolder>(control::Browse),
            OnCommand<Self, &Self::CmPlay>(PlayChosen),
        };
        return Answer(table, *this, message) || ZTDialog::Find(message);
    }

    void CmOk() override
    {
        // Taken from the list before the base class closes the dialog.
        Path = ChosenPath();
        ZTDialog::CmOk();
    }

    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {{8125200, 0, dialog::SoundFiles},
                                                {8125211, 0, FileRows},
                                                {8125041, 0, PlayChosen},
                                                {8991010, 0, control::Browse}};
        return rows;
    }

private:
    std::string ChosenPath() const { return host::JoinPath(Folder, Files.GetSelString()); }

    // Lists the files of the first extension, then those of the second. It runs at the start and
    // whenever another folder was chosen.
    void Fill()
    {
        SetItemText(FolderText, Folder);
        Files.ClearList();
        for (uint32_t extension : {text::FirstExtension, text::SecondExtension}) {
            for (const std::string& name : FileList(Folder + '\\', GetString(extension), true))
                Files.AddString(name);
        }
        // The first file is selected at once, so that Ok and Play have one to work with. An empty
        // folder disables both, as ChosenPath would then name no file.
        Files.SetSelIndex(0);
        EnableItem(control::Ok, Files.GetCount() > 0);
        EnableItem(PlayChosen, Files.GetCount() > 0);
    }

    void CmOtherFolder()
    {
        if (BrowseDlg(this, Folder).Execute() == control::Ok)
            Fill();
    }
    void CmPlay() { host::PlayFile(ChosenPath()); }

    TListBox Files{this, FileRows};
};

// Edits the names and paths of the shared sounds. A typed path stays in its field until KillActive
// checks it and puts it in the set, while a new name goes there at once. Both then count as
// changed definitions, which Store writes.
class LAFSoundLinks : public LAFPage
{
public:
    explicit LAFSoundLinks(MtgLAFPropDlg& sheet) : LAFPage(sheet, dialog::SoundSet)
    {
        AddHelp(8125100, {dialog::SoundSet});
        AddHelp(8125111, {SoundBox});
        AddHelp(8125121, {PathEdit});
        AddHelp(8991010, {control::Browse});
        AddHelp(8125041, {Play});
        AddHelp(8125125, {Rename});
    }

    bool Find(TMessage& message) override
    {
        using Self = LAFSoundLinks;
        static constexpr TResponse<Self> table[] = {
            OnNotice<Self, &Self::SoundChosen>(SoundBox, notice::Selected),
            OnNotice<Self, &Self::PathTyped>(PathEdit, notice::Changed),
            OnCommand<Self, &Self::CmBrowse>(control::Browse),
            OnCommand<Self, &Self::CmPlay>(Play),
            OnCommand<Self, &Self::CmRename>(Rename),
        };
        return Answer(table, *this, message) || LAFPage::Find(message);
    }

    // A property sheet asks this when the page is left and before it applies, so a typed path
    // reaches the set before Store runs. False keeps the person on the page.
    bool KillActive(TNotify&) override
    {
        // A stored path that was not touched is not checked again, so one whose file has since
        // gone does not hold the person here.
        if (!IsNewPath())
            return true;
        // An empty path passes and leaves the sound without a file.
        if (!CRVFileValidator(Empty::Allowed).Valid(Path.GetText(), Path)) {
            Path.SetFocus();
            return false;
        }
        Sound().Path = Path.GetText();
        Edited();
        return true;
    }

private:
    // Current must change together with a Refresh, or the path on show would be stored for another
    // sound.
    tWSOUND_tag& Sound() { return Owner.Sounds.Sounds[Current]; }
    bool IsNewPath() { return Path.GetText() != Sound().Path.View(); }

    void TransferToControls() override
    {
        FillNames();
        Path.SetText(Sound().Path);
    }

    void FillNames()
    {
        Sounds.ClearList();
        for (const tWSOUND_tag& sound : Owner.Sounds.Sounds)
            Sounds.AddString(sound.Name);
        Sounds.SetSelIndex(Current);
    }

    void SoundChosen()
    {
        // The box already shows the new row, but Current is still the old sound. If Current is 2
        // and row 5 is chosen, Yes applies the typed path to sound 2 before Current becomes 5.
        const int wanted = std::max(Sounds.GetSelIndex(), 0);
        const uint32_t keep =
            IsNewPath() ? DoMessage(text::KeepFile, {Sound().Name.View(), Path.GetText()}) : control::No;
        // No also stands for a path that was not changed. After a real No, Refresh overwrites the
        // typed text with the stored path of the new sound.
        if (keep == control::No || (keep == control::Yes && Owner.Apply())) {
            Current = wanted;
            return Refresh();
        }
        // Any other answer, or an Apply that failed, puts the box back on the old sound and leaves
        // the typed path for correction.
        Sounds.SetSelIndex(Current);
        Path.SetFocus();
    }

    void PathTyped()
    {
        // Refresh sets the field too, and that must not count as an edit.
        if (!IsShowing())
            Changed();
    }

    void CmBrowse()
    {
        CSysIni& ini = *Owner.Manager.Paths().SysIni();
        SndBrowseDlg browser(this, ini.GetSoundPath());
        if (browser.Execute() == control::Ok) {
            // Set outside Refresh, so it counts as typed and goes the same way through KillActive.
            Path.SetText(browser.Path);
            ini.SetSoundPath(browser.Folder);
        }
        Path.SetFocus();
    }

    // Plays what the field shows, even before it is stored.
    void CmPlay() { host::PlayFile(Path.GetText()); }

    void CmRename()
    {
        std::string name = Sound().Name.Str();
        const InputTexts texts{text::RenameCaption, text::NamePrompt};
        // One character less than the field holds, which leaves room for the closing zero.
        if (ZTInputDlg(this, dialog::NewName, name, sizeof(tWSOUND_tag::Name) - 1, texts).Execute() != control::Ok)
            return;
        Sound().Name = name;
        Edited();
        // Only the names are filled again. A full Refresh would replace a path that is typed but
        // not yet stored.
        FillNames();
    }

    TComboBox Sounds{this, SoundBox};
    TEdit Path{this, PathEdit, sizeof(tWSOUND_tag::Path) - 1};
    int Current = 0;
};

} // namespace

void AddSoundSetPage(MtgLAFPropDlg& sheet)
{
    new LAFSoundLinks(sheet);
}
