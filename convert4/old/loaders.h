#pragma once
// What can be asked of the files of version 4, but for votes (see poll_loaders.h). Each answers Done, Nothing or
// CannotRead (see filecode). With a `mode` above 0 the record with the id that the caller's holds is loaded, else the
// one at place -mode.

#include "convert4/old/zt4_file.h"

#include <string>

// An entry of the lists of items, scales, questions and groups; what a kind does not have is 0.
struct tDPICKEMNAME_tag
{
    int Order = 0, Id = 0, Active = 0;
    std::string Name;
    int Category = 0, Kind = 0, StemId = 0, ChoiceId = 0;
};
using DosEntries = std::vector<tDPICKEMNAME_tag>;

template <typename Record>
void SortByPlace(std::vector<Record>& records)
{
    std::ranges::stable_sort(records, {}, [](const Record& record) -> int { return record.Order; });
}

int loadZT4StemHeader(std::string_view path, tDSTEMSET_tag& set);
int loadZT4StemRecord(std::string_view path, tDSTEM_tag& stem, int& count, int mode);
int loadZT4StemFile(std::string_view path, std::vector<tDSTEM_tag>& stems); // by place; Done also without any
int loadZT4ListOrder(std::string_view path, DosEntries& stems);             // by place
int getZT4ListSeries(std::string_view path, std::vector<int>& ids);         // of those that are polled, by place
int getZT4Categories(std::string_view path, std::span<const int> ids, std::span<int> categories);

int loadZT4ChoiceHeader(std::string_view path, tDCHOICESET_tag& set);
int loadZT4ChoiceRecord(std::string_view path, tDCHOICE_tag& choice, tDPROMPT_tag& prompt, int& count, int mode);
int loadZT4ChoiceNames(std::string_view path, DosEntries& choices);   // by place; Done also without any
int loadZT4CriteriaOrder(std::string_view path, DosEntries& choices); // by place
int loadZT4ChoiceRecIds(std::string_view path, DosEntries& choices);  // as stored

int loadZT4QmdRecord(std::string_view path, tDQMDSET_tag& set, tDQMDREC_tag& record, int mode);
int loadZT4QmdNames(std::string_view path, DosEntries& questions); // as stored
int loadZT4QmdOrder(std::string_view path, DosEntries& questions); // by place
inline int loadZT4QuestOrder(std::string_view path, DosEntries& questions)
{
    return loadZT4QmdOrder(path, questions);
}
int getZT4ChoiceCount(std::string_view path, int choiceId); // of the questions that use it
// Nothing for whatever is missing.
int loadZT4Question(std::string_view path, std::string_view stemExt, std::string_view choiceExt, int mode,
                    tDQMDSET_tag& set, tDQUESTION_tag& question);

int loadZT4GroupRecord(std::string_view path, tDGMDSET_tag& set, tDGROUP_tag& group, int mode);
int loadZT4GroupNames(std::string_view path, DosEntries& groups);                               // as stored
int loadZT4GmdWgtRecord(std::string_view path, tDWEIGHTDEF_tag& weights, int& count, int mode); // of an id the last

int loadZT4LmdFile(std::string_view path, tDLMDSET_tag& set);
int loadZT4ParFile(std::string_view path, tDPARSET_tag& set, std::vector<tDPARNAME_tag>& participants);
int loadZT4ParData(std::string_view path, tDPARSETDATAHEADER_tag& header, std::vector<tDPARDATA_tag>& values);
int loadZT4AgnFile(std::string_view path, tDAGNSET_tag& set, std::vector<tDAGNS_tag>& topics);

// A style that is missing or damaged has its defaults. Nothing: the disk did not hand it over.
int loadZT4QmdStyle(std::string_view path, DosQuestionStyle& style);
int loadZT4LmdStyle(std::string_view path, DosListStyle& style);
int loadZT4GmdStyle(std::string_view path, DosGroupStyle& style);
int loadZT4ParStyle(std::string_view path, tDPARSTYLES_tag& style);
int loadZT4AgnStyle(std::string_view path, tDAGNGSTYLE_tag& style);
