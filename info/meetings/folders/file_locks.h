#pragma once
// The files of a locked folder are read-only, all but its ini files. Each of these says what has failed.

#include <functional>
#include <string_view>

class TreeFolder;
using MayUnlock = std::function<bool(const TreeFolder&)>; // false: that one stays locked

bool SetFilesReadOnly(std::string_view folder, bool on); // in it and below
void LockAsNoted(const TreeFolder& folder);              // as the inis in it say
// And notes it in its ini, and in those below.
bool LockFiles(
    const TreeFolder& folder, bool lock, const MayUnlock& may = [](const TreeFolder&) { return true; });
bool IsUnlocked(const TreeFolder& folder); // before its files are deleted or replaced
