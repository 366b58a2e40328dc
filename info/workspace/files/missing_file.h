#pragma once

#include "platform/host/files/files.h"

// Defaults may be written here. A file about which the disk tells nothing may hold somebody's work.
inline bool IsMissingOrEmpty(std::string_view path)
{
    FileInfo info;
    const FileError found = host::GetFileInfo(path, info);
    return found == FileError::NotFound || (found == FileError::None && !info.Folder && info.Size == 0);
}
