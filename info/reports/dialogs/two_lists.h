#pragma once
// What is available on one side, what is selected on the other. Each entry holds the place of its element among all.

#include "core/dialogs/controls/data_lists.h"

#include <functional>
#include <optional>

enum class Towards
{
    Selected,
    Available
};

class TwoLists
{
public:
    struct Ids
    {
        uint32_t Available, Selected, Add, Remove;
    };
    TwoLists(TWindow* page, const Ids& ids)
        : Controls(ids), Available(page, ids.Available), Selected(page, ids.Selected)
    {
    }

    void Clear();
    void Add(std::string_view name, size_t place, bool selected);
    std::vector<size_t> SelectedPlaces() const;            // from top to bottom
    std::vector<size_t> MarkedPlaces(Towards where) const; // of those that a move would take there

    // Where a click on a button, or a double click into a list, moves the marked entries.
    std::optional<Towards> MoveAskedBy(uint32_t id, int code) const;
    void Move(Towards where, const std::function<bool(size_t place)>& which); // to the end of the other list

    const Ids Controls;

private:
    ZTDataList Available, Selected;
};
