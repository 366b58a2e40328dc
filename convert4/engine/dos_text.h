#pragma once
// Texts of version 4 as today's records hold them. Each takes a whole field, with what fills it up.

#include <string>
#include <string_view>

// Up to its last character of content. The last two places of a field never held any.
std::string VBtoCString(std::string_view field);

// The name of a file, without the blanks behind it and without any folder before it.
std::string DosFileNameOf(std::string_view field);

// Backslashes part the labels of a scale; at most so many `lines` are taken.
enum class Labels
{
    OfKeys,
    OfTwoSides // of a paired comparison
};
std::string CvtChoiceTextBlock(std::string_view field, int lines, Labels labels); // rich text
std::string CvtChoiceShortLabels(std::string_view field, int lines);
