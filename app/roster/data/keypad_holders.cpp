/*
 * Moves people between keypads so that a keypad taken over from somebody else does not end up with
 * two holders.
 */
#include "app/roster/data/keypad_holders.h"

void GiveKeypad(tWPARTICIPANT0x02_tag& person, KeypadId keypad)
{
    person.Port = keypad.Port;
    person.Address = keypad.Address;
}

void MoveToKeypad(std::span<tWPARTICIPANT0x02_tag> people, size_t position, KeypadId keypad)
{
    tWPARTICIPANT0x02_tag& person = people[position];
    if (const std::optional<size_t> holder = HolderOf(people, keypad)) {
        tWPARTICIPANT0x02_tag& other = people[*holder];
        if (other.Active)
            person.Active = 1;
        other.Active = 0;
        // Must come before the last line, which overwrites the person's old keypad.
        GiveKeypad(other, KeypadOf(person));
    }
    GiveKeypad(person, keypad);
}
