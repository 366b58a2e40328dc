/*
 * Converts rosters, graph labels, subsets and the behaviours of tools from version 1 to version 2.
 * Each function first sets the defaults of the new record, then carries over what a table of
 * offsets names; the order matters, since defaults set afterwards would wipe out the old values.
 */
#include "upconvert/records/old_records.h"

#include "info/conversion/field_map.h"
#include "info/datafiles/settings/behaviors.h"
#include "info/datafiles/settings/settings.h"
#include "info/datafiles/tools/roster.h"

namespace {

using namespace carry;

// Starts at 4, past both version numbers. From byte 10 on the offsets point into More, whose texts
// lie at 14, 43 and 68.
constexpr Carried RosterHeader[] = {Same(4, 13), Text(14, 25, 14), Same(39, 42), Text(43, 25, 43), Text(68, 25, 68)};
constexpr Carried Participant[] = {Same(2, 39)};
constexpr Carried GraphLabels[] = {Same(2, 3585)};
// Offsets within one entry. The name moves from 4 to 6, and the two bytes before it keep their
// default.
constexpr Carried SubsetEntry[] = {Same(0, 3), Text(4, 26, 6)};
// Bytes 534 to 1297 and the last 100, from 5994 on, are not carried. The new record has 1024 more
// bytes at 4430, so the rest moves to 5454.
constexpr Carried GroupBehaviors[] = {
    Same(2, 13),           Text(14, 260, 14),     Text(274, 260, 274),     Same(1298, 1348),
    Text(1349, 256, 1349), Text(1605, 256, 1605), Text(1861, 256, 1861),   Same(2117, 2117),
    Text(2118, 256, 2118), Same(2374, 4429),      Moved(4430, 5993, 5454),
};
// Here 538 to 1301 and the last 100 bytes are left out. Two new bytes at 1450 push back everything
// after them.
constexpr Carried ListBehaviors[] = {
    Same(2, 17),          Text(18, 260, 18),     Text(278, 260, 278),     Same(1302, 1449), Moved(1450, 1509, 1452),
    Reals(1510, 6, 1512), Text(1534, 256, 1536), Moved(1790, 8483, 1792),
};

} // namespace

void CvtParSet0x01to0x02(const tWPARSET0x01_tag& old, tWPARSET0x02_tag& set)
{
    defaultParset0x02(set);
    CarryFields(set, old, RosterHeader);
}

void CvtParticipant0x01to0x02(const tWPARTICIPANT0x01_tag& old, tWPARTICIPANT0x02_tag& participant)
{
    defaultParticipant0x02(participant);
    CarryFields(participant, old, Participant);
}

void CvtGraphLabels0x01to0x02(const tWGRAPHLABELS0x01_tag& old, tWGRAPHLABELS0x02_tag& labels)
{
    defaultDspLabels0x02(labels);
    CarryFields(labels, old, GraphLabels);
}

void CvtSubset0x01to0x02(const tWSUBSET0x01_tag& old, tWSUBSET0x02_tag& subsets)
{
    defaultSubset0x02(subsets);
    subsets.LabelChoice = old.LabelChoice;
    subsets.Exclusive = old.Exclusive;
    // The count comes from the old record and bounds the loop below: 20 becomes 16, the length of
    // the old list, and -1 becomes 0.
    subsets.Count = static_cast<int16_t>(std::clamp<int>(old.Count, 0, std::size(old.Subsets)));
    for (int i = 0; i < subsets.Count; ++i)
        CarryFields(subsets.Subsets[i], old.Subsets[i], SubsetEntry);
}

void CvtGmdBehaviors0x01to0x02(const tWGMDBEHAVIORS0x01_tag& old, tWGMDBEHAVIORS0x02_tag& behaviors)
{
    defaultGrpBehaviors0x02(behaviors);
    CarryFields(behaviors, old, GroupBehaviors);
}

void CvtLmdBehaviors0x01to0x02(const tWLMDBEHAVIORS0x01_tag& old, tWLMDBEHAVIORS0x02_tag& behaviors)
{
    defaultListBehaviors0x02(behaviors);
    CarryFields(behaviors, old, ListBehaviors);
}

// Nothing of the old record is read.
void CvtParBehaviors0x01to0x02(const tWPARBEHAVIORS0x01_tag&, tWPARBEHAVIORS0x02_tag& behaviors)
{
    defaultParBehaviors0x02(behaviors);
}
