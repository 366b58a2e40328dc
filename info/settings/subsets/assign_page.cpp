// The page on which items join a subset and leave it.

#include "core/app/base_app.h"
#include "core/dialogs/boxes/input_dialogs.h"
#include "core/dialogs/controls/data_lists.h"
#include "core/util/strings.h"
#include "info/settings/subsets/subset_page.h"

namespace {

namespace dialog {
constexpr uint32_t Assign = 1859, FindItem = 1862;
}
namespace text {
constexpr uint32_t NotFound = 17157;
}
constexpr uint32_t SubsetBox = 6760, SubsetLabel = 6776, OutsideList = 6762, InsideList = 6763, Exclusive = 6766;
constexpr uint32_t PutIn = 3040, TakeOut = 3030, FindButton = 3041, FindEdit = 6774;
constexpr int FindLength = 1023;

// One table serves both the page and its find dialog, so it has a row for each of the two
// templates.
constexpr THelpContext Rows[] = {
    {8216840, 0, dialog::Assign},   {8216811, 0, SubsetBox},  {8216861, 0, OutsideList},
    {8216862, 0, InsideList},       {8216881, 0, Exclusive},  {8991060, 0, PutIn},
    {8991061, 0, TakeOut},          {8991070, 0, FindButton}, {8991076, 0, FindEdit},
    {8991075, 0, dialog::FindItem},
};

class SubsetFindDlg : public ZTInputDlg
{
public:
    SubsetFindDlg(TWindow* parent, std::string& text)
        : ZTInputDlg(parent, dialog::FindItem, text, FindLength, {}, {}, FindEdit)
    {
    }
    std::span<const THelpContext> HelpRows() const override { return Rows; }
};

void ChooseNothing(TListBox& list)
{
    // Clears the rows one by one; a list with nothing selected is left as it is.
    for (int row : list.GetSelIndexes())
        list.SetSel(row, false);
}

class AssignPage : public SubsetPage
{
public:
    explicit AssignPage(SubsetSheet& sheet) : SubsetPage(sheet, dialog::Assign) {}

    bool Find(TMessage& message) override
    {
        using Self = AssignPage;
        // A double click in a list does the same as the button that moves items out of that list.
        // What the table does not answer goes on to the base page.
        static constexpr TResponse<Self> table[] = {
            OnNotice<Self, &Self::SubsetChosen>(SubsetBox, notice::Selected),
            OnNotice<Self, &Self::OutsideChosen>(OutsideList, notice::Selected),
            OnNotice<Self, &Self::InsideChosen>(InsideList, notice::Selected),
            OnNotice<Self, &Self::CmPutIn>(OutsideList, notice::DoubleClicked),
            OnNotice<Self, &Self::CmTakeOut>(InsideList, notice::DoubleClicked),
            OnCommand<Self, &Self::CmPutIn>(PutIn),
            OnCommand<Self, &Self::CmTakeOut>(TakeOut),
            OnCommand<Self, &Self::CmExclusive>(Exclusive),
            OnCommand<Self, &Self::CmFind>(FindButton),
        };
        return Answer(table, *this, message) || SubsetPage::Find(message);
    }

    std::span<const THelpContext> HelpRows() const override { return Rows; }

private:
    // Rebuilds the whole page from the shared edit state. With no subsets the current row has no
    // bit, so all items appear outside and none inside.
    void Fill() override
    {
        FillSubsets(Subsets);
        EnableItem(SubsetLabel, Edit.Count() > 0);
        FillItems(Outside, Edit.Outside(Owner.Current));
        FillItems(Inside, Edit.Inside(Owner.Current));
        ZTCheck(Exclusive, Edit.Record.Exclusive);
        EnableItem(Exclusive, Edit.MayBeExclusive());
        EnableItem(FindButton, Outside.GetCount() + Inside.GetCount() > 0);
        // Comes after the lists are filled, because it reads their selections.
        EnableMoves();
        // Places found earlier no longer fit the rebuilt lists, so the next search starts at the
        // top.
        LastFound = -1;
    }

    void EnableMoves()
    {
        // Items can be outside while there is no subset to join, hence the count. The other button
        // needs no such test, since the inside list is then empty.
        EnableItem(PutIn, Edit.Count() > 0 && !Outside.GetSelIndexes().empty());
        EnableItem(TakeOut, !Inside.GetSelIndexes().empty());
    }

    void SubsetChosen()
    {
        // A box without a selection answers a negative index, which is turned into row 0.
        Owner.Current = std::max(Subsets.GetSelIndex(), 0);
        Fill();
    }
    void OutsideChosen()
    {
        // Only one list keeps a selection, so at most one of the two move buttons is enabled.
        ChooseNothing(Inside);
        EnableMoves();
    }
    void InsideChosen()
    {
        ChooseNothing(Outside);
        EnableMoves();
    }

    void CmPutIn() { Move(Outside, Inside); }
    void CmTakeOut() { Move(Inside, Outside); }

    // Moves the selected rows by changing the items' masks; the lists follow when Edited refills
    // them. Everything needed from the old rows is therefore read before that.
    void Move(ZTDataList& from, ZTDataList& to)
    {
        const std::vector<int> rows = from.GetSelIndexes();
        // A double click gets here without passing the button, so its enabled state cannot be
        // relied on.
        if (rows.empty() || Edit.Count() == 0)
            return;
        const intptr_t first = from.GetItemData(rows.front());
        const int top = from.GetTopIndex();
        for (int row : rows) {
            if (&to == &Inside)
                Edit.PutIn(Owner.Current, int(from.GetItemData(row)));
            else
                Edit.TakeOut(Owner.Current, int(from.GetItemData(row)));
        }
        // Refilling leaves nothing selected and disables the move button, so the focus must leave
        // that button first.
        from.SetFocus();
        Edited();
        // Refilling loses the scroll position, which is put back so that the user can go on from
        // the same place.
        from.SetTopIndex(top);
        // A single item is selected again where it arrived, so it can be moved straight back.
        if (rows.size() == 1 && !Edit.Record.Exclusive)
            to.SetSelData(first);
        // Edited has already set the buttons, but before the selection above was made.
        EnableMoves();
    }

    void CmExclusive()
    {
        // No mask changes here. The refill alone alters the view: with the box on, items that are
        // in any subset vanish from the outside list.
        Edit.Record.Exclusive = ZTIsChecked(Exclusive);
        Edited();
    }

    // Goes through the items outside to their end, then through those inside, and round again.
    void CmFind()
    {
        if (SubsetFindDlg(this, FindText).Execute() != control::Ok)
            return;
        const int outside = Outside.GetCount(), all = outside + Inside.GetCount();
        // Both lists count as one ring. With 3 items outside, 2 inside and LastFound at 3, the
        // places tried are 4, 0, 1, 2 and 3, where 4 is row 1 inside. The last find is tried last,
        // so a lone match is found again. With both lists empty the loop never runs, which also
        // avoids a remainder by 0.
        for (int step = 1; step <= all; ++step) {
            const int place = (LastFound + step) % all, row = place < outside ? place : place - outside;
            ZTDataList& list = place < outside ? Outside : Inside;
            if (_strstrfd(list.GetString(row), FindText, false) == std::string::npos)
                continue;
            ChooseNothing(Outside);
            ChooseNothing(Inside);
            list.SetSelIndex(row);
            LastFound = place;
            return EnableMoves();
        }
        DoMessage(text::NotFound);
    }

    TComboBox Subsets{this, SubsetBox};
    ZTDataList Outside{this, OutsideList, {}, true}, Inside{this, InsideList, {}, true};
    std::string FindText;
    int LastFound = -1; // counted through both lists
};

} // namespace

void AddAssignPage(SubsetSheet& sheet)
{
    new AssignPage(sheet);
}
