#pragma once
// What a file is, by its name, and who converts it.

#include "upconvert/file_converters.h"

#include <optional>
#include <string_view>

struct FileKind
{
    int Tool = 0; // none for a file without an extension; see also MeetingOrSystem
    int Type = 0; // of a tool's file: its column in the table of extensions; else a `meetingfile`
    friend bool operator==(const FileKind&, const FileKind&) = default;
};

inline constexpr int MeetingOrSystem = 7;
namespace meetingfile {
enum : int
{
    LookFeel,
    Keypads,
    ShowModes,
    GraphLabels,
    Variables,
    GraphLabelTemplate,
    ColourClusters,
    FontClusters,
    Sounds,
    Templates
};
}

std::optional<FileKind> ValidateFileExt(std::string_view path); // nothing for a file that is not the system's

bool IsTemplateSet(FileKind kind);

enum class Folder
{
    OfMeetings,
    OfTheSystem
};
Outcome ConvertByKind(FileKind kind, Folder where, std::string_view source, std::string_view destination);
