// Random meetings: whatever is changed, graph, printed table and export say what a plain count of the stored votes
// says.

#include "app/group/data/grp_document.h"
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
    int Id = 0, Kind = 0, CorrectKey = 1, HighestKey = Keys;
    bool Deleted = false;
};
struct Crowd
{
    std::string Roster;
    bool Weighted = false;
    std::vector<Person> People;
    std::vector<std::vector<int>> Votes; // by question, then person
};

// Halves round up.
std::string Tenths(int64_t sum, int64_t count)
{
    const int64_t tenths = (sum * 20 + count) / (2 * count);
    return std::to_string(tenths / 10) + "." + std::to_string(tenths % 10);
}

struct Count
{
    int64_t Voters = 0, Sum = 0, Correct = 0;
    std::array<int64_t, Keys + 1> ByKey = {};

    Count(const Crowd& crowd, size_t question, const Asked& asked, unsigned groups)
    {
        for (size_t i = 0; i < crowd.People.size(); ++i) {
            const int key = crowd.Votes[question][i];
            const int weight = crowd.Weighted ? crowd.People[i].Weight : 1;
            if (key < 1 || key > asked.HighestKey || (groups && !(crowd.People[i].Groups & groups)))
                continue;
            ByKey[size_t(key)] += weight;
            Voters += weight;
            Sum += weight * key;
            Correct += key == asked.CorrectKey ? weight : 0;
        }
    }

    std::string Average(const Asked& asked) const
    {
        return Voters == 0                             ? ""
               : asked.Kind == pollkind::CorrectAnswer ? Tenths(100 * Correct, Voters)
                                                       : Tenths(Sum, Voters);
    }
};

struct InFolder
{
    const char* Where;
    std::string Folder, OfSets;
    friend std::ostream& operator<<(std::ostream& out, const InFolder& where) { return out << where.Where; }
};
const InFolder Folders[] = {
    {"Meeting", "C:\\ZT5XDATA\\ANNA\\BUDGET\\", "C:\\ZT5XDATA\\ANNA\\BUDGET\\"},
    {"SubMeeting", "C:\\ZT5XDATA\\ANNA\\YEAR.CON\\NORTH\\", "C:\\ZT5XDATA\\ANNA\\YEAR.CON\\"},
};

class TrueFigures : public ProgramFixture, public WithParamInterface<InFolder>
{
protected:
    TrueFigures() { Folder = GetParam().Folder; }

    std::mt19937 Dice{unsigned(std::atoi(getenv("ZT_SEED") ? getenv("ZT_SEED") : "1")) + GetParam().Folder.size()};
    std::array<Crowd, 2> Crowds; // each voted in the data set of its number
    std::vector<Asked> Questions;
    QstSetDocument* Quiz = nullptr;
    std::string Told; // every change so far

    int Roll(int below) { return int(Dice() % unsigned(below)); }

    void SetUp() override
    {
        ProgramFixture::SetUp();
        MakeCrowd(Crowds[0], "STAFF", 12);
        MakeCrowd(Crowds[1], "GUESTS", 5 + Roll(9));
        Folder = GetParam().OfSets;
        const std::string groups = MakeSet("WHO.WGM"), quiz = MakeSet("QUIZ.WQM");
        Folder = GetParam().Folder;
        AddGroups(groups);
        Quiz = Open<QstSetDocument>(quiz);
        ASSERT_TRUE(Quiz);
        for (int number = 0; number < 4; ++number)
            AddQuestion(number);
        for (int set = 0; set < 2; ++set)
            Poll(set);
    }

    void MakeCrowd(Crowd& crowd, const char* name, int people)
    {
        MakeRoster(name, people);
        crowd = {.Roster = name + std::string(".WPM"), .People = std::vector<Person>(size_t(people))};
        for (Person& person : crowd.People)
            person.Groups = 1u << Roll(3) | unsigned(Roll(2)) << 3;
        StoreWeights(crowd);
    }

    void StoreWeights(const Crowd& crowd)
    {
        const DocLoan loan = Manager().Lend(Folder + crowd.Roster);
        auto* roster = loan.As<ParSetDocument>();
        ASSERT_TRUE(roster);
        Participants people = roster->GetParticipants();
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
        add("Region", pollkind::ExclusiveGroups, "North\\par South\\par West", 3);
        add("Elsewhere", pollkind::LogicalOverlappingGroups, "Not north", 1);
        add("Languages", pollkind::OverlappingGroups, "French", 1);
        int16_t elsewhere = 2;
        EXPECT_TRUE(set.Members.SaveLogicEquation("~1:0", elsewhere, 0));
        Manager().Paths().SetCurrent(tool::Group, "WHO.WGM");
        for (int number = 0; number < 2; ++number)
            StoreRegions(number);
    }

    void StoreRegions(int number)
    {
        const Crowd& crowd = Crowds[size_t(number)];
        Manager().Paths().SetCurrent(tool::Roster, crowd.Roster);
        const DocLoan loan = Manager().Lend(Manager().PathOf(tool::Group, "WHO.WGM"));
        auto& set = *loan.As<GrpSetDocument>();
        const int before = set.GetDataSet();
        ASSERT_TRUE(set.LoadDataSet(number, false));
        std::vector<int16_t> keys, languages;
        for (const Person& person : crowd.People) {
            keys.push_back(int16_t(std::countr_zero(person.Groups) + 1));
            languages.push_back(int16_t(person.Groups >> 3));
        }
        tWQUESTION0x01_tag byHand;
        ASSERT_TRUE(set.Members.SaveVotes(GroupVoteHeader(1, pollkind::ExclusiveGroups), keys));
        ASSERT_TRUE(set.LoadQuestion(3, byHand) && set.Members.StoreMembership(byHand, languages));
        set.LoadDataSet(before, false);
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
        question.Choice.CorrectKeys = int16_t(asked.Kind == pollkind::CorrectAnswer ? 1 << asked.CorrectKey : 0);
        question.Choice.KeyLabels = "A\\par B\\par C\\par D\\par E";
        ASSERT_TRUE(Quiz->SaveQuestion(question));
        asked.Id = question.Id;
        Questions.push_back(asked);
    }

    void Poll(int number)
    {
        Crowd& crowd = Crowds[size_t(number)];
        Manager().Paths().SetCurrent(tool::Roster, crowd.Roster);
        ASSERT_TRUE(Quiz->LoadDataSet(number, false));
        for (const Asked& asked : Questions) {
            std::vector<int16_t> votes;
            for (size_t i = 0; i < crowd.People.size(); ++i)
                votes.push_back(int16_t(Roll(6) ? 1 + Roll(Keys) : int(NoVote)));
            crowd.Votes.emplace_back(votes.begin(), votes.end());
            const VoteStore::Header header{{1, int16_t(asked.Id), -1, -1, int16_t(asked.Kind), 0, 1, 1}};
            ASSERT_TRUE(Quiz->Votes.SaveVotes(header, votes, SaveAs::Addition));
        }
    }

    // One thing that people change, in the program and in the plain count.
    void Change()
    {
        const int number = Roll(2), at = Roll(int(Questions.size()));
        Crowd& crowd = Crowds[size_t(number)];
        Asked& asked = Questions[size_t(at)];
        const size_t person = size_t(Roll(int(crowd.People.size())));
        tWQUESTION0x01_tag question;
        switch (Roll(9)) {
        case 0:
            Told += "\na weight in " + crowd.Roster;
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
            Told += "\nanother correct answer of " + asked.Name;
            if (asked.Deleted || !Quiz->LoadQuestion(asked.Id, question) || asked.Kind != pollkind::CorrectAnswer)
                return;
            asked.CorrectKey = 1 + Roll(Keys);
            question.Choice.CorrectKeys = int16_t(1 << asked.CorrectKey);
            ASSERT_TRUE(Quiz->SaveQuestion(question));
            return;
        case 4:
            Told += "\nanother range of " + asked.Name;
            if (asked.Deleted || !Quiz->LoadQuestion(asked.Id, question))
                return;
            asked.HighestKey = 3 + Roll(3);
            question.Choice.HighestKey = question.Choice.LabelCount = int16_t(asked.HighestKey);
            ASSERT_TRUE(Quiz->SaveQuestion(question));
            return;
        case 5:
            if (std::ranges::count(Questions, false, &Asked::Deleted) < 3 || asked.Deleted)
                return;
            Told += "\n" + asked.Name + " is deleted";
            asked.Deleted = true;
            ASSERT_TRUE(Quiz->DeleteQuestion(asked.Id));
            return;
        case 6: {
            Told += "\na vote is corrected";
            VoteMatrix votes;
            ASSERT_TRUE(Quiz->LoadDataSet(number, true) && Quiz->LoadVoteMatrix(votes, true));
            votes.At(int(person), at) = int16_t(crowd.Votes[size_t(at)][person] = 1 + Roll(Keys));
            votes.SetChanged(at);
            ASSERT_TRUE(Quiz->SaveVoteMatrix(votes));
            return;
        }
        case 7:
            Told += "\nthe other data set";
            ASSERT_TRUE(Quiz->LoadDataSet(1 - Quiz->GetDataSet(), true));
            return;
        default:
            Told += "\n" + crowd.Roster + " becomes current";
            Manager().Paths().SetCurrent(tool::Roster, crowd.Roster);
        }
    }

    const Crowd& Voters() const { return Crowds[size_t(Quiz->GetDataSet())]; }

    std::string Table(RptReportTable kind, RotationLevels levels = {})
    {
        ReportObject report(*Quiz);
        ChooseTables(report.Settings, kind, levels);
        report.Settings.OutputKind = PrintSettings::Output::Csv;
        report.Settings.ExportFile = Folder + "OUT.CSV";
        EXPECT_TRUE(report.ExportCsv());
        return ContentOf(Folder + "OUT.CSV");
    }

    // The score of the whole class stands beside its votes.
    void CheckScores()
    {
        const std::string table = Table(RptReportTable::QuizClass);
        for (size_t i = 0; i < Questions.size(); ++i) {
            const Count count(Voters(), i, Questions[i], 0);
            if (Questions[i].Deleted || Questions[i].Kind != pollkind::CorrectAnswer || count.Voters == 0)
                continue;
            std::ostringstream wanted;
            wanted << '"' << Questions[i].Name << "\"," << (200 * count.Correct + count.Voters) / (2 * count.Voters)
                   << ',' << count.Voters << ",0,";
            EXPECT_THAT(table, HasSubstr(wanted.str()));
        }
    }

    void CheckTable()
    {
        const std::string table = Table(RptReportTable::General, {RptRotationObj::Items, RptRotationObj::Groups});
        const std::pair<const char*, unsigned> parts[] = {
            {"All participants", 0}, {"North", 1}, {"South", 2}, {"West", 4}, {"Not north", 6}};
        for (const auto& [part, groups] : parts) {
            const size_t start = table.find("\"" + std::string(part) + " Subgroup\"\n");
            ASSERT_NE(start, std::string::npos) << part << " is missing in\n" << table;
            const std::string rows = table.substr(start, table.find("\n\n", start) - start);
            for (size_t i = 0; i < Questions.size(); ++i) {
                const size_t row = rows.find("\"" + Questions[i].Name + "\",");
                ASSERT_EQ(row == std::string::npos, Questions[i].Deleted) << rows;
                if (Questions[i].Deleted)
                    continue;
                const Count count(Voters(), i, Questions[i], groups);
                std::ostringstream wanted;
                wanted << '"' << Questions[i].Name << "\"," << Questions[i].HighestKey << ',' << count.Voters << ",0,"
                       << count.Average(Questions[i]) << ',';
                EXPECT_EQ(rows.substr(row, wanted.str().size()), wanted.str()) << part << '\n' << rows;
                std::string keys;
                for (int key = 1; key <= Questions[i].HighestKey; ++key)
                    keys += ',' + std::to_string(count.ByKey[size_t(key)]);
                EXPECT_THAT(rows.substr(row, rows.find('\n', row) - row), HasSubstr("," + keys + ","));
            }
        }
    }

    void CheckGraph()
    {
        Quiz->GroupId = 1; // each data set has a cut of its own
        ExpectBox("Choose a data set");
        ASSERT_TRUE(Command(cmd::ShowGraph));
        auto* view = ActiveView<GraphView>();
        ASSERT_TRUE(view);
        GraphEngine& engine = view->Engine();
        for (size_t i = 0; i < Questions.size(); ++i) {
            const int place = engine.FindValue(Questions[i].Id, 1);
            ASSERT_EQ(place < 0, Questions[i].Deleted);
            if (Questions[i].Deleted)
                continue;
            for (int subgroup = 0; subgroup <= 3; ++subgroup) {
                const Count count(Voters(), i, Questions[i], subgroup ? 1u << (subgroup - 1) : 0);
                const float average = engine.GetList(GraphList::Primary)[size_t(place)].Averages[size_t(subgroup)];
                EXPECT_EQ(AverageFigure(average), count.Average(Questions[i])) << Questions[i].Name << ", " << subgroup;
            }
        }
        view->Route().ShowNames();
        Settle();
    }

    // A line for everybody: their number, and their keys.
    void CheckExport()
    {
        const std::string file = GetParam().OfSets + "OUT.CSV";
        host::DeleteFile(file);
        ExpectBox("were exported");
        ASSERT_TRUE(ExportQuestions(*Quiz, "OUT", {}));
        std::string wanted;
        const Crowd& crowd = Voters();
        for (size_t person = 0; person < crowd.People.size(); ++person) {
            std::string keys;
            for (size_t i = 0; i < Questions.size(); ++i) {
                const int key = crowd.Votes[i][person];
                if (Questions[i].Deleted)
                    continue;
                keys += ',' + std::to_string(key);
            }
            wanted += std::to_string(person + 1) + "," + keys + "\r\n";
        }
        EXPECT_THAT(ContentOf(file), EndsWith("\r\n" + wanted));
    }
};

} // namespace

TEST_P(TrueFigures, AreWhatAPlainCountOfTheVotesSays)
{
    const int changes = getenv("ZT_SEED") ? 60 : 12;
    for (int change = 0; change < changes && !HasFailure(); ++change) {
        ASSERT_NO_FATAL_FAILURE(Change());
        SCOPED_TRACE(Told);
        ASSERT_NO_FATAL_FAILURE(CheckTable());
        CheckScores();
        ASSERT_NO_FATAL_FAILURE(CheckGraph());
        ASSERT_NO_FATAL_FAILURE(CheckExport());
    }
}

INSTANTIATE_TEST_SUITE_P(In, TrueFigures, ValuesIn(Folders), PrintToStringParamName());
