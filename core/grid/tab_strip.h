#pragma once
// The tabs of a strip: their order, which one is selected, which is the first in sight, and where each lies. They hang
// from the top edge and narrow towards the bottom, so that neighbours share one slanted border.

#include "platform/draw/font.h"

#include <string>
#include <vector>

struct TabInfo
{
    std::string Text;
    int Left = 0, Width = 0; // of the lower edge, which holds the text
};

class TabStrip
{
public:
    static constexpr int None = -1;

    int Count() const { return int(Tabs.size()); }
    const TabInfo& operator[](int index) const { return Tabs[index]; }
    int Selected() const { return Chosen; }
    int First() const { return FirstShown; }
    int Slant() const { return Slanted; }

    void Add(int index, std::string text); // the first tab is selected; outside the tabs: appended
    bool Delete(int index);                // a neighbour is selected in its place
    void Clear();
    void SetFirst(int index);
    // Selects a tab and brings it into sight.
    void Select(int index);

    void Layout(int width, int slant, const TFont& font);
    int At(int x) const; // the tab under a point, or None

private:
    void Place();
    int End(int index) const { return Tabs[index].Left + Tabs[index].Width + Slanted; }

    std::vector<TabInfo> Tabs;
    int Chosen = None, FirstShown = None;
    int Width = 0, Slanted = 0;
    TFont Font;
};
