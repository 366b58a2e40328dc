#pragma once
// Random keys, clicks, commands and answers over whatever the program shows, as fast as it takes them. They touch no
// printer and nothing outside the test's drives, and they do not end the program.

#include <functional>

class TFrameWindow;

struct ImpatientHands
{
    unsigned Seed = 1;
    int Moves = 100;
    std::function<void()> Meanwhile = {}; // before each move that no box or menu stands in the way of

    // Returns when the moves are made and every box has been left. With ZT_MOVES set, tells each move before it is
    // made.
    void Use(TFrameWindow& main) const;
};
