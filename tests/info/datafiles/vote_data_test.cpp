/*
 * Checks the file of votes: its bytes, how polls are told apart, and how it grows, shrinks and
 * survives failures. Poll builds a record header, Save writes it with a list of votes for four
 * participants unless told otherwise, and Load reads one poll back. The file header fixes a width,
 * the number of participants, and each record has room for that many votes; many of the tests turn
 * on this. The fixture deletes the file before each test.
 */
#include "info/datafiles/votes/vote_data.h"

#include "tests/info/datafiles/failing_disk.h"

using Votes = std::vector<int16_t>;

namespace {

constexpr const char* Path = "C:\\SET.PQ0";

tWQMDDATAFILEHEADER0x01_tag FileHeader(int width)
{
    tWQMDDATAFILEHEADER0x01_tag header;
    defaultVoteSet0x01(header, width);
    header.Roster = "AUTO-0.WPM";
    return header;
}

// Item, criterion, kind, variant and run together identify a poll; a save replaces only a record
// that agrees in these.
tWQMDDATARECORDHEADER0x01_tag Poll(int item, int criterion = -1, int16_t kind = pollkind::LabelChoices,
                                   int16_t variant = votevariant::Raw, int run = 1)
{
    tWQMDDATARECORDHEADER0x01_tag header;
    defaultRecordHeader0x01(header);
    header.ItemId = static_cast<int16_t>(item);
    header.CriterionId = static_cast<int16_t>(criterion);
    header.Kind = kind;
    header.Variant = variant;
    header.Run = static_cast<int16_t>(run);
    return header;
}

int Save(const tWQMDDATARECORDHEADER0x01_tag& poll, const Votes& votes, SaveAs as = SaveAs::Replacement, int width = 4)
{
    return saveRsltData(Path, FileHeader(width), poll, votes, as);
}

// Any code but Done becomes an empty list. A load that succeeds has count entries, so the two
// cannot be confused.
Votes Load(tWQMDDATARECORDHEADER0x01_tag poll, int selector = ById, int count = 4)
{
    tWQMDDATAFILEHEADER0x01_tag fileHeader;
    Votes votes;
    return loadRsltData(Path, count, fileHeader, poll, votes, selector) == filecode::Done ? votes : Votes();
}

class VoteData : public testing::Test
{
protected:
    void SetUp() override { host::DeleteFile(Path); }
};

} // namespace

TEST_F(VoteData, IsStoredByteForByte)
{
    // The two bytes of the item differ, so the expected \2\1 shows that the low byte comes first.
    tWQMDDATARECORDHEADER0x01_tag poll = Poll(0x0102, 3, pollkind::MaximumKey, votevariant::Raw, 2);
    poll.Flags = 1;
    ASSERT_EQ(Save(poll, {5, NoVote, 10}, SaveAs::Replacement, 5), filecode::Done);

    std::string expected = "5.00-QUESTIONDATA";
    // The signature is filled up with zeros to 25 bytes. The rest of the header brings it to 131
    // bytes, the last two holding the width.
    expected.resize(25);
    expected += std::string("\1\0\1\0AUTO-0.WPM", 14);
    expected.resize(25 + 104);
    expected += std::string("\5\0", 2);
    expected += std::string("\1\0\2\1\xff\xff\3\0\2\0\0\0\1\0\2\0", 16);
    // Five votes of two bytes: 5, none, 10 (octal 12), and two that were not given. NoVote is
    // stored as -1.
    expected += std::string("\5\0\xff\xff\12\0\xff\xff\xff\xff", 10);
    EXPECT_EQ(ContentOf(Path), expected);
}

TEST_F(VoteData, SavesReplaceTheSamePollOrAreAdded)
{
    ASSERT_EQ(Save(Poll(1), {1, 1, 1, 1}), filecode::Done);
    ASSERT_EQ(Save(Poll(2), {2, 2, 2, 2}), filecode::Done);
    tWQMDDATARECORDHEADER0x01_tag flagged = Poll(1);
    flagged.Flags = 7; // does not tell polls apart
    ASSERT_EQ(Save(flagged, {3, 3}), filecode::Done);
    EXPECT_EQ(getRsltCount(Path), 2);
    // The shorter list replaces the whole record; the places it does not name lose their old
    // votes.
    EXPECT_EQ(Load(Poll(1)), (Votes{3, 3, NoVote, NoVote}));

    ASSERT_EQ(Save(Poll(1), {4, 4, 4, 4, 9}, SaveAs::Addition), filecode::Done); // one vote more than there is room for
    EXPECT_EQ(getRsltCount(Path), 3);
    // Two records now match, and the one added last is loaded. Its fifth vote was dropped.
    EXPECT_EQ(Load(Poll(1)), (Votes{4, 4, 4, 4}));
    // A selector of -1 takes position 1, counted from zero, though poll 9 does not exist. Position
    // 3 is past the end of three records.
    EXPECT_EQ(Load(Poll(9), -1), (Votes{2, 2, 2, 2}));
    EXPECT_EQ(Load(Poll(2), ById, 6), (Votes{2, 2, 2, 2, NoVote, NoVote}));
    EXPECT_EQ(Load(Poll(2), ById, 2), (Votes{2, 2}));
    EXPECT_EQ(Load(Poll(9)), Votes());
    EXPECT_EQ(Load(Poll(9), -3), Votes());
}

TEST_F(VoteData, FitsOneUniverseOfParticipants)
{
    EXPECT_EQ(Save(Poll(1), {1, 2, 3, 4, 5}), filecode::Nothing);
    EXPECT_EQ(Save(Poll(1), {}, SaveAs::Replacement, 0), filecode::Nothing);
    // Neither refused save may leave a file behind.
    EXPECT_FALSE(host::FileExists(Path));

    // A list for more keypads than there are participants does no harm while nobody voted on the others.
    ASSERT_EQ(Save(Poll(1), {1, 2, 3, 4, NoVote, NoVote}), filecode::Done);
    const std::string before = ContentOf(Path);
    tWQMDDATAFILEHEADER0x01_tag others = FileHeader(10);
    others.Roster = "OTHERS.WPM";
    EXPECT_EQ(saveRsltData(Path, others, Poll(1), Votes{5}, SaveAs::Replacement), filecode::Nothing);
    // The roster is the right one, but a file for four participants does not take a save for
    // three.
    EXPECT_EQ(Save(Poll(1), {5}, SaveAs::Replacement, 3), filecode::Nothing);
    // The width determines the length of each record. A header for 10 above records for 4 would
    // make them unreadable.
    EXPECT_EQ(saveRsltHeader(Path, FileHeader(10)), filecode::CannotWrite);
    EXPECT_EQ(ContentOf(Path), before);
}

TEST_F(VoteData, HasRoomForWhoJoinsTheRoster)
{
    ASSERT_EQ(Save(Poll(1), {1, 2, 3, 4}), filecode::Done);
    ASSERT_EQ(Save(Poll(2), {4, 3, NoVote, 1}), filecode::Done);
    // A wider save under the same roster rewrites the records already there, from 24 to 28 bytes
    // each, with NoVote in the new places.
    ASSERT_EQ(Save(Poll(3), {5, 5, 5, 5, 5, 6}, SaveAs::Replacement, 6), filecode::Done);
    EXPECT_EQ(getRsltCount(Path), 3);
    EXPECT_EQ(Load(Poll(1), ById, 6), (Votes{1, 2, 3, 4, NoVote, NoVote}));
    EXPECT_EQ(Load(Poll(2), ById, 6), (Votes{4, 3, NoVote, 1, NoVote, NoVote}));
    EXPECT_EQ(Load(Poll(3), ById, 6), (Votes{5, 5, 5, 5, 5, 6}));
    std::string roster;
    EXPECT_EQ(getVoteRoster(Path, roster), 6);
    EXPECT_EQ(roster, "AUTO-0.WPM");
}

TEST_F(VoteData, CountsPairedComparisonsByTheirScores)
{
    Save(Poll(1, 7, pollkind::PairedComparison), {});
    Save(Poll(2, 7, pollkind::PairedComparison), {});
    Save(Poll(1, 7, pollkind::PairedComparison, votevariant::Scores), {});
    Save(Poll(1, 8), {});
    Save(Poll(1, 8, pollkind::LabelChoices, votevariant::Raw, 2), {});
    // Asked for raw votes, a paired comparison is counted by its one record of scores, not by its
    // two raw records. For other kinds each run counts.
    EXPECT_EQ(getRsltCritCount(Path, 7, votevariant::Raw), 1);
    EXPECT_EQ(getRsltCritCount(Path, 8, votevariant::Raw), 2);
    EXPECT_EQ(getRsltCritCount(Path, 8, votevariant::Scores), 0);
    EXPECT_EQ(getRsltQstCount(Path, 1, 7, votevariant::Raw), 1);
    EXPECT_EQ(getRsltQstCount(Path, 1, 8, votevariant::Raw), 2);
}

TEST_F(VoteData, ErasingTheLastRecordDeletesTheFile)
{
    EXPECT_EQ(eraseQstData(Path, 1), filecode::CannotRead);
    for (int item : {1, 2, 3})
        Save(Poll(item, 10 + item), {int16_t(item)});
    const std::string before = ContentOf(Path);
    // Nothing matches item 9. That is no failure, and the file keeps every byte.
    EXPECT_EQ(eraseStemData(Path, 9), filecode::Done);
    EXPECT_EQ(ContentOf(Path), before);

    // Takes the record in the middle, so that both a record before the gap and one after it must
    // survive.
    EXPECT_EQ(eraseStemData(Path, 2), filecode::Done);
    EXPECT_EQ(Load(Poll(1, 11)), (Votes{1, NoVote, NoVote, NoVote}));
    EXPECT_EQ(Load(Poll(3, 13)), (Votes{3, NoVote, NoVote, NoVote}));
    EXPECT_EQ(getRsltCount(Path), 2);
    EXPECT_EQ(eraseCritData(Path, 11), filecode::Done);
    EXPECT_TRUE(host::FileExists(Path));
    // The record that is left has criterion 13, and 99 removes it all the same: here 99 stands for
    // any criterion.
    EXPECT_EQ(eraseCritData(Path, 99, votevariant::Raw), filecode::Done);
    EXPECT_FALSE(host::FileExists(Path));
}

TEST_F(VoteData, TellsWhoVotedAndHow)
{
    Save(Poll(1, 5), {3, NoVote, NoVote, 0});
    Save(Poll(2, 5), {4, NoVote, 2});
    std::vector<tCONSPARSRVY_tag> participants(6);
    EXPECT_EQ(checkIfParVoted(Path, participants), filecode::Done);
    std::string voted;
    for (auto& participant : participants)
        voted += participant.Voted ? 'y' : 'n';
    // The fourth pressed key 0, which is a vote. The third voted only in the second poll. The last
    // two are beyond the four places of the file.
    EXPECT_EQ(voted, "ynyynn");

    std::vector<tWGRAPHVALUES_tag> values(3);
    for (int i = 0; i < 3; ++i)
        values[i].ItemId = static_cast<int16_t>(i + 1);
    EXPECT_EQ(loadParAvgs(Path, 0, 5, values, votevariant::Raw), filecode::Done);
    EXPECT_EQ(values[0].Averages[0], 3);
    EXPECT_EQ(values[1].Averages[0], 4);
    // Item 3 has no poll on this criterion.
    EXPECT_EQ(values[2].Averages[0], -1);
    // Participants count from zero, so 4 is past the width. The averages of the call before must
    // not remain in the list.
    EXPECT_EQ(loadParAvgs(Path, 4, 5, values, votevariant::Raw), filecode::Nothing);
    EXPECT_EQ(values[0].Averages[0], -1);
}

TEST_F(VoteData, KeepsTheNamesOfRosterAndGroups)
{
    std::string roster;
    EXPECT_EQ(getVoteRoster(Path, roster), filecode::CannotRead);
    Save(Poll(1), {1});
    EXPECT_EQ(getVoteRoster(Path, roster), 4);
    EXPECT_EQ(roster, "AUTO-0.WPM");
    EXPECT_EQ(setVoteRoster(Path, "A NAME OF THIRTY CHARACTERS..."), filecode::Done);
    updateVoteGroup(Path, "STAFF");
    getVoteRoster(Path, roster);
    // The field keeps 24 characters, and cutting the name is not reported as a failure.
    EXPECT_EQ(roster, "A NAME OF THIRTY CHARACT");
    EXPECT_EQ(getVoteGroup(Path), "STAFF");
    // Renaming roster and group must leave the votes as they were.
    EXPECT_EQ(Load(Poll(1), ById, 1), Votes{1});
}

TEST_F(VoteData, SaveThatFailsHarmsNoOtherVotes)
{
    for (int item : {1, 2, 3})
        Save(Poll(item), {int16_t(item), int16_t(item)});
    // Looks only at the polls around the one being changed, as that one may be lost when its save
    // fails.
    const auto othersAreThere = [] {
        EXPECT_EQ(Load(Poll(1), ById, 2), (Votes{1, 1}));
        EXPECT_EQ(Load(Poll(3), ById, 2), (Votes{3, 3}));
    };
    BreakEachCallOf([] { return Save(Poll(2), {7, 7}); }, othersAreThere);
    EXPECT_EQ(Load(Poll(2), ById, 2), (Votes{7, 7}));
    BreakEachCallOf([] { return Save(Poll(4), {4, 4}); }, othersAreThere);
    // Although the save of poll 4 was repeated, it is there once.
    EXPECT_EQ(getRsltCount(Path), 4);
    BreakEachCallOf([] { return eraseQstData(Path, 2); }, othersAreThere);
}

// A hundred items compared in pairs on seven criteria, for instance.
TEST_F(VoteData, MayHaveMoreRecordsThanAShortNumberCounts)
{
    ASSERT_EQ(Save(Poll(1), {1}, SaveAs::Replacement, 1), filecode::Done);
    std::string content = ContentOf(Path);
    // Everything behind the header of 131 bytes is the one record of 18 bytes. With its copies
    // there are 33001, more than the 32767 that a signed 16-bit number can count.
    const std::string record = content.substr(131);
    for (int i = 0; i < 33000; ++i)
        content += record;
    host::ReplaceFile(Path, content);
    ASSERT_EQ(Save(Poll(2), {2}, SaveAs::Replacement, 1), filecode::Done);
    ASSERT_EQ(eraseQstData(Path, 2), filecode::Done);
    EXPECT_EQ(getRsltCount(Path), 33001);
}

// The program was stopped while it added a record.
TEST_F(VoteData, HalfARecordAtTheEndIsWrittenOver)
{
    Save(Poll(1), {1, 1, 1, 1});
    Save(Poll(2), {2, 2, 2, 2});
    std::string content = ContentOf(Path);
    // The second record keeps 21 of its 24 bytes and no longer counts.
    content.resize(content.size() - 3);
    host::ReplaceFile(Path, content);
    EXPECT_EQ(getRsltCount(Path), 1);
    // The new record must start where the last whole one ends. Written at the end of the file, it
    // would be out of step with the record length and could not be found.
    EXPECT_EQ(Save(Poll(3), {3, 3, 3, 3}), filecode::Done);
    EXPECT_EQ(Load(Poll(3)), (Votes{3, 3, 3, 3}));
    EXPECT_EQ(Load(Poll(1)), (Votes{1, 1, 1, 1}));
}
