#include "core/grid/tab_strip.h"

#include <algorithm>

void TabStrip::Add(int index, std::string text)
{
    if (index < 0 || index > Count())
        index = Count();
    Tabs.insert(Tabs.begin() + index, TabInfo{.Text = std::move(text)});
    if (Chosen == None)
        Chosen = FirstShown = 0;
    else if (index <= Chosen)
        Chosen++;
    Place();
}

bool TabStrip::Delete(int index)
{
    if (index < 0 || index >= Count())
        return false;
    Tabs.erase(Tabs.begin() + index);
    int last = Count() - 1; // None when the strip is empty now
    if (index <= Chosen)
        Chosen = std::min(std::max(Chosen - 1, 0), last);
    if (index <= FirstShown)
        FirstShown = std::min(std::max(FirstShown - 1, 0), last);
    Place();
    return true;
}

void TabStrip::Clear()
{
    Tabs.clear();
    Chosen = FirstShown = None;
}

void TabStrip::SetFirst(int index)
{
    FirstShown = std::clamp(index, std::min(0, Count() - 1), Count() - 1);
    Place();
}

void TabStrip::Select(int index)
{
    Chosen = index;
    if (index < FirstShown || Tabs[index].Width > Width)
        return SetFirst(index);
    if (End(index) <= Width)
        return;
    do
        SetFirst(FirstShown + 1);
    while (FirstShown < index && Tabs[index].Left >= Width);
}

void TabStrip::Layout(int width, int slant, const TFont& font)
{
    Width = width;
    Slanted = slant;
    Font = font;
    Place();
}

void TabStrip::Place()
{
    for (TabInfo& tab : Tabs)
        tab.Width = TextWidth(Font, tab.Text) + 2 * Slanted;
    int left = Slanted;
    for (int i = std::max(FirstShown, 0); i < Count(); i++) {
        Tabs[i].Left = left;
        left += Tabs[i].Width + Slanted;
    }
    left = Slanted;
    for (int i = FirstShown - 1; i >= 0; i--) {
        left -= Tabs[i].Width + Slanted;
        Tabs[i].Left = left;
    }
}

int TabStrip::At(int x) const
{
    // The middle of a slanted border parts two neighbours; of the tab before the first, a corner is seen.
    for (int i = 0; i < Count(); i++)
        if (x >= (i == 0 ? 0 : Tabs[i].Left - Slanted / 2) && x < End(i) - Slanted / 2)
            return i;
    return None;
}
