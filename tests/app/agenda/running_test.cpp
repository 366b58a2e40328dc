#include "app/agenda/data/topic_run.h"
#include "app/agenda/views/topic_editor.h"
#include "app/polling/commands.h"
#include "app/question/data/qst_document.h"
#include "core/app/base_frame.h"
#include "core/util/meeting/open_meeting.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/workspace/files/ini_path_manager.h"
#include "tests/app/agenda/whole_day.h"
#include "tests/support/contents.h"

using namespace testing;

namespace {

using AgendaRun = WholeDay;

class MasterAgenda : public AgendaFixture
{
protected:
    const std::string Master = "C:\\ZT5XDATA\\ANNA\\YEAR.CON\\", North = Master + "NORTH\\";
    MasterAgenda() { Folder = North; }
};

} // namespace

TEST(Stretch, EndsBeforeATopicThatWaitsAndBehindASubAgenda)
{
    // A letter for each topic: q a set that follows, Q one that waits, u one that follows but has no tick, a an agenda
    // that follows, - no tool.
    const struct
    {
        std::string Topics;
        bool OnlyTicked;
        std::string Runs;
    } cases[] = {{"Q", false, "Q"},    {"Qq-qQq", false, "Qqq"}, {"Quq", true, "Qq"}, {"Quq", false, "Quq"},
                 {"Qaq", false, "Qa"}, {"aq", false, "a"},       {"uq", true, "uq"}};
    for (const auto& one : cases) {
        Topics topics;
        for (char kind : one.Topics) {
            topics.push_back(TopicOf({&kind, 1}, kind == '-' ? "" : kind == 'a' ? "A.WAM" : "Q.WQM", kind >= 'a'));
            topics.back().Ticked = kind != 'u';
        }
        std::string runs;
        for (const Topic& topic : StretchFrom(topics, 0, one.OnlyTicked))
            runs += topic.Text.View();
        EXPECT_EQ(runs, one.Runs) << one.Topics;
    }
}

TEST_F(AgendaRun, GoesThroughItsToolsInTheOrderOnTheScreen)
{
    MakeQuestions("A.WQM", {"Why?"});
    MakeQuestions("B.WQM", {"Why?"});
    OpenAgenda({TopicOf("A", "A.WQM", true), TopicOf("Gone", "GONE.WQM", true), TopicOf("Last", "A.WQM", true),
                TopicOf("B", "B.WQM")});
    Select(4);
    for (int i = 0; i < 3; ++i)
        Press(key::Up, {.Ctrl = true});
    Command(cmd::Showtime);
    Press(key::F5);
    EXPECT_EQ(Shown(), "B poll");
    EXPECT_EQ(VoteAndGoOn(), "B graph");
    Press(key::F5);
    EXPECT_EQ(Shown(), "A poll");
    EXPECT_EQ(VoteAndGoOn(), "A graph");
    ExpectBox("GONE.WQM");
    ExpectBox("have not been run");
    Press(key::F5);
    ASSERT_EQ(Shown(), "DAY");
    EXPECT_EQ(ActiveView<AgendaVw>()->GetSelectedIndex(), 2);

    Press(key::Up);
    Press(key::F6);
    EXPECT_EQ(Shown(), "A graph");
    Press(key::F5);
    EXPECT_EQ(Shown(), "DAY");
    EXPECT_TRUE(App->Frame->IsShowTime());
}

TEST_F(AgendaRun, ALoopAddsRunsUntilItsDocumentCloses)
{
    MakeRoster("ROOM", 3);
    MakeQuestions("QUIZ.WQM", {"Is it Monday?"});
    auto* quiz = Open<QstSetDocument>(Folder + "QUIZ.WQM", runmode::Hidden);
    quiz->Behaviors.OpenAction = qstopen::Loop;
    quiz->Behaviors.PollDataKeepMode = int16_t(DataExists::Replace);
    ASSERT_TRUE(quiz->SaveBehaviors());
    Manager().CloseDocument(*quiz);
    OpenAgenda({TopicOf("Quiz", "QUIZ.WQM")});
    Press(key::F5);
    EXPECT_EQ(VoteAndGoOn(), "QUIZ graph");
    ExpectBox("series of polls", control::Yes);
    Command(cmd::EditShownQuestion);
    EXPECT_EQ(Shown(), "QUIZ");
    ExpectBox("Name of the question");
    Press(key::F5);
    EXPECT_EQ(Shown(), "QUIZ graph");
    ExpectBox("vote on this question again", control::Yes);
    Command(cmd::PollAgain);
    EXPECT_EQ(Shown(), "QUIZ poll");
    VoteAndGoOn();
    EXPECT_EQ(getRsltCount(Folder + "QUIZ.PQ0"), 2);
}

TEST_F(AgendaRun, LeadsThroughAWholeDayWithAPollThatIsLeftAndTakenUp)
{
    Prepare();
    Command(cmd::Showtime);
    const auto everybodyVotes = [&] {
        person::Type("121");
        Settle();
        return Shown();
    };
    Select(3);
    Press(key::F5);
    ASSERT_EQ(Shown(), "TEAMS poll");
    ASSERT_EQ(everybodyVotes(), "TEAMS graph");
    Press(key::F5);
    ASSERT_EQ(everybodyVotes(), "QUIZ graph");
    Press(key::F5);
    person::Type("1");
    ExpectBox("keep the votes", control::No);
    Command(cmd::GoHome);
    ASSERT_EQ(Shown(), "DAY");

    ExpectBox("what is", control::Ok); // missing
    Press(key::F5);
    for (int question = 2; question <= 3; ++question) {
        ASSERT_EQ(everybodyVotes(), "QUIZ graph");
        Press(key::F5);
    }
    ASSERT_EQ(Shown(), "DAY");
    EXPECT_EQ(getRsltCount(Folder + "QUIZ.PQ0"), 3);

    Press(key::Down);
    Press(key::F5);
    ASSERT_EQ(Shown(), "IDEAS");
    Press(key::F5);
    ASSERT_EQ(everybodyVotes(), "IDEAS poll");
    ASSERT_EQ(everybodyVotes(), "IDEAS"); // thanks them
    Press(key::F5);
    ASSERT_EQ(Shown(), "DAY");

    Press(key::F5);
    Press(key::F6);
    ASSERT_EQ(Shown(), "IDEAS graph");
    Press(key::Escape);
    ASSERT_EQ(Shown(), "IDEAS");
    Command(cmd::GoHome);
    ASSERT_EQ(Shown(), "DAY");

    Press(key::Down);
    ExpectBox("GONE.WQM");
    Press(key::F5);
    Press(key::Down);
    Press(key::F5);
    ASSERT_EQ(Shown(), "CLOSING");
    Press(key::F5);
    ASSERT_EQ(everybodyVotes(), "LAST graph");
    Press(key::F5);
    Command(cmd::GoHome);
    ASSERT_EQ(Shown(), "DAY");
    EXPECT_EQ(ActiveView<AgendaVw>()->GetSelectedIndex(), 6);
}

TEST_F(AgendaRun, StopsWhereAPersonDoes)
{
    MakeQuestions("A.WQM", {"Why?"});
    MakeQuestions("B.WQM", {"Why?"});
    MakeQuestions("C.WQM", {"Why?"});
    OpenAgenda({TopicOf("A", "A.WQM"), TopicOf("B", "B.WQM", true), TopicOf("C", "C.WQM", true)});
    Press(key::F5);
    ASSERT_EQ(Shown(), "A poll");
    ExpectBox("keep the votes", control::No);
    ExpectBox("have not been run");
    Press(key::Escape);
    ASSERT_EQ(Shown(), "DAY");
    Press(key::F5);
    ASSERT_EQ(VoteAndGoOn(), "A graph");
    Press(key::F5);
    ASSERT_EQ(Shown(), "B poll");
    ExpectBox("keep the votes", control::No);
    ExpectBox("have not been run");
    Command(cmd::GoHome);
    ASSERT_EQ(Shown(), "DAY");
}

TEST_F(AgendaRun, LeadsBackToTheAgendaHoweverAPersonClosesATopic)
{
    MakeRoster("ROOM", 3);
    MakeList("IDEAS.WLM");
    MakeQuestions("NEXT.WQM", {"Why?"});
    OpenAgenda({TopicOf("Ideas", "IDEAS.WLM"), TopicOf("Next", "NEXT.WQM", true)});
    const auto thankThem = [&] {
        Press(key::F5);
        for (int item = 0; item < 2; ++item) {
            person::Type("121");
            Settle();
        }
        EXPECT_TRUE(ActiveView()->Notice(viewid::EndSegment, 0, false));
    };
    const std::function<void()> ways[] = {
        [&] { Command(cmd::CloseToolView); },
        [&] { Command(cmd::CloseDocument); },
        [&] { ActiveView()->Parent()->Send(msg::Close); },
        [&] { thankThem(), Press(key::Escape); },
    };
    for (const auto& close : ways) {
        Press(key::F5);
        ASSERT_EQ(Shown(), "IDEAS");
        ExpectBox("have not been run");
        close();
        Settle();
        EXPECT_EQ(Shown(), "DAY") << "way " << &close - ways;
    }
}

TEST_F(AgendaRun, ComesBackWithoutAMenuInShowTime)
{
    MakeRoster("ROOM", 3);
    MakeList("IDEAS.WLM");
    OpenAgenda({TopicOf("Ideas", "IDEAS.WLM")});
    Command(cmd::Showtime);
    Press(key::F5);
    ASSERT_EQ(Shown(), "IDEAS");
    Press(key::Escape);
    EXPECT_EQ(Shown(), "DAY");
}

TEST_F(AgendaRun, SaysWhyATopicCannotRun)
{
    MakeQuestions("A.WQM", {"Why?"});
    host::ReplaceFile(Folder + "A.PL0", "votes of a list of that name");
    OpenAgenda({TopicOf("Talk"), TopicOf("A", "A.WQM"), TopicOf("Sub", "SUB.WAM")});
    for (auto [id, mode, words] : {std::tuple{1, runmode::Poll, "runs no tool"},
                                   {2, runmode::Results, "Nobody has voted"},
                                   {2, runmode::ListView, "not run a list"},
                                   {3, runmode::Results, "no graphs of its own"}}) {
        ExpectBox(words);
        EXPECT_FALSE(RunTopic(Agenda(), id, mode, viewmode::Agenda));
    }
}

TEST_F(AgendaRun, ComesBackThroughASubAgendaAndToTheEditor)
{
    MakeQuestions("A.WQM", {"Why?"});
    MakeQuestions("B.WQM", {"Why?"});
    OpenAgenda({TopicOf("A", "A.WQM"), TopicOf("B", "B.WQM", true)}, "SUB.WAM");
    OpenAgenda({TopicOf("Talk"), TopicOf("Sub", "SUB.WAM")});
    Press(key::Down);
    Press(key::F5);
    ASSERT_EQ(Shown(), "SUB");
    Press(key::Enter);
    Press(key::F5);
    EXPECT_EQ(VoteAndGoOn(), "A graph");
    Press(key::F5);
    ASSERT_TRUE(ActiveView<AgnEditVw>());
    Press(key::Escape);
    ASSERT_TRUE(ActiveView<AgendaVw>());
    Command(cmd::GoHome);
    ASSERT_EQ(Shown(), "DAY");
    EXPECT_EQ(ActiveView<AgendaVw>()->GetSelectedIndex(), 1);
    ExpectBox("at the agenda already");
    Command(cmd::GoHome);
}

TEST_F(AgendaRun, PurgesOnlyTheVotesOfItsOwnTopics)
{
    for (const char* file : {"A.PQ0", "A.SQ3", "A.PL0", "OTHER.PQ0", "KEPT.PQ0"})
        host::ReplaceFile(Folder + file, "votes");
    Topic kept = TopicOf("Kept", "KEPT.WQM");
    kept.KeepsData = 1;
    OpenAgenda({TopicOf("A", "A.WQM"), TopicOf("Kept as well", "KEPT.WQM"), kept, TopicOf("Talk"),
                TopicOf("A, once more", "a.wqm")});
    ExpectBox("all topics", control::Yes);
    ExpectBox("go to the trash", control::Yes);
    person::Answer(control::Ok);
    ExpectBox("votes of A.WQM", control::Yes);
    ExpectBox("KEPT.WQM are protected");
    Command(cmd::PurgeAgenda);
    std::vector<std::string> left;
    for (const FileInfo& file : host::ListFolder(Folder, "*.??0"))
        left.push_back(file.Name);
    EXPECT_THAT(left, UnorderedElementsAre("A.PL0", "OTHER.PQ0", "KEPT.PQ0"));
    EXPECT_FALSE(host::FileExists(Folder + "A.SQ3"));
}

TEST_F(AgendaRun, PurgesTheItemsOfAListThatBeginsEmptyWhenAskedTo)
{
    MakeList("IDEAS.WLM");
    auto* list = Open<ListSetDocument>(Folder + "IDEAS.WLM", runmode::Hidden);
    list->Behaviors.ClearItemsOnReset = 1;
    list->SaveLAFLocal();
    Manager().CloseDocument(*list);
    OpenAgenda({TopicOf("Ideas", "IDEAS.WLM")});
    _MtgPurge.BlankLists = true;
    person::Answer(control::Ok);
    ExpectBox("go to the trash", control::Yes);
    ExpectBox("IDEAS.WLM", control::Yes);
    Command(cmd::PurgeTopic);
    EXPECT_FALSE(_MtgPurge.BlankLists);
    EXPECT_EQ(Open<ListSetDocument>(Folder + "IDEAS.WLM")->GetStemCount(), 0);
}

TEST_F(AgendaRun, FollowsAFileThatGetsAnotherName)
{
    const std::string path = OpenAgenda({TopicOf("A", "A.WQM"), TopicOf("List", "A.WLM")}).DocPath();
    Command(cmd::CloseDocument);
    Manager().CheckMeeting("a", "B", tool::Question, true);
    EXPECT_THAT(Manager().Documents(), IsEmpty());
    const Topics topics = Open<AgnSetDocument>(path)->GetTopics();
    EXPECT_EQ(ToolFileOf(topics[0]) + " " + ToolFileOf(topics[1]), "B.WQM A.WLM");
}

TEST_F(AgendaRun, BecomesATemplateWithTheFilesOfItsTopics)
{
    MakeQuestions("A.WQM", {"Why?"});
    host::ReplaceFile(Folder + "A.PQ0", "votes");
    AgnSetDocument& agenda =
        OpenAgenda({TopicOf("A", "A.WQM"), TopicOf("Gone", "GONE.WLM"), TopicOf("Sub", "DAY.WAM")});
    agenda.StoreTopicNote(1, "Note");
    const std::string staging = host::JoinPath(App->GetTempDir(), "");
    ASSERT_TRUE(agenda.MakeTemplate("C:\\PLAN.TAM", {.WithToolFiles = true, .Compress = false}));
    Topics staged;
    loadAgnFile(staging + "PLAN.WAM", staged);
    EXPECT_THAT(staged, ElementsAre(Truly(CanRun), Not(Truly(CanRun)), Not(Truly(CanRun))));
    EXPECT_TRUE(host::FileExists(staging + "A.WQS") && !host::FileExists(staging + "A.PQ0"));

    ASSERT_TRUE(agenda.MakeTemplate("C:\\ONE.TAT", {.WholeAgenda = false, .Compress = false}));
    EXPECT_FALSE(host::FileExists(staging + "PLAN.WAM"));
    ASSERT_TRUE(agenda.LoadTemplateTopic("ONE", "COPY.WQM"));
    const Topic loaded = agenda.GetTopics().at(1);
    std::string note;
    agenda.FetchTopicNote(loaded.Id, note);
    EXPECT_EQ(ToolFileOf(loaded) + " " + note, "COPY.WQM Note");
    EXPECT_TRUE(agenda.MakeTemplate("C:\\PLAN.TAM", {}) && host::FileExists("C:\\PLAN.TAM"));
}

TEST_F(MasterAgenda, FindsEachFileInOneOfTwoFolders)
{
    Topic own = TopicOf("", "A.WQM"), partner = own;
    partner.OwnFolder = 0;
    AgnSetDocument& ofNorth = OpenAgenda({}, "NORTH.WAM");
    EXPECT_EQ(TopicToolPath(ofNorth, own), North + "A.WQM");
    EXPECT_EQ(TopicToolPath(ofNorth, partner), Master + "A.WQM");

    Folder = Master;
    AgnSetDocument& ofMaster = OpenAgenda({own});
    EXPECT_EQ(TopicToolPath(ofMaster, partner), Master + "A.WQM");
    host::ReplaceFile(North + "A.WQM", "the sub-meeting's own");
    EXPECT_EQ(TopicToolPath(ofMaster, own), North + "A.WQM");
    EXPECT_EQ(TopicToolPath(ofNorth, partner), North + "A.WQM") << "to which the votes there belong";

    // Made here, it keeps its locations in the master meeting; one that is brought there loses them, once.
    Manager().CloseMeeting();
    tWAGNSET0x01_tag header;
    loadAgnSet(Master + "DAY.WAM", header);
    host::CopyFile(Master + "DAY.WAM", Master + "BROUGHT.WAM");
    header.ResetLocations = 1;
    saveAgnSet(Master + "BROUGHT.WAM", header);
    Manager().Paths().SetMaster("ANNA", "YEAR.CON");
    ASSERT_TRUE(Manager().OpenMeeting());
    EXPECT_TRUE(Open<AgnSetDocument>(Master + "DAY.WAM")->GetTopics().at(0).OwnFolder);
    EXPECT_FALSE(Open<AgnSetDocument>(Master + "BROUGHT.WAM")->GetTopics().at(0).OwnFolder);
    loadAgnSet(Master + "BROUGHT.WAM", header);
    EXPECT_FALSE(header.ResetLocations);
}

TEST_F(MasterAgenda, FollowsASetThatItSharesToItsNewName)
{
    Topic own = TopicOf("", "A.WQM"), shared = own;
    shared.OwnFolder = 0;
    OpenAgenda({own, shared});
    Command(cmd::CloseDocument);
    const std::string south = Master + "SOUTH\\";
    host::CreateFolder(south);
    for (const std::string& folder : {Master, south})
        for (const FileInfo& file : host::ListFolder(North, "DAY.*"))
            host::CopyFile(North + file.Name, folder + file.Name);
    const auto filesIn = [&](const std::string& folder) {
        Topics topics;
        loadAgnFile(folder + "DAY.WAM", topics);
        return ToolFileOf(topics.at(0)) + " " + ToolFileOf(topics.at(1));
    };
    host::ReplaceFile(south + "A.WQM", "its own");
    host::ReplaceFile(North + "B.WQM", "its own, until now A");
    Manager().CheckMeeting("A", "B", tool::Question, true);
    EXPECT_EQ(filesIn(North), "B.WQM A.WQM");
    EXPECT_EQ(filesIn(Master), "A.WQM A.WQM");

    Manager().CloseMeeting();
    Manager().Paths().SetMaster("ANNA", "YEAR.CON");
    ASSERT_TRUE(Manager().OpenMeeting());
    Manager().CheckMeeting("A", "C", tool::Question, true);
    EXPECT_EQ(filesIn(Master), "C.WQM C.WQM");
    EXPECT_EQ(filesIn(North), "B.WQM C.WQM");
    EXPECT_EQ(filesIn(south), "A.WQM A.WQM") << "which opens its own one";

    host::DeleteFile(south + "A.WQM");
    Manager().CheckMeeting("A", "D", tool::Question, true);
    EXPECT_EQ(filesIn(south), "D.WQM D.WQM") << "which has none any more";
}

// An own topic may name one: whoever copies a sub-meeting does not copy what its master meeting lends.
TEST_F(MasterAgenda, RunsTheSetOfItsMasterMeetingWhereThereIsNoOwnOne)
{
    const AgnSetDocument& agenda = OpenAgenda({});
    const std::pair<const char*, bool> files[] = {{"A.WQM", true},  {"A.WGM", true},  {"A.WLM", true},
                                                  {"A.WPM", false}, {"A.WAM", false}, {"TURBOSET.WQM", false}};
    for (const auto& [file, isLent] : files) {
        const Topic topic = TopicOf("", file);
        host::ReplaceFile(Master + file, "the master meeting's");
        EXPECT_EQ(TopicToolPath(agenda, topic), (isLent ? Master : North) + file);
        host::ReplaceFile(North + file, "its own");
        EXPECT_EQ(TopicToolPath(agenda, topic), North + file);
    }
}

TEST_F(MasterAgenda, FollowsASetThatOnlyOneSubMeetingHas)
{
    OpenAgenda({TopicOf("", "A.WQM")});
    Command(cmd::CloseDocument);
    const std::string agenda = ContentOf(North + "DAY.WAM"), south = Master + "SOUTH\\";
    host::CreateFolder(south);
    host::ReplaceFile(North + "A.WQM", "goes when nothing names it any more");
    host::ReplaceFile(North + "B.WQM", "until now A");
    for (const std::string& other : {std::string(), south, Master}) {
        host::ReplaceFile(Master + "DAY.WAM", agenda);
        if (!other.empty())
            host::ReplaceFile(other + "A.WQM", "another one");
        Manager().CheckMeeting("A", "B", tool::Question, true);
        Topics topics;
        loadAgnFile(Master + "DAY.WAM", topics);
        EXPECT_EQ(ToolFileOf(topics.at(0)), other.empty() ? "B.WQM" : "A.WQM") << other;
        host::DeleteFile(other + "A.WQM");
    }
}
