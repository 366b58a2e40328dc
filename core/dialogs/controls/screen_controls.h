#pragma once
// Text and lines on the views of the tools, in the colours of the meeting's palette.

#include "platform/draw/colors.h"
#include "platform/window/controls/controls.h"
#include "records/font.h"

#include <span>

// One line of text, wherever it shall stand in its place.
class ZTStatic : public TControl
{
public:
    using TControl::TControl;

    void SetText(std::string_view text);
    void SetDefaultColor(int text, int background); // numbers of the palette
    void SetFontTable(std::span<const tWFONTDESC_tag> fonts, int number);
    void SetJustification(VertAlign vertical, TextAlign horizontal);

    void Paint(TDC& dc, bool erase, const TRect& area) override;

private:
    TColor TextColor = ColorOf(SystemColor::WindowText);
    VertAlign Vertical = VertAlign::Top;
    TextAlign Horizontal = TextAlign::Left;
};

// A thin control that is all line, or a frame around a part of a view.
class DividerLine : public TControl
{
public:
    using TControl::TControl;

    // Numbers of the palette. The line has the first; the second is kept for the view.
    uint8_t ColorIndex = 0, SecondColorIndex = 0;

    void SetBorder(bool on); // a frame from now on: that of a field, or a line in the control's colour

    void Paint(TDC& dc, bool erase, const TRect& area) override;

private:
    enum class Look
    {
        Line,
        Frame,
        Border
    };
    Look Shape = Look::Line;
};
