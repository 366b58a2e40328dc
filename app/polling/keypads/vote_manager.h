#pragma once
// Takes the votes of one screen. It knows participants, keys and drivers, and no documents. The application lends it:
// see VoteLoan.

#include "app/polling/keypads/hand_drivers.h"
#include "app/polling/keypads/keypad_map.h"
#include "app/polling/keypads/station_driver.h"
#include "app/polling/keypads/vote_loan.h"
#include "info/datafiles/results/item_statistics.h"

#include <algorithm>
#include <map>
#include <memory>
#include <optional>
#include <set>

struct SharedKeypads;

class VoteManager
{
public:
    using Participants = std::vector<tWPARTICIPANT0x02_tag>;

    VoteManager(SharedKeypads& keypads, TWindowHandle window);
    ~VoteManager();

    // Before the poll, in this order.
    int SetKeypadType(const tWPADDEFS0x01_tag& table, int dataSource); // answers `DriverCount`
    // Who gets another keypad may have voted on it before, and counts once, unless it was one of `others`.
    void SetupParArray(std::span<const tWPARTICIPANT0x02_tag> participants, bool useWeights,
                       const std::set<KeypadId>& others = {});
    std::vector<KeypadId> HandedOnWithVotes(std::span<const tWPARTICIPANT0x02_tag> participants); // who knows whose?
    bool IsSomebodys(KeypadId keypad) const; // else it is a spare one
    // Who has which keypad: in secret the roster does not tell that. None: it does.
    void SetMembers(std::map<KeypadId, tWPARTICIPANT0x02_tag> members);
    void PassInGrpArray(std::span<const int16_t> membership);
    void SetScale(const tWCHOICE0x04_tag& choice, int kind);
    // To more than answers: then no key is a vote. The keys of some keypads can be passed over.
    void SetTestFlags(Listening to, std::set<KeypadId> passedOver = {});

    void StartPoll(); // forgets all keys
    void EndPoll();   // first takes what has come
    bool IsPollActive() const { return Active; }

    // Another poll can have the keypads meanwhile. The votes stay, and `GoOn` takes more, unless that one still has
    // them.
    void Rest();
    bool GoOn();
    bool HasKeypads() const;

    void CallLast(); // what was pressed until now counts, and has come when `HasAll`, or `CheckDrivers` says where not
    bool HasAll() const;
    void ResetKeypads(); // everybody votes again
    void EvKeypadScan(); // takes what the drivers have; a participant's last key counts
    bool SendDigit(int key, int repeats = 1);
    void SendCommand(int command); // see SimulationDriver

    int ProcessVotes() const { return int(Keys.size() - size_t(std::ranges::count(Keys, NoVote))); }
    int GetMaxVotes() const;                                         // who has voted, and who still can
    const std::vector<int16_t>& GetFinalMap() const { return Keys; } // by position in the roster
    tWGRAPHSTATS0x01_tag GetMatrix() const;
    Participants Missing(size_t most) const;

    // In a test. Each forgets what it tells.
    std::optional<KeypadId> LastRespond();
    std::vector<KeyPress> TakePresses();

    // Masks of ports; bit 0 is COM1.
    int DriverCount() const { return int(Served.size()); }
    std::vector<KeypadId> Keypads() const { return KeypadsOf(Served); }  // no other is listened to
    unsigned CheckDrivers() const;                                       // those that are neither connected nor ignored
    bool AreDriven(unsigned ports) const { return !(ports & Unserved); } // else no cable helps
    void IgnoreDrivers(unsigned ports) { Ignored = ports; }
    unsigned IgnoredDrivers() const { return Ignored; }
    int GetTimeOut() const; // milliseconds that they may take to connect

    bool HearsInactive() const;                         // people of the roster press who are not expected
    bool HearsOthers() const { return !Heard.empty(); } // anybody at all who is not expected
    Participants Returning() const;                     // whose keypads these are, as far as they have names
    std::set<KeypadId> Others() const;                  // all their keypads
    // Of these keypads those that were heard join, with their votes: those of inactive people, or when there are none,
    // those of guests.
    void ExpandRoster(Participants& participants, const std::set<KeypadId>& keypads);
    void ShrinkRoster(Participants& participants) const; // who has not answered becomes inactive

private:
    bool IsTest() const { return To != Listening::Answers; }
    bool HasMoved(size_t position, std::span<const tWPARTICIPANT0x02_tag> participants) const;
    std::optional<size_t> FormerHolderOf(size_t position, std::span<const tWPARTICIPANT0x02_tag> participants) const;
    void HandOver(size_t position, KeypadId keypad, std::optional<size_t> former);
    void MapKeypads();
    void Count(KeypadId keypad, int16_t key);
    bool HasVoted(const KeypadMap::Seat& seat) const { return Keys[size_t(seat.Position)] != NoVote; }
    bool IsMember(const tWPARTICIPANT0x02_tag& participant) const;
    tWPARTICIPANT0x02_tag* OwnerOf(KeypadId keypad, Participants& participants) const;
    HandDriver* Hand();
    void Open();

    SharedKeypads& Shared;
    TWindowHandle Window;
    StationDriver::Setup Station;
    KeyboardDriver Keyboard;
    SimulationDriver Simulation;
    KeypadDriver* Driver = nullptr;
    std::vector<tWPADSETUP_tag> Served;
    unsigned Unserved = 0, Ignored = 0;

    Participants Roster;
    bool UseWeights = false;
    std::map<KeypadId, tWPARTICIPANT0x02_tag> Members;
    std::vector<int16_t> Membership;
    KeypadMap Map;
    tWCHOICE0x04_tag Choice;
    int Kind = 0;
    Listening To = Listening::Answers;
    std::set<KeypadId> PassedOver; // in a test
    bool Active = false;

    std::vector<int16_t> Keys; // of people: they stay with them, whatever keypad they get
    std::vector<int> Turns;    // in which order these came; 0 for none
    int LastTurn = 0;
    std::map<KeypadId, int16_t> Heard; // the last key of each keypad that nobody has who is expected
    std::vector<KeyPress> Presses;
};
