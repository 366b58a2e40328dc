#pragma once

// What the system, a user and a meeting remember from one run to the next. Reading never writes and never makes a
// file. Where a password or a code is asked for, nothing means that the disk did not tell: then nobody gets in. Each
// setter answers whether it is on the disk. None makes a file in a folder that holds its own archive: the next opening
// would take the folder for restored, and delete the archive.

#include "platform/host/settings.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// What opens by itself. The last two also name the two sections that hold the choice.
enum class StartUpMode
{
    None,
    StartUp,
    LastUsed
};

// The folder of a user, meeting or sub-meeting was compressed, and must be restored before it is used.
bool HoldsOwnArchive(std::string_view folder);

class CIniBase
{
public:
    explicit CIniBase(std::string_view path);
    virtual ~CIniBase() = default;

    const std::string& GetIniPath() const { return Path; }
    bool Exists() const;
    bool Create(); // writes the defaults into a new file; true also when it is there already

    StartUpMode GetStartUpMode() const;
    bool SetStartUpMode(StartUpMode mode);
    std::optional<std::string> GetPassword() const; // as it is stored
    bool SetPassword(std::string_view stored);
    bool GetFileLock() const;
    bool SetFileLock(bool on);

    // Counts the writes to all ini files of this run, for whoever keeps what it has read.
    static uint64_t Changes();

protected:
    virtual std::string Defaults() const = 0;
    std::optional<std::string> FindVariable(std::string_view key) const; // nothing: the file could not be read
    std::string GetVariable(std::string_view key) const { return FindVariable(key).value_or(""); }
    bool SetVariable(std::string_view key, std::string_view value);
    std::string Read(StartUpMode mode, std::string_view key) const;
    bool Write(StartUpMode mode, std::string_view key, std::string_view value);
    bool Write(std::string_view section, std::string_view key, std::string_view value);
    bool Remove(std::string_view section, std::string_view key = {}); // without a key the whole section

    TProfile Profile;

private:
    std::string Path;
};

class CSysIni : public CIniBase
{
public:
    // How the main window opens.
    enum class Zoom
    {
        Normal,
        Minimized,
        Maximized,
        Showtime
    };

    using CIniBase::CIniBase;

    std::string GetUsr(StartUpMode mode) const;
    bool SetUsr(StartUpMode mode, std::string_view user);
    std::string GetDataDrive() const;
    Zoom GetZoomApp() const;
    bool SetZoomApp(Zoom zoom);
    std::string GetSoundPath() const;
    bool SetSoundPath(std::string_view folder);
    std::string GetGraphicPath() const;
    bool SetGraphicPath(std::string_view folder);
    bool AllowWriterHelp() const;
    bool GetForceMigration() const;
    bool SetForceMigration(bool on);

    // The code of access level 2, 3 or 4 as it is stored; else the installation's; else empty.
    std::optional<std::string> GetLevel(int level) const;
    bool SetLevel(int level, std::string_view stored);
    std::optional<std::string> GetLevel2() const { return GetLevel(2); }
    std::optional<std::string> GetLevel3() const { return GetLevel(3); }
    std::optional<std::string> GetLevel4() const { return GetLevel(4); }
    bool SetLevel2(std::string_view stored) { return SetLevel(2, stored); }
    bool SetLevel3(std::string_view stored) { return SetLevel(3, stored); }
    bool SetLevel4(std::string_view stored) { return SetLevel(4, stored); }

    // The passwords in force, sorted. The list is written anew, in one step.
    std::optional<std::vector<std::string>> GetNames() const;
    bool SetNames(std::vector<std::string> names);

private:
    std::string Defaults() const override;
};

// How far a user shares templates and backups; each step includes those before it.
namespace share {
inline constexpr int Use = 1, Add = 2, Rename = 3, Delete = 4;
}

class CUsrIni : public CIniBase
{
public:
    using CIniBase::CIniBase;

    std::string GetMtg(StartUpMode mode) const;
    bool SetMtg(StartUpMode mode, std::string_view meeting);
    std::string GetInitMtg() const;      // that of the start-up mode
    std::string GetTemplateUser() const; // "MANAGER" or "C:ANNA"
    bool SetTemplateUser(std::string_view user);
    int GetTemplateAccess() const; // share::, else 0
    bool SetTemplateAccess(int access);

private:
    std::string Defaults() const override;
};

// Where the facilitator last was in a tool file; -1 where there is nothing.
struct tWFILEINFO_tag
{
    std::string Name;     // with its extension
    std::string DataName; // not stored
    int16_t Free0 = -1, Criterion = -1, Free2 = -1, Free3 = -1, Item = -1, Free5 = -1;
};

// A tool file's data set is 0 to 15, or one of these.
namespace dataset {
inline constexpr int Count = 16;
inline constexpr int None = -1;
inline constexpr int LookForOne = 65535; // the active roster has changed
} // namespace dataset

class CMtgIni : public CIniBase
{
public:
    // Not the numbers of `tool::`; see IniPathManager::GetToolType.
    enum class Tool
    {
        Group,
        Question,
        List,
        Agenda,
        Roster,
        Active = 6 // for GetInitTool
    };

    using CIniBase::CIniBase;

    std::string GetSubMtg(StartUpMode mode) const;
    bool SetSubMtg(StartUpMode mode, std::string_view subMeeting);
    std::string GetInitSubMtg() const; // that of the start-up mode

    Tool GetActiveTool(StartUpMode mode) const; // the list where none is named
    bool HasActiveTool(StartUpMode mode) const;
    bool SetActiveTool(Tool tool, StartUpMode mode);
    // Names of files, with their extension.
    std::string GetTool(Tool tool, StartUpMode mode) const;
    bool SetTool(Tool tool, StartUpMode mode, std::string_view file);
    std::string GetInitTool(Tool tool) const; // that of the start-up mode
    std::string GetCur(Tool tool) const;
    bool SetCur(Tool tool, std::string_view file);

    std::string GetActiveRoster() const; // without extension; empty: polls make one
    bool SetActiveRoster(std::string_view name);
    bool RenameRoster(std::string_view before, std::string_view now);
    // The file of those who vote here: the active roster, else the current one, else the only one.
    std::string GetRosterFile() const;
    std::string GetConsDate() const;
    bool SetConsDate(std::string_view date);

    bool GetFile(std::string_view name, tWFILEINFO_tag& info, int& dataSet) const; // false without an entry
    bool SaveFile(const tWFILEINFO_tag& info, int dataSet);
    int GetFileSet(std::string_view name) const; // -1 without an entry
    std::vector<std::string> GetFileNames() const;
    bool RenameFileData(std::string_view oldName, std::string_view newName);
    bool RemoveFileData(std::string_view name);
    bool NullFiles();

private:
    std::string Defaults() const override;
};
