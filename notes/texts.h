#pragma once
// The program's own texts.

#include "platform/resource/module.h"

#include <string>
#include <string_view>

namespace text {
inline constexpr uint32_t Help = 101, Notes = 102, SaveChanges = 103, NotSaved = 104, NotOpened = 105, NoHelp = 106;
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
