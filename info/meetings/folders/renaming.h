#pragma once

class CUserManager;
class TreeFolder;

// The folder gets its new name in one step. Then its note and its archive follow, and the ini above it; the working
// model names it afterwards. False, after a message, when it has kept the old name.
bool RenameFolder(CUserManager& users, const TreeFolder& old, const TreeFolder& renamed);
