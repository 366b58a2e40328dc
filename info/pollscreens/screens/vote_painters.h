#pragma once
// The screens that people vote on, drawn into any rectangle of any context: window, sample and printed page.

#include "info/pollscreens/screen_ink.h"
#include "info/pollscreens/screen_style.h"
#include "info/pollscreens/screens/decoration.h"
#include "info/pollscreens/screens/layouts.h"
#include "records/choice.h"
#include "records/stem.h"

#include <optional>
#include <string>

struct PollCounters
{
    int Responses = 0, Expected = 0;
    int TimeLeft = 0, TimeStart = 0; // in tenths of a second; no time shows when it starts at 0
    int Remaining = -1;              // polls to go; -1: not shown

    bool operator==(const PollCounters&) const = default;
};

// How responses and time are shown.
namespace barstate {
inline constexpr int Figure = 1, Bar = 2;
}

class VotePainter
{
public:
    VotePainter(const PollScnFonts& fonts, const PollScnColors& colors, FontTable fontTable,
                const ColorTable& colorTable);
    virtual ~VotePainter() = default;

    void Paint(TDC& dc, const TRect& screen, const PollCounters* counters = nullptr) const;
    // All that changes with the responses and the polls to go; with the time.
    TRect ResponseArea(const TRect& screen) const;
    TRect TimeArea(const TRect& screen) const;

    PollScnFonts Fonts;
    PollScnColors Colors;
    ScreenTables Tables;
    ScreenDecoration Decoration;
    bool Sample = false;           // one font and size; no frame, no bars
    bool KeyNumbers = true;        // false: the choices have letters
    std::optional<int> AnswersEnd; // on the right, where something lies over the screen
    int ResponseState = barstate::Figure | barstate::Bar, TimeState = barstate::Figure | barstate::Bar;

protected:
    struct Canvas;
    virtual PollLayout Layout(const TRect& screen) const = 0;
    virtual int GroundColor() const { return Colors.Ground; }
    virtual void PaintParts(const Canvas& canvas) const = 0;

    void Keep(const tWSTEM0x01_tag* item, const tWCHOICE0x04_tag* choice, const tWPROMPT0x01_tag* prompt);

    std::optional<std::string> Item;
    std::optional<tWCHOICE0x04_tag> Choice;
    std::string Prompt;
};

// The records are copied, and come with their placeholders filled. The part of one that is missing is only ground.
class PaintQst : public VotePainter
{
public:
    using VotePainter::VotePainter;
    void SetPaintData(const tWSTEM0x01_tag* item, const tWCHOICE0x04_tag* choice, const tWPROMPT0x01_tag* prompt);

protected:
    PollLayout Layout(const TRect& screen) const override;
    void PaintParts(const Canvas& canvas) const override;
};

// The text of a scale, which tells the keys; with an item in lists only.
class PaintMaxKey : public PaintQst
{
public:
    using PaintQst::PaintQst;

protected:
    PollLayout Layout(const TRect& screen) const override;
};

class PaintComp : public VotePainter
{
public:
    using VotePainter::VotePainter;
    void SetPaintData(const tWSTEM0x01_tag* first, const tWSTEM0x01_tag* second, const tWCHOICE0x04_tag* choice,
                      const tWPROMPT0x01_tag* prompt);

protected:
    PollLayout Layout(const TRect& screen) const override;
    int GroundColor() const override { return Colors.PairGround; }
    void PaintParts(const Canvas& canvas) const override;

private:
    std::string SecondItem;
};

// One text in the middle of the screen.
class PaintEndSegment : public VotePainter
{
public:
    using VotePainter::VotePainter;
    void SetPaintData(std::string_view text) { Text = text; }

protected:
    PollLayout Layout(const TRect& screen) const override;
    void PaintParts(const Canvas& canvas) const override;

private:
    std::string Text;
};

// The frame around every screen and every view of a tool.
void DrawScreenFrame(TDC& dc, const TRect& screen, TColor color);
