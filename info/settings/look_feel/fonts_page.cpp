// The page that gives each element its face, style and size.

#include "core/dialogs/controls/data_lists.h"
#include "core/richtext/editor/font_combos.h"
#include "info/settings/look_feel/element_page.h"

namespace {

namespace dialog {
constexpr uint32_t Fonts = 1910;
}
namespace text {
constexpr uint32_t Regular = 19803, Bold = 19804, Italic = 19805, BoldItalic = 19806, SizeIsTools = 19872;
}
constexpr uint32_t ToolHelp = 1919, ScreenBox = 7498, FaceBox = 7425, StyleBox = 7426, SizeBox = 7427;
constexpr uint32_t FaceLabel = 7479, StyleLabel = 7480, SizeLabel = 7481, SizeHint = 7503;

using Record = tWMTGLOOKFEEL0x05_tag;
// Ties the LocalFonts flag to the bytes of the whole Fonts array, so face, style and size become
// local together.
constexpr LookPart FontPart = {&Record::LocalFonts, {{offsetof(Record, Fonts), sizeof(Record::Fonts)}}};

// ShowCurrent puts into the three boxes what the chosen fonts have in common, and the handlers
// write one property back to all of them through ChangeChosen. A property that nobody touches
// keeps its separate values, even where its box is empty.
class LAFFonts : public LAFColorFont
{
public:
    explicit LAFFonts(MtgLAFPropDlg& sheet)
        : LAFColorFont(sheet, dialog::Fonts, FontPart, ToolHelp, ElementKind::Font, ScreenBox)
    {
        AddHelp(8122000, {dialog::Fonts});
        AddHelp(8122100, {ToolHelp});
        AddHelp(8122021, {FaceBox});
        AddHelp(8122022, {StyleBox});
        AddHelp(8122031, {SizeBox});
        // The numbers are the values stored in the record's Style. They are not bits to be added:
        // bold italic is 4, not 1 + 2.
        for (auto [name, style] :
             {std::pair(text::Regular, 0), {text::Bold, 1}, {text::Italic, 2}, {text::BoldItalic, 4}})
            Style.SetItemTextData(-1, name, style);
    }

    void SetupWindow() override
    {
        LAFColorFont::SetupWindow();
        // The hint beside the size is replaced when the sheet belongs to a Doc.
        if (Owner.Doc)
            SetItemText(SizeHint, GetString(text::SizeIsTools));
    }

    bool Find(TMessage& message) override
    {
        using Self = LAFFonts;
        static constexpr TResponse<Self> table[] = {
            OnNotice<Self, &Self::FaceChosen>(FaceBox, notice::Selected),
            OnNotice<Self, &Self::StyleChosen>(StyleBox, notice::Selected),
            OnNotice<Self, &Self::SizeChosen>(SizeBox, notice::Selected),
        };
        return Answer(table, *this, message) || LAFColorFont::Find(message);
    }

private:
    // A box stays empty where the chosen fonts differ, or have what this machine does not offer.
    void ShowCurrent() override
    {
        // Names are compared as strings, so bytes after the ending zero do not count as a
        // difference. strnlen stops at the end of the array should a name fill it.
        const auto face = Common([&](int font) {
            const auto& name = Copy.Fonts[font].Font.FaceName;
            return std::string(name, strnlen(name, sizeof name));
        });
        Face.SetSelIndex(face ? Face.FindFamily(*face) : -1);
        // The style box is emptied before the common style is looked for, so the former choice
        // does not stay where there is none. -1 stands for no common style here, and 0 for no
        // common size below.
        Style.SetSelIndex(-1);
        Style.SetSelData(Common([&](int font) { return int(Copy.Fonts[font].Style); }).value_or(-1));
        Size.SetSelPointSize(Common([&](int font) { return int(Copy.Fonts[font].Size); }).value_or(0));

        const bool usable = IsEditable() && !Chosen().empty();
        EnableItems({FaceBox, FaceLabel}, usable);
        // The entries for all fonts let only the face be changed, so one size is not forced on
        // every font.
        EnableItems({StyleBox, StyleLabel, SizeBox, SizeLabel, SizeHint}, usable && !AllFontsChosen());
    }

    template <class Change>
    void ChangeChosen(const TComboBox& box, Change change)
    {
        // An empty box has no value to give, so the fonts keep what they have.
        if (box.GetSelIndex() < 0)
            return;
        // The boxes need no ShowCurrent afterwards, since the one that was used already shows the
        // new value.
        for (uint8_t font : Chosen())
            change(Copy.Fonts[font]);
        Edited();
    }

    void FaceChosen()
    {
        // The whole font description is taken from the list, not just its name. Style and Size are
        // fields of their own and stay as they are.
        ChangeChosen(Face, [&](tWFONTDESC_tag& font) { font.Font = Face.GetLogFont(Face.GetSelIndex()); });
    }
    void StyleChosen()
    {
        ChangeChosen(Style, [&](tWFONTDESC_tag& font) { font.Style = int16_t(Style.GetSelData()); });
    }
    void SizeChosen()
    {
        ChangeChosen(Size, [&](tWFONTDESC_tag& font) { font.Size = int16_t(Size.GetSelPointSize()); });
    }

    FontFamilyCombo Face{this, FaceBox};
    ZTDataCombo Style{this, StyleBox};
    FontSizeCombo Size{this, SizeBox};
};

} // namespace

void AddFontsPage(MtgLAFPropDlg& sheet)
{
    new LAFFonts(sheet);
}
