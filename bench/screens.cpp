// Vote screens and graphs at 1920 x 1080, each against one display frame.

#include "bench/best_time.h"
#include "core/util/screen_zoom.h"
#include "tools/sample_screens.h"

#include <cstdio>
#include <filesystem>

namespace {

constexpr double Frame = 16;
const TRect Screen(0, 0, 1920, 1080);

template <class Draw>
void Measure(const char* what, double limit, Draw draw)
{
    TBitmap picture(Screen.Size());
    const double time = BestMilliseconds([&] {
        TMemoryDC dc(picture);
        draw(dc);
    });
    std::printf("%-48s %6.2f ms (limit %.0f ms)%s\n", what, time, limit, time > limit ? " MISSED" : "");
}

} // namespace

int main()
{
    using namespace sample;
    std::string home = std::filesystem::temp_directory_path() / "zentara-bench-XXXXXX";
    if (!mkdtemp(home.data()))
        return 1;
    setenv("ZENTARA_HOME", home.c_str(), 1);
    OpenMeeting();
    const FixedScreenZoom zoom(ZoomForScreen(Screen.Size()));

    const auto item = Item("What shall we do with the surplus?");
    const auto choice = TenLongChoices();
    const auto prompt = Prompt("Press the number of your answer");
    const PollCounters counters{12, 20, 650, 900, 7};
    auto painter = VotePainterOf<PaintQst>();
    painter.SetPaintData(&item, &choice, &prompt);
    painter.Decoration = Decoration();
    painter.Decoration.WatermarkDisplay = watermarkdisplay::Stretched;
    Measure("a vote screen with ten choices and a watermark", Frame,
            [&](TDC& dc) { painter.Paint(dc, Screen, &counters); });
    Measure("a new count", Frame / 4, [&](TDC& dc) {
        dc.ClipTo(painter.ResponseArea(Screen));
        painter.Paint(dc, Screen, &counters);
    });

    SingleBarDef bars;
    bars.SetTitle("Average Response to all Polls");
    bars.SetUpBars(Values(78), 78, displaytype::Averages, {}, 0);
    Measure("a page of 78 bars", Frame, [&](TDC& dc) { BarDrawer().Draw(dc, Screen, bars); });

    DualPlotDef plot = Plot(displaytype::Averages);
    plot.AssignGraphStats(Values(260), Values(260, 2));
    Measure("a plot of 260 items", Frame, [&](TDC& dc) { PlotDrawer().Draw(dc, Screen, plot); });

    plot = Plot(displaytype::Distribution);
    plot.AssignVoteData(Votes(10000, 1), Votes(10000, 2));
    Measure("the votes of 10,000 participants on two axes", Frame,
            [&](TDC& dc) { PlotDrawer().Draw(dc, Screen, plot); });
    std::filesystem::remove_all(home);
}
