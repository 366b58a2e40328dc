#include "platform/host/files/files.h"
#include "platform/testing/person.h"
#include "platform/window/application.h"
#include "platform/window/dialogs/choosers.h"
#include "tests/x11/desktop.h"

#include <QApplication>
#include <QDialog>
#include <QProcess>
#include <QTest>
#include <QTimer>

#include <gtest/gtest.h>
#include <optional>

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

// As after printing to a file. By itself the desktop would give the keys to the dialog, and finds that gone.
TEST(Focus, ComesBackWhenAChooserAndItsDialogCloseFasterThanTheDesktopFollows)
{
    TWindow window;
    window.SetStyle(WindowStyle::Overlapped | WindowStyle::Visible);
    window.Create();
    ASSERT_TRUE(Until([&] { return window.HasFocus(); }));

    std::optional<desktop::Lag> lag;
    person::InNextDialog([&](TDialog& box) {
        QTimer::singleShot(0, [&] {
            auto* chooser = qobject_cast<QDialog*>(QApplication::activeModalWidget());
            EXPECT_TRUE(Until([&] { return QApplication::activeWindow() == chooser; }));
            lag.emplace();
            chooser->reject();
        });
        ChooseFileToSave(&box, {});
        box.SendCommand(control::Cancel);
    });
    MessageBox(&window, "Text", "Title");
    lag.reset();
    EXPECT_TRUE(Until([&] { return window.HasFocus(); }));
}

TEST(Focus, ComesBackWhenAChooserClosesAfterItsQuestion)
{
    ASSERT_EQ(host::ReplaceFile("C:\\Report.PDF", "old"), FileError::None);
    TWindow window;
    window.SetStyle(WindowStyle::Overlapped | WindowStyle::Visible);
    window.Create();
    ASSERT_TRUE(Until([&] { return window.HasFocus(); }));

    std::optional<desktop::Lag> lag;
    person::InNextDialog([&](TDialog& box) {
        QTimer::singleShot(0, [&] {
            auto* chooser = qobject_cast<QDialog*>(QApplication::activeModalWidget());
            EXPECT_TRUE(Until([&] { return QApplication::activeWindow() == chooser; }));
            QTimer::singleShot(0, [&, chooser] {
                EXPECT_TRUE(Until([&] {
                    const QWidget* question = QApplication::activeModalWidget();
                    return question != chooser && QApplication::activeWindow() == question;
                }));
                lag.emplace();
                desktop::Press("alt+y");
            });
            chooser->accept();
        });
        EXPECT_EQ(ChooseFileToSave(&box, {.Folder = "C:\\", .Name = "Report.PDF"}), "C:\\Report.PDF");
        box.SendCommand(control::Cancel);
    });
    MessageBox(&window, "Text", "Title");
    lag.reset();
    EXPECT_TRUE(Until([&] { return window.HasFocus(); }));
}

TEST(Focus, GoesFromWindowToWindowWhenDialogsCloseTogether)
{
    TWindow window;
    window.SetStyle(WindowStyle::Overlapped | WindowStyle::Visible);
    window.Create();
    ASSERT_TRUE(Until([&] { return window.HasFocus(); }));

    std::optional<desktop::KeysWatch> watch;
    person::InNextDialog([&](TDialog& outer) {
        QTimer::singleShot(0, [&] {
            auto* chooser = qobject_cast<QDialog*>(QApplication::activeModalWidget());
            EXPECT_TRUE(Until([&] { return QApplication::activeWindow() == chooser; }));
            watch.emplace();
            chooser->reject();
        });
        ChooseFileToSave(&outer, {});
        person::InNextDialog([](TDialog& inner) { inner.SendCommand(control::Ok); });
        MessageBox(&outer, "Text", "Inner");
        outer.SendCommand(control::Ok);
    });
    MessageBox(&window, "Text", "Outer");
    EXPECT_TRUE(Until([&] { return window.HasFocus(); }));
    EXPECT_FALSE(watch->WereWithoutWindow());
}
