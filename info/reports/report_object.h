#pragma once
// One request for a report: asks what it shall hold, builds it, and prints, shows or exports it.

#include "info/reports/rendering/report_pages.h"
#include "info/reports/settings/print_settings.h"

class ReportProgress;

class ReportObject : public TPrintout
{
public:
    enum class Use
    {
        Print,
        Preview
    };

    explicit ReportObject(ToolSetDoc& document);
    ~ReportObject() override;

    // True when something was printed or exported. Whatever goes wrong is told.
    bool Run(Use use);

    // The steps of Run behind its dialog, for those who fill the settings themselves.
    PrintSettings Settings;
    bool ExportCsv();
    void Paginate(const TSheet& sheet);

    std::string Title() const override;
    std::string FileName() const override;
    int PageCount() const override { return Pages ? Pages->PageCount() : 0; }
    void PrintPage(TDC& dc, const TRect& sheet, int page) override;

private:
    bool PrintReport(TPrinter& printer);

    std::unique_ptr<ReportPages> Pages;
    ReportProgress* Printing = nullptr; // while pages go to a printer
};
