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
bool HasForeign(); // the text has a "?" or another letter for one that the system's texts lack
std::optional<std::string> Data(std::string_view format);
bool HasText();
bool HasData(std::string_view format);
void Clear();
bool IsOwn(); // this program has put it there, and is asked for it

// What a person who pastes such a text is told.
inline constexpr std::string_view ForeignMessage =
    "Some of the characters that you paste cannot be kept. There is a \"?\" or a similar letter in place of each.";

// Says what of a pasted text found no room; "" when that is a secret.
std::string LeftOutMessage(std::string_view text);

} // namespace clipboard
