#pragma once

#include "platform/window/message.h"

#include <algorithm>
#include <span>

// For a view's `Find`: greys these commands. True when the message asked about one of them.
inline bool AnswerGreyed(std::span<const uint32_t> commands, TMessage& message)
{
    if (message.What != TMessage::Kind::Enabler || !std::ranges::count(commands, message.Id))
        return false;
    if (!message.Probe)
        static_cast<TCommandEnabler*>(message.Event)->Enable(false);
    return true;
}
