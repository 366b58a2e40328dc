#pragma once
// Where templates are kept: with a user, or with one meeting of that user. The choice holds for all template dialogs
// until the program ends.

#include "core/dialogs/bases/dialog_base.h"
#include "info/meetings/boxes/directory_boxes.h"

class IniPathManager;

namespace msg {
inline constexpr uint32_t TemplateLocationChanged = 31285; // posted to the page that holds the box
}

// Each with its backslash.
std::string GetTemplateLocation();
std::string GetTemplateSysPath();  // its folder TEMPLATE
std::string GetTemplateUserPath(); // the user's folder, also when a meeting is chosen

// The part of a template page in which a person chooses it.
class TmpLocDlg : public ZTDialog
{
public:
    TmpLocDlg(TWindow* page, const IniPathManager& paths);

    void CreateAt(TDialog& page, uint32_t placeholder);
    void ShowLocation();

    bool Find(TMessage& message) override;
    std::span<const THelpContext> HelpRows() const override;

private:
    void TransferLocation();
    void MeetingLevelChanged();

    const IniPathManager& Paths;
    AccessUserBox Users;
    ExpandedMtgBox Meetings;
};
