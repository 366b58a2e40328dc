#pragma once
// What a person does with a scroll bar.

#include "platform/window/message.h"

#include <functional>
#include <memory>

class QScrollBar;
class TWindow;

namespace host {

// Calls `tell` for each movement, while the window lives.
void TellScrolling(QScrollBar& bar, const std::shared_ptr<TWindow*>& window, std::function<void(TScrollEvent)> tell);

} // namespace host
