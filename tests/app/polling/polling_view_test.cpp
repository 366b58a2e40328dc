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

constexpr uint32_t DataExistsList = 3579, DataSetBox = 6806, AskAtEach = 6815, ChooseDataSet = 784;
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
    void ForgetNames() { Manager().MtgIni()->RenameRoster("ROOM", {}); }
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

TEST_F(Poll, GoesOnWhileSomebodyWritesWithoutLookingUp)
{
    Begin();
    Vote("1");
    host::Sleep(HalfASecond);
    const int64_t begun = host::Milliseconds();
    for (char letter : std::string("Point")) {
        TCharEvent event = {letter};
        ActiveView()->SendEvent(msg::Char, event);
    }
    person::Key(key::F5);
    if (host::Milliseconds() - begun >= HalfASecond)
        GTEST_SKIP() << "This machine is too busy for a quick hand";
    Settle();
    EXPECT_THAT(Stored(), IsEmpty());
    EXPECT_TRUE(Soon([&] {
        Press(key::F5);
        return !Stored().empty();
    }));
}

TEST_F(Poll, ThatClosedByItselfKeepsItsGraphWhenF5ComesTooLate)
{
    Set->Behaviors.PauseRule = pauserule::EachScreen;
    Set->Behaviors.AdvanceWhenAllVoted = 1;
    Begin();
    const int64_t begun = host::Milliseconds();
    Vote("113");
    ASSERT_TRUE(ActiveView<GraphView>());
    person::Key(key::F5);
    if (host::Milliseconds() - begun >= HalfASecond)
        GTEST_SKIP() << "This machine is too busy for a late press";
    Settle();
    EXPECT_TRUE(ActiveView<GraphView>());
    EXPECT_TRUE(Soon([&] {
        person::Key(key::F5);
        Settle();
        return IsVoting();
    }));
}

TEST_F(Poll, ThatWentOnByItselfIsNotClosedByAnF5ThatWasMeantForTheScreenBefore)
{
    constexpr int surprise = 3000;
    Set->Behaviors.AdvanceWhenAllVoted = 1;
    Begin();
    const int64_t begun = host::Milliseconds();
    Vote("113");
    Vote("2");
    Press(key::F5);
    const int shown = Set->PollItem;
    if (host::Milliseconds() - begun >= surprise)
        GTEST_SKIP() << "This machine is too busy for a late press";
    EXPECT_EQ(shown, 2);
    EXPECT_TRUE(Soon([&] {
        Press(key::F5);
        return Set->PollItem == 3;
    }));
    EXPECT_EQ(Stored().back(), (StoredVotes{2, 1, {2, NoVote, NoVote}}));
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
            Command(way);
            EXPECT_TRUE(AtNames());
            EXPECT_EQ(Stored(), before);
        }
    }
    Begin({.Request = pollrequest::Single, .ItemId = 2});
    Command(cmd::EndPoll);
    EXPECT_EQ(Stored(), before);
}

TEST_F(Poll, ThatReplacesFillsTheRunThatWasEmptied)
{
    Set->Behaviors.PollDataKeepMode = int16_t(DataExists::AddRun);
    Ask(1, "111");
    Ask(1, "222");
    tWQMDDATARECORDHEADER0x01_tag second;
    defaultRecordHeader0x01(second);
    second.ItemId = second.Flags = 1;
    second.Kind = pollkind::LabelChoices;
    second.Run = 2;
    ASSERT_TRUE(StoreVotes(*Set, second, {.Votes = {NoVote, NoVote, NoVote}}));
    Set->Behaviors.PollDataKeepMode = int16_t(DataExists::Replace);
    Ask(1, "333");
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {1, 1, 1}}, StoredVotes{1, 2, {3, 3, 3}}));
}

TEST_F(Poll, ReplacesVotesOnlyForWhoeverMay)
{
    Manager().Users().SetAccessLevel(eAccessLevel::Author);
    Begin();
    VoteAndGoOn("123");
    Command(cmd::PreviousScreen);
    ExpectBox("votes on this screen already", control::Yes);
    ExpectBox("access level", control::Cancel);
    Command(cmd::Advance);
    EXPECT_FALSE(IsVoting());
    EndSeries();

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
    Command(cmd::PollAgain);  // the first run of the first question
    Command(cmd::NextScreen); // nobody has voted, so there is nothing to ask
    ExpectBox("votes on this screen already", control::Yes);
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
        for (uint32_t greyed : {cmd::ShrinkRoster, cmd::ExpandRoster, cmd::ReplaceKeypad})
            EXPECT_FALSE(Command(greyed)) << greyed;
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

TEST_F(Poll, AsksNothingBeforeAScreenWithoutVotesIsPolledAgain)
{
    for (const char* keys : {"", "3"}) {
        Begin({.Request = pollrequest::Single, .ItemId = 2});
        VoteAndGoOn(keys);
    }
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{2, 1, {3, NoVote, NoVote}}));
}

TEST_F(Poll, LeavesAScreenWithoutVotesAmongWhatIsMissing)
{
    Begin();
    for (const char* keys : {"1", "", "3"})
        VoteAndGoOn(keys);
    EXPECT_EQ(Stored().size(), 3u);

    person::Answer(control::Ok); // to poll only that
    Begin();
    EXPECT_EQ(Set->PollItem, 2);
    VoteAndGoOn("22");
    EXPECT_TRUE(AtNames());
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {1, NoVote, NoVote}}, StoredVotes{2, 1, {2, 2, NoVote}},
                                      StoredVotes{3, 1, {3, NoVote, NoVote}}));
}

TEST_F(Poll, KeepsVotesThatCannotBeStoredUntilTheyAre)
{
    Begin();
    VoteAndGoOn("111");
    Vote("232");
    host::SetReadOnly(VotePath, true);
    ExpectBox("could not be stored");
    Command(cmd::Advance);
    ExpectBox("series of polls is running", control::Yes);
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

TEST_F(Poll, KeepsTheRosterThatItBeganWith)
{
    Begin();
    for (auto [other, keys] : {std::pair{"OTHER", "111"}, {"THIRD", "232"}}) {
        MakeRoster(other, 5);
        VoteAndGoOn(keys);
    }
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {1, 1, 1}}, StoredVotes{2, 1, {2, 3, 2}}));
    std::string roster;
    EXPECT_EQ(getVoteRoster(VotePath, roster), 3);
    EXPECT_EQ(roster, "ROOM.WPM");
}

TEST_F(Poll, SeatsLatecomersInItsAutomaticRoster)
{
    const auto serve = [&](int keypads, int source) {
        tWPADDEFS0x01_tag table = Manager().KeypadTable();
        table.DataSource = source;
        table.Ports[0].Model = StationModel;
        table.Ports[0].HighestAddress = table.Ports[0].Keypads = int16_t(keypads);
        ASSERT_TRUE(Manager().SetKeypadTable(table));
    };
    ForgetNames();
    serve(2, DataSource::Keyboard);
    Begin({.Request = pollrequest::Single, .ItemId = 1});
    VoteAndGoOn("12");
    ASSERT_TRUE(AtNames());

    serve(5, DataSource::Keypads);
    Begin({.Request = pollrequest::Single, .ItemId = 2});
    Command(cmd::EndPoll);
    serve(5, DataSource::Keyboard);
    Begin({.Request = pollrequest::Single, .ItemId = 2});
    VoteAndGoOn("12312");
    EXPECT_THAT(Stored(),
                ElementsAre(StoredVotes{1, 1, {1, 2, NoVote, NoVote, NoVote}}, StoredVotes{2, 1, {1, 2, 3, 1, 2}}));
}

TEST_F(Poll, TakesTheActiveRosterAndLeavesTheVotesOfOtherPeopleWhole)
{
    Ask(1, "123");
    MakeRoster("OTHER", 5);
    Ask(1, "11111");
    Ask(2, "22222");
    const std::string others = Set->GetDataPath();
    Manager().Paths().SetActiveRoster("ROOM");
    Ask(2, "232");
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {1, 2, 3}}, StoredVotes{2, 1, {2, 3, 2}}));
    EXPECT_THAT(PollFixture::Stored(others),
                ElementsAre(StoredVotes{1, 1, {1, 1, 1, 1, 1}}, StoredVotes{2, 1, {2, 2, 2, 2, 2}}));
}

TEST_F(Poll, AsksWhetherTheNextVoteIsSecretToo)
{
    Set->Behaviors.PollDataKeepMode = int16_t(DataExists::AddRun);
    Manager().Paths().ChooseRoster({}, "ROOM");
    Ask(1, "111"); // the first votes of the meeting
    ASSERT_EQ(Manager().Paths().GetActiveRoster(), "AUTO_0");
    Ask(1, "222"); // a second ballot is as secret
    for (uint32_t answer : {control::No, control::Cancel, control::Yes}) {
        ExpectBox("Do the people of ROOM vote", answer);
        if (answer == control::Cancel) {
            Begin({.Request = pollrequest::Single, .ItemId = 3});
            ASSERT_TRUE(AtNames());
        } else
            Ask(answer == control::No ? 2 : 3, "321");
    }
    EXPECT_EQ(Manager().Paths().GetActiveRoster(), "ROOM");
    EXPECT_THAT(PollFixture::Stored(Set->GetDataPath()), ElementsAre(StoredVotes{3, 1, {3, 2, 1}}));

    // Also when open votes lie between the ballots, even on another question of the secret ones.
    ExpectBox("in secret again", control::No);
    Ask(1, "333");
    ExpectBox("in secret again", control::Yes);
    Ask(2, "222");
    EXPECT_EQ(Stored(),
              (std::vector<StoredVotes>{{1, 1, {1, 1, 1}}, {1, 2, {2, 2, 2}}, {2, 1, {3, 2, 1}}, {2, 2, {2, 2, 2}}}));
    auto* next = Open<QstSetDocument>(MakeSet("NEXT.WQM"));
    AddQuestions(*next, 1);
    ExpectBox("Do the people of ROOM vote", control::Yes);
    Ask(1, "111");
    EXPECT_EQ(Manager().Paths().GetActiveRoster(), "ROOM");
}

TEST_F(Poll, WithNamesAsksAgainInSecretOnlyWhereThatIsWanted)
{
    for (bool again : {false, true}) {
        Manager().Paths().ChooseRoster({}, "ROOM");
        Ask(1, "111");
        Manager().Paths().SetActiveRoster("ROOM");
        ExpectBox("in secret again", control::No);
        ExpectBox("Part of this series", again ? control::Yes : control::No);
        Begin();
        EXPECT_EQ(Set->PollItem, again ? 1 : 2);
        ExpectBox("A series of polls is running", control::Yes);
        Command(cmd::EndPoll);
    }

    // Also where open votes are asked for again.
    ExpectBox("in secret again", control::No);
    Ask(2, "123");
    Set->Behaviors.PollDataKeepMode = int16_t(DataExists::AddRun);
    ExpectBox("in secret again", control::No);
    ExpectBox("Part of this series", control::No);
    Begin();
    VoteAndGoOn("321");
    EXPECT_EQ(Set->PollItem, 3);
    EXPECT_THAT(PollFixture::Stored(Set->GetDataPath()),
                ElementsAre(StoredVotes{2, 1, {1, 2, 3}}, StoredVotes{2, 2, {3, 2, 1}}));
}

// The second question lies in the first data set, the first one in the second.
class PollInPieces : public Poll
{
protected:
    void SetUp() override
    {
        Poll::SetUp();
        MakeRoster("FEW", 3);
        Manager().Paths().ChooseRoster({}, "FEW");
        Ask(2, "111");
        GiveFirst(7);
        ExpectBox("Do the people of FEW vote", control::No);
        Ask(1, "123");
        ASSERT_EQ(Set->Set->VotedDataSets().size(), 2u);
    }
    void GiveFirst(int16_t weight)
    {
        tWPARSET0x02_tag header;
        Participants people;
        ASSERT_EQ(loadParFile(Folder + "FEW.WPM", header, people), filecode::Done);
        people[0].Weight = weight;
        ASSERT_EQ(saveParFile(Folder + "FEW.WPM", header, people), filecode::Done);
    }
    void Untick(int question)
    {
        tWQUESTION0x01_tag record;
        ASSERT_TRUE(Set->LoadQuestion(question, record));
        record.Active = 0;
        ASSERT_TRUE(Set->SaveQuestion(record));
    }
};

TEST_F(PollInPieces, AsksInARunOffBesideAllVotesThatThereAre)
{
    Untick(1);
    Untick(3);
    Begin();
    EXPECT_EQ(Set->PollItem, 2);
    VoteAndGoOn("333");
    EXPECT_EQ(Set->Set->VotedDataSets().size(), 3u);
    EXPECT_THAT(PollFixture::Stored(Set->GetDataPath()), ElementsAre(StoredVotes{2, 1, {3, 3, 3}}));
}

TEST_F(PollInPieces, KeepsARunOffApartFromABallotThatWasRepeated)
{
    ExpectBox("Do the people of FEW vote", control::No);
    Ask(3, "111"); // beside the first question
    GiveFirst(9);
    Ask(3, "222");
    ASSERT_EQ(Set->Set->VotedDataSets().size(), 3u);
    Untick(2);
    Untick(3);
    Begin();
    EXPECT_EQ(Set->PollItem, 1);
    VoteAndGoOn("333");
    EXPECT_THAT(PollFixture::Stored(Set->GetDataPath()), ElementsAre(StoredVotes{1, 1, {3, 3, 3}}));
}

TEST_F(PollInPieces, LeavesNothingOutWhenItIsBrokenOff)
{
    for (bool again : {false, true}) {
        Set->Behaviors.PollDataKeepMode = int16_t(DataExists::FillGaps);
        ExpectBox("Do the people of FEW vote", control::No);
        ExpectBox("Part of this series", again ? control::Yes : control::No);
        Begin();
        EXPECT_EQ(Set->PollItem, again ? 2 : 3);
        ExpectBox("A series of polls is running", control::Yes);
        Command(cmd::EndPoll);
    }

    Untick(3);
    Set->Behaviors.PollDataKeepMode = int16_t(DataExists::AddRun);
    Begin(); // a run-off
    EXPECT_EQ(Set->PollItem, 1);
    VoteAndGoOn("111");
    EXPECT_EQ(Set->PollItem, 2);
    ExpectBox("A series of polls is running", control::Yes);
    Command(cmd::EndPoll);
    Set->Behaviors.PollDataKeepMode = 0;
    BeginIn("Data set 3 (new, same people)");
    EXPECT_EQ(Set->PollItem, 1);
    VoteAndGoOn("222");
    EXPECT_EQ(Set->PollItem, 2);
}

TEST_F(Poll, ThatWasBegunInSecretDoesNotEndWithNamesUnasked)
{
    Manager().Paths().ChooseRoster({}, "ROOM");
    Ask(1, "111");
    Manager().Paths().ChooseRoster("ROOM"); // for an open vote on another document
    Set->Behaviors.PollDataKeepMode = int16_t(DataExists::FillGaps);
    const auto isInSecret = [&] { return !Manager().Paths().HasNames(Manager().Paths().GetActiveRoster()); };
    ExpectBox("in secret again", control::Yes);
    Begin();
    EXPECT_TRUE(Set->PollItem == 2 && isInSecret());
    ExpectBox("A series of polls is running", control::Yes);
    Command(cmd::EndPoll);

    Manager().Paths().ChooseRoster("ROOM");
    ExpectBox("in secret again", control::No);
    Ask(2, "123"); // an open vote amid the series
    ExpectBox("in secret again", control::Yes);
    Begin();
    EXPECT_EQ(Set->PollItem, 3);
    EXPECT_TRUE(isInSecret());
}

TEST_F(Poll, AfterASecretOneShowsItsVotesAndTakesNewOnesWithNamesOnlyWhereAPersonWantsThat)
{
    Ask(1, "123");
    Manager().Paths().ChooseRoster({}, "ROOM");
    Ask(1, "111");
    const std::string path = Set->DocPath(), secret = Set->GetDataPath();
    Manager().CloseDocument(*Set);
    Manager().Paths().ChooseRoster("ROOM");
    Manager().Users().SetNewDataSets();
    Set = Open<QstSetDocument>(path);
    EXPECT_EQ(Set->GetDataPath(), secret);
    Set->Behaviors.PollDataKeepMode = int16_t(DataExists::AddRun);
    Ask(2, "321");
    ExpectBox("in secret again", control::Yes); // though votes with names are newer
    Ask(1, "222");
    EXPECT_EQ(Set->GetDataPath(), secret);
    person::InNextDialog([](TDialog& box) {
        EXPECT_FALSE(box.Item(control::Ok)->IsEnabled()) << "only a person knows which votes count";
        person::Choose(box, DataSetBox, "Data set 2 (ROOM, in secret)");
        person::Press(box, control::Ok);
    });
    Command(cmd::ShowGraph);
    EXPECT_TRUE(ActiveView<GraphView>());
    Press(key::Escape);

    auto* elections = Open<QstSetDocument>(MakeSet("BOARD.WQM"));
    AddQuestions(*elections, 2);
    Manager().Paths().ChooseRoster({}, "ROOM");
    Ask(1, "111");
    Manager().Paths().ChooseRoster("ROOM"); // for another document, perhaps
    ExpectBox("in secret again", control::No);
    Ask(2, "321");
    EXPECT_EQ(elections->GetVoteRoster(), "ROOM.WPM");
}

TEST_F(Poll, InSecretAsksBeforeItJoinsVotesWithNames)
{
    Ask(1, "123");
    Manager().Paths().ChooseRoster({}, "ROOM");
    Ask(2, "111");
    ExpectBox("Do the people of ROOM vote", control::No);
    ChooseNext("Data set 1 (ROOM)");
    ExpectBox("will have names, as those in Data set 1", control::Yes);
    Begin();
    EXPECT_EQ(Set->GetDataSet(), 0);
}

TEST_F(Poll, WithNamesForOneQuestionAsksAboutTheNextOneAndTellsHowPeopleVote)
{
    AddQuestions(*Set, 2);
    Manager().Paths().ChooseRoster({}, "ROOM");
    const auto expect = [&](int question, const char* box, const char* how) {
        if (box)
            ExpectBox(box, control::Yes);
        Begin({.ReturnMode = viewmode::Names, .Request = pollrequest::Single, .ItemId = int16_t(question)});
        ASSERT_TRUE(IsVoting());
        EXPECT_THAT(Manager().GetActiveView()->Title(), testing::HasSubstr(how));
        VoteAndGoOn("123");
    };
    expect(1, nullptr, "in secret");
    expect(2, "with their names now", "with names");
    expect(3, "in secret again", "in secret");
    Manager().Paths().ChooseRoster(Manager().Paths().GetActiveRoster()); // by its own name
    expect(4, "with their names now", "with names");
    expect(5, "in secret again", "in secret");
}

TEST_F(Poll, InSecretCountsTheKeypadsOfThoseWhoMayVoteAsOftenAsWithNames)
{
    Seat(4);
    const std::string path = MakeRoster("FEW", 4);
    tWPARSET0x02_tag header, secret;
    Participants people;
    ASSERT_EQ(loadParFile(path, header, people), filecode::Done);
    people[0].Active = 0; // has given the keypad to a deputy
    people[0].Weight = 9;
    people[2].Weight = 3;
    people[0].Address = people[2].Address = 2;
    people[1].Address = 1;
    people[3].Active = 0; // is late
    people[3].Weight = 5;
    ASSERT_EQ(saveParFile(path, header, people), filecode::Done);
    Manager().Paths().ChooseRoster({}, "FEW");
    Set->Behaviors.AdvanceWhenAllVoted = 1;
    Begin({.ReturnMode = viewmode::Names, .Request = pollrequest::Single, .ItemId = 1});
    Vote("12");
    EXPECT_THAT(PollFixture::Stored(Set->GetDataPath()), ElementsAre(StoredVotes{1, 1, {1, 2, NoVote, NoVote}}));
    Command(cmd::ShowGraph);
    EXPECT_THAT(Bars(), ElementsAre(25, 75, 0));
    Participants voters;
    ASSERT_EQ(loadParFile(Folder + Set->GetVoteRoster(), secret, voters), filecode::Done);
    EXPECT_EQ(voters.at(3).Weight, 5);
    Press(key::Escape);

    people[1].Active = 0; // has left
    ASSERT_EQ(saveParFile(path, header, people), filecode::Done);
    host::SetFileDate(path, {2'000'000'000});
    ExpectBox("Do the people of FEW vote", control::No);
    Begin({.ReturnMode = viewmode::Names, .Request = pollrequest::Single, .ItemId = 2});
    Vote("3");
    EXPECT_EQ(PollFixture::Stored(Set->GetDataPath()).back().Votes, (std::vector<int16_t>{NoVote, 3, NoVote, NoVote}));

    const std::string votes = Set->GetDataPath();
    people[2].Address = 3; // a new keypad
    people[0].Address = 0;
    ASSERT_EQ(saveParFile(path, header, people), filecode::Done);
    host::SetFileDate(path, {2'100'000'000});
    ExpectBox("Do the people of FEW vote", control::No);
    Begin({.ReturnMode = viewmode::Names, .Request = pollrequest::Single, .ItemId = 3});
    Vote("1");
    EXPECT_EQ(Set->GetDataPath(), votes);
    ASSERT_EQ(loadParFile(Folder + Set->GetVoteRoster(), secret, voters), filecode::Done);
    EXPECT_EQ(voters.at(2).Weight, 3);

    people[3].Weight = 20; // has just got this keypad, for which the poll has waited
    ASSERT_EQ(saveParFile(path, header, people), filecode::Done);
    Set->SeqInfo.ResumeCount = 1;
    bool switched = false;
    EXPECT_TRUE(Set->AlignPollRoster(switched));
    ASSERT_EQ(loadParFile(Folder + Manager().Paths().GetActiveRoster() + ".WPM", secret, voters), filecode::Done);
    EXPECT_EQ(voters.at(3).Weight, 20);
    EXPECT_EQ(Set->GetDataPath(), votes);
}

TEST_F(Poll, InSecretAgainFromItsGraphCountsTheWeightsOfToday)
{
    Seat(2);
    const std::string path = MakeRoster("FEW", 2);
    tWPARSET0x02_tag header;
    Participants people;
    ASSERT_EQ(loadParFile(path, header, people), filecode::Done);
    for (int i : {0, 1})
        people[size_t(i)].Address = int16_t(i + 1);
    ASSERT_EQ(saveParFile(path, header, people), filecode::Done);
    Manager().Paths().ChooseRoster({}, "FEW");
    Set->Behaviors.AdvanceWhenAllVoted = Set->Behaviors.FreqMode = 1;
    Begin({.ReturnMode = viewmode::Names, .Request = pollrequest::Single, .ItemId = 1});
    Vote("12");
    Command(cmd::ShowGraph);
    EXPECT_THAT(Bars(), ElementsAre(1, 1, 0));

    const auto repeat = [&](int weight) {
        people[0].Weight = int16_t(weight);
        ASSERT_EQ(saveParFile(path, header, people), filecode::Done);
        Command(cmd::PollAgain);
        Vote("12");
        ASSERT_TRUE(ActiveView<GraphView>());
        EXPECT_THAT(Bars(), ElementsAre(weight, 1, 0));
    };
    repeat(3);
    Manager().Paths().ChooseRoster("FEW"); // an open vote came between
    ExpectBox("secret, as those in the graph", control::Yes);
    repeat(5);
    Manager().Paths().ChooseRoster("FEW");
    ExpectBox("secret, as those in the graph", control::Yes);
    person::Answer(control::Ok);
    repeat(5);
    EXPECT_FALSE(Manager().Paths().HasNames(Manager().Paths().GetActiveRoster())) << "the next vote asks about names";
    person::InNextDialog([](TDialog& box) {
        person::Choose(box, DataSetBox, "Data set 1 (FEW, in secret)");
        person::Press(box, control::Ok);
    });
    Command(cmd::GraphDataSet);
    EXPECT_THAT(Bars(), ElementsAre(1, 1, 0));
    person::Answer(control::Ok); // the votes of today exist already
    repeat(5);
}

TEST_F(Poll, ShowsTheSameQuestionWhenItsGraphGoesToAnotherDataSet)
{
    ForgetNames();
    Ask(1, "111");
    Ask(2, "222");
    BeginIn("Data set 2 (new, other people)");
    Command(cmd::NextScreen);
    Command(cmd::Advance);
    VoteAndGoOn("333"); // on the first question that is there
    EndSeries();
    LookAt("Data set 2 (AUTO_1)", cmd::ShowGraph);
    ASSERT_THAT(Bars(), ElementsAre(0, 0, 100));
    LookAt("Data set 1 (AUTO_0)", cmd::GraphDataSet);
    EXPECT_THAT(Bars(), ElementsAre(0, 100, 0));
}

TEST_F(Poll, InSecretKeepsTheRosterOfItsPeopleToItself)
{
    const std::string few = MakeRoster("FEW", 3);
    auto* roster = Open(few);
    Manager().Paths().ChooseRoster({}, "FEW");
    Open(Set->DocPath());
    Begin();
    ASSERT_TRUE(IsVoting());
    EXPECT_NE(Manager().FindDocument(few), roster) << "it would store older keypads than those that are replaced now";
    ExpectBox("A poll is running that needs this roster");
    EXPECT_FALSE(Open(few));
}

TEST_F(Poll, HearsAllPeopleOfItsRosterAlsoWhenThePortsWereSetForOthers)
{
    tWPADDEFS0x01_tag table = Manager().KeypadTable();
    table.Ports[0].LowestAddress = 2;
    ASSERT_TRUE(Manager().SetKeypadTable(table));
    Ask(1, "123");
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {1, 2, 3}}));
}

TEST_F(Poll, InSecretExpectsNoGuests)
{
    const std::string path = MakeRoster("FEW", 3);
    tWPARSET0x02_tag header;
    Participants people;
    ASSERT_EQ(loadParFile(path, header, people), filecode::Done);
    for (int i : {0, 1, 2}) {
        people[size_t(i)].Name = std::array{"Ann", "Ben", ""}[size_t(i)]; // the last was let into an open vote
        people[size_t(i)].Address = int16_t(i + 1);
    }
    ASSERT_EQ(saveParFile(path, header, people), filecode::Done);
    Manager().Paths().ChooseRoster({}, "FEW");
    Ask(1, "12");
    ASSERT_EQ(loadParFile(Folder + Set->GetVoteRoster(), header, people), filecode::Done);
    EXPECT_TRUE(people[0].Active && people[1].Active && !people[2].Active);
}

TEST_F(Poll, InSecretExpectsTheMembersWhateverPortsAreServed)
{
    const std::string path = MakeRoster("FEW", 5);
    tWPARSET0x02_tag header;
    Participants people;
    ASSERT_EQ(loadParFile(path, header, people), filecode::Done);
    for (int i : {0, 1, 2})
        people[size_t(i)].Address = int16_t(i + 1);
    people[2].Weight = 2;
    people[3].Address = 300; // no station of this model serves it
    people[4].Port = 2;      // nor is there one
    ASSERT_EQ(saveParFile(path, header, people), filecode::Done);
    const auto serve = [&](int keypads, int source) {
        tWPADDEFS0x01_tag table = Manager().KeypadTable();
        table.DataSource = source;
        table.Ports[0].Model = StationModel;
        table.Ports[0].HighestAddress = int16_t(keypads);
        ASSERT_TRUE(Manager().SetKeypadTable(table));
    };
    serve(1, DataSource::Keyboard);
    Manager().Paths().ChooseRoster({}, "FEW");
    Ask(1, "113");
    serve(5, DataSource::Keypads);
    ExpectBox("with their names now", control::No);
    Begin({.Request = pollrequest::Single, .ItemId = 2});
    Command(cmd::EndPoll);
    serve(5, DataSource::Keyboard);
    ExpectBox("with their names now", control::No);
    Ask(2, "113");
    EXPECT_THAT(PollFixture::Stored(Set->GetDataPath()),
                ElementsAre(StoredVotes{1, 1, {1, 1, 3}}, StoredVotes{2, 1, {1, 1, 3}}));
    ASSERT_EQ(loadParFile(Folder + Set->GetVoteRoster(), header, people), filecode::Done);
    EXPECT_EQ(people.size(), 3u);
    EXPECT_EQ(people[2].Weight, 2);
}

TEST_F(Poll, InSecretAgainTakesAnotherDataSetOnlyForWhatItRepeats)
{
    for (int question : {1, 2}) {
        Manager().Paths().ChooseRoster({}, "ROOM");
        Ask(question, "111");
        Manager().Paths().ChooseRoster("ROOM");
        if (question == 1)
            ExpectBox("in secret again", control::No);
        Ask(3, "222");
        Set->Behaviors.PollDataKeepMode = int16_t(DataExists::AddRun);
    }
    EXPECT_EQ(Set->Set->VotedDataSets().size(), 2u);
    Manager().Paths().ChooseRoster({}, "ROOM");
    Ask(1, "333");
    EXPECT_EQ(Set->Set->VotedDataSets().size(), 3u);

    auto* other = Open<QstSetDocument>(MakeSet("BOARD.WQM"));
    AddQuestions(*other, 1);
    Manager().Paths().ChooseRoster({}, "ROOM");
    Ask(1, "111");
    Open(Set->DocPath());
    Set->Behaviors.PollDataKeepMode = int16_t(DataExists::AddRun);
    Ask(1, "222"); // a second ballot
    EXPECT_EQ(Set->Set->VotedDataSets().size(), 3u);
}

TEST_F(Poll, AfterOtherPeopleOffersTheNamesUnlessTheseHaveTheDocumentToThemselves)
{
    Ask(1, "123");
    Manager().Paths().ChooseRoster({}); // guests come
    Ask(2, "111");
    Set->Behaviors.PollDataKeepMode = int16_t(DataExists::AddRun);
    Ask(2, "222");
    ExpectBox("Do the people of ROOM vote", control::No);
    Ask(3, "333");
    auto* own = Open<QstSetDocument>(MakeSet("GUESTS.WQM"));
    AddQuestions(*own, 2);
    ExpectBox("Do the people of ROOM vote", control::No);
    Ask(1, "111");
    Ask(2, "222");
    EXPECT_EQ(own->GetVoteRoster(), "AUTO_0.WPM");

    // Also where the members have only voted in secret.
    auto* elections = Open<QstSetDocument>(MakeSet("BOARD.WQM"));
    AddQuestions(*elections, 2);
    elections->Behaviors.PollDataKeepMode = int16_t(DataExists::AddRun);
    Manager().Paths().ChooseRoster({}, "ROOM");
    Ask(1, "111");
    Manager().Paths().ChooseRoster({});
    Ask(2, "222");
    ExpectBox("Do the people of ROOM vote", control::Yes);
    ExpectBox("in secret again", control::Yes);
    Ask(1, "222");
    EXPECT_EQ(elections->GetVoteRoster(), "AUTO_1.WPM");
}

TEST_F(Poll, AgainFromTheGraphOfNobodysVotesIsForThoseWhoWereAsked)
{
    ForgetNames();
    auto* teams = Open<QstSetDocument>(MakeSet("TEAMS.WQM"));
    AddQuestions(*teams, 1);
    Ask(1, "123");
    BeginIn("Data set 2 (new, other people)");
    Command(cmd::Advance); // too early
    ASSERT_TRUE(ActiveView<GraphView>());
    Command(cmd::PollAgain);
    VoteAndGoOn("222");
    EXPECT_EQ(Manager().Paths().GetActiveRoster(), "AUTO_1");
    EXPECT_EQ(teams->GetVoteRoster(), "AUTO_1.WPM");
}

TEST_F(Poll, IsNotPurgedBehindItsGraph)
{
    Ask(1, "123");
    Command(cmd::ShowGraph);
    for (uint32_t purge : {cmd::PurgeFile, cmd::PurgeMeeting}) {
        ExpectBox("A graph is open");
        Command(purge);
    }
    EXPECT_EQ(Stored().size(), 1u);
}

TEST_F(Poll, AgainFromAGraphAsksBeforeOthersVoteThere)
{
    Ask(1, "123");
    MakeRoster("OTHER", 3);
    Command(cmd::ShowGraph);
    ExpectBox("other people: Data set 1 (ROOM)", control::No);
    Command(cmd::PollAgain);
    EXPECT_FALSE(IsVoting());
}

TEST_F(Poll, AgainFromAGraphWithNamesAsksWhoeverChoseASecretVote)
{
    Ask(1, "123");
    Manager().Paths().ChooseRoster({}, "ROOM");
    Command(cmd::ShowGraph);
    ExpectBox("begins in the list", control::No);
    Command(cmd::PollAgain);
    EXPECT_FALSE(IsVoting());
    EXPECT_EQ(Stored().size(), 1u);
}

TEST_F(Poll, ThatComesToNothingLeavesTheActiveRosterAsItWas)
{
    Ask(1, "123");
    Manager().Paths().ChooseRoster({}, "ROOM");
    Ask(2, "111");
    for (bool opens : {false, true}) {
        ExpectBox("Do the people of ROOM vote", control::Yes);
        if (opens) {
            Begin({.ReturnMode = viewmode::Names, .Request = pollrequest::Single, .ItemId = 3});
            Press(key::Escape);
        } else {
            person::Answer(control::Cancel); // votes have been taken before
            Begin();
        }
        ASSERT_TRUE(AtNames());
        EXPECT_EQ(Manager().Paths().GetActiveRoster(), "AUTO_0");
    }
}

TEST_F(Poll, OfASeriesGoesOnWhereItBeganThoughOneQuestionWasRepeatedElsewhere)
{
    Ask(1, "123");
    Ask(2, "321");
    ASSERT_TRUE(Set->NewDataSet());
    Ask(1, "111");
    tWQUESTION0x01_tag repeated;
    ASSERT_TRUE(Set->LoadQuestion(1, repeated));
    repeated.Active = 0;
    ASSERT_TRUE(Set->SaveQuestion(repeated));
    person::Answer(control::Ok); // only what is missing
    Begin();
    EXPECT_EQ(Set->PollItem, 3);
    EXPECT_EQ(Set->GetDataPath(), VotePath);
}

TEST_F(Poll, OfWhatIsMissingPassesOverWhatWasVotedOnInSecretOrOpenly)
{
    Ask(1, "123");
    Manager().Paths().ChooseRoster({}, "ROOM");
    Ask(2, "111");
    Set->Behaviors.PollDataKeepMode = int16_t(DataExists::FillGaps);
    ExpectBox("Do the people of ROOM vote", control::No);
    Begin();
    EXPECT_EQ(Set->PollItem, 3);
    EndSeries();
    Manager().Paths().SetActiveRoster("ROOM");
    ExpectBox("in secret again", control::No);
    Begin();
    for (auto [command, question] : {std::pair(cmd::PreviousScreen, 1), {cmd::NextScreen, 3}}) {
        Command(command);
        EXPECT_EQ(Set->PollItem, question);
    }
    Command(cmd::Advance);
    VoteAndGoOn("321");
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {1, 2, 3}}, StoredVotes{3, 1, {3, 2, 1}}));
}

// As where a question set has been restored with its votes alone.
TEST_F(Poll, NeedsNoRosterOfThoseWhoVotedElsewhere)
{
    Ask(1, "123");
    MakeRoster("OTHERS", 3);
    host::DeleteFile(Folder + "ROOM.WPM");
    Begin();
    VoteAndGoOn("111");
    EXPECT_EQ(Set->GetDataSet(), 1);
    EXPECT_EQ(Set->GetVoteRoster(), "OTHERS.WPM");
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {1, 2, 3}}));
}

TEST_F(Poll, InALoopAsksWhetherWhatWasSecretGetsNames)
{
    Manager().Paths().ChooseRoster({}, "ROOM");
    Ask(1, "111");
    Manager().Paths().ChooseRoster("ROOM");
    ExpectBox("in secret again", control::No);
    ExpectBox("has been voted on in secret", control::No);
    Begin({.Request = pollrequest::Loop});
    EXPECT_EQ(Set->PollItem, 2);
}

TEST_F(Poll, ThatBeginsAnewAsksAlsoWhatWasOnceAskedInSecret)
{
    Manager().Paths().ChooseRoster({}, "ROOM");
    Ask(1, "111"); // by mistake
    ExpectBox("Do the people of ROOM vote", control::No);
    Ask(2, "111");
    Manager().Paths().ChooseRoster("ROOM");
    ExpectBox("in secret again", control::No);
    Ask(1, "222");
    ExpectBox("in secret again", control::No);
    ChooseToBeginAnew();
    ExpectBox("has been voted on in secret", control::No);
    Begin();
    EXPECT_EQ(Set->PollItem, 1);
    VoteAndGoOn("333");
    EXPECT_EQ(Set->PollItem, 3);
}

TEST_F(Poll, OfWhatIsMissingPassesOverWhatAnotherSecretVoteHasDecided)
{
    for (int question : {1, 2}) {
        Manager().Paths().ChooseRoster("ROOM");
        Manager().Paths().ChooseRoster({}, "ROOM");
        Ask(question, "111");
    }
    Set->Behaviors.PollDataKeepMode = int16_t(DataExists::FillGaps);
    ExpectBox("Do the people of ROOM vote", control::No);
    Begin();
    EXPECT_EQ(Set->PollItem, 3);
}

TEST_F(Poll, OfWhatIsMissingLeavesAloneWhatWasElectedBesideARunOff)
{
    Manager().Paths().ChooseRoster({}, "ROOM");
    Ask(1, "121");
    ExpectBox("Do the people of ROOM vote", control::No);
    Ask(2, "111");
    Manager().Paths().ChooseRoster({}, "ROOM");
    Ask(1, "112");
    Set->Behaviors.PollDataKeepMode = int16_t(DataExists::FillGaps);
    ExpectBox("Do the people of ROOM vote", control::No);
    ExpectBox("ask that again, too, in secret", control::No);
    Begin();
    EXPECT_EQ(Set->PollItem, 3);
}

TEST_F(Poll, OfWhatIsMissingGoesOnWithASecondSecretVoteThatWasBrokenOff)
{
    Manager().Paths().ChooseRoster({}, "ROOM");
    Begin();
    for (const char* keys : {"111", "222", "333"})
        VoteAndGoOn(keys);
    Manager().Paths().ChooseRoster({}, "ROOM");
    Ask(1, "222");
    Set->Behaviors.PollDataKeepMode = int16_t(DataExists::FillGaps);
    Begin();
    EXPECT_EQ(Set->PollItem, 2);
}

TEST_F(Poll, ThatBeginsAnewDeletesTheVotesOfItsQuestionsAlone)
{
    for (int question : {1, 2, 3})
        Ask(question, "123");
    tWQUESTION0x01_tag kept;
    ASSERT_TRUE(Set->LoadQuestion(1, kept));
    kept.Active = 0;
    ASSERT_TRUE(Set->SaveQuestion(kept));
    const FileTime lastNight = {1'700'000'000};
    ASSERT_EQ(host::SetFileDate(VotePath, lastNight), FileError::None);
    ChooseToBeginAnew();
    Begin();
    ASSERT_EQ(Set->PollItem, 2);
    FileInfo file;
    ASSERT_EQ(host::GetFileInfo(VotePath, file), FileError::None);
    EXPECT_EQ(file.Changed.Seconds, lastNight.Seconds) << "nobody has voted since";
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {1, 2, 3}}));
}

TEST_F(Poll, OpensWithTheVotesThatWereTakenLastWhoeverIsActive)
{
    Ask(1, "123");
    const std::string path = Set->DocPath();
    MakeRoster("SECRET", 3);
    Ask(2, "111");
    Manager().Paths().SetActiveRoster("ROOM");
    host::SetFileDate(Set->GetDataPath(), {1'700'000'000});
    Ask(3, "321");
    Manager().CloseDocument(*Set);
    MakeRoster("OTHER", 5);
    for (bool asNew : {false, true}) {
        if (asNew)
            Manager().Users().SetNewDataSets();
        Set = Open<QstSetDocument>(path);
        EXPECT_EQ(Set->GetDataPath(), VotePath);
        Manager().CloseDocument(*Set);
    }
}

TEST_F(Poll, AsksWhetherItGoesIntoTheDataSetThatAPersonHasChosen)
{
    Ask(1, "123");
    ASSERT_TRUE(Set->NewDataSet());
    Ask(1, "111");
    const std::string tonight = Set->GetDataPath();
    for (uint32_t answer : {control::No, control::Yes}) {
        LookAt("Data set 1 (ROOM)", ChooseDataSet);
        ExpectBox("the last votes are in Data set 2 (ROOM)", answer);
        Ask(2, "222");
        EXPECT_EQ(PollFixture::Stored(tonight).size(), 2u);
    }
    EXPECT_EQ(Stored().size(), 2u);
}

TEST_F(Poll, InSecretOffersNoChosenDataSetWhoseWeightsAreOld)
{
    Seat(2);
    const std::string path = MakeRoster("FEW", 2);
    tWPARSET0x02_tag header;
    Participants people;
    ASSERT_EQ(loadParFile(path, header, people), filecode::Done);
    Manager().Paths().ChooseRoster({}, "FEW");
    Ask(1, "12");
    people[0].Weight = 3;
    ASSERT_EQ(saveParFile(path, header, people), filecode::Done);
    ExpectBox("with their names now", control::No);
    Ask(2, "12");
    const std::string today = Set->GetDataPath();
    EXPECT_NE(today, VotePath);
    LookAt("Data set 1 (FEW, in secret)", ChooseDataSet);
    ExpectBox("with their names now", control::No);
    Ask(3, "12");
    EXPECT_EQ(PollFixture::Stored(today).size(), 2u);
}

TEST_F(Poll, AgainFromTheGraphOfAnEarlierDataSetAsksAndStaysThere)
{
    Ask(1, "123");
    ASSERT_TRUE(Set->NewDataSet());
    Ask(1, "111");
    const std::string tonight = Set->GetDataPath();
    LookAt("Data set 1 (ROOM)", cmd::ShowGraph);
    ExpectBox("Newer votes are in data set 2", control::No);
    Command(cmd::PollAgain);
    ASSERT_FALSE(IsVoting());
    ExpectBox("Newer votes are in data set 2", control::Yes);
    person::Answer(control::Ok);
    Command(cmd::PollAgain);
    VoteAndGoOn("333");
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {1, 2, 3}}, StoredVotes{1, 2, {3, 3, 3}}));
    EXPECT_THAT(PollFixture::Stored(tonight), ElementsAre(StoredVotes{1, 1, {1, 1, 1}}));
    Press(key::Escape);
    ASSERT_TRUE(AtNames());
    EXPECT_EQ(Set->GetDataPath(), tonight); // for whoever edits, prints or exports votes now
    Ask(2, "222");
    EXPECT_EQ(PollFixture::Stored(tonight).size(), 2u);
}

TEST_F(Poll, GivesOtherPeopleAtTheKeypadsARosterOfTheirOwn)
{
    ForgetNames();
    Begin();
    VoteAndGoOn("123");
    EndSeries();
    ASSERT_EQ(Manager().Paths().GetActiveRoster(), "AUTO_0");
    for (int times = 0; times < 2; ++times) { // who chose it by mistake is asked again
        BeginIn("Data set 2 (new, other people)");
        ASSERT_TRUE(IsVoting());
        EndSeries();
        EXPECT_EQ(Set->GetDataPath(), VotePath);
        EXPECT_EQ(Manager().Paths().GetActiveRoster(), "AUTO_0");
    }
    ExpectBox("chosen a new data set", control::Yes);
    Ask(2, "321");
    EXPECT_EQ(Set->GetVoteRoster(), "AUTO_1.WPM");
    EXPECT_EQ(Stored().size(), 1u);
}

TEST_F(Poll, TakesNoRosterWhoseNameOtherVotesHaveBroughtAlong)
{
    ForgetNames();
    Ask(1, "123");
    ASSERT_EQ(Manager().Paths().GetActiveRoster(), "AUTO_0");
    host::DeleteFile(Set->GetMeetingPath() + "AUTO_0.WPM"); // as if they came from a backup of another meeting
    Manager().Paths().SetActiveRoster({});
    AddQuestions(*Open<QstSetDocument>(MakeSet("NEXT.WQM")), 1);
    Ask(1, "321");
    EXPECT_EQ(Manager().Paths().GetActiveRoster(), "AUTO_1");
}

TEST_F(Poll, OfOneScreenGoesOnWithThePeopleThatTheSeriesWasGivenTo)
{
    ForgetNames();
    Ask(1, "123");
    BeginIn("Data set 2 (new, other people)");
    VoteAndGoOn("321");
    EndSeries();
    BeginIn("Data set 1 (AUTO_0)");
    VoteAndGoOn("111");
    EndSeries();
    Ask(3, "222");
    EXPECT_EQ(Set->GetDataPath(), VotePath);
    EXPECT_EQ(Stored().back(), (StoredVotes{3, 1, {2, 2, 2}}));
}

TEST_F(Poll, OfOneScreenAsksWhetherItGoesIntoTheNewDataSetOfASeriesThatCameToNothing)
{
    Ask(1, "123");
    for (auto [answer, question, dataSet] : {std::tuple{control::No, 2, 0}, {control::Yes, 3, 1}}) {
        BeginIn("Data set 2 (new, ROOM)");
        EndSeries();
        EXPECT_EQ(Set->GetDataPath(), VotePath);
        ExpectBox("chosen a new data set", answer);
        Ask(question, "321");
        EXPECT_EQ(Set->GetDataSet(), dataSet);
    }
    EXPECT_EQ(Stored().size(), 2u);
}

TEST_F(Poll, ShowsTheOldVotesUntilAnotherActiveRosterHasVoted)
{
    Begin({.ReturnMode = viewmode::Names, .Request = pollrequest::Single, .ItemId = 1});
    VoteAndGoOn("123");
    const std::string path = Set->DocPath();
    Manager().CloseDocument(*Set);
    MakeRoster("OTHER", 5);
    Manager().Users().SetNewDataSets();
    EXPECT_EQ(Open<QstSetDocument>(path)->GetDataPath(), VotePath);
}

TEST_F(Poll, AsksForNoOtherVotesWhenAWordIsMendedOnAScreenThatHasSome)
{
    Begin();
    VoteAndGoOn("111");
    Command(cmd::PreviousScreen);
    ActiveView<PollingView>()->PollAnew(); // as the editor does when it closes
    EXPECT_FALSE(IsVoting());
    Command(cmd::NextScreen);
    Command(cmd::Advance);
    EXPECT_TRUE(IsVoting());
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
    ExpectBox("votes on this screen already", control::No);
    Command(cmd::Advance);
    EXPECT_FALSE(IsVoting());
    ExpectBox("votes on this screen already", control::Yes);
    Command(cmd::Advance);
    VoteAndGoOn("3");
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {3, NoVote, NoVote}}));
    EXPECT_EQ(Set->PollItem, 2);
}

TEST_F(Poll, AsAnotherRunStaysOneWhenAPersonGoesBackMeanwhile)
{
    Begin();
    for (const char* keys : {"111", "222", "333"})
        VoteAndGoOn(keys);
    person::InNextDialog([](TDialog& box) {
        person::Press(box, AskAtEach);
        person::Press(box, control::Ok);
    });
    const auto answerAnotherRun = [] {
        person::InNextDialog([](TDialog& box) {
            person::Choose(box, DataExistsList, "Poll again as another run, and keep the votes");
            person::Press(box, control::Ok);
        });
    };
    answerAnotherRun();
    Begin();
    answerAnotherRun();
    VoteAndGoOn("22");
    Command(cmd::PreviousScreen);
    Command(cmd::NextScreen);
    Command(cmd::Advance);
    ASSERT_TRUE(IsVoting());
    person::Answer(control::Cancel);
    VoteAndGoOn("33");
    EXPECT_EQ(Stored().size(), 5u);
    EXPECT_EQ(Stored()[1], (StoredVotes{2, 1, {2, 2, 2}}));
    EXPECT_EQ(Stored().back(), (StoredVotes{2, 2, {3, 3, NoVote}}));
}

TEST_F(Poll, AgainFromTheGraphAsksAndComesBackToItAndThenToTheSeries)
{
    Set->Behaviors.PauseRule = pauserule::EachScreen;
    Begin();
    VoteAndGoOn("111");
    Command(cmd::Advance);
    VoteAndGoOn("222");
    Command(cmd::GraphPrevious);
    person::Answer(control::Cancel);
    Command(cmd::PollAgain);
    ASSERT_TRUE(ActiveView<GraphView>());

    person::Answer(control::Ok);
    Command(cmd::PollAgain);
    VoteAndGoOn("33");
    EXPECT_THAT(Bars(), ElementsAre(0, 0, 100));
    EXPECT_EQ(Stored().back(), (StoredVotes{1, 2, {3, 3, NoVote}}));
    Command(cmd::Advance);
    EXPECT_TRUE(IsVoting());
    EXPECT_EQ(Set->PollItem, 3);
}

TEST_F(Poll, WaitsForItsStepAlsoAfterALookAtGraphOrEditor)
{
    Set->Behaviors.PollStartMode = 1;
    Set->Behaviors.PauseRule = pauserule::EachScreen;
    Begin();
    Command(cmd::Advance);
    VoteAndGoOn("111");
    Command(cmd::Advance);
    EXPECT_FALSE(IsVoting());
    Command(cmd::ShowGraph);
    ASSERT_TRUE(ActiveView<GraphView>());
    Command(cmd::Advance);
    ASSERT_TRUE(ActiveView<PollingView>());
    EXPECT_FALSE(IsVoting());
    Command(cmd::PreviousScreen);
    Command(cmd::ShowGraph);
    Command(cmd::Advance);
    EXPECT_EQ(Set->PollItem, 2) << "what shows is what the next step opens";
    EXPECT_FALSE(IsVoting());
    Command(cmd::ShowGraph);
    person::Answer(control::Ok);
    Command(cmd::PollAgain);
    EXPECT_FALSE(IsVoting()) << "like all screens of its series";
    Command(cmd::Advance);
    ASSERT_TRUE(IsVoting());
    VoteAndGoOn("222");
    EXPECT_THAT(Bars(), ElementsAre(0, 100, 0));
    Command(cmd::Advance);
    EXPECT_EQ(Set->PollItem, 2);
    EXPECT_FALSE(IsVoting());
    Command(cmd::EditShownQuestion);
    ASSERT_FALSE(ActiveView<PollingView>());
    person::Type("Well, ");
    Press(key::F5);
    ASSERT_TRUE(ActiveView<PollingView>());
    EXPECT_FALSE(IsVoting());
    Command(cmd::Advance);
    EXPECT_TRUE(IsVoting());
    EXPECT_EQ(Set->PollItem, 2);
}

TEST_F(Poll, AgainOutsideASeriesLeadsBackToTheGraphWhenItIsCancelled)
{
    Set->Behaviors.PauseRule = pauserule::EachScreen;
    Begin({.Request = pollrequest::Single, .ItemId = 2});
    VoteAndGoOn("111");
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
    Command(cmd::ShowGraph);
    Command(cmd::GraphFirst);
    ExpectBox("again", control::Yes);
    Command(cmd::PollAgain);
    VoteAndGoOn("333");
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {3, 3, 3}}, StoredVotes{1, 2, {2, 2, 2}}));
}

TEST_F(Poll, ThatGetsOneMoreAnswerKeepsOtherRunsAsItWasTold)
{
    Set->Behaviors.PollDataKeepMode = int16_t(DataExists::AddRun);
    const auto addAnswer = [&] {
        Command(cmd::EditShownQuestion);
        person::Key(key::Tab);
        person::Key(key::End, {.Ctrl = true});
        person::Key(key::Enter);
        person::Type("Neither");
        Command(cmd::Advance);
        ASSERT_TRUE(IsVoting());
    };
    Begin({.Request = pollrequest::Single, .ItemId = 1});
    VoteAndGoOn("111");
    Begin({.Request = pollrequest::Single, .ItemId = 1});
    addAnswer();
    VoteAndGoOn("224");
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {1, 1, 1}}, StoredVotes{1, 2, {2, 2, 4}}));

    Set->Behaviors.PollDataKeepMode = int16_t(DataExists::Replace);
    Command(cmd::ShowGraph);
    Command(cmd::GraphFirst);
    ExpectBox("again", control::Yes);
    Command(cmd::PollAgain);
    addAnswer();
    VoteAndGoOn("335");
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {3, 3, 5}}, StoredVotes{1, 2, {2, 2, 4}}));
}

TEST_F(Poll, AgainFromAGraphThatIsGivenUpLeadsBackToThatGraph)
{
    Set->Behaviors.PauseRule = pauserule::EachScreen;
    Begin();
    for (const char* keys : {"111", "222", "333"}) {
        VoteAndGoOn(keys);
        Command(cmd::GraphFirst);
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
    ExpectBox("Drop them?", control::No);
    Command(cmd::VoteAgain);
    ExpectBox("Drop them?", control::Yes);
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
        {"end, dropping", {control::Yes, control::No}, [&] { Command(cmd::EndPoll); }, 0},
        {"the window's button", {control::Yes, control::Yes}, [&] { ActiveView()->Parent()->Send(msg::Close); }, 1},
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
         {control::Yes, control::Yes},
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
    EXPECT_FALSE(App->NotifyAllViews(vn::AppClosing));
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

TEST_F(Poll, OfASeriesGoesOnWhenAnotherPollKeepsItsWindowsOpen)
{
    const auto isRefused = [&] {
        ExpectBox("A series of polls is running", control::Yes);
        return !Manager().AskToClose({}, [&] {
            EXPECT_TRUE(App->AllViewsAgree(vn::AppClosing) && App->AllViewsAgree(vn::AppClosing));
            return false;
        });
    };
    Begin();
    Command(cmd::NextScreen);
    EXPECT_TRUE(isRefused() && Set->SeriesRunning);

    ztbseview* waiting = Set->QueryView(viewid::Polling);
    waiting->BringToFront();
    Command(cmd::Advance);
    Vote("12");
    person::Answer(control::Yes);
    Command(cmd::ShowGraph);
    EXPECT_TRUE(isRefused());
    const VoteLoan other = BorrowVoteManager(App->MainWindow()->Handle());
    ExpectBox("in use by another poll", control::Ok);
    Command(cmd::Advance);
    EXPECT_TRUE(Set->SeriesRunning && Set->QueryView(viewid::Polling) == ActiveView());
}

TEST_F(Poll, KeepsItsVotesWhileAnotherOneHasTheKeypads)
{
    Begin();
    Vote("12");
    ztbseview* first = ActiveView();
    auto* other = Open<QstSetDocument>(MakeSet("OTHER.WQM"));
    AddQuestions(*other, 1);
    Begin({.ReturnMode = viewmode::Names, .Request = pollrequest::Single, .ItemId = 1});
    Vote("33");
    first->BringToFront();
    Settle();
    Vote("2");
    Command(cmd::Advance);
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {1, 2, 2}}));
    EXPECT_EQ(Set->PollItem, 2);
}

TEST_F(Poll, GoesOnWhenAnotherOneStaysOpenWhateverWasAnsweredForIt)
{
    const PollOrder first = {.ReturnMode = viewmode::Names, .Request = pollrequest::Single, .ItemId = 1};
    Begin(first);
    Vote("1");
    ztbseview* poll = ActiveView();
    auto* other = Open<QstSetDocument>(MakeSet("OTHER.WQM"));
    AddQuestions(*other, 1);
    Begin(first);
    Vote("3");
    App->ConfirmExit = false;
    const std::string votes = other->GetDataPath();
    const auto closeAll = [&] { return App->MDIClient->CloseChildren(); };
    for (const std::function<bool()>& close : std::initializer_list<std::function<bool()>>{
             [&] { return App->CanClose(); }, [&] { return Manager().CloseOtherDocs(nullptr); }, closeAll})
        for (uint32_t answer : {control::Yes, control::No}) {
            ExpectBox("keep", answer);
            ExpectBox("keep", control::Cancel);
            ztbseview* front = ActiveView();
            EXPECT_FALSE(close());
            Settle();
            EXPECT_EQ(ActiveView(), front);
        }
    poll->BringToFront();
    Settle();
    VoteAndGoOn("22");
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {1, 2, 2}}));
    ExpectBox("1 of 3 people", control::Yes);
    EXPECT_TRUE(closeAll());
    EXPECT_THAT(PollFixture::Stored(votes), ElementsAre(StoredVotes{1, 1, {3, NoVote, NoVote}}));
}

TEST_F(Poll, MakesNoWayWhileTheStationThatHoldsItsVotesIsSilent)
{
    simulated::BrillixStation station;
    station.Line.ConnectTo(1);
    Seat(3, DataSource::Keypads, StationModel);
    MakeRoster("STAFF", 3);
    Begin({.Request = pollrequest::Single, .ItemId = 1});
    for (int remote : {1, 2, 3})
        ASSERT_TRUE(Soon([&] { return station.Press(remote, "2"), station.Light(remote) == 'g'; }));
    station.Line.PullPlug();
    ExpectBox("No base station answers", control::Retry);
    EXPECT_FALSE(App->AllViewsAgree(vn::MakesWay));
    station.Line.Mend();
    Command(cmd::Advance);
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {2, 2, 2}}));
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
    const auto voteAndPullPlug = [&] {
        ASSERT_TRUE(Soon([&] { return station.Light(1) != 'g'; })); // of the last screen
        ASSERT_TRUE(Soon([&] { return station.Press(1, "2"), station.Light(1) == 'g'; }));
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

    ASSERT_TRUE(Soon([&] { return station.Light(1) != 'g'; }));
    station.Line.PullPlug();
    ExpectBox("No base station answers on COM1", control::Retry);
    Command(cmd::ShowGraph);
    EXPECT_TRUE(IsVoting());
    station.Line.Mend();
    voteAndPullPlug();
    ExpectBox("series of polls is running", control::Yes);
    ExpectBox("1 of 4 people have voted", control::Yes);
    ExpectBox("No base station answers on COM1", control::Abort);
    Command(cmd::EndPoll);
    Settle();
    EXPECT_EQ(Stored().back(), (StoredVotes{2, 1, {2, NoVote, NoVote, NoVote}}));

    AddQuestions(*Set, 1);
    for (auto [answer, question] : {std::pair{control::Abort, 3}, {control::Ignore, 3}, {control::Ignore, 4}}) {
        station.Line.Mend();
        Begin({.Request = pollrequest::Single, .ItemId = question});
        voteAndPullPlug();
        ExpectBox("No base station answers on COM1", answer);
        if (answer == control::Abort)
            ExpectBox("keep the votes", control::No);
        Command(cmd::Advance);
        Settle();
        EXPECT_TRUE(KeypadsAreFree());
        EXPECT_EQ(Stored().size(), answer == control::Abort ? 2 : question);
    }
    EXPECT_EQ(Stored().back(), (StoredVotes{4, 1, {2, NoVote, NoVote, NoVote}}));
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
        if (question == 1)
            ExpectBox("No other keypad has been heard.\n\nOnly the keypads 1 to 4 can vote");
        Command(cmd::ExpandRoster);
        Command(cmd::Advance);
    }
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {2, 2, 2, NoVote}}, StoredVotes{2, 1, {2, 2, 2, 2}}));
}

TEST_F(Poll, InSecretTakesNoNamesUnaskedAfterAPurge)
{
    MakeRoster("FEW", 2);
    Manager().Paths().ChooseRoster({}, "FEW");
    for (bool rostersToo : {false, true}) {
        SCOPED_TRACE(rostersToo);
        Begin({.Request = pollrequest::Single, .ItemId = 1});
        VoteAndGoOn("12");
        ExpectBox("There are votes here: QUIZ", control::Yes);
        if (rostersToo)
            ExpectBox("rosters of anonymous", control::Yes);
        ASSERT_TRUE(
            Manager().Users().PurgeMeeting(App->MainWindow(), {.PollData = true, .AnonParticipants = rostersToo}));
        if (!rostersToo)
            ExpectBox("Do the people of FEW vote", control::No);
    }
    Begin({.Request = pollrequest::Single, .ItemId = 1});
    VoteAndGoOn("12");
    EXPECT_THAT(Set->GetVoteRoster(), testing::StartsWith("AUTO"));
}

TEST_F(Poll, InSecretAdmitsWhoeverHasTheKeypadOfOneWhoLeft)
{
    simulated::BrillixStation station;
    station.Line.ConnectTo(1);
    Seat(2, DataSource::Keypads, StationModel);
    const std::string path = MakeRoster("FEW", 3);
    tWPARSET0x02_tag header;
    Participants people;
    ASSERT_EQ(loadParFile(path, header, people), filecode::Done);
    people[0].Name = "Adam, Ute";
    people[1].Active = 0;
    people[1].Name = "Zahn, Pia";
    people[2].Name = "Hofer, Jan";
    people[2].Address = 2;
    people[2].Weight = 3;
    ASSERT_EQ(saveParFile(path, header, people), filecode::Done);
    Manager().Paths().ChooseRoster({}, "FEW");
    for (int question : {1, 2}) {
        if (question == 2)
            ExpectBox("Do the people of FEW vote", control::No);
        Begin({.Request = pollrequest::Single, .ItemId = question});
        ASSERT_TRUE(Soon([&] { return station.Light(1) != 'g'; }));
        ASSERT_TRUE(Soon([&] { return station.Press(1, "1"), station.Light(1) == 'g'; }));
        if (question == 1) {
            ExpectBox("not voted: 1", control::Yes);
            Command(cmd::ShrinkRoster);
        }
    }
    ASSERT_TRUE(Soon([&] { return station.Press(2, "2"), station.Light(2) == 'r'; }));
    ExpectBox("Hofer, Jan (2)", control::Yes);
    Command(cmd::ExpandRoster);
    Command(cmd::Advance);
    Command(cmd::ShowGraph);
    EXPECT_THAT(Bars(), ElementsAre(25, 75, 0));
}

TEST_F(Poll, FollowsTheRosterWhilePeopleVote)
{
    simulated::BrillixStation station;
    station.Line.ConnectTo(1);
    Seat(4, DataSource::Keypads, StationModel);
    MakeRoster("STAFF", 3);
    Begin({.Request = pollrequest::Single, .ItemId = 1});
    ASSERT_TRUE(Soon([&] { return station.Press(1, "1"), station.Light(1) == 'g'; }));
    {
        const DocLoan loan = Set->LendAlignedRoster();
        VoteManager::Participants people;
        ASSERT_TRUE(loan.As<PolledRoster>()->LoadParticipants(people));
        people[1].Address = 4;
        people[2].Address = 2;
        ASSERT_TRUE(loan.As<PolledRoster>()->StoreParticipants(people));
    }
    for (int remote : {2, 4})
        ASSERT_TRUE(Soon([&] { return station.Press(remote, remote == 2 ? "2" : "3"), station.Light(remote) == 'g'; }));
    Command(cmd::Advance);
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {1, 3, 2}}));
}

TEST_F(Poll, ExpectsEverybodyAgainWhenTheRehearsalIsPurged)
{
    MakeRoster("AUTO_0", 3);
    Begin();
    Vote("12");
    ExpectBox("not voted: 1", control::Yes);
    Command(cmd::ShrinkRoster);
    ExpectBox("series of polls is running", control::Yes);
    Command(cmd::EndPoll);
    Settle();
    Set->PurgeData({.PollData = true});
    Begin();
    Vote("123");
    Command(cmd::Advance);
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {1, 2, 3}}));
}

TEST_F(Poll, TakesNoKeysForAQuestionThatIsStillBeingWritten)
{
    simulated::BrillixStation station;
    station.Line.ConnectTo(1);
    Seat(4, DataSource::Keypads, StationModel);
    MakeRoster("STAFF", 3);
    Begin({.Request = pollrequest::Single, .ItemId = 1});
    ASSERT_TRUE(Soon([&] { return station.Press(1, "1"), station.Light(1) == 'g'; }));
    Command(cmd::TurboQuestion);
    ASSERT_TRUE(Soon([&] { return station.Light(1) != 'g'; }));
    for (int remote : {1, 2})
        station.Press(remote, "3");
    Press(key::Escape);
    ASSERT_TRUE(Soon([&] { return station.Press(3, "2"), station.Light(3) == 'g'; }));
    Command(cmd::Advance);
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {1, NoVote, 2}}));
}

// The third of three people has missed the first question. Nobody has the fourth keypad.
class PollInAHall : public Poll
{
protected:
    void SetUp() override
    {
        Poll::SetUp();
        Station.Line.ConnectTo(1);
        Seat(4, DataSource::Keypads, StationModel);
        MakeRoster("HALL", 3);
        Set->Behaviors.AdvanceWhenAllVoted = 1;
        Begin();
        ASSERT_TRUE(Pressed(1, 'g') && Pressed(2, 'g'));
        ExpectBox("not voted: 1", control::Yes);
        Command(cmd::ShrinkRoster);
        ASSERT_TRUE(IsOpen());
    }
    bool Pressed(int remote, char light)
    {
        return Soon([&] { return Station.Press(remote, "2"), Station.Light(remote) == light; });
    }
    bool IsOpen()
    {
        return Soon([&] { return Station.Light(1) != 'g'; });
    }

    simulated::BrillixStation Station;
};

TEST_F(PollInAHall, WaitsForTheFacilitatorWhileInactivePeopleVote)
{
    ASSERT_TRUE(Pressed(3, 'r') && Pressed(1, 'g'));
    ExpectBox("Inactive people are voting, too", control::No);
    Command(cmd::ShrinkRoster);
    ASSERT_TRUE(Pressed(2, 'g'));
    Settle();
    EXPECT_EQ(Stored().size(), 1u);
    Command(cmd::ExpandRoster);
    Settle();
    ASSERT_EQ(Stored().size(), 2u);
    EXPECT_EQ(Stored().back(), (StoredVotes{2, 1, {2, 2, 2}}));

    ASSERT_TRUE(IsOpen());
    ASSERT_TRUE(Pressed(4, 'r') && Pressed(1, 'g') && Pressed(2, 'g'));
    Station.Press(3, "2");
    EXPECT_TRUE(Soon([&] { return Stored().size() == 3; }));
}

TEST_F(PollInAHall, NamesThoseWhoReturnSinceOthersMayHoldTheirKeypads)
{
    tWPARSET0x02_tag header;
    Participants people;
    ASSERT_EQ(loadParFile(Folder + "HALL.WPM", header, people), filecode::Done);
    people[2].Name = "Tanja Vogt";
    ASSERT_EQ(saveParFile(Folder + "HALL.WPM", header, people), filecode::Done);
    ASSERT_TRUE(Pressed(1, 'g') && Pressed(2, 'g'));
    ASSERT_TRUE(IsOpen()); // the next question
    ASSERT_TRUE(Pressed(3, 'r') && Pressed(4, 'r'));
    for (uint32_t answer : {control::No, control::Yes}) {
        ExpectBox("Tanja Vogt (3)", answer);
        Command(cmd::ExpandRoster);
        EXPECT_TRUE(Pressed(3, answer == control::Yes ? 'g' : 'r') && Pressed(4, 'g')); // a guest
    }
}

TEST_F(PollInAHall, StaysOpenForGuestsOnceSomebodyWasAdmitted)
{
    ASSERT_TRUE(Pressed(3, 'r') && Pressed(4, 'r') && Pressed(1, 'g') && Pressed(2, 'g'));
    Command(cmd::ExpandRoster);
    Settle();
    ASSERT_EQ(Stored().size(), 1u);
    Command(cmd::ExpandRoster);
    Settle();
    ASSERT_EQ(Stored().size(), 2u);
    EXPECT_EQ(Stored().back(), (StoredVotes{2, 1, {2, 2, 2, 2}}));
}

TEST_F(Poll, AsksBeforeItsSeriesEndsAlsoWhereNobodyHasVotedYet)
{
    Begin();
    VoteAndGoOn("1");
    ExpectBox("series of polls is running", control::No);
    Command(cmd::EndPoll);
    ASSERT_TRUE(IsVoting());
    PollingView* view = ActiveView<PollingView>();
    person::InNextDialog([&](TDialog& box) {
        TCharEvent event = {'2'};
        view->SendEvent(msg::Char, event);
        person::Press(box, control::Yes);
    });
    ExpectBox("1 of 3 people have voted", control::Yes);
    Command(cmd::EndPoll);
    EXPECT_TRUE(AtNames());
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {1, NoVote, NoVote}}, StoredVotes{2, 1, {2, NoVote, NoVote}}));
}

TEST_F(Poll, ThatIsOutOfSightIsNamedBeforeAnotherBegins)
{
    Begin({.Request = pollrequest::Single, .ItemId = 1});
    Vote("12");
    auto* jump = Open<QstSetDocument>(MakeSet("JUMP.WQM"));
    AddQuestions(*jump, 1);
    ExpectBox("QUIZ is still being polled: 2 of 3 people", control::Yes);
    Command(cmd::Advance);
    EXPECT_TRUE(IsVoting());
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {1, 2, NoVote}}));
}

TEST_F(Poll, ThatIsGivenUpKeepsTheOlderVotesUnlessToldOtherwise)
{
    Ask(1, "123");
    for (auto [answer, votes] :
         {std::pair{control::No, std::vector<int16_t>{1, 2, 3}}, {control::Yes, {2, NoVote, NoVote}}}) {
        person::InNextDialog([](TDialog& box) {
            person::Choose(box, DataExistsList, "Poll again, and replace the votes");
            person::Press(box, control::Ok);
        });
        ExpectBox("cannot be brought back", control::Yes);
        Begin({.Request = pollrequest::Single, .ItemId = 1});
        Vote("2");
        ExpectBox("want the new ones in their place", answer);
        Command(cmd::EndPoll);
        EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, votes}));
    }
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

    ExpectBox("not voted: 1", control::No);
    Command(cmd::ShrinkRoster);
    EXPECT_THAT(Stored(), IsEmpty());
    ExpectBox("not voted: 1", control::Yes);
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
    Begin({.Request = pollrequest::Loop});
    for (int screen = 0; screen < 4; ++screen)
        VoteAndGoOn("1");
    std::vector<std::pair<int, int>> order;
    for (const StoredVotes& record : Stored())
        order.emplace_back(record.Item, record.Run);
    EXPECT_THAT(order, ElementsAre(std::pair{2, 1}, std::pair{1, 1}, std::pair{2, 2}, std::pair{2, 3}));
    EXPECT_EQ(Set->Behaviors.PollDataKeepMode, 0);
}

TEST_F(Poll, PassesOverAQuestionThatHasNoAnswersYet)
{
    tWQUESTION0x01_tag second;
    ASSERT_TRUE(Set->LoadQuestion(2, second));
    second.Choice.KeyLabels = "";
    second.Choice.HighestKey = second.Choice.LabelCount = 1;
    ASSERT_TRUE(Set->SaveQuestion(second));
    Begin();
    VoteAndGoOn("111");
    EXPECT_TRUE(IsVoting());
    EXPECT_EQ(Set->PollItem, 3);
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

TEST_F(Poll, ShowsTheFirstVoteOfItsSeriesAfterIt)
{
    Set->Behaviors.PauseRule = pauserule::AtTheEnd;
    Begin({.Request = pollrequest::Single, .ItemId = 1});
    VoteAndGoOn("111");
    Command(cmd::Advance);
    ASSERT_TRUE(AtNames());
    // Only what is missing.
    person::Answer(control::Ok);
    Begin();
    VoteAndGoOn("222");
    VoteAndGoOn("333");
    EXPECT_THAT(Bars(), ElementsAre(0, 100, 0));
    Command(cmd::Advance);
    // All once more.
    Set->Behaviors.PollDataKeepMode = int(DataExists::AddRun);
    Begin();
    for (const char* keys : {"333", "222", "111"})
        VoteAndGoOn(keys);
    EXPECT_THAT(Bars(), ElementsAre(0, 0, 100));
    Command(cmd::Advance);
    ASSERT_TRUE(AtNames());
    // Later it is the newest one of the question that is selected.
    Command(cmd::ShowGraph);
    EXPECT_THAT(Bars(), ElementsAre(0, 0, 100));
}

TEST_F(Poll, ShowsTheGraphOfTheSelectedQuestionAndOffersTheDataSetThatHasIt)
{
    Begin();
    for (const char* keys : {"111", "222", "333"})
        VoteAndGoOn(keys);
    const auto showGraphOf = [&](int id) {
        ActiveView()->Send(msg::SelectRecord, uintptr_t(id));
        EXPECT_TRUE(Command(cmd::ShowGraph));
        const std::vector<double> bars = Bars();
        Command(cmd::Advance);
        return bars;
    };
    EXPECT_THAT(showGraphOf(2), ElementsAre(0, 100, 0));
    EXPECT_THAT(showGraphOf(3), ElementsAre(0, 0, 100));

    ASSERT_TRUE(Set->NewDataSet());
    Begin({.Request = pollrequest::Single, .ItemId = 3});
    VoteAndGoOn("111");
    ASSERT_TRUE(AtNames());
    person::Answer(control::Ok);
    EXPECT_THAT(showGraphOf(3), ElementsAre(100, 0, 0));
    person::Answer(control::Ok);
    EXPECT_THAT(showGraphOf(2), ElementsAre(0, 100, 0));
}

TEST_F(Poll, ShowsTheGraphOfTheScreenThatAPersonWentBackToAndThenGoesOn)
{
    Begin();
    VoteAndGoOn("111");
    VoteAndGoOn("222");
    for (int pass = 0; pass < 2; ++pass) {
        ASSERT_TRUE(IsVoting());
        Command(cmd::PreviousScreen);
        Command(cmd::PreviousScreen);
        Command(cmd::ShowGraph);
        EXPECT_THAT(Bars(), ElementsAre(100, 0, 0));
        Command(cmd::Advance);
        EXPECT_EQ(Set->PollItem, 3);
    }
    VoteAndGoOn("333");
    EXPECT_TRUE(AtNames());
    EXPECT_EQ(Stored().size(), 3u);
}

TEST_F(Poll, ShowsTheGraphSoFarWhereNobodyHasVotedAndComesBack)
{
    Begin();
    VoteAndGoOn("111");
    for (const char* keys : {"222", "333"}) {
        Command(cmd::ShowGraph);
        ASSERT_TRUE(ActiveView<GraphView>());
        EXPECT_TRUE(KeypadsAreFree());
        Command(cmd::Advance);
        ASSERT_TRUE(IsVoting());
        VoteAndGoOn(keys);
    }
    EXPECT_TRUE(AtNames());
    EXPECT_THAT(Stored(),
                ElementsAre(StoredVotes{1, 1, {1, 1, 1}}, StoredVotes{2, 1, {2, 2, 2}}, StoredVotes{3, 1, {3, 3, 3}}));

    Set->Behaviors.PollDataKeepMode = int16_t(DataExists::Replace);
    Begin({.Request = pollrequest::Single, .ItemId = 2});
    Command(cmd::ShowGraph);
    EXPECT_THAT(Bars(), ElementsAre(0, 100, 0));
    Command(cmd::Advance);
    ASSERT_TRUE(IsVoting());
    VoteAndGoOn("111");
    EXPECT_TRUE(AtNames());
    EXPECT_FALSE(Set->SeriesRunning);
    EXPECT_THAT(Stored()[1], (StoredVotes{2, 1, {1, 1, 1}}));
}

TEST_F(Poll, AgainAmidASeriesIsCancelledByItsGraph)
{
    RepeatFirstAmidASeries();
    ASSERT_TRUE(IsVoting());
    Command(cmd::ShowGraph);
    EXPECT_THAT(Bars(), ElementsAre(100, 0, 0));
    Command(cmd::Advance);
    ASSERT_TRUE(IsVoting());
    EXPECT_EQ(Set->PollItem, 2);
}

TEST_F(Poll, AgainAmidASeriesIsStillTheSameWhenItHasMadeWay)
{
    RepeatFirstAmidASeries();
    Vote("2");
    EXPECT_TRUE(App->AllViewsAgree(vn::MakesWay) && KeypadsAreFree());
    VoteAndGoOn("23");
    EXPECT_THAT(Stored(), ElementsAre(StoredVotes{1, 1, {2, 2, 3}}));
    Command(cmd::Advance);
    EXPECT_TRUE(IsVoting());
    EXPECT_EQ(Set->PollItem, 2);
}

TEST_F(Poll, ThatNobodyAnsweredShowsTheOldVotesOfItsQuestion)
{
    for (int id : {1, 2}) {
        Begin({.Request = pollrequest::Single, .ItemId = id});
        VoteAndGoOn(id == 1 ? "111" : "222");
    }
    Set->Behaviors.PollDataKeepMode = int16_t(DataExists::Replace);
    Begin({.Request = pollrequest::Single, .ItemId = 1});
    ASSERT_TRUE(IsVoting());
    Command(cmd::ShowGraph);
    EXPECT_THAT(Bars(), ElementsAre(100, 0, 0));
}

TEST_F(Poll, ShowsTheVoteThatWasJustTakenWhateverSubsetIsChosen)
{
    auto names = Set->LoadQuestionNames();
    names[0].Subsets = 1, names[1].Subsets = 2, names[2].Subsets = 2;
    Set->SaveQuestionPlaces(names);
    tWSUBSET0x02_tag& subsets = Set->InitSubsets();
    subsets.Count = 1;
    subsets.Subsets[0] = {.Number = 0, .Active = 1};
    Set->Behaviors.PauseRule = pauserule::EachScreen;
    Set->Behaviors.SeqFirstGraphSubset = 1;
    Begin();
    for (const auto& [keys, bars] : {std::pair("111", ElementsAre(100, 0, 0)), {"333", ElementsAre(0, 0, 100)}}) {
        VoteAndGoOn(keys);
        EXPECT_THAT(Bars(), bars);
        Command(cmd::Advance);
    }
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
    ExpectBox("Their roster is ROOM.");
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
    ExpectBox("series of polls is running", control::Yes);
    ExpectBox("keep the votes", control::Yes);
    ASSERT_TRUE(Command(cmd::GoHome));
    EXPECT_TRUE(KeypadsAreFree());
    EXPECT_EQ(PollFixture::Stored(votes).size(), 1u);
    ASSERT_TRUE(ActiveView());
    EXPECT_EQ(ActiveView()->BaseDoc().DocPath(), Manager().HomePath);
}
