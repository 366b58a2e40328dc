#include "tests/x11/desktop.h"

#include <QApplication>
#include <QProcess>
#include <QTest>
#include <QThread>
#include <QWidget>

#include <cstdlib>
#include <gtest/gtest.h>
#include <memory>

namespace {

std::unique_ptr<QProcess> StartTool(const char* name, const QStringList& arguments)
{
    auto process = std::make_unique<QProcess>();
    process->start(name, arguments);
    if (!process->waitForStarted())
        throw std::runtime_error(std::string(name) + " does not start");
    return process;
}

class Display : public testing::Environment
{
public:
    void SetUp() override
    {
        Server = StartTool("Xvfb", {"-displayfd", "1", "-noreset", "-screen", "0", "1280x1024x24"});
        Server->waitForReadyRead();
        setenv("DISPLAY", (":" + Server->readAllStandardOutput().trimmed()).constData(), 1);
        setenv("QT_QPA_PLATFORM", "xcb", 1);
        // Accents are composed with the rules of a western keyboard, whatever this machine speaks.
        setenv("XCOMPOSEFILE", "/usr/share/X11/locale/en_US.UTF-8/Compose", 1);
        StartTool("setxkbmap", {"-layout", "us", "-variant", "intl"})->waitForFinished();
        Manager = StartTool("openbox", {});
        while (!IsManaged())
            QThread::msleep(20);
    }
    void TearDown() override
    {
        for (QProcess* process : {Manager.get(), Server.get()}) {
            process->kill();
            process->waitForFinished();
        }
    }

private:
    static bool IsManaged()
    {
        auto asked = StartTool("xprop", {"-root", "_NET_SUPPORTING_WM_CHECK"});
        asked->waitForFinished();
        return asked->readAllStandardOutput().contains("window id");
    }

    std::unique_ptr<QProcess> Server, Manager;
};

const auto* const display = testing::AddGlobalTestEnvironment(new Display);

QByteArray Run(const QStringList& arguments)
{
    QProcess tool;
    tool.start("xdotool", arguments);
    if (!QTest::qWaitFor([&] { return tool.state() == QProcess::NotRunning; }, 10000))
        throw std::runtime_error("xdotool does not end");
    return tool.readAllStandardOutput();
}

// The window manager loses keys while it is still busy with a new window.
void WaitForManager()
{
    auto isSettled = [] {
        QWidget* active = QApplication::activeWindow();
        return active && Run({"getactivewindow"}).trimmed().toULongLong() == active->winId();
    };
    if (!QTest::qWaitFor(isSettled, 10000))
        throw std::runtime_error("No window of the program is active");
}

} // namespace

namespace desktop {

void Press(const std::string& keys)
{
    WaitForManager();
    Run(QStringList{"key", "--clearmodifiers"} + QString::fromStdString(keys).split(' '));
}

void Click(int x, int y)
{
    Run({"mousemove", "--sync", QString::number(x), QString::number(y), "click", "1"});
}

bool Until(const std::function<bool()>& so)
{
    return QTest::qWaitFor(so, 5000);
}

} // namespace desktop
