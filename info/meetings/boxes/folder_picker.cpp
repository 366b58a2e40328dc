/*
 * Keeps a chain of boxes in step, from the drive through user and meeting to sub-meeting. Fill and
 * Follow both end in FillBelow, which refills the boxes under a given level from the top down.
 * Each refill asks Chosen for the folder above it, and that reads the boxes just filled. A level
 * without a box takes its name from Start throughout.
 */
#include "info/meetings/boxes/folder_picker.h"

#include "core/util/files/files.h"
#include "platform/window/dialogs/dialog.h"

namespace {

constexpr uint32_t UserLabelId = 6638, MeetingLabelId = 6639, SubMeetingLabelId = 6640;

} // namespace

FolderPicker::FolderPicker(TDialog& dialog, Ids ids, const TreeFolder& start) : Dialog(dialog), Start(start)
{
    if (ids.Drive)
        Drives.emplace(&dialog, ids.Drive);
    if (ids.User)
        Users.emplace(&dialog, ids.User);
    if (ids.Meeting)
        Meetings.emplace(&dialog, ids.Meeting);
    if (ids.SubMeeting)
        SubMeetings.emplace(&dialog, ids.SubMeeting);
}

void FolderPicker::Fill()
{
    if (Drives)
        Drives->SetDirectory(Start.Drive()[0]);
    FillBelow(FolderLevel::Root, Start);
}

void FolderPicker::OfferFloppies(bool on)
{
    // Read before the refill clears the box. The lower boxes are refilled only if the letter
    // changed, so switching floppies on while C is chosen keeps the choices below it.
    const char before = Drives->Letter();
    Drives->IncludeFloppies(on);
    Drives->SetDirectory(before ? before : Start.Drive()[0]);
    if (Drives->Letter() != before)
        FillBelow(FolderLevel::Root, Start);
}

bool FolderPicker::Follow(uint32_t id, int code)
{
    const auto changed = [&](const auto& box) { return box && box->Id() == id && code == notice::Selected; };
    if (changed(Drives))
        FillBelow(FolderLevel::Root, Start);
    else if (changed(Users))
        FillBelow(FolderLevel::User, Start);
    else if (changed(Meetings))
        FillBelow(FolderLevel::Meeting, Start);
    else
        return changed(SubMeetings);
    return true;
}

void FolderPicker::FillBelow(FolderLevel level, const TreeFolder& wanted)
{
    // The order matters, as each box depends on the choice in the one above. After a change of
    // user, level is User: the user box is left alone, and meetings and sub-meetings are refilled.
    if (Users && level < FolderLevel::User)
        FillBox(*Users, UserLabelId, Chosen(FolderLevel::Root), wanted.NameAt(FolderLevel::User));
    if (Meetings && level < FolderLevel::Meeting)
        FillBox(*Meetings, MeetingLabelId, Chosen(FolderLevel::User), wanted.NameAt(FolderLevel::Meeting));
    if (SubMeetings)
        FillBox(*SubMeetings, SubMeetingLabelId, Chosen(FolderLevel::Master), wanted.NameAt(FolderLevel::SubMeeting));
}

void FolderPicker::FillBox(DirectoryBox& box, uint32_t label, const TreeFolder& above, std::string_view select)
{
    // Cleared here because SetDirectory is skipped when the folder above is not valid, and old
    // names would otherwise remain.
    box.ClearList();
    const bool any = above.IsValid() && box.SetDirectory(above.Path(), select);
    box.Enable(any);
    Dialog.EnableItem(label, any);
}

TreeFolder FolderPicker::Chosen(FolderLevel level) const
{
    // GetEntry and not GetText, which could bring up the message about a missing disk each time a
    // path is built.
    TreeFolder folder(Drives ? Drives->GetEntry(Drives->GetSelIndex()) : Start.Drive());
    if (level >= FolderLevel::User)
        folder = folder.Child(Users ? Users->GetText() : Start.NameAt(FolderLevel::User));
    if (level >= FolderLevel::Meeting)
        folder = folder.Child(Meetings ? Meetings->GetText() : Start.NameAt(FolderLevel::Meeting));
    if (level >= FolderLevel::SubMeeting)
        folder = folder.Child(SubMeetings ? SubMeetings->GetText() : Start.NameAt(FolderLevel::SubMeeting));
    return folder;
}

bool FolderPicker::OnFloppy() const
{
    return Drives && _IsFloppyDrive(Drives->Letter());
}

bool FolderPicker::HasDisk()
{
    // GetText has to run first: it looks for the disk, and HasDisk only repeats what it found.
    return !Drives || (!Drives->GetText().empty() && Drives->HasDisk());
}
