/*
 * Carries out changes to the disk and turns errno into FileError. Each counted operation first
 * calls Broken, which numbers it and says whether a test wants it to fail; if so, the system call
 * is left out, except that a write may still deliver half. The counter and the settings of the
 * failure are shared by the whole process, so parallel operations draw from one sequence.
 */
#include "platform/host/disk.h"

#include <atomic>
#include <cerrno>
#include <cstdio>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

namespace {

std::atomic<int> OperationsDone = 0;
// Numbered from 1; 0 means that nothing is to fail.
std::atomic<int> FirstToFail = 0;
std::atomic<bool> AllAfterFail = false;
std::atomic<FileError> FailWith = FileError::None;

// What the next operation shall fail with.
FileError Broken()
{
    const int number = ++OperationsDone;
    const int first = FirstToFail;
    // With 3 as the first, FailOperation breaks only the third operation, StopAtOperation the
    // third and all after it.
    const bool fails = first != 0 && (number == first || (AllAfterFail && number > first));
    return fails ? FailWith.load() : FileError::None;
}

FileError Result(int answer)
{
    return answer == 0 ? FileError::None : host::disk::ErrorOf(errno);
}

void Break(int first, bool allAfter, FileError error)
{
    OperationsDone = 0;
    FailWith = error;
    AllAfterFail = allAfter;
    // Set last, as it arms the failure: coming from 0, no operation can meet it before its error
    // and mode are in place.
    FirstToFail = first;
}

} // namespace

namespace host::testing {

void FailOperation(int n, FileError error)
{
    Break(n, false, error);
}

void StopAtOperation(int n)
{
    Break(n, true, FileError::Failed);
}

int CountOperations()
{
    return OperationsDone;
}

} // namespace host::testing

namespace host::disk {

FileError ErrorOf(int number)
{
    switch (number) {
    case 0:
        return FileError::None;
    case ENOENT:
    case ENOTDIR:
        return FileError::NotFound;
    case EEXIST:
        return FileError::Exists;
    case EROFS:
        return FileError::ReadOnly;
    case EBUSY:
    case ETXTBSY:
    case EWOULDBLOCK:
        return FileError::Busy;
    case ENOTEMPTY:
        return FileError::NotEmpty;
    case EACCES:
    case EPERM:
    case EISDIR:
        return FileError::Denied;
    case ENOSPC:
    case EDQUOT:
    case EFBIG:
        return FileError::DiskFull;
    case ENAMETOOLONG:
    case EINVAL:
    case EILSEQ:
    case ELOOP:
        return FileError::BadName;
    case EXDEV:
        return FileError::OtherDrive;
    default:
        return FileError::Failed;
    }
}

FileError Write(int file, const void* from, size_t size, size_t& written)
{
    const FileError broken = Broken();
    written = 0;
    if (broken != FileError::None) {
        // As on a full disk, what would make the file longer arrives in part.
        struct stat status = {};
        const bool appends = fstat(file, &status) == 0 && lseek(file, 0, SEEK_CUR) >= status.st_size;
        // Of 100 bytes at the end of the file 50 arrive when this is the first to fail; later
        // ones, and writes inside the file, bring none.
        size = appends && OperationsDone == FirstToFail ? size / 2 : 0;
    }
    while (written < size) {
        const ssize_t moved = write(file, static_cast<const char*>(from) + written, size - written);
        if (moved < 0 && errno == EINTR)
            continue;
        // A write that moves nothing counts as a full disk, or the loop would never end.
        if (moved <= 0)
            return ErrorOf(moved < 0 ? errno : ENOSPC);
        written += static_cast<size_t>(moved);
    }
    return broken;
}

FileError SetLength(int file, int64_t length)
{
    const FileError broken = Broken();
    return broken != FileError::None ? broken : Result(ftruncate(file, length));
}

FileError Flush(int file)
{
    const FileError broken = Broken();
    return broken != FileError::None ? broken : Result(fsync(file));
}

FileError FlushFolderOf(const std::string& native)
{
    // Keeps the slash: for "/a/b" it opens "/a/". Without a slash the name is empty and the
    // opening fails.
    const int folder = open(native.substr(0, native.rfind('/') + 1).c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (folder < 0)
        return ErrorOf(errno);
    const FileError error = Flush(folder);
    close(folder);
    return error == FileError::BadName ? FileError::None : error; // some file systems know no such flush
}

FileError Rename(const std::string& from, const std::string& to, Target target)
{
    if (const FileError broken = Broken(); broken != FileError::None)
        return broken;
    if (target == Target::Replace)
        return Result(rename(from.c_str(), to.c_str()));
    // Check and renaming are one step here, so a file made meanwhile is not overwritten.
    if (renameat2(AT_FDCWD, from.c_str(), AT_FDCWD, to.c_str(), RENAME_NOREPLACE) == 0)
        return FileError::None;
    if (errno != EINVAL && errno != ENOSYS)
        return ErrorOf(errno);
    // A file system that cannot refuse by itself.
    struct stat status = {};
    // lstat, so that a link pointing nowhere also counts as existing.
    return lstat(to.c_str(), &status) == 0 ? FileError::Exists : Result(rename(from.c_str(), to.c_str()));
}

FileError Delete(const std::string& native)
{
    const FileError broken = Broken();
    return broken != FileError::None ? broken : Result(remove(native.c_str()));
}

} // namespace host::disk
