#pragma once

#include "core/util/files/files.h"
#include "info/datafiles/base/file_codes.h"
#include "info/workspace/documents/tool_set_doc.h"

// Calls `erase(path)` on a file of votes or statistics, and tells its faults. True also when there were none.
template <class Erase>
bool EraseRecords(ToolSetDoc& document, const std::string& path, Erase erase)
{
    const int code = _fileExists(path, false) ? erase(path) : filecode::Nothing;
    return code == filecode::Nothing || document.CheckError(code, path);
}
