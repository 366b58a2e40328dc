#pragma once

#include <string>
#include <string_view>

namespace host {

// The entry of a folder with this name in any letter case, as the folder holds it; empty when there is none. Where
// several differ in case alone, always the same one. Quick for folders of thousands, however often it is asked.
std::string FindEntry(const std::string& folder, std::string_view name);

} // namespace host
