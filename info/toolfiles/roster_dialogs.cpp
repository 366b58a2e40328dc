#include "info/toolfiles/roster_dialogs.h"

#include "core/app/base_app.h"
#include "core/dialogs/bases/apply_dialog.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/tools/roster.h"
#include "info/meetings/boxes/file_boxes.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/requests.h"

namespace {

namespace dialog {
constexpr uint32_t ActiveRoster = 1515, FittingRoster = 1516;
}
namespace text {
constexpr uint32_t NotSaved = 17148;
}
constexpr uint32_t ViewOnlyText = 3587, TakenText = 3588, RosterList = 3589;
constexpr std::string_view NoRoster = "< none >", NewRoster = "create new at polling";

// A list of the meeting's rosters, of which one has been taken.
class RosterChoiceDlg : public ZTApplyDlg
{
public:
    RosterChoiceDlg(TWindow* parent, uint32_t templateId, MtgDocManager& manager)
        : ZTApplyDlg(parent, templateId), Manager(manager)
    {
    }

    bool Find(TMessage& message) override
    {
        using Self = RosterChoiceDlg;
        static constexpr TResponse<Self> table[] = {
            OnNotice<Self, &Self::RosterChosen>(RosterList, notice::Selected),
            OnNotice<Self, &Self::DoubleClicked>(RosterList, notice::DoubleClicked),
        };
        return Answer(table, *this, message) || ZTApplyDlg::Find(message);
    }

    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {{8217100, 0, dialog::ActiveRoster},
                                                {8217130, 0, dialog::FittingRoster},
                                                {8217111, 0, TakenText},
                                                {8217115, 0, RosterList},
                                                {8217121, 0, control::Apply}};
        return rows;
    }

protected:
    virtual bool Take(int row) = 0;

    void Fill(std::string_view select)
    {
        Rosters.SetDirectory(Manager.DataFolder(), select, ToolExtension(tool::Roster, toolfile::Definition));
    }

    void ShowTaken(int row)
    {
        TakenRow = row;
        SetItemText(TakenText, row < 0 || row == NewRow ? std::string(NoRoster) : Rosters.GetString(row));
        RosterChosen();
    }

    MtgDocManager& Manager;
    ToolList Rosters{this, RosterList};
    int NewRow = -1;
    bool NeedsOne = false;

private:
    bool IsOtherChosen() const
    {
        return Rosters.IsEnabled() && Rosters.GetSelIndex() >= 0 && Rosters.GetSelIndex() != TakenRow;
    }
    void RosterChosen()
    {
        EnableItem(control::Apply, IsOtherChosen());
        EnableItem(control::Ok, Rosters.GetSelIndex() >= 0 || !NeedsOne);
    }
    void DoubleClicked() { SendCommand(control::Apply); }

    bool DoApply() override
    {
        if (!IsOtherChosen())
            return true;
        if (!Take(Rosters.GetSelIndex()))
            return false;
        ShowTaken(Rosters.GetSelIndex());
        return true;
    }

    int TakenRow = -1;
};

class RosterDlg : public RosterChoiceDlg
{
public:
    RosterDlg(TWindow* parent, MtgDocManager& manager, bool viewOnly)
        : RosterChoiceDlg(parent, dialog::ActiveRoster, manager), ViewOnly(viewOnly)
    {
        const CPathManager& paths = manager.Paths();
        SetTitle(FormatText(Title(), {paths.InSubMeeting() ? paths.GetSubMeetingName() : paths.GetShortMtgName()}));
    }

    void SetupWindow() override
    {
        RosterChoiceDlg::SetupWindow();
        const std::string active = Manager.Paths().GetActiveRoster();
        Fill(active);
        if (Rosters.GetCount() > 0 && !ViewOnly)
            NewRow = Rosters.AddString(NewRoster);
        const int row = active.empty() ? NewRow : Rosters.FindExactString(active);
        if (row >= 0)
            Rosters.SetSelIndex(row);
        Rosters.Enable(!ViewOnly);
        ShowItem(ViewOnlyText, ViewOnly);
        ShowTaken(row);
    }

private:
    bool Take(int row) override
    {
        if (!Manager.Paths().SetActiveRoster(row == NewRow ? "" : Rosters.GetString(row))) {
            DoMessage(text::NotSaved, {Manager.MtgIni() ? Manager.MtgIni()->GetIniPath() : Manager.DataFolder()});
            return false;
        }
        Manager.MainWindow()->Post(msg::ClearParCount);
        if (row != NewRow)
            Manager.MainWindow()->Post(msg::ActiveRosterChanged);
        return true;
    }

    const bool ViewOnly;
};

class WildRosterDlg : public RosterChoiceDlg
{
public:
    WildRosterDlg(TWindow* parent, MtgDocManager& manager, int universe, std::string& fileName)
        : RosterChoiceDlg(parent, dialog::FittingRoster, manager), Universe(universe), FileName(fileName)
    {
        SetTitle(FormatText(Title(), {host::SplitPath(fileName).Name}));
        NeedsOne = true; // and no other than a person's choice: it gives the votes their names
    }

    void SetupWindow() override
    {
        RosterChoiceDlg::SetupWindow();
        Fill("");
        for (int row = Rosters.GetCount() - 1; row >= 0; --row) {
            if (getParUniverse(Manager.DataFolder() + Rosters.GetEntry(row)) != Universe)
                Rosters.DeleteString(row);
        }
        ShowTaken(-1);
    }

private:
    bool Take(int row) override
    {
        FileName = Rosters.GetEntry(row);
        return true;
    }

    const int Universe;
    std::string& FileName;
};

} // namespace

bool MeetingRosters(TWindow* parent, MtgDocManager& manager, bool viewOnly)
{
    return RosterDlg(parent, manager, viewOnly).Execute() == control::Ok;
}

bool SetWildRoster(TWindow* parent, MtgDocManager& manager, int universe, std::string& fileName)
{
    return WildRosterDlg(parent, manager, universe, fileName).Execute() == control::Ok;
}
