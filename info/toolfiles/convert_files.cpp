/*
 * Asks the person whether data shall be converted, then runs the external converter with options
 * put together from the answers. The functions at the end show their question first and return
 * false without starting anything when it is declined. OptionsFor builds the arguments,
 * RunConverter starts the process and waits for it, and ConvertAll adds a message that names the
 * log when something went wrong. The dialogs copy their check boxes into fields while they close,
 * so these are read only after Agreed.
 */
#include "info/toolfiles/convert_files.h"

#include "core/app/base_app.h"
#include "core/dialogs/bases/dialog_base.h"
#include "core/dialogs/boxes/wait.h"
#include "core/util/files/tool_files.h"
#include "core/util/installation.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/files/paths.h"
#include "platform/host/process.h"

#include <optional>

namespace {

namespace dialog {
constexpr uint32_t ConvertTool = 1867, ConvertMeeting = 1868, ConvertAll = 1869;
}
namespace text {
constexpr uint32_t BeingConverted = 47000, FileIsOutdated = 47001, FileConversion = 47002, NotAllConverted = 47003;
}
constexpr uint32_t ThisTool = 6808, WholeMeeting = 6809, OfferOnOpen = 6810, BackUpFirst = 6811, Reason = 6812;

using Options = std::vector<std::string>;

// Its exit status, none when it could not be started. What it has done stands in its log.
std::optional<int> RunConverter(const Options& options)
{
    RecordInstallation();
    TProcess converter;
    if (!converter.Start("ZTCVT32", options, TProcess::Window::Hidden))
        return {};
    // The wait lasts until the process has ended; only then is there an exit status to return.
    ZTWaitMessage(BaseApp->MainWindow(), GetString(text::BeingConverted)).WaitUntil([&] {
        return !converter.IsRunning();
    });
    return converter.ExitCode();
}

std::string BackupFolder()
{
    RecordInstallation();
    return InstallationValue("DataDir").value_or("") + "\\CONVERT";
}

std::string LogIn(const std::string& folder)
{
    return host::JoinPath(folder, "convert.log");
}

// All data has no source.
Options OptionsFor(std::string_view kind, const std::string& logFolder, const std::string& source, bool backUp)
{
    // With a source and backUp set there are four options in this order: -convert, -log, -backup,
    // -src.
    Options options = {"-convert=" + std::string(kind), "-log=" + LogIn(logFolder)};
    if (backUp)
        options.push_back("-backup=" + BackupFolder());
    if (!source.empty())
        options.push_back("-src=" + source);
    return options;
}

// Many files, of which nobody else tells that they have stayed as they were.
bool ConvertAll(const Options& options, const std::string& logFolder)
{
    const std::optional<int> status = RunConverter(options);
    // An empty status differs from 0 as well, so a converter that did not start is reported like
    // one that failed.
    if (status != 0)
        BaseApp->DoMessage(text::NotAllConverted, MsgType::Error, {LogIn(logFolder)});
    // True means that it has run, even with a status other than 0; the message has told of that.
    return status.has_value();
}

bool ConvertAllData(bool backUp)
{
    // The log goes to the backup folder whether or not copies are wanted, as no single meeting
    // folder could hold it.
    return ConvertAll(OptionsFor("overall", BackupFolder(), "", backUp), BackupFolder());
}

// Asks whether to convert, and whether to keep copies.
class ConvertDlg : public ZTDialog
{
public:
    using ZTDialog::ZTDialog;

    // When ModuleOfDialog finds nothing for the template, the dialog is not run and that counts as
    // a refusal. `button` is the one that means consent: OK for the tool question, Yes for the
    // other two.
    bool Agreed(uint32_t button) { return ModuleOfDialog(TemplateId()) && Execute() == static_cast<int>(button); }
    bool BackUp = false;

    void SetupWindow() override
    {
        ZTDialog::SetupWindow();
        // Where the template has no Cancel item, No takes over as the button that closes without
        // consent.
        if (!Item(control::Cancel))
            SetClosingButton(control::No);
    }

    void CleanupWindow() override
    {
        // Read while the check box still exists; after Execute only the field is left.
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
        // The text in the template serves as the format into which the path is put.
        SetItemText(Reason, FormatText(GetItemText(Reason), {path}));
    }

    // Set in CmOk only, so both stay false when the dialog is cancelled.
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
    // Indexed by the tool number. The check from Agenda to Roster below guards the lookup; for a
    // tool outside it the whole meeting is converted.
    constexpr std::string_view kinds[] = {"", "agn", "grp", "qst", "lst", "par"};
    MtgCvtDlg question(parent, path);
    if (!question.Agreed(control::Ok))
        return false;
    // Stored after consent only; declining leaves the manager's setting alone.
    manager.ConvertOnOpen = question.OnOpen;
    const host::PathParts parts = host::SplitPath(path);
    const std::string folder = host::FullPath(parts.Drive + parts.Dir);
    // For one tool the source is its path without the extension, for the whole meeting the folder
    // itself. The log lies in that folder either way.
    if (question.OnlyThisTool && tool >= tool::Agenda && tool <= tool::Roster)
        RunConverter(OptionsFor(kinds[tool], folder, host::JoinPath(folder, parts.Name), question.BackUp));
    else
        RunConverter(OptionsFor("mtg", folder, folder, question.BackUp));
    return true;
}

bool ConvertMtg(TWindow* parent, std::string_view meetingFolder)
{
    ConvertDlg question(parent, dialog::ConvertMeeting);
    if (!question.Agreed(control::Yes))
        return false;
    // Without a folder, all data is meant rather than one meeting.
    if (meetingFolder.empty())
        return ConvertAllData(question.BackUp);
    const std::string folder = host::FullPath(meetingFolder);
    return ConvertAll(OptionsFor("mtg", folder, folder, question.BackUp), folder);
}

bool ConvertOverall(TWindow* parent)
{
    ConvertDlg question(parent, dialog::ConvertAll);
    return question.Agreed(control::Yes) && ConvertAllData(question.BackUp);
}

bool ConvertFile(std::string_view path)
{
    const std::string question = FormatText(GetString(text::FileIsOutdated), {path});
    const uint32_t answer =
        BaseApp->DisplayMessage(question, {BoxButtons::YesNo, BoxIcon::Question}, GetString(text::FileConversion));
    // No log and no backup are asked for here, and the exit status is not looked at: it is enough
    // that the converter has run.
    return answer == control::Yes &&
           RunConverter({"-convert=file", "-src=" + std::string(path), "-error=0", "-verbose=0"}).has_value();
}
