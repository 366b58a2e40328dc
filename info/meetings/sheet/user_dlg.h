#pragma once
// The sheet "Users and meetings". It holds the choice that its first page makes and the others work on. A page is in
// the row of tabs while it applies to that choice.

#include "core/util/child_process.h"
#include "info/meetings/dialogs/user_dialog_bases.h"
#include "info/meetings/folders/tree_folder.h"
#include "info/meetings/sheet/run_user_dlg.h"
#include "info/meetings/user_manager.h"

#include <array>
#include <memory>
#include <vector>

class BasePage;
class UsrSelectPage;

class UserDlg : public ZTUserSheet
{
public:
    UserDlg(TWindow* parent, MtgDocManager& manager, UserDlgMode mode);
    ~UserDlg() override;

    MtgDocManager& Manager;
    CUserManager& Users;
    const bool StartupMode;
    TreeFolder Choice;
    bool ModelMode = false;       // the lists show the model folders too
    BasePage* LastPage = nullptr; // that was entered
    uint32_t Request = 0;         // for the main window, once the sheet has closed

    UsrSelectPage& SelectionPage() const;
    UsrSelectPage& SyncedSelectionPage() const; // its boxes show the choice, whatever was renamed meanwhile
    // With `noneBehind` the current page is the last: it shows another folder than the chosen one.
    void UpdatePages(bool noneBehind = false);
    void SetMtgPageTitle(bool master);
    void SelectPageOf(FolderLevel level);

    // Asks the passwords of a folder and of those above it, each once while the sheet is open.
    bool CanAccess(const TreeFolder& folder) { return Users.MayUse(this, folder); }
    void AskPasswordAgain(const TreeFolder& folder) { Users.AskPasswordAgain(folder); }

    void RunNote(const TreeFolder& folder);
    bool CloseNoteOf(FolderLevel level); // the one that was opened here

    bool OpenChoice(); // false: a password was not given
    void CmCancel() override;

private:
    bool IsOpen(const TreeFolder& folder) const; // or the open meeting lies in it
    ChildProcess& OwnNote(FolderLevel level);
    bool MayCancel();
    bool LeaveApp();

    std::array<std::unique_ptr<BasePage>, 5> AllPages; // in their order
    ChildProcess UserNote, MeetingNote, SubNote;
};
