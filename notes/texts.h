#pragma once
// The program's own texts.

#include "platform/resource/module.h"

#include <string>
#include <string_view>

namespace text {
inline constexpr uint32_t Help = 101, Back = 102, NoHelp = 103;
inline constexpr uint32_t Notes = 111, NotesTitle = 112, ReadOnlyTitle = 113, SaveAsTitle = 114, Filter = 115;
inline constexpr uint32_t SaveChanges = 121, NotOpened = 122, NotSaved = 123, DiskFull = 124, MayNotWrite = 125;
} // namespace text
namespace picture {
inline constexpr uint32_t Back = 1, Help = 3, Notes = 6;
}

inline TModule& Texts()
{
    return *TModule::Load("notes32");
}

// With the name of the file that the text speaks of.
inline std::string TextOf(uint32_t id, std::string_view name = {})
{
    std::string text = Texts().Text(id);
    if (size_t place = text.find("%s"); place != std::string::npos)
        text.replace(place, 2, name);
    return text;
}
