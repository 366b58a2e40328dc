// The page that gives each element one of the meeting's 16 colours, and changes those.

#include "core/app/base_app.h"
#include "core/dialogs/controls/palette_manager.h"
#include "info/datafiles/base/file_codes.h"
#include "info/settings/look_feel/element_page.h"
#include "info/settings/look_feel/palette_dialog.h"
#include "info/workspace/manager/mtg_doc_manager.h"

namespace {

namespace text {
constexpr uint32_t DevelopmentPrompt = 14016, MeetingPalette = 48020, BadPalette = 48021;
}
// The swatches take the 16 ids from 7459 to 7474, and Marker comes right after them.
constexpr uint32_t ToolHelp = 1918, ScreenBox = 7420, FirstSwatch = 7459, Marker = 7475;
constexpr uint32_t PaletteBox = 7499, PaletteLabel = 7500, EditButton = 3031, PalettesButton = 3028;

using Record = tWMTGLOOKFEEL0x05_tag;
// Ties the LocalColours flag to the bytes of the record that this page edits.
constexpr LookPart ColourPart = {&Record::LocalColours, {{offsetof(Record, Colours), sizeof(Record::Colours)}}};

// Two things are edited here: which palette index an element has, in Copy.Colours, and what the
// palette's colours are, in Owner.Colours. Swatches is built on the sheet's palette, so its
// controls and the palette box work on the same colours.
class LAFColors : public LAFColorFont
{
public:
    explicit LAFColors(MtgLAFPropDlg& sheet)
        : LAFColorFont(sheet, dialog::LookColours, ColourPart, ToolHelp, ElementKind::Colour, ScreenBox),
          Swatches(*this, sheet.Colours, Marker, FirstSwatch)
    {
        AddHelp(8120000, {dialog::LookColours});
        AddHelp(8120500, {ToolHelp});
        AddHelp(8120029, {PaletteBox});
        AddHelp(8120021, {Marker});
        AddHelp(8120022, {EditButton});
        AddHelp(8120023, {PalettesButton});
        for (uint32_t id = FirstSwatch; Swatches.IsColor(id); ++id)
            AddHelp(8120025, {id});
    }

    void SetupWindow() override
    {
        LAFColorFont::SetupWindow();
        // The palette can be changed only in a sheet without a Doc; with one, an element still
        // gets its colour by a click on a swatch.
        for (uint32_t id : {PaletteBox, PaletteLabel, EditButton, PalettesButton})
            ShowItem(id, !Owner.Doc);
        // This comes before FillPalettes, which lists the palettes that the folder then holds.
        SupplyPalettes(SystemFolder());
        FillPalettes();
    }

    bool Find(TMessage& message) override
    {
        using Self = LAFColors;
        static constexpr TResponse<Self> table[] = {
            OnNotice<Self, &Self::PaletteChosen>(PaletteBox, notice::Selected),
            OnCommand<Self, &Self::CmEdit>(EditButton),
            OnCommand<Self, &Self::CmPalettes>(PalettesButton),
        };
        // The swatches are a range of ids, so they are answered here and not by the table. Their
        // notices count as handled whatever the code is.
        if (message.What == TMessage::Kind::Notice && Swatches.IsColor(message.Id)) {
            SwatchTells(message.Id, message.Code);
            return true;
        }
        return Answer(table, *this, message) || LAFColorFont::Find(message);
    }

private:
    void SwatchTells(uint32_t id, int code)
    {
        // A click gives the chosen elements this colour: id 7462 is index 3. A double click
        // changes the colour itself, and with it every element that uses the index.
        if (code == notice::Clicked)
            Give(uint8_t(id - FirstSwatch));
        else if (code == notice::DoubleClicked && Swatches.EditColor(id))
            ColourEdited();
    }

    // What is shown is no stored palette any more, so each of them can be chosen.
    void ColourEdited()
    {
        Palettes.SetSelIndex(-1);
        Edited();
    }

    void ShowCurrent() override
    {
        // Colour 0 is a valid answer, so the test is whether Common has a value, not whether it is
        // nonzero. If the elements differ, none is chosen or the index is refused, the marker and
        // the edit button go off.
        const auto common = Common([&](int element) { return int(Copy.Colours[element]); });
        const bool shown = common && Swatches.SetColorIndex(*common);
        if (!shown)
            Swatches.SetColorIndex(-1);
        ShowItem(Marker, shown);
        EnableItem(EditButton, shown);
        for (uint32_t id = FirstSwatch; Swatches.IsColor(id); ++id)
            EnableItem(id, IsEditable());
    }

    void Give(uint8_t colour)
    {
        // Only the index is stored for an element, so later changes to the palette reach it by
        // themselves.
        for (uint8_t element : Chosen())
            Copy.Colours[element] = colour;
        Edited();
        ShowCurrent();
    }

    void FillPalettes()
    {
        Palettes.ClearList();
        // Row 0 is the meeting's own palette and no file. PaletteChosen relies on this place.
        Palettes.AddString(GetString(text::MeetingPalette));
        for (const std::string& name : PaletteNames(SystemFolder()))
            Palettes.AddString(name);
        Palettes.SetSelIndex(0);
    }

    void PaletteChosen()
    {
        // Rows up to 0 bring back the meeting's colours, which also covers an empty selection.
        if (Palettes.GetSelIndex() <= 0)
            Owner.Colours = _ScreenColors;
        else if (loadPalette(PalettePath(SystemFolder(), Palettes.GetSelString()), Owner.Colours) != filecode::Done) {
            // The default palette replaces whatever the failed load has left in Owner.Colours,
            // before the message is shown.
            loadDefaultPalette(Owner.Colours, DefaultPalette::Colour);
            BaseApp->DoMessage(text::DevelopmentPrompt, {GetString(text::BadPalette)});
        }
        // Owner.Colours was changed without the swatches taking part, so they have to be brought
        // up to date.
        Swatches.UpdateColorControls();
        Edited();
    }

    void CmEdit()
    {
        if (Swatches.EditColorDbx())
            ColourEdited();
    }

    void CmPalettes()
    {
        if (!Owner.Manager.AllowAccess(eAccessLevel::Administrator, this))
            return;
        const std::optional<std::string> name = RunPaletteDlg(this, SystemFolder());
        if (!name)
            return;
        // The dialog may have changed which palettes there are, so the box is filled anew before
        // the name is looked up. A name that is not found gives row 0, the meeting's palette.
        FillPalettes();
        Palettes.SetSelIndex(std::max(Palettes.FindExactString(*name), 0));
        PaletteChosen();
    }

    PalManager Swatches;
    TComboBox Palettes{this, PaletteBox};
};

} // namespace

void AddColoursPage(MtgLAFPropDlg& sheet)
{
    new LAFColors(sheet);
}
