// A meeting's files on a disk that breaks: a load gives all or says so, a save of many records is whole or not at all,
// and nothing is made anew over what could not be seen.

#include "info/datafiles/settings/behaviors.h"
#include "info/datafiles/settings/keypads.h"
#include "info/datafiles/tools/agenda.h"
#include "info/datafiles/tools/choice_templates.h"
#include "info/datafiles/tools/groups.h"
#include "info/datafiles/tools/roster.h"
#include "info/datafiles/tools/topic_notes.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/datafiles/votes/vote_matrix.h"
#include "platform/host/settings.h"
#include "tests/info/datafiles/failing_disk.h"

#include <gmock/gmock.h>
#include <thread>

namespace {

// The files are stored in capitals, so that each must be looked for.
constexpr const char *Index = "C:\\set.wqm", *Items = "C:\\set.wqs", *Agenda = "C:\\day.wam", *Roster = "C:\\all.wpm",
                     *Votes = "C:\\set.wq1", *Notes = "C:\\day.wan", *Templates = "C:\\own.tpl", *Ini = "C:\\a.ini";
constexpr const char* Style = "C:\\set.wqb";

// The fixture saves under the name in capitals and the tests open the one in small letters, so
// both must lead to the same file.
std::string Stored(const char* path)
{
    std::string name = path;
    std::ranges::transform(name, name.begin(), toupper);
    return name;
}

// Builds a question whose stem and choice share its id; -1 lets the save give it a new one. The
// fixed texts let a test recognise a question that was not touched.
tWQUESTION0x01_tag Question(int id)
{
    tWQUESTION0x01_tag question;
    defaultQuestion0x01(question, id);
    question.Stem.Id = question.Choice.Id = static_cast<int16_t>(id);
    question.Stem.Text = "Why?";
    question.Choice.KeyLabels = "Because";
    return question;
}

// Saves one poll in which each person gave the same vote. A poll of the same item is replaced, and
// a larger number of people than the file has places for makes it wider.
int SavePoll(const std::string& path, int item, int16_t vote, int16_t people = 3)
{
    tWQMDDATAFILEHEADER0x01_tag file;
    file.Version = file.RecordVersion = 1;
    file.Width = people;
    tWQMDDATARECORDHEADER0x01_tag header;
    header.ItemId = static_cast<int16_t>(item);
    return saveRsltData(path, file, header, std::vector<int16_t>(people, vote), SaveAs::Replacement);
}

// The id of -1 makes this an added topic at each call, never a replaced one.
bool AddTopic(const std::string& path)
{
    tWAGNTOPIC0x01_tag topic;
    defaultAgnTopic0x01(topic, -1);
    return saveAgnTopic(path, topic, Change::Save, KeepPlace::No) == filecode::Done;
}

// Puts a small meeting on the disk before each test: three questions, topics, polls, notes and
// settings, and one each of the roster, template and style files. The tests then let single calls
// fail and compare what is left with these known contents.
class BrokenDisk : public testing::Test
{
protected:
    void SetUp() override
    {
        for (int i = 1; i <= 3; ++i) {
            tWQUESTION0x01_tag question = Question(-1);
            ASSERT_EQ(saveQuestion(Stored(Index), ".WQS", ".WQC", question, Change::Save, KeepPlace::No), 1);
            ASSERT_TRUE(AddTopic(Stored(Agenda)));
            ASSERT_EQ(SavePoll(Stored(Votes), i, 1), filecode::Done);
            int16_t id = -1;
            ASSERT_TRUE(saveTopicNote(Stored(Notes), "A note", id, i));
            TProfile(Stored(Ini)).WriteInt("Keys", std::to_string(i), i);
        }
        defaultKeypadSettings0x01(Keypads);
        ASSERT_EQ(createDefaultParFile(Stored(Roster), Keypads, Set, People), filecode::Done);
        tWTEMPLATERECORD0x02_tag record;
        defaultTemplateRecord0x02(record);
        ASSERT_EQ(SaveChoiceTemplateFile(Stored(Templates), std::span(&record, 1)), filecode::Done);
        tWQMDBEHAVIORS0x01_tag behaviors;
        tWMTGLOOKFEEL0x05_tag look;
        // The result is not checked, since there is no style file yet: the load answers a failure
        // but still fills in the defaults, which are saved below.
        loadQstBehaviors(Stored(Style), behaviors, look);
        // A value other than the default, so that a file made anew would differ from this one.
        look.CountDownSeconds = 77;
        ASSERT_EQ(saveQstBehaviors(Stored(Style), behaviors, look), filecode::Done);
    }

    using Cases = std::initializer_list<std::pair<const char*, std::function<bool()>>>;
    // Runs the cases one after the other and names the current one in a failure message. They are
    // run before the call returns, so their lambdas may refer to variables of the test.
    static void TryEach(Cases cases)
    {
        for (const auto& [name, work] : cases) {
            SCOPED_TRACE(name);
            BreakDiskAtEachCall({.Work = work});
        }
    }

    // A load answers a failure, or `whole` holds.
    static bool Loaded(int code, bool whole)
    {
        // Zero is not accepted either: these files have contents, so a load that found nothing has
        // lost something. A positive code with missing records is the worst result, since the
        // caller would take the part for the whole.
        EXPECT_TRUE(code < 0 || (code > 0 && whole)) << code;
        return code > 0;
    }

    tWPADDEFS0x01_tag Keypads;
    tWPARSET0x02_tag Set;
    Participants People;
};

} // namespace

TEST_F(BrokenDisk, ALoadGivesAllOrAFailure)
{
    TryEach({
        {"questions",
         [] {
             QstRecordContainer all;
             const int code = getAllQuestions(Index, ".WQS", ".WQC", all);
             // The last record is looked at as well as the number, since its choice text comes
             // from another file than the index.
             return Loaded(code, all.Size() == 3 && all[2].Choice.KeyLabels.Str() == "Because");
         }},
        {"a question",
         [] {
             tWQUESTION0x01_tag question;
             question.Id = 2;
             const int code = loadQuestion(Index, ".WQS", ".WQC", ById, question);
             // Stem and choice are stored apart, so one of them could be missing while the other
             // has been read.
             return Loaded(code, question.Choice.KeyLabels.Str() == "Because" && question.Stem.Text.Str() == "Why?");
         }},
        {"their count",
         [] {
             const int count = getQuestionCount(Index);
             // The count is also the code: negative for a failure, otherwise the number itself.
             return Loaded(count, count == 3);
         }},
        {"agenda",
         [] {
             std::vector<tWAGNTOPIC0x01_tag> topics;
             const int code = loadAgnFile(Agenda, topics);
             return Loaded(code, topics.size() == 3);
         }},
        {"roster",
         [this] {
             const int code = loadParFile(Roster, Set, People);
             return Loaded(code, People.size() == 50);
         }},
        {"votes",
         [] {
             tWQMDDATAFILEHEADER0x01_tag file;
             tWQMDDATARECORDHEADER0x01_tag header;
             // The id in the header selects the record to load.
             header.ItemId = 2;
             std::vector<int16_t> votes;
             const int code = loadRsltData(Votes, 3, file, header, votes, ById);
             return Loaded(code, votes == std::vector<int16_t>(3, 1));
         }},
        {"templates",
         [] {
             std::vector<tWTEMPLATERECORD0x02_tag> records;
             const int code = LoadChoiceTemplateFile(Templates, records);
             return Loaded(code, records.size() == 1);
         }},
    });
}

TEST_F(BrokenDisk, NothingIsMadeOverWhatIsThere)
{
    // The three answers differ for files that exist: agenda and roster say Nothing, the style file
    // says Done. A read that fails must not be taken for a missing file, or defaults would replace
    // the meeting's data.
    TryEach({
        {"agenda", [] { return defaultAgendaFile(Agenda) == filecode::Nothing; }},
        {"style", [] { return defaultQstBehFile(Style) == filecode::Done; }},
        {"roster", [this] { return createNamedParFile(Roster, Keypads, Set, People) == filecode::Nothing; }},
    });
}

TEST_F(BrokenDisk, WhatChangesManyRecordsIsWholeOrNotAtAll)
{
    std::vector<tWPICKEMNAME_tag> names;
    loadQmdNames(Index, names);
    // First and last trade places, here and in the roster below. A save that stopped after one
    // record would leave an order that is neither the old nor the new one.
    names[0].Order = 2;
    names[2].Order = 0;
    People[0].Address = 50;
    People[49].Address = 1;
    VoteMatrix corrected;
    ASSERT_EQ(loadVoteMatrix(Votes, corrected, 3), 3);
    // Two columns that are not neighbours are corrected, so that the save has more than one record
    // to write. Only columns marked as changed count as corrected.
    for (int col : {0, 2}) {
        corrected.At(1, col) = 5;
        corrected.SetChanged(col);
    }
    TryEach({
        {"order", [&] { return saveQmdNames(Index, names) == filecode::Done; }},
        {"keypads", [&] { return saveParFile(Roster, Set, People) == filecode::Done; }},
        {"more people", [&] { return appendNamedParFile(Roster, 60, Keypads); }},
        {"corrected votes",
         [&] {
             // Each attempt gets its own copy, so whatever the save does to the matrix cannot
             // reach the next attempt.
             VoteMatrix matrix = corrected;
             return saveVoteMatrix(Votes, {}, matrix, 3) == filecode::Done;
         }},
        {"items",
         [] {
             // One replaced item and two new ones go into a single save, so both ways of writing
             // must succeed or fail together.
             std::vector<tWSTEM0x01_tag> stems = {Question(1).Stem, Question(-1).Stem, Question(-1).Stem};
             stems[0].Text = "Why not?";
             return saveStemArray(Items, "", stems, Which::All, Change::Save, KeepPlace::Yes) == filecode::Done;
         }},
        {"a question goes",
         [] {
             tWQUESTION0x01_tag question = Question(2);
             return saveQuestion(Index, ".WQS", ".WQC", question, Change::Delete, KeepPlace::No) == filecode::Done;
         }},
        {"its votes go", [] { return eraseQstData(Votes, 2) == filecode::Done; }},
        {"a poll again", [] { return SavePoll(Votes, 3, 2) == filecode::Done; }},
        {"a first poll", [] { return SavePoll("C:\\SET.WQ2", 1, 2) == filecode::Done; }},
        {"a note",
         [] {
             // Set anew for each attempt, because the save may write the id back.
             int16_t id = 2;
             return saveTopicNote(Notes, "Another", id, 2);
         }},
        {"a setting", [] { return TProfile(Ini).WriteInt("Keys", "4", 4); }},
        {"a setting goes", [] { return TProfile(Ini).RemoveKey("Keys", "2"); }},
    });
}

TEST_F(BrokenDisk, AHeaderCountsNoRecordThatIsNotThere)
{
    // Adding a topic changes both the records and the count in the header. Whichever write fails,
    // the two must agree afterwards, and the three earlier topics must still be there.
    BreakDiskAtEachCall({.Work = [] { return AddTopic(Agenda); },
                         .AfterFailure =
                             [] {
                                 tWAGNSET0x01_tag stored;
                                 // The header is taken from the raw bytes behind the identifier,
                                 // so that its count is compared with the loaded topics and not
                                 // with another result of the same load.
                                 ContentOf(Agenda).copy(reinterpret_cast<char*>(&stored), sizeof stored,
                                                        BinaryFile::IdentifierSize);
                                 std::vector<tWAGNTOPIC0x01_tag> topics;
                                 EXPECT_EQ(loadAgnFile(Agenda, topics), filecode::Done);
                                 EXPECT_GE(topics.size(), 3u);
                                 EXPECT_EQ(int(stored.Count), int(topics.size()));
                             }});
}

TEST_F(BrokenDisk, AQuestionThatCannotBeSavedWholeStaysAsItWas)
{
    // Either the choices or the index cannot be written. A question is spread over several files,
    // so the save must not leave new text in one of them when another one refuses.
    for (const char* locked : {"C:\\set.wqc", Index}) {
        SCOPED_TRACE(locked);
        const DiskContent before = ReadDisk();
        tWQUESTION0x01_tag question = Question(2);
        question.Stem.Text = "How often?";
        question.Choice.KeyLabels = "Never";
        host::SetReadOnly(locked, true);
        EXPECT_EQ(saveQuestion(Index, ".WQS", ".WQC", question, Change::Save, KeepPlace::No), filecode::CannotWrite);
        // Unlocked before the next round, which needs this file writable to get as far as the
        // other lock.
        host::SetReadOnly(locked, false);
        EXPECT_TRUE(ReadDisk() == before);
    }
}

TEST_F(BrokenDisk, AQuestionThatIsSavedOpensAndHarmsNoOther)
{
    // The question is built inside, so that each attempt starts from the same values.
    const auto save = [] {
        tWQUESTION0x01_tag question = Question(2);
        question.Stem.Text = "How often?";
        question.Choice.KeyLabels = "Never";
        return saveQuestion(Index, ".WQS", ".WQC", question, Change::Save, KeepPlace::Yes);
    };
    BreakEachCallOf(save, [] {
        for (int id = 1; id <= 3; ++id) {
            tWQUESTION0x01_tag stored = Question(id);
            EXPECT_EQ(loadQuestion(Index, ".WQS", ".WQC", ById, stored), filecode::Done);
            // Question 2 may hold the old or the new texts after a break and only has to load. Its
            // neighbours must have kept theirs.
            EXPECT_TRUE(id == 2 || (stored.Stem.Text == "Why?" && stored.Choice.KeyLabels == "Because")) << id;
        }
    });
}

TEST_F(BrokenDisk, VotesStayWhileThoseWhoCameLaterGetTheirPlaces)
{
    // Five people vote where the file has places for three, so the records of the other items have
    // to grow too.
    BreakEachCallOf([] { return SavePoll(Votes, 2, 2, 5); },
                    [] {
                        VoteMatrix votes;
                        ASSERT_EQ(loadVoteMatrix(Votes, votes, 5), 3);
                        // Column 1 is the poll being replaced and may be old or new. The others
                        // keep their three votes, and the two added places read as NoVote.
                        for (int item : {0, 2})
                            EXPECT_THAT(votes.Column(item), testing::ElementsAre(1, 1, 1, NoVote, NoVote));
                    });
}

TEST_F(BrokenDisk, TheHighestGroupIsTheTrueOneOrUnknown)
{
    BreakDiskAtEachCall({.Work = [] {
        const int highest = getMaxGroup(Index);
        // The highest group among the records read before the break would look like a valid
        // answer, and a new group might then get a number in use. So only 3 or the failure will
        // do.
        EXPECT_TRUE(highest == 3 || highest == filecode::CannotRead) << highest;
        return highest == 3;
    }});
}

// Two threads stand in for two programs that save into the same files at once. A save may be
// refused, but one that reported success must be found afterwards, and a refused one must have
// left nothing.
TEST(TwoPrograms, LoseNoSaveThatWasDone)
{
    constexpr int each = 8;
    std::atomic<int> topics = 0, polls = 0;
    std::atomic<bool> noted[2 * each] = {}, equated[2 * each] = {};
    const auto save = [&](int first) {
        // The threads use separate ids, 0 to 7 and 8 to 15, so neither replaces a record of the
        // other and each success adds one.
        for (int i = first; i < first + each; ++i) {
            topics += AddTopic(Agenda);
            polls += SavePoll(Votes, i, 1) == filecode::Done;
            auto id = static_cast<int16_t>(i);
            noted[i] = saveTopicNote(Notes, "note", id, i);
            equated[i] = saveLogicEquation("C:\\A.WGL", "1 & 2", id, i, 1);
        }
    };
    std::thread other(save, each);
    save(0);
    // The results are read only after both threads have finished.
    other.join();
    // Half of the saves must succeed, or the comparisons below could hold with nothing saved.
    EXPECT_GE(topics, each);
    EXPECT_EQ(getTotalAgnTopics(Agenda), topics);
    EXPECT_EQ(getRsltCount(Votes), polls);
    for (int i = 0; i < 2 * each; ++i) {
        std::string text;
        // The load must succeed even for a note that was refused; the text is then empty. It is
        // filled exactly where the save said so.
        EXPECT_TRUE(loadTopicNote(Notes, text, i) && text.empty() != noted[i]) << i;
        EXPECT_TRUE(loadLogicEquation("C:\\A.WGL", text, i, 1) && text.empty() != equated[i]) << i;
    }
}
