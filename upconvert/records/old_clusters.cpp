/*
 * Brings sets of colour and font clusters to the next version. Each step loads the new defaults
 * and lets TakeOver lay the old members over them, with a map for the clusters whose members
 * changed places. A place without an old source keeps its default.
 */
#include "upconvert/records/old_clusters.h"

#include "upconvert/records/chain.h"

#include <map>

namespace {

constexpr size_t PollingText = 4, GraphBars = 14;
constexpr size_t AudienceData = 1, BarLabels = 6, StatusIndicators = 7;

// For each place of a new cluster the old place that it takes its member from. Other clusters keep their places.
constexpr size_t None = SIZE_MAX;
using Places = std::map<size_t, std::vector<size_t>>;

// All versions share one type, so the compiler cannot tell them apart. The number in the set
// decides, and set must already hold the defaults of the version being made.
void TakeOver(const tWCLUSTERSET0x03_tag& old, tWCLUSTERSET0x03_tag& set, const Places& moved)
{
    if (old.Version != set.Version - 1)
        return;
    set.Name = old.Name.View();
    set.Clusters.resize(old.Clusters.size());
    for (size_t cluster = 0; cluster < old.Clusters.size(); ++cluster) {
        const Cluster& from = old.Clusters[cluster];
        Cluster& to = set.Clusters[cluster];
        to.Name = from.Name.View();
        const auto places = moved.find(cluster);
        // The defaults fix how many members there are; surplus old ones are dropped. None is
        // larger than any list, so the test below turns it down as it does a place that the old
        // cluster lacks.
        for (size_t place = 0; place < to.Members.size(); ++place) {
            const size_t source = places == moved.end()           ? place
                                  : place < places->second.size() ? places->second[place]
                                                                  : None;
            if (source < from.Members.size())
                to.Members[place] = from.Members[source];
        }
    }
}

} // namespace

void defaultColorClusters0x02(tWCLUSTERSET0x02_tag& set)
{
    defaultColorClusters0x03(set);
    // TakeOver compares this number: left at 3, it would turn away a set of version 1.
    set.Version = 2;
    set.Clusters[GraphBars].Members.resize(1); // all bars had one colour
}

void CvtColorClusterSet0x01to0x02(const tWCLUSTERSET0x01_tag& old, tWCLUSTERSET0x02_tag& set)
{
    defaultColorClusters0x02(set);
    // Places 2, 3 and 4 get the new defaults.
    TakeOver(old, set, {{PollingText, {0, 1, None, None, None, 5, 6, 7, 8, 9, 10, 11, 12}}});
}

void CvtColorClusterSet0x02to0x03(const tWCLUSTERSET0x02_tag& old, tWCLUSTERSET0x03_tag& set)
{
    defaultColorClusters0x03(set);
    // The one old colour goes to the first bar; the others keep their defaults.
    TakeOver(old, set, {{GraphBars, {0}}});
}

void CvtColorClusterSet0x01to0x03(const tWCLUSTERSET0x01_tag& old, tWCLUSTERSET0x03_tag& set)
{
    Chain(old, CvtColorClusterSet0x01to0x02, CvtColorClusterSet0x02to0x03, set);
}

void CvtFontClusterSet0x01to0x02(const tWCLUSTERSET0x01_tag& old, tWCLUSTERSET0x02_tag& set)
{
    defaultFontClusters0x02(set);
    // In the bar labels new place 3 takes old 4, and old 3 is dropped. The status indicators move
    // up by one: new 0 takes old 1, new 5 takes old 6.
    TakeOver(old, set,
             {{AudienceData, {0, 1, None, 3, 4, 5, None, 7, 8, 9}},
              {BarLabels, {0, 1, 2, 4}},
              {StatusIndicators, {1, 2, 3, 4, 5, 6}}});
}
