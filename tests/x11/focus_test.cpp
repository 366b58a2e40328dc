#include "platform/host/files/files.h"
#include "platform/testing/person.h"
#include "platform/window/application.h"
#include "platform/window/controls/controls.h"
#include "platform/window/dialogs/choosers.h"
#include "tests/x11/desktop.h"

#include <QApplication>
#include <QDialog>
#include <QProcess>
#include <QTest>
#include <QTimer>

#include <functional>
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

namespace {

// As after printing to a file: `close` closes the chooser, and its dialog follows faster than the desktop. By itself
// that would give the keys to the dialog, and finds it gone.
std::string ChooseOverASlowDesktop(const TFileChoice& choice,
                                   const std::function<void(QDialog&, std::optional<desktop::Lag>&)>& close)
{
    TWindow window;
    window.SetStyle(WindowStyle::Overlapped | WindowStyle::Visible);
    window.Create();
    EXPECT_TRUE(Until([&] { return window.HasFocus(); }));

    std::optional<desktop::Lag> lag;
    std::string chosen;
    person::InNextDialog([&](TDialog& box) {
        QTimer::singleShot(0, [&] {
            auto* chooser = qobject_cast<QDialog*>(QApplication::activeModalWidget());
            EXPECT_TRUE(Until([&] { return QApplication::activeWindow() == chooser; }));
            close(*chooser, lag);
        });
        chosen = ChooseFileToSave(&box, choice).value_or("");
        box.SendCommand(control::Cancel);
    });
    MessageBox(&window, "Text", "Title");
    lag.reset();
    EXPECT_TRUE(Until([&] { return window.HasFocus(); }));
    return chosen;
}

} // namespace

TEST(Focus, ComesBackWhenAChooserAndItsDialogCloseFasterThanTheDesktopFollows)
{
    ChooseOverASlowDesktop({}, [](QDialog& chooser, auto& lag) {
        lag.emplace();
        chooser.reject();
    });
}

TEST(Focus, ComesBackWhenAChooserClosesAfterItsQuestion)
{
    ASSERT_EQ(host::ReplaceFile("C:\\Report.PDF", "old"), FileError::None);
    const auto replace = [](QDialog& chooser, auto& lag) {
        QTimer::singleShot(0, [&] {
            EXPECT_TRUE(Until([&] {
                const QWidget* question = QApplication::activeModalWidget();
                return question != &chooser && QApplication::activeWindow() == question;
            }));
            lag.emplace();
            desktop::Press("alt+y");
        });
        chooser.accept();
    };
    EXPECT_EQ(ChooseOverASlowDesktop({.Folder = "C:\\", .Name = "Report.PDF"}, replace), "C:\\Report.PDF");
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

TEST(Focus, ADoubleClickReachesOnlyWhatItWasMeantFor)
{
    constexpr uint32_t pressed = 3005;
    struct : TWindow
    {
        bool Find(TMessage& message) override
        {
            WasPressed |= message.Id == pressed;
            return TWindow::Find(message);
        }
        bool WasPressed = false;
    } window;
    window.SetStyle(WindowStyle::Overlapped | WindowStyle::Visible);
    window.SetBounds({100, 100, 500, 400});
    window.Create();
    ASSERT_TRUE(Until([&] { return window.HasFocus(); }));

    int clicks = 0; // a hand moves a little
    const auto clickYes = [&](TDialog& box) {
        const TRect yes = box.Item(control::Yes)->ScreenRect();
        desktop::Click((yes.left + yes.right) / 2 + clicks++, (yes.top + yes.bottom) / 2);
    };
    const auto ask = [&] {
        return MessageBox(&window, "Go on?", "Title", BoxButtons::YesNo, BoxIcon::None, control::Yes);
    };
    person::InNextDialog(clickYes);
    EXPECT_EQ(ask(), control::Yes);
    bool waits = false;
    person::InNextDialog([&](TDialog& box) {
        clickYes(box);
        QTest::qWait(300);
        waits = !box.IsClosing();
        box.Destroy(control::No);
    });
    EXPECT_EQ(ask(), control::No);
    EXPECT_TRUE(waits);

    TComboBox choice(&window, 1, TComboBox::Kind::DropDownList, 0, {20, 20, 320, 50});
    TButton beneath(&window, pressed, "Delete them all", {20, 50, 320, 300});
    choice.Create();
    beneath.Create();
    for (const char* entry : {"One", "Two", "Three", "Four"})
        choice.AddString(entry);
    choice.ShowList();
    ASSERT_TRUE(Until([] { return QApplication::activePopupWidget(); }));
    const QRect list = QApplication::activePopupWidget()->geometry();
    for (int half = 0; half < 2; ++half)
        desktop::Click(list.left() + 30 + half, list.bottom() - 8);
    EXPECT_TRUE(Until([&] { return choice.GetSelIndex() == 3; }));
    EXPECT_FALSE(window.WasPressed);
}
