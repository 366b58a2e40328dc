#pragma once

#include "app/common/data/record_cache.h"
#include "info/workspace/documents/tool_set_doc.h"

// One of a document's files, for a cache of it: CachedFileOf(*this, &ToolSetDoc::GetStemPath).
inline CachedFile CachedFileOf(ToolSetDoc& document, std::string (ToolSetDoc::*path)() const)
{
    return {[&document, path] { return (document.*path)(); },
            [&document](int code, const std::string& file) { document.CheckError(code, file); }};
}
