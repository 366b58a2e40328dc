/*
 * Scrolls a stack of rows by two values: the row on top and how much of it has already passed the
 * upper edge. Heights come from a cache filled on demand, so a walk over rows measures just those
 * it passes. New counts, heights or room end in `ScrollTo`, which limits the top row and drops the
 * partial offset.
 */
#include "core/outline/row_stack.h"

#include <algorithm>

constexpr int Steps = 4; // in which a row as high as the window passes

void RowStack::SetCount(int count)
{
    Heights.assign(size_t(count), Unknown);
    ScrollTo(TopRow);
}

void RowStack::ForgetHeights()
{
    std::ranges::fill(Heights, Unknown);
    ScrollTo(TopRow);
}

int RowStack::Height(int row) const
{
    // A const method can fill the cache because it is mutable. The minimum of 1 keeps a measured
    // row distinct from `Unknown`.
    int& height = Heights[row];
    if (height == Unknown)
        height = std::max(1, Measure(row));
    return height;
}

void RowStack::SetRoom(int height)
{
    Room = height;
    ScrollTo(TopRow);
}

int RowStack::Y(int row) const
{
    int y = -Above;
    for (int i = TopRow; i < row; i++)
        y += Height(i);
    return y;
}

int RowStack::RowAt(int y) const
{
    int bottom = -Above;
    for (int i = TopRow; i < Count(); i++)
        if ((bottom += Height(i)) > y)
            return i;
    return -1;
}

int RowStack::LastTop() const
{
    // 0 without rows or room keeps the bounds of the clamp in `ScrollTo` valid.
    return Count() && Room > 0 ? PageBack(Count() - 1) : 0;
}

int RowStack::PageForward(int from) const
{
    // With room 100 and heights 40, 30, 30, 20 from row 0, 60, 30 and 0 are left, so the answer is
    // row 2.
    int room = Room - Height(from);
    while (from + 1 < Count() && room >= Height(from + 1))
        room -= Height(++from);
    return from;
}

int RowStack::PageBack(int from) const
{
    int room = Room - Height(from);
    while (from > 0 && room >= Height(from - 1))
        room -= Height(--from);
    return from;
}

void RowStack::ScrollTo(int top)
{
    TopRow = std::clamp(top, 0, LastTop());
    Above = 0;
}

void RowStack::Show(int row)
{
    if (row < TopRow)
        ScrollTo(row);
    else if (row > PageForward(TopRow))
        ScrollTo(PageBack(row));
}

void RowStack::ScrollDown()
{
    // Room 100 and height 250 give offsets 25, 50 and so on up to 150, where the row's end is in
    // sight.
    if (HidesEndOf(TopRow))
        Above = std::min(Above + Room / Steps, Height(TopRow) - Room);
    else if (TopRow < LastTop())
        ScrollTo(TopRow + 1);
}

void RowStack::ScrollUp()
{
    if (Above > 0)
        Above = std::max(0, Above - Room / Steps);
    else if (TopRow > 0) {
        // Enters a high row at its end: height 250 in room 100 starts at offset 150.
        TopRow--;
        Above = std::max(0, Height(TopRow) - Room);
    }
}
