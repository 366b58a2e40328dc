#pragma once
// The one application object of a program: its main window, its message loop, its documents.

#include "platform/window/window.h"

#include <exception>
#include <memory>
#include <string>
#include <vector>

class TDocManager;

class TApplication
{
public:
    explicit TApplication(std::string name, TModule* module = nullptr);
    virtual ~TApplication();
    TApplication(const TApplication&) = delete;
    TApplication& operator=(const TApplication&) = delete;

    static TApplication* Current(); // null in a program without one
    const std::string& Name() const;
    TModule* Module() const;

    // What the person wrote behind the program's name, in the system's characters.
    static const std::vector<std::string>& Arguments();
    static void SetArguments(int argc, char** argv);

    // Starts, shows the main window and serves messages until it has closed, then frees windows and documents. An
    // exception that leaves a handler ends the loop and comes out here.
    virtual int Run();
    virtual void InitInstance(); // default: InitMainWindow, then creates and shows it
    virtual void InitMainWindow();
    virtual int TermInstance(int status);
    virtual bool CanClose(); // asked by the main window; default: the main window's and the documents' answer
    virtual bool IdleAction(long count);
    // Every key and mouse message of the program, before anyone else; true keeps it from going on.
    virtual bool ProcessAppMsg(TMessage& message);
    // What the main window does not answer; default: the document manager.
    virtual bool Find(TMessage& message);

    void SetMainWindow(TWindow* window); // the application frees it
    TWindow* MainWindow() const;
    void ComeToFront();              // of the other programs: the main window, and the dialog that it waits for
    ShowAs CmdShow = ShowAs::Normal; // how the main window is first shown

    void SetDocManager(std::unique_ptr<TDocManager> manager);
    TDocManager* DocManager() const;

    void Quit(int status = 0); // open dialogs go as if cancelled

    struct Impl;
    Impl& Data() const { return *State; }

private:
    std::unique_ptr<Impl> State;
};

// A loop of its own inside a handler: for whatever must wait while the program goes on. Posted messages are served in
// it, too, and the focus is put back when it ends.
class TModalLoop
{
public:
    explicit TModalLoop(TWindow* window = nullptr); // the only window that takes input; null: all do
    ~TModalLoop();
    int Run(); // until End, and the number given there; 0 when the program ends before
    void End(int result);

private:
    struct Impl;
    std::unique_ptr<Impl> State;
};

// Runs code in the thread of the windows and answers its result, 0 when the program ends: for threads that ask a
// person. The thread of the windows never waits for one of those.
intptr_t InWindowThread(const std::function<intptr_t()>& code);

// Serves what is waiting, windows and posted messages, and returns.
void PumpMessages();

namespace screen {
TRect Area();     // the whole screen that the main window stands on
TRect WorkArea(); // without the desktop's panels, unless the main window covers them
int PackedSize(); // of the whole screen: height in the high 16 bits, width in the low ones
TPoint Pointer();
void MovePointer(TPoint at);
// One display count for the whole program: below 0 the pointer is hidden. Answers the new count.
int ShowPointer(bool show);
void ShowWaitPointer(bool on); // nests, apart from the display count
bool KeyIsDown(int key);       // 16 Shift, 17 Ctrl, 18 Alt
struct LockKeys
{
    bool Caps = false, Num = false, Scroll = false;
};
LockKeys Locks();
bool Overwrite(); // in the editor that has the focus
void SetOverwrite(bool on);
void Beep();
} // namespace screen
