#pragma once

#include "info/meetings/boxes/drive_boxes.h"
#include "info/meetings/folders/tree_folder.h"
#include "info/meetings/sheet/base_page.h"

// The first page: walks from the drive down to the meeting or sub-meeting that OK opens.
class UsrSelectPage : public BasePage
{
public:
    explicit UsrSelectPage(UserDlg& sheet);

    DriveBox Drives;
    UserBox UserNames;
    MeetingBox Meetings, SubMeetings;

    void ListUsers(const TreeFolder& wanted); // and all below them

    bool Applies() const override { return true; }
    bool SetActive(TNotify& notify) override;
    bool Apply(TNotify& notify) override;
    void EvCommand(uint32_t id, int code) override;

private:
    TreeFolder Shown(FolderLevel level) const;
    // Where `wanted` names none, the one that the ini above names is chosen.
    void ListMeetings(const TreeFolder& wanted);
    void ListSubMeetings(std::string_view select, bool inSubMeeting);
    void ListBelowMeeting();
    void Follow(FolderLevel level);

    void ShowChoice();
    void ShowLevel(FolderLevel level, bool mayChoose, bool inUse);
    void Add(FolderLevel level);
    bool HasModels();
    void FocusNextStep();

    int KeptSubMeeting = -1; // also while the master meeting itself is chosen and the box shows none
};
