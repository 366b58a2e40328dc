/*
 * Keeps the items of one list or question set in a file: a set header, then records that are found
 * by id. The functions that take a path go through a StemFile of their own, so no state is kept
 * between calls. Saves pass along a header from NewSet for a file that has yet to be begun, and an
 * id of -1 marks an item as new. The Order of an item is its place in the list and has nothing to
 * do with where its record lies, so lists are sorted after reading.
 */
#include "info/datafiles/tools/stems.h"

#include "info/datafiles/base/pick_names.h"

namespace {

void CloseTexts(tWSTEM0x01_tag& stem)
{
    stem.Name.Close();
    stem.Text.Close();
}

// The defaults must come first: they reset the whole header, the name included.
tWSTEMSET0x01_tag NewSet(std::string_view name)
{
    tWSTEMSET0x01_tag set;
    defaultStemSet0x01(set);
    set.Name = name;
    return set;
}

// Gives stored items what `take(stored, given)` takes over from the given ones with the same id.
template <typename Take>
int UpdateStems(std::string_view path, std::span<const tWSTEM0x01_tag> stems, Take take)
{
    // The result tells AlterRecords whether this record was changed. A given item whose id the
    // file does not hold is passed over, not added.
    return StemFile().AlterRecords(path, [&](tWSTEM0x01_tag& stored) {
        const tWSTEM0x01_tag* given = FindById(stems, stored.Id);
        if (given)
            take(stored, *given);
        return given != nullptr;
    });
}

} // namespace

StemFile::StemFile() : RecordFile({.Check = "5.00-STEMS", .Mend = CloseTexts}) {}

void defaultStem0x01(tWSTEM0x01_tag& stem, int id)
{
    // Resets every field, the texts too, so it has to stay ahead of the values below.
    stem = {};
    stem.Version = 1;
    stem.Id = static_cast<int16_t>(id);
    stem.Unused30 = 1;
    stem.Active = 1;
    // Places count from 0, so -1 is no place in the list.
    stem.Order = -1;
    stem.Unused38 = -1;
}

void defaultStemSet0x01(tWSTEMSET0x01_tag& set)
{
    set = {};
    set.Version = 1;
    set.RecordVersion = 1;
}

int defaultStemFile(std::string_view path, std::string_view setName)
{
    return StemFile().CreateMissing(path, NewSet(setName));
}

int saveStemSet(std::string_view path, const tWSTEMSET0x01_tag& set)
{
    return StemFile().SaveHeader(path, set);
}

int loadTotalItems(std::string_view path)
{
    return StemFile().CountRecords(path);
}

int loadStemRecord(std::string_view path, tWSTEM0x01_tag& stem, int& count, int selector)
{
    count = 0;
    // An id below -1 asks for a blank item: it comes back with the defaults and id -1, ready to be
    // saved as a new one. The file is not opened for this, and `count` stays 0.
    if (stem.Id < -1) {
        defaultStem0x01(stem, -1);
        return filecode::Done;
    }
    StemFile file;
    if (const int code = file.Open(path); code != filecode::Done)
        return code;
    count = file.Count();
    return file.SelectRecord(stem, selector);
}

int saveStemRecord(std::string_view path, std::string_view setName, tWSTEM0x01_tag& stem, Change change,
                   KeepPlace keepPlace)
{
    return StemFile().SaveRecord(path, NewSet(setName), stem, change, keepPlace);
}

// A save gathers replacements and additions into one list of edits and stores them together.
// `which` limits what is added or deleted, but a replacement goes by id alone: an inactive item
// overwrites its stored record even with Which::Active.
int saveStemArray(std::string_view path, std::string_view setName, std::span<tWSTEM0x01_tag> stems, Which which,
                  Change change, KeepPlace keepPlace)
{
    const auto isMeant = [which](const tWSTEM0x01_tag& stem) { return which == Which::All || stem.Active != 0; };
    // A single id below -1 refuses the whole call before the file is opened.
    const bool refused = std::ranges::any_of(stems, [](const tWSTEM0x01_tag& stem) { return stem.Id < -1; });
    if (refused || (change == Change::Save && std::ranges::none_of(stems, isMeant)))
        return filecode::Nothing;

    StemFile file;
    if (const int code = file.OpenOrBegin(path, NewSet(setName)); code != filecode::Done)
        return code;
    // Retain keeps the records for which this holds, so an item that `which` leaves out does not
    // delete its record.
    if (change == Change::Delete)
        return file.Finish(file.Retain([&](const tWSTEM0x01_tag& stored, const char*) {
            return std::ranges::none_of(
                stems, [&](const tWSTEM0x01_tag& stem) { return stem.Id == stored.Id && isMeant(stem); });
        }));

    std::vector<tWSTEM0x01_tag> saved(stems.begin(), stems.end()); // the caller's get their ids once they are stored
    std::vector<StemFile::Edit> edits;
    const int updated = file.CollectEdits(edits, [&](tWSTEM0x01_tag& stored) {
        const auto given =
            std::ranges::find_if(saved, [&](const tWSTEM0x01_tag& stem) { return stem.Id == stored.Id; });
        if (given == saved.end())
            return false;
        // The stored place goes into the copy, and from there back to the caller after a
        // successful save.
        if (keepPlace == KeepPlace::Yes)
            given->Order = stored.Order;
        stored = *given;
        return true;
    });
    // A negative number is a failure code, not a count.
    if (updated < 0)
        return updated;
    int highest = file.HighestId(), end = file.Count();
    for (tWSTEM0x01_tag& stem : saved) {
        // A file just begun had nothing to replace, so there items with an id are added too and go
        // through TakeNextId like the new ones. In an existing file an item whose id was not found
        // is left out.
        if (!isMeant(stem) || (stem.Id != -1 && !file.IsNew()))
            continue;
        // With 5 records and 7 as the highest id, two new items are handed 7 and 8 as the highest
        // so far and go to places 5 and 6. A refusal ends the call before any edit is stored.
        if (!StemFile::TakeNextId(stem, highest++))
            return filecode::CannotWrite;
        edits.push_back({end++, stem});
    }
    const int code = file.Finish(file.Store(edits));
    if (code == filecode::Done)
        std::ranges::copy(saved, stems.begin());
    return code;
}

int loadStemFile(std::string_view path, std::vector<tWSTEM0x01_tag>& stems)
{
    const int code = StemFile().LoadAll(path, stems);
    // Sorting comes before syncStems, which numbers the items as they stand. Both run even after a
    // failed load, whose code is still returned.
    qsortStems(stems);
    syncStems(stems);
    return code;
}

int getAllStems(std::string_view path, StemRecordContainer& stems)
{
    // Loaded apart first, so a failure leaves the container as it was.
    RecordArray<tWSTEM0x01_tag> all;
    if (const int code = StemFile().LoadAll(path, all); code != filecode::Done)
        return code;
    stems.Add(std::move(all));
    stems.Sort();
    return filecode::Done;
}

int loadListOrder(std::string_view path, std::vector<tWSTEMPREFIX_tag>& stems)
{
    const int code = StemFile().ListRecords(path, stems, [](const tWSTEM0x01_tag& stem) {
        return tWSTEMPREFIX_tag{stem.Order, stem.Id, stem.Active, stem.Subsets};
    });
    qsortStemPrefixNames(stems);
    return code == filecode::Done && stems.empty() ? filecode::Nothing : code;
}

int getListSeries(std::string_view path, std::vector<int>& ids)
{
    ids.clear();
    std::vector<tWSTEMPREFIX_tag> stems;
    if (const int code = loadListOrder(path, stems); code != filecode::Done)
        return code;
    // Active must be exactly 1 here, while saveStemArray accepts any value but 0.
    for (const tWSTEMPREFIX_tag& stem : stems)
        if (stem.Active == 1)
            ids.push_back(stem.Id);
    return ids.empty() ? filecode::Nothing : filecode::Done;
}

int saveStemPlaces(std::string_view path, std::span<const tWSTEM0x01_tag> stems)
{
    return UpdateStems(path, stems, [](tWSTEM0x01_tag& stored, const tWSTEM0x01_tag& given) {
        stored.Order = given.Order;
        stored.Active = given.Active;
    });
}

int saveStemCategories(std::string_view path, std::span<const tWSTEM0x01_tag> stems)
{
    return UpdateStems(path, stems,
                       [](tWSTEM0x01_tag& stored, const tWSTEM0x01_tag& given) { stored.Subsets = given.Subsets; });
}

int getCategories(std::string_view path, std::span<const int> ids, std::span<uint32_t> subsets)
{
    bool found = false;
    const int code = StemFile().VisitRecords(path, [&](const tWSTEM0x01_tag& stem) {
        // The shorter span sets the limit. The search goes on after a match, so an id that stands
        // twice in `ids` fills both places.
        for (size_t i = 0; i < std::min(ids.size(), subsets.size()); ++i)
            if (ids[i] == stem.Id) {
                subsets[i] = stem.Subsets;
                found = true;
            }
    });
    return code == filecode::Done && !found ? filecode::Nothing : code;
}
