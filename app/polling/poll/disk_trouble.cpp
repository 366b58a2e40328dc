#include "app/polling/poll/disk_trouble.h"

#include "core/app/base_app.h"
#include "core/util/files/names.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/files/ini_files.h"
#include "platform/host/files/files.h"
#include "platform/host/files/paths.h"

namespace text {
constexpr uint32_t NotStored = 29131, DiskFull = 49101, ReadOnly = 49102, FolderGone = 49103, OtherTrouble = 49104,
                   Locked = 49119;
} // namespace text

namespace {

// What replacing the file would meet with. It stays as it is.
FileError TryToWrite(const std::string& path)
{
    const std::string trial(64 * 1024, 0);
    return host::ReplaceFile(path, [&](TFile& file) {
        if (file.Write(trial.data(), trial.size()) == trial.size())
            file.Flush();
        return false;
    });
}

std::string Advice(const PollingDoc& document)
{
    const std::string folder = document.GetMeetingPath();
    if (!host::FolderExists(folder))
        return FormatText(GetString(text::FolderGone), {folder});
    for (const std::string& path : {document.GetDataPath(), document.GetDisplayPath()}) {
        const FileError error = path.empty() ? FileError::None : TryToWrite(path);
        if (error == FileError::DiskFull)
            return FormatText(GetString(text::DiskFull), {host::SplitPath(folder).Drive});
        if (error == FileError::ReadOnly || error == FileError::Denied)
            return FormatText(GetString(text::ReadOnly), {path});
    }
    return FormatText(GetString(text::OtherTrouble), {document.GetDataPath()});
}

} // namespace

bool MayStoreVotes(const PollingDoc& document)
{
    FileInfo votes;
    const bool locked = host::GetFileInfo(document.GetDataPath(), votes) == FileError::None && votes.ReadOnly;
    if (locked)
        BaseApp->DoMessage(text::Locked, MsgType::Error, {document.GetDataPath()});
    return !locked && MayStoreVotesIn(document.GetMeetingPath());
}

bool MayStoreVotesIn(const std::string& meeting)
{
    const bool locked = CMtgIni(meeting + std::string(_MtgIni)).GetFileLock();
    if (locked)
        BaseApp->DoMessage(text::Locked, MsgType::Error, {meeting});
    return !locked;
}

void TellVotesNotStored(const PollingDoc& document)
{
    BaseApp->DoMessage(text::NotStored, MsgType::Error, {Advice(document)});
}
