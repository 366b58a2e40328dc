/*
 * Prints a small document into a PDF file and reads it back with pdftotext and pdfinfo, and drives
 * the print and page dialogs as a person would. What is to happen in a dialog is handed to
 * InNextDialog before the call that opens it, and IsAnswerLeft shows at the end whether every
 * prepared answer was used.
 */
#include "platform/print/printer.h"

#include "platform/draw/dc.h"
#include "platform/host/files/files.h"
#include "platform/print/print_dialogs.h"
#include "platform/testing/person.h"

#include <cstdio>
#include <gmock/gmock.h>

using namespace testing;

namespace {

struct ThreePages : TPrintout
{
    std::string Title() const override { return "Budget"; }
    int PageCount() const override { return 3; }
    void PrintPage(TDC& dc, const TRect& sheet, int page) override
    {
        // The units are twentieths of a point: A4 is 595 by 842 points, which gives 11900 by
        // 16840.
        dc.MapFree({0, 0, 11900, 16840}, sheet);
        dc.SetFont({.Height = -200});
        dc.TextOut({1000, 1000}, "Caf\xE9 on page " + std::to_string(page));
    }
};

std::string Read(const std::string& command, std::string_view file, const std::string& rest = "")
{
    // The command goes through a shell, so the path stands in single quotes and must not contain
    // one itself.
    FILE* pipe = popen((command + " '" + host::NativePath(file) + "' " + rest).c_str(), "r");
    std::string text;
    // An int is needed to tell EOF from the byte 255.
    for (int c; (c = fgetc(pipe)) != EOF;)
        text += char(c);
    pclose(pipe);
    return text;
}

TPrinter FilePrinter()
{
    TPrinter printer;
    // With no device the output goes to a file, whose name is asked for or given in the job.
    printer.Device.clear();
    printer.Paper = "A4";
    return printer;
}

} // namespace

TEST(Printer, WritesTheChosenPagesAsTextIntoAPdfFile)
{
    TPrinter printer = FilePrinter();
    ThreePages pages;
    TPrintJob job;
    person::InNextDialog([](TDialog& dialog) {
        person::Press(dialog, printcontrol::SomePages);
        person::Fill(dialog, printcontrol::From, "4");
        // The answer is prepared before Ok is pressed, because the message comes up during the
        // press. The dialog stays open afterwards, so the page can be corrected.
        person::Answer(control::Ok); // there is no such page
        person::Press(dialog, control::Ok);
        person::Fill(dialog, printcontrol::From, "2");
        person::Look(dialog, "print");
        person::AnswerFile("C:\\OUT.PDF");
        person::Press(dialog, control::Ok);
    });
    ASSERT_TRUE(printer.AskForJob(nullptr, pages, job));
    ASSERT_TRUE(printer.Print(pages, job));
    // Only the first page was changed, to 2, and the last stays at 3. That leaves two pages, which
    // pdfinfo confirms.
    EXPECT_THAT(Read("pdftotext", job.File, "-"),
                AllOf(Not(HasSubstr("page 1")), HasSubstr("Caf\xC3\xA9 on page 2"), HasSubstr("page 3")));
    EXPECT_THAT(Read("pdfinfo", job.File), AllOf(ContainsRegex("Pages: +2"), HasSubstr("(A4)")));
    EXPECT_FALSE(person::IsAnswerLeft());
}

TEST(Printer, SaysWhenNothingWasPrinted)
{
    TPrinter printer = FilePrinter();
    ThreePages pages;
    // The folder does not exist, so the file cannot be made.
    EXPECT_FALSE(printer.Print(pages, {.File = "C:\\NOWHERE\\OUT.PDF"}));
    printer.Device = "A printer that was taken away";
    EXPECT_FALSE(printer.Print(pages, {}));
}

TEST(Printer, KeepsMarginsInThousandthsOfAnInchWhateverItShows)
{
    TPrinter printer = FilePrinter();
    printer.Left = printer.Top = printer.Right = printer.Bottom = 750;
    person::InNextDialog([](TDialog& dialog) {
        person::Choose(dialog, printcontrol::Paper, "Letter");
        person::Press(dialog, printcontrol::Landscape);
        // A negative margin is refused with a message, and the dialog stays open for the next
        // entry.
        person::Fill(dialog, printcontrol::Left, "-1");
        person::Answer(control::Ok);
        person::Press(dialog, control::Ok);
        // Both entries mean one inch, as 25.4 millimetres are 1000 thousandths.
        person::Fill(dialog, printcontrol::Left, MeasuresInInches() ? "1" : "25,4");
        person::Look(dialog, "page-set-up");
        person::Press(dialog, control::Ok);
    });
    ASSERT_TRUE(printer.SetUpPage(nullptr));
    EXPECT_EQ(printer.Left, 1000);
    // The untouched margin must come back exactly, although 750 thousandths are 19.05 in
    // millimetres.
    EXPECT_EQ(printer.Top, 750);
    // Letter is 8.5 by 11 inches, and landscape swaps the sides. Multiplying by 17 before halving
    // keeps the half inch that 17 / 2 would lose in whole numbers.
    EXPECT_EQ(printer.Sheet().Size, (TSize{11 * TwipsPerInch, 17 * TwipsPerInch / 2}));
    EXPECT_FALSE(person::IsAnswerLeft());
}
