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
        for (const tWPICKEMNAME_tag& group : GroupSet.LoadQuestionNames())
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

class SliceSheet : public BehaviorSheet
{
public:
    SliceSheet(GrpSetDocument& groupSet, TWindow& graphView, int groupId)
        : BehaviorSheet(&graphView, text::GraphSheet, groupSet.BehaviorsOnDisk.Source(eBEHEDITTYPE::Graphs)),
          GroupSet(groupSet), GroupId(groupId), DataSet(groupSet.GetDataSet()), Graph(graphView.Handle())
    {
    }

    bool Commit() override
    {
        if (DataSet != GroupSet.GetDataSet() && (BaseApp->UserYesNo(text::OtherDataSet) != control::Yes || !Switch()))
            return false;
        BehaviorSheet::Commit();
        PostTo(Graph, msg::RebuildGraphs, GroupId);
        return true;
    }

    GrpSetDocument& GroupSet;
    int GroupId, DataSet;

private:
    // The graph stays with its roster: memberships of other people could not cut it.
    bool Switch()
    {
        const int before = GroupSet.GetDataSet();
        const std::string roster = GroupSet.GetVoteRoster();
        if (GroupSet.LoadDataSet(DataSet, false) && GroupSet.HasValidDataSet(roster))
            return true;
        GroupSet.LoadDataSet(before, false);
        BaseApp->UserInfo(text::DataSetNotLoaded);
        return false;
    }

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
        Offer(GroupList, GetString(text::NoGroup), -1);
        for (const tWPICKEMNAME_tag& group : Slice.GroupSet.LoadQuestionNames())
            if (Slice.GroupSet.GetGroupResultCount(group.Id) > 0)
                Offer(GroupList, group.Name, group.Id);
        Slice.GroupSet.FillDataSets(DataSets, false);
    }

protected:
    void ShowRecord() override
    {
        Choose(GroupList, Slice.GroupId);
        DataSets.SetSelData(Slice.DataSet);
    }

    void ReadControls() override
    {
        Slice.GroupId = Chosen(GroupList);
        if (DataSets.GetSelIndex() >= 0)
            Slice.DataSet = int(DataSets.GetSelData());
    }

private:
    SliceSheet& Slice;
    ZTDataCombo DataSets;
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

bool RunGrpSliceBehaviors(GrpSetDocument& groupSet, TWindow& graphView, int groupId)
{
    SliceSheet sheet(groupSet, graphView, groupId);
    sheet.Add<GrpBehDspGroup>();
    sheet.Add<GrpBehDspData>(groupSet);
    return sheet.Run();
}
