/*
 * Lets the user pick, kind by kind, the elements that a report goes through, by moving them
 * between an available and a selected list. The base page reads the offered elements into All, and
 * the lists carry only places in it; on saving, the selected places become rotations again in list
 * order. Derived pages add a dual plot, a view of the members of subsets, or a second pair of
 * lists for subgroups. The item and subset pages can contradict each other, so both check the
 * settings and load them again whenever they become active.
 */
#include "info/reports/dialogs/selection_pages.h"

#include "core/dialogs/boxes/message_box.h"
#include "core/util/files/tool_files.h"

namespace text {
constexpr uint32_t KeepParticipant = 46030, KeepQuestion = 46031, KeepItem = 46032, KeepCriterion = 46033;
constexpr uint32_t MoveError = 46034, MoveErrorOfParticipants = 46035, ConflictCaption = 46036;
constexpr uint32_t ItemsForSubsets = 46037, SubsetsForItems = 46038, SubsetsForGroups = 46039;
constexpr uint32_t SubsetsForQuestions = 46040;
} // namespace text

namespace {

using enum RptRotationObj;

constexpr TwoLists::Ids ParticipantLists{7805, 7820, 7819, 7818}, QuestionLists{7806, 7836, 7842, 7841},
    ItemLists{7807, 7829, 7831, 7830}, CriterionLists{7808, 7832, 7840, 7839}, SubsetLists{7802, 7833, 7817, 7816},
    GroupLists{7809, 7835, 7815, 7812}, SubGroupLists{7810, 7811, 7814, 7813};
constexpr uint32_t DualPlotBox = 7822, HorizontalList = 7837, VerticalList = 7838;
constexpr uint32_t HorizontalLabel = 7876, VerticalLabel = 7877;
constexpr uint32_t OutsideList = 7803, InsideList = 7804;

} // namespace

PrintSelectionPage::PrintSelectionPage(PrintBaseDlg& sheet, const Setup& setup)
    : PrintBasePage(sheet, setup.Template), Page(setup), Lists(this, setup.Lists)
{
}

void PrintSelectionPage::SetupWindow()
{
    PrintBasePage::SetupWindow();
    LoadSettings();
}

void PrintSelectionPage::LoadSettings()
{
    // All and the lists have to be renewed together: an entry holds only a place in All, and a
    // place from an earlier filling could mean another element. Elements are compared by key, so
    // an earlier selection is found again wherever it now stands in All.
    All = Settings.GetAllRotations(Page.Kind, Page.Offered);
    std::set<std::pair<int, int>> selected;
    for (const RotationDesc& element : Settings.GetRotations(Page.Kind))
        selected.insert(KeyOf(element));
    const std::vector<std::string> names = NamesOf(Settings, All);
    Lists.Clear();
    for (size_t place = 0; place < All.size(); ++place)
        ListsFor(All[place]).Add(names[place], place, selected.contains(KeyOf(All[place])));
}

void PrintSelectionPage::SaveSettings()
{
    // A locked page keeps its hands off the selection, so that the one made on the contradicting
    // page stays in force.
    if (Locked)
        return;
    Rotations selected;
    for (size_t place : Lists.SelectedPlaces())
        selected.push_back(All[place]);
    Settings.SetRotations(Page.Kind, std::move(selected));
}

void PrintSelectionPage::EvCommand(uint32_t id, int code)
{
    const std::optional<Towards> where = Lists.MoveAskedBy(id, code);
    if (!where)
        return PrintBasePage::EvCommand(id, code);
    const size_t marked = Lists.MarkedPlaces(*where).size();
    if (Locked || marked == 0)
        return;
    // Taking away everything is refused if the page has a text for it. With three entries
    // selected, marking all three gives 3 == 3 and the message, while marking two goes through.
    // Moves towards the selected list are not checked.
    if (where == Towards::Available && Page.KeepOne && marked == Lists.SelectedPlaces().size()) {
        const uint32_t caption = Page.Kind == Participants ? text::MoveErrorOfParticipants : text::MoveError;
        ZTMessageBox(this).DoMessage(GetString(Page.KeepOne), GetString(caption), {BoxButtons::Ok, BoxIcon::None});
        return;
    }
    // MoveMarked hands back the places it has moved, so that a derived page can bring its other
    // lists into line in Moved.
    Moved(*where, MoveMarked(Lists, *where));
}

// The marks are gathered into a set before the move, since Move asks about each entry of the
// source list in turn. Entries therefore arrive in the order in which they stood there.
std::set<size_t> PrintSelectionPage::MoveMarked(TwoLists& lists, Towards where)
{
    const std::vector<size_t> marked = lists.MarkedPlaces(where);
    const std::set<size_t> places(marked.begin(), marked.end());
    lists.Move(where, [&](size_t place) { return places.contains(place); });
    return places;
}

// Asks only if there is a conflict; without one the page is unlocked again, even if an earlier
// answer had locked it. True comes back only for a conflict answered with yes, and the caller must
// then change the other kind's selection itself.
bool PrintSelectionPage::Prevails(bool conflict, uint32_t question)
{
    Locked = conflict && ZTMessageBox(&Sheet()).DoMessage(GetString(question), GetString(text::ConflictCaption),
                                                          {BoxButtons::YesNo, BoxIcon::Question}) != control::Yes;
    // Only the buttons are disabled. A double click into a list can still ask for a move, which is
    // why EvCommand tests Locked as well.
    EnableItem(Lists.Controls.Add, !Locked);
    EnableItem(Lists.Controls.Remove, !Locked);
    return conflict && !Locked;
}

// The table type decides, when the page is made, whether the selection may become empty: 0
// switches the refusal off for types that need no participants.
PrintParticipantPage::PrintParticipantPage(PrintBaseDlg& sheet)
    : PrintSelectionPage(sheet, {dialog::PrintParticipants, Participants, ParticipantLists,
                                 NeedsParticipants(sheet.Settings.TableType) ? text::KeepParticipant : 0})
{
}

// Questions are kept under the same kind as list items; only the template, the controls and the
// refusing text differ.
PrintQuestionPage::PrintQuestionPage(PrintBaseDlg& sheet)
    : PrintSelectionPage(sheet, {dialog::PrintQuestions, Items, QuestionLists, text::KeepQuestion})
{
}

// List items

PrintItemPage::PrintItemPage(PrintBaseDlg& sheet)
    : PrintSelectionPage(sheet, {dialog::PrintItems, Items, ItemLists, text::KeepItem})
{
}

bool PrintItemPage::SetActive(TNotify& notify)
{
    // Items picked singly and selected subsets exclude each other, so a yes empties the subsets.
    if (Prevails(Settings.HasRotations(Subsets), text::ItemsForSubsets))
        Settings.SetRotations(Subsets, {});
    // Loaded again even without a conflict, because the subset page may have changed the items
    // since this page was last shown.
    LoadSettings();
    return PrintSelectionPage::SetActive(notify);
}

// Criteria

PrintCritPage::PrintCritPage(PrintBaseDlg& sheet)
    : PrintSelectionPage(sheet,
                         {dialog::PrintCriteria, Criteria, CriterionLists, text::KeepCriterion, Elements::WithData}),
      Horizontal(this, HorizontalList), Vertical(this, VerticalList)
{
}

void PrintCritPage::LoadSettings()
{
    // A dual plot needs two criteria with data. With fewer, its settings are cleared before the
    // controls are filled from them.
    if (Settings.GetAllRotations(Criteria, Elements::WithData).size() < 2) {
        Settings.DualAxis = false;
        Settings.HorzCritId = Settings.VertCritId = PrintOptions::NoCriterion;
    }
    PrintSelectionPage::LoadSettings();
    const std::vector<std::string> names = NamesOf(Settings, All);
    // Both lists are filled but not cleared, which suits the single call from SetupWindow; a
    // second call would list the criteria twice. The item data is the criterion's id, not its
    // place in All, so it can be compared with the settings directly.
    for (auto [list, id] : {std::pair(&Horizontal, Settings.HorzCritId), std::pair(&Vertical, Settings.VertCritId)}) {
        list->SetItemTextData(-1, "< None >", PrintOptions::NoCriterion);
        for (size_t place = 0; place < All.size(); ++place)
            list->SetItemTextData(-1, names[place], IdOf(All[place]));
        list->SetSelIndex(0);
        list->SetSelData(id);
    }
    ZTCheck(DualPlotBox, Settings.DualAxis);
    EnablePlot();
}

void PrintCritPage::EnablePlot()
{
    // The check box needs only a possible plot, while the lists and their labels need the box to
    // be checked too. With one criterion all five are disabled; with two and an unchecked box,
    // only the box can be used. Outside graph mode they are hidden altogether.
    const bool possible =
        All.size() >= 2 && !IsCumulativeOverCriteria(Settings.GraphType) && !Settings.Prints(printwhat::Definitions);
    for (uint32_t id : {DualPlotBox, HorizontalList, VerticalList, HorizontalLabel, VerticalLabel}) {
        EnableItem(id, possible && (id == DualPlotBox || ZTIsChecked(DualPlotBox)));
        ShowItem(id, Settings.GraphMode);
    }
}

void PrintCritPage::EvCommand(uint32_t id, int code)
{
    if (id == DualPlotBox)
        return EnablePlot();
    PrintSelectionPage::EvCommand(id, code);
}

void PrintCritPage::SaveSettings()
{
    constexpr int none = PrintOptions::NoCriterion;
    // The plot counts only with a criterion on both axes. If the box is checked but one list
    // stands at "< None >", DualAxis becomes false and both ids go back to NoCriterion, so no half
    // plot is stored.
    Settings.DualAxis = ZTIsChecked(DualPlotBox) && Horizontal.GetSelData() != none && Vertical.GetSelData() != none;
    Settings.HorzCritId = int16_t(Settings.DualAxis ? Horizontal.GetSelData() : none);
    Settings.VertCritId = int16_t(Settings.DualAxis ? Vertical.GetSelData() : none);
    PrintSelectionPage::SaveSettings();
}

// Subsets

PrintSubsetPage::PrintSubsetPage(PrintBaseDlg& sheet)
    : PrintSelectionPage(sheet, {dialog::PrintSubsets, Subsets, SubsetLists}), Outside(this, OutsideList),
      Inside(this, InsideList)
{
}

// What a subset holds depends on the tool: groups for the group tool, items for the others.
RptRotationObj PrintSubsetPage::MemberKind() const
{
    return Settings.Tool() == tool::Group ? Groups : Items;
}

bool PrintSubsetPage::SetActive(TNotify& notify)
{
    const uint32_t question = Settings.Tool() == tool::List    ? text::SubsetsForItems
                              : Settings.Tool() == tool::Group ? text::SubsetsForGroups
                                                               : text::SubsetsForQuestions;
    const size_t withData = Settings.GetAllRotations(MemberKind(), Elements::WithData).size(); // selected at first
    // A selection smaller than the number of members with data counts as picked by hand and
    // contradicts subsets. With 10 members that have data and 7 selected, 7 < 10 asks the
    // question; with 10 selected it is not asked. A yes selects all members, those without data
    // included.
    if (Prevails(Settings.GetRotations(MemberKind()).size() < withData, question))
        Settings.SetRotations(MemberKind(), Settings.GetAllRotations(MemberKind(), Elements::All));
    // The lists have to be filled first, because FillMembers reads the selected subsets from them
    // and not from the settings.
    LoadSettings();
    FillMembers();
    return PrintSelectionPage::SetActive(notify);
}

void PrintSubsetPage::FillMembers()
{
    constexpr unsigned bits = 32;
    uint32_t selected = 0;
    // One bit for each selected subset, to be compared with the bits of each member's category.
    // Subsets 1 and 3 give 2 | 8 = 10: a member with the bits 8 shares one and goes inside, one
    // with the bits 4 shares none and goes outside. The remainder keeps the shift below 32, beyond
    // which it would be undefined.
    for (size_t place : Lists.SelectedPlaces())
        selected |= 1u << unsigned(IdOf(All[place])) % bits;

    Rotations members = Settings.GetAllRotations(MemberKind(), Elements::All);
    RemoveSubGroups(members);
    // Names are made only after the subgroups are gone, so that a place means the same in names
    // and in members.
    const std::vector<std::string> names = NamesOf(Settings, members);
    Outside.ClearList();
    Inside.ClearList();
    for (size_t place = 0; place < members.size(); ++place) {
        uint32_t subsets = 0;
        members[place].GetCategory(subsets);
        (subsets & selected ? Inside : Outside).SetItemTextData(-1, names[place], intptr_t(place));
    }
}

// Groups

PrintGroupPage::PrintGroupPage(PrintBaseDlg& sheet)
    : PrintSelectionPage(sheet, {dialog::PrintGroups, Groups, GroupLists}), SubGroups(this, SubGroupLists)
{
}

void PrintGroupPage::SetupWindow()
{
    PrintSelectionPage::SetupWindow();
    // With the group tool subgroups cannot be moved by hand, but they still follow their groups,
    // since Moved does not go through these controls.
    for (uint32_t id : {SubGroupLists.Available, SubGroupLists.Selected, SubGroupLists.Add, SubGroupLists.Remove})
        EnableItem(id, Settings.Tool() != tool::Group);
}

// A subgroup answers IdOf with the id of its group, so this works for places from either pair of
// lists, and several subgroups of one group yield a single id.
template <class Places>
std::set<int> PrintGroupPage::GroupsAt(const Places& places) const
{
    std::set<int> groups;
    for (size_t place : places)
        groups.insert(IdOf(All[place]));
    return groups;
}

void PrintGroupPage::Moved(Towards where, const std::set<size_t>& places)
{
    const std::set<int> groups = GroupsAt(places);
    // A group takes along all its subgroups from the side it leaves, marked or not; those already
    // on the other side stay where they are.
    SubGroups.Move(where, [&](size_t place) { return groups.contains(IdOf(All[place])); });
}

void PrintGroupPage::EvCommand(uint32_t id, int code)
{
    const std::optional<Towards> where = SubGroups.MoveAskedBy(id, code);
    if (!where)
        return PrintSelectionPage::EvCommand(id, code);
    const std::set<int> touched = GroupsAt(MoveMarked(SubGroups, *where));
    const std::set<int> selected = GroupsAt(SubGroups.SelectedPlaces());
    // The subgroups have moved by now, and their groups follow if needed. Towards selected, a
    // touched group moves because it now has a selected subgroup. Towards available, it moves only
    // when none is left: if group 2 loses one of two selected subgroups, it is still in selected
    // and stays; after the second it is not, and goes.
    Lists.Move(*where, [&](size_t place) {
        const int group = IdOf(All[place]);
        return touched.contains(group) && selected.contains(group) == (where == Towards::Selected);
    });
}

void PrintGroupPage::SaveSettings()
{
    Rotations selected;
    // Lists holds no subgroups, so the base version would lose them. Each group is followed by its
    // own selected subgroups, both in the order of their lists.
    for (size_t group : Lists.SelectedPlaces()) {
        selected.push_back(All[group]);
        for (size_t subGroup : SubGroups.SelectedPlaces())
            if (IdOf(All[subGroup]) == IdOf(All[group]))
                selected.push_back(All[subGroup]);
    }
    Settings.SetRotations(Groups, std::move(selected));
}
