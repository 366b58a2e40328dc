/*
 * Runs the dialogs that choose which tool file to open and under which name to save one.
 * OpenSaveBase holds what both share: the name field, the file list, the extension and the choice
 * between master and sub-meeting, with ShowTools refreshing what depends on the place. The open
 * dialog can also copy a set from the master meeting first, and the save dialog settles whether an
 * existing set may be replaced. Each puts its answer into Path and closes with OK only when its
 * checks pass; the Run functions return that answer or nothing.
 */
#include "info/toolfiles/open_save_dialogs.h"

#include "core/app/base_app.h"
#include "core/dialogs/bases/dialog_base.h"
#include "core/util/files/files.h"
#include "core/util/files/tool_files.h"
#include "info/meetings/boxes/file_boxes.h"
#include "info/toolfiles/set_transfer.h"
#include "info/toolfiles/tool_boxes.h"
#include "info/workspace/documents/tool_set_doc.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/text.h"

namespace {

namespace dialog {
constexpr uint32_t Open = 1508, Save = 1509, MasterWarning = 1511;
}
namespace text {
constexpr uint32_t Replace = 18523, NotSaved = 17148, MasterWarning = 18524, NoSuchFile = 48032;
}
constexpr uint32_t UserText = 3558, MeetingText = 3559, SubMeetingText = 3560, SubMeetingLabel = 3561;
constexpr uint32_t KindBox = 3563, FileRows = 3564, OpenName = 3566, SaveName = 3567, PlaceFrame = 3568;
constexpr uint32_t OpenSub = 3569, OpenMaster = 3570, SaveSub = 3571, SaveMaster = 3572, CopyBox = 3573;
constexpr uint32_t WarningText = 3581;

// Shared by the three dialogs, so it also has rows for controls that one or the other lacks.
constexpr THelpContext Help[] = {
    {8214000, 0, dialog::Open}, {8214100, 0, dialog::Save}, {8214031, 0, KindBox},
    {8214021, 0, FileRows},     {8214011, 0, OpenName},     {8214111, 0, SaveName},
    {8214061, 0, OpenMaster},   {8214061, 0, SaveMaster},   {8214062, 0, OpenSub},
    {8214062, 0, SaveSub},      {8214051, 0, CopyBox},      {6680000, 0, dialog::MasterWarning},
};

// Shown by MayOpen before a sub-meeting opens a file in its master meeting's folder; only OK lets
// it go on.
class OpenSaveWarning : public ZTDialog
{
public:
    explicit OpenSaveWarning(TWindow* parent) : ZTDialog(parent, dialog::MasterWarning)
    {
        SetItemText(WarningText, GetString(text::MasterWarning));
    }
    std::span<const THelpContext> HelpRows() const override { return Help; }
};

class OpenSaveBase : public ZTDialog
{
public:
    // The numbers that differ between the two templates; through them the base class handles both
    // alike.
    struct Controls
    {
        uint32_t Name, Sub, Master;
    };

    // Extension and the file list are not set here. The derived class has to provide the extension
    // and call ShowTools from its SetupWindow.
    OpenSaveBase(TWindow* parent, uint32_t templateId, const Controls& ids, MtgDocManager& manager,
                 std::string_view exclusion)
        : ZTDialog(parent, templateId), Manager(manager), Paths(manager.Paths()), Name(this, ids.Name), Ids(ids),
          Exclusion(exclusion)
    {
        SetItemText(UserText, Paths.GetUserName());
        SetItemText(MeetingText, Paths.GetShortMtgName());
    }

    std::string Path; // the answer

    void EvCommand(uint32_t id, int code) override
    {
        // Ids is known at run time only, so these notices cannot stand in a constexpr table as
        // others do.
        if (id == Ids.Name && code == notice::Changed)
            EnableItem(control::Ok, !Name.Name().empty());
        else if ((id == Ids.Sub || id == Ids.Master) && code == notice::Clicked)
            ShowTools(id == Ids.Master);
        else
            ZTDialog::EvCommand(id, code);
    }

    std::span<const THelpContext> HelpRows() const override { return Help; }

protected:
    // Those of the master meeting or of the sub-meeting; elsewhere there is one folder only.
    virtual void ShowTools(bool master)
    {
        // Outside a sub-meeting InMaster stays false whatever is asked for, and Folder gives the
        // data folder.
        InMaster = master && Paths.InSubMeeting();
        // The buttons are missing after DropChoiceOfPlace.
        if (Item(Ids.Master))
            ZTCheck(InMaster ? Ids.Master : Ids.Sub, true);
        ShowItem(SubMeetingLabel, Paths.InSubMeeting() && !InMaster);
        SetItemText(SubMeetingText, Paths.InSubMeeting() && !InMaster ? Paths.GetSubMeetingName() : "");
        // Goes by Extension and InMaster, so both must be up to date by now.
        Files.SetDirectory(Folder(), {}, Extension);
        // Searches anew after each deletion until no row is found. An empty exclusion removes
        // nothing.
        for (int row; !Exclusion.empty() && (row = Files.FindString(Exclusion)) >= 0;)
            Files.DeleteString(row);
    }

    // Before the dialog opens, so that no gap stays.
    void DropChoiceOfPlace()
    {
        // Deleting a null pointer does nothing, so a template need not have all four. Code that
        // uses these controls later must ask Item first.
        for (uint32_t id : {CopyBox, Ids.Sub, Ids.Master, PlaceFrame})
            delete Item(id);
    }

    std::string Folder() const { return InMaster ? Paths.GetMasterPath(true) : Manager.DataFolder(); }
    std::unique_ptr<FileSetManager> SetIn(std::string_view folder, std::string_view name) const
    {
        return MakeSetManager(GetToolId(Extension), folder, name);
    }

    MtgDocManager& Manager;
    const CPathManager& Paths;
    FileNameEdit Name;
    ToolList Files{this, FileRows};
    ZTDataCombo Kinds{this, KindBox};
    std::string Extension; // with its dot
    // True only while a sub-meeting looks at the files of its master meeting.
    bool InMaster = false;

private:
    const Controls Ids;
    const std::string Exclusion;
};

// Picks a tool file by its kind, which is an index into Templates and determines the extension. In
// a sub-meeting the file can be opened in the master's folder or copied from there.
class OpenToolDlg : public OpenSaveBase
{
public:
    OpenToolDlg(TWindow* parent, MtgDocManager& manager, std::span<const TDocTemplate* const> templates, int kind,
                std::string_view exclusion)
        : OpenSaveBase(parent, dialog::Open, {OpenName, OpenSub, OpenMaster}, manager, exclusion), Kind(kind),
          Templates(templates)
    {
        if (!Paths.InSubMeeting())
            DropChoiceOfPlace();
    }

    // Begins as the caller's wish and then follows the row that is really selected, so it is also
    // part of the answer.
    int Kind;

    void SetupWindow() override
    {
        OpenSaveBase::SetupWindow();
        // A sub-meeting starts with its master's tools, except when a roster is wanted, which is
        // not offered from there.
        ShowTools(!IsRoster(Kind));
    }

    bool Find(TMessage& message) override
    {
        using Self = OpenToolDlg;
        static constexpr TResponse<Self> table[] = {
            OnNotice<Self, &Self::SetEdit>(FileRows, notice::Selected),
            OnNotice<Self, &Self::DblClickSetEdit>(FileRows, notice::DoubleClicked),
            OnNotice<Self, &Self::SetList>(KindBox, notice::Selected),
            OnCommand<Self, &Self::ChangeCopyState>(CopyBox),
        };
        return Answer(table, *this, message) || OpenSaveBase::Find(message);
    }

    void CmOk() override
    {
        if (!Name.CheckName())
            return;
        // WantsCopy keeps its value when the person goes back to the sub-meeting's own files, so
        // it counts only together with InMaster.
        const bool copy = InMaster && WantsCopy;
        // A copy lands in the sub-meeting's own folder; otherwise the file is opened where it
        // lies.
        Path = (copy ? Manager.DataFolder() : Folder()) + Name.Name() + Extension;
        if (copy && _fileExists(Path, true))
            Path = Manager.DataFolder() + host::Upper(Name.Name()) + Extension;
        // Only a copy may have a name that does not exist yet. After that access is checked, then
        // the copy is made or the opening allowed, and the dialog closes only if both went well.
        if (!copy && !_fileExists(Path, true))
            BaseApp->DoMessage(text::NoSuchFile, MsgType::Information, {Name.Name()});
        else if (Manager.CanAccessDoc(Path, Extension) && (copy ? CopyFromMaster() : MayOpen()))
            Destroy(control::Ok);
    }

private:
    bool IsRoster(int kind) const
    {
        // The cast makes a negative kind a huge number, so it answers false like one beyond the
        // end.
        return size_t(kind) < Templates.size() && GetToolId(Templates[size_t(kind)]->DefaultExt) == tool::Roster;
    }

    // A sub-meeting never uses the rosters of its master meeting.
    void ShowTools(bool master) override
    {
        Kinds.ClearList();
        // Templates without a description are skipped, so a row's position may differ from its
        // index; the index therefore goes along as the row's data.
        for (int kind = 0; kind < int(Templates.size()); ++kind) {
            const std::string& description = Templates[size_t(kind)]->Description;
            if (!description.empty() && !(master && Paths.InSubMeeting() && IsRoster(kind)))
                Kinds.AddString(description, kind);
        }
        // The wanted kind may not be on offer, for example a roster after a change to the master
        // meeting. Then the first row is taken, and Kind follows it below.
        if (Kinds.SetSelData(Kind) < 0)
            Kinds.SetSelIndex(0);
        if (Kinds.GetCount() > 0) {
            Kind = int(Kinds.GetSelData());
            // Has to be set before the base class fills the file list by it.
            Extension = ToolExtension(GetToolId(Templates[size_t(Kind)]->DefaultExt), toolfile::Definition);
        }
        OpenSaveBase::ShowTools(master);
        if (Item(CopyBox)) {
            EnableItem(CopyBox, InMaster);
            ZTCheck(CopyBox, InMaster && WantsCopy);
        }
        // The first file is selected, and SetEdit then brings the name field and OK in line with
        // it.
        Files.SetSelIndex(0);
        SetEdit();
    }

    void SetList()
    {
        // Kind must be taken over first, as ShowTools selects by it when it builds the list of
        // kinds again. The place stays the same.
        Kind = int(Kinds.GetSelData());
        ShowTools(InMaster);
    }
    void SetEdit()
    {
        // An empty list locks the name field, so a copy under a new name also needs a file to
        // start from.
        Name.Enable(Files.GetCount() > 0);
        Name.SetText(Files.GetSelString());
        EnableItem(control::Ok, !Name.Name().empty());
    }
    void DblClickSetEdit()
    {
        SetEdit();
        // A double click confirms only if it has brought a name.
        if (!Name.Name().empty())
            CmOk();
    }
    void ChangeCopyState() { WantsCopy = ZTIsChecked(CopyBox); }

    // In the meeting's own folder nothing more is needed. For a file in the master's folder
    // IsInUse has to answer true and the person has to accept the warning.
    bool MayOpen() { return !InMaster || (Manager.IsInUse(Path) && OpenSaveWarning(this).Execute() == control::Ok); }

    bool CopyFromMaster()
    {
        // A typed name that exists in the master's folder is the source itself. Otherwise the
        // selected file is copied under the typed name: with PLAN selected and an unknown PLAN2
        // typed, PLAN becomes PLAN2.
        const bool isTyped = _fileExists(Folder() + Name.Name() + Extension, true); // else it is a new name
        const auto from = SetIn(Folder(), isTyped ? Name.Name() : Files.GetSelString()), to = MakeSetManager(Path);
        // The votes that the sub-meeting has given for the master's set belong to a copy of the same name, too.
        const bool keepsVotes = host::SameNoCase(from->GetName(), to->GetName()) && !_fileExists(Path, true);
        // When votes are kept there is no file at Path, so nothing would be replaced and no
        // question is put.
        const uint32_t answer = keepsVotes ? control::Yes : ConfirmReplace(this, Manager.Paths(), *to, text::Replace);
        // Cancel closes the whole dialog, whereas No only returns to it.
        if (answer == control::Cancel)
            Destroy(control::Cancel);
        if (answer != control::Yes)
            return false;
        // Under another name, or over an existing file, the set is installed with WithVotes::No;
        // the plain copy below is for the case where the votes given belong to it.
        if (!keepsVotes)
            return InstallSet(Manager, *from, *to, WithVotes::No);
        // A document open under this path has to close before the file is written; if it does not,
        // nothing is copied.
        if (!Manager.CloseByPath(Path))
            return false;
        if (from->Copy(to->GetFolder(), to->GetName(), false))
            return true;
        DoMessage(text::NotSaved, {Path});
        return false;
    }

    std::span<const TDocTemplate* const> Templates;
    // The person's wish, kept while the box is disabled and shown again on return to the master's
    // files.
    bool WantsCopy = false;
};

// Asks for the path to save under. The kind is fixed by the file's extension, so the list of kinds
// has a single row and is disabled.
class SaveToolDlg : public OpenSaveBase
{
public:
    SaveToolDlg(TWindow* parent, MtgDocManager& manager, std::string_view path, std::string_view description,
                std::string_view exclusion)
        : OpenSaveBase(parent, dialog::Save, {SaveName, SaveSub, SaveMaster}, manager, exclusion), OwnPath(path)
    {
        const ToolSetDoc* document = manager.GetCurrentTool();
        // Having no current document counts as untitled, too.
        const bool untitled = !document || document->Untitled;
        Extension = host::SplitPath(path).Ext;
        // An untitled document gets no choice of place below, so this alone decides whether it is
        // saved in the master's folder.
        StartsInMaster = untitled && document && document->MasterFile();
        if (!Paths.InSubMeeting() || untitled || GetToolId(Extension) == tool::Roster)
            DropChoiceOfPlace();
        Kinds.AddString(description);
        Kinds.SetSelIndex(0);
        Kinds.Enable(false);
    }

    void SetupWindow() override
    {
        OpenSaveBase::SetupWindow();
        // Filling the list comes first; then the current name is put in and selected as a whole,
        // so that typing replaces it.
        ShowTools(StartsInMaster);
        Name.SetText(host::SplitPath(OwnPath).Name);
        Name.SetSelection(0, -1);
    }

    void CmOk() override
    {
        if (!Name.CheckName())
            return;
        Path = Folder() + Name.Name() + Extension;
        const auto own = MakeSetManager(OwnPath);
        // An untitled set also needs a name that is free in the sub-meetings. A refusal leaves the
        // dialog open for another name.
        if (!Manager.IsInUse(Path) || (own->IsUntitled() && !IsFreeInSubMeetings(this, *own, Name.Name())))
            return;
        // Saving under its own path replaces no other set, so there is no question then.
        if (host::SameNoCase(Path, OwnPath) || MayReplace())
            Destroy(control::Ok);
    }

private:
    void ShowTools(bool master) override
    {
        OpenSaveBase::ShowTools(master);
        // Unlike when opening, no row is selected, since the name comes from the document and not
        // from the list.
        Files.SetSelIndex(-1);
    }

    // The old set stays until the new one has been written.
    bool MayReplace()
    {
        // A sub-meeting may have votes under a name whose set lies in its master meeting.
        const auto old = SetIn(Folder(), Name.Name());
        // True when a sub-meeting saves its master's set in its own folder under the same name.
        // Files found under that name then belong to this very set, and as long as there is no
        // definition file at Path nothing is asked.
        const bool areItsOwn =
            !InMaster && host::SameNoCase(OwnPath, Paths.GetMasterPath(true) + Name.Name() + Extension);
        if (!old || old->Files().empty() || (areItsOwn && !_fileExists(Path, true)))
            return true;
        // Access is checked only if there is a file at Path; votes alone go straight to the
        // question. Closing comes last, so that a person who declines keeps the other document
        // open.
        return (!_fileExists(Path, true) || Manager.CanAccessDoc(Path, Extension)) &&
               ConfirmReplace(this, Manager.Paths(), *old, text::Replace) == control::Yes &&
               Manager.CloseByPath(Path, Manager.FindDocument(OwnPath));
    }

    const std::string OwnPath;
    bool StartsInMaster = false;
};

} // namespace

std::optional<ToolFileChoice> RunOpenToolDlg(TWindow* parent, MtgDocManager& manager,
                                             std::span<const TDocTemplate* const> templates, int kind,
                                             std::string_view exclusion)
{
    OpenToolDlg dialog(parent, manager, templates, kind, exclusion);
    if (dialog.Execute() != control::Ok)
        return std::nullopt;
    // The kind is returned with the path because the person may have switched to another one than
    // the caller asked for.
    return ToolFileChoice{dialog.Kind, dialog.Path};
}

std::optional<std::string> RunSaveToolDlg(TWindow* parent, MtgDocManager& manager, std::string_view path,
                                          std::string_view description, std::string_view exclusion)
{
    SaveToolDlg dialog(parent, manager, path, description, exclusion);
    return dialog.Execute() == control::Ok ? std::optional(dialog.Path) : std::nullopt;
}
