/*
 * Takes a folder path apart into drive, data root, user, meeting and sub-meeting, and builds the
 * folders of these levels from the names. Each path getter extends the one above it through Below,
 * which passes an empty string on, so one level that is not set empties all paths beneath it. The
 * setters of names change their own level and leave the deeper ones standing. SetPath works on a
 * scratch object first, so it changes everything or nothing.
 */
#include "info/workspace/files/path_manager.h"

#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "core/util/files/path_names.h"
#include "platform/host/files/files.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

#include <vector>

namespace {

constexpr std::string_view usualDataRoot = "ZT5XDATA", templateFolder = "TEMPLATE";
constexpr size_t longestName = 255;

// Dots, colons and slashes are refused, since they could lead to another folder or add a level.
// "BUDGET.CON" fails here too, so SetMasterName takes the ending off before it asks.
bool IsLevelName(std::string_view name)
{
    return !name.empty() && name.size() <= longestName && name.find_first_of(".:\\/") == std::string_view::npos &&
           name.find_first_not_of(' ') != std::string_view::npos && _isValidName(name);
}

bool SetLevel(std::string& level, std::string_view name)
{
    level = std::string(IsLevelName(name) ? name : "");
    return !level.empty();
}

// The folder must come without a closing backslash. "C:\ZT5XDATA" and "ANNA" with `backslash` give
// "C:\ZT5XDATA\ANNA\".
std::string Below(const std::string& folder, std::string_view name, bool backslash)
{
    if (folder.empty() || name.empty())
        return {};
    return folder + '\\' + std::string(name) + (backslash ? "\\" : "");
}

// "c" and "C:" pass, "1:" does not. The size is tested first, so an empty name is never indexed.
bool IsDrive(std::string_view name)
{
    return (name.size() == 1 || (name.size() == 2 && name[1] == ':')) && host::UpperChar(name[0]) >= 'A' &&
           host::UpperChar(name[0]) <= 'Z';
}

// A level that is not set has an empty path; it is refused before the host is asked.
bool ChangeTo(const std::string& folder)
{
    return !folder.empty() && host::SetCurrentFolder(folder);
}

bool Exists(const std::string& folder)
{
    return !folder.empty() && host::FolderExists(folder);
}

} // namespace

CPathManager::CPathManager() : DataRoot(usualDataRoot) {}

// A refused path is not reported here: the object then has the usual data root and no levels.
CPathManager::CPathManager(std::string_view path, Kind kind) : CPathManager()
{
    SetPath(path, kind);
}

bool CPathManager::SetPath(std::string_view path, Kind kind)
{
    // The values are indexes into the names found, and Levels, 5, is the largest number of names
    // allowed.
    enum Level : size_t
    {
        OfDrive,
        OfRoot,
        OfUser,
        OfMeeting,
        OfSubMeeting,
        Levels
    };
    const std::vector<std::string_view> names = FolderNamesIn(path);
    if (names.empty() || names.size() > Levels || !IsDrive(names[OfDrive]))
        return false;
    // A single name is enough only with Kind::Drive. A longer path needs the colon after the
    // letter and a data root that could be a level's name.
    if (names.size() == 1 ? kind != Kind::Drive : !names[OfDrive].ends_with(':') || !IsLevelName(names[OfRoot]))
        return false;

    // For a bare drive the scratch object takes over this object's data root. "C:\ZT5XDATA\ANNA"
    // has three names, so only the user is set.
    CPathManager read;
    read.SetDrive(names[OfDrive]);
    read.DataRoot = names.size() > OfRoot ? std::string(names[OfRoot]) : DataRoot;
    if ((names.size() > OfUser && !read.SetUserName(names[OfUser])) ||
        (names.size() > OfMeeting && !read.SetMasterName(names[OfMeeting])) ||
        (names.size() > OfSubMeeting && !read.SetSubMeetingName(names[OfSubMeeting])))
        return false;
    // Levels deeper than the path reached are empty in the scratch object, so they are cleared
    // here as well.
    Copy(read);
    return true;
}

void CPathManager::Init(bool alsoDataRoot)
{
    Drive = User = Meeting = SubMeeting = {};
    if (alsoDataRoot)
        DataRoot.clear();
}

// Copies the names of the path alone; what a derived class adds stays as it was.
void CPathManager::Copy(const CPathManager& other)
{
    CPathManager::operator=(other);
}

// A const call may write here, which is why Drive is mutable. Once asked, the drive no longer
// follows a change of the current folder.
const std::string& CPathManager::GetDrive() const
{
    if (Drive.empty())
        Drive = host::SplitPath(host::CurrentFolder()).Drive;
    return Drive;
}

void CPathManager::SetDrive(std::string_view drive)
{
    Drive = drive.empty() ? std::string() : std::string{host::UpperChar(drive[0]), ':'};
}

void CPathManager::SetDataRootPath(std::string_view name)
{
    DataRoot = std::string(name);
}

// The path may go deeper, but its lower names must pass SetPath too. They are then dropped, and
// the user and meeting of this object stay.
bool CPathManager::SetDataPath(std::string_view path)
{
    CPathManager read;
    if (!read.SetPath(path))
        return false;
    Drive = read.Drive;
    DataRoot = read.DataRoot;
    return true;
}

bool CPathManager::SetUserName(std::string_view name)
{
    return SetLevel(User, name);
}

bool CPathManager::SetMasterName(std::string_view name, bool master)
{
    // The ending makes it a master meeting even when `master` is false. "BUDGET.CON" is cut to
    // "BUDGET", checked, and gets _MasterExt back. A bare ending leaves no name and is refused.
    if (EndsAsMaster(name)) {
        name.remove_suffix(_MasterExt.size());
        master = true;
    }
    if (!SetLevel(Meeting, name))
        return false;
    if (master)
        Meeting += _MasterExt;
    return true;
}

bool CPathManager::SetSubMeetingName(std::string_view name)
{
    return SetLevel(SubMeeting, name);
}

std::string CPathManager::GetShortMtgName() const
{
    return IsConsolidated() ? Meeting.substr(0, Meeting.size() - _MasterExt.size()) : Meeting;
}

std::string CPathManager::GetDataPath(bool backslash) const
{
    return Below(GetDrive(), DataRoot, backslash);
}

std::string CPathManager::GetUserPath(bool backslash) const
{
    return Below(GetDataPath(), User, backslash);
}

std::string CPathManager::GetMasterPath(bool backslash) const
{
    return Below(GetUserPath(), Meeting, backslash);
}

std::string CPathManager::GetSubMeetingPath(bool backslash) const
{
    return Below(GetMasterPath(), SubMeeting, backslash);
}

std::string CPathManager::GetPath(bool backslash) const
{
    // From the deepest level up. A sub-meeting name without a meeting gives an empty path, and the
    // user's folder is the answer.
    for (const std::string& folder : {GetSubMeetingPath(backslash), GetMasterPath(backslash), GetUserPath(backslash)})
        if (!folder.empty())
            return folder;
    return GetDataPath(backslash);
}

std::string CPathManager::UserTemplatePath(bool backslash) const
{
    return Below(GetUserPath(), templateFolder, backslash);
}

std::string CPathManager::MasterTemplatePath(bool backslash) const
{
    return Below(GetMasterPath(), templateFolder, backslash);
}

bool CPathManager::IsConsolidated() const
{
    return EndsAsMaster(Meeting);
}

bool CPathManager::IsValidMaster() const
{
    return Exists(GetMasterPath());
}

bool CPathManager::IsValidSubMeeting() const
{
    return Exists(GetSubMeetingPath());
}

// When a drive is not set, this comparison fixes it to the current one.
bool CPathManager::UsesSameDrive(const CPathManager& other) const
{
    return GetDrive() == other.GetDrive();
}

// Only the names count, not the levels above: "ANNA" on C: and "anna" on D: are the same.
bool CPathManager::UsesSameUserName(const CPathManager& other) const
{
    return host::SameNoCase(User, other.User);
}

bool CPathManager::UsesSameMasterName(const CPathManager& other) const
{
    return host::SameNoCase(Meeting, other.Meeting);
}

bool CPathManager::UsesSameSubMeetingName(const CPathManager& other) const
{
    return host::SameNoCase(SubMeeting, other.SubMeeting);
}

bool CPathManager::ChangeToDataPath() const
{
    return ChangeTo(GetDataPath());
}

bool CPathManager::ChangeToUserPath() const
{
    return ChangeTo(GetUserPath());
}

bool CPathManager::ChangeToMasterPath() const
{
    return ChangeTo(GetMasterPath());
}

bool CPathManager::ChangeToPath() const
{
    return ChangeTo(GetPath());
}
