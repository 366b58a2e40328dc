// The page on which subsets get their names and their order.

#include "core/app/base_app.h"
#include "core/dialogs/boxes/input_dialogs.h"
#include "core/dialogs/controls/validators.h"
#include "core/util/files/names.h"
#include "info/settings/subsets/subset_page.h"

namespace {

namespace dialog {
constexpr uint32_t Define = 1860, SubsetName = 1861;
}
namespace text {
constexpr uint32_t NameInUse = 17156, ReallyDelete = 17910;
}
constexpr uint32_t SubsetList = 6761, SubsetLabel = 6776, MemberBox = 6759, MemberLabel = 6782, Include = 6773;
constexpr uint32_t New = 3351, Delete = 3352, Rename = 3353, MoveUp = 3354, MoveDown = 3355, NameEdit = 6775;
// One less than the field in the record, so that a name of full length leaves the last byte free.
constexpr int NameLength = sizeof(tWSUBSETNAME0x02_tag::Name) - 1;

constexpr THelpContext Rows[] = {
    {8216800, 0, dialog::Define},
    {8216811, 0, SubsetList},
    {8216821, 0, MemberBox},
    {8216822, 0, Include},
    {8216831, 0, New},
    {8216832, 0, Delete},
    {8216833, 0, Rename},
    {8216835, 0, MoveUp},
    {8216836, 0, MoveDown},
    {8216901, 0, NameEdit},
    {8216900, 0, dialog::SubsetName},
};

class SubsetNameDlg : public ZTInputDlg
{
public:
    SubsetNameDlg(TWindow* parent, std::string& name)
        : ZTInputDlg(parent, dialog::SubsetName, name, NameLength, {}, std::make_unique<CRVNameValidator>(_VarstrChars),
                     NameEdit)
    {
    }
    std::span<const THelpContext> HelpRows() const override { return Rows; }
};

class DefinePage : public SubsetPage
{
public:
    explicit DefinePage(SubsetSheet& sheet) : SubsetPage(sheet, dialog::Define) {}

    bool Find(TMessage& message) override
    {
        using Self = DefinePage;
        static constexpr TResponse<Self> table[] = {
            OnNotice<Self, &Self::SubsetChosen>(SubsetList, notice::Selected),
            OnCommand<Self, &Self::CmInclude>(Include),
            OnCommand<Self, &Self::CmNew>(New),
            OnCommand<Self, &Self::CmDelete>(Delete),
            OnCommand<Self, &Self::CmRename>(Rename),
            OnCommand<Self, &Self::CmMoveUp>(MoveUp),
            OnCommand<Self, &Self::CmMoveDown>(MoveDown),
        };
        return Answer(table, *this, message) || SubsetPage::Find(message);
    }

    std::span<const THelpContext> HelpRows() const override { return Rows; }

private:
    // Means something only while there is at least one subset; ShowChosen tests that before it
    // asks.
    tWSUBSETNAME0x02_tag& Chosen() { return Edit.Record.Subsets[Owner.Current]; }

    // The list of subsets is rebuilt only here. Choosing another row changes no names, so
    // SubsetChosen calls ShowChosen alone.
    void Fill() override
    {
        FillSubsets(Subsets);
        ShowChosen();
    }

    void ShowChosen()
    {
        const bool any = Edit.Count() > 0;
        // Without subsets this answers no items, which also disables the member box and its label
        // below.
        FillItems(Members, Edit.Inside(Owner.Current));
        Members.SetSelIndex(0);
        for (uint32_t id : {MemberBox, MemberLabel})
            EnableItem(id, Members.GetCount() > 0);
        for (uint32_t id : {SubsetLabel, Include, Delete, Rename})
            EnableItem(id, any);
        ZTCheck(Include, any && Chosen().Active);
        EnableItem(New, !Edit.IsFull());
        // With 3 subsets and row 2 chosen, up is enabled and down is not, as 2 < 2 fails. With no
        // subsets the row is 0 and the count less one is -1, so both are disabled.
        EnableMove(MoveUp, Owner.Current > 0);
        EnableMove(MoveDown, Owner.Current < Edit.Count() - 1);
    }

    void EnableMove(uint32_t button, bool on)
    {
        // Moving a subset to either end disables the button that was just pressed. The focus goes
        // to the list first, since a disabled control would leave the keyboard without a target.
        if (!on && Item(button)->HasFocus())
            Subsets.SetFocus();
        EnableItem(button, on);
    }

    void SubsetChosen()
    {
        Owner.Current = std::max(Subsets.GetSelIndex(), 0);
        ShowChosen();
    }

    bool AskName(std::string& name)
    {
        // Asks until the name is new or the user cancels. The string keeps the rejected name, so
        // the dialog opens with it again.
        while (SubsetNameDlg(this, name).Execute() == control::Ok) {
            if (!Edit.HasName(name))
                return true;
            DoMessage(text::NameInUse, {name});
        }
        return false;
    }

    void CmInclude()
    {
        Chosen().Active = ZTIsChecked(Include);
        Edited();
    }

    void CmNew()
    {
        std::string name;
        if (!AskName(name))
            return;
        // Add does not check for room; ShowChosen disables the New button when all places are
        // taken. The new row becomes current before Edited, which then shows it.
        Owner.Current = Edit.Add(name);
        Edited();
        Subsets.SetFocus();
    }

    void CmDelete()
    {
        if (DoMessage(text::ReallyDelete, {Chosen().Name.View()}) != control::Yes)
            return;
        Edit.Delete(Owner.Current);
        // The deleted row may have been the last one, so the current row is reset before Edited
        // fills the page from it.
        Owner.Current = 0;
        Edited();
        // With nothing left to delete, the Delete button has just been disabled, so the focus goes
        // to a button that still works.
        if (Edit.Count() == 0)
            Item(New)->SetFocus();
    }

    void CmRename()
    {
        // Works on a copy, so cancelling leaves the record untouched.
        std::string name = Chosen().Name.Str();
        if (!AskName(name))
            return;
        Chosen().Name = name;
        Edited();
    }

    void CmMoveUp() { MoveTo(Owner.Current - 1); }
    void CmMoveDown() { MoveTo(Owner.Current + 1); }
    // The target row must exist, which the enabled state of the two buttons ensures. The current
    // row follows the subset, so pressing again moves the same one further: from row 2 up to 1,
    // then to 0.
    void MoveTo(int row)
    {
        Edit.Swap(Owner.Current, row);
        Owner.Current = row;
        Edited();
    }

    TListBox Subsets{this, SubsetList};
    TComboBox Members{this, MemberBox};
};

} // namespace

void AddDefinePage(SubsetSheet& sheet)
{
    new DefinePage(sheet);
}
