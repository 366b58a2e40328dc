#include "app/group/dialogs/grp_behavior_sheets.h"

#include "app/common/behaviors/scale_pages.h"
#include "app/common/behaviors/timer_page.h"
#include "app/group/data/group_kinds.h"
#include "app/group/data/grp_behaviors.h"
#include "app/group/data/grp_document.h"
#include "core/app/base_app.h"
#include "core/dialogs/controls/data_lists.h"
#include "info/settings/look_feel/look_feel_sheet.h"
#include "info/workspace/requests.h"

#include <functional>
#include <map>
#include <ranges>

namespace dialog {
constexpr uint32_t Timer = 1624, OneGroup = 1632, SlicingGroup = 1635;
}
namespace text {
constexpr uint32_t PollingSheet = 18848, GraphSheet = 18849, LookFeel = 18850, GroupSheet = 18851;
constexpr uint32_t LookFeelTemplates = 18852, OtherDataSet = 18837, DataSetNotLoaded = 18838, NoGroup = 18862;
constexpr uint32_t NoAbstaining = 18878, AbstainByTen = 18879, AbstainByZero = 18880;
} // namespace text

namespace {

using Record = tWGMDBEHAVIORS0x02_tag;

constexpr TimerControls TimerIds{.Dialog = dialog::Timer,
                                 .ResponseFigure = 4064,
                                 .ResponseBar = 4065,
                                 .TimeFigure = 4072,
                                 .TimeBar = 4073,
                                 .Missing = 4067,
                                 .Remaining = 4070,
                                 .Seconds = 4075,
                                 .SecondsSpin = 4076,
                                 .MissingLimit = 4077,
                                 .MissingSpin = 4078};

std::string OfSet(const GrpSetDocument& groupSet)
{
    return " (" + groupSet.Set->GetName() + ")";
}

// When a subgroup is too small to be shown, and which group cuts new graphs.
class GrpBehDspData : public BehaviorPage
{
public:
    GrpBehDspData(BehaviorSheet& sheet, GrpSetDocument& groupSet)
        : BehaviorPage(sheet, GrpPageText(GrpPage::Slicing)), GroupSet(groupSet)
    {
    }

    void SetupWindow() override
    {
        BehaviorPage::SetupWindow();
        OfferGroupsOf(GroupSet);
    }

protected:
    void OfferGroupsOf(GrpSetDocument& groupSet)
    {
        auto& list = dynamic_cast<TListControl&>(*Item(FirstSlicingGroupBox));
        while (list.GetCount() > 1) // the first is for none
            list.DeleteString(list.GetCount() - 1);
        for (const tWPICKEMNAME_tag& group : groupSet.LoadQuestionNames())
            Offer(FirstSlicingGroupBox, group.Name, group.Id);
    }

private:
    GrpSetDocument& GroupSet;
};

constexpr uint32_t ExclusiveButton = 4101, OverlappingButton = 4102, LogicalButton = 4103;
constexpr uint32_t DefaultTextBox = 4104, AbstainBox = 4106, AbstainLabel = 4108;
constexpr THelpContext OneGroupHelp[] = {
    {.Topic = 3124011, .Control = ExclusiveButton}, {.Topic = 3124012, .Control = OverlappingButton},
    {.Topic = 3124013, .Control = LogicalButton},   {.Topic = 3124021, .Control = DefaultTextBox},
    {.Topic = 3150031, .Control = AbstainBox},
};

class GrpCurrentBeh : public BehaviorPage
{
public:
    using SheetKind = ScaleSheet;

    GrpCurrentBeh(ScaleSheet& sheet, const tWQUESTION0x01_tag& group)
        : BehaviorPage(sheet, {dialog::OneGroup, 3124000, {}, OneGroupHelp}), Choice(sheet.Choice), Group(group)
    {
    }

    void SetupWindow() override
    {
        BehaviorPage::SetupWindow();
        ZTCheck(IsLogical()                      ? LogicalButton
                : IsOverlappingGroup(Group.Kind) ? OverlappingButton
                                                 : ExclusiveButton,
                true);
        Book.EnableOk(IsGroupKind(Group.Kind));
        EnableItem(AbstainBox, !IsLogical());
        EnableItem(AbstainLabel, !IsLogical());
        ShowItem(control::BehaviorTemplate, !IsLogical());
        int mode = 0;
        for (uint32_t name : {text::NoAbstaining, text::AbstainByTen, text::AbstainByZero})
            if (!IsLogical())
                Offer(AbstainBox, GetString(name), mode++);
    }

protected:
    void ShowRecord() override { Choose(AbstainBox, Choice.AbstainMode); }

    void ReadControls() override
    {
        auto& behaviors = Book.Behaviors<::Record>();
        behaviors.NewExclusive = Group.Kind == pollkind::ExclusiveGroups;
        if (ZTIsChecked(DefaultTextBox) && IsLogical())
            behaviors.LogicalQuestion = "Logical subgroup combinations";
        else if (ZTIsChecked(DefaultTextBox))
            (behaviors.NewExclusive ? behaviors.ExclusiveQuestion : behaviors.OverlappingQuestion) = Group.Stem.Text;
        if (IsLogical())
            return;
        Choice.AbstainMode = int16_t(Chosen(AbstainBox));
        if (behaviors.NewDefaults) {
            behaviors.NewAbstainMode = Choice.AbstainMode;
            behaviors.NewDisplaySwitch = Choice.DisplaySwitches[0];
        }
    }

private:
    bool IsLogical() const { return IsLogicalGroup(Group.Kind); }

    tWCHOICE0x04_tag& Choice;
    const tWQUESTION0x01_tag& Group;
};

// What cuts a graph.
struct Cut
{
    GrpSetDocument* Set;
    int GroupId; // 0: none
    int DataSet; // of the groups

    bool operator==(const Cut&) const = default;
};

class SliceSheet : public BehaviorSheet
{
public:
    // The first group set is the one that cuts the votes now, if any does.
    SliceSheet(std::vector<GrpSetDocument*> sets, TWindow& graphView, PollingDoc& votes)
        : BehaviorSheet(&graphView, text::GraphSheet, sets.front()->BehaviorsOnDisk.Source(eBEHEDITTYPE::Graphs)),
          Sets(std::move(sets)), Chosen{Sets.front(), std::max<int>(votes.GroupId, 0), Sets.front()->GetDataSet()},
          Shown(Chosen), Votes(votes), Graph(graphView.Handle())
    {
        for (GrpSetDocument* set : Sets | std::views::drop(1))
            OtherRules.try_emplace(set, set->BehaviorsOnDisk.Source(eBEHEDITTYPE::Graphs));
    }

    // Of the group set that is chosen. The other page shows them.
    EditedBehaviors& Rules() { return Chosen.Set == Sets.front() ? *this : OtherRules.at(Chosen.Set); }

    void SetupWindow() override
    {
        BehaviorSheet::SetupWindow();
        Choose(Chosen);
    }

    void Choose(const Cut& cut)
    {
        Chosen = cut;
        if (Sets.size() > 1)
            Tabs().SetLabel(1, Pages()[1]->Title() + OfSet(*Chosen.Set));
    }

    bool TransferTemplate(TWindow& page) override { return Rules().UseTemplate(page); }

    bool Commit() override
    {
        if (Chosen.DataSet != Chosen.Set->GetDataSet()) {
            if (BaseApp->UserYesNo(text::OtherDataSet) != control::Yes || !Switch())
                return false;
            OfferGroups();
        }
        const bool otherRules = Rules().AreChanged();
        if (AreChanged())
            Keep();
        for (auto& [set, rules] : OtherRules)
            if (rules.AreChanged())
                rules.Keep();
        if (!otherRules && Chosen == Shown)
            return true;
        Shown = Chosen;
        Votes.CutByGroupsOf(*Chosen.Set);
        PostTo(Graph, msg::RebuildGraphs, Chosen.GroupId > 0 ? Chosen.GroupId : -1);
        return true;
    }

    const std::vector<GrpSetDocument*> Sets;
    Cut Chosen;
    std::function<void()> OfferGroups; // those that have members now

private:
    // The graph stays with its roster: memberships of other people could not cut it.
    bool Switch()
    {
        GrpSetDocument& groups = *Chosen.Set;
        const int before = groups.GetDataSet();
        const std::string roster = groups.GetVoteRoster();
        if (groups.LoadDataSet(Chosen.DataSet, false) && groups.HasValidDataSet(roster))
            return true;
        groups.LoadDataSet(before, false);
        BaseApp->UserInfo(text::DataSetNotLoaded);
        return false;
    }

    Cut Shown;
    std::map<GrpSetDocument*, EditedBehaviors> OtherRules;
    PollingDoc& Votes;
    TWindowHandle Graph;
};

constexpr uint32_t GroupList = 4088, DataSetBox = 4089;
constexpr THelpContext SlicingGroupHelp[] = {{.Topic = 8223011, .Control = GroupList},
                                             {.Topic = 8223016, .Control = DataSetBox}};

class GrpBehDspGroup : public BehaviorPage
{
public:
    using SheetKind = SliceSheet;

    explicit GrpBehDspGroup(SliceSheet& sheet)
        : BehaviorPage(sheet, {dialog::SlicingGroup, 8223000, {}, SlicingGroupHelp}), Slice(sheet),
          DataSets(this, DataSetBox)
    {
    }

    void SetupWindow() override
    {
        BehaviorPage::SetupWindow();
        OfferGroups();
        Slice.OfferGroups = [this] {
            Loading = true;
            OfferGroups();
            ShowRecord();
            Loading = false;
        };
    }

protected:
    void ShowRecord() override
    {
        const auto isChosen = [&](const Cut& cut) {
            return cut.GroupId == Slice.Chosen.GroupId && cut.Set == Slice.Chosen.Set;
        };
        Choose(GroupList, int(std::ranges::find_if(Offered, isChosen) - Offered.begin()));
        ShowDataSets();
    }

    void ReadControls() override
    {
        Slice.Choose(Offered[size_t(Chosen(GroupList))]);
        if (DataSets.GetSelIndex() >= 0)
            Slice.Chosen.DataSet = int(DataSets.GetSelData());
    }

    void ControlUsed(uint32_t id) override
    {
        if (id != GroupList || Offered[size_t(Chosen(GroupList))].Set == Slice.Chosen.Set)
            return;
        Slice.Choose(Offered[size_t(Chosen(GroupList))]);
        ShowDataSets();
    }

private:
    void OfferGroups()
    {
        dynamic_cast<TListControl&>(*Item(GroupList)).ClearList();
        Offered.clear();
        OfferCut(GetString(text::NoGroup), *Slice.Sets.front(), 0);
        for (GrpSetDocument* set : Slice.Sets)
            for (const tWPICKEMNAME_tag& group : set->LoadQuestionNames())
                if (set->GetGroupResultCount(group.Id) > 0)
                    OfferCut(group.Name.Str() + (Slice.Sets.size() > 1 ? OfSet(*set) : ""), *set, group.Id);
    }

    void OfferCut(std::string_view name, GrpSetDocument& set, int groupId)
    {
        Offer(GroupList, name, int(Offered.size()));
        Offered.push_back({&set, groupId, set.GetDataSet()});
    }

    void ShowDataSets()
    {
        Slice.Chosen.Set->FillDataSets(DataSets, false);
        DataSets.SetSelData(Slice.Chosen.DataSet);
    }

    SliceSheet& Slice;
    ZTDataCombo DataSets;
    std::vector<Cut> Offered; // as the list has them
};

class GrpBehDspRules : public GrpBehDspData
{
public:
    using SheetKind = SliceSheet;

    explicit GrpBehDspRules(SliceSheet& sheet) : GrpBehDspData(sheet, *sheet.Chosen.Set), Slice(sheet) {}

protected:
    void ShowRecord() override
    {
        OfferGroupsOf(*Slice.Chosen.Set);
        GrpBehDspData::ShowRecord();
    }
    std::span<std::byte> Record() override { return Slice.Rules().Bytes; }

private:
    SliceSheet& Slice;
};

} // namespace

bool RunGrpSeqBehaviors(GrpSetDocument& groupSet, TWindow* parent)
{
    BehaviorSheet sheet(parent, text::PollingSheet, groupSet.BehaviorsOnDisk.Source(eBEHEDITTYPE::Polling));
    sheet.Add(GrpPageText(GrpPage::Sequence));
    sheet.Add<TimerPage>(TimerIds);
    return sheet.Run();
}

bool RunGrpDspBehaviors(GrpSetDocument& groupSet, TWindow* parent)
{
    BehaviorSheet sheet(parent, text::GraphSheet, groupSet.BehaviorsOnDisk.Source(eBEHEDITTYPE::Graphs));
    sheet.Add(GrpPageText(GrpPage::Distribution));
    sheet.Add<GrpBehDspData>(groupSet);
    sheet.Add(GrpPageText(GrpPage::Title));
    return sheet.Run();
}

bool RunGrpToolBehaviors(GrpSetDocument& groupSet, TWindow* parent)
{
    return RunToolBehovr(parent, groupSet, text::LookFeel, text::LookFeelTemplates); // which saves them
}

bool RunGrpCurBehaviors(GrpSetDocument& groupSet, TWindow* parent, tWQUESTION0x01_tag& group)
{
    ScaleSheet sheet(parent, GetString(text::GroupSheet), groupSet.BehaviorsOnDisk.Source(eBEHEDITTYPE::Choices),
                     group.Choice, false);
    sheet.Add<GrpCurrentBeh>(group);
    return sheet.Run();
}

bool RunGrpSliceBehaviors(std::span<const DocLoan> sets, TWindow& graphView, PollingDoc& votes)
{
    std::vector<GrpSetDocument*> groupSets;
    for (const DocLoan& set : sets)
        groupSets.push_back(set.As<GrpSetDocument>());
    SliceSheet sheet(std::move(groupSets), graphView, votes);
    sheet.Add<GrpBehDspGroup>();
    sheet.Add<GrpBehDspRules>();
    return sheet.Run();
}
