#include "tests/x11/desktop.h"

#include <QProcess>
#include <QTest>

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
    }
    void TearDown() override
    {
        for (QProcess* process : {Manager.get(), Server.get()}) {
            process->kill();
            process->waitForFinished();
        }
    }

private:
    std::unique_ptr<QProcess> Server, Manager;
};

const auto* const display = testing::AddGlobalTestEnvironment(new Display);

void Run(const QStringList& arguments)
{
    QProcess tool;
    tool.start("xdotool", arguments);
    if (!QTest::qWaitFor([&] { return tool.state() == QProcess::NotRunning; }, 10000))
        throw std::runtime_error("xdotool does not end");
}

} // namespace

namespace desktop {

void Press(const std::string& keys)
{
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
