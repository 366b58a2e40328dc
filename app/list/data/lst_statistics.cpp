#include "app/list/data/lst_statistics.h"

#include "app/common/data/erase_records.h"
#include "app/list/data/lst_document.h"
#include "app/list/data/pair_scores.h"
#include "app/polling/audience.h"
#include "core/app/base_app.h"
#include "core/dialogs/boxes/wait.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/pollscreens/graphs/graph_def.h"

#include <map>
#include <set>

namespace text {
constexpr uint32_t CountingPairs = 19017;
}

namespace {

// The criteria of which all pairs were stored, but then not the scores.
std::vector<int> ComparedWithoutScores(std::span<const tWQMDDATARECORDHEADER0x01_tag> headers,
                                       std::span<const tWSTEMPREFIX_tag> items)
{
    std::set<int> active, scored;
    for (const tWSTEMPREFIX_tag& item : items)
        if (item.Active)
            active.insert(int(item.Id));
    std::map<int, size_t> pairs; // by criterion
    for (const tWQMDDATARECORDHEADER0x01_tag& header : headers) {
        if (header.Variant == votevariant::Scores)
            scored.insert(int(header.CriterionId));
        else if (header.Kind == pollkind::PairedComparison && active.contains(int(header.ItemId)) &&
                 active.contains(int(header.SecondId)))
            ++pairs[int(header.CriterionId)];
    }
    std::vector<int> criteria;
    for (const auto& [criterion, count] : pairs)
        if (count >= active.size() * (active.size() - 1) / 2 && !scored.contains(criterion))
            criteria.push_back(criterion);
    return criteria;
}

} // namespace

LdcDisplay::LdcDisplay(ListSetDocument& document) : DisplayStore(document), List(document) {}

bool LdcDisplay::EraseCritDisplay(int criterionId)
{
    return EraseRecords(Doc, Doc.GetDisplayPath(),
                        [=](const std::string& path) { return eraseDspData(path, criterionId); });
}

bool LdcDisplay::GetDspCritArray(std::vector<int>& criteria)
{
    GraphRecordContainer records;
    Doc.GetAllDisplays(records);
    criteria = CriteriaOf(records);
    return !criteria.empty();
}

bool LdcDisplay::LoadDisplayMatrix(std::span<const tWSTEMPREFIX_tag> items, std::span<const int> criteria,
                                   DisplayMatrix& matrix)
{
    GraphRecordContainer records;
    return Doc.GetAllDisplays(records) && ArrangeDisplays(records, items, criteria, matrix);
}

bool LdcDisplay::LoadDspAvgs(int criterionId, std::vector<tWGRAPHVALUES_tag>& values, SpreadMeasure measure)
{
    GraphRecordContainer records;
    Doc.GetAllDisplays(records);
    values = ValuesOf(records, measure, [=](const auto& header) { return header.CriterionId == criterionId; });
    return !values.empty();
}

bool LdcDisplay::LoadDspCritAvgsForItem(int itemId, std::vector<tWGRAPHVALUES_tag>& values, SpreadMeasure measure)
{
    GraphRecordContainer records;
    Doc.GetAllDisplays(records);
    values = ValuesOf(records, measure, [=](const auto& header) { return header.ItemId == itemId; });
    return !values.empty();
}

std::vector<int> CriteriaOf(const GraphRecordContainer& records)
{
    std::vector<int> criteria;
    for (const GraphRecord& record : records)
        if (record.Statistics.Responses[0] > 0 && !std::ranges::count(criteria, int(record.Header.CriterionId)))
            criteria.push_back(record.Header.CriterionId);
    return criteria;
}

bool ArrangeDisplays(const GraphRecordContainer& records, std::span<const tWSTEMPREFIX_tag> items,
                     std::span<const int> criteria, DisplayMatrix& matrix)
{
    std::map<int, int> rows;
    for (const tWSTEMPREFIX_tag& item : items)
        rows.emplace(int(item.Id), int(rows.size()));
    if (matrix.CreateMatrix(int(items.size()), int(criteria.size())) <= 0)
        return false;
    for (const GraphRecord& record : records) {
        const auto row = rows.find(record.Header.ItemId);
        const auto column = std::ranges::find(criteria, int(record.Header.CriterionId));
        if (row != rows.end() && column != criteria.end())
            matrix.At(row->second, int(column - criteria.begin())) = record.Statistics;
    }
    return true;
}

bool LdcDisplay::Count(GraphRecordContainer& records)
{
    std::vector<tWSTEMPREFIX_tag> order;
    ChoiceRecordContainer criteria;
    if (!List.Votes.HasVoteData() || !List.LoadListOrder(order) || !List.LoadChoiceRecords(criteria))
        return false;
    for (int criterionId : ComparedWithoutScores(List.Votes.LoadHeaders(), order))
        if (criteria.Find(criterionId))
            SaveScores(criterionId);
    std::set<int> items;
    for (const tWSTEMPREFIX_tag& item : order)
        items.insert(int(item.Id));
    auto choiceOf = [&](const tWQMDDATARECORDHEADER0x01_tag& header) -> std::optional<tWCHOICE0x04_tag> {
        const ChoicePrompt* criterion = criteria.Find(header.CriterionId);
        if (!criterion || !items.contains(int(header.ItemId)))
            return std::nullopt;
        return *criterion;
    };
    const std::optional<Audience> audience = LoadSlicedAudience(Doc);
    return audience && CountVotes(Doc.GetDataPath(), *audience, choiceOf, records);
}

bool LdcDisplay::ComputeCritDisplay(int criterionId)
{
    return SaveScores(criterionId) && Doc.ComputeDisplayData();
}

bool LdcDisplay::SaveScores(int criterionId)
{
    constexpr size_t ManyItems = 14;
    std::vector<tWSTEMPREFIX_tag> order;
    if (!List.Votes.HasVoteData() || !List.LoadListOrder(order))
        return false;
    std::vector<int> active;
    for (const tWSTEMPREFIX_tag& item : order)
        if (item.Active)
            active.push_back(item.Id);
    std::optional<ZTWaitMessage> wait;
    if (active.size() >= ManyItems)
        wait.emplace(BaseApp->MainWindow(), GetString(text::CountingPairs));

    VoteMatrix pairs;
    if (!List.Votes.LoadCompareMatrix(criterionId, pairs))
        return false;
    VoteMatrix scores = PairScores(pairs, active, criterionId);
    return scores.Cols() > 0 && List.Votes.SaveScores(scores, criterionId);
}

bool LdcDisplay::BuildGraphRecords(GraphRecordContainer& records)
{
    std::vector<tWSTEMPREFIX_tag> order;
    ChoiceRecordContainer criteria;
    std::optional<Audience> audience = LoadAudience(Doc);
    if (!audience)
        return LoadStoredStatistics(Doc, List.GetSpreadMeasure(), records);
    if (!List.Votes.HasVoteData() || !List.LoadListOrder(order) || !List.LoadChoiceRecords(criteria))
        return false;
    criteria.Sort();
    const std::set<std::pair<int, int>> rated = List.Votes.RatedItems();
    std::vector<VoteMatrix> votes(size_t(criteria.Size()));
    for (int i = 0; i < criteria.Size(); ++i)
        List.Votes.LoadItemVoteMatrix(order, criteria[i].Id, criteria[i].Kind, votes[size_t(i)], false);

    ForEachGrouping(Doc, *audience, [&](int groupId) {
        for (int i = 0; i < criteria.Size(); ++i) {
            for (int column = 0; column < votes[size_t(i)].Cols(); ++column) {
                if (!rated.contains({int(order[size_t(column)].Id), int(criteria[i].Id)}))
                    continue;
                GraphRecord record = CountColumn(votes[size_t(i)], column, *audience, criteria[i]);
                record.Group = groupId;
                record.Measure = List.GetSpreadMeasure();
                record.SelectionMask = order[size_t(column)].Subsets;
                records.Add(record);
            }
        }
    });
    return true;
}

bool LdcDisplay::LoadParticipantValues(std::span<tWGRAPHVALUES_tag> values, int participant, int criterionId)
{
    for (tWGRAPHVALUES_tag& value : values)
        value.Averages[0] = NoVote;
    ChoicePrompt criterion;
    if (!List.LoadCritRecord(criterionId, criterion, criterion.Prompt))
        return false;
    const bool pairs = criterion.Kind == pollkind::PairedComparison;
    if (loadParAvgs(Doc.GetDataPath(), participant, criterionId, values,
                    pairs ? votevariant::Scores : votevariant::Raw) <= 0)
        return false;
    for (tWGRAPHVALUES_tag& value : values)
        value.Averages[0] = BarOfResponse(int16_t(value.Averages[0]), criterion);
    return true;
}
