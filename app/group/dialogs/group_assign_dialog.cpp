#include "app/group/dialogs/group_assign_dialog.h"

#include "app/common/participant_list.h"
#include "app/group/data/group_kinds.h"
#include "app/group/data/grp_document.h"
#include "core/app/base_app.h"
#include "core/dialogs/bases/dialog_base.h"
#include "info/datafiles/base/pick_names.h"
#include "info/datafiles/results/item_statistics.h"
#include "info/datafiles/tools/roster.h"
#include "info/pollscreens/graphs/graph_def.h"

namespace dialog {
constexpr uint32_t AssignGroups = 1614;
}
namespace text {
constexpr uint32_t MembersOf = 18811, WereNotStored = 18812, RosterNotSaved = 18813, NoRosterToAssign = 18814;
} // namespace text

namespace {

constexpr uint32_t GroupBox = 4154, ChoiceBox = 4155, OutsideList = 4159, InsideList = 4160, NamingBox = 4161;
constexpr uint32_t NamingLabel = 4162, ChoiceLabel = 4163, InButton = 3040, OutButton = 3030;

struct GroupData
{
    tWQUESTION0x01_tag Question;
    MembershipWords Words;
    bool Changed = false;
};

class GrpAssignDlg : public ZTDialog
{
public:
    GrpAssignDlg(TWindow* parent, GrpSetDocument& groupSet, const Memberships& stored,
                 std::span<const tWPARTICIPANT0x02_tag> people)
        : ZTDialog(parent, dialog::AssignGroups), GroupSet(groupSet), People(people), Group(this, GroupBox),
          Choice(this, ChoiceBox), Naming(this, NamingBox, people), Outside(this, OutsideList), Inside(this, InsideList)
    {
        QstRecordContainer all;
        GroupSet.GetAllItems(all);
        for (tWQUESTION0x01_tag& group : all) {
            if (IsLogicalGroup(group.Kind))
                continue;
            group.Name = PickName(group).Name;
            Groups.push_back({group, stored.Words(group.Id, group.Kind).value_or(MembershipWords())});
            Groups.back().Words.resize(people.size());
            Group.AddString(group.Name, group.Id);
        }
    }

    void SetupWindow() override
    {
        ZTDialog::SetupWindow();
        Group.SetSelIndex(0);
        EnableItem(control::Ok, !Groups.empty());
        EvGroup();
    }

    bool Find(TMessage& message) override
    {
        using Self = GrpAssignDlg;
        static constexpr TResponse<Self> table[] = {
            OnNotice<Self, &Self::EvGroup>(GroupBox, notice::Selected),
            OnNotice<Self, &Self::FillLists>(ChoiceBox, notice::Selected),
            OnNotice<Self, &Self::FillLists>(NamingBox, notice::Selected),
            OnNotice<Self, &Self::EvSelected>(OutsideList, notice::Selected),
            OnNotice<Self, &Self::EvSelected>(InsideList, notice::Selected),
            OnNotice<Self, &Self::CmMoveIn>(OutsideList, notice::DoubleClicked),
            OnNotice<Self, &Self::CmMoveOut>(InsideList, notice::DoubleClicked),
            OnCommand<Self, &Self::CmMoveIn>(InButton),
            OnCommand<Self, &Self::CmMoveOut>(OutButton),
        };
        return Answer(table, *this, message) || ZTDialog::Find(message);
    }

    void CmOk() override
    {
        for (const GroupData& group : Groups) {
            if (!group.Changed)
                continue;
            if (GroupSet.Members.StoreMembership(group.Question, group.Words))
                Changed = true;
            else
                BaseApp->UserInfo(GetString(text::MembersOf) + group.Question.Name.Str() +
                                  GetString(text::WereNotStored));
        }
        ZTDialog::CmOk();
    }

    std::span<const THelpContext> HelpRows() const override
    {
        static constexpr THelpContext rows[] = {
            {.Topic = 3123000, .Control = dialog::AssignGroups},
            {.Topic = 3123011, .Control = GroupBox},
            {.Topic = 3123012, .Control = ChoiceBox},
            {.Topic = 3123021, .Control = OutsideList},
            {.Topic = 3123022, .Control = InsideList},
            {.Topic = 3123031, .Control = NamingBox},
            {.Topic = 3123041, .Control = InButton},
            {.Topic = 3123042, .Control = OutButton},
        };
        return rows;
    }

private:
    GroupData& Shown() { return Groups[Group.GetSelIndex()]; }

    void EvGroup()
    {
        Choice.ClearList();
        if (!Groups.empty()) {
            const std::vector<std::string> labels = BarLabelsOf(Shown().Question.Choice);
            for (int choice = 0; choice < std::min(SubgroupCount(Shown().Question), int(labels.size())); ++choice)
                Choice.AddString(labels[choice]);
        }
        Choice.SetSelIndex(0);
        for (uint32_t id : {ChoiceBox, ChoiceLabel, NamingBox, NamingLabel})
            EnableItem(id, Choice.GetCount() > 0);
        FillLists();
    }

    // Who is in another choice of an exclusive group stands in neither list, nor does a row without anybody.
    void FillLists()
    {
        std::vector<size_t> outside, inside;
        for (size_t i = 0; Choice.GetCount() > 0 && i < Shown().Words.size(); ++i) {
            const int16_t word = Shown().Words[i];
            if (word >> Choice.GetSelIndex() & 1)
                inside.push_back(i);
            else if (!IsEmptyRow(People[i]) && (word == 0 || IsOverlappingGroup(Shown().Question.Kind)))
                outside.push_back(i);
        }
        Outside.Fill(outside, Naming);
        Inside.Fill(inside, Naming);
        EnableMoves();
    }

    void EnableMoves()
    {
        EnableItem(InButton, !Outside.GetSelIndexes().empty());
        EnableItem(OutButton, !Inside.GetSelIndexes().empty());
    }

    void EvSelected(TMessage& message)
    {
        ParticipantList& other = message.Id == OutsideList ? Inside : Outside;
        for (int place : other.GetSelIndexes())
            other.SetSel(place, false);
        EnableMoves();
    }

    // Keys go on with the next one, whom nobody has chosen yet: a second click on the button must not move them, too.
    void Move(ParticipantList& from)
    {
        const std::vector<int> places = from.GetSelIndexes();
        if (places.empty())
            return;
        for (size_t position : from.SelectedPositions())
            Shown().Words[position] ^= int16_t(1 << Choice.GetSelIndex());
        Shown().Changed = true;
        const int top = from.GetTopIndex();
        from.SetFocus();
        FillLists();
        from.SetTopIndex(top);
        const int next = std::min(places.front(), from.GetCount() - 1);
        from.SetSelIndex(next);
        from.SetSel(next, false);
        EnableMoves();
    }

    void CmMoveIn() { Move(Outside); }
    void CmMoveOut() { Move(Inside); }

    GrpSetDocument& GroupSet;
    std::span<const tWPARTICIPANT0x02_tag> People;
    std::vector<GroupData> Groups; // as they stand in their box
    TComboBox Group, Choice;
    ParticipantNaming Naming;
    ParticipantList Outside, Inside;
};

} // namespace

bool RunGrpAssignDlg(GrpSetDocument& groupSet, TWindow* parent)
{
    if (!groupSet.AlignRosterToDataSet())
        return false;
    const DocLoan roster = groupSet.LendAlignedRoster();
    if (!roster || !roster->Commit()) {
        BaseApp->UserInfo(roster ? text::RosterNotSaved : text::NoRosterToAssign);
        return false;
    }
    ParRecordContainer people;
    const std::optional<Memberships> stored = groupSet.Members.Load();
    if (!stored || !groupSet.GetAllParticipants(people))
        return false;
    GrpAssignDlg dialog(parent, groupSet, *stored, people.GetArray());
    return dialog.Execute() == int(control::Ok) && dialog.Changed;
}
