/*
 * Saves topics and their notes to files and reads them back, with attention to how ids are given
 * out. The fixture deletes both files before each test, so the ids and sizes expected here start
 * from nothing. An id of -1 asks for a new one, which the save writes back into the caller's
 * variable.
 */
#include "info/datafiles/tools/agenda.h"
#include "info/datafiles/tools/topic_notes.h"
#include "tests/info/datafiles/failing_disk.h"

#include <gmock/gmock.h>

using ::testing::ElementsAre;

namespace {

constexpr const char* Path = "C:\\DAY.WAM";
constexpr const char* Notes = "C:\\DAY.WAN";

class Agenda : public ::testing::Test
{
protected:
    Agenda()
    {
        host::DeleteFile(Path);
        host::DeleteFile(Notes);
    }
};

} // namespace

// Older releases left the highest id at 0 when they saved an agenda whole.
TEST_F(Agenda, NeverGivesAnIdTwice)
{
    std::vector<tWAGNTOPIC0x01_tag> topics(3);
    for (int i = 0; i < 3; ++i)
        defaultAgnTopic0x01(topics[i], i + 1);
    ASSERT_EQ(saveAgnFile(Path, topics), filecode::Done);
    std::string old = ContentOf(Path);
    EXPECT_EQ(old[31], 3);
    // With 0 as the highest id, the next save must look at the topics themselves to arrive at 4.
    old[31] = 0;
    host::ReplaceFile(Path, old);

    tWAGNTOPIC0x01_tag topic;
    defaultAgnTopic0x01(topic, -1);
    EXPECT_EQ(saveAgnTopic(Path, topic, Change::Save, KeepPlace::No), filecode::Done);
    EXPECT_EQ(topic.Id, 4);
    EXPECT_EQ(getTotalAgnTopics(Path), 4);

    topic.Id = 9;
    bool found = true;
    EXPECT_EQ(loadAgnTopic(Path, topic, ById, &found), filecode::Done);
    // A missing id is no failure: the code is still Done, and the topic stays as it was.
    EXPECT_FALSE(found);
    EXPECT_EQ(topic.Id, 9);
    EXPECT_EQ(loadAgnTopic(Path, topic, -1, &found), filecode::Done);
    EXPECT_EQ(topic.Id, 2);
}

TEST_F(Agenda, MakesPlaceForANewTopic)
{
    std::vector<tWAGNTOPIC0x01_tag> topics(4);
    const auto orders = [&] {
        return std::vector<int>{topics[0].Order, topics[1].Order, topics[2].Order, topics[3].Order};
    };
    EXPECT_EQ(insertAgnTopic(topics, 1, Side::After), 2);
    EXPECT_THAT(orders(), ElementsAre(0, 1, 3, 4));
    EXPECT_EQ(insertAgnTopic(topics, 1, Side::Before), 1);
    // The orders are counted anew at each call, so the gap left at 2 closes and one opens at 1.
    EXPECT_THAT(orders(), ElementsAre(0, 2, 3, 4));
    EXPECT_EQ(insertAgnTopic(topics, 5, Side::Before), -1);
}

TEST_F(Agenda, KeepsANoteForEachTopic)
{
    int16_t topic = -1, other = 3;
    EXPECT_TRUE(saveTopicNote(Notes, std::string(2000, 'x'), topic, 12));
    EXPECT_EQ(topic, 12);
    EXPECT_TRUE(saveTopicNote(Notes, "Three", other, 99));
    EXPECT_TRUE(saveTopicNote(Notes, "Twelve", topic, 99));
    // Three saves make two records of fixed size, since "Twelve" replaces the long note.
    EXPECT_EQ(ContentOf(Notes).size(), 85u + 2 * 1030);
    EXPECT_EQ(ContentOf(Notes)[83], 12); // the highest id

    std::string text;
    EXPECT_TRUE(loadTopicNote(Notes, text, 12));
    EXPECT_EQ(text, "Twelve");
    // A topic without a note loads as empty text.
    EXPECT_TRUE(loadTopicNote(Notes, text, 4));
    EXPECT_EQ(text, "");
    topic = 5;
    EXPECT_TRUE(saveTopicNote(Notes, std::string(2000, 'x'), topic, 99));
    EXPECT_TRUE(loadTopicNote(Notes, text, 5));
    EXPECT_EQ(text.size(), LongestNote);
}
