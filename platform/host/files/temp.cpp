#include "platform/host/files/paths.h"

#include "platform/host/files/disk.h"

#include <fcntl.h>
#include <filesystem>
#include <mutex>
#include <string>
#include <sys/file.h>
#include <unistd.h>
#include <utility>

namespace fs = std::filesystem;

namespace host {

namespace {

constexpr std::string_view Root = "C:\\ZT5XWIN\\ZT5XTEMP";

// A folder that stays locked while its process lives, so that others can tell what a broken-off one has left.
class OwnFolder
{
public:
    OwnFolder() = default;
    ~OwnFolder();
    OwnFolder(const OwnFolder&) = delete;
    OwnFolder& operator=(const OwnFolder&) = delete;

    bool IsThere() const { return Lock >= 0 && FolderExists(Path); }
    void Make();

    std::string Path = std::string(Root);

private:
    std::string Native;
    int Lock = -1;
};

int LockFolder(const std::string& native)
{
    const int folder = open(native.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (folder >= 0 && flock(folder, LOCK_EX | LOCK_NB) == 0)
        return folder;
    if (folder >= 0)
        close(folder);
    return -1;
}

void RemoveAbandoned(const std::string& root)
{
    std::error_code error;
    for (const auto& entry : fs::directory_iterator(root, error)) {
        const int lock = LockFolder(entry.path());
        if (lock < 0)
            continue;
        fs::remove_all(entry.path(), error);
        close(lock);
    }
}

void OwnFolder::Make()
{
    CreateFolder(Root);
    const std::string root = NativePath(Root);
    if (Lock >= 0)
        close(std::exchange(Lock, -1));
    Path = Root;
    if (root.empty()) // the drive is not to be had
        return;
    RemoveAbandoned(root);
    // Another process may take a new folder for an abandoned one, as long as it is not locked.
    for (int tries = 0; tries < 10 && Lock < 0; ++tries) {
        std::string name = root + "/XXXXXX";
        if (!mkdtemp(name.data()))
            return;
        Lock = LockFolder(name);
        if (Lock >= 0 && !fs::exists(name)) {
            close(Lock);
            Lock = -1;
        }
        Native = name;
    }
    Path = JoinPath(Root, Native.substr(Native.rfind('/') + 1));
}

OwnFolder::~OwnFolder()
{
    std::error_code error;
    if (!Native.empty())
        fs::remove_all(Native, error);
    if (Lock >= 0)
        close(Lock);
}

} // namespace

std::string TempFolder()
{
    static std::mutex lock;
    static OwnFolder folder;
    const std::lock_guard guard(lock);
    if (!folder.IsThere()) // yet, or somebody has tidied up
        folder.Make();
    return folder.Path;
}

} // namespace host
