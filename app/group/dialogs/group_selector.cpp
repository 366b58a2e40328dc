#include "app/group/dialogs/group_selector.h"

#include "app/group/data/group_kinds.h"
#include "core/dialogs/bases/dialog_base.h"

namespace dialog {
constexpr uint32_t GroupKind = 1609;
}

namespace {

constexpr uint32_t OverlappingButton = 4168, ExclusiveButton = 4169, LogicalButton = 4170;

class GroupSelector : public ZTDialog
{
public:
    GroupSelector(TWindow* parent, int16_t& kind) : ZTDialog(parent, dialog::GroupKind), Kind(kind) {}

    void SetupWindow() override
    {
        ZTDialog::SetupWindow();
        ZTCheck(IsLogicalGroup(Kind)       ? LogicalButton
                : IsOverlappingGroup(Kind) ? OverlappingButton
                                           : ExclusiveButton,
                true);
    }

    void CmOk() override
    {
        Kind = ZTIsChecked(LogicalButton)       ? pollkind::LogicalOverlappingGroups
               : ZTIsChecked(OverlappingButton) ? pollkind::OverlappingGroups
                                                : pollkind::ExclusiveGroups;
        ZTDialog::CmOk();
    }

    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {
            {.Topic = 3124100, .Control = dialog::GroupKind},
            {.Topic = 3124111, .Control = ExclusiveButton},
            {.Topic = 3124112, .Control = OverlappingButton},
            {.Topic = 3124113, .Control = LogicalButton},
        };
        return rows;
    }

private:
    int16_t& Kind;
};

} // namespace

bool RunGroupSelector(TWindow* parent, int16_t& kind)
{
    return GroupSelector(parent, kind).Execute() == int(control::Ok);
}
