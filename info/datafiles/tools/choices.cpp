/*
 * Stores response scales and criteria, each joined with its prompt into one ChoicePrompt record,
 * while callers mostly pass the two apart. Single loads and saves join them, work on the joined
 * record and split it again. Lists for display and ordering take only a few fields from each
 * record; most are then sorted and numbered.
 */
#include "info/datafiles/tools/choices.h"

#include "info/datafiles/base/pick_names.h"

namespace {

// A label choice stored with -1 correct keys comes out with 0, while a correct-answer choice keeps
// its -1.
void Mend(ChoicePrompt& choice)
{
    // Only a correct-answer choice may have no correct key.
    if (choice.CorrectKeys == -1 && choice.Kind != pollkind::CorrectAnswer)
        choice.CorrectKeys = 0;
    choice.Name.Close();
    choice.KeyLabels.Close();
    choice.BarLabels.Close();
    choice.Prompt.Text.Close();
}

tWCHOICESET0x02_tag NewSet(std::string_view name)
{
    tWCHOICESET0x02_tag set;
    defaultChoiceSet0x02(set);
    set.Name = name;
    return set;
}

ChoicePrompt Join(const tWCHOICE0x04_tag& choice, const tWPROMPT0x01_tag& prompt)
{
    ChoicePrompt both;
    // Assigning through the base class fills only the choice part of the joined record, and the
    // prompt is set separately.
    static_cast<tWCHOICE0x04_tag&>(both) = choice;
    both.Prompt = prompt;
    return both;
}

} // namespace

// These versions match the ones that defaultChoiceSet0x02 and defaultChoice0x04 write, 2 for the
// set and 4 for a choice. They have to change together, or new records would not carry the version
// named here.
ChoiceFile::ChoiceFile() : RecordFile({.Check = "5.00-CHOICES", .Version = 2, .RecordVersion = 4, .Mend = Mend}) {}

std::vector<ChoiceWeight> ChoiceRecordContainer::GetChoiceWeightArray() const
{
    std::vector<ChoiceWeight> weights;
    for (const ChoicePrompt& choice : *this)
        weights.push_back({choice.Id, choice.Weight});
    return weights;
}

bool ChoiceRecordContainer::HasPairedCompare() const
{
    return std::ranges::any_of(*this,
                               [](const ChoicePrompt& choice) { return choice.Kind == pollkind::PairedComparison; });
}

void defaultChoice0x04(tWCHOICE0x04_tag& choice, tWPROMPT0x01_tag& prompt, int id)
{
    choice = {};
    choice.Version = 4;
    choice.Id = static_cast<int16_t>(id);
    choice.Active = 1;
    choice.Weight = 1;
    choice.HighestKey = 10;
    choice.Unused42 = -1;
    choice.Unused50 = 1;
    choice.Colour = 2;
    prompt = {};
    prompt.Version = 1;
    prompt.Unused2 = 2;
}

void defaultChoiceSet0x02(tWCHOICESET0x02_tag& set)
{
    set = {};
    set.Version = 2;
    set.RecordVersion = 4;
    set.Unused4 = 1;
}

void toPickemName(const tWCHOICE0x04_tag& choice, tWPICKEMNAME_tag& name)
{
    name = PickName(choice);
}

void toChoice(const tWPICKEMNAME_tag& name, tWCHOICE0x04_tag& choice)
{
    TakePickName(name, choice);
}

int defaultChoiceFile(std::string_view path, std::string_view setName)
{
    return ChoiceFile().CreateMissing(path, NewSet(setName));
}

int loadTotalNames(std::string_view path)
{
    return ChoiceFile().CountRecords(path);
}

int loadQuestionHeader(std::string_view path, tWCHOICESET0x02_tag& set)
{
    return ChoiceFile().LoadHeader(path, set);
}

int saveChoiceHeader(std::string_view path, const tWCHOICESET0x02_tag& set)
{
    return ChoiceFile().SaveHeader(path, set);
}

int loadChoiceRecord(std::string_view path, tWCHOICE0x04_tag& choice, tWPROMPT0x01_tag& prompt, int& count,
                     int selector, bool* found)
{
    count = 0;
    if (found)
        *found = false;
    // With an id below -1 the caller gets defaults with id -1. The file is not opened, so `count`
    // stays 0 even if the file holds choices.
    if (choice.Id < -1) {
        defaultChoice0x04(choice, prompt, -1);
        return filecode::Done;
    }
    ChoiceFile file;
    if (const int code = file.Open(path); code != filecode::Done)
        return code;
    // Taken before the lookup, so the count is right even when the wanted choice is not there.
    count = file.Count();
    // The lookup works on a copy that carries the caller's id. The caller's own records are only
    // overwritten once a choice has been found.
    ChoicePrompt stored = Join(choice, prompt);
    if (const int code = file.SelectRecord(stored, selector); code != filecode::Done)
        return code == filecode::Nothing ? filecode::Done : code;
    choice = stored;
    prompt = stored.Prompt;
    if (found)
        *found = true;
    return filecode::Done;
}

int saveChoiceRecord(std::string_view path, std::string_view setName, tWCHOICE0x04_tag& choice,
                     tWPROMPT0x01_tag& prompt, Change change, KeepPlace keepPlace)
{
    ChoicePrompt both = Join(choice, prompt);
    const int code = ChoiceFile().SaveRecord(path, NewSet(setName), both, change, keepPlace);
    // Copied back whatever the code is, so the caller also sees what the save changed in the
    // record, even if it then failed.
    choice = both;
    prompt = both.Prompt;
    return code;
}

int getAllChoices(std::string_view path, ChoiceRecordContainer& choices)
{
    // The records gather in a local array first, so a failed load leaves the container as it was.
    RecordArray<ChoicePrompt> all;
    if (const int code = ChoiceFile().LoadAll(path, all); code != filecode::Done)
        return code;
    choices.Add(std::move(all));
    choices.Sort();
    return filecode::Done;
}

int loadChoiceNames(std::string_view path, std::vector<tWPICKEMNAME_tag>& names)
{
    return loadFilteredChoiceNames(path, names, 0);
}

int loadFilteredChoiceNames(std::string_view path, std::vector<tWPICKEMNAME_tag>& names, int kind)
{
    const int code = ChoiceFile().ListRecords(path, names, PickName<ChoicePrompt>);
    // Filtering comes before sorting and numbering, so the numbers have no gaps: if the second of
    // three choices is dropped, the others get 0 and 1. With a kind given, these are places within
    // the filtered list and not within the file.
    std::erase_if(names, [kind](const tWPICKEMNAME_tag& name) { return kind != 0 && name.Kind != kind; });
    qsortPickemNames(names);
    syncPickemNames(names);
    return code;
}

int loadPickemRotationDesc(std::string_view path, std::vector<RotationDesc>& rotations)
{
    std::vector<tWPICKEMNAME_tag> names;
    const int code = loadChoiceNames(path, names);
    rotations = PickRotations(names);
    return code;
}

int loadCriteriaOrder(std::string_view path, std::vector<tWCRITERIAPREFIX_tag>& criteria)
{
    const int code = ChoiceFile().ListRecords(path, criteria, [](const ChoicePrompt& choice) {
        // The values go in by position, so their order here must follow the fields of the struct.
        return tWCRITERIAPREFIX_tag{choice.Order, choice.Id, choice.Active, choice.Kind};
    });
    qsortCriteria(criteria);
    syncCriteria(criteria);
    return code;
}

int loadChoiceRecIds(std::string_view path, std::vector<tWDATARECINFO_tag>& entries)
{
    // The entries are neither sorted nor numbered here, so each keeps the place stored in its
    // record.
    return ChoiceFile().ListRecords(path, entries, [](const ChoicePrompt& choice) {
        return tWDATARECINFO_tag{choice.Order, choice.Id, choice.Active};
    });
}

int loadPickemName(std::string_view path, tWPICKEMNAME_tag& name, int selector)
{
    return LoadPickName<ChoicePrompt>(ChoiceFile(), path, name, selector);
}

int saveChoicePlaces(std::string_view path, std::span<const tWPICKEMNAME_tag> names)
{
    return SavePickNames<ChoicePrompt>(ChoiceFile(), path, names);
}

int savePickemName(std::string_view path, const tWPICKEMNAME_tag& name)
{
    // A single name goes the same way as a list, as a span of one over the caller's object.
    return saveChoicePlaces(path, std::span(&name, 1));
}
