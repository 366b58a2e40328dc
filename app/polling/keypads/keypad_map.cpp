#include "app/polling/keypads/keypad_map.h"

#include "info/datafiles/settings/keypads.h"

#include <algorithm>

KeypadMap KeypadMap::OfKeypads(std::span<const tWPARTICIPANT0x02_tag> participants,
                               std::span<const tWPADSETUP_tag> ports)
{
    const std::vector<KeypadId> served = KeypadsOf(ports);
    KeypadMap map;
    for (size_t position = 0; position < participants.size(); ++position) {
        const tWPARTICIPANT0x02_tag& participant = participants[position];
        const KeypadId keypad = KeypadOf(participant);
        if (participant.Active && std::ranges::binary_search(served, keypad))
            map.Add(int(position), keypad);
    }
    return map;
}

KeypadMap KeypadMap::OfEverybody(std::span<const tWPARTICIPANT0x02_tag> participants)
{
    KeypadMap map;
    for (size_t position = 0; position < participants.size(); ++position)
        if (participants[position].Active)
            map.Add(int(position), {0, int16_t(position + 1)});
    return map;
}

void KeypadMap::Add(int position, KeypadId keypad)
{
    if (Positions.emplace(keypad, position).second)
        All.push_back({position, keypad});
}

int KeypadMap::PositionOf(KeypadId keypad) const
{
    const auto found = Positions.find(keypad);
    return found == Positions.end() ? -1 : found->second;
}

std::vector<KeypadId> KeypadsOf(std::span<const tWPADSETUP_tag> ports)
{
    std::vector<KeypadId> keypads;
    for (const tWPADSETUP_tag& port : ports) {
        int low = 0, high = 0;
        if (!GetModelAddresses(port.Model, low, high))
            continue;
        const auto [first, last] = std::minmax<int>({port.LowestAddress, port.HighestAddress});
        for (int address = std::max(first, low); address <= std::min(last, high); ++address)
            keypads.push_back({int16_t(port.Port + 1), int16_t(address)});
    }
    return keypads;
}

std::vector<tWPADSETUP_tag> ActivePorts(const tWPADDEFS0x01_tag& table)
{
    std::vector<tWPADSETUP_tag> ports;
    for (int16_t place = 0; place < int16_t(std::size(table.Ports)); ++place) {
        if (!table.Ports[place].Active)
            continue;
        ports.push_back(table.Ports[place]);
        ports.back().Port = place;
    }
    return ports;
}
