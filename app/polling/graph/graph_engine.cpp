/*
 * Holds the values behind a graph in five lists and works out which list, item and page are on
 * show. Each list keeps its values in sorted order, the indices of those that pass the subset, and
 * a current index. Setters refuse values out of range and leave the old ones. Sorting moves the
 * values under those indices, so the passing ones must then be rebuilt and the item found again by
 * its `Ordinal`. Moves end in GoToRank, after which SyncLists brings the other lists to the same
 * item.
 */
#include "app/polling/graph/graph_engine.h"

#include "core/util/meeting/subsets.h"
#include "info/datafiles/results/figures.h"
#include "info/pollscreens/graphs/graph_def.h"
#include "records/poll_kind.h"

#include <algorithm>
#include <utility>

namespace {

constexpr int MostItemsPerPage = 78, LastSubset = 16, LastMode = 4;
// The place of a code here is its index in `Lists`. The primary list must stay first, as Of falls
// back to index 0.
constexpr GraphList EveryList[] = {GraphList::Primary, GraphList::Compare, GraphList::PrimaryParticipant,
                                   GraphList::CompareParticipant, GraphList::Cumulative};

bool Within(int value, int low, int high)
{
    return value >= low && value <= high;
}

// Stores the value only when it is valid and passes the verdict on, so a setter can check, assign
// and report in one expression.
template <class Field>
bool Take(Field& field, int value, bool valid)
{
    if (valid)
        field = Field(value);
    return valid;
}

bool ShowsOneItem(int type)
{
    return type == displaytype::Distribution || type == displaytype::ByGroup || type == displaytype::CumulativeByGroup;
}

} // namespace

// The place of the current item among the passing ones. With `Passing` {1, 4, 6}, a `Current` of 4
// gives rank 1. One that does not pass takes the next that does: 5 gives 2. Past the end it is
// held at the last, so 7 gives 2 as well, and an empty list gives 0.
int GraphEngine::List::Rank() const
{
    return std::min(int(std::ranges::lower_bound(Passing, Current) - Passing.begin()),
                    std::max(int(Passing.size()) - 1, 0));
}

GraphEngine::GraphEngine()
{
    ResetSlice();
}

GraphEngine::List& GraphEngine::Of(GraphList list)
{
    return const_cast<List&>(std::as_const(*this).Of(list));
}

const GraphEngine::List& GraphEngine::Of(GraphList list) const
{
    // Codes that are not single lists, such as `Both`, are not found and so mean the primary list.
    const auto found = std::ranges::find(EveryList, list);
    return Lists[found == std::end(EveryList) ? 0 : size_t(found - std::begin(EveryList))];
}

// Loading.

void GraphEngine::Unload()
{
    Lists = {};
    Participants.clear();
    Participant = -1;
    ResetDisplay();
}

bool GraphEngine::Reset()
{
    // GoFirst also fails when data is there but no item passes the subset; LoadData then decides
    // whether the reset succeeded.
    return GoFirst() || LoadData();
}

void GraphEngine::ResetDisplay()
{
    Of(GraphList::Cumulative) = {};
    Grand = {};
    CumulativeKeys = {1, 10};
    // Makes SetDisplayType build the cumulative list again before it is next shown.
    CumulativeBuilt = false;
}

bool GraphEngine::SwapInCompare()
{
    if (GetList(GraphList::Primary).empty() || GetList(GraphList::Compare).empty())
        return false;
    // Whole lists change places, each with its current item and passing indices, and the
    // participant's lists go along to stay paired with them.
    std::swap(Of(GraphList::Primary), Of(GraphList::Compare));
    std::swap(Of(GraphList::PrimaryParticipant), Of(GraphList::CompareParticipant));
    return true;
}

void GraphEngine::SetList(GraphList code, Values values)
{
    // Must be read before the assignment below, which may replace the very list it comes from.
    const int place = GetItemIn(Set.Shown == ShownLists::Compare ? GraphList::Compare : GraphList::Primary);
    List& list = Of(code);
    list = {.All = std::move(values)};
    // Sorting comes first, because BuildPages stores indices into the sorted values.
    Sort(list);
    BuildPages(list);
    // The qualified call stays with this class's own version, even if a subclass has another. When
    // the old item is gone, the first passing one becomes current.
    if (!GraphEngine::SelectItemIn(code, place) && !list.Passing.empty())
        list.Current = list.Passing.front();
}

void GraphEngine::Sort(List& list) const
{
    // The lists are told apart by address. A participant's own answers are sorted by average in
    // column 0, never by diversity or by the chosen subgroup.
    const bool ownAnswers = &list == &Of(GraphList::PrimaryParticipant) || &list == &Of(GraphList::CompareParticipant);
    const auto sort = Set.Key == SortKey::Diversity && !ownAnswers ? qsortDisplayByDiv : qsortDisplayByAvg;
    sort(list.All, Set.Order, ownAnswers ? 0 : Slice.Choice);
}

SortKey GraphEngine::KeyOfShown() const
{
    return Set.DisplayType == displaytype::Spread ? SortKey::Diversity : SortKey::Average;
}

void GraphEngine::BuildPages(List& list) const
{
    list.Passing.clear();
    // Going upwards keeps `Passing` in ascending order, which the binary search in Rank needs.
    // `Current` is not moved here.
    for (size_t index = 0; index < list.All.size(); ++index)
        if (IsItemInSubset(list.All[index]))
            list.Passing.push_back(int(index));
}

void GraphEngine::BuildPages()
{
    for (List& list : Lists)
        BuildPages(list);
}

// Settings.

GraphList GraphEngine::GetCurrentListCode() const
{
    // When both lists are shown the primary one leads, so the current item and the pages are taken
    // from it.
    const bool compare = Set.Shown == ShownLists::Compare;
    if (IsCumulativeDisplay(Set.DisplayType))
        return GraphList::Cumulative;
    if (IsParticipantDisplay(Set.DisplayType))
        return compare ? GraphList::CompareParticipant : GraphList::PrimaryParticipant;
    return compare ? GraphList::Compare : GraphList::Primary;
}

int GraphEngine::GetDataSelection() const
{
    constexpr int OfParticipant = 16;
    return int(Set.Shown) * (IsParticipantDisplay(Set.DisplayType) ? OfParticipant : 1);
}

bool GraphEngine::SetDisplayType(int type, bool force)
{
    if (!Within(type, displaytype::Averages, displaytype::Participant) && !IsCumulativeDisplay(type) &&
        type != displaytype::CorrectByGroup)
        return false;
    if (type == Set.DisplayType && !force)
        return true;
    // Noted while the old type still decides which list is current.
    const int place = GetCurrentItem();
    const int before = std::exchange(Set.DisplayType, type);
    // The new type is already set here, because it decides which list `Shown` reads. If the
    // cumulative list cannot be loaded or built, or is empty, the old type returns.
    if (IsCumulativeDisplay(type) && (!LoadData() || !(CumulativeBuilt || BuildCumulative()) || Shown().All.empty())) {
        Set.DisplayType = before;
        return false;
    }
    SelectItemIn(GetCurrentListCode(), place);
    WholePages = true;
    if (ShowsOneItem(type))
        Anchor = -1;
    else if (Set.Key != KeyOfShown())
        SortLists(Set.Order);
    return true;
}

bool GraphEngine::SelectList(GraphList list)
{
    if (list == GraphList::Cumulative)
        return SetDisplayType(ShowsOneItem(Set.DisplayType) ? displaytype::CumulativeByGroup : displaytype::Cumulative);
    const bool both = list == GraphList::Both || list == GraphList::BothParticipant;
    const bool compare = list == GraphList::Compare || list == GraphList::CompareParticipant;
    // Showing both needs values in both lists; showing one needs them in that one.
    if (((both || !compare) && GetList(GraphList::Primary).empty()) ||
        ((both || compare) && GetList(GraphList::Compare).empty()))
        return false;
    // Done before `Shown` changes, so that the list about to appear already stands at the item now
    // on show.
    SyncLists(GetCurrentListCode());
    const ShownLists shown = both ? ShownLists::Both : compare ? ShownLists::Compare : ShownLists::Primary;
    Set.Shown = shown;
    if (both)
        Anchor = -1;
    return true;
}

bool GraphEngine::SortLists(SortOrder order)
{
    if (!Take(Set.Order, int(order), Within(int(order), 0, int(SortOrder::Ascending))))
        return false;
    Set.Key = KeyOfShown();
    // A page of all items stays that page, with whatever stands there now.
    const int place = Set.Subset > 0 || StepsByItem() ? GetCurrentItem() : -1;
    for (List& list : Lists)
        Sort(list);
    BuildPages();
    // A place of -1 is refused, which leaves the current index alone: index 5 stays 5, though
    // another item may now be there.
    SelectItemIn(GetCurrentListCode(), place);
    SyncLists(GetCurrentListCode());
    return true;
}

bool GraphEngine::SetItemsPerPage(int items)
{
    // The lower bound of 1 also protects the page calculations, which divide by this number.
    return Take(Set.ItemsPerPage, items, Within(items, 1, MostItemsPerPage));
}

bool GraphEngine::SetDisplayFlag(int counts)
{
    return Take(Set.Counts, counts, Within(counts, 0, 1));
}

bool GraphEngine::SetValueMode(int mode)
{
    // Accepts 0 and 1, and the range that starts at 7; the numbers between are refused.
    return Take(Set.ValueMode, mode, Within(mode, 0, 1) || Within(mode, 7, valuemode::TextForm));
}

bool GraphEngine::SetDisplayMode(int mode)
{
    return Take(Set.DisplayMode, mode, Within(mode, 0, LastMode));
}

bool GraphEngine::SetDisplayStyle(int style)
{
    return Take(Set.DisplayStyle, style, Within(style, valuemode::Letters, valuemode::Dots));
}

bool GraphEngine::SetScaleMode(int mode)
{
    return Take(Set.ScaleMode, mode, Within(mode, 0, LastMode));
}

bool GraphEngine::SetAltScaleMode(int mode)
{
    return Take(Set.AltScaleMode, mode, Within(mode, 0, LastMode));
}

bool GraphEngine::SetDiversityType(int measure)
{
    return Take(Set.Measure, measure, Within(measure, 0, int(SpreadMeasure::Variance)));
}

bool GraphEngine::SetSubset(int subset)
{
    if (!Take(Set.Subset, subset, Within(subset, 0, LastSubset)))
        return false;
    // Current items are not moved, so one may now lie outside the subset; Rank then gives a
    // neighbouring passing place.
    BuildPages();
    // What is added up over all items depends on it.
    if (CumulativeBuilt)
        BuildCumulative();
    return true;
}

void GraphEngine::SetSegmentMode(bool on)
{
    Set.Segment = on;
    WholePages = true;
}

bool GraphEngine::SetAnchorItem(int place)
{
    // An anchor cannot stand while both lists or a single item are shown. Such a request removes
    // the old anchor and fails, whereas -1 removes it and succeeds.
    const bool possible = place >= 0 && !ShowsBoth() && !ShowsOneItem(Set.DisplayType);
    Anchor = possible ? place : -1;
    WholePages |= possible;
    return possible || place == -1;
}

// Moving.

bool GraphEngine::StepsByItem() const
{
    return ShowsOneItem(Set.DisplayType) || Set.Segment || Anchor >= 0;
}

int GraphEngine::FirstOnPage() const
{
    // With 5 items a page and the current rank 7, whole pages begin at rank 5; otherwise the
    // window begins at 7 itself.
    return WholePages || StepsByItem() ? GetCurrentPage() * Set.ItemsPerPage : Shown().Rank();
}

bool GraphEngine::GoToRank(int rank, bool wholePages)
{
    List& list = Of(GetCurrentListCode());
    // With nothing passing, the upper bound is -1 and each rank is refused.
    if (!Within(rank, 0, int(list.Passing.size()) - 1))
        return false;
    list.Current = list.Passing[size_t(rank)];
    WholePages = wholePages;
    SyncLists(GetCurrentListCode());
    return true;
}

bool GraphEngine::Step(int by)
{
    if (!LoadData())
        return false;
    if (StepsByItem())
        return GoToRank(Shown().Rank() + by, true);
    // Slides the window by one item, counted from its first and not from the current one. Going
    // forward, it must stay full: of 12 items at 5 a page, first rank 7 is allowed and 8 is not.
    // Going back, GoToRank stops it below 0.
    const int first = FirstOnPage() + by;
    return (by < 0 || first + Set.ItemsPerPage <= int(Shown().Passing.size())) && GoToRank(first, false);
}

bool GraphEngine::GoFirst()
{
    return LoadData() && GoToRank(0, true);
}

bool GraphEngine::GoLast()
{
    return LoadData() && GoToRank(int(Shown().Passing.size()) - 1, true);
}

bool GraphEngine::GoNext()
{
    return Step(1);
}

bool GraphEngine::GoPrevious()
{
    return Step(-1);
}

bool GraphEngine::GoNextPage()
{
    // After the last page this rank lies beyond the passing items and is refused, so the position
    // stays.
    return LoadData() && GoToRank((GetCurrentPage() + 1) * Set.ItemsPerPage, true);
}

bool GraphEngine::GoPreviousPage()
{
    return LoadData() && GoToRank((GetCurrentPage() - 1) * Set.ItemsPerPage, true);
}

int GraphEngine::GetCurrentPage() const
{
    return Shown().Rank() / Set.ItemsPerPage;
}

int GraphEngine::GetPageCount() const
{
    // Rounds up: 11 items at 5 a page make 3 pages, and an empty list makes none.
    return (int(Shown().Passing.size()) + Set.ItemsPerPage - 1) / Set.ItemsPerPage;
}

GraphEngine::Values GraphEngine::GetPageValues() const
{
    const List& list = Shown();
    Values page;
    // Ranks lead through `Passing` to the values, so items outside the subset are skipped. The
    // last page may be shorter.
    for (int rank = FirstOnPage(); rank < int(list.Passing.size()) && int(page.size()) < Set.ItemsPerPage; ++rank)
        page.push_back(list.All[size_t(list.Passing[size_t(rank)])]);
    return page;
}

// Items.

const tWGRAPHVALUES_tag* GraphEngine::GetValueIn(GraphList code) const
{
    const List& list = Of(code);
    // Null for an empty list. The pointer goes into the list itself, so sorting or replacing the
    // values makes it stale.
    return list.Current < int(list.All.size()) ? &list.All[size_t(list.Current)] : nullptr;
}

int GraphEngine::GetItemIn(GraphList list) const
{
    const tWGRAPHVALUES_tag* value = GetValueIn(list);
    return value ? value->Ordinal : -1;
}

int GraphEngine::GetCurrentItem() const
{
    return GetItemIn(GetCurrentListCode());
}

bool GraphEngine::SelectItemIn(GraphList code, int place)
{
    List& list = Of(code);
    const auto found = std::ranges::find(list.All, place, &tWGRAPHVALUES_tag::Ordinal);
    // On a refusal the list keeps its current item; SyncLists and SortLists rely on that.
    if (place < 0 || found == list.All.end() || !IsItemInSubset(*found))
        return false;
    list.Current = int(found - list.All.begin());
    return true;
}

bool GraphEngine::SelectItem(int place, bool align)
{
    const Values& compare = GetList(GraphList::Compare);
    // With both lists shown, the item must be in the compare list too, or the two sides would
    // stand at different items.
    if (ShowsBoth() && !IsCumulativeDisplay(Set.DisplayType) &&
        std::ranges::find(compare, place, &tWGRAPHVALUES_tag::Ordinal) == compare.end())
        return false;
    if (!SelectItemIn(GetCurrentListCode(), place))
        return false;
    WholePages = true;
    if (align)
        SyncLists(GetCurrentListCode());
    return true;
}

void GraphEngine::SyncLists(GraphList list)
{
    const int place = GetItemIn(list);
    for (GraphList other : EveryList)
        if (other != list)
            SelectItemIn(other, place);
}

bool GraphEngine::IsItemInSubset(const tWGRAPHVALUES_tag& value) const
{
    return Set.Subset == 0 || value.SelectionMask & getSubsetMask(Set.Subset);
}

bool GraphEngine::IsCurrentInSubset() const
{
    const tWGRAPHVALUES_tag* value = GetCurrentValue();
    return Set.Subset == 0 || (value && IsItemInSubset(*value));
}

int GraphEngine::FindValue(int itemId, int run) const
{
    const tWGRAPHVALUES_tag* found = nullptr;
    for (const tWGRAPHVALUES_tag& value : GetList(GraphList::Primary))
        if (value.ItemId == itemId && IsItemInSubset(value) &&
            (run >= 0 ? value.Run == run : !found || value.Run > found->Run))
            found = &value;
    return found ? found->Ordinal : -1;
}

int GraphEngine::GetFirstInFile() const
{
    const tWGRAPHVALUES_tag* first = nullptr;
    for (const tWGRAPHVALUES_tag& value : GetList(GraphList::Primary))
        if (IsItemInSubset(value) && (!first || value.FilePosition < first->FilePosition))
            first = &value;
    return first ? first->Ordinal : -1;
}

// State.

void GraphEngine::SaveState(GraphEngineState& state) const
{
    const tWPARTICIPANT0x02_tag* participant = GetCurrentParticipant();
    const tWGRAPHVALUES_tag* value = GetCurrentValue();
    // Items and the participant are saved by identity, not by index, since a new sort or load can
    // move them.
    state = {.Settings = Set,
             .SliceGroup = Slice.Id,
             .SliceChoice = Slice.Choice,
             .CurrentItem = GetCurrentItem(),
             .CurrentItemId = value ? value->ItemId : -1,
             .Participant = participant ? int(participant->Id) : -1};
}

bool GraphEngine::RestoreState(const GraphEngineState& state)
{
    Set = state.Settings;
    const bool ofParticipant = IsParticipantDisplay(Set.DisplayType);
    // Averages stand in until the participant's values are loaded, and remain if any step of that
    // fails.
    if (ofParticipant)
        Set.DisplayType = displaytype::Averages;
    // The votes may have changed: a subgroup that has become small is not shown unasked.
    Slice.Choice = 0;
    if (LoadSlice() && Slice.Id == state.SliceGroup && GetSliceChoiceState(state.SliceChoice) == SliceState::Show)
        Slice.Choice = state.SliceChoice;
    if (!LoadData())
        return false;
    if (ofParticipant && LoadParticipants() && SelectParticipant(state.Participant) && LoadParticipantValues())
        Set.DisplayType = displaytype::Participant;
    SortLists(Set.Order);
    if (!SelectItem(state.CurrentItem, true))
        GoFirst();
    // The same place may now hold another item. Its id is then searched for, latest run first; if
    // it is not found, -1 is refused and the selection stays.
    if (const auto* value = GetCurrentValue(); value && value->ItemId != state.CurrentItemId)
        SelectItem(FindValue(state.CurrentItemId, -1), true);
    return true;
}

void GraphEngine::PushState()
{
    // There is a single slot: a second push replaces the first.
    SaveState(Pushed.emplace());
}

bool GraphEngine::PopState()
{
    // The slot is emptied before restoring, so a state can be popped once even if the restore
    // fails.
    const std::optional<GraphEngineState> state = std::exchange(Pushed, std::nullopt);
    return state && RestoreState(*state);
}

// Slicing.

void GraphEngine::ResetSlice()
{
    Slice = {};
    Slice.Question.Id = -1;
}

SliceState GraphEngine::GetSliceChoiceState(int choice) const
{
    // The choice must be both a key of the question and an index into `Members`; entry 0 stands
    // for everybody and is exempt.
    const bool exists =
        Within(choice, Slice.Keys.Low, Slice.Keys.High) && Within(choice, 1, int(Slice.Members.size()) - 1);
    if (Slice.Id < 0 || (choice != 0 && !exists))
        return SliceState::Refuse;
    const int members = Slice.Members[size_t(choice)];
    // With a minimum of 5, a subgroup of 5 or of none is shown, while one of 3 goes by the
    // threshold mode.
    if (choice == 0 || members == 0 || members >= Slice.Rules.MinRespondents)
        return SliceState::Show; // an empty subgroup gives nobody away
    const int mode = Slice.Rules.ThresholdMode;
    return mode == SliceRules::Ask      ? SliceState::Ask
           : mode == SliceRules::Refuse ? SliceState::Refuse
                                        : SliceState::Show;
}

SliceState GraphEngine::GetSliceState() const
{
    SliceState worst = GetSliceChoiceState(0);
    for (int choice = std::max(Slice.Keys.Low, 1); choice <= std::min(Slice.Keys.High, 9); ++choice)
        worst = std::max(worst, GetSliceChoiceState(choice));
    return worst;
}

bool GraphEngine::SetSliceChoice(int choice)
{
    const bool exists = Slice.Id >= 0 && Within(choice, std::max(Slice.Keys.Low, 0), std::min(Slice.Keys.High, 9));
    const int before = Slice.Choice;
    if (!Take(Slice.Choice, choice, choice == 0 || exists))
        return false;
    // Sort reads the column of the chosen subgroup, so another choice can mean another order.
    if (choice != before)
        SortLists(Set.Order);
    return true;
}

// Participants.

bool GraphEngine::GoToParticipant(int index)
{
    // A refused index leaves the participant as it was. From -1, which Unload sets, the next
    // participant is the first.
    return Take(Participant, index, Within(index, 0, GetParticipantCount() - 1));
}

bool GraphEngine::FirstParticipant()
{
    return GoToParticipant(0);
}

bool GraphEngine::NextParticipant()
{
    return GoToParticipant(Participant + 1);
}

bool GraphEngine::PreviousParticipant()
{
    return GoToParticipant(Participant - 1);
}

bool GraphEngine::LastParticipant()
{
    return GoToParticipant(GetParticipantCount() - 1);
}

bool GraphEngine::SelectParticipant(int id)
{
    const auto found =
        std::ranges::find_if(Participants, [id](const auto& participant) { return participant.Id == id; });
    // An unknown id gives an index equal to the count, which GoToParticipant refuses.
    return GoToParticipant(int(found - Participants.begin()));
}

const tWPARTICIPANT0x02_tag* GraphEngine::GetCurrentParticipant() const
{
    return Within(Participant, 0, GetParticipantCount() - 1) ? &Participants[size_t(Participant)] : nullptr;
}

// Figures.

DataBoxValues GraphEngine::BoxOf(const tWGRAPHSTATS0x01_tag& statistics, const tWCHOICE0x04_tag& choice, int kind) const
{
    const int column = Slice.Choice;
    // Without responses in the subgroup's column there is no average to show. The overall average
    // and the percentage correct keep their default of -1.
    return {.Average = statistics.Responses[column] > 0 ? +statistics.Average[column] : NoFigure,
            .Spread = kind == pollkind::CorrectAnswer ? NoFigure
                                                      : float(getGraphStatDiversity(statistics, column, Set.Measure)),
            .Respondents = statistics.Responses[column],
            .Abstentions = AbstentionsIn(statistics, column, choice),
            .Measure = Set.Measure,
            .Kind = kind};
}
