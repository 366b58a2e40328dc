#pragma once

// Help topics of the document manager's commands.

#include "info/workspace/commands.h"
#include "platform/window/help.h"

inline constexpr THelpContext managerHelp[] = {
    {.Topic = 8910001, .Menu = cmd::OpenDocument},     {.Topic = 8950002, .Menu = cmd::Save},
    {.Topic = 8950003, .Menu = cmd::SaveAs},           {.Topic = 8950004, .Menu = cmd::Print},
    {.Topic = 8950005, .Menu = cmd::PrinterSetup},     {.Topic = 8950006, .Menu = cmd::PrintPreview},
    {.Topic = 8950007, .Menu = cmd::LoadToolTemplate}, {.Topic = 8950008, .Menu = cmd::SaveToolTemplate},
    {.Topic = 8950009, .Menu = cmd::BackupTool},       {.Topic = 8950010, .Menu = cmd::RestoreTool},
    {.Topic = 8950011, .Menu = cmd::ManageFiles},      {.Topic = 8950012, .Menu = cmd::PurgeFile},
    {.Topic = 8950013, .Menu = cmd::PurgeMeeting},     {.Topic = 8950014, .Menu = cmd::RestoreData},
    {.Topic = 8950015, .Menu = cmd::FileNotes},        {.Topic = 8950016, .Menu = cmd::ManageMeetings},
    {.Topic = 8920000, .Menu = cmd::AccessLevel},      {.Topic = 8950018, .Menu = cmd::MeetingStartUp},
    {.Topic = 8950019, .Menu = cmd::MeetingLookFeel},  {.Topic = 8950020, .Menu = cmd::MeetingVariables},
    {.Topic = 8950021, .Menu = cmd::ShowtimeModes},    {.Topic = 8950022, .Menu = cmd::MeetingRosters},
    {.Topic = 8950023, .Menu = cmd::DefineKeypads},    {.Topic = 8950024, .Menu = cmd::KeypadTest},
    {.Topic = 8950025, .Menu = cmd::Consolidate},      {.Topic = 8950026, .Menu = cmd::PrintLabels},
    {.Topic = 8950027, .Menu = cmd::GraphLabels},      {.Topic = 8950028, .Menu = cmd::SourceKeypads},
    {.Topic = 8950029, .Menu = cmd::SourceKeyboard},   {.Topic = 8950030, .Menu = cmd::SourceSimulation},
    {.Topic = 8950031, .Menu = cmd::AutoSpellOn},      {.Topic = 8950032, .Menu = cmd::AutoSpellOff},
    {.Topic = 8950033, .Menu = cmd::Dictionaries},     {.Topic = 8950034, .Menu = cmd::GoHome},
    {.Topic = 8950035, .Menu = cmd::TurboQuestion},    {.Topic = 8950036, .Menu = cmd::SaveCloseView},
    {.Topic = 8950037, .Menu = cmd::HelpWhere},        {.Topic = 8950038, .Menu = cmd::HelpAbout},
};
