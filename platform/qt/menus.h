#pragma once
// Menus of the system shown as the toolkit's.

#include "platform/window/frames/menu.h"

#include <QMenu>
#include <QMenuBar>

class TFrameWindow;

namespace host {

// Fills a menu whose items are brought up to date each time it opens; a choice goes to `chosen`.
void FillMenu(QMenu& menu, const std::vector<TMenuItem>& items, TWindowHandle window,
              const std::function<void(uint32_t)>& chosen);
// The text of an entry for something with a name of its own, in which "&" is no more than itself: "&1 R&&D".
std::string NumberedEntry(size_t index, std::string_view name);
void FillMenuBar(QMenuBar& bar, const TMenu& menu, TFrameWindow& frame);

} // namespace host
