/*
 * Puts records into the sequence their order fields give, and writes their places back into those
 * fields. The wrappers fix one record type each and hand the caller's span to one of two
 * templates, which change it in place. Sort before numbering: numbering first would overwrite the
 * stored orders with whatever places the records happen to have.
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
#include <numeric>
#include <ranges>
#include <span>
#include <utility>
#include <vector>

// Records are large, so this finds out where each one goes, by counting, and then moves it once.
template <typename Record>
void SortByOrder(std::span<Record> records)
{
    const auto order = [](const Record& record) -> int { return record.Order; };
    // Also lets an empty span out, for which `minmax` below has no answer.
    if (std::ranges::is_sorted(records, {}, order))
        return;
    const auto [lowest, highest] = std::ranges::minmax(records | std::views::transform(order));
    // Counts go one slot up, hence the extra element. Orders 5, 3, 5 give 0, 1, 0, 2, and summed
    // 0, 1, 1, 3: order 3 starts at place 0, order 5 at 1.
    std::vector<int> next(highest - lowest + 2); // by order: the place of the next record that has it
    for (const Record& record : records)
        ++next[record.Order - lowest + 1];
    std::partial_sum(next.begin(), next.end(), next.begin());
    // Filled front to back, so equal orders stay in sequence: 5, 3, 5 gives 1, 0, 2.
    std::vector<int> from(records.size()); // by place: where its record lies
    for (size_t i = 0; i < records.size(); ++i)
        from[next[records[i].Order - lowest]++] = static_cast<int>(i);

    // Each round closes one cycle of moves; a place that is done names itself in `from`, so later
    // rounds skip it.
    for (int first = 0; first < static_cast<int>(records.size()); ++first) {
        if (from[first] == first)
            continue;
        const Record held = records[first];
        int to = first;
        for (; from[to] != first; to = std::exchange(from[to], to))
            records[to] = records[from[to]];
        records[to] = held;
        from[to] = to;
    }
}

template <typename Record>
void NumberByPlace(std::span<Record> records)
{
    // Places must fit `int16_t`, so the last index may be 32767 at most.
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
    // Leaves `Order` as it was, so `qsortPickemNames` can restore the arrangement.
    std::ranges::stable_sort(names, {}, [](const tWPICKEMNAME_tag& name) -> int { return name.Id; });
}
