#pragma once

class QWidget;

namespace host {

// Which window gets the keys. The toolkit hears of it late, and a busy desktop later still, so the display is asked.
bool HasKeys(); // a window of this program does

// From one window of the program to another, and at once. When the first has closed, it is too late: then the desktop
// looks for a window by itself, and finds one that is about to close, too, or none.
void PassKeys(QWidget& window);

} // namespace host
