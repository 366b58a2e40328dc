/*
 * Two independent checks that scan the rows from the top and stop at the first fault. An empty
 * result means that the rows passed.
 */
#include "app/roster/data/roster_checks.h"

#include "app/roster/data/keypad_holders.h"
#include "app/roster/data/keypad_table.h"

#include <map>

std::optional<RosterFault> CheckAgainstPorts(std::span<const tWPARTICIPANT0x02_tag> people,
                                             const tWPADDEFS0x01_tag& table)
{
    // Ports are checked for all rows first, inactive people included, so the next loop can
    // dereference ActivePort untested. A bad port in row 9 is thus reported ahead of a bad address
    // in row 2.
    for (size_t row = 0; row < people.size(); ++row)
        if (!ActivePort(table, people[row].Port))
            return RosterFault{RosterFault::Kind::PortNotActive, row};
    for (size_t row = 0; row < people.size(); ++row) {
        const tWPARTICIPANT0x02_tag& person = people[row];
        const tWPADSETUP_tag& port = *ActivePort(table, person.Port);
        const bool served = person.Address >= port.LowestAddress && person.Address <= port.HighestAddress;
        if (person.Active && person.Address != 0 && !served)
            return RosterFault{RosterFault::Kind::AddressOutOfRange, row};
    }
    return {};
}

std::optional<RosterFault> CheckKeypadsApart(std::span<const tWPARTICIPANT0x02_tag> people, int method)
{
    // Maps a keypad to the first row that holds it. As emplace keeps the earlier entry, rows 1 and
    // 4 with one keypad give Row 4 and Other 1.
    std::map<KeypadId, size_t> holders;
    for (size_t row = 0; row < people.size(); ++row) {
        const tWPARTICIPANT0x02_tag& person = people[row];
        if (NeedsKeypad(person) && method == RosterMethod::Anonymous)
            return RosterFault{RosterFault::Kind::NoKeypad, row};
        if (!person.Active || person.Address == 0)
            continue;
        if (const auto [holder, isFirst] = holders.emplace(KeypadOf(person), row); !isFirst)
            return RosterFault{RosterFault::Kind::Doubled, row, holder->second};
    }
    return {};
}
