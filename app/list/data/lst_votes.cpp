#include "app/list/data/lst_votes.h"

#include "app/common/data/erase_records.h"
#include "app/list/data/pair_scores.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/datafiles/votes/vote_matrix.h"

std::set<std::pair<int, int>> LdcVote::RatedItems()
{
    std::set<std::pair<int, int>> rated;
    for (const Header& header : LoadHeaders())
        if (header.Kind != pollkind::PairedComparison || header.Variant == votevariant::Scores)
            rated.emplace(int(header.ItemId), int(header.CriterionId));
    return rated;
}

std::set<int> LdcVote::PolledCriteria()
{
    std::set<int> criteria;
    for (auto [item, criterion] : RatedItems())
        criteria.insert(criterion);
    return criteria;
}

int LdcVote::GetItemCritVoteCount(int itemId, int criterionId)
{
    return std::max(0, getRsltQstCount(Doc.GetDataPath(), itemId, criterionId, votevariant::Raw));
}

int LdcVote::GetCritVoteCount(int criterionId)
{
    return std::max(0, getRsltCritCount(Doc.GetDataPath(), criterionId, votevariant::Raw));
}

bool LdcVote::LoadVoteRecord(int itemId, int criterionId, int kind, std::vector<int16_t>& votes)
{
    Header header = ListVoteHeader(itemId, criterionId, kind);
    return LoadVotes(header, votes);
}

bool LdcVote::EraseCritVotes(int criterionId)
{
    return EraseRecords(Doc, Doc.GetDataPath(),
                        [=](const std::string& path) { return eraseCritData(path, criterionId); });
}

bool LdcVote::LoadItemVoteMatrix(std::span<const tWSTEMPREFIX_tag> items, int criterionId, int kind, VoteMatrix& matrix,
                                 bool report)
{
    const std::string path = Doc.GetDataPath();
    matrix = {};
    const int columns = loadVoteMatrix(path, items, criterionId, matrix, Doc.GetRosterCount());
    if (columns <= 0)
        return Doc.CheckError(columns, path, report);
    for (size_t column = 0; column < items.size(); ++column)
        if (Header& header = matrix.GetColHeaders()[column]; header.Version == 0 && header.Kind == 0)
            header = ListVoteHeader(items[column].Id, criterionId, kind);
    return true;
}

bool LdcVote::LoadCompareMatrix(int criterionId, VoteMatrix& pairs)
{
    const std::string path = Doc.GetDataPath();
    pairs = {};
    const int columns = loadVoteCompareMatrix(path, criterionId, pairs, Doc.GetRosterCount());
    return columns > 0 || Doc.CheckError(columns, path);
}

bool LdcVote::SaveScores(VoteMatrix& scores, int criterionId)
{
    if (!SaveMatrix(scores))
        return false;
    auto isOutdated = [&](const Header& header) {
        return header.CriterionId == criterionId && header.Variant == votevariant::Scores &&
               std::ranges::none_of(scores.GetColHeaders(), [&](const Header& now) { return isEqual(now, header); });
    };
    const std::string path = Doc.GetDataPath();
    return std::ranges::none_of(LoadHeaders(), isOutdated) ||
           Doc.CheckError(VoteDataFile().Erase(path, isOutdated), path);
}
