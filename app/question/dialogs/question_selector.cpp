#include "app/question/dialogs/question_selector.h"

#include "core/dialogs/bases/dialog_base.h"
#include "records/poll_kind.h"

namespace dialog {
constexpr uint32_t QuestionKind = 1740;
}

namespace {

constexpr uint32_t labelsButton = 5216, rangeButton = 5217;

class QuestionSelector : public ZTDialog
{
public:
    QuestionSelector(TWindow* parent, int16_t& kind) : ZTDialog(parent, dialog::QuestionKind), Kind(kind) {}

    void SetupWindow() override
    {
        ZTDialog::SetupWindow();
        ZTCheck(Kind == pollkind::MaximumKey ? rangeButton : labelsButton, true);
    }

    void CmOk() override
    {
        Kind = ZTIsChecked(rangeButton) ? pollkind::MaximumKey : pollkind::LabelChoices;
        ZTDialog::CmOk();
    }

    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {{.Topic = 2201000, .Control = dialog::QuestionKind},
                                                {.Topic = 2201011, .Control = labelsButton},
                                                {.Topic = 2201012, .Control = rangeButton}};
        return rows;
    }

private:
    int16_t& Kind;
};

} // namespace

bool RunQuestionSelector(TWindow* parent, int16_t& kind)
{
    return QuestionSelector(parent, kind).Execute() == int(control::Ok);
}
