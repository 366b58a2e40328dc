#include "app/roster/data/keypad_holders.h"

#include "app/roster/data/keypad_table.h"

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

namespace {

// The last one of a port that nobody has; without an address when there is none.
KeypadId SpareKeypad(const tWPADDEFS0x01_tag& table, int16_t port, const Participants& before, const Participants& now)
{
    if (const tWPADSETUP_tag* range = ActivePort(table, port))
        for (int16_t address = range->HighestAddress; address >= range->LowestAddress; --address)
            if (!HolderOf(before, port, address) && !HolderOf(now, port, address))
                return {port, address};
    return {port, 0};
}

} // namespace

bool KeepKeypadsApart(Participants& now, Participants& before, const tWPADDEFS0x01_tag& table)
{
    for (size_t i = 0; i < now.size(); ++i)
        if (const KeypadId shared = KeypadOf(before[i]); shared.Address && HolderOf(before, shared) != i) {
            before[i].Address = 0;
            if (!now[i].Active && KeypadOf(now[i]) == shared)
                now[i].Address = 0;
        }
    bool apart = true;
    for (size_t i = 0; i < now.size(); ++i)
        if (now[i].Address == 0 && !now[i].Active) {
            GiveKeypad(now[i], KeypadOf(before[i]));
        } else if (now[i].Address == 0) {
            apart &= before[i].Address == 0;
        } else if (before[i].Address == 0) {
            const KeypadId keypad = KeypadOf(now[i]);
            GiveKeypad(before[i], HolderOf(before, keypad) ? SpareKeypad(table, keypad.Port, before, now) : keypad);
            before[i].Active = 0; // whoever has no keypad does not vote
            apart &= before[i].Address != 0;
        }
    Participants moved = before;
    for (size_t i = 0; i < now.size(); ++i)
        if (const KeypadId keypad = KeypadOf(now[i]);
            before[i].Address && now[i].Address && keypad != KeypadOf(before[i]) && keypad != KeypadOf(moved[i]))
            MoveToKeypad(moved, i, keypad);
    for (size_t i = 0; i < now.size(); ++i)
        if (!now[i].Active && KeypadOf(now[i]) == KeypadOf(before[i]))
            GiveKeypad(now[i], KeypadOf(moved[i]));
    return apart;
}
