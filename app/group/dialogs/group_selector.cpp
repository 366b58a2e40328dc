#include "app/group/dialogs/group_selector.h"

#include "app/common/kind_selector.h"
#include "records/poll_kind.h"

namespace dialog {
constexpr uint32_t GroupKind = 1609;
}
namespace topic {
constexpr uint32_t GroupKind = 3124100;
}

bool RunGroupSelector(TWindow* parent, int16_t& kind)
{
    static constexpr KindButton buttons[] = {
        {.Kind = pollkind::ExclusiveGroups, .Control = 4169, .Topic = 3124111},
        {.Kind = pollkind::OverlappingGroups, .Control = 4168, .Topic = 3124112},
        {.Kind = pollkind::LogicalOverlappingGroups, .Control = 4170, .Topic = 3124113},
    };
    return RunKindSelector(parent, dialog::GroupKind, topic::GroupKind, buttons, kind);
}
