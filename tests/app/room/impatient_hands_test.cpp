/*
 * Commands chosen by chance are let loose on a voted meeting, and afterwards the meeting has to
 * open again. An Outset says which meeting and file to use, which commands to favour and what to
 * prepare. Impatience builds that meeting and gives ImpatientHands its callbacks: one names a dead
 * end, one votes and reopens the file between moves. When the moves are over, the program is
 * started afresh and every set is opened. Two further fixtures show that the watching itself
 * notices trouble, and that a poll does not start in a document that has just been closed.
 */
#include "app/group/data/grp_document.h"
#include "app/list/data/lst_document.h"
#include "core/app/base_frame.h"
#include "core/app/view_frame.h"
#include "core/util/files/tool_files.h"
#include "info/meetings/user_manager.h"
#include "info/pollscreens/graphs/graph_def.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/notifications.h"
#include "platform/host/files/files.h"
#include "platform/host/files/paths.h"
#include "platform/testing/impatient_hands.h"
#include "tests/simulated/brillix_station.h"
#include "tests/support/poll_fixture.h"
#include "tests/support/voted_meeting.h"

#include <gtest/gtest-spi.h>
#include <random>

namespace {

struct Outset
{
    // Names the test and also goes into the seed, so another name may bring other moves.
    const char* Name;
    const char* File; // opened whenever nothing is
    std::vector<uint32_t> Favoured = {cmd::Advance};
    int Items = 3; // of the list
    const char* Meeting = "BUDGET";
    void (*Prepare)(MtgDocManager&) = nullptr; // what they would hardly ever bring about

    friend std::ostream& operator<<(std::ostream& out, const Outset& outset) { return out << outset.Name; }
};

class Impatience : public PollFixture, public testing::WithParamInterface<Outset>
{
protected:
    static constexpr int Participants = VotedMeeting().Participants;

    void SetUp() override
    {
        // Set before anything is made, so that the meeting of this parameter is already in place
        // for whatever reads Folder.
        Folder = std::string("C:\\ZT5XDATA\\ANNA\\") + GetParam().Meeting + '\\';
        PollFixture::SetUp();
        VotedMeeting{.Items = GetParam().Items}.Make(Manager());
    }

    void TakeVotesFrom(int source)
    {
        constexpr int brillix = 7;
        tWPADDEFS0x01_tag keypads = Manager().KeypadTable();
        keypads.DataSource = source;
        keypads.Ports[0].Model = brillix;
        // The station presses keypads 1 to Participants, so the port has to cover exactly these.
        keypads.Ports[0].HighestAddress = keypads.Ports[0].Keypads = Participants;
        ASSERT_TRUE(Manager().SetKeypadTable(keypads));
    }

    // They have screens, editors and graphs of their own, and come first in a series.
    void AddOtherKinds()
    {
        auto* list = Open<ListSetDocument>(Folder + "IDEAS.WLM");
        auto* groups = Open<GrpSetDocument>(Folder + "WHO.WGM");
        ASSERT_TRUE(list && groups);
        for (int kind : {pollkind::PairedComparison, pollkind::MaximumKey}) {
            tWCHOICE0x04_tag criterion;
            tWPROMPT0x01_tag prompt;
            defaultChoice0x04(criterion, prompt, -1);
            // The number of the kind keeps the two names apart.
            criterion.Name = "Kind " + std::to_string(kind);
            criterion.Kind = int16_t(kind);
            criterion.Order = 0;
            criterion.HighestKey = criterion.LabelCount = 2;
            ASSERT_TRUE(list->SaveCritRecord(criterion, prompt));
        }
        tWQUESTION0x01_tag group;
        groups->NewGroupRecord(group, pollkind::OverlappingGroups);
        group.Name = "Languages";
        group.Order = 0;
        group.Choice.KeyLabels = "English\\par French";
        group.Choice.HighestKey = group.Choice.LabelCount = 2;
        ASSERT_TRUE(groups->SaveQuestion(group));
        for (PollingDoc* set : {static_cast<PollingDoc*>(list), Open<PollingDoc>(Folder + "QUIZ.WQM")}) {
            // The group has to be chosen before the display data are computed, or they would still
            // be those without it.
            set->GroupId = 1; // their graphs are cut by region
            ASSERT_TRUE(set->ComputeDisplayData());
        }
        Manager().CloseAll();
        Settle();
    }

    // Also while a box stands over the poll, as the votes of keypads come.
    void TypeVote(char key)
    {
        // Only the first document with a polling view gets the key, sent straight to its window.
        // Without a poll nothing happens.
        for (TDocument* document : Manager().Documents())
            if (TView* poll = document->QueryViews(viewid::Polling)) {
                TCharEvent event = {key};
                poll->GetWindow()->SendEvent(msg::Char, event);
                return;
            }
    }

    bool CanChoose(uint32_t command) const
    {
        TCommandEnabler enabler{.Id = command};
        return App->Frame->CommandTarget()->AskEnabler(enabler) && enabler.Enabled;
    }

    // Returns what is stuck, or an empty string when there is a way on. The order matters: a
    // visible view or shown window settles the question first, and only for an empty frame are
    // hidden views, a waiting step, a running poll and the commands looked at in turn.
    std::string DeadEnd() const
    {
        if (ztbseview* view = ActiveView(); view && view->IsVisible())
            return view->Notice(vn::ShowsNothingYet, 0, false) && App->MDIClient->ShownChildren().size() == 1
                       ? "the only view shows nothing"
                       : "";
        if (!App->MDIClient->ShownChildren().empty())
            return "";
        // MdiChildren also has the hidden windows, which ShownChildren leaves out.
        if (!App->MDIClient->MdiChildren().empty())
            return "the frame is empty, and views are hidden";
        if (Manager().Actions.HasStep())
            return "the frame is empty, and the agenda's next step does not come";
        if (Manager().IsPollActive())
            return "the frame is empty, and a poll is on";
        // The way on depends on the meeting: with one open a document must be available, without
        // one the list of meetings.
        return CanChoose(Manager().IsMeetingOpen() ? cmd::OpenDocument : cmd::ManageMeetings) ? ""
                                                                                              : "nothing can be opened";
    }

    // Whatever they have made of it. It may have got a password or a start-up file that is gone, but no fault.
    void ExpectMeetingToOpen()
    {
        std::string told;
        const auto listen = [&](TDialog& box) {
            told += TextsOf(box);
            box.Destroy(control::Cancel);
        };
        person::InUnexpectedDialog(listen);
        Stop();
        // The hands can manage meetings, so the folder may be gone, and then there is nothing left
        // to open.
        if (!host::FolderExists(Folder))
            return;
        App = MakeApp();
        App->Options = {.Path = Folder.substr(0, Folder.size() - 1)};
        person::InUnexpectedDialog(listen);
        Settle();
        // Without its first letter the word is found in both spellings, Password and password.
        EXPECT_TRUE(Manager().IsMeetingOpen() || told.find("assword") != told.npos) << told;
        // A meeting that stayed shut behind its password skips the loop, as its sets cannot be
        // reached.
        for (int tool = tool::Agenda; tool <= tool::Roster && Manager().IsMeetingOpen(); ++tool)
            for (const FileInfo& file : host::ListFolder(Folder, ToolMask(tool, toolfile::Definition))) {
                Manager().CloseAll();
                // An empty file is passed over without being opened. The others are opened one at
                // a time, after CloseAll, so that each is read from the disk.
                EXPECT_TRUE(file.Size == 0 || Open(Folder + file.Name)) << file.Name << ": " << told;
            }
        // Told has gathered the boxes of the stop, the new start and every opening, so a refusal
        // in any of them counts.
        EXPECT_THAT(told, testing::Not(testing::HasSubstr("cannot be read")));
        person::InUnexpectedDialog([](TDialog& box) { box.Destroy(control::Cancel); });
    }
};

// The short run has nothing that goes by the clock or by chance. ZT_SEED makes a long one, with other moves for each
// number, and in turn with votes from a station, the keyboard and the simulation.
TEST_P(Impatience, HarmsNeitherProgramNorMeeting)
{
    const char* seed = getenv("ZT_SEED");
    ImpatientHands hands{.Moves = 200, .Spared = {cmd::SourceKeypads, cmd::SourceSimulation}};
    // The whole record is replaced, so the long run spares no command: it may also switch to
    // keypads or the simulation.
    if (seed)
        hands = {.Seed = unsigned(atoi(seed)), .Moves = 2500, .Hurry = true};
    const int sources[] = {DataSource::Keypads, DataSource::Keyboard, DataSource::Keypads, DataSource::Simulation};
    // The remainder picks the source: 5 gives the keyboard, 7 the simulation, and every even
    // number the keypads. This has to happen before the seed is changed below.
    TakeVotesFrom(sources[hands.Seed % std::size(sources)]);
    AddOtherKinds();
    if (GetParam().Prepare)
        GetParam().Prepare(Manager());
    std::optional<simulated::BrillixStation> station;
    if (seed)
        station.emplace().Line.ConnectTo(1);

    std::mt19937 dice(hands.Seed);
    // Each outset gets moves of its own from one number, and different numbers never meet: 5 leads
    // to 155 to 185, 6 to 186 to 216. The votes have a separate generator, so drawing them does
    // not shift the moves.
    hands.Seed = hands.Seed * 31 + unsigned(std::hash<std::string>()(GetParam().Name) % 31);
    hands.Favoured = GetParam().Favoured;
    hands.MayInsist = [&] { return !Manager().IsMeetingOpen(); }; // on one being chosen
    hands.DeadEnd = [&] { return DeadEnd(); };
    hands.Meanwhile = [&](bool inBox) {
        const std::string path = Folder + GetParam().File, key(1, char('1' + dice() % 3));
        if (station)
            station->Press(int(1 + dice() % Participants), key);
        if (Manager().KeypadTable().DataSource == DataSource::Keyboard)
            TypeVote(key[0]);
        // The file is opened again only when nothing else is going on: no box, no document, no
        // waiting step, and the file still there in the open meeting.
        if (!inBox && Manager().Documents().empty() && !Manager().Actions.HasStep() &&
            Manager().IsInOpenMeeting(path) && host::FileExists(path))
            Manager().OpenToolDocument(runmode::Person, path);
    };
    // From here on no handler cancels the boxes, which are left to the hands.
    person::InUnexpectedDialog(nullptr);
    hands.Use(*App->Frame);
    ExpectMeetingToOpen();
}

void ShowAveragesAsText(MtgDocManager& manager)
{
    auto& list =
        dynamic_cast<ListSetDocument&>(*manager.OpenToolDocument(runmode::Person, manager.DataFolder() + "IDEAS.WLM"));
    list.Behaviors.AvgOrder = valuemode::TextList;
    list.Behaviors.DspFirstGraph = 0;
    list.Behaviors.DspFirstGraphKind = displaytype::Averages;
    EXPECT_TRUE(list.SaveBehaviors());
}

// With a word that they type.
void ProtectMeeting(MtgDocManager& manager)
{
    // The meeting's file keeps what Add returns for the word, so both it and the list of passwords
    // have to be saved.
    EXPECT_TRUE(manager.MtgIni()->SetPassword(manager.Users().Passwords.Add("QUIZ")) &&
                manager.Users().SavePasswords());
}

// Fields are filled by position, so an entry with a Prepare must also write out items and meeting.
// The first entry serves Watchfulness too.
const Outset Outsets[] = {
    {"Questions", "QUIZ.WQM"},
    {"List", "IDEAS.WLM"},
    {"Groups", "WHO.WGM"},
    {"Roster", "PEOPLE.WPM"},
    {"Agenda", "DAY.WAM"},
    {"LongList", "IDEAS.WLM", {cmd::ShowGraph, cmd::EditVotes}, 30},
    {"TextForm", "IDEAS.WLM", {cmd::ShowGraph, cmd::LstAverages}, 6, "BUDGET", ShowAveragesAsText},
    {"QuestionReports", "QUIZ.WQM", {cmd::PrintPreview, cmd::Print, cmd::ExportVotes, cmd::ShowGraph}},
    {"ListReports", "IDEAS.WLM", {cmd::PrintPreview, cmd::Print, cmd::ExportVotes, cmd::ShowGraph}},
    {"Meetings", "WHO.WGM", {cmd::ManageMeetings}},
    {"Protected", "WHO.WGM", {cmd::ManageMeetings}, 3, "BUDGET", ProtectMeeting},
    {"Master", "IDEAS.WLM", {cmd::ManageMeetings, cmd::Consolidate}, 3, "TOUR.CON"},
    {"SubMeeting",
     "DAY.WAM",
     {cmd::Advance, cmd::OpenDocument, cmd::SaveAs, cmd::ManageMeetings},
     3,
     "TOUR.CON\\NORTH"}};
INSTANTIATE_TEST_SUITE_P(In, Impatience, testing::ValuesIn(Outsets), testing::PrintToStringParamName());

class Haste : public PollFixture
{
protected:
    // A constructor is enough to set the folder, as it runs before SetUp.
    Haste() { Folder = "C:\\ZT5XDATA\\ANNA\\TOUR.CON\\"; }
};

TEST_F(Haste, StartsNoPollInADocumentThatHasClosedUnderAQuestion)
{
    AddQuestions(*Open<QstSetDocument>(MakeSet("QUIZ.WQM")), 1);
    // While the question is on the screen its document is closed, and then the answer is Yes.
    // StartPolling must notice this when the box returns and give up.
    person::InNextDialog([&](TDialog& box) {
        EXPECT_TRUE(Manager().CloseOtherDocs(nullptr));
        box.Destroy(control::Yes);
    });
    EXPECT_FALSE(ActiveView<ToolView>()->Route().StartPolling({}));
    Settle();
    EXPECT_FALSE(ActiveView());
}

// A suite of its own, so that it can run with one outset while it shares the setup and DeadEnd.
class Watchfulness : public Impatience
{
};

TEST_P(Watchfulness, FindsAnEmptyFrameAndAFrozenScreen)
{
    const ImpatientHands hands{.Moves = 0, .DeadEnd = [&] { return DeadEnd(); }};
    ASSERT_TRUE(Open(Folder + GetParam().File));
    // With nothing wrong the same check must stay silent, or the two failures expected below would
    // prove little.
    hands.Use(*App->Frame);

    App->Frame->SetRedraw(false);
    EXPECT_NONFATAL_FAILURE(hands.Use(*App->Frame), "frozen");
    // Drawing is switched on again, so that the next check meets only the hidden window.
    App->Frame->SetRedraw(true);

    // The window still exists but is no longer shown, which DeadEnd must tell from a frame with a
    // usable view.
    ActiveView()->Parent()->Show(ShowAs::Hidden);
    EXPECT_NONFATAL_FAILURE(hands.Use(*App->Frame), "the frame is empty");
}

INSTANTIATE_TEST_SUITE_P(In, Watchfulness, testing::Values(Outsets[0]), testing::PrintToStringParamName());

} // namespace
