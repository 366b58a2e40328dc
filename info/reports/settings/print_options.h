#pragma once
// What a print-settings file holds, and the file itself. A print template is the same under another name.

#include "info/reports/rotation_list.h"
#include "info/reports/settings/report_kinds.h"
#include "platform/draw/geometry.h"
#include "records/font.h"

#include <string_view>

struct PrintOptions
{
    static constexpr int HighestFirstNumber = 32000;
    static constexpr int NoCriterion = -1;

    PrintOptions();

    uint32_t PrintWhat = printwhat::Definitions | printwhat::Behaviors | printwhat::Tables;
    int32_t FiguresPerPage = 1;
    RptReportTable TableType = RptReportTable::General;
    RptGraphTable GraphType = RptGraphTable::Averages;
    bool BlackWhite = true;
    int32_t FirstPageNumber = 1;
    bool UseVoteDate = false; // in place of today's
    bool DualAxis = false;    // a list's graphs plot one criterion against another
    int32_t FirstFigureNumber = 1;
    int32_t Reserved1 = 100, Reserved2 = 1;
    uint8_t Reserved3 = 1;
    RotationList TableList, GraphList;

    TRect Margins{750, 750, 750, 750}; // in thousandths of an inch
    LOGFONT TableFont;                 // of header and footer, too
    LOGFONT FigureFont;
    bool PrintHeader = true, PrintFooter = true;
    TableLines Lines = TableLines::None;

    int16_t HorzCritId = NoCriterion, VertCritId = NoCriterion;

    bool NumberFigures = false;
};

// Whether the selected elements go with the file. The order of the tiers always does.
enum class WithLists
{
    No,
    Yes
};

// False, and the options as they were, for a file that is missing, cut short, or of another kind.
bool ReadPrintOptions(std::string_view path, PrintOptions& options, WithLists lists);
bool WritePrintOptions(std::string_view path, const PrintOptions& options, WithLists lists);
