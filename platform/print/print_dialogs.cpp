/*
 * Runs the page set-up and print dialogs. Both build on PrinterDialog, which edits a copy of the
 * printer in Chosen; SetUpPage and AskForJob copy it back only when Execute ends with Ok. Each
 * CmOk reads and checks the fields and calls TDialog::CmOk only when all are good. Otherwise
 * Refuse explains what is wanted, moves the focus to the field and leaves the dialog open.
 */
#include "platform/print/print_dialogs.h"

#include "platform/print/printer.h"
#include "platform/resource/dialog_text.h"
#include "platform/window/dialogs/choosers.h"
#include "platform/window/dialogs/dialog.h"

#include <charconv>
#include <cmath>

using namespace printcontrol;

namespace {

// The numbers must agree with the constants in printcontrol, through which the code reaches the
// controls: combo 10 is Printer, edit 17 is Right.
constexpr std::string_view PageText = R"(dialog 1 "Page set-up"
  combo 10 "&Printer:" chars 28
  combo 11 "P&aper:"
  row "Orientation:"
    radio 12 "Portra&it"
    radio 13 "Land&scape"
  group 14 "Margins"
    row even
      column
        edit 15 "&Left:" chars 6
        edit 17 "&Right:" chars 6
      column
        edit 16 "&Top:" chars 6
        edit 18 "&Bottom:" chars 6
  buttons ok cancel
)";

constexpr std::string_view JobText = R"(dialog 1 "Print"
  combo 10 "&Printer:" chars 28
  edit 24 "Copi&es:" chars 4
  group "Pages"
    radio 20 "&All" checked
    radio 21 "&Some"
    row
      edit 22 "&From:" chars 5
      edit 23 "&To:" chars 5
  buttons ok cancel
)";

// The margin limit is in thousandths of an inch: 3000 is 3 inches, or 76.2 mm.
constexpr int MostCopies = 999, LargestMargin = 3000;
constexpr double MillimetresPerInch = 25.4;

// Takes a comma as the decimal sign and ignores spaces, so "2,5" gives 2.5. Empty text gives
// nothing.
std::optional<double> NumberIn(std::string text)
{
    std::erase(text, ' ');
    std::replace(text.begin(), text.end(), ',', '.');
    double number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number, std::chars_format::fixed);
    // The whole text must be a number, so "12mm" fails. from_chars also accepts "inf" and "nan",
    // which isfinite keeps out.
    if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(number))
        return {};
    return number;
}

// Offers the installed printers and, as the last entry, the PDF file. WritesFile knows that entry
// by its position, so nothing may be added after it.
class PrinterDialog : public TDialog
{
public:
    PrinterDialog(TWindow* parent, std::string_view text, const TPrinter& printer)
        : TDialog(parent, resource::ReadDialog(text), nullptr), Chosen(printer), Printers(this, Printer)
    {
        for (const std::string& name : PrinterNames())
            Printers.AddString(name);
        // Looked up before "PDF file" joins the list, so only real printers can match. A device
        // that is empty or no longer installed leads to the PDF entry.
        const int device = Chosen.Device.empty() ? -1 : Printers.FindExactString(Chosen.Device);
        const int file = Printers.AddString("PDF file");
        Printers.SetSelIndex(device < 0 ? file : device);
    }

    TPrinter Chosen;

protected:
    bool WritesFile() const { return Printers.GetSelIndex() == Printers.GetCount() - 1; }
    // An empty name means a PDF file to TPrinter::Print, too.
    std::string Device() const { return WritesFile() ? "" : Printers.GetSelString(); }
    bool IsChecked(uint32_t id) const { return GetItemCheck(id) == CheckState::Checked; }
    // Returns false so that a check can end with `return Refuse(...)`.
    bool Refuse(uint32_t edit, const std::string& text)
    {
        MessageBox(this, text, Title(), BoxButtons::Ok, BoxIcon::Information);
        Item(edit)->SetFocus();
        return false;
    }

private:
    TComboBox Printers;
};

class PageDialog : public PrinterDialog
{
public:
    PageDialog(TWindow* parent, const TPrinter& printer) : PrinterDialog(parent, PageText, printer), Papers(this, Paper)
    {
        for (const std::string& name : PaperNames())
            Papers.AddString(name);
        // A paper that is not in the list falls back to the first one.
        Papers.SetSelIndex(std::max(0, Papers.FindExactString(Chosen.Paper)));
        SetItemCheck(Chosen.Landscape ? Landscape : Portrait, CheckState::Checked);
        SetItemText(Margins, Inches ? "Margins in inches" : "Margins in millimetres");
        for (auto [edit, margin] : MarginEdits)
            SetItemText(edit, Shown(Chosen.*margin));
    }

    void CmOk() override
    {
        // A refusal can come after earlier margins have been stored. That touches only Chosen,
        // which the caller ignores unless the dialog ends with Ok.
        for (auto [edit, margin] : MarginEdits)
            if (!ReadMargin(edit, Chosen.*margin))
                return;
        Chosen.Device = Device();
        Chosen.Paper = Papers.GetSelString();
        Chosen.Landscape = IsChecked(Landscape);
        TDialog::CmOk();
    }

private:
    // Pairs each edit with its field, so that the constructor and CmOk go through the same table
    // in opposite directions.
    static constexpr std::pair<uint32_t, int TPrinter::*> MarginEdits[] = {
        {Left, &TPrinter::Left}, {Right, &TPrinter::Right}, {Top, &TPrinter::Top}, {Bottom, &TPrinter::Bottom}};

    // Margins are kept in thousandths of an inch; one of them is 0.001 inch or 0.0254 mm.
    double UnitsPerThousandth() const { return (Inches ? 1 : MillimetresPerInch) / 1000; }

    std::string Shown(int margin) const
    {
        char text[32];
        // to_chars writes no terminating zero, so the string ends at the pointer it returns. A
        // margin of 750 shows as "0.75" in inches and as "19" in millimetres.
        return {text, std::to_chars(text, std::end(text), margin * UnitsPerThousandth(), std::chars_format::fixed,
                                    Inches ? 2 : 0)
                          .ptr};
    }

    bool ReadMargin(uint32_t edit, int& margin)
    {
        // Reading the rounded text back would shift an untouched margin: 750 shows as 19 mm, which
        // would return as 748.
        if (GetItemText(edit) == Shown(margin))
            return true; // what is shown is rounded
        const std::optional<double> number = NumberIn(GetItemText(edit));
        if (!number || *number < 0 || *number > LargestMargin * UnitsPerThousandth())
            return Refuse(edit, "Please give a margin from 0 to " + Shown(LargestMargin) + ".");
        margin = int(std::lround(*number / UnitsPerThousandth()));
        return true;
    }

    const bool Inches = MeasuresInInches();
    TComboBox Papers;
};

class JobDialog : public PrinterDialog
{
public:
    JobDialog(TWindow* parent, const TPrinter& printer, const TPrintout& printout)
        : PrinterDialog(parent, JobText, printer), Printout(printout)
    {
        SetItemText(Copies, "1");
        SetItemText(From, "1");
        SetItemText(To, std::to_string(Printout.PageCount()));
        // The notices below come only with later changes, so the first state is set here.
        EnableControls();
    }

    TPrintJob Job;

    bool Find(TMessage& message) override
    {
        using Self = JobDialog;
        static constexpr TResponse<Self> table[] = {
            OnNotice<Self, &Self::EnableControls>(Printer, notice::Selected),
            OnNotice<Self, &Self::EnableControls>(AllPages, notice::Clicked),
            OnNotice<Self, &Self::EnableControls>(SomePages, notice::Clicked),
        };
        return Answer(table, *this, message) || TDialog::Find(message);
    }

    void CmOk() override
    {
        // An earlier, refused attempt may have left page numbers behind, which must not survive a
        // change to "All".
        Job = {};
        const int pages = Printout.PageCount();
        // From is read first, because it is the lower limit for To.
        if (IsChecked(SomePages) && !(Read(From, 1, pages, Job.From) && Read(To, Job.From, pages, Job.To)))
            return;
        // The file is asked for last, when the pages are known to be good. Cancelling that chooser
        // returns to this dialog. A file takes no number of copies, so that field is not checked.
        if (WritesFile() ? !AskForFile() : !Read(Copies, 1, MostCopies, Job.Copies))
            return;
        Chosen.Device = Device();
        TDialog::CmOk();
    }

private:
    void EnableControls()
    {
        EnableItem(Copies, !WritesFile());
        EnableItem(From, IsChecked(SomePages));
        EnableItem(To, IsChecked(SomePages));
    }

    bool Read(uint32_t edit, int low, int high, int& value)
    {
        const std::optional<double> number = NumberIn(GetItemText(edit));
        // The range is checked while the number is still a double, so a huge one cannot overflow
        // the int. The comparison with floor refuses fractions such as 2.5.
        if (!number || *number < low || *number > high || *number != std::floor(*number))
            return Refuse(edit,
                          "Please give a number from " + std::to_string(low) + " to " + std::to_string(high) + ".");
        value = int(*number);
        return true;
    }

    bool AskForFile()
    {
        const TFileChoice choice{.Title = "Print to a PDF file",
                                 .Filter = "PDF files (*.PDF)|*.pdf|",
                                 .Name = Printout.FileName() + ".PDF",
                                 .DefaultExt = "PDF"};
        Job.File = ChooseFileToSave(this, choice).value_or("");
        return !Job.File.empty();
    }

    // Only a reference, so the printout must outlive the dialog.
    const TPrintout& Printout;
};

} // namespace

bool TPrinter::SetUpPage(TWindow* parent)
{
    PageDialog dialog(parent, *this);
    if (dialog.Execute() != int(control::Ok))
        return false;
    *this = dialog.Chosen;
    return true;
}

bool TPrinter::AskForJob(TWindow* parent, const TPrintout& printout, TPrintJob& job)
{
    JobDialog dialog(parent, *this, printout);
    if (dialog.Execute() != int(control::Ok))
        return false;
    *this = dialog.Chosen;
    job = dialog.Job;
    return true;
}
