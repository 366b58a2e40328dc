#pragma once
// Access levels and their codes. Codes go in and out as they are stored (see secrets.h).

#include "info/meetings/access/access_level.h"
#include "info/meetings/dialogs/user_dialog_bases.h"

#include <array>

// Ends with OK once the code has been typed, or at once when there is none.
class AccessDlg : public ZTUserDlg
{
public:
    AccessDlg(TWindow* parent, eAccessLevel level, std::string_view code);

    void SetupWindow() override;
    void CmOk() override;

private:
    eAccessLevel Level;
    std::string Code;
};

class AccessLevelDlg : public ZTUserDlg
{
public:
    AccessLevelDlg(TWindow* parent, eAccessLevel& level);

    void SetupWindow() override;
    void CmOk() override;

private:
    eAccessLevel& Level;
    TComboBox Levels;
};

// An entry that is left alone keeps its code; one that is emptied loses it.
class AccessCodeDlg : public ZTUserDlg
{
public:
    using Codes = std::array<std::string, 3>; // of the levels 2, 3 and 4

    AccessCodeDlg(TWindow* parent, Codes& codes);

    void SetupWindow() override;
    void EvCommand(uint32_t id, int code) override;
    void CmOk() override;

private:
    Codes& Stored;
};
