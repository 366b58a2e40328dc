#pragma once
// Turns data of version 4 into meetings: a whole folder with all below it, or one exercise. Only reads the source.

#include "convert4/engine/conversion_report.h"

#include <functional>

inline constexpr int WholeFolder = 7;

struct tConvertSettings
{
    std::string Source;     // a folder, or an exercise without its extension
    std::string Target;     // the folder in which that folder is made, or the exercise without its extension
    int FileType = 0;       // the number of the exercise's tool, or WholeFolder
    bool Overwrite = false; // a person agreed that the exercise replaces the one that is there
};

class ConvertDos
{
public:
    void SetSettings(const tConvertSettings& settings) { Settings = settings; }
    void CvtDostoWin();

    // Of all conversions since it was last taken. Its problems are written into a log in the target, too.
    ConversionReport TakeReport();
    const std::vector<std::string>& Problems() const { return Report.Problems; } // so far
    const std::string& LogPath() const { return Log; }                           // empty when none was written

    std::function<void()> Meanwhile; // called between two exercises

private:
    void CvtAllTools();
    void ConvertFolder(const std::string& source, const std::vector<std::string>& files, const std::string& target);

    tConvertSettings Settings;
    ConversionReport Report;
    std::string Log;
};
