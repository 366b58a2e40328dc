/*
 * Asks the user, on three pages of one sheet, which sub-meetings to consolidate and how.
 * AskForConsolidation prepares a request with its paths, and the pages hold references into it.
 * They show its values in SetupWindow and write the user's choices back in Apply. The request
 * therefore has to outlive the sheet, and it is returned only after OK with at least one
 * sub-meeting chosen.
 */
#include "info/meetings/dialogs/consolid_dialog.h"

#include "core/app/base_app.h"
#include "core/util/child_process.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "info/meetings/boxes/directory_boxes.h"
#include "info/meetings/dialogs/user_dialog_bases.h"
#include "info/meetings/folders/tree_folder.h"
#include "info/meetings/texts.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

namespace dialog {
constexpr uint32_t ConsSubMeetings = 1988, ConsData = 1989, ConsProcess = 1990;
}
namespace text {
constexpr uint32_t Consolidate = 19614;
}

namespace {

constexpr uint32_t NotesId = 3005, SubMeetingsId = 6688, IntoMasterId = 6710, IntoSubId = 6712;
constexpr uint32_t NoLogId = 6689, ConfirmId = 6692, ShowLogId = 6693; // the kinds of log follow each other

// Ties each check box to the member of the filter it stands for. SetupWindow and Apply of the data
// page both walk this table, so a further choice needs only a new row to be shown and read back.
constexpr struct
{
    uint32_t Id;
    bool tCONSFILTER_tag::*Choice;
} FilterBoxes[] = {
    {6686, &tCONSFILTER_tag::Groups},
    {6685, &tCONSFILTER_tag::Questions},
    {6684, &tCONSFILTER_tag::Lists},
    {6681, &tCONSFILTER_tag::SkipNonResponders},
    {6680, &tCONSFILTER_tag::SkipNoWeight},
    {6679, &tCONSFILTER_tag::SkipInactive},
    {6682, &tCONSFILTER_tag::SkipNoExport},
    {IntoSubId, &tCONSFILTER_tag::IntoSubMeeting},
    {6696, &tCONSFILTER_tag::CurrentDataSetOnly},
};

class SubselectPg : public ZTUserPage
{
public:
    SubselectPg(ZTUserSheet& sheet, MtgDocManager& manager, ConsolidStruct& request)
        : ZTUserPage(sheet, dialog::ConsSubMeetings), Manager(manager), Request(request), List(this, SubMeetingsId)
    {
    }

    void SetupWindow() override
    {
        ZTUserPage::SetupWindow();
        List.SetDirectory(Request.MasterPath);
        // Runs backwards because a deletion moves the later rows up. If row 2 goes, the old row 3
        // takes its place, and that one has been tested already.
        for (int i = List.GetCount() - 1; i >= 0; --i) {
            if (!CanTakePart(List.GetString(i)))
                List.DeleteString(i);
        }
        // Every sub-meeting that can take part starts out selected, and EnableButtons then fits
        // the buttons to that.
        for (int i = 0; i < List.GetCount(); ++i)
            List.SetSel(i, true);
        EnableButtons();
    }

    void EvCommand(uint32_t id, int code) override
    {
        if (id == NotesId && code == notice::Clicked)
            OpenNotes();
        else if (id == SubMeetingsId && code == notice::Selected)
            EnableButtons();
    }

    bool Apply(TNotify&) override
    {
        Request.SubMeetings = Chosen();
        // The choice is stored first; the page's result then depends on whether the notes could be
        // closed.
        return CloseNote(Notes);
    }

    // Public because the sheet has to close the same notes when the user cancels.
    ChildProcess Notes;

private:
    std::vector<std::string> Chosen() const
    {
        std::vector<std::string> names;
        for (int chosen : List.GetSelIndexes())
            names.push_back(List.GetString(chosen));
        return names;
    }

    // Rules out the folders with a fixed role, whatever the case of their names, and any folder
    // that holds the _SubCmpFile file.
    bool CanTakePart(const std::string& name) const
    {
        for (std::string_view own : {_ConsSubMtg, sysfolder::ModelSub, sysfolder::CopySub}) {
            if (host::SameNoCase(name, own))
                return false;
        }
        return !_fileExists(host::JoinPath(Request.MasterPath + name, _SubCmpFile), false);
    }

    void EnableButtons()
    {
        // Notes belong to one sub-meeting, so their button needs exactly one selected row. OK
        // needs one or more.
        const size_t chosen = List.GetSelIndexes().size();
        EnableItem(NotesId, chosen == 1);
        Sheet().EnableItem(control::Ok, chosen > 0);
    }

    void OpenNotes()
    {
        const std::vector<std::string> chosen = Chosen();
        // The notes lie in the sub-meeting's folder and bear its name: for "North" the path is
        // MasterPath, then "North", then "North" with the notes' extension.
        if (!chosen.empty())
            Manager.RunNotes(host::JoinPath(Request.MasterPath + chosen[0], chosen[0] + std::string(_MtgNoteExt)),
                             Notes);
    }

    MtgDocManager& Manager;
    ConsolidStruct& Request;
    DirList List;
};

class DataPg : public ZTUserPage
{
public:
    DataPg(ZTUserSheet& sheet, tCONSFILTER_tag& filter) : ZTUserPage(sheet, dialog::ConsData), Filter(filter) {}

    void SetupWindow() override
    {
        ZTUserPage::SetupWindow();
        for (const auto& box : FilterBoxes)
            ZTCheck(box.Id, Filter.*box.Choice);
        // The opposite of IntoSubId and not in the table, so it is set by hand. Apply need not
        // read it, as the state of IntoSubId decides.
        ZTCheck(IntoMasterId, !Filter.IntoSubMeeting);
    }

    bool Apply(TNotify&) override
    {
        for (const auto& box : FilterBoxes)
            Filter.*box.Choice = ZTIsChecked(box.Id);
        return true;
    }

private:
    tCONSFILTER_tag& Filter;
};

class ProcessPg : public ZTUserPage
{
public:
    ProcessPg(ZTUserSheet& sheet, tCONSPROCESS& process) : ZTUserPage(sheet, dialog::ConsProcess), Process(process) {}

    void SetupWindow() override
    {
        ZTUserPage::SetupWindow();
        // The enum value is the distance from the first button: Detailed is 2, so 6689 + 2 checks
        // 6691, just below ConfirmId. A further kind of log would run into that number.
        ZTCheck(NoLogId + uint32_t(Process.LogMode), true);
        ZTCheck(ConfirmId, Process.Confirm);
        ZTCheck(ShowLogId, Process.ShowLog);
    }

    bool Apply(TNotify&) override
    {
        // If none of the three buttons is checked, the earlier mode stays.
        for (ConsLog mode : {ConsLog::None, ConsLog::Summary, ConsLog::Detailed}) {
            if (ZTIsChecked(NoLogId + uint32_t(mode)))
                Process.LogMode = mode;
        }
        Process.Confirm = ZTIsChecked(ConfirmId);
        Process.ShowLog = ZTIsChecked(ShowLogId);
        return true;
    }

private:
    tCONSPROCESS& Process;
};

class ConsolidDlg : public ZTUserSheet
{
public:
    ConsolidDlg(TWindow* parent, MtgDocManager& manager, ConsolidStruct& request)
        : ZTUserSheet(parent, text::Consolidate, {.HelpButton = true, .ApplyButton = false}),
          SubMeetings(*this, manager, request), Data(*this, request.Filter), Process(*this, request.Process)
    {
    }

    void CmCancel() override
    {
        // The sheet stays open if the notes cannot be closed.
        if (CloseNote(SubMeetings.Notes))
            ZTUserSheet::CmCancel();
    }

private:
    SubselectPg SubMeetings;
    DataPg Data;
    ProcessPg Process;
};

} // namespace

std::optional<ConsolidStruct> AskForConsolidation(TWindow* parent, MtgDocManager& manager, std::string_view master)
{
    // Without this the search for the last backslash would find the one at the end and leave an
    // empty meeting name.
    if (master.ends_with('\\'))
        master.remove_suffix(1);
    ConsolidStruct request;
    request.MasterPath = std::string(master) + '\\';
    // For "D:\Ann\Plan.CON" the part after the last backslash is "Plan.CON", which gives
    // "Plan.CNL". Without a backslash rfind gives npos, and adding 1 wraps to 0, so the whole text
    // is the name.
    request.LogName = WithoutMasterExt(master.substr(master.rfind('\\') + 1)) + std::string(_ConsLogExt);
    if (ConsolidDlg(parent, manager, request).Execute() != control::Ok || request.SubMeetings.empty())
        return std::nullopt;
    return request;
}
