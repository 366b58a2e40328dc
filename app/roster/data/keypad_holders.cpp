#include "app/roster/data/keypad_holders.h"

#include <map>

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
        GiveKeypad(other, KeypadOf(person));
    }
    GiveKeypad(person, keypad);
}

void KeepKeypadsApart(std::span<tWPARTICIPANT0x02_tag> people, std::span<const tWPARTICIPANT0x02_tag> before)
{
    std::map<KeypadId, int> holders;
    for (const tWPARTICIPANT0x02_tag& person : people)
        ++holders[KeypadOf(person)];
    std::vector<KeypadId> free;
    for (const tWPARTICIPANT0x02_tag& person : before)
        if (!holders.contains(KeypadOf(person)))
            free.push_back(KeypadOf(person));
    for (tWPARTICIPANT0x02_tag& person : people)
        if (int& here = holders[KeypadOf(person)]; here > 1 && !person.Active && !free.empty()) {
            --here;
            GiveKeypad(person, free.back());
            free.pop_back();
        }
}
