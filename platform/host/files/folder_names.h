#pragma once

#include "platform/host/files/files.h"

#include <string>
#include <string_view>

namespace host {

// The entry of a folder with this name in any letter case, as the folder holds it, or NotFound. Where
// several differ in case alone, always the same one. Quick for folders of thousands, however often it is asked.
FileError FindEntry(const std::string& folder, std::string_view name, std::string& entry);

} // namespace host
