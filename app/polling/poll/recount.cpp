#include "app/polling/poll/recount.h"

#include "info/workspace/documents/polling_doc.h"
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

void RecountIfMarked(PollingDoc& document)
{
    if (IsMarkedForRecount(document) && !document.IsReadOnly() && document.HasValidDataSet(document.GetCurParName()) &&
        document.ComputeDisplayData())
        ClearRecountMark(document);
}
