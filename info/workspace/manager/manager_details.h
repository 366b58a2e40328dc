#pragma once

// What the files of the document manager share, and nobody else needs to see.

#include "core/util/meanwhile.h"
#include "info/workspace/files/meeting_settings.h"
#include "info/workspace/files/path_manager.h"
#include "info/workspace/manager/manager_commands.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/requests.h"
#include "platform/window/alarm.h"

#include <map>
#include <utility>

struct MtgDocManager::Details
{
    explicit Details(MtgDocManager& manager) : Commands(manager), LookAgain([&manager] { manager.ReleaseScreen(); }) {}

    // What the document that is made next gets before it opens.
    struct Opening
    {
        int16_t Mode = runmode::Person;
        int16_t AgendaFlag = 0, ViewMode = viewmode::None;
        int16_t TopicId = -1;
        uint32_t ActionNumber = 0;
    };

    struct Designated
    {
        std::string Folder;
        uint64_t IniChanges = 0;
        std::string Path;
    };

    ManagerCommands Commands;
    TAlarm LookAgain; // whether the screen must still be held
    MeetingSettings Settings;
    CPathManager Opened; // the open meeting, also while the user manager names the next one already
    std::map<std::pair<int, TemplateUse>, TDocTemplate> Templates;
    int SelectedTool = 0; // the kind of file that was chosen last
    Opening Next;
    Designated Roster, Groups;
    bool ClearingDesk = false;
    bool ComingBack = false; // from an action
    bool WantsHome = false;
    bool ScreenHeld = false; // between two steps of an agenda
    bool InFront = true;
};

// Answers `saved`.
bool TellUnless(bool saved, const std::string& settingsPath);
