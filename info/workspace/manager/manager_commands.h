#pragma once

// What the main menu asks of the document manager.

#include "platform/window/message.h"

class MtgDocManager;

class ManagerCommands
{
public:
    explicit ManagerCommands(MtgDocManager& manager) : Manager(manager) {}
    bool Find(TMessage& message);

private:
    TWindow* Main() const;

    void CeMeeting(TCommandEnabler& enabler);
    void CeDocument(TCommandEnabler& enabler);
    void CeTool(TCommandEnabler& enabler);
    void CeSave(TCommandEnabler& enabler);
    void CePrint(TCommandEnabler& enabler);
    void CePurgeFile(TCommandEnabler& enabler);
    void CeConsolidate(TCommandEnabler& enabler);
    void CeDataSource(TCommandEnabler& enabler);
    void CeAutoSpell(TCommandEnabler& enabler);
    void CeGoHome(TCommandEnabler& enabler);
    void CeTurboQuestion(TCommandEnabler& enabler);

    void CmFileNew();
    void CmFileOpen();
    void CmFileClose();
    void CmFileSave();
    void CmFileSaveAs();
    void CmFilePrint();
    void CmFilePrintPreview();
    void CmPrinterSetup();
    void CmRecentFile(TMessage& message);
    void CmLoadTemplate();
    void CmSaveTemplate();
    void CmBackupTool();
    void CmRestoreTool();
    void CmManageFiles();
    void CmPurgeFile();
    void CmPurgeMtg();
    void CmRestoreData();
    void CmFileNotes();
    void CmManageMeetings();
    void CmAccessLevel();
    void CmMeetingStartUp();
    void CmLookFeel();
    void CmVariables();
    void CmShowtimeModes();
    void CmRosters();
    void CmDefineKeypads();
    void CmKeypadTest();
    void CmConsolidate();
    void CmPrintLabels();
    void CmGraphLabels();
    void CmDataSource(TMessage& message);
    void CmAutoSpell(TMessage& message);
    void CmDictionaries();
    void CmGoHome();
    void CmTurboQuestion();
    void CmHelpWhere();
    void CmHelpAbout();

    MtgDocManager& Manager;
};
