// A group set as a facilitator uses it: written, polled, corrected, combined, and lent to cut a question's graph.

#include "app/common/commands.h"
#include "app/group/data/grp_behaviors.h"
#include "app/group/data/grp_document.h"
#include "app/group/views/grp_commands.h"
#include "app/group/views/grp_editors.h"
#include "app/group/views/grp_graph_view.h"
#include "app/group/views/grp_names_view.h"
#include "app/list/data/lst_document.h"
#include "app/polling/poll/poll_result.h"
#include "app/question/views/qst_commands.h"
#include "app/roster/data/par_document.h"
#include "app/roster/views/par_names_view.h"
#include "core/util/files/file_lists.h"
#include "core/util/files/tool_files.h"
#include "core/util/meeting/choice_labels.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/reports/rotation_desc.h"
#include "info/workspace/documents/poll_selection.h"
#include "info/workspace/files/ini_path_manager.h"
#include "platform/host/files/files.h"
#include "platform/window/clipboard.h"
#include "platform/window/controls/controls.h"
#include "platform/window/frames/frame.h"
#include "tests/support/contents.h"
#include "tests/support/poll_fixture.h"
#include "tests/support/sheets.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

constexpr int Region = 1, Skills = 2, Third = 3;
constexpr uint32_t LogicalKind = 4170, SubgroupsField = 4008;
constexpr uint32_t AssignedGroup = 4154, AssignedSubgroup = 4155, Outside = 4159, Inside = 4160, In = 3040, Out = 3030;
constexpr uint32_t Operands = 4178, Add = 3029, And = 3053, Not = 3055, SlicingGroupList = 4088;
constexpr uint32_t WeightedGroup = 7510;
constexpr uint32_t NeverShowSmall = 4095, FewestMembers = 4096;
constexpr uint32_t SlicingDataSet = 4089, TemplateName = 7246, TemplateList = 7247, TemplatesWithText = 7258;

// Eight people. Region: North, South or West. Skills: Sales and Repair, either or both.
class Groups : public PollFixture
{
protected:
    void SetUp() override
    {
        PollFixture::SetUp();
        Seat(8);
        Set = Open<GrpSetDocument>(MakeSet("PEOPLE.WGM"));
        ASSERT_TRUE(Set);
        AddGroup("Region", pollkind::ExclusiveGroups, "North\\par South\\par West", 3);
        AddGroup("Skills", pollkind::OverlappingGroups, "Sales\\par Repair", 2);
        Set->Behaviors.PauseRule = pauserule::Never;
        Set->Behaviors.AdvanceWhenAllVoted = Set->Behaviors.FreqMode = 1;
        Set->Behaviors.ShowSample = 0;
        ASSERT_TRUE(Set->BehaviorsOnDisk.Save());
    }

    void AddGroup(const char* name, int kind, const char* labels, int16_t count)
    {
        tWQUESTION0x01_tag group;
        Set->NewGroupRecord(group, kind);
        group.Name = name;
        group.Order = -1;
        group.Choice.KeyLabels = labels;
        group.Choice.HighestKey = group.Choice.LabelCount = count;
        ASSERT_TRUE(Set->SaveQuestion(group));
    }

    // Many may belong to each, and no other group is polled.
    void PollOnlySites(const char* labels, int16_t count)
    {
        AddGroup("Sites", pollkind::OverlappingGroups, labels, count);
        auto groups = Set->LoadQuestionNames();
        groups[0].Active = groups[1].Active = 0;
        Set->SaveQuestionPlaces(groups);
        Set->Behaviors.PollDataKeepMode = int(DataExists::Replace);
    }

    void PollAll()
    {
        ASSERT_TRUE(Command(cmd::Advance));
        for (const char* keys : {"11122233", "12121212", "11222221"}) {
            ASSERT_TRUE(IsVoting()) << keys;
            Look(std::string("poll_") + keys);
            Vote(keys);
        }
        ASSERT_TRUE(ActiveView<GroupNamesVw>());
    }

    void FreeLastRow() // of the roster
    {
        const DocLoan loan = Manager().Lend(Folder + "ROOM.WPM");
        Participants people = loan.As<ParSetDocument>()->GetParticipants();
        people[7].Name = "";
        people[7].Active = 0;
        ASSERT_TRUE(loan.As<ParSetDocument>()->StoreParticipants(people));
    }

    // "Sales in the North" and "Not North".
    void Combine()
    {
        person::InNextDialog([](TDialog& dialog) {
            person::Press(dialog, LogicalKind);
            person::Press(dialog, control::Ok);
        });
        Select(Skills);
        ASSERT_TRUE(Command(cmd::NewRecord));
        ASSERT_TRUE(ActiveView<GrpEditVw>());
        auto& lines = *dynamic_cast<SpcEdit*>(ActiveView()->ChildWithId(SubgroupsField));
        lines.SetFocus();
        lines.SendCommand(cmd::SelectAll);
        person::Type("Northern sales");
        Equation([](TDialog& dialog) {
            Take(dialog, "Region: North");
            person::Press(dialog, And);
            Take(dialog, "Skills: Sales");
            person::Look(dialog, "equation");
        });
        lines.SetFocus();
        person::Key(key::Enter);
        person::Type("Elsewhere");
        Equation([](TDialog& dialog) {
            person::Press(dialog, Not);
            Take(dialog, "Region: North");
        });
        Look("group_editor");
        person::Answer(control::Ok); // its name
        ASSERT_TRUE(Command(cmd::Advance));
    }

    void Equation(std::function<void(TDialog&)> build)
    {
        person::InNextDialog([build](TDialog& dialog) {
            build(dialog);
            person::Press(dialog, control::Ok);
        });
        ASSERT_TRUE(Command(cmd::GroupEquation));
    }

    static void Take(TDialog& dialog, const char* subgroup)
    {
        person::Choose(dialog, Operands, subgroup);
        person::Press(dialog, Add);
    }

    // Leaves the group set, and shows the graph of a question that all have answered.
    void AskQuestion(const char* set = "QUIZ.WQM")
    {
        const std::string path = Set->DocPath();
        ASSERT_TRUE(Command(cmd::CloseDocument));
        Quiz = Open<QstSetDocument>(MakeSet(set));
        AddQuestions(*Quiz, 1);
        Quiz->Behaviors.FreqMode = Quiz->Behaviors.AdvanceWhenAllVoted = 1;
        Quiz->Behaviors.PauseRule = pauserule::Never;
        ASSERT_TRUE(Command(cmd::Advance));
        Vote("12333121");
        Loan = Manager().Lend(path);
        Set = Loan.As<GrpSetDocument>();
    }

    void ComeBack()
    {
        Set = Open<GrpSetDocument>(Set->DocPath());
        ASSERT_TRUE(Set);
        Loan = {};
    }

    void CutBy(const char* group)
    {
        InNextSheet([=](TPropertySheet& sheet) {
            person::Choose(Turn(sheet, 0), SlicingGroupList, group);
            person::Look(sheet, "slicing");
            person::Press(sheet, control::Ok);
        });
        ASSERT_TRUE(Command(cmd::GraphGrouping));
    }

    // In the open editor.
    void WriteSubgroups(std::initializer_list<const char*> names)
    {
        auto& lines = *dynamic_cast<SpcEdit*>(ActiveView()->ChildWithId(SubgroupsField));
        lines.SetFocus();
        lines.SendCommand(cmd::SelectAll);
        for (const char* const& name : names) {
            if (&name != names.begin())
                person::Key(key::Enter);
            person::Type(name);
        }
    }

    void KeepAsTemplate(int id, const char* name)
    {
        Select(id);
        InNextSheet([name](TPropertySheet& sheet) {
            person::Fill(Turn(sheet, 0), TemplateName, name);
            person::Press(sheet, control::Ok);
        });
        ASSERT_TRUE(Command(cmd::KeepAsTemplate));
    }

    static void ChooseTemplate(const char* name)
    {
        InNextSheet([name](TPropertySheet& sheet) {
            TDialog& page = Turn(sheet, 0);
            if (!static_cast<TListBox*>(page.Item(TemplateList))->GetCount())
                person::Press(page, TemplatesWithText);
            person::Choose(page, TemplateList, name);
            person::Look(sheet, "templates");
            person::Press(sheet, control::Ok);
        });
    }

    void Select(int id) { ActiveView<GroupNamesVw>()->SelectRecord(id); }
    void Look(const std::string& name) { person::Look(*App->MainWindow(), name); }

    tWQUESTION0x01_tag Group(int id)
    {
        tWQUESTION0x01_tag group;
        EXPECT_TRUE(Set->LoadQuestion(id, group));
        return group;
    }

    // A bit for each subgroup.
    MembershipWords Members(int id)
    {
        MembershipWords words;
        Set->Members.LoadMembership(id, Group(id).Kind, words);
        words.resize(std::min<size_t>(words.size(), 8));
        return words;
    }

    void TearDown() override
    {
        Loan = {};
        PollFixture::TearDown();
    }

    GrpSetDocument* Set = nullptr;
    QstSetDocument* Quiz = nullptr;
    DocLoan Loan;
};

} // namespace

TEST_F(Groups, ArePolledAndGraphed)
{
    Look("group_names");
    ASSERT_NO_FATAL_FAILURE(PollAll());
    EXPECT_THAT(Members(Region), ElementsAre(1, 1, 1, 2, 2, 2, 4, 4));
    EXPECT_THAT(Members(Skills), ElementsAre(3, 2, 1, 0, 1, 0, 1, 2));
    EXPECT_TRUE(KeypadsAreFree());

    Select(Region);
    ASSERT_TRUE(Command(cmd::ShowGraph));
    EXPECT_THAT(Bars(), ElementsAre(3, 3, 2));
    Look("group_graph");
    Command(cmd::GraphNext);
    EXPECT_THAT(Bars(), ElementsAre(4, 3));
    Command(cmd::ShowPercentages);
    EXPECT_THAT(Bars(), ElementsAre(50, 37.5));
    EXPECT_TRUE(Command(cmd::GraphLabels) && ActiveView<GrpEdtLabelView>());
    Look("group_labels");
}

TEST_F(Groups, BeginWithATextThatGivesWayToWhatIsTyped)
{
    person::Key(key::End);
    person::Answer(control::Ok); // its kind
    ASSERT_TRUE(Command(cmd::NewRecord));
    person::Type("Which team?");
    person::Key(key::Tab);
    person::Type("Red");
    person::Key(key::Tab, {.Shift = true});
    person::Type("!");
    person::Answer(control::Ok); // its name
    ASSERT_TRUE(Command(cmd::Advance));
    tWQUESTION0x01_tag group;
    ASSERT_TRUE(Set->LoadQuestion(Set->LoadQuestionNames().back().Id, group));
    EXPECT_EQ(labels::Plain(group.Stem.Text), "Which team?!");
}

TEST_F(Groups, APersonIsMovedByHand)
{
    ASSERT_NO_FATAL_FAILURE(PollAll());
    person::InNextDialog([](TDialog& dialog) {
        const auto first = [&](uint32_t list) {
            person::Choose(dialog, list, static_cast<TListBox*>(dialog.Item(list))->GetString(0));
        };
        person::Choose(dialog, AssignedGroup, "Region");
        first(Inside);
        person::Press(dialog, Out);
        EXPECT_FALSE(dialog.Item(Out)->IsEnabled()); // a double click moves nobody else
        person::Choose(dialog, AssignedSubgroup, "West");
        first(Outside);
        person::Look(dialog, "assign");
        person::Press(dialog, In);
        person::Press(dialog, control::Ok);
    });
    ASSERT_TRUE(Command(cmd::AssignToGroups));
    EXPECT_THAT(Members(Region), ElementsAre(4, 1, 1, 2, 2, 2, 4, 4));
    Select(Region);
    Command(cmd::ShowGraph);
    EXPECT_THAT(Bars(), ElementsAre(2, 3, 3));
}

TEST_F(Groups, ARowOfTheRosterThatWaitsForSomebodyIsInNone)
{
    ASSERT_NO_FATAL_FAILURE(PollAll());
    FreeLastRow();
    person::InNextDialog([](TDialog& dialog) {
        person::Choose(dialog, AssignedGroup, "Skills"); // one may be in several
        EXPECT_THAT(EntriesOf(dialog.Item(Outside)), testing::Not(testing::Contains(HasSubstr("row 8"))));
        person::Press(dialog, control::Ok);
    });
    ASSERT_TRUE(Command(cmd::AssignToGroups));
}

TEST_F(Groups, PeopleAreMovedWhereAPersonHasChosenTheDataSet)
{
    ASSERT_NO_FATAL_FAILURE(PollAll());
    MakeRoster("LATER", 8);
    ASSERT_NO_FATAL_FAILURE(PollAll());
    person::InNextDialog([](TDialog& box) {
        person::Choose(box, 6806, "Data set 1 (ROOM)");
        person::Press(box, control::Ok);
    });
    ASSERT_TRUE(Command(cmd::ChooseDataSet));
    person::InNextDialog([](TDialog& dialog) {
        person::Choose(dialog, Inside, static_cast<TListBox*>(dialog.Item(Inside))->GetString(0));
        person::Press(dialog, Out);
        person::Press(dialog, control::Ok);
    });
    ASSERT_TRUE(Command(cmd::AssignToGroups));
    EXPECT_EQ(Set->GetDataSet(), 0);
    EXPECT_EQ(Members(Region)[0], 0);
}

TEST_F(Groups, ALogicalOneFollowsTheOthersAndIsNeverPolled)
{
    ASSERT_NO_FATAL_FAILURE(Combine());
    EXPECT_EQ(Group(Third).Name.Str(), "Group 3 (Logical)");
    ASSERT_NO_FATAL_FAILURE(PollAll());
    EXPECT_THAT(Members(Third), ElementsAre(1, 0, 1, 2, 2, 2, 2, 2));
    FreeLastRow();
    for (uint32_t command : {cmd::ShowGraph, cmd::GraphLast, cmd::ShowPercentages})
        ASSERT_TRUE(Command(command));
    EXPECT_THAT(Bars(), ElementsAre(200 / 7.0, 400 / 7.0)) << "of seven people";
    Command(cmd::Advance);

    Select(Third);
    ExpectBox("cannot be included in polling");
    Command(cmd::TagRecord);
    person::InNextDialog([](TDialog& dialog) {
        person::Type("A name that fills the box");
        person::Press(dialog, control::Ok);
    });
    Command(cmd::RenameRecord);
    EXPECT_EQ(Group(Third).Name.Str(), "A name that fil (Logical)");
}

TEST_F(Groups, ALogicalOneIsAShareOfEverybody)
{
    ASSERT_NO_FATAL_FAILURE(Combine());
    const auto put = [&](int id, int kind, int choice, std::vector<int16_t> votes) {
        ASSERT_TRUE(Set->Members.SaveVotes(GroupVoteHeader(id, kind, choice), votes));
    };
    const auto expectShares = [&](double first, double second) {
        for (uint32_t command : {cmd::ShowGraph, cmd::GraphLast, cmd::ShowPercentages})
            ASSERT_TRUE(Command(command));
        EXPECT_THAT(Bars(), ElementsAre(first, second));
        Command(cmd::Advance);
    };
    put(Region, pollkind::ExclusiveGroups, -1, {1, 1, 1, 2, 2, 3, 3, NoVote});
    expectShares(0, 500 / 8.0); // nobody was asked about sales
    put(Skills, pollkind::OverlappingGroups, 0, {1, 2, 2, 1, 1, 1, 1, NoVote});
    put(Skills, pollkind::OverlappingGroups, 1, {1, 1, 1, 1, 1, 2, 2, NoVote});
    expectShares(100 / 8.0, 500 / 8.0);

    person::Answer(control::Ok);
    ExpectBox("were exported");
    ASSERT_TRUE(Set->ExportData(App->MainWindow(), "OUT", ExportFormat::Commas));
    const std::string text = ContentOf(Folder + "OUT.CSV", "missing");
    EXPECT_THAT(text, HasSubstr("\r\n8,3,")) << "everybody, though one has no line";
    EXPECT_THAT(text, HasSubstr("\r\n7,,0,0,1,1,0,0,1\r\n"));

    FreeLastRow();
    expectShares(100 / 7.0, 400 / 7.0);
}

TEST_F(Groups, EquationsFollowTheirLineAndTheSubgroupsThatTheyTakeIn)
{
    ASSERT_NO_FATAL_FAILURE(Combine());
    const auto equation = [&](int line) {
        std::string text;
        EXPECT_TRUE(Set->Members.LoadLogicEquation(text, Third, line));
        return text;
    };
    ASSERT_EQ(equation(0), "1:0&2:0");
    ASSERT_EQ(equation(1), "~1:0");
    Select(Region);
    ASSERT_TRUE(Command(cmd::EditRecord));
    WriteSubgroups({"East", "North", "South", "West"});
    Command(cmd::Advance);
    EXPECT_EQ(equation(0), "1:1&2:0");
    EXPECT_EQ(equation(1), "~1:1");

    const struct
    {
        std::initializer_list<const char*> Lines;
        std::string Equations[3];
    } edits[] = {{{"Repair", "Northern sales", "Elsewhere"}, {"", "1:1&2:0", "~1:1"}},
                 {{"Northern sales", "Elsewhere"}, {"1:1&2:0", "~1:1", ""}},
                 {{"Elsewhere"}, {"~1:1", "", ""}},
                 {{"Elsewhere", "Repair"}, {"~1:1", "", ""}}};
    for (const auto& [lines, equations] : edits) {
        Select(Third);
        ASSERT_TRUE(Command(cmd::EditRecord));
        WriteSubgroups(lines);
        Command(cmd::Advance);
        for (int line = 0; line < 3; ++line)
            EXPECT_EQ(equation(line), equations[line]) << *lines.begin() << ", line " << line;
    }
}

TEST_F(Groups, CutAQuestionsGraphAndAskAboutSmallSubgroups)
{
    ASSERT_NO_FATAL_FAILURE(PollAll());
    ASSERT_NO_FATAL_FAILURE(Combine());
    ASSERT_NO_FATAL_FAILURE(AskQuestion());
    ASSERT_TRUE(Command(cmd::ShowGraph));
    Command(cmd::QstDistribution);
    EXPECT_THAT(Bars(), ElementsAre(3, 2, 3));

    CutBy("Region");
    Vote("2");
    EXPECT_THAT(Bars(), ElementsAre(1, 0, 2));
    EXPECT_EQ(std::get<SingleBarDef>(ActiveView<GraphView>()->CurrentGraph()).GroupLabel, "Region: South");
    EXPECT_EQ(ActiveView<GraphView>()->Engine().GetDataBoxValues().Respondents, 3);
    person::InNextDialog([](TDialog&) { person::Key(key::Enter); }); // a hasty one: only two are in the West
    Vote("3");
    EXPECT_THAT(Bars(), ElementsAre(1, 0, 2));
    ExpectBox("anonymity", control::Yes);
    Vote("3");
    EXPECT_THAT(Bars(), ElementsAre(1, 1, 0));

    CutBy("Skills");
    Vote("1");
    EXPECT_THAT(Bars(), ElementsAre(1, 1, 2));
    Vote("2");
    EXPECT_THAT(Bars(), ElementsAre(2, 1, 0));

    CutBy("Group 3 (Logical)");
    Vote("2");
    EXPECT_THAT(Bars(), ElementsAre(2, 1, 2));
    ExpectBox("anonymity", control::Yes);
    Command(cmd::QstByGroup);
    EXPECT_THAT(Bars(), ElementsAre(2, 2));
    Look("by_group");
}

TEST_F(Groups, WithoutANameAreCalledAlikeWhereTheyAreChosenAndInTheGraph)
{
    ASSERT_NO_FATAL_FAILURE(PollAll());
    tWQUESTION0x01_tag region = Group(Region);
    region.Name = "";
    ASSERT_TRUE(Set->SaveQuestion(region));
    ASSERT_NO_FATAL_FAILURE(AskQuestion());
    ASSERT_TRUE(Command(cmd::ShowGraph));
    Command(cmd::QstDistribution);
    CutBy("Untitled 1");
    EXPECT_EQ(std::get<SingleBarDef>(ActiveView<GraphView>()->CurrentGraph()).GroupLabel, "Untitled 1: ALL");
}

TEST_F(Groups, WithoutANameHaveTheSameOneInEveryBox)
{
    ASSERT_NO_FATAL_FAILURE(PollAll());
    ASSERT_NO_FATAL_FAILURE(Combine());
    tWQUESTION0x01_tag skills = Group(Skills);
    skills.Name = "";
    ASSERT_TRUE(Set->SaveQuestion(skills));
    const auto expectOffered = [this](uint32_t command, uint32_t list, const char* name) {
        person::InNextDialog([=](TDialog& dialog) {
            EXPECT_GE(dynamic_cast<TListControl&>(*dialog.Item(list)).FindExactString(name), 0) << dialog.TemplateId();
            person::Look(dialog, "untitled_" + std::to_string(list));
            person::Press(dialog, control::Cancel);
        });
        Command(command);
    };
    expectOffered(cmd::AssignToGroups, AssignedGroup, "Untitled 2");
    Select(Third);
    ASSERT_TRUE(Command(cmd::EditRecord));
    expectOffered(cmd::GroupEquation, Operands, "Untitled 2: Sales");
    ASSERT_TRUE(Command(cmd::Advance) && Command(cmd::CloseDocument));
    ASSERT_TRUE(Open<ParSetDocument>(Folder + "ROOM.WPM"));
    expectOffered(cmd::GroupWeights, WeightedGroup, "Untitled 2");
}

TEST_F(Groups, AndWeightsCountInAPollAlsoWhileItsRosterIsLost)
{
    ASSERT_NO_FATAL_FAILURE(PollAll());
    Set->Behaviors.SlicingGroup = Region;
    ASSERT_TRUE(Set->BehaviorsOnDisk.Save());
    const std::string path = Folder + "ROOM.WPM";
    {
        const DocLoan loan = Manager().Lend(path);
        auto* roster = loan.As<ParSetDocument>();
        Participants people = roster->GetParticipants();
        people[0].Weight = 5;
        people[1].Weight = 0;
        ASSERT_TRUE(roster->StoreParticipants(people));
        roster->Behaviors.UseWeights = 1;
        ASSERT_TRUE(roster->SaveLAFLocal());
    }
    ASSERT_NO_FATAL_FAILURE(AskQuestion());
    const auto expectFigures = [&] {
        ASSERT_TRUE(Command(cmd::ShowGraph));
        Command(cmd::QstDistribution);
        EXPECT_THAT(Bars(), ElementsAre(7, 1, 3));
        Vote("1");
        EXPECT_THAT(Bars(), ElementsAre(5, 0, 1));
        Command(cmd::Advance);
    };
    host::MoveFile(path, path + "X"); // what was counted in the poll remains
    ExpectBox("is gone", control::Cancel);
    ExpectBox("compatible roster");
    expectFigures();
    host::MoveFile(path + "X", path);
    expectFigures();
}

TEST_F(Groups, AQuestionBecomesOneWithItsVotes)
{
    ASSERT_NO_FATAL_FAILURE(PollAll());
    ASSERT_NO_FATAL_FAILURE(AskQuestion());
    tWQUESTION0x01_tag nameless; // as a turbo question is
    ASSERT_TRUE(Quiz->LoadQuestion(1, nameless));
    nameless.Name = "";
    ASSERT_TRUE(Quiz->SaveQuestion(nameless));
    person::Answer(control::Ok);
    ExpectBox("group");
    ASSERT_TRUE(Command(cmd::QuestionToGroup));
    EXPECT_EQ(Group(Third).Name, nameless.Stem.Text.View());
    EXPECT_EQ(Group(Third).Kind, pollkind::ExclusiveGroups);
    EXPECT_THAT(Members(Third), ElementsAre(1, 2, 4, 4, 4, 1, 2, 1));
}

TEST_F(Groups, MadeOfOneQuestionTakeNobodysVotesForThoseOfOthers)
{
    ASSERT_NO_FATAL_FAILURE(PollAll());
    ASSERT_NO_FATAL_FAILURE(AskQuestion());
    MakeRoster("EVENING", 8);
    ASSERT_TRUE(Command(cmd::Advance));
    Vote("22221111");
    person::Answer(control::Ok);
    ExpectBox("successfully converted");
    ASSERT_TRUE(Command(cmd::QuestionToGroup));
    EXPECT_EQ(Set->GetVoteRoster(), "EVENING.WPM");

    ASSERT_TRUE(Quiz->LoadDataSet(0, true)); // those of the morning
    person::Answer(control::Ok);
    ExpectBox("rosters do not match", control::No);
    ExpectBox("not successfully converted");
    Command(cmd::QuestionToGroup);
    EXPECT_EQ(Set->GetQuestionCount(), 3);
    person::Answer(control::Ok);
    ExpectBox("rosters do not match", control::Yes);
    ExpectBox("successfully converted");
    Command(cmd::QuestionToGroup);
    EXPECT_EQ(Set->GetQuestionCount(), 4);
    EXPECT_THAT(Members(Third + 1), testing::IsEmpty());
    EXPECT_THAT(Members(Third), ElementsAre(2, 2, 2, 2, 1, 1, 1, 1));
}

TEST_F(Groups, HaveBarsOfOneHeightWhereSubgroupsAreOfOneSize)
{
    // Many press only where they belong.
    using Keys = std::vector<int16_t>;
    for (const Keys& repair : {Keys{1, 1, 1, 1, NoVote, NoVote, NoVote, NoVote},
                               {1, 1, 1, 1, 2, NoVote, NoVote, NoVote},
                               {1, 1, 1, 1, 2, 2, 2, 2}}) {
        for (const auto& [subgroup, votes] : {std::pair(0, Keys{1, 2, 1, 2, 1, 2, 1, 2}), {1, repair}})
            ASSERT_TRUE(Set->Members.SaveVotes(GroupVoteHeader(Skills, pollkind::OverlappingGroups, subgroup), votes));
        Select(Skills);
        for (uint32_t command : {cmd::ShowGraph, cmd::ShowPercentages})
            ASSERT_TRUE(Command(command));
        EXPECT_THAT(Bars(), ElementsAre(50, 50));
        Command(cmd::Advance);
    }
}

TEST_F(Groups, SortedByHandAreSharesOfThoseWhoWereSorted)
{
    const auto move = [&](uint32_t from, uint32_t button, int people) {
        person::InNextDialog([=](TDialog& dialog) {
            person::Choose(dialog, AssignedGroup, "Skills");
            for (int moved = 0; moved < people; ++moved) {
                auto& list = *static_cast<TListBox*>(dialog.Item(from));
                person::Choose(dialog, from, list.GetString(list.GetCount() - 1));
                person::Press(dialog, button);
            }
            person::Press(dialog, control::Ok);
        });
        ASSERT_TRUE(Command(cmd::AssignToGroups));
    };
    const auto expectShares = [&](double sales, double repair) {
        Select(Skills);
        for (uint32_t command : {cmd::ShowGraph, cmd::ShowPercentages})
            ASSERT_TRUE(Command(command));
        EXPECT_THAT(Bars(), ElementsAre(sales, repair));
        Command(cmd::Advance);
    };
    move(Outside, In, 4);
    move(Inside, Out, 2);
    expectShares(50, 0);

    for (int subgroup : {0, 1}) // two come too late
        ASSERT_TRUE(Set->Members.SaveVotes(GroupVoteHeader(Skills, pollkind::OverlappingGroups, subgroup),
                                           std::vector<int16_t>{1, 2, 1, 2, 1, 2}));
    move(Outside, In, 2);
    expectShares(62.5, 37.5);
    move(Inside, Out, 1);
    expectShares(50, 37.5);
}

TEST_F(Groups, AreExported)
{
    ASSERT_NO_FATAL_FAILURE(PollAll());
    ASSERT_NO_FATAL_FAILURE(Combine());
    tWQUESTION0x01_tag region = Group(Region);
    region.Stem.Text = "Where, at last?";
    ASSERT_TRUE(Set->SaveQuestion(region));
    person::Answer(control::Ok);
    ExpectBox("were exported");
    ASSERT_TRUE(Set->ExportData(App->MainWindow(), "OUT", ExportFormat::Commas));
    std::string text;
    host::ReadWholeFile(Folder + "OUT.CSV", text);
    std::erase(text, '\r');
    EXPECT_THAT(text, HasSubstr("Region\n\"Where, at last?\"\n1,\"North\",\"- 1 - \"\n"));
    EXPECT_THAT(text, HasSubstr("2,\"Repair\""));
    EXPECT_THAT(text, HasSubstr("8,3,7\nP,,G1,,,G2,,G3,,\n,,3,,,2,,2,,\n1,,1,0,0,1,1,1,0\n2,,1,0,0,0,1,0,0\n"));
}

TEST_F(Groups, KeepTheirLettersInAnExportWithoutThoseBeforeThem)
{
    AddGroup("Town", pollkind::ExclusiveGroups, "Aalborg\\par Bergen", 2);
    ASSERT_TRUE(Set->Members.SaveVotes(GroupVoteHeader(Third, pollkind::ExclusiveGroups),
                                       std::vector<int16_t>{1, 2, NoVote, 1, 1, 1, 1, 2}));
    person::Answer(control::Ok);
    ExpectBox("were exported");
    ASSERT_TRUE(Set->ExportData(App->MainWindow(), "OUT", ExportFormat::Commas));
    EXPECT_THAT(ContentOf(Folder + "OUT.CSV", "missing"), HasSubstr("7,1\r\nP,,C\r\n1,,1\r\n2,,2\r\n4,,1\r\n"));
}

TEST_F(Groups, AreCopiedAndPasted)
{
    person::Answer(control::Ok);
    ASSERT_TRUE(Command(cmd::Copy));
    ASSERT_TRUE(Command(cmd::Paste));
    ASSERT_EQ(Set->GetQuestionCount(), 4);
    EXPECT_EQ(Group(4).Kind, pollkind::OverlappingGroups);
    EXPECT_THAT(getGroupChoices(Group(4)), ElementsAre("Sales", "Repair"));
}

TEST_F(Groups, GiveWeightsToTheirMembers)
{
    constexpr uint32_t subgroupBox = 7511, weightEdit = 7515, giveButton = 3042;
    ASSERT_NO_FATAL_FAILURE(PollAll());
    ASSERT_TRUE(Command(cmd::CloseDocument));
    auto* roster = Open<ParSetDocument>(Folder + "ROOM.WPM");
    ASSERT_TRUE(roster);
    person::InNextDialog([](TDialog& dialog) {
        person::Choose(dialog, subgroupBox, "West");
        person::Fill(dialog, weightEdit, "5");
        person::Press(dialog, giveButton);
        person::Look(dialog, "weights");
        person::Press(dialog, control::Ok);
    });
    ASSERT_TRUE(Command(cmd::GroupWeights));
    ASSERT_TRUE(roster->Commit());
    const Participants people = roster->GetParticipants();
    EXPECT_THAT((std::vector<int>{people[5].Weight, people[6].Weight, people[7].Weight}), ElementsAre(1, 5, 5));

    MakeRoster("OTHERS", 8); // who have not voted
    ASSERT_TRUE(Open<ParSetDocument>(Folder + "OTHERS.WPM"));
    EXPECT_FALSE(Command(cmd::GroupWeights));
}

TEST_F(Groups, HaveSheetsThatKeepWhatTheyShow)
{
    const tWGMDBEHAVIORS0x02_tag before = Set->Behaviors;
    for (uint32_t command : {cmd::PollingBehaviors, cmd::GraphBehaviors, cmd::GroupBehaviors}) {
        InNextSheet([command](TPropertySheet& sheet) {
            for (int page = 0; page < std::ssize(sheet.Pages()); ++page) {
                Turn(sheet, page);
                person::Look(sheet, "sheet_" + std::to_string(command) + "_" + std::to_string(page));
            }
            person::Press(sheet, control::Ok);
        });
        ASSERT_TRUE(Command(command));
    }
    EXPECT_EQ(Set->Behaviors.PauseRule, before.PauseRule);
    EXPECT_EQ(Set->Behaviors.MinRespondents, before.MinRespondents);
    std::vector<std::string> listing;
    EXPECT_TRUE(Set->GetBehaviorListing(listing) && !listing.empty());
}

TEST_F(Groups, ArePastedAsText)
{
    clipboard::Put("#S\r\nYour age?\r\n#C\r\nYoung\r\nOld, or \r\nnearly\r\n#E\r\n#S\r\n");
    ActiveView<GroupNamesVw>()->EvActivate();
    ASSERT_TRUE(Command(cmd::Paste));
    ASSERT_EQ(Set->GetQuestionCount(), 3);
    EXPECT_EQ(Group(Third).Kind, pollkind::ExclusiveGroups);
    EXPECT_THAT(getGroupChoices(Group(Third)), ElementsAre("Young", "Old, or nearly"));
    Look("pasted");
    ASSERT_TRUE(Command(cmd::PollSelected));
    Vote("12121211");
    EXPECT_THAT(Members(Third), ElementsAre(1, 2, 1, 2, 1, 2, 1, 1));
}

TEST_F(Groups, ComeFromTemplatesOfEitherKind)
{
    KeepAsTemplate(Region, "Regions");
    KeepAsTemplate(Skills, "Trades");
    ChooseTemplate("Trades");
    person::Answer(control::Ok); // its name
    ASSERT_TRUE(Command(cmd::NewFromTemplate));
    EXPECT_EQ(ActiveView()->Send(msg::SelectRecord), Third) << "the next one comes behind it";
    EXPECT_EQ(Group(Third).Kind, pollkind::OverlappingGroups);
    EXPECT_THAT(getGroupChoices(Group(Third)), ElementsAre("Sales", "Repair"));
}

TEST_F(Groups, GoIntoACopyOfTheirMeetingAsTheirOpenEditorHasThem)
{
    person::Answer(control::Ok);
    ASSERT_TRUE(Command(cmd::NewRecord));
    WriteSubgroups({"Early", "Late"});
    const int before = Set->GetQuestionCount();
    person::Answer(control::Ok); // its name
    EXPECT_TRUE(Manager().StoreDocuments());
    EXPECT_EQ(Set->GetQuestionCount(), before + 1);
}

TEST_F(Groups, ALogicalOneStaysLogicalWithATemplate)
{
    KeepAsTemplate(Skills, "Trades");
    ASSERT_NO_FATAL_FAILURE(Combine());
    Select(Third);
    ASSERT_TRUE(Command(cmd::EditRecord));
    ChooseTemplate("Trades");
    ASSERT_TRUE(Command(cmd::LoadRecordTemplate) && Command(cmd::Advance));
    EXPECT_EQ(Group(Third).Kind, pollkind::LogicalOverlappingGroups);
    EXPECT_THAT(getGroupChoices(Group(Third)), ElementsAre("Sales", "Repair"));
}

TEST_F(Groups, ArePolledSubsetBySubset)
{
    auto names = Set->LoadQuestionNames();
    names[0].Subsets = 2, names[1].Subsets = 1;
    Set->SaveQuestionPlaces(names);
    tWSUBSET0x02_tag& subsets = Set->InitSubsets();
    subsets.Count = 2;
    subsets.Subsets[0] = {.Number = 0, .Active = 1};
    subsets.Subsets[1] = {.Number = 1, .Active = 1};
    Set->Behaviors.OpenAction = grpopen::BySubset;
    Set->Behaviors.PauseRule = pauserule::EachSubset;
    ASSERT_TRUE(Command(cmd::Advance));
    Vote("12121212");
    Vote("11222221");
    EXPECT_THAT(Bars(), ElementsAre(4, 3));
    ASSERT_TRUE(Command(cmd::Advance) && IsVoting());
    Vote("11122233");
    EXPECT_THAT(Bars(), ElementsAre(3, 3, 2));
    ASSERT_TRUE(Command(cmd::Advance));
    EXPECT_TRUE(ActiveView<GroupNamesVw>() && !Set->SeriesRunning);
}

TEST_F(Groups, HaveASecondDataSetThatCutsToo)
{
    ASSERT_NO_FATAL_FAILURE(PollAll());
    ASSERT_TRUE(Set->NewDataSet());
    Select(Region);
    ASSERT_TRUE(Command(cmd::PollSelected));
    Vote("22211111");
    EXPECT_THAT(Members(Skills), testing::IsEmpty());

    ASSERT_NO_FATAL_FAILURE(AskQuestion());
    ASSERT_TRUE(Command(cmd::ShowGraph));
    Command(cmd::QstDistribution);
    CutBy("Region");
    Vote("2");
    EXPECT_THAT(Bars(), ElementsAre(1, 1, 1));
    InNextSheet([this](TPropertySheet& sheet) {
        TDialog& page = Turn(sheet, 0);
        EXPECT_THAT(EntriesOf(page.Item(SlicingGroupList)), ElementsAre("No group", "Region"));
        person::Choose(page, SlicingDataSet, static_cast<TComboBox*>(page.Item(SlicingDataSet))->GetString(0));
        ExpectBox("data set", control::Yes);
        person::Press(sheet, control::SheetApply);
        person::Press(sheet, control::Ok);
    });
    ASSERT_TRUE(Command(cmd::GraphGrouping));
    Vote("2");
    EXPECT_THAT(Bars(), ElementsAre(1, 0, 2));
}

TEST_F(Groups, LoseTheirMembersWithASubgroupOnlyWhenThatIsAgreed)
{
    ASSERT_NO_FATAL_FAILURE(PollAll());
    Select(Skills);
    ASSERT_TRUE(Command(cmd::EditRecord));
    WriteSubgroups({"Sales"});
    ExpectBox("would no longer fit", control::No);
    Command(cmd::Advance);
    ASSERT_TRUE(ActiveView<GrpEditVw>());
    EXPECT_EQ(Members(Skills).size(), 8u);
    ExpectBox("would no longer fit", control::Yes);
    Command(cmd::Advance);
    EXPECT_EQ(Group(Skills).Choice.LabelCount, 1);
    EXPECT_THAT(Members(Skills), testing::IsEmpty());
    EXPECT_THAT(Members(Region), ElementsAre(1, 1, 1, 2, 2, 2, 4, 4));
}

TEST_F(Groups, AreEditedInTheMiddleOfTheirPoll)
{
    ASSERT_TRUE(Command(cmd::Advance));
    for (const char* keys : {"11122233", "11111111", "11"})
        Vote(keys);
    ExpectBox("edit it now", control::Yes);
    ASSERT_TRUE(Command(cmd::EditShownGroup) && ActiveView<GrpEditVw>());
    WriteSubgroups({"Sales", "Repair", "Design"});
    ASSERT_TRUE(Command(cmd::Advance));
    for (const char* keys : {"21222222", "22122222"}) {
        ASSERT_TRUE(IsVoting()) << keys;
        Vote(keys);
    }
    EXPECT_TRUE(ActiveView<GroupNamesVw>());
    EXPECT_THAT(Members(Skills), ElementsAre(1, 3, 5, 1, 1, 1, 1, 1));
}

TEST_F(Groups, AreEditedInTheMiddleOfBeingPolledAgain)
{
    ASSERT_NO_FATAL_FAILURE(PollAll());
    Set->Behaviors.PollDataKeepMode = int(DataExists::Replace);
    ASSERT_TRUE(Command(cmd::Advance));
    for (const char* keys : {"11122233", "11111111"})
        Vote(keys);
    ExpectBox("edit it now", control::Yes);
    ASSERT_TRUE(Command(cmd::EditShownGroup) && ActiveView<GrpEditVw>());
    WriteSubgroups({"Design", "Sales", "Repair"});
    ExpectBox("would no longer fit", control::Yes);
    ASSERT_TRUE(Command(cmd::Advance));
    for (const char* keys : {"22122222", "12222222", "21222222"}) {
        ASSERT_TRUE(IsVoting()) << keys;
        Vote(keys);
    }
    EXPECT_TRUE(ActiveView<GroupNamesVw>());
    EXPECT_THAT(Members(Skills), ElementsAre(2, 4, 1, 0, 0, 0, 0, 0));
}

TEST_F(Groups, TakeNoAnswersWhileTheSampleShows)
{
    Set->Behaviors.ShowSample = 1;
    Select(Skills);
    ASSERT_TRUE(Command(cmd::PollSelected));
    Vote("22222222");
    host::Sleep(500); // see IsMeantForLast
    person::Key(key::Escape);
    Settle();
    Vote("12121212");
    Vote("11222221");
    EXPECT_THAT(Members(Skills), ElementsAre(3, 2, 1, 0, 1, 0, 1, 2));
}

TEST_F(Groups, ALogicalOneFollowsASeriesThatIsBrokenOff)
{
    ASSERT_NO_FATAL_FAILURE(Combine());
    Set->Behaviors.PauseRule = pauserule::EachScreen;
    ASSERT_TRUE(Command(cmd::Advance));
    Vote("11122233");
    EXPECT_THAT(Bars(), ElementsAre(3, 3, 2));
    person::Answer(control::Yes);
    ASSERT_TRUE(Command(cmd::EndSeries));
    EXPECT_THAT(Members(Third), ElementsAre(0, 0, 0, 2, 2, 2, 2, 2));
}

TEST_F(Groups, AreAskedOnlyAboutTheSubgroupThatIsMissing)
{
    Select(Skills);
    ASSERT_TRUE(Command(cmd::PollSelected));
    Vote("12121212");
    ExpectBox("keep the votes", control::No);
    ASSERT_TRUE(Command(cmd::EndPoll));
    EXPECT_THAT(Bars(), ElementsAre(4, 0));
    Press(key::Escape);

    // Only the missing one is asked about, although the first group has no votes either.
    person::Answer(control::Ok);
    ASSERT_TRUE(Command(cmd::Advance));
    Vote("11122233");
    Vote("11222221");
    EXPECT_TRUE(ActiveView<GroupNamesVw>());
    EXPECT_THAT(Members(Skills), ElementsAre(3, 2, 1, 0, 1, 0, 1, 2));
}

TEST_F(Groups, AreAskedOnlyAboutASubgroupInTheMiddleThatWasLeftOut)
{
    PollOnlySites("Main\\par Annex\\par Yard", 3);
    Set->Behaviors.PollDataKeepMode = 0;
    ASSERT_TRUE(Command(cmd::Advance));
    Vote("11111112");
    ExpectBox("store it all the same", control::No);
    ExpectBox("show the graph", control::Yes);
    ASSERT_TRUE(Command(cmd::ShowGraph) && Command(cmd::Advance));
    Vote("12222222");
    ASSERT_TRUE(ActiveView<GroupNamesVw>());
    person::Answer(control::Ok);
    ASSERT_TRUE(Command(cmd::Advance));
    Vote("21222222");
    EXPECT_TRUE(ActiveView<GroupNamesVw>());
    EXPECT_THAT(Members(Third), ElementsAre(5, 3, 1, 1, 1, 1, 1, 0));
}

TEST_F(Groups, BeginAnewWhenTheyAreReplacedAmidTheirSubgroups)
{
    PollOnlySites("Main\\par Annex\\par Yard", 3);
    ASSERT_TRUE(Command(cmd::Advance));
    Vote("11111112");
    ExpectBox("store it all the same", control::No);
    ExpectBox("show the graph", control::Yes);
    ASSERT_TRUE(Command(cmd::ShowGraph));
    ExpectBox("again", control::Yes);
    ASSERT_TRUE(Command(cmd::PollAgain));
    for (const char* keys : {"12222222", "21222222", "22122222"}) {
        ASSERT_TRUE(IsVoting()) << keys;
        Vote(keys);
    }
    EXPECT_THAT(Members(Third), ElementsAre(1, 2, 4, 0, 0, 0, 0, 0));
}

TEST_F(Groups, ReplaceOneSubgroupAlsoAfterAnotherGroupWasPolledAgain)
{
    AddGroup("Team", pollkind::ExclusiveGroups, "Red\\par Blue", 2);
    ASSERT_TRUE(Command(cmd::Advance));
    for (const char* keys : {"11122233", "12121212", "11222221"})
        Vote(keys);
    ExpectBox("drop the votes", control::Yes);
    ASSERT_TRUE(Command(cmd::PreviousScreen) && Command(cmd::ShowGraph));
    Command(cmd::GraphFirst);
    ExpectBox("again", control::Yes);
    ASSERT_TRUE(Command(cmd::PollAgain));
    Vote("33333333");
    ExpectBox("replace", control::Yes); // back at the second subgroup
    ASSERT_TRUE(Command(cmd::Advance));
    Vote("22222222");
    EXPECT_THAT(Members(Skills), ElementsAre(1, 0, 1, 0, 1, 0, 1, 0));
}

// Its poll ends, and its window stays.
TEST_F(Groups, AskBeforeTheyReplaceWhatWasJustKept)
{
    ASSERT_NO_FATAL_FAILURE(PollAll());
    ASSERT_TRUE(Command(cmd::ShowGraph));
    Command(cmd::GraphFirst);
    ExpectBox("again", control::Yes);
    ASSERT_TRUE(Command(cmd::PollAgain));
    Vote("3333");
    ExpectBox("keep the votes", control::Yes);
    ExpectBox("return to the workspace", control::No);
    ActiveView()->CloseWindow();
    Settle();
    ASSERT_TRUE(ActiveView<PollingView>());
    person::Answer(control::Cancel); // how to go on with votes that are there
    Command(cmd::Advance);
    EXPECT_FALSE(IsVoting() || person::IsAnswerLeft());
    EXPECT_THAT(Members(Region), ElementsAre(4, 4, 4, 4, 0, 0, 0, 0));
}

TEST_F(Groups, ThatAreReplacedKeepTheirRoster)
{
    PollOnlySites("Main\\par Annex", 2);
    ASSERT_TRUE(Command(cmd::Advance));
    for (const char* keys : {"11111112", "11111122"})
        Vote(keys);
    MakeRoster("OTHER", 3);
    ASSERT_TRUE(Set->LoadDataSet(0, false));
    ChooseToAskIn("Data set 1 (ROOM)");
    ChooseToReplace();
    ASSERT_TRUE(Command(cmd::Advance));
    for (const char* keys : {"21111111", "22111111"})
        Vote(keys);
    EXPECT_EQ(Set->GetVoteRoster(), "ROOM.WPM");
    EXPECT_THAT(Members(Third), ElementsAre(0, 1, 3, 3, 3, 3, 3, 3));
}

TEST_F(Groups, PolledAgainLoseTheirOldVotesWithTheFirstNewOnes)
{
    PollOnlySites("Main\\par Annex", 2);
    Command(cmd::Advance);
    for (const char* keys : {"11111112", "11111122"})
        Vote(keys);
    Command(cmd::Advance);
    EXPECT_THAT(Members(Third), ElementsAre(3, 3, 3, 3, 3, 3, 1, 0));
    Vote("12222222");
    ExpectBox("keep the votes", control::No);
    Press(key::Escape);
    EXPECT_THAT(Members(Third), ElementsAre(1, 0, 0, 0, 0, 0, 0, 0));
}

TEST_F(Groups, ThatWereMissingAreShownAfterTheirSeries)
{
    Set->Behaviors.PauseRule = pauserule::AtTheEnd;
    Select(Region);
    ASSERT_TRUE(Command(cmd::PollSelected));
    Vote("11122233");
    EXPECT_THAT(Bars(), ElementsAre(3, 3, 2));
    Press(key::Escape);

    person::Answer(control::Ok);
    ASSERT_TRUE(Command(cmd::Advance));
    Vote("12121212");
    Vote("11222221");
    EXPECT_THAT(Bars(), ElementsAre(4, 3));
}

TEST_F(Groups, FilledOnlyByHandCutAList)
{
    person::InNextDialog([](TDialog& dialog) {
        auto& outside = *static_cast<TListBox*>(dialog.Item(Outside));
        for (int moved = 0; moved < 3; ++moved) {
            person::Choose(dialog, Outside, outside.GetString(0));
            person::Press(dialog, In);
        }
        person::Press(dialog, control::Ok);
    });
    ASSERT_TRUE(Command(cmd::AssignToGroups) && Command(cmd::CloseDocument));

    auto* list = Open<ListSetDocument>(MakeSet("IDEAS.WLM"));
    tWSTEM0x01_tag item;
    list->LoadStemRecord(-1, item);
    item.Text = "Canteen";
    ChoicePrompt value;
    list->LoadCritRecord(-1, value, value.Prompt);
    list->InitCritDefaults(value, pollkind::MaximumKey);
    item.Order = value.Order = -1;
    ASSERT_TRUE(list->SaveStemRecord(item) && list->SaveCritRecord(value, value.Prompt));
    list->Behaviors.PauseRule = pauserule::Never;
    list->Behaviors.GraphRuleFlags = 0;
    ActiveView<ToolView>()->Route().StartPolling({});
    Settle();
    Vote("55511111");
    ASSERT_TRUE(Command(cmd::ShowGraph));
    Command(cmd::LstAverages);
    EXPECT_THAT(Bars(), ElementsAre(2.5));
    CutBy("Region");
    Vote("1");
    EXPECT_THAT(Bars(), ElementsAre(5));
    Look("list_cut");
}
