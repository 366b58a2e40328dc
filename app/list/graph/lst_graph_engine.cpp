/*
 * Turns a list's stored statistics into the value lists that graphs are drawn from. `SetCriteria`
 * settles which two criteria are meant; `LoadData` then reads the item order, arranges the
 * statistics by item and criterion, and fills a list for each side, adding participant values or
 * cumulative sums when the display needs them. `Loaded` guards that work: a changed criterion or a
 * restored state clears it, and the next `LoadData` starts again. Rows of `Results` follow
 * `Order`, while its columns and `Weights` follow `Criteria`, so these must change together.
 */
#include "app/list/graph/lst_graph_engine.h"

#include "app/list/data/lst_document.h"
#include "core/util/meeting/item_letters.h"
#include "core/util/meeting/subsets.h"
#include "info/datafiles/results/figures.h"
#include "info/datafiles/tools/text_substitution.h"

namespace text {
constexpr uint32_t GroupGone = 19018;
}

// Ratings added up with the weights of their criteria, for everybody and each group.
struct LstGraphEngine::Totals
{
    static constexpr size_t Columns = tWGRAPHSTATS0x01_tag::Groups;
    std::array<double, Columns> Count = {}, Sum = {};
    // Starts inside out so that the first range added sets both ends: with ratings from 1 to 5, 10
    // and 0 become 1 and 5.
    KeyRange Keys = {10, 0};

    // A column without counted ratings gets `NoFigure` instead of a division by zero.
    float Average(size_t column) const { return Count[column] > 0 ? float(Sum[column] / Count[column]) : NoFigure; }
    void PutInto(tWGRAPHVALUES_tag& value) const
    {
        value.Kind = pollkind::Cumulative;
        value.CriterionId = -1;
        for (size_t column = 0; column < Columns; ++column)
            value.Averages[column] = Average(column);
    }
};

// Criteria.

bool LstGraphEngine::HasResults()
{
    // A filled `Criteria` also means that the statistics have been read; they are not read again
    // until `Unload` empties it.
    if (!Criteria.empty())
        return true;
    if (!Doc.GetAllDisplays(Statistics))
        return false;
    Criteria = CriteriaOf(Statistics);
    // Another data set may hold results of a criterion that has been deleted since.
    const std::vector<tWPICKEMNAME_tag> names = Doc.GetCritNames();
    std::erase_if(Criteria,
                  [&](int id) { return std::ranges::none_of(names, [id](auto& name) { return name.Id == id; }); });
    return !Criteria.empty();
}

// Gives the id of a criterion with results, or -1. `Criteria` must not be empty. With criteria 3,
// 5 and 8 and 4 as the current one, `Current` falls back to 8, while a plain 4 gives -1.
// `LastPolled` matches no id, and its -1 is replaced in `SetCriteria`.
int LstGraphEngine::Resolved(int choice) const
{
    if (choice == criterionchoice::First)
        return Criteria.front();
    const int id = choice == criterionchoice::Current ? Doc.SeqInfo.CurrentCritId : choice;
    if (std::ranges::count(Criteria, id))
        return id;
    return choice == criterionchoice::Current ? Criteria.back() : -1;
}

// With -1 for `other` this is simply the first criterion; the answer is -1 when no second one
// exists.
int LstGraphEngine::FirstCriterionBut(int other) const
{
    const auto found = std::ranges::find_if(Criteria, [other](int id) { return id != other; });
    return found == Criteria.end() ? -1 : *found;
}

// Fills gaps in steps: the criterion asked for, then the last polled, then what is left. With
// criteria 3, 5 and 8, 5 polled last and 3 before it, asking for `LastPolled` twice gives 5 as
// primary and 3 to compare.
bool LstGraphEngine::SetCriteria(int compare, int primary)
{
    if (!HasResults())
        return false;
    // Ids of 0 and below are kept from `Resolved`, which would read 0 as the current criterion and
    // -2 as the first.
    auto polled = [&](int id) { return id > 0 ? Resolved(id) : -1; };
    const int last = polled(Doc.SeqInfo.LastPolledCritId);
    compare = Resolved(compare);
    primary = Resolved(primary);
    if (primary == -1)
        primary = last;
    if (compare == -1)
        compare = last != primary ? last : polled(Doc.SeqInfo.PreviousCritId);

    // Nothing is settled yet. Compare takes the first criterion, which leaves the second to
    // primary. A lone criterion goes to primary instead when only the primary list is shown.
    if (primary == -1 && compare == -1 && (Criteria.size() > 1 || Set.Shown != ShownLists::Primary))
        compare = Criteria.front();
    if (primary == -1)
        primary = FirstCriterionBut(compare);
    if (compare == -1)
        compare = FirstCriterionBut(primary);
    if (primary == -1)
        Set.Shown = ShownLists::Compare;

    // Can clear `Loaded` but not set it. The comparison needs the old ids, so it must stand before
    // the assignments.
    Loaded &= compare == Compare && primary == Primary;
    Compare = compare;
    Primary = primary;
    return true;
}

// The base class goes first: if it refuses, nothing here moves. Ids and records are swapped
// together so that each criterion keeps its own texts.
bool LstGraphEngine::SwapInCompare()
{
    if (!GraphEngine::SwapInCompare())
        return false;
    std::swap(Primary, Compare);
    std::swap(OfPrimary, OfCompare);
    return true;
}

// Loading.

bool LstGraphEngine::LoadData()
{
    if (Loaded)
        return true;
    // `Unload` leaves the two chosen ids in place, and they are resolved anew here.
    if (Criteria.empty() && !SetCriteria(Compare, Primary))
        return false;
    // The order comes first, since it gives the matrix its rows and the values their ordinals.
    if (!Doc.LoadListOrder(Order) || !ArrangeDisplays(Statistics, Order, Criteria, Results) || !LoadItemValues())
        return false;
    // Must be set before the sums are built: `BuildCumulative` calls `LoadData` while it is false,
    // and the two would call each other without end.
    Loaded = true;
    if (IsParticipantDisplay(Set.DisplayType))
        LoadParticipantValues();
    if (IsCumulativeDisplay(Set.DisplayType))
        BuildCumulative();
    return true;
}

void LstGraphEngine::Unload()
{
    GraphEngine::Unload();
    Loaded = false;
    Order.clear();
    Criteria.clear();
    Statistics.RemoveAll();
    Results = {};
}

bool LstGraphEngine::LoadItemValues()
{
    ChoiceRecordContainer records;
    Doc.LoadChoiceRecords(records);
    Weights.clear();
    // One weight for each criterion, in the same order. Without weighting each counts 1; with it,
    // a criterion that has no record gets 0 and drops out of the sums.
    for (int id : Criteria) {
        const ChoicePrompt* criterion = records.Find(id);
        Weights.push_back(!Doc.AllowCriteriaWeighting() ? 1 : criterion ? criterion->Weight : 0);
    }

    auto load = [&](GraphList list, int& id) {
        Values values = ValuesOf(id);
        if (const ChoicePrompt* criterion = records.Find(id))
            for (tWGRAPHVALUES_tag& value : values)
                value.Bands = BandsOf(*criterion);
        // An id of -1 tells the rest of the engine that this side has nothing to show.
        if (values.empty())
            id = -1;
        SetList(list, std::move(values));
    };
    load(GraphList::Primary, Primary);
    load(GraphList::Compare, Compare);
    // Just one side has values, so the view moves there.
    if ((Primary == -1) != (Compare == -1))
        Set.Shown = Primary == -1 ? ShownLists::Compare : ShownLists::Primary;
    return Primary != -1 || Compare != -1;
}

// What is stored of an item that has left the list has no letter to be shown under.
GraphEngine::Values LstGraphEngine::ValuesOf(int criterion)
{
    // The test for -1 keeps an unset criterion from matching a header that carries -1 itself.
    Values values = ::ValuesOf(Statistics, Set.Measure,
                               [=](const auto& header) { return criterion != -1 && header.CriterionId == criterion; });
    for (tWGRAPHVALUES_tag& value : values) {
        // The place is -1 for an item no longer in the list, so it is tested before `Order` is
        // indexed, and the value is dropped below.
        value.Ordinal = value.Order = int16_t(GetItemPosition(value.ItemId));
        value.SelectionMask = value.Ordinal < 0 ? 0 : Order[size_t(value.Ordinal)].Subsets;
    }
    std::erase_if(values, [](const tWGRAPHVALUES_tag& value) { return value.Ordinal < 0; });
    return values;
}

bool LstGraphEngine::LoadParticipants()
{
    return LoadParticipantsOf(Doc);
}

bool LstGraphEngine::LoadParticipantValues()
{
    const tWPARTICIPANT0x02_tag* participant = GetCurrentParticipant();
    // Each participant list starts as a copy of everybody's, which is then handed on to be filled
    // for this person. Without a participant both lists are emptied.
    auto load = [&](GraphList own, GraphList everybody, int criterion) {
        Values values = participant ? GetList(everybody) : Values();
        const bool answered = !values.empty() && Doc.Display.LoadParticipantValues(values, participant->Id, criterion);
        SetList(own, std::move(values));
        return answered;
    };
    const bool onCompare = load(GraphList::CompareParticipant, GraphList::Compare, Compare);
    // The call stands before `||` so that the primary list is loaded even when the compare list
    // had answers.
    return load(GraphList::PrimaryParticipant, GraphList::Primary, Primary) || onCompare;
}

bool LstGraphEngine::LoadSlice()
{
    return LoadSliceOf(Doc, text::GroupGone);
}

// Sums over criteria, and over items.

const tWGRAPHSTATS0x01_tag* LstGraphEngine::StatisticsOf(int place, int criterion) const
{
    // A criterion that is not found gives the size of `Criteria`, a column past the end, and so
    // null below.
    const int column = int(std::ranges::find(Criteria, criterion) - Criteria.begin());
    if (place < 0 || place >= Results.Rows() || column >= Results.Cols())
        return nullptr;
    const tWGRAPHSTATS0x01_tag& statistics = Results.At(place, column);
    return statistics.Kind > 0 ? &statistics : nullptr;
}

// The scores of paired comparisons are no ratings.
bool LstGraphEngine::AddRatings(Totals& totals, int place, size_t criterion) const
{
    const tWGRAPHSTATS0x01_tag* statistics = StatisticsOf(place, Criteria[criterion]);
    if (!statistics || statistics->Kind == pollkind::PairedComparison || Weights[criterion] <= 0)
        return false;
    totals.Keys = {std::min<int>(totals.Keys.Low, statistics->Lowest),
                   std::max<int>(totals.Keys.High, statistics->Highest)};
    for (size_t column = 0; column < Totals::Columns; ++column) {
        // Keys stop short of `Abstentions`, so abstaining does not pull an average down. With
        // weight 2, three ratings of 4 add 6 to the count and 24 to the sum; one rating of 1 at
        // weight 1 makes them 7 and 25, an average of about 3.57.
        for (int key = 0; key < tWGRAPHSTATS0x01_tag::Abstentions; ++key) {
            const double count = double(statistics->Counts[column][key]) * Weights[criterion];
            totals.Count[column] += count;
            totals.Sum[column] += count * key;
        }
    }
    return true;
}

bool LstGraphEngine::IsPlaceInSubset(size_t place) const
{
    // Subset 0 takes in the whole list.
    return Set.Subset == 0 || (Order[place].Subsets & getSubsetMask(Set.Subset));
}

bool LstGraphEngine::BuildCumulative()
{
    ResetDisplay();
    // For a cumulative display `LoadData` has built the sums on its way, as `CumulativeBuilt`
    // tells; for another one this runs again, now with the data loaded.
    if (!Loaded)
        return LoadData() && (CumulativeBuilt || BuildCumulative());

    Totals all;
    Values values;
    for (size_t place = 0; place < Order.size(); ++place) {
        Totals item;
        bool rated = false;
        // The same ratings go into the item's totals and into the grand ones. An item outside the
        // subset fails the loop condition at once, stays unrated and gets no value.
        for (size_t criterion = 0; criterion < Criteria.size() && IsPlaceInSubset(place); ++criterion)
            rated |= AddRatings(item, int(place), criterion) && AddRatings(all, int(place), criterion);
        if (!rated)
            continue;
        tWGRAPHVALUES_tag& value = values.emplace_back();
        value.Ordinal = value.Order = int16_t(place);
        value.ItemId = Order[place].Id;
        value.Run = 1;
        value.SelectionMask = Order[place].Subsets;
        item.PutInto(value);
    }
    // All items share one range of keys, known only after the last of them; a range of 1 to 5
    // gives each a `KeyCount` of 5.
    CumulativeKeys = KeysOfSum(all.Keys);
    for (tWGRAPHVALUES_tag& value : values)
        value.KeyCount = int16_t(CumulativeKeys.High - CumulativeKeys.Low + 1);
    SetList(GraphList::Cumulative, std::move(values));
    all.PutInto(Grand);
    CumulativeBuilt = true;
    return true;
}

float LstGraphEngine::GetCriterionAverage(int column) const
{
    const size_t criterion = size_t(std::ranges::find(Criteria, GetCurrentCriterion()) - Criteria.begin());
    if (!Loaded || criterion == Criteria.size() || column < 0 || size_t(column) >= Totals::Columns)
        return NoFigure;
    // Within one criterion its weight plays no part.
    double count = 0, sum = 0;
    for (size_t place = 0; place < Order.size(); ++place) {
        const tWGRAPHSTATS0x01_tag* statistics = StatisticsOf(int(place), Criteria[criterion]);
        if (statistics && statistics->Kind != pollkind::PairedComparison && IsPlaceInSubset(place)) {
            // Sums and responses are added up, not averages, so items with more votes count for
            // more: three votes averaging 4 and a single 1 give 13 / 4 = 3.25.
            count += statistics->Responses[column];
            sum += statistics->Sum[column];
        }
    }
    return count > 0 ? float(sum / count) : NoFigure;
}

// Items.

int LstGraphEngine::GetCurrentItemId() const
{
    const tWGRAPHVALUES_tag* value = GetCurrentValue();
    return value ? value->ItemId : -1;
}

int LstGraphEngine::GetItemPosition(int itemId) const
{
    const auto found =
        std::ranges::find_if(Order, [itemId](const tWSTEMPREFIX_tag& item) { return item.Id == itemId; });
    return found == Order.end() ? -1 : int(found - Order.begin());
}

bool LstGraphEngine::SelectItem(int place, bool align)
{
    // A place that has no letter is refused before the base class sees it.
    return getLetterPrefix(place) != ' ' && GraphEngine::SelectItem(place, align);
}

bool LstGraphEngine::FindItemInList(GraphList list, int itemId) const
{
    return std::ranges::count(GetList(list), itemId, &tWGRAPHVALUES_tag::ItemId) > 0;
}

bool LstGraphEngine::FindItemInBoth(int itemId, bool& inCompare, bool& inPrimary) const
{
    inCompare = FindItemInList(GraphList::Compare, itemId);
    inPrimary = FindItemInList(GraphList::Primary, itemId);
    // Both flags are set, whatever the answer.
    return inCompare && inPrimary;
}

bool LstGraphEngine::MarkItemsToAnchor(std::span<tWSTEM0x01_tag> items) const
{
    const Values& ranked = GetCurrentList();
    const auto anchor = std::ranges::find(ranked, GetAnchorItem(), &tWGRAPHVALUES_tag::Ordinal);
    // Without an anchor in the list, with both lists shown or for a participant, the items keep
    // their `Active` as it was.
    if (anchor == ranked.end() || ShowsBoth() || IsParticipantDisplay(Set.DisplayType))
        return false;
    // The anchor itself is included, hence `anchor + 1`: in the ranking C, A, D, B with the anchor
    // on D, B becomes inactive. Items outside the subset become inactive even above the anchor.
    for (tWSTEM0x01_tag& item : items)
        item.Active = std::any_of(ranked.begin(), anchor + 1, [&](const tWGRAPHVALUES_tag& value) {
            return value.ItemId == item.Id && IsItemInSubset(value);
        });
    return true;
}

// Records.

bool LstGraphEngine::LoadItem()
{
    const int id = GetCurrentItemId();
    if (id == -1 || !Doc.LoadStemRecord(id, Item)) {
        Item = {};
        return false;
    }
    subVar(Item);
    return true;
}

bool LstGraphEngine::LoadCriterion(int id, CriterionRecords& records)
{
    if (id == -1 || !Doc.LoadCritRecord(id, records.Choice, records.Prompt)) {
        records = {};
        return false;
    }
    FillPlaceholders(records.Choice, records.Prompt);
    return true;
}

bool LstGraphEngine::LoadCurrentRecords()
{
    // `LoadData` must come first, since it may change the criteria and the list shown, on which
    // the choice of records depends. An unreadable item ends the chain before the criterion is
    // read.
    return LoadData() && LoadItem() &&
           LoadCriterion(GetCurrentCriterion(), Set.Shown == ShownLists::Compare ? OfCompare : OfPrimary);
}

bool LstGraphEngine::LoadBothRecords()
{
    if (!LoadData())
        return false;
    // All three reads run before their answers are combined, so one failure does not keep the
    // others from loading.
    const bool item = LoadItem(), compare = LoadCriterion(Compare, OfCompare);
    return LoadCriterion(Primary, OfPrimary) && compare && item;
}

// Enablers ask whenever the program is idle, so it reads no file.
int LstGraphEngine::GetCurrentMethod()
{
    const Values& values = GetList(Set.Shown == ShownLists::Compare ? GraphList::Compare : GraphList::Primary);
    return LoadData() && !values.empty() ? values.front().Kind : -1;
}

// State.

void LstGraphEngine::SaveState(GraphEngineState& state) const
{
    GraphEngine::SaveState(state);
    state.CompareCriterion = Compare;
    state.PrimaryCriterion = Primary;
}

bool LstGraphEngine::RestoreState(const GraphEngineState& state)
{
    // A stored criterion that has no results now gives way to another one. When no criterion has
    // results, the state is not restored.
    if (!SetCriteria(state.CompareCriterion, state.PrimaryCriterion))
        return false;
    Loaded = false; // for another measure, perhaps
    return GraphEngine::RestoreState(state);
}

bool LstGraphEngine::WantsTextList() const
{
    const int type = Set.DisplayType;
    return !ShowsBoth() && Set.DisplayMode == valuemode::TextList &&
           (type == displaytype::Averages || type == displaytype::Spread || type == displaytype::Cumulative);
}
