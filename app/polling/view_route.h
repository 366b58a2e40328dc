#pragma once
// The ways from one view of a tool to the next. The document's `SeqInfo` remembers where the facilitator came from; the
// view that makes way closes, but a polling view whose series runs only hides.

#include <cstdint>

class PollingDoc;
class PollingView;
class ztbseview;

// What differs from tool to tool.
struct ToolViews
{
    int NamesView = 0; // of view mode 5
    // The texts for a view that cannot be opened.
    uint32_t NoPolling = 0, NoNames = 0, NoGraph = 0, NoEditor = 0, NoEndSegment = 0;
    bool StaysBesideGraph = false; // a view that does not ask to be closed stays when the graph has opened, too
};

// What a polling view shall do. The numbers are those of `tWSEQVIEWINFO_tag`.
struct PollOrder
{
    int ReturnMode = 0;
    int Request = 0;
    int ItemId = -1; // of a question, a group or an item of a list
    int CriterionId = -1;
    int Run = -1;      // that the votes replace; -1: the screen's own
    bool Pick = false; // jumps to that screen, and afterwards back into the series
};

class ViewRoute
{
public:
    ViewRoute(ztbseview& from, PollingDoc& document, const ToolViews& table) : From(from), Doc(document), Table(table)
    {
    }

    // To names, graph, editor or end of segment. Without `close` the view stays when the next one could not open.
    bool SwitchTo(int mode, int view, int id, int returnMode, bool close = true);
    bool ShowNames(int returnMode = 0); // with a return mode they begin to poll at once
    bool ShowGraph(int returnMode, bool close = true);
    bool ShowEditor(int view, int id, int returnMode);

    bool StartPolling(const PollOrder& order); // false: nothing has changed
    // For an editor that a poll has opened: its screen is polled anew.
    bool ReturnToPolling(bool stepsChanged = false);

    static PollingView* FindPollingView(PollingDoc& document); // null: none, shown or hidden

private:
    bool MayPoll();
    PollingView* EnterPolling(int returnMode);
    void TellFailure(int mode);
    void Leave(int mode);

    ztbseview& From;
    PollingDoc& Doc;
    const ToolViews& Table;
};
