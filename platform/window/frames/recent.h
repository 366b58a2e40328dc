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
    std::vector<std::string> Files() const;

private:
    TProfile Ini;
    int Most;
};
