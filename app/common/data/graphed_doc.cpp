/*
 * Joins the votes, statistics and graph view of a document for the tools that derive from it.
 * Statistics flow one way: votes are counted by the tool's CountDisplays, the result is stored if
 * the document can be written, and the stored file is read back only when counting fails.
 * Questions about the current graph go to the open graph view and answer false without one. Access
 * to the stores first passes CheckSetManager.
 */
#include "app/common/data/graphed_doc.h"

#include "app/polling/graph/graph_view.h"
#include "info/datafiles/results/display_data.h"
#include "info/reports/rotation_desc.h"
#include "info/toolfiles/export_dialogs.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"

namespace {

// The type of the caller's graph picks the alternative that is looked for, and graph is written
// only when the view shows that kind. The local copy must outlive the pointer into it.
template <class Definition>
bool TakeShown(GraphView* view, Definition& graph)
{
    const GraphDefinition shown = view ? view->CurrentGraph() : GraphDefinition();
    const auto* wanted = std::get_if<Definition>(&shown);
    if (wanted)
        graph = *wanted;
    return wanted != nullptr;
}

} // namespace

bool GraphedDoc::Open(OpenMode mode, std::string_view path)
{
    // A document that goes on by itself counts as opened only if its start also succeeds.
    return PollingDoc::Open(mode, path) && (!GoesOnByItself() || StartByItself());
}

// Views.

ztbseview* GraphedDoc::OpenView(uint32_t viewId)
{
    return CreateView([&] { return MakeView(viewId); });
}

ztbseview* GraphedDoc::OpenEditor(uint32_t viewId, int id, int kind, int place, Side side)
{
    // EditInfo has to be complete before OpenView, since MakeView builds the editor from it. An id
    // of 0 or below leaves HasTarget false.
    EditInfo = {.Id = int16_t(id),
                .Place = int16_t(place),
                .InsertBefore = side == Side::Before,
                .HasTarget = id > 0,
                .Kind = int16_t(kind),
                .FirstPlace = int16_t(place)};
    return OpenView(viewId);
}

bool GraphedDoc::Told(bool done, Tell tell, uint32_t event, int id)
{
    // Views hear of an event only after the work has succeeded, so they do not reload for a change
    // that was not made.
    if (done && tell == Tell::Views)
        NotifyViews(event, id);
    return done;
}

// Votes and statistics.

bool GraphedDoc::LoadVoteMatrix(VoteMatrix& matrix, bool report)
{
    return CheckSetManager() && StoredVotes().LoadMatrix(matrix, report);
}

bool GraphedDoc::SaveVoteMatrix(VoteMatrix& matrix)
{
    return CheckSetManager() && StoredVotes().SaveMatrix(matrix);
}

bool GraphedDoc::GetVoteCount(int& count)
{
    return CheckSetManager() && StoredVotes().GetVoteCount(count);
}

bool GraphedDoc::GetAllDisplays(GraphRecordContainer& records)
{
    // A successful count is final even if it yields no records: the answer is then false, and
    // older stored statistics are not brought back.
    if (CountAndStore(records))
        return !records.empty();
    // A count that failed midway may have left records behind, which must not mix with the stored
    // ones.
    records.RemoveAll();
    return CheckSetManager() && getAllDisplays(GetDisplayPath(), records) > 0;
}

bool GraphedDoc::ComputeDisplayData()
{
    GraphRecordContainer records;
    return CountAndStore(records);
}

bool GraphedDoc::CountAndStore(GraphRecordContainer& records)
{
    // The order matters: the data set is checked before its votes are asked for, and counting
    // starts only when there are some. Whether the result could be stored does not change the
    // answer.
    const bool counted = CheckSetManager() && StoredVotes().HasVoteData() && CountDisplays(records);
    if (counted)
        StoreDisplays(records);
    return counted;
}

// The file is a copy that nobody trusts, so it may stay behind where nothing can be written.
void GraphedDoc::StoreDisplays(const GraphRecordContainer& records)
{
    if (!IsReadOnly())
        storeDisplays(GetDisplayPath(), GroupId, records);
}

void GraphedDoc::FindGroupId()
{
    if (CheckSetManager())
        StoredStatistics().FindGroupId();
}

void GraphedDoc::AskForExport(TWindow* parent)
{
    ExportKind kind;
    ExportFormat format;
    std::string name;
    // The chain stops at the first refusal, so kind, name and format are looked at only after the
    // dialog has filled them. Other kinds than votes end here without an export.
    if (Commit(false) && CheckSetManager() && GetExpImpType(parent, kind, name, GetMeetingPath(), format) &&
        kind == ExportKind::Votes)
        ExportData(parent, name, format);
}

// Without a value in only, all names are taken; with an empty set, none. The answer tells whether
// there were names at all, not whether some passed: names 3 and 4 with only {9} give true and no
// rotations.
bool GraphedDoc::FillNameRotations(Rotations& rotations, const Names& names, const std::optional<std::set<int>>& only)
{
    rotations.clear();
    for (const tWPICKEMNAME_tag& name : names)
        if (!only || only->contains(int(name.Id)))
            rotations.emplace_back().SetPickemName(name);
    return !names.empty();
}

// The graph that shows.

GraphView* GraphedDoc::OpenGraph()
{
    return dynamic_cast<GraphView*>(QueryView(viewid::Graph));
}

bool GraphedDoc::IsCurrentDualGraph()
{
    GraphView* view = OpenGraph();
    // A graph that shows both sides in a cumulative display does not count as dual.
    return view && view->Engine().ShowsBoth() && !IsCumulativeDisplay(view->Engine().GetDisplayType());
}

bool GraphedDoc::GetCurrentDualGraph(DualPlotDef& graph)
{
    return TakeShown(OpenGraph(), graph);
}

bool GraphedDoc::GetCurrentGraph(SingleBarDef& graph)
{
    return TakeShown(OpenGraph(), graph);
}

bool GraphedDoc::GetCurrentGraphItem(SingleBarDef& graph, tWSTEM0x01_tag& stem, tWCHOICE0x04_tag& choice,
                                     tWPROMPT0x01_tag& prompt)
{
    ShownRecords shown;
    // OpenGraph can be used without a null test because GetCurrentGraph succeeds only with a graph
    // view open. If LoadCurrent fails, graph is already filled, while stem, choice and prompt are
    // untouched.
    if (!GetCurrentGraph(graph) || !OpenGraph()->LoadCurrent(shown))
        return false;
    stem = shown.Item;
    choice = shown.Choice;
    prompt = shown.Prompt;
    return true;
}

bool GraphedDoc::GetGraphViewState(GraphEngineState& state)
{
    GraphView* view = OpenGraph();
    if (view)
        view->Engine().SaveState(state);
    return view != nullptr;
}

int GraphedDoc::ShownSortOrder(int withoutGraph)
{
    GraphView* view = OpenGraph();
    return view ? int(view->Engine().GetSortOrder()) : withoutGraph;
}
