// Files that are replaced whole or not at all.

#include "platform/host/files/disk.h"

#include <array>
#include <fcntl.h>
#include <filesystem>
#include <sys/stat.h>
#include <unistd.h>

namespace host {

namespace {

// Another program that replaces the same file holds the new one beside it until it is flushed.
FileError OpenBeside(TFile& file, const std::string& path, std::string& native)
{
    // A link under the name of the new file would lead the writing to some other place, so it goes
    // first. The status is asked with the links shown, or it would tell of the file behind.
    struct stat status = {};
    const FileError found = Locate(path, native);
    if (found == FileError::None && disk::Status(native, status, disk::Links::Show) == FileError::None &&
        S_ISLNK(status.st_mode))
        disk::Delete(native); // nobody here has made it
    // Starts as Busy so that the loop is entered. Only Busy is worth another try, four in all;
    // success or any other error ends it at once.
    FileError error = FileError::Busy;
    for (int tries = 0; tries < 4 && error == FileError::Busy; ++tries)
        error = file.Open(path, TFile::Access::ReadWrite, TFile::Create::Always, TFile::Share::Exclusive);
    return error;
}

// The new file belongs to whom the old one belonged, also when root saves it.
FileError TakeOverOwner(const std::string& old, const std::string& fresh)
{
    struct stat status = {};
    if (IsLinkOut(old))
        return FileError::None;
    // Without an old file there is nobody to take over from: the new one keeps the owner and
    // rights it was made with, and that counts as success.
    if (const FileError error = disk::Status(old, status); error != FileError::None)
        return error == FileError::NotFound ? FileError::None : error;
    // Comes before chmod, since a change of owner can clear the set-user-ID and set-group-ID bits.
    // An ordinary user may not give files away, so a refusal is let pass.
    [[maybe_unused]] const int allowed = chown(fresh.c_str(), status.st_uid, status.st_gid);
    // The mask drops the kind of file and keeps the rights with the three special bits: 0100644
    // becomes 0644.
    chmod(fresh.c_str(), status.st_mode & 07777);
    return FileError::None;
}

// The order carries the promise of whole or not at all: content, flush, owner and rights, and the
// rename last. Up to the rename the old file is untouched, so a failure before it costs nothing
// but the new file.
FileError FillAndSwap(TFile& file, const std::string& beside, const std::string& native,
                      const std::function<bool(TFile&)>& write)
{
    const bool written = write(file) && file.Error() == FileError::None && file.Flush();
    // `write` may give up for a reason of its own, with no error in the file; that becomes Failed,
    // so that it is never taken for success.
    if (!written)
        return file.Error() == FileError::None ? FileError::Failed : file.Error();
    const FileError error = TakeOverOwner(native, beside);
    return error == FileError::None ? disk::Rename(beside, native, disk::Target::Replace) : error;
}

// `behind` stays empty for what is no link, leads nowhere, or may not be written through.
FileError FollowLink(const std::string& native, std::string& behind)
{
    struct stat status = {};
    const FileError known = disk::Status(native, status, disk::Links::Show);
    if (known != FileError::None || !S_ISLNK(status.st_mode) || IsLinkOut(native))
        return known == FileError::NotFound ? FileError::None : known;
    std::error_code error;
    // Resolves a whole chain of links at once, so the caller has to start again just once. A link
    // to nothing ends as NotFound, which the last line turns into None.
    behind = FromNativePath(std::filesystem::canonical(native, error).string());
    const FileError followed = disk::ErrorOf(error.value());
    return followed == FileError::NotFound ? FileError::None : followed;
}

// Copies the times of access and of last change. It does its best and reports nothing, for a copy
// with another date is still a good copy.
void TakeOverDate(const std::string& from, const std::string& to)
{
    struct stat status = {};
    if (stat(from.c_str(), &status) != 0)
        return;
    const std::array<timespec, 2> times = {status.st_atim, status.st_mtim};
    utimensat(AT_FDCWD, to.c_str(), times.data(), 0);
}

} // namespace

// Copies from where `from` stands to its end. A read of nothing means the end or a failure alike,
// so the error of `from` decides afterwards; a short write fails at once.
bool CopyContent(TFile& from, TFile& to)
{
    std::array<char, 65536> block;
    while (const size_t size = from.Read(block.data(), block.size()))
        if (to.Write(block.data(), size) != size)
            return false;
    return from.Error() == FileError::None;
}

// Writes a hidden file beside the old one and renames it over that. `held` gets the new file still
// open, and only after the swap; on an earlier failure it stays as it was.
FileError ReplaceHeldFile(std::string_view path, const std::function<bool(TFile&)>& write, TFile& held)
{
    std::string native, besideNative, behind;
    const FileError found = LocateToChange(path, native);
    if (found != FileError::None && found != FileError::NotFound)
        return found;
    if (const FileError refused = CheckChange(native); refused != FileError::None)
        return refused;
    if (const FileError error = FollowLink(native, behind); error != FileError::None)
        return error;
    // Starts again with the file behind the link, so that the link stays and the new file is made
    // beside the real one, with its own checks.
    if (!behind.empty())
        return ReplaceHeldFile(behind, write, held);

    // `C:\DIR\NOTE.TXT` has its last backslash at 6, so the name begins at 7 and the new file is
    // `C:\DIR\.NOTE.TXT.new`. The same folder means the same disk, which a rename needs.
    // IsLeftover in folders.cpp knows this form: change both together.
    const std::string full = FullPath(path);
    const size_t name = full.rfind('\\') + 1;
    const std::string beside = full.substr(0, name) + '.' + full.substr(name) + ".new";
    TFile file;
    if (const FileError error = OpenBeside(file, beside, besideNative); error != FileError::None)
        return error;
    if (const FileError error = Locate(beside, besideNative); error != FileError::None)
        return error;
    if (const FileError error = FillAndSwap(file, besideNative, native, write); error != FileError::None) {
        disk::Delete(besideNative);
        return error;
    }
    held = std::move(file);
    // Makes the rename itself last through a power cut. An error from here comes when the new
    // content is already in place.
    return disk::FlushFolderOf(native);
}

// Closing can still bring an error to light, so its result is the answer and not just that of the
// swap.
FileError ReplaceFile(std::string_view path, const std::function<bool(TFile&)>& write)
{
    TFile fresh;
    const FileError error = ReplaceHeldFile(path, write, fresh);
    return error == FileError::None ? fresh.Close() : error;
}

FileError ReplaceFile(std::string_view path, std::string_view content)
{
    return ReplaceFile(path, [&](TFile& file) { return file.Write(content.data(), content.size()) == content.size(); });
}

// A link to nothing is deleted. Otherwise `behind` stays open while ReplaceFile runs, because the
// new content is read from it.
FileError ReplaceLink(std::string_view path, const std::string& native)
{
    TFile behind;
    const FileError error = behind.Open(path, TFile::Access::Read);
    if (error == FileError::NotFound)
        return disk::Delete(native);
    return error == FileError::None ? ReplaceFile(path, [&](TFile& file) { return CopyContent(behind, file); }) : error;
}

FileError CopyFile(std::string_view from, std::string_view to)
{
    TFile source;
    if (const FileError error = source.Open(from, TFile::Access::Read); error != FileError::None)
        return error;
    std::string old, fresh;
    if (const FileError error = Locate(from, old); error != FileError::None)
        return error;
    if (const FileError found = Locate(to, fresh); found != FileError::None && found != FileError::NotFound)
        return found;
    // Both paths can name one file, in other letter case for instance. Copying it onto itself is
    // refused before anything is written.
    if (old == fresh)
        return FileError::Exists;
    const FileError error = ReplaceFile(to, [&](TFile& file) { return CopyContent(source, file); });
    if (error != FileError::None)
        return error;
    // Comes after the content, since writing sets a new date. The read-only mark follows last of
    // all, when nothing more has to be changed in the copy.
    TakeOverDate(old, fresh);
    if (CheckChange(old) == FileError::ReadOnly)
        SetReadOnly(to, true);
    return FileError::None;
}

} // namespace host
