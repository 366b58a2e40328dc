// Handouts for a large audience: a page of tables, or of graphs, for each participant.

#include "bench/best_time.h"
#include "bench/limits.h"
#include "platform/draw/dc.h"
#include "tests/app/reports/report_fixture.h"

namespace {

// Times the preview, the printing and the CSV export of reports. InMeetingOf builds a meeting of
// the wanted size, hands its list to the test's work and stops the program again, so one test can
// go through several sizes. The preview is held to fixed times, the growth from 50 to 500
// participants to a ratio.
constexpr int ListItems = 20;

class Reports : public ReportFixture
{
protected:
    // Empty, so that GoogleTest does not start a meeting before its size is known. InMeetingOf
    // calls the fixture's own setup and ends with Stop.
    void SetUp() override {}
    void TearDown() override {}

    template <class Work>
    void InMeetingOf(int participants, Work work)
    {
        // Folder and size must be set before the setup that builds the meeting. Each size has a
        // folder of its own.
        Folder = "C:\\ZT5XDATA\\ANNA\\OF" + std::to_string(participants) + '\\';
        Meeting = {participants, ListItems};
        ReportFixture::SetUp();
        work(Document("IDEAS.WLM"));
        Stop();
    }
};

// As the preview does on a large screen.
void Show(ReportObject& report, int page)
{
    TBitmap window({700, 990});
    TMemoryDC dc(window);
    report.PrintPage(dc, {{}, window.Size()}, page);
}

} // namespace

TEST_F(Reports, ArePreviewed)
{
    InMeetingOf(500, [](ToolSetDoc& list) {
        for (bool graphs : {false, true}) {
            std::optional<ReportObject> report;
            const double first = BestMilliseconds(
                [&] {
                    // Builds a new report in each round, so the first page bears the cost of
                    // paginating. The last one stays in the optional for the turns below.
                    PrintSettings& settings = report.emplace(list).Settings;
                    graphs ? ChooseGraphs(settings, RptGraphTable::Feedback)
                           : ChooseTables(settings, RptReportTable::Feedback);
                    settings.FiguresPerPage = 4;
                    report->Paginate(TPrinter().Sheet());
                    Show(*report, 1);
                },
                3);
            // A failure leaves only the lambda, so InMeetingOf still comes to its Stop.
            ASSERT_GE(report->PageCount(), 500);
            int page = 1;
            // Goes to pages 31, 61 and so on, so no turn repeats a page. With the 500 pages
            // asserted above, 16 turns end at page 481.
            const double turn = BestMilliseconds([&] { Show(*report, page += 30); });
            const std::string what =
                std::to_string(report->PageCount()) + (graphs ? " pages of graphs" : " pages of tables");
            Report(what + ": the first one", first, 1000);
            Report(what + ": a turn", turn, 2 * FrameMs);
        }
    });
}

TEST_F(Reports, GrowWithTheirRows)
{
    std::vector<double> paper, csv;
    for (int participants : {50, 500}) {
        InMeetingOf(participants, [&](ToolSetDoc& list) {
            ReportObject report(list);
            ChooseTables(report.Settings, RptReportTable::Feedback);
            TPrinter printer;
            printer.Device.clear();
            const auto print = [&] {
                report.Paginate(printer.Sheet());
                EXPECT_TRUE(printer.Print(report, {.File = Folder + "OUT.PDF"}));
            };
            paper.push_back(BestMilliseconds(print, 3));
            // The same report goes on to CSV once the printing has been timed.
            report.Settings.OutputKind = PrintSettings::Output::Csv;
            report.Settings.ExportFile = Folder + "OUT.CSV";
            csv.push_back(BestMilliseconds([&] { EXPECT_TRUE(report.ExportCsv()); }, 5));
        });
    }
    // Index 0 is for 50 participants and 1 for 500. Ten times the rows may take 12 times as long:
    // 20 ms and 230 ms give 11.5, which passes.
    ReportRatio("Ten times the rows on paper", paper[1], paper[0], 12);
    ReportRatio("Ten times the rows as CSV", csv[1], csv[0], 12);
}
