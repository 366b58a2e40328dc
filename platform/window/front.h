#pragma once
// Where a person is at work.

class TWindow;

bool LiesOpen(const TWindow& window); // no box, menu or other window of the program lies before it
bool PersonActs();                    // a key or a click is being answered

// "Go on" within half a second after another screen came was meant for the screen before: it is a double click, or has
// crossed the automatic step.
void ScreenChanged();
bool IsMeantForLast(int milliseconds = 500);
