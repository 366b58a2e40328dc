#pragma once
// Files and folders of the machine, by the system's paths (see paths.h).

#include "platform/host/files/paths.h"

#include <cstddef>
#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

enum class FileError
{
    None,
    NotFound,
    Exists,
    ReadOnly,
    Busy,
    NotEmpty,
    Denied,
    DiskFull,
    BadName,
    OtherDrive, // a folder moves only within its drive
    Failed
};

// "Not there" and "could not find out" are two answers, and only the first lets anybody make a file.
enum class Presence
{
    There,
    NotThere,
    Unknown
};

struct FileTime
{
    int64_t Seconds = 0; // since 1970, UTC
};

struct FileInfo
{
    std::string Name; // as the folder holds it
    int64_t Size = 0;
    bool Folder = false;
    bool ReadOnly = false;
    bool Link = false; // leads elsewhere: whoever walks a tree passes it by
    FileTime Created, Changed, Used;
};

// An open file: bytes at a position. Owns its handle.
class TFile
{
public:
    enum class Access
    {
        Read,
        ReadWrite
    };
    enum class Create
    {
        Never,
        WhenMissing,
        Always // an existing file is emptied
    };
    enum class Share
    {
        Exclusive, // no second opening, here or in another process
        Free
    };

    TFile() = default;
    TFile(TFile&& other) noexcept;
    TFile& operator=(TFile&& other) noexcept;
    ~TFile();

    FileError Open(std::string_view path, Access access, Create create = Create::Never, Share share = Share::Free);
    FileError Close();                          // the last chance to hear that a write failed
    FileError Error() const { return Failure; } // the first failure since it was opened, or why it did not open
    bool IsOpen() const { return Handle >= 0; }
    bool CanWrite() const { return Writable; }

    // How many bytes were moved; less than asked for at the end of the file or after an error.
    size_t Read(void* to, size_t size);
    size_t Write(const void* from, size_t size);

    int64_t Position() const;
    bool Seek(int64_t position);
    bool SeekToEnd();
    int64_t Length() const; // -1 when the disk does not tell
    bool SetLength(int64_t length);
    bool Flush(); // on the disk when it answers true

private:
    bool Note(FileError error) const; // true for none

    int Handle = -1;
    bool Writable = false;
    mutable FileError Failure = FileError::None;
};

namespace host {

Presence AskForFile(std::string_view path); // a file, never a folder
Presence AskForFolder(std::string_view path);
// Surely there. False is no leave to make one.
bool FileExists(std::string_view path);
bool FolderExists(std::string_view path);
FileError GetFileInfo(std::string_view path, FileInfo& info);

// What a folder (the current one when empty) holds and the mask finds, sorted by name, without hidden entries.
enum class ListKind
{
    Files,
    Folders,
    Both
};
std::vector<FileInfo> ListFolder(std::string_view folder, std::string_view mask = "*", ListKind kind = ListKind::Both);
// The same for whoever must know that the list is whole.
FileError ListFolder(std::string_view folder, std::string_view mask, ListKind kind, std::vector<FileInfo>& list);

// The mark keeps a file from being written, replaced and deleted. Folders have none.
FileError SetReadOnly(std::string_view path, bool readOnly);
FileError SetFileDate(std::string_view path, FileTime date); // for files that are taken out of an archive
FileError DeleteFile(std::string_view path);
FileError TrashFile(std::string_view path); // where the user can get it back

enum class Existing
{
    Refuse,
    Replace
};
// Moves a file or a folder. A target is replaced in one step, or left as it was.
FileError MoveFile(std::string_view from, std::string_view to, Existing target = Existing::Refuse);
// The copy keeps the date and, where the disk can hold it, the read-only mark. The target is replaced whole or left as
// it was.
FileError CopyFile(std::string_view from, std::string_view to);

FileError CreateFolder(std::string_view path); // makes missing parents; Exists when it is there
FileError RemoveFolder(std::string_view path); // refuses a folder that holds anything
FileError RemoveTree(std::string_view path);   // does not follow links

// From where `from` stands to its end.
bool CopyContent(TFile& from, TFile& to);
FileError ReadWholeFile(std::string_view path, std::string& content);

// Replaces a file safely: `write` fills a new file beside it, which is flushed and then takes the old one's place.
// When anything fails, `write` answering false included, the old file stays as it was. While `write` runs, no other
// program replaces the same file, so it may read the old one and write it changed.
FileError ReplaceFile(std::string_view path, const std::function<bool(TFile&)>& write);
FileError ReplaceFile(std::string_view path, std::string_view content);
// For who has the old file open alone: `held` is the new one afterwards, and nobody else came in between.
FileError ReplaceHeldFile(std::string_view path, const std::function<bool(TFile&)>& write, TFile& held);

} // namespace host

// Lets tests break the disk: the n-th write, change of length, flush, rename or delete from now on fails (0: none).
// To break every kind of call, each in turn, see platform/testing/broken_disk.h.
namespace host::testing {
void FailOperation(int n, FileError error = FileError::DiskFull);
void StopAtOperation(int n); // that one and all after it fail, as if the program had been stopped there
int CountOperations();       // since the last of these calls
} // namespace host::testing
