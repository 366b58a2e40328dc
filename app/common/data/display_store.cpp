/*
 * Keeps the counted statistics of a document's current data set and hands them out as one record,
 * as averages or as a matrix. Writing and erasing work on the display file itself, while the three
 * loaders go through the document's GetAllDisplays, so they see what the votes give now and not
 * merely what was stored.
 */
#include "app/common/data/display_store.h"

#include "app/common/data/erase_records.h"
#include "app/polling/graph/slicing_groups.h"
#include "core/util/files/files.h"
#include "info/workspace/documents/polling_doc.h"

bool DisplayStore::LoadGroupId(int16_t& groupId)
{
    return getDspGroupId(Doc.GetDisplayPath(), groupId) == filecode::Done;
}

void DisplayStore::FindGroupId()
{
    if (LoadGroupId(Doc.GroupId))
        return;
    // The failed read may have left anything here, so the id starts again from -1. It stays -1
    // when votes exist, or when the lent group is not a SlicingGroups.
    Doc.GroupId = -1;
    if (BseVote(Doc).HasVoteData())
        return;
    const DocLoan groups = Doc.LendAlignedGroup();
    if (const auto* slicing = groups.As<SlicingGroups>())
        Doc.GroupId = int16_t(slicing->GetDefaultSlicingGroup());
}

bool DisplayStore::SaveRecord(const tWQMDDISPLAYRECORDHEADER0x01_tag& header, const tWGRAPHSTATS0x01_tag& stats,
                              SaveAs as)
{
    const std::string path = Doc.GetDisplayPath();
    // The header is built from the current GroupId just before the write, so GroupId must be
    // settled by then.
    defaultDisplaySet0x01(FileHeader, Doc.GroupId);
    int position = 0;
    return Doc.CheckError(saveDisplayData(path, FileHeader, header, stats, position, as), path);
}

bool DisplayStore::EraseDisplay(int itemId)
{
    return EraseRecords(Doc, Doc.GetDisplayPath(),
                        [=](const std::string& path) { return eraseQstDspData(path, itemId); });
}

bool DisplayStore::LoadRecord(int itemId, int run, tWGRAPHSTATS0x01_tag& stats, int position)
{
    GraphRecordContainer records;
    Doc.GetAllDisplays(records);
    // Position 0 gives the first record and -2 gives records[2]; with only two records, -2 gives
    // null. Above 0 the value itself is not used, only item and run.
    const GraphRecord* found = position > 0                 ? records.Find(int16_t(itemId), -1, int16_t(run), -1)
                               : -position < records.size() ? &records[-position]
                                                            : nullptr;
    // When nothing is found, stats keeps what the caller had in it.
    if (found)
        stats = found->Statistics;
    return found != nullptr;
}

bool DisplayStore::LoadAverages(std::vector<tWGRAPHVALUES_tag>& values, SpreadMeasure measure)
{
    GraphRecordContainer records;
    const bool found = Doc.GetAllDisplays(records);
    values = ValuesOf(records, measure);
    return found;
}

bool DisplayStore::LoadMatrix(DisplayMatrix& matrix)
{
    GraphRecordContainer records;
    // No records, or a matrix that cannot be created, ends here before a cell is touched. The
    // matrix has one row, and column n holds record n.
    if (!Doc.GetAllDisplays(records) || matrix.CreateMatrix(1, records.size()) <= 0)
        return false;
    for (int column = 0; column < records.size(); ++column) {
        matrix.GetColHeaders()[size_t(column)] = records[column].Header;
        matrix.At(0, column) = records[column].Statistics;
    }
    return true;
}
