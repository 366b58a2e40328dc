#pragma once
// Files that are changed together are all changed or all as they were, also when the program is killed meanwhile. What
// they hold is written into one file of the system first, and is good for as long as that is there:
//
//     KeptFiles kept(app.GetStartupPath());
//     if (kept.Keep(files, failed) && !(change() && kept.Drop(failed)))
//         kept.PutBack();
//
// The program puts back at its start what was left of a change.

#include <string>
#include <string_view>
#include <vector>

class KeptFiles
{
public:
    explicit KeptFiles(std::string_view programFolder);

    // False names the file that failed.
    bool Keep(const std::vector<std::string>& files, std::string& failed);
    bool Drop(std::string& failed); // the change is done; or else it must be put back
    void PutBack();

private:
    std::string Path;
};
