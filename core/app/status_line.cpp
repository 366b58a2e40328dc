/*
 * Keeps a hint about the next step at the end of the status text. On idle the line asks the view
 * in front for a text number by message, and a view can reply through AnswerGuide, so neither
 * needs to know the other's class.
 */
#include "core/app/status_line.h"

#include "core/app/base_app.h"
#include "core/app/base_frame.h"

namespace {
constexpr std::string_view BeforeGuide = "   |   "; // no name holds that stroke
}

bool AnswerGuide(TMessage& message, uint32_t text)
{
    if (message.What != TMessage::Kind::Message || message.Id != msg::AskGuide)
        return false;
    message.Result = text;
    return true;
}

MainStatusLine::MainStatusLine(zt5xbaseFrame& frame)
    : TStatusBar(&frame, TGadget::Border::Recessed, CapsLock | NumLock | Overtype), Main(frame)
{
}

std::string MainStatusLine::Guide() const
{
    TMDIChild* child = Main.IsShowTime() ? nullptr : Main.MdiClient()->ActiveChild(); // the audience needs none
    TWindow* view = child ? child->ClientWindow() : nullptr;
    const auto text = view && !view->IsClosing() ? uint32_t(view->Send(msg::AskGuide)) : 0;
    return text ? std::string(BeforeGuide) + GetString(text) : std::string();
}

bool MainStatusLine::IdleAction(long count)
{
    const std::string shown = Text();
    // Whatever follows the first separator is cut off and built anew, so guides don't pile up.
    // Without a separator, find gives npos and substr keeps the whole text.
    SetText(shown.substr(0, shown.find(BeforeGuide)) + Guide());
    return TStatusBar::IdleAction(count);
}
