#pragma once
// What the command line, or a command file named on it, asks the program to open.

#include "core/app/format_text.h"

#include <functional>
#include <string>
#include <string_view>

struct StartOptions
{
    std::string Path;     // of the meeting, made whole; empty when none is given
    std::string ToolFile; // with its extension
    int Access = 0;
    int Tool = 0; // 1 agenda, 2 group, 3 question, 4 list, 5 roster
};

// Faults are told by message, and reading goes on where it can.
using TellFault = std::function<void(uint32_t message, const TextArguments& arguments)>;

// `program` is the folder of the program: it gives the drive and the folder that a path leaves out.
StartOptions ReadCommandLine(std::string_view line, std::string_view program, const TellFault& tell);

// The whole path of a meeting or sub-meeting from what a person wrote; empty when it can't be one.
std::string MeetingPathOf(std::string_view given, std::string_view program);
