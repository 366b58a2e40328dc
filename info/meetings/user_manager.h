#pragma once
// The one object of a run that knows the tree of users, meetings and sub-meetings: which folder is open, what the
// person may do, and which passwords are in force. Drives are given as "C" or "C:", master meetings with their ".CON".

#include "info/meetings/access/access_level.h"
#include "info/meetings/access/secrets.h"
#include "info/meetings/folders/tree_folder.h"
#include "info/workspace/files/ini_path_manager.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class DriveBox;
class MeetingBox;
class MtgDocManager;
class TWindow;
class UserBox;
class zt5xbaseApp;
struct tWPURGEDATA_tag;

// What counts as data beside votes and statistics.
struct AlsoData
{
    bool Rosters = false, Lists = false;
};

class CUserManager
{
public:
    CUserManager(zt5xbaseApp& app, std::string_view startupFolder);
    ~CUserManager();
    CUserManager(const CUserManager&) = delete;
    CUserManager& operator=(const CUserManager&) = delete;
    static CUserManager* Current(); // of this run; null without one

    zt5xbaseApp& App;
    IniPathManager CurrentModel; // the open meeting, with its ini files
    IniPathManager WorkingModel; // the folder that the last folder operation made, renamed or acted on
    std::string TemplateSource;  // MANAGER, or "C:ANNA"
    bool UseMasterPath = false;  // the current data are the master meeting's, even while a sub-meeting is open
    PasswordList Passwords;

    // The start of a run
    bool InitSystem();
    void CloseSystem();
    void SetTemplateSource(std::string_view name = {});
    bool UsrStartup(); // by the command line or the ini files; true when a meeting may be opened
    bool MtgStartup(); // the same for the user who is chosen already
    void DoToolFileOverride();

    // Access levels and passwords
    void SetAccessLevel(eAccessLevel level);
    eAccessLevel GetAccessLevel() const { return AccessLevel; }
    bool AllowAccess(eAccessLevel wanted, TWindow* parent = nullptr); // asks for the code when it must
    void ChooseAccessLevel(TWindow* parent); // lets the person choose one; a higher one costs its code
    bool ValidateUser(CUsrIni& ini);
    bool ValidateMtg(CMtgIni& ini, std::string_view name);
    bool ValidatePath(const CPathManager& path); // asks the password of each protected folder on the way to it
    bool MayEnter(TWindow* parent, const TreeFolder& folder); // asks that of this folder alone
    // Whoever opens, shows or copies what a folder holds passes here; see MayUseFolder. Asks the passwords of the
    // folder and of those above it, each once until somebody forgets them.
    bool MayUse(TWindow* parent, const TreeFolder& folder);
    void AskPasswordAgain(const TreeFolder& folder); // and those in it
    void ForgetEntered();                            // but for the open meeting
    bool LoadPasswords();                            // if they are not known yet; false when the disk does not tell
    bool SavePasswords();
    bool IsPasswordUsed(std::string_view stored) const; // by any folder

    // Paths
    CMtgIni* GetMtgIni() const;         // of the open sub-meeting, else meeting; null without one
    std::string GetCurrentPath() const; // the folder of the current data, with its backslash
    CPathManager& PathCopy();
    bool IsCurrentMtg(const CPathManager& path) const;
    bool IsCurrentSubMtg(const CPathManager& path) const;
    bool IsFloppyDrv() const;
    bool NotaPath(TWindow* parent, const CPathManager& path);   // true when nothing has that name; else says so
    bool IsNameFree(TWindow* parent, const TreeFolder& folder); // the same, and a folder may be called so
    bool MtgCleared(TWindow* parent);
    bool MakeValidPath(TWindow* parent, std::string_view name, bool overwrite);
    bool FloppyPathOk(CPathManager& path);
    // True: such a file is in the way. Tells that, or when it may `ask`, lets the person give the old one up.
    bool FileExists(std::string_view folder, std::string_view name, bool ask = false);
    MtgDocManager* DocManager() const;
    // Closes the open meeting when it lies in this folder. False when it stays open.
    bool CloseMeetingIn(const TreeFolder& folder);
    // Or stores what stands changed in its windows, before that folder is copied. False when a person stops it.
    bool StoreMeetingIn(const TreeFolder& folder);

    // What the meeting remembers of its tool files. `tool` is a tool:: number; a null ini is the open meeting's.
    bool GetCurLstInfo(tWFILEINFO_tag& info, int& dataSet);
    bool GetCurQstInfo(tWFILEINFO_tag& info, int& dataSet);
    bool GetCurGrpInfo(tWFILEINFO_tag& info, int& dataSet);
    bool GetCurParInfo(tWFILEINFO_tag& info, int& dataSet);
    std::string GetCurrentData(int tool);
    int GetDataSet(std::string_view fileName); // -1 without an entry
    void SetNewDataSets();
    void NullDataSets();
    void CheckCurrentData(std::string_view path, int tool);
    void NullCurrentData(std::string_view folder);
    void UpdateVoteData(std::string_view folder, std::string_view oldName, std::string_view newName, int tool);
    void CheckMeeting(CMtgIni* ini, std::string_view oldName, std::string_view newName, int tool); // was renamed
    void ClearMeeting(CMtgIni* ini, std::string_view name, int tool);                              // was deleted
    void ClearActiveRoster();
    // False when it was cancelled or failed; the answer No gives `noIsDone`.
    bool PurgeMeeting(TWindow* parent, const tWPURGEDATA_tag& purge, bool noIsDone = false);

    // Poll data
    static constexpr int NoData = -1;
    bool HasData(std::string_view folder = {}, AlsoData also = {}) const; // no folder: that of the current data
    bool OkToKillData(TWindow* parent, const CPathManager& path);
    int ConfirmKillData(TWindow* parent, const CPathManager& path, AlsoData also); // NoData, or the button pressed

    // New folders. Each asks for the name and for what the folder is filled from.
    bool CreateUser(TWindow* parent, DriveBox& drives, std::string& newName);
    bool CreateMtg(TWindow* parent, DriveBox& drives, UserBox& users, std::string& newName);
    bool CreateSubMtg(TWindow* parent, DriveBox& drives, UserBox& users, MeetingBox& meetings, std::string& newName);
    void ShareUser(TWindow* parent, DriveBox& drives, std::string_view user);
    void PropagateUser(TWindow* parent, DriveBox& drives, std::string_view user);
    bool DoPropagateSubs(const CPathManager& user, const CPathManager& system, bool remove);

    // Copies, templates and backups. What is left empty of the source is what the boxes show.
    bool SaveAsUser(TWindow* parent, DriveBox& drives, std::string_view user, std::string_view fromDrive = {});
    bool SaveAsMtg(TWindow* parent, DriveBox& drives, UserBox& users, std::string_view meeting, bool offerMerge,
                   std::string_view fromDrive = {}, std::string_view fromUser = {});
    bool SaveAsSubMtg(TWindow* parent, DriveBox& drives, UserBox& users, MeetingBox& meetings, std::string_view sub,
                      std::string_view fromDrive = {}, std::string_view fromUser = {},
                      std::string_view fromMaster = {});

    // Asks the passwords in a folder, then `question`, and whether its votes may go: control::Yes, No or Cancel.
    // Whoever deletes or replaces a folder passes here.
    uint32_t ConfirmGoing(TWindow* parent, const TreeFolder& folder, uint32_t question);
    // Each asks for every folder in it first; where one is kept, so are those above. The forms without names act on the
    // working model and answer control::Yes (deleted), No (kept) or Cancel.
    bool DeleteTemplate(std::string_view folder);
    bool DeleteUser(TWindow* parent, DriveBox& drives, std::string_view user);
    uint32_t DeleteMaster(TWindow* parent);
    bool DeleteMaster(TWindow* parent, std::string_view drive, std::string_view user, std::string_view meeting);
    uint32_t DeleteSubMtg(TWindow* parent);
    bool DeleteSubMtg(TWindow* parent, std::string_view drive, std::string_view user, std::string_view master,
                      std::string_view sub);

    bool RenameUser(TWindow* parent, DriveBox& drives, std::string_view oldUser);
    bool RenameMtg(TWindow* parent, DriveBox& drives, UserBox& users, std::string_view oldMeeting);
    bool RenameSub(TWindow* parent, DriveBox& drives, UserBox& users, MeetingBox& meetings, std::string_view oldSub);
    void RenameInIniAbove(const TreeFolder& folder, std::string_view newName); // as start-up and last used
    void RenameTemplateUsers(DriveBox& drives, std::string_view oldUser);      // the working model names the new one

    // A folder's content moves into one archive inside it, and out again. Expanding acts on the current model and
    // asks the password that the folder turns out to have.
    bool CompressUser(TWindow* parent, std::string_view drive, std::string_view user, bool unlock);
    bool CompressMtg(TWindow* parent, std::string_view drive, std::string_view user, std::string_view meeting,
                     bool unlock);
    bool CompressSub(TWindow* parent, std::string_view drive, std::string_view user, std::string_view master,
                     std::string_view sub, bool unlock);
    bool ExpandUser();
    bool ExpandMaster();
    bool ExpandSub();
    bool ExpandMtgPath(std::string_view path);

private:
    MtgDocManager* ManagerOfMeetingIn(const TreeFolder& folder) const; // null when no meeting in it is open
    bool TakeCommandLinePath();
    void TellMissingFolder();
    bool AskPassword(TWindow* parent, CIniBase& ini, std::string_view name, uint32_t kindText);
    bool GetCurInfo(int tool, tWFILEINFO_tag& info, int& dataSet);
    void SetAllDataSets(int dataSet);

    std::optional<std::vector<std::string>> PasswordsOnDisk; // nothing: could not be read, so each password holds
    std::vector<TreeFolder> Entered;
    eAccessLevel AccessLevel = eAccessLevel::Facilitator;
};

bool HasMeetingFolders(std::string_view userFolder);

// The door to what a folder holds: called where it is opened, shown or copied, so that no way in has to think of it.
// Listing names, or looking whether there are votes, asks nothing.
bool MayUseFolder(TWindow* parent, std::string_view folder);
