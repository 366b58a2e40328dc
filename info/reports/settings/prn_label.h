#pragma once
// The fixed texts of reports, which people may reword for each meeting. Their file has a line KEY=text for each.

#include <map>
#include <string>
#include <string_view>

class PrnLabel
{
public:
    enum eVALUES
    {
        CAR_PAR_RPT_TITLE,
        CAR_CLASS_RPT_TITLE,
        CAR_CUM_COR_ANS,
        CAR_PAR_SCORE,
        CAR_RAW_SCORE,
        CAR_OF,
        CAR_CLASS_SCORE,
        CAR_COR_ANS,
        CAR_MRK_EXPLN,
        CAR_COR_ANS_MRK,
        CAR_SCORE_PCT,
        DTH_FRQ_RSP_HDR,
        DTH_LDR_TRAILER_SYM,
        DTH_SCALE,
        DTH_PAR_RSP,
        DTH_NUM_RSP,
        DTH_ABST_RSP,
        DTH_AVG_RSP,
        DTH_STD_DEV,
        DTH_DIV_STATS,
        DTH_CONS_STATS,
        DTH_VAR_STATS,
        TL_FIG_REF,
        TL_TABLE_REF,
        DLR_ALL_PAR,
        DLR_SUBSET,
        DLR_CRITERION,
        DLR_LST_ITEM,
        DLR_SUBGRP,
        DLR_QUEST,
        DLR_PAR_NAME,
        PR_TITLE,
        PR_REF_ID,
        PR_ACTIVE,
        PR_KP_ADDR,
        PR_COM_PORT,
        PR_PAR_WEIGHT,
        PR_MRK_EXPORT,
        PR_SYM_YES,
        PR_SYM_NO,
        RT_AVG_ALL_QUEST,
        RT_AVG_ALL_ITEMS,
        RT_AVG_ALL_CRITERIA,
        RT_DIV_ALL_QUEST,
        RT_DIV_ALL_ITEMS,
        RT_SUB_COMPARE,
        RT_RESP_DIST,
        RT_DATA_TABLES,
        RT_GRP_MEM_TABLE,
        RT_POL_QUEST_DEF,
        RT_BEH_SET_RPT,
        HF_MTG_NAME,
        HF_DATE,
        HF_PAGE,
        HF_DATA_SET,
        HF_GRP_FILE_NAME,
        HF_QUEST_EX_NAME,
        HF_LIST_PRS_NAME,
        HF_AGENDA_FILE,
        HF_PAR_FILE,
        HF_PAR,
        HF_SUB_GRP,
        HF_CONFIDENTIAL,
        HF_FTR_NOTE,
        Count
    };

    void SetToDefault(); // keys that are not ours stay
    void Clear() { Texts.clear(); }

    // A label that is missing is made, empty.
    std::string& operator[](const std::string& key) { return Texts[key]; }
    std::string& operator[](eVALUES label);

    // Labels that the file does not mention keep their texts, and so do all when it cannot be read.
    bool ReadFile(std::string_view path);
    bool WriteFile(std::string_view path) const;

    static std::string PathIn(std::string_view dataFolder);

private:
    std::map<std::string, std::string> Texts;
};
