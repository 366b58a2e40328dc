// The results of a list for parts of the audience and of the list: groups, subsets, data sets and sub-meetings.

#include "app/group/data/grp_document.h"
#include "app/list/data/lst_export.h"
#include "app/list/views/lst_graph_view.h"
#include "app/list/views/lst_text_graph.h"
#include "app/list/views/lst_vote_grid.h"
#include "core/grid/grid_pane.h"
#include "core/grid/grid_wnd.h"
#include "info/workspace/documents/poll_selection.h"
#include "info/workspace/notifications.h"
#include "platform/host/files/files.h"
#include "platform/window/controls/controls.h"
#include "records/settings.h"
#include "tests/support/contents.h"
#include "tests/support/on_tour.h"
#include "tests/support/poll_fixture.h"
#include "tests/support/sheets.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

constexpr uint32_t SlicingGroupList = 4088, SubsetBox = 6281, DataSetBox = 6806;

// Apples and cherries are fruit, bread and cherries are red. Each is rated for taste and price, from 1 to 5.
class Groceries : public PollFixture
{
protected:
    // Builds the list on disk and leaves it open in List, ready for Poll. The letters A, B and C
    // in the graphs follow the order in which the items are added here.
    void WriteList()
    {
        Path = MakeSet("FOOD.WLM");
        List = Open<ListSetDocument>(Path);
        // Each number is a mask of subsets: 1 is the first, Fruit, 2 the second, Red, and 3 both.
        for (auto [text, subsets] : {std::pair{"Apples", 1u}, {"Bread", 2u}, {"Cherries", 3u}})
            AddItem(text, subsets);
        AddCriterion("Taste", pollkind::MaximumKey);
        AddCriterion("Price", pollkind::MaximumKey);
        tWSUBSET0x02_tag& subsets = List->InitSubsets();
        subsets.Count = 2;
        subsets.Subsets[0] = {0, 0, 1};
        subsets.Subsets[1] = {1, 1, 1};
        // The names come last because the assignments above replace whole entries.
        subsets.Subsets[0].Name = "Fruit";
        subsets.Subsets[1].Name = "Red";
        List->Behaviors.PauseRule = pauserule::Never;
        List->Behaviors.DspFirstGraph = 0;
        List->Behaviors.DspFirstGraphCrit2 = criterionchoice::First;
        ASSERT_TRUE(List->SaveBehaviors() && List->Commit());
    }

    void AddItem(const char* text, uint32_t subsets)
    {
        tWSTEM0x01_tag item;
        // Record -1 stands for none yet and gives a new item; Order -1 puts it after those there
        // are.
        List->LoadStemRecord(-1, item);
        item.Order = -1;
        item.Text = text;
        item.Subsets = subsets;
        ASSERT_TRUE(List->SaveStemRecord(item));
    }

    void AddCriterion(const char* name, int method)
    {
        ChoicePrompt criterion;
        List->LoadCritRecord(-1, criterion, criterion.Prompt);
        List->InitCritDefaults(criterion, method);
        criterion.Name = name;
        criterion.Order = -1;
        criterion.LowestKey = 1;
        // A comparison of pairs knows two answers, 1 for the first item and 2 for the second.
        criterion.HighestKey = method == pollkind::MaximumKey ? 5 : 2;
        ASSERT_TRUE(List->SaveCritRecord(criterion, criterion.Prompt));
    }

    // Of five people three are from the North, two from the South.
    void AskForRegion()
    {
        auto* groups = Open<GrpSetDocument>(MakeSet("PEOPLE.WGM"));
        for (const char* name : {"Region", "Nobody knows"}) {
            tWQUESTION0x01_tag group;
            groups->NewGroupRecord(group, pollkind::ExclusiveGroups);
            group.Name = name;
            group.Order = -1;
            group.Choice.KeyLabels = "North\\par South";
            group.Choice.HighestKey = group.Choice.LabelCount = 2;
            ASSERT_TRUE(groups->SaveQuestion(group));
        }
        groups->Behaviors.PauseRule = pauserule::Never;
        groups->Behaviors.AdvanceWhenAllVoted = 1;
        groups->Behaviors.ShowSample = 0;
        // Each string answers one question: 11122 splits Region 3 to 2, and 11112 leaves one
        // person in the South of the second.
        Poll({"11122", "11112"});
        ASSERT_TRUE(Command(cmd::CloseDocument));
    }

    // Starts a series from the active view and answers it, one string for each screen and one key
    // for each person. With an empty list the series starts and waits at its first screen.
    void Poll(std::initializer_list<const char*> screens)
    {
        ActiveView<ToolView>()->Route().StartPolling({});
        Settle();
        for (const char* keys : screens) {
            // A series that ends early stops here, before the keys would go to whatever view is
            // then in front.
            ASSERT_TRUE(IsVoting()) << keys;
            Vote(keys);
        }
    }

    // The order matters: people are seated before anyone is asked, and the regions are known
    // before the list is opened and polled. The first three screens are Taste for A, B and C, the
    // others Price. Taste of apples, 11144, gives 11 / 5 = 2.2, of which the North has 1.0 and the
    // South 4.0.
    void ShowRatedWithRegions()
    {
        Seat(5);
        AskForRegion();
        WriteList();
        Poll({"11144", "55555", "23455", "44422", "11111", "33355"});
        ASSERT_TRUE(Command(cmd::ShowGraph));
    }

    // Prepares the answer to the sheet that the next command opens, so it has to be called before
    // that command.
    void CutBy(const char* group)
    {
        InNextSheet([group](TPropertySheet& sheet) {
            person::Choose(Turn(sheet, 0), SlicingGroupList, group);
            person::Press(sheet, control::Ok);
        });
    }

    static void ChooseNext(uint32_t box, int row)
    {
        person::InNextDialog([=](TDialog& dialog) {
            person::Choose(dialog, box, static_cast<TComboBox*>(dialog.Item(box))->GetString(row));
            person::Press(dialog, control::Ok);
        });
    }

    // "A 2.2, B 5.0"; a star for the anchor.
    std::string Bars() const
    {
        auto* view = ActiveView<LstGraphView>();
        if (!view)
            return "no graph";
        std::string text;
        // The definition is held in the loop's own variable because the bars are a part of it;
        // taken from a temporary they could be gone before the first pass. A plot in place of bars
        // makes std::get throw.
        for (const GraphDefinition graph = view->CurrentGraph();
             const GraphBar& bar : std::get<SingleBarDef>(graph).Bars)
            text += (text.empty() ? "" : ", ") + bar.Label + (bar.Mark & barmark::Anchor ? "* " : " ") + bar.Figure;
        return text;
    }

    void Look(const std::string& name) { person::Look(*App->MainWindow(), name); }

    std::string Path;
    ListSetDocument* List = nullptr;
};

class GroceriesOnTour : public OnTour<Groceries>
{
protected:
    // Leaves the meeting in a sub-meeting made on the spot. Folder and List are set anew, since
    // those of the meeting just left no longer apply.
    void EnterNewSubMeeting(const std::string& name, int participants)
    {
        Manage([&](Visit visit) {
            visit.Press(InSubId);
            AnswerWith(NameId, name);
            visit.Press(NewSubId);
            visit.Press(control::Ok);
        });
        Folder = Manager().DataFolder();
        Seat(participants);
        List = Open<ListSetDocument>(Path);
    }
};

} // namespace

// Whoever holds the export against the graph compares the same letters.
TEST_F(Groceries, LettersAnExportAsTheItemsStandOnTheScreen)
{
    constexpr uint32_t nameEdit = 7388;
    ShowRatedWithRegions();
    Press(key::Escape);
    ASSERT_TRUE(ActiveView<ToolView>()->IsNamesView());
    Press(key::Home);
    // Apples move below bread and so get the letter B.
    Press(key::Down, {.Ctrl = true});
    person::InNextDialog([](TDialog& dialog) {
        person::Fill(dialog, nameEdit, "MOVED");
        person::Press(dialog, control::Ok);
    });
    person::InNextDialog([](TDialog& dialog) { person::Press(dialog, control::Ok); });
    ExpectBox("was exported");
    ASSERT_TRUE(Command(cmd::ExportVotes));
    const std::string exported = ContentOf(Folder + "MOVED.CSV", "missing");
    // When nothing is found the position is npos, which is greater than any size, so this fails.
    EXPECT_LT(exported.find("B - Apples"), exported.size()) << exported;
}

TEST_F(Groceries, AreCutByGroupsAndSmallOnesAreNotShownUnasked)
{
    ASSERT_NO_FATAL_FAILURE(ShowRatedWithRegions());
    EXPECT_EQ(Bars(), "A 2.2, B 5.0, C 3.8");
    CutBy("Region");
    ASSERT_TRUE(Command(cmd::GraphGrouping));
    Vote("1");
    EXPECT_EQ(Bars(), "A 1.0, B 5.0, C 3.0");
    Look("north");
    ExpectBox("anonymity", control::Yes);
    Command(cmd::LstByGroup);
    // By group, the bars belong to one item, here apples: 111 in the North and 44 in the South.
    EXPECT_EQ(Bars(), "North 1.0, South 4.0");
    Look("by-group");
    Command(cmd::ShowBothLists);
    Look("by-group-plot");
    Command(cmd::LstDistribution);
    Look("votes-plot");
    EXPECT_EQ(std::get<DualPlotDef>(ActiveView<LstGraphView>()->CurrentGraph()).GroupPoints().size(), 1u)
        << "the South is too small to be shown unasked";
    Command(cmd::ShowPrimaryList);
    ExpectBox("anonymity", control::Yes);
    Command(cmd::LstByGroup);
    Command(cmd::GraphCumulative);
    // Taste and price of apples together: the North has (1 + 4) / 2 = 2.5, the South (4 + 2) / 2 =
    // 3.0.
    EXPECT_EQ(Bars(), "North 2.5, South 3.0");
    Look("by-group-of-all");

    CutBy("Nobody knows"); // one person is all its South
    ExpectBox("anonymity", control::No);
    ASSERT_TRUE(Command(cmd::GraphGrouping));
    // After a No the graph is that of all five people again.
    EXPECT_EQ(Bars(), "A 2.2, B 5.0, C 3.8");
}

TEST_F(Groceries, AreRankedAnewForEachSubgroup)
{
    ASSERT_NO_FATAL_FAILURE(ShowRatedWithRegions());
    Command(cmd::ShowCompareList);
    Command(cmd::SortDescending);
    EXPECT_EQ(Bars(), "C 3.8, A 3.2, B 1.0");
    CutBy("Region");
    Command(cmd::GraphGrouping);
    Vote("1");
    // In the North apples have 444 for the price and cherries 333, so they change places.
    EXPECT_EQ(Bars(), "A 4.0, C 3.0, B 1.0");
    Command(cmd::LstDistribution); // of the best one, and it stays
    ExpectBox("anonymity", control::Yes);
    Vote("2");
    Command(cmd::LstAverages);
    EXPECT_EQ(Bars(), "C 5.0, A 2.0, B 1.0");
    // The number is the item's place in the list, so 0 is apples, best in the North, though
    // cherries lead in the South.
    EXPECT_EQ(ActiveView<LstGraphView>()->Engine().GetCurrentItem(), 0);
    Vote("0");
    EXPECT_EQ(Bars(), "C 3.8, A 3.2, B 1.0");
}

TEST_F(Groceries, AreSelectedAfterAGraphAsBefore)
{
    ASSERT_NO_FATAL_FAILURE(ShowRatedWithRegions());
    Command(cmd::Advance);
    for (uint32_t view : {viewid::List, viewid::Criteria}) {
        ASSERT_TRUE(List->FindView(view));
        person::Key(key::End);
        const intptr_t last = ActiveView()->Send(msg::SelectRecord);
        // A record beyond the first has to be selected, or a selection lost and put back at the
        // start would go unnoticed.
        ASSERT_GT(last, 1);
        ASSERT_TRUE(Command(cmd::ShowGraph));
        ASSERT_TRUE(ActiveView<LstGraphView>());
        person::Key(key::Escape);
        Settle();
        EXPECT_EQ(List->QueryView(view), ActiveView());
        EXPECT_EQ(ActiveView()->Send(msg::SelectRecord), last);
    }
}

TEST_F(Groceries, AreTrimmedAtTheAnchorThatShows)
{
    ASSERT_NO_FATAL_FAILURE(ShowRatedWithRegions());
    Command(cmd::SortDescending);
    Command(cmd::GraphFirst);
    Command(cmd::SetAnchor);
    Vote("c");
    EXPECT_EQ(Bars(), "B 5.0, C* 3.8, A 2.2");
    // The answers have to be ready before the command that asks for them.
    ExpectBox("trim", control::Yes);
    person::Answer(control::Ok);
    Command(cmd::TrimToAnchor);
    const auto items = List->GetStems();
    EXPECT_TRUE(!items[0].Active && items[1].Active && items[2].Active);
}

TEST_F(Groceries, TakeLettersAndDigitsInTheTextForm)
{
    ASSERT_NO_FATAL_FAILURE(ShowRatedWithRegions());
    // The engine is taken from the graph view and still read once the text form has replaced that
    // view, so both have to work on the same one.
    const GraphEngine& engine = ActiveView<LstGraphView>()->Engine();
    CutBy("Region");
    Command(cmd::GraphGrouping);
    List->Behaviors.AvgOrder = valuemode::TextList;
    List->NotifyViews(vn::Behaviors);
    Settle();
    ASSERT_TRUE(ActiveView<LvwListTextGraph>());
    person::Key('1');
    person::Key('C');
    EXPECT_EQ(engine.GetSliceChoice(), 1);
    EXPECT_EQ(engine.GetCurrentItem(), 2);
    person::Key(key::Escape);
    Settle();
    EXPECT_FALSE(List->QueryView(viewid::Graph));
}

TEST_F(Groceries, PolledAgainFromTheGraphOfASubgroupShowItAgain)
{
    ASSERT_NO_FATAL_FAILURE(ShowRatedWithRegions());
    Command(cmd::LstDistribution);
    CutBy("Region");
    Command(cmd::GraphGrouping);
    person::Key('1');
    ASSERT_EQ(ActiveView<LstGraphView>()->Engine().GetSliceChoice(), 1);
    ExpectBox("again", control::Yes);
    Command(cmd::PollAgain);
    Vote("33333");
    Command(cmd::ShowGraph);
    ASSERT_TRUE(ActiveView<LstGraphView>());
    EXPECT_EQ(ActiveView<LstGraphView>()->Engine().GetSliceChoice(), 1);
}

TEST_F(Groceries, PolledAgainFromTheGraphLeaveTheNextSeriesWhole)
{
    ASSERT_NO_FATAL_FAILURE(ShowRatedWithRegions());
    AddCriterion("Liking", pollkind::PairedComparison);
    Command(cmd::LstDistribution);
    ExpectBox("again", control::Yes);
    Command(cmd::PollAgain);
    Vote("33333");

    List->Behaviors.PollDataKeepMode = List->Behaviors.PollDataRunMode = int(DataExists::Keep);
    // The first two criteria have their votes and are kept, so a whole series goes on with the
    // first pair of the third. A restriction to one screen left over from polling again would show
    // here.
    Poll({});
    ASSERT_TRUE(IsVoting());
    EXPECT_EQ(List->PollCriterion, 3);
}

TEST_F(Groceries, ArePolledAndGraphedSubsetBySubset)
{
    constexpr int BySubsetAndItem = 3, GraphAfterSubset = 4;
    Seat(2);
    WriteList();
    AddItem("Water", 0); // in no subset
    List->Behaviors.SequenceOrder = BySubsetAndItem;
    List->Behaviors.GraphRuleFlags = GraphAfterSubset;
    List->Behaviors.SeqFirstGraphSubset = -1; // the one just polled
    List->Behaviors.PollDataRunMode = int(DataExists::Keep);
    // Fruit comes first, item by item: apples get 1 for taste and 2 for price, cherries 3 and 4.
    // The graph then shows the price.
    Poll({"11", "22", "33", "44"});
    EXPECT_EQ(Bars(), "A 2.0, C 4.0");
    Look("subset");
    Command(cmd::Advance);
    Vote("55");
    Vote("12"); // the cherries have their votes
    ASSERT_TRUE(ActiveView<ToolView>()->IsNamesView());

    Command(cmd::ShowGraph);
    EXPECT_EQ(Bars(), "A 1.0, B 5.0, C 3.0");
    // Row 0 is the whole list, row 2 the second subset, Red.
    ChooseNext(SubsetBox, 2);
    Command(cmd::GraphSubset);
    EXPECT_EQ(Bars(), "B 5.0, C 3.0");
    Command(cmd::GraphCumulative);
    // Bread has (5 + 1.5) / 2 = 3.25, shown as 3.3.
    EXPECT_EQ(Bars(), "B 3.3, C 3.5");
    ChooseNext(SubsetBox, 0);
    Command(cmd::GraphSubset);
    EXPECT_EQ(Bars(), "A 1.5, B 3.3, C 3.5");
}

TEST_F(Groceries, KeepTheVotesOfEachDataSetApart)
{
    ASSERT_NO_FATAL_FAILURE(ShowRatedWithRegions());
    Command(cmd::Advance);
    MakeRoster("FEW", 2);
    tWPADDEFS0x01_tag table = Manager().KeypadTable();
    table.DataSource = DataSource::Keyboard;
    ASSERT_TRUE(Manager().SetKeypadTable(table));
    // Two people now rate the same list; row 1 of the data set box holds these votes and row 0
    // those of the five.
    Poll({"11", "22", "33", "44", "55", "11"});

    ChooseNext(DataSetBox, 1);
    Command(cmd::ShowGraph);
    EXPECT_EQ(Bars(), "A 1.0, B 2.0, C 3.0");
    ChooseNext(DataSetBox, 0);
    Command(cmd::GraphDataSet);
    EXPECT_EQ(Bars(), "A 2.2, B 5.0, C 3.8");
    Command(cmd::Advance);

    // A correction goes to the data set in which it was made.
    ExpectBox("access level");
    ASSERT_TRUE(Command(cmd::EditVotes));
    auto* votes = ActiveView<LstEditPollView>();
    ASSERT_TRUE(votes);
    person::Key(key::Enter);
    person::Type("5");
    person::Key(key::Enter);
    ChooseNext(DataSetBox, 1);
    ExpectBox("saved", control::Yes);
    Command(cmd::GraphDataSet);
    // Changing the data set while votes are being edited asks whether to save and then shows the
    // two people of the other set in the same view.
    EXPECT_EQ(votes->Grid().GetCurGrid()->Rows().Count(), 2);
    ASSERT_EQ(ActiveView(), votes);
    Command(cmd::CloseToolView);
    ChooseNext(DataSetBox, 0);
    Command(cmd::ShowGraph);
    // The first vote on apples went from 1 to 5: (5 + 1 + 1 + 4 + 4) / 5 = 3.0.
    EXPECT_EQ(Bars(), "A 3.0, B 5.0, C 3.8");
}

TEST_F(GroceriesOnTour, AreConsolidatedWithTheirPairs)
{
    WriteList();
    AddCriterion("Liking", pollkind::PairedComparison);
    // The pairs are BC, CA and AB.
    EnterNewSubMeeting("NORTH", 2);
    // The last three screens are the pairs. Both people choose B over C, A over C and A over B,
    // which gives A 100, B 50 and C 0; the South chooses the other item each time.
    Poll({"11", "22", "33", "44", "55", "11", "11", "22", "11"});
    EnterNewSubMeeting("SOUTH", 1);
    Poll({"4", "5", "3", "1", "2", "4", "2", "1", "2"});

    Manage([](Visit visit) {
        visit.Press(InMasterId);
        visit.Press(MoreMeetingId);
        VisitNextSheet([](Visit consolidation) {
            person::Press(Turn(consolidation.Sheet, 2), 6693); // the log stays closed
            ExpectBox("Consolidate 2 sub-meetings", control::Yes);
            consolidation.Press(control::Ok);
        });
        visit.Run(6528);
        visit.Press(control::SheetApply);
        visit.Press(control::Ok);
    });
    List = Open<ListSetDocument>(Path);
    ASSERT_TRUE(Command(cmd::ShowGraph));
    // Averages are taken over the three people, not over the two meetings: apples have (1 + 1 + 4)
    // / 3 = 2.0, where the mean of the meetings would be 2.5.
    EXPECT_EQ(Bars(), "A 2.0, B 3.0, C 3.0");
    ActiveView<LstGraphView>()->Engine().SetCriteria(1, 3);
    // Two people give apples 100 and one gives 0, so the average is 200 / 3 = 66.7.
    EXPECT_EQ(Bars(), "A 66.7, B 50.0, C 33.3");

    tWEXPSETTINGS_tag settings;
    settings.CriterionHeadings = true;
    ExpectBox("exported");
    ASSERT_TRUE(ExportList(*List, "OUT", settings));
    std::string text;
    host::ReadWholeFile(Root + "ANNA\\TOUR.CON\\OUT.CSV", text);
    EXPECT_THAT(text, HasSubstr("1,,100,50,0\r\n2,,100,50,0\r\n3,,0,50,100\r\n"));
    EXPECT_THAT(text, testing::Not(HasSubstr("@")));
}

TEST_F(GroceriesOnTour, HandTheirBestToAListOfTheMasterMeeting)
{
    constexpr uint32_t IntoAnotherList = 4522, Lists = 4524;
    // The target list is made while the master meeting is still open, so it lies there and not in
    // the sub-meeting.
    const std::string best = MakeSet("BEST.WLM");
    ASSERT_NO_FATAL_FAILURE(WriteList());
    ASSERT_NO_FATAL_FAILURE(EnterNewSubMeeting("PARIS", 5));
    ASSERT_NO_FATAL_FAILURE(Poll({"11144", "55555", "23455", "44422", "11111", "33355"}));
    for (uint32_t command : {cmd::ShowGraph, cmd::SortDescending, cmd::GraphFirst, cmd::SetAnchor})
        ASSERT_TRUE(Command(command));
    Vote("c");
    ExpectBox("trim", control::Yes);
    person::InNextDialog([&](TDialog& dialog) {
        person::Press(dialog, IntoAnotherList);
        person::Choose(dialog, Lists, "BEST");
        person::Look(dialog, "list-trim-to-master");
        person::Press(dialog, control::Ok);
    });
    ASSERT_TRUE(Command(cmd::TrimToAnchor));

    for (const tWSTEM0x01_tag& item : List->GetStems())
        EXPECT_TRUE(item.Active) << item.Text.Str();
    std::vector<std::string> kept;
    for (const tWSTEM0x01_tag& item : Open<ListSetDocument>(best, runmode::Hidden)->GetStems())
        kept.push_back(item.Text.Str());
    EXPECT_THAT(kept, ElementsAre("Bread", "Cherries"));
}
