#include "app/common/kind_selector.h"

#include "core/dialogs/bases/dialog_base.h"

#include <algorithm>

namespace {

class KindSelector : public ZTDialog
{
public:
    KindSelector(TWindow* parent, uint32_t dialog, uint32_t topic, std::span<const KindButton> buttons, int16_t& kind)
        : ZTDialog(parent, dialog), Buttons(buttons), Kind(kind)
    {
        Topics.push_back({.Topic = topic, .Control = dialog});
        for (const KindButton& button : buttons)
            Topics.push_back({.Topic = button.Topic, .Control = button.Control});
    }

    void SetupWindow() override
    {
        ZTDialog::SetupWindow();
        const auto own = std::ranges::find(Buttons, Kind, &KindButton::Kind);
        ZTCheck((own == Buttons.end() ? Buttons.front() : *own).Control, true);
    }

    void CmOk() override
    {
        for (const KindButton& button : Buttons)
            if (ZTIsChecked(button.Control))
                Kind = button.Kind;
        ZTDialog::CmOk();
    }

    std::span<const THelpContext> HelpRows() const override { return Topics; }

private:
    std::span<const KindButton> Buttons;
    int16_t& Kind;
    std::vector<THelpContext> Topics;
};

} // namespace

bool RunKindSelector(TWindow* parent, uint32_t dialog, uint32_t topic, std::span<const KindButton> buttons,
                     int16_t& kind)
{
    return KindSelector(parent, dialog, topic, buttons, kind).Execute() == int(control::Ok);
}
