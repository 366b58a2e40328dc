#pragma once
// The windows that people vote on. Each shows its painter, and is placed by its parent; keys and the focus stay there.

#include "info/pollscreens/screens/vote_painters.h"
#include "platform/window/window.h"

struct tWMTGLOOKFEEL0x05_tag;

class PollScrn : public TWindow
{
public:
    void SetLook(const tWMTGLOOKFEEL0x05_tag& look, bool uniform = false); // the next four, as a poll has them
    void SetColorTable(const ColorTable& colors);
    void SetFontTable(FontTable fonts);
    void SetDefaultColor(const PollScnColors& colors);
    void SetDefaultFonts(const PollScnFonts& fonts);
    void SetDecoration(const ScreenDecoration& decoration);
    void SetSample(bool sample);
    void SetKeyNumbers(bool numbers);           // false: the choices have letters
    void SetAnswersEnd(std::optional<int> end); // see `VotePainter`
    // `BarState` and `CountDown` of the look and feel; see barstate.
    void SetBarState(int responses, int time);
    // Repaints only what changed. A screen that never got any shows none.
    void SetCounters(const PollCounters& counters);

    void DoLayout() { InvalidateScreen(); }
    void InvalidateScreen() { Invalidate(false); }

    bool Find(TMessage& message) override;
    void Paint(TDC& dc, bool erase, const TRect& area) override;

protected:
    PollScrn(TWindow* parent, uint32_t id, std::string_view text, std::unique_ptr<VotePainter> painter);

    std::unique_ptr<VotePainter> Painter;

private:
    std::optional<PollCounters> Counters;
};

template <class ThePainter>
class PollScrnOf : public PollScrn
{
public:
    // With the tables of the open meeting; the colours are still to be set.
    PollScrnOf(TWindow* parent, uint32_t id, std::string_view text = {})
        : PollScrn(parent, id, text,
                   std::make_unique<ThePainter>(PollScnFonts(), PollScnColors(), ScreenTables().Fonts, _ScreenColors))
    {
    }
    PollScrnOf(TWindow* parent, uint32_t id, const PollScnFonts& fonts, const PollScnColors& colors,
               FontTable fontTable, const ColorTable& colorTable)
        : PollScrn(parent, id, {}, std::make_unique<ThePainter>(fonts, colors, fontTable, colorTable))
    {
    }

    // Takes what the painter's `SetPaintData` takes.
    template <class... Records>
    void SetViewData(const Records&... records)
    {
        static_cast<ThePainter&>(*Painter).SetPaintData(records...);
        InvalidateScreen();
    }
};

class PollScrnQst : public PollScrnOf<PaintQst>
{
public:
    using PollScrnOf::PollScrnOf;
};

class PollScrnMaxKey : public PollScrnOf<PaintMaxKey>
{
public:
    using PollScrnOf::PollScrnOf;
};

class PollScrnComp : public PollScrnOf<PaintComp>
{
public:
    using PollScrnOf::PollScrnOf;
};

class EndSegmentScrn : public PollScrnOf<PaintEndSegment>
{
public:
    using PollScrnOf::PollScrnOf;
};
