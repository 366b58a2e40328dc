#pragma once
// A framed box of lines that lies over a view's picture, in its upper right corner. It never takes the focus.

#include "platform/window/window.h"
#include "records/look_feel.h"

#include <optional>

struct BoxLook
{
    BoxLook() = default;
    // By their numbers in a look and feel.
    BoxLook(const tWMTGLOOKFEEL0x05_tag& look, int text, int ground, int frame, int font);

    TColor Text = TColor::Black, Ground = TColor::White, Frame = TColor::Black;
    tWFONTDESC_tag Font;
};

class TextPanel : public TWindow
{
public:
    struct Line
    {
        std::string Left, Right;
        bool operator==(const Line&) const = default;
    };

    void SetColorsAndFont(const BoxLook& look);
    void PositionWindow();    // until somebody has dragged it elsewhere
    TRect RoomBeside() const; // of the view; all of it while the box is hidden, or was dragged
    const std::vector<Line>& Lines() const { return Shown; }

    void SetupWindow() override;
    bool Find(TMessage& message) override;
    void Paint(TDC& dc, bool erase, const TRect& area) override;

protected:
    TextPanel(TWindow* parent, const BoxLook& look);
    void SetLines(std::vector<Line> lines);
    virtual TRect Room() const { return Parent()->ClientRect(); } // in whose corner it lies
    TextAlign RightAlign = TextAlign::Right;
    std::string Heading; // over all columns

private:
    TSize Arrange(); // finds the font and the columns in which all lines fit
    void EvButtonDown(TMouseEvent& event);
    void EvMouseMove(TMouseEvent& event);
    void EvButtonUp();

    BoxLook Look;
    std::vector<Line> Shown;
    TFont Face;
    int Rows = 1, Gap = 0, LeftWidth = 0, RightWidth = 0;
    std::optional<TPoint> Grip, Place;
};
