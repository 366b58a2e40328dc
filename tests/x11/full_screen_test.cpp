#include "platform/qt/host.h"
#include "platform/window/application.h"
#include "platform/window/frames/frame.h"
#include "tests/x11/desktop.h"

#include <gtest/gtest.h>

using desktop::Until;

// The desktop moves and sizes a window in its own time, and has its own idea of where a zoomed one belongs.
TEST(FullScreen, GivesTheSameWindowBackFromEveryState)
{
    struct
    {
        ShowAs state;
        const char* name;
    } cases[] = {{ShowAs::Normal, "normal"}, {ShowAs::Maximized, "zoomed"}, {ShowAs::Minimized, "minimized"}};
    for (auto& c : cases) {
        TFrameWindow frame(nullptr, "Main", new TWindow);
        frame.SetBounds({150, 120, 850, 620});
        frame.Create();
        frame.Show();
        ASSERT_TRUE(Until([&] { return frame.FrameSize().cy > 0; })) << "no title";
        TRect normal = frame.Bounds();

        frame.Show(c.state);
        auto isAs = [&](ShowAs state) {
            return frame.IsMaximized() == (state == ShowAs::Maximized) &&
                   frame.IsMinimized() == (state == ShowAs::Minimized) &&
                   (state == ShowAs::Minimized || (frame.Bounds() == normal) == (state == ShowAs::Normal));
        };
        ASSERT_TRUE(Until([&] { return isAs(c.state); })) << c.name;
        for (int round = 0; round < 2; ++round) {
            frame.EnterFullScreen();
            EXPECT_TRUE(Until([&] { return frame.ClientWindow()->ScreenRect() == screen::Area(); })) << c.name;
            EXPECT_TRUE(host::Outer(frame)->isFullScreen()) << c.name; // else the desktop's panels stay in front
            frame.LeaveFullScreen();
            EXPECT_TRUE(Until([&] { return isAs(c.state); })) << c.name;
        }
        if (c.state == ShowAs::Minimized)
            continue; // the desktop still moves it out of sight, and brings nothing back meanwhile
        frame.Show(ShowAs::Normal);
        EXPECT_TRUE(Until([&] { return isAs(ShowAs::Normal); })) << c.name;
    }
}
