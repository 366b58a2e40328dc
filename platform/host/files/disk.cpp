/*
 * Makes the system's file calls and turns their errno into a FileError, with a way for tests to
 * let a chosen call fail. Writes, length changes, flushes, renames, links and deletions first pass
 * Broken, which numbers them; opening, asking, reading, closing and making folders go straight to
 * Announce and take no number. Both ways end at the watcher if one is set, and None from there
 * lets the call go on. The counters, the chosen failure and the watcher are atomics shared by the
 * whole process, so a test that sets them affects the calls of other threads too.
 */
#include "platform/host/files/disk.h"

#include "platform/host/files/failures.h"

#include <atomic>
#include <cerrno>
#include <cstdio>
#include <dirent.h>
#include <fcntl.h>
#include <memory>
#include <sys/stat.h>
#include <unistd.h>

namespace {

// Counts from 1 after each Break, which leaves 0 in FirstToFail free to mean that no call shall
// fail.
std::atomic<int> OperationsDone = 0;
std::atomic<int> FirstToFail = 0;
std::atomic<bool> AllAfterFail = false;
std::atomic<FileError> FailWith = FileError::None;

std::atomic<host::disk::Watcher> TheWatcher = nullptr;
std::atomic<uint64_t> Failures = 0;

// What a call that changes the disk shall fail with.
FileError Broken(const host::disk::Call& call)
{
    const int number = ++OperationsDone;
    const int first = FirstToFail;
    // With first = 3, FailOperation lets number 3 alone fail, and StopAtOperation lets 3, 4, 5 and
    // so on fail. A call that fails here is not shown to the watcher.
    const bool fails = first != 0 && (number == first || (AllAfterFail && number > first));
    return fails ? FailWith.load() : host::disk::Announce(call);
}

FileError Result(int answer)
{
    // Callers pass the system call itself as the argument, so nothing can overwrite errno between
    // the failure and this line.
    return answer == 0 ? FileError::None : host::disk::ErrorOf(errno);
}

void Break(int first, bool allAfter, FileError error)
{
    OperationsDone = 0;
    FailWith = error;
    AllAfterFail = allAfter;
    // Set last because this number arms the failure: a call that sees the new one finds the error
    // and the range in place already.
    FirstToFail = first;
}

} // namespace

uint64_t host::DiskFailures()
{
    return Failures;
}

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

void Watch(Watcher watcher)
{
    TheWatcher = watcher;
}

FileError Announce(const Call& call)
{
    // Taken once, so that a Watch(nullptr) from another thread cannot clear it between the test
    // and the call.
    const Watcher watcher = TheWatcher;
    const FileError error = watcher ? watcher(call) : FileError::None;
    Failures += error != FileError::None;
    return error;
}

FileError ErrorOf(int number)
{
    // 0 comes here too, from a read that met the end of the file and from a folder read to its
    // end, and must not count as a failure.
    Failures += number != 0 && number != ENOENT && number != ENOTDIR && number != EEXIST;
    switch (number) {
    case 0:
        return FileError::None;
    // A path that leads through a file, such as `a.txt/b`, gives ENOTDIR; nothing can lie there,
    // so it counts as missing.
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
    // FlushFolderOf depends on EINVAL becoming BadName, since fsync answers so for what it cannot
    // flush.
    case ENAMETOOLONG:
    case EINVAL:
    case EILSEQ:
    case ELOOP:
        return FileError::BadName;
    // MoveFile takes this answer as the sign to copy the file and delete the source.
    case EXDEV:
        return FileError::OtherDrive;
    default:
        return FileError::Failed;
    }
}

FileError Open(const std::string& native, int flags, int& file)
{
    if (const FileError broken = Announce({Call::Open, -1, native}); broken != FileError::None)
        return broken;
    // O_CLOEXEC keeps the descriptor out of programs started later. The mode matters only when the
    // flags create a file, and the umask still takes bits from it.
    file = open(native.c_str(), flags | O_CLOEXEC, 0666);
    return file < 0 ? ErrorOf(errno) : FileError::None;
}

FileError Close(int file)
{
    const FileError broken = Announce({Call::Close, file});
    // Closes even when the watcher wants a failure, or each such test would leave a descriptor
    // open. The watcher's error goes before the real one.
    const FileError closed = Result(close(file));
    return broken != FileError::None ? broken : closed;
}

FileError Status(const std::string& native, struct stat& status, Links links)
{
    const FileError broken = Announce({Call::Ask, -1, native});
    // With Show a link that leads nowhere is still found; with Follow it is NotFound.
    const int flags = links == Links::Show ? AT_SYMLINK_NOFOLLOW : 0;
    return broken != FileError::None ? broken : Result(fstatat(AT_FDCWD, native.c_str(), &status, flags));
}

FileError Status(int file, struct stat& status)
{
    const FileError broken = Announce({Call::Ask, file});
    return broken != FileError::None ? broken : Result(fstat(file, &status));
}

FileError Read(int file, void* to, size_t size, size_t& done)
{
    done = 0;
    if (const FileError broken = Announce({Call::Read, file}); broken != FileError::None)
        return broken;
    // The system may deliver less than was asked, so this goes on until the buffer is full or the
    // file ends. Asked for 10 bytes of a file with 6, it gets 6, then 0, and answers None with
    // done = 6: the caller must compare `done` to notice the end.
    while (done < size) {
        const ssize_t moved = read(file, static_cast<char*>(to) + done, size - done);
        if (moved < 0 && errno == EINTR)
            continue;
        if (moved <= 0)
            return ErrorOf(moved < 0 ? errno : 0);
        done += static_cast<size_t>(moved);
    }
    return FileError::None;
}

FileError ReadFolder(const std::string& native, std::vector<Entry>& entries)
{
    if (const FileError broken = Announce({Call::Read, -1, native}); broken != FileError::None)
        return broken;
    // If the folder cannot be opened, the loop is skipped and the errno of opendir reaches the
    // last line unchanged. closedir runs after that line has read errno, and not at all for null.
    const std::unique_ptr<DIR, int (*)(DIR*)> folder(opendir(native.c_str()), closedir);
    while (folder) {
        errno = 0; // only this tells the end of a folder from a failure
        const dirent* entry = readdir(folder.get());
        if (!entry)
            break;
        // Entries are added to what the caller's list holds already, and stay there if a later
        // step fails. Some file systems give DT_UNKNOWN as the type.
        if (const std::string_view name = entry->d_name; name != "." && name != "..")
            entries.push_back({std::string(name), entry->d_type});
    }
    return ErrorOf(errno);
}

FileError MakeFolder(const std::string& native)
{
    const FileError broken = Announce({Call::MakeFolder, -1, native});
    return broken != FileError::None ? broken : Result(mkdir(native.c_str(), 0777));
}

FileError Write(int file, const void* from, size_t size, size_t& written)
{
    const FileError broken = Broken({.What = Call::Write, .File = file, .Size = size});
    written = 0;
    if (broken != FileError::None) {
        // As on a full disk, what would make the file longer arrives in part.
        struct stat status = {};
        // Only a write that starts at or behind the end makes the file longer; one into existing
        // content leaves that content as it was.
        const bool appends = fstat(file, &status) == 0 && lseek(file, 0, SEEK_CUR) >= status.st_size;
        // The half is written for a failure from the watcher (FirstToFail is 0) or for the first
        // failing number: of 100 bytes, 50 arrive. After StopAtOperation(3), a write with number 4
        // leaves nothing, as if the program had ended at 3.
        size = appends && (FirstToFail == 0 || OperationsDone == FirstToFail) ? size / 2 : 0;
    }
    while (written < size) {
        const ssize_t moved = write(file, static_cast<const char*>(from) + written, size - written);
        if (moved < 0 && errno == EINTR)
            continue;
        // A write that moves nothing while bytes remain is taken as a full disk; repeating it
        // could go on forever.
        if (moved <= 0)
            return ErrorOf(moved < 0 ? errno : ENOSPC);
        written += static_cast<size_t>(moved);
    }
    return broken;
}

FileError SetLength(int file, int64_t length)
{
    const FileError broken = Broken({.What = Call::SetLength, .File = file, .Size = static_cast<size_t>(length)});
    return broken != FileError::None ? broken : Result(ftruncate(file, length));
}

FileError Flush(int file)
{
    const FileError broken = Broken({Call::Flush, file});
    // A watcher plays the power cuts itself, and need not wait for the disk thousands of times.
    return broken != FileError::None || TheWatcher ? broken : Result(fsync(file));
}

FileError FlushFolderOf(const std::string& native)
{
    int folder = -1;
    // `/a/b.txt` gives `/a/`. The path needs a slash, for without one the name to open is empty
    // and the answer is NotFound.
    if (const FileError error = Open(native.substr(0, native.rfind('/') + 1), O_RDONLY | O_DIRECTORY, folder);
        error != FileError::None)
        return error;
    const FileError error = Flush(folder);
    close(folder);
    return error == FileError::BadName ? FileError::None : error; // some file systems know no such flush
}

FileError Rename(const std::string& from, const std::string& to, Target target)
{
    if (const FileError broken = Broken({Call::Rename, -1, from, to}); broken != FileError::None)
        return broken;
    if (target == Target::Replace)
        return Result(rename(from.c_str(), to.c_str()));
    // The system refuses an existing target in the same step as the rename, so no other program
    // can come in between.
    if (renameat2(AT_FDCWD, from.c_str(), AT_FDCWD, to.c_str(), RENAME_NOREPLACE) == 0)
        return FileError::None;
    if (errno != EINVAL && errno != ENOSYS)
        return ErrorOf(errno);
    // A file system that cannot refuse by itself.
    struct stat status = {};
    // Asks for the link itself, so that one leading nowhere also counts as an existing name.
    const FileError found = Status(to, status, Links::Show);
    if (found != FileError::NotFound)
        return found == FileError::None ? FileError::Exists : found;
    return Result(rename(from.c_str(), to.c_str()));
}

FileError Swap(const std::string& one, const std::string& other)
{
    if (const FileError broken = Broken({Call::Rename, -1, one, other}); broken != FileError::None)
        return broken;
    if (renameat2(AT_FDCWD, one.c_str(), AT_FDCWD, other.c_str(), RENAME_EXCHANGE) == 0)
        return FileError::None;
    if (errno != EINVAL && errno != ENOSYS)
        return ErrorOf(errno);
    // A file system that cannot swap. Stopped in between, it shows the old one under this name.
    const std::string aside = other + "~";
    // Three renames do the swap: `other` to `other~`, `one` to `other`, `other~` to `one`. If the
    // second fails, the third puts `other` back under its name. Keep means that a file already
    // called `other~` stops it before anything has moved. These renames take numbers of their own
    // in Broken, after the one taken above.
    if (const FileError error = Rename(other, aside, Target::Keep); error != FileError::None)
        return error;
    const FileError error = Rename(one, other, Target::Keep);
    Rename(aside, error == FileError::None ? one : other, Target::Keep);
    return error;
}

FileError Link(const std::string& from, const std::string& to)
{
    const FileError broken = Broken({Call::Link, -1, to});
    // The flag 0 gives a symbolic link itself the second name and does not follow it.
    return broken != FileError::None ? broken : Result(linkat(AT_FDCWD, from.c_str(), AT_FDCWD, to.c_str(), 0));
}

FileError Delete(const std::string& native)
{
    const FileError broken = Broken({Call::Delete, -1, native});
    return broken != FileError::None ? broken : Result(remove(native.c_str()));
}

} // namespace host::disk
