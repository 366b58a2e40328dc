#include "app/shell/zentara_app.h"

#include "app/shell/mtg_doc_manager.h"
#include "app/shell/program_files.h"
#include "core/app/base_frame.h"
#include "core/app/frame_help.h"
#include "core/app/view_frame.h"
#include "core/dialogs/startup_dialog.h"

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
    auto manager = std::make_unique<MtgDocManager>(*this);
    manager->Init();
    SetDocManager(std::move(manager));
    zt5xbaseApp::InitInstance();
}

void ZentaraApp::SetupViewChild(baseMDIChild& child, TView& view)
{
    child.SetHelpCtx(topic::MainWindow);
    child.Create();
    if (view.GetWindow())
        view.GetWindow()->SetFocus();
}

void ZentaraApp::CreateGadgets(TControlBar& bar, bool)
{
    for (uint32_t command : {cmd::BlankScreen, cmd::Showtime, cmd::HelpContext})
        bar.Add<TButtonGadget>(command);
}
