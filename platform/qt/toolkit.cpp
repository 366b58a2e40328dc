#include "platform/qt/toolkit.h"

#include "platform/qt/event_application.h"

#include <cstdlib>

namespace {

// Without a display the toolkit would end the program; text can be measured and pictures drawn all the same.
void FallBackToNoDisplay()
{
    if (!getenv("DISPLAY") && !getenv("WAYLAND_DISPLAY"))
        setenv("QT_QPA_PLATFORM", "offscreen", 0);
}

} // namespace

QApplication& Toolkit()
{
    if (!qApp) {
        FallBackToNoDisplay();
        static int count = 1;
        static char name[] = "zentara";
        static char* arguments[] = {name, nullptr};
        // Lives as long as the process: fonts and pictures in static storage still lean on it while it ends.
        static auto* application = new EventApplication(count, arguments);
        return *application;
    }
    return *qApp;
}
