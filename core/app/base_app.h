#pragma once
// The application object of every windowed program of the system: its modules of texts and pictures, its messages, its
// help, its command line, its main window.

#include "core/app/format_text.h"
#include "core/app/help_manager.h"
#include "core/app/message_kind.h"
#include "core/app/module_manager.h"
#include "core/app/start_options.h"
#include "platform/print/printer.h"
#include "platform/window/application.h"
#include "platform/window/frames/docview.h"
#include "platform/window/frames/recent.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>

class ChildProcess;
class StrFormatter;
class TControlBar;
class baseMDIChild;
class zt5xbaseApp;
class zt5xbaseFrame;
class zt5xbaseMDIClient;

// The one application object; for code that is handed none.
extern zt5xbaseApp* BaseApp;

// Asked of the main window; the string's address lies in the second parameter, and the answer is written there.
namespace msg {
inline constexpr uint32_t DoMessage = 31235;     // first parameter: the message; second: a const std::string* or null
inline constexpr uint32_t FormatMessage = 31236; // second parameter: a const TextArguments*
inline constexpr uint32_t UserName = 31260, MeetingName = 31261, SubMeetingName = 31262;
} // namespace msg

// Told to every view.
namespace vn {
inline constexpr uint32_t AppClosing = 233;     // false: something must be kept first
inline constexpr uint32_t DisplayChanged = 241; // the screen's size as msg::DisplayChange tells it; 0 while none counts
} // namespace vn

namespace cmd {
inline constexpr uint32_t NoAction = 1184;
inline constexpr uint32_t HelpContents = 1063, HelpContext = 1064, HelpUsing = 1066;
inline constexpr uint32_t HelpTech = 1069, HelpLicense = 1070, HelpFeatures = 1072;
inline constexpr uint32_t FirstWizard = 1079, LastWizard = 1085; // help in steps, for each tool
} // namespace cmd

// A text, or the number of one.
struct AppText
{
    AppText(uint32_t id);
    AppText(std::string_view text) : Text(text) {}
    AppText(const std::string& text) : Text(text) {}
    AppText(const char* text) : Text(text) {}
    std::string Text;
};

class zt5xbaseApp : public TApplication, public ZtHelpManager, public TRecentFiles
{
public:
    zt5xbaseApp(std::string name, TModule* program, ModuleList core, ModuleList tools,
                ModuleManager::ResourceLoader byResource = {}, ModuleManager::NameLoader byName = {});
    ~zt5xbaseApp() override;

    StartOptions Options; // what the command line asks for
    bool Closing = false; // while every view is asked whether the program may end
    ModuleManager Modules;
    zt5xbaseMDIClient* MDIClient = nullptr;
    zt5xbaseFrame* Frame = nullptr;
    TControlBar* ToolBar = nullptr;
    int MaxViews = 1; // open at once; the document manager sets 1 or 100
    bool StartMaximized = false, StartShowtime = false, StartMinimized = false;
    bool ConfirmExit = true;
    bool ShowStartupDialog = true;
    bool Sounds = true; // message boxes beep

    // Messages. The number decides the kind of box; each answers the pressed button, 0 when nothing was shown.
    uint32_t DoMessage(uint32_t id, const TextArguments& arguments = {});
    uint32_t DoMessage(uint32_t id, MsgType kind, const TextArguments& arguments = {}, std::string_view caption = {});
    uint32_t DoMessage(std::string_view text, MsgType kind, const TextArguments& arguments = {},
                       std::string_view caption = {});
    uint32_t DoMessage(const StrFormatter& formatter, MsgType kind, std::string_view caption = {}); // says it can't
    bool DisplaySysErr(); // what the machine last held against this thread; false when nothing
    enum class Default
    {
        First,
        Second
    };
    uint32_t SysError(const AppText& text) { return Tell(text, MsgType::Error); }
    uint32_t SysWarning(const AppText& text) { return Tell(text, MsgType::Warning); }
    uint32_t SysInfo(const AppText& text) { return Tell(text, MsgType::Information); }
    uint32_t UserError(const AppText& text) { return Tell(text, MsgType::Error); }
    uint32_t UserWarning(const AppText& text) { return Tell(text, MsgType::Warning); }
    uint32_t UserInfo(const AppText& text) { return Tell(text, MsgType::Information); }
    uint32_t UserRetry(const AppText& text) { return Tell(text, MsgType::Retry); }
    uint32_t UserConfirm(const AppText& text, Default button = Default::First);
    uint32_t UserOkCancel(const AppText& text, Default button = Default::First);
    uint32_t UserYesNo(const AppText& text, Default button = Default::First);
    uint32_t DisplayMessage(std::string_view text, BoxStyle style, std::string_view caption = {},
                            Default button = Default::First);
    std::optional<std::string> PastedText(); // the clipboard's, unless some of it cannot be kept, which it says
    void NotImplemented(uint32_t command);   // names the menu command
    void SetSounds(bool on) { Sounds = on; }

    std::string GetString(uint32_t id) const { return Modules.GetString(id); }

    // Folders of the program, each with its backslash at the end.
    const std::string& GetStartupPath() const { return StartupPath; }
    // Of this run of the program alone. Empty, after a message, when it can't be made.
    std::string GetTempDir();
    std::string GetDocTmplDir(std::string_view name);
    bool HasDocTmplDir(std::string_view name) const;

    // Empty while the document manager has none to tell.
    std::string GetUser() { return AskName(msg::UserName); }
    std::string GetMeeting() { return AskName(msg::MeetingName); }
    std::string GetSubMeeting() { return AskName(msg::SubMeetingName); }

    bool AllViewsAgree(uint32_t event);                         // one after the other, until one refuses
    bool ViewsAgreeToClose(const std::function<bool()>& close); // then closes them
    // Every view of every document is asked, also after one has refused.
    bool NotifyAllViews(uint32_t event, intptr_t item = 0, const TView* except = nullptr);

    bool AppFound(); // another instance runs, and has come to the front
    bool GadgetFound(uint32_t id) const { return Modules.GetModule(id, ResourceKind::Picture) != nullptr; }
    void ForgetRecentFile(std::string_view path);
    void SetGadgets();
    void SetupSpeedBar();
    // The program that edits notes and shows help. It runs on by itself unless somebody holds it, for one file at a
    // time.
    bool RunNotes(const std::vector<std::string>& arguments, ChildProcess* holder = nullptr);
    bool RunNotePad(std::string_view file, ChildProcess& editor) { return RunNotes({std::string(file)}, &editor); }
    void RunDocHelp(std::string_view name);

    // One printer for the program. It stays while somebody holds a lock on it.
    TPrinter* ActivatePrinter();
    void RemovePrinter() { Printer.reset(); }
    TPrinter* LockPrinter();
    TPrinter* UnlockPrinter(); // null when the last lock took the printer along
    bool RemovePrinterWhenFree = false;

    // What a program fills in.
    virtual void SetupViewChild(baseMDIChild& child, TView& view) = 0; // its bar, menu, help; then creates it
    virtual void CreateGadgets(TControlBar& bar, bool viewGadgets) {}
    virtual uint32_t GetFrameMenu() const { return 161; }
    virtual uint32_t GetFrameAccel() const { return 161; }
    virtual uint32_t GetAppIcon() const { return 11001; }
    virtual uint32_t GetChildIcon() const { return 11002; }

    void InitInstance() override;
    void InitMainWindow() override;
    bool CanClose() override;
    bool ProcessAppMsg(TMessage& message) override;
    bool Find(TMessage& message) override;

private:
    uint32_t Tell(const AppText& text, MsgType kind, std::string_view caption = {});
    void UpdateRecentMenu();
    std::string AskName(uint32_t message);
    std::string MadeFolder(const std::string& path);

    intptr_t EvDoMessage(uintptr_t id, intptr_t text);
    intptr_t EvFormatMessage(uintptr_t id, intptr_t arguments);
    void EvNewView(uintptr_t, intptr_t view);
    void EvCloseView();
    void EvCloseDoc();
    void EvDocumentNamed(uintptr_t, intptr_t document);
    void EvDropFiles(TDropEvent& event);
    void EvDisplayChange(uintptr_t, intptr_t size);
    void EvSettingChange(TSettingEvent& event);
    void EvHelp(THelpInfo& info);
    void EvPageHelp(THelpInfo& info);
    void CmNoAction() {}
    void CmHelpContents();
    void CmHelpContext();
    void CmHelpUsing();
    void CmHelpTech();
    void CmHelpLicense();
    void CmHelpFeatures();

    std::string StartupPath;
    std::unique_ptr<TPrinter> Printer;
    int PrinterLocks = 0;
    bool PrinterOutdated = false; // another one became the default while this one was in use
};

// For code without the application object, in any thread: waits for the answer.
uint32_t DoMessage(uint32_t id, const TextArguments& arguments = {});
std::string GetString(uint32_t id); // empty in a program without application object
// The two halves of a module's version; 0 without such a module, or without application object.
uint32_t GetMajorDllVersion(std::string_view module);
uint32_t GetMinorDllVersion(std::string_view module);
// The debug section of the system's settings lets people in who look for faults.
bool IsUserCtx();
