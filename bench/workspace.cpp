// The start into a meeting of 1,000 files beside that of a bare window; lending the roster; the list of 1,000 sets.

#include "app/shell/zentara_app.h"
#include "bench/best_time.h"
#include "bench/limits.h"
#include "bench/own_home.h"
#include "core/util/files/tool_files.h"
#include "core/util/meeting/open_meeting.h"
#include "info/datafiles/settings/look_feel.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/files/tool_set_managers.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/requests.h"
#include "platform/host/files/files.h"
#include "platform/testing/person.h"
#include "platform/window/alarm.h"
#include "platform/window/dialogs/dialog.h"

#include <QApplication>
#include <QProcess>
#include <QWidget>

#include <cmath>
#include <fstream>

namespace {

constexpr int Sets = 1000, Loans = 1000;
const std::string Folder = "C:\\ZT5XDATA\\ANNA\\BUDGET\\";

struct BareWindow : QWidget
{
    void paintEvent(QPaintEvent*) override { QCoreApplication::exit(0); }
};

// Does its deed when the first tool has been painted, and ends.
struct Program : ZentaraApp
{
    explicit Program(std::function<void(MtgDocManager&)> deed)
        : ZentaraApp(LoadModules().value()), Deed(std::move(deed))
    {
        ShowStartupDialog = false;
    }
    // The base class sets up the view first. Only the first child sets the alarm, and the deed
    // waits for it, because at this point the window is still being built.
    void SetupViewChild(baseMDIChild& child, TView& view) override
    {
        ZentaraApp::SetupViewChild(child, view);
        if (!std::exchange(Shown, true))
            Done.Set(0);
    }

    std::function<void(MtgDocManager&)> Deed;
    bool Shown = false;
    // Update comes before the deed, so the window is painted by then. With an empty deed the life
    // of the process is the time from the start to the painted meeting.
    TAlarm Done{[this] {
        MainWindow()->Update();
        Deed(*MtgDocManager::Current());
        Quit();
    }};
};

// Writes settings that lead a start without questions to the last used user, meeting, tool and
// set, here DAY.WAM, and then makes the files they name. The start measured later relies on both.
void MakeMeeting()
{
    host::CreateFolder(Folder);
    defaultMtgBehaviors0x05(_MtgLookFeel); // new sets begin with it
    IniPathManager paths("C:\\ZT5XWIN\\");
    paths.InitCrvSys();
    paths.SetMaster("ANNA", "BUDGET", "C");
    for (CIniBase* ini : std::initializer_list<CIniBase*>{paths.SysIni(), paths.UsrIni(), paths.MtgIni()})
        ini->SetStartUpMode(StartUpMode::LastUsed);
    paths.SysIni()->SetUsr(StartUpMode::LastUsed, "ANNA");
    paths.UsrIni()->SetMtg(StartUpMode::LastUsed, "BUDGET");
    paths.MtgIni()->SetActiveTool(CMtgIni::Tool::Agenda, StartUpMode::LastUsed);
    paths.MtgIni()->SetTool(CMtgIni::Tool::Agenda, StartUpMode::LastUsed, "DAY.WAM");
    paths.SetCurrent(tool::Roster, "ROOM.WPM");
    for (const char* file : {"DAY.WAM", "ROOM.WPM"})
        MakeSetManager(Folder + file)->CreateDefaultSet(true);
    // DAY.WAM is itself the first set, so the copies run from DAY1.WAM to DAY999.WAM and make
    // 1,000 with it.
    for (int set = 1; set < Sets; ++set)
        host::CopyFile(Folder + "DAY.WAM", Folder + "DAY" + std::to_string(set) + ".WAM");
}

// Reads pairs of a name and a number until the count of read calls made by this thread. Where the
// file cannot be opened, the result stays -1.
long ReadCalls()
{
    std::ifstream counts("/proc/thread-self/io");
    long value = -1;
    for (std::string name; counts >> name >> value && name != "syscr:";) {
    }
    return value;
}

void MeasureInside(MtgDocManager& manager)
{
    const double listing = BestMilliseconds([&] {
        // The handler is set before the dialog opens, as SelectDocPath may not return while the
        // dialog is up. It paints the dialog and closes it, so each run ends without a person.
        person::InNextDialog([](TDialog& dialog) {
            dialog.Update();
            dialog.Destroy();
        });
        manager.SelectDocPath();
    });
    Report("the open dialog on 1,000 sets", listing, 10 * FrameMs);

    manager.OpenToolDocument(runmode::Person, Folder + "ROOM.WPM");
    // One loan is made before the counting, so the cost of a first loan stays out of the figure.
    // It leaves 0 when it succeeds and -1 when not; lent therefore reaches 1,000 only if this loan
    // and all the timed ones succeed.
    int lent = bool(manager.LendParDoc()) - 1;
    // Counting reads is itself done by reading. Two counts in a row show what one costs, and that
    // is taken off: with 100, 103 and then 106, the loans made 106 - 103 - 3 = 0 reads.
    const long first = ReadCalls(), before = ReadCalls();
    const double lending = BestMilliseconds([&] { lent += bool(manager.LendParDoc()); }, Loans);
    const long reads = ReadCalls() - before - (before - first);
    // Where the machine does not count reads, or nothing was lent, there is no figure that could be within the limit.
    Report("reads for 1,000 loans of the open roster", first < 0 || lent != Loans ? HUGE_VAL : double(reads), 0, "");
    Report("one loan", lending, FrameMs);
}

} // namespace

int main(int argc, char** argv)
{
    const std::string which = argc > 1 ? argv[1] : "";
    // The child processes branch off before the meeting is made; they find the one that the parent
    // prepared.
    if (which == "bare") {
        QApplication application(argc, argv);
        BareWindow window;
        window.resize(800, 600);
        window.show();
        return QApplication::exec();
    }
    if (which == "program")
        return Program([](MtgDocManager&) {}).Run();

    const OwnHome home;
    // The last argument 0 keeps a platform that is already set. The children inherit the variable,
    // so it is set before they start and before Qt is used here.
    setenv("QT_QPA_PLATFORM", "offscreen", 0);
    MakeMeeting();
    const auto startOf = [&](const char* kind) {
        return BestMilliseconds([&] { QProcess::execute(argv[0], {kind}); }, 10);
    };
    // Both starts are timed before this process runs the program itself, which comes last because
    // it ends with the deed.
    const double bare = startOf("bare"), program = startOf("program");
    ReportRatio("the start into a meeting of 1,000 files, beside a bare window", program, bare, 2);
    return Program(MeasureInside).Run();
}
