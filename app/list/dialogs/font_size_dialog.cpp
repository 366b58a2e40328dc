/*
 * Shows a combo box of font sizes and writes the pick into the caller's font record on OK. The
 * record is held by reference, and without a selection it stays unchanged.
 */
#include "app/list/dialogs/font_size_dialog.h"

#include "core/dialogs/bases/dialog_base.h"
#include "core/richtext/editor/font_combos.h"
#include "records/look_feel.h"

namespace dialog {
constexpr uint32_t FontSize = 1758;
}

namespace {

class FontSizeDlg : public ZTDialog
{
public:
    FontSizeDlg(TWindow* parent, tWFONTDESC_tag& font) : ZTDialog(parent, dialog::FontSize), Described(font) {}

    void SetupWindow() override
    {
        ZTDialog::SetupWindow();
        const int height = Described.Font.Height;
        // The stored height is looked up first; a negative place means that no entry has it, and
        // the size in points is tried instead.
        const int place = FontSizeCombo::FindPointHeight(height);
        Sizes.SetSelIndex(place >= 0 ? place : FontSizeCombo::FindPointSize(Described.Size));
    }
    // The size in points is the one that is drawn with.
    void CmOk() override
    {
        if (Sizes.GetSelIndex() >= 0) {
            // Both fields come from the same entry, so height and points keep describing one size.
            Described.Font.Height = Sizes.GetSelHeight();
            Described.Size = int16_t(Sizes.GetSelPointSize());
        }
        ZTDialog::CmOk();
    }

private:
    tWFONTDESC_tag& Described;
    FontSizeCombo Sizes{this, 6055};
};

} // namespace

bool RunFontSizeDlg(TWindow* parent, tWFONTDESC_tag& font)
{
    return FontSizeDlg(parent, font).Execute() == int(control::Ok);
}
