#include "info/toolfiles/poll_dialogs.h"

#include "core/app/base_app.h"
#include "core/dialogs/bases/dialog_base.h"
#include "core/dialogs/controls/data_lists.h"
#include "info/workspace/documents/poll_selection.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/manager/mtg_doc_manager.h"

namespace {

namespace dialog {
constexpr uint32_t Picklist = 1864, DataSets = 1866, PollData = 1870, EditExercise = 1871;
}
namespace text {
constexpr uint32_t ReallyReplace = 19641, CannotLoad = 19873;
}
constexpr uint32_t DataSetBox = 6806, ActionFrame = 6816, ReplaceAll = 6813, FillGaps = 6814, Keep = 6815;
constexpr uint32_t TitleEdit = 6799, OptionBox = 6801, EditItself = 3356, EditCopy = 3357;
constexpr int TitleLength = 255;

class ToolBaseDlg : public ZTDialog
{
public:
    using ZTDialog::ZTDialog;

    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {
            {8971800, 0, dialog::DataSets},
            {8971811, 0, DataSetBox},
            {8221010, 0, dialog::PollData},
            {8221011, 0, ActionFrame},
            {8221021, 0, ReplaceAll},
            {8221021, 0, FillGaps},
            {8221021, 0, Keep},
            {8350011, 0, TitleEdit},
            {8350000, 0, dialog::Picklist},
            {8350021, 0, OptionBox},
            {8216750, 0, dialog::EditExercise},
        };
        return rows;
    }
};

class DataSetChoiceDlg : public ToolBaseDlg
{
public:
    DataSetChoiceDlg(TWindow* parent, uint32_t templateId, PollingDoc& document)
        : ToolBaseDlg(parent, templateId), Doc(document)
    {
    }

protected:
    int Chosen() const { return int(Sets.GetSelData()); }
    bool IsCurrentChosen() const { return Chosen() == Doc.GetDataSet(); }
    bool LoadChosen()
    {
        if (Doc.LoadDataSet(Chosen(), true))
            return true;
        BaseApp->UserError(text::CannotLoad);
        return false;
    }

    PollingDoc& Doc;
    ZTDataCombo Sets{this, DataSetBox};
};

class DataSetDlg : public DataSetChoiceDlg
{
public:
    DataSetDlg(TWindow* parent, PollingDoc& document, bool hideCancel)
        : DataSetChoiceDlg(parent, dialog::DataSets, document)
    {
        const int empty = Doc.FillDataSets(Sets, false), last = Sets.GetCount() - 1;
        if (hideCancel && empty >= 0) // before a graph
            Sets.SetSelIndex(empty == last ? last - 1 : last);
        ShowItem(control::Cancel, !hideCancel);
    }

    void CmOk() override
    {
        if (IsCurrentChosen())
            Destroy(control::Cancel);
        else if (LoadChosen())
            Destroy(control::Ok);
    }
};

class PollDataDlg : public DataSetChoiceDlg
{
public:
    PollDataDlg(TWindow* parent, PollingDoc& document, DataExists& action, bool hasHoles, BsePollSelectionMgr* sequence)
        : DataSetChoiceDlg(parent, dialog::PollData, document), Action(action), NewRow(Doc.FillDataSets(Sets, true))
    {
        Place = OpensAt::LowerRight;
        // Where no roster is active, as in old meetings, polls go on with the people who have voted. Those of a total
        // are elsewhere.
        const DocLoan voters = Doc.LendAlignedRoster();
        const bool isTotal = voters && voters->IsConsolidatedRoster();
        if (Doc.VotesAreOfOthers() && (isTotal || !Doc.Manager.Paths().GetActiveRoster().empty()))
            Sets.SetSelData(Doc.DataSetOfActiveRoster());
        for (int row = 0; row < Sets.GetCount(); ++row) {
            const auto number = int(Sets.GetItemData(row));
            if (number == Doc.GetDataSet())
                Holes.push_back(hasHoles);
            else
                Holes.push_back(row != NewRow && sequence && sequence->SetHasHoles(number));
        }
    }

    void SetupWindow() override
    {
        DataSetChoiceDlg::SetupWindow();
        SetChosen();
    }

    bool Find(TMessage& message) override
    {
        using Self = PollDataDlg;
        static constexpr TResponse<Self> table[] = {
            OnNotice<Self, &Self::SetChosen>(DataSetBox, notice::Selected),
        };
        return Answer(table, *this, message) || DataSetChoiceDlg::Find(message);
    }

    void CmOk() override
    {
        const bool isNew = Sets.GetSelIndex() == NewRow;
        if (!isNew && ZTIsChecked(ReplaceAll) &&
            BaseApp->UserYesNo(text::ReallyReplace, zt5xbaseApp::Default::Second) != control::Yes)
            return;
        if (!IsCurrentChosen() && !(isNew ? Doc.NewDataSet() : LoadChosen()))
            return;
        Action = isNew                     ? DataExists::AddRun
                 : ZTIsChecked(ReplaceAll) ? DataExists::Replace
                 : ZTIsChecked(FillGaps)   ? DataExists::FillGaps
                                           : DataExists::Keep;
        Destroy(control::Ok);
    }

private:
    void SetChosen()
    {
        const int row = Sets.GetSelIndex();
        const bool holes = row >= 0 && Holes[size_t(row)];
        for (uint32_t id : {ActionFrame, ReplaceAll, FillGaps, Keep})
            ShowItem(id, row != NewRow);
        EnableItem(FillGaps, holes);
        ZTCheck(holes ? FillGaps : Keep, true);
    }

    DataExists& Action;
    const int NewRow;
    std::vector<bool> Holes; // by row
};

class PicklistDlg : public ToolBaseDlg
{
public:
    PicklistDlg(TWindow* parent, std::string_view name, std::string& text, bool& option)
        : ToolBaseDlg(parent, dialog::Picklist), Text(text), Option(option)
    {
        SetTitle(FormatText(Title(), {name}));
    }

    void SetupWindow() override
    {
        ToolBaseDlg::SetupWindow();
        Edit.SetText(Text);
        ZTCheck(OptionBox, Option);
        EvEditChange();
    }

    bool Find(TMessage& message) override
    {
        using Self = PicklistDlg;
        static constexpr TResponse<Self> table[] = {
            OnNotice<Self, &Self::EvEditChange>(TitleEdit, notice::Changed),
        };
        return Answer(table, *this, message) || ToolBaseDlg::Find(message);
    }

    void CmOk() override
    {
        Text = Edit.GetText();
        Option = ZTIsChecked(OptionBox);
        ToolBaseDlg::CmOk();
    }

private:
    void EvEditChange() { EnableItem(control::Ok, !Edit.GetText().empty()); }

    std::string& Text;
    bool& Option;
    TEdit Edit{this, TitleEdit, TitleLength};
};

class EditExerciseDlg : public ToolBaseDlg
{
public:
    explicit EditExerciseDlg(TWindow* parent) : ToolBaseDlg(parent, dialog::EditExercise) {}

    void EvCommand(uint32_t id, int code) override
    {
        if (code == notice::Clicked && (id == EditItself || id == EditCopy))
            Destroy(int(id));
        else
            ToolBaseDlg::EvCommand(id, code);
    }
};

} // namespace

bool RunDataSets(TWindow* parent, PollingDoc& document, bool hideCancel)
{
    return DataSetDlg(parent, document, hideCancel).Execute() == control::Ok;
}

bool RunPollData(TWindow* parent, PollingDoc& document, DataExists& action, bool hasHoles,
                 BsePollSelectionMgr* sequence)
{
    return PollDataDlg(parent, document, action, hasHoles, sequence).Execute() == control::Ok;
}

bool RunPicklistBeh(TWindow* parent, std::string_view name, std::string& text, bool& option)
{
    return PicklistDlg(parent, name, text, option).Execute() == control::Ok;
}

bool RunEditExercise(TWindow* parent, EditFlags& flags)
{
    const int answer = EditExerciseDlg(parent).Execute();
    const bool agreed = answer == EditItself || answer == EditCopy;
    flags.Copy |= answer == EditCopy;
    flags.Edit &= agreed;
    return agreed;
}
