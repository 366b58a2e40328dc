#pragma once
// The files of a locked folder are read-only, all but its ini files. Each of these says what has failed.

#include <string_view>

class TreeFolder;

bool SetFilesReadOnly(std::string_view folder, bool on); // in it and below
void LockAsNoted(const TreeFolder& folder);              // as the inis in it say
bool LockFiles(const TreeFolder& folder, bool lock);     // and notes it in its ini, and in those below
bool IsUnlocked(const TreeFolder& folder);               // before its files are deleted or replaced
