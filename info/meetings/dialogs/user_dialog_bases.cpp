#include "info/meetings/dialogs/user_dialog_bases.h"

#include "core/app/base_app.h"
#include "core/dialogs/controls/validators.h"
#include "core/util/child_process.h"
#include "core/util/files/names.h"
#include "info/meetings/folders/tree_folder.h"

namespace text {
constexpr uint32_t NoteStillOpen = 41007;
}

ZTUserInputDlg::ZTUserInputDlg(TWindow* parent, uint32_t templateId, std::string& name)
    : ZTUserInputDlg(parent, templateId, name, MaxFolderName, std::make_unique<CRVNameValidator>(_NameChars))
{
}

ZTUserInputDlg::ZTUserInputDlg(TWindow* parent, uint32_t templateId, std::string& name, int limit,
                               std::unique_ptr<TValidator> validator, uint32_t editId, const InputTexts& texts)
    : ZTInputDlg(parent, templateId, name, limit, texts, std::move(validator), editId)
{
}

void FillInTitle(TWindow& window, std::string_view name)
{
    window.SetTitle(FormatText(window.Title(), {name}));
}

bool CloseNote(ChildProcess& editor)
{
    if (editor.CloseProcess())
        return true;
    BaseApp->UserInfo(text::NoteStillOpen);
    return false;
}
