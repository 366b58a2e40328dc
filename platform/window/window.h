#pragma once
// A window: it answers numbered messages, draws itself, holds its children.
//
// Life: the constructor makes the object and enters it with its parent, `Create` makes the window on the screen and
// calls `SetupWindow`, which creates the children made so far. Closing asks `CanClose`, runs `CleanupWindow` at once
// with all its effects, and frees the memory once the event loop in which the window was born turns again: nothing
// dies inside its own handler. A parent frees its children; a child that is a member of its parent's class is freed
// by C++ and must not be closed on its own.

#include "platform/draw/dc.h"
#include "platform/window/message.h"

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

class QWidget;
class TApplication;
class TModule;
class TScroller;

enum class WindowStyle : uint32_t
{
    None = 0,
    Visible = 1 << 0,
    Disabled = 1 << 1,
    TabStop = 1 << 2,    // the Tab key reaches it
    Group = 1 << 3,      // begins a group for the arrow keys
    Border = 1 << 4,     // a thin line around
    SunkenEdge = 1 << 5, // the frame of an edit field
    VScroll = 1 << 6,    // has the bar, shown while there is something to scroll
    HScroll = 1 << 7,
    Caption = 1 << 8,    // from here on: of windows of their own (no child)
    ThickFrame = 1 << 9, // can be sized
    SystemMenu = 1 << 10,
    MinimizeBox = 1 << 11,
    MaximizeBox = 1 << 12,
    Popup = 1 << 13, // no frame at all
    TopMost = 1 << 14,
    AcceptFiles = 1 << 15,
    Overlapped = Caption | ThickFrame | SystemMenu | MinimizeBox | MaximizeBox,
};
constexpr WindowStyle operator|(WindowStyle a, WindowStyle b)
{
    return WindowStyle(uint32_t(a) | uint32_t(b));
}
constexpr WindowStyle operator&(WindowStyle a, WindowStyle b)
{
    return WindowStyle(uint32_t(a) & uint32_t(b));
}
constexpr WindowStyle operator~(WindowStyle a)
{
    return WindowStyle(~uint32_t(a));
}
constexpr bool Has(WindowStyle all, WindowStyle one)
{
    return (all & one) == one;
}

enum class ShowAs
{
    Hidden,
    Normal,
    NoActivate,
    Minimized,
    Maximized
};
enum class ScrollBar
{
    Horizontal,
    Vertical
};
enum class CursorShape
{
    Arrow,
    Wait,
    IBeam,
    Cross,
    SizeWE,
    SizeNS,
    SizeAll,
    Hand,
    No,
    ColumnWidth,
    RowHeight
};

struct TScrollInfo
{
    int Min = 0, Max = 0; // the highest position is Max
    int Page = 1;         // how much is seen at once
    int Line = 1;
    int Position = 0;
};

class TWindow
{
public:
    explicit TWindow(TWindow* parent = nullptr, std::string_view title = {}, TModule* module = nullptr);
    virtual ~TWindow();
    TWindow(const TWindow&) = delete;
    TWindow& operator=(const TWindow&) = delete;

    // Who it is.
    TWindowHandle Handle() const;
    static TWindow* FromHandle(TWindowHandle handle); // null when it is gone
    template <class T>
    static T* FromHandle(TWindowHandle handle)
    {
        return dynamic_cast<T*>(FromHandle(handle));
    }
    uint32_t Id() const;
    void SetId(uint32_t id);
    TWindow* Parent() const;
    TApplication* Application() const;
    TModule* Module() const;
    virtual std::string GetClassName() { return "TWindow"; }
    const std::vector<TWindow*>& Children() const; // in tab order, which is the order of creation unless changed
    TWindow* ChildWithId(uint32_t id) const;
    bool IsChildOf(const TWindow* ancestor) const;
    void SetParent(TWindow* parent); // moves a created window too, a dialog's panel among them
    void SetTabAfter(TWindow* sibling);

    // Its life.
    virtual bool Create();
    bool IsCreated() const;
    virtual void SetupWindow();
    virtual void CleanupWindow();
    virtual bool CanClose();                  // asks the children
    virtual void CloseWindow(int result = 0); // when CanClose agrees
    virtual void Destroy(int result = 0);     // without asking
    bool IsClosing() const; // Destroy has begun, here or around it: no more events; the memory goes later

    // Messages. `Send` runs at once, answers, and may carry pointers. `Post` is queued for all windows together.
    virtual bool Find(TMessage& message);
    void Deliver(TMessage& message); // to `Find`, else what the host does by itself
    intptr_t Send(uint32_t id, uintptr_t param1 = 0, intptr_t param2 = 0);
    template <class Event>
    intptr_t SendEvent(uint32_t id, Event& event, uintptr_t param1 = 0)
    {
        TMessage message{.Id = id, .Param1 = param1, .Event = &event};
        Deliver(message);
        return message.Result;
    }
    void Post(uint32_t id, TNumber param1 = {}, TNumber param2 = {}) { PostTo(Handle(), id, param1, param2); }
    static void PostTo(TWindowHandle window, uint32_t id, TNumber param1 = {}, TNumber param2 = {}); // from any thread
    // Commands go to the window, then up through its parents to the main window and the application.
    bool SendCommand(uint32_t command);
    void PostCommand(uint32_t command) { PostCommandTo(Handle(), command); }
    static void PostCommandTo(TWindowHandle window, uint32_t command);
    bool AskEnabler(TCommandEnabler& enabler);
    // A control tells its parent; posted windows of `Any` kind may call it too.
    intptr_t Notify(int code, intptr_t param2 = 0);
    // Inside a handler: what the host would do by itself with the message.
    intptr_t DefaultProcessing();
    // Sees keys and clicks of this window and all below it first; true keeps them from going on.
    virtual bool PreProcessMsg(TMessage& message);
    // Asked when the queue is empty; true while it wants to be asked again at once.
    virtual bool IdleAction(long count);

    // How it looks.
    WindowStyle Style() const;
    void SetStyle(WindowStyle style); // before or after Create
    void ChangeStyle(WindowStyle remove, WindowStyle add) { SetStyle((Style() & ~remove) | add); }
    std::string Title() const;
    virtual void SetTitle(std::string_view title);
    void SetIcon(uint32_t picture);
    void Show(ShowAs how = ShowAs::Normal);
    void Hide() { Show(ShowAs::Hidden); }
    bool IsVisible() const; // and all its parents
    bool IsShown() const;   // its own switch
    void Enable(bool on = true);
    bool IsEnabled() const;
    bool IsMinimized() const;
    bool IsMaximized() const;
    void SetFont(const TFont& font);
    const TFont& Font() const;
    void SetBackground(TColor color);
    void BringToTop(); // before the others; one of its own comes back when it is minimized

    // Where it is. `Bounds` lie in the parent's client, or on the screen for a window of its own.
    TRect Bounds() const; // with frame
    void SetBounds(const TRect& bounds);
    void MoveTo(TPoint at);
    void SetSize(TSize size);
    TRect ClientRect() const; // from (0, 0)
    TSize FrameSize() const;  // what the frame adds to the client
    TRect ScreenRect() const;
    TPoint FromScreen(TPoint screen) const;

    // Drawing. `Paint` gets what must be drawn anew; the rest is clipped away.
    virtual void Paint(TDC& dc, bool erase, const TRect& area);
    void Invalidate(bool erase = true);
    void Invalidate(const TRect& area, bool erase = true);
    void Update();           // paints now what is invalid, also in a window that has just opened
    void SetRedraw(bool on); // while off nothing is painted; nests
    void ScrollContent(int dx, int dy, const TRect& area);
    TBitmap Picture(); // as it looks now

    // Keys and mouse.
    void SetFocus();
    bool HasFocus() const;
    static TWindow* FocusWindow();
    static TWindow* ActiveWindow();
    void SetCapture();
    void ReleaseCapture();
    bool HasCapture() const;
    void SetCursor(CursorShape shape);
    void SetTimer(uint32_t number, int milliseconds); // sends msg::Timer again and again
    void KillTimer(uint32_t number);

    // Scroll bars of the window's own.
    void SetScroll(ScrollBar bar, const TScrollInfo& info);
    TScrollInfo Scroll(ScrollBar bar) const;
    void SetScrollPosition(ScrollBar bar, int position);
    TScroller* Scroller() const;
    void SetScroller(std::unique_ptr<TScroller> scroller);

    // Help for this window and all below it that have none of their own.
    void SetHelpContext(uint32_t id);
    uint32_t HelpContext() const;

    struct Impl;
    Impl& Data() const { return *State; }

protected:
    // The toolkit's widget for this window; controls make their own kind.
    virtual QWidget* MakeWidget(QWidget* parent);

private:
    std::unique_ptr<Impl> State;
};
