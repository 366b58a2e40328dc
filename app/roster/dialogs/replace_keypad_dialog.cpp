/*
 * Runs a dialog with two port and address pairs, the old keypad and the new one, and moves the
 * holder of the old keypad to the new. Each pair follows the port table: a change of port brings
 * that port's address range and validator. DoApply looks up who holds either keypad, refuses or
 * asks where needed, and then changes the caller's people in place. It remembers the last pair
 * applied, so that OK after Apply does not move anyone twice.
 */
#include "app/roster/dialogs/replace_keypad_dialog.h"

#include "app/polling/participant_name.h"
#include "app/roster/data/keypad_holders.h"
#include "app/roster/data/keypad_table.h"
#include "core/app/base_app.h"
#include "core/dialogs/bases/apply_dialog.h"
#include "info/workspace/keypad_ports.h"
#include "platform/host/number_text.h"
#include "platform/window/controls/controls.h"
#include "platform/window/controls/validator.h"

namespace dialog {
constexpr uint32_t ReplaceKeypad = 2011;
}
namespace text {
constexpr uint32_t RosterTool = 19399, KeypadInUse = 19413, NobodyHasKeypad = 19414, SameKeypad = 19415;
constexpr uint32_t AddressNotServed = 19421, PortNotActive = 19424;
} // namespace text

namespace {

struct SideControls
{
    uint32_t Frame, Address, AddressSpin, Port, PortSpin;
};
constexpr SideControls OldSide = {7520, 7521, 7522, 7523, 7524}, NewSide = {7525, 7526, 7527, 7528, 7529};

class ActivePortValidator : public TValidator
{
public:
    explicit ActivePortValidator(const tWPADDEFS0x01_tag& table) : Table(table) {}

    // Text that is not a whole number is looked up as port 0.
    bool IsValid(std::string_view port) override { return ActivePort(Table, host::WholeNumber(port).value_or(0)); }
    void Error(TEdit&) override
    {
        BaseApp->DoMessage(text::PortNotActive, MsgType::Information, {GetPortString(ActivePortMask(Table))});
    }

private:
    const tWPADDEFS0x01_tag& Table;
};

class ServedAddressValidator : public TRangeValidator
{
public:
    // Port number and bounds are kept as the arguments of the message, in that order, so each port
    // needs a validator of its own.
    ServedAddressValidator(int number, int lowest, int highest)
        : TRangeValidator(lowest, highest), Served{number, lowest, highest}
    {
    }

    void Error(TEdit&) override { BaseApp->DoMessage(text::AddressNotServed, MsgType::Information, Served); }

private:
    const TextArguments Served;
};

// Port and address of one keypad. Only what the table serves can be entered.
class KeypadFields
{
public:
    KeypadFields(TDialog& owner, const SideControls& ids, const tWPADDEFS0x01_tag& table)
        : AddressEdit(&owner, ids.Address), PortEdit(&owner, ids.Port),
          AddressSpin(&owner, ids.AddressSpin, &AddressEdit), PortSpin(&owner, ids.PortSpin, &PortEdit), Table(table)
    {
    }

    // Reads and sets the controls, so it must wait until the dialog's window is set up.
    void Begin()
    {
        PortSpin.SetRange(0, PortCount);
        PortSpin.SetPos(NextActivePort(Table, 0, 1));
        // With no active port there is nothing to choose: Port stays 0 and all four controls are
        // disabled. Otherwise FollowPort loads the addresses of the port just set.
        if (ActivePortMask(Table) != 0) {
            PortEdit.SetValidator(std::make_unique<ActivePortValidator>(Table));
            FollowPort();
            return;
        }
        AddressSpin.SetPos(0);
        for (TWindow* field : std::initializer_list<TWindow*>{&AddressEdit, &PortEdit, &AddressSpin, &PortSpin})
            field->Enable(false);
    }

    // The arrows pass over ports that are not in use.
    void PortStepped()
    {
        // The spin has already moved when this runs, while Port still holds the port before the
        // step; comparing them gives the direction. With ports 2 and 5 active, an arrow up from 2
        // proposes 3, and the search from 2 upwards gives 5. If it finds none, the spin goes back
        // to Port.
        const int proposed = PortSpin.GetPos();
        if (proposed == Port)
            return;
        const int next = NextActivePort(Table, Port, proposed > Port ? 1 : -1);
        PortSpin.SetPos(next ? next : Port);
        FollowPort();
    }

    // Brings the address range into line with the port shown. A port that is not active, as may
    // happen halfway through typing, leaves the last good port and its range in force.
    void FollowPort()
    {
        const tWPADSETUP_tag* port = ActivePort(Table, PortSpin.GetPos());
        if (!port || PortSpin.GetPos() == Port)
            return;
        // Port is set before the address controls are touched, so if they raise a change notice,
        // the nested call finds the port unchanged and returns.
        Port = PortSpin.GetPos();
        const int lowest = port->LowestAddress, highest = port->HighestAddress;
        // An address that the new port also serves is kept. With a range of 101 to 150, a typed
        // 120 stays, while 40 or an empty field becomes 101.
        const int typed = host::WholeNumber(AddressEdit.GetText()).value_or(lowest);
        AddressSpin.SetRange(lowest, highest);
        AddressEdit.SetValidator(std::make_unique<ServedAddressValidator>(Port, lowest, highest));
        AddressSpin.SetPos(typed >= lowest && typed <= highest ? typed : lowest);
    }

    // Uses the port last followed, not the text in the port field, so the address always goes with
    // the port whose range was offered.
    KeypadId Keypad() const { return {int16_t(Port), int16_t(AddressSpin.GetPos())}; }

private:
    TEdit AddressEdit, PortEdit;
    TUpDown AddressSpin, PortSpin;
    const tWPADDEFS0x01_tag& Table;
    int Port = 0; // whose addresses are offered
};

class ParReplaceKeypad : public ZTApplyDlg
{
public:
    ParReplaceKeypad(TWindow* parent, const tWPADDEFS0x01_tag& table, std::span<tWPARTICIPANT0x02_tag> people)
        : ZTApplyDlg(parent, dialog::ReplaceKeypad), Old(*this, OldSide, table), New(*this, NewSide, table),
          People(people)
    {
    }

    void SetupWindow() override
    {
        ZTApplyDlg::SetupWindow();
        Old.Begin();
        New.Begin();
        // Comes last, since filling the fields can raise change notices, and EvChanged enables
        // Apply.
        DisableApply();
    }

    bool Find(TMessage& message) override
    {
        using Self = ParReplaceKeypad;
        static constexpr TResponse<Self> table[] = {
            OnNotice<Self, &Self::EvChanged>(OldSide.Address, notice::Changed),
            OnNotice<Self, &Self::EvChanged>(NewSide.Address, notice::Changed),
            OnNotice<Self, &Self::EvChanged>(OldSide.Port, notice::Changed),
            OnNotice<Self, &Self::EvChanged>(NewSide.Port, notice::Changed),
            OnNotice<Self, &Self::EvPortStepped>(OldSide.PortSpin, notice::Selected),
            OnNotice<Self, &Self::EvPortStepped>(NewSide.PortSpin, notice::Selected),
        };
        return Answer(table, *this, message) || ZTApplyDlg::Find(message);
    }

    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {
            {.Topic = 8213000, .Control = dialog::ReplaceKeypad}, {.Topic = 8900000, .Control = OldSide.Frame},
            {.Topic = 8213011, .Control = OldSide.Address},       {.Topic = 8213012, .Control = OldSide.Port},
            {.Topic = 8900000, .Control = NewSide.Frame},         {.Topic = 8213021, .Control = NewSide.Address},
            {.Topic = 8213022, .Control = NewSide.Port},
        };
        return rows;
    }

protected:
    bool DoApply() override
    {
        const std::pair keypads(Old.Keypad(), New.Keypad());
        // Running the same move again would look for a holder of the old keypad, whom the first
        // run has already moved away.
        if (keypads == Applied)
            return true; // OK after Apply
        const auto [from, to] = keypads;
        if (from == to)
            return Refuse(text::SameKeypad);
        // Both holders are looked up before anything moves; the results are rows in People.
        const std::optional<size_t> person = HolderOf(People, from), other = HolderOf(People, to);
        if (!person)
            return Refuse(text::NobodyHasKeypad);
        // Only an active holder of the new keypad calls for a question. An inactive one does not
        // hold up the move.
        if (other && People[*other].Active &&
            !Say(FormatText(GetString(text::KeypadInUse), {ParticipantName(People[*other], *other)}),
                 BoxButtons::OkCancel))
            return false;
        MoveToKeypad(People, *person, to);
        // Set only after a move, so a pair that was refused or cancelled is tried in full the next
        // time.
        Applied = keypads;
        return true;
    }

private:
    static bool Say(const std::string& what, BoxButtons buttons)
    {
        return BaseApp->DisplayMessage(what, {buttons, BoxIcon::Warning}, GetString(text::RosterTool)) == control::Ok;
    }

    // Always returns false, so DoApply can show the reason and fail in one statement.
    static bool Refuse(uint32_t why)
    {
        Say(GetString(why), BoxButtons::Ok);
        return false;
    }

    void EvChanged()
    {
        // Both sides are followed whichever field changed; the one whose port is the same does
        // nothing.
        Old.FollowPort();
        New.FollowPort();
        EnableApply();
    }

    void EvPortStepped(TMessage& message) { (message.Id == OldSide.PortSpin ? Old : New).PortStepped(); }

    KeypadFields Old, New;
    std::span<tWPARTICIPANT0x02_tag> People;
    // Empty until the first move, and so unequal to any pair of keypads.
    std::optional<std::pair<KeypadId, KeypadId>> Applied;
};

} // namespace

bool RunReplaceKeypad(const tWPADDEFS0x01_tag& table, std::span<tWPARTICIPANT0x02_tag> people, TWindow* parent)
{
    return ParReplaceKeypad(parent, table, people).Execute() == int(control::Ok);
}
