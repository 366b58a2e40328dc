#pragma once
// The desktop's clipboard, by named formats beside plain text.

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace clipboard {

// Replaces what is there; `formats` holds a format's name ("RTF (ZT)") and its bytes.
void Put(std::string_view text, const std::vector<std::pair<std::string, std::string>>& formats = {});
std::optional<std::string> Text();
bool HasForeign(); // letters or signs that the system's texts lack
std::optional<std::string> Data(std::string_view format);
bool HasText();
bool HasData(std::string_view format);
void Clear();
bool IsOwn(); // this program has put it there, and is asked for it

// What a person is told whose paste is refused.
inline constexpr std::string_view DoesNotFit = "There is no room for what you paste.",
                                  CannotBeKept = "What you paste has characters that cannot be kept.";

} // namespace clipboard
