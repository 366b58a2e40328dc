#pragma once
// The text file that votes or the tables of a report are exported to.

#include <optional>
#include <string>
#include <string_view>

class TWindow;

// Whether to append to the file, where there is one; nothing: cancelled.
std::optional<bool> AskToAppend(TWindow* parent, const std::string& path);

// What it replaces goes to the trash. A failure leaves the file as it was.
bool StoreExport(const std::string& path, std::string_view text, bool append);
