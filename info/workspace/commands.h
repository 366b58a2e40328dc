#pragma once

// The commands of the document manager and of the base view. All have their text and picture.

#include <cstdint>

namespace cmd {
inline constexpr uint32_t NewDocument = 24330, OpenDocument = 24331, CloseDocument = 24332;
inline constexpr uint32_t Save = 24333, SaveAs = 24334;
inline constexpr uint32_t Print = 24337, PrinterSetup = 24338, PrintPreview = 24340;
inline constexpr uint32_t LoadToolTemplate = 503, SaveToolTemplate = 504;
inline constexpr uint32_t BackupTool = 506, RestoreTool = 507, ManageFiles = 509;
inline constexpr uint32_t PurgeFile = 513, PurgeMeeting = 514, RestoreData = 516;
inline constexpr uint32_t FileNotes = 517, ManageMeetings = 519;
inline constexpr uint32_t AccessLevel = 542, MeetingStartUp = 554;
inline constexpr uint32_t MeetingLookFeel = 543, MeetingVariables = 546, ShowtimeModes = 549;
inline constexpr uint32_t MeetingRosters = 544, DefineKeypads = 547, KeypadTest = 548, Consolidate = 559;
inline constexpr uint32_t PrintLabels = 560, GraphLabels = 603;
inline constexpr uint32_t SourceKeypads = 562, SourceKeyboard = 563, SourceSimulation = 564;
inline constexpr uint32_t GoHome = 569, AutoSpellOn = 571, AutoSpellOff = 572;
inline constexpr uint32_t TurboQuestion = 788, SaveCloseView = 1023;
inline constexpr uint32_t Dictionaries = 40100;
inline constexpr uint32_t HelpWhere = 1073, HelpAbout = 1074;
} // namespace cmd
