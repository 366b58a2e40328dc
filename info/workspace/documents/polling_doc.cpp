#include "info/workspace/documents/polling_doc.h"

#include "core/app/base_app.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/tools/roster.h"
#include "info/pollscreens/screens/decoration.h"
#include "info/toolfiles/poll_dialogs.h"
#include "info/workspace/documents/poll_selection.h"
#include "info/workspace/documents/vote_bases.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"
#include "info/workspace/requests.h"
#include "info/workspace/views/base_view.h"

namespace text {
constexpr uint32_t NoPollingView = 17158, NoPickView = 17159, AbortSeries = 17161;
}

bool PollingDoc::Open(OpenMode mode, std::string_view path)
{
    if (!ToolSetDoc::Open(mode, path))
        return false;
    if (!TemplateFlag)
        TakeDataSet(DataSetToOpen());
    return true;
}

// The life of a poll.

bool PollingDoc::GoesOnByItself() const
{
    return SeqInfo.SeqAgendaFlag == runmode::Poll && SeqInfo.ViewMode == viewmode::Polling &&
           Manager.RunMode() != runmode::Back;
}

bool PollingDoc::ActivatePoll(int request)
{
    SeqInfo.PrevViewMode = SeqInfo.ViewMode = viewmode::Polling;
    SeqInfo.ReturnMode = viewmode::None;
    SeqInfo.PollRequest = int16_t(request);
    SeqInfo.PollItemId = SeqInfo.PollCritId = SeqInfo.PollQuestionId = -1;
    ztbseview* view = OpenViewById(viewid::Polling, 0);
    if (view)
        view->PostCommand(cmd::Advance);
    else
        Manager.App.SysError(text::NoPollingView);
    return view != nullptr;
}

bool PollingDoc::ActivatePick(uint32_t viewId)
{
    SeqInfo.PrevViewMode = viewmode::Polling;
    SeqInfo.ViewMode = viewmode::Names;
    SeqInfo.ReturnMode = viewmode::None;
    if (OpenViewById(viewId, 0))
        return true;
    Manager.App.SysError(text::NoPickView);
    return false;
}

bool PollingDoc::DataDispatched(bool hasHoles, enum DataExists& answer, PollSelectionManager& sequence)
{
    const int preset = VotesAreOfOthers() ? 0 : GetDataHandling();
    if (preset != 0)
        answer = static_cast<enum DataExists>(preset);
    else if (!RunPollData(Manager.MainWindow(), *this, answer, hasHoles, dynamic_cast<BsePollSelectionMgr*>(&sequence)))
        return false;
    if (answer != DataExists::Replace)
        return true;
    if (!Manager.AllowAccess(eAccessLevel::Facilitator))
        return false;
    // Only a person's answer clears the data set; a preset one replaces the votes screen by screen.
    if (preset != 0)
        return true;
    SeqInfo.ClearLastPolled();
    return DiscardData();
}

bool PollingDoc::DiscardData()
{
    const bool gone = BseVote(*this).RemoveVoteData() && BseDisplay(*this).RemoveDspData();
    DataSetChanged();
    return gone;
}

bool PollingDoc::InterruptPoll(TWindow* parent, std::optional<PollAbort>& choice, bool& keepVotes, bool pollIsOpen,
                               GraphOffer graph)
{
    choice.reset();
    if (!SeriesRunning && !pollIsOpen)
        return true;
    PollAbort chosen = PollAbort::End;
    if (!RunPollAbort(parent, chosen, keepVotes, graph))
        return false;
    choice = chosen;
    return true;
}

bool PollingDoc::AbortSeries(ztbseview& view)
{
    if (SeriesRunning) {
        if (!QuietAbort && Manager.App.UserYesNo(text::AbortSeries) != control::Yes)
            return false;
        SeriesRunning = false;
        CloseOtherViews(&view);
    }
    view.Closing = true;
    return true;
}

// What reports ask of the roster and the group set.

bool PollingDoc::FillParRotations(Rotations& rotations, bool onlyWithData)
{
    rotations.clear();
    const DocLoan roster = LendAlignedRoster();
    if (!roster || !roster->FillParRotations(rotations, false))
        return false;
    if (!onlyWithData)
        return true;
    std::vector<tCONSPARSRVY_tag> survey(size_t(std::max(roster->GetRosterSize(), 0)));
    BseVote(*this).SurveyExercises(survey);
    std::erase_if(rotations, [&](const RotationDesc& participant) {
        int id = -1;
        return !participant.GetRecId(id) || id < 0 || id >= int(survey.size()) || !survey[size_t(id)].Voted;
    });
    return !rotations.empty();
}

bool PollingDoc::GetParticipant(int id, tWPARTICIPANT0x02_tag& participant)
{
    const DocLoan roster = LendAlignedRoster();
    return roster && roster->GetParticipant(id, participant);
}

bool PollingDoc::GetAllParticipants(ParRecordContainer& participants)
{
    participants.RemoveAll();
    const DocLoan roster = LendAlignedRoster();
    return roster && roster->GetAllParticipants(participants);
}

bool PollingDoc::FillGrpRotations(Rotations& rotations, bool onlyWithData)
{
    rotations.clear();
    const DocLoan groups = LendAlignedGroup();
    return groups && groups->FillGrpRotations(rotations, onlyWithData);
}

bool PollingDoc::FillGroupTexts(const Rotations& wanted, TextRecordContainer& texts)
{
    const DocLoan groups = LendAlignedGroup();
    return groups && groups->FillGroupTexts(wanted, texts);
}

bool PollingDoc::LoadItem(int groupId, tWQUESTION0x01_tag& group)
{
    const DocLoan groups = LendAlignedGroup();
    return groups && groups->LoadItem(groupId, group);
}

bool PollingDoc::LoadItemVotes(int groupId, int kind, std::vector<int16_t>& membership)
{
    const DocLoan groups = LendAlignedGroup();
    return groups && groups->LoadItemVotes(groupId, kind, membership);
}

bool PollingDoc::GetAllItems(QstRecordContainer& all)
{
    const DocLoan groups = LendAlignedGroup();
    return groups && groups->GetAllItems(all);
}

bool PollingDoc::FillSubsetRotations(Rotations& rotations)
{
    const tWSUBSET0x02_tag& subsets = InitSubsets();
    rotations.assign(size_t(subsets.Count), {});
    for (size_t i = 0; i < rotations.size(); ++i)
        rotations[i].SetSubsetName(subsets.Subsets[i]);
    return !rotations.empty();
}

// Logo and watermark.

bool PollingDoc::GetShowLogo() const
{
    return Manager.Decoration().ShowLogo;
}

std::string PollingDoc::GetLogoPath() const
{
    return Manager.Decoration().LogoPath;
}

int PollingDoc::GetLogoPosition() const
{
    return Manager.Decoration().LogoPosition;
}

bool PollingDoc::GetShowWatermark() const
{
    return Manager.Decoration().ShowWatermark;
}

std::string PollingDoc::GetWatermarkPath() const
{
    return Manager.Decoration().WatermarkPath;
}

int PollingDoc::GetWatermarkDisplay() const
{
    return Manager.Decoration().WatermarkDisplay;
}
