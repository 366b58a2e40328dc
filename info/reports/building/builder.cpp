/*
 * Gathers the records and figures that a report needs for each of its steps. Begin clears Loaded
 * and makes the headings; for each segment PrepareBuild sets the title and, in a cumulative
 * report, replaces the steps by sums; LoadRecords then fills Loaded for one step. Steps and
 * Cumulative belong to a segment and go together in FlushSettings, while Loaded lives on from step
 * to step. End commits and renews the source.
 */
#include "info/reports/building/builder.h"

#include "core/util/dates.h"
#include "core/util/files/tool_files.h"
#include "core/util/meeting/subsets.h"
#include "info/datafiles/base/pick_names.h"
#include "info/datafiles/tools/agenda.h"
#include "info/datafiles/tools/groups.h"
#include "info/datafiles/tools/roster.h"
#include "info/datafiles/tools/stems.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/reports/building/report_source.h"
#include "info/workspace/documents/tool_set_doc.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/clock.h"
#include "platform/host/files/paths.h"

#include <algorithm>
#include <utility>

namespace {

constexpr int None = BuildDesc::None;

// Copies a found record and tells whether there was one. With null the held record stays as it
// was, so callers must heed the result.
template <class Record>
bool Take(const Record* found, Record& held)
{
    if (found)
        held = *found;
    return found;
}

eReportDecorLbl FileLabelOf(int toolId)
{
    switch (toolId) {
    case tool::Agenda:
        return eReportDecorLbl::AgendaFile;
    case tool::Group:
        return eReportDecorLbl::GroupFile;
    case tool::Question:
        return eReportDecorLbl::QuestionFile;
    case tool::List:
        return eReportDecorLbl::ListFile;
    default:
        return eReportDecorLbl::RosterFile;
    }
}

std::string MeetingName(const CPathManager& meeting)
{
    return meeting.GetShortMtgName() + (meeting.InSubMeeting() ? " \\ " + meeting.GetSubMeetingName() : "");
}

std::string Today()
{
    const host::DateTime now = host::LocalTime();
    return FormatWinDate(now.Day, now.Month, now.Year);
}

// What is left of a step when one of its tiers has been added up.
BuildDesc Reduced(BuildDesc step, RptRotationObj kind)
{
    switch (kind) {
    case RptRotationObj::Items:
        step.ItemId = None;
        break;
    case RptRotationObj::Groups:
        step.GroupId = None;
        step.SubGroup = 0;
        break;
    case RptRotationObj::Criteria:
        step.CriterionId = None;
        break;
    case RptRotationObj::Subsets:
        step.SubsetId = None;
        break;
    case RptRotationObj::Participants:
        step.ParticipantId = None;
        break;
    case RptRotationObj::None:
        break;
    }
    return step;
}

} // namespace

// All ids start as None, so that the first topic or subset asked for is not taken for one already
// loaded.
StepRecords::StepRecords()
{
    defaultParticipant0x02(Participant);
    Participant.Id = None;
    defaultGroup(Group, None);
    defaultQuestion0x01(Question, None);
    defaultStem0x01(Stem, None);
    defaultChoice0x04(Criterion, Criterion.Prompt, None);
    defaultAgnTopic0x01(Topic, None);
    Subset.Number = None;
}

Builder::Builder(ToolSetDoc& document)
    : Document(document), Tool(document.GetToolType()), Source(std::make_unique<ReportSource>(document))
{
}

Builder::~Builder() = default;

// Holds for a list whose items are on the fastest tier. BuildController then gives them an order
// of their own on each criterion.
bool Builder::IsItemSortedByCrit() const
{
    return Tool == tool::List && Levels[0] == RptRotationObj::Items;
}

// What is added up must lie within one segment.
int Builder::GetTriggerLevel() const
{
    // The result is the lowest tier whose move ends a segment. Without sums that is 1. A
    // cumulative list with the levels groups, items and criteria gives 3: items at 1 raise it to
    // 2, criteria at 2 raise it to 3, and so all three stay within one segment.
    if (!IsCumulative() || (Tool != tool::List && Tool != tool::Question))
        return 1;
    int level = 1;
    const auto include = [&](RptRotationObj kind) {
        const int position = LevelOf(Levels, kind);
        if (position < 0 || position >= level)
            level = position + 1;
    };
    include(RptRotationObj::Items);
    if (Tool == tool::List)
        include(RptRotationObj::Criteria);
    return level;
}

void Builder::Begin()
{
    Loaded = {};
    PrepareLabels();
}

// The sums must go along with the steps: while Cumulative has entries, LoadStats reads from it and
// the key range is left alone.
void Builder::FlushSettings()
{
    Steps.clear();
    Cumulative.clear();
}

// Commit comes first, while the records of the last step are still there. The new source keeps
// nothing that the old one held.
void Builder::End()
{
    Commit();
    FlushSettings();
    Source = std::make_unique<ReportSource>(Document);
}

void Builder::PrepareLabels()
{
    // When the date of the data is wanted but there is no data set, the heading has its label
    // only, not today's date.
    const std::string voted = Options.UseDataDate && Document.Set ? Document.Set->GetLastVoteDate() : "";
    Heading = {.Meeting = Label(eReportDecorLbl::Meeting) + MeetingName(Document.Manager.Paths()),
               .File = Label(FileLabelOf(Tool)) + host::SplitPath(Document.Title()).Name,
               .Date = Label(eReportDecorLbl::Date) + (Options.UseDataDate ? voted : Today()),
               .DataSet = ""};
    if (Tool == tool::Agenda || Tool == tool::Roster) // they hold no votes
        return;
    // Data sets count from 0 inside and from 1 on paper, so set 0 prints as 1.
    Heading.DataSet = Label(eReportDecorLbl::DataSet) + std::to_string(Document.GetDataSet() + 1);
}

void Builder::PrepareBuild()
{
    const eReportDecorLbl title = GetTitleLabel();
    const bool topics = Tool == tool::Agenda && title == eReportDecorLbl::Definitions; // which are no questions
    Title = topics ? Document.GetApplicationTitle() : Label(title);
    OwnerName.clear();
    if (IsParticipantHandout() && !Steps.empty()) {
        const int participant = Steps.front().ParticipantId;
        // Commit must run before Take replaces the participant, so that it still finds the former
        // one in Loaded.
        if (Loaded.Participant.Id != participant)
            Commit();
        if (Take(Source->Participant(participant), Loaded.Participant))
            OwnerName = Loaded.Participant.Name;
    }
    // The sums come after the owner's name has been taken, because CreateCumulative may reset
    // Loaded and the participant with it.
    if (IsCumulative())
        CreateCumulative();
}

// Each part that the step names overwrites the result, so it speaks for the last one asked for; a
// step that names none gives false. The group has to come before the statistics, because LoadStats
// looks them up by the id of the loaded group.
bool Builder::LoadRecords(const BuildDesc& step)
{
    bool loaded = false;
    if (step.GroupId != None) {
        loaded = Take(Source->Group(step.GroupId), Loaded.Group);
        Loaded.Group.Name = PickName(Loaded.Group).Name;
        subOverlapGroup(Loaded.Group, "..."); // a report asks about no subgroup in particular
        Loaded.SubGroup = std::max(step.SubGroup, 0);
    }
    if (step.ItemId != None && Tool != tool::Group && Tool != tool::Roster)
        loaded = LoadItem(step.ItemId);
    if (step.CriterionId != None)
        loaded = LoadCriterion(step.CriterionId);
    // A subset that cannot be loaded is not active either, so IsMemberOfSubset does not test
    // against the one before.
    Loaded.SubsetActive = step.SubsetId != None && (loaded = LoadSubset(step.SubsetId));
    if (step.ParticipantId != None)
        loaded = Take(Source->Participant(step.ParticipantId), Loaded.Participant);
    if ((LoadMask & WithStats) && step.GraphId != None)
        loaded = LoadStats(step);
    if ((LoadMask & WithVote) && step.ParticipantId != None)
        loaded = LoadParticipantVote(step);
    return loaded;
}

bool Builder::LoadItem(int id)
{
    // Steps often stay on one topic, so the topic that is already held is not loaded again.
    if (Tool == tool::Agenda)
        return id == Loaded.Topic.Id ||
               Document.LoadAgendaTopic(id, Loaded.Topic, Loaded.TopicNote, Loaded.TopicSettings);
    if (Tool == tool::List) {
        Loaded.ListPosition = Source->ListPosition(id);
        return Take(Source->Stem(id), Loaded.Stem);
    }
    if (!Take(Source->Question(id), Loaded.Question))
        return false;
    // With sums, CreateCumulative has set the key range to that of the sums, and the scale of a
    // single question must not replace it. LoadCriterion keeps to the same rule.
    if (Cumulative.empty())
        Loaded.Keys = getMinMaxKey(Loaded.Question.Choice);
    return true;
}

bool Builder::LoadCriterion(int id)
{
    if (!Take(Source->Criterion(id), Loaded.Criterion))
        return false;
    if (Cumulative.empty())
        Loaded.Keys = Loaded.Criterion.Kind == pollkind::PairedComparison ? getMinMaxKeyCompareDualGraph()
                                                                          : getMinMaxKey(Loaded.Criterion);
    return true;
}

bool Builder::LoadSubset(int id)
{
    return id == Loaded.Subset.Number || Document.LoadSubset(id, Loaded.Subset);
}

// Sums are found by item alone, as the other tiers may have been added up. Otherwise a group's
// figures go by its own id, without criterion, and those of questions and lists by item,
// criterion, run and loaded group. Other tools have none.
bool Builder::LoadStats(const BuildDesc& step)
{
    const GraphRecord* found = nullptr;
    if (!Cumulative.empty()) {
        const auto sum = Cumulative.find(step.ItemId);
        found = sum == Cumulative.end() ? nullptr : &sum->second;
    } else if (Tool == tool::Group)
        found = Source->Stats(step.GroupId, None, step.Run, None);
    else if (Tool == tool::Question || Tool == tool::List)
        found = Source->Stats(step.ItemId, step.CriterionId, step.Run, Loaded.Group.Id);
    // Never those of the step before.
    Loaded.Stats = found ? *found : GraphRecord{.Ordinal = None};
    return found;
}

// A missing vote leaves NoVote in Response, so the answer of an earlier participant does not
// linger.
bool Builder::LoadParticipantVote(const BuildDesc& step)
{
    const std::optional<int16_t> vote =
        Source->Vote(Tool == tool::Group ? step.GroupId : step.ItemId, step.CriterionId, step.Run, step.ParticipantId);
    Loaded.Response = vote.value_or(NoVote);
    return vote.has_value();
}

bool Builder::IsMemberOfSubset() const
{
    // Subset numbers count from 0 and the mask from 1, so subset 0 is tested with the mask of 1.
    // Without an active subset everything is a member; with one, tools that are not listed here
    // have no members.
    const uint32_t subsets = Tool == tool::Group      ? Loaded.Group.Subsets
                             : Tool == tool::Question ? Loaded.Question.Subsets
                             : Tool == tool::List     ? Loaded.Stem.Subsets
                                                      : 0;
    return !Loaded.SubsetActive || (subsets & getSubsetMask(Loaded.Subset.Number + 1));
}

// Loads each step once to collect its statistics, which overwrites Loaded. Cumulative must still
// be empty here, or LoadStats would read sums instead of the source. An empty result means that
// nothing could be added up.
GraphRecordContainer Builder::CalcCumulative()
{
    GraphRecordContainer single, sums;
    for (const BuildDesc& step : Steps)
        if (LoadInSubset(step))
            single.Add(Loaded.Stats);
    const bool any = Tool != tool::List ? single.CalcCumulative(GraphRecordContainer::Across::CorrectAnswers, sums)
                                        : single.CalcCumulative(Source->ListOrder(),
                                                                Document.AllowCriteriaWeighting()
                                                                    ? Source->Criteria().GetChoiceWeightArray()
                                                                    : std::vector<ChoiceWeight>(),
                                                                sums);
    if (!any)
        return {};
    // The order of the list is the one the sums already have, so just the others need sorting.
    if (const auto order = SortOrder(Document.GetSortOrder()); order != SortOrder::List)
        sums.Sort(order, SortKey::Average, 0);
    return sums;
}

// One step is left for each sum, in the order of the sums.
void Builder::CreateCumulative()
{
    const GraphRecordContainer sums = CalcCumulative();
    // Comparisons in pairs are not added up, and a single one need not be.
    const auto isOfFirst = [&](const BuildDesc& step) { return step.CriterionId == Steps.front().CriterionId; };
    // The steps then stay as they are and are reported singly. Without any steps the test is true
    // as well, and front() is never called.
    if (Tool == tool::List && sums.empty() && std::ranges::all_of(Steps, isOfFirst))
        return;
    std::map<int, BuildDesc> firstSteps;
    // The old steps are walked while Steps starts empty. Emplace keeps the first step for each
    // item: with criteria on level 0, 3 items on 2 criteria make 6 steps, of which 3 are left,
    // without a criterion.
    for (const BuildDesc& step : std::exchange(Steps, {})) {
        const BuildDesc left = Reduced(step, Levels[0]);
        firstSteps.emplace(left.ItemId, left);
    }
    for (const GraphRecord& sum : sums) {
        // A sum whose item has no step in this segment is passed over.
        if (const auto step = firstSteps.find(sum.Header.ItemId); step != firstSteps.end()) {
            Steps.push_back(step->second);
            Cumulative.emplace(step->first, sum);
        }
    }
    if (Steps.empty())
        return;
    // CalcCumulative left the last step's records in Loaded. They are cleared, and the range of
    // the sums becomes the key range for all steps that are left.
    Loaded = {};
    Loaded.Keys = sums.GetMinMaxScale();
}
