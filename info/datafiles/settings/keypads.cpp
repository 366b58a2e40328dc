/*
 * Supplies the defaults of the serial port table, loads and saves it through one SettingsKind, and
 * answers questions about models, ports and addresses. The helpers work on a table or port that
 * the caller holds and touch no file.
 */
#include "info/datafiles/settings/keypads.h"

#include "info/datafiles/settings/settings_kind.h"

#include <algorithm>

namespace {

constexpr SettingsKind Keypads("5.00-KEYPADS", SettingsPart{25, 1, Without::Defaults, defaultKeypadSettings0x01});

} // namespace

void defaultKeypadSettings0x01(tWPADDEFS0x01_tag& table)
{
    table = {};
    table.Version = 1;
    table.DataSource = DataSource::Keyboard;
    table.PortsInUse = 4;
    table.ActivePorts = 1;
    int16_t port = 0;
    // All ports get model 1, addresses 1 to 50 and their own index as number; only the first is
    // made active, below.
    for (tWPADSETUP_tag& setup : table.Ports) {
        setup.Model = 1;
        setup.LowestAddress = 1;
        setup.HighestAddress = 50;
        setup.Port = port++;
    }
    table.Ports[0].Active = 1;
    table.Ports[0].Keypads = 50;
}

int loadKeypadSettings(std::string_view path, tWPADDEFS0x01_tag& table)
{
    return Keypads.Load(path, table);
}

int saveKeypadSettings(std::string_view path, const tWPADDEFS0x01_tag& table)
{
    return Keypads.Save(path, table);
}

bool GetModelAddresses(int model, int& low, int& high)
{
    const bool small = model == 1 || model == 3 || model == 7 || model == 8;
    const bool large = model == 2 || model == 4;
    // Model 3 gives 1 to 250 and model 4 gives 1 to 650; model 5 gives -1 for both, and false.
    low = small || large ? 1 : -1;
    high = small ? 250 : large ? 650 : -1;
    return small || large;
}

std::optional<int> DrivenPort(const tWPADDEFS0x01_tag& table)
{
    // The lowest active port wins; a Brillix on an inactive port is passed over.
    for (int port = 0; port < int(std::size(table.Ports)); ++port)
        if (table.Ports[port].Active && table.Ports[port].Model == BrillixModel)
            return port;
    return std::nullopt;
}

void IncludeAddress(tWPADSETUP_tag& port, int16_t address)
{
    // The range only grows: 1 to 50 with address 60 becomes 1 to 60, and 20 changes nothing. The
    // unary plus makes a plain value, so std::min gets no reference to the field itself.
    port.LowestAddress = std::min<int16_t>(+port.LowestAddress, address);
    port.HighestAddress = std::max<int16_t>(+port.HighestAddress, address);
}
