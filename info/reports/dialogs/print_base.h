#pragma once
// What the sheets and pages of the print set-up have in common.

#include "core/dialogs/bases/property_sheet.h"
#include "core/dialogs/controls/data_lists.h"
#include "info/reports/settings/print_settings.h"

namespace dialog {
inline constexpr uint32_t PrintNotation = 2039, PrintParticipants = 2040, PrintQuestions = 2041, PrintItems = 2042;
inline constexpr uint32_t PrintCriteria = 2043, PrintSubsets = 2044, PrintGroups = 2045;
inline constexpr uint32_t PrintQstTables = 2046, PrintLstTables = 2047, PrintLstGraphs = 2048, PrintQstGraphs = 2049;
inline constexpr uint32_t PrintWhat = 2050;
} // namespace dialog

// Its pages are made with `new`, and belong to it.
class PrintBaseDlg : public ZTPropertySheet
{
public:
    PrintBaseDlg(TWindow* parent, PrintSettings& settings);
    bool Run() { return Execute() == int(control::Ok); }

    PrintSettings& Settings;
};

// A page that was never shown leaves the settings alone.
class PrintBasePage : public ZTPropertyPage
{
public:
    PrintBasePage(PrintBaseDlg& sheet, uint32_t templateId);

    std::span<const THelpContext> HelpRows() const override;
    bool KillActive(TNotify& notify) override;

protected:
    virtual void SaveSettings() = 0;
    virtual bool CanSaveSettings() { return true; }

    PrintSettings& Settings;
};

// How people know each of the elements: a subgroup by its own name.
std::vector<std::string> NamesOf(const PrintSettings& settings, const Rotations& elements);
