#include "info/workspace/manager/manager_commands.h"

#include "core/app/base_app.h"
#include "core/app/base_frame.h"
#include "core/util/files/tool_files.h"
#include "core/util/meeting/open_meeting.h"
#include "info/meetings/dialogs/consolid_dialog.h"
#include "info/meetings/dialogs/path_messages.h"
#include "info/meetings/dialogs/purge_dialogs.h"
#include "info/meetings/dialogs/startup_dialogs.h"
#include "info/meetings/user_manager.h"
#include "info/reports/report_commands.h"
#include "info/settings/about_dialog.h"
#include "info/settings/dictionary_dialog.h"
#include "info/settings/look_feel/look_feel_sheet.h"
#include "info/settings/show_modes_sheet.h"
#include "info/settings/variables_sheet.h"
#include "info/toolfiles/convert_files.h"
#include "info/toolfiles/file_manage.h"
#include "info/toolfiles/roster_dialogs.h"
#include "info/toolfiles/templates/tool_templates.h"
#include "info/toolfiles/tool_backup.h"
#include "info/toolfiles/where_am_i.h"
#include "info/workspace/commands.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/keypad_ports.h"
#include "info/workspace/manager/manager_details.h"
#include "info/workspace/manager/new_document_dialog.h"
#include "info/workspace/notifications.h"
#include "platform/host/text.h"
#include "platform/window/frames/recent_menu.h"

namespace cmd {
// Of the Meeting menu. The views of the tools take `GraphLabels` for the labels under their bars.
constexpr uint32_t MeetingGraphLabels = 49310;
} // namespace cmd

namespace text {
constexpr uint32_t PurgeThisFile = 17639, PurgeCaption = 19619, ReallyPurgeFile = 19636;
constexpr uint32_t FileIsPolled = 29120, MeetingIsPolled = 29121, KeypadsInUse = 40004;
} // namespace text

namespace {

using File = MeetingSettings::File;

int32_t SourceOf(uint32_t command)
{
    return DataSource::Keypads + int32_t(command - cmd::SourceKeypads);
}

} // namespace

bool ManagerCommands::Find(TMessage& message)
{
    using Self = ManagerCommands;
    static constexpr TResponse<Self> table[] = {
        OnCommand<Self, &Self::CmFileNew, &Self::CeMeeting>(cmd::NewDocument),
        OnCommand<Self, &Self::CmFileOpen, &Self::CeMeeting>(cmd::OpenDocument),
        OnCommand<Self, &Self::CmFileClose, &Self::CeDocument>(cmd::CloseDocument),
        OnCommand<Self, &Self::CmFileSave, &Self::CeSave>(cmd::Save),
        OnCommand<Self, &Self::CmFileSaveAs, &Self::CeTool>(cmd::SaveAs),
        OnCommand<Self, &Self::CmFilePrint, &Self::CePrint>(cmd::Print),
        OnCommand<Self, &Self::CmFilePrintPreview, &Self::CePrint>(cmd::PrintPreview),
        OnCommand<Self, &Self::CmPrinterSetup>(cmd::PrinterSetup),
        OnCommand<Self, &Self::CmRecentFile>(cmd::FirstRecentFile),
        OnCommand<Self, &Self::CmRecentFile>(cmd::FirstRecentFile + 1),
        OnCommand<Self, &Self::CmRecentFile>(cmd::FirstRecentFile + 2),
        OnCommand<Self, &Self::CmRecentFile>(cmd::FirstRecentFile + 3),
        OnCommand<Self, &Self::CmLoadTemplate, &Self::CeMeeting>(cmd::LoadToolTemplate),
        OnCommand<Self, &Self::CmSaveTemplate, &Self::CeTool>(cmd::SaveToolTemplate),
        OnCommand<Self, &Self::CmBackupTool, &Self::CeTool>(cmd::BackupTool),
        OnCommand<Self, &Self::CmRestoreTool, &Self::CeMeeting>(cmd::RestoreTool),
        OnCommand<Self, &Self::CmManageFiles, &Self::CeMeeting>(cmd::ManageFiles),
        OnCommand<Self, &Self::CmPurgeFile, &Self::CePurgeFile>(cmd::PurgeFile),
        OnCommand<Self, &Self::CmPurgeMtg, &Self::CeMeeting>(cmd::PurgeMeeting),
        OnCommand<Self, &Self::CmRestoreData, &Self::CeMeeting>(cmd::RestoreData),
        OnCommand<Self, &Self::CmFileNotes, &Self::CeTool>(cmd::FileNotes),
        OnCommand<Self, &Self::CmManageMeetings>(cmd::ManageMeetings),
        OnCommand<Self, &Self::CmAccessLevel>(cmd::AccessLevel),
        OnCommand<Self, &Self::CmMeetingStartUp, &Self::CeMeeting>(cmd::MeetingStartUp),
        OnCommand<Self, &Self::CmLookFeel, &Self::CeMeeting>(cmd::MeetingLookFeel),
        OnCommand<Self, &Self::CmVariables, &Self::CeMeeting>(cmd::MeetingVariables),
        OnCommand<Self, &Self::CmShowtimeModes, &Self::CeMeeting>(cmd::ShowtimeModes),
        OnCommand<Self, &Self::CmRosters, &Self::CeMeeting>(cmd::MeetingRosters),
        OnCommand<Self, &Self::CmDefineKeypads, &Self::CeMeeting>(cmd::DefineKeypads),
        OnCommand<Self, &Self::CmKeypadTest, &Self::CeMeeting>(cmd::KeypadTest),
        OnCommand<Self, &Self::CmConsolidate, &Self::CeConsolidate>(cmd::Consolidate),
        OnCommand<Self, &Self::CmPrintLabels, &Self::CeMeeting>(cmd::PrintLabels),
        OnCommand<Self, &Self::CmGraphLabels, &Self::CeMeeting>(cmd::GraphLabels),
        OnCommand<Self, &Self::CmGraphLabels, &Self::CeMeeting>(cmd::MeetingGraphLabels),
        OnCommand<Self, &Self::CmDataSource, &Self::CeDataSource>(cmd::SourceKeypads),
        OnCommand<Self, &Self::CmDataSource, &Self::CeDataSource>(cmd::SourceKeyboard),
        OnCommand<Self, &Self::CmDataSource, &Self::CeDataSource>(cmd::SourceSimulation),
        OnCommand<Self, &Self::CmAutoSpell, &Self::CeAutoSpell>(cmd::AutoSpellOn),
        OnCommand<Self, &Self::CmAutoSpell, &Self::CeAutoSpell>(cmd::AutoSpellOff),
        OnCommand<Self, &Self::CmDictionaries>(cmd::Dictionaries),
        OnCommand<Self, &Self::CmGoHome, &Self::CeGoHome>(cmd::GoHome),
        OnCommand<Self, &Self::CmTurboQuestion, &Self::CeTurboQuestion>(cmd::TurboQuestion),
        OnCommand<Self, &Self::CmHelpWhere>(cmd::HelpWhere),
        OnCommand<Self, &Self::CmHelpAbout>(cmd::HelpAbout),
    };
    return Answer(table, *this, message);
}

TWindow* ManagerCommands::Main() const
{
    return Manager.MainWindow();
}

// Enablers. They are asked whenever the program is idle.

void ManagerCommands::CeMeeting(TCommandEnabler& enabler)
{
    enabler.Enable(Manager.IsMeetingOpen());
}

void ManagerCommands::CeDocument(TCommandEnabler& enabler)
{
    enabler.Enable(Manager.GetCurrentDoc() != nullptr);
}

void ManagerCommands::CeTool(TCommandEnabler& enabler)
{
    enabler.Enable(Manager.GetCurrentTool() != nullptr);
}

void ManagerCommands::CeSave(TCommandEnabler& enabler)
{
    const ToolSetDoc* document = Manager.GetCurrentTool();
    enabler.Enable(document && !document->IsReadOnly());
}

void ManagerCommands::CePrint(TCommandEnabler& enabler)
{
    ToolSetDoc* document = Manager.GetCurrentTool();
    enabler.Enable(document && document->CanPrint());
}

void ManagerCommands::CePurgeFile(TCommandEnabler& enabler)
{
    auto* document = dynamic_cast<PollingDoc*>(Manager.GetCurrentTool());
    enabler.Enable(document && !document->TemplateFlag && document->GetToolType() != tool::Roster);
}

void ManagerCommands::CeConsolidate(TCommandEnabler& enabler)
{
    enabler.Enable(Manager.IsMeetingOpen() && Manager.Paths().IsConsolidated() && !Manager.Paths().InSubMeeting());
}

void ManagerCommands::CeDataSource(TCommandEnabler& enabler)
{
    enabler.Enable(Manager.IsMeetingOpen());
    enabler.SetCheck(Manager.KeypadTable().DataSource == SourceOf(enabler.Id));
}

void ManagerCommands::CeAutoSpell(TCommandEnabler& enabler)
{
    enabler.SetCheck(Manager.AutoSpell == (enabler.Id == cmd::AutoSpellOn));
}

void ManagerCommands::CeGoHome(TCommandEnabler& enabler)
{
    enabler.Enable(Manager.HomePathSet());
}

void ManagerCommands::CeTurboQuestion(TCommandEnabler& enabler)
{
    const ToolSetDoc* document = Manager.GetCurrentTool();
    enabler.Enable(Manager.IsMeetingOpen() && !(document && document->Set && document->Set->IsTurbo()));
}

// Documents.

void ManagerCommands::CmFileNew()
{
    if (!Manager.AllowAccess(eAccessLevel::Author))
        return;
    if (const TDocTemplate* made = ChooseNewDocument(Main(), Manager.VisibleTemplates()))
        Manager.NewToolDocument(MtgDocManager::ToolOf(*made));
}

void ManagerCommands::CmFileOpen()
{
    if (const std::optional<DocChoice> choice = Manager.SelectDocPath())
        Manager.OpenToolDocument(runmode::Person, choice->Path);
}

void ManagerCommands::CmFileClose()
{
    if (TDocument* document = Manager.GetCurrentDoc())
        Manager.CloseDocument(*document);
}

void ManagerCommands::CmFileSave()
{
    if (ToolSetDoc* document = Manager.GetCurrentTool(); document && document->Commit() && document->Untitled)
        CmFileSaveAs();
}

void ManagerCommands::CmFileSaveAs()
{
    ToolSetDoc* document = Manager.GetCurrentTool();
    const std::optional<DocChoice> choice = document ? Manager.SelectDocPath(document) : std::nullopt;
    if (!choice)
        return;
    document->SetDocPath(choice->Path);
    document->FlagNewSave();
    document->Commit(true);
}

void ManagerCommands::CmFilePrint()
{
    if (ToolSetDoc* document = Manager.GetCurrentTool(); document && document->CanPrint())
        PrintDocument(*document);
}

void ManagerCommands::CmFilePrintPreview()
{
    if (ToolSetDoc* document = Manager.GetCurrentTool(); document && document->CanPrint())
        PreviewDocument(*document);
}

void ManagerCommands::CmPrinterSetup()
{
    SetUpPage(Manager.GetCurrentTool());
}

void ManagerCommands::CmRecentFile(TMessage& message)
{
    const std::vector<std::string> files = Manager.App.Files();
    if (const size_t index = message.Id - cmd::FirstRecentFile; index < files.size())
        Manager.OpenRecentFile(files[index]);
}

void ManagerCommands::CmFileNotes()
{
    if (ToolSetDoc* document = Manager.GetCurrentTool())
        document->EditFileNote();
}

// Templates, backups and files.

void ManagerCommands::CmLoadTemplate()
{
    if (Manager.AllowAccess(eAccessLevel::Author))
        ToolTemplates(Main(), Manager, false);
}

void ManagerCommands::CmSaveTemplate()
{
    if (Manager.AllowAccess(eAccessLevel::Author))
        ToolTemplates(Main(), Manager, true);
}

void ManagerCommands::CmBackupTool()
{
    if (Manager.AllowAccess(eAccessLevel::Facilitator))
        ToolBackup(Main(), Manager, true);
}

void ManagerCommands::CmRestoreTool()
{
    if (Manager.AllowAccess(eAccessLevel::Facilitator))
        ToolBackup(Main(), Manager, false);
}

void ManagerCommands::CmManageFiles()
{
    RunFileManage(Main(), Manager);
}

// Purging.

void ManagerCommands::CmPurgeFile()
{
    auto* document = dynamic_cast<PollingDoc*>(Manager.GetCurrentTool());
    if (!document || !Manager.AllowAccess(eAccessLevel::Facilitator))
        return;
    if (document->SeriesRunning || document->QueryViews(viewid::Polling)) {
        Manager.App.UserInfo(text::FileIsPolled);
        return;
    }
    if (Manager.AsksToCloseGraph())
        return;
    if (RunPurge_File(_MtgPurge, document->DocPath(), Main(), document->GetToolType() != tool::List) &&
        DoPathConfirm(Main(), text::PurgeThisFile, Manager.Paths(), {document->GetFileName()}, text::PurgeCaption) ==
            control::Yes &&
        (!_MtgPurge.ConfirmPurge ||
         Manager.App.UserYesNo(text::ReallyPurgeFile, zt5xbaseApp::Default::Second) == control::Yes)) {
        document->PurgeData(_MtgPurge);
    }
    _MtgPurge.BlankLists = false;
}

void ManagerCommands::CmPurgeMtg()
{
    if (!Manager.AllowAccess(eAccessLevel::Facilitator))
        return;
    if (Manager.IsPollActive()) {
        Manager.App.UserInfo(text::MeetingIsPolled);
        return;
    }
    if (Manager.AsksToCloseGraph())
        return;
    if (RunPurge_Batch(_MtgPurge, Main(), false) && Manager.Users().PurgeMeeting(Main(), _MtgPurge))
        for (TDocument* open : std::vector(Manager.Documents()))
            if (auto* document = dynamic_cast<PollingDoc*>(open); document && !document->HasDataSets()) {
                document->SeqInfo.ClearLastPolled();
                document->LoadDataSet(0, false);
            }
    _MtgPurge.BlankLists = false;
}

void ManagerCommands::CmRestoreData()
{
    tWRESTOREDATA_tag choices;
    if (RunPurge_Restore(choices, Main()))
        Manager.App.NotImplemented(cmd::RestoreData);
}

// The meeting.

void ManagerCommands::CmManageMeetings()
{
    Manager.DoUserDlg();
}

void ManagerCommands::CmAccessLevel()
{
    Manager.Users().ChooseAccessLevel(Main());
}

void ManagerCommands::CmMeetingStartUp()
{
    const IniPathManager& paths = Manager.Paths();
    if (paths.MtgIni() && Manager.AllowAccess(eAccessLevel::Author))
        MtgStartDlg(Main(), paths.InSubMeeting() ? paths.GetSubMeetingName() : paths.GetMasterName(), *paths.MtgIni())
            .Execute();
}

void ManagerCommands::CmLookFeel()
{
    if (Manager.AllowAccess(eAccessLevel::Facilitator))
        RunMtgbeh(_MtgLookFeel, Main()); // which calls ApplyLookFeel
}

void ManagerCommands::CmVariables()
{
    bool forUser = false;
    if (!RunMtgvar(_MtgVariables, Main(), forUser))
        return;
    MeetingSettings& settings = Manager.Own->Settings;
    TellUnless(settings.Save(File::Variables), settings.PathOf(File::Variables));
    if (const std::string folder = Manager.Paths().GetUserPath(true); forUser)
        TellUnless(settings.SaveIn(File::Variables, folder), folder);
    Manager.App.NotifyAllViews(vn::Variables);
}

void ManagerCommands::CmShowtimeModes()
{
    if (!RunMtgshw(_AppMode, Main()))
        return;
    MeetingSettings& settings = Manager.Own->Settings;
    TellUnless(settings.Save(File::ShowModes), settings.PathOf(File::ShowModes));
    Manager.UpdateMtgShw(true);
}

void ManagerCommands::CmRosters()
{
    const std::string before = Manager.Paths().GetActiveRoster();
    MeetingRosters(Main(), Manager, Manager.IsPollActive() || Manager.FindGraph());
    if (host::SameNoCase(before, Manager.Paths().GetActiveRoster()))
        return;
    Manager.Users().SetNewDataSets();
    for (TDocument* open : std::vector(Manager.Documents()))
        if (auto* document = dynamic_cast<PollingDoc*>(open); document && document->GetToolType() != tool::Roster)
            document->TurnToActiveRoster();
}

void ManagerCommands::CmConsolidate()
{
    if (const std::optional<ConsolidStruct> request =
            AskForConsolidation(Main(), Manager, Manager.Paths().GetMasterPath(true)))
        RequestConsolidation(*request);
}

void ManagerCommands::CmPrintLabels()
{
    if (Manager.AllowAccess(eAccessLevel::Facilitator))
        EditPrintLabels(Manager.App.Frame, Manager);
}

void ManagerCommands::CmGraphLabels()
{
    if (!Manager.AllowAccess(eAccessLevel::Facilitator))
        return;
    if (Manager.Own->Settings.IsOutdated(File::GraphLabels)) {
        if (!ConvertMtg(Main(), Manager.DataFolder()))
            return;
        Manager.LoadMtgData();
    }
    if (EditGraphLabels(Manager.App.Frame, Manager, _MtgLabels, _MtgTitles))
        Manager.SaveGraphLabels();
}

void ManagerCommands::CmGoHome()
{
    Manager.GoHome();
}

void ManagerCommands::CmTurboQuestion()
{
    Manager.RunTurboQuestion();
}

// Keypads.

void ManagerCommands::CmDefineKeypads()
{
    if (Manager.IsPollActive()) {
        Manager.App.UserInfo(text::KeypadsInUse);
        return;
    }
    tWPADDEFS0x01_tag table = Manager.KeypadTable();
    if (Manager.AllowAccess(eAccessLevel::Facilitator) && EditKeypadPorts(Main(), table))
        Manager.SetKeypadTable(table);
}

void ManagerCommands::CmKeypadTest()
{
    Main()->Send(msg::KeypadTest, runmode::Person);
}

// Also during a poll, from its next screen on: when the base station fails, the meeting goes on by hand.
void ManagerCommands::CmDataSource(TMessage& message)
{
    tWPADDEFS0x01_tag table = Manager.KeypadTable();
    table.DataSource = SourceOf(message.Id);
    Manager.SetKeypadTable(table);
}

// The rest.

void ManagerCommands::CmAutoSpell(TMessage& message)
{
    Manager.AutoSpell = message.Id == cmd::AutoSpellOn;
}

void ManagerCommands::CmDictionaries()
{
    RunDictionaryDlg(Main());
}

void ManagerCommands::CmHelpWhere()
{
    RunWhereAmI(Main(), Manager);
}

void ManagerCommands::CmHelpAbout()
{
    RunAboutDlg(Main(), Manager);
}
