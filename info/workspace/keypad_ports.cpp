#include "info/workspace/keypad_ports.h"

#include "core/app/base_app.h"
#include "core/dialogs/bases/dialog_base.h"
#include "core/dialogs/controls/data_lists.h"
#include "info/datafiles/settings/keypads.h"
#include "platform/host/number_text.h"
#include "records/keypads.h"

namespace dialog {
constexpr uint32_t KeypadPorts = 40010;
}
namespace text {
constexpr uint32_t DriverNotFound = 16141;
constexpr uint32_t Model250 = 40011, Model650 = 40012, ModelBrillix = 40013, OtherModel = 40014;
constexpr uint32_t BadAddresses = 40015, BadOperatorPad = 40016, NoPort = 40017, OneStationOnly = 40018;
} // namespace text

namespace {

constexpr int portCount = 9;

// The controls of a port's row are numbered from firstRow + 10 * port on.
constexpr uint32_t firstRow = 4100;
enum Column : uint32_t
{
    InUse,
    Model,
    Lowest,
    Highest,
    HasOperator,
    Operator
};

constexpr uint32_t ControlOf(int port, Column column)
{
    return firstRow + 10 * uint32_t(port) + column;
}

// Those beside the station that takes the votes. Typed and simulated votes stand in for the keypads of all ports.
uint32_t IdlePorts(const tWPADDEFS0x01_tag& table)
{
    const std::optional<int> driven = DrivenPort(table);
    uint32_t idle = 0;
    for (int port = 0; driven && table.DataSource == DataSource::Keypads && port < portCount; ++port)
        if (table.Ports[port].Active && port != driven)
            idle |= 1u << port;
    return idle;
}

class KeypadPortsDlg : public ZTDialog
{
public:
    KeypadPortsDlg(TWindow* parent, tWPADDEFS0x01_tag& table) : ZTDialog(parent, dialog::KeypadPorts), Table(table)
    {
        for (int port = 0; port < portCount; ++port)
            Models[size_t(port)] = new ZTDataCombo(this, ControlOf(port, Model));
    }

    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {{.Topic = 8950100, .Control = dialog::KeypadPorts}};
        return rows;
    }

    void SetupWindow() override
    {
        ZTDialog::SetupWindow();
        for (int port = 0; port < portCount; ++port)
            ShowPort(port);
        EnableRows();
    }

    void EvCommand(uint32_t id, int code) override
    {
        if (id >= firstRow && id < ControlOf(portCount, InUse))
            EnableRows();
        else
            ZTDialog::EvCommand(id, code);
    }

    void CmOk() override
    {
        tWPADDEFS0x01_tag table = Table;
        table.PortsInUse = portCount;
        table.ActivePorts = 0;
        for (int port = 0; port < portCount; ++port) {
            if (!ReadPort(port, table.Ports[port]))
                return;
            table.ActivePorts += table.Ports[port].Active;
        }
        if (table.ActivePorts == 0) {
            BaseApp->UserInfo(text::NoPort);
            return;
        }
        if (const uint32_t idle = IdlePorts(table)) {
            BaseApp->DoMessage(text::OneStationOnly, MsgType::Information, {GetPortString(idle)});
            return;
        }
        Table = table;
        ZTDialog::CmOk();
    }

private:
    void ShowPort(int port)
    {
        const tWPADSETUP_tag& setup = Table.Ports[port];
        ZTDataCombo& models = *Models[size_t(port)];
        models.SetItemTextData(-1, text::ModelBrillix, BrillixModel);
        models.SetItemTextData(-1, text::Model250, 1);
        models.SetItemTextData(-1, text::Model650, 2);
        int low = 0, high = 0;
        const bool known = GetModelAddresses(setup.Model, low, high);
        if (known && models.SetSelData(setup.Model) < 0)
            models.SetItemTextData(-1, FormatText(GetString(text::OtherModel), {int(setup.Model)}), setup.Model);
        models.SetSelData(known ? setup.Model : BrillixModel);

        const auto show = [&](Column column, int number) {
            SetItemText(ControlOf(port, column), number > 0 ? std::to_string(number) : "");
        };
        ZTCheck(ControlOf(port, InUse), setup.Active);
        show(Lowest, setup.LowestAddress);
        show(Highest, setup.HighestAddress);
        ZTCheck(ControlOf(port, HasOperator), setup.OperatorActive);
        show(Operator, setup.OperatorAddress);
    }

    void EnableRows()
    {
        for (int port = 0; port < portCount; ++port) {
            const bool used = ZTIsChecked(ControlOf(port, InUse));
            for (Column column : {Model, Lowest, Highest, HasOperator})
                EnableItem(ControlOf(port, column), used);
            EnableItem(ControlOf(port, Operator), used && ZTIsChecked(ControlOf(port, HasOperator)));
        }
    }

    // -1 for what is no number.
    int NumberIn(int port, Column column) const
    {
        return host::WholeNumber(GetItemText(ControlOf(port, column))).value_or(-1);
    }

    bool Refuse(int port, Column column, uint32_t text, int low, int high)
    {
        BaseApp->DoMessage(text, MsgType::Information, {port + 1, low, high});
        Item(ControlOf(port, column))->SetFocus();
        return false;
    }

    bool ReadPort(int port, tWPADSETUP_tag& setup)
    {
        setup.Port = int16_t(port);
        setup.Active = ZTIsChecked(ControlOf(port, InUse));
        if (!setup.Active)
            return true;
        setup.Model = int16_t(Models[size_t(port)]->GetSelData());
        int low = 0, high = 0;
        GetModelAddresses(setup.Model, low, high);
        const int lowest = NumberIn(port, Lowest), highest = NumberIn(port, Highest);
        if (lowest < low || lowest > high)
            return Refuse(port, Lowest, text::BadAddresses, low, high);
        if (highest < lowest || highest > high)
            return Refuse(port, Highest, text::BadAddresses, low, high);
        setup.OperatorActive = ZTIsChecked(ControlOf(port, HasOperator));
        const int pad = setup.OperatorActive ? NumberIn(port, Operator) : -1;
        if (setup.OperatorActive && (pad < lowest || pad > highest))
            return Refuse(port, Operator, text::BadOperatorPad, lowest, highest);
        setup.LowestAddress = int16_t(lowest);
        setup.HighestAddress = int16_t(highest);
        setup.OperatorAddress = int16_t(pad);
        setup.Keypads = int16_t(highest - lowest + 1);
        return true;
    }

    tWPADDEFS0x01_tag& Table;
    std::array<ZTDataCombo*, portCount> Models;
};

} // namespace

std::string GetPortString(uint32_t mask)
{
    std::string ports;
    for (int port = 0; port < portCount; ++port)
        if (mask & 1u << port)
            ports += (ports.empty() ? "COM" : ", COM") + std::to_string(port + 1);
    return ports;
}

uint32_t DriverNotFoundMB(TWindow*, uint32_t mask, uint32_t text)
{
    if (text == text::PortsNotDriven) { // trying again would not help
        BaseApp->DoMessage(text, MsgType::Information, {GetPortString(mask)});
        return control::Ignore;
    }
    // It comes unasked, so an Enter that was meant for the poll must not end it.
    return BaseApp->DisplayMessage(FormatText(GetString(text ? text : text::DriverNotFound), {GetPortString(mask)}),
                                   StyleOf(MsgType::Retry), {}, zt5xbaseApp::Default::Second);
}

bool EditKeypadPorts(TWindow* parent, tWPADDEFS0x01_tag& table)
{
    return KeypadPortsDlg(parent, table).Execute() == control::Ok;
}
