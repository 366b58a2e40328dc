#pragma once
// The modules that the program can't do without.

#include "platform/resource/module.h"

#include <optional>
#include <string>
#include <vector>

struct ProgramModules
{
    TModule* Program = nullptr;
    std::vector<TModule*> Resources;
};

// Nothing, after a message, when one is missing or belongs to another product or release.
std::optional<ProgramModules> LoadModules();

// What keeps a module from working with the program, as one of the program's own texts; 0 nothing.
uint32_t FaultOf(const std::string& product, TVersion version, const std::string& ownProduct, TVersion ownVersion);
