#pragma once

#include "app/group/data/logic/equation.h"

// Says nothing of an equation that is sound, or not written yet.
void ReportEquationFault(EquationFault fault);
