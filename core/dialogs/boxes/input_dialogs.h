#pragma once
// Dialogs that ask for one line of text.

#include "core/dialogs/bases/dialog_base.h"
#include "platform/window/controls/validator.h"

#include <memory>
#include <string>

// Numbers of texts; 0 for what the template says.
struct InputTexts
{
    uint32_t Caption = 0, Prompt = 0;
};

// On a template of the caller's. OK can be pressed while the line holds more than blanks; the text then goes to the
// caller without blanks around.
class ZTInputDlg : public ZTDialog
{
public:
    static constexpr uint32_t EditId = 4090, PromptId = 4091;

    ZTInputDlg(TWindow* parent, uint32_t templateId, std::string& text, int limit, const InputTexts& texts = {},
               std::unique_ptr<TValidator> validator = {}, uint32_t editId = EditId, TModule* module = nullptr);

    void SetupWindow() override;
    bool Find(TMessage& message) override;
    void CmOk() override;
    std::span<const THelpContext> HelpRows() const override;

protected:
    void EvEditChange();
    std::string& Text;
    TEdit Edit;

private:
    InputTexts Shown;
};

// Without a template.
class ZTInputDialog : public TInputDialog
{
public:
    ZTInputDialog(TWindow* parent, uint32_t caption, uint32_t prompt, std::string& text, int limit,
                  std::unique_ptr<TValidator> validator = {});
};

// Asks for a name of up to 25 characters. Caption and prompt are numbers of texts; 0 for what the template says.
bool RunEditName(TWindow* parent, std::string& name, uint32_t templateId, uint32_t caption, uint32_t prompt,
                 std::unique_ptr<TValidator> validator = {});
