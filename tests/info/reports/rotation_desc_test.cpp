/*
 * Checks that a rotation entry remembers which record it was set from, and that lists of such
 * entries are reduced and converted correctly. Each setter turns a RotationDesc into one kind of
 * entry. The general getters then answer for any kind, with defaults where the kind has no such
 * value, while the getter of a particular kind succeeds only on its own. The list functions work
 * on vectors of these entries.
 */
#include "info/reports/rotation_list.h"

#include <gtest/gtest.h>

namespace {

const tWPICKEMNAME_tag Entry = {7, 8, {"Entry"}, 1, 5, 2};
const tWSTEMPREFIX_tag Item = {3, 4, 1, 6};

// Lets an entry be made inside the table of cases; the lambdas capture nothing, so they convert to
// a plain function pointer.
RotationDesc Made(void (*make)(RotationDesc&))
{
    RotationDesc rotation;
    make(rotation);
    return rotation;
}

TEST(RotationDesc, TellsWhatItStandsFor)
{
    // Where two records are given, the setter decides which one supplies the id: SetStemCriteria
    // answers with the item's 4 and subsets 6, SetLstData with the entry's 8 and subsets 5.
    const struct
    {
        RotationDesc Rotation;
        int Id;
        uint32_t Subsets;
        int SubGroup, GraphId, Run;
    } cases[] = {
        {RotationDesc(), -1, 0, 0, 0, 1},
        {Made([](RotationDesc& r) {
             r.SetName({9, {"Topic"}});
         }),
         9, 0, 0, 0, 1},
        {Made([](RotationDesc& r) { r.SetPickemName(Entry); }), 8, 5, 0, 0, 1},
        {Made([](RotationDesc& r) { r.SetGrpSubGroup(Entry, 2); }), 8, 5, 2, 0, 1},
        {Made([](RotationDesc& r) { r.SetStem(Item); }), 4, 6, 0, 3, 1},
        {Made([](RotationDesc& r) { r.SetStemCriteria(Item, Entry); }), 4, 6, 0, -1, 1},
        {Made([](RotationDesc& r) {
             r.SetSubsetName({11, 12, 1, {"Subset"}});
         }),
         11, 0, 0, 0, 1},
        {Made([](RotationDesc& r) {
             r.SetParticipant({2, 13, {"Anna"}});
         }),
         13, 0, 0, 0, 1},
        {Made([](RotationDesc& r) { r.SetQstData(Entry, 20, 21); }), 8, 5, 0, 20, 21},
        {Made([](RotationDesc& r) { r.SetGrpData(Entry, 2, 20, 21); }), 8, 5, 2, 20, 21},
        {Made([](RotationDesc& r) { r.SetLstData(Item, Entry, 20, 21); }), 8, 5, 0, 20, 21},
    };
    for (const auto& expected : cases) {
        // The id and run start at values that no case expects, so the getters must write their
        // defaults of -1 and 1 even when GetRecId reports that there is no record.
        int id = 0, subGroup = 0, graphId = 0, run = 0;
        uint32_t subsets = 0;
        SCOPED_TRACE(&expected - cases);
        EXPECT_EQ(expected.Rotation.GetRecId(id), expected.Id != -1);
        EXPECT_EQ(expected.Rotation.GetCategory(subsets), expected.Subsets != 0);
        expected.Rotation.GetSubGrpId(subGroup);
        expected.Rotation.GetGraphId(graphId);
        expected.Rotation.GetRunNumber(run);
        EXPECT_EQ(id, expected.Id);
        EXPECT_EQ(subsets, expected.Subsets);
        EXPECT_EQ(subGroup, expected.SubGroup);
        EXPECT_EQ(graphId, expected.GraphId);
        EXPECT_EQ(run, expected.Run);
    }
}

TEST(RotationDesc, KeepsTheWholeRecord)
{
    RotationDesc rotation;
    tWPARTICIPANT0x02_tag participant = {2, 13, {"Anna"}, 1, 2, 1, 1, 1, 5, 77};
    rotation.SetParticipant(participant);
    // Emptied so that the values checked below can only come from the rotation's own copy.
    participant = {};
    ASSERT_TRUE(rotation.GetParticipant(participant));
    EXPECT_EQ(participant.Unused42, 77); // the record that fills its place
    tWPICKEMNAME_tag entry;
    EXPECT_FALSE(rotation.GetPickemName(entry));

    // Setting another kind replaces the participant. The entry now holds an item as well, yet
    // GetStem must refuse it because the kind is a different one.
    rotation.SetLstData(Item, Entry, 20, 21);
    tWSTEMPREFIX_tag item;
    int graphId = 0, run = 0;
    ASSERT_TRUE(rotation.GetLstData(item, entry, graphId, run));
    EXPECT_EQ(item.Id, 4);
    EXPECT_EQ(entry.Name, "Entry");
    EXPECT_FALSE(rotation.GetStem(item));
}

TEST(RotationLists, KeepOneWholeGroupOrNoSubgroup)
{
    std::vector<RotationDesc> groups(4);
    // Subgroup 0 means the whole group. Reducing drops one of the two whole groups and keeps
    // subgroup 2; removing subgroups drops that one and keeps both whole groups. Either way three
    // entries remain, with the item untouched.
    groups[0].SetGrpSubGroup(Entry, 0);
    groups[1].SetGrpSubGroup(Entry, 2);
    groups[2].SetGrpSubGroup(Entry, 0);
    groups[3].SetStem(Item);
    std::vector<RotationDesc> whole = groups;
    ReduceOverallGroups(groups);
    ASSERT_EQ(groups.size(), 3u);
    EXPECT_TRUE(groups[1].IsGroupContext() && groups[2].IsStemContext());
    RemoveSubGroups(whole);
    EXPECT_EQ(whole.size(), 3u);
}

TEST(RotationLists, NumberTheItemsOfEachToolTwice)
{
    constexpr int agenda = 1, group = 2, list = 4, roster = 5;
    DataRotation rotation = DataRotation::Subsets;
    // A tool that has no items of its own makes the conversion fail, and the old value must
    // survive.
    EXPECT_FALSE(ConvertObj2DataRotation(RptRotationObj::Items, rotation, agenda));
    EXPECT_EQ(rotation, DataRotation::Subsets);
    const struct
    {
        DataRotation Data;
        int Tool;
        RptRotationObj Tier;
    } cases[] = {
        {DataRotation::None, group, RptRotationObj::None},
        {DataRotation::ListItems, list, RptRotationObj::Items},
        {DataRotation::Groups, group, RptRotationObj::Items},
        {DataRotation::Groups, list, RptRotationObj::Groups},
        {DataRotation::Participants, roster, RptRotationObj::Items},
        {DataRotation::Participants, list, RptRotationObj::Participants},
        {DataRotation::Criteria, list, RptRotationObj::Criteria},
        {DataRotation::Subsets, list, RptRotationObj::Subsets},
    };
    // Items is the tier of whatever the tool itself lists, so Groups becomes Items for the group
    // tool but stays Groups for the list tool. Going back with the same tool must give the first
    // value again; rotation still holds the previous case's result, so a conversion that writes
    // nothing shows up.
    for (const auto& [data, tool, tier] : cases) {
        RptRotationObj to = RptRotationObj::None;
        EXPECT_TRUE(ConvertData2ObjRotation(data, to, tool));
        EXPECT_EQ(to, tier);
        EXPECT_TRUE(ConvertObj2DataRotation(tier, rotation, tool));
        EXPECT_EQ(rotation, data);
    }
}

} // namespace
