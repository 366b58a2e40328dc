// What reports ask of a list.

#include "app/list/data/lst_behaviors.h"
#include "app/list/data/lst_document.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/reports/building/builder.h"
#include "info/reports/text_records.h"

#include <set>

namespace {

// Starts from -1, so that is the answer should GetRecId leave the id unset.
int IdOf(const RotationDesc& rotation)
{
    int id = -1;
    rotation.GetRecId(id);
    return id;
}

} // namespace

bool ListSetDocument::GetBehaviorListing(std::vector<std::string>& lines)
{
    ListLstBehaviors(lines, Behaviors, LookFeel, GetCritNames());
    return true;
}

// What reports go through.

bool ListSetDocument::FillListItemRotations(Rotations& rotations, bool onlyWithData)
{
    rotations.clear();
    std::vector<tWSTEMPREFIX_tag> order;
    if (!LoadListOrder(order))
        return false;
    // Votes come as pairs of item and criterion, so an item rated on three criteria turns up three
    // times; the set keeps its id once. The result still follows the list's order, not that of the
    // ids.
    std::set<int> rated;
    if (onlyWithData)
        for (auto [item, criterion] : Votes.RatedItems())
            rated.insert(item);
    for (const tWSTEMPREFIX_tag& item : order)
        if (!onlyWithData || rated.contains(int(item.Id)))
            rotations.emplace_back().SetStem(item);
    return true;
}

// No value at all means that nothing is to be filtered, unlike an empty set of polled criteria,
// which says that none has votes.
bool ListSetDocument::FillCritRotations(Rotations& rotations, bool onlyWithData)
{
    return FillNameRotations(rotations, GetCritNames(),
                             onlyWithData ? std::optional(Votes.PolledCriteria()) : std::nullopt);
}

// Looks items up by id and follows the order of the wanted rotations. An id without an item is
// skipped, so there may be fewer texts than rotations.
bool ListSetDocument::FillStemTexts(const Rotations& wanted, TextRecordContainer& texts)
{
    texts.RemoveAll();
    StemRecordContainer items;
    if (!LoadStemRecords(items))
        return false;
    for (const RotationDesc& rotation : wanted)
        if (const tWSTEM0x01_tag* item = items.Find(IdOf(rotation)))
            texts.Add({labels::Plain(item->Text), uint32_t(item->Id)});
    return true;
}

bool ListSetDocument::SortRotationsByAverage(Rotations& rotations, int id, bool byItem)
{
    if (!CheckSetManager())
        return false;
    // With byItem the id names an item and the rotations are criteria; otherwise it names a
    // criterion and they are items.
    std::vector<tWGRAPHVALUES_tag> values;
    if (byItem)
        Display.LoadDspCritAvgsForItem(id, values, GetSpreadMeasure());
    else
        Display.LoadDspAvgs(id, values, GetSpreadMeasure());

    // Unsorted, and among equals, they keep the order in which they came.
    for (tWGRAPHVALUES_tag& value : values)
        value.Order =
            int16_t(std::ranges::find(rotations, byItem ? value.CriterionId : value.ItemId, IdOf) - rotations.begin());
    // Order is now an index into the rotations. For ids 5, 9, 7 a value of 9 gets 1, and one that
    // isn't among them gets 3, the size, which would reach past the end below. Rotations without a
    // value drop out of the result.
    std::erase_if(values, [&](const tWGRAPHVALUES_tag& value) { return value.Order == std::ssize(rotations); });
    qsortDisplayByAvg(values, SortOrder(GetSortOrder()), 0);

    // Built apart, because the indices refer to the rotations as they came in.
    Rotations sorted;
    for (const tWGRAPHVALUES_tag& value : values)
        sorted.push_back(rotations[size_t(value.Order)]);
    rotations = std::move(sorted);
    return true;
}

// Records.

bool ListSetDocument::GetCritRecord(int id, tWCHOICE0x04_tag& criterion, tWPROMPT0x01_tag& prompt)
{
    return LoadCritRecord(id, criterion, prompt);
}

// Reads the file itself, not the cached items.
bool ListSetDocument::LoadStemRecords(StemRecordContainer& items)
{
    items.RemoveAll();
    return CheckSetManager() && getAllStems(GetStemPath(), items) == filecode::Done;
}

bool ListSetDocument::GetItemList(Items& items)
{
    items = GetStems();
    return !items.empty();
}

bool ListSetDocument::GetItemTitle(tWDSPTITLE_tag& title)
{
    title.Text = Behaviors.ListTitle;
    return true;
}

bool ListSetDocument::LoadVoteRecord(int itemId, int criterionId, int kind, std::vector<int16_t>& votes)
{
    return CheckSetManager() && Votes.LoadVoteRecord(itemId, criterionId, kind, votes);
}

// Leaves the caller's statistics untouched when no record matches.
bool ListSetDocument::LoadStats(int itemId, int criterionId, int run, tWGRAPHSTATS0x01_tag& stats)
{
    GraphRecordContainer records;
    GetAllDisplays(records);
    const GraphRecord* found = records.Find(int16_t(itemId), int16_t(criterionId), int16_t(run), -1);
    if (found)
        stats = found->Statistics;
    return found != nullptr;
}

bool ListSetDocument::BuildGraphRecords(GraphRecordContainer& records)
{
    return CheckSetManager() && Display.BuildGraphRecords(records);
}
