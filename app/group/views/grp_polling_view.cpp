#include "app/group/views/grp_polling_view.h"

#include "app/group/graph/group_bars.h"
#include "app/polling/commands.h"
#include "app/polling/sample_wind.h"
#include "core/util/files/names.h"
#include "core/util/meeting/choice_labels.h"
#include "core/util/meeting/open_meeting.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/workspace/commands.h"
#include "info/workspace/notifications.h"

namespace menu {
constexpr uint32_t GroupPoll = 314, GroupPollPopup = 315;
}
namespace text {
constexpr uint32_t GroupPoll = 18768, Replace = 18796, StopSeries = 18787, StopSingle = 18788, Drop = 18845;
constexpr uint32_t Empty = 18841, Graph = 18789, Edit = 18786, NoRoster = 18791, NoKeypads = 18790;
constexpr uint32_t NoRosterToChange = 18804, InUse = 18843, NoRun = 45013, NoResult = 18844, Gone = 18846;
} // namespace text

namespace {

tWQUESTION0x01_tag SubgroupQuestion(const tWQUESTION0x01_tag& group, size_t subgroup)
{
    tWQUESTION0x01_tag question = group;
    tWCHOICE0x04_tag& answers = question.Choice;
    answers.ZeroKey = 0;
    answers.LowestKey = 1;
    answers.HighestKey = answers.LabelCount = 2;
    answers.KeyLabels = _MtgLabels.Labels[GraphLabel::Yes].Str() + std::string(_RtfNewLineStr) +
                        _MtgLabels.Labels[GraphLabel::No].Str();
    if (const std::vector<std::string> names = getGroupChoices(group); subgroup < names.size())
        subOverlapGroup(question, names[subgroup]);
    return question;
}

// Shows all subgroups that people will be asked about. A key that is pressed meanwhile answers nothing.
class SubgroupsSample : public ZTSampleWind
{
public:
    SubgroupsSample(PollingDoc& groupSet, const tWQUESTION0x01_tag& group, PollingView& poll)
        : ZTSampleWind(groupSet, &group.Stem, &group.Choice, &group.Prompt, &poll), Holding(std::in_place, &poll)
    {
    }

    void CleanupWindow() override
    {
        if (!Parent()->IsClosing())
            Parent()->SendCommand(cmd::VoteAgain);
        Holding.reset();
        ZTSampleWind::CleanupWindow();
    }

private:
    std::optional<PollingView::Boxes> Holding;
};

} // namespace

GrpPollingView::GrpPollingView(GrpSetDocument& groupSet) : GrpViewOf(groupSet), Groups(groupSet)
{
    SetMenus(menu::GroupPoll, menu::GroupPoll, menu::GroupPollPopup);
    SetCaptionTxt(text::GroupPoll);
}

std::vector<uint32_t> GrpPollingView::GetToolBarIds()
{
    return {cmd::ExpandRoster, cmd::ShrinkRoster, 0, cmd::EditShownGroup,  0, cmd::Advance,
            cmd::GoHome,       cmd::EndPoll,      0, cmd::MeetingLookFeel, 0, cmd::ShowGraph};
}

PollRules GrpPollingView::Rules() const
{
    const tWGMDBEHAVIORS0x02_tag& behaviors = GroupSet.Behaviors;
    return {.Events = {.PauseRule = behaviors.PauseRule},
            .AllVoted = behaviors.AdvanceWhenAllVoted != 0,
            .TimeOut = behaviors.AdvanceOnTimeout != 0,
            .Hold = behaviors.HoldBeforeScreen != 0,
            .Polled = behaviors.PollDataKeepMode,
            .RemainingMode = behaviors.PollDataKeepMode,
            .CloseShowsGraph = true};
}

const PollTexts& GrpPollingView::Texts() const
{
    static constexpr PollTexts texts = {.Replace = text::Replace,
                                        .StopSeries = text::StopSeries,
                                        .StopSingle = text::StopSingle,
                                        .Drop = text::Drop,
                                        .Empty = text::Empty,
                                        .Graph = text::Graph,
                                        .Edit = text::Edit,
                                        .NoRoster = text::NoRoster,
                                        .NoKeypads = text::NoKeypads,
                                        .NoRosterToChange = text::NoRosterToChange,
                                        .InUse = text::InUse,
                                        .NoRun = text::NoRun,
                                        .NoResult = text::NoResult,
                                        .Gone = text::Gone};
    return texts;
}

const tWCHOICE0x04_tag* GrpPollingView::LoadScreen(const VoteScreen& screen)
{
    if (screen.ItemId < 1 || !GroupSet.LoadQuestion(screen.ItemId, Group))
        return nullptr;
    subVar(Group);
    Asked = IsInSteps() ? SubgroupQuestion(Group, Groups.CurrentSubgroup()) : Group;
    ShowQuestion(&Asked.Stem, &Asked.Choice, &Asked.Prompt);
    return &Asked.Choice;
}

bool GrpPollingView::Prepare(VoteManager& votes)
{
    if (!GrpViewOf::Prepare(votes))
        return false;
    if (IsInSteps() && Groups.CurrentSubgroup() == 0 && GroupSet.Behaviors.ShowSample)
        (new SubgroupsSample(GroupSet, AsAWhole(Group), *this))->Create();
    return true;
}

bool GrpPollingView::Save(const VoteScreen& screen, const PollResult& result)
{
    const auto header = GroupVoteHeader(screen.ItemId, screen.Method, IsInSteps() ? Groups.CurrentSubgroup() : -1);
    return GroupSet.Members.SaveVotes(header, result.Votes) && (IsInSteps() || GroupSet.RebuildDisplayData());
}

int GrpPollingView::NextViewMode() const
{
    return InSequence && GroupSet.SeqInfo.PollRequest != pollrequest::Single ? viewmode::None : viewmode::Names;
}

void GrpPollingView::EditScreen(uint32_t, const VoteScreen& screen)
{
    Route().ShowEditor(viewid::GroupEditor, screen.ItemId, viewmode::Polling);
}

void GrpPollingView::SeriesEnded()
{
    if (GroupSet.DataExists())
        GroupSet.UpdateResults();
}
