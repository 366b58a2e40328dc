/*
 * Reads and writes roster files by way of ParticipantFile, which fixes the versions and the
 * mending of names for all of them. A roster is a set, which serves as the header, and its
 * participants. Several reads test for the file first, because opening a missing one would create
 * it.
 */
#include "info/datafiles/tools/roster.h"

namespace {

void Mend(tWPARTICIPANT0x02_tag& participant)
{
    participant.Name.Close();
}

} // namespace

ParticipantFile::ParticipantFile()
    : RecordFile({.Check = "5.00-PARTICIPANT", .Version = 2, .RecordVersion = 2, .Mend = Mend})
{
}

void defaultParset0x02(tWPARSET0x02_tag& set)
{
    set = {};
    set.Version = 2;
    set.RecordVersion = 2;
    set.Untitled = 1;
}

// Active and Weight stay 0 here, whereas NewParticipant in new_rosters.cpp sets both to 1.
void defaultParticipant0x02(tWPARTICIPANT0x02_tag& participant)
{
    participant = {};
    participant.Version = 2;
    participant.Selected = 1;
    participant.Unused42 = 1;
}

int loadParFile(std::string_view path, tWPARSET0x02_tag& set, Participants& participants)
{
    ParticipantFile file;
    participants.clear();
    if (!_fileExists(path, false)) // opening it would make one
        return filecode::CannotRead;
    if (const int code = file.LoadAll(path, participants); code != filecode::Done)
        return code;
    // A roster without people gets here too: its set is filled in although the result is Nothing.
    set = file.GetHeader();
    return participants.empty() ? filecode::Nothing : filecode::Done;
}

int saveParFile(std::string_view path, const tWPARSET0x02_tag& set, std::span<const tWPARTICIPANT0x02_tag> participants)
{
    return ParticipantFile().ReplaceRecords(path, set, participants, &set);
}

int loadParSet(std::string_view path, tWPARSET0x02_tag& set)
{
    // Clears what the caller had in set before the load is tried.
    defaultParset0x02(set);
    return ParticipantFile().LoadHeader(path, set);
}

int saveParSet(std::string_view path, const tWPARSET0x02_tag& set)
{
    return ParticipantFile().SaveHeader(path, set);
}

int getParUntitledFlag(std::string_view path, int& flag)
{
    return ParticipantFile().GetUntitled(path, flag);
}

int setParUntitledFlag(std::string_view path, int flag)
{
    return ParticipantFile().SetUntitled(path, flag);
}

int getParMethodFlag(std::string_view path, int& method)
{
    tWPARSET0x02_tag set;
    const int code = _fileExists(path, false) ? ParticipantFile().LoadHeader(path, set) : filecode::CannotRead;
    // After a failure method keeps the caller's value, so it needs one beforehand or the result
    // must be checked.
    if (code == filecode::Done)
        method = set.Method;
    return code;
}

int getParUniverse(std::string_view path)
{
    tWPARSET0x02_tag set;
    const bool known = _fileExists(path, false) && ParticipantFile().LoadHeader(path, set) == filecode::Done;
    // A missing file and one that does not load both give -1, with no way to tell them apart.
    return known ? set.Universe : -1;
}

int loadParRotationDesc(std::string_view path, std::vector<RotationDesc>& rotations)
{
    rotations.clear();
    tWPARSET0x02_tag set;
    Participants participants;
    // An empty roster counts as a failure here, since loadParFile gives Nothing for it; rotations
    // is then left empty.
    if (loadParFile(path, set, participants) != filecode::Done)
        return filecode::CannotRead;
    rotations.resize(participants.size());
    for (size_t i = 0; i < participants.size(); ++i)
        rotations[i].SetParticipant(participants[i]);
    return filecode::Done;
}
