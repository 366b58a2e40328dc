/*
 * Builds the two sets of report texts from the print labels of the current meeting and shares each
 * set among its holders. GetInstance hands out the living set or makes a new one; Fill says which
 * print label belongs to which entry, and Take loads the labels once and copies the texts across.
 * After that GetLabelText answers from the map alone, so an edited label shows up only in a set
 * made after the last holder has let go of the old one.
 */
#include "info/reports/settings/decor_labels.h"

#include "info/reports/settings/prn_label.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/files/files.h"

namespace {

// All empty outside a meeting. A meeting without the file gets one; a file that cannot be read is left alone.
PrnLabel LabelsOfMeeting()
{
    PrnLabel labels;
    MtgDocManager* manager = MtgDocManager::Current();
    if (!manager)
        return labels;
    const std::string path = PrnLabel::PathIn(manager->DataFolder());
    // The defaults must be in place before the read, because this same object is written out when
    // there is no file yet.
    labels.SetToDefault();
    if (!labels.ReadFile(path) && host::AskForFile(path) == Presence::NotThere)
        labels.WriteFile(path);
    return labels;
}

template <class Label>
void Take(std::map<Label, std::string>& texts, const std::map<Label, PrnLabel::eVALUES>& keys)
{
    PrnLabel labels = LabelsOfMeeting();
    for (auto [label, key] : keys)
        texts[label] = labels[key];
}

void Fill(std::map<eReportDecorLbl, std::string>& texts)
{
    using enum eReportDecorLbl;
    // None and NoTitle have no entry, so their text is empty. Two labels may share one print
    // label, as Averages and QuestionAverages do. The pairing is fixed and built once; the texts
    // are fetched anew for each set.
    static const std::map<eReportDecorLbl, PrnLabel::eVALUES> keys = {
        {Meeting, PrnLabel::HF_MTG_NAME},
        {Date, PrnLabel::HF_DATE},
        {Page, PrnLabel::HF_PAGE},
        {DataSet, PrnLabel::HF_DATA_SET},
        {GroupFile, PrnLabel::HF_GRP_FILE_NAME},
        {QuestionFile, PrnLabel::HF_QUEST_EX_NAME},
        {ListFile, PrnLabel::HF_LIST_PRS_NAME},
        {AgendaFile, PrnLabel::HF_AGENDA_FILE},
        {RosterFile, PrnLabel::HF_PAR_FILE},
        {Participant, PrnLabel::HF_PAR},
        {SubGroups, PrnLabel::HF_SUB_GRP},
        {Confidential, PrnLabel::HF_CONFIDENTIAL},
        {Figure, PrnLabel::TL_FIG_REF},
        {Table, PrnLabel::TL_TABLE_REF},
        {FooterNote, PrnLabel::HF_FTR_NOTE},
        {StudentReport, PrnLabel::CAR_PAR_RPT_TITLE},
        {ClassReport, PrnLabel::CAR_CLASS_RPT_TITLE},
        {CorrectBySubGroup, PrnLabel::CAR_CUM_COR_ANS},
        {Roster, PrnLabel::PR_TITLE},
        {Averages, PrnLabel::RT_AVG_ALL_QUEST},
        {QuestionAverages, PrnLabel::RT_AVG_ALL_QUEST},
        {ItemAverages, PrnLabel::RT_AVG_ALL_ITEMS},
        {CumulativeCriteria, PrnLabel::RT_AVG_ALL_CRITERIA},
        {Diversity, PrnLabel::RT_DIV_ALL_QUEST},
        {QuestionDiversity, PrnLabel::RT_DIV_ALL_QUEST},
        {ItemDiversity, PrnLabel::RT_DIV_ALL_ITEMS},
        {SubGroupComparisons, PrnLabel::RT_SUB_COMPARE},
        {Distributions, PrnLabel::RT_RESP_DIST},
        {DataTables, PrnLabel::RT_DATA_TABLES},
        {Membership, PrnLabel::RT_GRP_MEM_TABLE},
        {Behaviors, PrnLabel::RT_BEH_SET_RPT},
        {Definitions, PrnLabel::RT_POL_QUEST_DEF},
    };
    Take(texts, keys);
}

void Fill(std::map<eStatDecorLbl, std::string>& texts)
{
    using enum eStatDecorLbl;
    static const std::map<eStatDecorLbl, PrnLabel::eVALUES> keys = {
        {Scale, PrnLabel::DTH_SCALE},
        {Responses, PrnLabel::DTH_NUM_RSP},
        {Abstentions, PrnLabel::DTH_ABST_RSP},
        {Average, PrnLabel::DTH_AVG_RSP},
        {Diversity, PrnLabel::DTH_DIV_STATS},
        {Consensus, PrnLabel::DTH_CONS_STATS},
        {Deviation, PrnLabel::DTH_STD_DEV},
        {Variance, PrnLabel::DTH_VAR_STATS},
        {Frequencies, PrnLabel::DTH_FRQ_RSP_HDR},
        {Reference, PrnLabel::PR_REF_ID},
        {Active, PrnLabel::PR_ACTIVE},
        {Address, PrnLabel::PR_KP_ADDR},
        {Port, PrnLabel::PR_COM_PORT},
        {Weight, PrnLabel::PR_PAR_WEIGHT},
        {Export, PrnLabel::PR_MRK_EXPORT},
        {Yes, PrnLabel::PR_SYM_YES},
        {No, PrnLabel::PR_SYM_NO},
        {Score, PrnLabel::CAR_SCORE_PCT},
        {OwnScore, PrnLabel::CAR_PAR_SCORE},
        {RawScore, PrnLabel::CAR_RAW_SCORE},
        {Correct, PrnLabel::CAR_COR_ANS},
        {ClassScore, PrnLabel::CAR_CLASS_SCORE},
        {Self, PrnLabel::DTH_PAR_RSP},
        {Of, PrnLabel::CAR_OF},
        {MarkExplained, PrnLabel::CAR_MRK_EXPLN},
        {CorrectMark, PrnLabel::CAR_COR_ANS_MRK},
        {AllParticipants, PrnLabel::DLR_ALL_PAR},
        {Subset, PrnLabel::DLR_SUBSET},
        {Item, PrnLabel::DLR_LST_ITEM},
        {Criterion, PrnLabel::DLR_CRITERION},
        {SubGroup, PrnLabel::DLR_SUBGRP},
        {Question, PrnLabel::DLR_QUEST},
        {ParticipantName, PrnLabel::DLR_PAR_NAME},
    };
    Take(texts, keys);
    // The labels from FirstKey to LastKey, 1 to 12, are not print labels. Each shows its distance
    // from FirstKey: 1 reads "0", 10 reads "9" and 12 reads "11". They are filled even outside a
    // meeting.
    for (int label = int(FirstKey); label <= int(LastKey); ++label)
        texts[eStatDecorLbl(label)] = std::to_string(label - int(FirstKey));
}

} // namespace

template <class Label>
std::shared_ptr<const DecorLabels<Label>> DecorLabels<Label>::GetInstance()
{
    // There is one such pointer per label type. It must be weak: a shared one would keep the first
    // set until the program ends, and later edits would never reach a report.
    static std::weak_ptr<const DecorLabels> held;
    if (auto instance = held.lock())
        return instance;
    auto instance = std::make_shared<DecorLabels>();
    Fill(instance->Texts);
    held = instance;
    return instance;
}

// The reference points into this set, so the caller has to hold the shared pointer for as long as
// it uses the text.
template <class Label>
const std::string& DecorLabels<Label>::GetLabelText(Label label) const
{
    // Static, because the returned reference must outlive the call.
    static const std::string none;
    const auto found = Texts.find(label);
    return found == Texts.end() ? none : found->second;
}

// The members are defined here and not in the header, so other sources can link only against these
// two types. A further label type needs its own Fill and its own line here.
template class DecorLabels<eReportDecorLbl>;
template class DecorLabels<eStatDecorLbl>;
