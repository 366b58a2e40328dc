#pragma once

#include <string>
#include <string_view>

// The three files in which templates were once kept. Their extensions differ in the last letter.
struct TemplateSet
{
    explicit TemplateSet(std::string_view path);
    std::string Stems, Choices, Names;
};
