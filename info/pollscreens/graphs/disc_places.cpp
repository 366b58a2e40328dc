/*
 * Moves discs that would overlap to free places nearby, while those that can stay keep theirs. Two
 * grids record where no further disc may go, one spaced generously and one by the bare diameter.
 * Each placed disc enters both before the next is sought, so the order of the wanted points
 * matters.
 */
#include "info/pollscreens/graphs/disc_places.h"

#include <algorithm>
#include <optional>

namespace {

int Squared(TPoint offset)
{
    return offset.x * offset.x + offset.y * offset.y;
}

// For each point of the room, whether a disc there would touch another. Coarse: one entry for a few units.
class Occupancy
{
public:
    // With a diameter of 40 the step is 10, and a room of 400 by 300 gets 41 columns and 31 rows.
    Occupancy(const TRect& room, int diameter)
        : Room(room), Diameter(diameter), Step(std::max(1, diameter / 4)), Columns(room.Width() / Step + 1),
          Rows(room.Height() / Step + 1), Taken(size_t(Columns * Rows))
    {
    }

    void Take(TPoint middle)
    {
        // The extra step makes up for rounding the middle down to a grid point.
        const int reach = Diameter / Step + 1, column = (middle.x - Room.left) / Step,
                  row = (middle.y - Room.top) / Step;
        for (int y = std::max(0, row - reach); y <= std::min(Rows - 1, row + reach); ++y)
            for (int x = std::max(0, column - reach); x <= std::min(Columns - 1, column + reach); ++x)
                if (Squared(PointAt(x, y).Moved(-middle.x, -middle.y)) < Diameter * Diameter)
                    Taken[size_t(y * Columns + x)] = true;
    }

    // Looks in ever larger squares around it, until no nearer one can come.
    std::optional<TPoint> NearestFree(TPoint wanted) const
    {
        const int column = (wanted.x - Room.left) / Step, row = (wanted.y - Room.top) / Step;
        std::optional<TPoint> best;
        int nearest = -1;
        for (int ring = 0; ring < std::max(Columns, Rows); ++ring) {
            // The wanted point may lie almost a step off its grid point, hence the ring less one.
            // With a step of 10 and a best square of 500, ring 3 is still searched (400), ring 4
            // is not (900).
            if (nearest >= 0 && Squared({(ring - 1) * Step, 0}) > nearest)
                break;
            for (int y = std::max(0, row - ring); y <= std::min(Rows - 1, row + ring); ++y) {
                // Top and bottom rows are walked in full, the others only at both ends. Ring 0
                // takes the first case, so the stride is never 0.
                const int stride = std::abs(y - row) == ring ? 1 : 2 * ring;
                for (int x = column - ring; x <= column + ring; x += stride) {
                    if (x < 0 || x >= Columns || Taken[size_t(y * Columns + x)])
                        continue;
                    const int distance = Squared(PointAt(x, y).Moved(-wanted.x, -wanted.y));
                    if (nearest < 0 || distance < nearest) {
                        nearest = distance;
                        best = PointAt(x, y);
                    }
                }
            }
        }
        return best;
    }

private:
    TPoint PointAt(int column, int row) const { return {Room.left + column * Step, Room.top + row * Step}; }

    TRect Room;
    int Diameter, Step, Columns, Rows;
    std::vector<char> Taken;
};

} // namespace

std::vector<TPoint> PlaceDiscs(std::span<const TPoint> wanted, int diameter, const TRect& room)
{
    std::vector<TPoint> places(wanted.begin(), wanted.end());
    if (room.IsEmpty())
        return places;

    // All that can stay do, before any other looks for a place.
    Occupancy spacious(room, diameter * 3 / 2), occupancy(room, diameter);
    const auto take = [&](TPoint middle) {
        spacious.Take(middle);
        occupancy.Take(middle);
    };
    std::vector<TPoint> staying;
    std::vector<size_t> moving;
    for (size_t i = 0; i < wanted.size(); ++i) {
        auto touches = [&](TPoint other) {
            return Squared(other.Moved(-wanted[i].x, -wanted[i].y)) < diameter * diameter;
        };
        // Of two equal points the first stays and the second moves.
        if (std::ranges::any_of(staying, touches)) {
            moving.push_back(i);
        } else {
            staying.push_back(wanted[i]);
            take(wanted[i]);
        }
    }
    for (size_t i : moving) {
        std::optional<TPoint> free = spacious.NearestFree(wanted[i]);
        // With a diameter of 40 the spacious grid keeps middles 60 apart, but a place more than
        // 120 away is given up for a tighter one. If that fails too, the disc stays where it was
        // wanted, overlapping.
        if (!free || Squared(free->Moved(-wanted[i].x, -wanted[i].y)) > 9 * diameter * diameter)
            free = occupancy.NearestFree(wanted[i]);
        places[i] = free.value_or(wanted[i]);
        take(places[i]);
    }
    return places;
}
