/*
 * Runs a dialog that picks a group, then one of its subgroups, and writes one weight to the
 * members listed. The choice flows downwards: a new group refills the subgroups and the
 * membership, a new subgroup refills the member list, and the list decides which controls are
 * enabled. The dialog edits a copy of the participants, which replaces the caller's only when it
 * is closed with OK after a weight was set.
 */
#include "app/roster/dialogs/group_weight_dialog.h"

#include "app/common/participant_list.h"
#include "core/app/base_app.h"
#include "core/dialogs/bases/dialog_base.h"
#include "info/datafiles/base/pick_names.h"
#include "info/datafiles/tools/questions.h"
#include "info/datafiles/votes/group_slices.h"
#include "info/pollscreens/graphs/graph_def.h"
#include "info/workspace/documents/polling_doc.h"

namespace dialog {
constexpr uint32_t GroupWeights = 2010;
}
namespace text {
constexpr uint32_t InNoSubgroup = 18512, NoGroupVotes = 19435;
} // namespace text

namespace {

constexpr uint32_t GroupBox = 7510, SubgroupBox = 7511, NamingBox = 7512, MemberList = 7513;
constexpr uint32_t WeightEdit = 7515, WeightSpin = 7516, OfferRestBox = 7519, FindButton = 3041, SetButton = 3042;
constexpr int HighestWeight = 10000;
constexpr intptr_t NoSubgroup = -2; // beside the choices, which count from 0

class GrpWeightDlg : public ZTDialog
{
public:
    // Keeps references to the group set and the people, so both must outlive the dialog.
    GrpWeightDlg(TWindow* parent, PollingDoc& groupSet, Participants& people)
        : ZTDialog(parent, dialog::GroupWeights), GroupSet(groupSet), People(people), Group(this, GroupBox),
          Subgroup(this, SubgroupBox), Naming(this, NamingBox, people), Members(this, MemberList),
          Weight(this, WeightEdit), Spin(this, WeightSpin, &Weight)
    {
        GroupSet.GetAllItems(Groups);
        for (const tWQUESTION0x01_tag& group : Groups)
            Group.AddString(PickName(group).Name, group.Id);
    }

    void SetupWindow() override
    {
        ZTDialog::SetupWindow();
        constexpr int weightColumn = 28;
        Members.SetTabStops({weightColumn});
        Spin.SetRange(0, HighestWeight);
        Spin.SetPos(1);
        // Selecting from code is followed by a direct call of EvGroup, so that subgroups and
        // members are filled for the first group too.
        Group.SetSelIndex(0);
        EvGroup();
    }

    bool Find(TMessage& message) override
    {
        using Self = GrpWeightDlg;
        static constexpr TResponse<Self> table[] = {
            OnNotice<Self, &Self::EvGroup>(GroupBox, notice::Selected),
            OnNotice<Self, &Self::ListMembers>(SubgroupBox, notice::Selected),
            OnNotice<Self, &Self::ListMembers>(NamingBox, notice::Selected),
            OnNotice<Self, &Self::EnableSetting>(WeightEdit, notice::Changed),
            OnCommand<Self, &Self::CmOfferRest>(OfferRestBox),
            OnCommand<Self, &Self::CmSetWeight>(SetButton),
            OnCommand<Self, &Self::CmFind>(FindButton),
        };
        return Answer(table, *this, message) || ZTDialog::Find(message);
    }

    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {
            {.Topic = 5100000, .Control = dialog::GroupWeights}, {.Topic = 5100010, .Control = GroupBox},
            {.Topic = 5100020, .Control = SubgroupBox},          {.Topic = 5100070, .Control = NamingBox},
            {.Topic = 5100030, .Control = WeightEdit},           {.Topic = 5100030, .Control = WeightSpin},
            {.Topic = 5100050, .Control = MemberList},           {.Topic = 5100040, .Control = OfferRestBox},
            {.Topic = 8991070, .Control = FindButton},           {.Topic = 5100080, .Control = SetButton},
        };
        return rows;
    }

private:
    // Membership is emptied along with the subgroups. If no group is found, both stay empty and
    // nobody is listed, rather than the members of the group chosen before.
    void EvGroup()
    {
        Subgroup.ClearList();
        Membership.clear();
        if (const tWQUESTION0x01_tag* group = Groups.Find(int(Group.GetSelData()))) {
            // Each label carries the count before it was added, so the first has 0, the second 1.
            // Chosen uses that number as a bit position.
            for (const std::string& label : BarLabelsOf(group->Choice))
                Subgroup.AddString(label, Subgroup.GetCount());
            GroupSet.LoadItemVotes(group->Id, group->Kind, Membership);
        }
        // The extra entry went with the cleared list, so it has to be put back while the box is
        // ticked.
        if (ZTIsChecked(OfferRestBox))
            Subgroup.SetItemTextData(-1, text::InNoSubgroup, NoSubgroup);
        Subgroup.SetSelIndex(0);
        Subgroup.Enable(Subgroup.GetCount() > 0);
        ListMembers();
    }

    void CmOfferRest()
    {
        if (ZTIsChecked(OfferRestBox)) {
            // Ticking the box goes straight to the added entry; unticking removes it and falls
            // back to the first subgroup.
            Subgroup.SetSelIndex(Subgroup.SetItemTextData(-1, text::InNoSubgroup, NoSubgroup));
        } else {
            Subgroup.DelItemData(NoSubgroup);
            Subgroup.SetSelIndex(0);
        }
        ListMembers();
    }

    // Works out the people of the current choice afresh from Membership, as positions in People.
    // ListMembers and CmSetWeight both use it, so the weight goes to exactly those who are listed.
    std::vector<size_t> Chosen() const
    {
        std::vector<size_t> positions;
        const intptr_t choice = Subgroup.GetSelData();
        // Votes and people are paired by position; whoever lies beyond the shorter of the two is
        // left out.
        for (size_t i = 0; i < std::min(Membership.size(), People.size()); ++i) {
            const unsigned subgroups = GroupsOfSlice(Membership[i]);
            // Bit n of the mask stands for subgroup n, and a person can be in several. A mask of 5
            // has bits 0 and 2, so choice 2 gives 5 >> 2 & 1 = 1 and choice 1 gives 0. Testing for
            // choice >= 0 keeps a negative number out of the shift.
            if (choice == NoSubgroup ? subgroups == 0 : choice >= 0 && subgroups >> choice & 1)
                positions.push_back(i);
        }
        return positions;
    }

    void ListMembers()
    {
        Members.ClearList();
        // The tab puts the weight at the tab stop from SetupWindow. The position in People goes
        // along as the entry's data, since a row in this list is not a row of the roster.
        for (size_t position : Chosen())
            Members.AddString(Naming.TextOf(position) + '\t' + std::to_string(People[position].Weight),
                              intptr_t(position));
        for (uint32_t id : {WeightEdit, WeightSpin, FindButton})
            EnableItem(id, Members.GetCount() > 0);
        EnableSetting();
    }

    void EnableSetting() { EnableItem(SetButton, Members.GetCount() > 0 && !Weight.GetText().empty()); }

    void CmSetWeight()
    {
        // An invalid weight ends the command before anyone is changed.
        if (!Weight.IsValid(true))
            return;
        for (size_t position : Chosen())
            People[position].Weight = int16_t(Spin.GetPos());
        Changed = true;
        // ListMembers clears the list and the selection with it. Weights play no part in Chosen,
        // so the same people come back in the same order and the old index still fits.
        const int selected = Members.GetSelIndex();
        ListMembers();
        Members.SetSelIndex(selected);
        Members.SetFocus();
        // Comes after ListMembers, which would enable the button again. It stays off until the
        // weight is edited or the list is refilled.
        EnableItem(SetButton, false);
    }

    void CmFind() { Members.FindParticipant(); }

    PollingDoc& GroupSet;
    Participants& People;
    QstRecordContainer Groups;
    std::vector<int16_t> Membership; // in the chosen group
    ZTDataCombo Group, Subgroup;
    ParticipantNaming Naming;
    ParticipantList Members;
    TEdit Weight;
    TUpDown Spin;
};

} // namespace

bool RunGroupWeights(TWindow* parent, PollingDoc& roster, Participants& people)
{
    // The loan is held to the end of the function, because the dialog loads votes from the group
    // set whenever another group is chosen.
    const DocLoan groupSet = roster.LockGrpWithData();
    if (!groupSet) {
        BaseApp->UserInfo(text::NoGroupVotes);
        return false;
    }
    // Weights are set in this copy, so leaving with Cancel drops them all.
    Participants weighted = people;
    GrpWeightDlg dialog(parent, *groupSet, weighted);
    if (dialog.Execute() != int(control::Ok) || !dialog.Changed)
        return false;
    people = weighted;
    return true;
}
