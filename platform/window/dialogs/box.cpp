// The small dialogs that no module holds: a line of input, and the plain message box.

#include "platform/draw/pictures.h"
#include "platform/host/text.h"
#include "platform/qt/toolkit.h"
#include "platform/resource/dialog_text.h"
#include "platform/window/application.h"
#include "platform/window/dialogs/dialog.h"

#include <cstdio>

using resource::DialogItem;
using resource::DialogText;
using Kind = DialogItem::Kind;

namespace {

constexpr uint32_t inputEdit = 4090, inputPrompt = 4091;

// The prompt goes in as the text of the edit's item, with a number for its label. What the edit
// itself holds at the start comes later, from SetupWindow.
DialogText InputText(std::string_view title, std::string_view prompt, int limit)
{
    DialogItem edit{.What = Kind::Edit, .Id = inputEdit, .Text = std::string(prompt), .LabelId = inputPrompt};
    edit.Above = true;
    edit.Limit = limit;
    return {.Id = inputEdit,
            .Title = std::string(title),
            .Items = {edit, resource::RowOfButtons({control::Ok, control::Cancel})}};
}

} // namespace

TInputDialog::TInputDialog(TWindow* parent, std::string_view title, std::string_view prompt, std::string& text,
                           int limit, TModule* module)
    : TDialog(parent, InputText(title, prompt, limit), module), Text(text), Edit(this, inputEdit, limit)
{
}

void TInputDialog::SetupWindow()
{
    TDialog::SetupWindow();
    Edit.SetText(Text);
}

void TInputDialog::CmOk()
{
    // Text is written only after CanClose agrees, so a dialog that is cancelled leaves it as it
    // was.
    if (!CanClose())
        return;
    Text = Edit.GetText();
    Destroy(control::Ok);
}

// The plain message box.

uint32_t ClosingButtonOf(BoxButtons buttons)
{
    // This is Cancel even for a row that has no such button, like Yes and No. Callers do better to
    // test for the answer that they act on, as in "== control::Yes", than for No.
    return buttons == BoxButtons::Ok ? control::Ok : control::Cancel;
}

const std::vector<uint32_t>& ButtonsOf(BoxButtons buttons)
{
    // The value of BoxButtons is the index, so the rows must keep the order of that type. The
    // first button of a row is the default when MessageBox is given none.
    static const std::vector<uint32_t> rows[] = {
        {control::Ok},
        {control::Ok, control::Cancel},
        {control::Yes, control::No},
        {control::Yes, control::No, control::Cancel},
        {control::Abort, control::Retry, control::Ignore},
        {control::Retry, control::Cancel},
    };
    return rows[int(buttons)];
}

namespace {

// A dialog whose default button also gets the focus at the start.
class PlainBox : public TDialog
{
public:
    PlainBox(TWindow* parent, DialogText text, BoxButtons buttons, uint32_t defaultButton)
        : TDialog(parent, std::move(text), nullptr), DefaultButton(defaultButton)
    {
        SetDefaultButton(defaultButton);
        SetClosingButton(ClosingButtonOf(buttons));
    }
    void SetupWindow() override
    {
        TDialog::SetupWindow();
        Item(DefaultButton)->SetFocus(); // Enter presses the button that has the focus
    }

private:
    const uint32_t DefaultButton;
};

DialogText BoxText(std::string_view text, std::string_view caption, BoxButtons buttons, BoxIcon icon)
{
    // Picture and text share one row, the picture first; without an icon the text stands there
    // alone.
    DialogItem row{.What = Kind::Row};
    if (icon != BoxIcon::None)
        row.Items.push_back({.What = Kind::Picture, .Picture = PictureOfBox(icon)});
    row.Items.push_back({.What = Kind::Text, .Text = std::string(text)});
    return {.Id = 1, .Title = std::string(caption), .Items = {row, resource::RowOfButtons(ButtonsOf(buttons))}};
}

} // namespace

// With numbers that no module uses.
uint32_t PictureOfBox(BoxIcon icon)
{
    // Added once, at the first call, and kept for the whole run. The lines must stand in the order
    // of BoxIcon, since the icon with the value 1 takes the first number, 2 the second.
    static const std::vector<uint32_t> numbers = AddPictures("990001 = dialog-error\n"
                                                             "990002 = dialog-warning\n"
                                                             "990003 = dialog-information\n"
                                                             "990004 = dialog-question\n",
                                                             [](std::string_view) { return std::string_view(); });
    return icon == BoxIcon::None ? 0 : numbers[size_t(icon) - 1];
}

uint32_t MessageBox(TWindow* parent, std::string_view text, std::string_view caption, BoxButtons buttons, BoxIcon icon,
                    uint32_t defaultButton)
{
    // 0 means that the caller names none: a box with Yes and No then starts on Yes.
    if (!defaultButton)
        defaultButton = ButtonsOf(buttons).front();
    // Without a display nobody can answer. The text goes to stderr, and the default button counts
    // as pressed, so a caller's choice of default also decides what happens in an unattended run.
    if (!HasDisplay()) {
        fprintf(stderr, "%s\n", host::ToUtf8(text).c_str());
        return defaultButton;
    }
    return uint32_t(PlainBox(parent, BoxText(text, caption, buttons, icon), buttons, defaultButton).Execute());
}
