#pragma once
// Lets a person choose the two criteria that a list's graphs compare.

#include "records/names.h"

#include <vector>

class TWindow;

struct AltCritParams
{
    int First = 0, Second = 0; // ids; 0 or less: none
    bool FirstShown = false, SecondShown = false;
    std::vector<tWNAME_tag> Criteria;
};

bool RunAltCritDlg(TWindow* parent, AltCritParams& choice); // true for OK; only then the choice changes
