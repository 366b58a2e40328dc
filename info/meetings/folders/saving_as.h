#pragma once

class CUserManager;
class TWindow;
class TreeFolder;

// Asks how `source` shall be saved, offering `home` as the place. Does it, and the working model names the copy, or the
// folder that keeps the archive.
bool SaveFolderAs(CUserManager& users, TWindow* parent, const TreeFolder& source, const TreeFolder& home,
                  bool offerMerge);
