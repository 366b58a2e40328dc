#include "convert4/old/poll_loaders.h"

#include "info/datafiles/base/file_codes.h"
#include "records/votes.h"

#include <cmath>
#include <optional>

namespace {

using namespace filecode;

template <typename Key>
bool IsSamePoll(const Key& stored, const std::type_identity_t<Key>& key)
{
    if constexpr (requires { key.CriterionId; })
        if (stored.CriterionId != key.CriterionId)
            return false;
    return stored.ItemId == key.ItemId && stored.Run == key.Run;
}

// Its place, or -1.
template <typename File, typename Key>
int FindPoll(const File& file, const Key& key, int mode, int& count)
{
    count = static_cast<int>(std::ranges::count_if(
        file.Records, [&](const Key& stored) { return mode <= 0 || stored.ItemId == key.ItemId; }));
    return file.Select(mode, File::Among::Last, [&](const Key& stored) { return IsSamePoll(stored, key); });
}

template <typename File, typename FileHeader>
int LoadRow(std::string_view path, int wanted, FileHeader& fileHeader, typename File::Record& header,
            std::vector<int16_t>& values, int& count, int mode)
{
    count = 0;
    File file;
    if (wanted <= 0 || !file.Load(path))
        return wanted <= 0 ? Nothing : CannotRead;
    values.assign(wanted, NoVote);
    const int index = FindPoll(file, header, mode, count);
    if (index < 0)
        return Nothing;
    fileHeader = file.Head;
    header = file.Records[index];
    std::copy_n(file.Row(index).begin(), std::min(values.size(), file.Width()), values.begin());
    return Done;
}

// Calls `take(position, record)` for the statistics of one criterion, or of all. Answers whether there were any.
template <typename Take>
int ForEachDisplay(std::string_view path, std::optional<int> criterionId, Take take)
{
    ZT4DisplayDataFile file;
    int code = file.Load(path) ? Nothing : CannotRead;
    for (size_t i = 0; i < file.Records.size(); ++i) {
        if (criterionId && *criterionId != file.Records[i].CriterionId)
            continue;
        take(static_cast<int>(i), file.Records[i]);
        code = Done;
    }
    return code;
}

float SpreadOf(const tDGRAPHSTATS_tag& statistics, int group, DosSpread spread)
{
    if (spread == DosSpread::Diversity || spread == DosSpread::Consensus)
        return spread == DosSpread::Diversity ? statistics.Diversity[group] : 100 - statistics.Diversity[group];
    const int responses = statistics.Responses[group];
    const float variance = responses == 0 ? 0 : statistics.Deviation[group] / static_cast<float>(responses);
    return spread == DosSpread::Variance ? variance : std::sqrt(std::abs(std::trunc(variance)));
}

int LoadValues(std::string_view path, std::optional<int> criterionId, std::vector<tDGRAPHVALUES_tag>& values,
               DosSpread spread)
{
    values.clear();
    return ForEachDisplay(path, criterionId, [&](int position, const DosDisplayRecord& record) {
        tDGRAPHVALUES_tag value = {position, record.ItemId, record.Statistics.Kind};
        value.Index = static_cast<int>(values.size());
        for (int group = 0; group < tDGRAPHSTATS_tag::Groups; ++group) {
            value.Averages[group] = record.Statistics.Average[group];
            value.Spreads[group] = SpreadOf(record.Statistics, group, spread);
        }
        values.push_back(value);
    });
}

} // namespace

int loadZT4RsltData(std::string_view path, int wanted, tDQMDDATAFILEHEADER_tag& fileHeader,
                    tDQMDDATARECORDHEADER_tag& header, std::vector<int16_t>& values, int& count, int mode)
{
    return LoadRow<ZT4VoteDataFile>(path, wanted, fileHeader, header, values, count, mode);
}

int loadZT4GmdData(std::string_view path, int wanted, tDGMDDATAFILEHEADER_tag& fileHeader,
                   tDGMDDATARECORDHEADER_tag& header, std::vector<int16_t>& values, int& count, int mode)
{
    return LoadRow<ZT4GroupDataFile>(path, wanted, fileHeader, header, values, count, mode);
}

int findZT4GmdData(std::string_view path, const tDGMDDATARECORDHEADER_tag& header)
{
    constexpr int byKeys = 1;
    ZT4GroupDataFile file;
    int count = 0;
    return file.Load(path) ? FindPoll(file, header, byKeys, count) : -1;
}

int loadZT4DisplayData(std::string_view path, tDQMDDISPLAYFILEHEADER_tag& fileHeader,
                       tDQMDDISPLAYRECORDHEADER_tag& header, tDGRAPHSTATS_tag& statistics, int& count, int mode)
{
    count = 0;
    ZT4DisplayDataFile file;
    if (!file.Load(path))
        return CannotRead;
    const int index = FindPoll(file, header, mode, count);
    if (index < 0)
        return Nothing;
    fileHeader = file.Head;
    header = file.Records[index];
    statistics = file.Records[index].Statistics;
    return Done;
}

int loadZT4DisplayHeader(std::string_view path, tDQMDDISPLAYFILEHEADER_tag& fileHeader)
{
    ZT4DisplayDataFile file;
    if (!file.Load(path))
        return CannotRead;
    fileHeader = file.Head;
    return Done;
}

int getZT4DspCount(std::string_view path, int criterionId)
{
    std::vector<int> positions;
    const int code = getZT4DspSeries(path, criterionId, positions);
    return code == Done ? static_cast<int>(positions.size()) : code;
}

int getZT4DspCrit(std::string_view path, std::vector<int>& criteria)
{
    criteria.clear();
    return ForEachDisplay(path, {}, [&](int, const DosDisplayRecord& record) {
        if (const int id = record.CriterionId; std::ranges::find(criteria, id) == criteria.end())
            criteria.push_back(id);
    });
}

int getZT4DspSeries(std::string_view path, int criterionId, std::vector<int>& positions)
{
    std::vector<int> itemIds;
    return getZT4DspStemSeries(path, criterionId, positions, itemIds);
}

int getZT4DspStemSeries(std::string_view path, int criterionId, std::vector<int>& positions, std::vector<int>& itemIds)
{
    positions.clear();
    itemIds.clear();
    return ForEachDisplay(path, criterionId, [&](int position, const DosDisplayRecord& record) {
        positions.push_back(position);
        itemIds.push_back(record.ItemId);
    });
}

int getZT4SumAvgs(std::string_view path, tDGRAPHSTATS_tag& statistics)
{
    statistics = {.Lowest = 1, .Highest = 10};
    std::vector<tDGRAPHVALUES_tag> values;
    if (loadZT4DisplayAvgs(path, values, DosSpread::Diversity) == CannotRead)
        return CannotRead;
    std::erase_if(values, [](const tDGRAPHVALUES_tag& value) { return value.Kind != pollkind::CorrectAnswer; });
    if (values.empty())
        return Nothing;
    statistics.Kind = pollkind::Cumulative;
    for (int group = 0; group < tDGRAPHSTATS_tag::Groups; ++group) {
        float sum = 0;
        for (const tDGRAPHVALUES_tag& value : values)
            sum += value.Averages[group];
        statistics.Average[group] = sum / static_cast<float>(values.size());
    }
    return Done;
}

int loadZT4DisplayAvgs(std::string_view path, std::vector<tDGRAPHVALUES_tag>& values, DosSpread spread)
{
    return LoadValues(path, {}, values, spread);
}

int loadZT4DspAvgs(std::string_view path, int criterionId, std::vector<tDGRAPHVALUES_tag>& values, DosSpread spread)
{
    return LoadValues(path, criterionId, values, spread);
}

int loadZT4ParAvgs(std::string_view path, int participant, int criterionId, std::span<tDGRAPHVALUES_tag> values)
{
    for (tDGRAPHVALUES_tag& value : values)
        value.Averages[0] = NoVote;
    if (criterionId <= 0 || values.empty())
        return Nothing;
    ZT4VoteDataFile file;
    int code = file.Load(path) ? Nothing : CannotRead;
    for (size_t i = 0; i < file.Records.size() && size_t(participant) < file.Width(); ++i) {
        const auto value = std::ranges::find(values, int(file.Records[i].ItemId), &tDGRAPHVALUES_tag::ItemId);
        if (file.Records[i].CriterionId != criterionId || value == values.end())
            continue;
        value->Averages[0] = file.Row(i)[participant];
        code = Done;
    }
    return code;
}
