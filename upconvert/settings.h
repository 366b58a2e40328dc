#pragma once
// What one run of the up-converter is asked to do.

#include <string>
#include <string_view>
#include <vector>

enum class ConvertKind
{
    Root, // from here to SubMeeting: a folder and all below it
    User,
    Meeting,
    Master,
    SubMeeting,
    Agenda, // from here to Roster: the files of one name in a folder
    List,
    Question,
    Group,
    Roster,
    File,
    System,
    Overall
};

enum class OnError
{
    Skip,
    Ask,
    Abort
};

enum class Verbosity
{
    Silent,
    Medium,
    High
};

struct tCVTSETTINGS_tag
{
    OnError errorLevel = OnError::Ask;
    Verbosity verbosity = Verbosity::Medium;
    ConvertKind convertKind = ConvertKind::File;
    std::string sourcePath;
    std::string destinationPath; // empty: each file is replaced
    std::string backupPath;      // empty: no copies
    std::string logPath;         // empty: the console
};

// Each argument is "-option=value", split at its first "=": a path may hold any character.
void ParseArguments(const std::vector<std::string>& arguments, tCVTSETTINGS_tag& settings);
// The same from one line, in which tabs part the arguments. There a value ends at a "/" or "=", too.
void ParseCmdLine(std::string_view line, tCVTSETTINGS_tag& settings);
