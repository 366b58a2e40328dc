#pragma once
// Named palettes: a file for each. All names here are those that people see.

#include <optional>
#include <string>
#include <string_view>
#include <vector>

class TWindow;

void SupplyPalettes(std::string_view folder); // those that come with the system, unless it has them
std::vector<std::string> PaletteNames(std::string_view folder);
std::string PalettePath(std::string_view folder, std::string_view name);

// Lets a person make, change and delete them. Answers the one that is chosen at the end, which is empty when none is
// left; nothing when the dialog was cancelled before anything had changed.
std::optional<std::string> RunPaletteDlg(TWindow* parent, std::string_view folder);
