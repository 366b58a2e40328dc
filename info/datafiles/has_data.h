#pragma once

#include "platform/host/files.h"

// An empty file counts as missing: opening leaves such files behind.
inline bool HasData(std::string_view path)
{
    FileInfo info;
    return host::GetFileInfo(path, info) == FileError::None && !info.Folder && info.Size > 0;
}
