#pragma once
// Boxes of the machine's drives, shown as "[-C-]". Drives go in and out as their bare letter.

#include "info/meetings/boxes/directory_boxes.h"

// All drives that can be written.
class DriveBox : public BaseDirBox
{
public:
    DriveBox(TWindow* parent, uint32_t id, bool floppies = false);

    void IncludeFloppies(bool on) { Floppies = on; }
    // Chooses that drive, else the first. The box is enabled when there is a choice. False when it is empty.
    bool SetDirectory(char drive = 0);

    char Letter() const;   // of the chosen drive; 0 when there is none
    std::string GetText(); // the same as a text; says so when that floppy drive holds no disk
    bool HasDisk() const;  // as the last GetText found
    void SetText(char drive) { SelectEntry(drive); }
    int AddEntry(char drive);
    int InsertEntry(char drive, int index);
    std::string GetEntry(int index) const;
    int FindEntry(char drive, int start = 0) const;
    int SelectEntry(char drive, int start = 0);

protected:
    void DeleteEntries() override;
    void DeleteDrives(const std::function<bool(char drive)>& unwanted);
    bool Floppies;

private:
    bool DiskPresent = false;
};

// Those with a data root.
class UserDriveBox : public DriveBox
{
public:
    using DriveBox::DriveBox;

protected:
    void DeleteEntries() override;
};

// Those whose data root has the model user.
class ZTDriveBox : public DriveBox
{
public:
    ZTDriveBox(TWindow* parent, uint32_t id) : DriveBox(parent, id) {}

protected:
    void DeleteEntries() override;
};
