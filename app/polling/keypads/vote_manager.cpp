#include "app/polling/keypads/vote_manager.h"

#include "app/polling/keypads/shared_keypads.h"
#include "info/datafiles/settings/keypads.h"
#include "info/datafiles/tools/roster.h"
#include "platform/window/application.h"

#include <algorithm>
#include <ranges>
#include <utility>

namespace {

constexpr int FirstOtherModel = 1, LastOtherModel = 4; // real stations, whose language is not known

unsigned BitOf(const tWPADSETUP_tag& port)
{
    return 1u << port.Port;
}

} // namespace

VoteLoan::VoteLoan(SharedKeypads& keypads, TWindowHandle window)
    : Lent(keypads.User ? nullptr : new VoteManager(keypads, window))
{
}

void VoteLoan::End::operator()(VoteManager* manager) const
{
    delete manager;
}

VoteLoan BorrowVoteManager(TWindowHandle window)
{
    auto* lender = dynamic_cast<VoteLender*>(TApplication::Current());
    return lender ? lender->AcquireVoteManager(window) : VoteLoan();
}

VoteManager::VoteManager(SharedKeypads& keypads, TWindowHandle window)
    : Shared(keypads), Window(window), Simulation([this] { TWindow::PostTo(Window, msg::VotesReady); })
{
    Shared.User = this;
}

VoteManager::~VoteManager()
{
    EndPoll();
}

int VoteManager::SetKeypadType(const tWPADDEFS0x01_tag& table, int dataSource)
{
    Driver = nullptr;
    Heard.clear();
    Served.clear();
    Unserved = Ignored = 0;
    if (dataSource == DataSource::Keyboard || dataSource == DataSource::Simulation) {
        Served = ActivePorts(table);
        Driver = dataSource == DataSource::Keyboard ? static_cast<HandDriver*>(&Keyboard) : &Simulation;
    }
    if (dataSource != DataSource::Keypads)
        return DriverCount();

    const std::optional<int> driven = DrivenPort(table);
    for (const tWPADSETUP_tag& port : ActivePorts(table)) {
        if (port.Port == driven)
            Served.push_back(port);
        else if (port.Model == BrillixModel || (port.Model >= FirstOtherModel && port.Model <= LastOtherModel))
            Unserved |= BitOf(port);
    }
    const std::vector<KeypadId> keypads = KeypadsOf(Served);
    if (keypads.empty()) {
        Served.clear();
        return 0;
    }
    Station = {keypads.front().Port, keypads.front().Address, keypads.back().Address, Window};
    Driver = &Shared.Station;
    return DriverCount();
}

HandDriver* VoteManager::Hand()
{
    return dynamic_cast<HandDriver*>(Driver);
}

void VoteManager::SetupParArray(std::span<const tWPARTICIPANT0x02_tag> participants, bool useWeights,
                                const std::set<KeypadId>& others)
{
    EvKeypadScan(); // these are still from those who had the keypads
    for (size_t i = 0; i < Roster.size(); ++i)
        if (HasMoved(i, participants)) {
            const KeypadId keypad = KeypadOf(participants[i]);
            HandOver(i, keypad, others.contains(keypad) ? std::nullopt : FormerHolderOf(i, participants));
        }
    Roster.assign(participants.begin(), participants.end());
    UseWeights = useWeights;
    MapKeypads();
}

bool VoteManager::HasMoved(size_t position, std::span<const tWPARTICIPANT0x02_tag> participants) const
{
    return position < participants.size() && KeypadOf(participants[position]) != KeypadOf(Roster[position]);
}

std::vector<KeypadId> VoteManager::HandedOnWithVotes(std::span<const tWPARTICIPANT0x02_tag> participants)
{
    EvKeypadScan();
    std::vector<KeypadId> keypads;
    for (size_t i = 0; i < Roster.size(); ++i)
        if (HasMoved(i, participants))
            if (const auto former = FormerHolderOf(i, participants); former && Keys[*former] != NoVote)
                keypads.push_back(KeypadOf(participants[i]));
    return keypads;
}

// Whoever is not expected any more may have handed the new keypad on before it was pressed.
std::optional<size_t> VoteManager::FormerHolderOf(size_t position,
                                                  std::span<const tWPARTICIPANT0x02_tag> participants) const
{
    const int before = Map.PositionOf(KeypadOf(participants[position]));
    if (before < 0 || size_t(before) >= participants.size() || participants[before].Active)
        return std::nullopt;
    return before;
}

// In secret nobody has a name, but members are known by their keypads.
bool VoteManager::IsSomebodys(KeypadId keypad) const
{
    const int holder = Map.PositionOf(keypad);
    return Members.contains(keypad) || (holder >= 0 && HasOwnName(Roster[size_t(holder)]));
}

// People keep their votes, and whoever had the keypad or tried it was somebody else, unless the vote of its former
// holder was their own.
void VoteManager::HandOver(size_t position, KeypadId keypad, std::optional<size_t> former)
{
    Heard.erase(KeypadOf(Roster[position]));
    if (former) {
        const int16_t key = std::exchange(Keys[*former], NoVote);
        const int turn = std::exchange(Turns[*former], 0);
        if (turn > Turns[position]) {
            Keys[position] = key;
            Turns[position] = turn;
            return;
        }
    }
    Heard.erase(keypad);
    if (Driver && HasKeypads())
        Driver->HandOver(keypad);
}

void VoteManager::MapKeypads()
{
    Map = Hand() ? KeypadMap::OfEverybody(Roster) : KeypadMap::OfKeypads(Roster, Served);
    std::vector<KeypadId> keypads;
    for (const KeypadMap::Seat& seat : Map.Seats()) {
        keypads.push_back(seat.Keypad);
        Shared.LastOwners[seat.Keypad] = Roster[seat.Position].Id;
    }
    Keys.resize(Roster.size(), NoVote);
    Turns.resize(Roster.size());
    for (const auto& [keypad, key] : std::exchange(Heard, {}))
        Count(keypad, key);
    if (IsTest()) {
        // First those that nobody has, so that each participant can be given one of their own.
        keypads = KeypadsOf(Served);
        std::erase_if(keypads, [&](KeypadId keypad) { return PassedOver.contains(keypad); });
        const KeypadMap owners = KeypadMap::OfKeypads(Roster, Served);
        std::ranges::stable_partition(keypads, [&](KeypadId keypad) { return owners.PositionOf(keypad) < 0; });
    }
    if (Driver && HasKeypads())
        Driver->SetKeypads(std::move(keypads));
}

void VoteManager::SetMembers(std::map<KeypadId, tWPARTICIPANT0x02_tag> members)
{
    Members = std::move(members);
}

void VoteManager::PassInGrpArray(std::span<const int16_t> membership)
{
    Membership.assign(membership.begin(), membership.end());
}

void VoteManager::SetScale(const tWCHOICE0x04_tag& choice, int kind)
{
    Choice = choice;
    Kind = kind;
}

void VoteManager::SetTestFlags(Listening to, std::set<KeypadId> passedOver)
{
    To = to;
    PassedOver = std::move(passedOver);
    MapKeypads();
}

void VoteManager::StartPoll()
{
    Keys.assign(Roster.size(), NoVote);
    Turns.assign(Roster.size(), 0);
    Heard.clear();
    Presses.clear();
    Open();
}

void VoteManager::Open()
{
    Shared.User = this;
    MapKeypads();
    if (Driver == &Shared.Station)
        Shared.Station.SetUp(Station);
    Active = true;
    KeySet keys = getMinMaxKeyset(Choice, Choice.AbstainMode);
    // A keypad has one key for 0 and 10, and an answer goes before an abstention.
    if (const KeySet answers = getMinMaxKeyset(Choice, 0); answers[10] && !answers[0])
        keys.reset(0);
    if (Driver)
        Driver->Open(keys, To);
}

void VoteManager::EndPoll()
{
    EvKeypadScan();
    if (std::exchange(Active, false) && Driver)
        Driver->Close();
    if (HasKeypads())
        Shared.User = nullptr;
}

// What is typed or made up goes on with the next person.
void VoteManager::Rest()
{
    if (!Hand())
        EndPoll();
    else if (HasKeypads())
        Shared.User = nullptr;
}

bool VoteManager::GoOn()
{
    if (Shared.User)
        return HasKeypads();
    Shared.User = this;
    if (Active)
        MapKeypads(); // the roster may have changed
    else
        Open();
    return true;
}

bool VoteManager::HasKeypads() const
{
    return Shared.User == this;
}

void VoteManager::ResetKeypads()
{
    if (Active)
        StartPoll();
}

void VoteManager::EvKeypadScan()
{
    if (!Active || !Driver)
        return;
    const std::vector<KeyPress> presses = Driver->Take();
    if (!presses.empty())
        Ignored &= Unserved; // the station answers again
    for (const KeyPress& press : presses)
        if (IsTest())
            Presses.push_back(press);
        else
            Count(press.Keypad(), press.Key);
}

void VoteManager::Count(KeypadId keypad, int16_t key)
{
    const int position = Map.PositionOf(keypad);
    if (position < 0) {
        Heard[keypad] = key;
        return;
    }
    Keys[position] = key;
    Turns[position] = ++LastTurn;
}

int VoteManager::GetMaxVotes() const
{
    return ProcessVotes() + int(std::ranges::count_if(Map.Seats(), [&](const auto& seat) { return !HasVoted(seat); }));
}

// In a test one key is enough, whoever presses it.
void VoteManager::CallLast()
{
    if (Active && Driver && !IsTest())
        Driver->CallLast();
}

// Nobody waits for a station that is ignored.
bool VoteManager::HasAll() const
{
    return !Active || !Driver || IsTest() || Driver->HasAll() || (!Driver->IsConnected() && !CheckDrivers());
}

bool VoteManager::SendDigit(int key, int repeats)
{
    return Driver == &Keyboard && Keyboard.SendDigit(key, repeats);
}

void VoteManager::SendCommand(int command)
{
    if (Driver == &Simulation && Active)
        Simulation.SendCommand(command);
}

tWGRAPHSTATS0x01_tag VoteManager::GetMatrix() const
{
    return ItemStatistics(Keys, Audience(Roster, UseWeights, Membership), Choice, Kind);
}

VoteManager::Participants VoteManager::Missing(size_t most) const
{
    Participants missing;
    for (const KeypadMap::Seat& seat : Map.Seats())
        if (missing.size() < most && !HasVoted(seat))
            missing.push_back(Roster[seat.Position]);
    return missing;
}

std::optional<KeypadId> VoteManager::LastRespond()
{
    const std::vector<KeyPress> presses = TakePresses();
    return presses.empty() ? std::nullopt : std::optional(presses.back().Keypad());
}

std::vector<KeyPress> VoteManager::TakePresses()
{
    EvKeypadScan();
    return std::exchange(Presses, {});
}

unsigned VoteManager::CheckDrivers() const
{
    const unsigned silent = Active && Driver && !Driver->IsConnected() ? BitOf(Served.front()) & ~Ignored : 0;
    return silent ? silent : Unserved & ~Ignored;
}

int VoteManager::GetTimeOut() const
{
    constexpr int ManyDrivers = 5;
    return DriverCount() < ManyDrivers ? 7000 : 5000;
}

bool VoteManager::HearsInactive() const
{
    return std::ranges::any_of(Roster, [&](const tWPARTICIPANT0x02_tag& participant) {
        return !participant.Active && Heard.contains(KeypadOf(participant)) && IsMember(participant);
    });
}

VoteManager::Participants VoteManager::Returning() const
{
    Participants people = Roster, returning;
    for (const auto& [keypad, key] : Heard) {
        const auto member = Members.find(keypad);
        const auto* person = member == Members.end() ? OwnerOf(keypad, people) : &member->second;
        if (person && HasOwnName(*person))
            returning.push_back(*person);
    }
    return returning;
}

bool VoteManager::IsMember(const tWPARTICIPANT0x02_tag& participant) const
{
    return !IsGuest(participant, Roster) && (Members.empty() || Members.contains(KeypadOf(participant)));
}

std::set<KeypadId> VoteManager::Others() const
{
    const auto keypads = std::views::keys(Heard);
    return {keypads.begin(), keypads.end()};
}

void VoteManager::ExpandRoster(Participants& participants, const std::set<KeypadId>& keypads)
{
    const bool knownOnly = std::ranges::any_of(keypads, [&](KeypadId keypad) {
        const tWPARTICIPANT0x02_tag* owner = OwnerOf(keypad, participants);
        return Heard.contains(keypad) && owner && IsMember(*owner);
    });
    for (const KeypadId keypad : keypads) {
        tWPARTICIPANT0x02_tag* owner = OwnerOf(keypad, participants);
        const auto member = Members.find(keypad);
        if (!Heard.contains(keypad) || (knownOnly && !(owner ? IsMember(*owner) : member != Members.end())))
            continue;
        if (!owner) {
            participants.push_back(AnonymousParticipant(int(participants.size()), keypad.Port, keypad.Address));
            owner = &participants.back();
        }
        owner->Active = 1;
        if (member != Members.end())
            owner->Weight = member->second.Weight;
    }
    SetupParArray(participants, UseWeights);
}

// Several can share one, such as a member and a deputy: it is with whoever was expected last, or else stands last.
tWPARTICIPANT0x02_tag* VoteManager::OwnerOf(KeypadId keypad, Participants& participants) const
{
    const auto last = Shared.LastOwners.find(keypad);
    tWPARTICIPANT0x02_tag* owner = nullptr;
    for (tWPARTICIPANT0x02_tag& participant : participants)
        if (KeypadOf(participant) == keypad && !(owner && last != Shared.LastOwners.end() && owner->Id == last->second))
            owner = &participant;
    return owner;
}

void VoteManager::ShrinkRoster(Participants& participants) const
{
    for (const KeypadMap::Seat& seat : Map.Seats())
        if (!HasVoted(seat))
            participants[seat.Position].Active = 0;
}
