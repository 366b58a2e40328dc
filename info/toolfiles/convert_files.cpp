#include "info/toolfiles/convert_files.h"

#include "core/app/base_app.h"
#include "core/dialogs/bases/dialog_base.h"
#include "core/dialogs/boxes/wait.h"
#include "core/util/files/tool_files.h"
#include "core/util/installation.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/files/paths.h"
#include "platform/host/process.h"

namespace {

namespace dialog {
constexpr uint32_t ConvertTool = 1867, ConvertMeeting = 1868, ConvertAll = 1869;
}
namespace text {
constexpr uint32_t BeingConverted = 47000, FileIsOutdated = 47001, FileConversion = 47002;
}
constexpr uint32_t ThisTool = 6808, WholeMeeting = 6809, OfferOnOpen = 6810, BackUpFirst = 6811, Reason = 6812;

using Options = std::vector<std::string>;

// Whether it could be started. What it has done stands in its log.
bool RunConverter(const Options& options)
{
    RecordInstallation();
    TProcess converter;
    if (!converter.Start("ZTCVT32", options, TProcess::Window::Hidden))
        return false;
    ZTWaitMessage(BaseApp->MainWindow(), GetString(text::BeingConverted)).WaitUntil([&] {
        return !converter.IsRunning();
    });
    return true;
}

std::string BackupFolder()
{
    RecordInstallation();
    return InstallationValue("DataDir").value_or("") + "\\CONVERT";
}

Options OptionsFor(std::string_view kind, const std::string& logFolder, bool backUp)
{
    Options options = {"-convert=" + std::string(kind), "-log=" + host::JoinPath(logFolder, "convert.log")};
    if (backUp)
        options.push_back("-backup=" + BackupFolder());
    return options;
}

bool ConvertIn(const std::string& folder, std::string_view kind, const std::string& source, bool backUp)
{
    Options options = OptionsFor(kind, folder, backUp);
    options.push_back("-src=" + source);
    return RunConverter(options);
}

// Asks whether to convert, and whether to keep copies.
class ConvertDlg : public ZTDialog
{
public:
    using ZTDialog::ZTDialog;

    bool Agreed(uint32_t button) { return ModuleOfDialog(TemplateId()) && Execute() == static_cast<int>(button); }
    bool BackUp = false;

    void SetupWindow() override
    {
        ZTDialog::SetupWindow();
        if (!Item(control::Cancel))
            SetClosingButton(control::No);
    }

    void CleanupWindow() override
    {
        BackUp = ZTIsChecked(BackUpFirst);
        ZTDialog::CleanupWindow();
    }

    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {
            {.Topic = 6920010, .Control = dialog::ConvertTool},
            {.Topic = 6920010, .Control = dialog::ConvertMeeting},
            {.Topic = 6920011, .Control = ThisTool},
            {.Topic = 6920012, .Control = WholeMeeting},
            {.Topic = 6920021, .Control = OfferOnOpen},
            {.Topic = 6920022, .Control = BackUpFirst},
        };
        return rows;
    }
};

// Also asks how much.
class MtgCvtDlg : public ConvertDlg
{
public:
    MtgCvtDlg(TWindow* parent, std::string_view path) : ConvertDlg(parent, dialog::ConvertTool)
    {
        SetItemText(Reason, FormatText(GetItemText(Reason), {path}));
    }

    bool OnlyThisTool = false, OnOpen = false;

    void CmOk() override
    {
        OnlyThisTool = ZTIsChecked(ThisTool);
        OnOpen = ZTIsChecked(OfferOnOpen);
        ConvertDlg::CmOk();
    }
};

} // namespace

bool ConvertMtgFiles(TWindow* parent, MtgDocManager& manager, std::string_view path, int tool)
{
    constexpr std::string_view kinds[] = {"", "agn", "grp", "qst", "lst", "par"};
    MtgCvtDlg question(parent, path);
    if (!question.Agreed(control::Ok))
        return false;
    manager.ConvertOnOpen = question.OnOpen;
    const host::PathParts parts = host::SplitPath(path);
    const std::string folder = host::FullPath(parts.Drive + parts.Dir);
    if (question.OnlyThisTool && tool >= tool::Agenda && tool <= tool::Roster)
        ConvertIn(folder, kinds[tool], host::JoinPath(folder, parts.Name), question.BackUp);
    else
        ConvertIn(folder, "mtg", folder, question.BackUp);
    return true;
}

bool ConvertMtg(TWindow* parent, std::string_view meetingFolder)
{
    ConvertDlg question(parent, dialog::ConvertMeeting);
    if (!question.Agreed(control::Yes))
        return false;
    if (meetingFolder.empty())
        return RunConverter(OptionsFor("overall", BackupFolder(), question.BackUp));
    const std::string folder = host::FullPath(meetingFolder);
    return ConvertIn(folder, "mtg", folder, question.BackUp);
}

bool ConvertOverall(TWindow* parent)
{
    ConvertDlg question(parent, dialog::ConvertAll);
    return question.Agreed(control::Yes) && RunConverter(OptionsFor("overall", BackupFolder(), question.BackUp));
}

bool ConvertFile(std::string_view path)
{
    const std::string question = FormatText(GetString(text::FileIsOutdated), {path});
    const uint32_t answer =
        BaseApp->DisplayMessage(question, {BoxButtons::YesNo, BoxIcon::Question}, GetString(text::FileConversion));
    return answer == control::Yes &&
           RunConverter({"-convert=file", "-src=" + std::string(path), "-error=0", "-verbose=0"});
}
