/*
 * Shows the results of a question set by steering a QstGraphEngine for the shared GraphView. The
 * table of types decides which commands each graph allows, and much of the view's behaviour
 * follows from it. FirstGraph chooses subset, type and item from the document's behaviours and the
 * last poll, Build then has the engine fill the graph for the current type, and LoadCurrent
 * supplies the question behind it. Settings changed here go back into the document's behaviours.
 */
#include "app/question/views/qst_graph_view.h"

#include "app/common/commands.h"
#include "app/polling/commands.h"
#include "info/workspace/documents/poll_selection.h"
#include "info/workspace/notifications.h"

namespace text {
constexpr uint32_t Graph = 19321, AgainSure = 19336;
constexpr uint32_t None = 43020, Failed = 43021, NoLabelEditor = 43022, Anonymity = 43023, NoGroups = 43024;
constexpr uint32_t NotAgainHere = 43025, AgainInactive = 43026;
} // namespace text
namespace menu {
constexpr uint32_t Graph = 198, GraphPopup = 199;
}

namespace {

constexpr uint32_t EditSelection = 620, GraphOptions = 746;

using enum GraphCommands;
// Each row gives a display type, its help topic and the command groups it allows. Allows and
// HelpOfType both look here, so a new type needs a row, and Build needs a matching branch if the
// single graph does not suit it.
constexpr GraphType Types[] = {
    {displaytype::Averages, 8992410, {Pages, Segment, Slicing, Sorting, DataBox, Participant}},
    {displaytype::Distribution, 8992420, {EditItem, Labels, Slicing, Values, DataBox, Sample, Participant}},
    {displaytype::Spread, 8992430, {Pages, Segment, Slicing, Sorting, Participant}},
    {displaytype::ByGroup, 8992440, {EditItem, Slicing, Sample, Cumulative, Participant}},
    {displaytype::Participant, 8992470, {Pages, Segment, Sorting, Participant}},
    {displaytype::CorrectByGroup, 8992448, {Slicing, Cumulative}},
};

} // namespace

// Open comes last, when Graphs has been constructed and virtual calls reach this class; from a
// base constructor they would not.
QstGraphView::QstGraphView(QstSetDocument& document) : QstViewOf(document), Graphs(document)
{
    SetMenus(menu::Graph, menu::Graph, menu::GraphPopup);
    SetCaptionTxt(text::Graph);
    Open();
}

std::span<const uint32_t> QstGraphView::UnavailableCommands() const
{
    // The span points at a constant of namespace scope, so it stays valid after the call.
    return {&GraphOptions, 1};
}

bool QstGraphView::Find(TMessage& message)
{
    using Self = QstGraphView;
    static constexpr TResponse<Self> table[] = {
        OnView<Self, &Self::VnQuestionSaved>(vn::QuestionSaved),
        OnCommand<Self, &Self::CmEditShown>(EditSelection),
    };
    return Answer(table, *this, message) || QstViewOf::Find(message);
}

const GraphTexts& QstGraphView::Texts() const
{
    static constexpr GraphTexts texts = {text::None,     text::Failed,       text::NoLabelEditor, text::Anonymity,
                                         text::NoGroups, text::NotAgainHere, text::AgainSure,     text::AgainInactive};
    return texts;
}

// Among questions with a correct answer, one without.
bool QstGraphView::IsOddOneOut() const
{
    const tWGRAPHVALUES_tag* value = Graphs.GetCurrentValue();
    // In a mixed set, having no current value counts as odd too, so callers need not test for
    // null.
    return Graphs.HasMixedKinds() && !(value && value->Kind == pollkind::CorrectAnswer);
}

bool QstGraphView::Allows(GraphCommands group) const
{
    const int type = Graphs.GetDisplayType();
    // The type's row decides, with one exception: ByGroup lists Cumulative, but on a question
    // without a correct answer in a mixed set the switch to CorrectByGroup is refused. Switching
    // back is not restricted here.
    return FindType(Types, type).Commands.Has(group) &&
           !(group == Cumulative && type == displaytype::ByGroup && IsOddOneOut());
}

uint32_t QstGraphView::HelpOfType()
{
    return FindType(Types, Graphs.GetDisplayType()).Topic;
}

int QstGraphView::CumulativePartner()
{
    // The two types are each other's partner; from any other type the answer is ByGroup.
    return Graphs.GetDisplayType() == displaytype::ByGroup ? displaytype::CorrectByGroup : displaytype::ByGroup;
}

GraphBehaviours QstGraphView::Behaviours() const
{
    return {.Counts = Behaviors.FreqMode,
            .ValueMode = Behaviors.FreqKind,
            .Measure = Behaviors.DataDisplayMode,
            .ItemsPerPage = Behaviors.AvgPageSize,
            .Order = Behaviors.AvgSortOrder,
            .ScaleMode = Behaviors.AvgScaleMode,
            .DisplayMode = Behaviors.AvgDisplayMode,
            .FirstType = Behaviors.DspFirstGraph};
}

void QstGraphView::KeepBehaviours(int counts, int valueMode)
{
    // Counterpart of Counts and ValueMode in Behaviours. It writes straight into the document's
    // behaviours, narrowed to 16 bits, and does not save them.
    Behaviors.FreqMode = int16_t(counts);
    Behaviors.FreqKind = int16_t(valueMode);
}

int QstGraphView::PlaceOfLastPolled() const
{
    // The run is needed as well as the id, because a question polled twice has a value for each
    // run.
    return Graphs.FindValue(Doc.SeqInfo.LastPolledId, Doc.SeqInfo.LastPolledRun);
}

void QstGraphView::FirstGraph()
{
    const bool done = Doc.SeqInfo.SeqDone;
    const bool fromPoll = Doc.SeqInfo.PrevViewMode == viewmode::Polling;
    // The sequence's own subset counts only after a poll and only when it is not 0; otherwise the
    // display's is used. SubsetJustPolled is then replaced by a real subset: after a poll with
    // SeqFirstGraphSubset 0 and DspFirstGraphSubset set to SubsetJustPolled, LastSubset is shown.
    const int subset =
        fromPoll && Behaviors.SeqFirstGraphSubset ? Behaviors.SeqFirstGraphSubset : Behaviors.DspFirstGraphSubset;
    Graphs.SetSubset(subset != SubsetJustPolled ? subset : fromPoll ? Doc.SeqInfo.LastSubset : Doc.CurrentSubset);
    Graphs.SetDisplayType(FirstTypeOf(done ? Behaviors.DspFirstGraph : Behaviors.SeqFirstGraph));
    Graphs.LoadSlice();
    Graphs.Reset();
    // With a pause only at the end and the sequence done, no single question stands out, so -1
    // skips the search. A negative place selects the first item in the file, unless the page is
    // sorted.
    const int polled = done && Behaviors.PauseRule == pauserule::AtTheEnd ? -1 : PlaceOfLastPolled();
    // A sorted page begins with its first bar.
    if (polled >= 0 || Graphs.GetSortOrder() == SortOrder::List || !Allows(Sorting))
        Graphs.SelectItem(polled >= 0 ? polled : Graphs.GetFirstInFile(), true);
}

void QstGraphView::Restored()
{
    // Only after a poll does the selection move, to the run just polled; otherwise the restored
    // one stays.
    if (Doc.SeqInfo.PrevViewMode == viewmode::Polling)
        Graphs.SelectItem(PlaceOfLastPolled(), true);
}

GraphDefinition QstGraphView::Build()
{
    SingleBarDef graph;
    const int type = Graphs.GetDisplayType();
    if (type == displaytype::Distribution)
        Graphs.FillFrequencyGraph(graph, Graphs.Settings().ValueMode == valuemode::TextForm);
    else if (type == displaytype::ByGroup || type == displaytype::CorrectByGroup)
        Graphs.FillSubgroupGraph(graph, type);
    else
        Graphs.FillSingleGraph(graph, type);
    return graph;
}

bool QstGraphView::LoadCurrent(ShownRecords& records)
{
    const std::optional<tWQUESTION0x01_tag> question = Graphs.LoadCurrentQuestion();
    // The current value is read only once a question has been loaded; without one, the records
    // stay as the caller gave them.
    if (question)
        records = {.Item = question->Stem,
                   .Choice = question->Choice,
                   .Prompt = question->Prompt,
                   .Id = question->Id,
                   .Run = Graphs.GetCurrentValue()->Run,
                   .Active = question->Active > 0,
                   .ShowsItem = question->Kind != pollkind::MaximumKey};
    return question.has_value();
}

bool QstGraphView::GoToLetter(int place)
{
    // The move has to come first, because IsOddOneOut judges the current value. If the new
    // question has no correct answer to show in CorrectByGroup, the view goes back, and the letter
    // still counts as handled.
    const int before = Graphs.GetCurrentItem();
    if (!Graphs.GoToItem(place))
        return false;
    if (Graphs.GetDisplayType() == displaytype::CorrectByGroup && IsOddOneOut())
        Graphs.GoToItem(before);
    return true;
}

void QstGraphView::Edit(uint32_t, const ShownRecords& records)
{
    Route().ShowEditor(viewid::QuestionEditor, records.Id, viewmode::Graph);
}

void QstGraphView::CmEditShown()
{
    // By the table, EditItem belongs to Distribution and ByGroup, the types that can lead to one
    // question's editor.
    if (Allows(EditItem))
        SendCommand(cmd::EditShownQuestion);
    else if (Allows(Pages))
        NotImplemented(cmd::EditTitle);
}

bool QstGraphView::VnQuestionSaved()
{
    ReloadValues();
    return true;
}
