/*
 * Asks whether an existing file is to be extended, and writes the exported text either after a
 * copy of the old content or in its place.
 */
#include "info/toolfiles/export_file.h"

#include "core/app/base_app.h"
#include "core/dialogs/boxes/message_box.h"
#include "platform/host/files/files.h"
#include "platform/host/files/paths.h"
#include "platform/host/files/trees.h"

namespace text {
constexpr uint32_t AppendToFile = 46021, FileExists = 46022;
}

std::optional<bool> AskToAppend(TWindow* parent, const std::string& path)
{
    // Without a file there is nothing to ask; false then means a new one.
    if (!host::FileExists(path))
        return false;
    const host::PathParts parts = host::SplitPath(path);
    const uint32_t answer =
        ZTMessageBox(parent).DoMessage(FormatText(GetString(text::AppendToFile), {parts.Name + parts.Ext}),
                                       GetString(text::FileExists), StyleOf(MsgType::Confirm));
    if (answer != control::Yes && answer != control::No)
        return std::nullopt;
    return answer == control::Yes;
}

bool StoreExport(const std::string& path, std::string_view text, bool append)
{
    // Only replacing sends the old file to the trash; when appending, its content goes into the
    // new file.
    const FileError kept = append ? FileError::None : host::KeepInTrash(path);
    const auto write = [&](TFile& file) {
        TFile before;
        // NotFound stands for "nothing to copy" and is also set when not appending. A file that
        // has vanished since the question is thus simply begun anew, while any other error makes
        // the write fail.
        const FileError opened = append ? before.Open(path, TFile::Access::Read) : FileError::NotFound;
        return (opened == FileError::NotFound || (opened == FileError::None && host::CopyContent(before, file))) &&
               file.Write(text.data(), text.size()) == text.size();
    };
    // NotFound is no failure here: there was no old file to keep.
    return (kept == FileError::None || kept == FileError::NotFound) &&
           host::ReplaceFile(path, write) == FileError::None;
}
