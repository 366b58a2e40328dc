#pragma once
// Who holds which keypad.

#include "app/polling/keypads/keypad_map.h"
#include "info/datafiles/tools/roster.h"

void GiveKeypad(tWPARTICIPANT0x02_tag& person, KeypadId keypad);

inline std::optional<size_t> HolderOf(std::span<const tWPARTICIPANT0x02_tag> people, KeypadId keypad)
{
    return HolderOf(people, keypad.Port, keypad.Address);
}

// The person at `position` goes on with another keypad. Whoever had that one is left with the old keypad, which is
// likely to be broken, and so takes no further part.
void MoveToKeypad(std::span<tWPARTICIPANT0x02_tag> people, size_t position, KeypadId keypad);

inline bool NeedsKeypad(const tWPARTICIPANT0x02_tag& person)
{
    return person.Active && person.Address == 0;
}
