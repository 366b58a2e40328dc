/*
 * Describes the behaviours of a question set as constant tables and hands them to two users.
 * Choice lists pair a text with the value that is stored, field tables tie dialog controls to byte
 * offsets in the behaviours record, and the page table joins a group of fields with its dialog and
 * help topic. A sheet asks for one page by its enum value. The report passes its summary tables,
 * the same pages and the record's bytes to a common routine, so that choices need wording only
 * once.
 */
#include "app/question/data/qst_behaviors.h"

#include "app/question/data/qst_document.h"
#include "info/pollscreens/graphs/graph_def.h"
#include "info/workspace/documents/poll_selection.h"

namespace dialog {
constexpr uint32_t Sequence = 1706, FirstGraphInSeries = 1705, StoredVotes = 1708;
constexpr uint32_t Averages = 1710, Distribution = 1711, FirstGraph = 1709, Spread = 1712, Titles = 1715;
} // namespace dialog

namespace text {
constexpr uint32_t AfterEach = 19245, AfterSubset = 19247, AtTheEnd = 19248, Never = 19249;
constexpr uint32_t InOrder = 19250, InLoop = 19251, Picked = 19252, BySubset = 19309;
constexpr uint32_t AskAboutVotes = 19263, AddRun = 19264, ReplaceRun = 19308;
constexpr uint32_t ListOrder = 19266, HighestFirst = 19267, LowestFirst = 19268;
constexpr uint32_t Bars = 19269, TextForm = 19271, BarsWithScale = 19273;
constexpr uint32_t None = 19275, Middle = 19276, Average = 19277, Narrowed = 19287, AtAverages = 19288;
constexpr uint32_t Percentages = 19278, Counts = 19279, WholeScale = 19280, UsedScale = 19281;
constexpr uint32_t Diversity = 19289, Consensus = 19290, Deviation = 19291, Variance = 19292;
constexpr uint32_t Letters = 19293, Dots = 19294, CurrentSubset = 19306;
constexpr uint32_t AveragesGraph = 19301, DistributionGraph = 19302, SpreadGraph = 19303, GroupsGraph = 19304;

// Labels for the lines of the report. `ListOrder` further up is not one of them: it is a choice of
// the sort order.
constexpr uint32_t ListPauseRule = 19965, ListOpenAction = 19968, ListAllVoted = 19984, ListTimeOut = 19986;
constexpr uint32_t ListKeepMode = 19995, ListSortOrder = 20003, ListCounts = 20010, ListAverage = 20011;
constexpr uint32_t ListAbstentions = 20012, ListRespondents = 20013, ListTrim = 20014, ListFirstGraph = 20016;
constexpr uint32_t ListSpread = 20019, ListOwnTitles = 20066, ListAveragesTitle = 20027, ListSpreadTitle = 20030;
constexpr uint32_t ListCorrectTitle = 20032, ListResultsTitle = 20034;
} // namespace text

namespace {

using Record = tWQMDBEHAVIORS0x01_tag;
using namespace field;

constexpr BehaviorChoice pauseRules[] = {{text::AfterEach, pauserule::EachScreen},
                                         {text::AtTheEnd, pauserule::AtTheEnd},
                                         {text::Never, pauserule::Never},
                                         {text::AfterSubset, pauserule::EachSubset}};
// `StartByItself` of the document branches on these same values. One that is added here but not
// there would end in the message that there is nothing to poll.
constexpr BehaviorChoice openActions[] = {{text::InOrder, qstopen::Series},
                                          {text::Picked, qstopen::Pick},
                                          {text::InLoop, qstopen::Loop},
                                          {text::BySubset, qstopen::BySubset}};
// The value counts, not the row: the first row stores 2. `GetDataHandling` returns the stored
// number as it is, beside `DataExists::AddRun`, so these must stay the numbers of `DataExists`.
constexpr BehaviorChoice keepModes[] = {{text::AddRun, 2}, {text::ReplaceRun, 1}, {text::AskAboutVotes, 0}};
constexpr BehaviorChoice graphs[] = {{text::AveragesGraph, displaytype::Averages},
                                     {text::DistributionGraph, displaytype::Distribution},
                                     {text::SpreadGraph, displaytype::Spread},
                                     {text::GroupsGraph, displaytype::ByGroup}};
constexpr BehaviorChoice subsets[] = {{text::None, 0}, {text::CurrentSubset, -1}};
// The document turns the stored number into a `SortOrder` when it sorts report rotations, so the
// numbers must fit that enum.
constexpr BehaviorChoice sortOrders[] = {{text::ListOrder, 0}, {text::HighestFirst, 1}, {text::LowestFirst, 2}};
constexpr BehaviorChoice pageForms[] = {{text::Bars, valuemode::Values}, {text::BarsWithScale, valuemode::Scale}};
// Used by the averages and the distribution alike. Both pages even use control 5056 for it, which
// works because each is a dialog of its own; the offsets keep the two settings apart.
constexpr BehaviorChoice scaleModes[] = {{text::None, 0}, {text::Middle, 1}, {text::Average, 2}};
// Counts from 1, unlike the neighbouring lists, so a stored 0 matches neither row.
constexpr BehaviorChoice scaleOptions[] = {{text::WholeScale, 1}, {text::UsedScale, 2}};
constexpr BehaviorChoice pointForms[] = {{text::Letters, valuemode::Letters}, {text::Dots, valuemode::Dots}};
constexpr BehaviorChoice crosses[] = {
    {text::None, 0}, {text::Middle, 1}, {text::Average, 2}, {text::Narrowed, 3}, {text::AtAverages, 4}};
constexpr BehaviorChoice values[] = {{text::Percentages, 0}, {text::Counts, 1}};
constexpr BehaviorChoice forms[] = {{text::Bars, valuemode::Values}, {text::TextForm, valuemode::TextForm}};
// These numbers are cast to `SpreadMeasure`, so they must follow that enum. `BuildGraphRecords`
// clamps what it reads: a stored 9 counts as `Variance`.
constexpr BehaviorChoice measures[] = {
    {text::Diversity, 0}, {text::Consensus, 1}, {text::Deviation, 2}, {text::Variance, 3}};

// The upper limit of both page sizes of the averages; the lower one is 1, so that a page holds at
// least one entry.
constexpr int mostOnPage = 78;
// The check box that the title fields name in `While`; its id must be the same in all of them.
constexpr uint32_t ownTitles = 5105;
constexpr size_t titleSize = sizeof(Record::GraphTitles[0]);
// Title n begins n * `titleSize` bytes after the first. Places 0, 1, 3 and 5 are offered here, 2
// and 4 are not, so the factors must not be closed up to 0 to 3. The field table and the summary
// share these constants and so point to the same bytes.
constexpr size_t averagesTitle = offsetof(Record, GraphTitles), spreadTitle = averagesTitle + titleSize,
                 correctTitle = averagesTitle + 3 * titleSize, resultsTitle = averagesTitle + 5 * titleSize;

constexpr BehaviorField sequence[] = {
    Combo(5004, offsetof(Record, PauseRule), pauseRules).Help(2110010),
    Combo(5005, offsetof(Record, OpenAction), openActions).Help(2110011),
    Check(5017, offsetof(Record, PollStartMode)).Help(8124016),
    Check(5029, offsetof(Record, AdvanceWhenAllVoted)).Help(8124013),
    Check(5036, offsetof(Record, AdvanceOnTimeout)).Help(8124033),
};
constexpr BehaviorField firstGraphInSeries[] = {
    Combo(5019, offsetof(Record, SeqFirstGraph), graphs).Help(2123011),
    Subset(5021, offsetof(Record, SeqFirstGraphSubset), subsets).Help(2123013),
};
constexpr BehaviorField storedVotes[] = {
    Combo(5042, offsetof(Record, PollDataKeepMode), keepModes).Help(2113011),
};
constexpr BehaviorField averages[] = {
    Combo(5053, offsetof(Record, AvgSortOrder), sortOrders).Help(2121011),
    Combo(5054, offsetof(Record, AvgDisplayMode), pageForms).Help(2121012),
    Combo(5056, offsetof(Record, AvgScaleMode), scaleModes),
    Number(5058, 5060, offsetof(Record, AvgPageSize), 1, mostOnPage).Help(2121014),
    Combo(5062, offsetof(Record, AvgScaleOption), scaleOptions).Help(2121021),
    Combo(5063, offsetof(Record, AvgLabelMode), pointForms).Help(2121022),
    Combo(5064, offsetof(Record, AvgSecondStatistic), crosses).Help(2121023),
    Number(5065, 5066, offsetof(Record, AvgPageSize2), 1, mostOnPage).Help(2121024),
};
constexpr BehaviorField distribution[] = {
    Combo(5068, offsetof(Record, FreqMode), values).Help(2122011),
    Combo(5069, offsetof(Record, FreqKind), forms).Help(2122012),
    Combo(5056, offsetof(Record, FreqScaleMode), scaleModes),
    Check(5071, offsetof(Record, FreqShowAverage)).Help(2122014),
    Check(5072, offsetof(Record, FreqShowAbstentions)).Help(2122015),
    Check(5073, offsetof(Record, FreqShowRespondents)).Help(2122019),
    Check(5074, offsetof(Record, FreqTrimUnusedKeys)).Help(2122016),
};
// Same choices and help topics as for the first graph in a series, but other controls and other
// bytes of the record: setting one leaves the other alone.
constexpr BehaviorField firstGraph[] = {
    Combo(5045, offsetof(Record, DspFirstGraph), graphs).Help(2123011),
    Subset(5047, offsetof(Record, DspFirstGraphSubset), subsets).Help(2123013),
};
constexpr BehaviorField spread[] = {
    Combo(5078, offsetof(Record, DataDisplayMode), measures).Help(2124010),
};
constexpr BehaviorField titles[] = {
    Check(ownTitles, offsetof(Record, CustomTitles)).Help(2125010),
    Label(5097, averagesTitle, titleSize).While(ownTitles, 5098).Help(2125011),
    Label(5099, spreadTitle, titleSize).While(ownTitles, 5100).Help(2125012),
    Label(5101, correctTitle, titleSize).While(ownTitles, 5102).Help(2125013),
    Label(5103, resultsTitle, titleSize).While(ownTitles, 5104).Help(2125014),
};

// As QstPage counts them.
constexpr BehaviorPageText pages[] = {
    {dialog::Sequence, 2110000, sequence},
    {dialog::FirstGraphInSeries, 2123000, firstGraphInSeries},
    {dialog::StoredVotes, 2113000, storedVotes},
    {dialog::Averages, 2121000, averages},
    {dialog::Distribution, 2122000, distribution},
    {dialog::FirstGraph, 2123000, firstGraph},
    {dialog::Spread, 2124000, spread},
    {dialog::Titles, 2125000, titles},
};

// Each offset here also occurs in one of the page tables, which know the control and its choices.
// The order of the rows is independent of the pages, and not every field is listed:
// `PollStartMode`, for one, is left out.
constexpr SummaryLine pollingSummary[] = {
    {text::ListOpenAction, offsetof(Record, OpenAction)},
    {text::ListPauseRule, offsetof(Record, PauseRule)},
    {text::ListAllVoted, offsetof(Record, AdvanceWhenAllVoted)},
    {text::ListTimeOut, offsetof(Record, AdvanceOnTimeout)},
    {text::ListKeepMode, offsetof(Record, PollDataKeepMode)},
};
constexpr SummaryLine graphSummary[] = {
    {text::ListSortOrder, offsetof(Record, AvgSortOrder)},
    {text::ListCounts, offsetof(Record, FreqMode)},
    {text::ListAverage, offsetof(Record, FreqShowAverage)},
    {text::ListAbstentions, offsetof(Record, FreqShowAbstentions)},
    {text::ListRespondents, offsetof(Record, FreqShowRespondents)},
    {text::ListTrim, offsetof(Record, FreqTrimUnusedKeys)},
    {text::ListFirstGraph, offsetof(Record, DspFirstGraph)},
    {text::ListSpread, offsetof(Record, DataDisplayMode)},
    {text::ListOwnTitles, offsetof(Record, CustomTitles)},
    {text::ListAveragesTitle, averagesTitle},
    {text::ListSpreadTitle, spreadTitle},
    {text::ListCorrectTitle, correctTitle},
    {text::ListResultsTitle, resultsTitle},
};

} // namespace

// The enum value is the index, without a range check, so `pages` and `QstPage` must keep the same
// order: `Averages` is 3, and `pages[3]` is the averages dialog. The reference points to a
// constant table and stays valid.
const BehaviorPageText& QstPageText(QstPage page)
{
    return pages[size_t(page)];
}

// Appends to `lines` and keeps what they already hold: polling, then graphs, then look and feel,
// with an empty line between the sections.
void ListQstBehaviors(std::vector<std::string>& lines, const Record& behaviors, const tWMTGLOOKFEEL0x05_tag& look)
{
    // A view of exactly one record as bytes, without a copy. The offsets in the tables count from
    // its start, so it must begin at the record itself.
    const auto record = std::as_bytes(std::span(&behaviors, 1));
    ListBehaviors(lines, "- Polling Behaviors -", pollingSummary, pages, record);
    lines.emplace_back();
    ListBehaviors(lines, "- Graph Behaviors -", graphSummary, pages, record);
    lines.emplace_back();
    ListLookFeel(lines, look);
}
