/*
 * Checks the rules that tie people to keypads, on plain data without windows or files. People
 * turns short lists of seats into participants, and DefaultTable gives the table of ports to hold
 * them against. The tests then fit that table to a roster, move somebody to another keypad, or ask
 * which row breaks a rule. Rows and positions in the results count from 0, while ports count from
 * 1.
 */
#include "app/roster/data/keypad_holders.h"
#include "app/roster/data/keypad_table.h"
#include "app/roster/data/roster_checks.h"
#include "info/datafiles/settings/keypads.h"
#include "info/datafiles/tools/roster.h"

#include <gtest/gtest.h>

namespace {

// An address of 0 stands for somebody without a keypad.
struct Seat
{
    int16_t Port, Address;
    bool Active = true;
};

Participants People(const std::vector<Seat>& seats)
{
    Participants people(seats.size());
    for (size_t i = 0; i < seats.size(); ++i) {
        GiveKeypad(people[i], {seats[i].Port, seats[i].Address});
        people[i].Active = seats[i].Active;
    }
    return people;
}

tWPADDEFS0x01_tag DefaultTable() // port 1, addresses 1 to 50
{
    tWPADDEFS0x01_tag table;
    defaultKeypadSettings0x01(table);
    return table;
}

} // namespace

TEST(KeypadTable, ServesTheKeypadsOfTheRoster)
{
    struct Case
    {
        std::vector<Seat> Seats;
        int Port, Lowest, Highest, Model;
    };
    // The columns after the seats are the expected port, lowest and highest address, and model.
    // Model 1 is expected up to address 250 and model 2 beyond it; a negative address counts like
    // none, so -3 yields 1 to 1.
    const Case cases[] = {
        {{{2, 7}, {2, 40}, {2, 12}}, 2, 7, 40, 1},
        {{{1, 300}}, 1, 300, 300, 2},
        {std::vector<Seat>(30, {1, 0}), 1, 1, 30, 1},
        {{{3, 250}, {3, 0}, {3, 0}}, 3, 248, 250, 1}, // grows downwards where the model ends
        {std::vector<Seat>(251, {1, 0}), 1, 1, 251, 2},
        {{{1, 3}, {1, 0}, {1, 0}, {1, 0}}, 1, 1, 4, 1},       // first by those that it served before
        {{{1, 0}, {1, 2}, {1, 1}}, 1, 1, 3, 1},               // whoever has none comes after all others
        {{{1, 1}, {1, 0, false}, {1, 0, false}}, 1, 1, 3, 1}, // also for rows that wait for somebody
        {{{4, -3}}, 4, 1, 1, 1},
    };
    for (const Case& one : cases) {
        // Fitting changes the table in place, so each case starts from a fresh one.
        tWPADDEFS0x01_tag table = DefaultTable();
        ASSERT_FALSE(FitKeypadTable(table, People(one.Seats)));
        const tWPADSETUP_tag& port = table.Ports[one.Port - 1];
        // One bit for each port, starting with port 1 at bit 0: port 3 gives 1 << 2, which is 4.
        EXPECT_EQ(ActivePortMask(table), 1u << (one.Port - 1));
        EXPECT_EQ(
            std::vector<int>({table.ActivePorts, port.LowestAddress, port.HighestAddress, port.Keypads, port.Model}),
            std::vector<int>({1, one.Lowest, one.Highest, one.Highest - one.Lowest + 1, one.Model}));
    }
}

TEST(KeypadTable, StaysAsItWasWhenSomebodyDoesNotFit)
{
    const tWPADDEFS0x01_tag before = DefaultTable();
    tWPADDEFS0x01_tag table = before;
    auto misfit = FitKeypadTable(table, People({{2, 300}, {2, 700}}));
    ASSERT_TRUE(misfit);
    EXPECT_TRUE(misfit->What == KeypadMisfit::Of::Address && misfit->Position == 1);
    // The address 700 in row 0 does not fit either, but the port 0 in row 2 is what has to be
    // reported: ports come before addresses.
    misfit = FitKeypadTable(table, People({{2, 700}, {2, 1}, {0, 1}}));
    ASSERT_TRUE(misfit);
    EXPECT_TRUE(misfit->What == KeypadMisfit::Of::Port && misfit->Position == 2);
    EXPECT_EQ(std::memcmp(&table, &before, sizeof table), 0);
}

TEST(KeypadHolders, TheActiveOneMovesAndTheOtherGetsTheOldKeypad)
{
    // Rows 0 and 1 share keypad 5, and the active one counts as its holder. After the move rows 0
    // and 2 are there, both inactive, and row 2 is the answer.
    Participants people = People({{1, 5, false}, {1, 5}, {1, 6}});
    ASSERT_EQ(HolderOf(people, {1, 5}), 1u);
    MoveToKeypad(people, 1, {1, 6});
    EXPECT_TRUE(people[1].Active && KeypadOf(people[1]) == KeypadId(1, 6));
    EXPECT_TRUE(!people[2].Active && KeypadOf(people[2]) == KeypadId(1, 5));
    EXPECT_EQ(HolderOf(people, {1, 5}), 2u); // nobody there is active
    EXPECT_FALSE(HolderOf(people, {2, 5}));
}

TEST(RosterChecks, NameTheRowThatIsAtFault)
{
    using enum RosterFault::Kind;
    struct Case
    {
        std::vector<Seat> Seats;
        int Method;
        std::optional<RosterFault::Kind> What;
        size_t Row = 0;
    };
    // The first case is without fault, as inactive rows may repeat a keypad or lie out of range,
    // and named people may have none. In the second, the port of an inactive row is reported
    // before the address 99 in row 0. Of two rows on one keypad, the later is named.
    const Case cases[] = {
        {{{1, 1}, {1, 0}, {1, 0}, {1, 1, false}, {1, 99, false}}, RosterMethod::Named, {}},
        {{{1, 99}, {2, 1, false}}, RosterMethod::Named, PortNotActive, 1},
        {{{1, 1}, {1, 51}}, RosterMethod::Named, AddressOutOfRange, 1},
        {{{1, 4}, {1, 5}, {1, 4}}, RosterMethod::Named, Doubled, 2},
        {{{1, 4}, {1, 0}}, RosterMethod::Anonymous, NoKeypad, 1},
    };
    for (const Case& one : cases) {
        const Participants people = People(one.Seats);
        std::optional<RosterFault> fault = CheckAgainstPorts(people, DefaultTable());
        // The check for doubles runs only when the ports have nothing against the roster, so a
        // case expects the first fault of the two checks in this order.
        if (!fault)
            fault = CheckKeypadsApart(people, one.Method);
        ASSERT_EQ(fault.has_value(), one.What.has_value());
        EXPECT_TRUE(!fault || (fault->What == one.What && fault->Row == one.Row));
    }
}
