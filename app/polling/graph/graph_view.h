#pragma once
// The one graph view. It draws what the tool's engine shows, and turns keys and commands into calls of that engine.

#include "app/polling/graph/graph_engine.h"
#include "app/polling/graph/graph_types.h"
#include "app/polling/graph/par_selection.h"
#include "app/polling/tool_view.h"
#include "info/pollscreens/graphs/graph_def.h"

#include <variant>

class DataBox;

using GraphDefinition = std::variant<std::monostate, SingleBarDef, DualPlotDef>; // nothing: no graph

// What people voted on for the graph that shows, with its placeholders filled.
struct ShownRecords
{
    tWSTEM0x01_tag Item;
    tWCHOICE0x04_tag Choice;
    tWPROMPT0x01_tag Prompt;
    int Id = -1; // of the question, the group or the list's item
    int CriterionId = -1;
    int Run = -1;
    bool Active = true;    // it takes part in polls
    bool ShowsItem = true; // on its vote screen; a question with a maximum key has its text in the scale
};

// What a tool's behaviours say about its graphs.
struct GraphBehaviours
{
    int Counts = 0, ValueMode = 0; // these two a person changes in the graph, too
    int Measure = 0, ItemsPerPage = 10, Order = 0;
    int ScaleMode = 0, AltScaleMode = 0, DisplayMode = 0, DisplayStyle = 5;
    int FirstType = 2; // of a graph outside a poll
};

struct GraphTexts
{
    uint32_t None = 0, Failed = 0, NoLabelEditor = 0, Anonymity = 0, NoGroups = 0;
    uint32_t NotAgainHere = 0, AgainSure = 0, AgainInactive = 0;
};

class GraphView : public ToolView
{
public:
    GraphView(PollingDoc& document, const ToolViews& table);

    GraphDefinition CurrentGraph(); // as it shows, for reports too
    virtual GraphEngine& Engine() = 0;
    virtual bool LoadCurrent(ShownRecords& records) = 0;

    void Advance() override;
    std::vector<uint32_t> GetToolBarIds() override;
    bool Find(TMessage& message) override;
    void SetupWindow() override;
    void Paint(TDC& dc, bool erase, const TRect& area) override;

protected:
    static constexpr int SubsetJustPolled = -1; // for the first graph, in a tool's behaviours

    std::span<const uint32_t> DisabledCommands() const override;

    // The last thing that the tool's constructor does. The view is not OK when there is nothing to show.
    void Open();

    virtual GraphDefinition Build() = 0; // of what the engine shows now
    virtual bool Allows(GraphCommands group) const = 0;
    virtual const GraphTexts& Texts() const = 0;
    virtual uint32_t HelpOfType() = 0;                        // 0 none
    virtual std::optional<GraphEngineState>& KeptState() = 0; // the document's
    virtual GraphBehaviours Behaviours() const = 0;
    virtual void KeepBehaviours(int counts, int valueMode) = 0;
    virtual void FirstGraph() = 0; // type, subset, lists and item; `Behaviours` apply already
    virtual void Restored() {}     // in its place, from the kept state
    virtual void Changed() {}      // type or lists, or the values were loaded anew
    virtual void Moved() {}        // to the item before or the next one
    virtual bool GoToLetter(int place) { return Engine().GoToItem(place); }
    virtual void Edit(uint32_t command, const ShownRecords& records) = 0; // opens the editor, to return to mode 2
    virtual bool PollAgain(const ShownRecords& records, bool inSeries);
    virtual bool ReturnsToPoll() const;
    virtual void ShowNames() { Route().ShowNames(); }
    virtual void RebuildFailed() { CloseByPerson(); } // after the message
    virtual void HelpKey(const TKeyEvent& key);       // F1 without Shift: the averages
    virtual void ShowSample();
    virtual int CumulativePartner();  // the type that cmd::GraphCumulative leads to
    virtual int GroundColour() const; // its number in the look and feel

    static int FirstTypeOf(int behaviour); // the distribution, for what no graph can begin with
    bool SetDisplay(int type);
    void Refresh(); // after any change in the engine
    void Reload(std::optional<int> groupId = {});
    void ReloadValues();
    bool CheckSlices(bool shownAlready);
    bool ConfirmsSmallSubgroup(); // asks whether its votes may be shown

    bool PersonCloses() override;

private:
    bool LeadsToAgenda() const;
    void EvActivate() override;
    void EvDeactivateAndCommit() override;
    bool IsAllowed(uint32_t command);
    std::optional<bool> IsChecked(uint32_t command);
    void CeAllowed(TCommandEnabler& enabler);
    void ApplyBehaviours(const GraphBehaviours* before);
    void DrawTextForm(TDC& dc, const TRect& place, const SingleBarDef& bars);
    void UpdateDataBox();

    void KeepState();
    bool ChooseParticipant(ParSelection::Step step);
    void ShowParticipant();
    void OnLetter(char letter);
    void OnDigit(int choice);
    bool CanPollAgain(ShownRecords& records);

    void EvChar(TCharEvent& event);
    void EvKeyDown(TKeyEvent& event);

    void EvSize();
    void EvRebuild(uintptr_t groupId, intptr_t);
    bool VnBehaviours();
    bool VnLook();
    bool VnVariables() override { return Refresh(), true; }

    void CmNothing() {}
    void CmType(TMessage& message);
    void CmCumulative();
    void CmMove(TMessage& message);
    void CmSegment();
    void CmSort(TMessage& message);
    void CmCycle();
    void CmValues(TMessage& message);
    void CmForm(TMessage& message);
    void CmDataBox(TMessage& message);
    void CmSubset();
    void CmGrouping();
    void CmDataSet();
    void CmLabels();

    void CmEdit(TMessage& message);
    void CmParticipant();
    void CmOtherParticipant(TMessage& message);
    void CmPollAgain();

    void CmEndSeries() { CloseByPerson(); }
    void CmRecount() { Reload(); }

    GraphBehaviours Applied;
    GraphDefinition Drawn; // built when something changes: painting reads no file
    std::optional<ShownRecords> TextForm;
    DataBox* Box = nullptr;
    bool WasBehind = false;
    char Family = 0; // chosen with Ctrl and a digit, for the next letter
};
