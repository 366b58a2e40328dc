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

// Secret votes know people by their keypads, so each keeps one of their own, also while they are away. Who had one that
// somebody else was given by hand gets what became free, as when a keypad is replaced; and for somebody who had none
// yet, a spare one of the table. `before` then has that, too. Whoever was to share one has none until they are given
// it. False when somebody who is there has lost theirs, or there is no spare one: then nobody can tell whose seat is
// whose.
bool KeepKeypadsApart(Participants& now, Participants& before, const tWPADDEFS0x01_tag& table);

inline bool NeedsKeypad(const tWPARTICIPANT0x02_tag& person)
{
    return person.Active && person.Address == 0;
}
