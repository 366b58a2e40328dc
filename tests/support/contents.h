#pragma once
// What a file or a list holds, for comparing.

#include "platform/host/files/files.h"
#include "platform/window/controls/controls.h"

inline std::string ContentOf(std::string_view path, std::string_view ifMissing = {})
{
    std::string content;
    return host::ReadWholeFile(path, content) == FileError::None ? content : std::string(ifMissing);
}

// Of a list box or a combo box.
inline std::vector<std::string> EntriesOf(const TWindow* box)
{
    std::vector<std::string> entries;
    const auto& list = dynamic_cast<const TListControl&>(*box);
    for (int i = 0; i < list.GetCount(); ++i)
        entries.push_back(list.GetString(i));
    return entries;
}
