#include "app/shell/zentara_app.h"

#include "app/shell/manager_help.h"
#include "app/shell/program_files.h"
#include "app/shell/tools.h"
#include "core/app/base_frame.h"
#include "core/dialogs/startup_dialog.h"
#include "info/workspace/mtg_doc_manager.h"
#include "info/workspace/view_setup.h"
#include "platform/window/gadgets.h"

ZentaraApp::ZentaraApp(const ProgramModules& modules)
    : zt5xbaseApp("Zentara 5.3", modules.Program, modules.Resources, {}), Loaded(modules)
{
}

void ZentaraApp::InitInstance()
{
    if (AppFound())
        return Quit();
    PutProgramFiles(*this, Loaded.Resources);
    if (ShowStartupDialog)
        SplashDlg(nullptr).Execute();
    Start();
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
    for (uint32_t command : {cmd::OpenDocument, cmd::Save, cmd::Print, gap, cmd::ManageMeetings, cmd::TurboQuestion, gap,
                             cmd::MeetingLookFeel, cmd::KeypadTest, gap, cmd::BlankScreen, cmd::Showtime, cmd::HelpContext})
        if (command == gap)
            bar.Add<TSeparatorGadget>();
        else
            bar.Add<TButtonGadget>(command);
}
