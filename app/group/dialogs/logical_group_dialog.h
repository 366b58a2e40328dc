#pragma once
// Says who belongs to one choice of a logical group.

#include <cstdint>
#include <string_view>

class GrpSetDocument;
class TWindow;

// True after OK; `modified` tells whether an equation was stored. For a group that has no id yet (-1) it is stored
// under the one that the next new group will get.
bool RunLogicalGrpDlg(GrpSetDocument& groupSet, TWindow* parent, int16_t groupId, int choice,
                      std::string_view choiceLabel, bool& modified);
