// A program that works for long serves no loop, and yet its windows must be seen as they are.

#include "platform/resource/module.h"
#include "platform/window/alarm.h"
#include "platform/window/application.h"
#include "platform/window/dialogs/dialog.h"
#include "tests/x11/desktop.h"

#include <QGuiApplication>
#include <QPixmap>
#include <QScreen>

#include <gtest/gtest.h>

TEST(Update, ShowsAGrownDialogAndWhatItUncovers)
{
    TWindow owner;
    owner.SetStyle(WindowStyle::Visible | WindowStyle::Overlapped);
    owner.SetBounds({100, 80, 1000, 700});
    owner.SetBackground(TColor::White);
    ASSERT_TRUE(owner.Create());
    ASSERT_TRUE(desktop::Until([&] { return owner.HasFocus(); }));

    TDialog dialog(&owner, 4002, TModule::Load("samples"));
    ASSERT_TRUE(dialog.Create());
    dialog.Update();
    dialog.SetItemText(4110, std::string(400, 'x') + "\n\n\n\n\n\n");
    dialog.Update();

    QImage screen = QGuiApplication::primaryScreen()->grabWindow(0).toImage();
    TRect place = dialog.ScreenRect();
    auto isOwner = [&](int y) { return screen.pixelColor(place.left + 50, y) == Qt::white; };
    EXPECT_TRUE(isOwner(place.top - 5));
    EXPECT_FALSE(isOwner(place.bottom - 5));
    EXPECT_TRUE(isOwner(place.bottom + 5));
}

TEST(Update, KeepsAGrownDialogOnTheScreen)
{
    TDialog dialog(nullptr, 4002, TModule::Load("samples"));
    ASSERT_TRUE(dialog.Create());
    ASSERT_TRUE(desktop::Until([&] { return TWindow::ActiveWindow() == &dialog; })); // it has its frame
    TRect work = screen::WorkArea();
    TSize size = dialog.Bounds().Size();
    dialog.MoveTo({work.right - size.cx, work.bottom - size.cy});
    dialog.SetItemText(4110, std::string(400, 'x') + "\n\n\n\n\n\n");
    dialog.Update();
    EXPECT_GT(dialog.Bounds().Height(), size.cy);
    EXPECT_TRUE(desktop::Until([&] { return dialog.Bounds().bottom == work.bottom; }));
}

TEST(Update, LetsNothingElseHappen)
{
    bool rang = false;
    TAlarm alarm([&] { rang = true; });
    alarm.Set(1);
    TDialog dialog(nullptr, 4000, TModule::Load("samples"));
    ASSERT_TRUE(dialog.Create());
    dialog.Update();
    EXPECT_FALSE(rang);
    EXPECT_TRUE(desktop::Until([&] { return rang; }));
}
