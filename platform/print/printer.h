#pragma once
// The printer that a program prints on, with its page set-up. Beside the machine's own there is always one that writes
// a PDF file.

#include "platform/draw/geometry.h"

#include <string>
#include <vector>

class TDC;
class TWindow;

inline constexpr int TwipsPerInch = 1440;

// A sheet of paper as it is held for reading, in twips.
struct TSheet
{
    TSize Size;
    TRect Printable; // what the printer reaches

    bool IsLandscape() const { return Size.cx > Size.cy; }
};

// What is printed, page by page.
class TPrintout
{
public:
    virtual ~TPrintout() = default;
    virtual std::string Title() const = 0;
    virtual std::string FileName() const { return Title(); } // proposed for a PDF file
    virtual int PageCount() const = 0;
    // Pages count from 1. `sheet` is where the whole paper lies on the device.
    virtual void PrintPage(TDC& dc, const TRect& sheet, int page) = 0;
};

struct TPrintJob
{
    int From = 1, To = 0; // To 0: the last page
    int Copies = 1;
    std::string File; // the PDF file, when the printer is no device
};

struct TPrinter
{
    TPrinter(); // the desktop's default printer

    std::string Device; // empty: a PDF file
    std::string Paper;  // one of PaperNames
    bool Landscape = false;
    // In thousandths of an inch.
    int Left = 0, Top = 0, Right = 0, Bottom = 0;

    TSheet Sheet() const;

    // The two dialogs; false when they are cancelled, and then nothing has changed.
    bool SetUpPage(TWindow* parent);
    bool AskForJob(TWindow* parent, const TPrintout& printout, TPrintJob& job);

    // False when the printer did not take the job, or the file could not be written; an old file then stays.
    bool Print(TPrintout& printout, const TPrintJob& job) const;
};

std::string DefaultPrinter(); // empty when the machine has none
std::vector<std::string> PrinterNames();
std::vector<std::string> PaperNames();
bool MeasuresInInches(); // as the desktop has it
