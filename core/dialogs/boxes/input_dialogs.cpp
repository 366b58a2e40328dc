/*
 * Asks for one line of text and hands it back through the caller's string. OK is enabled only
 * while something other than blanks is entered, and the string is written only when OK passes
 * CanClose. RunEditName wraps this for names and turns the result into a bool.
 */
#include "core/dialogs/boxes/input_dialogs.h"

#include "core/app/base_app.h"

// The string is held by reference and must outlive the dialog. The validator passes to the edit
// field.
ZTInputDlg::ZTInputDlg(TWindow* parent, uint32_t templateId, std::string& text, int limit, const InputTexts& texts,
                       std::unique_ptr<TValidator> validator, uint32_t editId, TModule* module)
    : ZTDialog(parent, templateId, module), Text(text), Edit(this, editId, limit), Shown(texts)
{
    Edit.SetValidator(std::move(validator));
    if (texts.Caption)
        SetTitle(GetString(texts.Caption));
}

void ZTInputDlg::SetupWindow()
{
    if (Shown.Prompt)
        SetItemText(PromptId, GetString(Shown.Prompt));
    ZTDialog::SetupWindow();
    Edit.SetText(Text);
    // Called directly so that OK has the right state from the start, whether or not setting the
    // text sends a notice.
    EvEditChange();
}

bool ZTInputDlg::Find(TMessage& message)
{
    if (message.What == TMessage::Kind::Notice && message.Id == Edit.Id() && message.Code == notice::Changed) {
        if (!message.Probe)
            EvEditChange();
        // A probe gets the same answer as the real notice, but changes nothing.
        return true;
    }
    return ZTDialog::Find(message);
}

void ZTInputDlg::EvEditChange()
{
    EnableItem(control::Ok, !Edit.GetStrippedText().empty());
}

void ZTInputDlg::CmOk()
{
    if (!CanClose())
        return;
    // Blanks are stripped here just as in the test for OK, so what is stored matches what was
    // judged.
    Text = Edit.GetStrippedText();
    Destroy(control::Ok);
}

std::span<const THelpContext> ZTInputDlg::HelpRows() const
{
    static constexpr THelpContext rows[] = {{.Topic = 8216891, .Control = EditId}};
    return rows;
}

ZTInputDialog::ZTInputDialog(TWindow* parent, uint32_t caption, uint32_t prompt, std::string& text, int limit,
                             std::unique_ptr<TValidator> validator)
    : TInputDialog(parent, GetString(caption), GetString(prompt), text, limit)
{
    Edit.SetValidator(std::move(validator));
}

bool RunEditName(TWindow* parent, std::string& name, uint32_t templateId, uint32_t caption, uint32_t prompt,
                 std::unique_ptr<TValidator> validator)
{
    // The limit belongs to the edit field; a longer name given by the caller isn't checked here.
    constexpr int nameLimit = 25;
    ZTInputDlg dialog(parent, templateId, name, nameLimit, {caption, prompt}, std::move(validator));
    dialog.HelpId = ZTInputDlg::EditId; // there is no more to say of the whole than of its one field
    // False means that the dialog ended in another way than by OK, and then `name` still holds
    // what the caller put there.
    return dialog.Execute() == int(control::Ok);
}
