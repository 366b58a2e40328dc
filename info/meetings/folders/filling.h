#pragma once
// Makes folders, and their templates and backups. A folder appears whole or not at all, and one that it replaces stays
// until then. Nothing is asked here; each function answers false after it has told what failed.

#include "info/meetings/folders/tree_folder.h"

class zt5xbaseApp;

struct SaveOptions
{
    bool Design = false; // questions, lists, rosters and the like
    bool SubMeetings = false;
    bool PollData = false;
    bool KeepDataApart = false;
    bool Templates = false;
};

bool MakeBlankFolder(zt5xbaseApp& app, const TreeFolder& folder); // from the first model there is
bool RestoreFolder(zt5xbaseApp& app, const std::string& archive, const TreeFolder& folder);
bool CopyFolder(zt5xbaseApp& app, const TreeFolder& source, const TreeFolder& copy, SaveOptions options);
bool ArchiveFolderTo(zt5xbaseApp& app, const TreeFolder& source, const std::string& archive, SaveOptions options);

// For a folder that has come out of an archive: offers to convert outdated files, and locks it when its ini says so.
void FinishUnpacking(zt5xbaseApp& app, const TreeFolder& folder);
