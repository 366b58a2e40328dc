/*
 * Lets the user choose what a report contains and how it looks, and leads on to the detail sheets,
 * the CSV export and the templates. Find sends the notifications of the controls to their
 * handlers. Choices on which other controls depend go into Settings at once, while lines, colour,
 * date, header and footer are read only in SaveSettings. In the other direction LoadSettings fills
 * the controls, and ShowParts must run after a change of the parts, since it enables what depends
 * on them and refills the figures list.
 */
#include "info/reports/dialogs/what_page.h"

#include "core/app/base_app.h"
#include "core/dialogs/boxes/message_box.h"
#include "core/richtext/font_sizes.h"
#include "core/util/files/tool_files.h"
#include "info/reports/dialogs/print_sheets.h"
#include "info/toolfiles/export_file.h"
#include "info/toolfiles/templates/behavior_templates.h"
#include "info/workspace/documents/tool_set_doc.h"
#include "platform/host/files/paths.h"
#include "platform/window/dialogs/choosers.h"

#include <utility>

namespace text {
constexpr uint32_t FileFailed = 17148, NoDataToPrint = 46020;
constexpr uint32_t ExportWhat = 20079, ExportCaption = 20080, PrintTemplates = 20082;
constexpr uint32_t GroupDetails = 46023;
constexpr uint32_t FigureFontTitle = 46024, TableFontTitle = 46025;
} // namespace text

namespace {

constexpr uint32_t TableKindList = 7773, GraphKindList = 7780, FiguresList = 7781, LinesList = 7875;
constexpr uint32_t DefinitionsBox = 7775, BehaviorsBox = 7776, TablesBox = 7777, GraphsBox = 7778;
constexpr uint32_t InColour = 7779, InBlackAndWhite = 7783, TodaysDate = 7821, VoteDate = 7843;
constexpr uint32_t HeaderBox = 7869, FooterBox = 7870, CurrentGraphBox = 7878;
constexpr uint32_t DetailsButton = 7782, CsvButton = 3026, TemplatesButton = 3021;
constexpr uint32_t TableFontButton = 7871, FigureFontButton = 7872, TableFontName = 7873, FigureFontName = 7874;

// Ties each check box to its part. ShowParts and EvPart both walk this table, so a new part needs
// a row here as well as a notice in Find.
constexpr std::pair<uint32_t, unsigned> PartBoxes[] = {{DefinitionsBox, printwhat::Definitions},
                                                       {BehaviorsBox, printwhat::Behaviors},
                                                       {TablesBox, printwhat::Tables},
                                                       {GraphsBox, printwhat::Graphs}};

// One row of a list of kinds: the tool that offers it, the value kept as item data and the name
// shown. Rows with NeedsGroups appear only while the settings have groups selected.
template <class Kind>
struct Offer
{
    int Tool;
    Kind Value;
    std::string_view Name;
    bool NeedsGroups = false;
};
// Order counts, since the first row of a tool is its fallback in ShowKind: for questions and lists
// that is the general table. The same value may stand under several tools.
constexpr Offer<RptReportTable> TableOffers[] = {
    {tool::Group, RptReportTable::Membership, "Group membership summary"},
    {tool::Question, RptReportTable::General, "General data table"},
    {tool::Question, RptReportTable::Feedback, "Feedback, each Participant"},
    {tool::Question, RptReportTable::QuizClass, "Quiz, class summary"},
    {tool::Question, RptReportTable::QuizByParticipant, "Quiz, summary by participant"},
    {tool::Question, RptReportTable::QuizFeedback, "Quiz, student feedback"},
    {tool::List, RptReportTable::General, "General data table"},
    {tool::List, RptReportTable::Feedback, "Feedback, each participant"},
    {tool::List, RptReportTable::Cumulative, "Cuml criteria, all items"},
};
// For questions this offers six kinds when groups are selected, but four when they are not,
// because the last two need groups.
constexpr Offer<RptGraphTable> GraphOffers[] = {
    {tool::Group, RptGraphTable::GroupFrequencies, "Freq dist, each grouping dimension"},
    {tool::Question, RptGraphTable::Averages, "Aves, all questions"},
    {tool::Question, RptGraphTable::Frequencies, "Freq dist, each question"},
    {tool::Question, RptGraphTable::Diversity, "Diversity, all questions"},
    {tool::Question, RptGraphTable::Feedback, "Feedback, each participant"},
    {tool::Question, RptGraphTable::SubGroupAverages, "Subgroup aves, each question", true},
    {tool::Question, RptGraphTable::CorrectBySubGroup, "Cuml correct answer, each subgroup", true},
    {tool::List, RptGraphTable::Averages, "Aves, all items"},
    {tool::List, RptGraphTable::Frequencies, "Freq dist, each item"},
    {tool::List, RptGraphTable::Diversity, "Diversity, all items"},
    {tool::List, RptGraphTable::Feedback, "Feedback, each participant"},
    {tool::List, RptGraphTable::Cumulative, "Cuml criteria, all items"},
    {tool::List, RptGraphTable::CumulativeBySubGroup, "Cuml criteria, by subgroup", true},
    {tool::List, RptGraphTable::SubGroupAverages, "Subgroup aves, each item", true},
};

// Adds to the list without clearing it, so it is meant to run once for each list.
template <class Offers>
void Fill(ZTDataCombo& list, const Offers& offers, const PrintSettings& settings)
{
    for (const auto& offer : offers)
        if (offer.Tool == settings.Tool() && (!offer.NeedsGroups || settings.HasRotations(RptRotationObj::Groups)))
            list.SetItemTextData(-1, offer.Name, intptr_t(offer.Value));
}

// Takes the kind that the list shows, with the levels that it begins with.
template <class Kind>
void TakeKind(const ZTDataCombo& list, Kind& kind, RotationList& rotations, int toolId)
{
    kind = Kind(list.GetSelData());
    // The levels are stored packed into one word: they are unpacked, given the defaults for this
    // kind and tool, and packed again.
    RotationLevels levels = LevelsOf(rotations.RotationWord);
    SetDefaultLevels(levels, kind, toolId);
    rotations.RotationWord = WordOf(levels);
}

// A kind that is not offered this time gives way to the first one.
template <class Kind>
void ShowKind(ZTDataCombo& list, Kind& kind, RotationList& rotations, int toolId)
{
    // A kind found in the list keeps its stored levels, so a user's own arrangement survives
    // loading. Only the fallback below goes on to set default levels.
    if (list.SetSelData(intptr_t(kind)) >= 0)
        return;
    list.SetSelIndex(0);
    TakeKind(list, kind, rotations, toolId);
}

void PutItemsFirst(PrintSettings& settings)
{
    settings.GraphMode = true;
    RotationLevels levels = settings.GetLevels();
    // Level 0 is already in front and a negative level means that items are none, so only a level
    // above 0 has to move. Items at level 2, for example, go to the front if the graph type shows
    // a page of items.
    if (const int level = LevelOf(levels, RptRotationObj::Items); level > 0 && ShowsPageOfItems(settings.GraphType))
        MoveLevelToFront(levels, level);
    settings.SetLevels(levels);
}

std::string FontName(const LOGFONT& font)
{
    // Turns the height from pixels into points. A LOGFONT height is negative when it measures the
    // characters without internal leading, hence the absolute value: at 96 pixels per inch, -16
    // gives 16 * 72 / 96 = 12 points.
    return FormatText("%s\n%d pt.", {ToFont(font).Face, MulDiv(std::abs(font.Height), 72, ScreenPixelsPerInch)});
}

} // namespace

PrintWhatPage::PrintWhatPage(PrintBaseDlg& sheet)
    : PrintBasePage(sheet, dialog::PrintWhat), TableKinds(this, TableKindList), GraphKinds(this, GraphKindList),
      FiguresPerPage(this, FiguresList), Lines(this, LinesList)
{
}

void PrintWhatPage::SetupWindow()
{
    PrintBasePage::SetupWindow();
    Lines.SetItemTextData(-1, "None", intptr_t(TableLines::None));
    Lines.SetItemTextData(-1, "Solid Line", intptr_t(TableLines::Solid));
    Lines.SetItemTextData(-1, "Alternating Grey", intptr_t(TableLines::AlternatingGrey));
    // All lists must have their entries before LoadSettings, which selects by item data and would
    // otherwise find nothing.
    Fill(TableKinds, TableOffers, Settings);
    Fill(GraphKinds, GraphOffers, Settings);
    LoadSettings();
}

bool PrintWhatPage::Find(TMessage& message)
{
    using Self = PrintWhatPage;
    static constexpr TResponse<Self> table[] = {
        OnNotice<Self, &Self::DefaultRotations>(TableKindList, notice::Selected),
        OnNotice<Self, &Self::DefaultRotations>(GraphKindList, notice::Selected),
        OnNotice<Self, &Self::EvFiguresPerPage>(FiguresList, notice::Selected),
        OnNotice<Self, &Self::EvPart>(DefinitionsBox, notice::Clicked),
        OnNotice<Self, &Self::EvPart>(BehaviorsBox, notice::Clicked),
        OnNotice<Self, &Self::EvPart>(TablesBox, notice::Clicked),
        OnNotice<Self, &Self::EvPart>(GraphsBox, notice::Clicked),
        OnNotice<Self, &Self::EvCurrentGraphOnly>(CurrentGraphBox, notice::Clicked),
        OnCommand<Self, &Self::CmDetails>(DetailsButton),
        OnCommand<Self, &Self::CmExportCsv>(CsvButton),
        OnCommand<Self, &Self::CmTemplates>(TemplatesButton),
        OnCommand<Self, &Self::CmFigureFont>(FigureFontButton),
        OnCommand<Self, &Self::CmTableFont>(TableFontButton),
    };
    // The base class sees a message only if no row has answered it. Controls that SaveSettings
    // reads at the end, such as the header and footer boxes, need no row.
    return Answer(table, *this, message) || PrintBasePage::Find(message);
}

void PrintWhatPage::LoadSettings()
{
    // Also runs after a template has been read, so the stored kinds may not be on offer here.
    // ShowKind then changes the settings too, not just the list.
    ShowKind(TableKinds, Settings.TableType, Settings.TableList, Settings.Tool());
    ShowKind(GraphKinds, Settings.GraphType, Settings.GraphList, Settings.Tool());
    // A value that the list does not have falls back to its first entry, "None", which
    // SaveSettings will then store.
    if (Lines.SetSelData(intptr_t(Settings.Lines)) < 0)
        Lines.SetSelIndex(0);
    ZTCheck(Settings.BlackWhite ? InBlackAndWhite : InColour, true);
    ZTCheck(Settings.UseVoteDate ? VoteDate : TodaysDate, true);
    ZTCheck(HeaderBox, Settings.PrintHeader);
    ZTCheck(FooterBox, Settings.PrintFooter);
    ZTCheck(CurrentGraphBox, Settings.PrintCurrentGraph);
    EnableItem(CurrentGraphBox, Settings.GraphViewActive);
    ShowFontNames();
    Settings.GraphMode = true;
    ShowParts();
}

void PrintWhatPage::SaveSettings()
{
    Settings.Lines = TableLines(Lines.GetSelData());
    Settings.BlackWhite = ZTIsChecked(InBlackAndWhite);
    Settings.UseVoteDate = ZTIsChecked(VoteDate);
    Settings.PrintHeader = ZTIsChecked(HeaderBox);
    Settings.PrintFooter = ZTIsChecked(FooterBox);
    PutItemsFirst(Settings);
    // For the group tool this replaces any earlier selection of participants by all those with
    // data. It also takes effect when a template is saved, because CmTemplates calls this method
    // first.
    if (Settings.Tool() == tool::Group)
        Settings.SetRotations(RptRotationObj::Participants,
                              Settings.GetAllRotations(RptRotationObj::Participants, Elements::WithData));
}

// The boxes of the parts, and all that depends on them.
void PrintWhatPage::ShowParts()
{
    // Printing the current graph overrides the choice of parts: their boxes still show the
    // settings, but neither they nor the controls in the table below can be used.
    const bool free = !Settings.PrintCurrentGraph;
    for (auto [box, part] : PartBoxes) {
        ZTCheck(box, Settings.Prints(part));
        EnableItem(box, free);
    }
    // Each control with the parts it serves. A mask may join several, as for the CSV button, which
    // serves both tables and behaviors.
    const std::pair<uint32_t, unsigned> needs[] = {{TableKindList, printwhat::Tables},
                                                   {LinesList, printwhat::Tables},
                                                   {CsvButton, printwhat::Tables | printwhat::Behaviors},
                                                   {GraphKindList, printwhat::Graphs},
                                                   {FiguresList, printwhat::Graphs | printwhat::Definitions},
                                                   {DetailsButton, printwhat::NeedData}};
    for (auto [id, parts] : needs)
        EnableItem(id, free && Settings.Prints(parts));
    // Whether definitions are printed changes the numbers on offer, so the list has to be built
    // anew each time.
    FillFiguresPerPage();
}

// A poll's definition takes two figures, and people count polls.
void PrintWhatPage::FillFiguresPerPage()
{
    constexpr std::pair<std::string_view, int> numbers[] = {{"One", 1},  {"Two", 2}, {"Three", 3},
                                                            {"Four", 4}, {"Six", 6}, {"Eight", 8}};
    constexpr int most = 8;
    // The settings count figures, whereas the names count polls once definitions are printed. Each
    // poll then takes two, so "One" to "Four" carry 2, 4, 6 and 8, and "Six" is left out because 6
    // * 2 is above 8.
    const int each = Settings.Prints(printwhat::Definitions) ? 2 : 1;
    FiguresPerPage.ClearList();
    for (auto [name, number] : numbers)
        if (number * each <= most)
            FiguresPerPage.SetItemTextData(-1, name, number * each);
    // An odd number cannot be shown when polls take two figures each, so 1 becomes 2 and 3 becomes
    // 6. An even one is kept and only gets another name: 4 figures now read as "Two". With one
    // figure each the remainder is 0 and nothing changes.
    if (Settings.FiguresPerPage % each)
        Settings.FiguresPerPage *= each;
    FiguresPerPage.SetSelData(Settings.FiguresPerPage);
    // A dual plot is given up when frequencies are printed together with definitions.
    if (Settings.Prints(printwhat::Definitions) && Settings.GraphType == RptGraphTable::Frequencies)
        Settings.DualAxis = false;
}

void PrintWhatPage::EvFiguresPerPage()
{
    // Stored at once, because the list is rebuilt from the settings whenever a part is switched; a
    // choice held only by the control would be lost.
    Settings.FiguresPerPage = int(FiguresPerPage.GetSelData());
}

void PrintWhatPage::DefaultRotations()
{
    // Both lists lead here, and both kinds are taken whichever of them changed. A new graph kind
    // therefore sets the default levels of the table as well.
    TakeKind(TableKinds, Settings.TableType, Settings.TableList, Settings.Tool());
    TakeKind(GraphKinds, Settings.GraphType, Settings.GraphList, Settings.Tool());
    // Graphs that are cumulative over criteria have no dual plot. The criteria page disables its
    // controls by the same test, so both places must agree.
    if (IsCumulativeOverCriteria(Settings.GraphType)) {
        Settings.DualAxis = false;
        Settings.HorzCritId = Settings.VertCritId = PrintOptions::NoCriterion;
    }
    FillFiguresPerPage();
}

void PrintWhatPage::EvPart(TMessage& click)
{
    for (auto [box, part] : PartBoxes) {
        if (box != click.Id)
            continue;
        // Without data such a part is refused and the setting stays as it was. ShowParts then sets
        // the box from the settings, which takes back the user's tick.
        if ((part & printwhat::NeedData) && !Settings.HasData)
            BaseApp->UserInfo(text::NoDataToPrint);
        else
            Settings.SetPrints(part, ZTIsChecked(box));
    }
    ShowParts();
}

void PrintWhatPage::EvCurrentGraphOnly()
{
    // Has to be stored first, since ShowParts goes by the setting and not by the box.
    Settings.PrintCurrentGraph = ZTIsChecked(CurrentGraphBox);
    ShowParts();
}

void PrintWhatPage::CmDetails()
{
    using enum RptRotationObj;
    // Other tools only choose levels here, and that sheet writes them back itself. The group tool
    // has no choice of levels, so it picks its elements and gets its levels from the lines further
    // down.
    if (Settings.Tool() != tool::Group) {
        RunPrintAdvanced(Settings, &Sheet());
        return;
    }
    Settings.GraphMode = true;
    if (!RunPrintDetail(Settings, &Sheet(), GetString(text::GroupDetails)))
        return;
    const RptRotationObj outermost = Settings.HasRotations(Subsets) ? Subsets : None;
    // Sets the levels to match the selection just made, and is skipped on cancel. With subsets
    // selected, tables go by participants, groups and subsets, and graphs by groups and subsets;
    // without them the last place is None.
    Settings.TableList.RotationWord = WordOf({Participants, Groups, outermost});
    Settings.GraphList.RotationWord = WordOf({Groups, outermost});
}

void PrintWhatPage::CmExportCsv()
{
    // Three questions follow one another: the notice, the file and whether to append. Cancelling
    // any of them returns before a setting is touched.
    const std::string what = FormatText(GetString(text::ExportWhat), {TableKinds.GetSelString()});
    if (ZTMessageBox(this).DoMessage(what, GetString(text::ExportCaption),
                                     {BoxButtons::OkCancel, BoxIcon::Information}) != control::Ok)
        return;
    // The chooser does not ask about replacing an existing file, because AskToAppend deals with
    // the chosen path next.
    const std::optional<std::string> path =
        ChooseFileToSave(this, {.Title = GetString(text::ExportCaption),
                                .Filter = "Comma seperated values (*.CSV)|*.csv|",
                                .Folder = host::FolderOf(Settings.Document().GetDefPath()),
                                .DefaultExt = "CSV",
                                .AskToReplace = false});
    if (!path)
        return;
    const std::optional<bool> append = AskToAppend(this, *path);
    if (!append)
        return;
    // Nothing is exported here. The settings record the file and the kind of output, and CmOk then
    // takes the way of the OK button, so they have to be complete before that call.
    Settings.ExportFile = *path;
    Settings.AppendExport = *append;
    Settings.OutputKind = PrintSettings::Output::Csv;
    Sheet().CmOk();
}

void PrintWhatPage::CmTemplates()
{
    using Request = tWBEHTEMPLATE_tag;
    Request request{.Kind = Request::Kinds::PrintSettings, .OptionLock = true, .Caption = text::PrintTemplates};
    std::string path;
    // After mere managing of templates there is nothing left to load or save, just as after a
    // cancel.
    if (!RunTemplates(this, path, request, &Settings.Document()) || request.Action == Request::Actions::Managed)
        return;
    const bool load = request.Action == Request::Actions::Load;
    // WriteFile stores the settings and not the controls, so choices that still live only in the
    // controls must be collected first.
    if (!load)
        SaveSettings();
    // When loading, the dialog's option decides whether the lists of elements are read too; saving
    // writes them in any case. The controls are filled again only after a successful load, and a
    // failure of either kind names the path.
    if (!(load ? Settings.ReadFile(path, request.Option ? WithLists::Yes : WithLists::No)
               : Settings.WriteFile(path, WithLists::Yes)))
        DoMessage(text::FileFailed, {path});
    else if (load)
        LoadSettings();
}

void PrintWhatPage::ShowFontNames()
{
    SetItemText(FigureFontName, FontName(Settings.FigureFont));
    SetItemText(TableFontName, FontName(Settings.TableFont));
}

void PrintWhatPage::ChooseReportFont(LOGFONT& font, uint32_t title)
{
    const std::optional<TFont> chosen = ChooseFont(this, ToFont(font), GetString(title));
    if (!chosen)
        return;
    // The font refers to a member of Settings, so the choice takes effect at once. It is built
    // anew from the face name, then given the chosen height and style; nothing else of the old
    // font is carried over. A cancel has returned before this point and leaves it as it was.
    font = FontNamed(chosen->Face);
    font.Height = chosen->Height;
    StyleToLog((chosen->Bold ? style::Bold : 0) | (chosen->Italic ? style::Italic : 0), font);
    ShowFontNames();
}

void PrintWhatPage::CmFigureFont()
{
    ChooseReportFont(Settings.FigureFont, text::FigureFontTitle);
}

void PrintWhatPage::CmTableFont()
{
    ChooseReportFont(Settings.TableFont, text::TableFontTitle);
}
