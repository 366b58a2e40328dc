/*
 * Prints a TPrintout through Qt, on a printer or, when Device is empty, into a PDF file. Print
 * picks the way, and PrintToFile and PrintOnDevice each set up a Qt device and leave the pages to
 * PaintPages. LayoutOf turns paper and orientation into Qt's terms for both ways and for Sheet, so
 * measuring and printing agree. Code that asks Qt about printers calls Toolkit() first.
 */
#include "platform/print/printer.h"

#include "platform/host/files/files.h"
#include "platform/qt/painter.h"
#include "platform/qt/text.h"
#include "platform/qt/toolkit.h"

#include <QBuffer>
#include <QLocale>
#include <QPdfWriter>
#include <QPrinter>
#include <QPrinterInfo>

#include <cmath>

namespace {

constexpr int TwipsPerPoint = 20, PointsPerInch = 72;
constexpr int PdfDotsPerInch = 1200;

struct NamedPaper
{
    const char* Name;
    QPageSize::PageSizeId Id;
};
// The order matters: LayoutOf falls back to the first entry, and PaperNames passes the list on as
// it stands.
constexpr NamedPaper Papers[] = {
    {"A4", QPageSize::A4}, {"Letter", QPageSize::Letter}, {"Legal", QPageSize::Legal},
    {"A3", QPageSize::A3}, {"A5", QPageSize::A5},         {"Tabloid", QPageSize::Tabloid},
};

QPrinterInfo InfoOf(const std::string& device)
{
    Toolkit();
    // The result is null for an empty name and for a printer that Qt does not find, so callers
    // test isNull().
    return device.empty() ? QPrinterInfo() : QPrinterInfo::printerInfo(ToQt(device));
}

std::string UsualPaper(const std::string& device)
{
    const QPrinterInfo info = InfoOf(device);
    // The printer's own default counts only if it is in the table; otherwise the system's units
    // decide.
    for (const NamedPaper& paper : Papers)
        if (!info.isNull() && info.defaultPageSize().id() == paper.Id)
            return paper.Name;
    return MeasuresInInches() ? "Letter" : "A4";
}

QPageLayout LayoutOf(const TPrinter& printer)
{
    QPageSize::PageSizeId id = Papers[0].Id;
    for (const NamedPaper& paper : Papers)
        if (printer.Paper == paper.Name)
            id = paper.Id;
    // The empty margins make the layout span the whole sheet.
    return {QPageSize(id), printer.Landscape ? QPageLayout::Landscape : QPageLayout::Portrait, {}};
}

// The device's origin must be the corner of the paper.
bool PaintPages(QPagedPaintDevice& device, int dotsPerInch, TPrintout& printout, const TPrintJob& job)
{
    // From below 1 means the first page, and To of 0 or less the last. In a printout of 5 pages, 3
    // to 99 prints 3 to 5, while a start at 6 prints nothing and returns false before the painter
    // begins.
    const int first = std::max(job.From, 1);
    const int last = job.To > 0 ? std::min(job.To, printout.PageCount()) : printout.PageCount();
    QPainter painter;
    if (first > last || !painter.begin(&device))
        return false;
    const QRect paper = device.pageLayout().fullRectPixels(dotsPerInch);
    for (int page = first; page <= last; ++page) {
        // begin() has already opened the first page, so a new one is needed only between pages.
        // The TPainterDC of the previous page is gone by then.
        if (page > first && !device.newPage())
            return false;
        TPainterDC dc(painter, paper);
        printout.PrintPage(dc, FromQt(paper), page);
    }
    return painter.end();
}

bool PrintToFile(const TPrinter& printer, TPrintout& printout, const TPrintJob& job)
{
    // The PDF is built in memory, so the target file is replaced only after all pages succeeded.
    // The painter's end() completes the bytes, hence PaintPages must come first in the condition
    // below.
    QBuffer bytes;
    bytes.open(QIODevice::WriteOnly);
    QPdfWriter writer(&bytes);
    writer.setResolution(PdfDotsPerInch);
    writer.setPageLayout(LayoutOf(printer));
    writer.setTitle(ToQt(printout.Title()));
    return PaintPages(writer, PdfDotsPerInch, printout, job) &&
           host::ReplaceFile(job.File, std::string_view(bytes.data().constData(), size_t(bytes.size()))) ==
               FileError::None;
}

void Prepare(QPrinter& device, const TPrinter& printer)
{
    const QPageLayout layout = LayoutOf(printer);
    // Puts the origin at the corner of the paper, as PaintPages requires, and not at that of the
    // printable area.
    device.setFullPage(true);
    device.setPageSize(layout.pageSize());
    device.setPageOrientation(layout.orientation());
}

bool PrintOnDevice(const TPrinter& printer, TPrintout& printout, const TPrintJob& job)
{
    const QPrinterInfo info = InfoOf(printer.Device);
    if (info.isNull())
        return false;
    QPrinter device(info, QPrinter::HighResolution);
    Prepare(device, printer);
    device.setDocName(ToQt(printout.Title()));
    device.setCopyCount(job.Copies);
    device.setCollateCopies(true);
    // The state is asked for after the painter has ended, so that an error during the job still
    // counts.
    return PaintPages(device, device.resolution(), printout, job) && device.printerState() != QPrinter::Error;
}

int Twips(qreal points)
{
    return int(std::lround(points * TwipsPerPoint));
}
// Ties the local factors to the shared constant, so that one inch of 72 points stays 72 * 20 =
// 1440 twips.
static_assert(TwipsPerPoint * PointsPerInch == TwipsPerInch);

} // namespace

std::string DefaultPrinter()
{
    Toolkit();
    return FromQt(QPrinterInfo::defaultPrinterName());
}

std::vector<std::string> PrinterNames()
{
    Toolkit();
    std::vector<std::string> names;
    for (const QString& name : QPrinterInfo::availablePrinterNames())
        names.push_back(FromQt(name));
    return names;
}

std::vector<std::string> PaperNames()
{
    std::vector<std::string> names;
    for (const NamedPaper& paper : Papers)
        names.push_back(paper.Name);
    return names;
}

bool MeasuresInInches()
{
    // Only the US system counts; British imperial settings get millimetres and A4.
    return QLocale::system().measurementSystem() == QLocale::ImperialUSSystem;
}

// UsualPaper reads Device, so Device must stay declared before Paper in the class.
TPrinter::TPrinter() : Device(DefaultPrinter()), Paper(UsualPaper(Device)) {}

TSheet TPrinter::Sheet() const
{
    const QSize points = LayoutOf(*this).fullRectPoints().size();
    const TSize size{Twips(points.width()), Twips(points.height())};
    // Stays zero without a usable printer, which makes the printable area the whole sheet.
    QMarginsF strips;
    if (const QPrinterInfo info = InfoOf(Device); !info.isNull()) {
        QPrinter device(info);
        // The strips a printer cannot reach depend on paper and orientation, so these are set
        // before the layout is read.
        Prepare(device, *this);
        QPageLayout layout = device.pageLayout();
        // minimumMargins() answers in the layout's current units, and Twips expects points.
        layout.setUnits(QPageLayout::Point);
        strips = layout.minimumMargins();
    }
    // The second part holds edges and not widths: right and bottom are measured from the left and
    // top of the sheet.
    return {
        size,
        {Twips(strips.left()), Twips(strips.top()), size.cx - Twips(strips.right()), size.cy - Twips(strips.bottom())}};
}

bool TPrinter::Print(TPrintout& printout, const TPrintJob& job) const
{
    Toolkit();
    return Device.empty() ? PrintToFile(*this, printout, job) : PrintOnDevice(*this, printout, job);
}
