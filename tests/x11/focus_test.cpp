#include "platform/testing/person.h"
#include "platform/window/application.h"
#include "tests/x11/desktop.h"

#include <QProcess>
#include <QTest>

#include <gtest/gtest.h>

using desktop::Until;

TEST(Focus, StaysInAnotherProgramWhenABoxClosesByItself)
{
    TWindow window;
    window.SetStyle(WindowStyle::Overlapped | WindowStyle::Visible);
    window.SetBounds({100, 100, 500, 400});
    window.Create();
    ASSERT_TRUE(Until([&] { return window.HasFocus(); }));

    QProcess other;
    person::InNextDialog([&](TDialog& box) {
        other.start("xmessage", {"-geometry", "300x300+700+500", "Hello"});
        EXPECT_TRUE(Until([] { return !TWindow::ActiveWindow(); })); // the desktop gives it to a new window
        box.SendCommand(control::Cancel);
    });
    MessageBox(&window, "Text", "Title");
    QTest::qWait(300);
    EXPECT_EQ(TWindow::ActiveWindow(), nullptr);
    other.kill();
    other.waitForFinished();
}
