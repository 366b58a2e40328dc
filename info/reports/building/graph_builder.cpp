/*
 * Turns the queued steps of a report into graphs: bars, bars in text form, or plots of two
 * criteria. Build loads each step, gathers its statistics in an AxisRecords and passes that to
 * CreateGraph, which draws it at once or, for a plot, keeps it in Waiting until the other
 * criterion comes. SetupCore and SetAxis then fill the one Composer, and Add puts the result in
 * the open composite. Kind and options must be set before Begin, which makes the Composer and the
 * Styles from them.
 */
#include "info/reports/building/graph_builder.h"

#include "core/util/files/tool_files.h"
#include "info/datafiles/tools/groups.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/pollscreens/graphs/graph_compose.h"
#include "info/reports/building/report_source.h"
#include "info/workspace/documents/tool_set_doc.h"

#include <utility>

namespace {

struct GraphKind
{
    RptGraphTable Kind;
    int ComposerType;
    // A row that names a single title uses it for lists too.
    eReportDecorLbl Title, ListTitle = Title;
};

GraphKind KindOf(RptGraphTable kind)
{
    using Titled = eReportDecorLbl;
    static constexpr GraphKind kinds[] = {
        {RptGraphTable::Averages, displaytype::Averages, Titled::QuestionAverages, Titled::ItemAverages},
        {RptGraphTable::Feedback, displaytype::Participant, Titled::QuestionAverages, Titled::ItemAverages},
        {RptGraphTable::Diversity, displaytype::Spread, Titled::QuestionDiversity, Titled::ItemDiversity},
        {RptGraphTable::SubGroupAverages, displaytype::ByGroup, Titled::SubGroupComparisons},
        {RptGraphTable::GroupFrequencies, displaytype::Distribution, Titled::Membership},
        {RptGraphTable::Cumulative, displaytype::Cumulative, Titled::CumulativeCriteria},
        {RptGraphTable::CumulativeBySubGroup, displaytype::CumulativeByGroup, Titled::CumulativeCriteria},
        {RptGraphTable::CorrectBySubGroup, displaytype::CorrectByGroup, Titled::CorrectBySubGroup},
        {RptGraphTable::Frequencies, displaytype::Distribution, Titled::Distributions},
    };
    for (const GraphKind& known : kinds)
        if (known.Kind == kind)
            return known;
    // An unlisted kind still gets a row, with composer type 0, so callers need no test for a
    // missing one.
    return {kind, 0, Titled::NoTitle};
}

// A sum has no scale of its own but that of its statistics.
void SetScale(tWCHOICE0x04_tag& choice, const tWGRAPHSTATS0x01_tag& stats)
{
    // ZeroKey and LowestKey add up to 1: statistics from 3 to 15 give a ZeroKey of -2.
    choice.ZeroKey = int16_t(1 - stats.Lowest);
    choice.LowestKey = stats.Lowest;
    choice.HighestKey = stats.Highest;
}

} // namespace

GraphBuilder::GraphBuilder(ToolSetDoc& document) : CompositeBuilder(document)
{
    // Derives the composer type and the load mask of the default kind, so that they fit it even
    // when no kind is ever set.
    GraphBuilder::SetGraphType(Kind);
}

// Defined here because the header only declares GraphCompose, and deleting the Composer needs the
// whole class.
GraphBuilder::~GraphBuilder() = default;

// ComposerType and LoadMask follow from Kind and have to change with it. The Composer gets its
// type in Begin, so a later change would not reach it.
void GraphBuilder::SetGraphType(RptGraphTable kind)
{
    Kind = kind;
    ComposerType = KindOf(kind).ComposerType;
    LoadMask = WithStats | (GraphCompose::IsParticipant(ComposerType) ? WithVote : 0);
}

eReportDecorLbl GraphBuilder::GetTitleLabel() const
{
    return Tool == tool::List ? KindOf(Kind).ListTitle : KindOf(Kind).Title;
}

bool GraphBuilder::IsParticipantHandout() const
{
    return GraphCompose::IsParticipant(ComposerType);
}

bool GraphBuilder::IsCumulative() const
{
    return GraphCompose::IsCumulative(ComposerType);
}

bool GraphBuilder::AllowSubGroups() const
{
    return Tool != tool::Group && GraphCompose::AllowSubGroups(ComposerType);
}

bool GraphBuilder::AllowGrpDisplay() const
{
    return Tool == tool::Group;
}

bool GraphBuilder::IsDual() const
{
    return Tool == tool::List && Options.DualAxis;
}

int GraphBuilder::BuildType() const
{
    return GraphCompose::BuildType(ComposerType, IsDual());
}

bool GraphBuilder::ShowsPages() const
{
    return BuildType() & (buildtype::Page | buildtype::ParticipantPage);
}

void GraphBuilder::Begin()
{
    Builder::Begin();
    Styles.emplace(Document, Options.Color);
    // A half left over from an earlier report must not pair with one of this report.
    Waiting.clear();
    Composer = CreateComposer();
    Composer->SetPageSize(GraphCompose::AskTool);
    Composer->SetDiversity(GraphCompose::AskTool);
    Composer->SetPerCnt(GraphCompose::AskTool);
    Composer->Type = ComposerType;
}

void GraphBuilder::End()
{
    Composer.reset();
    Builder::End();
}

bool GraphBuilder::Build()
{
    // Counted anew for each segment, since the answer of Build is about this segment alone.
    Made = 0;
    if (Options.CurrentGraph) {
        BuildCurrentGraph();
        return Made > 0;
    }
    if (BuildType() == buildtype::None)
        return false;
    PrepareBuild();
    AxisRecords axis;
    for (const BuildDesc& step : Steps) {
        if (!LoadInSubset(step))
            continue;
        AddGraphRecord(axis);
        // Without pages each record is a graph of its own. With a page size of 10, 23 records make
        // graphs of 10 and 10 here and one of 3 after the loop. A page of a plot is not cut: two
        // pieces of one criterion could have the same key in Waiting and would be taken for the
        // two halves.
        if (!ShowsPages() || (!IsDual() && axis.Records.size() >= Composer->PageSize))
            CreateGraph(std::exchange(axis, {}), step);
    }
    // Only a page can be left over here. That the last step stands for all of it does no harm, as
    // CreateGraph clears the item of a page.
    if (!axis.Records.empty())
        CreateGraph(std::move(axis), Steps.back());
    return Made > 0;
}

void GraphBuilder::AddGraphRecord(AxisRecords& axis) const
{
    // A copy, so that the bands, vote and ordinal set below do not change the loaded record.
    GraphRecord record = Loaded.Stats;
    if (Tool != tool::Group) {
        const tWCHOICE0x04_tag& choice = Tool == tool::List ? Loaded.Criterion : Loaded.Question.Choice;
        record.Bands = BandsOf(choice);
        if (LoadMask & WithVote)
            record.SetParticipantVote(BarOfResponse(Loaded.Response, choice));
    }
    // An item has the letter of its place in the list, whenever it was polled.
    if (Tool == tool::List)
        record.Ordinal = Loaded.ListPosition;
    // Each record overwrites this, so the records of one axis have to share their criterion.
    axis.Criterion = Loaded.Criterion;
    axis.Records.Add(record);
}

// Draws a single axis at once, and pairs the halves of a plot. The step is taken by value because
// it is cut down to the key under which they meet. The vertical half has to come first; a
// horizontal one that finds no partner is dropped.
void GraphBuilder::CreateGraph(AxisRecords axis, BuildDesc step)
{
    if (!IsDual())
        return CreateSingleAxisGraph(axis);

    // The two halves of a plot differ in their criterion alone.
    const bool vertical = step.CriterionId == Options.VerticalCriterion;
    // The axis had to be told from CriterionId before this clears it. If the vertical criterion is
    // 3, the steps of item 7 with criteria 3 and 5 now have equal keys, and the second finds the
    // first.
    step.CriterionId = step.GraphId = BuildDesc::None;
    if (ShowsPages())
        step.ItemId = BuildDesc::None;
    if (const auto first = Waiting.extract(step))
        CreateDualAxisGraph(first.mapped(), axis);
    else if (vertical)
        Waiting.emplace(step, std::move(axis));
}

// Sets what both axes share, from the step that was loaded last. For a plot that is a step of the
// horizontal half, which agrees with the vertical one in all that the key keeps.
void GraphBuilder::SetupCore()
{
    Composer->ClearDefs();
    tWQUESTION0x01_tag group = Loaded.Group;
    // A group set graphs its groups as questions, and nothing splits them.
    if (Tool == tool::Group || (Loaded.SubGroup <= 0 && AllowSubGroups()))
        defaultGroup(group, BuildDesc::None);
    Composer->SetGroup(ShownQuestion(group));
    Composer->Column = Loaded.SubGroup;
    Composer->SetQuestion(ShownQuestion(Tool == tool::Group ? Loaded.Group : Loaded.Question));
    tWSTEM0x01_tag item;
    subVar(Loaded.Stem, item);
    Composer->SetStem(item);
    Composer->SetParticipant(Loaded.Participant);
    Composer->SetSubsetName(Loaded.Subset.Name);
}

// Fills one axis; a graph with a single axis uses the second. The records must not be empty, as
// the first one is read at once. It gives the scale of a sum and, without pages, everything that
// is shown.
void GraphBuilder::SetAxis(const AxisRecords& axis, bool vertical)
{
    const GraphAxis which = vertical ? GraphAxis::First : GraphAxis::Second;
    const GraphRecord& first = axis.Records[0];
    tWCHOICE0x04_tag choice = ShownChoice(axis.Criterion);
    if (IsCumulative())
        SetScale(choice, first.Statistics);
    Composer->SetChoice(choice, which);
    Composer->SetPrompt(ShownPrompt(axis.Criterion.Prompt, axis.Criterion), which);

    // A page has no single item to point to, hence -1.
    Composer->ItemIndex = ShowsPages() ? -1 : first.Ordinal;
    if (ShowsPages())
        Composer->SetGraphValues(axis.Records.GetGraphValueArray(), which);
    else
        Composer->SetGraphStats(first.Statistics, which);

    // Only a plot of one item needs the single votes. If they cannot be loaded, the axis goes
    // without them.
    std::vector<int16_t> votes;
    if (BuildType() == buildtype::OneItemOnTwoAxes &&
        Document.LoadVoteRecord(first.Header.ItemId, choice.Id, choice.Kind, votes))
        Composer->SetGraphVotes(votes, which);
}

// All questions of a quiz stand in as one.
void GraphBuilder::SetCumulativeQuestion()
{
    const tWGRAPHSTATS0x01_tag& stats = Loaded.Stats.Statistics;
    tWQUESTION0x01_tag question;
    defaultQuestion0x01(question, BuildDesc::None);
    question.Kind = question.Choice.Kind = pollkind::CorrectAnswer;
    SetScale(question.Choice, stats);
    Composer->SetQuestion(question);
    Composer->SetPerCnt(stats.Kind == pollkind::Cumulative);
    Composer->ItemIndex = -1;
}

void GraphBuilder::CreateSingleAxisGraph(const AxisRecords& axis)
{
    SetupCore();
    SetAxis(axis, false);
    if (BuildType() == buildtype::CumulativeItem)
        SetCumulativeQuestion();
    // When the composer makes nothing, nothing is added, and Made stays as it was.
    SingleBarDef graph;
    if (!Composer->Build(graph))
        return;
    if (!Composer->ShowsQuestion())
        return Add(BarGraphElement{std::move(graph), Styles->Bars});
    tWSTEM0x01_tag item;
    ChoicePrompt scale;
    // Text form needs the wording as well, so the item and its scale are fetched back from the
    // composer.
    Composer->GetItemRecords(&item, &scale, &scale.Prompt);
    Add(TextGraphElement{std::move(graph), Styles->Question(ShownItem(item, scale, Tool), scale, scale.Prompt)});
}

void GraphBuilder::CreateDualAxisGraph(const AxisRecords& vertical, const AxisRecords& horizontal)
{
    SetupCore();
    Composer->SetPrefixes(Source->ListOrder());
    SetAxis(vertical, true);
    SetAxis(horizontal, false);
    // Membership may answer null, and then the plot is drawn without the votes of the group.
    if (BuildType() == buildtype::OneItemOnTwoAxes && Loaded.Group.Id > 0)
        if (const std::vector<int16_t>* members = Source->Membership(Loaded.Group))
            Composer->SetGrpVotes(*members);
    DualPlotDef plot;
    if (Composer->Build(plot))
        Add(PlotElement{std::move(plot), Styles->Plot});
}

// Takes the graph as the document has it, without steps or Composer. When there is none, Made
// stays 0 and Build answers false.
void GraphBuilder::BuildCurrentGraph()
{
    if (Document.IsCurrentDualGraph()) {
        if (DualPlotDef plot; Document.GetCurrentDualGraph(plot))
            Add(PlotElement{std::move(plot), Styles->Plot});
        return;
    }
    // The view knows in which form it shows its bars.
    SingleBarDef graph;
    tWSTEM0x01_tag item;
    ChoicePrompt scale;
    if (!Document.GetCurrentGraph(graph))
        return;
    // If the item of a text form cannot be had, the graph is shown as bars instead.
    if (graph.ValueMode == valuemode::TextForm && Document.GetCurrentGraphItem(graph, item, scale, scale.Prompt))
        Add(TextGraphElement{std::move(graph), Styles->Question(ShownItem(item, scale, Tool), scale, scale.Prompt)});
    else
        Add(BarGraphElement{std::move(graph), Styles->Bars});
}

// Every graph passes through here, so that Made agrees with what was added. The parts gather in
// one composite until Commit hands it over.
void GraphBuilder::Add(GraphData graph)
{
    CurrentComposite().Parts.push_back(std::move(graph));
    ++Made;
}
