#pragma once
// The main window. In design mode a meeting is prepared in ordinary windows; in show time the window covers the screen,
// and the audience sees only the bars that the meeting's show modes allow.

#include "core/app/idle_pointer.h"
#include "core/util/child_process.h"
#include "platform/window/alarm.h"
#include "platform/window/frames/frame.h"
#include "records/settings.h"

#include <memory>
#include <string>
#include <vector>

class ScreenBlankWindow;
class zt5xbaseApp;

namespace msg {
inline constexpr uint32_t SetBlankColor = 31256; // second parameter: a colour
inline constexpr uint32_t ShowModes = 31263;     // what `_AppMode` says applies from now on
} // namespace msg

namespace cmd {
inline constexpr uint32_t BlankScreen = 783, Showtime = 943, DesignMode = 945;
inline constexpr uint32_t InitUserManager = 1191;              // posted once the main window stands
inline constexpr uint32_t StatusLine = 32040, ToolBar = 32041; // show and hide the bar of that number
} // namespace cmd

class zt5xbaseFrame : public TDecoratedMDIFrame
{
public:
    zt5xbaseFrame(zt5xbaseApp& app, std::string_view title, TMDIClient* client, TModule* module);
    ~zt5xbaseFrame() override;

    static std::string ClassName(); // by which other instances find the program
    std::string GetClassName() override { return ClassName(); }

    bool IsShowTime() const { return ShowTime; }
    void FitBlankScreen(); // to a screen of another size
    void MaximizeWindow(); // from one mode to the other, and exactly back

    TControlBar* SetupToolBar();
    void SetStatLine(TStatusBar* bar);
    void UpdateStatusLine();
    void SetDataSource(std::string text);
    void SetViewPrompt(std::string_view) {} // the status line has no field for it
    void ClearViewPrompt() {}
    int GetStatlineHeight() const;
    void ForceStatusBarOn(bool on); // whatever the show modes say

    void EnableHints(bool on);
    void ClearViewGadgets();
    // The buttons of the active view, by their commands; 0 leaves a gap.
    void MergeToolbar(const std::vector<uint32_t>& commands);

    void SetShowModes(const tWAPPMODE0x01_tag& modes);
    void ProcessMouseMsg(const TMessage& message);

    ChildProcess UserNotes, MeetingNotes;
    bool IsUserNoteActive() { return UserNotes.CheckActive(); }
    bool IsMtgNoteActive() { return MeetingNotes.CheckActive(); }

    std::string GetHintText(uint32_t command, bool toolTip) override;
    bool Find(TMessage& message) override;
    bool CloseNotes();
    void SetupWindow() override;
    void CleanupWindow() override;

private:
    const ShowBars& BarsOf(const tWAPPMODE0x01_tag& modes) const { return ShowTime ? modes.Showtime : modes.Design; }
    void SetBarShown(TWindow* bar, bool on);
    void PlaceToolBar(bool atTop);
    void SetCursorState(const tWAPPMODE0x01_tag& modes);
    void ShowPointer(bool on);
    void HidePointer();

    void EvShowModes();
    intptr_t EvSetBlankColor(uintptr_t, intptr_t color);
    void EvEnterMenuLoop();
    void EvExitMenuLoop();
    void CmShowtime();
    void CeShowtime(TCommandEnabler& enabler);
    void CmDesignMode();
    void CeDesignMode(TCommandEnabler& enabler);
    void CmBlankScreen();

    zt5xbaseApp& App;
    TControlBar* ToolBarWnd = nullptr;
    TStatusBar* StatusLine = nullptr;
    ScreenBlankWindow* BlankWindow;
    const TGadget* ViewGadgetMark = nullptr; // the last gadget that stays when the view changes
    TGadgetWindow::Hints HintMode = TGadgetWindow::Hints::On;
    bool ShowTime = false;
    bool ToolBarTop = true;
    bool ForceStatus = false;
    bool DisplayNotice = true;
    bool ChildWasZoomed = false;
    bool ToolBarWasShown = true, StatusWasShown = true; // before show time, whatever the show modes say
    bool MenuOpen = false;
    IdlePointer Pointer;
    TAlarm PointerRests{[this] { HidePointer(); }};
};
