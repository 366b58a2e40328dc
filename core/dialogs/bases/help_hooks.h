#pragma once
// For those who write help pages: says of a control where its number comes from and which file its topic belongs to.

#include <cstdint>
#include <string>
#include <string_view>

enum class HelpKind
{
    WhatsThis, // a pop-up
    Page
};
std::string HelpUFindHooks(uint32_t topic, uint32_t control, std::string_view from, HelpKind kind);
