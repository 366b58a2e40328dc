#include "core/app/base_app.h"

#include "core/app/base_frame.h"
#include "core/app/cmd_line.h"
#include "core/app/frame_help.h"
#include "core/app/status_line.h"
#include "core/app/view_frame.h"
#include "core/dialogs/boxes/message_box.h"
#include "core/util/child_process.h"
#include "core/util/dates.h"
#include "core/util/files/names.h"
#include "platform/host/files/files.h"
#include "platform/host/text.h"
#include "platform/window/clipboard.h"
#include "platform/window/frames/gadgets.h"
#include "platform/window/frames/recent_menu.h"
#include "platform/window/instance.h"

#include <algorithm>
#include <cerrno>
#include <system_error>

zt5xbaseApp* BaseApp = nullptr;

namespace {

namespace text {
constexpr uint32_t UnknownMessage = 14001, MissingText = 14009, ForDevelopers = 14016, NoTextAtAll = 18535;
constexpr uint32_t CannotMakeFile = 14916, NotInThisRelease = 15505, TooManyWindows = 15507, CannotStart = 16153;
constexpr uint32_t ReallyExit = 17642, OtherNotesOpen = 19675;
} // namespace text

constexpr int printerMargin = 750; // thousandths of an inch

} // namespace

zt5xbaseApp::zt5xbaseApp(std::string name, TModule* program, ModuleList core, ModuleList tools,
                         ModuleManager::ResourceLoader byResource, ModuleManager::NameLoader byName)
    : TApplication(std::move(name), program), TRecentFiles(std::string(_ZTMruPath), 4),
      Modules(program, std::move(core), std::move(tools), std::move(byResource), std::move(byName)),
      StartupPath(host::FolderOf(host::ProgramPath()))
{
    BaseApp = this;
}

zt5xbaseApp::~zt5xbaseApp()
{
    BaseApp = nullptr;
}

bool zt5xbaseApp::Find(TMessage& message)
{
    using Self = zt5xbaseApp;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvDropFiles>(msg::DropFiles),
        OnMessage<Self, &Self::EvDisplayChange>(msg::DisplayChange),
        OnMessage<Self, &Self::EvSettingChange>(msg::SettingChange),
        OnMessage<Self, &Self::EvCloseDoc>(msg::DocClosed),
        OnMessage<Self, &Self::EvNewView>(msg::ViewCreated),
        OnMessage<Self, &Self::EvCloseView>(msg::ViewClosed),
        OnMessage<Self, &Self::EvDocumentNamed>(msg::DocCreated),
        OnMessage<Self, &Self::EvDocumentNamed>(msg::DocRenamed),
        OnMessage<Self, &Self::EvDoMessage>(msg::DoMessage),
        OnMessage<Self, &Self::EvFormatMessage>(msg::FormatMessage),
        OnMessage<Self, &Self::EvHelp>(msg::Help),
        OnMessage<Self, &Self::EvPageHelp>(msg::PageHelp),
        OnCommand<Self, &Self::CmNoAction>(cmd::NoAction),
        OnCommand<Self, &Self::CmHelpContents>(cmd::HelpContents),
        OnCommand<Self, &Self::CmHelpContext>(cmd::HelpContext),
        OnCommand<Self, &Self::CmHelpUsing>(cmd::HelpUsing),
        OnCommand<Self, &Self::CmHelpTech>(cmd::HelpTech),
        OnCommand<Self, &Self::CmHelpLicense>(cmd::HelpLicense),
        OnCommand<Self, &Self::CmHelpFeatures>(cmd::HelpFeatures),
    };
    if (Answer(table, *this, message))
        return true;
    if (message.What == TMessage::Kind::Command && message.Id >= cmd::FirstWizard && message.Id <= cmd::LastWizard) {
        if (!message.Probe)
            NotImplemented(message.Id);
        return true;
    }
    return TApplication::Find(message);
}

// Start and end.

void zt5xbaseApp::InitInstance()
{
    Options = ReadCommandLine(JoinArguments(Arguments()), StartupPath,
                              [this](uint32_t id, const TextArguments& arguments) { DoMessage(id, arguments); });
    TApplication::InitInstance();
}

void zt5xbaseApp::InitMainWindow()
{
    if (StartMinimized)
        CmdShow = ShowAs::Minimized;
    else if (StartMaximized || StartShowtime)
        CmdShow = ShowAs::Maximized;

    TModule* menuModule = Modules.GetModule(GetFrameMenu(), ResourceKind::Menu);
    MDIClient = new zt5xbaseMDIClient(menuModule);
    Frame = new zt5xbaseFrame(*this, Name(), MDIClient, menuModule);
    Frame->ChangeStyle({}, WindowStyle::AcceptFiles);
    Frame->SetIcon(GetAppIcon());
    UpdateRecentMenu();
    Frame->SetAccelerators(Modules.GetAccelerators(GetFrameAccel()));
    SetupSpeedBar();
    Frame->SetStatLine(new MainStatusLine(*Frame));
    SetMainWindow(Frame);
}

void zt5xbaseApp::SetupSpeedBar()
{
    if (Frame)
        ToolBar = Frame->SetupToolBar();
}

void zt5xbaseApp::SetGadgets()
{
    Frame->ClearViewGadgets();
    CreateGadgets(*ToolBar, false);
    ToolBar->LayoutSession();
}

bool zt5xbaseApp::CanClose()
{
    if (Closing)
        return false; // asked again while a question is open
    Closing = true;
    bool agreed =
        (!ConfirmExit || UserYesNo(text::ReallyExit) == control::Yes) &&
        ViewsAgreeToClose([&] { return TApplication::CanClose() && (!Frame || Frame->CloseNotes()); });
    Closing = false;
    return agreed;
}

bool zt5xbaseApp::ViewsAgreeToClose(const std::function<bool()>& close)
{
    const auto agree = [&] { return AllViewsAgree(vn::AppClosing) && close(); };
    return DocManager() ? DocManager()->AskToClose(DocManager()->Documents(), agree) : agree();
}

bool zt5xbaseApp::AllViewsAgree(uint32_t event)
{
    return !DocManager() || std::ranges::all_of(std::vector(DocManager()->Documents()), [&](TDocument* document) {
        return std::ranges::count(DocManager()->Documents(), document) == 0 || document->ViewsAgree(event);
    });
}

bool zt5xbaseApp::ProcessAppMsg(TMessage& message)
{
    bool mouse = message.Id >= msg::MouseMove && message.Id <= msg::MButtonDblClk;
    if (Frame && mouse)
        Frame->ProcessMouseMsg(message);
    return TApplication::ProcessAppMsg(message);
}

bool zt5xbaseApp::AppFound()
{
    std::string name = zt5xbaseFrame::ClassName();
    auto tell = [&] { return instance::Tell(name, "show"); };
    auto listen = [&] { return instance::Listen(name, [this](const std::string&) { ComeToFront(); }); };
    return tell() || (!listen() && tell()); // two may start at the same moment
}

// Messages.

AppText::AppText(uint32_t id) : Text(BaseApp->GetString(id)) {}

uint32_t zt5xbaseApp::DoMessage(uint32_t id, const TextArguments& arguments)
{
    return DoMessage(id, MsgType::ByRange, arguments);
}

uint32_t zt5xbaseApp::DoMessage(uint32_t id, MsgType kind, const TextArguments& arguments, std::string_view caption)
{
    std::string text = GetString(id);
    if (!text.empty()) {
        if (kind != MsgType::ByRange)
            return Tell(FormatText(text, arguments), kind, caption);
        if (std::optional<MsgType> known = KindOfMessage(id))
            return Tell(FormatText(text, arguments), *known, caption);
        return DoMessage(text::UnknownMessage, {id});
    }
    if (id != text::MissingText)
        return DoMessage(text::MissingText);
    return ZTMessageBox(nullptr).DoMessage(GetString(text::NoTextAtAll), Name(), {BoxButtons::Ok, BoxIcon::Error});
}

uint32_t zt5xbaseApp::DoMessage(std::string_view text, MsgType kind, const TextArguments& arguments,
                                std::string_view caption)
{
    return Tell(FormatText(text, arguments), kind, caption);
}

uint32_t zt5xbaseApp::DoMessage(const StrFormatter&, MsgType, std::string_view)
{
    return DoMessage(text::ForDevelopers, {"StrFormatter class not implemented"});
}

bool zt5xbaseApp::DisplaySysErr()
{
    const int error = errno;
    if (error != 0)
        SysError(host::FromUtf8(std::generic_category().message(error)));
    return error != 0;
}

uint32_t zt5xbaseApp::Tell(const AppText& text, MsgType kind, std::string_view caption)
{
    return DisplayMessage(text.Text, StyleOf(kind), caption);
}

uint32_t zt5xbaseApp::UserConfirm(const AppText& text, Default button)
{
    return DisplayMessage(text.Text, {BoxButtons::YesNoCancel, BoxIcon::Question}, {}, button);
}
uint32_t zt5xbaseApp::UserOkCancel(const AppText& text, Default button)
{
    return DisplayMessage(text.Text, {BoxButtons::OkCancel, BoxIcon::Question}, {}, button);
}
uint32_t zt5xbaseApp::UserYesNo(const AppText& text, Default button)
{
    return DisplayMessage(text.Text, {BoxButtons::YesNo, BoxIcon::Question}, {}, button);
}

uint32_t zt5xbaseApp::DisplayMessage(std::string_view text, BoxStyle style, std::string_view caption, Default button)
{
    std::string title(caption);
    if (title.empty()) {
        uint32_t word = CaptionWord(style.Icon);
        title = Name() + " " + (word ? GetString(word) : std::string());
    }
    TWindow* owner = TWindow::ActiveWindow();
    return ZTMessageBox(owner ? owner : MainWindow())
        .DoMessage(text, title, style, button == Default::First ? BoxDefault::First : BoxDefault::Second);
}

namespace {

// The entry of a menu with the name of the menu around it: "FILE/SAVE AS...".
std::string MenuPathOf(const TMenu& menu, uint32_t command)
{
    for (const TMenuItem& top : menu.Items) {
        TMenu menuOfTop(top.Items);
        const TMenuItem* item = menuOfTop.Find(command);
        if (!item)
            continue;
        std::string path = (top.Text.empty() ? "" : top.Text + "/") + item->Text;
        path.resize(std::min(path.size(), path.rfind('\t')));
        std::erase(path, '&');
        return host::Upper(path);
    }
    return {};
}

} // namespace

std::optional<std::string> zt5xbaseApp::PastedText()
{
    if (!clipboard::HasForeign())
        return clipboard::Text();
    UserInfo(clipboard::CannotBeKept);
    return std::nullopt;
}

void zt5xbaseApp::NotImplemented(uint32_t command)
{
    DoMessage(text::NotInThisRelease, {command && Frame ? MenuPathOf(Frame->ShownMenu(), command) : std::string()});
}

intptr_t zt5xbaseApp::EvDoMessage(uintptr_t id, intptr_t text)
{
    auto* argument = reinterpret_cast<const std::string*>(text);
    return DoMessage(uint32_t(id), argument ? TextArguments{*argument} : TextArguments{});
}
intptr_t zt5xbaseApp::EvFormatMessage(uintptr_t id, intptr_t arguments)
{
    auto* given = reinterpret_cast<const TextArguments*>(arguments);
    return DoMessage(uint32_t(id), given ? *given : TextArguments{});
}

uint32_t DoMessage(uint32_t id, const TextArguments& arguments)
{
    if (!BaseApp)
        return 0;
    return uint32_t(InWindowThread([&] { return intptr_t(BaseApp->DoMessage(id, arguments)); }));
}

std::string GetString(uint32_t id)
{
    return BaseApp ? BaseApp->GetString(id) : std::string();
}

static TVersion VersionOf(std::string_view name)
{
    const TModule* module = BaseApp ? BaseApp->Modules.GetModule(name) : nullptr;
    return module ? module->Version() : TVersion();
}

uint32_t GetMajorDllVersion(std::string_view module)
{
    return VersionOf(module).High;
}

uint32_t GetMinorDllVersion(std::string_view module)
{
    return VersionOf(module).Low;
}

bool IsUserCtx()
{
    static const std::string path = host::FolderOf(host::ProgramPath()) + "SYSTEM\\" + std::string(_SysIni);
    return TProfile(path).GetInt("Debug", "Access") != 0;
}

// Folders, names, programs.

std::string zt5xbaseApp::MadeFolder(const std::string& path)
{
    FileError made = host::CreateFolder(path);
    if (made == FileError::None || made == FileError::Exists)
        return path;
    DoMessage(text::CannotMakeFile, {path});
    return {};
}

std::string zt5xbaseApp::GetTempDir()
{
    return MadeFolder(host::TempFolder());
}
std::string zt5xbaseApp::GetDocTmplDir(std::string_view name)
{
    return MadeFolder(host::JoinPath(host::TempFolder(), name));
}
bool zt5xbaseApp::HasDocTmplDir(std::string_view name) const
{
    return host::FolderExists(host::JoinPath(host::TempFolder(), name));
}

std::string zt5xbaseApp::AskName(uint32_t message)
{
    std::string name;
    if (Frame)
        Frame->Send(message, 0, reinterpret_cast<intptr_t>(&name));
    return name;
}

bool zt5xbaseApp::RunNotes(const std::vector<std::string>& arguments, ChildProcess* holder)
{
    const bool open = holder && holder->CheckActive();
    if (open && holder->Arguments() != arguments)
        UserInfo(text::OtherNotesOpen);
    ChildProcess started; // for notes that are open it only brings their window to the front
    bool runs = (holder && !open ? *holder : started).Start("NOTES", open ? holder->Arguments() : arguments);
    started.NotifyClosed(); // it stays open
    if (runs)
        return true;
    DoMessage(text::CannotStart, {"NOTES"});
    return false;
}

void zt5xbaseApp::RunDocHelp(std::string_view name)
{
    std::string path = StartupPath + std::string(_DocDirectory) + std::string(name) + std::string(_TextFileExt);
    if (host::FileExists(path))
        RunNotes({path});
    else
        DoMessage(text::CannotMakeFile, {path});
}

// Documents and views.

bool zt5xbaseApp::NotifyAllViews(uint32_t event, intptr_t item, const TView* except)
{
    bool agreed = true;
    if (DocManager())
        for (TDocument* document : std::vector(DocManager()->Documents()))
            agreed &= document->NotifyViews(event, item, except);
    return agreed;
}

void zt5xbaseApp::EvNewView(uintptr_t, intptr_t given)
{
    auto& view = *reinterpret_cast<TView*>(given);
    if (!MDIClient)
        return;
    if (++MDIClient->OpenViews > MaxViews) {
        if (view.GetWindow())
            view.GetWindow()->Post(msg::Close);
        DoMessage(text::TooManyWindows);
        return;
    }
    auto* child = new baseMDIChild(*MDIClient, view.GetWindow(), *Frame);
    if (GadgetFound(GetChildIcon()))
        child->SetIcon(GetChildIcon());
    SetupViewChild(*child, view);
}

void zt5xbaseApp::EvCloseView()
{
    // A window that closes is not told that it leaves the front, so the last one's buttons would stay.
    if (MDIClient && --MDIClient->OpenViews == 0 && Frame && ToolBar)
        Frame->MergeToolbar({});
}

void zt5xbaseApp::EvCloseDoc()
{
    if (Frame && DocManager() && DocManager()->Documents().empty())
        Frame->SetTitle(Name());
}

void zt5xbaseApp::EvDocumentNamed(uintptr_t, intptr_t document)
{
    // What is opened without a view is nothing that a person has worked in.
    const auto& named = *reinterpret_cast<TDocument*>(document);
    if (named.DocPath().empty() || (named.Template() && !named.Template()->MakeView))
        return;
    SaveMenuChoice(named.DocPath());
    UpdateRecentMenu();
}

void zt5xbaseApp::UpdateRecentMenu()
{
    if (!Frame)
        return;
    TMenu menu = Modules.GetMenu(GetFrameMenu());
    ListRecentFiles(menu, Files());
    Frame->SetMenu(std::move(menu));
}

void zt5xbaseApp::ForgetRecentFile(std::string_view path)
{
    RemoveMenuChoice(path);
    UpdateRecentMenu();
}

void zt5xbaseApp::EvDropFiles(TDropEvent& event)
{
    if (!DocManager())
        return;
    for (const std::string& file : event.Files)
        if (const TDocTemplate* made = DocManager()->MatchTemplate(file))
            DocManager()->CreateDoc(*made, file);
}

void zt5xbaseApp::EvDisplayChange(uintptr_t, intptr_t size)
{
    if (Frame)
        Frame->FitBlankScreen();
    NotifyAllViews(vn::DisplayChanged, size);
}

// The printer.

void zt5xbaseApp::EvSettingChange(TSettingEvent& event)
{
    if (event.Section == "intl")
        ReadRegion();
    if (event.Section != "windows" || !Printer || Printer->Device == DefaultPrinter())
        return;
    PrinterOutdated = true;
    if (PrinterLocks == 0)
        RemovePrinter();
}

TPrinter* zt5xbaseApp::ActivatePrinter()
{
    if (!Printer) {
        Printer = std::make_unique<TPrinter>();
        Printer->Left = Printer->Top = Printer->Right = Printer->Bottom = printerMargin;
        PrinterOutdated = false;
    }
    return Printer.get();
}

TPrinter* zt5xbaseApp::LockPrinter()
{
    ++PrinterLocks;
    return ActivatePrinter();
}

TPrinter* zt5xbaseApp::UnlockPrinter()
{
    PrinterLocks = std::max(0, PrinterLocks - 1);
    if (PrinterLocks == 0 && (RemovePrinterWhenFree || PrinterOutdated))
        RemovePrinter();
    return Printer.get();
}

// Help.

void zt5xbaseApp::EvHelp(THelpInfo& info)
{
    const bool inMenu = !info.Item;
    if (inMenu && !FindTopic(info)) // the page of the window in front tells of its commands
        return CmHelpContext();
    HelpDisplay(info, Place::PopUp);
}
void zt5xbaseApp::EvPageHelp(THelpInfo& info)
{
    HelpDisplay(info, Place::HelpWindow);
}
void zt5xbaseApp::CmHelpContents()
{
    ZtHelpManager::HelpContents();
}
void zt5xbaseApp::CmHelpContext()
{
    TWindow* window = MDIClient ? MDIClient->ActiveChild() : nullptr;
    if (!window)
        window = Frame;
    HelpDisplay({.Topic = window ? window->HelpContext() : 0, .Item = window}, Place::HelpWindow);
}
void zt5xbaseApp::CmHelpUsing()
{
    HelpDisplay({.Topic = topic::UsingHelp}, Place::HelpWindow);
}
void zt5xbaseApp::CmHelpTech()
{
    RunDocHelp(_TechSupportFile);
}
void zt5xbaseApp::CmHelpLicense()
{
    RunDocHelp("LICENSE");
}
void zt5xbaseApp::CmHelpFeatures()
{
    RunDocHelp(_ReleaseNoteFile);
}
