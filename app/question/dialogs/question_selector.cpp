/*
 * Offers the two kinds of question through the shared kind selector, which works on the caller's
 * `kind`.
 */
#include "app/question/dialogs/question_selector.h"

#include "app/common/kind_selector.h"
#include "records/poll_kind.h"

namespace dialog {
constexpr uint32_t QuestionKind = 1740;
}
namespace topic {
constexpr uint32_t QuestionKind = 2201000;
}

bool RunQuestionSelector(TWindow* parent, int16_t& kind)
{
    // A further kind needs a row here and a matching control in the dialog.
    static constexpr KindButton buttons[] = {
        {.Kind = pollkind::LabelChoices, .Control = 5216, .Topic = 2201011},
        {.Kind = pollkind::MaximumKey, .Control = 5217, .Topic = 2201012},
    };
    return RunKindSelector(parent, dialog::QuestionKind, topic::QuestionKind, buttons, kind);
}
