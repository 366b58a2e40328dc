/*
 * Asks again until the folder is there or the answer is not Retry; an empty name returns true at
 * once, without a question.
 */
#include "info/workspace/files/await_folder.h"

#include "core/app/base_app.h"
#include "platform/host/files/files.h"

namespace text {
constexpr uint32_t PutItBack = 49105;
}

bool AwaitFolder(const std::string& folder)
{
    while (!folder.empty() && !host::FolderExists(folder))
        if (BaseApp->DisplayMessage(FormatText(GetString(text::PutItBack), {folder}),
                                    {BoxButtons::RetryCancel, BoxIcon::Warning}) != control::Retry)
            return false;
    return true;
}
