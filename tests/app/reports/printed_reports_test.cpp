// Every kind of report of every tool, printed to a PDF file. With ZT_PICTURES the files stay there to be looked at.

#include "app/agenda/data/agn_document.h"
#include "app/list/views/lst_graph_view.h"
#include "core/util/meeting/open_meeting.h"
#include "info/datafiles/settings/behaviors.h"
#include "info/datafiles/tools/roster.h"
#include "info/pollscreens/graphs/graph_def.h"
#include "info/pollscreens/screens/decoration.h"
#include "info/reports/building/screen_styles.h"
#include "info/workspace/commands.h"
#include "platform/draw/dc.h"
#include "platform/print/print_dialogs.h"
#include "platform/window/dialogs/sheet.h"
#include "tests/app/reports/varied_votes.h"

#include <cstdio>

using namespace testing;

namespace {

using enum RptRotationObj;
using Table = RptReportTable;
using Graph = RptGraphTable;
using Choice = std::function<void(PrintSettings&)>;

// The closure copies both arguments, so a row of the kinds below can hold it long after this call
// has returned and apply it to the settings of every report made from that row.
Choice Tables(Table kind, RotationLevels levels = {})
{
    return [=](PrintSettings& settings) { ChooseTables(settings, kind, levels); };
}

// The parts in `also` are joined on after ChooseGraphs has run, so they come on top of whatever
// that call selects. QuestionPairs passes Definitions this way to get the text of a question
// beside its graph.
Choice Graphs(Graph kind, RotationLevels levels = {}, unsigned also = 0)
{
    return [=](PrintSettings& settings) {
        ChooseGraphs(settings, kind, levels);
        settings.PrintWhat |= also;
    };
}

// A plot needs a criterion for each axis. The vertical one is fixed at 1, and the horizontal one
// is 2 unless the caller says otherwise: the varied plots pass 3, and accordingly look for
// Priority where the plain ones look for Importance.
Choice Plots(Graph kind, RotationLevels levels = {}, int16_t horizontal = 2)
{
    return [=](PrintSettings& settings) {
        ChooseGraphs(settings, kind, levels);
        settings.DualAxis = true;
        settings.VertCritId = 1;
        settings.HorzCritId = horizontal;
    };
}

// Has the plain signature of a Choice, so it goes into a row without a call, unlike Tables and
// Graphs, which build one.
void InLargeFont(PrintSettings& settings)
{
    ChooseTables(settings, Table::General, {Items, Groups});
    settings.TableFont.Height = -19;
}

// The text form belongs to the behaviors of the document, not to the print settings, so this
// choice reaches through the settings and changes the document itself. The cast to a reference
// throws for a document of another tool, so the function fits question sets alone.
void InTextForm(PrintSettings& settings)
{
    ChooseGraphs(settings, Graph::Frequencies);
    dynamic_cast<QstSetDocument&>(settings.Document()).Behaviors.FreqKind = valuemode::TextForm;
}

// Assigns PrintWhat as a whole instead of adding to it, so parts that the settings had switched on
// beforehand are dropped.
Choice Only(unsigned parts)
{
    return [=](PrintSettings& settings) { settings.PrintWhat = parts; };
}

// One row of the tests. Name serves twice, as the test's name and as the name of the PDF, so it
// has to be made of letters and digits and be unique.
struct Kind
{
    const char *Name, *File;
    Choice Choose;
    // Pages is compared exactly. Figures is the number of the last figure: that number must be in
    // the text and the next one must not. With 0 the test merely makes sure that there is no
    // figure 1.
    int Pages, Figures;
    const char* Words;
    bool Varied = false; // of the meeting of `AddVariety`, with a logo and a watermark, on paper that lies crosswise
};

// GoogleTest finds this function by the type of its argument and uses it when it describes a
// parameter. Without it a failure would show the raw bytes of the struct, since it has no other
// printer.
void PrintTo(const Kind& kind, std::ostream* out)
{
    *out << kind.Name;
}

// The question set, the list and the group file that the rows share. The tests further down open
// the first two by the same constants.
constexpr const char *Quiz = "QUIZ.WQM", *Ideas = "IDEAS.WLM", *Who = "WHO.WGM";
constexpr unsigned Definitions = printwhat::Definitions;

// Six figures on a page. There are twelve participants, and five subgroups beside everybody.
const Kind Kinds[] = {
    {"QuestionDefinitions", Quiz, Only(Definitions), 2, 12, "Shall we break for lunch?"},
    {"QuestionBehaviors", Quiz, Only(printwhat::Behaviors), 1, 0, "Behavior Settings"},
    {"QuestionTable", Quiz, Tables(Table::General, {Items, Groups}), 1, 0, "Overseas Subgroup"},
    {"QuestionTableInLargeFont", Quiz, InLargeFont, 1, 0, "Strategy is clear"},
    {"QuestionFeedbackTable", Quiz, Tables(Table::Feedback), 12, 0, "***Confidential***"},
    {"QuestionClassSummary", Quiz, Tables(Table::QuizClass), 1, 0, "Class report"},
    {"QuestionScores", Quiz, Tables(Table::QuizByParticipant), 1, 0, "3 of 3"},
    {"QuestionStudentFeedback", Quiz, Tables(Table::QuizFeedback), 12, 0, "Student report"},
    {"QuestionAverages", Quiz, Graphs(Graph::Averages, {Items, Groups}), 1, 6, "Region: North"},
    {"QuizAverages", Quiz, Graphs(Graph::Averages, {Items, Groups}), 1, 6, "Percent Correct"},
    {"QuizSubGroups", Quiz, Graphs(Graph::SubGroupAverages), 2, 10, "Percent Correct"},
    {"QuestionFrequencies", Quiz, Graphs(Graph::Frequencies), 1, 5, "Germany"},
    {"QuestionTextForm", Quiz, InTextForm, 1, 5, "for splendid"},
    {"QuestionPairs", Quiz, Graphs(Graph::Frequencies, {Groups, Items}, Definitions), 10, 60, "Role: Staff"},
    {"QuestionDiversity", Quiz, Graphs(Graph::Diversity), 1, 1, "Diversity Data for All Questions"},
    {"QuestionFeedbackGraphs", Quiz, Graphs(Graph::Feedback), 12, 12, "Ben Okafor"},
    {"QuestionSubGroups", Quiz, Graphs(Graph::SubGroupAverages), 2, 10, "Overseas"},
    {"QuestionCorrectBySubGroup", Quiz, Graphs(Graph::CorrectBySubGroup), 1, 2, "Manager"},
    {"ListDefinitions", Ideas, Only(Definitions), 2, 5, "Plant a roof garden"},
    {"ListBehaviors", Ideas, Only(printwhat::Behaviors), 1, 0, "Behavior Settings"},
    {"ListTable", Ideas, Tables(Table::General, {Items, Groups, Criteria}), 2, 0, "Effort Criterion"},
    {"ListFeedbackTable", Ideas, Tables(Table::Feedback), 12, 0, "Self"},
    {"ListCumulativeTable", Ideas, Tables(Table::Cumulative), 1, 0, "Cumulative criteria"},
    {"ListAverages", Ideas, Graphs(Graph::Averages), 1, 2, "Effort"},
    {"ListFrequencies", Ideas, Graphs(Graph::Frequencies), 2, 11, "Very high"},
    {"ListPairs", Ideas, Graphs(Graph::Frequencies, {}, Definitions), 4, 22, "Rate the Effort"},
    {"ListDiversity", Ideas, Graphs(Graph::Diversity), 1, 2, "Diversity Data for All List Items"},
    {"ListFeedbackGraphs", Ideas, Graphs(Graph::Feedback), 12, 24, "Ben Okafor"},
    {"ListCumulative", Ideas, Graphs(Graph::Cumulative), 1, 1, "All Criteria"},
    {"ListCumulativeBySubGroup", Ideas, Graphs(Graph::CumulativeBySubGroup), 2, 12, "Overseas"},
    {"ListSubGroups", Ideas, Graphs(Graph::SubGroupAverages), 4, 22, "Manager"},
    {"ListAveragePlots", Ideas, Plots(Graph::Averages, {Items, Groups, Criteria}), 1, 6, "Importance"},
    {"ListVotePlots", Ideas, Plots(Graph::Frequencies), 1, 5, "Importance"},
    {"ListSubGroupPlots", Ideas, Plots(Graph::SubGroupAverages), 2, 10, "Importance"},
    {"GroupDefinitions", Who, Only(Definitions | printwhat::Behaviors), 2, 4, "Where do you work?"},
    {"GroupMembers", Who, Only(printwhat::Tables), 1, 0, "Overseas Subgroup"},
    {"GroupGraphs", Who, Only(printwhat::Graphs), 1, 2, "Manager"},
    {"GroupPairs", Who, Only(printwhat::Graphs | Definitions), 1, 4, "What do you do here?"},
    {"Roster", "PEOPLE.WPM", Only(printwhat::Tables | printwhat::Behaviors), 2, 0, "Ben Okafor"},
    {"Agenda", "DAY.WAM", Only(printwhat::Topics | printwhat::Behaviors), 2, 6, "Allow ten minutes"},
};

// The same files after AddVariety has changed them, hence other counts than above. Most counts
// follow from six figures to a page: the 68 of PairedSubGroups need 68 / 6, rounded up to 12
// pages. PairedFeedbackGraphs has 12 pages for another reason, as each participant's 3 figures get
// a page of their own.
const Kind VariedKinds[] = {
    {"PairedDefinitions", Ideas, Only(Definitions), 2, 7, "Priority", true},
    {"PairedTable", Ideas, Tables(Table::General), 1, 0, "Priority Criterion", true},
    {"PairedFeedback", Ideas, Tables(Table::Feedback), 12, 0, "Priority Criterion", true},
    {"PairedCumulative", Ideas, Tables(Table::Cumulative), 1, 0, "Cumulative criteria", true},
    {"PairedAverages", Ideas, Graphs(Graph::Averages), 1, 3, "Priority", true},
    {"PairedScores", Ideas, Graphs(Graph::Frequencies, {}, Definitions), 6, 34, "Priority", true},
    {"PairedFeedbackGraphs", Ideas, Graphs(Graph::Feedback), 12, 36, "Priority", true},
    {"PairedSubGroups", Ideas, Graphs(Graph::SubGroupAverages), 12, 68, "Repair", true},
    {"PairedPlots", Ideas, Plots(Graph::Averages, {Items, Groups, Criteria}, 3), 2, 10, "Priority", true},
    {"PairedVotePlots", Ideas, Plots(Graph::Frequencies, {}, 3), 1, 5, "Priority", true},
    {"RunsTable", Quiz, Tables(Table::General, {Items, Groups}), 2, 0, "Northern sales Subgroup", true},
    {"RunsAverages", Quiz, Graphs(Graph::Averages, {Items, Groups}), 2, 10, "Skills: Repair", true},
    {"RunsFrequencies", Quiz, Graphs(Graph::Frequencies, {}, Definitions), 2, 12, "Germany", true},
    {"RunsSubGroups", Quiz, Graphs(Graph::SubGroupAverages), 4, 24, "Elsewhere", true},
    {"OverlapDefinitions", Who, Only(Definitions), 2, 8, "Repair", true},
    {"OverlapMembers", Who, Only(printwhat::Tables), 2, 0, "Elsewhere Subgroup", true},
    {"OverlapGraphs", Who, Only(printwhat::Graphs | Definitions), 2, 8, "Northern sales", true},
};

// A plain BMP file of one colour.
std::string PictureFile(const std::string& path, int32_t width, int32_t height, uint32_t colour)
{
    // Thirteen words of 4 bytes, 52 in all, which with the two letters "BM" make the 54 bytes at
    // which the pixels begin. The letters cannot be part of the array because they would shift
    // every word by two bytes. A picture of 120 by 60 gives a file size of 54 + 28800 = 28854. The
    // word 32 << 16 | 1 packs two short fields: one plane, 32 bits to a pixel.
    const int32_t head[] = {54 + 4 * width * height, 0, 54, 40, width, height, 32 << 16 | 1, 0, 0, 0, 0, 0, 0};
    // At 32 bits to a pixel a row always ends on a multiple of four bytes, so no padding is
    // needed. The low byte is stored first and means blue, so a colour reads as red, green, blue
    // from the left: 0xCC3300 is mostly red.
    const std::vector<uint32_t> pixels(size_t(width * height), colour);
    // Both blocks are turned into strings with an explicit length, because they contain zero bytes
    // at which a plain C string would end.
    host::ReplaceFile(path, "BM" + std::string(reinterpret_cast<const char*>(head), sizeof head) +
                                std::string(reinterpret_cast<const char*>(pixels.data()), 4 * pixels.size()));
    return path;
}

// Runs pdftotext with "-" as its output, so the text arrives through the pipe. Line ends and tabs
// become blanks, which lets a test look for words that were broken over two lines, and for a
// number with a blank behind it even when it ends its line.
std::string TextOfPdf(const std::string& path)
{
    FILE* pipe = popen(("pdftotext '" + host::NativePath(path) + "' -").c_str(), "r");
    std::string text;
    // The variable is an int so that EOF stays different from a byte of value 255.
    for (int c; (c = fgetc(pipe)) != EOF;)
        text += c == '\n' || c == '\t' ? ' ' : char(c);
    pclose(pipe);
    return text;
}

// Both tables of kinds run through this one fixture, so the test body has to look at Varied itself
// to know what it must prepare.
struct PrintedReport : ReportFixture, WithParamInterface<Kind>
{
};

} // namespace

// Prints one kind to a PDF, then checks the page count that the report gives and the text that
// pdftotext reads back from the file.
TEST_P(PrintedReport, HasItsPagesAndFigures)
{
    const Kind& kind = GetParam();
    TPrinter printer;
    printer.Device.clear();
    printer.Paper = "A4";
    // The variety has to be in the files before a ReportObject is built on them below. AddVariety
    // gets a function for opening documents because Document belongs to the fixture.
    if (kind.Varied) {
        AddVariety([this](const char* file) -> ToolSetDoc& { return Document(file); });
        Manager().Decoration() = {true, PictureFile(Folder + "LOGO.BMP", 120, 60, 0xCC3300), logoposition::UpperRight,
                                  true, PictureFile(Folder + "MARK.BMP", 300, 300, 0xDDE8F4)};
        printer.Landscape = true;
    }
    const char* pictures = getenv("ZT_PICTURES");
    // Black and white is printed on every run. Colour follows only when ZT_PICTURES names a
    // folder, and then goes through the same checks.
    for (bool colour : {false, true}) {
        if (colour && !pictures)
            break;
        // A new report for each pass, so nothing chosen for black and white is carried over into
        // colour. The settings common to all kinds come after Choose and therefore win over it.
        ReportObject report(Document(kind.File));
        kind.Choose(report.Settings);
        report.Settings.BlackWhite = !colour;
        report.Settings.FiguresPerPage = 6;
        report.Settings.NumberFigures = true;
        report.Settings.Lines = colour ? TableLines::Solid : TableLines::AlternatingGrey;
        // Comes after the last setting, since the division into pages depends on them. PageCount
        // and Print below work with this division.
        report.Paginate(printer.Sheet());
        const std::string path = (pictures ? host::FromNativePath(pictures) + '\\' : Folder) + kind.Name +
                                 (colour ? "-colour.pdf" : "-bw.pdf");
        ASSERT_TRUE(printer.Print(report, {.File = path}));

        EXPECT_EQ(report.PageCount(), kind.Pages);
        const std::string text = TextOfPdf(path);
        // The blank after the number matters: without it "Figure- 1" would also be found in
        // "Figure- 12".
        const auto figure = [](int number) { return HasSubstr("Figure- " + std::to_string(number) + ' '); };
        // The report has to name the meeting and not the file. The last condition catches surplus
        // figures: for a kind with 6 figures, "Figure- 7 " must be missing.
        EXPECT_THAT(text, AllOf(HasSubstr(kind.Words), HasSubstr("Meeting:BUDGET"), Not(HasSubstr(kind.File)),
                                Not(figure(kind.Figures + 1))));
        // A placeholder that is still in the text was not replaced by the name of a subgroup.
        EXPECT_THAT(text, Not(HasSubstr("@subgroup@")));
        if (std::string_view(kind.Name) == "Agenda") {
            EXPECT_THAT(text, Not(HasSubstr("Polling Questions")));
        }
        if (Document(kind.File).HasPollData()) {
            EXPECT_THAT(text, HasSubstr("Data set:1 "));
        }
        // For a kind without figures this would look for a figure 0, so it is left out. The check
        // for figure 1 above already covers that case.
        if (kind.Figures) {
            EXPECT_THAT(text, figure(kind.Figures));
        }
    }
}

// The generator makes names such as Each/PrintedReport.HasItsPagesAndFigures/QuestionTable. The
// prefix is not part of the PDF's name, so a Name used in both tables would make one picture
// overwrite the other.
INSTANTIATE_TEST_SUITE_P(Each, PrintedReport, ValuesIn(Kinds), [](const auto& kind) { return kind.param.Name; });
INSTANTIATE_TEST_SUITE_P(Varied, PrintedReport, ValuesIn(VariedKinds),
                         [](const auto& kind) { return kind.param.Name; });

namespace {

// For tests that set up their own report instead of taking a row from the tables.
struct Pages : ReportFixture
{
    // Paginates on every call, so a test can change the document or the settings and pass the same
    // report again. The file is named after the running test, so a second call in one test
    // replaces the first PDF; its text has been returned by then.
    std::string TextOf(ReportObject& report)
    {
        TPrinter printer;
        printer.Device.clear();
        report.Paginate(printer.Sheet());
        const char* pictures = getenv("ZT_PICTURES");
        const std::string name = UnitTest::GetInstance()->current_test_info()->name();
        const std::string path = (pictures ? host::FromNativePath(pictures) + '\\' : Folder) + name + ".pdf";
        // An EXPECT, because the ASSERT macros return without a value and cannot be used in a
        // function that returns a string.
        EXPECT_TRUE(printer.Print(report, {.File = path}));
        return TextOfPdf(path);
    }

    // "no1." up to that number.
    static void ExpectOnce(const std::string& text, int count)
    {
        // The full stop keeps "no1." from being found in "no10.". First and last place being equal
        // means that the words occur once; the comparison with npos is needed because both
        // searches give npos for words that are missing.
        for (int number = 1; number <= count; ++number) {
            const std::string words = "no" + std::to_string(number) + '.';
            EXPECT_TRUE(text.find(words) != std::string::npos && text.find(words) == text.rfind(words)) << words;
        }
    }

    // Prints by way of the menu command and its dialogs, as a user would. The answers are laid out
    // before the command runs, since it does not come back until the dialogs are done.
    std::string PrintCurrentGraph()
    {
        const char* pictures = getenv("ZT_PICTURES");
        const std::string name = UnitTest::GetInstance()->current_test_info()->name();
        const std::string path = (pictures ? host::FromNativePath(pictures) + '\\' : Folder) + name + ".pdf";
        // If printing failed, an old file under this name would be read instead and could let the
        // test pass.
        host::DeleteFile(path); // of the last run, among the pictures
        person::InNextDialog([&](TDialog& sheet) {
            constexpr uint32_t currentGraphOnly = 7878;
            person::Press(*dynamic_cast<TPropertySheet&>(sheet).CurrentPage(), currentGraphOnly);
            // Has to be in place before Ok is pressed on the sheet, because that press brings up
            // the print dialog. The file name is likewise given before that dialog's own Ok.
            person::InNextDialog([&](TDialog& print) {
                person::Choose(print, printcontrol::Printer, "PDF file");
                person::AnswerFile(path);
                person::Press(print, control::Ok);
            });
            person::Press(sheet, control::Ok);
        });
        EXPECT_TRUE(Command(cmd::Print));
        return TextOfPdf(path);
    }
};

} // namespace

TEST_F(Pages, LookTheSameInAnyOrderAndKeepPairsTogether)
{
    ReportObject report(Document(Quiz));
    report.Settings.PrintWhat = Definitions;
    report.Settings.FiguresPerPage = 3; // every second page begins with the labels of a screen
    report.Paginate(TPrinter().Sheet());
    // The questions have 12 figures, as in QuestionDefinitions above, and three on a page make
    // four pages.
    ASSERT_EQ(report.PageCount(), 4);
    // Draws one page, scaled to a small bitmap, and returns its pixels row by row. The inner block
    // ends the drawing context before the pixels are read.
    const auto picture = [&](int page) {
        TBitmap paper({200, 280});
        {
            TMemoryDC dc(paper);
            report.PrintPage(dc, {{}, paper.Size()}, page);
        }
        std::vector<uint32_t> pixels;
        // The index runs along the rows: 450 is column 50 of row 2.
        for (int i = 0; i < 200 * 280; ++i)
            pixels.push_back(paper.Pixel({i % 200, i / 200}).Value);
        return pixels;
    };
    // Page 2 is drawn before page 1 has been, then again after itself and after page 1. Anything a
    // page relied on from the page before it would show as a difference. The comparison with page
    // 1 proves that the pictures can differ at all.
    const auto second = picture(2);
    EXPECT_TRUE(picture(2) == second);
    EXPECT_FALSE(picture(1) == second);
    EXPECT_TRUE(picture(2) == second);

    // The same report is divided anew after its settings have changed. Five pairs at two to a page
    // take three pages, the last with a single pair.
    ChooseGraphs(report.Settings, Graph::Frequencies);
    report.Settings.PrintWhat |= Definitions;
    report.Paginate(TPrinter().Sheet());
    EXPECT_EQ(report.PageCount(), 3) << "five pairs, two on a page";
}

TEST_F(Pages, HoldTheGraphThatIsOnTheScreen)
{
    // The document is loaded here without a graph on the screen, so the settings must not offer a
    // current graph.
    EXPECT_FALSE(PrintSettings(Document(Ideas)).GraphViewActive);
    ToolSetDoc* quiz = Open(Folder + Quiz);
    ASSERT_TRUE(quiz && Command(cmd::ShowGraph));
    SingleBarDef shown;
    // Taken before printing, so the PDF is compared with what the screen showed.
    ASSERT_TRUE(quiz->GetCurrentGraph(shown));
    const std::string text = PrintCurrentGraph();
    // Without bars the loop below would check nothing and still pass.
    ASSERT_FALSE(shown.Bars.empty());
    for (const GraphBar& bar : shown.Bars)
        EXPECT_THAT(text, AllOf(HasSubstr(bar.Label), HasSubstr(bar.Figure)));
    EXPECT_THAT(text, Not(HasSubstr("Page:2")));
}

TEST_F(Pages, HoldThePlotThatIsOnTheScreen)
{
    auto* list = Open<ListSetDocument>(Folder + Ideas);
    ASSERT_TRUE(list && Command(cmd::ShowGraph));
    GraphEngine& graphs = ActiveView<GraphView>()->Engine();
    // A plot needs two criteria, so they are set directly on the engine of the open view. The view
    // is then reset, before the command that shows both.
    dynamic_cast<LstGraphEngine&>(graphs).SetCriteria(1, 2);
    graphs.Reset();
    ASSERT_TRUE(Command(cmd::ShowBothLists));
    person::Look(*App->MainWindow(), "plot-on-the-screen");
    EXPECT_THAT(PrintCurrentGraph(), AllOf(HasSubstr("Importance"), HasSubstr("Effort"), Not(HasSubstr("Page:2"))));
}

TEST_F(Pages, ShowEachItemOfALongListOnce)
{
    constexpr int more = 40;
    auto& list = dynamic_cast<ListSetDocument&>(Document(Ideas));
    for (int number = 1; number <= more; ++number) {
        tWSTEM0x01_tag item;
        list.LoadStemRecord(-1, item);
        // The full stop ends the number, as ExpectOnce requires.
        item.Text = "Idea no" + std::to_string(number) + '.';
        item.Order = -1;
        ASSERT_TRUE(list.SaveStemRecord(item));
    }
    ReportObject report(list);
    report.Settings.PrintWhat = Definitions;
    report.Settings.FiguresPerPage = 4;
    report.Settings.NumberFigures = true;
    // An item that is repeated at the top of the next figure fails this, and so does one that is
    // lost between two figures.
    ExpectOnce(TextOf(report), more);
}

TEST_F(Pages, GoOnWithALongNoteInTheNextFigure)
{
    auto& agenda = dynamic_cast<AgnSetDocument&>(Document("DAY.WAM"));
    constexpr int lines = 37;
    // Raw strings keep the backslashes of the RTF. The blank after \par only ends the control word
    // and does not show in the text.
    std::string note = R"({\rtf1 )";
    for (int line = 1; line <= lines; ++line)
        note += "Point no" + std::to_string(line) + R"(.\par )";
    note += '}';
    ASSERT_TRUE(agenda.StoreTopicNote(agenda.GetTopics()[0].Id, note));
    ReportObject report(agenda);
    report.Settings.PrintWhat = printwhat::Topics;
    report.Settings.FiguresPerPage = 4;
    // A topic normally takes two figures, and the long note is to need two more. With three topics
    // the last figure would be number 8 instead of 6.
    const int figures = 2 * int(agenda.GetTopics().size());
    report.Settings.NumberFigures = true;
    const std::string text = TextOf(report);
    EXPECT_THAT(text, HasSubstr("Figure- " + std::to_string(figures + 2) + ' '));
    ExpectOnce(text, lines);
}

TEST_F(Pages, KeepLargeFiguresApart)
{
    tWPARSET0x02_tag set;
    ::Participants people;
    ASSERT_EQ(loadParFile(Folder + "PEOPLE.WPM", set, people), filecode::Done);
    // Twelve participants of weight 10000 add up to 120000, and eleven voters to 110000. These are
    // the wide figures looked for below.
    for (tWPARTICIPANT0x02_tag& person : people)
        person.Weight = 10000;
    ASSERT_EQ(saveParFile(Folder + "PEOPLE.WPM", set, people), filecode::Done);
    tWPARBEHAVIORS0x02_tag behaviors;
    tWMTGLOOKFEEL0x05_tag look;
    ASSERT_EQ(loadParBehaviors(Folder + "PEOPLE.WPB", behaviors, look), filecode::Done);
    // The weights count only when this is switched on, and it is kept in a file of its own beside
    // the roster. Both files are written before the question set is opened and computed.
    behaviors.UseWeights = 1;
    ASSERT_EQ(saveParBehaviors(Folder + "PEOPLE.WPB", behaviors, look), filecode::Done);

    auto& quiz = dynamic_cast<QstSetDocument&>(Document(Quiz));
    ASSERT_TRUE(quiz.ComputeDisplayData());
    ReportObject report(quiz);
    ChooseTables(report.Settings, Table::General);
    // The blanks are the point of the test: columns that ran into each other would give
    // 120000110000.
    EXPECT_THAT(TextOf(report), HasSubstr(" 120000 110000 120000 "));
}

TEST_F(Pages, CountTheAnswersThatAreMarkedAsCorrectNow)
{
    auto& quiz = dynamic_cast<QstSetDocument&>(Document(Quiz));
    ReportObject correct(quiz);
    // The report is built once and printed twice, before and after the question is changed.
    ChooseGraphs(correct.Settings, Graph::CorrectBySubGroup);
    const std::string marked = TextOf(correct);
    EXPECT_THAT(marked, ContainsRegex("Percent Correct [^A]")) << "not only in the title";

    tWQUESTION0x01_tag question;
    ASSERT_TRUE(quiz.LoadQuestion(4, question));
    ASSERT_EQ(question.Choice.Kind, pollkind::LabelChoices);
    // A bit mask of keys, here with the single bit 1 << 1 = 2.
    question.Choice.CorrectKeys = 1 << 1;
    // The kind is held both by the question and by its choice, and the two are changed together.
    question.Kind = question.Choice.Kind = pollkind::CorrectAnswer;
    ASSERT_TRUE(quiz.SaveQuestion(question));
    EXPECT_NE(TextOf(correct), marked);
}

TEST_F(ReportFixture, BothLabelsOfAPairShowTheVariablesOfTheMeeting)
{
    _MtgVariables.Variables[0].Value = "Acme";
    tWCHOICE0x04_tag pair;
    pair.Kind = pollkind::PairedComparison;
    // The end of the variable and the start of the separator meet in "@@". Both variables must be
    // replaced while @CRVPRCMP@ stays whole, since it divides the two labels.
    pair.KeyLabels = "Good for @v1@@CRVPRCMP@Better for @v1@";
    EXPECT_EQ(ShownChoice(pair).KeyLabels.Str(), "Good for Acme@CRVPRCMP@Better for Acme");
}
