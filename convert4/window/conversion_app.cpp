#include "convert4/window/conversion_app.h"

#include "convert4/window/dlg_client.h"
#include "core/app/cmd_line.h"
#include "core/app/program_files.h"
#include "core/util/installation.h"
#include "platform/host/files/files.h"
#include "platform/host/settings.h"
#include "platform/host/text.h"
#include "platform/window/frames/frame.h"

#include <algorithm>

namespace {

namespace picture {
constexpr uint32_t Program = 1001;
}

constexpr auto Machine = host::RegistryRoot::LocalMachine;
constexpr std::string_view ApplicationKey = "SOFTWARE\\Classes\\Zt4to5.Application";
constexpr std::string_view ApplicationIconKey = "SOFTWARE\\Classes\\Zt4to5.Application\\DefaultIcon";
constexpr std::string_view DocumentIconKey = "SOFTWARE\\Classes\\Zt4to5.Document.1\\DefaultIcon";
constexpr std::string_view DefaultValue = "@";

TModule* OwnModule()
{
    return TModule::Load("Zt4to532");
}

// Those of the main program: they hold the common dialogs, and all pages of help.
ModuleList SharedModules()
{
    return {TModule::Load("Peltra32"), TModule::Load("Peltrb32")};
}

// Just as large as the dialog in it.
class TSDIDecFrame : public TDecoratedFrame
{
public:
    explicit TSDIDecFrame(std::string_view title) : TDecoratedFrame(nullptr, title, new TZt4to5DlgClient, true)
    {
        ChangeStyle(WindowStyle::ThickFrame | WindowStyle::MaximizeBox, {});
        SetIcon(picture::Program);
    }

    void SetupWindow() override
    {
        TDecoratedFrame::SetupWindow();
        const TSize needed = static_cast<TDialog*>(ClientWindow())->NeededSize();
        const TSize outer = Bounds().Size(), inner = ClientRect().Size();
        const TSize size = {outer.cx - inner.cx + needed.cx, outer.cy - inner.cy + needed.cy};
        const TRect work = screen::WorkArea();
        SetBounds({{(work.left + work.right - size.cx) / 2, (work.top + work.bottom - size.cy) / 2}, size});
    }
};

} // namespace

bool TZt4to5App::IsInstalled()
{
    return OwnModule() && std::ranges::count(SharedModules(), nullptr) == 0;
}

TZt4to5App::TZt4to5App() : zt5xbaseApp("Zentara Version 4.x Conversion", OwnModule(), SharedModules(), {})
{
    ConfirmExit = false;
}

void TZt4to5App::InitInstance()
{
    ProcessCmdLine(Arguments());
    PutProgramFiles(*this, SharedModules());
    // On a machine where the main program has never run, there would be no target to choose.
    if (const auto data = InstallationValue("DataDir"))
        host::CreateFolder(*data);
    TApplication::InitInstance(); // the options of the main program mean nothing here
}

void TZt4to5App::InitMainWindow()
{
    SetMainWindow(new TSDIDecFrame(Name()));
}

void TZt4to5App::ProcessCmdLine(const std::vector<std::string>& arguments)
{
    ZTCmdLine line(JoinArguments(arguments));
    for (ZTCmdLine::Kind kind; (kind = line.NextToken()) != ZTCmdLine::Kind::End;)
        if (kind == ZTCmdLine::Kind::Switch && std::string_view("unregister").starts_with(host::Lower(line.Token())))
            return UnRegisterInfo();
    RegisterInfo();
}

void TZt4to5App::RegisterInfo()
{
    host::WriteRegistry(Machine, ApplicationIconKey, DefaultValue, host::ProgramPath());
}

void TZt4to5App::UnRegisterInfo()
{
    host::DeleteRegistryKey(Machine, DocumentIconKey);
    host::DeleteRegistryKey(Machine, ApplicationKey);
}
