// The largest roster, and groups of a large audience.

#include "app/common/participant_list.h"
#include "app/group/data/grp_document.h"
#include "app/group/data/logic/logic_evaluator.h"
#include "app/polling/poll/poll_result.h"
#include "app/roster/data/par_document.h"
#include "app/roster/views/par_names_view.h"
#include "bench/best_time.h"
#include "bench/limits.h"
#include "info/datafiles/settings/keypads.h"
#include "info/workspace/documents/poll_selection.h"
#include "tests/support/poll_fixture.h"

#include <random>

namespace {

constexpr int Subgroups = 9;

class LargeAudience : public PollFixture
{
protected:
    // Has to return void, because ASSERT_TRUE leaves the function with a plain return.
    void SeatOnManyPorts(int count)
    {
        MakeRoster("ROOM", count);
        ASSERT_TRUE(Manager().LendParDoc().As<ParSetDocument>()->SetKeypadsFromRoster());
    }
};

// Gives keys from 1 to the highest, never 0; the highest must be positive and fit 16 bits. The
// generator starts from its default seed, so every run draws the same sequence, and it is kept
// between calls, so that one list differs from the next.
std::vector<int16_t> AnyKeys(size_t count, int highest)
{
    static std::minstd_rand dice;
    std::vector<int16_t> keys(count);
    std::ranges::generate(keys, [&] { return int16_t(1 + dice() % unsigned(highest)); });
    return keys;
}

} // namespace

TEST_F(LargeAudience, HasItsRosterOpenedSavedAndSearched)
{
    constexpr int count = 5850;
    SeatOnManyPorts(count);
    const std::string path = Folder + "ROOM.WPM";
    tWPARSET0x02_tag header;
    Participants people;
    ASSERT_EQ(loadParFile(path, header, people), filecode::Done);
    ASSERT_EQ(std::ssize(people), count);
    // The names are written straight into the file before the program opens it, each with its
    // index, so that the search below has one certain answer.
    header.Method = RosterMethod::Named;
    header.Untitled = 0;
    for (int i = 0; i < count; ++i)
        people[i].Name = "Person " + std::to_string(i);
    ASSERT_EQ(saveParFile(path, header, people), filecode::Done);

    double opening = 1e9, saving = 1e9;
    for (int round = 0; round < 5; ++round) {
        // A fresh start for every round, so that no opening profits from a document that is still
        // loaded. This is also why both steps are timed singly and their best kept here.
        Stop();
        Start();
        ParSetDocument* roster = nullptr;
        auto open = [&] {
            roster = Open<ParSetDocument>(path);
            App->MainWindow()->Update();
        };
        opening = std::min(opening, BestMilliseconds(open, 1));
        // Changes the first name, with the number of the round in it, so that there is something
        // new to save each time and the check below cannot pass on an older name.
        person::Type("Ann " + std::to_string(round));
        person::Key(key::Enter);
        saving = std::min(saving, BestMilliseconds([&] { EXPECT_TRUE(roster->Commit()); }, 1));
        EXPECT_EQ(roster->GetParticipants()[0].Name.Str(), "Ann " + std::to_string(round));
    }
    Report("opening 5,850 people", opening, 10 * FrameMs);
    Report("checking their keypads and saving", saving, 10 * FrameMs);

    // Filled from the list in memory, where the first name is still "Person 0" and not the one
    // typed above.
    ParticipantList list(ActiveView(), 1);
    list.Create();
    for (const tWPARTICIPANT0x02_tag& person : people)
        list.AddString(person.Name, 0);
    // The text lies inside "Person 5849" alone, the last of the 5,850, so the search from the top
    // has to pass all the others.
    Report("finding the last name", BestMilliseconds([&] { EXPECT_EQ(list.SearchForNext("son 5849", 0), count - 1); }),
           FrameMs);
}

TEST(LogicalGroups, AreWorkedOut)
{
    constexpr size_t count = 10000;
    std::vector<MembershipWords> ordinary;
    // Values from 1 to 511 use the nine lowest bits, with at least one of them set.
    for (int group = 0; group < 9; ++group)
        ordinary.push_back(AnyKeys(count, 511));
    // Made outside the timing and used again for every choice, whereas the evaluator and its
    // groups are set up anew in each round.
    MembershipWords words(count);
    Report("nine logical groups of 10,000 people", BestMilliseconds([&] {
               LogicEvaluator evaluator(count);
               for (int group = 0; group < 9; ++group)
                   evaluator.SetGroup(group + 1, ordinary[group]);
               // Makes 81 evaluations of the same equation, with the second argument running from
               // 0 to 8 nine times.
               for (int choice = 0; choice < 9 * Subgroups; ++choice)
                   EXPECT_EQ(evaluator.EvaluateChoice("[1:0|2:1]&~3:2&[4:3|5:4]|9:8", choice % Subgroups, words),
                             EquationFault::None);
           }),
           FrameMs);
}

TEST_F(LargeAudience, HasItsAnswersCutByAnotherGroup)
{
    constexpr int count = 2000, questions = 200;
    SeatOnManyPorts(count);
    auto* groups = Open<GrpSetDocument>(MakeSet("PEOPLE.WGM"));
    // Two groups, so that the timed part can switch from one to the other. Each is saved and the
    // roster aligned before its members are stored under its id.
    for (int id = 1; id <= 2; ++id) {
        tWQUESTION0x01_tag group;
        groups->NewGroupRecord(group, pollkind::ExclusiveGroups);
        group.Choice.HighestKey = group.Choice.LabelCount = Subgroups;
        ASSERT_TRUE(groups->SaveQuestion(group) && groups->AlignRosterToDataSet());
        ASSERT_TRUE(groups->Members.SaveVotes(GroupVoteHeader(group.Id, group.Kind), AnyKeys(count, Subgroups)));
        groups->SaveFileInfo(group.Id);
    }
    // The document is closed only if its results could be updated; either failure ends the test.
    ASSERT_TRUE(groups->UpdateResults() && Command(cmd::CloseDocument));

    auto* quiz = Open<QstSetDocument>(MakeSet("QUIZ.WQM"));
    AddQuestions(*quiz, questions);
    for (int id = 1; id <= questions; ++id) {
        const auto header =
            RecordHeaderOf({.Kind = screenkind::Question, .ItemId = id, .Method = pollkind::LabelChoices}, {});
        ASSERT_TRUE(quiz->Votes.SaveVotes(header, AnyKeys(count, 3), SaveAs::Replacement));
    }
    quiz->SaveFileInfo(questions);
    ASSERT_TRUE(quiz->ComputeDisplayData() && Command(cmd::ShowGraph));
    // Lives outside the timed work, so it goes on counting from round to round: the groups asked
    // for are 2, 1, 2 and so on. Each round thus cuts by another group than the one before.
    int turn = 0;
    Report("cutting 200 questions of 2,000 voters", BestMilliseconds([&] {
               const int group = 1 + ++turn % 2;
               ActiveView()->Send(msg::RebuildGraphs, group);
               // Paints within the timed part, so the drawing counts as well as the cutting.
               App->MainWindow()->Update();
               EXPECT_EQ(quiz->GroupId, group);
           }),
           250);
}
