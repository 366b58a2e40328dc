#include "app/common/clipboard/copy_dialog.h"

#include "core/dialogs/bases/dialog_base.h"

namespace {

class CopyDialog : public ZTDialog
{
public:
    CopyDialog(TWindow* parent, const CopyDialogText& text, CopyMode mode)
        : ZTDialog(parent, text.Dialog), Text(text), Cuts(mode == CopyMode::Cut)
    {
    }

    CopyChoice Choice;

    std::span<const THelpContext> HelpRows() const override { return Text.Help; }

    void SetupWindow() override
    {
        ZTDialog::SetupWindow();
        const uint32_t buttons[] = {Text.Selected, Text.Active, Text.All};
        for (size_t i = 0; i < std::size(buttons); ++i)
            if (!Text.CopyTexts[i].empty())
                SetItemText(buttons[i], Text.CopyTexts[i]);
        ZTCheck(Cuts ? Text.Selected : Text.Active, true);
        if (Text.Title)
            ShowItem(Text.Title, OffersTitle());
        if (!Cuts)
            return;
        SetTitle("Cut");
        SetItemText(Text.Selected, Text.CutText);
        ShowItem(Text.Active, false);
        ShowItem(Text.All, false);
    }

    void CmOk() override
    {
        if (ZTIsChecked(Text.Active))
            Choice.Which = CopyChoice::Active;
        else if (ZTIsChecked(Text.All))
            Choice.Which = CopyChoice::All;
        Choice.Marks = ZTIsChecked(Text.Marks);
        Choice.Title = OffersTitle() && ZTIsChecked(Text.Title);
        ZTDialog::CmOk();
    }

private:
    bool OffersTitle() const { return Cuts ? Text.TitleForCut : Text.TitleForCopy; }

    const CopyDialogText& Text;
    bool Cuts;
};

} // namespace

std::optional<CopyChoice> RunCopyDialog(TWindow* parent, const CopyDialogText& text, CopyMode mode)
{
    CopyDialog dialog(parent, text, mode);
    return dialog.Execute() == int(control::Ok) ? std::optional(dialog.Choice) : std::nullopt;
}
