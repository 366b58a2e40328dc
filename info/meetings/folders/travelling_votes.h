#pragma once
// A sub-meeting votes on the sets of its master meeting. So when its votes travel, into a copy or a backup, these sets
// go with them, in a folder of their own. Where the votes arrive, they must find the same questions.

#include "info/meetings/archive/compressor.h"

class TreeFolder;

// Those behind the votes among these files of `folder`; without paths when there is none, or it is no sub-meeting.
FolderFiles SetsBehindVotes(const TreeFolder& folder, const std::vector<std::string>& files);

// `arrived` holds a folder that is about to take its `place`. Votes that the sets there fit stay as they are; others
// keep their own set, which the sub-meeting then has beside that of its master: `ownSets` gets a line for each. An
// older backup brings none, and then the person decides. False when a file cannot be read or written, which has been
// told.
bool SettleVotes(const std::string& arrived, const TreeFolder& place, std::string& ownSets);
