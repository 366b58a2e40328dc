// The pages on which colours, or fonts, are gathered into clusters that can be changed in one step.

#include "core/app/base_app.h"
#include "core/dialogs/boxes/input_dialogs.h"
#include "info/settings/look_feel/look_feel_page.h"

namespace {

namespace dialog {
constexpr uint32_t ColourClusters = 1909, FontClusters = 1911, NewName = 1918;
}
namespace text {
constexpr uint32_t RenameCaption = 19809, NamePrompt = 19799;
}
// The screen box has its own id in each of the two dialogs. The cluster box, the lists and the
// buttons go by the same ids in both.
constexpr uint32_t ColourScreenBox = 7501, FontScreenBox = 7502, FreeList = 7430, ClusterBox = 7431, MemberList = 7424;
constexpr uint32_t Add = 3029, Remove = 3030, Rename = 3349;

// Works directly on the clusters that the sheet holds, so the other pages of the sheet read the
// same data. A choice of screen or cluster refills both lists through FillLists, a choice of rows
// decides in Leave which button can be pressed, and Add and Remove both end in Moved.
class LAFColorFontLinks : public LAFPage
{
public:
    LAFColorFontLinks(MtgLAFPropDlg& sheet, ElementKind kind)
        : LAFPage(sheet, kind == ElementKind::Colour ? dialog::ColourClusters : dialog::FontClusters), Kind(kind),
          Screens(ScreensOf(kind, sheet.Tool)),
          Selector(this, kind == ElementKind::Colour ? ColourScreenBox : FontScreenBox)
    {
        AddHelp(8121000, {dialog::ColourClusters});
        AddHelp(8123000, {dialog::FontClusters});
        AddHelp(8121011, {Selector.Id()});
        AddHelp(8121012, {FreeList});
        AddHelp(8121021, {ClusterBox});
        AddHelp(8121022, {MemberList});
        AddHelp(8121031, {Add});
        AddHelp(8121032, {Remove});
        AddHelp(8121033, {Rename});
        for (const LookScreen& screen : Screens)
            Selector.AddString(GetString(screen.Caption));
        Selector.SetSelIndex(0);
    }

    bool Find(TMessage& message) override
    {
        using Self = LAFColorFontLinks;
        // The table is one constant for both kinds of page, so it names both screen boxes,
        // although Selector is bound to just one of them.
        static constexpr TResponse<Self> table[] = {
            OnNotice<Self, &Self::FillLists>(ColourScreenBox, notice::Selected),
            OnNotice<Self, &Self::FillLists>(FontScreenBox, notice::Selected),
            OnNotice<Self, &Self::FillLists>(ClusterBox, notice::Selected),
            OnNotice<Self, &Self::FreeChosen>(FreeList, notice::Selected),
            OnNotice<Self, &Self::MemberChosen>(MemberList, notice::Selected),
            OnCommand<Self, &Self::CmAdd>(Add),
            OnCommand<Self, &Self::CmRemove>(Remove),
            OnCommand<Self, &Self::CmRename>(Rename),
        };
        return Answer(table, *this, message) || LAFPage::Find(message);
    }

private:
    Cluster* Chosen()
    {
        // A row is also the index into the sheet's clusters, because TransferToControls adds them
        // in that order. The pointer leads into that vector, so fetch it anew rather than keep it
        // across a change in the number of clusters.
        const int row = Clusters.GetSelIndex();
        return row < 0 ? nullptr : &Owner.Clusters(Kind).Clusters[size_t(row)];
    }

    void TransferToControls() override
    {
        // The row is read before ClearList drops it, so the same cluster stays chosen after
        // refilling. With no choice yet, -1 becomes 0 and the first cluster is taken.
        const int row = std::max(Clusters.GetSelIndex(), 0);
        Clusters.ClearList();
        for (const Cluster& cluster : Owner.Clusters(Kind).Clusters)
            Clusters.AddString(cluster.Name);
        Clusters.SetSelIndex(row);
        EnableItem(Rename, Chosen() != nullptr);
        FillLists();
    }

    void FillLists()
    {
        Free.ClearList();
        // Each tool has at least one screen of either kind, so row 0 can stand in when nothing is
        // selected.
        for (uint8_t element : Screens[size_t(std::max(Selector.GetSelIndex(), 0))].Elements) {
            // Offering just the elements that are in no cluster keeps an element from being added
            // to a second one.
            if (MayJoinCluster(Kind, element) && !Owner.IsClustered(Kind, element))
                Free.AddString(NameOf(Kind, element), element);
        }
        Members.ClearList();
        // Without a chosen cluster this runs over an empty vector. The conditional makes a
        // temporary copy, which lives until the loop ends.
        for (uint8_t element : Chosen() ? Chosen()->Members : std::vector<uint8_t>())
            Members.AddString(NameOf(Kind, element), element);
        EnableItems({Add, Remove}, false);
    }

    void FreeChosen() { Leave(Members); }
    void MemberChosen() { Leave(Free); }
    // Rows are chosen in one list at a time: the other list loses its selection before the buttons
    // are set. Add also needs a cluster to add to.
    void Leave(TListBox& other)
    {
        for (int row : other.GetSelIndexes())
            other.SetSel(row, false);
        EnableItem(Add, Chosen() && !Free.GetSelIndexes().empty());
        EnableItem(Remove, !Members.GetSelIndexes().empty());
    }

    void CmAdd()
    {
        // Chosen is not tested here, since Leave enables Add only with a cluster. The list is
        // refilled after the loop, so the row numbers hold throughout.
        for (int row : Free.GetSelIndexes())
            Chosen()->Members.push_back(uint8_t(Free.GetItemData(row)));
        Moved(Free);
    }

    void CmRemove()
    {
        // Members are erased by element number, not by position, so removing one does not upset
        // the rows still to come.
        for (int row : Members.GetSelIndexes())
            std::erase(Chosen()->Members, Members.GetItemData(row));
        Moved(Members);
    }

    void Moved(TListBox& from)
    {
        // The focus goes to the list first, because FillLists then disables the button that was
        // just pressed.
        from.SetFocus();
        Edited();
        FillLists();
    }

    void CmRename()
    {
        // The dialog works on a copy of the name, so leaving it without Ok changes nothing.
        std::string name = Chosen()->Name.Str();
        const InputTexts texts{text::RenameCaption, text::NamePrompt};
        if (ZTInputDlg(this, dialog::NewName, name, sizeof(Cluster::Name) - 1, texts).Execute() != control::Ok)
            return;
        Chosen()->Name = name;
        Edited();
        Refresh();
    }

    const ElementKind Kind;
    const std::vector<LookScreen> Screens;
    TComboBox Selector, Clusters{this, ClusterBox};
    TListBox Free{this, FreeList, {}, true}, Members{this, MemberList, {}, true};
};

} // namespace

void AddClusterPage(MtgLAFPropDlg& sheet, ElementKind kind)
{
    new LAFColorFontLinks(sheet, kind);
}
