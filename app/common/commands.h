#pragma once
// The commands with which the tools' records are edited. Their pictures and tips stand in resources/Peltrb32/common. A
// command has the same key in every menu: it is named here.

#include "app/polling/commands.h"

namespace cmd {

// Of the selected row of an outline.
inline constexpr uint32_t NewRecord = 583;                             // Insert
inline constexpr uint32_t EditRecord = 584;                            // Enter
inline constexpr uint32_t RenameRecord = 594;                          // F2
inline constexpr uint32_t TagRecord = 598;                             // Space
inline constexpr uint32_t MoveRecordUp = 600, MoveRecordDown = 601;    // Ctrl+Up, Ctrl+Down
inline constexpr uint32_t DeleteRecord = 602;                          // Delete
inline constexpr uint32_t NewFromTemplate = 589, KeepAsTemplate = 590; // of questions and groups

// In an editor; the criteria have them in their outline too.
inline constexpr uint32_t LoadRecordTemplate = 585, SaveRecordTemplate = 586;
inline constexpr uint32_t CheckSpelling = 662; // Shift+F7
inline constexpr uint32_t TakeScale = 608;

// In a label editor.
inline constexpr uint32_t FillBarLabels = 627, MarkCorrect = 628, ClearCorrect = 629;
inline constexpr uint32_t LabelSampleButton = 836, LabelSample = 837; // F7

inline constexpr uint32_t ToggleSample = 831, ShowSample = 832; // F8, F7

// Of the whole set.
inline constexpr uint32_t ChooseDataSet = 784, ManageSubsets = 865;
inline constexpr uint32_t ToolLookFeel = 893, NamesBehaviors = 900;

} // namespace cmd
