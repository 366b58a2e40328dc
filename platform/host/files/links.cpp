// A meeting's folder may come from anywhere, with links in it. Links above it are this machine's own way to lay out its
// data, and are followed; those inside lead no write out of it.

#include "platform/host/files/disk.h"
#include "platform/host/text.h"

#include <filesystem>

namespace fs = std::filesystem;

namespace host {

namespace {

// The folder that no link may lead out of: the meeting's, or for what lies above meetings the one that holds it. Empty
// outside the data of users.
fs::path HomeOf(const std::string& native)
{
    constexpr std::string_view root = "/ZT5XDATA/";
    constexpr int below = 2; // user and meeting
    const size_t found = Upper(native).rfind(root);
    if (found == std::string::npos)
        return {};
    size_t end = found + root.size() - 1;
    for (int level = 0; level < below; ++level) {
        const size_t next = native.find('/', end + 1);
        if (next == std::string::npos)
            break;
        end = next;
    }
    return native.substr(0, end);
}

bool IsIn(const fs::path& folder, const fs::path& path)
{
    std::error_code error;
    const fs::path home = fs::weakly_canonical(folder, error), there = fs::weakly_canonical(path, error);
    return !error && std::mismatch(home.begin(), home.end(), there.begin(), there.end()).first == home.end();
}

// Where it leads, also to what is not there yet.
fs::path Behind(fs::path link)
{
    constexpr int most = 40;
    std::error_code error;
    for (int i = 0; i < most && fs::is_symlink(link, error); ++i)
        link = link.parent_path() / fs::read_symlink(link, error);
    return link;
}

} // namespace

FileError LocateToChange(std::string_view path, std::string& native)
{
    const FileError found = Locate(path, native);
    if (found != FileError::None && found != FileError::NotFound)
        return found;
    const fs::path home = HomeOf(native);
    return home.empty() || IsIn(home, fs::path(native).parent_path()) ? found : FileError::Denied;
}

bool IsLinkOut(const std::string& native)
{
    std::error_code error;
    const fs::path home = HomeOf(native);
    return !home.empty() && fs::is_symlink(native, error) && !IsIn(home, Behind(native));
}

} // namespace host
