#include "platform/qt/toolkit.h"

#include "platform/qt/event_application.h"

#include <cstdlib>

bool HasDisplay()
{
    return getenv("DISPLAY") || getenv("WAYLAND_DISPLAY") || getenv("QT_QPA_PLATFORM");
}

QApplication& Toolkit()
{
    if (!qApp) {
        // Without a display the toolkit would end the program; text can be measured and pictures drawn all the same.
        static char name[] = "zentara", platform[] = "-platform", none[] = "offscreen";
        static char* arguments[] = {name, platform, none, nullptr};
        static int count = HasDisplay() ? 1 : 3;
        // Lives as long as the process: fonts and pictures in static storage still lean on it while it ends.
        static auto* application = new EventApplication(count, arguments);
        return *application;
    }
    return *qApp;
}
