#pragma once
// Texts with places for data: "%s", "%d" and "%u", filled in order.

#include <concepts>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// What goes into one place: a text or a number.
struct TextArgument
{
    TextArgument(std::string_view text) : Text(text) {}
    TextArgument(const std::string& text) : Text(text) {}
    TextArgument(const char* text) : Text(text ? text : "") {}
    TextArgument(std::integral auto number) : Text(std::to_string(number)) {}
    std::string Text;
};
using TextArguments = std::vector<TextArgument>;

// Without arguments the text stays as it is. A place that no argument is left for becomes empty; "%%" is a "%", and
// whatever else follows a "%" stands as written.
std::string FormatText(std::string_view text, const TextArguments& arguments);
