#pragma once
// What a graph view shows, and the ways through it. It draws nothing and asks nothing. A tool derives its own, which
// loads the values and fills the definitions.
//
// The tool gives each value its *place* (`Ordinal`), by which people call it with a letter, and its subsets
// (`SelectionMask`). Sorting moves values, never their places.

#include "app/polling/graph/data_box_values.h"
#include "app/polling/graph/graph_state.h"
#include "app/polling/graph/slicing_groups.h"
#include "core/util/meeting/choice_keys.h"
#include "records/question.h"
#include "records/roster.h"

#include <array>
#include <optional>
#include <span>
#include <vector>

class PollingDoc;

enum class GraphList
{
    Primary = 0,
    Compare = 1,
    Both = 2, // for SelectList alone, as is BothParticipant
    PrimaryParticipant = 4,
    CompareParticipant = 8,
    BothParticipant = 16,
    Cumulative = 18
};

// Whether the votes of a subgroup may be shown: few respondents can be recognised.
enum class SliceState
{
    Show,
    Ask,
    Refuse
};

// The group that splits the votes into the columns 1 to 9.
struct GraphSlice
{
    tWQUESTION0x01_tag Question;
    int Id = -1; // none
    KeyRange Keys = {0, 0};
    int Choice = 0;                                             // everybody
    std::array<int, tWGRAPHSTATS0x01_tag::Groups> Members = {}; // people, whatever they weigh
    SliceRules Rules;
};

// The scale of a sum, from the lowest and the highest key of all that was added up.
inline KeyRange KeysOfSum(KeyRange seen)
{
    return {seen.Low == 1 ? 1 : 0, seen.High >= 1 && seen.High <= 9 ? seen.High : 10};
}

class GraphEngine
{
public:
    using Values = std::vector<tWGRAPHVALUES_tag>;

    GraphEngine();
    virtual ~GraphEngine() = default;

    // Loading. `LoadData` is called before every use, and returns at once when all is there.
    virtual bool LoadData() { return true; }
    virtual void Unload(); // all that was read is forgotten; the settings stay
    virtual bool Reset();  // loads, and goes to the first item
    virtual bool BuildCumulative() { return false; }
    virtual void ResetDisplay(); // the cumulative list and the grand values are forgotten
    virtual bool SwapInCompare();

    // Settings. Each answers false for a value out of range.
    const GraphSettings& Settings() const { return Set; }
    int GetDisplayType() const { return Set.DisplayType; }
    bool SetDisplayType(int type, bool force = false);
    bool SelectList(GraphList list); // false when there is no such list
    GraphList GetCurrentListCode() const;
    int GetDataSelection() const; // 1 primary, 2 compare, 3 both; of a participant 16, 32, 48
    bool ShowsBoth() const { return Set.Shown == ShownLists::Both; }
    bool SortLists(SortOrder order);
    SortOrder GetSortOrder() const { return Set.Order; }
    bool SetItemsPerPage(int items);
    bool SetDisplayFlag(int counts);
    bool SetValueMode(int mode);
    bool SetDisplayMode(int mode);
    bool SetDisplayStyle(int style);
    bool SetScaleMode(int mode);
    bool SetAltScaleMode(int mode);
    bool SetDiversityType(int measure); // the values must be loaded again
    bool SetSubset(int subset);
    void SetDataFlag(bool on) { Set.DataBox = on; }
    void SetSegmentMode(bool on);
    bool GetSegmentMode() const { return Set.Segment; }
    bool SetAnchorItem(int place); // -1 removes it, and so does a graph that can have none
    int GetAnchorItem() const { return Anchor; }

    // Moving. False where there is nowhere to go.
    bool GoFirst();
    bool GoLast();
    bool GoNext();
    bool GoPrevious();
    bool GoNextPage();
    bool GoPreviousPage();
    bool GoToItem(int place) { return LoadData() && SelectItem(place, true); }
    int GetCurrentPage() const;
    int GetPageCount() const;
    virtual int GetCurrentItem() const;             // its place; -1 none
    virtual bool SelectItem(int place, bool align); // of two lists both must hold it
    virtual int GetItemIn(GraphList list) const;
    virtual bool SelectItemIn(GraphList list, int place);
    virtual bool IsCurrentInSubset() const;
    bool IsItemInSubset(const tWGRAPHVALUES_tag& value) const;

    const Values& GetList(GraphList list) const { return Of(list).All; }
    const Values& GetCurrentList() const { return GetList(GetCurrentListCode()); }
    int GetCurrentListCount() const { return int(GetCurrentList().size()); }
    const tWGRAPHVALUES_tag* GetCurrentValue() const { return GetValueIn(GetCurrentListCode()); } // null: none
    const tWGRAPHVALUES_tag* GetValueIn(GraphList list) const;
    Values GetPageValues() const;
    // Places in the primary list, of values that pass the subset; -1 none.
    int FindValue(int itemId, int run) const; // run -1: the last one
    int GetFirstInFile() const;
    const DataBoxValues& GetDataBoxValues() const { return Box; }
    std::string GroupLabel() const; // "Region: North"; empty without a slice
    std::string SubsetLabel(PollingDoc& document) const;

    // State. Restoring loads slice and values. The stack holds one.
    virtual void SaveState(GraphEngineState& state) const;
    virtual bool RestoreState(const GraphEngineState& state);
    void PushState();
    bool PopState();

    // Slicing.
    virtual bool LoadSlice() { return false; }
    SliceState GetSliceChoiceState(int choice) const;
    SliceState GetSliceState() const; // the worst of all subgroups
    bool SetSliceChoice(int choice);
    int GetSliceChoice() const { return Slice.Choice; } // the column of the values, 0 to 9
    void ResetSlice();

    // One participant's answers.
    bool AskForParticipant = true;
    virtual bool LoadParticipants() { return false; }
    virtual bool LoadParticipantValues() { return false; } // fills the participant's lists for the current one
    bool FirstParticipant();
    bool NextParticipant();
    bool PreviousParticipant();
    bool LastParticipant();
    bool SelectParticipant(int id);
    const tWPARTICIPANT0x02_tag* GetCurrentParticipant() const; // null: none
    std::span<const tWPARTICIPANT0x02_tag> GetParticipantRecords() const { return Participants; }
    int GetParticipantCount() const { return int(Participants.size()); }

protected:
    // Takes the values, sorts them as is set and builds their pages. It stands on the current item, else on its first.
    void SetList(GraphList list, Values values);
    void BuildPages();
    void SyncLists(GraphList list); // the other lists follow its item
    // For LoadSlice: the group that the document names. One that is gone is told of with that text, and forgotten.
    bool LoadSliceOf(PollingDoc& document, uint32_t goneText);
    bool LoadParticipantsOf(PollingDoc& document);

    // Of one item, in the subgroup that shows.
    DataBoxValues BoxOf(const tWGRAPHSTATS0x01_tag& statistics, const tWCHOICE0x04_tag& choice, int kind) const;

    GraphSettings Set;
    GraphSlice Slice;
    DataBoxValues Box;
    tWGRAPHVALUES_tag Grand; // over all items
    KeyRange CumulativeKeys = {1, 10};
    bool CumulativeBuilt = false;
    std::vector<tWPARTICIPANT0x02_tag> Participants;

private:
    struct List
    {
        Values All;
        std::vector<int> Passing; // indexes of those in the subset
        int Current = 0;          // an index

        int Rank() const; // of the current one among those that pass
    };
    List& Of(GraphList list);
    const List& Of(GraphList list) const;
    const List& Shown() const { return Of(GetCurrentListCode()); }
    SortKey KeyOfShown() const;
    void Sort(List& list) const;
    void BuildPages(List& list) const;
    bool StepsByItem() const;
    int FirstOnPage() const;
    bool GoToRank(int rank, bool wholePages);
    bool Step(int by);
    bool GoToParticipant(int index);

    std::array<List, 5> Lists;
    bool WholePages = true; // else the page begins with the current item
    int Anchor = -1;
    int Participant = -1; // an index
    std::optional<GraphEngineState> Pushed;
};
