/*
 * Offers three ways of answering as buttons and leaves the dialog itself to RunKindSelector, which
 * takes the caller's method; a further way needs a row of its own in the table.
 */
#include "app/list/dialogs/method_selector.h"

#include "app/common/kind_selector.h"
#include "records/poll_kind.h"

namespace dialog {
constexpr uint32_t Method = 1654;
}
namespace topic {
constexpr uint32_t Method = 1158000;
}

bool RunMethodSelector(TWindow* parent, int16_t& method)
{
    static constexpr KindButton buttons[] = {
        {.Kind = pollkind::LabelChoices, .Control = 4507, .Topic = 1158011},
        {.Kind = pollkind::PairedComparison, .Control = 4509, .Topic = 1158012},
        {.Kind = pollkind::MaximumKey, .Control = 4508, .Topic = 1158013},
    };
    return RunKindSelector(parent, dialog::Method, topic::Method, buttons, method);
}
