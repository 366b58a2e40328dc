#pragma once
// The look that a grid starts with. Its sizes are told for characters of 12 pixels; where the desktop writes larger,
// the whole grid grows with it.

#include "platform/draw/font.h"

TFont GridFont(bool bold = false);
int GridPixels(int size);
