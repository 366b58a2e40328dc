/*
 * Moves entries between a list of available and a list of selected elements. An entry's item data
 * is the place that the page gave it, so moves and queries never depend on its name. A page lets
 * MoveAskedBy interpret a notification, reads the marked places and then calls Move with a test
 * for them.
 */
#include "info/reports/dialogs/two_lists.h"

void TwoLists::Clear()
{
    Available.ClearList();
    Selected.ClearList();
}

void TwoLists::Add(std::string_view name, size_t place, bool selected)
{
    (selected ? Selected : Available).SetItemTextData(-1, name, intptr_t(place));
}

std::vector<size_t> TwoLists::SelectedPlaces() const
{
    std::vector<size_t> places;
    for (int entry = 0; entry < Selected.GetCount(); ++entry)
        places.push_back(size_t(Selected.GetItemData(entry)));
    return places;
}

std::vector<size_t> TwoLists::MarkedPlaces(Towards where) const
{
    // The direction names the goal, so the marks are read from the opposite list.
    const ZTDataList& from = where == Towards::Selected ? Available : Selected;
    std::vector<size_t> places;
    for (int entry : from.GetSelIndexes())
        places.push_back(size_t(from.GetItemData(entry)));
    return places;
}

std::optional<Towards> TwoLists::MoveAskedBy(uint32_t id, int code) const
{
    if (code != notice::Clicked && code != notice::DoubleClicked)
        return {};
    const bool click = code == notice::Clicked;
    if (id == (click ? Controls.Add : Controls.Available))
        return Towards::Selected;
    if (id == (click ? Controls.Remove : Controls.Selected))
        return Towards::Available;
    return {};
}

void TwoLists::Move(Towards where, const std::function<bool(size_t place)>& which)
{
    ZTDataList& from = where == Towards::Selected ? Available : Selected;
    std::vector<int> moved;
    for (int entry = 0; entry < from.GetCount(); ++entry) {
        if (const auto place = size_t(from.GetItemData(entry)); which(place)) {
            Add(from.GetString(entry), place, where == Towards::Selected);
            moved.push_back(entry);
        }
    }
    // Deleted only after the walk, and from the bottom up, so that the noted indexes stay right:
    // with 1 and 3 noted, deleting 1 first would turn 3 into 2.
    for (auto entry = moved.rbegin(); entry != moved.rend(); ++entry)
        from.DeleteString(*entry);
}
