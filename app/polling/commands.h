#pragma once
// The commands of polls and graphs, which all tools share. Their pictures and tips stand in resources/Peltrb32/polling.
// A command has the same key in every menu: it is named here.

#include "info/workspace/commands.h"
#include "info/workspace/requests.h"

namespace cmd {

// Moving between the views of a tool; also Advance (F5) and ShowGraph (F6).
inline constexpr uint32_t PollSelected = 789; // Shift+F5: of a names view
inline constexpr uint32_t CloseToolView = 793;
inline constexpr uint32_t EditShownItem = 611, EditShownCriterion = 612, EditShownQuestion = 613,
                          EditShownGroup = 614; // Ctrl+E; the criterion Ctrl+Shift+E

inline constexpr uint32_t PollingBehaviors = 891, GraphBehaviors = 892;

// Of a whole set; greyed in a poll or a graph.
inline constexpr uint32_t ExportVotes = 518, EditTitle = 593, EditVotes = 604;

// While people vote.
inline constexpr uint32_t NextScreen = 790, PreviousScreen = 791; // Ctrl+Right, Ctrl+Left; in a graph: participant
inline constexpr uint32_t VoteAgain = 795;                        // Ctrl+R
inline constexpr uint32_t EndPoll = 796;                          // Esc
inline constexpr uint32_t ShrinkRoster = 799, ExpandRoster = 800, ReplaceKeypad = 801;
inline constexpr uint32_t FirstSimulation = 803;                                     // to 808, Ctrl+1 to Ctrl+6
inline constexpr uint32_t ToggleMissing = 825, ShowMissing = 826, HideMissing = 827; // F7 toggles

// Moving in a graph.
inline constexpr uint32_t GraphFirst = 664, GraphPrevious = 665, GraphNext = 666,
                          GraphLast = 667;                              // Home, Left, Right, End
inline constexpr uint32_t GraphPreviousPage = 668, GraphNextPage = 669; // PageUp, PageDown
inline constexpr uint32_t GraphSegment = 764;                           // Ctrl+G

// What a graph shows. Questions and lists number their types apart; groups have the list's distribution.
inline constexpr uint32_t QstAverages = 960, QstDistribution = 962, QstSpread = 964, QstByGroup = 966; // F1 to F4
inline constexpr uint32_t LstAverages = 959, LstDistribution = 961, LstSpread = 963, LstByGroup = 965; // F1 to F4
inline constexpr uint32_t GraphParticipant = 971, GraphCumulative = 976;
inline constexpr uint32_t SortMenu = 752, SortByList = 753, SortDescending = 754, SortAscending = 755;
inline constexpr uint32_t GraphCycle = 756; // F9: counts or percentages, else the next sort order
inline constexpr uint32_t DataBoxMenu = 757, ShowDataBox = 758, HideDataBox = 759, ToggleDataBox = 760; // F8 toggles
inline constexpr uint32_t ValueMenu = 761, ShowPercentages = 762, ShowCounts = 763;
inline constexpr uint32_t ShowBars = 777, ShowTextForm = 778, ToggleTextForm = 779; // Ctrl+T toggles
inline constexpr uint32_t GraphGrouping = 744, GraphSubset = 747, GraphRecount = 748, GraphDataSet = 749;
inline constexpr uint32_t GraphSample = 833; // F7
inline constexpr uint32_t PollAgain = 794;   // Ctrl+R
inline constexpr uint32_t EndSeries = 787;   // Esc

} // namespace cmd
