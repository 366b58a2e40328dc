#pragma once
// The keypad base station of this process, and the functions that open, command and poll it.

#include "basestation/base19_button.h"

extern Base19Button BrixBase;

extern "C" {
#define BX_FUNCTION(result, name, parameters, ...) result name parameters;
#include "basestation/functions.inc"
#undef BX_FUNCTION
}
