#pragma once
// The files opened last, kept in an ini file and offered in a menu.

#include "platform/host/settings.h"

#include <string>
#include <string_view>
#include <vector>

class TRecentFiles
{
public:
    TRecentFiles(std::string_view iniPath, int entries);
    void SaveMenuChoice(std::string_view path); // to the top
    void RemoveMenuChoice(std::string_view path);
    void MoveMenuChoices(std::string_view from, std::string_view to); // a file, or those in a folder
    std::vector<std::string> Files() const;

private:
    TProfile Ini;
    int Most;
};
