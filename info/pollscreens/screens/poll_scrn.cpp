/*
 * A window that shows a poll through the VotePainter it owns. Most setters store their value in
 * the painter and invalidate the whole screen, while the counters stay in the window and are
 * handed over at each paint. SetCounters invalidates by halves, so a running clock does not redraw
 * the question.
 */
#include "info/pollscreens/screens/poll_scrn.h"

#include "core/util/meeting/screen_zoom.h"
#include "records/look_feel.h"

#include <utility>

PollScrn::PollScrn(TWindow* parent, uint32_t id, std::string_view text, std::unique_ptr<VotePainter> painter)
    : TWindow(parent, text), Painter(std::move(painter))
{
    SetId(id);
    SetStyle(WindowStyle::Visible);
}

bool PollScrn::Find(TMessage& message)
{
    static constexpr TResponse<PollScrn> table[] = {
        OnMessage<PollScrn, &PollScrn::InvalidateScreen>(msg::Size),
    };
    // The painter covers all of it.
    return message.Id == msg::EraseBackground || Answer(table, *this, message) || TWindow::Find(message);
}

void PollScrn::Paint(TDC& dc, bool, const TRect&)
{
    // The view around a sample may be much smaller than the screen.
    const double most = Painter->Sample && Parent() ? ZoomForScreen(Parent()->ClientRect().Size()) : ScreenZoom();
    // The smaller of the window's own zoom and the limit above holds while the painter works.
    const FixedScreenZoom zoom(std::min(ScreenZoom(*this), most));
    Painter->Paint(dc, ClientRect(), Counters ? &*Counters : nullptr);
}

void PollScrn::SetLook(const tWMTGLOOKFEEL0x05_tag& look, bool uniform)
{
    // The colour table is the shared one for screens; the look supplies the fonts and the numbers
    // that point into that table.
    SetColorTable(_ScreenColors);
    SetFontTable(look.Fonts);
    setupPollingColors(Painter->Colors, look.Colours, uniform);
    defaultPollingFonts(Painter->Fonts, uniform);
}

void PollScrn::SetColorTable(const ColorTable& colors)
{
    Painter->Tables.Colors = colors;
    InvalidateScreen();
}

void PollScrn::SetFontTable(FontTable fonts)
{
    Painter->Tables.Fonts.assign(fonts.begin(), fonts.end());
    InvalidateScreen();
}

void PollScrn::SetDefaultColor(const PollScnColors& colors)
{
    Painter->Colors = colors;
    InvalidateScreen();
}

void PollScrn::SetDefaultFonts(const PollScnFonts& fonts)
{
    Painter->Fonts = fonts;
    InvalidateScreen();
}

void PollScrn::SetDecoration(const ScreenDecoration& decoration)
{
    Painter->Decoration = decoration;
    InvalidateScreen();
}

void PollScrn::SetSample(bool sample)
{
    Painter->Sample = sample;
    InvalidateScreen();
}

void PollScrn::SetKeyNumbers(bool numbers)
{
    Painter->KeyNumbers = numbers;
    InvalidateScreen();
}

void PollScrn::SetAnswersEnd(std::optional<int> end)
{
    // The exchange stores the new end and hands back the old one, so an unchanged value causes no
    // repaint.
    if (std::exchange(Painter->AnswersEnd, end) != end)
        InvalidateScreen();
}

void PollScrn::SetBarState(int responses, int time)
{
    Painter->ResponseState = responses;
    Painter->TimeState = time;
    InvalidateScreen();
}

void PollScrn::SetCounters(const PollCounters& now)
{
    // Before the first call there is nothing to compare with, so both areas are invalidated.
    // Later, when just the time left goes from 30 to 29, only the time's area is. The new values
    // must be stored after both comparisons.
    if (!Counters || now.Responses != Counters->Responses || now.Expected != Counters->Expected ||
        now.Remaining != Counters->Remaining)
        Invalidate(Painter->ResponseArea(ClientRect()), false);
    if (!Counters || now.TimeLeft != Counters->TimeLeft || now.TimeStart != Counters->TimeStart)
        Invalidate(Painter->TimeArea(ClientRect()), false);
    Counters = now;
}
