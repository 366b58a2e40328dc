#pragma once
// Participant rosters: who is in the room, and on which keypad. Results: see filecode.

#include "info/datafiles/base/record_container.h"
#include "info/datafiles/base/record_file.h"
#include "info/reports/rotation_desc.h"
#include "records/roster.h"

#include <optional>

struct ParticipantFile : RecordFile<tWPARSET0x02_tag, tWPARTICIPANT0x02_tag>
{
    ParticipantFile();
};

using ParRecordContainer = RecordContainer<tWPARTICIPANT0x02_tag>;
using Participants = std::vector<tWPARTICIPANT0x02_tag>;

void defaultParset0x02(tWPARSET0x02_tag& set);
void defaultParticipant0x02(tWPARTICIPANT0x02_tag& participant);

int loadParFile(std::string_view path, tWPARSET0x02_tag& set, Participants& participants); // Nothing for an empty one
// Into a stored roster goes who has an id there; appendNamedParFile adds others.
int saveParFile(std::string_view path, const tWPARSET0x02_tag& set,
                std::span<const tWPARTICIPANT0x02_tag> participants);
int loadParSet(std::string_view path, tWPARSET0x02_tag& set);
int saveParSet(std::string_view path, const tWPARSET0x02_tag& set);
int getParUntitledFlag(std::string_view path, int& flag);
int setParUntitledFlag(std::string_view path, int flag);
int getParMethodFlag(std::string_view path, int& method); // RosterMethod
int getParUniverse(std::string_view path);                // -1 when it cannot be read
int loadParRotationDesc(std::string_view path, std::vector<RotationDesc>& rotations);

tWPARTICIPANT0x02_tag AnonymousParticipant(int id, int port, int address); // active, and called by its number
bool HasOwnName(const tWPARTICIPANT0x02_tag& participant);
// Who has that keypad: several can share one, as a member and a deputy do. It is with the active one, or else with
// whoever stands last.
std::optional<size_t> HolderOf(std::span<const tWPARTICIPANT0x02_tag> people, int port, int address);

// As many participants as the header counts, none with a keypad yet: numbered and active, or nameless and inactive.
void defaultParArray(const tWPARSET0x02_tag& set, Participants& participants);
void defaultNamedArray(const tWPARSET0x02_tag& set, Participants& participants);
// One for each entry of the map, called after where it comes from.
void defaultConsParArray(Participants& participants, std::span<const tCONSPARMAP_tag> map);
void defaultConParSrvyArray(std::span<tCONSPARSRVY_tag> flags);
void defaultConParMapArray(std::span<tCONSPARMAP_tag> map);

// Rosters made from the keypads of the active ports: one participant each. Nothing when there are none.
int getParCount(const tWPADDEFS0x01_tag& keypads);
int createParAnonymous(const tWPADDEFS0x01_tag& keypads, tWPARSET0x02_tag& set, Participants& participants);
int createParNamed(const tWPADDEFS0x01_tag& keypads, tWPARSET0x02_tag& set, Participants& participants);
// One for a master meeting, made from the participants of its sub-meetings.
int createConsNamed(std::span<const tCONSPARMAP_tag> map, tWPARSET0x02_tag& set, Participants& participants);

// The same, written into a file. Nothing when the file is there already.
int createDefaultParFile(std::string_view path, const tWPADDEFS0x01_tag& keypads, tWPARSET0x02_tag& set,
                         Participants& participants);
int createNamedParFile(std::string_view path, const tWPADDEFS0x01_tag& keypads, tWPARSET0x02_tag& set,
                       Participants& participants);
int createConsParFile(std::string_view path, std::span<const tCONSPARMAP_tag> map, tWPARSET0x02_tag& set,
                      Participants& participants);
bool makeConsParFile(std::string_view path, std::span<const tCONSPARMAP_tag> map);

// Adds participants without a name, on the last active port, until `total` ids were given.
bool appendNamedParFile(std::string_view path, int total, const tWPADDEFS0x01_tag& keypads);
