#pragma once

// A path model that owns the ini files of its folders, and knows which tool file is to open there.

#include "info/workspace/files/ini_files.h"
#include "info/workspace/files/path_manager.h"

#include <memory>

class IniPathManager : public CPathManager
{
public:
    IniPathManager();
    explicit IniPathManager(std::string_view programFolder);
    ~IniPathManager() override;

    // Set by a start-up that failed because a folder is gone: that folder, and the name of the ini that named it.
    std::string MissingPath, MissingIni;

    // Null while that level is not open. An object may stand for a file that is not there.
    CSysIni* SysIni() const { return Sys.get(); }
    CUsrIni* UsrIni() const { return Usr.get(); }
    CMtgIni* MasterIni() const { return Master.get(); } // of the meeting, master or not
    CMtgIni* SubIni() const { return Sub.get(); }
    CMtgIni* MtgIni() const; // the sub-meeting's, else the meeting's

    bool InitCrvSys(); // makes the folder SYSTEM and its ini

    // Follow the start-up modes from the system's ini, or from the user's, down. True when a meeting is set, or a user
    // whose folder holds its archive.
    bool UsrStartup();
    bool MtgStartup();

    // False for a name that the path model refuses. With a drive all levels are cleared first.
    bool SetUser(std::string_view user, std::string_view drive = {});
    bool SetMaster(std::string_view user, std::string_view meeting, std::string_view drive = {});
    bool SetSubMtg(std::string_view user, std::string_view meeting, std::string_view subMeeting,
                   std::string_view drive = {});

    // Open that ini, and make it when it is missing. False when there is no file afterwards, as beside an archive.
    bool MakeUsrIni();
    bool MakeMasterIni();
    bool MakeSubIni();
    void UpdateIniPaths(); // new objects for the levels that are set now
    bool UpdateMasterIni();
    bool UpdateSubMtgIni();

    // The ini above forgets it as start-up and last used; the level and its ini go.
    void NullMaster();
    void NullSubMtg();
    void ClearSubMtg(); // the level alone

    // The ini above gets the new name where it had the old one. False when it could not be written.
    bool RenameUser(const CPathManager& old, const CPathManager& renamed);
    bool RenameMaster(std::string_view old);
    bool RenameSubMtg(std::string_view old);

    bool SetTemplateUsr(std::string_view user);

    // Tools are `tool::` numbers here. The first two choose the tool and its start-up file; false when there is none.
    bool GetStartToolFile();
    bool GetToolFile(int tool);
    void SetToolFile(std::string_view name); // the tool follows from its extension
    int GetTool() const { return StartTool; }
    const std::string& ToolFile() const { return StartFile; } // a name with its extension, or empty
    static CMtgIni::Tool GetToolType(int tool);               // what is no tool becomes the list
    static int ToolOf(CMtgIni::Tool tool);

    // Of MtgIni; nothing without one.
    std::string GetCurrent(int tool) const;
    bool SetCurrent(int tool, std::string_view file);
    bool GetFileInfo(std::string_view name, tWFILEINFO_tag& info, int& dataSet) const;
    bool SaveFileInfo(const tWFILEINFO_tag& info, int dataSet);
    std::string GetActiveRoster() const;
    bool SetActiveRoster(std::string_view name);

private:
    bool Missing(std::string folder, std::string_view ini);
    void ClearMeetingLevels();

    std::string ProgramFolder;
    std::unique_ptr<CSysIni> Sys;
    std::unique_ptr<CUsrIni> Usr;
    std::unique_ptr<CMtgIni> Master, Sub;
    int StartTool;
    std::string StartFile;
};
