/*
 * Reads and writes the file of graph statistics, where a record is found by item, run and
 * criterion. No state is kept between calls: a function that works on the file opens it anew from
 * the path. Readers that gather several records go through TakeWanted, with a predicate that picks
 * the records and a callback that stores them. The two matrix loaders walk the file themselves,
 * because the matrix must be sized after opening and before the first record is stored. AddDisplay
 * and storeDisplays serve callers that keep all records in memory and write them in one go.
 */
#include "info/datafiles/results/display_data.h"

#include <cstring>

namespace {

using RecordHeader = tWQMDDISPLAYRECORDHEADER0x01_tag;

// The ids are captured by value because the predicate is used after this function has returned.
auto IsOf(int itemId, int run, int criterionId)
{
    return [=](const RecordHeader& header) {
        return header.ItemId == itemId && header.Run == run && header.CriterionId == criterionId;
    };
}

auto IsOfCriterion(int criterionId)
{
    return [=](const RecordHeader& header) { return header.CriterionId == criterionId; };
}

auto IsOfItem(int itemId)
{
    return [=](const RecordHeader& header) { return header.ItemId == itemId; };
}

const auto IsAny = [](const RecordHeader&) { return true; };

// Calls `take(index, header, row)` for the records that `wanted(header)` accepts. Answers whether there was any.
template <typename Wanted, typename Take>
int TakeWanted(std::string_view path, Wanted wanted, Take take)
{
    // An error from opening or reading goes back unchanged. Only a complete read in which no
    // record was wanted turns Done into Nothing.
    DisplayDataFile file;
    if (const int code = file.Open(path); code != filecode::Done)
        return code;
    bool any = false;
    const int code = file.ForEach([&](int index, const RecordHeader& header, const auto& row) {
        if (!wanted(header))
            return;
        any = true;
        take(index, header, row);
    });
    return code == filecode::Done && !any ? filecode::Nothing : code;
}

// FilePosition is the place in the file and Order the place among the values taken. If records 1
// and 4 match, they get FilePosition 1 and 4 but Order 0 and 1. The values are cleared before the
// file is opened, so a failure to open leaves them empty.
template <typename Wanted>
int LoadValues(std::string_view path, std::vector<tWGRAPHVALUES_tag>& values, SpreadMeasure measure, Wanted wanted)
{
    values.clear();
    return TakeWanted(path, wanted, [&](int index, const RecordHeader& header, const auto& row) {
        tWGRAPHVALUES_tag value = GraphStatToValue(header, row[0], measure);
        value.FilePosition = static_cast<int16_t>(index);
        value.Order = static_cast<int16_t>(values.size());
        values.push_back(value);
    });
}

} // namespace

tWQMDDISPLAYRECORDHEADER0x01_tag& initDisplayHeader(tWQMDDISPLAYRECORDHEADER0x01_tag& display,
                                                    const tWQMDDATARECORDHEADER0x01_tag& votes)
{
    // The assignment below copies the whole shared base part of the vote header, Version included.
    // The display record has a version of its own, so it is put aside and restored. Fields outside
    // the base part keep their values.
    const int16_t version = display.Version;
    static_cast<PollRecordHeader&>(display) = votes;
    display.Version = version;
    return display;
}

int saveDisplayData(std::string_view path, const tWQMDDISPLAYFILEHEADER0x01_tag& fileHeader,
                    const tWQMDDISPLAYRECORDHEADER0x01_tag& header, const tWGRAPHSTATS0x01_tag& stats, int& position,
                    SaveAs as)
{
    // Set before opening, so that a failure to open also leaves -1.
    position = -1;
    DisplayDataFile file;
    if (const int code = file.OpenToWrite(path, fileHeader, 1); code != filecode::Done)
        return code;
    // The header passed on is the one the file holds after opening, not the caller's, which
    // matters when the file already existed.
    return file.SaveRow(file.GetHeader(), header, std::span(&stats, 1), as,
                        IsOf(header.ItemId, header.Run, header.CriterionId), position);
}

int loadDisplayData(std::string_view path, tWQMDDISPLAYFILEHEADER0x01_tag& fileHeader,
                    tWQMDDISPLAYRECORDHEADER0x01_tag& header, tWGRAPHSTATS0x01_tag& stats, int selector)
{
    DisplayDataFile file;
    if (const int code = file.Open(path); code != filecode::Done)
        return code;
    // The header is both input and output: its ItemId, Run and CriterionId must be filled in by
    // the caller, and they are used to select before ReadRow gets the same header to fill.
    const int index = file.Select(selector, IsOf(header.ItemId, header.Run, header.CriterionId));
    const int code = file.ReadRow(index, header, std::span(&stats, 1));
    // The caller's file header changes only when the record was read.
    if (code == filecode::Done)
        fileHeader = file.GetHeader();
    return code;
}

int loadDisplayData(std::string_view path, int itemId, int run, int criterionId, tWGRAPHSTATS0x01_tag& stats,
                    int selector)
{
    // Builds a header with just the three keys for the overload above. Both headers are dropped
    // afterwards, so this suits callers that want the statistics alone.
    tWQMDDISPLAYFILEHEADER0x01_tag fileHeader;
    tWQMDDISPLAYRECORDHEADER0x01_tag header;
    header.ItemId = static_cast<int16_t>(itemId);
    header.Run = static_cast<int16_t>(run);
    header.CriterionId = static_cast<int16_t>(criterionId);
    return loadDisplayData(path, fileHeader, header, stats, selector);
}

// Adds to the container without clearing it first. Ordinal, FilePosition and Order all start as
// the place in the file, whatever the container held before.
int getAllDisplays(std::string_view path, GraphRecordContainer& records)
{
    return TakeWanted(path, IsAny, [&](int index, const RecordHeader& header, const auto& row) {
        records.Add({.Header = header, .Statistics = row[0], .Ordinal = index, .FilePosition = index, .Order = index});
    });
}

// Numbers the new record by the container's size, which continues the numbering of getAllDisplays
// when the container was filled from a file.
void AddDisplay(GraphRecordContainer& records, const tWQMDDATARECORDHEADER0x01_tag& votes,
                const tWGRAPHSTATS0x01_tag& statistics)
{
    const int index = records.size();
    GraphRecord record = {.Statistics = statistics, .Ordinal = index, .FilePosition = index, .Order = index};
    // The defaults must come first, because initDisplayHeader keeps the Version it finds. Kind is
    // set last, so that the kind of the statistics replaces the one copied from the votes.
    defaultDspRecordHeader0x01(record.Header);
    initDisplayHeader(record.Header, votes).Kind = statistics.Kind;
    records.Add(record);
}

int storeDisplays(std::string_view path, int groupId, const GraphRecordContainer& records)
{
    // Compares contents byte for byte. The operator== of GraphRecord would not do here, as it
    // looks at keys only and would miss changed statistics.
    const auto isSame = [](const GraphRecord& a, const GraphRecord& b) {
        return std::memcmp(&a.Header, &b.Header, sizeof a.Header) == 0 &&
               std::memcmp(&a.Statistics, &b.Statistics, sizeof a.Statistics) == 0;
    };
    tWQMDDISPLAYFILEHEADER0x01_tag fileHeader;
    defaultDisplaySet0x01(fileHeader, groupId);
    GraphRecordContainer stored;
    int16_t storedGroup = -1;
    const bool exists = _fileExists(path, false);
    // An existing file is left alone if its group and its records, in the same sequence, match.
    // Comparing with >= lets Nothing through, so a file without records can equal an empty
    // container. Where there is no file, an empty container needs none. Anything else, an
    // unreadable file included, leads to Create.
    if (exists ? getDspGroupId(path, storedGroup) == filecode::Done && storedGroup == fileHeader.GroupId &&
                     getAllDisplays(path, stored) >= filecode::Nothing && std::ranges::equal(stored, records, isSame)
               : records.empty())
        return filecode::Done;

    // Create takes headers and rows apart, the rows as raw bytes. Entry i of both arrays must
    // therefore come from the same record, which the single loop ensures.
    std::vector<RecordHeader> headers;
    std::vector<tWGRAPHSTATS0x01_tag> statistics;
    for (const GraphRecord& record : records) {
        headers.push_back(record.Header);
        statistics.push_back(record.Statistics);
    }
    return DisplayDataFile().Create(path, fileHeader, headers, reinterpret_cast<const char*>(statistics.data()));
}

int loadDisplayHeader(std::string_view path, tWQMDDISPLAYFILEHEADER0x01_tag& fileHeader)
{
    DisplayDataFile file;
    // Only CannotRead counts as failure here; after any other code the header is handed out.
    if (file.OpenExisting(path) == filecode::CannotRead)
        return filecode::CannotRead;
    fileHeader = file.GetHeader();
    return filecode::Done;
}

int saveDisplayHeader(std::string_view path, const tWQMDDISPLAYFILEHEADER0x01_tag& fileHeader)
{
    return DisplayDataFile().SaveHeader(path, fileHeader);
}

int getDspGroupId(std::string_view path, int16_t& groupId)
{
    DisplayDataFile file;
    // Opening would make an empty file where there is none.
    const int code = _fileExists(path, false) ? file.OpenHeader(path) : filecode::CannotRead;
    // A failure always gives -1, so a group left over from an earlier call cannot be mistaken for
    // the file's.
    groupId = code == filecode::Done ? file.GetHeader().GroupId : int16_t(-1);
    return code;
}

int getDspCount(std::string_view path)
{
    return CountRecords<DisplayDataFile>(path);
}

int getDspCritCount(std::string_view path, int criterionId)
{
    return CountRecords<DisplayDataFile>(path, IsOfCriterion(criterionId));
}

int getDspQstCount(std::string_view path, int itemId, int criterionId, int run)
{
    // IsOf takes the run before the criterion, unlike this function's parameters. All are plain
    // ints, so the compiler would not notice a swap.
    return CountRecords<DisplayDataFile>(path, IsOf(itemId, run, criterionId));
}

int getDspCritArray(std::string_view path, std::vector<int>& criteria)
{
    criteria.clear();
    return TakeWanted(path, IsAny, [&](int, const RecordHeader& header, const auto&) {
        const int criterion = header.CriterionId;
        // Records of criteria 3, 1, 3 give 3, 1. The linear search keeps the sequence of first
        // appearance, which a sorted set would lose.
        if (std::ranges::find(criteria, criterion) == criteria.end())
            criteria.push_back(criterion);
    });
}

int getDspSeries(std::string_view path, int criterionId, std::vector<int>& positions)
{
    std::vector<int> itemIds;
    return getDspStemSeries(path, criterionId, positions, itemIds);
}

// The two lists run in parallel: itemIds[i] is the item of the record at positions[i]. Both are
// emptied first, also when the file cannot be opened.
int getDspStemSeries(std::string_view path, int criterionId, std::vector<int>& positions, std::vector<int>& itemIds)
{
    positions.clear();
    itemIds.clear();
    return TakeWanted(path, IsOfCriterion(criterionId), [&](int index, const RecordHeader& header, const auto&) {
        positions.push_back(index);
        itemIds.push_back(header.ItemId);
    });
}

int loadDisplayAvgs(std::string_view path, std::vector<tWGRAPHVALUES_tag>& values, SpreadMeasure measure)
{
    return LoadValues(path, values, measure, IsAny);
}

int loadDspAvgs(std::string_view path, int criterionId, std::vector<tWGRAPHVALUES_tag>& values, SpreadMeasure measure)
{
    return LoadValues(path, values, measure, IsOfCriterion(criterionId));
}

int loadDspCritAvgsForItem(std::string_view path, int itemId, std::vector<tWGRAPHVALUES_tag>& values,
                           SpreadMeasure measure)
{
    return LoadValues(path, values, measure, IsOfItem(itemId));
}

int eraseDspData(std::string_view path, int criterionId)
{
    return DisplayDataFile().Erase(path, IsOfCriterion(criterionId));
}

int eraseQstDspData(std::string_view path, int itemId)
{
    return DisplayDataFile().Erase(path, IsOfItem(itemId));
}

int loadDisplayMatrix(std::string_view path, DisplayMatrix& matrix)
{
    DisplayDataFile file;
    if (const int code = file.Open(path); code != filecode::Done)
        return code;
    // The column is the record's place in the file, so there must be one for each record before
    // reading starts. A result of 0 or less goes back to the caller as it is.
    if (const int cells = matrix.CreateMatrix(1, file.Count()); cells <= 0)
        return cells;
    return file.ForEach([&](int index, const RecordHeader& header, const auto& row) {
        matrix.GetColHeaders()[index] = header;
        matrix.At(0, index) = row[0];
    });
}

// The position of an id in the spans decides its cell: with items 7, 9 and criteria 2, 5, the
// record of item 9 and criterion 5 goes to row 1, column 1. Records of other items or criteria are
// skipped. If several runs match the same cell, the last in the file stays.
int loadDisplayMatrix(std::string_view path, DisplayMatrix& matrix, std::span<const tWSTEMPREFIX_tag> items,
                      std::span<const int> criteria)
{
    DisplayDataFile file;
    if (const int code = file.Open(path); code != filecode::Done)
        return code;
    const int cells = matrix.CreateMatrix(static_cast<int>(items.size()), static_cast<int>(criteria.size()));
    if (cells <= 0)
        return cells;
    bool any = false;
    const int code = file.ForEach([&](int, const RecordHeader& header, const auto& row) {
        const int itemId = header.ItemId;
        const int criterionId = header.CriterionId;
        const auto item = std::ranges::find_if(items, [=](const auto& prefix) { return prefix.Id == itemId; });
        const auto criterion = std::ranges::find(criteria, criterionId);
        if (item == items.end() || criterion == criteria.end())
            return;
        const int col = static_cast<int>(criterion - criteria.begin());
        // All rows share one column header, which is overwritten by each matching record. Its
        // ItemId is set to -1 because the column stands for no single item.
        matrix.GetColHeaders()[col] = header;
        matrix.GetColHeaders()[col].ItemId = -1;
        matrix.At(static_cast<int>(item - items.begin()), col) = row[0];
        any = true;
    });
    // Nothing means that no record matched; the matrix has been given its new size all the same.
    return code == filecode::Done && !any ? filecode::Nothing : code;
}

// A negative row means the first one, while a row past the end gives an empty list. With 2 rows,
// -1 reads row 0 and 2 reads nothing. The values are made with the Diversity measure whichever key
// sorts them.
std::vector<tWGRAPHVALUES_tag> sortDisplayArray(const DisplayMatrix& matrix, int group, SortOrder order, SortKey key,
                                                int row)
{
    std::vector<tWGRAPHVALUES_tag> values;
    for (int col = 0; col < matrix.Cols() && row < matrix.Rows(); ++col)
        values.push_back(
            GraphStatToValue(matrix.GetColHeaders()[col], matrix.At(std::max(row, 0), col), SpreadMeasure::Diversity));
    (key == SortKey::Diversity ? qsortDisplayByDiv : qsortDisplayByAvg)(values, order, group);
    return values;
}
