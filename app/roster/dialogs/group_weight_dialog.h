#pragma once
// Gives all members of a subgroup one weight.

#include "info/datafiles/tools/roster.h"

class PollingDoc;
class TWindow;

// The groups are those of the meeting's designated group set. True when weights in `people` were changed.
bool RunGroupWeights(TWindow* parent, PollingDoc& roster, Participants& people);
