#pragma once
// A document whose votes are counted, graphed and exported: a question set, a group set or a list.

#include "app/common/data/display_store.h"
#include "app/common/data/vote_store.h"
#include "app/polling/graph/graph_state.h"
#include "info/datafiles/base/insert_place.h"
#include "info/datafiles/base/pick_names.h"
#include "info/workspace/documents/polling_doc.h"

#include <set>

class GraphView;
enum class ExportFormat : int32_t;

class GraphedDoc : public PollingDoc
{
public:
    using Names = std::vector<tWPICKEMNAME_tag>;
    enum class Tell
    {
        Views,
        Nobody
    };

    std::optional<GraphEngineState> SavedGraphState; // while the graph makes way for an editor or a poll

    // An editor on id -1 makes a new record of that kind, which will stand beside that place. Null: it did not open.
    ztbseview* OpenEditor(uint32_t viewId, int id, int kind, int place, Side side = Side::After);
    bool GetGraphViewState(GraphEngineState& state); // false without a graph view

    void AskForExport(TWindow* parent); // for its kind and its file; an export of votes then goes on with the next
    virtual bool ExportData(TWindow* parent, std::string_view name, ExportFormat format) = 0; // asks what it shall hold

    bool Open(OpenMode mode, std::string_view path = {}) override;
    bool CanPrint() override { return HasItems(); }
    bool LoadVoteMatrix(VoteMatrix& matrix, bool report) override;
    bool SaveVoteMatrix(VoteMatrix& matrix) override;
    bool GetVoteCount(int& count) override;
    // What the votes say now, split by `GroupId`. Whoever shows, prints or exports statistics asks here. They are
    // counted anew each time, and stored when the file says otherwise. Votes that cannot be counted, as without their
    // roster, keep the statistics that were stored. False when there are none.
    bool GetAllDisplays(GraphRecordContainer& records) override;
    bool ComputeDisplayData() override; // false when the votes cannot be counted

    bool IsCurrentDualGraph() override;
    bool GetCurrentDualGraph(DualPlotDef& graph) override;
    bool GetCurrentGraph(SingleBarDef& graph) override;
    bool GetCurrentGraphItem(SingleBarDef& graph, tWSTEM0x01_tag& stem, tWCHOICE0x04_tag& choice,
                             tWPROMPT0x01_tag& prompt) override;

protected:
    using PollingDoc::PollingDoc;

    virtual bool CountDisplays(GraphRecordContainer& records) = 0; // false when that cannot be done
    void StoreDisplays(const GraphRecordContainer& records);
    virtual VoteStore& StoredVotes() = 0;
    virtual DisplayStore& StoredStatistics() = 0;
    virtual TView* MakeView(uint32_t viewId) = 0; // an editor by EditInfo; null for what the tool does not have
    virtual bool StartByItself() = 0;             // for an agenda, as the behaviours say

    ztbseview* OpenView(uint32_t viewId);
    bool Told(bool done, Tell tell, uint32_t event, int id = 0); // answers `done`
    void FindGroupId();                                          // see DisplayStore
    int ShownSortOrder(int withoutGraph);
    // Of all names, or of those whose ids are among `only`. False without any name.
    static bool FillNameRotations(Rotations& rotations, const Names& names, const std::optional<std::set<int>>& only);

private:
    bool CountAndStore(GraphRecordContainer& records);
    GraphView* OpenGraph();
};
