#pragma once
// A field that shows one colour. A click on it is told as notice::Clicked, a double click as notice::DoubleClicked. The
// arrow keys choose among the fields of a window, as among radio buttons.

#include "platform/window/controls/controls.h"

class ZTColorControl : public TControl
{
public:
    ZTColorControl(TWindow* parent, uint32_t id, TColor color);

    TColor GetColor() const { return Color; }
    void SetColor(TColor color);

    void Paint(TDC& dc, bool erase, const TRect& area) override;
    bool Find(TMessage& message) override;

private:
    void EvLButtonDown() { Notify(notice::Clicked); }
    void EvLButtonDblClk() { Notify(notice::DoubleClicked); }
    void EvKeyDown(TKeyEvent& event);
    ZTColorControl* Beside(int arrow) const;
    TColor Color;
};
