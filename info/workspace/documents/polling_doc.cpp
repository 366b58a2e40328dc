#include "info/workspace/documents/polling_doc.h"

#include "core/app/base_app.h"
#include "core/util/files/tool_files.h"
#include "info/datafiles/results/display_data.h"
#include "info/datafiles/results/item_statistics.h"
#include "info/datafiles/tools/roster.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/pollscreens/screens/decoration.h"
#include "info/toolfiles/poll_dialogs.h"
#include "info/workspace/documents/poll_selection.h"
#include "info/workspace/documents/vote_bases.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "info/workspace/notifications.h"
#include "info/workspace/requests.h"
#include "info/workspace/views/base_view.h"
#include "platform/host/text.h"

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
    const int preset = GetDataHandling();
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
    BeginsAnew = VotesIn(GetDataSet());
    return DiscardDataOf(sequence);
}

bool PollingDoc::DiscardDataOf(const PollSelectionManager& sequence)
{
    const auto isPolled = [&](const auto& header) {
        return IsLogicalGroup(header.Kind) ||
               (!sequence.IsPairOfOthers(header.ItemId, header.SecondId) &&
                std::ranges::any_of(sequence.AllScreens(), [&](const VoteScreen& screen) {
                    return screen.IsRunnable() && screen.Asks(header.ItemId, header.CriterionId);
                }));
    };
    if (CountRecords<VoteDataFile>(GetDataPath(), std::not_fn(isPolled)) <= 0)
        return DiscardData();
    const std::string statistics = GetDisplayPath();
    const bool gone =
        CheckError(VoteDataFile().Erase(GetDataPath(), isPolled), GetDataPath()) &&
        (!_fileExists(statistics, false) || CheckError(DisplayDataFile().Erase(statistics, isPolled), statistics));
    DataSetChanged();
    return gone;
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

bool PollingDoc::MayEndSeries()
{
    const bool leavesProgram = Manager.App.Closing && Manager.App.ConfirmExit; // and has been asked about that
    if (!SeriesRunning || SeqInfo.SeqDone || QuietAbort || leavesProgram)
        return true;
    const bool agreed = Manager.App.UserYesNo(text::AbortSeries) == control::Yes;
    QuietAbort = agreed && Manager.AsksToClose();
    return agreed;
}

bool PollingDoc::AbortSeries(ztbseview& view)
{
    if (!MayEndSeries())
        return false;
    if (Manager.AsksToClose()) // another window may refuse; else it ends with its own
        return true;
    if (SeriesRunning) {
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
    ParRecordContainer people;
    GetAllParticipants(people);
    std::vector<tCONSPARSRVY_tag> survey(size_t(std::max(GetRosterSize(), 0) + VotersBeyondRoster()));
    if (onlyWithData)
        BseVote(*this).SurveyExercises(survey);
    for (const tWPARTICIPANT0x02_tag& person : people) {
        const bool hasVoted = person.Id >= 0 && size_t(person.Id) < survey.size() && survey[size_t(person.Id)].Voted;
        if (!IsEmptyRow(person) && (hasVoted || !onlyWithData))
            rotations.emplace_back().SetParticipant(person);
    }
    return !rotations.empty();
}

bool PollingDoc::GetParticipant(int id, tWPARTICIPANT0x02_tag& participant)
{
    ParRecordContainer people;
    GetAllParticipants(people);
    const tWPARTICIPANT0x02_tag* found = people.Find(id);
    if (found)
        participant = *found;
    return found;
}

bool PollingDoc::GetAllParticipants(ParRecordContainer& participants)
{
    participants.RemoveAll();
    const DocLoan roster = LendAlignedRoster();
    if (!roster || !roster->GetAllParticipants(participants))
        return false;
    const int places = roster->GetRosterSize(), beyond = VotersBeyondRoster();
    for (int id = places; id < places + beyond; ++id)
        participants.Add(AnonymousParticipant(id, 0, 0));
    return true;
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
