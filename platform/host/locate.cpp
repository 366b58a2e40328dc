// Finds what a path names on the machine, in any letter case.

#include "platform/host/disk.h"
#include "platform/host/folder_names.h"
#include "platform/host/text.h"

#include <algorithm>
#include <sys/stat.h>

namespace host {

namespace {

bool IsThere(const std::string& native)
{
    struct stat status = {};
    return lstat(native.c_str(), &status) == 0;
}

std::string Below(const std::string& folder, const std::string& name)
{
    return folder == "/" ? folder + name : folder + '/' + name;
}

// Old machines could not hold such a name, and masks would find it by mistake.
bool MayBeMade(std::string_view name)
{
    return name.find_first_of("*?\"<>|:") == std::string_view::npos &&
           std::none_of(name.begin(), name.end(), [](char c) { return c >= 0 && c < ' '; });
}

} // namespace

FileError Locate(std::string_view path, std::string& native)
{
    native.clear();
    if (path.empty())
        return FileError::NotFound;
    if (path.find('\0') != std::string_view::npos)
        return FileError::BadName;
    const std::string full = FullPath(path);
    native = DriveFolder(full[0]);
    if (native.empty())
        return FileError::NotFound;
    std::string_view rest = std::string_view(full).substr(3);
    std::string names = ToUtf8(rest);
    std::replace(names.begin(), names.end(), '\\', '/');
    if (const std::string exact = names.empty() ? native : Below(native, names); IsThere(exact)) {
        native = exact;
        return FileError::None;
    }

    bool missing = !IsThere(native);
    while (!rest.empty()) {
        const std::string_view name = rest.substr(0, rest.find('\\'));
        rest.remove_prefix(std::min(name.size() + 1, rest.size()));
        std::string next = Below(native, ToUtf8(name));
        if (!missing && !IsThere(next)) {
            const std::string entry = FindEntry(native, name);
            missing = entry.empty();
            next = missing ? next : Below(native, entry);
        }
        if (missing && !MayBeMade(name))
            return FileError::BadName;
        native = next;
    }
    return missing ? FileError::NotFound : FileError::None;
}

bool IsDriveRoot(std::string_view path)
{
    return FullPath(path).size() == 3;
}

bool CanBeSaid(const std::string& nativeName)
{
    const std::string name = FromUtf8(nativeName);
    return ToUtf8(name) == nativeName && name.find('\\') == std::string::npos && name.back() != ' ' &&
           name.back() != '.';
}

} // namespace host
