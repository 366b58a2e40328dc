/*
 * Ties the behaviours of a group set to their dialog controls and report texts through constant
 * tables, where each setting is addressed by its byte offset in the behaviours record. The same
 * tables serve two readers: GrpPageText hands out the one for a dialog page, and ListGrpBehaviors
 * passes them to ListBehaviors to write the settings as report lines. Settings that the summary
 * tables do not hold, such as the keep mode and the slicing rules, are put into words by hand and
 * placed among those lines.
 */
#include "app/group/data/grp_behaviors.h"

#include "app/group/data/grp_document.h"
#include "core/app/base_app.h"
#include "core/dialogs/boxes/poll_questions.h"
#include "info/datafiles/base/pick_names.h"
#include "info/pollscreens/graphs/graph_def.h"
#include "info/workspace/documents/poll_selection.h"

namespace dialog {
constexpr uint32_t Sequence = 1623, Distribution = 1626, Slicing = 1627, Title = 1634;
}
namespace text {
constexpr uint32_t AfterEach = 18863, AtTheEnd = 18873, Never = 18853, AfterSubset = 18867;
constexpr uint32_t InOrder = 18874, Picked = 18864, BySubset = 18875, ReplacesVotes = 18871, AddsRun = 18872;
constexpr uint32_t Percentages = 18856, Counts = 18857, Bars = 18858, TextForm = 18861;
constexpr uint32_t NoGroup = 18862, FirstGroup = 18876, LastGroup = 18877;
constexpr uint32_t ShowsSmall = 20022, AsksAboutSmall = 20023, HidesSmall = 20024;
constexpr uint32_t ListPauseRule = 19965, ListOpenAction = 19968, ListAllVoted = 19984, ListTimeOut = 19986;
constexpr uint32_t ListKeepMode = 19995, ListCounts = 20010, ListSmall = 20020, ListFewest = 20025, ListGroup = 20026;
constexpr uint32_t ListOwnTitle = 20066, ListQuestionAsTitle = 20036, ListTitle = 20035;
} // namespace text

namespace {

using Record = tWGMDBEHAVIORS0x02_tag;
using namespace field;

// Each entry pairs a text with the value stored for it, so entries can be worded anew without
// touching stored records.
constexpr BehaviorChoice PauseRules[] = {{text::AfterEach, pauserule::EachScreen},
                                         {text::AtTheEnd, pauserule::AtTheEnd},
                                         {text::Never, pauserule::Never},
                                         {text::AfterSubset, pauserule::EachSubset}};
// The stored values are 0, 3 and 6, not the places in this list, so a place must never be written
// to the record as it is.
constexpr BehaviorChoice OpenActions[] = {
    {text::InOrder, grpopen::Series}, {text::Picked, grpopen::Pick}, {text::BySubset, grpopen::BySubset}};
constexpr BehaviorChoice Values[] = {{text::Percentages, 0}, {text::Counts, 1}};
constexpr BehaviorChoice Forms[] = {{text::Bars, valuemode::Values}, {text::TextForm, valuemode::TextForm}};
// The first numbers here are the radio buttons themselves, not texts as in the tables above;
// SlicingHelp names two of them as controls.
constexpr BehaviorChoice SmallSubgroups[] = {
    {4093, SliceRules::Show}, {4094, SliceRules::Ask}, {4095, SliceRules::Refuse}};
// Holds just the fixed entry. The value -1 is the same that SlicingGroupName turns into the text
// for no group.
constexpr BehaviorChoice NoGroup[] = {{text::NoGroup, -1}};

constexpr uint32_t OwnTitleBox = 4116, TitleLabel = 4113;

// The offsets are taken from Record, so each table fits this record type alone; another layout of
// the behaviours needs tables of its own.
constexpr BehaviorField SequenceFields[] = {
    Combo(4052, offsetof(Record, PauseRule), PauseRules).Help(3110010),
    Combo(4053, offsetof(Record, OpenAction), OpenActions).Help(3110011),
    Check(4056, offsetof(Record, ShowSample)).Help(3110014),
    Check(4066, offsetof(Record, AdvanceWhenAllVoted)).Help(8124013),
    Check(4074, offsetof(Record, AdvanceOnTimeout)).Help(8124033),
    Check(4062, offsetof(Record, HoldBeforeScreen)).Help(8124016),
};
constexpr BehaviorField DistributionFields[] = {
    Combo(4082, offsetof(Record, FreqMode), Values).Help(3122011),
    Combo(4083, offsetof(Record, FreqKind), Forms).Help(3122012),
    Check(4084, offsetof(Record, FreqCheckA)).Help(3122014),
    Check(4085, offsetof(Record, FreqCheckB)).Help(3122015),
};
constexpr BehaviorField SlicingFields[] = {
    Combo(FirstSlicingGroupBox, offsetof(Record, SlicingGroup), NoGroup).Help(3122112),
    Number(4096, 4097, offsetof(Record, MinRespondents), 0, 10).Help(3122111),
    Radios(offsetof(Record, ThresholdMode), SmallSubgroups).Help(3122121),
};
// The radio buttons share one topic through their row above; these two buttons get a topic of
// their own besides.
constexpr THelpContext SlicingHelp[] = {{.Topic = 3122122, .Control = 4094}, {.Topic = 3122123, .Control = 4095}};
// The title text and the question-as-title check both hang on the own-title box, which is why its
// control has a name here.
constexpr BehaviorField TitleFields[] = {
    Check(OwnTitleBox, offsetof(Record, CustomTitle)).Help(3122210),
    Label(4112, offsetof(Record, GraphTitle), sizeof(Record::GraphTitle)).While(OwnTitleBox, TitleLabel).Help(3122211),
    Check(4114, offsetof(Record, TitleFromQuestion)).While(OwnTitleBox).Help(3122212),
};

// As GrpPage counts them.
constexpr BehaviorPageText Pages[] = {
    {dialog::Sequence, 3110000, SequenceFields},
    {dialog::Distribution, 3122000, DistributionFields},
    {dialog::Slicing, 3122100, SlicingFields, SlicingHelp},
    {dialog::Title, 3122200, TitleFields},
};

// A row has a label and an offset but no texts for the values. Those are in Pages, so a setting
// listed here should have a field there with the same offset.
constexpr SummaryLine PollingSummary[] = {
    {text::ListOpenAction, offsetof(Record, OpenAction)},
    {text::ListPauseRule, offsetof(Record, PauseRule)},
    {text::ListAllVoted, offsetof(Record, AdvanceWhenAllVoted)},
    {text::ListTimeOut, offsetof(Record, AdvanceOnTimeout)},
};
constexpr SummaryLine GraphSummary[] = {
    {text::ListCounts, offsetof(Record, FreqMode)},
    {text::ListOwnTitle, offsetof(Record, CustomTitle)},
    {text::ListQuestionAsTitle, offsetof(Record, TitleFromQuestion)},
    {text::ListTitle, offsetof(Record, GraphTitle)},
};

// Negative ids are fixed choices and the others are ids of groups in the set. An id that is
// neither gives an empty name, so a report still gets its line when the chosen group is gone.
std::string SlicingGroupName(int id, std::span<const tWPICKEMNAME_tag> groups)
{
    constexpr uint32_t withoutId[] = {text::NoGroup, text::FirstGroup, text::LastGroup}; // -1, -2, -3
    // Turns -1, -2, -3 into the places 0, 1, 2: for -2 the place is 2 - 1 = 1, the text for the
    // first group. From -4 down the id goes on to the search by id.
    if (id < 0 && -id <= std::ssize(withoutId))
        return GetString(withoutId[-id - 1]);
    const tWPICKEMNAME_tag* group = FindName(groups, id);
    return group ? group->Name.Str() : "";
}

} // namespace

// The reference leads into a constant table and stays valid. The page is used as an index without
// a check, so a new GrpPage value needs its row at the same place in Pages.
const BehaviorPageText& GrpPageText(GrpPage page)
{
    return Pages[size_t(page)];
}

void ListGrpBehaviors(std::vector<std::string>& lines, const Record& behaviors, const tWMTGLOOKFEEL0x05_tag& look,
                      std::span<const tWPICKEMNAME_tag> groups)
{
    // Looks at the record as plain bytes without copying it, since the tables know their settings
    // by offset only.
    const auto record = std::as_bytes(std::span(&behaviors, 1));
    const auto line = [](uint32_t label, const std::string& value) { return GetString(label) + '\t' + value; };
    ListBehaviors(lines, "- Polling Behaviors -", PollingSummary, Pages, record);
    // Just two texts exist: every mode other than AddRun is listed as replacing the votes.
    const bool addsRun = DataExists(behaviors.PollDataKeepMode) == DataExists::AddRun;
    lines.push_back(line(text::ListKeepMode, GetString(addsRun ? text::AddsRun : text::ReplacesVotes)));
    lines.emplace_back();

    const size_t behindCounts = lines.size() + 2;
    ListBehaviors(lines, "- Graph Behaviors -", GraphSummary, Pages, record);
    // A mode that is neither Show nor Ask reads as hiding small subgroups.
    const uint32_t small = behaviors.ThresholdMode == SliceRules::Show  ? text::ShowsSmall
                           : behaviors.ThresholdMode == SliceRules::Ask ? text::AsksAboutSmall
                                                                        : text::HidesSmall;
    // Goes in between the counts and the title rows, which move back by three lines.
    lines.insert(lines.begin() + behindCounts,
                 {line(text::ListSmall, GetString(small)),
                  line(text::ListFewest, std::to_string(behaviors.MinRespondents)),
                  line(text::ListGroup, SlicingGroupName(behaviors.SlicingGroup, groups))});
    lines.emplace_back();
    ListLookFeel(lines, look);
}
