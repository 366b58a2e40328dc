/*
 * Keeps colour palettes as named files and lets a person choose, edit, add and delete them in a
 * dialog. The dialog holds one palette in Colours, which the swatches show and edit: choosing a
 * name loads its file there, and saving writes Colours back and fills the list again from the
 * folder. FilesChanged remembers that a file was written or deleted, since Cancel cannot undo
 * that. PalettePath and PaletteNames translate between the names that people see and those of the
 * files, so the built-in palette can have a file name of its own.
 */
#include "info/settings/look_feel/palette_dialog.h"

#include "core/app/base_app.h"
#include "core/dialogs/boxes/input_dialogs.h"
#include "core/dialogs/controls/palette_manager.h"
#include "core/dialogs/controls/validators.h"
#include "core/util/files/file_lists.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "info/datafiles/base/file_codes.h"
#include "info/datafiles/settings/palettes.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

namespace {

namespace dialog {
constexpr uint32_t Palettes = 1914, PaletteName = 1917;
}
namespace text {
constexpr uint32_t Exists = 17139, NotSaved = 17148, ReallyDelete = 17910, NotDeleted = 14919;
}
constexpr uint32_t PaletteBox = 7433, PaletteLabel = 7478, FirstSwatch = 7459, Marker = 7475, NameEdit = 7476;
constexpr uint32_t Save = 3001, New = 3010, EditButton = 3031, Delete = 3032;
constexpr int NameLength = 20;
constexpr std::string_view BuiltIn = "Zentara default";

class PalInputDlg : public ZTInputDlg
{
public:
    PalInputDlg(TWindow* parent, std::string& name)
        : ZTInputDlg(parent, dialog::PaletteName, name, NameLength, {}, std::make_unique<CRVNameValidator>(_NameChars),
                     NameEdit)
    {
    }
    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {{8120150, 0, dialog::PaletteName}, {8120151, 0, NameEdit}};
        return rows;
    }
};

class PaletteDlg : public ZTDialog
{
public:
    PaletteDlg(TWindow* parent, std::string_view folder) : ZTDialog(parent, dialog::Palettes), Folder(folder) {}

    std::string Chosen() const { return Names.GetSelString(); }

    void SetupWindow() override
    {
        ZTDialog::SetupWindow();
        EnableItem(Marker, false);
        Swatches.SetColorIndex(0);
        Fill("");
    }

    bool Find(TMessage& message) override
    {
        using Self = PaletteDlg;
        static constexpr TResponse<Self> table[] = {
            OnNotice<Self, &Self::ShowChosen>(PaletteBox, notice::Selected),
            OnCommand<Self, &Self::CmEdit>(EditButton),
            OnCommand<Self, &Self::CmSave>(Save),
            OnCommand<Self, &Self::CmNew>(New),
            OnCommand<Self, &Self::CmDelete>(Delete),
        };
        if (message.What == TMessage::Kind::Notice && Swatches.IsColor(message.Id)) {
            SwatchTells(message.Id, message.Code);
            return true;
        }
        return Answer(table, *this, message) || ZTDialog::Find(message);
    }

    void CmOk() override
    {
        // Unsaved edits are written first. If that fails, SaveAs has told why and the dialog stays
        // open with the edits.
        if (!Changed || CmSave())
            ZTDialog::CmOk();
    }
    // Once a file has changed, closing counts as Ok, so that the caller gets the name now chosen
    // and can load it again.
    void CmCancel() override { Destroy(FilesChanged ? control::Ok : control::Cancel); }

    std::span<const THelpContext> HelpRows() const override
    {
        // Built once and kept, because the answer is a span that must not outlive its rows. The
        // swatches have consecutive numbers: the one for colour 3 is 7459 + 3 = 7462.
        static const auto rows = [] {
            std::vector<THelpContext> all = {
                {8120100, 0, dialog::Palettes}, {8120127, 0, EditButton}, {8120121, 0, New},
                {8120122, 0, Delete},           {8120111, 0, PaletteBox}, {8120126, 0, Marker}};
            for (uint32_t i = 0; i < _ScreenColorSize; ++i)
                all.push_back({8120125, 0, FirstSwatch + i});
            return all;
        }();
        return rows;
    }

private:
    void Fill(std::string_view select)
    {
        Names.ClearList();
        for (const std::string& name : PaletteNames(Folder))
            Names.AddString(name);
        // A name that is not in the list, such as the empty one, selects the first row.
        Names.SetSelIndex(std::max(Names.FindExactString(select), 0));
        for (uint32_t id : {PaletteBox, PaletteLabel, control::Ok})
            EnableItem(id, Names.GetCount() > 0);
        ShowChosen();
    }

    void ShowChosen()
    {
        // Reads the file again, so edits that were not saved are gone, and the changed mark is
        // cleared below to match.
        loadPalette(PalettePath(Folder, Chosen()), Colours);
        Swatches.UpdateColorControls();
        EnableItem(Delete, !Chosen().empty() && Chosen() != BuiltIn);
        SetChanged(false);
    }

    void SetChanged(bool on)
    {
        Changed = on;
        EnableItem(Save, on);
    }

    void NoteFilesChanged()
    {
        FilesChanged = true;
        SetItemText(control::Cancel, "&Close");
    }

    bool SaveAs(std::string_view name)
    {
        const std::string path = PalettePath(Folder, name);
        if (savePalette(path, Colours) != filecode::Done) {
            DoMessage(text::NotSaved, {path});
            return false;
        }
        // The list is filled after the file is written, so that a new name is found and selected.
        NoteFilesChanged();
        Fill(name);
        return true;
    }

    void SwatchTells(uint32_t id, int code)
    {
        // A double click first makes the swatch the current one, then edits it.
        if (code == notice::Clicked || code == notice::DoubleClicked)
            Swatches.UpdateColor(id);
        if (code == notice::DoubleClicked)
            CmEdit();
    }

    void CmEdit()
    {
        // Without a chosen palette there is no file for Save to write, so the edit is not marked
        // as a change.
        if (Swatches.EditColorDbx() && !Chosen().empty())
            SetChanged(true);
    }
    bool CmSave() { return SaveAs(Chosen()); }

    void CmNew()
    {
        // The name lives through all rounds, so after a message the person can correct what was
        // typed. Cancel ends the loop. The new file gets the colours on show, with any unsaved
        // edits; the file of the palette chosen before stays as it was.
        for (std::string name; PalInputDlg(this, name).Execute() == control::Ok;) {
            if (_fileExists(PalettePath(Folder, name), true))
                DoMessage(text::Exists, {name});
            else if (SaveAs(name))
                return;
        }
    }

    void CmDelete()
    {
        const std::string path = PalettePath(Folder, Chosen());
        if (DoMessage(text::ReallyDelete, {Chosen()}) != control::Yes)
            return;
        if (!removeFile(path, false)) {
            DoMessage(text::NotDeleted, {path});
            return;
        }
        // Noted only after the file is really gone, so a refused or failed deletion leaves Cancel
        // as it was.
        NoteFilesChanged();
        Fill("");
    }

    const std::string Folder;
    // Must stand before Swatches, which is given it when the members are built in this order.
    Palette Colours;
    PalManager Swatches{*this, Colours, Marker, FirstSwatch};
    TComboBox Names{this, PaletteBox};
    bool FilesChanged = false;
};

} // namespace

// The default one cannot be deleted, so it tells that the others were there once.
void SupplyPalettes(std::string_view folder)
{
    if (_fileExists(PalettePath(folder, BuiltIn), true))
        return;
    constexpr std::pair<const char*, bool (*)(std::string_view)> supplied[] = {
        {"White on blue", SaveWhiteOnBluePal},       {"Blue on white", SaveBlueOnWhitePal},
        {"Black on white", SaveBlackOnWhitePal},     {"Maroon on white", SaveMaroonOnWhitePal},
        {"Yellow on maroon", SaveYellowOnMaroonPal}, {"Yellow on blue", SaveYellowOnBluePal},
    };
    for (auto [name, save] : supplied) {
        // A file that is already there is kept, whatever it holds.
        if (!_fileExists(PalettePath(folder, name), true))
            save(PalettePath(folder, name));
    }
    // Written last, as its file is what ends later calls early. If the run breaks off before this,
    // the next call goes through the list again and adds only what is missing.
    Palette colours;
    loadDefaultPalette(colours, DefaultPalette::Colour);
    savePalette(PalettePath(folder, BuiltIn), colours);
}

std::vector<std::string> PaletteNames(std::string_view folder)
{
    std::vector<std::string> names;
    for (const std::string& file : FileList(folder, _PalMask, true)) {
        const std::string name = host::SplitPath(file).Name;
        // The reverse of PalettePath. Case is ignored, as it is in Windows file names.
        names.push_back(host::SameNoCase(name, _AutoFile) ? std::string(BuiltIn) : name);
    }
    return names;
}

std::string PalettePath(std::string_view folder, std::string_view name)
{
    return host::JoinPath(folder, std::string(name == BuiltIn ? _AutoFile : name) + std::string(_PalExt));
}

std::optional<std::string> RunPaletteDlg(TWindow* parent, std::string_view folder)
{
    PaletteDlg dialog(parent, folder);
    return dialog.Execute() == control::Ok ? std::optional(dialog.Chosen()) : std::nullopt;
}
