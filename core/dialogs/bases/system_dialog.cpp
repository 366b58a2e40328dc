/*
 * Ties an open dialog to the pointer, the screen and the help manager, and finds help for it.
 * WhileOpen registers the help rows and its destructor removes them, so the lookups of ShowHelp
 * and ShowHelpPage depend on the dialog being open. Without BaseApp the pointer and the place are
 * still seen to, but help does nothing.
 */
#include "core/dialogs/bases/system_dialog.h"

#include "core/app/base_app.h"
#include "core/app/base_frame.h"
#include "platform/window/dialogs/sheet.h"

namespace {

constexpr THelpContext buttons[] = {
    {.Topic = 8991090, .Control = control::Ok},    {.Topic = 8991100, .Control = control::Cancel},
    {.Topic = 8991110, .Control = control::Help},  {.Topic = 8991041, .Control = control::Yes},
    {.Topic = 8991040, .Control = control::No},    {.Topic = 8991050, .Control = control::Ignore},
    {.Topic = 8991300, .Control = control::Apply}, {.Topic = 8991300, .Control = control::SheetApply},
};

bool InShowTime()
{
    return BaseApp && BaseApp->Frame && BaseApp->Frame->IsShowTime();
}

void MoveToLowerRight(TWindow& dialog)
{
    TRect work = screen::WorkArea();
    TSize size = dialog.Bounds().Size();
    // A dialog larger than the work area keeps its upper left corner in view: with a left edge of
    // 0, a width of 1000 and a dialog of 1200, the larger of 0 and -200 is taken.
    dialog.MoveTo({std::max(work.left, work.right - size.cx), std::max(work.top, work.bottom - size.cy)});
}

} // namespace

WhileOpen::WhileOpen(TWindow& dialog, std::span<const THelpContext> rows, OpensAt place) : Dialog(dialog)
{
    screen::ShowPointer(true);
    // LowerRight holds at all times, Owner gives way in show time alone, and Sheet is never moved
    // here.
    if (place == OpensAt::LowerRight || (place == OpensAt::Owner && InShowTime()))
        MoveToLowerRight(dialog);
    if (!BaseApp)
        return;
    BaseApp->Contexts.Add(dialog, rows);
    BaseApp->Contexts.Add(dialog, buttons);
}

WhileOpen::~WhileOpen()
{
    if (BaseApp)
        BaseApp->Contexts.Remove(Dialog);
    screen::ShowPointer(false);
}

void ShowHelp(const THelpInfo& info)
{
    if (!BaseApp)
        return;
    // What has no topic of its own stands on the page of its dialog.
    const bool hasTopic = BaseApp->FindTopic(info) != 0;
    // The pop-up is also the last resort, when there is no item or nothing answers its Help
    // command.
    if (hasTopic || !info.Item || !info.Item->SendCommand(control::Help))
        BaseApp->HelpDisplay(info, ZtHelpManager::Place::PopUp);
}

void ShowHelpPage(TWindow& dialog, uint32_t number)
{
    // The number goes in as a control, not as a topic, so the topic is found through the rows
    // registered for the dialog.
    if (BaseApp)
        BaseApp->HelpDisplay({.Control = number, .Item = &dialog}, ZtHelpManager::Place::HelpWindow);
}

bool ShiftIsDown()
{
    constexpr int shift = 16;
    return screen::KeyIsDown(shift);
}
