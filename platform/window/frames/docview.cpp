/*
 * Ties documents to the views that show them and to the manager that makes and closes both. A view
 * enters its document's list when it is constructed and leaves it through LeaveDocument, after
 * which the manager may close the document too. CreateDoc makes a document, gives it its path,
 * opens it and makes a view, and gives up when a step fails. Closing asks first, through
 * AskToClose, and then goes through Leave, which ends the view windows and puts off freeing the
 * memory. Handlers may close views while they are being asked, so the loops that send events to
 * views run over a copy of the list and look each view up again.
 */
#include "platform/window/frames/docview.h"

#include "platform/host/files/paths.h"
#include "platform/host/text.h"
#include "platform/qt/host.h"
#include "platform/window/application.h"
#include "platform/window/frames/frame.h"

#include <algorithm>
#include <utility>

// Views.

TView::TView(TDocument& document) : Doc(&document)
{
    document.Shown.push_back(this);
}

TView::~TView()
{
    LeaveDocument();
}

// Takes effect once per view. A window view comes here from CleanupWindow and again from ~TView,
// and ~TDocument sets the flag itself for views that outlive it.
void TView::LeaveDocument()
{
    if (std::exchange(Left, true))
        return; // the document may be gone by now
    // Off the list before the manager hears of it: ViewGone takes an empty list to mean that the
    // last view has left.
    std::erase(Doc->Shown, this);
    if (Valid)
        Doc->DocManager().ViewGone(*Doc, *this);
}

bool TView::SetDocTitle(std::string_view, int)
{
    return false;
}

// `otherwise` counts when FindView finds no handler. NotifyViews passes true, so silence agrees;
// QueryViews passes false, so silence is a no.
bool TView::Notice(uint32_t event, intptr_t item, bool otherwise)
{
    TMessage message{.What = TMessage::Kind::View, .Id = event, .Param2 = item, .Result = true};
    return FindView(message) ? message.Result != 0 : otherwise;
}

TWindowView::TWindowView(TDocument& document, TWindow* parent) : TWindow(parent), TView(document) {}

TWindowView::~TWindowView() = default;

bool TWindowView::SetDocTitle(std::string_view docName, int index)
{
    // For a document named "a.txt" and the default view name, index 1 gives "a.txt: Window View"
    // and index 2 gives "a.txt: Window View 2".
    std::string title = std::string(docName) + ": " + GetViewName();
    if (index > 1)
        title += " " + std::to_string(index);
    SetTitle(title);
    return true;
}

void TWindowView::SetTitle(std::string_view title)
{
    TWindow::SetTitle(title);
    if (auto* frame = dynamic_cast<TFrameWindow*>(Parent()))
        frame->SetTitle(title);
}

bool TWindowView::CanClose()
{
    // While CanCloseViewsIn asks the window, AsksDocuments is set and the view leaves its document
    // out of it. The manager asks afterwards, because two views closing together would each see
    // the other and neither would ask.
    if (!TWindow::CanClose())
        return false;
    // A hidden view keeps its document alive, so only the very last one asks it.
    return Document().DocManager().AsksDocuments || Document().Views().size() > 1 || Document().CanClose();
}

void TWindowView::CleanupWindow()
{
    // The window's own cleanup goes first, as leaving may close the whole document when its
    // template says AutoDelete.
    TWindow::CleanupWindow();
    LeaveDocument();
}

// Templates.

bool TDocTemplate::Matches(std::string_view path) const
{
    // The folder plays no part. With "*.WQM;*.TXT" the first turn tries the 5 characters before
    // the semicolon and removes 6; the second finds no semicolon, tries the rest and removes 5,
    // which ends the loop. An empty filter matches nothing.
    host::PathParts parts = host::SplitPath(path);
    std::string_view masks = Filter;
    while (!masks.empty()) {
        size_t end = std::min(masks.find(';'), masks.size());
        if (host::MatchMask(parts.Name + parts.Ext, masks.substr(0, end)))
            return true;
        masks.remove_prefix(std::min(end + 1, masks.size()));
    }
    return false;
}

// Documents.

TDocument::TDocument(TDocManager& manager, TDocument*) : Manager(&manager), Birth(host::CurrentLoop())
{
    manager.Open.push_back(this);
}

TDocument::~TDocument()
{
    if (!Leaving) // else the manager may be gone already
        Manager->Forget(*this);
    // Views that are windows go with their parents; they must not speak with this document any more.
    for (TView* view : std::exchange(Shown, {})) {
        // Set before the delete, so that the view's destructor turns back at once and touches
        // neither the list nor the manager.
        view->Left = true;
        if (!view->GetWindow())
            delete view;
    }
}

bool TDocument::Open(OpenMode, std::string_view path)
{
    if (!path.empty())
        SetDocPath(path);
    Opened = true;
    return true;
}
bool TDocument::Close()
{
    Opened = false;
    return true;
}
bool TDocument::Commit(bool)
{
    // Every view is told, even after one refuses. On false some may therefore have stored already,
    // and the document still counts as dirty.
    if (!NotifyViews(vn::Commit))
        return false;
    Dirty = false;
    return true;
}
bool TDocument::Revert(bool clear)
{
    if (!NotifyViews(vn::Revert, clear))
        return false;
    Dirty = false;
    return true;
}
bool TDocument::IsOpen()
{
    return Opened;
}
bool TDocument::IsDirty()
{
    return Dirty || QueryViews(vn::IsDirty);
}
bool TDocument::CanClose()
{
    return true;
}

void TDocument::SetTitle(std::string_view title)
{
    Caption = title;
    int index = 0;
    // A number is used up when a view takes the title. If the first of three views answers false,
    // the other two get 1 and 2.
    for (TView* view : std::vector(Shown))
        if (view->SetDocTitle(Caption, index + 1))
            ++index;
}

bool TDocument::SetDocPath(std::string_view path)
{
    if (Path == path)
        return true;
    Path = path;
    host::PathParts parts = host::SplitPath(path);
    SetTitle(parts.Name + parts.Ext);
    // Sent for the first path too, so for a document made with a path it comes before DocCreated.
    Manager->Tell(msg::DocRenamed, this);
    return true;
}

bool TDocument::HasFocus() const
{
    // The focus may be in the view's window or in a child of it. Views without a window don't
    // count.
    TWindow* focus = TWindow::FocusWindow();
    return focus && std::any_of(Shown.begin(), Shown.end(), [&](TView* view) {
               return view->GetWindow() && (view->GetWindow() == focus || focus->IsChildOf(view->GetWindow()));
           });
}

bool TDocument::NotifyViews(uint32_t event, intptr_t item, const TView* except)
{
    bool agreed = true;
    // The lookup compares pointers before the view is touched, since an earlier handler may have
    // deleted it. Views added meanwhile are not in the copy and are not asked.
    for (TView* view : std::vector(Shown))
        if (view != except && std::find(Shown.begin(), Shown.end(), view) != Shown.end())
            agreed &= view->Notice(event, item, true);
    return agreed;
}

bool TDocument::ViewsAgree(uint32_t event)
{
    // A view that has gone meanwhile counts as agreeing, so it can't hold up the others.
    return std::ranges::all_of(std::vector(Shown), [&](TView* view) {
        return std::ranges::find(Shown, view) == Shown.end() || view->Notice(event, 0, true);
    });
}

TView* TDocument::QueryViews(uint32_t event, intptr_t item, const TView* except)
{
    for (TView* view : std::vector(Shown))
        if (view != except && std::find(Shown.begin(), Shown.end(), view) != Shown.end() &&
            view->Notice(event, item, false))
            return view;
    return nullptr;
}

// The manager.

TDocManager::TDocManager(TApplication* application) : App(application) {}

TDocManager::~TDocManager()
{
    // Each document's destructor calls Forget, which takes it out of Open; that is what ends this
    // loop.
    while (!Open.empty())
        delete Open.back();
}

void TDocManager::Tell(uint32_t event, void* subject)
{
    TWindow* main = App ? App->MainWindow() : nullptr;
    if (main)
        main->Send(event, 0, reinterpret_cast<intptr_t>(subject));
}

void TDocManager::AddTemplate(const TDocTemplate* made)
{
    Known.push_back(made);
}

const TDocTemplate* TDocManager::MatchTemplate(std::string_view path)
{
    // The order of AddTemplate decides when several filters match.
    for (const TDocTemplate* made : Known)
        if (made->IsVisible() && made->Matches(path))
            return made;
    return nullptr;
}

TDocument* TDocManager::FindDocument(std::string_view path) const
{
    // Both sides are made full paths, so a relative path finds a document opened by its absolute
    // one. Documents without a path are passed over.
    std::string full = host::FullPath(path);
    for (TDocument* document : Open)
        if (!document->DocPath().empty() && host::SameNoCase(host::FullPath(document->DocPath()), full))
            return document;
    return nullptr;
}

TDocument* TDocManager::GetCurrentDoc()
{
    for (TDocument* document : Open)
        if (document->HasFocus())
            return document;
    return nullptr;
}

TDocument* TDocManager::CreateDoc(const TDocTemplate& made, std::string_view path, TDocument*, TemplateFlags flags)
{
    TDocument* document = made.MakeDocument(*this);
    if (!document)
        return nullptr;
    document->SetTemplate(&made);
    // The caller's flags add to those of the template; they can't switch one off.
    const bool opened = InitDoc(*document, path, flags | made.Flags);
    if (document->Leaving) // all were closed while it showed a box, and it is buried already
        return nullptr;
    if (!opened) {
        // Nothing has been announced yet, so a plain delete is enough: the destructor takes the
        // document off the manager's list.
        delete document;
        return nullptr;
    }
    Tell(msg::DocCreated, document);
    if (!Has(flags | made.Flags, TemplateFlags::NoAutoView) && !CreateView(*document, &made)) {
        CloseDocument(*document);
        return nullptr;
    }
    return document;
}

bool TDocManager::InitDoc(TDocument& document, std::string_view path, TemplateFlags flags)
{
    // The path is set before the document's own InitDoc, which can then use it.
    if (!path.empty())
        document.SetDocPath(path);
    if (!document.InitDoc())
        return false;
    // NewDocument wins over ReadOnly when both are set. Without AutoOpen the mode is not used and
    // the document stays unopened, which counts as success.
    const OpenMode mode = Has(flags, TemplateFlags::NewDocument) ? OpenMode::Create
                          : Has(flags, TemplateFlags::ReadOnly)  ? OpenMode::Read
                                                                 : OpenMode::ReadWrite;
    return !Has(flags, TemplateFlags::AutoOpen) || document.Open(mode, path);
}

TView* TDocManager::CreateView(TDocument& document, const TDocTemplate* made)
{
    if (!made)
        made = document.Template();
    TView* view = made && made->MakeView ? made->MakeView(document) : nullptr;
    if (!view)
        return nullptr;
    if (!view->IsOK()) {
        // A view that is not OK leaves without ViewGone, so dropping it can't take an AutoDelete
        // document along.
        delete view;
        return nullptr;
    }
    // The view entered the list in its constructor, so the count includes it: a second view gets
    // index 2.
    view->SetDocTitle(document.Title(), int(document.Views().size()));
    Tell(msg::ViewCreated, view);
    return view;
}

void TDocManager::PostDocError(TDocument&, uint32_t) {}

bool TDocManager::CloseDocument(TDocument& document)
{
    if (document.Leaving)
        return true;
    if (!AskToClose({&document}, [&] { return MayClose(document); }))
        return false;
    Leave(document);
    return true;
}

bool TDocManager::MayClose(TDocument& document)
{
    return document.CanClose();
}

void TDocManager::CloseAll()
{
    // A copy, because Leave takes each document out of Open.
    for (TDocument* document : std::vector(Open))
        Leave(*document);
}

namespace {

// Sets a flag for one scope and puts back what was there before, not plain false, so that a
// question inside another leaves the outer one's flag standing. On must be declared before Before,
// whose initializer uses it.
struct Asking
{
    bool& On;
    bool Before = std::exchange(On, true);
    ~Asking() { On = Before; }
};

} // namespace

bool TDocManager::AskToClose(std::vector<TDocument*> documents, const std::function<bool()>& agree)
{
    // A document that was closed while an earlier one was being asked is no longer in Open and
    // keeps nothing.
    const auto isKept = [&](TDocument* document) {
        return std::ranges::find(Open, document) != Open.end() && document->QueryViews(vn::IsKept);
    };
    if (const Asking asking{IsAsking}; std::ranges::none_of(documents, isKept) && agree())
        return true;
    // The flag is already back by now, as its scope ended with the if. All open documents hear
    // this, not just those that were asked.
    for (TDocument* document : std::vector(Open))
        document->NotifyViews(vn::StaysOpen);
    return false;
}

bool TDocManager::CanCloseViewsIn(TWindow& window)
{
    auto isInside = [&](TView* view) { return view->GetWindow() && view->GetWindow()->IsChildOf(&window); };
    return AskToClose(Open, [&] {
        if (const Asking asking{AsksDocuments}; !window.CanClose())
            return false;
        // A document with three views in the window is asked once here, one with none in it not at
        // all.
        return std::ranges::all_of(std::vector(Open), [&](TDocument* document) {
            return std::ranges::none_of(document->Views(), isInside) || document->CanClose();
        });
    });
}

void TDocManager::Leave(TDocument& document)
{
    // Set before any window goes: destroying the last view of an AutoDelete document leads through
    // ViewGone back here, and this ends the circle.
    if (std::exchange(document.Leaving, true))
        return;
    for (TView* view : std::vector(document.Shown))
        if (TWindow* window = view->GetWindow())
            window->Destroy();
    document.Close();
    std::erase(Open, &document);
    // The document is already out of Open but still in memory, so a receiver can read it.
    Tell(msg::DocClosed, &document);
    // Deletion waits because callers may still hold the document; CreateDoc, for one, reads
    // Leaving after InitDoc returns.
    host::Bury(document.Birth, [&document] { delete &document; });
}

void TDocManager::ViewGone(TDocument& document, TView& view)
{
    // Sent while the view still exists, though its document no longer lists it.
    Tell(msg::ViewClosed, &view);
    const TDocTemplate* made = document.Template();
    if (document.Views().empty() && made && Has(made->Flags, TemplateFlags::AutoDelete))
        Leave(document);
}

void TDocManager::Forget(TDocument& document)
{
    std::erase(Open, &document);
}

bool TDocManager::Find(TMessage&)
{
    return false;
}
