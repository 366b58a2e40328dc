#include "info/workspace/documents/poll_selection.h"

#include "core/util/meeting/subsets.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/workspace/documents/polling_doc.h"
#include "info/workspace/files/ini_path_manager.h"
#include "info/workspace/manager/mtg_doc_manager.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

#include <algorithm>

namespace {

constexpr int fewestForQuarters = 12;

int CountRunnable(std::span<const VoteScreen> screens)
{
    return int(std::ranges::count_if(screens, &VoteScreen::IsRunnable));
}

bool IsQuarter(int done, int total)
{
    return total >= fewestForQuarters && std::ranges::any_of(std::array{0.25, 0.5, 0.75}, [&](double part) {
               return done == int(part * total + 0.5);
           });
}

} // namespace

bool BsePollSelectionMgr::VisitVotes(const std::function<void(const tWQMDDATARECORDHEADER0x01_tag&)>& visit) const
{
    return VisitRecords([&](const tWQMDDATARECORDHEADER0x01_tag& header, bool hasVotes) {
        if (hasVotes)
            visit(header);
    });
}

bool BsePollSelectionMgr::VisitRecords(
    const std::function<void(const tWQMDDATARECORDHEADER0x01_tag&, bool hasVotes)>& visit) const
{
    VoteDataFile file;
    return Doc.CheckSetManager() && file.OpenExisting(Doc.GetDataPath()) == filecode::Done &&
           file.ForEach([&](int, const tWQMDDATARECORDHEADER0x01_tag& header, const auto& row) {
               visit(header, HasVotes(header, row));
           }) == filecode::Done;
}

int BsePollSelectionMgr::GetDataSet() const
{
    return Doc.GetDataSet();
}

void BsePollSelectionMgr::SetDataSet(int dataSet)
{
    Doc.LoadDataSet(dataSet, false);
}

void BsePollSelectionMgr::TurnToStarted()
{
    const int current = GetDataSet();
    const std::string roster = Doc.Set->GetVoteRosterName(current);
    std::vector<int> numbers = Doc.Set->VotedDataSets();
    std::ranges::reverse(numbers); // the newest first
    std::erase_if(numbers, [&](int one) { return !host::SameNoCase(Doc.Set->GetVoteRosterName(one), roster); });
    const auto hasStarted = [&](int number) {
        Doc.Set->SetDataSet(number);
        SetRunNumbers();
        return SeriesStarted();
    };
    const auto started = std::ranges::find_if(numbers, hasStarted);
    Doc.Set->SetDataSet(current);
    if (started != numbers.end())
        SetDataSet(*started);
    SetRunNumbers();
}

void BsePollSelectionMgr::FindOtherVotes()
{
    if (!Doc.CheckSetManager())
        return;
    const std::string voted = host::SplitPath(Doc.GetVoteRoster()).Name;
    for (const auto& [asked, dataSet] :
         Doc.OtherVotes(voted.empty() ? Doc.Manager.Paths().GetActiveRoster() : voted, GetDataSet()))
        for (VoteScreen& screen : Screens)
            screen.Elsewhere |= screen.Asks(asked.first, asked.second);
}

bool BsePollSelectionMgr::SetHasHoles(int dataSet)
{
    if (!Doc.CheckSetManager())
        return false;
    const int current = Doc.Set->GetDataSet();
    const std::vector<VoteScreen> asTheyWere = Screens;
    Doc.Set->SetDataSet(dataSet);
    SetRunNumbers();
    const bool holes = std::ranges::any_of(Screens, &VoteScreen::IsMissing);
    Doc.Set->SetDataSet(current);
    std::ranges::copy(asTheyWere, Screens.begin());
    return holes;
}

bool BsePollSelectionMgr::CheckEvents(PollEvent& event, const EventBeh& behaviour)
{
    if (Screens.empty())
        return false;
    const VoteScreen* screen = CurrScreen();
    if (!screen) {
        event.NoScreen = true;
        return true;
    }
    const VoteScreen* next = PeekNext();
    event.End = !next && !Loop;
    const bool subsetDone = BySubset && (!next || next->Subset != screen->Subset);
    if (subsetDone)
        Doc.CurrentSubset = int16_t(getSubsetFromMask(screen->Subset));

    const int16_t rule = behaviour.PauseRule;
    event.ShowGraph = rule == pauserule::EachScreen || (rule == pauserule::EachSubset && (subsetDone || event.End)) ||
                      (rule == pauserule::AtTheEnd && event.End);

    const int total = CountRunnable(Screens);
    const bool countsFromZero = screen->Kind == screenkind::Item || screen->Kind == screenkind::Group;
    event.SoundCue = SoundCue(total - CountRunnable(ScreensAhead()) - countsFromZero, total, event.End);
    return event.End || event.ShowGraph || subsetDone || event.SoundCue != soundcue::None;
}

int BsePollSelectionMgr::SoundCue(int done, int total, bool atEnd) const
{
    const tWMTGLOOKFEEL0x05_tag& look = Doc.LookFeel;
    if (atEnd)
        return look.EndCue ? soundcue::End : soundcue::None;
    if (IsQuarter(done, total))
        return look.QuarterCue ? soundcue::Quarter : soundcue::None;
    return look.ScreenCue ? soundcue::Screen : soundcue::None;
}
