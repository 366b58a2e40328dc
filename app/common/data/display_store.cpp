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
    Doc.GroupId = -1;
    if (BseVote(Doc).HasVoteData())
        return;
    const DocLoan groups = Doc.LendAlignedGroup();
    if (const auto* slicing = groups.As<SlicingGroups>())
        Doc.GroupId = int16_t(slicing->GetDefaultSlicingGroup());
}

bool DisplayStore::LoadRecord(int itemId, int run, tWGRAPHSTATS0x01_tag& stats, int position, bool report)
{
    const std::string path = Doc.GetDisplayPath();
    return Doc.CheckError(loadDisplayData(path, itemId, run, -1, stats, position), path, report);
}

bool DisplayStore::SaveRecord(const tWQMDDISPLAYRECORDHEADER0x01_tag& header, const tWGRAPHSTATS0x01_tag& stats,
                              SaveAs as)
{
    const std::string path = Doc.GetDisplayPath();
    defaultDisplaySet0x01(FileHeader, Doc.GroupId);
    int position = 0;
    return Doc.CheckError(saveDisplayData(path, FileHeader, header, stats, position, as), path);
}

bool DisplayStore::EraseDisplay(int itemId)
{
    return EraseRecords(Doc, Doc.GetDisplayPath(),
                        [=](const std::string& path) { return eraseQstDspData(path, itemId); });
}

bool DisplayStore::LoadAverages(std::vector<tWGRAPHVALUES_tag>& values, SpreadMeasure measure)
{
    const std::string path = Doc.GetDisplayPath();
    values.clear();
    if (!_fileExists(path, false))
        return false;
    const int code = loadDisplayAvgs(path, values, measure);
    return code > 0 || Doc.CheckError(code, path);
}

bool DisplayStore::LoadMatrix(DisplayMatrix& matrix, bool report)
{
    const std::string path = Doc.GetDisplayPath();
    if (!_fileExists(path, false))
        return false;
    const int code = loadDisplayMatrix(path, matrix);
    return code > 0 || Doc.CheckError(code, path, report);
}

bool DisplayStore::LoadAllRecords(GraphRecordContainer& records)
{
    records.RemoveAll();
    return getAllDisplays(Doc.GetDisplayPath(), records) > 0;
}
