// Handouts for a large audience: a page of tables, or of graphs, for each participant.

#include "bench/best_time.h"
#include "platform/draw/dc.h"
#include "tests/app/reports/report_fixture.h"

#include <cstdio>

namespace {

constexpr int Frame = 16, ListItems = 20;

class Reports : public ReportFixture
{
protected:
    void SetUp() override {}
    void TearDown() override {}

    template <class Work>
    void InMeetingOf(int participants, Work work)
    {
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
                    PrintSettings& settings = report.emplace(list).Settings;
                    graphs ? ChooseGraphs(settings, RptGraphTable::Feedback)
                           : ChooseTables(settings, RptReportTable::Feedback);
                    settings.FiguresPerPage = 4;
                    report->Paginate(TPrinter().Sheet());
                    Show(*report, 1);
                },
                3);
            int page = 1;
            const double turn = BestMilliseconds([&] { Show(*report, page += 30); });
            std::printf("%d pages of %s: the first in %.0f ms (at most 1000), a turn in %.1f ms (at most %d)\n",
                        report->PageCount(), graphs ? "graphs" : "tables", first, turn, 2 * Frame);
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
            report.Settings.OutputKind = PrintSettings::Output::Csv;
            report.Settings.ExportFile = Folder + "OUT.CSV";
            csv.push_back(BestMilliseconds([&] { EXPECT_TRUE(report.ExportCsv()); }, 5));
        });
    }
    for (auto [name, times] : {std::pair("on paper", paper), std::pair("as CSV", csv)})
        std::printf("Ten times the rows %s: %.0f ms after %.0f ms, %.1f times (at most 12)\n", name, times[1], times[0],
                    times[1] / times[0]);
}
