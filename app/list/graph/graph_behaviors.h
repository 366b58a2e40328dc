#pragma once
// What a list's behaviours add to its graphs, on the screen and in reports alike.

#include "info/pollscreens/graphs/graph_def.h"
#include "records/list.h"

// Places in `GraphTitles`.
namespace listtitle {
inline constexpr size_t AllPolls = 0, AllCriteria = 1, Cumulative = 2, Variability = 3;
}

// Nothing where the meeting's title stands.
inline std::optional<std::string> CustomGraphTitle(const tWLMDBEHAVIORS0x02_tag& behaviors, int type)
{
    if (!behaviors.CustomTitles || (type != displaytype::Averages && type != displaytype::Spread))
        return std::nullopt;
    return behaviors.GraphTitles[type == displaytype::Spread ? listtitle::Variability : listtitle::AllPolls].Str();
}

inline void AddDistributionFigures(SingleBarDef& graph, const tWLMDBEHAVIORS0x02_tag& behaviors,
                                   const tWGRAPHSTATS0x01_tag& statistics, int column)
{
    if (behaviors.FreqCheckA)
        graph.Average = double(statistics.Average[column]);
    if (behaviors.FreqCheckB)
        graph.Respondents = int(statistics.Responses[column]);
    if (behaviors.FreqCheckC)
        graph.Abstentions = int(statistics.Counts[column][tWGRAPHSTATS0x01_tag::Abstentions]);
}
