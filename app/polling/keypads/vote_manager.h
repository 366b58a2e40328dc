#pragma once
// Takes the votes of one screen. It knows participants, keys and drivers, and no documents. The application has one,
// and lends it: see VoteLoan.

#include "app/polling/keypads/hand_drivers.h"
#include "app/polling/keypads/keypad_map.h"
#include "app/polling/keypads/vote_loan.h"
#include "info/datafiles/results/item_statistics.h"

#include <algorithm>
#include <map>
#include <memory>
#include <optional>

class StationDriver;

class VoteManager
{
public:
    using Participants = std::vector<tWPARTICIPANT0x02_tag>;

    VoteManager();
    ~VoteManager();

    // Before the poll, in this order.
    int SetKeypadType(const tWPADDEFS0x01_tag& table, int dataSource); // answers `DriverCount`
    void SetupParArray(std::span<const tWPARTICIPANT0x02_tag> participants, bool useWeights);
    void PassInGrpArray(std::span<const int16_t> membership);
    void SetScale(const tWCHOICE0x04_tag& choice, int kind);
    // To more than answers: then no key is a vote, and one keypad may be passed over.
    void SetTestFlags(Listening to, std::optional<KeypadId> passedOver = {});

    void StartPoll(); // forgets all keys
    void EndPoll();   // first takes what has come
    bool IsPollActive() const { return Active; }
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
    unsigned CheckDrivers() const;                                       // those that are neither connected nor ignored
    bool AreDriven(unsigned ports) const { return !(ports & Unserved); } // else no cable helps
    void IgnoreDrivers(unsigned ports) { Ignored |= ports; }
    unsigned IgnoredDrivers() const { return Ignored; }
    int GetTimeOut() const; // milliseconds that they may take to connect

    void ExpandRoster(Participants& participants);       // keypads that were heard join, with their votes
    void ShrinkRoster(Participants& participants) const; // who has not answered becomes inactive

private:
    friend class VoteLoan;

    bool IsTest() const { return To != Listening::Answers; }
    void MapKeypads();
    void Count(const KeyPress& press);
    HandDriver* Hand();

    TWindowHandle Window = {};
    std::unique_ptr<StationDriver> Station;
    KeyboardDriver Keyboard;
    SimulationDriver Simulation;
    KeypadDriver* Driver = nullptr;
    std::vector<tWPADSETUP_tag> Served;
    unsigned Unserved = 0, Ignored = 0;

    Participants Roster;
    bool UseWeights = false;
    std::vector<int16_t> Membership;
    KeypadMap Map;
    tWCHOICE0x04_tag Choice;
    int Kind = 0;
    Listening To = Listening::Answers;
    std::optional<KeypadId> PassedOver;
    bool Active = false;

    std::vector<int16_t> Keys;
    std::map<KeypadId, int16_t> Strangers; // keypads of nobody who is expected, with their last key
    std::vector<KeyPress> Presses;
};
