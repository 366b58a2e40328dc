#pragma once

#include <cstdint>

class TWindow;

// Asks for the kind of a new question: a label for each key, or a range of keys. `kind` is proposed.
bool RunQuestionSelector(TWindow* parent, int16_t& kind);
