/*
 * Maps drive letters to folders of the host and back, by the sections of machine.ini in the home
 * folder. TheDrives keeps one table for the process and reads it anew when Stamp differs; lookups
 * of letters go through it. The drive "@" is answered from HomeFolder alone, because ReadDrives
 * opens its settings through that drive and would otherwise need the table it is making.
 */
#include "platform/host/disk.h"
#include "platform/host/settings.h"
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
};
using DriveTable = std::array<Drive, 26>;

constexpr std::string_view SectionStart = "Drive ";

std::string Variable(const char* name)
{
    const char* value = std::getenv(name);
    return value ? value : "";
}

DriveKind KindNamed(std::string_view name)
{
    if (SameNoCase(name, "removable"))
        return DriveKind::Removable;
    // Other words, and none at all, mean a fixed drive.
    return SameNoCase(name, "cd") ? DriveKind::Cdrom : DriveKind::Fixed;
}

// A folder in the settings may begin with `~/`, or lie beside the settings file.
std::string Absolute(const std::string& folder)
{
    // "~/zt" keeps its slash and becomes HOME plus "/zt". An absolute folder passes the next step
    // whole, since joining two paths drops the left one then.
    if (folder.starts_with("~/"))
        return Variable("HOME") + folder.substr(1);
    return (fs::path(HomeFolder()) / folder).lexically_normal().string();
}

DriveTable ReadDrives()
{
    DriveTable drives;
    // C exists without any settings; a section "Drive C" can still move it.
    drives['C' - 'A'] = {HomeFolder() + "/C", DriveKind::Fixed};
    const TProfile settings("@:\\machine.ini");
    for (const std::string& section : settings.Sections()) {
        // Exactly one character may follow: "Drive D" sets entry 3, "Drive DD" is passed over.
        if (section.size() != SectionStart.size() + 1 ||
            !SameNoCase(section.substr(0, section.size() - 1), SectionStart))
            continue;
        const char letter = UpperChar(section.back());
        std::string folder = settings.GetString(section, "Folder");
        if (letter < 'A' || letter > 'Z' || folder.empty())
            continue;
        folder = Absolute(folder);
        while (folder.size() > 1 && folder.back() == '/')
            folder.pop_back();
        drives[letter - 'A'] = {folder, KindNamed(settings.GetString(section, "Kind"))};
    }
    return drives;
}

// What tells that the settings are others than before.
std::string Stamp()
{
    const std::string home = HomeFolder();
    struct stat status = {};
    if (stat((home + "/machine.ini").c_str(), &status) != 0)
        return home;
    // The inode tells a file that was replaced by one of the same size and time.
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

std::shared_ptr<const DriveTable> TheDrives()
{
    static std::mutex lock;
    static std::string stamp;
    static std::shared_ptr<const DriveTable> drives;

    // Taken before the reading: a change during it gives another stamp next time, and the table is
    // read again.
    const std::string now = Stamp();
    {
        const std::lock_guard guard(lock);
        if (stamp == now)
            return drives;
    }
    const auto read = std::make_shared<const DriveTable>(ReadDrives());
    {
        const std::lock_guard guard(lock);
        // Published before the program folder is made, since CreateFolder looks up drive C and
        // comes back here; for the same reason the lock is free by then. Callers still holding the
        // older table keep it alive through their pointer.
        stamp = now;
        drives = read;
    }
    PrepareProgramFolder((*read)['C' - 'A'].Folder);
    return read;
}

Drive FindDrive(char letter)
{
    letter = UpperChar(letter);
    return letter >= 'A' && letter <= 'Z' ? (*TheDrives())[letter - 'A'] : Drive();
}

} // namespace

std::string HomeFolder()
{
    if (std::string home = Variable("ZENTARA_HOME"); !home.empty())
        return home;
    return Variable("HOME") + "/.local/share/zentara";
}

std::string DriveFolder(char letter)
{
    if (letter != '@')
        return FindDrive(letter).Folder;
    std::error_code error;
    fs::create_directories(HomeFolder(), error);
    return HomeFolder();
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
        if ((*drives)[i].Kind != DriveKind::None)
            letters.push_back(static_cast<char>('A' + i));
    return letters;
}

std::string FromNativePath(std::string_view native)
{
    std::error_code error;
    const fs::path wanted = fs::weakly_canonical(fs::absolute(native, error), error);
    const auto drives = TheDrives();
    std::string best;
    size_t longest = 0;
    for (size_t i = 0; i < drives->size(); ++i) {
        if ((*drives)[i].Folder.empty())
            continue;
        const fs::path folder = fs::weakly_canonical((*drives)[i].Folder, error);
        const fs::path inside = wanted.lexically_relative(folder);
        // The deepest folder wins: with C at "/h/C" and D at "/h/C/d", the file "/h/C/d/x" belongs
        // to D. A path outside every drive leaves the result empty.
        if (inside.empty() || *inside.begin() == ".." || folder.native().size() <= longest)
            continue;
        longest = folder.native().size();
        const std::string drive = std::string(1, static_cast<char>('A' + i)) + ":\\";
        best = FullPath(drive + (inside == "." ? "" : FromUtf8(inside.string())));
    }
    return best;
}

} // namespace host
