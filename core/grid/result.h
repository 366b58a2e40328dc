#pragma once

// What an operation on a grid answers.
enum class GridResult
{
    Done = 1,
    OutOfRange = -1,
    SamePlace = -4, // moved to where it is
    NoColumnToSize = -9,
    NoRowToSize = -10,
    NoColumnToFreeze = -11,
    NoRowToFreeze = -12,
};
