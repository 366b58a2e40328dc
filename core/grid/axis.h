#pragma once
// The columns of a grid, or its rows: how large they are, which are frozen, scrolled away or in sight, and where. Both
// directions are alike, so a place is one number here: x for columns, y for rows.

#include "core/grid/result.h"

#include <limits>
#include <vector>

inline constexpr int NoGridId = std::numeric_limits<int>::min();

// Names a cell control. Tools number their own from 120 on.
enum class CellType : int
{
    None = 0,
    Header = 101,
    Text = 102,
    Vote = 103,
    AskedVote = 104, // a view says which votes each cell may hold
};

// One column or row.
struct HeaderItem
{
    int Size = 0;
    int Id = NoGridId;
    CellType Cells = CellType::None; // of a column: what its cells are
    int Position = 0;                // set by the layout
    int Separator = 1;               // the line behind it; 3 for the freeze line
    bool Hidden = false;
    bool LaidOut = false; // in sight; without: scrolled away or beyond the window
    bool Dirty = false;   // a cell was changed by editing

    int FullSize() const { return Hidden ? 0 : Size + Separator; }
    int End() const { return Position + (LaidOut && !Hidden ? Size : 0); }
    int Next() const { return Position + (LaidOut ? FullSize() : 0); }
};

// What the scroll bar of an axis shows.
struct GridScrollInfo
{
    int Min = 0, Max = 0, Position = 0;
    int Range() const { return Max - Min; } // 0: nothing to scroll
    bool operator==(const GridScrollInfo&) const = default;
};

class Axis
{
public:
    // Index of the header that stands before the first item and never scrolls.
    static constexpr int Header = -1;
    static constexpr int Nowhere = -2;

    explicit Axis(int headerSize);

    int Count() const { return int(Items.size()); }
    bool Has(int index) const { return index >= 0 && index < Count(); }
    HeaderItem& operator[](int index) { return index == Header ? Head : Items[index]; }
    const HeaderItem& operator[](int index) const { return index == Header ? Head : Items[index]; }

    GridResult Insert(int index, const HeaderItem& item);
    GridResult Delete(int index); // nothing is frozen or scrolled afterwards
    GridResult Move(int from, int to);

    int Frozen() const { return LastFrozen; } // the last frozen item, or Header
    int First() const { return Scrolled; }    // the first one shown behind the frozen ones
    int LastVisible() const { return Last; }
    int Start() const { return Head.Next(); }                      // where the first item begins
    int ScrollStart() const { return (*this)[LastFrozen].Next(); } // where begins what scrolls
    int ContentEnd() const;                                        // behind the last item in sight

    void Layout(int client);

    // Freezes all up to `index`, or as many of them as fit. False when that changes nothing.
    bool Freeze(int index);

    GridScrollInfo ScrollInfo() const;
    bool ScrollTo(int first);
    int Distance(int from, int to) const; // pixels between the beginnings of two items
    // The scroll position that brings an item wholly into sight and moves least.
    int FirstThatShows(int index) const;
    int PageForward(int from) const;
    int PageBack(int from) const;

    int ItemAt(int place) const; // the item whose cells lie there, or Nowhere
    struct Hit
    {
        int Index = Nowhere; // whose header lies there
        bool Border = false; // near enough to its end to drag it
    };
    Hit HeaderAt(int place) const;
    int FreezeAt(int place) const; // what is frozen when the freeze line is dropped there, or Nowhere

private:
    void MoveFreezeLine(int index);

    HeaderItem Head;
    std::vector<HeaderItem> Items;
    int LastFrozen = Header, Scrolled = 0, Last = 0;
    int Client = 0;
};
