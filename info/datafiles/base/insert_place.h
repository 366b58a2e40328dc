#pragma once

#include <cstdint>
#include <span>

enum class Side
{
    After,
    Before
};

// Numbers the records afresh and leaves one number free for a new record beside the one at `position`. Answers that
// number, or -1 when there is no such position.
template <typename Record>
int MakePlace(std::span<Record> records, int position, Side side)
{
    const int count = static_cast<int>(records.size());
    if (position < 0 || position > count)
        return -1;
    const int place = side == Side::Before ? position : position + 1;
    for (int i = 0; i < count; ++i)
        records[i].Order = static_cast<int16_t>(i < place ? i : i + 1);
    return place;
}
