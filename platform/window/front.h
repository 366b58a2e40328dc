#pragma once
// Where a person is at work.

class TWindow;

bool LiesOpen(const TWindow& window); // no box, menu or other window of the program lies before it
bool PersonActs();                    // a key or a click is being answered
