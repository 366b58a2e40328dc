/*
 * Keeps the wording of reports in one map, under the keys that its file uses. A table ties each
 * label number to its key and its first wording. Setting the defaults, reading a file and changing
 * a label all write to that map, so for the same key the later step wins. Defaults therefore
 * belong before the reading of a file, or they would replace the texts just read. Writing saves
 * the whole map, with keys that the table does not know.
 */
#include "info/reports/settings/prn_label.h"

#include "core/util/files/names.h"
#include "platform/host/files/files.h"

#include <sstream>

namespace {

struct Label
{
    const char *Key, *Default;
};
// A row's place is its number in `eVALUES`: number 0, `CAR_PAR_RPT_TITLE`, takes the first row. A
// new label must go to the same place in both, for the assertion below compares only the counts;
// two swapped rows would still compile and show each other's texts.
constexpr Label Labels[] = {
    {"CAR_PAR_RPT_TITLE", "Student report"},
    {"CAR_CLASS_RPT_TITLE", "Class report"},
    {"CAR_CUM_COR_ANS", "Cumulative correct by Subgroup"},
    {"CAR_PAR_SCORE", "Your score %"},
    {"CAR_RAW_SCORE", "Raw score"},
    {"CAR_OF", "of"},
    {"CAR_CLASS_SCORE", "Class average %"},
    {"CAR_COR_ANS", "Correct"},
    {"CAR_MRK_EXPLN", "* indicates a correct answer"},
    {"CAR_COR_ANS_MRK", "*"},
    {"CAR_SCORE_PCT", "Score %"},
    {"DTH_FRQ_RSP_HDR", "Frequency of Responses"},
    {"DTH_LDR_TRAILER_SYM", "-"},
    {"DTH_SCALE", "Scale"},
    {"DTH_PAR_RSP", "Self"},
    {"DTH_NUM_RSP", "N"},
    {"DTH_ABST_RSP", "Abs"},
    {"DTH_AVG_RSP", "Avg"},
    {"DTH_STD_DEV", "SD"},
    {"DTH_DIV_STATS", "Div"},
    {"DTH_CONS_STATS", "Con"},
    {"DTH_VAR_STATS", "Var"},
    {"TL_FIG_REF", "Figure-"},
    {"TL_TABLE_REF", "Table--"},
    {"DLR_ALL_PAR", "All participants"},
    {"DLR_SUBSET", "Subset"},
    {"DLR_CRITERION", "Criterion"},
    {"DLR_LST_ITEM", "Item"},
    {"DLR_SUBGRP", "Subgroup"},
    {"DLR_QUEST", "Question"},
    {"DLR_PAR_NAME", "Participant name"},
    {"PR_TITLE", "Participant Roster"},
    {"PR_REF_ID", "Ref #"},
    {"PR_ACTIVE", "Active"},
    {"PR_KP_ADDR", "Address"},
    {"PR_COM_PORT", "Port"},
    {"PR_PAR_WEIGHT", "Weight"},
    {"PR_MRK_EXPORT", "Export"},
    {"PR_SYM_YES", "Y"},
    {"PR_SYM_NO", "N"},
    {"RT_AVG_ALL_QUEST", "Response Data for All Questions"},
    {"RT_AVG_ALL_ITEMS", "Response Data for All List Items"},
    {"RT_AVG_ALL_CRITERIA", "Cumulative criteria"},
    {"RT_DIV_ALL_QUEST", "Diversity Data for All Questions"},
    {"RT_DIV_ALL_ITEMS", "Diversity Data for All List Items"},
    {"RT_SUB_COMPARE", "Subgroup Comparisons"},
    {"RT_RESP_DIST", "Response Distributions"},
    {"RT_DATA_TABLES", "Summary Data"},
    {"RT_GRP_MEM_TABLE", "Participant demographics"},
    {"RT_POL_QUEST_DEF", "Polling Questions"},
    {"RT_BEH_SET_RPT", "Behavior Settings"},
    {"HF_MTG_NAME", "Meeting:"},
    {"HF_DATE", "Date:"},
    {"HF_PAGE", "Page:"},
    {"HF_DATA_SET", "Data set:"},
    {"HF_GRP_FILE_NAME", "Groups file:"},
    {"HF_QUEST_EX_NAME", "Questions file:"},
    {"HF_LIST_PRS_NAME", "List file:"},
    {"HF_AGENDA_FILE", "Agenda file:"},
    {"HF_PAR_FILE", "Participant file:"},
    {"HF_PAR", "Participant:"},
    {"HF_SUB_GRP", "Subgroups"},
    {"HF_CONFIDENTIAL", "***Confidential***"},
    {"HF_FTR_NOTE", "Results gathered with Zentara"},
};
static_assert(std::size(Labels) == PrnLabel::Count);

} // namespace

void PrnLabel::SetToDefault()
{
    for (const Label& label : Labels)
        Texts[label.Key] = label.Default;
}

// Goes through the key, so a label reached by number or by key is the same string. `label` must be
// below `Count`, as the table has no row for that.
std::string& PrnLabel::operator[](eVALUES label)
{
    return Texts[Labels[label].Key];
}

bool PrnLabel::ReadFile(std::string_view path)
{
    std::string content;
    if (host::ReadWholeFile(path, content) != FileError::None)
        return false;
    std::istringstream lines(content);
    for (std::string line; std::getline(lines, line);) {
        // Lines are written with "\r\n" and `getline` takes away only the "\n"; the rest would
        // become part of the text.
        if (line.ends_with('\r'))
            line.pop_back();
        // Only the first '=' divides, so "HF_DATE=a=b" gives the text "a=b". A line without one is
        // a key with an empty text.
        const size_t mark = line.find('=');
        Texts[line.substr(0, mark)] = mark == std::string::npos ? "" : line.substr(mark + 1);
    }
    return true;
}

bool PrnLabel::WriteFile(std::string_view path) const
{
    std::string content;
    for (const auto& [key, text] : Texts)
        content += key + '=' + text + "\r\n";
    return host::ReplaceFile(path, content) == FileError::None;
}

std::string PrnLabel::PathIn(std::string_view dataFolder)
{
    return host::JoinPath(dataFolder, std::string(_RptLabelfile) + std::string(_DefExt));
}
