/*
 * Shows a property sheet with one page, whose check box stands for UseWeights in the caller's
 * record. The page refers to that record directly and writes to it only in Apply, so until then
 * the old value stays.
 */
#include "app/roster/dialogs/par_behavior_sheet.h"

#include "core/dialogs/bases/property_sheet.h"
#include "records/roster.h"

namespace dialog {
constexpr uint32_t RosterBehaviors = 2020;
}
namespace text {
constexpr uint32_t RosterBehaviors = 19416;
}

namespace {

constexpr uint32_t UseWeightsBox = 7589;

class ParBehPage : public ZTPropertyPage
{
public:
    ParBehPage(TPropertySheet& sheet, tWPARBEHAVIORS0x02_tag& behaviors)
        : ZTPropertyPage(sheet, dialog::RosterBehaviors), Behaviors(behaviors)
    {
    }

    void SetupWindow() override
    {
        ZTPropertyPage::SetupWindow();
        // Only the value 1 shows as ticked. Apply writes 1 or 0, so another number would turn into
        // 0 if the box is left alone.
        ZTCheck(UseWeightsBox, Behaviors.UseWeights == 1);
    }

    bool Apply(TNotify&) override
    {
        Behaviors.UseWeights = ZTIsChecked(UseWeightsBox);
        return true;
    }

    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {
            {.Topic = 5110000, .Control = dialog::RosterBehaviors},
            {.Topic = 5110010, .Control = UseWeightsBox},
        };
        return rows;
    }

private:
    tWPARBEHAVIORS0x02_tag& Behaviors;
};

} // namespace

bool RunParBehaviorDlg(TWindow* parent, tWPARBEHAVIORS0x02_tag& behaviors)
{
    ZTPropertySheet sheet(parent, text::RosterBehaviors, {.HelpButton = true, .ApplyButton = false});
    // The page is built on the sheet and therefore declared after it; it is also destroyed first.
    ParBehPage page(sheet, behaviors);
    return sheet.Execute() == int(control::Ok);
}
