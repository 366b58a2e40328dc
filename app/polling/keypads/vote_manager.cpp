#include "app/polling/keypads/vote_manager.h"

#include "app/polling/keypads/station_driver.h"
#include "info/datafiles/settings/keypads.h"
#include "info/datafiles/tools/roster.h"
#include "platform/window/application.h"

#include <algorithm>
#include <utility>

namespace {

constexpr int FirstOtherModel = 1, LastOtherModel = 4; // real stations, whose language is not known

unsigned BitOf(const tWPADSETUP_tag& port)
{
    return 1u << port.Port;
}

} // namespace

VoteLoan::VoteLoan(VoteManager& manager, TWindowHandle window)
{
    if (manager.Window != TWindowHandle::None)
        return;
    manager.Window = window;
    Lent.reset(&manager);
}

void VoteLoan::GiveBack::operator()(VoteManager* manager) const
{
    manager->EndPoll();
    manager->SetKeypadType({}, DataSource::None);
    manager->To = Listening::Answers;
    manager->Membership.clear();
    manager->SetupParArray({}, false);
    manager->Window = TWindowHandle::None;
}

VoteLoan BorrowVoteManager(TWindowHandle window)
{
    auto* lender = dynamic_cast<VoteLender*>(TApplication::Current());
    return lender ? lender->AcquireVoteManager(window) : VoteLoan();
}

VoteManager::VoteManager()
    : Station(std::make_unique<StationDriver>()), Simulation([this] { TWindow::PostTo(Window, msg::VotesReady); })
{
}

VoteManager::~VoteManager() = default;

int VoteManager::SetKeypadType(const tWPADDEFS0x01_tag& table, int dataSource)
{
    Driver = nullptr;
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
    Station->SetUp({keypads.front().Port, keypads.front().Address, keypads.back().Address, Window});
    Driver = Station.get();
    return DriverCount();
}

HandDriver* VoteManager::Hand()
{
    return dynamic_cast<HandDriver*>(Driver);
}

void VoteManager::SetupParArray(std::span<const tWPARTICIPANT0x02_tag> participants, bool useWeights)
{
    EvKeypadScan(); // these are still from those who had the keypads
    Roster.assign(participants.begin(), participants.end());
    UseWeights = useWeights;
    MapKeypads();
}

// People keep their votes, whatever keypad they get; whoever gets one that was pressed before has not voted.
void VoteManager::MapKeypads()
{
    const KeypadMap before =
        std::exchange(Map, Hand() ? KeypadMap::OfEverybody(Roster) : KeypadMap::OfKeypads(Roster, Served));
    for (const auto& [position, keypad] : before.Seats())
        if (Driver && !IsTest() && Map.PositionOf(keypad) != position)
            Driver->PassOn(keypad);
    std::vector<KeypadId> keypads;
    for (const KeypadMap::Seat& seat : Map.Seats()) {
        keypads.push_back(seat.Keypad);
        if (Strangers.erase(seat.Keypad) && Driver)
            Driver->PassOn(seat.Keypad);
    }
    Keys.resize(Roster.size(), NoVote);
    if (IsTest()) {
        // First those that nobody has, so that each participant can be given one of their own.
        keypads = KeypadsOf(Served);
        const KeypadMap owners = KeypadMap::OfKeypads(Roster, Served);
        std::ranges::stable_partition(keypads, [&](KeypadId keypad) { return owners.PositionOf(keypad) < 0; });
        std::erase(keypads, PassedOver);
    }
    if (Driver)
        Driver->SetKeypads(std::move(keypads));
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

void VoteManager::SetTestFlags(Listening to, std::optional<KeypadId> passedOver)
{
    To = to;
    PassedOver = passedOver;
    MapKeypads();
}

void VoteManager::StartPoll()
{
    Keys.assign(Roster.size(), NoVote);
    Strangers.clear();
    Presses.clear();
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

void VoteManager::ResetKeypads()
{
    if (Active)
        StartPoll();
}

int VoteManager::GetMaxVotes() const
{
    return ProcessVotes() + int(Missing(Roster.size()).size());
}

void VoteManager::EvKeypadScan()
{
    if (!Active || !Driver)
        return;
    for (const KeyPress& press : Driver->Take())
        Count(press);
    if (Driver == Station.get() && Station->IsConnected())
        Ignored &= ~BitOf(Served.front()); // whoever went on without it misses it from now on
}

void VoteManager::Count(const KeyPress& press)
{
    if (IsTest())
        return Presses.push_back(press);
    const int position = Map.PositionOf(press.Keypad());
    if (position < 0) {
        Strangers[press.Keypad()] = press.Key;
        return;
    }
    Keys[position] = press.Key;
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
        if (missing.size() < most && Keys[seat.Position] == NoVote)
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
    const bool silent = Driver && !Driver->IsConnected();
    return (Unserved | (silent ? BitOf(Served.front()) : 0)) & ~Ignored;
}

int VoteManager::GetTimeOut() const
{
    constexpr int ManyDrivers = 5;
    return DriverCount() < ManyDrivers ? 7000 : 5000;
}

void VoteManager::ExpandRoster(Participants& participants)
{
    EvKeypadScan();
    const std::map<KeypadId, int16_t> heard = std::exchange(Strangers, {});
    for (const auto& [keypad, key] : heard) {
        if (const std::optional<size_t> holder = HolderOf(participants, keypad.Port, keypad.Address))
            participants[*holder].Active = 1;
        else
            participants.push_back(AnonymousParticipant(int(participants.size()), keypad.Port, keypad.Address));
    }
    SetupParArray(participants, UseWeights);
    for (const auto& [keypad, key] : heard)
        Count({keypad.Port, keypad.Address, key});
}

void VoteManager::ShrinkRoster(Participants& participants) const
{
    for (size_t position = 0; position < participants.size(); ++position)
        if (position >= Keys.size() || Keys[position] == NoVote)
            participants[position].Active = 0;
}
