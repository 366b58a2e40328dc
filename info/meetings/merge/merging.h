#pragma once

#include "info/meetings/folders/tree_folder.h"

class TWindow;
class zt5xbaseApp;

struct MergeOptions
{
    bool CopyDesigns = false, WithSubMeetings = false, CopyData = false;
    bool DataApart = false; // votes and rosters go into a sub-meeting: the target, if it is one
};

// Adds the files of a meeting to another one, or to a new sub-meeting, and asks about those that are there already.
// The target gets all of them or stays as it was; it keeps its own note and ini.
bool MergeFolders(zt5xbaseApp& app, TWindow* parent, const TreeFolder& source, const TreeFolder& target,
                  MergeOptions options);
