/*
 * Runs real programs through TProcess and checks their arguments, exit codes and current folder,
 * and how they end by request or by force. The programs report progress through files in the
 * current folder, which the tests poll. The close request needs a window: one test starts a
 * virtual display and then runs this test program a second time on it, with only the disabled test
 * selected.
 */
#include "platform/host/clock.h"
#include "platform/host/files/files.h"
#include "platform/host/process.h"

#include <QApplication>
#include <QCloseEvent>
#include <QTest>
#include <QWidget>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

using namespace host;

namespace {

// Programs of the machine, as if they lay on the drive.
std::string Tool(const std::string& name)
{
    CreateFolder("C:\\TOOLS");
    std::error_code ignored;
    // A second call for the same tool finds the link already there, which is no failure.
    std::filesystem::create_symlink("/bin/" + name, NativePath("C:\\TOOLS") + '/' + name, ignored);
    return "C:\\TOOLS\\" + name;
}

} // namespace

TEST(Process, RunsWithItsArgumentsInTheCurrentFolder)
{
    const std::string sh = Tool("sh");
    ASSERT_TRUE(SetCurrentFolder("C:\\TOOLS"));
    TProcess process;
    // The shell takes x as $0 and the last text as $1. Quotes, semicolon and $(rm OUT) must arrive
    // as plain characters, and the byte \xFC must arrive as the UTF-8 pair C3 BC.
    ASSERT_TRUE(process.Start(sh, {"-c", "printf '%s' \"$1\" > OUT; exit 7", "x", "M\xFCller; $(rm OUT) \"'"}));
    EXPECT_TRUE(process.Wait(10000));
    EXPECT_EQ(process.ExitCode(), 7);
    std::string written;
    ReadWholeFile("OUT", written);
    EXPECT_EQ(written, "M\xC3\xBCller; $(rm OUT) \"'");
    EXPECT_FALSE(process.Start("NOSUCHPROGRAM", {}));
    EXPECT_FALSE(process.IsRunning());

    CreateFolder("C:\\STICK");
    ASSERT_TRUE(SetCurrentFolder("C:\\STICK"));
    // The current folder vanishes here, and a program must still start.
    RemoveFolder("C:\\STICK");
    EXPECT_TRUE(process.Start(sh, {"-c", "true"}));
    SetCurrentFolder("C:\\TOOLS");
}

TEST(Process, TheWaitForAnEndIsBounded)
{
    TProcess stubborn, willing;
    ASSERT_TRUE(stubborn.Start(Tool("sh"), {"-c", "trap '' TERM; echo > READY; while :; do sleep 0.05; done"}));
    ASSERT_TRUE(willing.Start(Tool("sleep"), {"60"}));
    // READY appears only after the trap is set. A request sent earlier could still end the shell,
    // and the refusal below would fail.
    while (!FileExists("READY"))
        Sleep(5);
    EXPECT_TRUE(willing.AskToClose(10000));
    // When the time runs out, the program is left running. Kill works despite the trap, because
    // that signal cannot be caught.
    EXPECT_FALSE(stubborn.AskToClose(50));
    EXPECT_TRUE(stubborn.IsRunning());
    stubborn.Kill();
    EXPECT_TRUE(stubborn.Wait(10000));
}

TEST(Process, OwnProgramsAreFoundByName)
{
    TProcess process;
    // With this argument the test program only lists its tests and ends with 0, so it does not
    // start itself over and over.
    ASSERT_TRUE(process.Start(ProgramPath(), {"--gtest_list_tests"}, TProcess::Window::Hidden));
    EXPECT_TRUE(process.Wait(30000));
    EXPECT_EQ(process.ExitCode(), 0);
}

namespace {

// Refuses the first request to close and accepts the second, because Asked is still false when the
// first event is answered.
class Unwilling : public QWidget
{
    void closeEvent(QCloseEvent* event) override
    {
        event->setAccepted(Asked);
        Asked = true;
    }
    bool Asked = false;
};

// Must be called before a QApplication is made, which reads these variables. Programs started
// later inherit them.
void ShowOn(const std::string& display)
{
    setenv("DISPLAY", (':' + display).c_str(), 1);
    setenv("QT_QPA_PLATFORM", "xcb", 1);
}

} // namespace

// The program that the next test asks to close.
TEST(CloseRequest, DISABLED_Program)
{
    std::string number;
    std::ifstream("NUMBER") >> number;
    ShowOn(number);
    // QApplication keeps referring to the count and the arguments, so both are declared before it
    // and outlive it.
    int count = 1;
    char name[] = "program";
    char* arguments[] = {name, nullptr};
    QApplication application(count, arguments);
    Unwilling window;
    window.show();
    ASSERT_TRUE(QTest::qWaitForWindowExposed(&window, 60000));
    // The empty file is the signal that the window is on the screen and can be asked to close.
    std::ofstream("SHOWN");
    QApplication::exec();
}

TEST(CloseRequest, ReachesTheWindowsOfAProgramWhichMayRefuse)
{
    CreateFolder("C:\\SCREEN");
    ASSERT_TRUE(SetCurrentFolder("C:\\SCREEN"));
    TProcess server, program;
    // Through exec the server takes the place of the shell, so Kill reaches the server itself. It
    // also dies with its parent, and it chooses a free display number and writes it to NUMBER.
    ASSERT_TRUE(server.Start(Tool("sh"), {"-c", "exec setpriv --pdeathsig KILL Xvfb -displayfd 1 > NUMBER 2> ERRORS"}));
    std::string number;
    // Only the line end shows that the number is complete. The loop also stops if the server ends,
    // as no number would come then.
    while (!number.ends_with('\n') && server.IsRunning()) {
        Sleep(20);
        ReadWholeFile("NUMBER", number);
    }
    ASSERT_TRUE(server.IsRunning());
    ShowOn(number.substr(0, number.find('\n')));
    setenv("ASAN_OPTIONS", "detect_leaks=0", 1); // the display's libraries keep some memory

    ASSERT_TRUE(program.Start(ProgramPath(), {"--gtest_also_run_disabled_tests", "--gtest_filter=*DISABLED_Program"}));
    while (!FileExists("SHOWN") && program.IsRunning())
        Sleep(20);
    // The window refuses this request and grants the next. Closing the last window ends exec, so
    // the program finishes its test and returns 0.
    EXPECT_FALSE(program.AskToClose(200));
    EXPECT_TRUE(program.AskToClose(60000));
    EXPECT_EQ(program.ExitCode(), 0);
    server.Kill();
    server.Wait(60000);
}
