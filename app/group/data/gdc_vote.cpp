#include "app/group/data/gdc_vote.h"

#include "app/group/data/group_kinds.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/datafiles/votes/vote_matrix.h"
#include "info/workspace/documents/polling_doc.h"

using RecordHeader = tWQMDDATARECORDHEADER0x01_tag;

std::optional<Memberships> GdcVote::Load(bool report, size_t people)
{
    std::optional<Memberships> all = LoadStored(report, people);
    if (all)
        EvaluateLogicalGroups(*all, Faults::Silent);
    return all;
}

std::optional<Memberships> GdcVote::LoadStored(bool report, size_t people)
{
    if (!Doc.CheckSetManager())
        return {};
    const std::string path = Doc.GetDataPath();
    int width = std::max(int(people), Doc.GetRosterSize());
    if (!_fileExists(path, false))
        return Memberships({}, width);
    std::string roster;
    VoteMatrix records;
    width = std::max(getVoteRoster(path, roster), width);
    if (const int code = loadVoteMatrix(path, records, width); code < filecode::Nothing) {
        Doc.CheckError(code, path, report);
        return {};
    }
    return Memberships(std::move(records), width);
}

bool GdcVote::Store(Memberships& all)
{
    VoteMatrix& records = all.Records();
    bool changed = false;
    for (int column = 0; column < records.Cols(); ++column)
        changed = changed || records.IsChanged(column);
    if (!changed && all.Participants() > 0)
        return true;
    defaultVoteSet0x01(FileHeader, std::max(Doc.GetRosterSize(), all.Participants()));
    FileHeader.Roster = Doc.GetAlignedParName();
    const std::string path = Doc.GetDataPath();
    return Doc.CheckVotesSaved(saveVoteMatrix(path, FileHeader, records, all.Participants()), path);
}

bool GdcVote::LoadMembership(int groupId, int kind, MembershipWords& words)
{
    const std::optional<Memberships> all = Load(false);
    std::optional<MembershipWords> stored = all ? all->Words(groupId, kind) : std::nullopt;
    if (!stored)
        return false;
    words = std::move(*stored);
    words.resize(Doc.GetRosterCount());
    return true;
}

bool GdcVote::SaveVotes(const RecordHeader& header, std::span<const int16_t> votes)
{
    if (Doc.GetRosterSize() <= 0) // not even the roster can be read
        return false;
    std::optional<Memberships> all = Load(true, votes.size());
    if (!all)
        return false;
    all->PutVotes(header, votes);
    return Store(*all);
}

bool GdcVote::StoreMembership(const tWQUESTION0x01_tag& group, std::span<const int16_t> words)
{
    std::optional<Memberships> all = IsGroupKind(group.Kind) ? Load() : std::nullopt;
    if (!all)
        return false;
    all->PutWords(group.Id, group.Kind, SubgroupCount(group), words);
    return Store(*all);
}

bool GdcVote::Loaded(int columns, bool report)
{
    return columns > 0 || Doc.CheckError(columns, Doc.GetDataPath(), report);
}

bool GdcVote::LoadGroupVoteMatrix(VoteMatrix& matrix, bool report)
{
    return Doc.CheckSetManager() && Loaded(loadGrpVoteMatrix(Doc.GetDataPath(), matrix, Doc.GetRosterCount()), report);
}

bool GdcVote::LoadOverlapMatrix(int groupId, VoteMatrix& matrix, bool report)
{
    return Doc.CheckSetManager() &&
           Loaded(loadVoteOverlapMatrix(Doc.GetDataPath(), groupId, matrix, Doc.GetRosterCount()), report);
}

bool GdcVote::SaveVoteMatrix(VoteMatrix& matrix)
{
    std::optional<Memberships> all = Load();
    if (!all)
        return false;
    for (bool single : {false, true}) { // the single records have the last word
        for (int column = 0; column < matrix.Cols(); ++column) {
            const RecordHeader& header = matrix.GetColHeaders()[column];
            if (!matrix.IsChanged(column) || IsSingleRecord(header) != single)
                continue;
            all->PutVotes(header, matrix.Column(column));
        }
    }
    return Store(*all);
}
