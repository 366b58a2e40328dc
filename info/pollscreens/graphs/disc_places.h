#pragma once
// Keeps the discs of a plot from hiding each other.

#include "platform/draw/geometry.h"

#include <span>
#include <vector>

// A middle for each disc: its own where that is free, else the nearest free one within `room`. Earlier discs go first.
// While there is room nearby, one that has moved stands half a disc clear of the others, so that a line to its own
// place shows. Only when the room is full does one stay where it is.
std::vector<TPoint> PlaceDiscs(std::span<const TPoint> wanted, int diameter, const TRect& room);
