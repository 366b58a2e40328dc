#pragma once

// The one document manager of a run: opens and closes meetings, opens, lends and runs the documents of all tools. It
// knows no tool; each enters itself with RegisterTool.

#include "info/meetings/access/access_level.h"
#include "info/workspace/manager/agenda_actions.h"
#include "info/workspace/manager/document_loans.h"
#include "platform/window/frames/docview.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>

class CMtgIni;
class CUserManager;
class ChildProcess;
class IniPathManager;
class ManagerCommands;
class MtgDocManager;
class ToolSetDoc;
class zt5xbaseApp;
class zt5xbsedoc;
class ztbseview;
struct ScreenDecoration;
struct tWPADDEFS0x01_tag;

// All that the manager must know of a tool:
//
//     manager.RegisterTool({.Tool = tool::Agenda,
//                           .Description = text::Agendas,
//                           .MakeDocument = [](MtgDocManager& manager) { return new AgnSetDocument(manager); },
//                           .MakeView = [](ToolSetDoc& doc) { return new AgendaVw(static_cast<AgnSetDocument&>(doc));
//                           }});
struct ToolEntry
{
    int Tool = 0;             // a `tool::` number
    uint32_t Description = 0; // a text: "Question set"
    std::function<ToolSetDoc*(MtgDocManager&)> MakeDocument;
    // The first view. SeqInfo.ViewMode tells what an agenda asks for; 0 when a person opens the file.
    std::function<TView*(ToolSetDoc&)> MakeView;
};

// The three templates that each tool has.
enum class TemplateUse
{
    Visible,
    ReadOnly,
    Lending // hidden, without a view, stays until it is closed
};

struct DocChoice
{
    const TDocTemplate* Made;
    std::string Path;
};

class MtgDocManager : public TDocManager
{
public:
    explicit MtgDocManager(zt5xbaseApp& app);
    ~MtgDocManager() override;
    static MtgDocManager* Current(); // null in a program without one

    zt5xbaseApp& App;
    AgendaActions Actions;
    std::string HomePath; // the agenda that was opened or run last
    bool AutoSpell = false;
    bool ConvertOnOpen = false;
    std::string TemplateSource;

    CUserManager& Users() const { return *UserManager; }
    IniPathManager& Paths() const;                              // of the open meeting
    CMtgIni* MtgIni() const;                                    // null without a meeting
    std::string DataFolder() const;                             // with its backslash
    ScreenDecoration& Decoration() const { return *Decorated; } // logo and watermark; an agenda fills it
    bool HomePathSet() const { return !HomePath.empty(); }
    TWindow* MainWindow() const;
    bool IsInOpenMeeting(std::string_view path) const; // a file of the data folder, or of its master meeting
    bool LiesInMeeting(std::string_view path) const;   // in any; else it may be on a memory stick

    // Tools.
    void RegisterTool(const ToolEntry& entry);
    const TDocTemplate* TemplateOf(int tool, TemplateUse use = TemplateUse::Visible) const;
    void FollowLocks(); // of the files of open documents
    static int ToolOf(const TDocTemplate& made);
    std::vector<const TDocTemplate*> VisibleTemplates() const; // in the order of the tools' numbers

    // A run and its meetings.
    bool Init();        // false, after a message: the program must end
    bool OpenMeeting(); // the one of Paths
    bool CloseMeeting();
    bool IsMeetingOpen() const { return MeetingOpen; }
    void DoUserDlg();
    void GoHome();
    bool AllowAccess(eAccessLevel level, TWindow* parent = nullptr);

    // The open meeting's settings.
    void LoadMtgData();
    void UpdateMtgShw(bool ask = false); // `_AppMode` applies from now on
    void SetAppLookFeel();
    bool ApplyLookFeel();   // `_MtgLookFeel` or the palette changed: saves both, and tells all documents and views
    bool SaveGraphLabels(); // `_MtgLabels` and `_MtgTitles`; tells a failure
    const tWPADDEFS0x01_tag& KeypadTable() const;        // with the data source
    bool SetKeypadTable(const tWPADDEFS0x01_tag& table); // saves it and tells all views
    bool DataFromKeypads(bool warn);

    // Documents.
    TDocument* GetCurrentDoc() override; // or else the first one with a view
    ToolSetDoc* GetCurrentTool();
    ztbseview* GetActiveView(); // has the focus, or had it last
    // Of a main file, by a `runmode`. One that is open comes to the front.
    ToolSetDoc* OpenToolDocument(int mode, const std::string& path);
    ToolSetDoc* NewToolDocument(int tool);        // untitled, with its first view
    bool CreateToolFile(const std::string& path); // an empty set as its tool makes one; tells a failure
    // Before a set's files are replaced, renamed or deleted. In a sub-meeting also the master's set of that name, which
    // would go on showing these votes.
    bool CloseByPath(std::string_view path, const TDocument* stays = nullptr);
    bool AskToMakeWay(const std::function<bool()>& agree); // for an agenda, which closes the other documents
    bool CloseOtherDocs(const TDocument* stays);           // and those on loan stay too
    // What stands changed in their windows, before the meeting is copied. False when a person stops it.
    bool StoreDocuments();
    // To open: among the visible templates. To save: under another name.
    std::optional<DocChoice> SelectDocPath(TDocument* toSave = nullptr);
    bool SingleModeOk(const TDocTemplate& made, std::string_view path);
    bool CanAccessDoc(std::string_view path, std::string_view extension = {});
    // A sub-meeting stores its votes on a set of the master meeting under the set's name. Once it has a set of its own
    // under that name, they belong to that one, and the master's must not be used there.
    std::string InPlaceOf(const std::string& path) const; // the path of its own one, or the same path
    bool IsInUse(const std::string& path);                // tells when it is not
    bool IsPollActive() const;
    ztbseview* FindGraph() const;
    bool AsksToCloseGraph();                         // when there is one
    void UpdateUser(ToolSetDoc* document = nullptr); // user, meeting, and the document as last used
    // A set was renamed; names without extension.
    void CheckMeeting(std::string_view oldName, std::string_view newName, int tool, bool titled);
    void UpdateMtgAgendas(std::string_view oldFile, std::string_view newFile, int tool);
    bool RunNotes(std::string_view path, ChildProcess& editor);

    // The roster and the group set that all tools share: the current files of the meeting's ini.
    std::string DesignatedPath(int tool);                // empty when there is none
    std::string PathOf(int tool, std::string_view file); // of a roster or a group set; empty when it is not there
    DocLoan LendParDoc();
    DocLoan LendGrpDoc();
    DocLoan Lend(const std::string& path); // any tool but an agenda; none when the file is not there
    bool IsDesignatedParDoc(const TDocument* document);
    void EvClearParCount();

    // Agenda actions.
    void RegisterAction(const tWAGNACTION_tag& action, bool startNow);
    void EndAction(const TDocument* document, const ResultStruct& result);
    const tWAGNRESULT_tag& GetLastResult() const { return Actions.LastResult(); }
    bool HasActions() const { return Actions.HasActions(); }
    int RunMode() const; // runmode::Back when no action runs
    bool RunParAssignment(zt5xbsedoc& waiting);
    void RunTurboQuestion();

    // After a question, for each roster of that kind. False only when the folder holds no roster.
    bool PurgeAnonPars(std::string_view folder);
    bool PurgeNamedPars(std::string_view folder);

    TDocument* CreateDoc(const TDocTemplate& made, std::string_view path = {}, TDocument* parent = nullptr,
                         TemplateFlags flags = TemplateFlags::None) override;
    bool CloseDocument(TDocument& document) override; // asks its views first
    bool IsClearingDesk() const;                      // the manager itself is closing documents
    bool InitDoc(TDocument& document, std::string_view path, TemplateFlags flags) override;
    void PostDocError(TDocument& document, uint32_t text) override;
    bool Find(TMessage& message) override;

protected:
    bool MayClose(TDocument& document) override;
    bool MayClose(const std::vector<TDocument*>& documents);

private:
    struct Details;
    friend class ManagerCommands;

    // meeting_life.cpp
    void CmInitUsrManager();
    void EvOpenMeeting();
    void EvFindTool();
    void OpenRecentFile(const std::string& path);
    void OpenWithItsMeeting(const std::string& path); // which is not the open one
    void OpenMeetingOrAsk();
    bool RestoreArchives();
    void OpenStartFile();
    void EvName(TMessage& message);
    void EvActivate(TMessage& message);
    bool EvAllowAccess(uintptr_t, intptr_t level);

    // mtg_doc_manager.cpp
    ToolSetDoc* EvOpenTool(uintptr_t mode, intptr_t path);
    bool EvCloseOtherDocs(uintptr_t, intptr_t stays);
    ToolSetDoc* OpenHidden(int mode, int tool, const std::string& path);
    ToolSetDoc* ShowOpenDocument(ToolSetDoc& document, const TDocTemplate& made);
    bool MayOpen(const TDocTemplate& made, std::string_view path);

    // running_actions.cpp
    void HoldScreen(bool held);
    void ReleaseScreen();
    void PostNextStep();
    void EvNextAction(uintptr_t stepShown, intptr_t);
    void StartAction(const tWAGNACTION_tag& action);
    TDocument* OpenForAction(const tWAGNACTION_tag& action);
    void ReturnFrom(const tWAGNACTION_tag& action);

    std::unique_ptr<CUserManager> UserManager;
    std::unique_ptr<ScreenDecoration> Decorated;
    std::unique_ptr<Details> Own;
    bool MeetingOpen = false;
};

// Delete the set of a list that can be read and has neither items nor criteria. True when it went.
bool PurgeBlankList(std::string_view path);
void PurgeBlankLists(std::string_view folder);
