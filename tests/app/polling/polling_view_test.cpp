// The life of a poll, with questions as what is polled.

#include "app/polling/graph/graph_view.h"
#include "app/polling/keypads/keypad_test_view.h"
#include "app/polling/poll/count_down.h"
#include "app/polling/poll/non_respond.h"
#include "app/polling/poll/poll_result.h"
#include "app/polling/poll/polled_roster.h"
#include "core/app/base_frame.h"
#include "core/app/view_frame.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/results/display_data.h"
#include "info/datafiles/tools/roster.h"
#include "info/meetings/user_manager.h"
#include "info/workspace/documents/poll_selection.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/notifications.h"
#include "platform/host/files/files.h"
#include "tests/simulated/brillix_station.h"
#include "tests/support/poll_fixture.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr uint32_t DataExistsList = 3579, DataSetBox = 6806;
constexpr int StationModel = 7;
constexpr int HalfASecond = 500;

class Poll : public PollFixture
{
protected:
    void SetUp() override
    {
        PollFixture::SetUp();
        Seat(3);
        Set = Open<QstSetDocument>(MakeSet("QUIZ.WQM"));
        AddQuestions(*Set, 3);
        VotePath = Set->GetDataPath();
        Set->Behaviors.PauseRule = pauserule::Never;
        Set->Behaviors.AdvanceWhenAllVoted = 0;
    }

    void Begin(const PollOrder& order = {})
    {
        ActiveView<ToolView>()->Route().StartPolling(order);
        Settle();
    }
    void VoteAndGoOn(std::string_view keys)
    {
        Vote(keys);
        Command(cmd::Advance);
    }
    void Ask(int question, std::string_view keys)
    {
        Begin({.ReturnMode = viewmode::Names, .Request = pollrequest::Single, .ItemId = question});
        VoteAndGoOn(keys);
    }
    static void ChooseNext(const std::string& dataSet)
    {
        person::InNextDialog([=](TDialog& box) {
            person::Choose(box, DataSetBox, dataSet);
            person::Press(box, control::Ok);
        });
    }
    void RepeatFirstAmidASeries()
    {
        Set->Behaviors.PauseRule = pauserule::EachScreen;
        Set->Behaviors.PollDataKeepMode = int16_t(DataExists::Replace);
        Begin();
        VoteAndGoOn("111");
        ExpectBox("again", control::Yes);
        Command(cmd::PollAgain);
    }
    void BeginIn(const std::string& dataSet) // as the box before a series offers them
    {
        ChooseNext(dataSet);
        Begin();
    }
    void LookAt(const std::string& dataSet, uint32_t command)
    {
        ChooseNext(dataSet);
        Command(command);
    }
    std::vector<StoredVotes> Stored() const { return PollFixture::Stored(VotePath); }
    bool AtNames() const { return ActiveView<ToolView>()->IsNamesView() && Set->Views().size() == 1; }

    QstSetDocument* Set = nullptr;
    std::string VotePath;
};

} // namespace

TEST_F(Poll, ShowsEachGraphAndComesBackToTheNames)
{
    Set->Behaviors.PauseRule = pauserule::EachScreen;
    Set->Behaviors.FreqMode = 1;
    Begin();
    for (auto [keys, bars] :
         {std::pair<const char*, std::vector<double>>{"113", {2, 0, 1}}, {"2", {0, 1, 0}}, {"33", {0, 0, 2}}}) {
        ASSERT_TRUE(IsVoting());
        VoteAndGoOn(keys);
        ASSERT_TRUE(ActiveView<GraphView>());
        EXPECT_EQ(Bars(), bars);
        EXPECT_TRUE(KeypadsAreFree());
        Command(cmd::Advance);
    }
    EXPECT_TRUE(AtNames());
    EXPECT_FALSE(Set->SeriesRunning);

    std::string live, rebuilt;
    host::ReadWholeFile(Set->GetDisplayPath(), live);
    ASSERT_TRUE(Set->ComputeDisplayData());
    host::ReadWholeFile(Set->GetDisplayPath(), rebuilt);
    EXPECT_TRUE(live == rebuilt);
}

TEST_F(Poll, TakesOneStepWhenAllVoteWhileABoxIsOpen)
{
    Set->Behaviors.AdvanceWhenAllVoted = 1;
    Begin();
    PollingView* view = ActiveView<PollingView>();
    Vote("1");
    person::InNextDialog([&](TDialog& box) {
        for (char key : std::string("2312")) {
            TCharEvent event = {key};
            view->SendEvent(msg::Char, event);
        }
        Settle();
        EXPECT_THAT(Stored(), IsEmpty());
        person::Press(box, control::No);
    });
    Command(cmd::NextScreen);
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {1, 2, 3}}));
    EXPECT_TRUE(IsVoting());
    EXPECT_EQ(Set->PollItem, 2);

    Vote("1111111");
    EXPECT_EQ(Stored().size(), 2u);
    EXPECT_EQ(Set->PollItem, 3);
}

TEST_F(Poll, WaitsWithItsStepBehindEveryWindowOfTheProgram)
{
    AddQuestions(*Set, 2);
    Set->Behaviors.AdvanceWhenAllVoted = 1;
    Begin();
    PollingView* view = ActiveView<PollingView>();
    const auto allVote = [&] {
        for (char key : std::string("123")) {
            TCharEvent event = {key};
            view->SendEvent(msg::Char, event);
        }
        Settle();
    };
    person::InNextDialog([&](TDialog& box) {
        allVote();
        EXPECT_THAT(Stored(), IsEmpty());
        person::Press(box, control::Cancel);
    });
    Command(cmd::MeetingLookFeel);
    EXPECT_EQ(Stored().size(), 1u);

    Command(cmd::BlankScreen);
    allVote();
    EXPECT_EQ(Stored().size(), 1u);
    Press(key::Escape);
    EXPECT_EQ(Stored().size(), 2u);
    EXPECT_EQ(Set->PollItem, 3);

    App->MainWindow()->Show(ShowAs::Minimized);
    allVote();
    EXPECT_EQ(Stored().size(), 2u);
    App->MainWindow()->Show(ShowAs::Normal);
    Settle();
    EXPECT_EQ(Stored().size(), 3u);

    dynamic_cast<TMDIChild*>(view->Parent())->Minimize();
    allVote();
    EXPECT_EQ(Stored().size(), 3u);
    view->BringToFront();
    Settle();
    EXPECT_EQ(Stored().size(), 4u);
    EXPECT_EQ(Set->PollItem, 5);
}

TEST_F(Poll, TakesASecondPressForADoubleClickUntilSomebodyHasVoted)
{
    const int64_t begun = host::Milliseconds();
    Begin();
    person::Key(key::F5);
    Settle();
    if (host::Milliseconds() - begun >= HalfASecond)
        GTEST_SKIP() << "This machine is too busy for a double click";
    EXPECT_THAT(Stored(), IsEmpty());
    person::Type("2");
    Press(key::F5);
    EXPECT_EQ(Stored().back().Votes, (std::vector<int16_t>{2, NoVote, NoVote}));
}

TEST_F(Poll, BeginsNotWhereItsVotesCouldNotBeStored)
{
    Begin({.Request = pollrequest::Single, .ItemId = 1});
    VoteAndGoOn("123");
    ASSERT_EQ(host::SetReadOnly(VotePath, true), FileError::None);
    ExpectBox("is locked");
    Begin({.Request = pollrequest::Single, .ItemId = 2});
    EXPECT_TRUE(AtNames());
    ASSERT_EQ(host::SetReadOnly(VotePath, false), FileError::None);

    ASSERT_TRUE(Manager().MtgIni()->SetFileLock(true)); // a new data set would have a file that no lock has met
    ExpectBox("is locked");
    Begin({.Request = pollrequest::Single, .ItemId = 2});
    EXPECT_TRUE(AtNames());
    ASSERT_TRUE(Manager().MtgIni()->SetFileLock(false));
    Begin({.Request = pollrequest::Single, .ItemId = 2});
    EXPECT_TRUE(IsVoting());
}

TEST_F(Poll, ReplacesNothingWhereNobodyVotes)
{
    Begin({.Request = pollrequest::Single, .ItemId = 1});
    VoteAndGoOn("123");
    const std::vector<StoredVotes> before = Stored();
    for (DataExists mode : {DataExists::Replace, DataExists::AddRun}) {
        Set->Behaviors.PollDataKeepMode = int16_t(mode);
        for (uint32_t way : {cmd::Advance, cmd::EndPoll}) {
            Begin({.Request = pollrequest::Single, .ItemId = 1});
            ASSERT_TRUE(IsVoting());
            if (way == cmd::EndPoll)
                ExpectBox("ends the poll", control::Yes);
            Command(way);
            EXPECT_TRUE(AtNames());
            EXPECT_EQ(Stored(), before);
        }
    }
}

TEST_F(Poll, EndedBeforeAnybodyHasVotedLeavesItsScreenMissing)
{
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"end", [&] { Command(cmd::EndPoll); }},
        {"the window's button", [&] { ActiveView()->Parent()->Send(msg::Close); }},
        {"the document closes", [&] { EXPECT_TRUE(Manager().CloseOtherDocs(nullptr)); }},
        {"the program closes", [&] { EXPECT_TRUE(App->NotifyAllViews(vn::AppClosing) && Command(cmd::EndPoll)); }},
    };
    Begin();
    VoteAndGoOn("111");
    for (const auto& [name, go] : ways) {
        SCOPED_TRACE(name);
        ASSERT_EQ(Set->PollItem, 2);
        ASSERT_TRUE(IsVoting());
        ExpectBox("keep the votes", control::Yes);
        go();
        Settle();
        EXPECT_EQ(Stored().size(), 1u);
        Set = Open<QstSetDocument>(Folder + "QUIZ.WQM");
        person::Answer(control::Ok); // only what is missing
        Begin();
    }
    EXPECT_EQ(Set->PollItem, 2);
}

TEST_F(Poll, CountsAgainBehindTheBoxesBeforeItsGraph)
{
    Ask(1, "123");
    Set->Behaviors.PollDataKeepMode = int16_t(DataExists::Replace);
    const auto showGraph = [&](uint32_t nobody, uint32_t graph, std::string_view meanwhile) {
        PollingView* view = ActiveView<PollingView>();
        ExpectBox("save it anyway", nobody);
        person::InNextDialog([=](TDialog& box) {
            for (char key : meanwhile) {
                TCharEvent event = {key};
                view->SendEvent(msg::Char, event);
            }
            person::Press(box, graph);
        });
        Command(cmd::ShowGraph);
    };
    Begin({.Request = pollrequest::Single, .ItemId = 1});
    showGraph(control::Yes, control::No, "");
    ASSERT_TRUE(IsVoting());
    Command(cmd::Advance); // here nobody has said that the old votes go
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {1, 2, 3}}));

    Begin({.Request = pollrequest::Single, .ItemId = 1});
    showGraph(control::No, control::Yes, "33");
    EXPECT_TRUE(ActiveView<GraphView>());
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {3, 3, NoVote}}));
}

TEST_F(Poll, ReplacesVotesOnlyForWhoeverMay)
{
    Manager().Users().SetAccessLevel(eAccessLevel::Author);
    Begin();
    VoteAndGoOn("123");
    ExpectBox("All responses have not been received", control::Yes);
    Command(cmd::PreviousScreen);
    ExpectBox("Data for this question already exists", control::Yes);
    ExpectBox("access level", control::Cancel);
    Command(cmd::Advance);
    EXPECT_FALSE(IsVoting());
    Command(cmd::EndPoll);

    Set->Behaviors.PollDataKeepMode = int16_t(DataExists::Replace);
    for (int request : {pollrequest::Series, pollrequest::Single}) {
        ExpectBox("access level", control::Cancel);
        Begin({.Request = request, .ItemId = 1});
        ASSERT_TRUE(AtNames());
    }
    Set->Behaviors.PauseRule = pauserule::EachScreen;
    Begin({.Request = pollrequest::Single, .ItemId = 2});
    VoteAndGoOn("1");
    ExpectBox("vote on this question again", control::Yes);
    ExpectBox("access level", control::Cancel); // and no other
    Command(cmd::PollAgain);
    EXPECT_FALSE(IsVoting());
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {1, 2, 3}}, StoredVotes{2, 1, {1, NoVote, NoVote}}));
}

TEST_F(Poll, LeadsToNoEditorForWhoeverMayNotEdit)
{
    Manager().Users().SetAccessLevel(eAccessLevel::Presenter);
    Begin();
    ExpectBox("access level", control::Cancel);
    Command(cmd::EditShownQuestion);
    EXPECT_TRUE(IsVoting());
    Vote("123");
    Command(cmd::GraphFirst);
    for (uint32_t command : {cmd::EditShownQuestion, cmd::GraphLabels}) {
        ExpectBox("access level", control::Cancel);
        Command(command);
    }
    for (uint32_t editor : {viewid::QuestionEditor, viewid::GraphLabelEditor})
        EXPECT_FALSE(Set->QueryView(editor));
    EXPECT_FALSE(person::IsAnswerLeft());
}

TEST_F(Poll, ReplacesTheRunOfAGraphOnlyOnItsOwnScreen)
{
    Set->Behaviors.PollDataKeepMode = int16_t(DataExists::AddRun);
    for (int item : {1, 2, 1, 2}) {
        Begin({.Request = pollrequest::Single, .ItemId = int16_t(item)});
        VoteAndGoOn("1");
    }
    Set->Behaviors.PauseRule = pauserule::EachScreen;
    Begin({.Request = pollrequest::Loop});
    VoteAndGoOn("2");
    Command(cmd::GraphFirst);
    Set->Behaviors.PollDataKeepMode = int16_t(DataExists::Replace);
    ExpectBox("again", control::Yes);
    Command(cmd::PollAgain); // the first run of the first question
    ExpectBox("All responses have not been received", control::Yes);
    Command(cmd::NextScreen);
    ExpectBox("Data for this question already exists", control::Yes);
    Command(cmd::Advance);
    VoteAndGoOn("3");
    EXPECT_EQ(Stored()[1], (StoredVotes{2, 1, {1, NoVote, NoVote}}));
    EXPECT_EQ(Stored()[3], (StoredVotes{2, 2, {3, NoVote, NoVote}}));
}

TEST_F(Poll, SaysInTheStatusLineHowToGoOnButNotToTheAudience)
{
    const auto line = [&] {
        App->Frame->StatusBar()->IdleAction(0);
        return App->Frame->StatusBar()->Text();
    };
    EXPECT_THAT(line(), testing::HasSubstr("F5 polls"));
    Begin();
    EXPECT_THAT(line(), testing::MatchesRegex("User: [^|]*\\| *Type the number of an answer[^|]*"));
    Command(cmd::Showtime);
    EXPECT_THAT(line(), testing::StrCaseEq("User: ANNA"));
}

TEST_F(Poll, GoesOnWhenTimeIsUp)
{
    Set->Behaviors.AdvanceOnTimeout = 1;
    Set->LookFeel.CountDown = 3;
    Set->LookFeel.CountDownSeconds = 1;
    Begin({.Request = pollrequest::Single, .ItemId = 2});
    EXPECT_TRUE(Soon([&] { return AtNames(); })); // on a busy machine the second is over before anybody can vote
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{2, 1, {NoVote, NoVote, NoVote}}));
}

TEST_F(Poll, StaysWhenTimeIsUpUnlessItIsToldToGoOn)
{
    Set->LookFeel.CountDown = 3;
    Set->LookFeel.CountDownSeconds = 1;
    Begin({.Request = pollrequest::Single, .ItemId = 2});
    CountDown longer([] {});
    longer.Set(2);
    longer.Run(true);
    EXPECT_TRUE(Soon([&] { return longer.IsUp(); }));
    EXPECT_TRUE(IsVoting());
}

TEST(CountDown, RestsAndGoesOnWhereItWas)
{
    CountDown clock([] {});
    clock.Set(60);
    clock.Run(true);
    ASSERT_TRUE(Soon([&] { return clock.Left() < clock.Length(); }));
    const int before = clock.Left();
    clock.Run(false);
    const int resting = clock.Left();
    EXPECT_LE(resting, before);
    host::Sleep(200);
    EXPECT_EQ(clock.Left(), resting);
    clock.Run(true);
    EXPECT_LE(clock.Left(), resting);
}

TEST_F(Poll, TakesUpACountDownThatIsSetWhilePeopleVote)
{
    Set->Behaviors.AdvanceOnTimeout = 1;
    Begin({.Request = pollrequest::Single, .ItemId = 2});
    Vote("3");
    Set->LookFeel.CountDown = 3;
    Set->LookFeel.CountDownSeconds = 1;
    EXPECT_TRUE(Soon([&] {
        Set->NotifyViews(vn::LookFeel); // time and again, which does not begin it anew
        return AtNames();
    }));
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{2, 1, {3, NoVote, NoVote}}));
}

TEST_F(Poll, WithScreensThatWaitGivesEachItsRunAndReplacesNoneUnasked)
{
    Set->Behaviors.PollStartMode = 1;
    Begin();
    for (const char* keys : {"1", "2", "3"}) {
        EXPECT_FALSE(IsVoting());
        Command(cmd::Advance);
        VoteAndGoOn(keys);
    }
    const std::vector<StoredVotes> first = {{1, 1, {1, -1, -1}}, {2, 1, {2, -1, -1}}, {3, 1, {3, -1, -1}}};
    EXPECT_EQ(Stored(), first);

    person::InNextDialog([](TDialog& box) {
        person::Choose(box, DataExistsList, "Poll again as another run, and keep the votes");
        person::Press(box, control::Ok);
    });
    Begin({.Request = pollrequest::Single, .ItemId = 1});
    Command(cmd::Advance);
    VoteAndGoOn("22");
    ASSERT_EQ(Stored().size(), 4u);
    EXPECT_EQ(Stored()[0], first[0]);
    EXPECT_EQ(Stored()[3], (StoredVotes{1, 2, {2, 2, NoVote}}));

    person::Answer(control::Cancel);
    Begin();
    EXPECT_TRUE(AtNames());
    EXPECT_EQ(Stored().size(), 4u);
}

TEST_F(Poll, KeepsVotesThatCannotBeStoredUntilTheyAre)
{
    Begin();
    VoteAndGoOn("111");
    Vote("232");
    host::SetReadOnly(VotePath, true);
    ExpectBox("could not be stored");
    Command(cmd::Advance);
    ExpectBox("ends the series", control::Yes);
    ExpectBox("could not be stored");
    Command(cmd::EndPoll);
    EXPECT_EQ(Set->PollItem, 2);
    host::SetReadOnly(VotePath, false);
    host::SetReadOnly(Set->GetDisplayPath(), true); // which is only a copy
    Command(cmd::Advance);
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {1, 1, 1}}, StoredVotes{2, 1, {2, 3, 2}}));
    EXPECT_EQ(Set->PollItem, 3);
}

TEST_F(Poll, TakesTheActiveRosterAndLeavesTheVotesOfOtherPeopleWhole)
{
    Ask(1, "123");
    MakeRoster("OTHER", 5);
    Set->TurnToActiveRoster();
    Ask(1, "11111");
    Ask(2, "22222");
    const std::string others = Set->GetDataPath();
    Manager().Paths().SetActiveRoster("ROOM");
    Set->TurnToActiveRoster();
    Ask(2, "232");
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {1, 2, 3}}, StoredVotes{2, 1, {2, 3, 2}}));
    EXPECT_THAT(PollFixture::Stored(others),
                ElementsAre(StoredVotes{1, 1, {1, 1, 1, 1, 1}}, StoredVotes{2, 1, {2, 2, 2, 2, 2}}));
}

TEST_F(Poll, AsksWhatBecomesOfTheVotesOfOthersWhateverIsPreset)
{
    Ask(1, "123");
    MakeRoster("OTHER", 3);
    Set->TurnToActiveRoster();
    Ask(1, "111");
    for (DataExists preset : {DataExists::Replace, DataExists::AddRun}) {
        Set->Behaviors.PollDataKeepMode = int16_t(preset);
        LookAt("Data set 1 (ROOM)", cmd::ShowGraph);
        Command(cmd::Advance);
        person::InNextDialog([](TDialog& box) {
            EXPECT_EQ(static_cast<TComboBox*>(box.Item(DataSetBox))->GetSelString(), "Data set 2 (OTHER)");
            person::Press(box, control::Cancel);
        });
        Begin();
        EXPECT_FALSE(IsVoting());

        ChooseToAskIn("Data set 2 (OTHER)");
        person::Answer(control::Ok); // keeps those on the first screen
        Begin();
        EXPECT_EQ(Set->PollItem, 2);
        EndSeries();
    }
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {1, 2, 3}}));

    Manager().Paths().SetActiveRoster(""); // as in old meetings, where polls go on with the people who have voted
    person::InNextDialog([](TDialog& box) {
        EXPECT_EQ(static_cast<TComboBox*>(box.Item(DataSetBox))->GetSelString(), "Data set 2 (OTHER)");
        person::Press(box, control::Cancel);
    });
    Begin();
}

TEST_F(Poll, ShowsTheSameQuestionWhenItsGraphGoesToAnotherDataSet)
{
    Ask(1, "111");
    Ask(2, "222");
    BeginIn("Data set 2 (new)");
    ExpectBox("All responses have not been received", control::Yes);
    Command(cmd::NextScreen);
    Command(cmd::Advance);
    VoteAndGoOn("333"); // on the first question that is there
    EndSeries();
    LookAt("Data set 2 (ROOM)", cmd::ShowGraph);
    ASSERT_THAT(Bars(), ElementsAre(0, 0, 100));
    LookAt("Data set 1 (ROOM)", cmd::GraphDataSet);
    EXPECT_THAT(Bars(), ElementsAre(0, 100, 0));
}

TEST_F(Poll, IsNotPurgedBehindItsGraph)
{
    Ask(1, "123");
    Command(cmd::ShowGraph);
    for (uint32_t purge : {cmd::PurgeFile, cmd::PurgeMeeting}) {
        ExpectBox("close the graph view");
        Command(purge);
    }
    EXPECT_EQ(Stored().size(), 1u);
}

TEST_F(Poll, AsksBeforeItWalksAwayFromVotesOrOntoThem)
{
    Begin();
    EXPECT_FALSE(Command(cmd::PreviousScreen));
    VoteAndGoOn("111");
    Vote("222");
    ExpectBox("not stored", control::Yes);
    Command(cmd::PreviousScreen);
    ExpectBox("Data for this question already exists", control::No);
    Command(cmd::Advance);
    EXPECT_FALSE(IsVoting());
    ExpectBox("Data for this question already exists", control::Yes);
    Command(cmd::Advance);
    VoteAndGoOn("3");
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {3, NoVote, NoVote}}));
    EXPECT_EQ(Set->PollItem, 2);
}

TEST_F(Poll, AgainFromTheGraphAsksAndComesBackToItAndThenToTheSeries)
{
    Set->Behaviors.PauseRule = pauserule::EachScreen;
    Begin();
    VoteAndGoOn("111");
    Command(cmd::Advance);
    VoteAndGoOn("222");
    Command(cmd::GraphPrevious);
    ExpectBox("again", control::No);
    Command(cmd::PollAgain);
    ASSERT_TRUE(ActiveView<GraphView>());

    ExpectBox("again", control::Yes);
    person::Answer(control::Ok);
    Command(cmd::PollAgain);
    VoteAndGoOn("33");
    EXPECT_THAT(Bars(), ElementsAre(0, 0, 100));
    EXPECT_EQ(Stored().back(), (StoredVotes{1, 2, {3, 3, NoVote}}));
    Command(cmd::Advance);
    EXPECT_TRUE(IsVoting());
    EXPECT_EQ(Set->PollItem, 3);
}

TEST_F(Poll, AgainOutsideASeriesLeadsBackToTheGraphWhenItIsCancelled)
{
    Set->Behaviors.PauseRule = pauserule::EachScreen;
    Begin({.Request = pollrequest::Single, .ItemId = 2});
    VoteAndGoOn("111");
    ExpectBox("again", control::Yes);
    person::Answer(control::Cancel);
    Command(cmd::PollAgain);
    ASSERT_TRUE(ActiveView<GraphView>());
    Command(cmd::Advance);
    EXPECT_TRUE(AtNames());
}

TEST_F(Poll, AgainFromAGraphReplacesTheRunThatShows)
{
    Set->Behaviors.PollDataKeepMode = int16_t(DataExists::AddRun);
    for (const char* keys : {"111", "222"}) {
        Begin({.Request = pollrequest::Single, .ItemId = 1});
        VoteAndGoOn(keys);
    }
    Set->Behaviors.PollDataKeepMode = int16_t(DataExists::Replace);
    for (const auto& [edits, keys] : {std::pair(false, "333"), {true, "123"}}) {
        Command(cmd::ShowGraph);
        Command(cmd::GraphFirst);
        ExpectBox("again", control::Yes);
        Command(cmd::PollAgain);
        if (edits) {
            ExpectBox("edit it now", control::Yes);
            Command(cmd::EditShownQuestion);
            Command(cmd::Advance);
            ASSERT_TRUE(IsVoting());
        }
        VoteAndGoOn(keys);
        EXPECT_EQ(Stored()[0], (StoredVotes{1, 1, {int16_t(keys[0] - '0'), int16_t(keys[1] - '0'), 3}}));
        EXPECT_EQ(Stored()[1], (StoredVotes{1, 2, {2, 2, 2}}));
    }
}

TEST_F(Poll, AgainFromAGraphThatIsGivenUpLeadsBackToThatGraph)
{
    Set->Behaviors.PauseRule = pauserule::EachScreen;
    Begin();
    for (const char* keys : {"111", "222", "333"}) {
        VoteAndGoOn(keys);
        Command(cmd::GraphFirst);
        ExpectBox("again", control::Yes);
        person::Answer(control::Cancel);
        Command(cmd::PollAgain);
        ASSERT_TRUE(ActiveView<GraphView>());
        EXPECT_THAT(Bars(), ElementsAre(100, 0, 0)) << keys;
        Command(cmd::Advance);
    }
}

TEST_F(Poll, BegunAnewForgetsWhatWasPressed)
{
    Begin({.Request = pollrequest::Single, .ItemId = 1});
    Vote("123");
    Command(cmd::VoteAgain);
    VoteAndGoOn("2");
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {2, NoVote, NoVote}}));
}

TEST_F(Poll, TakesTheZeroKeyForAnAnswerAndAnAbstentionForNone)
{
    constexpr int16_t byTen = 1, byZero = 2;
    Set->Behaviors.PauseRule = pauserule::EachScreen;
    const struct
    {
        int16_t ZeroKey, AbstainMode;
        int Correct;
        const char* Keys;
        int Respondents, Abstentions;
        float PercentCorrect;
    } cases[] = {{1, 0, 0, "zz2", 3, -1, 200 / 3.0f}, {0, byTen, 1, "130", 2, 1, 50}, {0, byZero, 3, "3z1", 2, 1, 50}};
    for (int16_t id = 1; const auto& one : cases) {
        SCOPED_TRACE(one.Keys);
        tWQUESTION0x01_tag question;
        Set->LoadQuestion(id, question);
        question.Choice.Kind = pollkind::CorrectAnswer;
        question.Choice.ZeroKey = one.ZeroKey;
        question.Choice.HighestKey = int16_t(3 - one.ZeroKey);
        question.Choice.AbstainMode = one.AbstainMode;
        question.Choice.CorrectKeys = int16_t(1 << one.Correct);
        ASSERT_TRUE(Set->SaveQuestion(question));
        Begin({.Request = pollrequest::Single, .ItemId = id++});
        VoteAndGoOn(one.Keys);
        ASSERT_TRUE(ActiveView<GraphView>());
        const DataBoxValues box = ActiveView<GraphView>()->Engine().GetDataBoxValues();
        EXPECT_EQ(box.Respondents, one.Respondents);
        EXPECT_EQ(box.Abstentions, one.Abstentions);
        EXPECT_FLOAT_EQ(box.Average, one.PercentCorrect);
        Command(cmd::Advance);
    }
}

TEST_F(Poll, FreesTheKeypadsOnEveryWayOut)
{
    struct Way
    {
        const char* Name;
        std::vector<uint32_t> Answers;
        std::function<void()> Go;
        size_t Records;
    };
    Set->Behaviors.PollDataKeepMode = int(DataExists::AddRun);
    const Way ways[] = {
        {"end, dropping", {control::No}, [&] { Command(cmd::EndPoll); }, 0},
        {"the window's button", {control::Yes}, [&] { ActiveView()->Parent()->Send(msg::Close); }, 1},
        {"graph",
         {control::Yes, control::Yes},
         [&] {
             Command(cmd::ShowGraph);
             EXPECT_TRUE(KeypadsAreFree());
             Command(cmd::EndSeries);
         },
         2},
        {"editor",
         {control::Yes, control::Yes},
         [&] {
             Command(cmd::EditShownQuestion);
             EXPECT_TRUE(KeypadsAreFree());
             Command(cmd::Advance);
             EXPECT_TRUE(IsVoting());
             Command(cmd::EndPoll);
         },
         2},
        {"program end",
         {control::Yes},
         [&] {
             EXPECT_TRUE(App->NotifyAllViews(vn::AppClosing));
             EXPECT_TRUE(KeypadsAreFree());
             Command(cmd::EndPoll);
         },
         3},
    };
    for (const Way& way : ways) {
        SCOPED_TRACE(way.Name);
        Begin();
        Vote("1");
        EXPECT_FALSE(KeypadsAreFree());
        for (uint32_t answer : way.Answers)
            person::Answer(answer);
        way.Go();
        Settle();
        EXPECT_TRUE(KeypadsAreFree());
        EXPECT_EQ(Stored().size(), way.Records);
        ASSERT_TRUE(AtNames());
    }
}

TEST_F(Poll, AsksOnceWhetherItsSeriesShallEndWithTheProgram)
{
    Begin();
    Vote("1");
    person::Answer(control::Yes);
    Command(cmd::ShowGraph);
    ExpectBox("A series of polls is running", control::No);
    EXPECT_FALSE(App->AllViewsAgree(vn::AppClosing));
    EXPECT_TRUE(ActiveView()->Notice(viewid::Graph, 0, false));
}

TEST_F(Poll, AsksWhoeverClosesTheProgramOnlyAboutTheVotes)
{
    Begin();
    Vote("1");
    App->ConfirmExit = true;
    ExpectBox("close Zentara", control::Yes);
    ExpectBox("keep the votes", control::Cancel);
    EXPECT_FALSE(App->CanClose());
    App->ConfirmExit = false;
    EXPECT_TRUE(IsVoting() && Set->SeriesRunning);
}

TEST_F(Poll, GoesOnWhenAnUnsavedTextKeepsItsWindowsOpen)
{
    Begin({.ReturnMode = viewmode::Names, .Request = pollrequest::Single, .ItemId = 1});
    Vote("12");
    ztbseview* poll = ActiveView();
    auto* other = Open<QstSetDocument>(MakeSet("OTHER.WQM"));
    AddQuestions(*other, 1);
    ASSERT_TRUE(other->OpenQuestionEditor(1, pollkind::LabelChoices, -1));
    Settle();
    person::Type("Which ");
    App->ConfirmExit = false;
    ExpectBox("question has been changed", control::Cancel);
    EXPECT_FALSE(App->CanClose());
    poll->BringToFront();
    ExpectBox("question has been changed", control::Cancel);
    EXPECT_FALSE(Manager().CloseOtherDocs(nullptr));
    poll->BringToFront();
    ExpectBox("question has been changed", control::Cancel);
    poll->cmGoHome();
    ExpectBox("question has been changed", control::No);
    ExpectBox("votes", control::Cancel);
    ActiveView()->cmGoHome();
    ASSERT_TRUE(Manager().NewToolDocument(tool::Question));
    ExpectBox("question has been changed", control::No);
    ExpectBox("holds nothing yet", control::Cancel);
    EXPECT_FALSE(App->MDIClient->CloseChildren());
    poll->BringToFront();
    Command(cmd::Advance);
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {1, 2, NoVote}}));
}

TEST_F(Poll, StoresTheLastKeysOnEveryWayThatKeepsVotes)
{
    simulated::BrillixStation station;
    station.Line.ConnectTo(1);
    Seat(20, DataSource::Keypads, StationModel);
    MakeRoster("HALL", 20);
    const auto press = [&](const std::string& key) {
        for (int remote = 1; remote <= 20; ++remote)
            station.Press(remote, key);
    };
    struct Way
    {
        const char* Name;
        bool Asks;
        std::function<void()> Go;
    };
    const Way ways[] = {
        {"go on", false, [&] { Command(cmd::Advance); }},
        {"end", true, [&] { Command(cmd::EndPoll); }},
        {"the window's button", true, [&] { ActiveView()->Parent()->Send(msg::Close); }},
    };
    Set->Behaviors.PollDataKeepMode = int(DataExists::AddRun);
    for (const Way& way : ways) {
        SCOPED_TRACE(way.Name);
        Begin({.Request = pollrequest::Single, .ItemId = 1});
        ASSERT_TRUE(Soon([&] { return station.Light(1) != 'g'; })); // of the last screen
        ASSERT_TRUE(Soon([&] { return press("2"), station.Light(1) == 'g'; }));
        press("3");
        if (way.Asks)
            person::Answer(control::Yes);
        way.Go();
        Settle();
        ASSERT_FALSE(Stored().empty());
        EXPECT_EQ(Stored().back().Votes, std::vector<int16_t>(20, 3));
        EXPECT_EQ(station.Confirmed(20), "3");
    }
    EXPECT_EQ(Stored().size(), std::size(ways));
}

TEST_F(Poll, StaysOpenWhileTheStationHoldsVotesAndDoesNotAnswer)
{
    simulated::BrillixStation station;
    station.Line.ConnectTo(1);
    Seat(4, DataSource::Keypads, StationModel);
    MakeRoster("HALL", 4);
    const auto vote = [&] {
        ASSERT_TRUE(Soon([&] { return station.Light(1) != 'g'; })); // of the last screen
        ASSERT_TRUE(Soon([&] { return station.Press(1, "2"), station.Light(1) == 'g'; }));
    };
    const auto voteAndPullPlug = [&] {
        vote();
        station.Line.PullPlug();
        station.Press(2, "3");
    };
    Begin();
    voteAndPullPlug();
    person::InNextDialog([&](TDialog& box) {
        station.Line.Mend();
        person::Press(box, control::Retry);
    });
    Command(cmd::Advance);
    EXPECT_TRUE(IsVoting());
    EXPECT_THAT(Stored(), IsEmpty());
    Command(cmd::Advance);
    ASSERT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {2, 3, NoVote, NoVote}}));

    EndSeries();

    for (uint32_t answer : {control::Abort, control::Ignore}) {
        station.Line.Mend();
        Begin({.Request = pollrequest::Single, .ItemId = 3});
        voteAndPullPlug();
        ExpectBox("No base station answers on COM1", answer);
        if (answer == control::Abort)
            ExpectBox("keep the votes", control::No);
        Command(cmd::Advance);
        Settle();
        EXPECT_TRUE(KeypadsAreFree());
        EXPECT_EQ(Stored().size(), answer == control::Abort ? 1 : 2);
    }
    EXPECT_EQ(Stored().back(), (StoredVotes{3, 1, {2, NoVote, NoVote, NoVote}}));

    // Once it has answered again, it is missed as before.
    station.Line.Mend();
    Begin({.Request = pollrequest::Single, .ItemId = 2});
    vote();
    Command(cmd::Advance);
    station.Line.PullPlug();
    person::InNextDialog([](TDialog& box) {
        person::Choose(box, DataExistsList, "Poll again as another run, and keep the votes");
        person::Press(box, control::Ok);
    });
    Begin({.Request = pollrequest::Single, .ItemId = 2});
    ExpectBox("No base station answers on COM1", control::Abort);
    Command(cmd::Advance);
}

TEST_F(Poll, ThatIsGivenUpWithoutTheStationMissesItNextTime)
{
    simulated::BrillixStation station;
    station.Line.ConnectTo(1);
    Seat(4, DataSource::Keypads, StationModel);
    MakeRoster("HALL", 4);
    Begin({.Request = pollrequest::Single, .ItemId = 3});
    ASSERT_TRUE(Soon([&] { return station.Press(1, "2"), station.Light(1) == 'g'; }));
    station.Line.PullPlug();
    ExpectBox("No base station answers on COM1", control::Abort);
    ExpectBox("keep the votes", control::Yes);
    Command(cmd::Advance);
    Settle();
    ASSERT_EQ(Stored().size(), 1u);
    Begin({.Request = pollrequest::Single, .ItemId = 2});
    ExpectBox("No base station answers on COM1", control::Abort);
    Command(cmd::Advance);
}

TEST_F(Poll, CountsWhatTheStationHeldWhenTimeWasUp)
{
    simulated::BrillixStation station;
    station.Line.ConnectTo(1);
    Seat(4, DataSource::Keypads, StationModel);
    MakeRoster("HALL", 4);
    Set->Behaviors.AdvanceOnTimeout = 1;
    Begin({.Request = pollrequest::Single, .ItemId = 2});
    ASSERT_TRUE(Soon([&] { return station.Press(1, "2"), station.Light(1) == 'g'; }));
    station.Line.PullPlug();
    station.Press(2, "3");
    person::InNextDialog([&](TDialog& box) {
        station.Line.Mend();
        person::Press(box, control::Retry);
    });
    Set->LookFeel.CountDown = 3;
    Set->LookFeel.CountDownSeconds = 1;
    Set->NotifyViews(vn::LookFeel);
    EXPECT_TRUE(Soon([&] { return AtNames(); }));
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{2, 1, {2, 3, NoVote, NoVote}}));
}

TEST_F(Poll, AdmitsWhoComesLateBesideVotesThatAreThere)
{
    simulated::BrillixStation station;
    station.Line.ConnectTo(1);
    Seat(4, DataSource::Keypads, StationModel);
    MakeRoster("EARLY", 3);
    for (int question : {1, 2}) {
        Begin({.Request = pollrequest::Single, .ItemId = question});
        ASSERT_TRUE(Soon([&] { return station.Light(1) != 'g'; }));
        for (int remote = 1; remote <= question + 2; ++remote)
            ASSERT_TRUE(
                Soon([&] { return station.Press(remote, "2"), station.Light(remote) == (remote < 4 ? 'g' : 'r'); }));
        Command(cmd::ExpandRoster);
        Command(cmd::Advance);
    }
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {2, 2, 2, NoVote}}, StoredVotes{2, 1, {2, 2, 2, 2}}));
}

TEST_F(Poll, DoesNotBeginWithoutKeypadsAndErasesNothing)
{
    Begin({.Request = pollrequest::Single, .ItemId = 1});
    VoteAndGoOn("1");
    {
        const VoteLoan other = Program().AcquireVoteManager(App->MainWindow()->Handle());
        ExpectBox("in use");
        Begin();
        EXPECT_TRUE(AtNames());
    }
    tWPADDEFS0x01_tag table = Manager().KeypadTable();
    table.DataSource = DataSource::Keypads;
    Manager().SetKeypadTable(table);
    ExpectBox("Brillix");
    Begin();
    EXPECT_TRUE(AtNames());
    EXPECT_EQ(Stored().size(), 1u);
}

TEST_F(Poll, ShowsWhoIsMissingAndCanStopExpectingThem)
{
    Set->LookFeel.AutoNonResponders = 2;
    Set->LookFeel.NonResponderLimit = 2;
    Begin();
    Vote("12");
    const auto* missing = dynamic_cast<NonRespond*>(ActiveView()->Children().back());
    ASSERT_TRUE(missing);
    EXPECT_THAT(missing->Lines(), ElementsAre(TextPanel::Line{"3", ""}));
    person::Look(*ActiveView(), "poll-missing");

    Command(cmd::ShrinkRoster);
    VoteAndGoOn("123");
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {1, 2, NoVote}}, StoredVotes{2, 1, {3, 2, NoVote}}));
}

TEST_F(Poll, GoesSubsetBySubsetAndRoundALoop)
{
    auto names = Set->LoadQuestionNames();
    names[0].Subsets = 2, names[1].Subsets = 3, names[2].Subsets = 1, names[2].Active = 0;
    Set->SaveQuestionPlaces(names);
    tWSUBSET0x02_tag& subsets = Set->InitSubsets();
    subsets.Count = 2;
    subsets.Subsets[0] = {.Number = 0, .Active = 1};
    subsets.Subsets[1] = {.Number = 1, .Active = 1};
    Set->Behaviors.OpenAction = qstopen::BySubset;
    Set->Behaviors.PollDataKeepMode = int(DataExists::AddRun);
    Begin({.Request = pollrequest::Loop});
    for (int screen = 0; screen < 4; ++screen)
        VoteAndGoOn("1");
    std::vector<std::pair<int, int>> order;
    for (const StoredVotes& record : Stored())
        order.emplace_back(record.Item, record.Run);
    EXPECT_THAT(order, ElementsAre(std::pair{2, 1}, std::pair{1, 1}, std::pair{2, 2}, std::pair{2, 3}));
}

TEST_F(Poll, SaysSoWhenNoSubsetHoldsAQuestion)
{
    Set->Behaviors.OpenAction = qstopen::BySubset;
    person::Answer(control::Ok);
    Begin();
    EXPECT_FALSE(person::IsAnswerLeft());
    EXPECT_FALSE(Set->SeriesRunning);
}

TEST_F(Poll, PausesWithTheGraphOfTheSubsetBeingPolled)
{
    auto names = Set->LoadQuestionNames();
    names[0].Subsets = 1, names[1].Subsets = 2, names[2].Subsets = 2;
    Set->SaveQuestionPlaces(names);
    tWSUBSET0x02_tag& subsets = Set->InitSubsets();
    subsets.Count = 2;
    subsets.Subsets[0] = {.Number = 0, .Active = 1};
    subsets.Subsets[1] = {.Number = 1, .Active = 1};
    Set->Behaviors.OpenAction = qstopen::BySubset;
    Set->Behaviors.PauseRule = pauserule::EachScreen;
    Set->Behaviors.SeqFirstGraphSubset = -1;
    Begin();
    for (const auto& [keys, subset] : {std::pair("1", 1), {"2", 2}, {"3", 2}}) {
        VoteAndGoOn(keys);
        ASSERT_TRUE(ActiveView<GraphView>());
        EXPECT_EQ(ActiveView<GraphView>()->Engine().Settings().Subset, subset);
        Command(cmd::Advance);
    }
    for (uint32_t command : {cmd::ShowGraph, cmd::QstAverages, cmd::ToggleDataBox})
        ASSERT_TRUE(Command(command));
    GraphView& graph = *ActiveView<GraphView>();
    ASSERT_TRUE(graph.Engine().SetSubset(2));
    EXPECT_EQ(std::get<SingleBarDef>(graph.CurrentGraph()).Bars.size(), 2u);
    EXPECT_FLOAT_EQ(graph.Engine().GetDataBoxValues().OverallAverage, 2.5);
}

TEST_F(Poll, AgainAmidASeriesIsCancelledByItsGraph)
{
    RepeatFirstAmidASeries();
    ASSERT_TRUE(IsVoting());
    ExpectBox("no polling data", control::No);
    ExpectBox("close the voting", control::Yes);
    Command(cmd::ShowGraph);
    EXPECT_THAT(Bars(), ElementsAre(100, 0, 0));
    Command(cmd::Advance);
    ASSERT_TRUE(IsVoting());
    EXPECT_EQ(Set->PollItem, 2);
}

TEST_F(Poll, GraphsAnswerTheirKeys)
{
    tWQUESTION0x01_tag question;
    Set->LoadQuestion(3, question);
    question.Choice.Kind = pollkind::CorrectAnswer;
    question.Choice.CorrectKeys = 1 << 2;
    Set->SaveQuestion(question);
    Set->Behaviors.PauseRule = pauserule::AtTheEnd;
    Begin();
    for (const char* keys : {"113", "33", "21"})
        VoteAndGoOn(keys);
    GraphView* graph = ActiveView<GraphView>();
    ASSERT_TRUE(graph);
    EXPECT_EQ(graph->Engine().GetCurrentItem(), 0);
    EXPECT_FALSE(Command(cmd::QstByGroup));
    ExpectBox("recompute graphs", control::No);
    Command(cmd::GraphGrouping);

    Command(cmd::QstAverages);
    Command(cmd::ToggleDataBox);
    Command(cmd::SortDescending);
    EXPECT_THAT(Bars(), ElementsAre(50, 3, testing::DoubleNear(5 / 3.0, 0.001)));
    EXPECT_FLOAT_EQ(graph->Engine().GetDataBoxValues().OverallAverage, 11 / 5.0);
    EXPECT_FLOAT_EQ(graph->Engine().GetDataBoxValues().PercentCorrect, 50);
    Vote("b");
    EXPECT_TRUE(graph->Engine().GetSegmentMode());
    person::Look(*graph, "graph-averages");
    Vote("b");
    Command(cmd::GraphCycle);
    EXPECT_THAT(Bars(), ElementsAre(0, 0, 2));
    EXPECT_EQ(int(Set->Behaviors.FreqMode), 1);
    Command(cmd::ToggleTextForm);
    person::Look(*graph, "graph-text");

    Command(cmd::SortByList); // not in a distribution
    person::Answer(control::Ok);
    Command(cmd::GraphParticipant);
    EXPECT_THAT(Bars(), ElementsAre(3, 2, 1));
    graph->Engine().AskForParticipant = false;
    Command(cmd::PreviousScreen);
    EXPECT_THAT(Bars(), ElementsAre(3, -1, -1));

    graph->Post(msg::RebuildGraphs, 0);
    Settle();
    EXPECT_THAT(Bars(), ElementsAre(3, -1, -1));
}

TEST_F(Poll, ThroughAStationThatIsNotThereCanBeGivenUp)
{
    tWPADDEFS0x01_tag table = Manager().KeypadTable();
    table.DataSource = DataSource::Keypads;
    table.Ports[0].Model = StationModel;
    Manager().SetKeypadTable(table);
    Begin();
    ActiveView()->Send(msg::CheckDrivers, 0); // for a voting before: the station has not had its time
    ExpectBox("COM1", control::Abort);
    ActiveView()->Send(msg::CheckDrivers, 1);
    Settle();
    EXPECT_TRUE(AtNames());
    EXPECT_TRUE(KeypadsAreFree());
}

TEST_F(Poll, TestOfKeypadsLightsThoseThatAreHeard)
{
    ExpectBox("eypads");
    Command(cmd::KeypadTest);
    EXPECT_TRUE(AtNames());

    simulated::BrillixStation station;
    station.Line.ConnectTo(1);
    Seat(30, DataSource::Keypads, StationModel);
    Command(cmd::KeypadTest);
    auto* test = ActiveView<KeypadTestView>();
    ASSERT_TRUE(test);
    ASSERT_TRUE(Soon([&] { return station.Light(1) == 'k'; }));
    station.Press(7, "4");
    station.Press(30, "?");
    ASSERT_TRUE(Soon([&] { return test->Heard().size() == 2; }));
    EXPECT_EQ(test->Heard().at({1, 7}), 4);
    person::Look(*test, "keypad-test");
    Command(cmd::Advance);
    EXPECT_TRUE(KeypadsAreFree());
}

TEST_F(Poll, KeepsItsVotesAndFreesTheKeypadsOnTheWayHome)
{
    Manager().HomePath = MakeSet("DAY.WAM");
    const std::string votes = Set->GetDataPath();
    Begin();
    Vote("1");
    ExpectBox("keep the votes", control::Yes);
    ASSERT_TRUE(Command(cmd::GoHome));
    EXPECT_TRUE(KeypadsAreFree());
    EXPECT_EQ(PollFixture::Stored(votes).size(), 1u);
    ASSERT_TRUE(ActiveView());
    EXPECT_EQ(ActiveView()->BaseDoc().DocPath(), Manager().HomePath);
}
