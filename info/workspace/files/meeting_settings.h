#pragma once

// The settings files of the open meeting, and the records of the program that they fill. A file of another release is
// never overwritten.

#include "records/keypads.h"

#include <array>
#include <functional>
#include <string>
#include <vector>

class CPathManager;

class MeetingSettings
{
public:
    enum class File
    {
        Palette,
        LookFeel,
        Variables,
        GraphLabels,
        ShowModes,
        Keypads,
        Count
    };

    MeetingSettings(); // the defaults

    tWPADDEFS0x01_tag Keypads;

    // Each from the data folder, else from the folders above, else the defaults. `convert` is called once, when a file
    // is of an earlier release, and answers whether the folder has been brought up to date.
    void Load(const CPathManager& meeting, const std::function<bool()>& convert);
    void Forget() { Folder.clear(); } // no meeting is open

    std::string PathOf(File file) const;
    bool IsOutdated(File file) const;
    std::vector<std::string> Unusable() const; // damaged or newer ones, in whose place the defaults stand
    bool Save(File file);                      // false also when the file is of another release
    bool SaveIn(File file, const std::string& folder) const;
    bool SaveChangedLook(); // the palette and the look and feel

private:
    int Read(File file, const std::string& folder);
    void SetDefaults(File file);
    std::string Look() const;

    std::string Folder;
    std::array<int, size_t(File::Count)> Codes = {}; // how each was found there: a filecode
    std::string SavedLook;
};
