#include "convert4/old/loaders.h"

#include "core/util/files/files.h"
#include "info/datafiles/base/file_codes.h"

namespace {

using namespace filecode;

constexpr int ById = 1;

template <typename File, typename Header>
int LoadAll(std::string_view path, Header& header, std::vector<typename File::Record>& records)
{
    File file;
    const bool read = file.Load(path);
    header = file.Head;
    records = std::move(file.Records);
    return !read ? CannotRead : records.empty() ? Nothing : Done;
}

template <typename File>
int LoadOne(File& file, std::string_view path, typename File::Record& record, int mode,
            typename File::Among among = File::Among::First)
{
    if (!file.Load(path))
        return CannotRead;
    const int index = file.Select(mode, among, [&](const auto& stored) { return stored.Id == record.Id; });
    if (index >= 0)
        record = file.Records[index];
    return index >= 0 ? Done : Nothing;
}

template <typename File>
int LoadHeader(std::string_view path, tDSTEMSET_tag& set)
{
    std::vector<typename File::Record> records;
    return LoadAll<File>(path, set, records) == CannotRead ? CannotRead : Done;
}

// Of a file that holds one record and nothing else.
template <typename File>
int LoadOnly(std::string_view path, typename File::Record& record)
{
    File file;
    const bool read = file.Load(path) && !file.Records.empty();
    record = read ? file.Records[0] : typename File::Record();
    return read ? Done : file.DiskFailed ? Nothing : CannotRead;
}

template <typename Record>
tDPICKEMNAME_tag EntryOf(const Record& record)
{
    tDPICKEMNAME_tag entry = {record.Order, record.Id, record.Active, std::string(record.Name.AsCString())};
    if (entry.Name.empty())
        entry.Name = "Untitled " + std::to_string(entry.Id);
    if constexpr (requires { record.Category; })
        entry.Category = record.Category;
    if constexpr (requires { record.Kind; })
        entry.Kind = record.Kind;
    if constexpr (requires { record.StemId; }) {
        entry.StemId = record.StemId;
        entry.ChoiceId = record.ChoiceId;
    }
    return entry;
}

template <typename File>
int LoadEntries(std::string_view path, DosEntries& entries)
{
    File file;
    const bool read = file.Load(path);
    entries.clear();
    for (const auto& record : file.Records)
        entries.push_back(EntryOf(record));
    return !read ? CannotRead : entries.empty() ? Nothing : Done;
}

template <typename File>
int LoadEntriesByPlace(std::string_view path, DosEntries& entries)
{
    const int code = LoadEntries<File>(path, entries);
    SortByPlace(entries);
    return code;
}

} // namespace

int loadZT4StemHeader(std::string_view path, tDSTEMSET_tag& set)
{
    return LoadHeader<ZT4StemFile>(path, set);
}

int loadZT4StemRecord(std::string_view path, tDSTEM_tag& stem, int& count, int mode)
{
    if (stem.Id < -1) {
        stem = {.Id = -1};
        return Done;
    }
    ZT4StemFile file;
    const int code = LoadOne(file, path, stem, mode);
    count = static_cast<int>(file.Records.size());
    return code;
}

int loadZT4StemFile(std::string_view path, std::vector<tDSTEM_tag>& stems)
{
    tDSTEMSET_tag set;
    const int code = LoadAll<ZT4StemFile>(path, set, stems);
    SortByPlace(stems);
    return code == Nothing && set.Count >= 0 ? Done : code;
}

int loadZT4ListOrder(std::string_view path, DosEntries& stems)
{
    return LoadEntriesByPlace<ZT4StemFile>(path, stems);
}

int getZT4ListSeries(std::string_view path, std::vector<int>& ids)
{
    DosEntries stems;
    const int code = loadZT4ListOrder(path, stems);
    ids.clear();
    for (const tDPICKEMNAME_tag& stem : stems)
        if (stem.Active == 1)
            ids.push_back(stem.Id);
    return code == Done && ids.empty() ? Nothing : code;
}

int getZT4Categories(std::string_view path, std::span<const int> ids, std::span<int> categories)
{
    DosEntries stems;
    int code = std::min<int>(LoadEntries<ZT4StemFile>(path, stems), Nothing);
    for (const tDPICKEMNAME_tag& stem : stems)
        if (const size_t slot = std::ranges::find(ids, stem.Id) - ids.begin();
            slot < std::min(ids.size(), categories.size())) {
            categories[slot] = stem.Category;
            code = Done;
        }
    return code;
}

int loadZT4ChoiceHeader(std::string_view path, tDCHOICESET_tag& set)
{
    return LoadHeader<ZT4ChoiceFile>(path, set);
}

int loadZT4ChoiceRecord(std::string_view path, tDCHOICE_tag& choice, tDPROMPT_tag& prompt, int& count, int mode)
{
    ZT4ChoiceFile file;
    DosChoicePrompt both = {{.Id = std::max<int16_t>(+choice.Id, -1)}};
    const int code = choice.Id < -1 ? Done : LoadOne(file, path, both, mode);
    count = static_cast<int>(file.Records.size());
    if (code == Done) {
        choice = both;
        prompt = both.Prompt;
    }
    return code;
}

int loadZT4ChoiceNames(std::string_view path, DosEntries& choices)
{
    return loadZT4CriteriaOrder(path, choices) == CannotRead ? CannotRead : Done;
}

int loadZT4CriteriaOrder(std::string_view path, DosEntries& choices)
{
    return LoadEntriesByPlace<ZT4ChoiceFile>(path, choices);
}

int loadZT4ChoiceRecIds(std::string_view path, DosEntries& choices)
{
    return LoadEntries<ZT4ChoiceFile>(path, choices);
}

int loadZT4QmdRecord(std::string_view path, tDQMDSET_tag& set, tDQMDREC_tag& record, int mode)
{
    ZT4QmdFile file;
    const int code = LoadOne(file, path, record, mode);
    set = file.Head;
    return code;
}

int loadZT4QmdNames(std::string_view path, DosEntries& questions)
{
    return LoadEntries<ZT4QmdFile>(path, questions);
}

int loadZT4QmdOrder(std::string_view path, DosEntries& questions)
{
    return LoadEntriesByPlace<ZT4QmdFile>(path, questions);
}

int getZT4ChoiceCount(std::string_view path, int choiceId)
{
    DosEntries questions;
    if (loadZT4QmdNames(path, questions) == CannotRead)
        return CannotRead;
    return static_cast<int>(std::ranges::count(questions, choiceId, &tDPICKEMNAME_tag::ChoiceId));
}

int loadZT4Question(std::string_view path, std::string_view stemExt, std::string_view choiceExt, int mode,
                    tDQMDSET_tag& set, tDQUESTION_tag& question)
{
    tDQMDREC_tag record = {.Id = question.Id};
    question = {};
    if (loadZT4QmdRecord(path, set, record, mode) != Done)
        return Nothing;
    question = {.Id = record.Id, .Name = record.Name, .Order = record.Order, .Active = record.Active};
    int count = 0;
    if (record.StemId > 0) {
        question.Stem.Id = record.StemId;
        if (loadZT4StemRecord(_changeExt(path, stemExt), question.Stem, count, ById) != Done)
            return Nothing;
    }
    if (record.ChoiceId <= 0)
        return Done;
    question.Choice.Id = record.ChoiceId;
    const int code = loadZT4ChoiceRecord(_changeExt(path, choiceExt), question.Choice, question.Prompt, count, ById);
    return code == Done ? Done : Nothing;
}

int loadZT4GroupRecord(std::string_view path, tDGMDSET_tag& set, tDGROUP_tag& group, int mode)
{
    if (group.Id < -1) {
        group = {.Id = -1};
        return Nothing;
    }
    ZT4GmdFile file;
    const int code = LoadOne(file, path, group, mode);
    set = file.Head;
    return code;
}

int loadZT4GroupNames(std::string_view path, DosEntries& groups)
{
    return LoadEntries<ZT4GmdFile>(path, groups);
}

int loadZT4GmdWgtRecord(std::string_view path, tDWEIGHTDEF_tag& weights, int& count, int mode)
{
    if (mode > 0 && weights.Id < -1)
        weights = {.Id = -1};
    ZT4GmdWgtFile file;
    const int code = LoadOne(file, path, weights, mode, ZT4GmdWgtFile::Among::Last);
    if (code == Done)
        count = static_cast<int>(file.Records.size());
    return code;
}

int loadZT4LmdFile(std::string_view path, tDLMDSET_tag& set)
{
    return LoadOnly<ZT4ListFile>(path, set);
}

int loadZT4ParFile(std::string_view path, tDPARSET_tag& set, std::vector<tDPARNAME_tag>& participants)
{
    return LoadAll<ZT4ParticipantNameFile>(path, set, participants);
}

int loadZT4ParData(std::string_view path, tDPARSETDATAHEADER_tag& header, std::vector<tDPARDATA_tag>& values)
{
    return LoadAll<ZT4ParticipantDataFile>(path, header, values);
}

int loadZT4AgnFile(std::string_view path, tDAGNSET_tag& set, std::vector<tDAGNS_tag>& topics)
{
    return LoadAll<ZT4AgnFile>(path, set, topics);
}

int loadZT4QmdStyle(std::string_view path, DosQuestionStyle& style)
{
    const int code = LoadOnly<ZT4QmdBehFile>(path, style);
    if (code == Done)
        style.Graphs.Value307 = 2; // whatever the file holds
    return code;
}

int loadZT4LmdStyle(std::string_view path, DosListStyle& style)
{
    const int code = LoadOnly<ZT4ListBehFile>(path, style);
    const DosListStyle defaults; // for what the file holds without a meaning
    style.Polling.Value311 = defaults.Polling.Value311;
    style.Graphs.Title.Text = defaults.Graphs.Title.Text;
    style.Graphs.Value445 = defaults.Graphs.Value445;
    return code;
}

int loadZT4GmdStyle(std::string_view path, DosGroupStyle& style)
{
    return LoadOnly<ZT4GmdBehFile>(path, style);
}

int loadZT4ParStyle(std::string_view path, tDPARSTYLES_tag& style)
{
    return LoadOnly<ZT4ParticipantStyleFile>(path, style);
}

int loadZT4AgnStyle(std::string_view path, tDAGNGSTYLE_tag& style)
{
    return LoadOnly<ZT4AgnBehFile>(path, style);
}
