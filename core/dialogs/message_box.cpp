#include "core/dialogs/message_box.h"

#include "platform/resource/module.h"
#include "platform/window/application.h"

#include <algorithm>

namespace {

constexpr uint32_t messageDialog = 1519, textControl = 3590, iconControl = 3591;

class MsgBoxEx : public TDialog
{
public:
    MsgBoxEx(TWindow* parent, std::string_view text, std::string_view caption, BoxStyle style, uint32_t defaultButton)
        : TDialog(parent, messageDialog, TModule::Load("Peltra32")), Text(this, textControl, text),
          Icon(this, iconControl), Style(style), DefaultButton(defaultButton)
    {
        SetTitle(caption.empty() ? "Error" : caption);
        SetDefaultButton(defaultButton);
    }

    void SetupWindow() override
    {
        const std::vector<uint32_t>& shown = ButtonsOf(Style.Buttons);
        for (uint32_t button = control::Ok; button <= control::No; ++button)
            ShowItem(button, std::find(shown.begin(), shown.end(), button) != shown.end());
        Icon.SetPicture(PictureOfBox(Style.Icon == BoxIcon::None ? BoxIcon::Information : Style.Icon));
        TDialog::SetupWindow();
        Item(DefaultButton)->SetFocus();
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
    TApplication* application = TApplication::Current();
    if (!Parent && application)
        Parent = application->MainWindow();
}

uint32_t ZTMessageBox::DoMessage(std::string_view text, std::string_view caption, BoxStyle style, BoxDefault button)
{
    const std::vector<uint32_t>& buttons = ButtonsOf(style.Buttons);
    uint32_t defaultButton = buttons[std::min(size_t(button), buttons.size() - 1)];
    if (!TApplication::Current())
        return ::MessageBox(nullptr, text, caption, style.Buttons, style.Icon, defaultButton);
    return uint32_t(MsgBoxEx(Parent, text, caption, style, defaultButton).Execute());
}
