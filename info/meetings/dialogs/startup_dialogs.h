#pragma once
// What opens by itself when the program starts. Each dialog writes its ini file on OK.

#include "info/meetings/boxes/directory_boxes.h"
#include "info/meetings/boxes/file_boxes.h"
#include "info/meetings/dialogs/user_dialog_bases.h"

class CMtgIni;
class CSysIni;
class CUsrIni;

// Which user.
class StartupDlg : public ZTUserDlg
{
public:
    StartupDlg(TWindow* parent, CSysIni& ini);

    void SetupWindow() override;
    void EvCommand(uint32_t id, int code) override;
    void CmOk() override;

private:
    void EnableUsers();

    CSysIni& Ini;
    UserBox Users; // of the drive where a start looks
    int Chosen = 0;
};

// Which meeting of a user.
class UsrStartDlg : public ZTUserDlg
{
public:
    UsrStartDlg(TWindow* parent, std::string_view user, CUsrIni& ini);

    void SetupWindow() override;
    void CmOk() override;

private:
    CUsrIni& Ini;
};

// Which tool and file of a meeting or sub-meeting.
class MtgStartDlg : public ZTUserDlg
{
public:
    MtgStartDlg(TWindow* parent, std::string_view meeting, CMtgIni& ini);

    void SetupWindow() override;
    void EvCommand(uint32_t id, int code) override;
    void CmOk() override;

private:
    void ShowChoice();

    CMtgIni& Ini;
    TComboBox Tools;
    ToolFileBox Files;
    int ToolIndex = 0;
    std::string StartFile; // as the ini had it
};
