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
    const std::string path = Doc.GetDisplayPath();
    criteria.clear();
    return _fileExists(path, false) && Doc.CheckError(getDspCritArray(path, criteria), path);
}

bool LdcDisplay::LoadDspAvgs(int criterionId, std::vector<tWGRAPHVALUES_tag>& values, SpreadMeasure measure)
{
    return loadDspAvgs(Doc.GetDisplayPath(), criterionId, values, measure) == filecode::Done;
}

bool LdcDisplay::LoadDspCritAvgsForItem(int itemId, std::vector<tWGRAPHVALUES_tag>& values, SpreadMeasure measure)
{
    return loadDspCritAvgsForItem(Doc.GetDisplayPath(), itemId, values, measure) == filecode::Done;
}

bool LdcDisplay::LoadDisplayMatrix(std::span<const tWSTEMPREFIX_tag> items, std::span<const int> criteria,
                                   DisplayMatrix& matrix)
{
    return loadDisplayMatrix(Doc.GetDisplayPath(), matrix, items, criteria) == filecode::Done;
}

bool LdcDisplay::ComputeDisplayData()
{
    std::vector<tWSTEMPREFIX_tag> order;
    ChoiceRecordContainer criteria;
    if (!List.Votes.HasVoteData() || !List.LoadListOrder(order) || !List.LoadChoiceRecords(criteria))
        return false;
    for (int criterionId : ComparedWithoutScores(List.Votes.LoadHeaders(), order))
        if (criteria.Find(criterionId) && !ComputeCritDisplay(criterionId))
            return false;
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
    return audience && RebuildDisplay(Doc.GetDataPath(), Doc.GetDisplayPath(), Doc.GroupId, *audience, choiceOf);
}

bool LdcDisplay::ComputeCritDisplay(int criterionId)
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

    ChoicePrompt criterion;
    VoteMatrix pairs;
    const std::optional<Audience> audience = LoadSlicedAudience(Doc);
    if (!audience || !List.LoadCritRecord(criterionId, criterion, criterion.Prompt) ||
        !List.Votes.LoadCompareMatrix(criterionId, pairs))
        return false;
    VoteMatrix scores = PairScores(pairs, active, criterionId);
    if (scores.Cols() == 0 || !List.Votes.SaveScores(scores, criterionId))
        return false;
    GraphRecordContainer records;
    for (int column = 0; column < scores.Cols(); ++column)
        records.Add(CountColumn(scores, column, *audience, criterion));
    return EraseCritDisplay(criterionId) && SaveRecords(records);
}

// At the end of the file, all in one.
bool LdcDisplay::SaveRecords(const GraphRecordContainer& records)
{
    const std::string path = Doc.GetDisplayPath();
    defaultDisplaySet0x01(FileHeader, Doc.GroupId);
    DisplayDataFile file;
    int code = file.OpenToWrite(path, FileHeader, 1);
    if (code == filecode::Done) {
        std::vector<DisplayDataFile::Edit> edits;
        for (const GraphRecord& record : records)
            edits.push_back(file.RowEdit(file.Count() + int(edits.size()), record.Header, {&record.Statistics, 1}));
        code = file.Finish(file.Store(edits));
    }
    return Doc.CheckError(code, path);
}

bool LdcDisplay::BuildGraphRecords(GraphRecordContainer& records)
{
    std::vector<tWSTEMPREFIX_tag> order;
    ChoiceRecordContainer criteria;
    std::optional<Audience> audience = LoadAudience(Doc);
    if (!audience || !List.Votes.HasVoteData() || !List.LoadListOrder(order) || !List.LoadChoiceRecords(criteria))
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
