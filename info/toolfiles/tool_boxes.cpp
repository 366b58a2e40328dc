#include "info/toolfiles/tool_boxes.h"

#include "core/app/base_app.h"
#include "core/dialogs/controls/validators.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "info/toolfiles/set_transfer.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/text.h"

namespace {

namespace text {
constexpr uint32_t NoAction = 19664, Copy = 19665, Rename = 19666, Delete = 19667, BadName = 48031;
}

} // namespace

FileNameEdit::FileNameEdit(TWindow* parent, uint32_t id) : TEdit(parent, id, ToolNameLength)
{
    SetValidator(std::make_unique<CRVFilterValidator>(_NameChars));
}

bool FileNameEdit::CheckName()
{
    if (Name().find_first_of(_NameChars) == std::string::npos && _isValidName(Name() + std::string(_DefExt)))
        return true;
    BaseApp->DoMessage(text::BadName, MsgType::Warning, {Name()});
    SetFocus();
    return false;
}

ToolKindBox::ToolKindBox(TWindow* parent, uint32_t id, const MtgDocManager& manager, int tool) : ZTDataCombo(parent, id)
{
    for (const TDocTemplate* made : manager.VisibleTemplates())
        AddString(made->Description, MtgDocManager::ToolOf(*made));
    if (SetSelData(tool) < 0)
        SetSelIndex(0);
}

void FileActionBox::Offer(int access, std::initializer_list<FileAction> actions)
{
    ClearList();
    SetItemTextData(-1, text::NoAction, intptr_t(FileAction::None));
    for (FileAction action : actions) {
        if (access > int(action))
            SetItemTextData(-1, TextOf(action), intptr_t(action));
    }
    SetSelIndex(0);
}

uint32_t FileActionBox::TextOf(FileAction action)
{
    constexpr uint32_t texts[] = {text::NoAction, text::Copy, text::Rename, text::Delete};
    return texts[int(action)];
}

int AccessToUser(const MtgDocManager& manager, std::string_view userFolder)
{
    if (host::SameNoCase(host::FullPath(userFolder), host::FullPath(manager.Paths().GetUserPath())))
        return FileActionBox::FullAccess;
    return CUsrIni(host::JoinPath(userFolder, _UsrIni)).GetTemplateAccess();
}
