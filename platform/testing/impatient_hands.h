#pragma once
// Random keys, clicks, commands and answers over whatever the program shows, as fast as it takes them. They prefer what
// they have tried least. They touch no printer and nothing outside the test's drives, and they do not end the program.
//
// The test fails when a box cannot be left, when the program hangs, and when it comes to rest in a dead end.

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

class TFrameWindow;

struct ImpatientHands
{
    unsigned Seed = 1;
    int Moves = 100;
    // Some moves come before the program has done with the last one. Without it, and with nothing that goes by the
    // clock, a seed makes the same run on every machine.
    bool Hurry = false;
    std::vector<uint32_t> Favoured = {};            // commands that they choose more often
    std::vector<uint32_t> Spared = {};              // commands that they never choose
    std::function<void(bool inBox)> Meanwhile = {}; // before each move
    std::function<std::string()> DeadEnd = {};      // asked at rest, without a box: why there is no way on, or ""
    std::function<bool()> MayInsist = {};           // whether the box that they cannot leave is right to stay

    // Returns when the moves are made and every box has been left. With ZT_MOVES set, tells each move before it is
    // made, and where.
    void Use(TFrameWindow& main) const;
};
