#pragma once
// In show time a mouse pointer that rests disappears, and a touch of the table does not bring it back.

#include "platform/draw/geometry.h"

class IdlePointer
{
public:
    // From the show modes: how long it rests before it hides, and how far it must move to show again.
    void SetSteps(int delayStep, int wakeStep)
    {
        Rest = 1000 + 250 * delayStep;
        Reach = 5 * wakeStep + 15;
    }

    int Delay() const { return Rest; } // milliseconds
    void Hidden(TPoint at)
    {
        Shown = false;
        HiddenAt = at;
    }
    bool Wakes(TPoint at) const
    {
        TRect near(HiddenAt.x - Reach, HiddenAt.y - Reach, HiddenAt.x + Reach, HiddenAt.y + Reach);
        return !Shown && !near.Contains(at);
    }
    void Woken() { Shown = true; }
    bool IsShown() const { return Shown; }

private:
    int Rest = 1000, Reach = 15;
    TPoint HiddenAt;
    bool Shown = true;
};
