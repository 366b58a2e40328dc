/*
 * Shows a small window and the wait pointer for as long as a ZTWaitMessage lives or until
 * KillMessage. The text is painted at once on each change, because the caller is usually busy and
 * runs no message loop. WaitUntil is for callers that can wait in a loop instead.
 */
#include "core/dialogs/boxes/wait.h"

#include "core/dialogs/bases/dialog_base.h"
#include "platform/window/alarm.h"

namespace dialog {
constexpr uint32_t Wait = 1513;
}
constexpr uint32_t waitText = 3574;

class ZTWaitMessage::Box : public ZTDialog
{
public:
    Box(TWindow* parent, OpensAt place) : ZTDialog(parent, dialog::Wait) { Place = place; }
    void CmCancel() override {} // stays until the work is done
};

ZTWaitMessage::ZTWaitMessage(TWindow* parent, std::string_view text, OpensAt place)
    : Dialog(std::make_unique<Box>(parent, place)), Cursor(std::make_unique<ZTWaitCursor>())
{
    Dialog->SetItemText(waitText, text);
    Dialog->Create();
    Dialog->Update();
}

// Defined here because unique_ptr needs the complete Box to delete it, and the header only
// declares that class.
ZTWaitMessage::~ZTWaitMessage() = default;

void ZTWaitMessage::UpdateMessage(std::string_view text)
{
    if (!Dialog)
        return;
    Dialog->SetItemText(waitText, text);
    Dialog->Update();
}

void ZTWaitMessage::WaitUntil(const std::function<bool()>& done)
{
    constexpr int moment = 10;
    TModalLoop loop(Dialog.get());
    // The alarm rings once for each Set, so it sets itself again while the work goes on. The first
    // look, after 0, also happens inside the loop, so End meets a loop that runs even if the work
    // is done already.
    TAlarm look([&] { done() ? loop.End(1) : look.Set(moment); });
    look.Set(0);
    loop.Run();
}

void ZTWaitMessage::KillMessage()
{
    // Afterwards UpdateMessage finds no dialog and does nothing.
    Dialog.reset();
    Cursor.reset();
}
