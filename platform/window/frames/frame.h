#pragma once
// Main windows: a frame with a client window inside, bars around it, and children of the multiple-document kind.

#include "platform/window/frames/gadgets.h"
#include "platform/window/frames/menu.h"
#include "platform/window/window.h"

#include <memory>
#include <string>
#include <vector>

// A window with a menu whose client window fills it.
class TFrameWindow : public TWindow
{
public:
    TFrameWindow(TWindow* parent, std::string_view title, TWindow* client = nullptr, TModule* module = nullptr);
    ~TFrameWindow() override;

    TWindow* ClientWindow() const;
    virtual void SetClientWindow(TWindow* client);

    void SetMenu(TMenu menu);
    const TMenu& Menu() const;
    const TMenu& ShownMenu() const; // in the menu bar, with what a child has put into it
    void SetAccelerators(TAccelerators table);
    virtual std::string GetHintText(uint32_t command, bool toolTip);

    virtual void RefreshMenu(); // shows what belongs into the menu bar
    // The menu bar hides and shows apart from what is in it.
    void SetMenuBarShown(bool on);
    bool IsMenuBarShown() const;
    // Where the commands of menus, bars and keys begin their way: the focus, or the window last worked in.
    virtual TWindow* CommandTarget();

    void SetupWindow() override;
    bool Find(TMessage& message) override;
    bool PreProcessMsg(TMessage& message) override; // accelerators

    // Covers the whole screen without border, and the exact way back: position, size, zoomed or minimized.
    void EnterFullScreen();
    void LeaveFullScreen();
    bool IsFullScreen() const;

protected:
    virtual void Layout();        // the client window fills the frame
    TWindow* FocusInside() const; // null while a dialog or another window has the focus
    void ShowMenu(TMenu menu);
    QWidget* MakeWidget(QWidget* parent) override;
    void EvSetFocus();
    void CmExit();
    struct FrameImpl;
    std::unique_ptr<FrameImpl> Frame;
};

// A frame with bars above and below its client. A command with a bar's window number shows and hides that bar.
class TDecoratedFrame : public TFrameWindow
{
public:
    enum class Location
    {
        Top,
        Bottom
    };
    TDecoratedFrame(TWindow* parent, std::string_view title, TWindow* client = nullptr, bool trackMenuSelection = false,
                    TModule* module = nullptr);

    void Insert(TWindow& bar, Location where = Location::Top); // once more: moves it
    TStatusBar* StatusBar() const;

    bool Find(TMessage& message) override;
    void Layout() override;

protected:
    void EvMenuSelect(uintptr_t command, intptr_t);
    struct Bar
    {
        TWindowHandle Handle;
        Location Where;
        TWindow* Window() const { return FromHandle(Handle); } // null when it is gone
    };
    std::vector<Bar> Bars;
    bool TrackMenu = false;
};

class TMDIClient;

// A child window of the multiple-document kind: title, frame and bars of its own inside the client of the main frame.
class TMDIChild : public TDecoratedFrame
{
public:
    TMDIChild(TMDIClient& client, std::string_view title, TWindow* clientWindow);

    TMDIClient& MdiClient() const;
    void Activate();
    void Maximize(); // fills the client; whichever child becomes active next does so, too
    void Minimize();
    void Restore();
    void SetThickFrame(bool on); // without: a thin border, and it can't be sized
    void SetMinimizeBox(bool on);

    void SetupWindow() override;
    bool Find(TMessage& message) override;
    bool PreProcessMsg(TMessage& message) override;
    void RefreshMenu() override; // in the main window, when this child is active
    void SetTitle(std::string_view title) override;
    void TakeFocus(); // the window in it that had it last

protected:
    QWidget* MakeWidget(QWidget* parent) override;
    void EvMdiActivate(TMdiActivateEvent& event); // the focus comes in
    void EvShow(uintptr_t shown, intptr_t);
    void EvParentNotify();

private:
    void SetState(ShowAs state);
    void SetFrame(WindowStyle part, bool on);
};

class TMDIClient : public TWindow
{
public:
    explicit TMDIClient(TModule* module = nullptr);

    TMDIChild* ActiveChild() const;
    std::vector<TMDIChild*> MdiChildren() const; // in the order of their creation
    std::vector<TMDIChild*> ShownChildren() const;
    virtual bool CloseChildren(); // false when one refused; then none has closed
    void Cascade();
    void Tile(bool horizontal);
    void NextChild(bool backwards = false);

    void SetupWindow() override;
    bool Find(TMessage& message) override;

protected:
    void EvSize();
    void EvSetFocus();
    void CmTile();
    void CmTileHorizontal();
    void CeHasChildren(TCommandEnabler& enabler);

private:
    friend class TMDIChild;
    std::vector<TMDIChild*> ChildrenToArrange() const;
    TRect PlaceFor(size_t number) const;
    void SetActive(TMDIChild* child);
    void StepBack(const TMDIChild& gone);
    std::vector<TWindowHandle> Used; // the last one most recently
    TWindowHandle Active{};
    bool Filled = false; // by the child that was active before
};

// The main frame. What neither the focused window, its parents nor the frame answer goes to the application object.
// The active child's menu merges into the frame's own.
class TDecoratedMDIFrame : public TDecoratedFrame
{
public:
    TDecoratedMDIFrame(std::string_view title, TMenu menu, TMDIClient* client, bool trackMenuSelection = false,
                       TModule* module = nullptr);

    TMDIClient* MdiClient() const;
    void RefreshMenu() override; // with the active child's merged in
    bool Find(TMessage& message) override;

    TWindow* CommandTarget() override;
    bool PreProcessMsg(TMessage& message) override; // keys that change the child
    void SetTitle(std::string_view title) override;
    void ShowChildState(); // title and buttons of a child that fills the client
};

// Commands that the frame and its client answer by themselves.
namespace cmd {
inline constexpr uint32_t Exit = 24310;
inline constexpr uint32_t Undo = 24321, Cut = 24322, Copy = 24323, Paste = 24324, Delete = 24325, Clear = 24326;
inline constexpr uint32_t CascadeChildren = 24361, TileChildren = 24362, TileChildrenHoriz = 24363,
                          CloseChildren = 24365;
} // namespace cmd
