#pragma once
// Lets the person pick the template or backup that a new user, meeting or sub-meeting is made from, and name it. The
// archives can also be renamed and deleted here.

#include "core/util/child_process.h"
#include "info/meetings/boxes/file_boxes.h"
#include "info/meetings/boxes/folder_picker.h"
#include "info/meetings/dialogs/user_dialog_bases.h"

class CUserManager;

struct PickedArchive
{
    TreeFolder Home;       // where the new folder is to live; a sub-meeting's template may change it
    std::string Name = {}; // of the new folder
    std::string Path = {};
    TreeFolder Source = Home; // on whose shelf it lies
};

class PickArchiveDlg : public ZTUserInputDlg
{
public:
    PickArchiveDlg(TWindow* parent, CUserManager& users, Shelf shelf, PickedArchive& picked);

    void SetupWindow() override;
    bool Find(TMessage& message) override;
    void EvCommand(uint32_t id, int code) override;
    void CmOk() override;
    void CmCancel() override;

private:
    enum class Mode
    {
        Select,
        Rename,
        Delete
    };
    uint32_t IdOf(Mode mode) const;
    Mode CurrentMode() const;
    int TemplateAccess() const;
    std::string Folder() const;
    std::string ChosenPath() const;

    void FillFileList();
    void TakeFromElsewhere(const std::string& path);
    void CopyNameFromList();
    void EnableControls();
    void CmApply();
    bool RenameArchive(const std::string& path);
    bool DeleteArchive(const std::string& path);
    void CmNotes();
    void CmBrowse();

    CUserManager& Users;
    const Shelf Kind;
    PickedArchive& Picked;
    FolderPicker Boxes;
    FileBox Files;
    std::string Browsed; // an archive from anywhere, in place of the list's
    ChildProcess Notes;
};
