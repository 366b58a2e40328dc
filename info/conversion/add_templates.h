#pragma once

#include "records/template.h"

#include <span>
#include <string_view>

inline constexpr std::string_view TemplateFileExt = ".CHT";

// Puts converted templates behind those that the file holds; a missing file is made. One that is there already is not
// added again, so a conversion can be repeated. False, and the file as it was, when it cannot be read or written.
bool AddTemplates(std::string_view path, std::span<const tWTEMPLATERECORD0x02_tag> templates);
