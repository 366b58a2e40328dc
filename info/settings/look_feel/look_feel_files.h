#pragma once
// The look and feel in a file: that of a meeting (tool::None), or the one that a tool keeps behind its behaviours. They
// answer a filecode.

#include "records/look_feel.h"

#include <functional>
#include <string_view>

int LoadLookFeel(int tool, std::string_view path, tWMTGLOOKFEEL0x05_tag& lookFeel);
// The rest of the file stays; a missing one begins with the defaults.
int ChangeLookFeel(int tool, std::string_view path, const std::function<void(tWMTGLOOKFEEL0x05_tag&)>& change);

// Font sizes and the count-down's length are a tool's own even where the rest is the meeting's. Those in the folder
// that are still what the meeting had take what it has now. Answers the first file that could not be written, if any.
std::string LetToolsFollow(std::string_view folder, const tWMTGLOOKFEEL0x05_tag& before,
                           const tWMTGLOOKFEEL0x05_tag& now);
