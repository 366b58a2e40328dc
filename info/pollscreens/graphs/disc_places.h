#pragma once
// Keeps the discs of a plot from hiding each other.

#include "platform/draw/geometry.h"

#include <span>
#include <vector>

// A middle for each disc: its own where that is free, else the nearest free one within `room`. Earlier discs go first.
// Only when the room is full does one stay where it is.
std::vector<TPoint> PlaceDiscs(std::span<const TPoint> wanted, int diameter, const TRect& room);
