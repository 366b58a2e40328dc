/*
 * Fills graph definitions from data that was set beforehand. Build empties the definition, passes
 * on type and measure, lets one Fill method put in the data, and adds title and labels last. Which
 * Fill method runs, and which title is used, follows from `Type` through the table in KindOf. A
 * definition is valid only if its Fill method says so, since emptying it has reset `Valid`.
 */
#include "info/pollscreens/graphs/graph_compose.h"

#include "core/util/meeting/choice_labels.h"
#include "core/util/meeting/open_meeting.h"
#include "core/util/strings.h"
#include "info/datafiles/tools/text_substitution.h"

namespace {

// Negative, because every other title is an index into the titles of the meeting.
constexpr int OfItem = -1, OfParticipant = -2; // titles that are not the meeting's

// How one display type is built: its build type with one axis and with two, and its title, which
// is an index into the meeting's titles or one of the two constants above.
struct GraphKind
{
    int Type;
    bool SubGroups, Cumulative, Participant;
    int OneAxis, TwoAxes;
    int Title;
};

GraphKind KindOf(int type)
{
    using namespace buildtype;
    static constexpr GraphKind kinds[] = {
        {displaytype::Averages, true, false, false, Page, Page, GraphTitle::AllPolls},
        {displaytype::Distribution, true, false, false, OneItem, OneItemOnTwoAxes, OfItem},
        {displaytype::Spread, true, false, false, Page, Page, GraphTitle::Variability},
        {displaytype::ByGroup, false, false, false, OneItem, OneItem, OfItem},
        {displaytype::Participant, false, false, true, ParticipantPage, ParticipantPage, OfParticipant},
        {displaytype::Cumulative, true, true, false, Page, Page, GraphTitle::AllCriteria},
        {displaytype::CumulativeByGroup, false, true, false, OneItem, OneItem, OfItem},
        {displaytype::CorrectByGroup, false, true, false, CumulativeItem, OneItem, GraphTitle::PercentCorrect},
    };
    const auto found = std::ranges::find(kinds, type, &GraphKind::Type);
    // An unknown type gets a row of zeros: build type None and all switches off, so that Build
    // finds no Fill method for it.
    return found == std::end(kinds) ? GraphKind() : *found;
}

bool IsPage(int type)
{
    // Looks at the build type for one axis only, and serves both forms of Build. A type whose two
    // build types differed in being a page would need a test of its own.
    return (KindOf(type).OneAxis & (buildtype::Page | buildtype::ParticipantPage)) != 0;
}

std::string WithVariables(std::string_view text)
{
    return labels::Filled(text, sizeof(tWDSPTITLE_tag), labels::Variables());
}

} // namespace

int GraphCompose::BuildType(int type, bool twoAxes)
{
    return twoAxes ? KindOf(type).TwoAxes : KindOf(type).OneAxis;
}

bool GraphCompose::AllowSubGroups(int type)
{
    return KindOf(type).SubGroups;
}

bool GraphCompose::IsCumulative(int type)
{
    return KindOf(type).Cumulative;
}

bool GraphCompose::IsParticipant(int type)
{
    return KindOf(type).Participant;
}

void GraphCompose::SetPageSize(int size)
{
    // Any size but `AskTool` is taken as it is; FillAvgDivGraph leaves the graph invalid for one
    // of zero or less.
    PageSize = size == AskTool ? GetDefaultPageSize() : size;
}

void GraphCompose::SetDiversity(int measure)
{
    // The tool is asked before the value is clamped, as `AskTool` is itself negative and would
    // otherwise end as 0.
    Measure = SpreadMeasure(
        std::clamp(measure == AskTool ? GetDefaultDiversity() : measure, 0, int(SpreadMeasure::Variance)));
}

void GraphCompose::SetPerCnt(int counts)
{
    Counts = (counts == AskTool ? GetDefaultPerCnt() : counts) != 0;
}

// Clears the data, but not the choices of what to show: `Type`, `Column`, `PageSize`, the measure
// and the like stay for the next graph.
void GraphCompose::ClearDefs()
{
    First = Second = {};
    Question = {};
    Question.Id = -1;
    // Copied after the id is set, so that neither a question nor a group counts as present.
    Group = Question;
    GroupKeys = {0, 0};
    Stem = {};
    Participant = {};
    SubsetName.clear();
    Prefixes.clear();
}

void GraphCompose::SetGroup(const tWQUESTION0x01_tag& group)
{
    Group = group;
    // Derived from the group here, so `Group` should not be set without it.
    GroupKeys = getMinMaxKey(group.Choice);
}

void GraphCompose::SetGraphStats(const tWGRAPHSTATS0x01_tag& statistics, GraphAxis axis)
{
    On(axis).Statistics = statistics;
}

void GraphCompose::SetGraphValues(std::span<const tWGRAPHVALUES_tag> values, GraphAxis axis)
{
    On(axis).Values.assign(values.begin(), values.end());
}

void GraphCompose::SetGraphVotes(std::span<const int16_t> votes, GraphAxis axis)
{
    On(axis).Votes.assign(votes.begin(), votes.end());
}

void GraphCompose::SetGrpVotes(std::span<const int16_t> memberships, GraphAxis axis)
{
    On(axis).Memberships.assign(memberships.begin(), memberships.end());
}

bool GraphCompose::Build(SingleBarDef& graph)
{
    // Has to come first: it resets everything in the definition, including switches that a caller
    // has set on it.
    graph.Flush();
    graph.DisplayType = Type;
    graph.Measure = Measure;
    // Pages are tested first; what is neither a page nor a distribution but has a build type shows
    // one item by group.
    if (IsPage(Type))
        FillAvgDivGraph(graph);
    else if (Type == displaytype::Distribution)
        FillFrqGraph(graph);
    else if (BuildType(Type, false) != buildtype::None)
        FillSubGraph(graph);
    AddWords(graph);
    // With one axis the data stands in the second, so the name comes from there. AddWords leaves
    // this label alone.
    graph.NameLabel = _strclip(GetAxisLabelName(GraphAxis::Second));
    return graph.Valid;
}

bool GraphCompose::Build(DualPlotDef& graph)
{
    graph.Flush();
    graph.DisplayType = Type;
    graph.Measure = Measure;
    // Of the types by group only the averages have a plot; the others get their words but stay
    // invalid.
    if (IsPage(Type))
        FillAvgDivPlot(graph);
    else if (Type == displaytype::Distribution)
        FillFrqPlot(graph);
    else if (Type == displaytype::ByGroup)
        FillSubPlot(graph);
    AddWords(graph);
    return graph.Valid;
}

int GraphCompose::ShownColumn() const
{
    return Column >= 0 && Column < tWGRAPHSTATS0x01_tag::Groups ? Column : 0;
}

std::pair<KeyRange, KeyRange> GraphCompose::GetMinMaxKeys() const
{
    return {PlotKeysOf(First.Choice), PlotKeysOf(Second.Choice)};
}

void GraphCompose::FillAvgDivGraph(SingleBarDef& graph) const
{
    // Returning early leaves `Valid` false, as Flush set it.
    if (Second.Values.empty() || PageSize <= 0)
        return;
    graph.ValueMode = GetAvgDivLabelMode();
    graph.SetUpBars(Second.Values, PageSize, Type, Measure, ShownColumn(), GetMarkedItem(), barmark::Anchor);
    graph.Valid = true;
}

void GraphCompose::AddWords(GraphDef& graph) const
{
    graph.ItemLabelStyle = GetItemLabelStyle();
    // A position puts the item's label before the title, so it is passed only when the title is
    // that of an item.
    graph.SetTitle(WithVariables(TitleText()), KindOf(Type).Title == OfItem ? ItemIndex : -1);
    // A graph over all groups is of none of them alone.
    const bool overGroups = !AllowSubGroups(Type) && !IsParticipant(Type) && Group.Id != -1;
    // Averages by group of a question with a correct answer are named as percentages, which
    // ValueAxisLabel cannot know from the type alone.
    const bool ofCorrect = Type == displaytype::ByGroup && Question.Kind == pollkind::CorrectAnswer;
    graph.SetAxisLabels(Type == displaytype::Averages ? AveragesLabel(Second.Values)
                        : ofCorrect                   ? _MtgLabels.Labels[GraphLabel::PercentCorrect].Str()
                                                      : ValueAxisLabel(Type, Measure, Counts),
                        overGroups ? Group.Name.Str() : getGroupAxisLabel(Group, ShownColumn()));
    graph.SetSubsetLabel(SubsetName);
}

// Gives rich text. The tool's own title goes before all others, then that of the type.
std::string GraphCompose::TitleText() const
{
    if (UsesCustomTitle())
        return GetCustomTitle();
    const int title = KindOf(Type).Title;
    if (title == OfParticipant)
        return labels::FromPlain(Participant.Name);
    if (title != OfItem)
        return _MtgTitles.Titles[title].Text.Str();
    const std::string item = GetItemTitle();
    // Tested in its plain form, since rich text can hold formatting and still show no words. Such
    // an item gets the general title for results.
    return labels::Plain(item).empty() ? _MtgTitles.Titles[GraphTitle::Results].Text.Str() : item;
}
