/*
 * Starts the print, preview and page setup commands. Printing and preview first commit the
 * document and stop there when that fails; ReportObject then does the rest. Page setup works on a
 * copy of the printer and on the document's margins, and stores both only after its dialog is
 * confirmed.
 */
#include "info/reports/report_commands.h"

#include "core/app/base_app.h"
#include "info/reports/report_object.h"
#include "info/workspace/documents/tool_set_doc.h"

namespace {

void Report(ToolSetDoc& document, ReportObject::Use use)
{
    if (document.Commit(false)) // what was moved has another letter now
        ReportObject(document).Run(use);
}

} // namespace

void PrintDocument(ToolSetDoc& document)
{
    Report(document, ReportObject::Use::Print);
}

void PreviewDocument(ToolSetDoc& document)
{
    Report(document, ReportObject::Use::Preview);
}

void SetUpPage(ToolSetDoc* document)
{
    // A copy: the program's printer goes when the desktop chooses another one.
    TPrinter printer = *BaseApp->ActivatePrinter();
    std::optional<PrintSettings> settings;
    if (document) {
        const TRect& margins = settings.emplace(*document).Margins;
        printer.Left = margins.left;
        printer.Top = margins.top;
        printer.Right = margins.right;
        printer.Bottom = margins.bottom;
    }
    if (!printer.SetUpPage(BaseApp->MainWindow()))
        return;
    *BaseApp->ActivatePrinter() = printer;
    // Without a document the margins stay with the printer alone.
    if (settings) {
        settings->Margins = {printer.Left, printer.Top, printer.Right, printer.Bottom};
        settings->WriteFile({}, WithLists::Yes);
    }
}
