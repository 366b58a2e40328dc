// Deleted files go where the desktop keeps them, in the form that its file managers know, so that the user can restore
// them there.

#include "platform/host/clock.h"
#include "platform/host/files/disk.h"
#include "platform/host/files/trees.h"

#include <array>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <string>

namespace fs = std::filesystem;

namespace host {

namespace {

// A variable that is set but empty counts as not set. With neither of the two the path is empty,
// and Put passes over it.
fs::path TrashOfDesktop()
{
    const char* data = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    if (data && *data)
        return fs::path(data) / "Trash";
    return home ? fs::path(home) / ".local/share/Trash" : fs::path();
}

// Works byte by byte, so a letter of two bytes in UTF-8 becomes two codes: a blank gives %20, and
// the bytes C3 A4 give %C3%A4. The slash stays, as the note holds a whole path.
std::string Escaped(const std::string& path)
{
    std::string escaped;
    for (const char c : path) {
        const bool plain = (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') ||
                           std::string_view("/-_.~").find(c) != std::string_view::npos;
        // Room for the percent sign, two digits and the closing null. A plain character stands
        // there already, with a null behind it.
        std::array<char, 4> code = {c, 0, 0, 0};
        // Without the cast a byte above 7F could be negative and would print as eight digits, cut
        // off to the wrong two.
        if (!plain)
            std::snprintf(code.data(), code.size(), "%%%02X", static_cast<unsigned char>(c));
        escaped += code.data();
    }
    return escaped;
}

// The text of a .trashinfo file: the path for restoring and the local time of deletion, with zeros
// in front, as in T09:07:05.
std::string Note(const std::string& native)
{
    const DateTime now = LocalTime();
    std::array<char, 64> date;
    std::snprintf(date.data(), date.size(), "%04d-%02d-%02dT%02d:%02d:%02d", now.Year, now.Month, now.Day, now.Hour,
                  now.Minute, now.Second);
    return "[Trash Info]\nPath=" + Escaped(native) + "\nDeletionDate=" + date.data() + "\n";
}

// Writes the note that makes a name in the trash ours, and answers the name.
std::string TakeName(const fs::path& trash, const fs::path& native)
{
    const std::string note = Note(native);
    for (int number = 1; number < 10000; ++number) {
        // The first try takes the plain name, later ones add a number: NOTE.TXT, NOTE.TXT.2,
        // NOTE.TXT.3, up to 9999.
        const std::string name = native.filename().string() + (number > 1 ? '.' + std::to_string(number) : "");
        const fs::path path = trash / "info" / (name + ".trashinfo");
        // The x makes the opening fail if the note exists. Looking and taking are thus one step,
        // and two processes cannot get the same name.
        FILE* file = std::fopen(path.c_str(), "wx");
        if (!file && errno == EEXIST)
            continue;
        if (!file)
            return "";
        const bool written = std::fwrite(note.data(), 1, note.size(), file) == note.size();
        // The file is closed whether or not the writing went well, and a full disk may show only
        // then. A note that is not whole is removed again.
        if (std::fclose(file) == 0 && written)
            return name;
        std::remove(path.c_str());
        return "";
    }
    return "";
}

// A rename does not reach another disk; there the tree is doubled and the source removed. The
// source goes only after the copy is complete, and a copy broken off is cleared away.
FileError Move(const std::string& from, const std::string& to)
{
    const FileError moved = disk::Rename(from, to, disk::Target::Keep);
    if (moved != FileError::OtherDrive)
        return moved;
    const FileError doubled = DoubleTree(from, to);
    if (doubled != FileError::None)
        RemoveAll(to);
    return doubled == FileError::None ? RemoveAll(from) : doubled;
}

using Act = FileError (*)(const std::string& from, const std::string& to);

// `name` gets the one that it has there.
FileError PutInto(const fs::path& trash, const std::string& native, Act act, std::string& name)
{
    std::error_code error;
    fs::create_directories(trash / "info", error);
    fs::create_directories(trash / "files", error);
    name = error ? "" : TakeName(trash, native);
    if (name.empty())
        return FileError::Denied;
    // The note comes before the file, because it is what reserves the name. If the act fails, the
    // note is withdrawn, or the trash would list something it does not hold.
    const FileError done = act(native, trash / "files" / name);
    if (done != FileError::None)
        fs::remove(trash / "info" / (name + ".trashinfo"), error);
    return done;
}

// Where the desktop has none, ours takes it.
FileError Put(const std::string& native, Act act, std::vector<std::string>& names)
{
    // The answer when no trash could be tried at all. Otherwise it is the error of the last one
    // tried, or None from the first that worked.
    FileError error = FileError::Denied;
    for (const fs::path& trash : {TrashOfDesktop(), fs::path(HomeFolder()) / "Trash"}) {
        std::string name;
        if (trash.empty() || (error = PutInto(trash, native, act, name)) != FileError::None)
            continue;
        // Content and note together, so that TakeBack can remove both. The list is filled on
        // success alone.
        names = {trash / "files" / name, trash / "info" / (name + ".trashinfo")};
        break;
    }
    return error;
}

} // namespace

FileError MoveToTrash(const std::string& native)
{
    std::vector<std::string> names;
    return disk::Settled(Put(native, Move, names), native);
}

// Leaves the original in its place. DoubleTree gives files a second name where the disk can, so
// this seldom costs space. The names are added to those of earlier calls, and one TakeBack undoes
// them all.
FileError InTrash::Double(const std::string& native)
{
    std::vector<std::string> names;
    const FileError error = Put(
        native,
        [](const std::string& from, const std::string& to) {
            const FileError doubled = DoubleTree(from, to);
            if (doubled != FileError::None)
                RemoveAll(to);
            return doubled;
        },
        names);
    Names.insert(Names.end(), names.begin(), names.end());
    return error;
}

// RemoveAll takes a missing entry for removed, so it does no harm if the user has emptied the
// trash meanwhile. The cleared list makes a second call do nothing.
void InTrash::TakeBack()
{
    for (const std::string& name : Names)
        RemoveAll(name);
    Names.clear();
}

FileError TrashFile(std::string_view path)
{
    std::string native;
    if (const FileError found = LocateToChange(path, native); found != FileError::None)
        return found;
    // Asked before anything moves, so a refused file stays where it is and no note is written.
    const FileError refused = CheckChange(native);
    return refused == FileError::None ? MoveToTrash(native) : refused;
}

// The file itself is neither moved nor changed, so unlike TrashFile this does not ask CheckChange.
FileError KeepInTrash(std::string_view path)
{
    std::string native;
    const FileError found = LocateToChange(path, native);
    return found == FileError::None ? InTrash().Double(native) : found;
}

} // namespace host
