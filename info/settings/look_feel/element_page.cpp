/*
 * Keeps the two boxes of the colour and font pages in step with the sheet's clusters and screens.
 * The selector's row decides Entries, and a row of the element box is an index into Entries, whose
 * numbers Chosen gives to the derived pages. So the order is fixed: FillSelector, then
 * FillElements, then ShowCurrent, which the derived page supplies. A choice higher up refills what
 * lies below it, and a change of clusters on another page runs through the same steps.
 */
#include "info/settings/look_feel/element_page.h"

#include "core/app/base_app.h"

namespace {

namespace text {
constexpr uint32_t AllMembers = 19800, ManyFonts = 19786, AllFonts = 19787, AllClusteredFonts = 19788;
}
constexpr uint32_t ElementBox = 7421, ElementLabel = 7477, ClusterButton = 7485, ScreenButton = 7486,
                   ScreenLabel = 7434;

} // namespace

LAFColorFont::LAFColorFont(MtgLAFPropDlg& sheet, uint32_t templateId, const LookPart& part, uint32_t toolHelpId,
                           ElementKind kind, uint32_t selectorId)
    : LAFPage(sheet, templateId, &part, toolHelpId), Kind(kind), Selector(this, selectorId), Elements(this, ElementBox)
{
    AddHelp(8120011, {selectorId});
    AddHelp(8120012, {ElementBox});
    AddHelp(8120013, {ClusterButton});
    AddHelp(8120014, {ScreenButton});
}

void LAFColorFont::SetupWindow()
{
    LAFPage::SetupWindow();
    ShowItem(ClusterButton, !Owner.Doc);
    ShowItem(ScreenButton, !Owner.Doc);
    // With a Doc both buttons are hidden, yet the screen button is ticked, because ByCluster reads
    // the state of the buttons to tell which list to fill.
    ZTCheck(Owner.Doc ? ScreenButton : ClusterButton, true);
}

void LAFColorFont::EvCommand(uint32_t id, int code)
{
    // Each choice restarts the levels below it at their first row. A choice of element refills
    // nothing and goes straight to ShowCurrent; other notices are left to the base class.
    if (id == ClusterButton || id == ScreenButton) {
        if (code != notice::Clicked)
            return;
        FillSelector(0);
        FillElements(0);
    } else if (id == Selector.Id() && code == notice::Selected)
        FillElements(0);
    else if (id != ElementBox || code != notice::Selected)
        return LAFPage::EvCommand(id, code);
    ShowCurrent();
}

// Another page may have changed the clusters meanwhile.
void LAFColorFont::TransferToControls()
{
    // Both rows are kept as far as the new lists allow.
    const int element = Elements.GetSelIndex();
    FillSelector(Selector.GetSelIndex());
    FillElements(element);
    ShowCurrent();
}

const std::vector<uint8_t>& LAFColorFont::Chosen() const
{
    // A reference is returned, so the empty answer needs an object that outlives the call.
    // Otherwise it leads into Entries and holds until FillElements replaces them.
    static const std::vector<uint8_t> none;
    return Elements.GetSelIndex() < 0 ? none : Entries[size_t(Elements.GetSelIndex())].Elements;
}

bool LAFColorFont::AllFontsChosen() const
{
    // The row for all fonts follows the last cluster: with three clusters, in rows 0 to 2, it is
    // row 3. FillSelector adds it for fonts only.
    return ByCluster() && Selector.GetSelIndex() == int(Owner.Clusters(Kind).Clusters.size());
}

bool LAFColorFont::ByCluster() const
{
    return ZTIsChecked(ClusterButton);
}

void LAFColorFont::FillSelector(int select)
{
    Selector.ClearList();
    if (ByCluster()) {
        for (const Cluster& cluster : Owner.Clusters(Kind).Clusters)
            Selector.AddString(cluster.Name);
        if (Kind == ElementKind::Font)
            Selector.AddString(GetString(text::ManyFonts));
    } else {
        for (const LookScreen& screen : ScreensOf(Kind, Owner.Tool))
            Selector.AddString(GetString(screen.Caption));
    }
    Selector.SetSelIndex(std::max(select, 0));
}

void LAFColorFont::FillElements(int select)
{
    Entries = EntriesOfChoice();
    Elements.ClearList();
    for (const Entry& entry : Entries)
        Elements.AddString(entry.Name);
    // A row beyond the end becomes the last: 5 with three entries gives 2. A missing choice, -1,
    // gives 0.
    Elements.SetSelIndex(Entries.empty() ? -1 : std::clamp(select, 0, int(Entries.size()) - 1));

    const bool usable = IsEditable() || Kind == ElementKind::Font; // fonts can be looked through all the same
    EnableItems({Selector.Id(), ScreenLabel}, usable);
    EnableItems({ElementBox, ElementLabel}, usable && !Entries.empty());
}

std::vector<LAFColorFont::Entry> LAFColorFont::EntriesOfChoice()
{
    std::vector<Entry> entries;
    if (Selector.GetSelIndex() < 0)
        return entries;
    // This must be settled before the row is used as an index, as it lies one past the last
    // cluster.
    if (AllFontsChosen()) {
        entries = {{GetString(text::AllFonts), {}}, {GetString(text::AllClusteredFonts), {}}};
        for (uint8_t font = 0; font < CountOf(Kind); ++font) {
            entries[0].Elements.push_back(font);
            if (Owner.IsClustered(Kind, font))
                entries[1].Elements.push_back(font);
        }
        return entries;
    }

    const auto choice = size_t(Selector.GetSelIndex());
    // The elements are copied because the list from ScreensOf is gone at the end of this
    // statement.
    const std::vector<uint8_t> elements =
        ByCluster() ? Owner.Clusters(Kind).Clusters[choice].Members : ScreensOf(Kind, Owner.Tool)[choice].Elements;
    // The first entry stands for the whole cluster, so a change made there reaches all members at
    // once. A cluster of three thus gives four entries.
    if (ByCluster() && !elements.empty())
        entries.push_back({GetString(text::AllMembers), elements});
    for (uint8_t element : elements)
        entries.push_back({NameOf(Kind, element), {element}});
    return entries;
}
