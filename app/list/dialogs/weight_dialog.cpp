/*
 * Edits the weights of a list's criteria in working rows and saves them on OK. Row n of Rows, of
 * the name box and of the table is the same criterion, and the code relies on this everywhere.
 * Picking in either box goes through Follow and Choose, which move the other box and the edit
 * field along; typing goes through WeightTyped, which updates the row and its line in the table.
 */
#include "app/list/dialogs/weight_dialog.h"

#include "app/list/data/lst_document.h"
#include "core/dialogs/bases/dialog_base.h"

namespace dialog {
constexpr uint32_t Weights = 1655;
}

namespace {

class CritWeightDlg : public ZTDialog
{
public:
    CritWeightDlg(TWindow* parent, ListSetDocument& document) : ZTDialog(parent, dialog::Weights), Doc(document) {}

    void SetupWindow() override
    {
        ZTDialog::SetupWindow();
        ChoiceRecordContainer all;
        Doc.LoadChoiceRecords(all);
        all.Sort();
        Table.SetTabStops({NameColumn});
        for (const ChoicePrompt& criterion : all) {
            // Skipped before anything is added, so that the rows and the two boxes stay in step.
            if (criterion.Kind == pollkind::PairedComparison)
                continue;
            Rows.push_back({criterion, criterion.Weight});
            Names.AddString(criterion.Name);
            Table.AddString(Rows.back().Text());
        }
        ZTCheck(WeightsOff, !Doc.Behaviors.WeightsInUse);
        // Does nothing when there are no rows. It precedes FollowSwitch, which takes the current
        // row from the name box.
        Choose(0);
        FollowSwitch();
        for (uint32_t id : {control::Ok, WeightsOff})
            EnableItem(id, !all.Empty());
    }

    bool Find(TMessage& message) override
    {
        using Self = CritWeightDlg;
        static constexpr TResponse<Self> table[] = {
            OnNotice<Self, &Self::NameChosen>(NamesId, notice::Selected),
            OnNotice<Self, &Self::RowChosen>(TableId, notice::Selected),
            OnNotice<Self, &Self::RowOpened>(TableId, notice::DoubleClicked),
            OnNotice<Self, &Self::WeightTyped>(WeightId, notice::Changed),
            OnNotice<Self, &Self::FollowSwitch>(WeightsOff, notice::Clicked),
        };
        return Answer(table, *this, message) || ZTDialog::Find(message);
    }

    // After a failure the dialog stays, with what is still to be saved.
    void CmOk() override
    {
        const bool inUse = !ZTIsChecked(WeightsOff);
        // The field is checked only when weights are used and there is a row it could belong to;
        // otherwise its content has no effect.
        if (inUse && !Rows.empty() && !Weight.IsValid(true))
            return;
        // A saved row takes over its new record, so its two weights are equal again. If a first
        // row goes from 3 to 5 and is saved but the second fails, the next OK skips the first and
        // goes on with the second.
        for (Row& row : Rows) {
            ChoicePrompt changed = row.Criterion;
            changed.Weight = int16_t(row.Weight);
            if (row.Weight != row.Criterion.Weight && !Doc.SaveCritRecord(changed, changed.Prompt))
                return;
            row.Criterion = changed;
        }
        // The behaviours are saved only when the switch really changed.
        if (inUse != Doc.AllowCriteriaWeighting()) {
            Doc.Behaviors.WeightsInUse = inUse;
            Doc.SaveBehaviors();
        }
        Destroy(control::Ok);
    }

    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {{.Topic = 1160000, .Control = dialog::Weights},
                                                {.Topic = 1160011, .Control = NamesId},
                                                {.Topic = 1160021, .Control = WeightId},
                                                {.Topic = 1160031, .Control = TableId},
                                                {.Topic = 1160041, .Control = WeightsOff}};
        return rows;
    }

private:
    static constexpr uint32_t NamesId = 4515, WeightId = 4516, SpinId = 4517, TableId = 4518, WeightsOff = 4519;
    static constexpr int NameColumn = 30;

    // Criterion keeps the weight as last saved and Weight the one being edited; a difference marks
    // the row as still to be saved.
    struct Row
    {
        ChoicePrompt Criterion;
        int Weight;
        std::string Text() const { return Criterion.Name.Str() + '\t' + std::to_string(Weight); }
    };

    void Choose(int row)
    {
        if (row < 0 || row >= std::ssize(Rows))
            return;
        // The name box must move before the weight is set, because WeightTyped credits the text to
        // the row selected there. The other way round, a change notice could give the new row's
        // weight to the old row.
        Names.SetSelIndex(row);
        Table.SetSelIndex(row);
        Weight.SetText(std::to_string(Rows[size_t(row)].Weight));
    }
    void NameChosen() { Follow(Names, Table); }
    void RowChosen() { Follow(Table, Names); }
    // The other box still shows the row being edited. A valid weight lets it follow; an invalid
    // one sends the chosen box back to that row.
    void Follow(TListControl& chosen, TListControl& other)
    {
        if (Weight.IsValid(true))
            return Choose(chosen.GetSelIndex());
        chosen.SetSelIndex(other.GetSelIndex()); // what is half typed belongs there
        Weight.SetFocus();
    }
    void RowOpened()
    {
        RowChosen();
        Weight.SetFocus();
        Weight.SetSelection(0, -1);
    }

    void WeightTyped()
    {
        const int row = Names.GetSelIndex();
        const std::string text = Weight.GetStrippedText();
        // An empty field blocks OK, and an empty or invalid text leaves the row at its last valid
        // weight.
        EnableItem(control::Ok, !text.empty());
        if (row < 0 || text.empty() || !Weight.IsValid())
            return;
        Rows[size_t(row)].Weight = std::atoi(text.c_str());
        // The line is replaced by deleting and inserting it at the same place, which loses the
        // selection, so it is set again.
        Table.DeleteString(row);
        Table.InsertString(row, Rows[size_t(row)].Text());
        Table.SetSelIndex(row);
    }

    void FollowSwitch()
    {
        // Choosing the current row again restores its last valid weight in the field before the
        // controls are disabled.
        if (ZTIsChecked(WeightsOff))
            Choose(Names.GetSelIndex()); // what was half typed is dropped
        for (uint32_t id : {NamesId, WeightId, SpinId, TableId})
            EnableItem(id, !ZTIsChecked(WeightsOff) && !Rows.empty());
    }

    ListSetDocument& Doc;
    std::vector<Row> Rows;
    TComboBox Names{this, NamesId};
    TEdit Weight{this, WeightId};
    TListBox Table{this, TableId};
};

} // namespace

bool RunCritWeightDlg(TWindow* parent, ListSetDocument& document)
{
    return CritWeightDlg(parent, document).Execute() == int(control::Ok);
}
