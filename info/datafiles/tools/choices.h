#pragma once
// Response scales of questions and criteria of lists, each with its prompt, and the file that keeps them. Results: see
// filecode.

#include "info/datafiles/base/insert_place.h"
#include "info/datafiles/base/record_container.h"
#include "info/datafiles/base/record_file.h"
#include "info/reports/rotation_desc.h"
#include "records/choice.h"
#include "records/names.h"

struct ChoiceFile : RecordFile<tWCHOICESET0x02_tag, ChoicePrompt>
{
    ChoiceFile();
};

class ChoiceRecordContainer : public RecordContainer<ChoicePrompt>
{
public:
    std::vector<ChoiceWeight> GetChoiceWeightArray() const;
    bool HasPairedCompare() const;
};

void defaultChoice0x04(tWCHOICE0x04_tag& choice, tWPROMPT0x01_tag& prompt, int id);
void defaultChoiceSet0x02(tWCHOICESET0x02_tag& set);
inline void dupChoice(const tWCHOICE0x04_tag& from, tWCHOICE0x04_tag& to)
{
    to = from;
}
inline void dupPrompt(const tWPROMPT0x01_tag& from, tWPROMPT0x01_tag& to)
{
    to = from;
}
inline int insertChoice(std::span<tWPICKEMNAME_tag> choices, int position, Side side)
{
    return MakePlace(choices, position, side);
}
void toPickemName(const tWCHOICE0x04_tag& choice, tWPICKEMNAME_tag& name);
void toChoice(const tWPICKEMNAME_tag& name, tWCHOICE0x04_tag& choice);

int defaultChoiceFile(std::string_view path, std::string_view setName);
int loadTotalNames(std::string_view path);
int loadQuestionHeader(std::string_view path, tWCHOICESET0x02_tag& set);
int saveChoiceHeader(std::string_view path, const tWCHOICESET0x02_tag& set);

// `count` tells how many choices the file holds. Answers Done also for a choice that the file does not hold: then the
// records stay as they were, and `found` is false.
int loadChoiceRecord(std::string_view path, tWCHOICE0x04_tag& choice, tWPROMPT0x01_tag& prompt, int& count,
                     int selector, bool* found = nullptr);
int saveChoiceRecord(std::string_view path, std::string_view setName, tWCHOICE0x04_tag& choice,
                     tWPROMPT0x01_tag& prompt, Change change, KeepPlace keepPlace);
int getAllChoices(std::string_view path, ChoiceRecordContainer& choices);

// All lists are sorted by place and numbered from 0, but for the ids, which come as they are stored.
int loadChoiceNames(std::string_view path, std::vector<tWPICKEMNAME_tag>& names);
int loadFilteredChoiceNames(std::string_view path, std::vector<tWPICKEMNAME_tag>& names, int kind); // 0: of any kind
int loadPickemRotationDesc(std::string_view path, std::vector<RotationDesc>& rotations);
int loadCriteriaOrder(std::string_view path, std::vector<tWCRITERIAPREFIX_tag>& criteria);
int loadChoiceRecIds(std::string_view path, std::vector<tWDATARECINFO_tag>& entries);
int loadPickemName(std::string_view path, tWPICKEMNAME_tag& name, int selector);

// Write name, place, activity, subsets and kind back into the choices with the same ids.
int saveChoicePlaces(std::string_view path, std::span<const tWPICKEMNAME_tag> names);
int savePickemName(std::string_view path, const tWPICKEMNAME_tag& name);
