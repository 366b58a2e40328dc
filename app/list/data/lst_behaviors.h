#pragma once
// The behaviours of a list as tables: for the pages of its sheets, and for the summary of reports.

#include "app/common/behaviors/behavior_fields.h"
#include "records/list.h"
#include "records/names.h"

#include <vector>

enum class LstPage
{
    Sequence,
    FirstGraphInSeries,
    Averages,
    Distribution,
    FirstGraph,
    Spread,
    Titles,
    Items,
    Outline,
    ItemEditor,
    NewCriteria
};
const BehaviorPageText& LstPageText(LstPage page);

// The controls that pages have more to do with than the tables tell.
namespace lstcontrol {
inline constexpr uint32_t FirstGraphRule = 4586; // four check boxes, one for each bit of `GraphRuleFlags`
inline constexpr uint32_t CrossShown = 4640, ZeroKey = 4680;
} // namespace lstcontrol

std::string DescribeCross(const tWLMDBEHAVIORS0x02_tag& behaviors); // of a plot, in words

void ListLstBehaviors(std::vector<std::string>& lines, const tWLMDBEHAVIORS0x02_tag& behaviors,
                      const tWMTGLOOKFEEL0x05_tag& look, std::span<const tWPICKEMNAME_tag> criteria);
