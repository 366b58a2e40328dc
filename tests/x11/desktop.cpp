#include "tests/x11/desktop.h"

#include "platform/host/text.h"
#include "platform/qt/text.h"

#include <QApplication>
#include <QProcess>
#include <QTest>
#include <QWidget>

#include <csignal>
#include <cstdlib>
#include <gtest/gtest.h>
#include <memory>
#include <sys/prctl.h>
#include <xcb/xcb.h>

namespace {

constexpr int Patience = 30000; // milliseconds, on a machine with much to do

// A line that it writes says that it is ready.
std::unique_ptr<QProcess> StartService(const char* name, const QStringList& arguments, QByteArray& line)
{
    auto process = std::make_unique<QProcess>();
    process->setChildProcessModifier([] { prctl(PR_SET_PDEATHSIG, SIGKILL); }); // a test may be broken off
    process->start(name, arguments);
    while (!process->canReadLine())
        if (!process->waitForReadyRead(Patience))
            throw std::runtime_error(std::string(name) + " does not start");
    line = process->readLine().trimmed();
    return process;
}

class Display : public testing::Environment
{
public:
    void SetUp() override
    {
        QByteArray line;
        Server = StartService("Xvfb", {"-displayfd", "1", "-noreset", "-screen", "0", "1280x1024x24"}, line);
        setenv("DISPLAY", (":" + line).constData(), 1);
        setenv("QT_QPA_PLATFORM", "xcb", 1);
        // Accents are composed with the rules of a western keyboard, whatever this machine speaks.
        setenv("XCOMPOSEFILE", "/usr/share/X11/locale/en_US.UTF-8/Compose", 1);
        desktop::SetLayout("us(intl)");
        QProcess::execute("xset", {"r", "off"}); // on a busy machine a key stays down for long
        Manager = StartService("openbox", {"--startup", "echo ready"}, line);
    }
    void TellManager(int signal) const { kill(pid_t(Manager->processId()), signal); }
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

const auto* const display = static_cast<Display*>(testing::AddGlobalTestEnvironment(new Display));

QByteArray Run(const QStringList& arguments)
{
    QProcess tool;
    QProcessEnvironment western = QProcessEnvironment::systemEnvironment();
    western.insert("LC_ALL", "C.UTF-8");
    tool.setProcessEnvironment(western);
    tool.start("xdotool", arguments);
    if (!QTest::qWaitFor([&] { return tool.state() == QProcess::NotRunning; }, Patience))
        throw std::runtime_error("xdotool does not end");
    return tool.readAllStandardOutput();
}

// Keys that no person misses carry what a layout cannot write by itself, two characters each.
QByteArray SpareKeys()
{
    std::u16string characters = u"^`";
    for (int c = 0x80; c < 0x100; ++c)
        characters += host::ToUtf16(std::string(1, char(c)));
    std::erase_if(characters, [](char16_t c) { return c >= 0x80 && c < 0xA0; }); // bytes that stand for nothing
    characters.resize(characters.size() / 2 * 2 + 2, ' ');
    QByteArray keys;
    for (size_t i = 0; i < characters.size(); i += 2) {
        const size_t key = i / 2 < 24 ? 163 + i / 2 : 208 + i / 2 - 24;
        keys +=
            QString::asprintf("key <I%zu> { [ U%04X, U%04X ] };\n", key, characters[i], characters[i + 1]).toLatin1();
    }
    return keys;
}

// The window manager loses keys while it is still busy with a new window.
void WaitForManager()
{
    auto isSettled = [] {
        QWidget* active = QApplication::activeWindow();
        return active && Run({"getactivewindow"}).trimmed().toULongLong() == active->winId();
    };
    if (!QTest::qWaitFor(isSettled, Patience))
        throw std::runtime_error("No window of the program is active");
}

} // namespace

namespace desktop {

// All in one piece: the window manager reads the whole keyboard anew for each key that changes.
void SetLayout(const std::string& layout)
{
    QProcess tool;
    tool.start("xkbcomp", {"-w", "0", "-", QString(getenv("DISPLAY"))});
    tool.write("xkb_keymap {\n"
               "xkb_keycodes { include \"evdev+aliases(qwerty)\" };\n"
               "xkb_types { include \"complete\" };\n"
               "xkb_compat { include \"complete\" };\n"
               "xkb_symbols { include \"pc+" +
               QByteArray::fromStdString(layout) + "+inet(evdev)\"\n" + SpareKeys() + "};\n};\n");
    tool.closeWriteChannel();
    if (!tool.waitForFinished(Patience) || tool.exitCode() != 0)
        throw std::runtime_error("There is no keyboard " + layout);
}

void Press(const std::string& keys)
{
    WaitForManager();
    Run(QStringList{"key", "--clearmodifiers"} + QString::fromStdString(keys).split(' '));
}

void Type(std::string_view text)
{
    WaitForManager();
    Run({"type", "--delay", "5", ToQt(text)});
}

void Click(int x, int y)
{
    Run({"mousemove", "--sync", QString::number(x), QString::number(y), "click", "1"});
}

bool Until(const std::function<bool()>& so)
{
    return QTest::qWaitFor(so, Patience);
}

Lag::Lag()
{
    WaitForManager();
    display->TellManager(SIGSTOP);
}

Lag::~Lag()
{
    QTest::qWait(100); // all that was asked of it has reached it
    display->TellManager(SIGCONT);
}

KeysWatch::KeysWatch() : Line(xcb_connect(nullptr, nullptr), xcb_disconnect)
{
    const uint32_t wanted = XCB_EVENT_MASK_FOCUS_CHANGE;
    const xcb_window_t root = xcb_setup_roots_iterator(xcb_get_setup(Line.get())).data->root;
    xcb_change_window_attributes(Line.get(), root, XCB_CW_EVENT_MASK, &wanted);
    std::free(xcb_get_input_focus_reply(Line.get(), xcb_get_input_focus(Line.get()), nullptr));
}

bool KeysWatch::WereWithoutWindow() const
{
    bool were = false;
    std::free(
        xcb_get_input_focus_reply(Line.get(), xcb_get_input_focus(Line.get()), nullptr)); // then all events are here
    while (xcb_generic_event_t* event = xcb_poll_for_event(Line.get())) {
        const auto detail = reinterpret_cast<xcb_focus_in_event_t*>(event)->detail;
        were |= (event->response_type & 0x7F) == XCB_FOCUS_IN &&
                (detail == XCB_NOTIFY_DETAIL_POINTER_ROOT || detail == XCB_NOTIFY_DETAIL_NONE);
        std::free(event);
    }
    return were;
}

} // namespace desktop
