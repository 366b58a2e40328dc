#pragma once
// The sheet tabs of a grid window, behind two arrows that scroll them.

#include "core/grid/tab_strip.h"
#include "platform/window/window.h"

class WorkBookTab : public TWindow
{
public:
    WorkBookTab(TWindow* parent, uint32_t id);

    int Count() const { return Tabs.Count(); }
    void AddTab(int index, std::string text);
    bool DeleteTab(int index);
    void DeleteAll();
    bool SelectTab(int index); // false when there is no such tab, or the parent does not let the shown one go
    int GetSelectedTab() const { return Tabs.Selected(); }
    bool SelectNextTab() { return SelectTab(Tabs.Selected() + 1); }
    bool SelectPrevTab() { return SelectTab(Tabs.Selected() - 1); }

    bool Find(TMessage& message) override;
    void Paint(TDC& dc, bool erase, const TRect& area) override;
    std::string GetClassName() override { return "WorkBookTab"; }

private:
    void EvSize();
    void EvSetFocus();
    void EvLButtonDown(TMouseEvent& event);
    void PaintArrow(TDC& dc, bool forward) const;
    void PaintTab(TDC& dc, int index) const;

    TabStrip Tabs;
    int Height = 1;
};
