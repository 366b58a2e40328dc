#pragma once

#include "info/meetings/dialogs/user_dialog_bases.h"

#include <array>

class CSysIni;

// Where sounds and pictures are looked for.
class LocationDlg : public ZTUserDlg
{
public:
    LocationDlg(TWindow* parent, CSysIni& ini);

    void SetupWindow() override;
    void EvCommand(uint32_t id, int code) override;
    void CmOk() override;

private:
    std::string& ChosenFolder();
    void CmBrowse();

    CSysIni& Ini;
    std::array<std::string, 2> Folders; // of sounds, of pictures
    TComboBox Kinds;
    TEdit Entry;
};
