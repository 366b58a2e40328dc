/*
 * Finds the next child window that Tab can reach, in either direction, and moves the focus to it.
 * All public functions come down to FindTabStop, which searches the children in their order;
 * Beside adds the way round from one end to the other. The functions that set the focus use the
 * same search and answer whether there was another window to go to.
 */
#include "core/dialogs/controls/tab_stops.h"

#include <algorithm>

namespace {

enum class Way
{
    Forward,
    Back
};

// Disabled and hidden windows are passed over even when they have the style.
bool IsTabStop(const TWindow* window)
{
    return window->IsEnabled() && window->IsShown() && Has(window->Style(), WindowStyle::TabStop);
}

// The first behind `from`, or of all when that is null.
TWindow* FindTabStop(const TWindow& parent, const TWindow* from, Way way)
{
    std::vector<TWindow*> order = parent.Children();
    // Children returns the order to a list of our own, so turning it round serves the way back
    // with the same forward search.
    if (way == Way::Back)
        std::reverse(order.begin(), order.end());
    // `from` must be one of the children of `parent`; the search begins right behind it and does
    // not go round.
    auto start = from ? std::find(order.begin(), order.end(), from) + 1 : order.begin();
    auto found = std::find_if(start, order.end(), IsTabStop);
    return found == order.end() ? nullptr : *found;
}

TWindow* Beside(const TWindow& child, Way way)
{
    const TWindow* parent = child.Parent();
    if (!parent)
        return nullptr;
    TWindow* next = FindTabStop(*parent, &child, way);
    // Going round is only for a child that is a tab stop itself. With A, B and C as stops, C
    // forward finds nothing behind it and starts again at A. If C is the only stop, the second
    // search ends at C itself. From a child that is no stop the answer is null when none lies
    // behind it.
    return next || !IsTabStop(&child) ? next : FindTabStop(*parent, nullptr, way);
}

bool Focus(TWindow* window, const TWindow& from)
{
    // The search may come back to where it began; that counts as no move. For the first and last
    // stop `from` is the parent, which is not among its own children.
    if (!window || window == &from)
        return false;
    window->SetFocus();
    return true;
}

} // namespace

TWindow* GetFirstTabStop(const TWindow& parent)
{
    return FindTabStop(parent, nullptr, Way::Forward);
}
TWindow* GetLastTabStop(const TWindow& parent)
{
    return FindTabStop(parent, nullptr, Way::Back);
}
TWindow* GetNextTabStop(const TWindow& child)
{
    return Beside(child, Way::Forward);
}
TWindow* GetPreviousTabStop(const TWindow& child)
{
    return Beside(child, Way::Back);
}

bool SetFocusToFirstTabStop(const TWindow& parent)
{
    return Focus(GetFirstTabStop(parent), parent);
}
bool SetFocusToLastTabStop(const TWindow& parent)
{
    return Focus(GetLastTabStop(parent), parent);
}
bool SetFocusToNextTabStop(const TWindow& child)
{
    return Focus(GetNextTabStop(child), child);
}
bool SetFocusToPreviousTabStop(const TWindow& child)
{
    return Focus(GetPreviousTabStop(child), child);
}
