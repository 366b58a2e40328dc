/*
 * Shows a message in a dialog of its own template, or in the system's message box when no module
 * holds that template. DoMessage turns the wanted default into a button that the style really has,
 * then runs a MsgBoxEx and answers with the button that ended it. The dialog receives the style
 * and the default button ready made, and fits the template to them while it is set up.
 */
#include "core/dialogs/boxes/message_box.h"

#include "core/app/base_app.h"
#include "core/dialogs/bases/dialog_base.h"

#include <algorithm>

namespace dialog {
constexpr uint32_t Message = 1519;
}

namespace {

constexpr uint32_t textControl = 3590, iconControl = 3591;

class MsgBoxEx : public ZTDialog
{
public:
    MsgBoxEx(TWindow* parent, std::string_view text, std::string_view caption, BoxStyle style, uint32_t defaultButton)
        : ZTDialog(parent, dialog::Message), Text(this, textControl, text), Icon(this, iconControl), Style(style),
          DefaultButton(defaultButton)
    {
        SetTitle(caption.empty() ? "Error" : caption);
        SetDefaultButton(defaultButton);
        SetClosingButton(ClosingButtonOf(style.Buttons));
    }

    void SetupWindow() override
    {
        const std::vector<uint32_t>& shown = ButtonsOf(Style.Buttons);
        // The template holds a control for each number from Ok to No; those the style does not
        // name are hidden. The loop relies on these numbers following one another.
        for (uint32_t button = control::Ok; button <= control::No; ++button)
            ShowItem(button, std::find(shown.begin(), shown.end(), button) != shown.end());
        Icon.SetPicture(PictureOfBox(Style.Icon == BoxIcon::None ? BoxIcon::Information : Style.Icon));
        ZTDialog::SetupWindow();
        // An item can take the focus only once its window exists, so this stays behind the setup
        // of the base.
        Item(DefaultButton)->SetFocus();
        if (BaseApp->Sounds)
            screen::Beep();
    }

private:
    TStatic Text, Icon;
    BoxStyle Style;
    uint32_t DefaultButton;
};

} // namespace

ZTMessageBox::ZTMessageBox(TWindow* parent) : Parent(parent)
{
    if (!Parent && BaseApp)
        Parent = BaseApp->MainWindow();
}

uint32_t ZTMessageBox::DoMessage(std::string_view text, std::string_view caption, BoxStyle style, BoxDefault button)
{
    const std::vector<uint32_t>& buttons = ButtonsOf(style.Buttons);
    // A place beyond the last button falls back to the last: Third is 2, and with two buttons
    // min(2, 1) gives the second.
    uint32_t defaultButton = buttons[std::min(size_t(button), buttons.size() - 1)];
    if (!ModuleOfDialog(dialog::Message))
        return ::MessageBox(nullptr, text, caption, style.Buttons, style.Icon, defaultButton);
    return uint32_t(MsgBoxEx(Parent, text, caption, style, defaultButton).Execute());
}
