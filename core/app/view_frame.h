#pragma once
// The client of the main window, and the child windows that it holds around each view.

#include "platform/window/frames/frame.h"
#include "records/settings.h"

#include <vector>

class TControlBar;
class zt5xbaseFrame;

// Told to the view in a child window.
namespace msg {
inline constexpr uint32_t ViewActivated = 31259; // first parameter: handle of the window that was active, or 0
inline constexpr uint32_t ViewDeactivated = 31276;
inline constexpr uint32_t ViewClosing = 31279;
} // namespace msg

class zt5xbaseMDIClient : public TMDIClient
{
public:
    using TMDIClient::TMDIClient;
    int OpenViews = 0;

    void SetHint(std::string text); // what to do next; stands there while no window is open
    void SetupWindow() override;
    void Paint(TDC& dc, bool erase, const TRect& area) override;
    bool CloseChildren() override; // when every view of the program agrees
    bool Find(TMessage& message) override;

private:
    void EvDropFiles(TDropEvent& event);
    intptr_t EvEraseBackground();

    std::string Hint;
};

class baseMDIChild : public TMDIChild
{
public:
    baseMDIChild(TMDIClient& client, TWindow* view, zt5xbaseFrame& frame);

    // Commands of the buttons that the frame's tool bar shows while this window is active; 0 leaves a gap.
    std::vector<uint32_t> ToolIds;
    void AddToolBar(TControlBar& bar);
    void ShowToolBar(const ShowBars& bars);
    void childBarEnable(TCommandEnabler& enabler); // works in the active child alone
    void SetHelpCtx(uint32_t id) { SetHelpContext(id); }

    // Show time: fills the client, without frame and scroll bars.
    void SetPresented(bool on);

    void SetupWindow() override;
    bool Find(TMessage& message) override;

private:
    void EvActivate(TMdiActivateEvent& event);
    void EvClose();
    void EvHelp(THelpInfo& info);
    void EvGetMinMaxInfo(TMinMaxEvent& event);

    zt5xbaseFrame& Main;
    TControlBar* EditBar = nullptr;
    bool EditBarShown, EditBarTop;
    WindowStyle HiddenBars = WindowStyle::None; // the view's scroll bars while it is presented
};
