// Files of 10,000 records: loading them beside a plain read of the same bytes, and saving one record beside the same in
// a file of ten.

#include "bench/best_time.h"
#include "bench/limits.h"
#include "info/datafiles/tools/agenda.h"
#include "info/datafiles/tools/questions.h"

#include <random>

namespace {

// Builds its files in the temporary folder first, then times reads and saves on them. Make writes
// shuffled records through the file classes. TimeLoad sets a loader against ReadPlainly on the
// same paths, so the limit is a ratio and not a time that depends on the machine. TimeSave runs
// the same save on a file of Many and on one of Few records, and judges only the difference. The
// files must exist before the first measurement, and the saves come last because they write to
// files that the loads read.
constexpr int Many = 10000, Few = 10;

std::string InFolder(std::string_view name)
{
    return host::JoinPath(host::TempFolder(), name);
}

// Ids run from 1 and Orders from 0, both given before the shuffle, so a record keeps its pair
// wherever it lands in the file. Both are cast to int16_t, so count must not exceed 32,767.
template <typename File, typename Header, typename Record>
void Make(const std::string& path, const Header& header, Record record, int count)
{
    std::vector<Record> records(count, record);
    for (int i = 0; i < count; ++i) {
        records[i].Id = static_cast<int16_t>(i + 1);
        records[i].Order = static_cast<int16_t>(i);
        records[i].Name = "A record's name";
        // Only record types with a StemId take this branch. Question 7 then refers to stem 7 and
        // choice 7, which the other files hold because they are made with the same count.
        if constexpr (requires { record.StemId; })
            records[i].StemId = records[i].ChoiceId = records[i].Id;
    }
    // The fixed seed gives the same disorder on each run, so figures from two runs can be
    // compared.
    std::shuffle(records.begin(), records.end(), std::mt19937(1));
    File().Create(path, header, records);
}

double ReadPlainly(std::initializer_list<std::string> paths)
{
    return BestMilliseconds([&] {
        for (const std::string& path : paths) {
            std::string content;
            host::ReadWholeFile(path, content);
        }
    });
}

template <typename Load>
void TimeLoad(const char* what, std::initializer_list<std::string> paths, Load load)
{
    const double plain = ReadPlainly(paths), time = BestMilliseconds(load);
    ReportRatio(std::string("load ") + what + ", beside a plain read", time, plain, 3);
}

// Subtracting the small file's time leaves the part of a save that grows with the file. With 3 ms
// for many, 1 ms for few and 2.5 ms for the plain read, the ratio is (3 - 1) / 2.5 = 0.8, within
// the limit of 1.
template <typename Save>
void TimeSave(const char* what, const std::string& many, const std::string& few, Save save)
{
    const double plain = ReadPlainly({many}), time = BestMilliseconds([&] { save(many); }),
                 small = BestMilliseconds([&] { save(few); });
    ReportRatio(std::string("save ") + what + ": more than in a small file, beside a plain read", time - small, plain,
                1);
}

} // namespace

int main()
{
    const std::string stems = InFolder("M.WQS"), choices = InFolder("M.WQC"), index = InFolder("M.WQM"),
                      agenda = InFolder("M.WAM"), fewStems = InFolder("F.WQS"), fewTopics = InFolder("F.WAM");
    tWSTEM0x01_tag stem;
    tWSTEMSET0x01_tag stemSet;
    defaultStem0x01(stem, 1);
    defaultStemSet0x01(stemSet);
    Make<StemFile>(stems, stemSet, stem, Many);
    Make<StemFile>(fewStems, stemSet, stem, Few);
    ChoicePrompt choice;
    tWCHOICESET0x02_tag choiceSet;
    defaultChoice0x04(choice, choice.Prompt, 1);
    defaultChoiceSet0x02(choiceSet);
    Make<ChoiceFile>(choices, choiceSet, choice, Many);
    tWQMDREC0x01_tag record;
    tWQMDSET0x01_tag set;
    defaultQmdRec0x01(record, 1);
    defaultQmdSet0x01(set);
    Make<QmdFile>(index, set, record, Many);
    tWAGNTOPIC0x01_tag topic;
    tWAGNSET0x01_tag agendaSet;
    defaultAgnTopic0x01(topic, 1);
    defaultAgendaSet0x01(agendaSet);
    Make<AgendaFile>(agenda, agendaSet, topic, Many);
    Make<AgendaFile>(fewTopics, agendaSet, topic, Few);

    TimeLoad("list items", {stems}, [&] {
        std::vector<tWSTEM0x01_tag> loaded;
        loadStemFile(stems, loaded);
    });
    TimeLoad("choices", {choices}, [&] {
        ChoiceRecordContainer loaded;
        getAllChoices(choices, loaded);
    });
    Report("load question names", BestMilliseconds([&] {
               std::vector<tWPICKEMNAME_tag> loaded;
               loadQmdNames(index, loaded);
           }),
           FrameMs);
    // Reads three files, so its plain read covers the same three.
    TimeLoad("whole questions", {stems, choices, index}, [&] {
        QstRecordContainer loaded;
        getAllQuestions(index, ".WQS", ".WQC", loaded);
    });
    TimeLoad("agenda", {agenda}, [&] {
        std::vector<tWAGNTOPIC0x01_tag> loaded;
        loadAgnFile(agenda, loaded);
    });
    TimeSave("a list item", stems, fewStems, [&](const std::string& path) {
        // Id 5 is in both files, since the small one holds Ids 1 to 10.
        stem.Id = 5;
        saveStemRecord(path, "", stem, Change::Save, KeepPlace::Yes);
    });
    TimeSave("a topic", agenda, fewTopics, [&](const std::string& path) {
        topic.Id = 5;
        saveAgnTopic(path, topic, Change::Save, KeepPlace::Yes);
    });
}
