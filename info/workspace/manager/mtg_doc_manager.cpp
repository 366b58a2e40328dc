// The document manager: tools and their documents.

#include "info/workspace/manager/mtg_doc_manager.h"

#include "core/app/base_app.h"
#include "core/app/base_frame.h"
#include "core/app/view_frame.h"
#include "core/util/files/files.h"
#include "core/util/files/tool_files.h"
#include "info/meetings/user_manager.h"
#include "info/pollscreens/screens/decoration.h"
#include "info/toolfiles/open_save_dialogs.h"
#include "info/toolfiles/set_transfer.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/manager_details.h"
#include "info/workspace/notifications.h"
#include "info/workspace/views/base_view.h"
#include "platform/host/files/files.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

#include <algorithm>

namespace text {
constexpr uint32_t DevelopmentPrompt = 14016, NoToolsFile = 17420, NoExtension = 17421, AlreadyOpen = 32512;
constexpr uint32_t PollNeedsFile = 29118, GraphIsShown = 29119, InNoMeeting = 40008, HasItsOwn = 40045;
} // namespace text

namespace {

bool IsHidden(int mode)
{
    return mode == runmode::HiddenGroups || mode == runmode::HiddenList || mode == runmode::Hidden;
}

TemplateUse UseOf(const std::string& path)
{
    FileInfo info;
    const bool isMarked = host::GetFileInfo(path, info) == FileError::None && info.ReadOnly;
    return isMarked ? TemplateUse::ReadOnly : TemplateUse::Visible;
}

template <class Item>
bool Holds(const std::vector<Item*>& all, const Item* one)
{
    return std::ranges::find(all, one) != all.end();
}

bool IsOnLoan(const TDocument* document)
{
    const auto* own = dynamic_cast<const zt5xbsedoc*>(document);
    return own && own->IsOnLoan();
}

// The kind that was used last; but an empty list would look as if the meeting's files were lost.
int FirstKind(const std::vector<const TDocTemplate*>& offered, const TDocTemplate* last, const CPathManager& meeting)
{
    const auto hasFiles = [&](const TDocTemplate* kind) {
        return _fileExists(meeting.GetPath(true) + kind->Filter, true) ||
               // A sub-meeting never uses the rosters of its master meeting.
               (GetToolId(kind->DefaultExt) != tool::Roster &&
                _fileExists(meeting.GetMasterPath(true) + kind->Filter, true));
    };
    const auto first =
        last && hasFiles(last) ? std::ranges::find(offered, last) : std::ranges::find_if(offered, hasFiles);
    return first == offered.end() ? 0 : int(first - offered.begin());
}

// In its master meeting, or in another sub-meeting.
bool IsElsewhereInMeeting(const std::string& subMeeting, std::string_view file)
{
    const TreeFolder own{CPathManager(subMeeting)}, master = own.Parent();
    std::vector<TreeFolder> others = master.Children();
    others.push_back(master);
    return std::ranges::any_of(others,
                               [&](const TreeFolder& one) { return one != own && host::FileExists(one.File(file)); });
}

} // namespace

MtgDocManager::MtgDocManager(zt5xbaseApp& app)
    : TDocManager(&app), App(app), UserManager(std::make_unique<CUserManager>(app, app.GetStartupPath())),
      Decorated(std::make_unique<ScreenDecoration>()), Own(std::make_unique<Details>(*this))
{
}

MtgDocManager::~MtgDocManager()
{
    Own->Settings.SaveChangedLook();
    while (!Documents().empty()) // while all that they refer to is still here
        delete Documents().back();
}

MtgDocManager* MtgDocManager::Current()
{
    return BaseApp ? dynamic_cast<MtgDocManager*>(BaseApp->DocManager()) : nullptr;
}

TWindow* MtgDocManager::MainWindow() const
{
    return App.MainWindow();
}

bool MtgDocManager::Find(TMessage& message)
{
    using Self = MtgDocManager;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvName>(msg::UserName),
        OnMessage<Self, &Self::EvName>(msg::MeetingName),
        OnMessage<Self, &Self::EvName>(msg::SubMeetingName),
        OnMessage<Self, &Self::EvActivate>(msg::Activate),
        OnMessage<Self, &Self::EvOpenMeeting>(msg::OpenMeeting),
        OnMessage<Self, &Self::EvFindTool>(msg::FindTool),
        OnMessage<Self, &Self::EvAllowAccess>(msg::AllowAccess),
        OnMessage<Self, &Self::EvOpenTool>(msg::OpenTool),
        OnMessage<Self, &Self::EvCloseOtherDocs>(msg::CloseOtherDocs),
        OnMessage<Self, &Self::EvNextAction>(msg::NextAction),
        OnMessage<Self, &Self::EvClearParCount>(msg::ClearParCount),
        OnCommand<Self, &Self::CmInitUsrManager>(cmd::InitUserManager),
    };
    return Answer(table, *this, message) || Own->Commands.Find(message) || TDocManager::Find(message);
}

// Tools.

void MtgDocManager::RegisterTool(const ToolEntry& entry)
{
    using enum TemplateFlags;
    const std::pair<TemplateUse, TemplateFlags> uses[] = {
        {TemplateUse::Visible, AutoOpen | AutoDelete},
        {TemplateUse::ReadOnly, AutoOpen | AutoDelete | ReadOnly | Hidden},
        {TemplateUse::Lending, AutoOpen | NoAutoView | Hidden}};
    for (const auto& [use, flags] : uses) {
        const auto [place, isNew] = Own->Templates.try_emplace({entry.Tool, use});
        TDocTemplate& made = place->second;
        made = {.Filter = ToolMask(entry.Tool, toolfile::Definition),
                .Description = GetString(entry.Description),
                .DefaultExt = std::string(ToolExtension(entry.Tool, toolfile::Definition).substr(1)),
                .Flags = flags,
                .MakeDocument = [this, make = entry.MakeDocument](TDocManager&) -> TDocument* { return make(*this); }};
        if (use != TemplateUse::Lending)
            made.MakeView = [make = entry.MakeView](TDocument& document) {
                return make(static_cast<ToolSetDoc&>(document));
            };
        if (isNew)
            AddTemplate(&made);
    }
}

const TDocTemplate* MtgDocManager::TemplateOf(int tool, TemplateUse use) const
{
    const auto found = Own->Templates.find({tool, use});
    return found == Own->Templates.end() ? nullptr : &found->second;
}

int MtgDocManager::ToolOf(const TDocTemplate& made)
{
    return GetToolId(made.DefaultExt);
}

std::vector<const TDocTemplate*> MtgDocManager::VisibleTemplates() const
{
    std::vector<const TDocTemplate*> visible;
    for (const auto& [key, made] : Own->Templates)
        if (made.IsVisible())
            visible.push_back(&made);
    return visible;
}

// What is open.

ztbseview* MtgDocManager::GetActiveView()
{
    const TMDIChild* child = App.MDIClient ? App.MDIClient->ActiveChild() : nullptr;
    return child && !child->IsClosing() ? dynamic_cast<ztbseview*>(child->ClientWindow()) : nullptr;
}

TDocument* MtgDocManager::GetCurrentDoc()
{
    if (const ztbseview* view = GetActiveView(); view && Holds(Documents(), &view->Document()))
        return &view->Document();
    const auto shown = std::ranges::find_if(Documents(), [](const TDocument* one) { return !one->Views().empty(); });
    return shown == Documents().end() ? nullptr : *shown;
}

ToolSetDoc* MtgDocManager::GetCurrentTool()
{
    return dynamic_cast<ToolSetDoc*>(GetCurrentDoc());
}

bool MtgDocManager::IsPollActive() const
{
    return std::ranges::any_of(Documents(), [](TDocument* document) {
        const auto* polling = dynamic_cast<PollingDoc*>(document);
        return (polling && polling->SeriesRunning) || document->QueryViews(viewid::Polling);
    });
}

ztbseview* MtgDocManager::FindGraph() const
{
    for (TDocument* document : Documents())
        if (auto* graph = dynamic_cast<ztbseview*>(document->QueryViews(viewid::Graph)))
            return graph;
    return nullptr;
}

// Opening.

std::optional<DocChoice> MtgDocManager::SelectDocPath(TDocument* toSave)
{
    if (toSave) {
        const TDocTemplate* made = toSave->Template();
        const std::optional<std::string> path =
            made ? RunSaveToolDlg(MainWindow(), *this, toSave->DocPath(), made->Description) : std::nullopt;
        if (!path)
            return std::nullopt;
        if (TDocument* open = FindDocument(*path); open && open != toSave) {
            PostDocError(*open, text::AlreadyOpen);
            return std::nullopt;
        }
        return DocChoice{made, *path};
    }
    const std::vector<const TDocTemplate*> offered = VisibleTemplates();
    const std::optional<ToolFileChoice> choice =
        RunOpenToolDlg(MainWindow(), *this, offered, FirstKind(offered, TemplateOf(Own->SelectedTool), Paths()));
    if (!choice)
        return std::nullopt;
    const TDocTemplate* made = offered.at(size_t(choice->Kind));
    Own->SelectedTool = ToolOf(*made);
    return SingleModeOk(*made, choice->Path) ? std::optional(DocChoice{made, choice->Path}) : std::nullopt;
}

bool MtgDocManager::CanAccessDoc(std::string_view path, std::string_view extension)
{
    const int tool = GetToolId(extension.empty() ? host::SplitPath(path).Ext : std::string(extension));
    const std::string shared = tool == tool::Agenda ? HomePath : DesignatedPath(tool);
    if (!shared.empty() && host::SameNoCase(shared, path) && IsPollActive()) {
        App.DoMessage(text::PollNeedsFile, MsgType::Information, {host::Lower(_tempFile_names[size_t(tool)])});
        return false;
    }
    return !AsksToCloseGraph();
}

bool MtgDocManager::AsksToCloseGraph()
{
    ztbseview* graph = FindGraph();
    if (graph) {
        graph->BringToFront();
        App.UserInfo(text::GraphIsShown);
    }
    return graph;
}

std::string MtgDocManager::InPlaceOf(const std::string& path) const
{
    const host::PathParts file = host::SplitPath(path);
    const std::string own = Paths().GetPath(true) + file.Name + file.Ext;
    const bool hasVotes = !ToolExtension(GetToolId(file.Ext), toolfile::Display).empty();
    const bool ofMaster =
        Paths().InSubMeeting() && host::SameNoCase(file.Drive + file.Dir, Paths().GetMasterPath(true));
    return hasVotes && ofMaster && _fileExists(own, true) ? own : path;
}

bool MtgDocManager::IsInUse(const std::string& path)
{
    if (InPlaceOf(path) == path)
        return true;
    App.DoMessage(text::HasItsOwn, MsgType::Information, {Paths().GetSubMeetingName(), host::SplitPath(path).Name});
    return false;
}

// What a person opens, by whichever way.
bool MtgDocManager::MayOpen(const TDocTemplate& made, std::string_view path)
{
    if (!MeetingOpen && !path.empty())
        App.DoMessage(text::InNoMeeting, MsgType::Information, {path});
    return MeetingOpen && CanAccessDoc(path, made.DefaultExt) && SingleModeOk(made, path) && IsInUse(std::string(path));
}

TDocument* MtgDocManager::CreateDoc(const TDocTemplate& made, std::string_view path, TDocument* parent,
                                    TemplateFlags flags)
{
    const Details::Opening opening = std::exchange(Own->Next, {});
    const bool shown = made.MakeView && ToolOf(made) != tool::None;
    if (auto* open = shown && !path.empty() ? dynamic_cast<ToolSetDoc*>(FindDocument(path)) : nullptr)
        return ShowOpenDocument(*open, made);
    if (shown && opening.Mode == runmode::Person && !path.empty() && !IsInOpenMeeting(path) && LiesInMeeting(path)) {
        OpenWithItsMeeting(std::string(path));
        return FindDocument(path);
    }
    if (shown && opening.Mode == runmode::Person && !MayOpen(made, path))
        return nullptr;

    // The show modes were asked above; an agenda's step must not fail for a window that is on its way out.
    const Meanwhile room(App.MaxViews, std::max(App.MaxViews, App.MDIClient ? App.MDIClient->OpenViews + 1 : 0));
    Own->Next = opening;
    TDocument* document = TDocManager::CreateDoc(made, path, parent, flags);
    Own->Next = {};
    if (document && shown && ToolOf(made) == tool::Agenda)
        HomePath = document->DocPath();
    return document;
}

bool MtgDocManager::InitDoc(TDocument& document, std::string_view path, TemplateFlags flags)
{
    // Taken at once: the documents that this one borrows while it opens get none of it.
    const Details::Opening opening = std::exchange(Own->Next, {});
    if (auto* own = dynamic_cast<zt5xbsedoc*>(&document); own && opening.Mode != runmode::Person) {
        own->SeqInfo.SeqAgendaFlag = opening.AgendaFlag;
        own->SeqInfo.ViewMode = opening.ViewMode;
        own->EditInfo.Id = opening.TopicId;
        own->EditInfo.HasTarget = opening.TopicId > 0;
        own->ActionNumber = opening.ActionNumber;
    }
    return TDocManager::InitDoc(document, path, flags);
}

ToolSetDoc* MtgDocManager::ShowOpenDocument(ToolSetDoc& document, const TDocTemplate& made)
{
    if (!document.Views().empty()) {
        document.ActivateAnotherView(nullptr);
        return &document;
    }
    const TDocTemplate* before = document.Template();
    document.SetTemplate(&made);
    if (document.CreateView(made))
        return &document;
    document.SetTemplate(before);
    return nullptr;
}

void MtgDocManager::FollowLocks()
{
    for (TDocument* open : Documents())
        if (auto* document = dynamic_cast<ToolSetDoc*>(open); document && !document->Views().empty()) {
            document->SetTemplate(TemplateOf(document->GetToolType(), UseOf(document->DocPath())));
            document->SetTitle(document->GetFileName());
        }
}

ToolSetDoc* MtgDocManager::OpenToolDocument(int mode, const std::string& path)
{
    Details::Opening opening = std::exchange(Own->Next, {});
    const std::string extension = host::SplitPath(path).Ext;
    const int tool = GetToolId(extension);
    const TDocTemplate* made = TemplateOf(tool, UseOf(path));
    if (!made) {
        App.DoMessage(extension.empty() ? text::NoExtension : text::NoToolsFile, MsgType::Error, {path});
        return nullptr;
    }
    if (IsHidden(mode))
        return OpenHidden(mode, tool, path);

    opening.Mode = int16_t(mode);
    if (mode != runmode::Back)
        opening.AgendaFlag = opening.ViewMode = int16_t(mode);
    Own->Next = opening;
    const bool startsByItself = mode == runmode::Poll && tool != tool::Agenda;
    TDocument* document =
        CreateDoc(*made, path, nullptr, startsByItself ? TemplateFlags::NoAutoView : TemplateFlags::None);
    if (document && document->Views().empty() && Holds(Documents(), document)) {
        static_cast<ToolSetDoc*>(document)->ActionNumber = 0; // it has not begun, so it has not ended
        CloseDocument(*document);
    }
    return Holds(Documents(), document) ? static_cast<ToolSetDoc*>(document) : nullptr;
}

// A group set or list that is not there yet is made.
ToolSetDoc* MtgDocManager::OpenHidden(int mode, int tool, const std::string& path)
{
    auto* document = dynamic_cast<ToolSetDoc*>(FindDocument(path));
    if (!document) {
        const TemplateFlags flags = mode == runmode::Hidden ? TemplateFlags::None : TemplateFlags::NewDocument;
        document = static_cast<ToolSetDoc*>(CreateDoc(*TemplateOf(tool, TemplateUse::Lending), path, nullptr, flags));
        if (!document)
            return nullptr;
        document->OpenedToLend = true;
    }
    ++document->HiddenUses;
    return document;
}

ToolSetDoc* MtgDocManager::NewToolDocument(int tool)
{
    const TDocTemplate* made = TemplateOf(tool);
    return made ? static_cast<ToolSetDoc*>(CreateDoc(*made, {}, nullptr, TemplateFlags::NewDocument)) : nullptr;
}

bool MtgDocManager::CreateToolFile(const std::string& path)
{
    const TDocTemplate* made = TemplateOf(GetToolId(host::SplitPath(path).Ext), TemplateUse::Lending);
    TDocument* document = made ? CreateDoc(*made, path, nullptr, TemplateFlags::NewDocument) : nullptr;
    return document && CloseDocument(*document);
}

ToolSetDoc* MtgDocManager::EvOpenTool(uintptr_t mode, intptr_t path)
{
    return path ? OpenToolDocument(int(mode), *reinterpret_cast<const std::string*>(path)) : nullptr;
}

void MtgDocManager::PostDocError(TDocument& document, uint32_t text)
{
    App.DoMessage(text, MsgType::Information, {document.Title()});
}

// Closing.

bool MtgDocManager::CloseDocument(TDocument& document)
{
    if (!Holds(Documents(), &document))
        return true;
    // Whoever opened it without a view takes it from nobody else.
    if (auto* own = dynamic_cast<zt5xbsedoc*>(&document);
        own && own->HiddenUses > 0 && !Own->ClearingDesk &&
        (--own->HiddenUses > 0 || !own->OpenedToLend || !document.Views().empty() || own->IsOnLoan()))
        return true;
    return TDocManager::CloseDocument(document);
}

// A running poll is settled first; editors store or drop what they hold.
bool MtgDocManager::MayClose(TDocument& document)
{
    return document.ViewsAgree(vn::AppClosing) &&
           std::ranges::all_of(std::vector(document.Views()),
                               [&](TView* view) {
                                   return !Holds(document.Views(), view) || !view->GetWindow() ||
                                          view->GetWindow()->CanClose();
                               }) &&
           TDocManager::MayClose(document);
}

bool MtgDocManager::CloseByPath(std::string_view path, const TDocument* stays)
{
    EvClearParCount();
    const host::PathParts file = host::SplitPath(path);
    const std::string ofMaster = Paths().GetMasterPath(true) + file.Name + file.Ext;
    for (const std::string& one : {std::string(path), ofMaster}) {
        TDocument* document = FindDocument(one);
        if (!document || document == stays || TDocManager::CloseDocument(*document))
            continue;
        PostDocError(*document, text::AlreadyOpen);
        return false;
    }
    return true;
}

bool MtgDocManager::AskToMakeWay(const std::function<bool()>& agree)
{
    const tWAGNACTION_tag* running = Actions.Running();
    const bool othersStay = running && running->Waiter;
    std::vector<TDocument*> documents = Documents();
    std::erase_if(documents, [&](TDocument* document) {
        auto* tool = dynamic_cast<ToolSetDoc*>(document);
        return IsOnLoan(document) || (tool && tool->GetToolType() == tool::Agenda) ||
               (othersStay && !host::SameNoCase(document->DocPath(), running->ToolPath));
    });
    return AskToClose(documents, [&] { return agree() && MayClose(documents); });
}

bool MtgDocManager::MayClose(const std::vector<TDocument*>& documents)
{
    return std::ranges::all_of(
        documents, [&](TDocument* document) { return !Holds(Documents(), document) || MayClose(*document); });
}

bool MtgDocManager::CloseOtherDocs(const TDocument* stays)
{
    const Meanwhile clearing(Own->ClearingDesk, true);
    std::vector<TDocument*> documents = Documents();
    std::erase_if(documents, [&](TDocument* document) { return document == stays; });
    const auto lent = std::ranges::stable_partition(documents, std::not_fn(IsOnLoan));
    const std::vector<TDocument*> onLoan(lent.begin(), lent.end());
    documents.erase(lent.begin(), lent.end());
    std::ranges::stable_partition(documents, &TDocument::HasFocus);
    if (!AskToClose(documents, [&] { return MayClose(documents); }))
        return false;
    for (TDocument* document : documents)
        if (Holds(Documents(), document))
            Leave(*document);
    return std::ranges::all_of(onLoan, [&](TDocument* document) { // which may have been lent to one of these
        return !Holds(Documents(), document) || IsOnLoan(document) || CloseDocument(*document);
    });
}

bool MtgDocManager::StoreDocuments()
{
    return std::ranges::all_of(std::vector(Documents()), [&](TDocument* document) {
        return !Holds(Documents(), document) || document->NotifyViews(vn::FilesAreRead, true);
    });
}

bool MtgDocManager::EvCloseOtherDocs(uintptr_t, intptr_t stays)
{
    return CloseOtherDocs(reinterpret_cast<const TDocument*>(stays));
}

bool MtgDocManager::IsClearingDesk() const
{
    return Own->ClearingDesk;
}

// Files that get another name, and notes.

void MtgDocManager::CheckMeeting(std::string_view oldName, std::string_view newName, int tool, bool)
{
    const std::string extension(ToolExtension(tool, toolfile::Definition));
    const std::string oldFile = std::string(oldName) + extension, newFile = std::string(newName) + extension;
    UserManager->CheckMeeting(nullptr, oldFile, newFile, tool);
    UpdateMtgAgendas(oldFile, newFile, tool);
    const auto follow = [&](std::string& path) {
        if (const host::PathParts parts = host::SplitPath(path); host::SameNoCase(parts.Name + parts.Ext, oldFile))
            path = parts.Drive + parts.Dir + newFile;
    };
    follow(HomePath);
    if (tool == tool::Agenda) // which tells the actions of its topics itself
        Actions.ForEachPath(follow);
}

void MtgDocManager::UpdateMtgAgendas(std::string_view oldFile, std::string_view newFile, int tool)
{
    if (!TemplateOf(tool::Agenda))
        return;
    const std::string current = Paths().GetPath(true), master = Paths().GetMasterPath(true);
    const auto holdsIt = [&](const std::string& folder) { return host::FileExists(folder + std::string(newFile)); };
    const std::string home = !holdsIt(current) && holdsIt(master) ? master : current;
    // The agendas of sub-meetings name the sets of their master meeting, too.
    std::vector<std::string> folders = {home};
    for (const auto& there : InSubMeetings(*MakeSetManager(tool, home, host::SplitPath(oldFile).Name)))
        folders.push_back(there->GetFolder());
    // Those of the master meeting serve all sub-meetings: they meant this set if nobody else has one of that name.
    if (home != master && !IsElsewhereInMeeting(home, oldFile))
        folders.push_back(master);
    for (const std::string& folder : folders)
        for (const FileInfo& file :
             host::ListFolder(folder, ToolMask(tool::Agenda, toolfile::Definition), host::ListKind::Files))
            if (ToolSetDoc* agenda = file.Size > 0 ? OpenToolDocument(runmode::Hidden, folder + file.Name) : nullptr) {
                agenda->UpdateToolFileName(oldFile, newFile, tool, folder == home);
                CloseDocument(*agenda);
            }
}

bool MtgDocManager::RunNotes(std::string_view path, ChildProcess& editor)
{
    if (host::SplitPath(path).Name.empty()) {
        App.DoMessage(text::DevelopmentPrompt,
                      {path.empty() ? "No document path specified" : "No file name in document path"});
        return false;
    }
    if (!MayUseFolder(MainWindow(), host::FolderOf(path)))
        return false;
    if (FileInfo info; host::GetFileInfo(path, info) == FileError::NotFound)
        host::ReplaceFile(path, "NOTES:\r\n-------\r\n\r\n");
    return App.RunNotePad(path, editor);
}
