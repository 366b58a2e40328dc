#include "platform/host/files/folder_names.h"

#include "platform/host/clock.h"
#include "platform/host/files/disk.h"
#include "platform/host/text.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <list>
#include <mutex>
#include <set>
#include <sys/inotify.h>
#include <sys/stat.h>
#include <unistd.h>
#include <utility>

namespace host {

namespace {

struct Folder
{
    dev_t Device = 0;
    ino_t Number = 0;
    int Watch = -1;
    int64_t ReadAt = 0;
    FileError Failure = FileError::None;
    std::set<std::pair<std::string, std::string>> Names; // in capitals, and as the folder holds it

    void Add(const char* name) { Names.emplace(Upper(FromUtf8(name)), name); }
    void Remove(const char* name) { Names.erase({Upper(FromUtf8(name)), name}); }
};

// The names in the folders asked for last. The machine tells of every change before the next question is answered.
class KnownFolders
{
public:
    KnownFolders() : Notices(inotify_init1(IN_NONBLOCK | IN_CLOEXEC)) {}
    ~KnownFolders() { close(Notices); }
    KnownFolders(const KnownFolders&) = delete;
    KnownFolders& operator=(const KnownFolders&) = delete;

    FileError Find(const std::string& path, std::string_view name, std::string& entry)
    {
        struct stat status = {};
        if (const FileError error = disk::Status(path, status); error != FileError::None)
            return error;
        const std::string wanted = Upper(name);
        const std::lock_guard guard(Lock);
        ApplyNotices();
        const Folder& folder = Get(path, status);
        if (folder.Failure != FileError::None)
            return folder.Failure;
        const auto found = folder.Names.lower_bound({wanted, ""});
        if (found == folder.Names.end() || found->first != wanted)
            return FileError::NotFound;
        entry = found->second;
        return FileError::None;
    }

private:
    const Folder& Get(const std::string& path, const struct stat& status)
    {
        // Other machines' changes to a folder on the network are told by no one.
        constexpr int64_t longest = 1000;
        constexpr size_t most = 16;
        const auto known = std::find_if(Folders.begin(), Folders.end(), [&](const Folder& folder) {
            return folder.Device == status.st_dev && folder.Number == status.st_ino;
        });
        if (known != Folders.end() && known->Watch >= 0 && known->Failure == FileError::None &&
            Milliseconds() - known->ReadAt < longest)
            return *known;
        if (known != Folders.end())
            Folders.erase(known);
        else if (Folders.size() == most)
            Forget(Folders.front().Watch);
        return Folders.emplace_back(Read(path, status));
    }

    Folder Read(const std::string& path, const struct stat& status) const
    {
        constexpr uint32_t changes = IN_CREATE | IN_DELETE | IN_MOVED_FROM | IN_MOVED_TO | IN_ONLYDIR;
        Folder folder = {status.st_dev, status.st_ino, inotify_add_watch(Notices, path.c_str(), changes),
                         Milliseconds()};
        std::vector<disk::Entry> entries;
        folder.Failure = disk::ReadFolder(path, entries);
        for (const disk::Entry& entry : entries)
            folder.Add(entry.Name.c_str());
        return folder;
    }

    void Forget(int watch)
    {
        inotify_rm_watch(Notices, watch);
        Folders.remove_if([&](const Folder& folder) { return folder.Watch == watch; });
    }

    void ApplyNotices()
    {
        alignas(inotify_event) std::array<char, 16384> block;
        for (;;) {
            const ssize_t size = read(Notices, block.data(), block.size());
            if (size <= 0)
                return;
            for (ssize_t at = 0; at < size;) {
                const auto* notice = reinterpret_cast<const inotify_event*>(block.data() + at);
                Apply(*notice);
                at += static_cast<ssize_t>(sizeof(inotify_event) + notice->len);
            }
        }
    }

    void Apply(const inotify_event& notice)
    {
        if (notice.mask & IN_Q_OVERFLOW)
            Folders.clear();
        if (notice.mask & IN_IGNORED) // the folder is gone
            Folders.remove_if([&](const Folder& folder) { return folder.Watch == notice.wd; });
        for (Folder& folder : Folders) {
            if (folder.Watch != notice.wd || notice.len == 0)
                continue;
            if (notice.mask & (IN_CREATE | IN_MOVED_TO))
                folder.Add(notice.name);
            else
                folder.Remove(notice.name);
        }
    }

    std::mutex Lock;
    const int Notices;
    std::list<Folder> Folders;
};

} // namespace

FileError FindEntry(const std::string& folder, std::string_view name, std::string& entry)
{
    static KnownFolders known;
    return known.Find(folder, name, entry);
}

} // namespace host
