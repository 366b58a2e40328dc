/*
 * Carries one report from the question what to print to its output. Run asks, then either writes a
 * CSV file or lays the report out in Pages for the printer's sheet, shows it if a preview is
 * wanted, and prints. The preview and the printer are both handed this object and get their pages
 * through PrintPage, so Paginate must have run before them. ReportProgress keeps people informed
 * meanwhile; each step ends its own before a message box opens.
 */
#include "info/reports/report_object.h"

#include "core/app/base_app.h"
#include "core/dialogs/boxes/wait.h"
#include "core/util/files/tool_files.h"
#include "info/reports/dialogs/preview_window.h"
#include "info/reports/dialogs/print_sheets.h"
#include "info/reports/report_items.h"
#include "info/toolfiles/export_file.h"
#include "info/workspace/documents/tool_set_doc.h"
#include "platform/host/clock.h"
#include "platform/host/files/paths.h"

namespace text {
constexpr uint32_t Preparing = 46001, PrintingPage = 46002, NothingToPrint = 46003, NothingToExport = 46004;
constexpr uint32_t CannotWriteReport = 46005, PrinterFailed = 46006, ReportTooLarge = 46007;
} // namespace text

// The pointer waits at once; work that takes longer also says what it is doing.
class ReportProgress
{
public:
    void Show(uint32_t text, const TextArguments& arguments = {})
    {
        // Started at 1000, it stays silent until 1400; a call at 1450 opens the message, and the
        // next text can come 400 after that.
        if (host::Milliseconds() < Due)
            return;
        const std::string message = FormatText(GetString(text), arguments);
        if (Message)
            Message->UpdateMessage(message);
        else
            Message.emplace(BaseApp->MainWindow(), message);
        // The clock is read again, so the time spent on showing the text does not count.
        Due = host::Milliseconds() + Patience;
    }
    std::function<void()> WhilePreparing()
    {
        return [this] { Show(text::Preparing); };
    }

private:
    static constexpr int Patience = 400; // milliseconds

    // Members go in reverse order: the message closes before the pointer changes back.
    ZTWaitCursor Cursor;
    int64_t Due = host::Milliseconds() + Patience;
    std::optional<ZTWaitMessage> Message;
};

namespace {

// Holds the program's printer for as long as it lives. A copy would unlock it twice.
class PrinterLock
{
public:
    PrinterLock() : Printer(*BaseApp->LockPrinter()) {}
    ~PrinterLock() { BaseApp->UnlockPrinter(); }
    PrinterLock(const PrinterLock&) = delete;
    PrinterLock& operator=(const PrinterLock&) = delete;

    TPrinter& Printer;
};

bool Refuse(uint32_t text, MsgType kind, const TextArguments& arguments = {})
{
    BaseApp->DoMessage(text, kind, arguments);
    return false;
}

} // namespace

ReportObject::ReportObject(ToolSetDoc& document) : Settings(document) {}

ReportObject::~ReportObject() = default;

bool ReportObject::Run(Use use)
try {
    const bool asks = Settings.Tool() != tool::Agenda && Settings.Tool() != tool::Roster;
    if (asks && !RunPrintWhat(Settings, BaseApp->MainWindow()))
        return false;
    if (Settings.OutputKind == PrintSettings::Output::Csv)
        return ExportCsv();

    // An export needs no printer, so the lock comes after it. It is held through preview and
    // printing.
    const PrinterLock lock;
    Paginate(lock.Printer.Sheet());
    if (PageCount() == 0)
        return Refuse(text::NothingToPrint, MsgType::Information);
    return (use == Use::Print || ZTPreviewWin(*this, Pages->Sheet().Size).Run(BaseApp->MainWindow())) &&
           PrintReport(lock.Printer);
} catch (const std::bad_alloc&) {
    // Gives back the memory of the pages before the message needs some.
    Pages.reset();
    return Refuse(text::ReportTooLarge, MsgType::Error);
}

bool ReportObject::ExportCsv()
{
    std::string text;
    {
        ReportProgress progress;
        std::vector<RenderComposite> items = BuildItems(Settings, progress.WhilePreparing());
        text = CsvOf(items);
    }
    if (text.empty())
        return Refuse(text::NothingToExport, MsgType::Information);
    return StoreExport(Settings.ExportFile, text, Settings.AppendExport) ||
           Refuse(text::CannotWriteReport, MsgType::Error, {Settings.ExportFile});
}

void ReportObject::Paginate(const TSheet& sheet)
{
    ReportProgress progress;
    // A copy, so the one figure per page set below does not reach the settings.
    PrintOptions options = Settings;
    if (Settings.PrintCurrentGraph) // the number is greyed then, and left from another report
        options.FiguresPerPage = 1;
    Pages = std::make_unique<ReportPages>(options, sheet, screen::Area().Size(),
                                          BuildItems(Settings, progress.WhilePreparing()));
    Pages->Paginate(progress.WhilePreparing());
}

bool ReportObject::PrintReport(TPrinter& printer)
{
    TPrintJob job;
    if (!printer.AskForJob(BaseApp->MainWindow(), *this, job))
        return false;
    {
        ReportProgress progress;
        // PrintPage tells its progress through this pointer; in a preview it is null and no
        // message is shown.
        Printing = &progress;
        const bool printed = printer.Print(*this, job);
        Printing = nullptr;
        if (printed)
            return true;
    }
    // No device means that the job went to a file, so the message names that file.
    return printer.Device.empty() ? Refuse(text::CannotWriteReport, MsgType::Error, {job.File})
                                  : Refuse(text::PrinterFailed, MsgType::Error, {printer.Device});
}

std::string ReportObject::Title() const
{
    return BaseApp->MainWindow() ? BaseApp->MainWindow()->Title() : BaseApp->Name();
}

std::string ReportObject::FileName() const
{
    return host::SplitPath(Settings.Document().GetDefPath()).Name;
}

void ReportObject::PrintPage(TDC& dc, const TRect& sheet, int page)
{
    if (Printing)
        Printing->Show(text::PrintingPage, {page, PageCount()});
    if (Pages)
        Pages->PrintPage(dc, sheet, page);
}
