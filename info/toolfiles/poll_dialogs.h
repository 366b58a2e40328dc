#pragma once
// Small questions of the polling documents and their views. Each answers true only for OK.

#include "core/dialogs/boxes/poll_questions.h"

#include <string>
#include <string_view>

class BsePollSelectionMgr;
class PollingDoc;
class TWindow;

// Loads the data set that a person chooses. False also when that is the one that was loaded already.
bool RunDataSets(TWindow* parent, PollingDoc& document, bool hideCancel = false);

// Asks into which data set a poll shall go, and makes that the current one. `action`: Replace its votes, AddRun (a new
// data set was begun), Keep them, FillGaps. `hasHoles`: the current set lacks votes; `sequence` tells that of the
// others.
bool RunPollData(TWindow* parent, PollingDoc& document, DataExists& action, bool hasHoles,
                 BsePollSelectionMgr* sequence);

// The title of a tool's pick list, and its one option. `name` goes into the caption.
bool RunPicklistBeh(TWindow* parent, std::string_view name, std::string& text, bool& option);

// Before something that has votes is edited.
struct EditFlags
{
    bool Edit = true;  // cleared by Cancel
    bool Copy = false; // the changes go into a copy
};
bool RunEditExercise(TWindow* parent, EditFlags& flags);
