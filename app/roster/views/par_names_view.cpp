/*
 * Shows a roster as an editable grid and writes it back once it passes its checks. SetupWindow
 * loads the file into Header and Stored, and the grid then holds what is typed. FindFault and
 * Store read the sheet into People before they use it, while Stored remains the base against which
 * changes made to the file elsewhere are compared. Saving runs from VnCommit through Validate to
 * Store; closing runs through AskSave and CanClose, where Leaving and Discarded prevent a second
 * question. An empty roster has no sheet, so Sheet() must be tested for null before use.
 */
#include "app/roster/views/par_names_view.h"

#include "app/common/commands.h"
#include "app/polling/commands.h"
#include "app/roster/data/par_document.h"
#include "app/roster/dialogs/group_weight_dialog.h"
#include "app/roster/dialogs/par_behavior_sheet.h"
#include "app/roster/views/par_views.h"
#include "core/app/base_app.h"
#include "core/app/status_line.h"
#include "info/workspace/commands.h"
#include "info/workspace/manager/mtg_doc_manager.h"

namespace menu {
constexpr uint32_t RosterGrid = 221, RosterPopup = 223;
}
namespace text {
constexpr uint32_t ActiveGuide = 49210, OtherGuide = 49211, ConsolidatedGuide = 49218;
constexpr uint32_t RosterGrid = 19396, PortWentOff = 19428, AddressWentOff = 19429, KeypadDoubled = 19430;
constexpr uint32_t KeypadNeeded = 19431, PortNotInUse = 19432, AddressNotInUse = 19433;
constexpr uint32_t MakeNamed = 19439, SaveRoster = 19440;
} // namespace text
namespace topic {
constexpr uint32_t RosterGrid = 5992000;
}

namespace {

constexpr uint32_t GridId = 101;

// The texts for faults found on saving or closing. VnKeypadsChanged has its own texts for the
// first two kinds, because there the settings changed and not the sheet.
uint32_t MessageOf(RosterFault::Kind fault)
{
    switch (fault) {
    case RosterFault::Kind::PortNotActive:
        return text::PortNotInUse;
    case RosterFault::Kind::AddressOutOfRange:
        return text::AddressNotInUse;
    case RosterFault::Kind::Doubled:
        return text::KeypadDoubled;
    default:
        return text::KeypadNeeded;
    }
}

} // namespace

ParNamesVw::ParNamesVw(ParSetDocument& roster)
    : ToolView(roster, RosterViews), Roster(roster), Grid(this, {0, 0, 10, 10}, GridId)
{
    SetMenus(menu::RosterGrid, menu::RosterGrid, menu::RosterPopup);
    SetCaptionTxt(text::RosterGrid);
    SetHelpCtxId(topic::RosterGrid);
    QueryId = viewid::RosterGrid;
}

std::vector<uint32_t> ParNamesVw::GetToolBarIds()
{
    return {cmd::OpenDocument, cmd::CloseDocument, cmd::Save, cmd::SaveCloseView, 0,
            cmd::PurgeFile,    cmd::Print,         0,         cmd::Advance,       cmd::GoHome};
}

std::span<const uint32_t> ParNamesVw::DisabledCommands() const
{
    static constexpr uint32_t commands[] = {cmd::MeetingVariables, cmd::Advance};
    return commands;
}

bool ParNamesVw::Find(TMessage& message)
{
    using Self = ParNamesVw;
    // Name and weight editors both end in MakeNamed, so the first such edit in an anonymous roster
    // asks whether it may become a named one. A false answer reaches the editor as 0, which
    // refuses the edit.
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvSize>(msg::Size),
        OnMessage<Self, &Self::EvSetFocus>(msg::SetFocus),
        OnMessage<Self, &Self::MakeNamed>(msg::MayEditName),
        OnMessage<Self, &Self::MakeNamed>(msg::MayEditWeight),
        OnMessage<Self, &Self::IsNamed>(msg::IsRosterNamed),
        OnMessage<Self, &Self::EvAskGuide>(msg::AskGuide),
        OnView<Self, &Self::IsChanged>(vn::IsDirty),
        OnView<Self, &Self::VnKeypadsChanged>(vn::KeypadsChanged),
        OnView<Self, &Self::VnPeopleStored>(vn::PeopleStored),
        OnCommand<Self, &Self::CmSaveAndClose>(cmd::SaveCloseView),
        OnCommand<Self, &Self::CmGroupWeights, &Self::CeGroupWeights>(cmd::GroupWeights),
        OnCommand<Self, &Self::CmLookAndFeel>(cmd::ToolLookFeel),
        OnCommand<Self, &Self::CmBehaviors>(cmd::RosterBehaviors),
    };
    // Asked before the other table and the base class, so that closing the view during an edit
    // cancels just that edit.
    static constexpr TResponse<Self> whileEditing[] = {
        OnCommand<Self, &Self::CmCancelEdit>(cmd::CloseToolView),
    };
    return (Sheet() && Sheet()->IsEditing() && Answer(whileEditing, *this, message)) || Answer(table, *this, message) ||
           ToolView::Find(message);
}

void ParNamesVw::SetupWindow()
{
    // LoadRoster has to come first, as it fills the list that is then tested for being empty. With
    // no people no grid is added and Sheet() stays null.
    if (Roster.LoadRoster(Header, Stored) && !Stored.empty() && Grid.AddGrid("Participants", -1)) {
        People = Stored;
        Sheet()->Build(People.size(), Header.Method == RosterMethod::Consolidated);
        Sheet()->ShowPeople(People);
        TakeKeypads();
    }
    ToolView::SetupWindow();
    Grid.SetBounds(ClientRect());
    Grid.SetFocus();
}

void ParNamesVw::EvSize()
{
    ztbseview::EvSize();
    Grid.SetBounds(ClientRect());
}

uint32_t ParNamesVw::EvAskGuide()
{
    return Header.Method == RosterMethod::Consolidated ? text::ConsolidatedGuide
           : Roster.IsActiveRoster()                   ? text::ActiveGuide
                                                       : text::OtherGuide;
}

void ParNamesVw::TakeKeypads()
{
    Roster.LoadKeypadSettings(Keypads);
    // Without a value here FindFault skips the comparison with the ports, and only checks that
    // keypads are apart.
    Sheet()->Keypads = Roster.IsActiveRoster() ? std::optional(Keypads) : std::nullopt;
}

// Checking.

std::optional<RosterFault> ParNamesVw::FindFault()
{
    // Refreshes People as a side effect, also for a consolidated roster, whose ports and addresses
    // are not checked. One fault at most is answered, and one against the ports goes before a
    // doubled keypad.
    if (!Sheet())
        return {};
    Sheet()->ReadPeople(People);
    if (Header.Method == RosterMethod::Consolidated)
        return {};
    // Read anew for each check, as the settings may have changed since the window opened.
    TakeKeypads();
    const std::optional<RosterFault> fault = Sheet()->Keypads ? CheckAgainstPorts(People, Keypads) : std::nullopt;
    return fault ? fault : CheckKeypadsApart(People, Header.Method);
}

bool ParNamesVw::Validate()
{
    if (!Grid.OkToClose())
        return false;
    const std::optional<RosterFault> fault = FindFault();
    if (fault)
        LeadTo(*fault, MessageOf(fault->What));
    return !fault;
}

void ParNamesVw::LeadTo(const RosterFault& fault, uint32_t message)
{
    // PortNotActive leads to the port cell; each other kind leads to the address cell.
    const GridCell cell =
        ParCell(fault.What == RosterFault::Kind::PortNotActive ? ParColumn::Port : ParColumn::Address, fault.Row);
    BringToFront();
    Sheet()->SetCurrent(cell);
    // Rows count from 0 here and from 1 for people: a fault in row 0 is told as participant 1.
    // Focus and edit follow the message, so that the cell has the focus in the end.
    BaseApp->DoMessage(message, MsgType::Information, {fault.Row + 1, fault.Other + 1});
    Sheet()->SetFocus();
    Sheet()->BeginEdit(cell);
}

bool ParNamesVw::VnKeypadsChanged()
{
    // Only faults that new settings can cause are of interest here. A doubled or lacking address
    // waits for the next save and answers true.
    const std::optional<RosterFault> fault = FindFault();
    const bool ofPort = fault && fault->What == RosterFault::Kind::PortNotActive;
    if (!ofPort && !(fault && fault->What == RosterFault::Kind::AddressOutOfRange))
        return true;
    LeadTo(*fault, ofPort ? text::PortWentOff : text::AddressWentOff);
    return false;
}

// Storing.

bool ParNamesVw::IsChanged() const
{
    return !Discarded && (Changed || Grid.IsDirty());
}

void ParNamesVw::ForgetChanges()
{
    Changed = false;
    Grid.ClearDirty();
}

bool ParNamesVw::Store()
{
    Sheet()->ReadPeople(People);
    // The document keeps this flag, so the header takes it over just before it is written.
    Header.Untitled = Roster.Untitled;
    // After a failure the marks of change stay, so IsChanged still holds and a later save tries
    // again.
    if (!Roster.SaveRoster(Header, People))
        return false;
    ForgetChanges();
    GetMainWindow()->Post(msg::ClearParCount);
    return true;
}

// Polls, purges and this window write the file.
bool ParNamesVw::VnPeopleStored()
{
    // LoadRoster overwrites Header. Without this copy, a change from anonymous to named that is
    // not saved yet would be lost.
    const auto method = Header.Method; // only this window changes it
    Participants now;
    if (!Sheet() || !Roster.LoadRoster(Header, now))
        return true;
    Header.Method = method;
    Sheet()->DeferLayout(true);
    // With 3 people in Stored and 5 in the file, rows 0 to 2 are compared cell by cell and rows 3
    // and 4 are added.
    for (size_t row = 0; row < now.size(); ++row)
        if (row < Stored.size())
            Sheet()->ShowChanges(Stored[row], now[row], row);
        else
            Sheet()->AddPerson(now[row], row);
    Sheet()->DeferLayout(false);
    Stored = People = std::move(now); // what is typed is read from the sheet
    return true;
}

// The file holds what the sheet does unless that was changed, so force has nothing to add.
bool ParNamesVw::VnCommit(bool)
{
    return Grid.OkToClose() && (!IsChanged() || (Validate() && Store()));
}

// Somebody who only looks into another window is not held back; a fault waits for the next save.
void ParNamesVw::EvDeactivateAndCommit()
{
    // Makes CeGroupWeights ask again when the view is next in use, as votes may have come in
    // meanwhile.
    GroupsVoted.reset();
    if (Sheet())
        Sheet()->LeaveEdit(); // a dialog that led away had the focus
    // FindFault shows nothing, unlike Validate, so leaving the window never brings up a message
    // about a fault. While closing, the questions of AskSave take over.
    if (!Roster.Manager.AsksToClose() && !IsClosing() && IsChanged() && !FindFault())
        Store();
}

// What a poll has borrowed stays open, and hears of what that stores.
bool ParNamesVw::VnCloseEditors(bool keep)
{
    if (keep || !VnCommit(false))
        return false;
    if (Roster.IsOnLoan())
        return true;
    // Must be set before CloseWindow: the changes are committed by now, and AskSave and CanClose
    // would otherwise ask and check again.
    Leaving = true;
    CloseWindow();
    return true;
}

// No leaves the changes in the window alone.
bool ParNamesVw::MaySave()
{
    const uint32_t answer = BaseApp->UserConfirm(text::SaveRoster);
    // An answer other than Yes or No is false and stops whatever wanted to go on.
    return answer == control::No || (answer == control::Yes && VnCommit(true));
}

bool ParNamesVw::VnFilesAreRead(bool)
{
    return Grid.OkToClose() && (!IsChanged() || MaySave());
}

bool ParNamesVw::AskSave()
{
    if (!Grid.OkToClose())
        return false;
    if (Leaving || Discarded || !IsChanged())
        return true;
    BringToFront();
    if (!MaySave())
        return false;
    // Changes that are still there after MaySave agreed mean that No was the answer. From then on
    // IsChanged is false, and closing asks no second time.
    Discarded = IsChanged();
    return true;
}

bool ParNamesVw::CanClose()
{
    // An active roster is validated even when nothing was changed, unless it is being left, its
    // changes were dropped or the program is closing.
    return AskSave() && (Leaving || Discarded || BaseApp->Closing || !Roster.IsActiveRoster() || Validate()) &&
           ToolView::CanClose();
}

void ParNamesVw::CmSaveAndClose()
{
    if (Validate())
        cmSaveCloseView();
}

// Names and weights.

// An anonymous roster has a name that the program gave it; one with names deserves its own, and is asked for it.
bool ParNamesVw::MakeNamed()
{
    if (Header.Method != RosterMethod::Anonymous)
        return true;
    if (BaseApp->UserYesNo(text::MakeNamed) != control::Yes)
        return false;
    Roster.SetUntitled(true);
    Header.Method = RosterMethod::Named;
    // The grid knows nothing of a change in the header, so it is marked here.
    Changed = true;
    return true;
}

void ParNamesVw::CmGroupWeights()
{
    // MakeNamed comes last: its question would be pointless while a cell cannot be left.
    if (!Sheet() || !Grid.OkToClose() || !MakeNamed())
        return;
    Sheet()->ReadPeople(People);
    if (!RunGroupWeights(this, Roster, People))
        return;
    Sheet()->ShowPeople(People);
    Changed = true;
    // A refused commit is no loss: Changed keeps the new weights pending for the next save.
    VnCommit(false);
}

void ParNamesVw::CeGroupWeights(TCommandEnabler& enabler)
{
    // Asked once and kept, so that repeated enabling of the command does not look for group votes
    // each time.
    if (!GroupsVoted)
        GroupsVoted = Roster.GrpHasData();
    enabler.Enable(*GroupsVoted);
}

void ParNamesVw::CmLookAndFeel()
{
    Roster.EditLookAndFeel(GetMainWindow());
}

void ParNamesVw::CmBehaviors()
{
    if (RunParBehaviorDlg(GetMainWindow(), Roster.Behaviors))
        Roster.SaveLAFLocal();
}
