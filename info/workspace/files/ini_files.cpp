/*
 * Reads and writes the settings files of the system, a user and a meeting; the three classes add
 * their default text, sections and keys to one base. A value usually travels through Write or
 * SetVariable, which make the file if need be, compare with what is stored and touch the disk only
 * for a difference. SetNames instead replaces the whole file, because its list must change as one.
 * Plain getters turn a missing entry into an empty or default value. Those for passwords and codes
 * return an optional, so that an unreadable file is not taken for an empty entry.
 */
#include "info/workspace/files/ini_files.h"

#include "core/util/files/file_lists.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "platform/host/files/files.h"
#include "platform/host/files/paths.h"
#include "platform/host/ini.h"
#include "platform/host/number_text.h"
#include "platform/host/text.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <charconv>

namespace {

// "Access" serves twice: as a section of the system's ini, which holds the codes of the levels,
// and as a variable in a user's ini.
constexpr std::string_view variables = "Variables", general = "System", accessKey = "Access", passwords = "Passwords";
constexpr std::string_view files = "Files", current = "Current", templates = "Template";
constexpr std::string_view systemUser = "MANAGER";
// The order is that of the enum: KeyOf uses the tool's number as an index, and GetActiveTool turns
// a position back into a tool.
constexpr std::array<std::string_view, 5> toolKeys = {"Grp", "Qst", "Lst", "Agn", "Par"}; // by CMtgIni::Tool
constexpr int highestTemplateAccess = 4, mostPasswords = 10'000;

// One count for all ini objects. Write, SetVariable, Remove and Create raise it before they try,
// so an attempt that fails counts too.
std::atomic<uint64_t> changes;

// Also the name of its section.
std::string_view WordOf(StartUpMode mode)
{
    // None has no section. Its empty word makes Write refuse, while SetStartUpMode stores it as an
    // empty entry.
    return mode == StartUpMode::StartUp ? "StartUp" : mode == StartUpMode::LastUsed ? "LastUsed" : "";
}

std::string_view KeyOf(CMtgIni::Tool tool)
{
    // Tool::Active is 6 and lies beyond the five keys, so it gets the key of the list.
    return toolKeys[size_t(tool) < toolKeys.size() ? size_t(tool) : size_t(CMtgIni::Tool::List)];
}

std::string MediaFolder()
{
    return host::FolderOf(host::ProgramPath()) + "MEDIA";
}

std::string LevelKey(int level)
{
    return "Level" + std::to_string(level);
}

std::string NameKey(size_t index)
{
    return "Name_" + std::to_string(index);
}

// "3,-1,7" gives three numbers; nothing when anything else stands between the commas.
std::vector<int> NumbersIn(std::string_view text)
{
    std::vector<int> numbers;
    while (!text.empty()) {
        // from_chars does not skip blanks itself. For a text of blanks alone, min turns npos into
        // the length; the empty rest then fails to parse, and the whole list is given up.
        text.remove_prefix(std::min(text.find_first_not_of(' '), text.size()));
        int number = 0;
        if (std::from_chars(text.data(), text.data() + text.size(), number).ec != std::errc())
            return {};
        numbers.push_back(number);
        const size_t comma = text.find(',');
        // A comma at the very end adds no number: "3," leaves an empty text, which ends the loop
        // with just the 3.
        text = comma == std::string_view::npos ? "" : text.substr(comma + 1);
    }
    return numbers;
}

} // namespace

bool HoldsOwnArchive(std::string_view folder)
{
    // The folder is listed once with the wide mask. Each name must then also match one of the four
    // archive masks, so an extension that merely ends in C does not count.
    for (const FileInfo& file : host::ListFolder(folder, "*.??C", host::ListKind::Files))
        for (std::string_view mask : {_UsrCmpFile, _MstCmpFile, _MtgCmpFile, _SubCmpFile})
            if (host::MatchMask(file.Name, mask))
                return true;
    return false;
}

// What all three have.

CIniBase::CIniBase(std::string_view path) : Profile(path), Path(host::FullPath(path)) {}

uint64_t CIniBase::Changes()
{
    return changes;
}

bool CIniBase::Exists() const
{
    return host::FileExists(Path);
}

bool CIniBase::Create()
{
    FileInfo info;
    // Only a definite NotFound leads on to writing. After any other error there may well be a
    // file, and the defaults would replace real settings.
    if (const FileError found = host::GetFileInfo(Path, info); found != FileError::NotFound)
        return found == FileError::None;
    // Reached only when there is no ini yet; one that already exists beside an archive has been
    // answered with true above.
    if (HoldsOwnArchive(host::FolderOf(Path)))
        return false;
    ++changes;
    return host::ReplaceFile(Path, Defaults()) == FileError::None;
}

bool CIniBase::Write(std::string_view section, std::string_view key, std::string_view value)
{
    // The section is empty for StartUpMode::None; refusing it here comes before a file could be
    // made.
    if (section.empty() || !Create())
        return false;
    // A missing key equals an empty value, so writing "" where nothing stands succeeds without a
    // write. An unreadable file answers false and is left alone.
    if (const auto text = host::ReadIni(Path); !text || text->Find(section, key).value_or("") == value)
        return text.has_value();
    ++changes;
    return Profile.WriteString(section, key, value);
}

bool CIniBase::Write(StartUpMode mode, std::string_view key, std::string_view value)
{
    return Write(WordOf(mode), key, value);
}

// Unlike Write, this neither makes a file nor looks whether the entry exists. Callers must not
// pass an empty key by accident, because that removes the whole section.
bool CIniBase::Remove(std::string_view section, std::string_view key)
{
    ++changes;
    return key.empty() ? Profile.RemoveSection(section) : Profile.RemoveKey(section, key);
}

std::string CIniBase::Read(StartUpMode mode, std::string_view key) const
{
    return mode == StartUpMode::None ? "" : Profile.GetString(WordOf(mode), key);
}

// Older files keep some of these in other sections.
std::optional<std::string> CIniBase::FindVariable(std::string_view key) const
{
    const std::optional<host::IniText> text = host::ReadIni(Path);
    if (!text)
        return std::nullopt;
    // An entry in [Variables] wins even when it is empty: "Protect=" there ends the search,
    // whatever another section holds.
    if (std::optional<std::string> value = text->Find(variables, key))
        return value;
    // Sections are searched in the order Sections gives them, and the first hit counts. When none
    // has the key the answer is an empty text, which differs from nothing, the sign of an
    // unreadable file.
    for (const std::string& section : text->Sections())
        if (std::optional<std::string> value = text->Find(section, key))
            return value;
    return "";
}

bool CIniBase::SetVariable(std::string_view key, std::string_view value)
{
    if (!Create())
        return false;
    // An unreadable file ends here, before any key is removed. An equal value counts as stored in
    // whichever section it was found.
    if (const auto before = FindVariable(key); !before || before == value)
        return before.has_value();
    ++changes;
    // No older entry stays behind: it may be a password in the clear.
    for (const std::string& section : Profile.Sections())
        if (!host::SameNoCase(section, variables) && !Profile.RemoveKey(section, key))
            return false;
    // Comes after the removals; if one of those failed, the new value is not written and the
    // caller hears false.
    return Profile.WriteString(variables, key, value);
}

StartUpMode CIniBase::GetStartUpMode() const
{
    const std::string word = GetVariable("StartUpMode");
    for (StartUpMode mode : {StartUpMode::StartUp, StartUpMode::LastUsed})
        if (host::SameNoCase(word, WordOf(mode)))
            return mode;
    // An empty or unknown word means that nothing opens by itself.
    return StartUpMode::None;
}

bool CIniBase::SetStartUpMode(StartUpMode mode)
{
    return SetVariable("StartUpMode", WordOf(mode));
}

std::optional<std::string> CIniBase::GetPassword() const
{
    // The optional is passed on as it is. GetVariable would make an unreadable file look like one
    // without a password.
    return FindVariable("Protect");
}

bool CIniBase::SetPassword(std::string_view stored)
{
    return SetVariable("Protect", stored);
}

bool CIniBase::GetFileLock() const
{
    return host::NumberAt(GetVariable("FileLock")) != 0;
}

bool CIniBase::SetFileLock(bool on)
{
    return SetVariable("FileLock", on ? "1" : "0");
}

// The system's.

std::string CSysIni::Defaults() const
{
    return "[Variables]\r\nStartUpMode=\r\nProtect=\r\nFileLock=0\r\n\r\n[StartUp]\r\nUser=\r\n\r\n[LastUsed]\r\nUser="
           "\r\n\r\n"
           "[System]\r\nDataDrive=C:\r\nZoomApp=0\r\nWriterHelp=0\r\nForceMigration=0\r\n\r\n[Passwords]\r\nCount="
           "0\r\n";
}

std::string CSysIni::GetUsr(StartUpMode mode) const
{
    return Read(mode, "User");
}

bool CSysIni::SetUsr(StartUpMode mode, std::string_view user)
{
    return Write(mode, "User", user);
}

std::string CSysIni::GetDataDrive() const
{
    const std::string drive = Profile.GetString(general, "DataDrive");
    // Only the first character counts: "d:\data" gives "D:", and a missing entry gives "C:".
    return {drive.empty() ? 'C' : host::UpperChar(drive[0]), ':'};
}

CSysIni::Zoom CSysIni::GetZoomApp() const
{
    const int zoom = Profile.GetInt(general, "ZoomApp");
    // The number is checked before the cast, so a stored 7 opens the window normally instead of
    // becoming a Zoom that does not exist.
    return zoom >= 0 && zoom <= int(Zoom::Showtime) ? Zoom(zoom) : Zoom::Normal;
}

bool CSysIni::SetZoomApp(Zoom zoom)
{
    return Write(general, "ZoomApp", std::to_string(int(zoom)));
}

std::string CSysIni::GetSoundPath() const
{
    const std::string folder = Profile.GetString(general, "SoundPath");
    // The default is worked out at each reading and not stored, so it follows the program to
    // another folder. GetGraphicPath does the same.
    return folder.empty() ? MediaFolder() : folder;
}

bool CSysIni::SetSoundPath(std::string_view folder)
{
    return Write(general, "SoundPath", folder);
}

std::string CSysIni::GetGraphicPath() const
{
    const std::string folder = Profile.GetString(general, "GraphicPath");
    return folder.empty() ? MediaFolder() : folder;
}

bool CSysIni::SetGraphicPath(std::string_view folder)
{
    return Write(general, "GraphicPath", folder);
}

bool CSysIni::AllowWriterHelp() const
{
    return Profile.GetInt(general, "WriterHelp") != 0;
}

bool CSysIni::GetForceMigration() const
{
    return Profile.GetInt(general, "ForceMigration") != 0;
}

bool CSysIni::SetForceMigration(bool on)
{
    return Write(general, "ForceMigration", on ? "1" : "0");
}

std::optional<std::string> CSysIni::GetLevel(int level) const
{
    // The ini comes before the machine's settings, and an empty code passes on to the next source.
    // An unreadable source ends the search with nothing, since a code may stand there that the
    // caller would take for absent. Trouble with the machine's settings does not matter when the
    // ini has a code.
    for (const std::optional<host::IniText>& text : {host::ReadIni(GetIniPath()), host::ReadMachineSettings()}) {
        if (!text)
            return std::nullopt;
        if (const std::string stored = text->Find(accessKey, LevelKey(level)).value_or(""); !stored.empty())
            return stored;
    }
    return "";
}

bool CSysIni::SetLevel(int level, std::string_view stored)
{
    return Write(accessKey, LevelKey(level), stored);
}

std::optional<std::vector<std::string>> CSysIni::GetNames() const
{
    const std::optional<host::IniText> text = host::ReadIni(GetIniPath());
    if (!text)
        return std::nullopt;
    // Bounds the loop whatever the file says: a Count of -5 gives 0, one of 20000 gives 10000.
    const int count = std::clamp(host::NumberAt(text->Find(passwords, "Count").value_or("")), 0, mostPasswords);
    std::vector<std::string> names;
    // Gaps are passed over: with Count=3 and no Name_1 the result is two names.
    for (size_t i = 0; i < size_t(count); ++i)
        if (std::string name = text->Find(passwords, NameKey(i)).value_or(""); !name.empty())
            names.push_back(std::move(name));
    std::ranges::sort(names);
    return names;
}

// In one step: a list that is cut short would leave folders unprotected.
bool CSysIni::SetNames(std::vector<std::string> names)
{
    // GetNames sorts as well, so a list that differs only in its order is seen as unchanged below.
    std::ranges::sort(names);
    if (!Create())
        return false;
    // When the present list cannot be read, nothing is written and the answer is false.
    if (const auto before = GetNames(); !before || before == names)
        return before.has_value();
    // Builds the new content from the whole present file, so that the other sections survive the
    // replacement. A failed read returns false instead of going on with an empty text.
    const auto rewrite = [&](TFile& file) {
        std::string content;
        if (host::ReadWholeFile(GetIniPath(), content) != FileError::None)
            return false;
        host::IniText text(content);
        // The old section goes first; otherwise a shorter list would leave the last names of the
        // longer one behind.
        text.RemoveSection(passwords);
        text.Set(passwords, "Count", std::to_string(names.size()));
        for (size_t i = 0; i < names.size(); ++i)
            text.Set(passwords, NameKey(i), names[i]);
        content = text.Content();
        // A write that was cut short counts as failed.
        return file.Write(content.data(), content.size()) == content.size();
    };
    return host::ReplaceFile(GetIniPath(), rewrite) == FileError::None;
}

// A user's.

std::string CUsrIni::Defaults() const
{
    // MANAGER repeats systemUser, to which GetTemplateUser falls back; the two must stay the same.
    return "[Variables]\r\nStartUpMode=\r\nProtect=\r\nFileLock=0\r\nAccess=0\r\n\r\n[StartUp]\r\nMeeting=\r\n\r\n"
           "[LastUsed]\r\nMeeting=\r\n\r\n[Template]\r\nUser=MANAGER\r\n";
}

std::string CUsrIni::GetMtg(StartUpMode mode) const
{
    return Read(mode, "Meeting");
}

bool CUsrIni::SetMtg(StartUpMode mode, std::string_view meeting)
{
    return Write(mode, "Meeting", meeting);
}

std::string CUsrIni::GetInitMtg() const
{
    return GetMtg(GetStartUpMode());
}

std::string CUsrIni::GetTemplateUser() const
{
    const std::string user = Profile.GetString(templates, "User");
    return user.empty() ? std::string(systemUser) : user;
}

bool CUsrIni::SetTemplateUser(std::string_view user)
{
    return Write(templates, "User", user.empty() ? systemUser : user);
}

int CUsrIni::GetTemplateAccess() const
{
    const int granted = host::NumberAt(GetVariable(accessKey));
    // A number out of range grants nothing and is not cut to the nearest step: 9 gives 0, not 4.
    // SetTemplateAccess applies the same rule before it stores.
    return granted >= 1 && granted <= highestTemplateAccess ? granted : 0;
}

bool CUsrIni::SetTemplateAccess(int granted)
{
    return SetVariable(accessKey, std::to_string(granted >= 1 && granted <= highestTemplateAccess ? granted : 0));
}

// A meeting's.

std::string CMtgIni::Defaults() const
{
    return "[Variables]\r\nStartUpMode=\r\nProtect=\r\nFileLock=0\r\nActiveRoster=\r\n\r\n"
           "[StartUp]\r\nSubMeeting=\r\nTool=Lst\r\n\r\n[LastUsed]\r\nSubMeeting=\r\nTool=Lst\r\n";
}

std::string CMtgIni::GetSubMtg(StartUpMode mode) const
{
    return Read(mode, "SubMeeting");
}

bool CMtgIni::SetSubMtg(StartUpMode mode, std::string_view subMeeting)
{
    return Write(mode, "SubMeeting", subMeeting);
}

std::string CMtgIni::GetInitSubMtg() const
{
    return GetSubMtg(GetStartUpMode());
}

CMtgIni::Tool CMtgIni::GetActiveTool(StartUpMode mode) const
{
    const std::string word = Read(mode, "Tool");
    const auto found =
        std::ranges::find_if(toolKeys, [&](std::string_view key) { return host::SameNoCase(key, word); });
    // The position is the enum's number: "agn" is found at 3, which is Agenda. An empty or unknown
    // word gives the list.
    return found == toolKeys.end() ? Tool::List : Tool(found - toolKeys.begin());
}

// Needed because GetActiveTool answers List both for "Lst" and for no entry. An unknown word
// counts as an entry here.
bool CMtgIni::HasActiveTool(StartUpMode mode) const
{
    return !Read(mode, "Tool").empty();
}

bool CMtgIni::SetActiveTool(Tool tool, StartUpMode mode)
{
    return Write(mode, "Tool", KeyOf(tool));
}

std::string CMtgIni::GetTool(Tool tool, StartUpMode mode) const
{
    // The word that is a value under "Tool" is itself a key in the same section: beside Tool=Qst,
    // the entry Qst names the question file. Tool::Active must be resolved first, as GetInitTool
    // does, or it is read as the list.
    return Read(mode, KeyOf(tool));
}

bool CMtgIni::SetTool(Tool tool, StartUpMode mode, std::string_view file)
{
    return Write(mode, KeyOf(tool), file);
}

std::string CMtgIni::GetInitTool(Tool tool) const
{
    // Both steps use the same section. With LastUsed and Tool=Agn there, Active gives the Agn
    // entry of [LastUsed]; with mode None the result is empty.
    const StartUpMode mode = GetStartUpMode();
    return GetTool(tool == Tool::Active ? GetActiveTool(mode) : tool, mode);
}

std::string CMtgIni::GetCur(Tool tool) const
{
    return Profile.GetString(current, KeyOf(tool));
}

bool CMtgIni::SetCur(Tool tool, std::string_view file)
{
    return Write(current, KeyOf(tool), file);
}

std::string CMtgIni::GetActiveRoster() const
{
    return GetVariable("ActiveRoster");
}

bool CMtgIni::SetActiveRoster(std::string_view name)
{
    return SetVariable("ActiveRoster", name);
}

bool CMtgIni::RenameRoster(std::string_view before, std::string_view now)
{
    // True without a write when another roster is the active one.
    return !host::SameNoCase(GetActiveRoster(), before) || SetActiveRoster(now);
}

// A consolidated meeting has only a current one, and a sub-meeting that was never opened may have no ini.
std::string CMtgIni::GetRosterFile() const
{
    const std::string folder = host::FolderOf(GetIniPath());
    const std::string active = GetActiveRoster() + std::string(ToolExtension(tool::Roster, toolfile::Definition));
    // The active roster counts only while its file is there; the current one below is taken as it
    // is named, without a look at the disk.
    if (_fileExists(folder + active, false))
        return active;
    if (const std::string current = GetCur(Tool::Roster); !current.empty())
        return current;
    const std::vector<std::string> all = FileList(folder, ToolMask(tool::Roster, toolfile::Definition), false);
    // With several rosters nothing tells which one is meant, so the answer is empty, as it is with
    // none.
    return all.size() == 1 ? all.front() : "";
}

std::string CMtgIni::GetConsDate() const
{
    return GetVariable("ConsDate");
}

bool CMtgIni::SetConsDate(std::string_view date)
{
    return SetVariable("ConsDate", date);
}

bool CMtgIni::GetFile(std::string_view name, tWFILEINFO_tag& info, int& dataSet) const
{
    const std::vector<int> numbers = NumbersIn(Profile.GetString(files, name));
    // Six positions and the data set make seven. A shorter entry leaves info and dataSet as the
    // caller set them, on which GetFileSet relies; further numbers are ignored.
    if (numbers.size() < 7)
        return false;
    info.Name = std::string(name);
    auto number = numbers.begin();
    // The order must match SaveFile. "-1,2,-1,-1,5,-1,3" gives Criterion 2, Item 5 and data set 3.
    // The data set stays an int, since dataset::LookForOne does not fit into 16 bits.
    for (int16_t* field : {&info.Free0, &info.Criterion, &info.Free2, &info.Free3, &info.Item, &info.Free5})
        *field = int16_t(*number++);
    dataSet = *number;
    return true;
}

bool CMtgIni::SaveFile(const tWFILEINFO_tag& info, int dataSet)
{
    std::string numbers;
    for (int number : {info.Free0, info.Criterion, info.Free2, info.Free3, info.Item, info.Free5})
        numbers += std::to_string(number) + ',';
    // An empty name is refused, as it would make an entry without a key.
    return !info.Name.empty() && Write(files, info.Name, numbers + std::to_string(dataSet));
}

int CMtgIni::GetFileSet(std::string_view name) const
{
    tWFILEINFO_tag info;
    int dataSet = dataset::None;
    GetFile(name, info, dataSet);
    return dataSet;
}

std::vector<std::string> CMtgIni::GetFileNames() const
{
    return Profile.Keys(files);
}

bool CMtgIni::RenameFileData(std::string_view oldName, std::string_view newName)
{
    const std::optional<std::string> numbers = Profile.Find(files, oldName);
    // No entry means nothing to move. Names that differ only in case must stop here too: they are
    // one key, and the removal below would delete what was just written.
    if (!numbers || host::SameNoCase(oldName, newName))
        return true;
    // The new entry is written first, so a failed write leaves the old one in place.
    return Write(files, newName, *numbers) && RemoveFileData(oldName);
}

bool CMtgIni::RemoveFileData(std::string_view name)
{
    // The test for an empty name keeps Remove from taking the whole section, as NullFiles does on
    // purpose.
    return name.empty() || Remove(files, name);
}

bool CMtgIni::NullFiles()
{
    return Remove(files);
}
