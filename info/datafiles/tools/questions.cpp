/*
 * Keeps the index, the texts and the scales of a question set in step. A whole question is read
 * index first, and the ids found there lead to its text and scale; it is stored with the index
 * last and deleted with the index first. getAllQuestions goes through each of the three files once
 * and joins them in memory, which spares a search per question. Other functions work on the index
 * alone, and the listing ones sort and renumber what they return without changing the file.
 */
#include "info/datafiles/tools/questions.h"

#include "info/datafiles/base/pick_names.h"

#include <algorithm>
#include <utility>

namespace {

void Mend(tWQMDREC0x01_tag& record)
{
    record.Name.Close();
}

tWQMDSET0x01_tag NewSet()
{
    tWQMDSET0x01_tag set;
    defaultQmdSet0x01(set);
    return set;
}

// Calls `take(i, record)` for each question with the record that its index entry names by `id`, or with `missing` where
// the file lacks it.
template <typename File, typename Record, typename Take>
int JoinRecords(const std::string& path, std::span<const tWQMDREC0x01_tag> questions, int16_t tWQMDREC0x01_tag::*id,
                const Record& missing, Take take)
{
    // The questions that name one record form a chain, which begins at its id.
    std::vector<int> first(UINT16_MAX + 1, -1), next(questions.size());
    // Ids serve as unsigned indexes, so -1 lands in slot 65535 and not outside the table. If
    // questions 0 and 2 name record 7, first[7] becomes 0 and then 2, and next[2] becomes 0, so
    // the chain runs 2, 0, -1.
    for (size_t i = 0; i < questions.size(); ++i)
        next[i] = std::exchange(first[uint16_t(questions[i].*id)], int(i));
    // Taking the chain off its slot gives each question just one record: a second record with the
    // same id finds -1 and is passed over.
    const auto hand = [&](int16_t named, const Record& record) {
        for (int i = std::exchange(first[uint16_t(named)], -1); i >= 0; i = next[i])
            take(i, record);
    };
    const int code = File().VisitRecords(path, [&](const Record& record) { hand(record.Id, record); });
    // Chains still in the table were not met in the file. The first question of such a chain
    // serves all of it, and the others then find it gone. This also happens after a failed read,
    // but the code returned still tells of the failure.
    for (const tWQMDREC0x01_tag& question : questions)
        hand(question.*id, missing);
    return code;
}

} // namespace

QmdFile::QmdFile() : RecordFile({.Check = "5.00-METHODS", .HeaderAt = BehindVersionBlock, .Mend = Mend}) {}

void defaultQuestion0x01(tWQUESTION0x01_tag& question, int id)
{
    question = {};
    question.Version = 1;
    question.Id = static_cast<int16_t>(id);
    // An id of -1 stands for a text or scale that is not there yet; loadQuestion treats every id
    // up to 0 that way.
    defaultStem0x01(question.Stem, -1);
    defaultChoice0x04(question.Choice, question.Prompt, -1);
    question.Unused2806 = -1;
    question.Active = 1;
}

void defaultQmdRec0x01(tWQMDREC0x01_tag& record, int id)
{
    record = {};
    record.Version = 1;
    record.Id = static_cast<int16_t>(id);
    record.Unused34 = -1;
    record.Active = 1;
}

void defaultQmdSet0x01(tWQMDSET0x01_tag& set)
{
    set = {};
    set.Version = 1;
    set.RecordVersion = 1;
    set.Untitled = 1;
}

void toPickemName(const tWQMDREC0x01_tag& record, tWPICKEMNAME_tag& name)
{
    name = PickName(record);
}

void toPickemName(const tWQUESTION0x01_tag& question, tWPICKEMNAME_tag& name)
{
    name = PickName(question);
    // A whole question takes its kind from its scale, as question.Kind may differ from it until
    // the question is stored.
    name.Kind = question.Choice.Kind;
}

// Sets only what the index knows. Texts and prompt stay as they are, and the ids put into Stem and
// Choice tell loadQuestion what to fetch next.
void toQuestion(const tWQMDREC0x01_tag& record, tWQUESTION0x01_tag& question)
{
    question.Id = record.Id;
    question.Name = record.Name;
    question.Stem.Id = record.StemId;
    question.Choice.Id = record.ChoiceId;
    question.Active = record.Active;
    question.Order = record.Order;
    question.Kind = record.Kind;
    question.Subsets = record.Subsets;
}

void toQuestion(const tWQUESTION0x01_tag& question, tWQMDREC0x01_tag& record)
{
    record.Id = question.Id;
    record.Name = question.Name;
    record.StemId = question.Stem.Id;
    record.ChoiceId = question.Choice.Id;
    record.Active = question.Active;
    record.Order = question.Order;
    record.Kind = question.Kind;
    record.Subsets = question.Subsets;
}

void toQuestion(const tWPICKEMNAME_tag& name, tWQMDREC0x01_tag& record)
{
    TakePickName(name, record);
}

void toQuestion(const tWPICKEMNAME_tag& name, tWQUESTION0x01_tag& question)
{
    TakePickName(name, question);
    // The kind has to reach the scale, because StoreQuestion copies the question's kind from there
    // and a change made on the question alone would be lost.
    question.Choice.Kind = name.Kind;
}

int defaultQuestionFile(std::string_view path, std::string_view stemExt, std::string_view choiceExt)
{
    const std::string stemPath = _changeExt(path, stemExt), choicePath = _changeExt(path, choiceExt);
    const bool stems = defaultStemFile(stemPath, "") == filecode::Done;
    // Each step needs the one before it, so the index is tried only after texts and scales have
    // both given Done.
    const bool choices = stems && defaultChoiceFile(choicePath, "") == filecode::Done;
    if (choices && defaultQmdFile(path) == filecode::Done)
        return filecode::Done;
    if (!_fileExists(path, false)) { // half a set would be in the way of the next attempt
        if (stems)
            host::DeleteFile(stemPath);
        if (choices)
            host::DeleteFile(choicePath);
    }
    return filecode::CannotWrite;
}

int loadQuestion(std::string_view path, std::string_view stemExt, std::string_view choiceExt, int selector,
                 tWQUESTION0x01_tag& question)
{
    tWQMDREC0x01_tag record;
    // The reset in the next line clears question.Id, so the id to look for is saved first. If the
    // index read then fails, the question is left at its defaults with id -1.
    record.Id = question.Id;
    defaultQuestion0x01(question, -1);
    if (const int code = QmdFile().LoadRecord(path, record, selector); code != filecode::Done)
        return code;
    toQuestion(record, question);

    int count = 0;
    if (record.StemId <= 0)
        defaultStem0x01(question.Stem, -1);
    else if (int code = loadStemRecord(_changeExt(path, stemExt), question.Stem, count, ById); code != filecode::Done)
        return code;
    if (record.ChoiceId <= 0)
        defaultChoice0x04(question.Choice, question.Prompt, -1);
    else if (int code = loadChoiceRecord(_changeExt(path, choiceExt), question.Choice, question.Prompt, count, ById);
             code != filecode::Done)
        return code;
    // The kind of the scale wins over the one that toQuestion copied from the index.
    question.Kind = question.Choice.Kind;
    return filecode::Done;
}

int getAllQuestions(std::string_view path, std::string_view stemExt, std::string_view choiceExt,
                    QstRecordContainer& questions)
{
    std::vector<tWQMDREC0x01_tag> records;
    if (const int code = QmdFile().LoadAll(path, records); code != filecode::Done)
        return code;
    // The order must be settled before the join, since takeStem and takeChoice match records and
    // questions by position.
    SortByOrder(std::span(records));

    tWSTEM0x01_tag noStem;
    ChoicePrompt noChoice;
    defaultStem0x01(noStem, -1);
    defaultChoice0x04(noChoice, noChoice.Prompt, -1);
    RecordArray<tWQUESTION0x01_tag> all(records.size());
    const auto takeStem = [&](int i, const tWSTEM0x01_tag& stem) {
        all[i].Version = 1;
        all[i].Id = records[i].Id;
        all[i].Name = records[i].Name;
        all[i].Stem = stem;
    };
    const auto takeChoice = [&](int i, const ChoicePrompt& choice) {
        all[i].Choice = choice;
        all[i].Order = records[i].Order;
        all[i].Unused2806 = -1;
        all[i].Prompt = choice.Prompt;
        all[i].Active = records[i].Active;
        all[i].Kind = choice.Kind;
        all[i].Subsets = records[i].Subsets;
    };
    int code = JoinRecords<StemFile>(_changeExt(path, stemExt), records, &tWQMDREC0x01_tag::StemId, noStem, takeStem);
    if (code == filecode::Done)
        code = JoinRecords<ChoiceFile>(_changeExt(path, choiceExt), records, &tWQMDREC0x01_tag::ChoiceId, noChoice,
                                       takeChoice);
    if (code != filecode::Done)
        return code;
    // The caller's container is touched only after both joins have succeeded, so a failure adds no
    // half-filled questions.
    questions.Add(std::move(all));
    questions.Sort();
    return filecode::Done;
}

namespace {

int DeleteQuestion(std::string_view path, std::string_view stemExt, std::string_view choiceExt,
                   tWQUESTION0x01_tag& question)
{
    // The index goes first: what then fails leaves a text that no question has, not a question without its text.
    const int uses = getChoiceReuseCount(path, question.Choice.Id);
    // Without a count there is no telling whether the scale is shared, so nothing is deleted from
    // an index that is there.
    if (uses < 0 && _fileExists(path, false))
        return filecode::ToWrite(uses);
    tWQMDSET0x01_tag set;
    tWQMDREC0x01_tag record;
    toQuestion(question, record);
    int code = saveQmdRecord(path, set, record, Change::Delete, KeepPlace::No);
    if (code == filecode::Done)
        code = saveStemRecord(_changeExt(path, stemExt), "", question.Stem, Change::Delete, KeepPlace::No);
    // The count was taken with this question still in the index, so it includes the question
    // itself: 3 means two other users and the scale stays, 1 means that it goes too.
    if (code == filecode::Done && (uses == 0 || uses == 1))
        code = saveChoiceRecord(_changeExt(path, choiceExt), "", question.Choice, question.Prompt, Change::Delete,
                                KeepPlace::No);
    return code;
}

// The index comes last: it names nothing that is not there yet.
int StoreQuestion(std::string_view path, std::string_view stemExt, std::string_view choiceExt,
                  tWQUESTION0x01_tag& question, KeepPlace keepPlace)
{
    int code = saveStemRecord(_changeExt(path, stemExt), "", question.Stem, Change::Save, keepPlace);
    if (code == filecode::Done)
        code = saveChoiceRecord(_changeExt(path, choiceExt), "", question.Choice, question.Prompt, Change::Save,
                                keepPlace);
    if (code != filecode::Done)
        return code;
    // Has to precede toQuestion, which copies the kind into the index record. The text and scale
    // ids are also taken only then, as the two saves left them.
    question.Kind = question.Choice.Kind;

    tWQMDSET0x01_tag set;
    tWQMDREC0x01_tag record;
    defaultQmdRec0x01(record, -1);
    toQuestion(question, record);
    code = saveQmdRecord(path, set, record, Change::Save, keepPlace);
    if (code == filecode::Done)
        question.Id = record.Id;
    return code;
}

} // namespace

int saveQuestion(std::string_view path, std::string_view stemExt, std::string_view choiceExt,
                 tWQUESTION0x01_tag& question, Change change, KeepPlace keepPlace)
{
    // An id of -1 passes, as a question that is not stored yet has it.
    if (question.Id < -1)
        return filecode::Nothing;
    if (change == Change::Delete)
        return DeleteQuestion(path, stemExt, choiceExt, question);

    tWQUESTION0x01_tag before;
    before.Id = question.Id;
    // The old question can be put back only if it loads whole, with both a text and a scale. A new
    // one has nothing to restore.
    const bool overwrites = question.Id > 0 && loadQuestion(path, stemExt, choiceExt, ById, before) == filecode::Done &&
                            before.Stem.Id > 0 && before.Choice.Id > 0;
    const int code = StoreQuestion(path, stemExt, choiceExt, question, keepPlace);
    // The caller gets the code of the first failure, whether or not the old question could be put
    // back.
    if (code != filecode::Done && overwrites) // else the new text would stand over the old scale
        StoreQuestion(path, stemExt, choiceExt, before, keepPlace);
    return code;
}

int defaultQmdFile(std::string_view path)
{
    return QmdFile().CreateMissing(path, NewSet());
}

int loadQmdRecord(std::string_view path, tWQMDSET0x01_tag& set, tWQMDREC0x01_tag& record, int selector)
{
    QmdFile file;
    const int code = file.LoadRecord(path, record, selector);
    // The header is handed out on Nothing too; after a lower code set keeps its old contents.
    if (code >= filecode::Nothing)
        set = file.GetHeader();
    return code;
}

int saveQmdRecord(std::string_view path, tWQMDSET0x01_tag& set, tWQMDREC0x01_tag& record, Change change,
                  KeepPlace keepPlace)
{
    QmdFile file;
    const int code = file.SaveRecord(path, NewSet(), record, change, keepPlace);
    // With Version 0 there is no header to hand on, and set keeps what the caller had.
    if (file.GetHeader().Version != 0)
        set = file.GetHeader();
    return code;
}

int loadQmdHeader(std::string_view path, tWQMDSET0x01_tag& set)
{
    return QmdFile().LoadHeader(path, set);
}

int saveQmdHeader(std::string_view path, const tWQMDSET0x01_tag& set)
{
    return QmdFile().SaveHeader(path, set);
}

int getQmdUntitledFlag(std::string_view path, int& flag)
{
    flag = 0;
    return QmdFile().GetUntitled(path, flag);
}

int setQmdUntitledFlag(std::string_view path, int flag)
{
    return QmdFile().SetUntitled(path, flag);
}

int getQuestionCount(std::string_view path)
{
    QmdFile file;
    const int count = file.CountRecords(path);
    // Only a disk failure lets CannotRead through, so callers can tell an unreadable set from an
    // empty one.
    return count == filecode::CannotRead && !file.DiskFailed() ? 0 : count;
}

int getChoiceReuseCount(std::string_view path, int choiceId)
{
    int uses = 0;
    const int code =
        QmdFile().VisitRecords(path, [&](const tWQMDREC0x01_tag& record) { uses += record.ChoiceId == choiceId; });
    // The count of a pass that broke off is dropped: it could be too low and let DeleteQuestion
    // remove a shared scale.
    return code == filecode::Done ? uses : code;
}

int loadQmdNames(std::string_view path, std::vector<tWPICKEMNAME_tag>& names)
{
    const int code = QmdFile().ListRecords(path, names, PickName<tWQMDREC0x01_tag>);
    // Numbers go by position, so sorting must come first: places 4, 9 and 12 become 0, 1 and 2.
    qsortPickemNames(names);
    syncPickemNames(names);
    return code;
}

int loadQmdNameRotationDesc(std::string_view path, std::vector<RotationDesc>& rotations)
{
    std::vector<tWPICKEMNAME_tag> names;
    const int code = loadQmdNames(path, names);
    rotations = PickRotations(names);
    return code;
}

int loadQuestOrder(std::string_view path, std::vector<tWQMDPREFIX_tag>& questions)
{
    const int code = QmdFile().ListRecords(path, questions, [](const tWQMDREC0x01_tag& record) {
        return tWQMDPREFIX_tag{record.Order, record.Id, record.Active, record.StemId};
    });
    qsortQuestionPrefixNames(questions);
    syncQuestionPrefixNames(questions);
    // Unlike in loadQmdNames, an index without questions gives Nothing here, so callers need not
    // test the list for being empty.
    return code == filecode::Done && questions.empty() ? filecode::Nothing : code;
}

int loadQmdOrder(std::string_view path, std::vector<tWQUESTPREFIX_tag>& questions)
{
    const int code = QmdFile().ListRecords(path, questions, [](const tWQMDREC0x01_tag& record) {
        return tWQUESTPREFIX_tag{record.Order, record.Id, record.Active, record.StemId, record.ChoiceId};
    });
    qsortQuestions(questions);
    syncQuestions(questions);
    return code == filecode::Done && questions.empty() ? filecode::Nothing : code;
}

int loadQmdName(std::string_view path, tWPICKEMNAME_tag& name, int selector)
{
    return LoadPickName<tWQMDREC0x01_tag>(QmdFile(), path, name, selector);
}

int saveQmdNames(std::string_view path, std::span<const tWPICKEMNAME_tag> names)
{
    return SavePickNames<tWQMDREC0x01_tag>(QmdFile(), path, names);
}

int saveQmdName(std::string_view path, const tWPICKEMNAME_tag& name)
{
    return saveQmdNames(path, std::span(&name, 1));
}
