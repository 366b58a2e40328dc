#pragma once
// Who is expected to vote, and on which keypad.

#include "app/polling/keypads/keypad_driver.h"
#include "records/roster.h"

#include <map>
#include <span>

inline KeypadId KeypadOf(const tWPARTICIPANT0x02_tag& participant)
{
    return {participant.Port, participant.Address};
}

class KeypadMap
{
public:
    struct Seat
    {
        int Position; // in the roster
        KeypadId Keypad;
    };

    // Active participants whose keypad one of the ports serves. Of two on one keypad the first has it.
    static KeypadMap OfKeypads(std::span<const tWPARTICIPANT0x02_tag> participants,
                               std::span<const tWPADSETUP_tag> ports);
    // For keyboard and simulation: every active participant, on a keypad of port 0 that stands for their position.
    static KeypadMap OfEverybody(std::span<const tWPARTICIPANT0x02_tag> participants);

    const std::vector<Seat>& Seats() const { return All; } // in roster order
    int PositionOf(KeypadId keypad) const;                 // -1: nobody who is expected has it

private:
    void Add(int position, KeypadId keypad);

    std::vector<Seat> All;
    std::map<KeypadId, int> Positions;
};

// Every keypad of these ports, by port and address.
std::vector<KeypadId> KeypadsOf(std::span<const tWPADSETUP_tag> ports);
// The active ones of a table, each with its place there as `Port`.
std::vector<tWPADSETUP_tag> ActivePorts(const tWPADDEFS0x01_tag& table);
