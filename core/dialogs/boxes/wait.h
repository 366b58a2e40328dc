#pragma once
// Tells people to wait while a long operation runs.

#include "core/dialogs/bases/system_dialog.h"
#include "platform/window/application.h"

#include <functional>
#include <memory>

// The pointer waits while one of these lives.
class ZTWaitCursor
{
public:
    ZTWaitCursor() { BeginWaitCursor(); }
    ~ZTWaitCursor() { StopWaitCursor(); }
    ZTWaitCursor(const ZTWaitCursor&) = delete;
    ZTWaitCursor& operator=(const ZTWaitCursor&) = delete;

    // For a wait that is no block. They nest.
    static void BeginWaitCursor() { screen::ShowWaitPointer(true); }
    static void StopWaitCursor() { screen::ShowWaitPointer(false); }
};

// So does a small window with a text.
class ZTWaitMessage
{
public:
    explicit ZTWaitMessage(TWindow* parent, std::string_view text = "Operation in progress.",
                           OpensAt place = OpensAt::Owner);
    ~ZTWaitMessage();

    void UpdateMessage(std::string_view text);
    // Keeps the windows painted, and takes no input, until `done` says so.
    void WaitUntil(const std::function<bool()>& done);
    void KillMessage();

private:
    class Box;
    std::unique_ptr<Box> Dialog;
    std::unique_ptr<ZTWaitCursor> Cursor;
};
