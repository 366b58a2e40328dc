#pragma once
// The one walk of the converters through a folder and all below it.

#include <functional>
#include <string>
#include <vector>

struct WalkedFolder
{
    std::string Path;
    std::vector<std::string> Files; // names
    bool Whole = true;              // false: the disk did not tell all that it holds
};

// The folder itself, then those below it, the last in the order of their names first. All is listed before anything is
// converted, so that what a conversion makes is not walked. Links are not followed, nor folders that are `leftOut`.
std::vector<WalkedFolder> dirTreeCollector(const std::string& root,
                                           const std::function<bool(const std::string&)>& leftOut = {});
