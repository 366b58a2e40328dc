#pragma once
// Stored texts are single bytes (Windows-1252). These convert where a person types or reads, and at the clipboard.

#include <string>
#include <string_view>

namespace host {

std::string ToUtf8(std::string_view text);
std::string FromUtf8(std::string_view utf8); // a character that has no byte becomes "?"
std::u16string ToUtf16(std::string_view text);
std::string FromUtf16(std::u16string_view text);

// Letter case over the whole of Windows-1252. CompareNoCase puts accented letters beside their plain ones.
char UpperChar(char c);
char LowerChar(char c);
std::string Upper(std::string_view text);
std::string Lower(std::string_view text);
int CompareNoCase(std::string_view a, std::string_view b);
bool SameNoCase(std::string_view a, std::string_view b);
bool IsLetter(char c);

} // namespace host
