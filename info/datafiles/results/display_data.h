#pragma once
// The graph statistics of one data set: a record for every polled item. Results: see filecode.

#include "info/datafiles/results/graph_records.h"
#include "info/datafiles/votes/result_file.h"

// The statistics are a row of one value.
inline int StatisticsInRow(const tWQMDDISPLAYFILEHEADER0x01_tag&)
{
    return 1;
}

struct DisplayDataFile : ResultFile<tWQMDDISPLAYFILEHEADER0x01_tag, tWQMDDISPLAYRECORDHEADER0x01_tag,
                                    tWGRAPHSTATS0x01_tag, StatisticsInRow>
{
    DisplayDataFile() : ResultFile("5.00-DISPLAYDATA") {}
};

// Makes the header of an item's statistics from that of its votes.
tWQMDDISPLAYRECORDHEADER0x01_tag& initDisplayHeader(tWQMDDISPLAYRECORDHEADER0x01_tag& display,
                                                    const tWQMDDATARECORDHEADER0x01_tag& votes);

// A replacement is the record of the same item, run and criterion. `position` gets its place in the file, -1 for an
// addition behind others. An existing file keeps its header.
int saveDisplayData(std::string_view path, const tWQMDDISPLAYFILEHEADER0x01_tag& fileHeader,
                    const tWQMDDISPLAYRECORDHEADER0x01_tag& header, const tWGRAPHSTATS0x01_tag& stats, int& position,
                    SaveAs as);

// One record: with a selector above 0 the last one of the same item, run and criterion, else the one at place
// -selector.
int loadDisplayData(std::string_view path, tWQMDDISPLAYFILEHEADER0x01_tag& fileHeader,
                    tWQMDDISPLAYRECORDHEADER0x01_tag& header, tWGRAPHSTATS0x01_tag& stats, int selector);
int loadDisplayData(std::string_view path, int itemId, int run, int criterionId, tWGRAPHSTATS0x01_tag& stats,
                    int selector);
int getAllDisplays(std::string_view path, GraphRecordContainer& records);
// Behind the others, as the statistics of these votes.
void AddDisplay(GraphRecordContainer& records, const tWQMDDATARECORDHEADER0x01_tag& votes,
                const tWGRAPHSTATS0x01_tag& statistics);
// The graph values of the records that `wanted` accepts, in their order.
template <typename Wanted>
std::vector<tWGRAPHVALUES_tag> ValuesOf(const GraphRecordContainer& records, SpreadMeasure measure, Wanted wanted)
{
    std::vector<tWGRAPHVALUES_tag> values;
    for (const GraphRecord& record : records) {
        if (!wanted(record.Header))
            continue;
        tWGRAPHVALUES_tag value = GraphStatToValue(record.Header, record.Statistics, measure);
        value.FilePosition = int16_t(record.FilePosition);
        value.Order = int16_t(values.size());
        values.push_back(value);
    }
    return values;
}
inline std::vector<tWGRAPHVALUES_tag> ValuesOf(const GraphRecordContainer& records, SpreadMeasure measure)
{
    return ValuesOf(records, measure, [](const tWQMDDISPLAYRECORDHEADER0x01_tag&) { return true; });
}
// All records at once, in place of the file. One that says the same is left alone.
int storeDisplays(std::string_view path, int groupId, const GraphRecordContainer& records);

int loadDisplayHeader(std::string_view path, tWQMDDISPLAYFILEHEADER0x01_tag& fileHeader);
int saveDisplayHeader(std::string_view path, const tWQMDDISPLAYFILEHEADER0x01_tag& fileHeader);
int getDspGroupId(std::string_view path, int16_t& groupId);

int getDspCount(std::string_view path);
int getDspCritCount(std::string_view path, int criterionId);
int getDspQstCount(std::string_view path, int itemId, int criterionId, int run);

// The criteria that have statistics, as they first appear.
int getDspCritArray(std::string_view path, std::vector<int>& criteria);
// The places in the file of a criterion's records, and their items.
int getDspSeries(std::string_view path, int criterionId, std::vector<int>& positions);
int getDspStemSeries(std::string_view path, int criterionId, std::vector<int>& positions, std::vector<int>& itemIds);

// Graph values of every record, of one criterion, or of one item.
int loadDisplayAvgs(std::string_view path, std::vector<tWGRAPHVALUES_tag>& values, SpreadMeasure measure);
int loadDspAvgs(std::string_view path, int criterionId, std::vector<tWGRAPHVALUES_tag>& values, SpreadMeasure measure);
int loadDspCritAvgsForItem(std::string_view path, int itemId, std::vector<tWGRAPHVALUES_tag>& values,
                           SpreadMeasure measure);

// A file without records is deleted.
int eraseDspData(std::string_view path, int criterionId);
int eraseQstDspData(std::string_view path, int itemId);
inline int eraseStemDspData(std::string_view path, int itemId)
{
    return eraseQstDspData(path, itemId);
}

// One row with a column for each record.
int loadDisplayMatrix(std::string_view path, DisplayMatrix& matrix);
// A row for each item, a column for each criterion.
int loadDisplayMatrix(std::string_view path, DisplayMatrix& matrix, std::span<const tWSTEMPREFIX_tag> items,
                      std::span<const int> criteria);
// The graph values of one row, sorted by a column of their averages or diversities.
std::vector<tWGRAPHVALUES_tag> sortDisplayArray(const DisplayMatrix& matrix, int group, SortOrder order, SortKey key,
                                                int row);
