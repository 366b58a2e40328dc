/*
 * Collects the runs under which a question has stored votes, lets the user pick one when there are
 * several, and hands question and run to the document's conversion. The dialog changes no data
 * itself: its outcome is the Run field, which is read after Execute has returned Ok. A message
 * then tells of failure or success, and success names the path of the group set if the document
 * has one at hand.
 */
#include "app/question/dialogs/conv_qst_dialog.h"

#include "app/question/data/qst_document.h"
#include "core/app/base_app.h"
#include "core/dialogs/bases/dialog_base.h"
#include "core/dialogs/controls/data_lists.h"

#include <set>

namespace dialog {
constexpr uint32_t ToGroup = 1742;
}
namespace text {
constexpr uint32_t NotConverted = 44035, ConvertedInto = 44036, Converted = 44037, Run = 44038;
}

namespace {

constexpr uint32_t runList = 5220, nameText = 5221;

class ConvQstDlg : public ZTDialog
{
public:
    // With two or more runs the list is filled in rising order and its first entry selected. With
    // fewer it stays empty, which SetupWindow and CmOk take as nothing to choose; Run then holds
    // the one run, or 1 if there is none.
    ConvQstDlg(TWindow* parent, std::string_view name, const std::set<int>& runs)
        : ZTDialog(parent, dialog::ToGroup), Runs(this, runList), Name(name)
    {
        if (!runs.empty())
            Run = *runs.begin();
        if (runs.size() < 2)
            return;
        for (int run : runs)
            Runs.AddString(FormatText(GetString(text::Run), {run}), run);
        Runs.SetSelIndex(0);
    }

    int Run = 1;

    void SetupWindow() override
    {
        ZTDialog::SetupWindow();
        SetItemText(nameText, Name);
        EnableItem(runList, Runs.GetCount() > 0);
    }

    void CmOk() override
    {
        // An empty list has no selection to read, so the run from the constructor stands.
        if (Runs.GetCount() > 0)
            Run = int(Runs.GetSelData());
        ZTDialog::CmOk();
    }

    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {{.Topic = 2202000, .Control = dialog::ToGroup},
                                                {.Topic = 2202011, .Control = runList}};
        return rows;
    }

private:
    ZTDataCombo Runs;
    std::string Name;
};

} // namespace

void RunConvQstDlg(TWindow* parent, int questionId, std::string_view name, QstSetDocument& document)
{
    // Being a set, it keeps one entry for headers that carry the same run.
    std::set<int> runs;
    for (const VoteStore::Header& header : document.Votes.LoadHeaders())
        if (header.ItemId == questionId)
            runs.insert(int(header.Run));
    ConvQstDlg dialog(parent, name, runs);
    if (dialog.Execute() != int(control::Ok))
        return;

    if (!document.ConvertQuestionToGroup(questionId, dialog.Run))
        return void(BaseApp->UserInfo(text::NotConverted));
    const DocLoan groups = document.GetCurGrpDoc();
    BaseApp->UserInfo(groups ? FormatText(GetString(text::ConvertedInto), {groups->GetDefPath()})
                             : GetString(text::Converted));
}
