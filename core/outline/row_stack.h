#pragma once
// Rows of different heights below each other, seen through a window that begins at a top row. A height is measured when
// it is first needed, so that thousands of rows cost no more than those in sight.

#include <functional>
#include <vector>

class RowStack
{
public:
    explicit RowStack(std::function<int(int row)> measure) : Measure(std::move(measure)) {}

    int Count() const { return int(Heights.size()); }
    void SetCount(int count); // new rows, seen from the same one on
    void ForgetHeights();
    int Height(int row) const;

    void SetRoom(int height); // of the window
    int Top() const { return TopRow; }
    int Y(int row) const;            // of a row in sight, from the window's upper edge
    int RowAt(int y) const;          // -1 below the last one
    int LastTop() const;             // from here on, all rows to the end fit
    int PageForward(int from) const; // the last row that fits below `from`
    int PageBack(int from) const;

    void ScrollTo(int top);
    void Show(int row); // with the least movement
    // One row further; a row that is higher than the window passes in steps.
    void ScrollDown();
    void ScrollUp();
    bool HidesEndOf(int row) const { return row == TopRow && row < Count() && Height(row) - Above > Room; }
    bool HidesStartOf(int row) const { return row == TopRow && Above > 0; }

private:
    static constexpr int Unknown = -1;

    std::function<int(int)> Measure;
    mutable std::vector<int> Heights;
    int Room = 0;
    int TopRow = 0;
    int Above = 0; // of the top row, when it is higher than the window: the part that is scrolled away
};
