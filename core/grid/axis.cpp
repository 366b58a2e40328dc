#include "core/grid/axis.h"

#include <algorithm>

constexpr int GridLine = 1, FreezeLine = 3;
constexpr int Grip = 2; // pixels on both sides of a border that still take hold of it

Axis::Axis(int headerSize)
{
    Head.Size = headerSize;
    Head.Separator = FreezeLine;
    Head.LaidOut = true;
}

GridResult Axis::Insert(int index, const HeaderItem& item)
{
    if (index < 0 || index > Count())
        return GridResult::OutOfRange;
    Items.insert(Items.begin() + index, item);
    return GridResult::Done;
}

GridResult Axis::Delete(int index)
{
    if (!Has(index))
        return GridResult::OutOfRange;
    MoveFreezeLine(Header);
    Items.erase(Items.begin() + index);
    return GridResult::Done;
}

GridResult Axis::Move(int from, int to)
{
    if (!Has(from) || !Has(to))
        return GridResult::OutOfRange;
    if (from == to)
        return GridResult::SamePlace;
    int frozen = LastFrozen;
    (*this)[frozen].Separator = GridLine; // the freeze line stays where it is
    auto begin = Items.begin();
    if (from < to)
        std::rotate(begin + from, begin + from + 1, begin + to + 1);
    else
        std::rotate(begin + to, begin + from, begin + from + 1);
    (*this)[frozen].Separator = FreezeLine;
    return GridResult::Done;
}

int Axis::ContentEnd() const
{
    return Has(Last) ? (*this)[Last].Next() : Start();
}

void Axis::Layout(int client)
{
    Client = client;
    Last = Scrolled;
    int place = Start();
    bool inside = true;
    for (int i = 0; i < Count(); i++) {
        HeaderItem& item = Items[i];
        bool scrolledAway = i > LastFrozen && i < Scrolled;
        inside = inside && place < client;
        item.Position = place;
        item.LaidOut = inside && !scrolledAway;
        if (!item.LaidOut)
            continue;
        Last = i;
        place = item.Next();
    }
}

bool Axis::Freeze(int index)
{
    int fits = index;
    if (Client > 0) {
        int place = Start();
        fits = Header;
        for (int i = 0; i <= index; i++) {
            const HeaderItem& item = Items[i];
            if (place + (item.Hidden ? 0 : item.Size) >= Client - 4)
                break;
            fits = i;
            place += item.FullSize();
        }
    }
    if (fits == LastFrozen)
        return false;
    MoveFreezeLine(fits);
    return true;
}

void Axis::MoveFreezeLine(int index)
{
    (*this)[LastFrozen].Separator = GridLine;
    (*this)[index].Separator = FreezeLine;
    LastFrozen = index;
    Scrolled = index + 1;
}

GridScrollInfo Axis::ScrollInfo() const
{
    if (Items.empty())
        return {};
    int room = Client - ScrollStart();
    int fitting = 0;
    for (int i = Count() - 1; i > LastFrozen; i--) {
        room -= Items[i].FullSize();
        if (room < 0)
            break;
        fitting++;
    }
    int first = LastFrozen + 1;
    // A window that has grown keeps its position, though all would fit from an earlier one.
    int last = std::max({Count() - std::max(fitting, 1), Scrolled, first});
    return {.Min = first, .Max = last, .Position = Scrolled};
}

bool Axis::ScrollTo(int first)
{
    GridScrollInfo info = ScrollInfo();
    if (first == Scrolled || first < info.Min || first > info.Max || !Has(first) || LastFrozen >= Last)
        return false;
    Scrolled = first;
    return true;
}

int Axis::Distance(int from, int to) const
{
    int sum = 0;
    for (int i = std::min(from, to); i < std::max(from, to); i++)
        sum += Items[i].FullSize();
    return sum;
}

int Axis::FirstThatShows(int index) const
{
    if (index <= LastFrozen)
        return Scrolled;
    if (index < Scrolled)
        return index;
    int first = index;
    int room = Client - ScrollStart() - (*this)[index].Size;
    while (first > Scrolled && room >= (*this)[first - 1].FullSize())
        room -= (*this)[--first].FullSize();
    return first;
}

int Axis::PageForward(int from) const
{
    int room = Client - ScrollStart() - (*this)[from].FullSize();
    while (from + 1 < Count() && room > (*this)[from + 1].FullSize())
        room -= (*this)[++from].FullSize();
    return from;
}

int Axis::PageBack(int from) const
{
    int room = Client - ScrollStart() - (*this)[from].FullSize();
    while (from - 1 > LastFrozen && room > (*this)[from - 1].FullSize())
        room -= (*this)[--from].FullSize();
    return from;
}

int Axis::ItemAt(int place) const
{
    for (int i = 0; i <= Last && i < Count(); i++) {
        const HeaderItem& item = (*this)[i];
        if (item.LaidOut && place >= item.Position && place <= item.End())
            return i;
    }
    return Nowhere;
}

Axis::Hit Axis::HeaderAt(int place) const
{
    if (place < Start())
        return {.Index = Header, .Border = place >= Head.End() - Grip};
    for (int i = 0; i <= Last && i < Count(); i++) {
        const HeaderItem& item = (*this)[i];
        if (item.LaidOut && place < item.Next() + Grip)
            return {.Index = i, .Border = place >= item.End() - Grip};
    }
    return {};
}

int Axis::FreezeAt(int place) const
{
    for (int i = Header; i <= Last && i < Count(); i++) {
        const HeaderItem& item = (*this)[i];
        if (!item.LaidOut || place < item.Position || place > item.Next())
            continue;
        bool firstHalf = place <= item.Next() - (item.Next() - item.Position) / 2;
        return firstHalf || i == Count() - 1 ? std::max(i - 1, Header) : i;
    }
    return Nowhere;
}
