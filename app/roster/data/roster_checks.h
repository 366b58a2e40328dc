#pragma once
// What must hold before a roster is saved. Each check answers the first row that is at fault.

#include "records/keypads.h"
#include "records/roster.h"

#include <optional>
#include <span>

struct RosterFault
{
    enum class Kind
    {
        PortNotActive,
        AddressOutOfRange,
        Doubled, // `Other` has the same keypad
        NoKeypad
    };
    Kind What;
    size_t Row;
    size_t Other = 0;
};

// Everybody is on an active port, and each active person who has a keypad has one that this port serves.
std::optional<RosterFault> CheckAgainstPorts(std::span<const tWPARTICIPANT0x02_tag> people,
                                             const tWPADDEFS0x01_tag& table);

// No two active people share a keypad; and where people have no names, each active one has a keypad.
std::optional<RosterFault> CheckKeypadsApart(std::span<const tWPARTICIPANT0x02_tag> people, int method);
