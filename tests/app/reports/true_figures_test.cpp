// Random meetings: whatever is changed, graph, printed table and export say what a plain count of the stored votes
// says.

#include "app/group/data/grp_document.h"
#include "app/list/data/lst_document.h"
#include "app/list/data/lst_export.h"
#include "app/list/data/pair_scores.h"
#include "app/list/graph/lst_graph_engine.h"
#include "app/polling/graph/graph_view.h"
#include "app/question/data/qst_document.h"
#include "app/question/data/qst_export.h"
#include "app/roster/data/par_document.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/tools/questions.h"
#include "info/datafiles/votes/group_slices.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/workspace/files/ini_path_manager.h"
#include "tests/app/reports/report_fixture.h"

#include <random>
#include <sstream>

using namespace testing;

namespace {

// Questions and rated criteria start with this many keys. Later changes move the highest key
// between 3 and 5, so votes for 4 and 5 can fall out of range and come back.
constexpr int Keys = 5;

// What people did, kept apart from the program.
struct Person
{
    int Weight = 1;
    unsigned Groups = 0; // bits 0 to 2: North, South, West; bit 3: speaks French
};
struct Asked
{
    std::string Name;
    // HighestKey follows each change of range. The stored votes stay as they are, and Count leaves
    // out those above it.
    int Id = 0, Kind = 0, CorrectKey = 1, HighestKey = Keys;
    bool Deleted = false;

    bool IsScore() const { return Kind == pollkind::PairedComparison; } // from 0 to 100
};
struct Crowd
{
    std::string Roster;
    bool Weighted = false;
    std::vector<Person> People;
    // Columns are only appended, in the order in which the questions or criteria were added.
    // Deleting one sets its Deleted flag and leaves its column, so the indexes of the others stay
    // valid.
    std::vector<std::vector<int>> Votes; // by question, or criterion and item; then person
};

// Halves round up.
std::string Tenths(int64_t sum, int64_t count)
{
    // Adding count before dividing by twice count does the rounding in whole numbers: 5 over 3
    // gives (100 + 3) / 6 = 17, so "1.7". The count must not be zero and the sum not negative.
    const int64_t tenths = (sum * 20 + count) / (2 * count);
    return std::to_string(tenths / 10) + "." + std::to_string(tenths % 10);
}

struct Count
{
    int64_t Voters = 0, Sum = 0, Correct = 0;
    std::array<int64_t, 12> Counters = {}; // by key; of scores 0, below 10, the tens, 100

    // Counts one column afresh for one part of the crowd. Zero for groups takes everybody;
    // otherwise one matching bit is enough, so 6 takes the people from South as well as those from
    // West.
    Count(const Crowd& crowd, size_t column, const Asked& asked, unsigned groups)
    {
        for (size_t i = 0; i < crowd.People.size(); ++i) {
            const int vote = crowd.Votes[column][i];
            // The stored weight matters only while the roster uses weights. A weight of 0 then
            // removes the person from every figure, scores included.
            const int weight = crowd.Weighted ? crowd.People[i].Weight : 1;
            if (vote < (asked.IsScore() ? 0 : 1) || vote > asked.HighestKey || weight == 0 ||
                (groups && !(crowd.People[i].Groups & groups)))
                continue;
            // A choice counts under its own key. A score of 0 goes to counter 0, 7 to counter 1,
            // 37 to 3 + 1 = 4 and 100 to 11, which is why there are twelve counters.
            Counters[size_t(asked.IsScore() && vote > 0 ? vote / 10 + 1 : vote)] += weight;
            const int voters = asked.IsScore() ? 1 : weight; // each has one score
            Voters += voters;
            Sum += voters * vote;
            // Weighted like Voters, which holds for the questions that have a correct answer.
            // Average makes a percentage of the two.
            Correct += vote == asked.CorrectKey ? weight : 0;
        }
    }

    std::string Average(const Asked& asked) const
    {
        // Without voters the figure is empty rather than zero, which also keeps Tenths from
        // dividing by zero. With weights 2 and 1 and only the first person correct, the result is
        // 200 over 3, so "66.7".
        return Voters == 0                             ? ""
               : asked.Kind == pollkind::CorrectAnswer ? Tenths(100 * Correct, Voters)
                                                       : Tenths(Sum, Voters);
    }
};

// The printed form of this type becomes the end of the test name, so Where has to be unique and
// made of letters, digits or underscores.
struct InFolder
{
    const char* Where;
    // Folder is where the rosters and the exported files go; OfSets is where the set files are
    // made. They are the same for a meeting, but for a submeeting the sets lie one level up.
    std::string Folder, OfSets;
    friend std::ostream& operator<<(std::ostream& out, const InFolder& where) { return out << where.Where; }
};
const InFolder Folders[] = {
    {"Meeting", "C:\\ZT5XDATA\\ANNA\\BUDGET\\", "C:\\ZT5XDATA\\ANNA\\BUDGET\\"},
    {"SubMeeting", "C:\\ZT5XDATA\\ANNA\\YEAR.CON\\NORTH\\", "C:\\ZT5XDATA\\ANNA\\YEAR.CON\\"},
};

// Keeps two records of the same meeting: the one in the program, and the plain one in Crowds.
// Change alters both in step, and the checks of the derived classes compare what the program shows
// with a Count of the plain one. A change made to one side only would make the later checks fail.
class RandomMeeting : public ProgramFixture, public WithParamInterface<InFolder>
{
protected:
    // Set in the constructor, so that the base class already finds the right folder when its SetUp
    // runs.
    RandomMeeting() { Folder = GetParam().Folder; }

    // The same seed repeats the same run. Without ZT_SEED the seed is 1, and the length of the
    // path is added so that the two folders get different meetings: 1 + 24 and 1 + 32.
    std::mt19937 Dice{unsigned(std::atoi(getenv("ZT_SEED") ? getenv("ZT_SEED") : "1")) + GetParam().Folder.size()};
    std::array<Crowd, 2> Crowds; // each voted in the data set of its number
    GraphedDoc* Set = nullptr;   // with the votes
    std::string Told;            // every change so far

    // Gives 0 to below - 1, so below must be above zero. Each call moves the dice on, so an extra
    // call anywhere changes all that follows for a given seed.
    int Roll(int below) { return int(Dice() % unsigned(below)); }

    void SetUp() override
    {
        ProgramFixture::SetUp();
        // The crowds come before the groups, since AddGroups stores a membership for everybody in
        // them. The second has 5 to 13 people, so the two data sets can differ in size.
        MakeCrowd(Crowds[0], "STAFF", 12);
        MakeCrowd(Crowds[1], "GUESTS", 5 + Roll(9));
        // MakeSet works in the current Folder, so this is switched for the one call and put back
        // before anything else is made.
        Folder = GetParam().OfSets;
        const std::string groups = MakeSet("WHO.WGM");
        Folder = GetParam().Folder;
        AddGroups(groups);
    }

    template <class Document>
    Document* OpenNew(const char* file)
    {
        // The set is made in the folder for sets, but opened with Folder back on the meeting
        // itself. Set then points to the new document, which OpenDataSet and the checks need, so
        // this must run before them.
        Folder = GetParam().OfSets;
        const std::string path = MakeSet(file);
        Folder = GetParam().Folder;
        auto* document = Open<Document>(path);
        Set = document;
        return document;
    }

    void MakeCrowd(Crowd& crowd, const char* name, int people)
    {
        MakeRoster(name, people);
        // Starts the crowd anew: nobody has voted, everybody weighs 1 and weights are not used.
        crowd = {.Roster = name + std::string(".WPM"), .People = std::vector<Person>(size_t(people))};
        for (Person& person : crowd.People)
            person.Groups = 1u << Roll(3) | unsigned(Roll(2)) << 3;
        StoreWeights(crowd);
    }

    void StoreWeights(const Crowd& crowd)
    {
        // Brings the program's roster in line with the plain record: first the weight of each
        // participant, then whether weights count at all. It has to be called after a change of
        // either.
        const DocLoan loan = Manager().Lend(Folder + crowd.Roster);
        auto* roster = loan.As<ParSetDocument>();
        ASSERT_TRUE(roster);
        Participants people = roster->GetParticipants();
        // The Id of a participant serves as the index into People, so the plain record needs an
        // entry for everybody in the roster.
        for (tWPARTICIPANT0x02_tag& one : people)
            one.Weight = int16_t(crowd.People[size_t(one.Id)].Weight);
        ASSERT_TRUE(roster->StoreParticipants(people));
        roster->Behaviors.UseWeights = crowd.Weighted;
        ASSERT_TRUE(roster->SaveLAFLocal());
    }

    // Region; Elsewhere: everybody who is not in the north; Languages, assigned by hand.
    void AddGroups(const std::string& path)
    {
        const DocLoan loan = Manager().Lend(path);
        auto& set = *loan.As<GrpSetDocument>();
        const auto add = [&](const char* name, int kind, const char* labels, int count) {
            tWQUESTION0x01_tag group;
            set.NewGroupRecord(group, kind);
            group.Name = name;
            group.Order = -1;
            group.Choice.KeyLabels = labels;
            group.Choice.HighestKey = group.Choice.LabelCount = int16_t(count);
            EXPECT_TRUE(set.SaveQuestion(group));
        };
        // The order of these three calls matters. The code below and StoreRegions refer to the
        // groups by the numbers 1, 2 and 3, so a new group belongs at the end.
        add("Region", pollkind::ExclusiveGroups, "North\\par South\\par West", 3);
        add("Elsewhere", pollkind::LogicalOverlappingGroups, "Not north", 1);
        add("Languages", pollkind::OverlappingGroups, "French", 1);
        int16_t elsewhere = 2;
        EXPECT_TRUE(set.Members.SaveLogicEquation("~1:0", elsewhere, 0));
        // The group set is made current before any membership is stored, because StoreRegions
        // looks it up by name through the paths.
        Manager().Paths().SetCurrent(tool::Group, "WHO.WGM");
        for (int number = 0; number < 2; ++number)
            StoreRegions(number);
    }

    void StoreRegions(int number)
    {
        const Crowd& crowd = Crowds[size_t(number)];
        // Membership is kept for each data set with its own roster, so the roster of this crowd is
        // made active before the group set loads the data set.
        Manager().Paths().SetActiveRoster(host::SplitPath(crowd.Roster).Name);
        const DocLoan loan = Manager().Lend(Manager().PathOf(tool::Group, "WHO.WGM"));
        auto& set = *loan.As<GrpSetDocument>();
        const int before = set.GetDataSet();
        ASSERT_TRUE(set.LoadDataSet(number, false));
        std::vector<int16_t> keys, languages;
        for (const Person& person : crowd.People) {
            // The lowest set bit is the region, since everybody has exactly one of bits 0 to 2.
            // Someone from South who speaks French has 2 + 8 = 10, which gives key 2 here and 1
            // for the language.
            keys.push_back(int16_t(std::countr_zero(person.Groups) + 1));
            languages.push_back(int16_t(person.Groups >> 3));
        }
        tWQUESTION0x01_tag byHand;
        ASSERT_TRUE(set.Members.SaveVotes(GroupVoteHeader(1, pollkind::ExclusiveGroups), keys));
        ASSERT_TRUE(set.LoadQuestion(3, byHand) && set.Members.StoreMembership(byHand, languages));
        // Puts the group set back on the data set that it had open, so that a move in one crowd
        // does not switch it.
        set.LoadDataSet(before, false);
    }

    // As when votes are restored into a meeting that has a roster of that name.
    void PutSmallerRosterInPlace()
    {
        const std::string name = host::SplitPath(Crowds[0].Roster).Name;
        ASSERT_EQ(host::DeleteFile(Folder + Crowds[0].Roster), FileError::None);
        MakeRoster(name.c_str(), 5);
        Manager().EvClearParCount();
        OpenDataSet(0);
    }

    void OpenDataSet(int number)
    {
        // The roster is made active first, so that the data set is loaded together with the people
        // who voted in it.
        Manager().Paths().SetActiveRoster(host::SplitPath(Crowds[size_t(number)].Roster).Name);
        ASSERT_TRUE(Set->LoadDataSet(number, false));
    }

    std::vector<int16_t> AnyVotes(const Crowd& crowd, int keys)
    {
        std::vector<int16_t> votes(crowd.People.size());
        // About one person in six does not vote. The others choose a key from 1 to keys, each
        // equally often.
        std::ranges::generate(votes, [&] { return int16_t(Roll(6) ? 1 + Roll(keys) : int(NoVote)); });
        return votes;
    }

    // One thing that people change, in the program and in the plain count.
    void Change()
    {
        // The crowd and the person are rolled before the kind of change, even for changes that use
        // neither. Three of the nine outcomes go to ChangeSet, which may also decide to leave
        // things alone.
        const int number = Roll(2);
        Crowd& crowd = Crowds[size_t(number)];
        const size_t person = size_t(Roll(int(crowd.People.size())));
        switch (Roll(9)) {
        case 0:
            // Told is extended before the change is made, so that a failure can be read with the
            // whole history up to it.
            Told += "\na weight in " + crowd.Roster;
            // Weights run from 0 to 5. They show in the figures only while this roster uses
            // weights, but are stored in either case.
            crowd.People[person].Weight = Roll(6);
            return StoreWeights(crowd);
        case 1:
            Told += "\nweights count or not in " + crowd.Roster;
            crowd.Weighted = !crowd.Weighted;
            return StoreWeights(crowd);
        case 2:
            Told += "\nsomebody moves";
            crowd.People[person].Groups = 1u << Roll(3) | unsigned(Roll(2)) << 3;
            return StoreRegions(number);
        case 3:
            Told += "\nthe other data set";
            // There are just two data sets, so 1 minus the open one is the other. Voters follows
            // by itself, because it asks the set which one is open.
            ASSERT_TRUE(Set->LoadDataSet(1 - Set->GetDataSet(), true));
            return;
        case 4:
            // Nothing in the plain record changes here. The figures must stay those of the open
            // data set, whichever roster is active or current.
            Told += "\n" + crowd.Roster + " becomes active and current";
            Manager().Paths().SetActiveRoster(host::SplitPath(crowd.Roster).Name);
            Manager().Paths().SetCurrent(tool::Roster, crowd.Roster);
            return;
        case 5:
            Told += "\na vote is corrected";
            return CorrectVote(number, person);
        default:
            ChangeSet();
        }
    }
    virtual void ChangeSet() = 0;
    virtual void CorrectVote(int dataSet, size_t person) = 0;

    // Overwrites one stored vote, in the program and in the plain record. The caller describes the
    // column twice: by its index in Votes, and by a test on the header, as the stored columns need
    // not have the same order.
    void Correct(int dataSet, size_t person, size_t column, int highest,
                 const std::function<bool(const VoteStore::Header&)>& isColumn)
    {
        VoteMatrix votes;
        // This leaves the data set of the corrected vote open, so the checks that follow look at
        // the crowd in which something changed.
        ASSERT_TRUE(Set->LoadDataSet(dataSet, true) && Set->LoadVoteMatrix(votes, true));
        const auto& headers = votes.GetColHeaders();
        const int stored = int(std::ranges::find_if(headers, isColumn) - headers.begin());
        // If no header fits, the search ends one past the last header, and this stops the test
        // before the matrix is written outside its columns.
        ASSERT_LT(stored, votes.Cols());
        // The inner assignment sets the plain record, and its value goes on into the matrix. The
        // new vote is never NoVote, so a correction can also turn somebody who did not answer into
        // a voter.
        votes.At(int(person), stored) = int16_t(Crowds[size_t(dataSet)].Votes[column][person] = 1 + Roll(highest));
        // Marks the column as changed before the matrix is handed back for saving.
        votes.SetChanged(stored);
        ASSERT_TRUE(Set->SaveVoteMatrix(votes));
    }

    const Crowd& Voters() const { return Crowds[size_t(Set->GetDataSet())]; }

    // Prints through the report itself, with CSV as the output, so the text holds the figures of
    // the printed table. Empty levels let ChooseTables take the defaults.
    std::string Table(RptReportTable kind, RotationLevels levels = {})
    {
        ReportObject report(*Set);
        ChooseTables(report.Settings, kind, levels);
        report.Settings.OutputKind = PrintSettings::Output::Csv;
        report.Settings.ExportFile = Folder + "OUT.CSV";
        EXPECT_TRUE(report.ExportCsv());
        return ContentOf(Folder + "OUT.CSV");
    }

    // The part of a table that is about a subgroup, or on one criterion about it.
    static std::string PartOf(const std::string& table, const std::string& heading)
    {
        const size_t start = table.find(heading);
        EXPECT_NE(start, std::string::npos) << heading << " is missing in\n" << table;
        // The part ends at the next blank line. The last part has none; the length is then so
        // large that substr takes all the text that is left.
        return start == std::string::npos ? "" : table.substr(start, table.find("\n\n", start) - start);
    }

    // Compares one row in two pieces: the fields from the name to the average must open the row,
    // and the counters must appear together somewhere after that.
    void CheckRow(const std::string& rows, const std::string& name, size_t column, const Asked& asked, unsigned groups)
    {
        const Count count(Voters(), column, asked, groups);
        // The quotes and the comma belong to the search, so a name is found only as a complete
        // field.
        const size_t start = rows.find("\"" + name + "\",");
        ASSERT_NE(start, std::string::npos) << name << " is missing in\n" << rows;
        const std::string row = rows.substr(start, rows.find('\n', start) - start);
        std::ostringstream figures, counters;
        figures << '"' << name << "\"," << (asked.IsScore() ? 101 : asked.HighestKey) << ',' << count.Voters << ",0,"
                << count.Average(asked) << ',';
        EXPECT_THAT(row, StartsWith(figures.str())) << rows;
        // Choices have one empty field before their counters, scores have none. Counters of 2, 0
        // and 12 for a choice are looked for as ",,2,0,12,".
        counters << (asked.IsScore() ? "" : ",");
        for (int counter = asked.IsScore() ? 0 : 1; counter <= (asked.IsScore() ? 11 : asked.HighestKey); ++counter)
            counters << ',' << count.Counters[size_t(counter)];
        // The comma added to both sides closes the last counter. Without it, an expected 1 would
        // also be found at the start of 12.
        EXPECT_THAT(row + ",", HasSubstr(counters.str() + ",")) << rows;
    }

    GraphEngine* OpenGraph()
    {
        // Group 1 is Region, and CheckValue relies on that when it takes subgroups 1 to 3 for
        // North, South and West.
        Set->GroupId = 1;               // each data set has a cut of its own
        ExpectBox("Choose a data set"); // stands on the one that is open
        EXPECT_TRUE(Command(cmd::ShowGraph));
        auto* view = ActiveView<GraphView>();
        // Null when the command did not bring up a graph, so callers assert on the result before
        // they use it.
        return view ? &view->Engine() : nullptr;
    }

    void CheckValue(const GraphEngine& engine, int itemId, size_t column, const Asked& asked)
    {
        const auto& values = engine.GetList(GraphList::Primary);
        const auto value = std::ranges::find(values, itemId, &tWGRAPHVALUES_tag::ItemId);
        ASSERT_NE(value, values.end()) << asked.Name;
        for (int subgroup = 0; subgroup <= 3; ++subgroup) {
            // Subgroup 0 stands for everybody and has no bits; subgroup 3 becomes 1 << 2 = 4, the
            // bit for West.
            const Count count(Voters(), column, asked, subgroup ? 1u << (subgroup - 1) : 0);
            EXPECT_EQ(AverageFigure(value->Averages[size_t(subgroup)]), count.Average(asked))
                << asked.Name << ", item " << itemId << ", subgroup " << subgroup;
        }
    }

    void CloseGraph()
    {
        // Needs the graph to be the active view, so it is called only after OpenGraph has returned
        // an engine.
        ActiveView<GraphView>()->Route().ShowNames();
        Settle();
    }

    // A line for everybody: their number, and their votes.
    std::string ExportedVotes(const std::vector<size_t>& columns) const
    {
        // Votes appear as stored, without regard to weights or the range of keys. The first person
        // with votes 3 and 5 gives "1,,3,5", with an empty field after the number.
        std::string lines;
        for (size_t person = 0; person < Voters().People.size(); ++person) {
            lines += std::to_string(person + 1) + ",";
            for (size_t column : columns)
                lines += ',' + std::to_string(Voters().Votes[column][person]);
            lines += "\r\n";
        }
        return lines;
    }

    std::string Exported(const std::function<bool()>& write)
    {
        const std::string file = Folder + "OUT.CSV";
        // Table writes to the same file, so the old one is deleted first. Otherwise a failed
        // export could pass with leftover text.
        host::DeleteFile(file);
        ExpectBox("exported to");
        EXPECT_TRUE(write());
        return ContentOf(file);
    }
};

// The headings of the table with the bits that Count needs. Everybody has one region, so "Not
// north" is South or West: 2 + 4 = 6.
const std::pair<const char*, unsigned> Parts[] = {
    {"All participants", 0}, {"North", 1}, {"South", 2}, {"West", 4}, {"Not north", 6}};

class TrueFigures : public RandomMeeting
{
protected:
    std::vector<Asked> Questions;
    QstSetDocument* Quiz = nullptr;

    void SetUp() override
    {
        RandomMeeting::SetUp();
        Quiz = OpenNew<QstSetDocument>("QUIZ.WQM");
        ASSERT_TRUE(Quiz);
        // The questions must exist before the polls, as Poll adds one column for each in this
        // order. That makes the index of a question also its column in Votes.
        for (int number = 0; number < 4; ++number)
            AddQuestion(number);
        for (int set = 0; set < 2; ++set)
            Poll(set);
    }

    void AddQuestion(int number)
    {
        Asked asked{.Name = "Question " + std::to_string(number),
                    .Kind = number % 2 ? pollkind::CorrectAnswer : pollkind::LabelChoices};
        tWQUESTION0x01_tag question;
        defaultQuestion0x01(question, -1);
        question.Order = -1;
        question.Name = asked.Name;
        question.Kind = question.Choice.Kind = int16_t(asked.Kind);
        question.Choice.LowestKey = 1;
        question.Choice.HighestKey = question.Choice.LabelCount = Keys;
        // The program stores the correct answers as bits, with key 1 on bit 1, so the first value
        // is 2. The plain record keeps the key itself.
        question.Choice.CorrectKeys = int16_t(asked.Kind == pollkind::CorrectAnswer ? 1 << asked.CorrectKey : 0);
        question.Choice.KeyLabels = "A\\par B\\par C\\par D\\par E";
        ASSERT_TRUE(Quiz->SaveQuestion(question));
        // The Id is taken after saving, since the record starts out as a new one with -1.
        asked.Id = question.Id;
        Questions.push_back(asked);
    }

    void Poll(int number)
    {
        OpenDataSet(number);
        for (const Asked& asked : Questions) {
            const std::vector<int16_t> votes = AnyVotes(Crowds[size_t(number)], Keys);
            Crowds[size_t(number)].Votes.emplace_back(votes.begin(), votes.end());
            const VoteStore::Header header{{1, int16_t(asked.Id), -1, -1, int16_t(asked.Kind), 0, 1, 1}};
            ASSERT_TRUE(Quiz->Votes.SaveVotes(header, votes, SaveAs::Addition));
        }
    }

    void ChangeSet() override
    {
        Asked& asked = Questions[size_t(Roll(int(Questions.size())))];
        tWQUESTION0x01_tag question;
        // A deleted question is left alone and no other is picked in its place. The round then
        // changes nothing, and the checks run again on the same figures.
        if (asked.Deleted || !Quiz->LoadQuestion(asked.Id, question))
            return;
        switch (Roll(3)) {
        case 0:
            if (asked.Kind != pollkind::CorrectAnswer)
                return;
            Told += "\nanother correct answer of " + asked.Name;
            // This may be a key above the current range. Count leaves such votes out before it
            // compares them, so nobody in its figures is then correct.
            asked.CorrectKey = 1 + Roll(Keys);
            question.Choice.CorrectKeys = int16_t(1 << asked.CorrectKey);
            ASSERT_TRUE(Quiz->SaveQuestion(question));
            return;
        case 1:
            Told += "\nanother range of " + asked.Name;
            // The new highest key is 3, 4 or 5, so the range can shrink as well as grow back.
            // Votes are not touched.
            asked.HighestKey = 3 + Roll(3);
            question.Choice.HighestKey = question.Choice.LabelCount = int16_t(asked.HighestKey);
            ASSERT_TRUE(Quiz->SaveQuestion(question));
            return;
        default:
            // Deleting takes at least three remaining questions, so two are always left to check.
            if (std::ranges::count(Questions, false, &Asked::Deleted) < 3)
                return;
            Told += "\n" + asked.Name + " is deleted";
            asked.Deleted = true;
            ASSERT_TRUE(Quiz->DeleteQuestion(asked.Id));
        }
    }

    void CorrectVote(int dataSet, size_t person) override
    {
        const size_t column = size_t(Roll(int(Questions.size())));
        // The roll covers all Keys, even if the question now has a smaller range. The corrected
        // vote may thus be one that the figures have to leave out.
        if (!Questions[column].Deleted)
            Correct(dataSet, person, column, Keys,
                    [&](const VoteStore::Header& header) { return header.ItemId == Questions[column].Id; });
    }

    // The score of the whole class stands beside its votes. It counts everybody once.
    void CheckScores()
    {
        const std::string table = Table(RptReportTable::QuizClass);
        for (size_t i = 0; i < Questions.size(); ++i) {
            const std::vector<int>& votes = Voters().Votes[i];
            // Everybody who voted counts as having answered, even with a key that is now out of
            // range. This differs from Count, which gives the voters beside the score.
            const auto answered = std::ssize(votes) - std::ranges::count(votes, int(NoVote));
            const auto correct = std::ranges::count(votes, Questions[i].CorrectKey);
            if (Questions[i].Deleted || Questions[i].Kind != pollkind::CorrectAnswer || answered == 0)
                continue;
            std::ostringstream wanted;
            // The percentage is whole, with halves rounded up: 5 correct of 8 give (1000 + 8) / 16
            // = 63. Questions that nobody answered were skipped above, so the divisor is not zero.
            wanted << '"' << Questions[i].Name << "\"," << (200 * correct + answered) / (2 * answered) << ','
                   << Count(Voters(), i, Questions[i], 0).Voters << ",0,";
            EXPECT_THAT(table, HasSubstr(wanted.str()));
        }
    }

    void CheckTable()
    {
        const std::string table = Table(RptReportTable::General, {RptRotationObj::Items, RptRotationObj::Groups});
        for (const auto& [part, groups] : Parts) {
            SCOPED_TRACE(part);
            const std::string rows = PartOf(table, "\"" + std::string(part) + " Subgroup\"\n");
            for (size_t i = 0; i < Questions.size(); ++i) {
                // A deleted question must be gone from every part, not merely have empty figures.
                if (Questions[i].Deleted)
                    EXPECT_THAT(rows, Not(HasSubstr(Questions[i].Name)));
                else
                    ASSERT_NO_FATAL_FAILURE(CheckRow(rows, Questions[i].Name, i, Questions[i], groups));
            }
        }
    }

    void CheckGraph()
    {
        const GraphEngine* engine = OpenGraph();
        ASSERT_TRUE(engine);
        for (size_t i = 0; i < Questions.size(); ++i) {
            // For a question that is gone, the search in the graph has to come back with -1.
            if (Questions[i].Deleted)
                EXPECT_EQ(engine->FindValue(Questions[i].Id, 1), -1);
            else
                ASSERT_NO_FATAL_FAILURE(CheckValue(*engine, Questions[i].Id, i, Questions[i]));
        }
        CloseGraph();
    }

    void CheckExport()
    {
        std::vector<size_t> columns;
        for (size_t i = 0; i < Questions.size(); ++i)
            if (!Questions[i].Deleted)
                columns.push_back(i);
        // The votes must be the last thing in the file, so a line too many at the end fails as
        // well. The line break in front makes sure that the first line is compared from its start.
        EXPECT_THAT(Exported([&] { return ExportQuestions(*Quiz, "OUT", {}); }),
                    EndsWith("\r\n" + ExportedVotes(columns)));
    }
};

// Four items, rated on two criteria and compared in pairs.
class TrueRatings : public RandomMeeting
{
protected:
    std::vector<Asked> Items, Criteria;
    ListSetDocument* List = nullptr;

    void SetUp() override
    {
        RandomMeeting::SetUp();
        List = OpenNew<ListSetDocument>("IDEAS.WLM");
        ASSERT_TRUE(List);
        // Items and criteria come before the polls, because Poll goes through both lists to build
        // the columns.
        for (int number = 0; number < 4; ++number)
            AddItem("Idea " + std::to_string(number));
        AddCriterion("Value", pollkind::MaximumKey);
        AddCriterion("Ease", pollkind::LabelChoices);
        // The paired criterion has to stay behind the two rated ones: ChangeSet picks among the
        // first two when it changes a range.
        AddCriterion("Liking", pollkind::PairedComparison);
        for (int set = 0; set < 2; ++set)
            Poll(set);
    }

    void AddItem(const std::string& name)
    {
        tWSTEM0x01_tag item;
        List->LoadStemRecord(-1, item);
        item.Text = name;
        item.Order = -1;
        ASSERT_TRUE(List->SaveStemRecord(item));
        Items.push_back({.Name = name, .Id = item.Id});
    }

    void AddCriterion(const char* name, int kind)
    {
        ChoicePrompt criterion;
        List->LoadCritRecord(-1, criterion, criterion.Prompt);
        List->InitCritDefaults(criterion, kind);
        criterion.Name = name;
        criterion.Order = -1;
        // Only rated criteria get the range from 1 to Keys. The paired one keeps its defaults, and
        // the plain record gives its scores a limit of 100.
        if (kind != pollkind::PairedComparison) {
            criterion.LowestKey = 1;
            criterion.HighestKey = criterion.LabelCount = Keys;
        }
        ASSERT_TRUE(List->SaveCritRecord(criterion, criterion.Prompt));
        Criteria.push_back({.Name = name,
                            .Id = criterion.Id,
                            .Kind = kind,
                            .HighestKey = kind == pollkind::PairedComparison ? 100 : Keys});
    }

    // The items of one criterion lie side by side, so the last item of the third criterion is 2 *
    // 4 + 3 = 11. Deleted items stay in Items, which keeps this valid.
    size_t ColumnOf(size_t criterion, size_t item) const { return criterion * Items.size() + item; }

    void Poll(int number)
    {
        OpenDataSet(number);
        Crowd& crowd = Crowds[size_t(number)];
        for (const Asked& criterion : Criteria) {
            for (const Asked& item : Items) {
                if (criterion.IsScore())
                    continue;
                const std::vector<int16_t> votes = AnyVotes(crowd, Keys);
                crowd.Votes.emplace_back(votes.begin(), votes.end());
                ASSERT_TRUE(List->Votes.SaveVotes(ListVoteHeader(item.Id, criterion.Id, criterion.Kind), votes,
                                                  SaveAs::Addition));
            }
            // The pairs are polled once for the whole criterion. PollPairs adds one column of
            // scores per item, so the order that ColumnOf expects is kept.
            if (criterion.IsScore())
                PollPairs(crowd, criterion.Id);
        }
    }

    // The score of an item: of its pairs, the percentage in which somebody chose it.
    void PollPairs(Crowd& crowd, int criterion)
    {
        // Both tables are by item, then person: how often the person chose the item, and in how
        // many of its pairs the person voted.
        std::vector<std::vector<int>> chosen(Items.size(), std::vector<int>(crowd.People.size())), seen = chosen;
        for (size_t first = 0; first < Items.size(); ++first) {
            // With second below first, each pair comes up once, which makes six pairs for four
            // items.
            for (size_t second = 0; second < first; ++second) {
                const std::vector<int16_t> votes = AnyVotes(crowd, 2);
                VoteStore::Header header = ListVoteHeader(Items[first].Id, criterion, pollkind::PairedComparison);
                header.SecondId = int16_t(Items[second].Id);
                header.Variant = votevariant::Raw;
                ASSERT_TRUE(List->Votes.SaveVotes(header, votes, SaveAs::Addition));
                for (size_t person = 0; person < votes.size(); ++person) {
                    if (votes[person] == NoVote)
                        continue;
                    ++seen[first][person];
                    ++seen[second][person];
                    // Key 1 stands for the first item of the pair and key 2 for the second, as in
                    // the header above.
                    ++chosen[votes[person] == 1 ? first : second][person];
                }
            }
        }
        for (size_t item = 0; item < Items.size(); ++item) {
            std::vector<int>& scores = crowd.Votes.emplace_back(crowd.People.size(), int(NoVote));
            for (size_t person = 0; person < scores.size(); ++person)
                if (seen[item][person] > 0)
                    scores[person] = 100 * chosen[item][person] / int(Items.size() - 1);
        }
        // Comes after all pairs are stored, as the program works out its own scores from them.
        ASSERT_TRUE(List->ComputeCritDisplay(criterion));
    }

    void ChangeSet() override
    {
        // An item goes only while more than two are left, and then in one case of three. Otherwise
        // the range of a criterion changes, so this always does something.
        if (Asked& item = Items[size_t(Roll(int(Items.size())))];
            !item.Deleted && std::ranges::count(Items, false, &Asked::Deleted) > 2 && Roll(3) == 0) {
            Told += "\n" + item.Name + " is deleted";
            item.Deleted = true;
            ASSERT_TRUE(List->DeleteStemRecord(item.Id));
            return;
        }
        // Only the two rated criteria have a range of keys to change; the scores stay from 0 to
        // 100.
        Asked& asked = Criteria[size_t(Roll(2))];
        Told += "\nanother range of " + asked.Name;
        ChoicePrompt criterion;
        ASSERT_TRUE(List->LoadCritRecord(asked.Id, criterion, criterion.Prompt));
        asked.HighestKey = 3 + Roll(3);
        criterion.HighestKey = criterion.LabelCount = int16_t(asked.HighestKey);
        ASSERT_TRUE(List->SaveCritRecord(criterion, criterion.Prompt));
    }

    void CorrectVote(int dataSet, size_t person) override
    {
        const size_t item = size_t(Roll(int(Items.size()))), criterion = size_t(Roll(int(Criteria.size())));
        Correct(dataSet, person, ColumnOf(criterion, item), Criteria[criterion].HighestKey,
                [&](const VoteStore::Header& header) {
                    // Criterion and kind are compared as well as the item, because an item has a
                    // column for each criterion and also appears in the raw votes on pairs.
                    return isEqual(header,
                                   ListVoteHeader(Items[item].Id, Criteria[criterion].Id, Criteria[criterion].Kind));
                });
    }

    void CheckTable()
    {
        const std::string table =
            Table(RptReportTable::General, {RptRotationObj::Items, RptRotationObj::Criteria, RptRotationObj::Groups});
        for (const auto& [part, groups] : Parts) {
            for (size_t criterion = 0; criterion < Criteria.size(); ++criterion) {
                // The two heading lines are searched as one text, since each criterion comes back
                // under every subgroup.
                const std::string heading =
                    "\"" + std::string(part) + " Subgroup\"\n\"" + Criteria[criterion].Name + " Criterion\"\n";
                SCOPED_TRACE(heading);
                const std::string rows = PartOf(table, heading);
                char letter = 'A';
                for (size_t item = 0; item < Items.size(); ++item) {
                    if (Items[item].Deleted)
                        continue;
                    // Letters go to the items that remain, in order. Once Idea 1 is deleted, Idea
                    // 2 is listed as "B-Idea 2".
                    const std::string name = std::string(1, letter++) + "-" + Items[item].Name;
                    ASSERT_NO_FATAL_FAILURE(
                        CheckRow(rows, name, ColumnOf(criterion, item), Criteria[criterion], groups));
                }
            }
        }
    }

    void CheckGraph()
    {
        // One assertion covers both cases: no graph at all, and a graph with an engine of another
        // type.
        auto* engine = dynamic_cast<LstGraphEngine*>(OpenGraph());
        ASSERT_TRUE(engine);
        for (size_t criterion = 0; criterion < Criteria.size(); ++criterion) {
            // The graph shows one criterion at a time, so the data is loaded again for each before
            // its values are read.
            ASSERT_TRUE(engine->SetCriteria(Criteria[criterion].Id, Criteria[criterion].Id) && engine->LoadData());
            for (size_t item = 0; item < Items.size(); ++item) {
                if (Items[item].Deleted)
                    continue;
                ASSERT_NO_FATAL_FAILURE(
                    CheckValue(*engine, Items[item].Id, ColumnOf(criterion, item), Criteria[criterion]));
            }
        }
        CloseGraph();
    }

    void CheckExport()
    {
        const std::string text = Exported([&] { return ExportList(*List, "OUT", {}); });
        for (size_t criterion = 0; criterion < Criteria.size(); ++criterion) {
            std::vector<size_t> columns;
            for (size_t item = 0; item < Items.size(); ++item)
                if (!Items[item].Deleted)
                    columns.push_back(ColumnOf(criterion, item));
            // Each criterion has its own block of votes, so unlike in the quiz these lines may
            // stand anywhere in the file.
            EXPECT_THAT(text, HasSubstr("\r\n" + ExportedVotes(columns)));
        }
    }
};

int Changes()
{
    // A run without ZT_SEED stays short. Setting it to 1 repeats the same changes and carries on
    // to 60.
    return getenv("ZT_SEED") ? 60 : 12;
}

} // namespace

TEST_P(TrueFigures, AreWhatAPlainCountOfTheVotesSays)
{
    // Changes pile up on the same meeting, and everything is checked after each. The loop ends at
    // the first failure, so the last line of Told names the change that brought it out.
    for (int change = 0; change < Changes() && !HasFailure(); ++change) {
        ASSERT_NO_FATAL_FAILURE(Change());
        SCOPED_TRACE(Told);
        ASSERT_NO_FATAL_FAILURE(CheckTable());
        CheckScores();
        ASSERT_NO_FATAL_FAILURE(CheckGraph());
        CheckExport();
    }
}

TEST_P(TrueRatings, AreWhatAPlainCountOfTheVotesSays)
{
    // Works as for the quiz, except that there are no class scores to compare.
    for (int change = 0; change < Changes() && !HasFailure(); ++change) {
        ASSERT_NO_FATAL_FAILURE(Change());
        SCOPED_TRACE(Told);
        ASSERT_NO_FATAL_FAILURE(CheckTable());
        ASSERT_NO_FATAL_FAILURE(CheckGraph());
        CheckExport();
    }
}

// Each test runs once for a meeting and once for a submeeting, with the name from InFolder at the
// end of its own.
INSTANTIATE_TEST_SUITE_P(In, TrueFigures, ValuesIn(Folders), PrintToStringParamName());
INSTANTIATE_TEST_SUITE_P(In, TrueRatings, ValuesIn(Folders), PrintToStringParamName());
