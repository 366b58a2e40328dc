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
std::optional<std::string> Data(std::string_view format);
bool HasText();
bool HasData(std::string_view format);
void Clear();

// Says what of a pasted text found no room; "" when that is a secret.
std::string LeftOutMessage(std::string_view text);

} // namespace clipboard
