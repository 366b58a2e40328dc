#include "platform/host/files/paths.h"

#include "platform/host/files/disk.h"
#include "platform/host/text.h"

#include <algorithm>
#include <filesystem>
#include <mutex>

namespace host {

namespace {

bool IsSlash(char c)
{
    return c == '\\' || c == '/';
}

bool HasDrive(std::string_view path)
{
    return path.size() >= 2 && path[1] == ':';
}

// Takes the first name off the front, without the blanks and dots at its end.
std::string_view TakeName(std::string_view& path)
{
    size_t length = 0;
    while (length < path.size() && !IsSlash(path[length]))
        ++length;
    std::string_view name = path.substr(0, length);
    path.remove_prefix(std::min(length + 1, path.size()));
    if (name != "..")
        name = name.substr(0, name.find_last_not_of(" .") + 1);
    return name;
}

// `folder` is whole. Adds the names of `path` to it.
std::string Walk(std::string folder, std::string_view path)
{
    while (!path.empty()) {
        const std::string_view name = TakeName(path);
        if (name == "..") {
            folder.erase(std::max<size_t>(folder.rfind('\\'), 2));
            if (folder.size() == 2)
                folder += '\\';
        } else if (!name.empty()) {
            folder = JoinPath(folder, name);
        }
    }
    return folder;
}

std::string StartFolder()
{
    std::error_code error;
    const std::string called = FromNativePath(std::filesystem::current_path(error).string());
    const std::vector<char> drives = Drives();
    const bool held = !called.empty() && std::find(drives.begin(), drives.end(), called[0]) != drives.end();
    return held ? called : "C:\\ZT5XWIN";
}

struct Current
{
    std::mutex Lock;
    std::string Folder;
};

Current& TheCurrent()
{
    static Current current;
    return current;
}

std::string ProgramName()
{
    std::error_code error;
    return Upper(FromUtf8(std::filesystem::read_symlink("/proc/self/exe", error).filename().string()));
}

} // namespace

PathParts SplitPath(std::string_view path)
{
    PathParts parts;
    if (HasDrive(path)) {
        parts.Drive = path.substr(0, 2);
        path.remove_prefix(2);
    }
    size_t name = path.size();
    while (name > 0 && !IsSlash(path[name - 1]))
        --name;
    parts.Dir = path.substr(0, name);
    path.remove_prefix(name);
    const size_t dot = path == "." || path == ".." ? std::string_view::npos : path.rfind('.');
    parts.Name = path.substr(0, dot);
    parts.Ext = dot == std::string_view::npos ? "" : path.substr(dot);
    return parts;
}

std::string FolderOf(std::string_view path)
{
    const PathParts parts = SplitPath(path);
    return parts.Drive + parts.Dir;
}

std::string JoinPath(std::string_view folder, std::string_view name)
{
    std::string path(folder);
    if (!path.empty() && !IsSlash(path.back()) && path.back() != ':')
        path += '\\';
    return path += name;
}

std::string FullPath(std::string_view path)
{
    const bool hasDrive = HasDrive(path);
    const std::string root = hasDrive ? std::string(1, UpperChar(path[0])) + ":\\" : "";
    if (hasDrive)
        path.remove_prefix(2);
    const bool fromRoot = !path.empty() && IsSlash(path[0]);
    if (hasDrive && fromRoot)
        return Walk(root, path);
    const std::string current = CurrentFolder();
    if (hasDrive && root[0] != current[0])
        return Walk(root, path);
    return Walk(fromRoot ? current.substr(0, 3) : current, path);
}

std::string CurrentFolder()
{
    Current& current = TheCurrent();
    {
        const std::lock_guard guard(current.Lock);
        if (!current.Folder.empty())
            return current.Folder;
    }
    const std::string folder = StartFolder();
    const std::lock_guard guard(current.Lock);
    if (current.Folder.empty())
        current.Folder = folder;
    return current.Folder;
}

bool SetCurrentFolder(std::string_view path)
{
    if (!FolderExists(path))
        return false;
    const std::string folder = FullPath(path);
    Current& current = TheCurrent();
    const std::lock_guard guard(current.Lock);
    current.Folder = folder;
    return true;
}

std::string ProgramPath()
{
    static const std::string path = "C:\\ZT5XWIN\\" + ProgramName() + ".EXE";
    return path;
}

bool MatchMask(std::string_view name, std::string_view mask, MaskRules rules)
{
    // After a `*`, a mismatch goes back to it and lets it take one character more.
    size_t at = 0, inMask = 0, afterStar = std::string_view::npos, taken = 0;
    while (at < name.size()) {
        if (inMask < mask.size() && mask[inMask] == '*') {
            afterStar = ++inMask;
            taken = at;
        } else if (inMask < mask.size() && (mask[inMask] == '?' || mask[inMask] == name[at] ||
                                            (rules.AnyCase && UpperChar(mask[inMask]) == UpperChar(name[at])))) {
            ++inMask;
            ++at;
        } else if (afterStar != std::string_view::npos) {
            inMask = afterStar;
            at = ++taken;
        } else {
            return false;
        }
    }
    const std::string_view rest = mask.substr(inMask);
    return rest.find_first_not_of(rules.TrailingMarkMayBeEmpty ? "*?" : "*") == std::string_view::npos;
}

std::string NativePath(std::string_view path)
{
    std::string native;
    const FileError found = Locate(path, native);
    return found == FileError::None || found == FileError::NotFound ? native : "";
}

} // namespace host
