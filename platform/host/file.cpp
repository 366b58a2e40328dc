/*
 * Opens, locks, reads and writes one file through a handle that the object owns. Open finds the
 * host's name, checks what may be done with it and takes a flock before it empties anything. The
 * first error of reading, writing or closing stays in Failure until the next file is open, so a
 * caller can do many steps and ask once, at the latest from Close. Changes run through host::disk
 * and count there as operations.
 */
#include "platform/host/clock.h"
#include "platform/host/disk.h"

#include <cerrno>
#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>
#include <utility>

namespace {

// Another program may replace the file between its opening and its locking. Then the handle holds the old one.
bool StillThere(int handle, const std::string& native)
{
    // Inode numbers are unique only within one device, so both are compared.
    struct stat opened = {}, named = {};
    return fstat(handle, &opened) == 0 && stat(native.c_str(), &named) == 0 && opened.st_ino == named.st_ino &&
           opened.st_dev == named.st_dev;
}

// Other programs hold a file for moments only, so it is worth a short wait.
FileError OpenAndLock(const std::string& native, int flags, TFile::Share share, int& handle)
{
    constexpr int patience = 500, pause = 5;
    const int64_t start = host::Milliseconds();
    for (;;) {
        // O_NONBLOCK keeps the opening itself from waiting, for instance on a pipe that has taken
        // the name.
        handle = open(native.c_str(), flags | O_CLOEXEC | O_NONBLOCK, 0666);
        if (handle < 0)
            return host::disk::ErrorOf(errno);
        const int lock = share == TFile::Share::Exclusive ? LOCK_EX : LOCK_SH;
        // Only EWOULDBLOCK is a refusal; where the file system knows no locks, the file opens
        // without one.
        const bool refused = flock(handle, lock | LOCK_NB) != 0 && errno == EWOULDBLOCK;
        if (!refused && StillThere(handle, native))
            return FileError::None;
        close(handle);
        // A refused lock is tried again every 5 ms until 500 ms are over; a file that has changed
        // behind its name is tried again at once.
        if (host::Milliseconds() - start > patience)
            return FileError::Busy;
        if (refused)
            host::Sleep(pause);
    }
}

} // namespace

TFile::TFile(TFile&& other) noexcept
    : Handle(std::exchange(other.Handle, -1)), Writable(other.Writable), Failure(other.Failure)
{
}

TFile& TFile::operator=(TFile&& other) noexcept
{
    if (this != &other) {
        Close();
        Handle = std::exchange(other.Handle, -1);
        Writable = other.Writable;
        Failure = other.Failure;
    }
    return *this;
}

TFile::~TFile()
{
    Close();
}

FileError TFile::Open(std::string_view path, Access access, Create create, Share share)
{
    Close();
    std::string native;
    const FileError found = host::Locate(path, native);
    // NotFound still gives the place where the file would be made, so it ends the call only when
    // nothing may be created.
    if (found != FileError::None && (found != FileError::NotFound || create == Create::Never))
        return found;

    struct stat status = {};
    if (stat(native.c_str(), &status) == 0 && !S_ISREG(status.st_mode))
        return FileError::Denied;
    // Emptying needs a handle that can write, even if the caller only wants to read; Writable then
    // still refuses Write.
    const bool changes = access == Access::ReadWrite || create == Create::Always;
    if (const FileError refused = changes ? host::CheckChange(native) : FileError::None; refused != FileError::None)
        return refused;

    const int flags = (changes ? O_RDWR : O_RDONLY) | (create == Create::Never ? 0 : O_CREAT);
    int handle = -1;
    if (const FileError error = OpenAndLock(native, flags, share, handle); error != FileError::None)
        return error;
    Handle = handle;
    Writable = access == Access::ReadWrite;
    Failure = FileError::None;
    // Done here and not by O_TRUNC, which would empty the file before the lock is held.
    if (create == Create::Always && Length() > 0 && !SetLength(0)) {
        const FileError error = Failure;
        Close();
        return error;
    }
    return FileError::None;
}

FileError TFile::Close()
{
    // The handle is given up before the result is known, so a second Close does nothing but repeat
    // the first error.
    if (Handle >= 0 && close(std::exchange(Handle, -1)) != 0 && Failure == FileError::None)
        Failure = host::disk::ErrorOf(errno);
    Writable = false;
    return Failure;
}

size_t TFile::Read(void* to, size_t size)
{
    size_t done = 0;
    while (done < size) {
        const ssize_t moved = read(Handle, static_cast<char*>(to) + done, size - done);
        if (moved < 0 && errno == EINTR)
            continue;
        if (moved < 0 && Failure == FileError::None)
            Failure = host::disk::ErrorOf(errno);
        if (moved <= 0)
            break;
        done += static_cast<size_t>(moved);
    }
    return done;
}

size_t TFile::Write(const void* from, size_t size)
{
    if (!Writable)
        return 0;
    size_t written = 0;
    const FileError error = host::disk::Write(Handle, from, size, written);
    if (Failure == FileError::None)
        Failure = error;
    return written;
}

int64_t TFile::Position() const
{
    return lseek(Handle, 0, SEEK_CUR);
}

bool TFile::Seek(int64_t position)
{
    return position >= 0 && lseek(Handle, position, SEEK_SET) == position;
}

bool TFile::SeekToEnd()
{
    return lseek(Handle, 0, SEEK_END) >= 0;
}

int64_t TFile::Length() const
{
    struct stat status = {};
    return fstat(Handle, &status) == 0 ? status.st_size : -1;
}

bool TFile::SetLength(int64_t length)
{
    const FileError error = host::disk::SetLength(Handle, length);
    if (Failure == FileError::None)
        Failure = error;
    // Answers for this call alone, while Failure keeps the first error.
    return error == FileError::None;
}

bool TFile::Flush()
{
    const FileError error = host::disk::Flush(Handle);
    if (Failure == FileError::None)
        Failure = error;
    return error == FileError::None;
}
