/*
 * Translates between drive letters and the machine's folders. The table of drives starts with
 * built-in entries, takes more from the `Drive` sections of machine.ini, and is kept until Stamp
 * shows that the settings have changed. FindDriveFolder leads from a letter to its folder,
 * FromNativePath from a folder or file back to a drive path. The drive `@` must be answered
 * without the table, because reading the table opens machine.ini through that very drive.
 */
#include "platform/host/files/disk.h"
#include "platform/host/ini.h"
#include "platform/host/text.h"

#include <array>
#include <cstdlib>
#include <filesystem>
#include <memory>
#include <mutex>
#include <sys/stat.h>

namespace fs = std::filesystem;

namespace host {

namespace {

struct Drive
{
    std::string Folder; // in the host's own writing
    DriveKind Kind = DriveKind::None;
    // False keeps the drive out of Drives(), though a path that names its letter still reaches it.
    bool Listed = true;
    FileError Missing = FileError::NotFound; // why it has no folder
};
using DriveTable = std::array<Drive, 26>;

constexpr std::string_view SectionStart = "Drive ";

std::string Variable(const char* name)
{
    const char* value = std::getenv(name);
    return value ? value : "";
}

// A missing or unknown kind counts as a fixed disk.
DriveKind KindNamed(std::string_view name)
{
    if (SameNoCase(name, "removable"))
        return DriveKind::Removable;
    return SameNoCase(name, "cd") ? DriveKind::Cdrom : DriveKind::Fixed;
}

// A folder in the settings may begin with `~/`, or lie beside the settings file.
std::string Absolute(const std::string& folder)
{
    if (folder.starts_with("~/"))
        return Variable("HOME") + folder.substr(1);
    // Joining with an absolute path drops the left side, so `/mnt/d` stays as it is, while
    // `disks/d` comes to lie in the home folder.
    return (fs::path(HomeFolder()) / folder).lexically_normal().string();
}

DriveTable ReadDrives(const IniText& settings)
{
    DriveTable drives;
    // These come first so that a section for the same letter can replace them. It replaces the
    // whole entry, which also makes the machine's drive a listed one.
    drives['C' - 'A'] = {HomeFolder() + "/C", DriveKind::Fixed};
    drives[MachineDrive - 'A'] = {"/", DriveKind::Fixed, false};
    for (const std::string& section : settings.Sections()) {
        // Fits `Drive D` or `drive d`: the start and exactly one more character.
        if (section.size() != SectionStart.size() + 1 ||
            !SameNoCase(section.substr(0, section.size() - 1), SectionStart))
            continue;
        const char letter = UpperChar(section.back());
        std::string folder = settings.Find(section, "Folder").value_or("");
        if (letter < 'A' || letter > 'Z' || folder.empty())
            continue;
        folder = Absolute(folder);
        // Leaves `/` whole but makes `/mnt/d/` into `/mnt/d`, since FromNativePath compares the
        // folders by their length.
        while (folder.size() > 1 && folder.back() == '/')
            folder.pop_back();
        drives[letter - 'A'] = {folder, KindNamed(settings.Find(section, "Kind").value_or(""))};
    }
    return drives;
}

// What tells that the settings are others than before.
std::string Stamp()
{
    const std::string home = HomeFolder();
    struct stat status = {};
    // Without the file the stamp is the home folder alone, so creating or removing machine.ini
    // changes it as well, and so does another ZENTARA_HOME.
    if (stat((home + "/machine.ini").c_str(), &status) != 0)
        return home;
    return home + '|' + std::to_string(status.st_ino) + '|' + std::to_string(status.st_size) + '|' +
           std::to_string(status.st_mtim.tv_sec) + '.' + std::to_string(status.st_mtim.tv_nsec);
}

// At the very first start there is no program folder yet.
void PrepareProgramFolder(const std::string& driveC)
{
    std::error_code error;
    fs::create_directories(driveC, error);
    for (const char* folder : {"SYSTEM", "HELP", "DOC"})
        CreateFolder(JoinPath("C:\\ZT5XWIN", folder));
}

// The result is shared and constant: a caller keeps its table even when another thread puts a
// newer one in place.
std::shared_ptr<const DriveTable> TheDrives()
{
    static std::mutex lock;
    static std::string stamp;
    static std::shared_ptr<const DriveTable> drives;

    // Taken before the settings are read. If they change during the reading, the table is stored
    // under the old stamp, and the next call reads again.
    const std::string now = Stamp();
    {
        const std::lock_guard guard(lock);
        if (stamp == now)
            return drives;
    }
    // The lock is not held here, for reading the file looks up a drive itself. Two threads may
    // therefore both read; the later one's table stays.
    std::string settings;
    if (const FileError error = ReadWholeFile("@:\\machine.ini", settings);
        error != FileError::None && error != FileError::NotFound) {
        // Settings that exist but cannot be read give every letter this error instead of the
        // built-in drives. That table is not kept, so the next call tries again.
        DriveTable unknown;
        unknown.fill({.Missing = error});
        return std::make_shared<const DriveTable>(unknown);
    }
    const auto read = std::make_shared<const DriveTable>(ReadDrives(IniText(settings)));
    {
        const std::lock_guard guard(lock);
        stamp = now;
        drives = read;
    }
    // Comes after the table is stored and the lock released, so that a drive looked up while these
    // folders are made finds the table ready.
    PrepareProgramFolder((*read)['C' - 'A'].Folder);
    return read;
}

// What lies in a folder, as its drive says it; empty for what lies elsewhere or has a name that no path can say.
std::string PathOn(char letter, const fs::path& folder, const fs::path& native)
{
    // `/home/u/C/DOC/a.txt` on `/home/u/C` gives the parts `DOC` and `a.txt`. The folder itself
    // gives `.`, hence just `C:\`; a place outside begins with `..` and ends in an empty answer.
    const fs::path inside = native.lexically_relative(folder);
    std::string path = inside.empty() ? "" : std::string(1, letter) + ":\\";
    for (const fs::path& name : inside) {
        if (name == ".")
            break;
        if (name == ".." || !CanBeSaid(name))
            return "";
        path = JoinPath(path, FromUtf8(name.string()));
    }
    return path;
}

Drive FindDrive(char letter)
{
    letter = UpperChar(letter);
    // What is no letter gets an empty drive: no folder, kind None, missing as NotFound.
    return letter >= 'A' && letter <= 'Z' ? (*TheDrives())[letter - 'A'] : Drive();
}

} // namespace

std::string HomeFolder()
{
    if (std::string home = Variable("ZENTARA_HOME"); !home.empty())
        return home;
    return Variable("HOME") + "/.local/share/zentara";
}

FileError FindDriveFolder(char letter, std::string& native)
{
    if (letter == '@') {
        std::error_code error;
        fs::create_directories(native = HomeFolder(), error);
        return FileError::None;
    }
    const Drive drive = FindDrive(letter);
    native = drive.Folder;
    return native.empty() ? drive.Missing : FileError::None;
}

std::string DriveFolder(char letter)
{
    std::string native;
    FindDriveFolder(letter, native);
    return native;
}

DriveKind KindOfDrive(char letter)
{
    return FindDrive(letter).Kind;
}

std::vector<char> Drives()
{
    std::vector<char> letters;
    const auto drives = TheDrives();
    for (size_t i = 0; i < drives->size(); ++i)
        if ((*drives)[i].Kind != DriveKind::None && (*drives)[i].Listed)
            letters.push_back(static_cast<char>('A' + i));
    return letters;
}

std::string FromNativePath(std::string_view native)
{
    if (native.empty())
        return "";
    std::error_code error;
    fs::path given = fs::absolute(native, error).lexically_normal();
    if (!given.has_filename()) // it ended with a slash
        given = given.parent_path();
    // Resolves the links of the part that exists and keeps the rest, so a file still to be made
    // gets a path too.
    const fs::path real = fs::weakly_canonical(given, error);
    std::string path;
    size_t longest = 0;
    for (const char letter : Drives()) {
        const fs::path folder = DriveFolder(letter);
        // There may be links within the drive, or on the way to it.
        std::string found = PathOn(letter, folder, given);
        if (found.empty())
            found = PathOn(letter, fs::weakly_canonical(folder, error), real);
        // The drive with the longest folder wins. With C at `/home/u/C` and D at `/home/u/C/disk`,
        // a file in the latter is named on D. Of two equally long ones the first letter stays.
        if (found.empty() || folder.native().size() <= longest)
            continue;
        longest = folder.native().size();
        path = found;
    }
    // The machine's drive begins at `/` and would fit everything, so it is asked last, when no
    // listed drive has a path.
    return path.empty() ? PathOn(MachineDrive, DriveFolder(MachineDrive), given) : path;
}

} // namespace host
