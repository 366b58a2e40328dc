#pragma once
// Documents, their views, and the templates by which the document manager makes both. Knows files only by path.

#include "platform/window/window.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class TDocManager;
class TDocument;
class TView;

// Events that every view may get; a program's own have other numbers.
namespace vn {
inline constexpr uint32_t ViewOpened = 1, ViewClosed = 2, DocOpened = 3, DocClosed = 4;
inline constexpr uint32_t Commit = 5;    // store what is edited; false: it can't be
inline constexpr uint32_t Revert = 6;    // show the document's state again
inline constexpr uint32_t IsDirty = 7;   // true: holds changes
inline constexpr uint32_t StaysOpen = 9; // it had agreed to close, and then somebody else did not
inline constexpr uint32_t IsKept = 10;   // asks about unsaved edits; true: the person keeps the view open
} // namespace vn

class TView
{
public:
    explicit TView(TDocument& document);
    virtual ~TView();
    TView(const TView&) = delete;
    TView& operator=(const TView&) = delete;

    TDocument& Document() const { return *Doc; }
    bool IsOK() const { return Valid; }
    void NotOK() { Valid = false; } // in a constructor: this view is never shown

    virtual std::string GetViewName() { return "Window View"; }
    virtual TWindow* GetWindow() { return nullptr; }
    virtual bool SetDocTitle(std::string_view docName, int index);
    virtual bool FindView(TMessage& message) { return false; } // its table of OnView rows

    // Sends one event; a view that does not handle it answers `otherwise`.
    bool Notice(uint32_t event, intptr_t item, bool otherwise);

protected:
    void LeaveDocument(); // the last one that leaves may take the document with it

private:
    friend class TDocument;
    TDocument* Doc;
    bool Valid = true; // a view that was never shown leaves without notice
    bool Left = false;
};

// A view that is a window. Its table holds OnView rows beside the others.
class TWindowView : public TWindow, public TView
{
public:
    explicit TWindowView(TDocument& document, TWindow* parent = nullptr);
    ~TWindowView() override;

    TWindow* GetWindow() override { return this; }
    bool SetDocTitle(std::string_view docName, int index) override;
    void SetTitle(std::string_view title) override; // the frame around it bears the title too
    bool FindView(TMessage& message) override { return Find(message); }
    bool CanClose() override; // the last view of a document asks it
    void CleanupWindow() override;
};

enum class TemplateFlags : uint32_t
{
    None = 0,
    ReadOnly = 0x0001, // its documents are opened to be looked at
    Hidden = 0x02000000,      // not offered when a person chooses
    NewDocument = 0x04000000, // begins an empty document instead of asking for a file
    AutoOpen = 0x08000000,    // opens the document when it is made
    NoAutoView = 0x20000000,  // makes no view by itself
    AutoDelete = 0x40000000,  // the document goes with its last view
    Selected = 0x01000000,
};
constexpr TemplateFlags operator|(TemplateFlags a, TemplateFlags b)
{
    return TemplateFlags(uint32_t(a) | uint32_t(b));
}
constexpr bool Has(TemplateFlags all, TemplateFlags one)
{
    return (uint32_t(all) & uint32_t(one)) == uint32_t(one);
}

struct TDocTemplate
{
    std::string Filter;      // "*.WQM"; several with semicolons
    std::string Description; // what a person reads
    std::string Directory, DefaultExt;
    TemplateFlags Flags = TemplateFlags::None;
    std::function<TDocument*(TDocManager&)> MakeDocument;
    std::function<TView*(TDocument&)> MakeView; // may answer a view that is not OK: it is dropped

    bool Matches(std::string_view path) const;
    bool IsVisible() const { return !Has(Flags, TemplateFlags::Hidden); }
};

enum class OpenMode
{
    Read,
    ReadWrite,
    Create
};

class TDocument
{
public:
    explicit TDocument(TDocManager& manager, TDocument* parent = nullptr);
    virtual ~TDocument();
    TDocument(const TDocument&) = delete;
    TDocument& operator=(const TDocument&) = delete;

    virtual bool InitDoc() { return true; } // before it is opened or shown; false: nothing comes of it
    virtual bool Open(OpenMode mode, std::string_view path = {});
    virtual bool Close();
    virtual bool Commit(bool force = false); // asks the views to store first
    virtual bool Revert(bool clear = false);
    virtual bool IsOpen();
    virtual bool IsDirty(); // itself or one of its views
    virtual bool CanClose();
    virtual void SetTitle(std::string_view title);
    virtual bool SetDocPath(std::string_view path);
    const std::string& Title() const { return Caption; }
    const std::string& DocPath() const { return Path; }
    void SetDirty(bool dirty) { Dirty = dirty; }

    TDocManager& DocManager() const { return *Manager; }
    const TDocTemplate* Template() const { return Made; }
    void SetTemplate(const TDocTemplate* made) { Made = made; }
    const std::vector<TView*>& Views() const { return Shown; }
    bool HasFocus() const; // one of its views has it

    // Asks all views, also after one has said no; true when all agree. Views may close meanwhile.
    bool NotifyViews(uint32_t event, intptr_t item = 0, const TView* except = nullptr);
    bool ViewsAgree(uint32_t event); // one after the other, until one refuses
    // The first view that answers true.
    TView* QueryViews(uint32_t event, intptr_t item = 0, const TView* except = nullptr);

private:
    friend class TView;
    friend class TDocManager;
    TDocManager* Manager;
    const TDocTemplate* Made = nullptr;
    std::vector<TView*> Shown;
    std::string Caption, Path;
    bool Dirty = false;
    bool Opened = false;
    bool Leaving = false;
    int Birth; // see TWindow: memory goes when that loop turns again
};

// Makes, finds and closes documents. Tells the application what happened with the messages below.
class TDocManager
{
public:
    explicit TDocManager(TApplication* application = nullptr);
    virtual ~TDocManager(); // frees the documents
    TDocManager(const TDocManager&) = delete;
    TDocManager& operator=(const TDocManager&) = delete;

    void AddTemplate(const TDocTemplate* made); // outlives the manager
    const std::vector<const TDocTemplate*>& Templates() const { return Known; }
    virtual const TDocTemplate* MatchTemplate(std::string_view path);

    const std::vector<TDocument*>& Documents() const { return Open; }
    TDocument* FindDocument(std::string_view path) const;
    virtual TDocument* GetCurrentDoc(); // the one whose view has the focus

    virtual TDocument* CreateDoc(const TDocTemplate& made, std::string_view path = {}, TDocument* parent = nullptr,
                                 TemplateFlags flags = TemplateFlags::None);
    virtual TView* CreateView(TDocument& document, const TDocTemplate* made = nullptr);
    virtual bool InitDoc(TDocument& document, std::string_view path, TemplateFlags flags);
    virtual void PostDocError(TDocument& document, uint32_t text);
    virtual bool CloseDocument(TDocument& document); // asks it first
    void CloseAll();                                 // without asking
    bool CanCloseViewsIn(TWindow& window);           // asks the window, then each document with a view in it, once
    // Unsaved edits come first, as `agree` may end what can't be taken up again. If one refuses, all stay as they were.
    bool AskToClose(std::vector<TDocument*> documents, const std::function<bool()>& agree);
    bool AsksToClose() const { return IsAsking; } // a question of one view is no reason for another to store

    virtual bool Find(TMessage& message);
    TApplication* Application() const { return App; }

protected:
    virtual bool MayClose(TDocument& document); // asks it and its views
    void Leave(TDocument& document);

private:
    friend class TDocument;
    friend class TView;
    friend class TWindowView;
    void Forget(TDocument& document);
    void ViewGone(TDocument& document, TView& view);
    void Tell(uint32_t event, void* subject);
    TApplication* App;
    std::vector<const TDocTemplate*> Known;
    std::vector<TDocument*> Open;
    bool AsksDocuments = false; // itself, in place of their views
    bool IsAsking = false;
};

// Sent to the main window, and so to the application; the document or view lies in the second parameter.
namespace msg {
inline constexpr uint32_t DocCreated = 0x3E0, DocClosed = 0x3E1, DocRenamed = 0x3E2, ViewCreated = 0x3E3,
                          ViewClosed = 0x3E4;
} // namespace msg
