#pragma once
// "Go on" within half a second of a screen's opening was meant for the screen before: it is a double click, or has
// crossed the automatic step.

#include "platform/host/clock.h"
#include "platform/window/front.h"

class FreshScreen
{
public:
    void Opened() { At = host::Milliseconds(); }
    bool IsMeantForLast() const { return PersonActs() && host::Milliseconds() - At < HalfASecond; }

private:
    static constexpr int64_t HalfASecond = 500;
    int64_t At = -HalfASecond;
};
