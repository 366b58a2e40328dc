#pragma once

// What the parts of the program ask of each other by number.

#include <cstdint>

// To the main window, where the document manager or the application answers.
namespace msg {
inline constexpr uint32_t OpenMeeting = 31237; // posted: the one of the user manager's current path
inline constexpr uint32_t FindTool = 31258;    // posted: take up the open meeting's tool file again
inline constexpr uint32_t AllowAccess = 31265; // second parameter: the level; 1 granted
inline constexpr uint32_t OpenTool = 31270;    // a run mode and a const std::string* path; answers the document or null
inline constexpr uint32_t CloseOtherDocs = 31275;      // second parameter: the TDocument* that stays, or null; 1 done
inline constexpr uint32_t KeypadTest = 31284;          // first parameter: a run mode; answers the TDocument* or null
inline constexpr uint32_t NextAction = 31290;          // posted by the manager to itself
inline constexpr uint32_t ClearParCount = 31297;       // posted: documents forget how large the roster is
inline constexpr uint32_t ActiveRosterChanged = 31300; // posted
} // namespace msg

// To a view.
namespace msg {
inline constexpr uint32_t ActionDone = 31271;     // posted: the action that it waited for has ended
inline constexpr uint32_t SelectRecord = 31272;   // first parameter: its id, 0 none; answers which one is selected
inline constexpr uint32_t RebuildGraphs = 31281;  // posted; first parameter: the group, -1 without, 0 as before
inline constexpr uint32_t WeightsChanged = 31282; // posted
inline constexpr uint32_t GraphTextClosed = 31286;
} // namespace msg

// From view to view, posted; people give them too.
namespace cmd {
inline constexpr uint32_t ShowGraph = 785;
inline constexpr uint32_t Advance = 786; // begin, or go on
} // namespace cmd

// How a tool is opened by its path; what SeqAgendaFlag holds.
namespace runmode {
inline constexpr int16_t Person = 0; // as if a person had
inline constexpr int16_t Results = 2, Poll = 3, ListView = 4, Names = 5, Agenda = 6;
inline constexpr int16_t Back = 14; // from an action: nothing starts by itself
// Without a view. Whoever opened it so closes it with CloseDocument.
inline constexpr int16_t HiddenGroups = 20, HiddenList = 21, Hidden = 24;
} // namespace runmode

// Which kind of view a document shows.
namespace viewmode {
inline constexpr int16_t None = 0, Editor = 1, Graph = 2, Polling = 3, List = 4;
inline constexpr int16_t Names = 5; // also criteria, and the roster's grid
inline constexpr int16_t Agenda = 6, EndSegment = 13;
} // namespace viewmode

namespace pollrequest {
inline constexpr int16_t Series = 0;
inline constexpr int16_t Single = 1; // one question or group
inline constexpr int16_t ItemOnCriterion = 3, Criterion = 4, Loop = 6;
} // namespace pollrequest
