/*
 * Checks how rosters are made from keypad settings or a list of keypads, and how they are saved,
 * extended and cleaned up after a failed write. Keypads supplies thirty keypads on two ports, and
 * Describe puts a participant into one line for comparison. The fixture deletes the file and holds
 * the Set and People that the calls fill, so each step sees what the step before it left.
 */
#include "info/datafiles/settings/keypads.h"
#include "info/datafiles/tools/roster.h"

#include <gtest/gtest.h>

namespace {

constexpr const char* Path = "C:\\ROSTER.WPM";

// Twenty keypads on the first port and ten on the third, whose addresses stand the wrong way round.
tWPADDEFS0x01_tag Keypads()
{
    tWPADDEFS0x01_tag keypads;
    defaultKeypadSettings0x01(keypads);
    // Ports are indexed from zero here but numbered from one in participants: Ports[2] is port 3.
    keypads.Ports[0].HighestAddress = 20;
    keypads.Ports[2].Active = 1;
    keypads.Ports[2].Model = 2;
    keypads.Ports[2].LowestAddress = 600;
    keypads.Ports[2].HighestAddress = 591;
    return keypads;
}

std::string Describe(const tWPARTICIPANT0x02_tag& participant)
{
    return participant.Name.Str() + " port " + std::to_string(participant.Port) + " address " +
           std::to_string(participant.Address) + (participant.Active ? "" : " idle");
}

class Roster : public ::testing::Test
{
protected:
    Roster() { host::DeleteFile(Path); }

    tWPARSET0x02_tag Set;
    Participants People;
};

} // namespace

TEST_F(Roster, HasOneParticipantForEachKeypadThatCanBe)
{
    tWPADDEFS0x01_tag keypads = Keypads();
    ASSERT_EQ(createParAnonymous(keypads, Set, People), filecode::Done);
    ASSERT_EQ(People.size(), 30u);
    EXPECT_EQ(Describe(People[19]), "Anonymous20 port 1 address 20");
    EXPECT_EQ(Describe(People[20]), "Anonymous21 port 3 address 591");
    EXPECT_EQ(Set.Universe, 30);
    ASSERT_EQ(createParNamed(keypads, Set, People), filecode::Done);
    // A named roster knows the port but not yet the keypad, so the address is 0 and the
    // participant is idle.
    EXPECT_EQ(Describe(People[20]), " port 3 address 0 idle");
    EXPECT_EQ(Set.Unassigned, 1);

    keypads.Ports[0].HighestAddress = 260; // beyond what the model can serve
    // A port with an impossible range counts for nothing at all, which leaves the ten of the other
    // port.
    EXPECT_EQ(getParCount(keypads), 10);
    keypads.Ports[2].Model = 9;
    EXPECT_EQ(createParAnonymous(keypads, Set, People), filecode::Nothing);

    const tCONSPARMAP_tag map[] = {{1, -1, 4}};
    ASSERT_EQ(createConsNamed(map, Set, People), filecode::Done);
    // The 1 and the 4 of the map count from zero and show up as 2 and 5.
    EXPECT_EQ(Describe(People[0]), "Sub2 - Anonymous5 port 2 address 5");
    EXPECT_EQ(Set.Method, RosterMethod::Consolidated);
}

TEST_F(Roster, SavesWhoIsThereAndAppendsOthers)
{
    ASSERT_EQ(createDefaultParFile(Path, Keypads(), Set, People), filecode::Done);
    EXPECT_EQ(createDefaultParFile(Path, Keypads(), Set, People), filecode::Nothing);
    ASSERT_EQ(loadParFile(Path, Set, People), filecode::Done);
    People.resize(2);
    People[0].Name = "Anna";
    // No participant in the file has id 77, so this entry changes nothing. The 28 left out of the
    // list stay in the file.
    People[1].Id = 77;
    Set.Count = 2;
    EXPECT_EQ(saveParFile(Path, Set, People), filecode::Done);
    ASSERT_EQ(loadParFile(Path, Set, People), filecode::Done);
    ASSERT_EQ(People.size(), 30u);
    EXPECT_EQ(People[0].Name, "Anna");
    EXPECT_EQ(People[1].Id, 1);

    // The number is the size wanted, not how many to add: 30 are there already, and 32 adds two.
    EXPECT_FALSE(appendNamedParFile(Path, 30, Keypads()));
    EXPECT_TRUE(appendNamedParFile(Path, 32, Keypads()));
    EXPECT_EQ(getParUniverse(Path), 32);
    std::vector<RotationDesc> rotations;
    ASSERT_EQ(loadParRotationDesc(Path, rotations), filecode::Done);
    ASSERT_EQ(rotations.size(), 32u);
    tWPARTICIPANT0x02_tag last;
    ASSERT_TRUE(rotations[31].GetParticipant(last));
    // Ids count from zero, so the last of 32 has id 31.
    EXPECT_EQ(last.Id, 31);
    EXPECT_EQ(Describe(last), " port 3 address 0");
}

TEST_F(Roster, ThatCouldNotBeWrittenLeavesNoEmptyFile)
{
    bool made = false;
    // Fails the first disk call, then the second and so on, until a try gets through without
    // meeting the failure. The limit ends the loop if none does.
    for (int call = 1; !made && call < 20; ++call) {
        host::testing::FailOperation(call, FileError::DiskFull);
        made = makeConsParFile(Path, std::vector<tCONSPARMAP_tag>(3));
        // Switched off before the check, so that the failure cannot hit the calls that look at the
        // file and delete it.
        host::testing::FailOperation(0);
        FileInfo info;
        EXPECT_TRUE(host::GetFileInfo(Path, info) == FileError::NotFound || info.Size > 0) << call;
        host::DeleteFile(Path);
    }
    EXPECT_TRUE(made);
}
