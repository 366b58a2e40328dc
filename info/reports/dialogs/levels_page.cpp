/*
 * Lets people choose what kind of element each level of nesting goes through, and lists the
 * elements now selected. The page works on its own copy of the levels, read when its window is set
 * up and written back when it is left. A choice goes through LevelRules, after which combos and
 * lists are shown afresh. The page of tables and the page of graphs share one settings object, so
 * each sets GraphMode when it is set up and when it becomes active.
 */
#include "info/reports/dialogs/levels_page.h"

#include "core/util/files/tool_files.h"
#include "info/reports/dialogs/print_sheets.h"

namespace text {
constexpr uint32_t TableDetails = 46026, GraphDetails = 46027;
}

namespace {

constexpr uint32_t QuestionList = 7836, ItemList = 7829, CriteriaList = 7832, GroupList = 7835, ParticipantList = 7820;
constexpr uint32_t DetailsButton = 7784;

struct Controls
{
    uint32_t Template;
    std::vector<uint32_t> Levels;
};

// The place of an id in the second list is its level, so the order matters and not the number.
Controls ControlsOf(int toolId, PrintLevelsPage::Of what)
{
    const bool graphs = what == PrintLevelsPage::Of::Graphs;
    if (toolId == tool::List)
        return graphs ? Controls{dialog::PrintLstGraphs, {7828, 7827, 7826, 7825}}
                      : Controls{dialog::PrintLstTables, {7798, 7797, 7796, 7795}};
    return graphs ? Controls{dialog::PrintQstGraphs, {7791, 7790, 7789}}
                  : Controls{dialog::PrintQstTables, {7800, 7801, 7799}};
}

std::string_view NameOf(RptRotationObj kind, bool ofList)
{
    // Indexed by the value of the kind, so the order must follow RptRotationObj.
    constexpr std::string_view names[] = {"None", "Questions", "Groups", "Criteria", "Subsets", "Participants"};
    return kind == RptRotationObj::Items && ofList ? "Items" : names[size_t(kind)];
}

} // namespace

// OfList is declared ahead of the lists in the class, and so has its value when the first of them
// picks its id.
PrintLevelsPage::PrintLevelsPage(PrintBaseDlg& sheet, Of what)
    : PrintBasePage(sheet, ControlsOf(sheet.Settings.Tool(), what).Template), Graphs(what == Of::Graphs),
      OfList(Settings.Tool() == tool::List), Items(this, OfList ? ItemList : QuestionList), Groups(this, GroupList),
      Participants(this, ParticipantList)
{
    for (uint32_t id : ControlsOf(Settings.Tool(), what).Levels)
        Combos.push_back(new ZTDataCombo(this, id));
    if (OfList)
        Criteria = new ZTDataList(this, CriteriaList);
}

void PrintLevelsPage::SetupWindow()
{
    PrintBasePage::SetupWindow();
    Settings.GraphMode = Graphs;
    Levels = Settings.GetLevels();
    LoadSettings();
}

bool PrintLevelsPage::SetActive(TNotify& notify)
{
    Settings.GraphMode = Graphs; // both pages share the settings
    return PrintBasePage::SetActive(notify);
}

void PrintLevelsPage::EvCommand(uint32_t id, int code)
{
    if (id == DetailsButton && code == notice::Clicked)
        return CmDetails();
    const auto combo = std::ranges::find(Combos, id, &TWindow::Id);
    if (combo == Combos.end() || code != notice::Selected)
        return PrintBasePage::EvCommand(id, code);
    Rules().Choose(Levels, int(combo - Combos.begin()), RptRotationObj((*combo)->GetSelData()));
    // Choose is given all the levels, not just the one picked, so all combos are set again.
    ShowLevels();
    FillLists();
}

LevelRules PrintLevelsPage::Rules() const
{
    LevelRules rules =
        Graphs ? LevelRules(Settings.Tool(), Settings.GraphType) : LevelRules(Settings.Tool(), Settings.TableType);
    rules.HasGroups = Groups.GetCount() > 0;
    rules.HasSubsets = Settings.HasRotations(RptRotationObj::Subsets);
    rules.Items = Items.GetCount();
    rules.Criteria = Criteria ? Criteria->GetCount() : 0;
    return rules;
}

void PrintLevelsPage::LoadSettings()
{
    // Groups come first: Rules looks at the rows of that list to tell whether there are any.
    Fill(Groups, RptRotationObj::Groups);
    const LevelRules rules = Rules();
    rules.DropMissing(Levels);
    for (int level = 0; level < rules.Count(); ++level) {
        ZTDataCombo& combo = *Combos[size_t(level)];
        combo.ClearList();
        for (RptRotationObj kind : rules.Offered(level))
            combo.SetItemTextData(-1, NameOf(kind, OfList), intptr_t(kind));
        EnableItem(combo.Id(), !rules.IsFixed(level));
    }
    ShowLevels();
    FillLists();
}

void PrintLevelsPage::ShowLevels()
{
    for (size_t level = 0; level < Combos.size(); ++level)
        Combos[level]->SetSelData(intptr_t(Levels[level]));
}

void PrintLevelsPage::FillLists()
{
    // A level that goes through subsets makes the first list show these in place of the items.
    Fill(Items, LevelOf(Levels, RptRotationObj::Subsets) >= 0 ? RptRotationObj::Subsets : RptRotationObj::Items);
    Fill(Participants, RptRotationObj::Participants);
    if (Criteria)
        Fill(*Criteria, RptRotationObj::Criteria);
}

// Of groups only the subgroups show.
void PrintLevelsPage::Fill(ZTDataList& list, RptRotationObj kind)
{
    const Rotations selected = Settings.GetRotations(kind);
    const std::vector<std::string> names = NamesOf(Settings, selected);
    list.ClearList();
    // The data is the place among the selected elements, not the row. If a group with key (3, 0)
    // is followed by its subgroups (3, 1) and (3, 2), rows 0 and 1 carry 1 and 2.
    for (size_t i = 0; i < selected.size(); ++i)
        if (kind != RptRotationObj::Groups || KeyOf(selected[i]).second != 0)
            list.SetItemTextData(-1, names[i], intptr_t(i));
}

void PrintLevelsPage::CmDetails()
{
    if (RunPrintDetail(Settings, &Sheet(), GetString(Graphs ? text::GraphDetails : text::TableDetails)))
        LoadSettings();
}

bool PrintLevelsPage::CanSaveSettings()
{
    // Tidy is handed the levels themselves, so they are shown again even when the answer is false,
    // which keeps the page from being left.
    const bool fine = Rules().Tidy(Levels);
    ShowLevels();
    FillLists();
    return fine;
}
