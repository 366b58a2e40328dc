// The fixed texts of reports.
#include "info/reports/report_commands.h"

#include "info/reports/dialogs/label_sheet.h"
#include "info/reports/settings/prn_label.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/window/frames/frame.h"

namespace text {
constexpr uint32_t PrintLabels = 19847;
}
namespace dialog {
constexpr uint32_t CorrectAns = 1901, DataTableHeaders = 1902, FigureTableLabels = 1903, DataLineRotation = 1904;
constexpr uint32_t ParticipantRoster = 1905, ReportTitles = 1906, HeadersFooters = 1907;
} // namespace dialog
namespace topic {
constexpr uint32_t PrintLabels = 8863000;
}

namespace {

constexpr uint32_t FirstEdit = 7100; // the others follow as the labels do
constexpr int LongestLabel = 1023;

// From each of these labels on the help topics go in steps of three.
uint32_t TopicOf(int label)
{
    static constexpr std::pair<int, uint32_t> runs[] = {
        {PrnLabel::CAR_PAR_RPT_TITLE, 8863021}, {PrnLabel::CAR_CLASS_RPT_TITLE, 8863014},
        {PrnLabel::CAR_RAW_SCORE, 8863022},     {PrnLabel::DTH_FRQ_RSP_HDR, 8863111},
        {PrnLabel::TL_FIG_REF, 8863571},        {PrnLabel::TL_TABLE_REF, 8863722},
        {PrnLabel::DLR_ALL_PAR, 8863147},       {PrnLabel::PR_TITLE, 8863211},
        {PrnLabel::RT_AVG_ALL_QUEST, 8863311},  {PrnLabel::RT_GRP_MEM_TABLE, 8863333},
        {PrnLabel::RT_POL_QUEST_DEF, 8863334},  {PrnLabel::RT_BEH_SET_RPT, 8863335},
        {PrnLabel::HF_MTG_NAME, 8863411},       {PrnLabel::HF_SUB_GRP, 8863444},
        {PrnLabel::HF_CONFIDENTIAL, 8863441},   {PrnLabel::HF_FTR_NOTE, 8863448}};
    // Finds the last run that begins at or before the label. The runs must therefore be sorted,
    // and no label may come before the first of them, or prev would step outside the table.
    const auto [first, topic] = *std::prev(std::ranges::upper_bound(runs, label, {}, &std::pair<int, uint32_t>::first));
    // A label two past DTH_FRQ_RSP_HDR, in the same run, gets 8863111 + 3 * 2 = 8863117.
    return topic + 3 * uint32_t(label - first);
}

std::vector<LabelPageDesc> LabelPages()
{
    static constexpr std::pair<uint32_t, int> lastLabels[] = {
        {dialog::CorrectAns, PrnLabel::CAR_SCORE_PCT},       {dialog::DataTableHeaders, PrnLabel::DTH_VAR_STATS},
        {dialog::FigureTableLabels, PrnLabel::TL_TABLE_REF}, {dialog::DataLineRotation, PrnLabel::DLR_PAR_NAME},
        {dialog::ParticipantRoster, PrnLabel::PR_SYM_NO},    {dialog::ReportTitles, PrnLabel::RT_BEH_SET_RPT},
        {dialog::HeadersFooters, PrnLabel::HF_FTR_NOTE}};
    std::vector<LabelPageDesc> pages;
    // Runs on from page to page: a page takes the labels after the last of the one before it, so
    // the pages must be listed in the order of the labels.
    int label = 0;
    for (auto [page, last] : lastLabels) {
        pages.push_back({page, topic::PrintLabels});
        for (; label <= last; ++label)
            pages.back().Fields.push_back({FirstEdit + uint32_t(label), TopicOf(label), label});
    }
    return pages;
}

class PrnLabelEditSheet : public LabelEdtSheet
{
public:
    PrnLabelEditSheet(TWindow* parent, std::string path)
        : LabelEdtSheet(parent, text::PrintLabels, tWBEHTEMPLATE_tag::Kinds::PrintLabels, LabelPages()),
          Path(std::move(path))
    {
        // The defaults come first and the result of the read is not looked at, so the sheet opens
        // even when the file cannot be read.
        Labels.SetToDefault();
        Labels.ReadFile(Path);
    }

protected:
    std::string GetText(int key) override { return Labels[PrnLabel::eVALUES(key)]; }
    void SetText(int key, std::string_view text) override { Labels[PrnLabel::eVALUES(key)] = text; }
    int LimitOf(int) const override { return LongestLabel; }

    bool Commit() override
    {
        // The labels are kept in a file, so this can fail. False then keeps Apply from clearing
        // the mark of a change.
        const bool written = Labels.WriteFile(Path);
        if (!written)
            TellFileFailed(Path);
        return written;
    }
    // Neither this nor SaveTemplate looks at the fields: the whole set of labels is read or
    // written.
    bool LoadTemplate(const std::string& path, Fields) override { return Labels.ReadFile(path); }
    bool SaveTemplate(const std::string& path, Fields) override { return Labels.WriteFile(path); }

private:
    std::string Path;
    PrnLabel Labels;
};

} // namespace

void EditPrintLabels(TFrameWindow* frame, MtgDocManager& manager)
{
    // The result is not needed, as Commit itself writes the file.
    PrnLabelEditSheet(frame, PrnLabel::PathIn(manager.DataFolder())).Execute();
}
