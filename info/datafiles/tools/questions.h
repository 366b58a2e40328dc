#pragma once
// Question sets. A set is three files of one name: the index, the texts (see stems.h) and the scales with their prompts
// (see choices.h), which several questions may share. Results: see filecode.

#include "info/datafiles/tools/choices.h"
#include "info/datafiles/tools/stems.h"
#include "records/question.h"

struct QmdFile : RecordFile<tWQMDSET0x01_tag, tWQMDREC0x01_tag>
{
    QmdFile();
};

using QstRecordContainer = RecordContainer<tWQUESTION0x01_tag>;

void defaultQuestion0x01(tWQUESTION0x01_tag& question, int id);
void defaultQmdRec0x01(tWQMDREC0x01_tag& record, int id);
void defaultQmdSet0x01(tWQMDSET0x01_tag& set);
inline void dupQuestion(const tWQUESTION0x01_tag& from, tWQUESTION0x01_tag& to)
{
    to = from;
}
inline int insertQuestion(std::span<tWPICKEMNAME_tag> questions, int position, Side side)
{
    return MakePlace(questions, position, side);
}

// What the index, the question and the pick lists know in common.
void toPickemName(const tWQMDREC0x01_tag& record, tWPICKEMNAME_tag& name);
void toPickemName(const tWQUESTION0x01_tag& question, tWPICKEMNAME_tag& name);
void toQuestion(const tWQMDREC0x01_tag& record, tWQUESTION0x01_tag& question);
void toQuestion(const tWQUESTION0x01_tag& question, tWQMDREC0x01_tag& record);
void toQuestion(const tWPICKEMNAME_tag& name, tWQMDREC0x01_tag& record);
void toQuestion(const tWPICKEMNAME_tag& name, tWQUESTION0x01_tag& question);

// Whole questions. `path` is the index; the extensions, with their dots, lead to the other two files.
int defaultQuestionFile(std::string_view path, std::string_view stemExt, std::string_view choiceExt);
int loadQuestion(std::string_view path, std::string_view stemExt, std::string_view choiceExt, int selector,
                 tWQUESTION0x01_tag& question);
int getAllQuestions(std::string_view path, std::string_view stemExt, std::string_view choiceExt,
                    QstRecordContainer& questions);
// A scale that other questions use too outlives the question that is deleted.
int saveQuestion(std::string_view path, std::string_view stemExt, std::string_view choiceExt,
                 tWQUESTION0x01_tag& question, Change change, KeepPlace keepPlace);

// The index alone.
int defaultQmdFile(std::string_view path);
int loadQmdRecord(std::string_view path, tWQMDSET0x01_tag& set, tWQMDREC0x01_tag& record, int selector);
int saveQmdRecord(std::string_view path, tWQMDSET0x01_tag& set, tWQMDREC0x01_tag& record, Change change,
                  KeepPlace keepPlace);
int loadQmdHeader(std::string_view path, tWQMDSET0x01_tag& set);
int saveQmdHeader(std::string_view path, const tWQMDSET0x01_tag& set);
int getQmdUntitledFlag(std::string_view path, int& flag);
int setQmdUntitledFlag(std::string_view path, int flag);
int getQuestionCount(std::string_view path); // 0 also for a file that is missing or of another kind
int getChoiceReuseCount(std::string_view path, int choiceId);

// Sorted by place, and numbered from 0.
int loadQmdNames(std::string_view path, std::vector<tWPICKEMNAME_tag>& names);
int loadQmdNameRotationDesc(std::string_view path, std::vector<RotationDesc>& rotations);
int loadQuestOrder(std::string_view path, std::vector<tWQMDPREFIX_tag>& questions);
int loadQmdOrder(std::string_view path, std::vector<tWQUESTPREFIX_tag>& questions);
int loadQmdName(std::string_view path, tWPICKEMNAME_tag& name, int selector);

// Write name, place, activity, subsets and kind back into the questions with the same ids.
int saveQmdNames(std::string_view path, std::span<const tWPICKEMNAME_tag> names);
int saveQmdName(std::string_view path, const tWPICKEMNAME_tag& name);
