/*
 * Files are read into memory, encoded as one archive, written, read back and compared, and only
 * then are the sources deleted if that was asked for. Write is the common path: Compress and
 * CompressTree start it with no folders, AppendDirectory with those already in the archive. A
 * failure at any step shows a message and stops the rest, so sources are not deleted for an
 * archive that failed.
 */
#include "info/meetings/archive/compressor.h"

#include "core/app/base_app.h"
#include "core/util/files/names.h"
#include "info/meetings/archive/archive_format.h"
#include "info/meetings/archive/expander.h"
#include "info/meetings/texts.h"
#include "platform/host/text.h"

#include <algorithm>

namespace text {
constexpr uint32_t ArchiveNotMade = 17142, ArchiveNotWritten = 17147;
}

namespace {

bool SameContent(const std::vector<ArchiveFolder>& a, const std::vector<ArchiveFolder>& b)
{
    return std::ranges::equal(a, b, [](const ArchiveFolder& one, const ArchiveFolder& other) {
        // Only the contents and their order are compared, not names or times.
        return std::ranges::equal(one.Members, other.Members, {}, &ArchiveMember::Content, &ArchiveMember::Content);
    });
}

bool ReadsBack(TFile& file, const std::vector<ArchiveFolder>& folders, size_t size)
{
    std::string stored(size, '\0');
    std::vector<ArchiveFolder> found;
    // Decoding also applies the rules for names, so a member whose name begins with a dot makes
    // the check fail.
    return file.Seek(0) && file.Read(stored.data(), size) == size &&
           DecodeArchive(stored, found) == ArchiveFault::None && SameContent(found, folders);
}

} // namespace

Compressor::Compressor(zt5xbaseApp& app, std::string_view path, bool removeSources)
    : App(app), Path(host::FullPath(path)), RemoveSources(removeSources)
{
}

bool Compressor::Compress(const std::vector<std::string>& files)
{
    return CompressTree({{"", files}});
}

bool Compressor::CompressTree(const std::vector<FolderFiles>& tree)
{
    return Write({}, tree);
}

bool Compressor::AppendDirectory(std::string_view name, const std::vector<std::string>& files)
{
    std::vector<ArchiveFolder> folders;
    // The archive is read whole and written anew with the folder added at its end. One that cannot
    // be read is not written over.
    return ReadArchive(App, Path, folders) && Write(std::move(folders), {{std::string(name), files}});
}

bool Compressor::Write(std::vector<ArchiveFolder> folders, const std::vector<FolderFiles>& more)
{
    for (const FolderFiles& source : more) {
        if (!Collect(source, folders.emplace_back()))
            return false;
    }
    // Store must come first, as its check is what allows the deletion. Only the files added by
    // this call are removed, not those of folders read from the archive.
    return Store(folders) && (!RemoveSources || RemoveFiles(more));
}

bool Compressor::IsSelf(std::string_view file) const
{
    return host::SameNoCase(host::FullPath(file), Path);
}

bool Compressor::Collect(const FolderFiles& source, ArchiveFolder& folder)
{
    folder.Name = source.Name;
    for (const std::string& path : source.Paths) {
        // The archive may lie in the folder that is being packed; it must not become a member of
        // itself.
        if (IsSelf(path))
            continue;
        FileInfo info;
        std::string content;
        if (host::GetFileInfo(path, info) != FileError::None || host::ReadWholeFile(path, content) != FileError::None) {
            App.DoMessage(text::CannotUseFile, {path});
            return false;
        }
        const host::PathParts parts = host::SplitPath(path);
        folder.Members.push_back({parts.Name + parts.Ext, std::move(content), info.Changed});
    }
    return true;
}

bool Compressor::Store(const std::vector<ArchiveFolder>& folders)
{
    const std::optional<std::string> bytes = EncodeArchive(folders);
    bool begun = false;
    const auto write = [&](TFile& file) {
        // This tells a failure while writing or checking from one before it, such as an archive
        // too large to encode or a file that could not be opened. It is set only when there are
        // bytes, so the message below can use their size.
        begun = true;
        return file.Write(bytes->data(), bytes->size()) == bytes->size() && ReadsBack(file, folders, bytes->size());
    };
    if (bytes && host::ReplaceFile(Path, write) == FileError::None)
        return true;
    // The size is given in units of 1024 bytes, plus one: 5000 bytes give 4 + 1 = 5.
    if (begun)
        App.DoMessage(text::ArchiveNotWritten, {Path.substr(0, 1), bytes->size() / 1024 + 1, Path});
    else
        App.DoMessage(text::ArchiveNotMade, {Path});
    return false;
}

// The ini of the top folder goes first: while it is there, an archive beside it counts as stale and would be deleted.
bool Compressor::RemoveFiles(const std::vector<FolderFiles>& tree)
{
    std::vector<std::string> files;
    for (const FolderFiles& folder : tree) {
        for (const std::string& path : folder.Paths) {
            const bool first = folder.Name.empty() && IsFolderIni(path);
            files.insert(first ? files.begin() : files.end(), path);
        }
    }
    for (const std::string& path : files) {
        // The archive just written may be among the sources and has to survive. The first file
        // that cannot be deleted ends the loop, and those after it stay.
        if (!IsSelf(path) && host::DeleteFile(path) != FileError::None) {
            App.DoMessage(text::CannotDelete, {path});
            return false;
        }
    }
    return true;
}
