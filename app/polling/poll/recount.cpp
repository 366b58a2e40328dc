#include "app/polling/poll/recount.h"

#include "info/datafiles/results/display_data.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/files/missing_file.h"
#include "platform/host/files/files.h"

namespace {

std::string MarkOf(const PollingDoc& document)
{
    const std::string statistics = document.GetDisplayPath();
    return statistics.empty() ? "" : statistics + '~';
}

} // namespace

bool MarkForRecount(PollingDoc& document)
{
    const std::string mark = MarkOf(document);
    return mark.empty() || host::FileExists(mark) || host::ReplaceFile(mark, std::string_view()) == FileError::None;
}

bool IsMarkedForRecount(const PollingDoc& document)
{
    const std::string mark = MarkOf(document);
    return !mark.empty() && host::FileExists(mark);
}

void ClearRecountMark(PollingDoc& document)
{
    if (IsMarkedForRecount(document))
        host::DeleteFile(MarkOf(document)); // one that stays only costs a recount
}

void DropDamagedStatistics(PollingDoc& document)
{
    const std::string path = document.GetDisplayPath();
    if (path.empty() || document.IsReadOnly() || IsMissingOrEmpty(path))
        return;
    DisplayDataFile file;
    const bool damaged = file.Open(path) != filecode::Done && file.IsOpen() && !file.DiskFailed();
    file.Close();
    if (damaged && MarkForRecount(document))
        host::DeleteFile(path);
}

void RecountIfMarked(PollingDoc& document)
{
    DropDamagedStatistics(document);
    if (IsMarkedForRecount(document) && !document.IsReadOnly() && document.LendAlignedRoster() &&
        document.ComputeDisplayData())
        ClearRecountMark(document);
}
