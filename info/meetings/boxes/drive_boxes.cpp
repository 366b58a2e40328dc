/*
 * Fills a box with the machine's drives and translates between the bare letter used by callers and
 * the bracketed text on show. SetDirectory adds every drive first, then lets the virtual
 * DeleteEntries strike out the unwanted ones. A derived box calls the base version and then passes
 * its own test to DeleteDrives. GetText looks for a floppy's disk and stores the answer, which
 * HasDisk later reports without looking again.
 */
#include "info/meetings/boxes/drive_boxes.h"

#include "core/app/base_app.h"
#include "core/util/files/files.h"
#include "info/meetings/folders/tree_folder.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

#include <algorithm>

namespace text {
constexpr uint32_t NoDisk = 17154;
}

namespace {

constexpr std::string_view OpenStr = "[-", CloseStr = "-]";

std::string Shown(char drive)
{
    return std::string(OpenStr) + host::UpperChar(drive) + std::string(CloseStr);
}

TreeFolder RootOf(char drive)
{
    return TreeFolder(std::string(1, drive));
}

} // namespace

DriveBox::DriveBox(TWindow* parent, uint32_t id, bool floppies) : BaseDirBox(parent, id, 0), Floppies(floppies) {}

bool DriveBox::SetDirectory(char drive)
{
    ClearList();
    for (char letter : host::Drives())
        AddEntry(letter);
    DeleteEntries();
    // FindEntry is negative for a drive that was filtered out, so max turns that into index 0, the
    // first entry.
    SetSelIndex(std::max(drive ? FindEntry(drive) : 0, 0));
    Enable(GetCount() > 1);
    return GetCount() > 0;
}

char DriveBox::Letter() const
{
    // With nothing chosen GetEntry gives an empty string, whose [0] is the terminating zero.
    return GetEntry(GetSelIndex())[0];
}

std::string DriveBox::GetText()
{
    const std::string drive = GetEntry(GetSelIndex());
    if (Floppies && _IsFloppyDrive(drive[0])) {
        DiskPresent = _drvExists(drive[0]);
        if (!DiskPresent)
            DoMessage(text::NoDisk, {drive});
    }
    return drive;
}

bool DriveBox::HasDisk() const
{
    return !Floppies || !_IsFloppyDrive(Letter()) || DiskPresent;
}

int DriveBox::AddEntry(char drive)
{
    return AddString(Shown(drive));
}

int DriveBox::InsertEntry(char drive, int index)
{
    return InsertString(index, Shown(drive));
}

std::string DriveBox::GetEntry(int index) const
{
    const std::string shown = index < 0 ? "" : GetString(index);
    // "[-C-]" has five characters, more than the four of the brackets, so the one at position 2 is
    // taken: "C".
    return shown.size() > OpenStr.size() + CloseStr.size() ? shown.substr(OpenStr.size(), 1) : "";
}

int DriveBox::FindEntry(char drive, int start) const
{
    return FindExactString(Shown(drive), start - 1);
}

int DriveBox::SelectEntry(char drive, int start)
{
    const int found = FindEntry(drive, start);
    if (found >= 0)
        SetSelIndex(found);
    return found;
}

void DriveBox::DeleteDrives(const std::function<bool(char drive)>& unwanted)
{
    DeleteWhere([&](int i) { return unwanted(GetEntry(i)[0]); });
}

void DriveBox::DeleteEntries()
{
    DeleteDrives([&](char drive) { return _IsCDROM(drive) || (!Floppies && _IsFloppyDrive(drive)); });
}

void UserDriveBox::DeleteEntries()
{
    DriveBox::DeleteEntries();
    // A floppy drive is kept without testing its root, since && stops before Exists.
    DeleteDrives([](char drive) { return !_IsFloppyDrive(drive) && !RootOf(drive).Exists(); });
}

void ZTDriveBox::DeleteEntries()
{
    DriveBox::DeleteEntries();
    DeleteDrives([](char drive) { return !RootOf(drive).Child(sysfolder::ModelUser).Exists(); });
}
