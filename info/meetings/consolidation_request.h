#pragma once
// Asks the program to put the votes of sub-meetings together.

#include <cstdint>
#include <string>
#include <vector>

class TWindow;

namespace msg {
inline constexpr uint32_t Consolidate = 31283; // to the main window; second parameter: a const ConsolidStruct*
}

struct tCONSFILTER_tag
{
    bool Groups = true, Questions = true, Lists = true;
    bool SkipNonResponders = true, SkipNoWeight = false, SkipInactive = false, SkipNoExport = true;
    bool IntoSubMeeting = false; // AUTO_CON, instead of the master meeting itself
    bool CurrentDataSetOnly = true;
};

enum class ConsLog
{
    None,
    Summary,
    Detailed
};

struct tCONSPROCESS
{
    ConsLog LogMode = ConsLog::Detailed;
    bool Confirm = true;
    bool ShowLog = true;
};

using NameArray = std::vector<std::string>;

struct ConsolidStruct
{
    std::string MasterPath; // with its backslash
    std::string LogName;    // the master meeting's name with ".CNL" for its ".CON"
    tCONSFILTER_tag Filter;
    tCONSPROCESS Process;
    NameArray SubMeetings;
    TWindow* Owner = nullptr; // of its messages; null: the main window
};

void RequestConsolidation(const ConsolidStruct& request); // returns when all is done
