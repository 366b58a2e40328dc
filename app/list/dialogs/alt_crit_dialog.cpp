/*
 * Fills two combo boxes from one list of criteria and, on OK, writes the picked ids back into the
 * caller's AltCritParams. The dialog holds that struct by reference, so it must live until the
 * modal run ends.
 */
#include "app/list/dialogs/alt_crit_dialog.h"

#include "core/dialogs/bases/dialog_base.h"
#include "core/dialogs/controls/data_lists.h"

namespace dialog {
constexpr uint32_t AltCriteria = 1661;
}

namespace {

constexpr uint32_t FirstList = 4555, SecondList = 4556, FirstMark = 4557, SecondMark = 4558;
constexpr std::string_view ShownMark = "<===";

class AltCritDlg : public ZTDialog
{
public:
    AltCritDlg(TWindow* parent, AltCritParams& choice)
        : ZTDialog(parent, dialog::AltCriteria), First(this, FirstList), Second(this, SecondList), Choice(choice)
    {
    }

    void SetupWindow() override
    {
        ZTDialog::SetupWindow();
        for (const tWNAME_tag& criterion : Choice.Criteria) {
            First.SetItemTextData(-1, criterion.Name.View(), criterion.Id);
            Second.SetItemTextData(-1, criterion.Name.View(), criterion.Id);
        }
        // Selection goes by criterion id, so both boxes must be filled before this.
        First.SetSelData(Choice.First);
        Second.SetSelData(Choice.Second);
        // Exactly one graph shown puts the mark beside its list; with both or neither shown there
        // is no mark. The second list gets the focus when it alone is shown, otherwise the first
        // does.
        if (Choice.FirstShown != Choice.SecondShown)
            SetItemText(Choice.FirstShown ? FirstMark : SecondMark, ShownMark);
        (Choice.SecondShown && !Choice.FirstShown ? Second : First).SetFocus();
    }

    void CmOk() override
    {
        // A box without a selection leaves its id as it came in.
        if (First.GetSelIndex() >= 0)
            Choice.First = int(First.GetSelData());
        if (Second.GetSelIndex() >= 0)
            Choice.Second = int(Second.GetSelData());
        ZTDialog::CmOk();
    }

    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {
            {.Topic = 1191000, .Control = dialog::AltCriteria},
            {.Topic = 1191022, .Control = FirstList},
            {.Topic = 1191021, .Control = SecondList},
        };
        return rows;
    }

private:
    ZTDataCombo First, Second;
    AltCritParams& Choice;
};

} // namespace

bool RunAltCritDlg(TWindow* parent, AltCritParams& choice)
{
    return AltCritDlg(parent, choice).Execute() == int(control::Ok);
}
