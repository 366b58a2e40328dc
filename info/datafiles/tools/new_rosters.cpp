// Rosters made from keypads and from sub-meetings.

#include "core/util/files/names.h"
#include "info/datafiles/settings/keypads.h"
#include "info/datafiles/tools/roster.h"

#include <algorithm>

namespace {

struct Keypad
{
    int Port; // from 1
    int Address;
};

// Every keypad that an active port serves, port by port.
std::vector<Keypad> ListKeypads(const tWPADDEFS0x01_tag& table)
{
    std::vector<Keypad> keypads;
    int port = 0;
    for (const tWPADSETUP_tag& setup : table.Ports) {
        // Counts the ports that are skipped too, so a port keeps its number: if only the third is
        // active, its keypads get Port 3.
        ++port;
        int low = 0, high = 0;
        // The two addresses may be stored in either order: 20 and 5 give first 5 and last 20.
        const auto [first, last] = std::minmax<int>({setup.LowestAddress, setup.HighestAddress});
        // The range must lie wholly within what the model allows. One that sticks out drops the
        // whole port instead of being cut short.
        if (!setup.Active || !GetModelAddresses(setup.Model, low, high) || first < low || last > high)
            continue;
        for (int address = first; address <= last; ++address)
            keypads.push_back({port, address});
    }
    return keypads;
}

// Resets the set before filling it, so what the caller had there is lost. A count of 0 gives
// Nothing, with Method and Unassigned already set.
int StartRoster(tWPARSET0x02_tag& set, int16_t method, size_t count)
{
    defaultParset0x02(set);
    set.Method = method;
    set.Unassigned = method != RosterMethod::Anonymous;
    if (count == 0)
        return filecode::Nothing;
    set.Universe = set.Count = set.CreatedCount = static_cast<int16_t>(count);
    return filecode::Done;
}

// Stored rosters have no version in their records.
tWPARTICIPANT0x02_tag NewParticipant(int id, int port, int address)
{
    tWPARTICIPANT0x02_tag participant;
    participant.Id = participant.Order = static_cast<int16_t>(id);
    participant.Port = static_cast<int16_t>(port);
    participant.Address = static_cast<int16_t>(address);
    participant.Active = participant.Weight = participant.Selected = participant.Unused42 = 1;
    return participant;
}

// Puts a number in the place of "%d".
std::string Numbered(std::string_view format, int number)
{
    // The format must contain "%d": without it find gives npos, at which replace throws.
    std::string text(format);
    return text.replace(text.find("%d"), 2, std::to_string(number));
}

// Passes the result of the build through, so an empty roster, built with Nothing, makes no file.
int SaveNew(std::string_view path, int built, const tWPARSET0x02_tag& set, const Participants& participants)
{
    return built == filecode::Done ? ParticipantFile().CreateMissing(path, set, participants) : built;
}

} // namespace

int getParCount(const tWPADDEFS0x01_tag& keypads)
{
    return static_cast<int>(ListKeypads(keypads).size());
}

tWPARTICIPANT0x02_tag AnonymousParticipant(int id, int port, int address)
{
    tWPARTICIPANT0x02_tag participant = NewParticipant(id, port, address);
    // Ids count from 0 but names from 1: id 0 gets the number 1.
    participant.Name = Numbered(_anonymousStr, id + 1);
    return participant;
}

bool HasOwnName(const tWPARTICIPANT0x02_tag& participant)
{
    // The default name depends on the id alone, so zeros will do for port and address.
    return !participant.Name.Empty() && !(participant.Name == AnonymousParticipant(participant.Id, 0, 0).Name);
}

// The first active person on the keypad wins. Without one it is the last inactive match, as each
// match replaces an inactive holder: inactive at 1 and active at 3 and 6 gives 3, inactive at 1
// and 4 gives 4.
std::optional<size_t> HolderOf(std::span<const tWPARTICIPANT0x02_tag> people, int port, int address)
{
    std::optional<size_t> holder;
    for (size_t i = 0; i < people.size(); ++i)
        if (people[i].Port == port && people[i].Address == address && !(holder && people[*holder].Active))
            holder = i;
    return holder;
}

void defaultParArray(const tWPARSET0x02_tag& set, Participants& participants)
{
    participants.clear();
    for (int id = 0; id < set.Count; ++id)
        participants.push_back(AnonymousParticipant(id, 0, 0));
}

void defaultNamedArray(const tWPARSET0x02_tag& set, Participants& participants)
{
    participants.clear();
    for (int id = 0; id < set.Count; ++id) {
        participants.push_back(NewParticipant(id, 0, 0));
        // NewParticipant makes people active; a named one starts inactive and gets no name here.
        participants.back().Active = 0;
    }
}

void defaultConsParArray(Participants& participants, std::span<const tCONSPARMAP_tag> map)
{
    participants.clear();
    for (const tCONSPARMAP_tag& from : map) {
        // The map counts both from 0, the roster from 1: sub-meeting 1 and participant 4 become
        // port 2 and address 5.
        const int subMeeting = from.SubMeeting + 1, number = from.Participant + 1;
        participants.push_back(NewParticipant(static_cast<int>(participants.size()), subMeeting, number));
        participants.back().Name = Numbered(_consParPrefix, subMeeting) + Numbered(_anonymousStr, number);
    }
}

void defaultConParSrvyArray(std::span<tCONSPARSRVY_tag> flags)
{
    std::ranges::fill(flags, tCONSPARSRVY_tag());
}

void defaultConParMapArray(std::span<tCONSPARMAP_tag> map)
{
    std::ranges::fill(map, tCONSPARMAP_tag());
}

int createParAnonymous(const tWPADDEFS0x01_tag& keypads, tWPARSET0x02_tag& set, Participants& participants)
{
    const std::vector<Keypad> served = ListKeypads(keypads);
    // StartRoster must run first: defaultParArray takes its length from the Count set here, which
    // lets the loop below match participants and keypads by index.
    const int code = StartRoster(set, RosterMethod::Anonymous, served.size());
    defaultParArray(set, participants);
    for (size_t i = 0; i < participants.size(); ++i) {
        participants[i].Port = static_cast<int16_t>(served[i].Port);
        participants[i].Address = static_cast<int16_t>(served[i].Address);
    }
    return code;
}

int createParNamed(const tWPADDEFS0x01_tag& keypads, tWPARSET0x02_tag& set, Participants& participants)
{
    const std::vector<Keypad> served = ListKeypads(keypads);
    const int code = StartRoster(set, RosterMethod::Named, served.size());
    defaultNamedArray(set, participants);
    // The keypad gives just its port; the address stays 0.
    for (size_t i = 0; i < participants.size(); ++i)
        participants[i].Port = static_cast<int16_t>(served[i].Port);
    return code;
}

int createConsNamed(std::span<const tCONSPARMAP_tag> map, tWPARSET0x02_tag& set, Participants& participants)
{
    // Here the array comes first, since its size is the count that StartRoster needs.
    defaultConsParArray(participants, map);
    return StartRoster(set, RosterMethod::Consolidated, participants.size());
}

int createDefaultParFile(std::string_view path, const tWPADDEFS0x01_tag& keypads, tWPARSET0x02_tag& set,
                         Participants& participants)
{
    // A file that is there ends the call before the set and the participants are touched.
    if (FilePresence(path, false) == Presence::There)
        return filecode::Nothing;
    // The roster is built while the arguments are evaluated; set and participants go by reference,
    // so SaveNew sees them filled.
    return SaveNew(path, createParAnonymous(keypads, set, participants), set, participants);
}

int createNamedParFile(std::string_view path, const tWPADDEFS0x01_tag& keypads, tWPARSET0x02_tag& set,
                       Participants& participants)
{
    if (FilePresence(path, false) == Presence::There)
        return filecode::Nothing;
    return SaveNew(path, createParNamed(keypads, set, participants), set, participants);
}

int createConsParFile(std::string_view path, std::span<const tCONSPARMAP_tag> map, tWPARSET0x02_tag& set,
                      Participants& participants)
{
    if (FilePresence(path, false) == Presence::There)
        return filecode::Nothing;
    return SaveNew(path, createConsNamed(map, set, participants), set, participants);
}

// False does not tell why: the file may exist already, the map may be empty or the write may have
// failed.
bool makeConsParFile(std::string_view path, std::span<const tCONSPARMAP_tag> map)
{
    tWPARSET0x02_tag set;
    Participants participants;
    return createConsParFile(path, map, set, participants) == filecode::Done;
}

bool appendNamedParFile(std::string_view path, int total, const tWPADDEFS0x01_tag& keypads)
{
    ParticipantFile file;
    if (!_fileExists(path, false) || file.OpenHeader(path) != filecode::Done)
        return false;
    tWPARSET0x02_tag set = file.GetHeader();
    // Only growth is accepted; a total equal to the present Universe is refused as well.
    if (set.Universe < 0 || set.Universe >= total)
        return false;
    // Ends at the number of the last active port, counted from 1, or at 0 when none is active.
    int port = static_cast<int>(std::size(keypads.Ports));
    while (port > 0 && !keypads.Ports[port - 1].Active)
        --port;
    Participants added;
    // New ids go on where the old ones end: a Universe of 10 and a total of 12 add ids 10 and 11.
    for (int id = set.Universe; id < total; ++id)
        added.push_back(NewParticipant(id, port, 0));
    set.Universe = static_cast<int16_t>(total);
    set.Unassigned = 1;
    return file.Finish(file.AppendRecords(added, set)) == filecode::Done;
}
