// Finds what a path names on the machine, in any letter case.

#include "platform/host/files/disk.h"
#include "platform/host/files/folder_names.h"
#include "platform/host/text.h"

#include <algorithm>
#include <sys/stat.h>

namespace host {

namespace {

FileError LookFor(const std::string& native)
{
    struct stat status = {};
    return disk::Status(native, status, disk::Links::Show);
}

std::string Below(const std::string& folder, const std::string& name)
{
    return folder == "/" ? folder + name : folder + '/' + name;
}

// Goes from a folder that is there to its entry.
FileError StepInto(std::string& native, std::string_view name)
{
    std::string entry = ToUtf8(name);
    FileError found = LookFor(Below(native, entry));
    if (found == FileError::NotFound)
        found = FindEntry(native, name, entry);
    native = Below(native, entry);
    return found;
}

} // namespace

// Old machines could not hold such a name, and masks would find it by mistake.
bool MayBeMade(std::string_view name)
{
    return name.find_first_of("*?\"<>|:") == std::string_view::npos &&
           std::none_of(name.begin(), name.end(), [](char c) { return c >= 0 && c < ' '; });
}

FileError Locate(std::string_view path, std::string& native)
{
    native.clear();
    if (path.empty())
        return FileError::NotFound;
    if (path.find('\0') != std::string_view::npos)
        return FileError::BadName;
    const std::string full = FullPath(path);
    if (const FileError error = FindDriveFolder(full[0], native); error != FileError::None)
        return error;
    std::string_view rest = std::string_view(full).substr(3);
    std::string names = ToUtf8(rest);
    std::replace(names.begin(), names.end(), '\\', '/');
    const std::string exact = names.empty() ? native : Below(native, names);
    if (const FileError found = LookFor(exact); found != FileError::NotFound) {
        native = exact;
        return found;
    }

    FileError found = LookFor(native);
    while (!rest.empty() && (found == FileError::None || found == FileError::NotFound)) {
        const std::string_view name = rest.substr(0, rest.find('\\'));
        rest.remove_prefix(std::min(name.size() + 1, rest.size()));
        if (found == FileError::None)
            found = StepInto(native, name);
        else
            native = Below(native, ToUtf8(name));
        if (found == FileError::NotFound && !MayBeMade(name))
            return FileError::BadName;
    }
    return found;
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
