/*
 * Puts together the sheets in which a report is set up and runs them; which pages a sheet gets
 * depends on the settings and the active tool. RunPrintWhat lets its pages work directly on the
 * caller's settings, while the other two give the sheet a copy and assign it back only when Run
 * answers true. The notation page belongs to the first sheet alone: it fills its controls in
 * SetupWindow and reads them back in SaveSettings.
 */
#include "info/reports/dialogs/print_sheets.h"

#include "core/util/files/tool_files.h"
#include "info/reports/dialogs/levels_page.h"
#include "info/reports/dialogs/selection_pages.h"
#include "info/reports/dialogs/what_page.h"

namespace {

class PrintNotationPage : public PrintBasePage
{
public:
    explicit PrintNotationPage(PrintBaseDlg& sheet) : PrintBasePage(sheet, dialog::PrintNotation) {}

    void SetupWindow() override
    {
        PrintBasePage::SetupWindow();
        for (auto [arrows, first] :
             {std::pair(&FirstPage, Settings.FirstPageNumber), std::pair(&FirstFigure, Settings.FirstFigureNumber)}) {
            // The range has to come before the position, because an up-down control cuts a
            // position to the range it has at that moment.
            arrows->SetRange(1, PrintOptions::HighestFirstNumber);
            arrows->SetPos(first);
        }
        ZTCheck(NumberFigures, Settings.NumberFigures);
    }

protected:
    void SaveSettings() override
    {
        Settings.FirstPageNumber = FirstPage.GetPos();
        Settings.FirstFigureNumber = FirstFigure.GetPos();
        Settings.NumberFigures = ZTIsChecked(NumberFigures);
    }

private:
    static constexpr uint32_t PageEdit = 7855, PageArrows = 7858, FigureEdit = 7857, FigureArrows = 7860;
    static constexpr uint32_t NumberFigures = 7879;

    TEdit PageNumber{this, PageEdit}, FigureNumber{this, FigureEdit};
    TUpDown FirstPage{this, PageArrows, &PageNumber}, FirstFigure{this, FigureArrows, &FigureNumber};
};

} // namespace

bool RunPrintWhat(PrintSettings& settings, TWindow* parent)
{
    PrintBaseDlg sheet(parent, settings);
    new PrintWhatPage(sheet);
    new PrintNotationPage(sheet);
    if (!sheet.Run())
        return false;
    settings.WriteFile({}, WithLists::Yes); // a meeting that cannot be written to can still be printed
    return true;
}

bool RunPrintAdvanced(PrintSettings& settings, TWindow* parent)
{
    PrintSettings copy = settings;
    PrintBaseDlg sheet(parent, copy);
    if (copy.Prints(printwhat::Tables))
        new PrintLevelsPage(sheet, PrintLevelsPage::Of::Tables);
    // The graph on view, printed by itself, goes through no levels, so their page is left out.
    if (copy.Prints(printwhat::Graphs) && !copy.PrintCurrentGraph)
        new PrintLevelsPage(sheet, PrintLevelsPage::Of::Graphs);
    if (!sheet.Run())
        return false;
    settings = copy;
    return true;
}

bool RunPrintDetail(PrintSettings& settings, TWindow* parent, std::string_view caption)
{
    PrintSettings copy = settings;
    PrintBaseDlg sheet(parent, copy);
    sheet.SetTitle(caption);
    // LevelOf gives a negative number for a kind that is no level, and 0 is a valid level, hence
    // the comparison with 0.
    const auto hasLevel = [&](RptRotationObj kind) { return LevelOf(settings.GetLevels(), kind) >= 0; };
    if (copy.Tool() == tool::Question)
        new PrintQuestionPage(sheet);
    if (copy.Tool() == tool::List) {
        new PrintItemPage(sheet);
        new PrintCritPage(sheet);
    }
    // These two tests cross over: groups are offered when participants are no level, and
    // participants when groups are none. A report with neither as a level gets both pages, and the
    // group tool gets the group page in any case.
    if (copy.Tool() == tool::Group || !hasLevel(RptRotationObj::Participants))
        new PrintGroupPage(sheet);
    if (!hasLevel(RptRotationObj::Groups))
        new PrintParticipantPage(sheet);
    new PrintSubsetPage(sheet);
    if (!sheet.Run())
        return false;
    if (copy.Tool() == tool::Group) // it has one selection for both
        copy.CloneGraphList();
    settings = copy;
    return true;
}
