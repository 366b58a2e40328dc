// The dialog that picks the one subset that a view shows.

#include "core/app/base_app.h"
#include "core/dialogs/bases/dialog_base.h"
#include "core/dialogs/controls/data_lists.h"
#include "info/settings/subsets/subset_sheet.h"
#include "info/workspace/documents/tool_set_doc.h"
#include "records/settings.h"

namespace {

namespace dialog {
constexpr uint32_t Filter = 1785;
}
namespace text {
constexpr uint32_t AllItems = 19638, NoSubsets = 19639;
}
constexpr uint32_t SubsetBox = 6281;

// Each row carries the value to be answered: 0 for all items, otherwise the subset's number plus
// one. The choice thus does not depend on the order of the rows.
class SubsetFilter : public ZTDialog
{
public:
    SubsetFilter(TWindow* parent, const tWSUBSET0x02_tag& record, int& subset)
        : ZTDialog(parent, dialog::Filter), Subset(subset)
    {
        Subsets.SetItemTextData(-1, text::AllItems, 0);
        // The count comes from the record, so it is also held to the size of the array.
        for (int row = 0; row < std::min<int>(record.Count, std::size(record.Subsets)); ++row)
            Subsets.SetItemTextData(-1, record.Subsets[row].Name.View(), record.Subsets[row].Number + 1);
        // A value that no row carries, such as that of a deleted subset, falls back to all items.
        if (Subsets.SetSelData(subset) < 0)
            Subsets.SetSelIndex(0);
    }

    void CmOk() override
    {
        // The caller's value changes only here, so cancelling keeps it.
        Subset = int(Subsets.GetSelData());
        ZTDialog::CmOk();
    }

    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {{8216895, 0, dialog::Filter}, {8216896, 0, SubsetBox}};
        return rows;
    }

private:
    int& Subset;
    ZTDataCombo Subsets{this, SubsetBox};
};

} // namespace

bool RunSubsetFilter(TWindow* parent, ToolSetDoc& document, int& subset)
{
    const tWSUBSET0x02_tag* record = document.FindSubsets();
    if (!record)
        BaseApp->UserInfo(text::NoSubsets);
    // Without a record the test stops before the dialog is built, and the answer is false.
    return record && SubsetFilter(parent, *record, subset).Execute() == control::Ok;
}
