#include "app/shell/zentara_app.h"

#include "app/consolidation/consolidation.h"
#include "app/polling/keypads/keypad_test_view.h"
#include "app/polling/keypads/vote_manager.h"
#include "app/polling/poll/polled_roster.h"
#include "app/shell/manager_help.h"
#include "app/shell/tools.h"
#include "core/app/base_frame.h"
#include "core/app/program_files.h"
#include "core/dialogs/boxes/startup_dialog.h"
#include "core/util/files/names.h"
#include "core/util/files/tool_files.h"
#include "info/meetings/consolidation_request.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/requests.h"
#include "info/workspace/views/view_setup.h"
#include "platform/host/files/files.h"
#include "platform/window/frames/gadgets.h"

ZentaraApp::ZentaraApp(const ProgramModules& modules)
    : zt5xbaseApp("Zentara 5.3", modules.Program, modules.Resources, {}), Loaded(modules)
{
}

// A window that is still there may hold a loan.
ZentaraApp::~ZentaraApp()
{
    if (TWindow* window = MainWindow())
        window->Destroy();
}

void ZentaraApp::InitInstance()
{
    if (AppFound())
        return Quit();
    PutProgramFiles(*this, Loaded.Resources);
    if (ShowStartupDialog)
        SplashDlg(nullptr).Execute();
    // From the first meeting on, its show modes say how the window opens; they begin with a maximised one, too.
    const bool firstRun = !host::FileExists(GetStartupPath() + "SYSTEM\\" + std::string(_SysIni));
    Start();
    if (firstRun && MainWindow())
        MainWindow()->Show(ShowAs::Maximized);
}

void ZentaraApp::Start()
{
    auto* manager = new MtgDocManager(*this);
    SetDocManager(std::unique_ptr<TDocManager>(manager));
    RegisterTools(*manager);
    if (!manager->Init())
        return Quit(1);
    zt5xbaseApp::InitInstance();
    Contexts.Add(*Frame, managerHelp);
}

void ZentaraApp::SetupViewChild(baseMDIChild& child, TView& view)
{
    SetUpViewFrame(*this, child, view);
}

void ZentaraApp::CreateGadgets(TControlBar& bar, bool)
{
    constexpr uint32_t gap = 0;
    for (uint32_t command :
         {cmd::NewDocument, cmd::OpenDocument, cmd::Save, cmd::Print, gap, cmd::ManageMeetings, cmd::TurboQuestion, gap,
          cmd::MeetingLookFeel, cmd::KeypadTest, gap, cmd::BlankScreen, cmd::Showtime, cmd::HelpContext})
        if (command == gap)
            bar.Add<TSeparatorGadget>();
        else
            bar.Add<TButtonGadget>(command);
}

VoteLoan ZentaraApp::AcquireVoteManager(TWindowHandle window)
{
    if (!Votes)
        Votes = std::make_unique<VoteManager>();
    return {*Votes, window};
}

bool ZentaraApp::Find(TMessage& message)
{
    using Self = ZentaraApp;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvConsolidate>(msg::Consolidate),
        OnMessage<Self, &Self::EvKeypadTest>(msg::KeypadTest),
        OnMessage<Self, &Self::EvActiveRosterChanged>(msg::ActiveRosterChanged),
    };
    return Answer(table, *this, message) || zt5xbaseApp::Find(message);
}

intptr_t ZentaraApp::EvConsolidate(uintptr_t, intptr_t request)
{
    if (request)
        Consolidate(*MtgDocManager::Current(), *reinterpret_cast<const ConsolidStruct*>(request));
    return 0;
}

TDocument* ZentaraApp::EvKeypadTest(uintptr_t runMode, intptr_t)
{
    return OpenKeypadTest(*MtgDocManager::Current(), int(runMode));
}

void ZentaraApp::EvActiveRosterChanged()
{
    MtgDocManager& manager = *MtgDocManager::Current();
    const std::string name = manager.Paths().GetActiveRoster();
    if (name.empty())
        return;
    const DocLoan loan = manager.Lend(manager.Paths().GetPath(true) + name +
                                      std::string(ToolExtension(tool::Roster, toolfile::Definition)));
    if (auto* roster = loan.As<PolledRoster>(); roster && roster->SetKeypadsFromRoster())
        loan->Commit();
}
