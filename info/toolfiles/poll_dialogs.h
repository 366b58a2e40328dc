#pragma once
// Small questions of the polling documents and their views. Each answers true only for OK.

#include "core/dialogs/boxes/poll_questions.h"

#include <functional>
#include <set>
#include <string>
#include <string_view>

class BsePollSelectionMgr;
class PollingDoc;
class TWindow;

// Loads the data set that a person chooses. False also when that is the one that was loaded already.
bool RunDataSets(TWindow* parent, PollingDoc& document);

// Which votes shall a graph, a report or an export hold? Asks the same where there are several data sets and none is in
// sight. The newest of the wanted ones is offered where the current one is none of them. False only when the person
// wants none.
bool AskDataSet(TWindow* parent, PollingDoc& document, const std::function<std::set<int>()>& wanted = {});

// For a report or an export: asks so, has the names and groups stored that other windows hold, and then has the data
// set back that was current before.
void WithDataSet(TWindow* parent, PollingDoc& document, const std::function<void()>& use);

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
