#pragma once
// The meeting's table of ports and keypads, as a roster sees it. Ports count from 1.

#include "records/keypads.h"
#include "records/roster.h"

#include <optional>
#include <span>

inline constexpr int PortCount = 9;

// Null for a number that is no port's, and for a port that is not in use.
const tWPADSETUP_tag* ActivePort(const tWPADDEFS0x01_tag& table, int port);
unsigned ActivePortMask(const tWPADDEFS0x01_tag& table); // bit 0 is port 1
// The first active port beyond `port`, going by `direction` (1 or -1); 0 when there is none.
int NextActivePort(const tWPADDEFS0x01_tag& table, int port, int direction);

// Somebody whose keypad no base station can serve.
struct KeypadMisfit
{
    enum class Of
    {
        Port,
        Address
    };
    Of What;
    size_t Position;
};

// Makes the table serve just the keypads of these people, and leaves room for those who have none yet. When somebody
// does not fit, the table stays as it was.
std::optional<KeypadMisfit> FitKeypadTable(tWPADDEFS0x01_tag& table, std::span<const tWPARTICIPANT0x02_tag> people);
