/*
 * Sorts arrays of records in place by their stored place, or writes the places anew from the array
 * index. Two templates do the work and the named functions bind them to one record type each.
 * Sorting comes first, numbering after it: Orders 0, 3, 3, 7 keep that sequence and become 0, 1,
 * 2, 3. Numbering alone makes whatever sequence the array has at that moment the lasting one.
 */
#pragma once
// Records that people arrange carry their place. Loaders sort by it and number afresh from 0; equal places keep their
// order.

#include "records/agenda.h"
#include "records/choice.h"
#include "records/names.h"
#include "records/question.h"
#include "records/settings.h"
#include "records/stem.h"

#include <algorithm>
#include <span>

template <typename Record>
void SortByOrder(std::span<Record> records)
{
    // The sort must be stable, or two records with the same Order could change places from one
    // load to the next.
    std::ranges::stable_sort(records, {}, [](const Record& record) -> int { return record.Order; });
}

template <typename Record>
void NumberByPlace(std::span<Record> records)
{
    // Order is 16 bits wide, so the numbering holds for at most 32768 records.
    for (size_t i = 0; i < records.size(); ++i)
        records[i].Order = static_cast<int16_t>(i);
}

inline void qsortPickemNames(std::span<tWPICKEMNAME_tag> names)
{
    SortByOrder(names);
}
inline void qsortAgnNames(std::span<tWAGNTOPIC0x01_tag> topics)
{
    SortByOrder(topics);
}
inline void qsortStems(std::span<tWSTEM0x01_tag> stems)
{
    SortByOrder(stems);
}
inline void qsortStemPrefixNames(std::span<tWSTEMPREFIX_tag> stems)
{
    SortByOrder(stems);
}
inline void qsortQuestionPrefixNames(std::span<tWQMDPREFIX_tag> questions)
{
    SortByOrder(questions);
}
inline void qsortCriteria(std::span<tWCRITERIAPREFIX_tag> criteria)
{
    SortByOrder(criteria);
}
inline void qsortQuestions(std::span<tWQUESTPREFIX_tag> questions)
{
    SortByOrder(questions);
}
inline void qsortSubsetname(std::span<tWSUBSETNAME0x02_tag> subsets)
{
    SortByOrder(subsets);
}

inline void syncPickemNames(std::span<tWPICKEMNAME_tag> names)
{
    NumberByPlace(names);
}
inline void syncAgnNames(std::span<tWAGNTOPIC0x01_tag> topics)
{
    NumberByPlace(topics);
}
inline void syncStems(std::span<tWSTEM0x01_tag> stems)
{
    NumberByPlace(stems);
}
inline void syncStemPrefixNames(std::span<tWSTEMPREFIX_tag> stems)
{
    NumberByPlace(stems);
}
inline void syncQuestionPrefixNames(std::span<tWQMDPREFIX_tag> questions)
{
    NumberByPlace(questions);
}
inline void syncCriteria(std::span<tWCRITERIAPREFIX_tag> criteria)
{
    NumberByPlace(criteria);
}
inline void syncQuestions(std::span<tWQUESTPREFIX_tag> questions)
{
    NumberByPlace(questions);
}

inline void qsortPickemNamesByID(std::span<tWPICKEMNAME_tag> names)
{
    // Order is left untouched, so qsortPickemNames can bring the arranged sequence back as long as
    // syncPickemNames has not run in between.
    std::ranges::stable_sort(names, {}, [](const tWPICKEMNAME_tag& name) -> int { return name.Id; });
}
