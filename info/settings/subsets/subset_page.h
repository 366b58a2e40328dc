#pragma once
// The subset sheet, and what its two pages share.

#include "core/dialogs/bases/property_sheet.h"
#include "info/settings/subsets/subset_edit.h"

class ToolSetDoc;

class SubsetSheet : public ZTPropertySheet
{
public:
    SubsetSheet(ToolSetDoc& document, TWindow* parent, bool labelLock);

    SubsetEdit Edit;
    int Current = 0; // the row of the subset that both pages show
    bool Modified = false;

    void SetupWindow() override;
    bool Store();

private:
    ToolSetDoc& Doc;
};

class SubsetPage : public ZTPropertyPage
{
public:
    SubsetPage(SubsetSheet& sheet, uint32_t templateId);

    bool SetActive(TNotify& notify) override;
    bool Apply(TNotify& notify) override { return Owner.Store(); }
    bool QueryCancel(TNotify& notify) override;

protected:
    virtual void Fill() = 0; // shows the sheet's state
    void Edited();           // the same, after a change
    void FillSubsets(TListControl& list) const;
    void FillItems(TListControl& list, const std::vector<int>& items) const; // a row carries its item

    SubsetSheet& Owner;
    SubsetEdit& Edit;
};

// Each belongs to the sheet.
void AddDefinePage(SubsetSheet& sheet);
void AddAssignPage(SubsetSheet& sheet);
