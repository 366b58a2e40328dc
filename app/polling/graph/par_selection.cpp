#include "app/polling/graph/par_selection.h"

#include "app/polling/participant_name.h"
#include "core/dialogs/bases/dialog_base.h"
#include "core/dialogs/controls/data_lists.h"

namespace dialog {
constexpr uint32_t ParSelection = 2013;
}

namespace {

constexpr uint32_t PeopleList = 7530, AskBox = 7531;

class ParSelectionDlg : public ZTDialog
{
public:
    ParSelectionDlg(TWindow* parent, std::span<const tWPARTICIPANT0x02_tag> people, ParSelection& selection)
        : ZTDialog(parent, dialog::ParSelection), List(this, PeopleList), Selection(selection)
    {
        for (size_t i = 0; i < people.size(); ++i)
            List.AddString(ParticipantName(people[i], i), people[i].Id);
    }

    void SetupWindow() override
    {
        ZTDialog::SetupWindow();
        ZTCheck(AskBox, Selection.Ask);
        const int count = List.GetCount();
        const int place = List.SetSelData(Selection.Id);
        const int step = Selection.Move == ParSelection::Step::Next       ? 1
                         : Selection.Move == ParSelection::Step::Previous ? count - 1
                                                                          : 0;
        List.SetSelIndex(place < 0 ? 0 : (place + step) % count);
        EnableItem(control::Ok, count > 0);
    }

    bool Find(TMessage& message) override
    {
        using Self = ParSelectionDlg;
        static constexpr TResponse<Self> table[] = {
            OnNotice<Self, &Self::CmOk>(PeopleList, notice::DoubleClicked),
        };
        return Answer(table, *this, message) || ZTDialog::Find(message);
    }

    void CmOk() override
    {
        Selection.Id = int(List.GetSelData());
        Selection.Ask = ZTIsChecked(AskBox);
        ZTDialog::CmOk();
    }

    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {
            {.Topic = 8371000, .Control = dialog::ParSelection},
            {.Topic = 8371011, .Control = PeopleList},
            {.Topic = 8371021, .Control = AskBox},
        };
        return rows;
    }

private:
    ZTDataList List;
    ParSelection& Selection;
};

} // namespace

bool ParSelectionDialog(TWindow* parent, std::span<const tWPARTICIPANT0x02_tag> people, ParSelection& selection)
{
    return ParSelectionDlg(parent, people, selection).Execute() == int(control::Ok);
}
