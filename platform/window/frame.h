#pragma once
// Main windows: a frame with a client window inside, bars around it, and children of the multiple-document kind.

#include "platform/window/gadgets.h"
#include "platform/window/menu.h"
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
    bool HasMenu() const { return !Menu().IsEmpty(); }
    void SetAccelerators(TAccelerators table);
    const TAccelerators& Accelerators() const;
    virtual std::string GetHintText(uint32_t command, bool toolTip);

    void SetupWindow() override;
    bool CanClose() override;
    bool Find(TMessage& message) override;
    bool PreProcessMsg(TMessage& message) override; // accelerators
    bool IdleAction(long count) override;

    // Covers the whole screen without border, and the exact way back: position, size, zoomed or minimized.
    void EnterFullScreen();
    void LeaveFullScreen();
    bool IsFullScreen() const;
    TRect NormalBounds() const; // when neither zoomed, minimized nor full screen

protected:
    virtual void Layout(); // the client window fills the frame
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
    struct Bar
    {
        TWindow* Window;
        Location Where;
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
    void Maximize();
    void Restore();
    void SetThickFrame(bool on); // without: a thin border, and it can't be sized
    void SetMinimizeBox(bool on);

    bool Find(TMessage& message) override;
    void CloseWindow(int result = 0) override;

protected:
    QWidget* MakeWidget(QWidget* parent) override;
};

class TMDIClient : public TWindow
{
public:
    explicit TMDIClient(TModule* module = nullptr);

    TMDIChild* ActiveChild() const;
    std::vector<TMDIChild*> MdiChildren() const; // in the order of their creation
    virtual bool CloseChildren();                // false when one refused; then none has closed
    void Cascade();
    void Tile(bool horizontal);
    void ArrangeIcons();
    void NextChild(bool backwards = false);

    bool Find(TMessage& message) override;

protected:
    QWidget* MakeWidget(QWidget* parent) override;
};

// The main frame. What neither the focused window, its parents nor the frame answer goes to the application object.
class TDecoratedMDIFrame : public TDecoratedFrame
{
public:
    TDecoratedMDIFrame(std::string_view title, const TMenu& menu, TMDIClient* client, bool trackMenuSelection = false,
                       TModule* module = nullptr);

    TMDIClient* MdiClient() const;
    void MergeChildMenu(const TMenu* child); // null: the frame's own menu again
    void SetMenuBarShown(bool on);           // what is merged meanwhile shows when the bar comes back
    bool IsMenuBarShown() const;

    bool Find(TMessage& message) override;
    bool CanClose() override;
};

// Commands that the frame and its client answer by themselves.
namespace cmd {
inline constexpr uint32_t Exit = 24310;
inline constexpr uint32_t Undo = 24321, Cut = 24322, Copy = 24323, Paste = 24324, Delete = 24325, Clear = 24326;
inline constexpr uint32_t CascadeChildren = 24361, TileChildren = 24362, TileChildrenHoriz = 24363,
                          ArrangeIcons = 24364, CloseChildren = 24365, CreateChild = 24366;
inline constexpr uint32_t FirstChild = 4000; // the list of open children in the window menu
} // namespace cmd
