#pragma once
// For platform/host alone: where a path lies on the machine, and the calls to its disk. All of them pass here, so that
// tests can break each one.

#include "platform/host/files/files.h"

#include <string>
#include <string_view>
#include <vector>

struct stat;

namespace host {

// The folder or file in the host's own writing. None: it is there. NotFound: `native` is where it would be made.
FileError Locate(std::string_view path, std::string& native);

// The same for whoever will make, write, mark or remove it: refuses what a link inside a meeting's folder leads out to.
FileError LocateToChange(std::string_view path, std::string& native);
FileError ReplaceLink(std::string_view path, const std::string& native); // by a file with the same content
bool IsLinkOut(const std::string& native); // a link of that kind itself, which may be replaced but not written through

bool IsDriveRoot(std::string_view path);

// Whether a path of the system can say this name of the host's.
bool CanBeSaid(const std::string& nativeName);
bool MayBeMade(std::string_view name); // with such a name

FileError ReadInfo(const std::string& native, FileInfo& info);

// The folder of this system's settings, ZENTARA_HOME. Paths reach it as the drive `@:`, which no one sees.
std::string HomeFolder();

// The folder that a drive letter stands for; empty when it stands for none.
std::string DriveFolder(char letter);
FileError FindDriveFolder(char letter, std::string& native); // fails while the settings cannot be read

FileError LocateFolder(std::string_view path, std::string& native); // one that is to go: no link, and no drive
FileError CheckTree(const std::string& native); // whether it can go: all can be read, and no file bears the mark
FileError RemoveAll(const std::string& native); // does not follow links
FileError DoubleTree(const std::string& from, const std::string& to);

FileError MoveToTrash(const std::string& native);
// What was put in the trash under a second name, before it goes from its place.
class InTrash
{
public:
    FileError Double(const std::string& native);
    void TakeBack();

private:
    std::vector<std::string> Names; // those in the trash, and their notes
};

// May this file be written, replaced or deleted? A missing one may, and so may a link that leads out.
FileError CheckChange(const std::string& native);

} // namespace host

namespace host::disk {

struct Call
{
    enum Kind
    {
        Open,
        Ask,
        Read,
        Close,
        Write,
        SetLength,
        Flush,
        Rename,
        Delete,
        MakeFolder,
        Link
    };
    Kind What;
    int File = -1;
    std::string_view Path = {}, Target = {};
    size_t Size = 0; // what is written, or the new length
};
// Hears of each call before it is made, and answers what it shall fail with. For tests; null: nobody.
using Watcher = FileError (*)(const Call&);
void Watch(Watcher watcher);
FileError Announce(const Call& call); // for the calls that have no function here

FileError ErrorOf(int number); // an errno
FileError Open(const std::string& native, int flags, int& file);
FileError Close(int file); // the handle is gone in any case
enum class Links
{
    Follow,
    Show
};
FileError Status(const std::string& native, struct stat& status, Links links = Links::Follow);
FileError Status(int file, struct stat& status);
FileError Read(int file, void* to, size_t size, size_t& done);
struct Entry
{
    std::string Name; // in the host's own writing
    unsigned char Type;
};
FileError ReadFolder(const std::string& native, std::vector<Entry>& entries);
FileError MakeFolder(const std::string& native);
FileError Write(int file, const void* from, size_t size, size_t& written);
FileError SetLength(int file, int64_t length);
FileError Flush(int file);
FileError FlushFolderOf(const std::string& native);
// A change of a folder's entry is done once the folder is flushed.
inline FileError Settled(FileError change, const std::string& native)
{
    return change == FileError::None ? FlushFolderOf(native) : change;
}
enum class Target
{
    Keep, // an existing one is an error
    Replace
};
FileError Rename(const std::string& from, const std::string& to, Target target);
FileError Swap(const std::string& one, const std::string& other);
FileError Link(const std::string& from, const std::string& to); // a second name
FileError Delete(const std::string& native);                    // a file, a link or an empty folder

} // namespace host::disk
