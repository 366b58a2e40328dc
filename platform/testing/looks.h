#pragma once

#include <string>
#include <vector>

class TDialog;

// What a person would stumble over: a text cut off, controls over each other or outside the dialog, a dialog larger
// than a small screen, one letter to press with Alt for two controls.
std::vector<std::string> LookFaults(TDialog& dialog);
