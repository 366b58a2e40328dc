/*
 * Keeps one open file with its lock and remembers the first failure. Open finds the place, checks
 * what lies there, then opens and locks it; the content is emptied only after that. Reads, writes,
 * length changes and flushes go through host::disk and note their errors, so a caller may do many
 * of them and look once at the end, at what Close returns. That failure stays until the next Open.
 */
#include "platform/host/clock.h"
#include "platform/host/files/disk.h"

#include <cerrno>
#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>
#include <utility>

namespace {

namespace disk = host::disk;

// Another program may replace the file between its opening and its locking. Then the handle holds the old one: Busy.
FileError Lock(int handle, const std::string& native, TFile::Share share)
{
    const int lock = share == TFile::Share::Exclusive ? LOCK_EX : LOCK_SH;
    // Does not wait, and binds only programs that lock with flock too. Where flock fails for
    // another reason, the file is opened without a lock.
    if (flock(handle, lock | LOCK_NB) != 0 && errno == EWOULDBLOCK)
        return FileError::Busy;
    struct stat opened = {}, named = {};
    FileError error = disk::Status(handle, opened);
    if (error == FileError::None)
        error = disk::Status(native, named);
    // The name vanished after the opening. Busy makes OpenAndLock try again, which then creates
    // the file or reports it missing.
    if (error != FileError::None)
        return error == FileError::NotFound ? FileError::Busy : error;
    // Inode numbers are unique only within one device, so both must agree.
    return opened.st_ino == named.st_ino && opened.st_dev == named.st_dev ? FileError::None : FileError::Busy;
}

// Other programs hold a file for moments only, so it is worth a short wait.
FileError OpenAndLock(const std::string& native, int flags, TFile::Share share, int& handle)
{
    constexpr int patience = 500, pause = 2;
    const int64_t start = host::Milliseconds();
    for (;;) {
        // O_NONBLOCK keeps the opening from hanging if the name has become a pipe since it was
        // checked. An error of the opening itself ends the attempts at once.
        if (const FileError error = disk::Open(native, flags | O_NONBLOCK, handle); error != FileError::None)
            return error;
        const FileError error = Lock(handle, native, share);
        if (error == FileError::None)
            return error;
        // The waiting must start from a new opening, since the name may by then stand for another
        // file.
        close(handle);
        if (error != FileError::Busy || host::Milliseconds() - start > patience)
            return error;
        host::Sleep(pause);
    }
}

FileError OpenHandle(std::string_view path, TFile::Access access, TFile::Create create, TFile::Share share, int& handle)
{
    std::string native;
    // Create::Always changes the file even with read access, because Open empties it; the handle
    // must then allow writing.
    const bool changes = access == TFile::Access::ReadWrite || create == TFile::Create::Always;
    const FileError found = (changes ? host::LocateToChange : host::Locate)(path, native);
    if (found != FileError::None && (found != FileError::NotFound || create == TFile::Create::Never))
        return found;
    if (changes && host::IsLinkOut(native)) {
        if (const FileError error = host::ReplaceLink(path, native); error != FileError::None)
            return error;
    }

    struct stat status = {};
    const FileError known = disk::Status(native, status);
    if (known != FileError::None && known != FileError::NotFound)
        return known;
    // The system would open a folder for reading, so this has to be refused here.
    if (known == FileError::None && !S_ISREG(status.st_mode))
        return FileError::Denied;
    // Tested by the owner's bit, as the system would let a privileged user write in spite of it.
    if (known == FileError::None && changes && !(status.st_mode & S_IWUSR))
        return FileError::ReadOnly;
    // O_TRUNC is left out on purpose of order: it would empty the file before the lock is held,
    // while another program may still be using it.
    const int flags = (changes ? O_RDWR : O_RDONLY) | (create == TFile::Create::Never ? 0 : O_CREAT);
    return OpenAndLock(native, flags, share, handle);
}

} // namespace

// The source is left with -1, so its destructor closes nothing.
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

bool TFile::Note(FileError error) const
{
    if (Failure == FileError::None)
        Failure = error;
    return error == FileError::None;
}

FileError TFile::Open(std::string_view path, Access access, Create create, Share share)
{
    Close();
    int handle = -1;
    Failure = OpenHandle(path, access, create, share, handle);
    if (Failure != FileError::None)
        return Failure;
    Handle = handle;
    Writable = access == Access::ReadWrite;
    // If the length cannot be read it is -1, which skips the emptying; the noted failure then
    // closes the file below.
    if (create == Create::Always && Length() > 0)
        SetLength(0);
    return Failure == FileError::None ? Failure : Close();
}

FileError TFile::Close()
{
    // The handle is given up before the call, so a second Close does nothing but return the same
    // failure.
    if (Handle >= 0)
        Note(disk::Close(std::exchange(Handle, -1)));
    Writable = false;
    return Failure;
}

size_t TFile::Read(void* to, size_t size)
{
    size_t done = 0;
    Note(disk::Read(Handle, to, size, done));
    return done;
}

size_t TFile::Write(const void* from, size_t size)
{
    size_t written = 0;
    // Without write access the answer is 0 and no error is noted.
    if (Writable)
        Note(disk::Write(Handle, from, size, written));
    return written;
}

int64_t TFile::Position() const
{
    return lseek(Handle, 0, SEEK_CUR);
}

bool TFile::Seek(int64_t position)
{
    // A place behind the end is accepted; a later write there leaves zeros in the gap.
    return position >= 0 && lseek(Handle, position, SEEK_SET) == position;
}

bool TFile::SeekToEnd()
{
    return lseek(Handle, 0, SEEK_END) >= 0;
}

int64_t TFile::Length() const
{
    struct stat status = {};
    return Note(disk::Status(Handle, status)) ? status.st_size : -1;
}

bool TFile::SetLength(int64_t length)
{
    return Note(disk::SetLength(Handle, length));
}

bool TFile::Flush()
{
    return Note(disk::Flush(Handle));
}
