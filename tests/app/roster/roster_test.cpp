/*
 * Tests how a roster is edited, saved and matched to keypads, and how keypads are handed out in a
 * poll. The tests on Roster write a roster file, change it through the sheet, a dialog or the
 * document, and mainly judge by what the file holds afterwards. Those on Assignment add a
 * simulated station on port 1 and press its keypads until the file or the lights show an effect.
 * Path names the roster that the helpers work on, so it has to be set first. A box is announced
 * before the action that raises it.
 */
#include "app/common/commands.h"
#include "app/polling/commands.h"
#include "app/polling/graph/graph_view.h"
#include "app/polling/graph/par_selection.h"
#include "app/roster/data/keypad_holders.h"
#include "app/roster/data/par_document.h"
#include "app/roster/views/par_names_view.h"
#include "app/roster/views/par_polling_view.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/settings/keypads.h"
#include "info/meetings/consolidation_request.h"
#include "info/meetings/dialogs/user_dialog_bases.h"
#include "info/meetings/folders/saving_as.h"
#include "info/meetings/user_manager.h"
#include "info/workspace/commands.h"
#include "info/workspace/files/ini_path_manager.h"
#include "platform/window/controls/controls.h"
#include "tests/simulated/brillix_station.h"
#include "tests/support/poll_fixture.h"

namespace {

// Ids by which the tests reach the fields of the dialogs.
constexpr uint32_t OldAddress = 7521, NewAddress = 7526, OldPort = 7523, OldPortSpin = 7524, DataExistsList = 3579;

// Stored and Vote hide the functions of the same names in PollFixture, so a test that wants those
// has to write PollFixture:: before them.
class Roster : public PollFixture
{
protected:
    // Reads the file anew at each call, so changes that an open document has not saved yet do not
    // show.
    Participants Stored() const
    {
        tWPARSET0x02_tag header;
        Participants people;
        loadParFile(Path, header, people);
        return people;
    }

    template <class Change>
    void Alter(Change change)
    {
        // Loads, changes and saves the whole file past any open document, so the tests call it
        // before they open the sheet.
        tWPARSET0x02_tag header;
        Participants people;
        ASSERT_EQ(loadParFile(Path, header, people), filecode::Done);
        change(header, people);
        ASSERT_EQ(saveParFile(Path, header, people), filecode::Done);
    }

    // The active roster, with these people on port 1; an address of 0 is none.
    void Named(std::vector<std::pair<const char*, int>> seats)
    {
        // MakeRoster is given the number of seats, so there is a row for each index in the loop
        // below.
        Path = MakeRoster("TEAM", int(seats.size()));
        Alter([&](tWPARSET0x02_tag& header, Participants& people) {
            header.Method = RosterMethod::Named;
            header.Untitled = 0;
            for (size_t i = 0; i < seats.size(); ++i) {
                people[i].Name = seats[i].first;
                people[i].Address = int16_t(seats[i].second);
            }
        });
    }

    void Vote(const std::vector<int16_t>& votes)
    {
        auto* quiz = Open<QstSetDocument>(MakeSet("QUIZ.WQM"));
        AddQuestions(*quiz, 1);
        // Puts the votes straight into the data file of question 1, without a poll.
        ASSERT_TRUE(
            quiz->Votes.SaveVotes({{.Version = 1, .ItemId = 1, .Kind = 1, .Run = 1}}, votes, SaveAs::Replacement));
        // Closes whatever is open, so a sheet has to be opened after this and not before.
        Manager().CloseAll();
    }

    ParGridPane& OpenSheet()
    {
        Doc = Open<ParSetDocument>(Path);
        // The reference is good as long as the view is open.
        return *ActiveView<ParNamesVw>()->Sheet();
    }

    static void Enter(ParGridPane& sheet, ParColumn column, size_t row, std::string_view text)
    {
        // The cell gets the text by way of the keyboard, so the checks that belong to leaving a
        // cell run as they do for a user.
        sheet.SetFocus();
        sheet.SetCurrent(ParCell(column, row));
        person::Type(text);
        person::Key(key::Enter);
    }

    std::string KeypadFile() const { return Folder + "KEYPADS.DEF"; }

    std::string Path;
    ParSetDocument* Doc = nullptr;
};

class Assignment : public Roster
{
protected:
    void SetUp() override
    {
        // The station is on the line before the base sets itself up, so it is there as soon as the
        // port is used.
        Station.Line.ConnectTo(1);
        Roster::SetUp();
        // Changes a copy and hands it back, which leaves the other settings of the table as they
        // were.
        tWPADDEFS0x01_tag table = Manager().KeypadTable();
        table.DataSource = DataSource::Keypads;
        table.Ports[0].Model = 7;
        ASSERT_TRUE(Manager().SetKeypadTable(table));
    }

    void RunAsTopic()
    {
        Manager().RegisterAction({.RunMode = runmode::Poll, .Tool = tool::Roster, .Valid = true, .ToolPath = Path},
                                 true);
        Settle();
    }

    // A press before the station listens for this screen is forgotten, so people press until they are heard.
    void PressUntil(int remote, const std::function<bool()>& heard)
    {
        // Counts the looks at which nothing had been heard. The first press comes at the 51st, the
        // next at the 151st, which leaves the station time to answer in between.
        int round = 0;
        ASSERT_TRUE(Soon([&] {
            if (!heard() && round++ % 100 == 50)
                Station.Press(remote, "1");
            return heard();
        }));
        Settle();
    }

    bool Replace(const char* keypad, const char* by, void (*expectBoxes)() = nullptr)
    {
        // The dialog is filled in while Command runs below. Boxes that its OK button will raise
        // are announced just before that button is pressed.
        person::InNextDialog([=](TDialog& dialog) {
            person::Fill(dialog, OldAddress, keypad);
            person::Fill(dialog, NewAddress, by);
            if (expectBoxes)
                expectBoxes();
            person::Press(dialog, control::Ok);
        });
        return Command(cmd::ReplaceKeypad);
    }

    void Press(int remote, size_t position)
    {
        // The position counts from 0. If that row already has this keypad in the file, nothing is
        // pressed at all.
        PressUntil(remote, [&] { return Stored()[position].Address == remote; });
    }

    void PollOneOfTwo(int remote)
    {
        ASSERT_TRUE(Command(cmd::Advance));
        ASSERT_TRUE(Soon([&] { return Station.Press(remote, "1"), Station.Light(remote) == 'g'; }));
        ExpectBox("1 of 2 people have voted", control::Yes);
        Command(cmd::EndPoll);
    }

    // To the first two, who have none for a while.
    void HandOutAnew(int first, int second)
    {
        Participants people = Stored();
        for (const auto& [one, other] : {std::pair(0, 0), {first, second}}) {
            people[0].Address = int16_t(one);
            people[1].Address = int16_t(other);
            const DocLoan loan = Manager().Lend(Path);
            ASSERT_TRUE(loan.As<ParSetDocument>()->StoreParticipants(people));
        }
    }

    simulated::BrillixStation Station;
};

} // namespace

TEST_F(Roster, OffersNoEmptyRowForAReport)
{
    Named({{"Ann", 1}, {"", 0}, {"Cid", 3}});
    // The row without a name is inactive as well, so two of three remain for the report.
    Alter([](auto&, Participants& people) { people[1].Active = 0; });
    auto* quiz = Open<QstSetDocument>(MakeSet("QUIZ.WQM"));
    ToolSetDoc::Rotations people;
    EXPECT_TRUE(quiz->FillParRotations(people, false));
    EXPECT_EQ(people.size(), 2u);
}

TEST_F(Roster, StoresAWeightThatWasLeftInItsCellLikeAllThatLeavingStores)
{
    Named({{"Ann", 1}, {"Ben", 2}});
    Vote({1, 2});
    ParGridPane& sheet = OpenSheet();
    sheet.SetFocus();
    sheet.SetCurrent(ParCell(ParColumn::Weight, 1));
    // There is no Enter after it: the weight is still being edited when the box takes the focus,
    // and the file must have it all the same.
    person::Type("3");
    person::InNextDialog([&](TDialog& box) { // as Ctrl+O does, it has the focus meanwhile
        Open<QstSetDocument>(Folder + "QUIZ.WQM");
        person::Press(box, control::Ok);
    });
    BaseApp->UserInfo("Open");
    EXPECT_EQ(Stored()[1].Weight, 3);
}

TEST_F(Roster, ThatIsChangedIsSavedForACopyOfItsMeetingWhenSomebodyAgrees)
{
    Named({{"Anna Berg", 1}, {"Ben Novak", 2}});
    // The new name is only in the open document, while the file still says "Ben Novak". The copies
    // below show which of the two they were made from.
    Enter(OpenSheet(), ParColumn::Name, 1, "Dev Tanaka");
    CUserManager& users = Manager().Users();
    const TreeFolder meeting(users.CurrentModel), user = meeting.Parent();
    // Fills in the dialog for a copy and gives the answer to the question about the roster. Cancel
    // brings the dialog back, so that needs a second answer, or it would stay open.
    const auto save = [&](const TreeFolder& folder, uint32_t kind, const std::string& name, uint32_t answer) {
        person::InNextDialog([=](TDialog& dialog) {
            person::Press(dialog, kind);
            person::Fill(dialog, ZTUserInputDlg::NameId, name);
            person::Press(dialog, control::Ok);
        });
        ExpectBox("save the changes to the roster", answer);
        if (answer == control::Cancel)
            person::Answer(control::Cancel); // the dialog, which comes again
        return SaveFolderAs(users, Manager().MainWindow(), folder, folder.Parent(), false);
    };
    constexpr uint32_t copy = 6718, copyOfUser = 6576, backup = 6574;
    // The order of the three matters: Cancel and No leave the change unsaved, so it can be asked
    // about again. After Yes there is nothing left to ask.
    EXPECT_FALSE(save(meeting, backup, "STOPPED", control::Cancel));
    EXPECT_FALSE(host::FileExists(user.Path() + "\\BACKUP\\STOPPED.MTB"));
    EXPECT_TRUE(save(meeting, copy, "OLD", control::No));
    EXPECT_TRUE(save(user, copyOfUser, "BEN", control::Yes));
    // The copy made after No has the name from the file, the one made after Yes has the new name.
    for (const auto& [folder, name] : {std::pair("ANNA\\OLD", "Ben Novak"), {"BEN\\BUDGET", "Dev Tanaka"}}) {
        // Stored reads whatever Path names, so this points it at the roster within the copy.
        Path = std::string("C:\\ZT5XDATA\\") + folder + "\\TEAM.WPM";
        EXPECT_EQ(Stored().at(1).Name.Str(), name);
    }
}

TEST_F(Roster, BecomesNamedAndTakesNamesWithoutTheMouse)
{
    Path = MakeRoster("AUTO_0", 30);
    Vote(std::vector<int16_t>(30, 1)); // whoever agrees to names has agreed that they are seen at the votes
    ParGridPane& sheet = OpenSheet();
    // The first letter raises the question. After No the cell must not open, and after Yes typing
    // goes on in the same place.
    ExpectBox("anonymous", control::No);
    person::Type("A");
    EXPECT_FALSE(sheet.IsEditing());

    ExpectBox("anonymous", control::Yes);
    // Enter moves on to the next row, so 30 names fill rows 0 to 29 without the mouse.
    for (int i = 0; i < 30; ++i) {
        person::Type("Person " + std::to_string(i));
        person::Key(key::Enter);
    }
    person::Look(*App->MainWindow(), "roster");
    EXPECT_TRUE(Doc->Untitled) << "it is asked for a name of its own";
    ASSERT_TRUE(Doc->Commit());
    EXPECT_TRUE(Doc->IsNamed());
    EXPECT_EQ(Stored()[0].Name, "Person 0");
    EXPECT_EQ(Stored()[29].Name, "Person 29");
}

TEST_F(Roster, ANameMakesItsRowActiveAndSpaceTicks)
{
    Named({{"Ann", 1}, {"", 0}});
    Alter([](auto&, Participants& people) { people[1].Active = 0; });
    ParGridPane& sheet = OpenSheet();
    Enter(sheet, ParColumn::Name, 1, "Bob");
    // The opposite way: a row whose name is deleted becomes inactive, although it still has its
    // keypad.
    sheet.BeginEdit(ParCell(ParColumn::Name, 0));
    person::Key(key::Delete);
    person::Key(key::Enter);
    // The column starts ticked, so one press of the space bar clears Selected.
    sheet.SetCurrent(ParCell(ParColumn::Export, 1));
    person::Key(key::Space);
    ASSERT_TRUE(Doc->Commit());
    EXPECT_TRUE(!Stored()[0].Active && Stored()[1].Active && !Stored()[1].Selected);
    // Bob is active now but has the address 0.
    EXPECT_TRUE(Doc->HasUnassignedActive());
}

TEST_F(Roster, OfNamesNeedsKeypadsOnlyWhenTheVotesComeFromThem)
{
    // Two of three have no keypad. At the keyboard that does not matter, as the votes go by row:
    // "123" gives 1, 2, 3.
    Named({{"Ann", 0}, {"Bob", 1}, {"Cy", 0}});
    auto* quiz = Open<QstSetDocument>(MakeSet("QUIZ.WQM"));
    AddQuestions(*quiz, 2);
    const auto poll = [this](int16_t question) {
        ActiveView<ToolView>()->Route().StartPolling({.Request = pollrequest::Single, .ItemId = question});
        Settle();
    };
    poll(1);
    ASSERT_TRUE(IsVoting());
    PollFixture::Vote("123");
    Command(cmd::EndPoll);
    EXPECT_THAT(PollFixture::Stored(quiz->GetDataPath()), testing::ElementsAre(StoredVotes{1, 1, {1, 2, 3}}));

    tWPADDEFS0x01_tag table = Manager().KeypadTable();
    table.DataSource = DataSource::Keypads;
    ASSERT_TRUE(Manager().SetKeypadTable(table));
    // The same roster now raises a question, as the votes are to come from keypads. With No, the
    // second poll must not start.
    ExpectBox("not assigned to keypad addresses", control::No);
    poll(2);
    EXPECT_FALSE(IsVoting());
}

TEST_F(Roster, HasARowForEachParticipant)
{
    Named({{"Ann", 1}, {"Bob", 2}});
    EXPECT_EQ(OpenSheet().Rows().Count(), 2);
    Participants people = Stored();
    // The guest starts as a copy of Ann and gets an address of his own, as two active rows on one
    // keypad would be refused.
    people.push_back(people[0]);
    people[2].Name = "Guest";
    people[2].Address = 7;
    ASSERT_TRUE(Doc->StoreParticipants(people)); // by a poll
    // The sheet is fetched from the active view once more rather than kept from before the rows
    // were stored.
    EXPECT_EQ(ActiveView<ParNamesVw>()->Sheet()->Rows().Count(), 3);
}

TEST_F(Roster, ShowsWhatAPurgeHasLeftBesideWhatIsNotSavedYet)
{
    Named({{"Ann", 1}, {"Bob", 2}});
    // The weight is changed in the document alone, and the purge then works on the keypads.
    Enter(OpenSheet(), ParColumn::Weight, 1, "5");
    ExpectBox("keypad", control::Yes);
    Manager().PurgeNamedPars(Folder);
    EXPECT_TRUE(Command(cmd::Save));
    // Both must survive the save: the address that the purge cleared, and the weight that had not
    // been saved before it.
    EXPECT_EQ(Stored()[0].Address, 0);
    EXPECT_EQ(Stored()[1].Weight, 5);
}

TEST_F(Roster, TwoOnOneKeypadAreRefusedAndTheRowOpens)
{
    Named({{"Ann", 1}, {"Bob", 2}, {"Cy", 3}});
    ParGridPane& sheet = OpenSheet();
    // Ann gets the keypad that Cy has. The cell accepts it, as two people may want to swap; the
    // check comes with the save.
    Enter(sheet, ParColumn::Address, 0, "3");
    ExpectBox("Row 3 has the same keypad as row 1");
    Command(cmd::Save);
    // The box counts rows from 1 and the cell from 0, so row 3 there is row 2 here. The open cell
    // belongs to the second of the two rows.
    EXPECT_TRUE(sheet.IsEditing() && sheet.CurrentCell() == ParCell(ParColumn::Address, 2));
    EXPECT_EQ(Stored()[0].Address, 1);

    // Goes straight into the cell that the refusal has opened. With Cy on 1 the swap is complete,
    // and the same command now saves it.
    person::Type("1");
    Command(cmd::Save);
    EXPECT_TRUE(Stored()[0].Address == 3 && Stored()[2].Address == 1);
}

TEST_F(Roster, CellsOfTheActiveOneTakeOnlyWhatThePortsServe)
{
    Named({{"Ann", 1}});
    ParGridPane& sheet = OpenSheet();
    // The limits are tried from just outside: 51 where the port ends at 50, and 10001 where
    // weights end at 10000.
    const std::tuple<ParColumn, const char*, const char*> cases[] = {
        {ParColumn::Address, "51", "Port 1 serves the keypads 1 to 50"},
        {ParColumn::Port, "2", "keypads on COM1"},
        {ParColumn::Port, "12", "keypads on COM1"},
        {ParColumn::Weight, "1.5", "whole number from 0 to 10000"},
        {ParColumn::Weight, "-2", "from 0 to 10000"},
        {ParColumn::Weight, "10001", "from 0 to 10000"}};
    for (const auto& [column, typed, why] : cases) {
        ExpectBox(why);
        Enter(sheet, column, 0, typed);
        EXPECT_TRUE(sheet.IsEditing());
        // Drops the refused text, so the next case starts from the old value, and at the end the
        // document must not count as changed.
        person::Key(key::Escape);
    }
    EXPECT_FALSE(Doc->IsDirty());
}

TEST_F(Roster, ThatCouldNotBeSavedStaysChanged)
{
    Named({{"Ann", 1}});
    // The highest weight that is allowed, one below the 10001 that a cell refuses.
    Enter(OpenSheet(), ParColumn::Weight, 0, "10000");
    host::SetReadOnly(Path, true);
    ExpectBox("TEAM.WPM");
    EXPECT_FALSE(Doc->Commit());
    // The change must still be there after the failure, so that the save can be tried again once
    // the file can be written.
    EXPECT_TRUE(Doc->IsDirty());

    host::SetReadOnly(Path, false);
    ExpectBox("save the changes", control::Yes);
    Command(cmd::CloseToolView);
    EXPECT_EQ(Stored()[0].Weight, 10000);
}

TEST_F(Roster, ThatIsNotTheActiveOneAsksBeforeItsChangesAreLost)
{
    Named({{"Ann", 1}});
    // The result is not put into Path, which goes on naming TEAM, while the roster made last is
    // the active one.
    MakeRoster("OTHER", 2);
    Enter(OpenSheet(), ParColumn::Weight, 0, "5");
    ASSERT_FALSE(Doc->IsActiveRoster());
    ExpectBox("save the changes", control::Yes);
    person::Key(key::Escape);
    Settle();
    EXPECT_EQ(Stored()[0].Weight, 5);
}

TEST_F(Roster, LeavesAKeypadTableThatItCannotReadAlone)
{
    Named({{"Ann", 7}, {"Bob", 60}});
    const DocLoan loan = Manager().LendParDoc();
    auto* roster = loan.As<ParSetDocument>();
    ASSERT_TRUE(roster->SetKeypadsFromRoster());
    // From the lowest address 7 to the highest 60, both included: 60 - 7 + 1 = 54.
    EXPECT_EQ(Manager().KeypadTable().Ports[0].Keypads, 54);

    ASSERT_EQ(host::ReplaceFile(KeypadFile(), "somebody else's"), FileError::None);
    ExpectBox("KEYPADS.DEF");
    EXPECT_FALSE(roster->SetKeypadsFromRoster());
    FileInfo file;
    host::GetFileInfo(KeypadFile(), file);
    // "somebody else's" has 15 characters, so the size shows that the file was not overwritten.
    EXPECT_EQ(file.Size, 15);
}

TEST_F(Roster, GrowsByThoseWhoJoinAndFiltersASelection)
{
    Named({{"Ann", 1}, {"Bob", 2}});
    const DocLoan loan = Manager().LendParDoc();
    auto* roster = loan.As<ParSetDocument>();
    Participants people = roster->GetParticipants();
    people[0].Weight = 0;
    // The newcomer is a copy of Bob and would have his Id too; after storing, the new row must
    // have the Id 2 of its own.
    people.push_back(people[1]);
    people[2].Address = 9;
    ASSERT_TRUE(roster->StoreParticipants(people));
    EXPECT_TRUE(Stored()[1].Address == 2 && Stored()[2].Address == 9 && Stored()[2].Id == 2);
    EXPECT_EQ(roster->GetRosterSize(), 3);

    people = roster->GetParticipants();
    // Now each of the three fails one test: Ann has no weight, Bob is inactive, and the third is
    // not selected.
    people[1].Active = people[2].Selected = 0;
    ASSERT_TRUE(roster->StoreParticipants(people));
    // Each filter leaves out one of the three, so two marks remain: skipping those without weight
    // gives 0, 1, 1.
    const std::pair<tCONSFILTER_tag, std::array<int, 3>> cases[] = {
        {{.SkipNoWeight = true, .SkipNoExport = false}, {0, 1, 1}},
        {{.SkipInactive = true, .SkipNoExport = false}, {1, 0, 1}},
        {{.SkipNoExport = true}, {1, 1, 0}},
    };
    for (const auto& [filter, left] : cases) {
        // All are marked at the start, as the filter takes marks away in place and returns how
        // many are left.
        tCONSPARSRVY_tag marks[] = {{1}, {1}, {1}};
        EXPECT_EQ(roster->FilterSelection(marks, filter), 2);
        for (size_t i = 0; i < left.size(); ++i)
            EXPECT_EQ(int(marks[i].Voted), left[i]) << i;
    }
}

TEST_F(Roster, IsAskedForItsKeypadsOnlyWhileItIsTheActiveOne)
{
    // Made before TEAM, so that TEAM is the active roster at first.
    const std::string other = host::SplitPath(MakeRoster("PEOPLE", 2)).Name;
    Named({{"Ann", 1}, {"Bob", 2}, {"Cem", 3}});
    OpenSheet();
    tWPADDEFS0x01_tag table = Manager().KeypadTable();
    ASSERT_TRUE(Doc->IsActiveRoster());
    table.Ports[0].Active = 0;
    // The people sit on port 1, which the table no longer has in use. The box comes while the new
    // table is being set.
    ExpectBox("the port in row 1 is no longer in use");
    Manager().SetKeypadTable(table);
    ActiveView<ParNamesVw>()->Sheet()->CancelEdit();

    ASSERT_TRUE(Manager().Paths().SetActiveRoster(other));
    // The same table again, but now PEOPLE is the active roster: no box is announced, and the view
    // of TEAM can be saved and closed.
    Manager().SetKeypadTable(table);
    EXPECT_TRUE(Command(cmd::SaveCloseView));
    EXPECT_FALSE(ActiveView());
}

TEST_F(Roster, ReplacesAKeypad)
{
    Named({{"Ann", 1}, {"Bob", 2}});
    tWPADDEFS0x01_tag table = Manager().KeypadTable();
    // Port 4 becomes a copy of port 1 that starts at 20, while 2 and 3 stay out of use.
    table.Ports[3] = table.Ports[0];
    table.Ports[3].LowestAddress = 20;
    Manager().SetKeypadTable(table);
    const DocLoan loan = Manager().LendParDoc();
    person::InNextDialog([](TDialog& dialog) {
        auto& ports = static_cast<TUpDown&>(*dialog.Item(OldPortSpin));
        // One step goes from port 1 over the unused ones to 4, and the address rises to 20, the
        // lowest there. A further step stays at 4, as no port follows.
        ports.Step(1);
        EXPECT_EQ(dialog.GetItemText(OldPort) + '/' + dialog.GetItemText(OldAddress), "4/20");
        ports.Step(1);
        EXPECT_EQ(dialog.GetItemText(OldPort), "4");
        ports.Step(-1);

        // Stepping to port 4 had changed the address, so the old keypad is entered again. The next
        // two tries are refused and leave the dialog open: the same keypad twice, and 51, which is
        // beyond the port.
        person::Fill(dialog, OldAddress, "1");
        ExpectBox("are the same");
        person::Press(dialog, control::Ok);
        person::Fill(dialog, NewAddress, "51");
        ExpectBox("More are added with \"Keypad ports\"");
        person::Press(dialog, control::Ok);
        person::Fill(dialog, NewAddress, "2");
        person::Look(dialog, "replace-keypad");
        ExpectBox("belongs to Bob", control::Ok);
        // Apply makes the exchange with Bob and OK only has to close the dialog. A second exchange
        // would give both their old keypads again, which the checks below would show.
        person::Press(dialog, control::Apply);
        person::Press(dialog, control::Ok); // does not change them back
    });
    ASSERT_TRUE(loan.As<ParSetDocument>()->ReplaceKeypad(App->MainWindow()));
    EXPECT_TRUE(Stored()[0].Address == 2 && Stored()[0].Active);
    // Whoever held the new keypad gets the old one and becomes inactive.
    EXPECT_TRUE(Stored()[1].Address == 1 && !Stored()[1].Active);
}

TEST_F(Roster, TheChoiceOfAParticipantGoesRound)
{
    Named({{"Ann", 1}, {"Bob", 2}, {"Cy", 3}});
    using enum ParSelection::Step;
    // The columns are the start, the step and the expected choice among 0 to 2. Next after 2 is 0,
    // Previous before 0 is 2, and from -1, which is nobody, Next gives the first.
    const std::tuple<int, ParSelection::Step, int> cases[] = {
        {2, Next, 0}, {0, Previous, 2}, {1, Keep, 1}, {-1, Next, 0}};
    for (const auto& [from, step, to] : cases) {
        ParSelection selection{from, false, step};
        person::Answer(control::Ok);
        ASSERT_TRUE(ParSelectionDialog(App->MainWindow(), Stored(), selection));
        EXPECT_TRUE(selection.Id == to && !selection.Ask);
    }
}

TEST_F(Assignment, GivesEachTheKeypadThatIsHeard)
{
    Named({{"Ann", 0}, {"Away", 0}, {"Bob", 0}, {"Cy", 0}});
    // Inactive rows are passed over, so after Ann in row 0 the next keypad goes to Bob in row 2.
    Alter([](auto&, Participants& people) { people[1].Active = 0; });
    RunAsTopic();
    ASSERT_TRUE(ActiveView<ParPollingView>());
    person::Look(*App->MainWindow(), "assignment");
    Press(12, 0);
    // The second press of the same keypad must not be taken for Bob, who is being asked for by
    // now.
    Station.Press(12, "1"); // people press twice
    Settle();
    Press(5, 2);

    // These boxes come while the press for Cy is being awaited, so they are announced before it.
    // Cy takes over keypad 12, which leaves Ann without one, and the round is run again for her.
    ExpectBox("Keypad 12 on port 1 belongs to Ann", control::Yes); // it was Cy who had pressed at her name
    ExpectBox("once more", control::Yes);
    Press(12, 3);
    ExpectBox("once more", control::No);
    Command(cmd::Advance); // she is not there
    EXPECT_FALSE(ActiveView<ParPollingView>());
    // Ann was passed over without a keypad and is made inactive; those who have one stay active.
    EXPECT_TRUE(!Stored()[0].Active && Stored()[2].Active && Stored()[3].Active);
}

TEST_F(Assignment, GivesTheFirstOfTwoKeypadsAndTheOtherGetsNoGreenLight)
{
    Named({{"Ann", 0}, {"Bob", 0}});
    RunAsTopic();
    char second = 0;
    // Both keypads are pressed while the question about ending is still open, so the answer to the
    // first press has to wait until the box is closed.
    person::InNextDialog([&](TDialog& dialog) {
        PressUntil(12, [&] { return Station.Light(12) == 'g'; });
        // Either light ends the wait. A wrong green is then reported by the check below and not as
        // a press that was never heard.
        PressUntil(5, [&] { return (second = Station.Light(5)) == 'g' || second == 'r'; });
        person::Press(dialog, control::No);
    });
    Command(cmd::EndPoll);
    EXPECT_EQ(second, 'r');
    // The keypad is written after the box has been answered, so the file is watched until it shows
    // up.
    ASSERT_TRUE(Soon([&] { return Stored()[0].Address != 0; }));
    EXPECT_EQ(Stored()[0].Address, 12);
    Press(5, 1);
}

TEST_F(Assignment, PassesOverWhoeverGoesOnPressing)
{
    Named({{"Ann", 0}, {"Bob", 0}});
    RunAsTopic();
    Press(12, 0);
    // Ann's keypad goes on pressing while Bob is asked for, until it gets the red light.
    ASSERT_TRUE(Soon([&] { return Station.Press(12, "1"), Station.Light(12) == 'r'; }));
    Station.Press(5, "1"); // once is enough, as the station has listened all the time
    EXPECT_TRUE(Soon([&] { return Stored()[1].Address == 5; }));
}

TEST_F(Assignment, EndsMidwayAndKeepsWhatWasHandedOut)
{
    Named({{"Ann", 0}, {"Bob", 0}});
    RunAsTopic();
    Press(12, 0);
    // No keeps the assignment running for Bob, which the next line checks before the second try
    // ends it.
    ExpectBox("end the assignment", control::No);
    Command(cmd::EndPoll);
    ASSERT_TRUE(IsVoting());
    ExpectBox("end the assignment", control::Yes);
    Command(cmd::EndPoll);
    EXPECT_FALSE(ActiveView<ParPollingView>());
    // Ann keeps what she was given. Bob has no keypad but stays active, as he was not passed over:
    // the round was broken off.
    EXPECT_TRUE(Stored()[0].Address == 12 && Stored()[1].Active && KeypadsAreFree());
}

TEST_F(Assignment, ThatGoesOnKeepsThePollThatWaitsForIt)
{
    Named({{"Ann", 0}});
    auto* quiz = Open<QstSetDocument>(MakeSet("QUIZ.WQM"));
    tWAGNACTION_tag assignment{.RunMode = runmode::Poll, .Tool = tool::Roster, .Valid = true, .ToolPath = Path};
    // Tells the assignment which window waits for its end, here the one of the quiz.
    assignment.Waiter = uint32_t(quiz->Views().front()->GetWindow()->Handle());
    Manager().RegisterAction(assignment, true);
    Settle();
    ExpectBox("end the assignment", control::No);
    // The refusal has to stop the closing as a whole: the quiz must still be among the documents.
    EXPECT_FALSE(Manager().CloseOtherDocs(nullptr));
    EXPECT_TRUE(std::ranges::count(Manager().Documents(), quiz));
}

TEST_F(Assignment, AKeypadIsReplacedDuringAPoll)
{
    Named({{"Ann", 4}, {"Bob", 6}});
    auto* quiz = Open<QstSetDocument>(MakeSet("QUIZ.WQM"));
    AddQuestions(*quiz, 1);
    // The poll ends by itself once both have been heard, which is what the loop below waits for.
    quiz->Behaviors.AdvanceWhenAllVoted = 1;
    ASSERT_TRUE(Command(cmd::Advance));
    ASSERT_TRUE(Replace("4", "9"));
    ASSERT_TRUE(IsVoting());
    EXPECT_EQ(Stored()[0].Address, 9);

    int round = 0;
    ASSERT_TRUE(Soon([&] {
        // Keypad 4 goes on pressing after it was replaced. If it still counted for Ann, her vote
        // could be 1; what is expected is the 2 from keypad 9.
        if (round++ % 100 == 50) {
            Station.Press(4, "1");
            Station.Press(9, "2");
            Station.Press(6, "3");
        }
        return !IsVoting();
    }));
    const std::vector<int16_t> votes = PollFixture::Stored(quiz->GetDataPath()).at(0).Votes;
    // Looks at the places of the two people alone, whatever the length of the stored row.
    EXPECT_THAT(std::span(votes).first(2), testing::ElementsAre(2, 3));
}

TEST_F(Assignment, AsksAboutThoseWhoHaveAKeypad)
{
    Named({{"Ann", 4}, {"Bob", 6}});
    person::InNextDialog([](TDialog& dialog) {
        // Both have keypads, so the list offers two choices.
        EXPECT_EQ(static_cast<TComboBox*>(dialog.Item(DataExistsList))->GetCount(), 2) << "nobody is without one";
        person::Press(dialog, control::Ok);
    });
    // Ann keeps hers and Bob is to get another. These are announced before the topic runs, as the
    // questions come while it starts.
    ExpectBox("keypad 4 on port 1", control::No);
    ExpectBox("keypad 6 on port 1", control::Yes);
    RunAsTopic();
    // Goes to Bob at once, as Ann is no longer asked for.
    Press(8, 1);
    EXPECT_EQ(Stored()[0].Address, 4);
}
