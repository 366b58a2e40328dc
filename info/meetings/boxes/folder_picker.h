#pragma once
// The boxes of a dialog that lead from a drive down to a folder. Each is refilled when the choice above it changes.

#include "info/meetings/boxes/drive_boxes.h"
#include "info/meetings/folders/tree_folder.h"

#include <optional>

class TDialog;

class FolderPicker
{
public:
    // Numbers of the boxes; 0 for one that the dialog does not have. Its level then stays as in `start`.
    struct Ids
    {
        uint32_t Drive = 0, User = 0, Meeting = 0, SubMeeting = 0;
    };
    FolderPicker(TDialog& dialog, Ids ids, const TreeFolder& start);

    void Fill();                        // chooses what `start` names
    bool Follow(uint32_t id, int code); // true for a new choice in one of its boxes
    void OfferFloppies(bool on);

    TreeFolder Chosen(FolderLevel level) const; // not valid when a box on the way is empty
    bool OnFloppy() const;
    bool HasDisk(); // says so when not

    std::optional<UserDriveBox> Drives;
    std::optional<UserBox> Users;
    std::optional<MeetingBox> Meetings, SubMeetings;

private:
    void FillBelow(FolderLevel level, const TreeFolder& wanted);
    void FillBox(DirectoryBox& box, uint32_t label, const TreeFolder& above, std::string_view select);

    TDialog& Dialog;
    const TreeFolder Start;
};
