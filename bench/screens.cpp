// Vote screens and graphs at 1920 x 1080, each against one display frame.

#include "bench/best_time.h"
#include "bench/limits.h"
#include "bench/own_home.h"
#include "core/util/meeting/screen_zoom.h"
#include "tools/sample_screens.h"

namespace {

const TRect Screen(0, 0, 1920, 1080);

// The bitmap is made once, outside the timing, while each run makes its own device context. The
// figure therefore holds the cost of the context and the drawing, but not that of the picture.
template <class Draw>
void Measure(const char* what, double limit, Draw draw)
{
    TBitmap picture(Screen.Size());
    const double time = BestMilliseconds([&] {
        TMemoryDC dc(picture);
        draw(dc);
    });
    Report(what, time, limit);
}

} // namespace

int main()
{
    using namespace sample;
    const OwnHome home;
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
    Measure("a vote screen with ten choices and a watermark", FrameMs,
            [&](TDC& dc) { painter.Paint(dc, Screen, &counters); });
    // The clip is set before painting, and Paint still gets the whole screen, so the figure shows
    // what remains of a full paint when only the response area can change. The painter is the one
    // measured above, with the data it was given there.
    Measure("a new count", FrameMs / 4, [&](TDC& dc) {
        dc.ClipTo(painter.ResponseArea(Screen));
        painter.Paint(dc, Screen, &counters);
    });

    SingleBarDef bars;
    bars.SetTitle("Average Response to all Polls");
    bars.SetUpBars(Values(78), 78, displaytype::Averages, {}, 0);
    // A drawer is made anew in each run, so unlike the painter above it can keep nothing from one
    // run to the next.
    Measure("a page of 78 bars", FrameMs, [&](TDC& dc) { BarDrawer().Draw(dc, Screen, bars); });

    DualPlotDef plot = Plot(displaytype::Averages);
    plot.AssignGraphStats(Values(260), Values(260, 2));
    Measure("a plot of 260 items", FrameMs, [&](TDC& dc) { PlotDrawer().Draw(dc, Screen, plot); });

    // Replaces the plot whole before the votes are assigned, so the statistics of the 260 items
    // are not drawn with them.
    plot = Plot(displaytype::Distribution);
    plot.AssignVoteData(Votes(10000, 1), Votes(10000, 2));
    Measure("the votes of 10,000 participants on two axes", FrameMs,
            [&](TDC& dc) { PlotDrawer().Draw(dc, Screen, plot); });
}
