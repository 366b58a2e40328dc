/*
 * Runs the sheet on which subsets are defined and filled, and stores the result in the document.
 * Both pages work on one shared SubsetEdit, a copy of the document's state, and report each change
 * through Edited, which marks the sheet and refills the page. Applying either page calls Store,
 * which writes the record and the labels back and commits them.
 */
#include "info/settings/subsets/subset_sheet.h"

#include "core/app/base_app.h"
#include "info/datafiles/base/file_codes.h"
#include "info/datafiles/settings/settings.h"
#include "info/settings/subsets/subset_page.h"
#include "info/workspace/documents/tool_set_doc.h"

namespace {

namespace text {
constexpr uint32_t Caption = 19831;
}

LabelList LabelsOf(ToolSetDoc& document)
{
    LabelList labels;
    document.GetSubsetLabels(labels);
    return labels;
}

// A document tells when its subsets could not be saved, but goes on.
bool IsStored(const ToolSetDoc& document, const tWSUBSET0x02_tag& record)
{
    tWSUBSET0x02_tag stored;
    // Reads the file back and compares the whole record, so a failed load or a single differing
    // byte counts as not stored.
    return loadSubsets(document.GetSubsetPath(), stored) == filecode::Done &&
           std::memcmp(&stored, &record, sizeof record) == 0;
}

} // namespace

SubsetSheet::SubsetSheet(ToolSetDoc& document, TWindow* parent, bool labelLock)
    : ZTPropertySheet(parent, text::Caption, {.HelpButton = true}), Edit(document.InitSubsets(), LabelsOf(document)),
      Doc(document)
{
    // With the choice at 0, TextOf answers the first label.
    if (labelLock)
        Edit.Record.LabelChoice = 0;
    AddDefinePage(*this);
    AddAssignPage(*this);
}

void SubsetSheet::SetupWindow()
{
    ZTPropertySheet::SetupWindow();
    // OK stays disabled until there is a subset or something was edited. Edited enables it, so
    // deleting the last subset can still be confirmed.
    EnableOk(Edit.Count() > 0);
}

bool SubsetSheet::Store()
{
    // Both pages call this; once one call has succeeded, the other finds nothing to do.
    if (!Modified)
        return true;
    Doc.InitSubsets() = Edit.Record;
    Doc.SetSubsetLabels(Edit.Labels);
    ZTCancelToClose();
    Doc.SetDirty(true);
    // The mark stays set after a failure, so the page refuses to apply and the next attempt writes
    // again.
    Modified = !Doc.Commit() || !IsStored(Doc, Edit.Record);
    return !Modified;
}

SubsetPage::SubsetPage(SubsetSheet& sheet, uint32_t templateId)
    : ZTPropertyPage(sheet, templateId), Owner(sheet), Edit(sheet.Edit)
{
}

bool SubsetPage::SetActive(TNotify&)
{
    // The other page may have changed the shared state, so the page is filled anew each time it
    // comes to the front.
    Fill();
    return true;
}

bool SubsetPage::QueryCancel(TNotify& notify)
{
    // Taken from the sheet, so that changes made on the other page count as well.
    ChangesMade = Owner.Modified;
    return ZTPropertyPage::QueryCancel(notify);
}

void SubsetPage::Edited()
{
    Owner.Modified = true;
    Owner.EnableOk(true);
    Changed();
    Fill();
}

void SubsetPage::FillSubsets(TListControl& list) const
{
    list.ClearList();
    for (int row = 0; row < Edit.Count(); ++row)
        list.AddString(Edit.Record.Subsets[row].Name);
    // With no subsets nothing is selected, although the current row is still 0.
    list.SetSelIndex(Edit.Count() > 0 ? Owner.Current : -1);
    list.Enable(Edit.Count() > 0);
}

void SubsetPage::FillItems(TListControl& list, const std::vector<int>& items) const
{
    list.ClearList();
    for (int item : items)
        list.AddString(Edit.TextOf(item), item);
}

bool RunSubsetManage(ToolSetDoc& document, TWindow* parent, bool labelLock)
{
    return SubsetSheet(document, parent, labelLock).Execute() == control::Ok;
}
