/*
 * Lets a person delete or rename the file sets of the meeting's tools. Another kind refills the
 * list through Fill, another file or action goes through ShowChoice, and both end in
 * EnableButtons. DoApply builds a set manager for the selected row and hands it to the delete or
 * the rename path, which check access and open documents before the set's files are renamed or go
 * to the trash. Their answer decides whether the list is read anew and whether the dialog may
 * close.
 */
#include "info/toolfiles/file_manage.h"

#include "core/app/base_app.h"
#include "core/dialogs/bases/apply_dialog.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "info/meetings/boxes/file_boxes.h"
#include "info/meetings/dialogs/path_messages.h"
#include "info/toolfiles/set_transfer.h"
#include "info/toolfiles/tool_boxes.h"
#include "info/workspace/documents/tool_set_doc.h"
#include "info/workspace/documents/touched_votes.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"
#include "info/workspace/requests.h"
#include "platform/host/text.h"

#include <algorithm>

namespace {

namespace dialog {
constexpr uint32_t FileManage = 1863;
}
namespace text {
constexpr uint32_t Exists = 17139, ReallyDelete = 17652, IsOpen = 19674, RosterHasVotes = 19874,
                   DeleteWithVotes = 19875, IsPolled = 19876;
}
constexpr uint32_t FileRows = 6764, NameEdit = 6789, KindBox = 6790, ActionBox = 6791;

// Outlives the dialog: Fill stores the kind here, and the box of the next dialog is built with it.
int LastTool = tool::None; // shown first the next time

class FileManageDlg : public ZTApplyDlg
{
public:
    FileManageDlg(TWindow* parent, MtgDocManager& manager) : ZTApplyDlg(parent, dialog::FileManage), Manager(manager) {}

    void SetupWindow() override
    {
        ZTApplyDlg::SetupWindow();
        Fill();
    }

    bool Find(TMessage& message) override
    {
        using Self = FileManageDlg;
        static constexpr TResponse<Self> table[] = {
            OnNotice<Self, &Self::Fill>(KindBox, notice::Selected),
            OnNotice<Self, &Self::ShowChoice>(FileRows, notice::Selected),
            OnNotice<Self, &Self::ShowChoice>(ActionBox, notice::Selected),
            OnNotice<Self, &Self::EnableButtons>(NameEdit, notice::Changed),
        };
        return Answer(table, *this, message) || ZTApplyDlg::Find(message);
    }

    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {{8110600, 0, dialog::FileManage},
                                                {8110611, 0, NameEdit},
                                                {8110312, 0, FileRows},
                                                {8110451, 0, KindBox},
                                                {8110661, 0, ActionBox}};
        return rows;
    }

private:
    void Fill()
    {
        LastTool = Kinds.Tool();
        Files.SetDirectory(Manager.DataFolder(), {}, ToolExtension(LastTool, toolfile::Definition));
        Actions.Offer(FileActionBox::FullAccess, {FileAction::Delete, FileAction::Rename});
        // Without a file of this kind there is nothing to act on.
        Actions.Enable(Files.GetCount() > 0);
        ShowChoice();
    }

    void ShowChoice()
    {
        // The name can be edited for a rename only. For a deletion the field just shows the
        // selected file, and its text still decides whether the buttons are enabled.
        Name.Enable(Actions.Action() == FileAction::Rename);
        Name.SetText(Files.GetSelString());
        EnableButtons();
    }

    void EnableButtons()
    {
        for (uint32_t id : {control::Ok, control::Apply})
            EnableItem(id, Actions.Action() != FileAction::None && !Name.Name().empty());
    }

    bool DoApply() override
    {
        // Goes by the selected row and not by the name field, which holds the new name in a
        // rename.
        const auto set = MakeSetManager(Kinds.Tool(), Manager.DataFolder(), Files.GetSelString());
        const uint32_t result = Actions.Action() == FileAction::Rename ? RenameToolFiles(*set) : DeleteToolFiles(*set);
        // When OK ends in Cancel, the list and the typed name stay, so that the person can go on
        // from there. With Apply the list is read anew in any case.
        if (result != control::Cancel || !ClosingByOk)
            Fill();
        // No counts as settled, too; only Cancel holds the dialog open.
        return result != control::Cancel;
    }

    ToolSetDoc* DocumentOf(const FileSetManager& set) const
    {
        // Null when the set is not open, and also when the document found is no ToolSetDoc.
        return dynamic_cast<ToolSetDoc*>(Manager.FindDocument(set.GetDefPath()));
    }

    // These answer Yes when they went through, No when the person would rather not, and Cancel when the dialog
    // shall stay.
    uint32_t CheckOpenDocument(ToolSetDoc& document)
    {
        const TextArguments what = {Files.GetSelString(),
                                    host::Lower(GetString(FileActionBox::TextOf(Actions.Action())))};
        // An open document needs a confirmation, with the second button as default. One with a
        // polling view is refused without a question.
        if (!document.QueryView(viewid::Polling))
            return BaseApp->UserConfirm(FormatText(GetString(text::IsOpen), what), zt5xbaseApp::Default::Second);
        BaseApp->DoMessage(text::IsPolled, MsgType::Information, what);
        return control::Cancel;
    }

    uint32_t ConfirmDelete(const FileSetManager& set)
    {
        const TouchedVotes votes = VotesOf(set);
        ToolSetDoc* document = DocumentOf(set);
        // An open document without votes needs only the question about its being open. One with
        // votes gets the stronger question below, unless it has a polling view, which
        // CheckOpenDocument refuses.
        if (document && (!votes.Any() || document->QueryView(viewid::Polling)))
            return CheckOpenDocument(*document);
        // Access is asked for only when this manager does not have the document open itself.
        if (!document && !Manager.CanAccessDoc(set.GetDefPath()))
            return control::Cancel;
        const uint32_t answer = DoPathConfirm(this, votes.Any() ? text::DeleteWithVotes : text::ReallyDelete,
                                              Manager.Paths(), {set.GetName(), votes.Where()});
        // A Yes holds only if the votes may go as well. MayGo is asked last, so it does not run
        // for a person who has declined.
        return answer == control::Yes && !votes.MayGo(this) ? control::Cancel : answer;
    }

    uint32_t DeleteToolFiles(const FileSetManager& set)
    {
        // Deleting checks the Facilitator level on top of the Author level that RunFileManage asks
        // for.
        if (!Manager.AllowAccess(eAccessLevel::Facilitator, this))
            return control::Cancel;
        // A roster with votes is refused before any question is put.
        if (set.GetTool() == tool::Roster && VotesOf(set).Any()) {
            BaseApp->UserInfo(text::RosterHasVotes);
            return control::Cancel;
        }

        if (const uint32_t answer = ConfirmDelete(set); answer != control::Yes)
            return answer;
        // CloseFileNote can fail, and that stops the deletion while the files are still in place.
        if (ToolSetDoc* document = DocumentOf(set); document && !document->CloseFileNote())
            return control::Cancel;
        return TrashSet(Manager, set) ? control::Yes : control::Cancel;
    }

    uint32_t RenameToolFiles(const FileSetManager& set)
    {
        // These checks come before the open document is touched, so a bad or taken name leaves it
        // open.
        if (!Name.CheckName() || !Manager.CanAccessDoc(set.GetDefPath()) || !IsNewNameFree(set))
            return control::Cancel;
        ToolSetDoc* document = DocumentOf(set);
        // Noted now, because the document is closed before the files are renamed and cannot be
        // asked afterwards.
        const bool wasShown = document && !document->Views().empty();
        if (const uint32_t answer = document ? CheckOpenDocument(*document) : control::Yes; answer != control::Yes)
            return answer;
        // Also taken before the rename, as both steps after it depend on the earlier state.
        const bool titled = !set.IsUntitled();
        // Each step runs only if the one before succeeded, and the files are renamed only after
        // the document has been committed and closed.
        if (document && !(document->CloseFileNote() && document->Commit(true) && Manager.CloseByPath(set.GetDefPath())))
            return control::Cancel;

        const std::string oldName = set.GetName(), newName = Name.Name();
        const bool renamed = RenameSet(Manager, set, newName);
        // Stands for the name that is valid now. After a failed rename it is the old one, so a
        // document that was shown opens again either way.
        const auto now = MakeSetManager(set.GetTool(), set.GetFolder(), renamed ? newName : oldName);
        if (renamed) {
            // An untitled set loses that mark once a person has given it a name.
            if (!titled)
                now->SetUntitled(false);
            Manager.CheckMeeting(oldName, newName, set.GetTool(), titled);
        }
        if (wasShown)
            Manager.OpenToolDocument(runmode::Person, now->GetDefPath());
        return renamed ? control::Yes : control::Cancel;
    }

    // Votes without a set count too: they would join this one. In a sub-meeting so do the master's sets.
    bool IsNewNameFree(const FileSetManager& set)
    {
        const std::string name = Name.Name();
        // A change of case only, such as Plan to PLAN, would meet the set's own files in the
        // search below, so it passes first.
        if (host::SameNoCase(name, set.GetName()))
            return true;
        SetList places = InAllMeetings(*MakeSetManager(set.GetTool(), set.GetFolder(), name));
        places.push_back(MakeSetManager(set.GetTool(), Manager.Paths().GetMasterPath(), name));
        // One file of whatever sort under the new name is enough to make it taken.
        const auto taken = std::ranges::find_if(places, [](const auto& there) { return !there->Files().empty(); });
        if (taken == places.end())
            return IsFreeInSubMeetings(this, set, name);
        DoPathError(this, text::Exists, CPathManager((*taken)->GetFolder()), host::Upper(name));
        return false;
    }

    MtgDocManager& Manager;
    // Must stay below Manager, which it is given: members are initialized in the order of their
    // declaration.
    ToolKindBox Kinds{this, KindBox, Manager, LastTool};
    ToolList Files{this, FileRows};
    FileActionBox Actions{this, ActionBox};
    FileNameEdit Name{this, NameEdit};
};

} // namespace

bool RunFileManage(TWindow* parent, MtgDocManager& manager)
{
    // Without the access level the dialog is not even built. The result tells only whether it was
    // closed with OK; an earlier Apply may have changed files although it is false.
    return manager.AllowAccess(eAccessLevel::Author, parent) && FileManageDlg(parent, manager).Execute() == control::Ok;
}
