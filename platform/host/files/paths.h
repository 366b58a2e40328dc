#pragma once
// Paths as the system writes them: `C:\ZT5XDATA\ANNA\BUDGET`, single bytes in Windows-1252. Each drive letter stands
// for a folder of the machine; names are found in any letter case.
//
// `machine.ini` (see settings.h) names the drives. Without it there is `C:`, the folder C beside that file.
//     [Drive D]
//     Folder=/media/usb
//     Kind=removable        (or cd; fixed when it is left out)
// `Z:` is the whole machine, unless it is named there, too: so a path can say what people pick or drop from anywhere,
// as `Z:\home\anna\Desktop\LOGO.PNG`.

#include <string>
#include <string_view>
#include <vector>

namespace host {

// The parts of a path. `Drive` is "C:", `Dir` ends with its backslash, `Ext` begins with its dot.
struct PathParts
{
    std::string Drive, Dir, Name, Ext;
};
PathParts SplitPath(std::string_view path);
std::string FolderOf(std::string_view path); // drive and folder, with the backslash; empty for a name alone
std::string JoinPath(std::string_view folder, std::string_view name);

// Makes a path whole from the current folder and resolves "." and "..". Nothing leads above a drive's root. A name
// loses the blanks and dots at its end, as ever in this system.
std::string FullPath(std::string_view path);

// One for the whole program. At the start it is the folder the program was called from, if one of `Drives` holds it, or
// else the program's own.
std::string CurrentFolder();
bool SetCurrentFolder(std::string_view path);

enum class DriveKind
{
    None,
    Fixed,
    Removable,
    Cdrom
};
DriveKind KindOfDrive(char letter);
// Where users and meetings may live, so without the drive of the whole machine.
std::vector<char> Drives();
inline constexpr char MachineDrive = 'Z';

// The program's own path, always `C:\ZT5XWIN\` and the program's name in capitals. The folder can be written and holds
// SYSTEM, HELP and DOC.
std::string ProgramPath();
// A folder for this process alone, removed when it ends. It is missing when the disk is full.
std::string TempFolder();

// Compares a whole text with a mask of `*` (any characters) and `?` (one character).
struct MaskRules
{
    bool AnyCase = true;
    bool TrailingMarkMayBeEmpty = true; // "P??" finds "P" and "PQ" too; "W?M" never finds "WM"
};
bool MatchMask(std::string_view name, std::string_view mask, MaskRules rules = {});

// For the few who hand a path to another program of the machine: the folder or file in the host's own writing (UTF-8).
// A name that does not exist yet keeps the letters given.
std::string NativePath(std::string_view path);
// Empty for a name with characters that no path can say.
std::string FromNativePath(std::string_view native);

} // namespace host
