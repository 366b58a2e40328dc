/*
 * Turns the cursors of the tiers; nothing can be walked before Start, as Done begins as true.
 */
#include "info/reports/building/rotation_manager.h"

const RotationManager::Tier& RotationManager::ElementsOf(size_t tier) const
{
    const Wheel& wheel = Tiers[tier];
    return wheel.Orders[wheel.Orders.size() > 1 ? Tiers[wheel.Leader].Cursor : 0];
}

void RotationManager::Start()
{
    for (Wheel& wheel : Tiers)
        wheel.Cursor = 0;
    Moved = 0;
    Done = Tiers.empty();
}

void RotationManager::Advance()
{
    if (Done)
        return;
    for (Moved = Cascade ? Moved : 0; Moved < Tiers.size(); ++Moved) {
        if (++Tiers[Moved].Cursor < ElementsOf(Moved).size())
            return;
        Tiers[Moved].Cursor = 0;
        // The next tier begins at its first element, which is a step too: tiers of 2 and 3
        // elements make 5 steps, nested 6.
        if (Cascade) {
            Done = ++Moved == Tiers.size();
            return;
        }
    }
    Done = true;
}
