/*
 * Empties a staging folder, and packs its files into an archive before doing so. Both functions
 * work on the list from FilesIn, which is also empty when the folder cannot be listed.
 */
#include "info/workspace/files/template_staging.h"

#include "core/app/base_app.h"
#include "info/meetings/archive/compressor.h"
#include "platform/host/files/files.h"
#include "platform/host/files/paths.h"

namespace {

namespace text {
constexpr uint32_t NotSaved = 17148;
}

std::vector<std::string> FilesIn(std::string_view folder)
{
    std::vector<FileInfo> files;
    std::vector<std::string> paths;
    if (host::ListFolder(folder, "*", host::ListKind::Files, files) != FileError::None)
        return paths;
    for (const FileInfo& file : files)
        paths.push_back(host::JoinPath(folder, file.Name));
    return paths;
}

} // namespace

void EmptyStagingFolder(std::string_view folder)
{
    if (folder.empty()) // would be the current one
        return;
    for (const std::string& file : FilesIn(folder)) {
        // Deleting a file that is marked read-only would fail.
        host::SetReadOnly(file, false);
        host::DeleteFile(file);
    }
}

bool CompressStagingFolder(std::string_view folder, std::string_view archive)
{
    const std::vector<std::string> files = FilesIn(folder);
    if (files.empty())
        DoMessage(text::NotSaved, {archive});
    // With no files the user is told here and no Compressor is made.
    const bool packed = !files.empty() && Compressor(*BaseApp, archive, false).Compress(files);
    // Also after a failure, so that leftovers do not get into the next template.
    EmptyStagingFolder(folder);
    return packed;
}
