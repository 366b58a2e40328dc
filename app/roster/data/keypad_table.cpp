/*
 * Works out which ports and address ranges a roster needs, and answers which ports are in use.
 * FitKeypadTable turns down people who cannot be served, rebuilds the ranges from the keypads that
 * people hold, widens them for those without one, and counts the result. Include and AddAddress
 * change one port at a time and rely on its range having been emptied first.
 */
#include "app/roster/data/keypad_table.h"

#include "info/datafiles/settings/keypads.h"

#include <algorithm>

namespace {

constexpr int16_t SmallStation = 250, LargeStation = 650; // their highest addresses
constexpr int16_t LargeModel = 2, OtherLargeModel = 4;

bool IsPort(int port)
{
    return port >= 1 && port <= PortCount;
}

bool IsLarge(const tWPADSETUP_tag& port)
{
    return port.Model == LargeModel || port.Model == OtherLargeModel;
}

int AddressesOf(const tWPADSETUP_tag& port)
{
    // Both ends count, so 20 to 40 gives 21. The empty range 650 to 1 would give -648 and is
    // raised to 0.
    return port.Active ? std::max(port.HighestAddress - port.LowestAddress + 1, 0) : 0;
}

size_t AddressesOf(const tWPADDEFS0x01_tag& table)
{
    size_t count = 0;
    for (const tWPADSETUP_tag& port : table.Ports)
        count += AddressesOf(port);
    return count;
}

void Include(tWPADSETUP_tag& port, int16_t address)
{
    if (address > SmallStation && !IsLarge(port))
        port.Model = LargeModel;
    IncludeAddress(port, address);
}

// Keypads that the port has served `before` come first: they are the ones that lie in the room.
void AddAddress(tWPADSETUP_tag& port, const tWPADSETUP_tag& before)
{
    // Say the port served 20 to 40 before and now has just 30. Repeated calls go down to 20 and
    // then up from 31. Once the top of the model is reached, the range grows down towards 1, and a
    // small model that is full from 1 to 250 becomes a large one with 251.
    const int16_t lowestBefore = std::clamp<int16_t>(+before.LowestAddress, 1, LargeStation);
    if (AddressesOf(port) == 0)
        Include(port, before.Active ? lowestBefore : 1);
    else if (before.Active && port.LowestAddress > lowestBefore)
        --port.LowestAddress;
    else if (port.HighestAddress < (IsLarge(port) ? LargeStation : SmallStation))
        ++port.HighestAddress;
    else if (port.LowestAddress > 1)
        --port.LowestAddress;
    else if (!IsLarge(port))
        Include(port, SmallStation + 1);
}

} // namespace

const tWPADSETUP_tag* ActivePort(const tWPADDEFS0x01_tag& table, int port)
{
    return IsPort(port) && table.Ports[port - 1].Active ? &table.Ports[port - 1] : nullptr;
}

unsigned ActivePortMask(const tWPADDEFS0x01_tag& table)
{
    unsigned mask = 0;
    for (int port = 1; port <= PortCount; ++port)
        mask |= ActivePort(table, port) ? 1u << (port - 1) : 0;
    return mask;
}

int NextActivePort(const tWPADDEFS0x01_tag& table, int port, int direction)
{
    for (port += direction; IsPort(port); port += direction)
        if (ActivePort(table, port))
            return port;
    return 0;
}

std::optional<KeypadMisfit> FitKeypadTable(tWPADDEFS0x01_tag& table, std::span<const tWPARTICIPANT0x02_tag> people)
{
    // Both checks come before the first change, because a misfit must leave the table as it was,
    // and the port is used as an index below.
    for (size_t i = 0; i < people.size(); ++i)
        if (!IsPort(people[i].Port))
            return KeypadMisfit{KeypadMisfit::Of::Port, i};
    for (size_t i = 0; i < people.size(); ++i)
        if (people[i].Address > LargeStation)
            return KeypadMisfit{KeypadMisfit::Of::Address, i};

    const tWPADDEFS0x01_tag before = table;
    for (tWPADSETUP_tag& port : table.Ports)
        port.Active = 0;
    // A loop of its own: resetting a port while addresses are being included would lose those of
    // people earlier in the roster.
    for (const tWPARTICIPANT0x02_tag& person : people) {
        tWPADSETUP_tag& port = table.Ports[person.Port - 1];
        port.Active = 1;
        port.LowestAddress = LargeStation; // an empty range, which any address widens
        port.HighestAddress = 1;
    }
    for (const tWPARTICIPANT0x02_tag& person : people)
        if (person.Address > 0)
            Include(table.Ports[person.Port - 1], person.Address);
    for (const tWPARTICIPANT0x02_tag& person : people) {
        tWPADSETUP_tag& port = table.Ports[person.Port - 1];
        // The size of the roster is held against the addresses of the whole table. Three people on
        // one new port with address 5, none and none make it 5 to 5, then 5 to 6, then 5 to 7.
        // Gaps count as room: 1 and 10 already offer ten addresses.
        if (person.Address == 0 && (AddressesOf(port) == 0 || people.size() > AddressesOf(table)))
            AddAddress(port, before.Ports[person.Port - 1]);
    }

    table.ActivePorts = 0;
    for (tWPADSETUP_tag& port : table.Ports) {
        if (!port.Active)
            continue;
        if (AddressesOf(port) == 0)
            Include(port, 1);
        port.Keypads = int16_t(AddressesOf(port));
        ++table.ActivePorts;
    }
    return {};
}
