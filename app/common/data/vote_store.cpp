#include "app/common/data/vote_store.h"

#include "app/common/data/erase_records.h"
#include "app/common/data/merge_votes.h"
#include "core/util/files/files.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/datafiles/votes/vote_matrix.h"
#include "info/workspace/documents/polling_doc.h"

std::vector<VoteStore::Header> VoteStore::LoadHeaders()
{
    std::vector<Header> headers;
    VoteDataFile file;
    if (file.OpenExisting(Doc.GetDataPath()) == filecode::Done)
        file.ForEach([&](int, const Header& header, const auto&) { headers.push_back(header); });
    return headers;
}

bool VoteStore::GetRunCount(int itemId, int& count)
{
    const int found = getRsltQstCount(Doc.GetDataPath(), itemId, -1, votevariant::Raw);
    count = std::max(found, 0);
    return found >= 0;
}

bool VoteStore::LoadVotes(Header& header, std::vector<int16_t>& votes, int which)
{
    const std::string path = Doc.GetDataPath();
    return Doc.CheckError(loadRsltData(path, Doc.GetRosterCount(), FileHeader, header, votes, which), path);
}

bool VoteStore::SaveVotes(const Header& header, std::span<const int16_t> votes, SaveAs as)
{
    const std::string path = Doc.GetDataPath();
    return Doc.CheckVotesSaved(saveRsltData(path, NewFileHeader(), header, votes, as), path);
}

bool VoteStore::EraseVotes(int itemId)
{
    return EraseRecords(Doc, Doc.GetDataPath(), [=](const std::string& path) { return eraseQstData(path, itemId); });
}

bool VoteStore::LoadMatrix(VoteMatrix& matrix, bool report, int run)
{
    const std::string path = Doc.GetDataPath();
    matrix = {};
    const int columns = loadVoteMatrix(path, matrix, Doc.GetRosterCount(), run);
    return columns > 0 || Doc.CheckError(columns, path, report);
}

bool VoteStore::SaveMatrix(VoteMatrix& matrix)
{
    const std::string path = Doc.GetDataPath();
    return Doc.CheckVotesSaved(saveVoteMatrix(path, NewFileHeader(), matrix, matrix.Rows()), path);
}

bool VoteStore::MergeColumns(const VoteMatrix& from, int subMeeting, std::span<const tCONSPARMAP_tag> map,
                             const std::function<bool(const Header&)>& wanted)
{
    // Votes that are there and can't be read must not be written over with empty ones.
    VoteMatrix own;
    if (getRsltCount(Doc.GetDataPath()) > 0 && !LoadMatrix(own, false))
        return false;
    return MergeVoteColumns(own, Doc.GetRosterCount(), from, subMeeting, map, wanted) > 0 && Doc.SaveVoteMatrix(own);
}

const tWQMDDATAFILEHEADER0x01_tag& VoteStore::NewFileHeader()
{
    defaultVoteSet0x01(FileHeader, Doc.GetRosterSize());
    FileHeader.Roster = Doc.GetAlignedParName();
    FileHeader.Grouping = Doc.GetCurGrpName();
    return FileHeader;
}
