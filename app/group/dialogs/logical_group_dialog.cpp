#include "app/group/dialogs/logical_group_dialog.h"

#include "app/group/data/group_kinds.h"
#include "app/group/data/grp_document.h"
#include "app/group/data/logic/equation_draft.h"
#include "app/group/data/logic/equation_messages.h"
#include "core/app/base_app.h"
#include "core/dialogs/bases/dialog_base.h"
#include "info/datafiles/base/pick_names.h"
#include "info/pollscreens/graphs/graph_def.h"
#include "platform/host/text.h"
#include "platform/window/controls/controls.h"

namespace dialog {
constexpr uint32_t LogicalGroup = 1617;
}
namespace text {
constexpr uint32_t NoEquationYet = 18825, BracketOpen = 18826, EndsInOperator = 18827;
constexpr uint32_t EquationFull = 45011;
} // namespace text

namespace {

constexpr uint32_t EquationEdit = 4177, ChoiceList = 4178, LimitsNote = 4181;
constexpr uint32_t AddButton = 3029, AndButton = 3053, OrButton = 3054, NotButton = 3055;
constexpr uint32_t OpenButton = 3056, CloseButton = 3057, UndoButton = 3058, ClearButton = 3059;

constexpr struct
{
    uint32_t Button;
    EquationToken Token;
    std::string_view Word;
} Elements[] = {
    {AddButton, EquationToken::Operand, ""}, {AndButton, EquationToken::And, ".AND."},
    {OrButton, EquationToken::Or, ".OR."},   {NotButton, EquationToken::Not, "NOT."},
    {OpenButton, EquationToken::Open, "["},  {CloseButton, EquationToken::Close, "]"},
};

class LogicalGrpDlg : public ZTDialog
{
public:
    LogicalGrpDlg(TWindow* parent, GrpSetDocument& groupSet, int16_t groupId, int choice, std::string_view label)
        : ZTDialog(parent, dialog::LogicalGroup), GroupSet(groupSet), GroupId(groupId), Choice(choice), Label(label),
          List(this, ChoiceList)
    {
    }

    void SetupWindow() override
    {
        ZTDialog::SetupWindow();
        SetTitle(FormatText(Title(), {host::Upper(Label)}));
        ListChoices();
        if (std::string stored; GroupId != -1 && GroupSet.Members.LoadLogicEquation(stored, GroupId, Choice))
            Draft = EquationDraft(stored);
        ReportEquationFault(Draft.Fault);
        EnableItem(control::Ok, !Operands.empty());
        ShowDraft();
    }

    bool Find(TMessage& message) override
    {
        using Self = LogicalGrpDlg;
        static constexpr TResponse<Self> table[] = {
            OnNotice<Self, &Self::EvChoicePicked>(ChoiceList, notice::DoubleClicked),
            OnCommand<Self, &Self::CmElement>(AddButton),
            OnCommand<Self, &Self::CmElement>(AndButton),
            OnCommand<Self, &Self::CmElement>(OrButton),
            OnCommand<Self, &Self::CmElement>(NotButton),
            OnCommand<Self, &Self::CmElement>(OpenButton),
            OnCommand<Self, &Self::CmElement>(CloseButton),
            OnCommand<Self, &Self::CmUndo>(UndoButton),
            OnCommand<Self, &Self::CmClear>(ClearButton),
        };
        return Answer(table, *this, message) || ZTDialog::Find(message);
    }

    void CmOk() override
    {
        if (Draft.HasOpenBracket() || Draft.EndsInOperator()) {
            BaseApp->UserInfo(Draft.HasOpenBracket() ? text::BracketOpen : text::EndsInOperator);
            return;
        }
        const EquationFault fault = PrecedenceParser(Draft.Text()).Fault();
        if (fault != EquationFault::None && fault != EquationFault::Empty)
            ReportEquationFault(fault);
        else if (!Changed || GroupSet.Members.SaveLogicEquation(Draft.Text(), GroupId, Choice))
            ZTDialog::CmOk();
    }

    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {
            {.Topic = 3125000, .Control = dialog::LogicalGroup},
            {.Topic = 3125010, .Control = ChoiceList},
            {.Topic = 3125310, .Control = EquationEdit},
            {.Topic = 3125110, .Control = AndButton},
            {.Topic = 3125120, .Control = OrButton},
            {.Topic = 3125130, .Control = NotButton},
            {.Topic = 3125210, .Control = OpenButton},
            {.Topic = 3125210, .Control = CloseButton},
            {.Topic = 3125320, .Control = AddButton},
            {.Topic = 3125330, .Control = UndoButton},
            {.Topic = 3125340, .Control = ClearButton},
        };
        return rows;
    }

private:
    struct Offered
    {
        EquationOperand Operand;
        std::string Label;
    };

    void ListChoices()
    {
        QstRecordContainer groups;
        GroupSet.GetAllItems(groups);
        bool leftOut = false;
        for (const tWQUESTION0x01_tag& group : groups) {
            if (!IsGroupKind(group.Kind) || IsLogicalGroup(group.Kind) || group.Choice.LabelCount <= 0)
                continue;
            const std::vector<std::string> labels = BarLabelsOf(group.Choice);
            for (int choice = 0; choice < std::ssize(labels); ++choice) {
                if (group.Id > EquationOperand::HighestGroup || choice > EquationOperand::HighestChoice) {
                    leftOut = true;
                    continue;
                }
                Operands.push_back({{group.Id, choice}, labels[choice]});
                List.AddString(PickName(group).Name.Str() + ": " + labels[choice]);
            }
        }
        List.SetSelIndex(0);
        ShowItem(LimitsNote, leftOut);
    }

    std::string WordOf(const EquationDraft::Element& element) const
    {
        if (element.Token != EquationToken::Operand)
            return std::string(std::ranges::find(Elements, element.Token, [](auto& row) { return row.Token; })->Word);
        const auto offered = std::ranges::find(Operands, element.Operand, &Offered::Operand);
        return offered == Operands.end() ? "" : offered->Label;
    }

    void ShowDraft()
    {
        std::string words;
        for (const EquationDraft::Element& element : Draft.Elements())
            words += WordOf(element) + ' ';
        SetItemText(EquationEdit, words.empty() ? GetString(text::NoEquationYet) : words);
        List.SetFocus();
        for (const auto& row : Elements)
            EnableItem(row.Button, !Operands.empty() && Draft.Takes(row.Token));
        EnableItem(UndoButton, Draft.CanUndo());
        EnableItem(ClearButton, !words.empty());
    }

    void Add(EquationToken token)
    {
        if (!Draft.Takes(token) || List.GetSelIndex() < 0)
            return;
        if (Draft.Add({token, Operands[List.GetSelIndex()].Operand}))
            Changed = true;
        else
            BaseApp->UserInfo(text::EquationFull);
        ShowDraft();
    }

    void EvChoicePicked() { Add(EquationToken::Operand); }

    void CmElement(TMessage& message)
    {
        Add(std::ranges::find(Elements, message.Id, [](auto& row) { return row.Button; })->Token);
    }

    void CmUndo()
    {
        Draft.Undo();
        ShowDraft();
    }

    void CmClear()
    {
        Draft = {};
        Changed = true;
        ShowDraft();
    }

    GrpSetDocument& GroupSet;
    int16_t GroupId;
    const int Choice;
    const std::string Label;
    TListBox List;
    std::vector<Offered> Operands; // as they stand in the list
    EquationDraft Draft;
};

} // namespace

bool RunLogicalGrpDlg(GrpSetDocument& groupSet, TWindow* parent, int16_t groupId, int choice,
                      std::string_view choiceLabel, bool& modified)
{
    LogicalGrpDlg dialog(parent, groupSet, groupId, choice, choiceLabel);
    const bool ok = dialog.Execute() == int(control::Ok);
    modified = ok && dialog.Changed;
    return ok;
}
