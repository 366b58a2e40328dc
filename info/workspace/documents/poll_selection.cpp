#include "info/workspace/documents/poll_selection.h"

#include "core/util/meeting/subsets.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/workspace/documents/polling_doc.h"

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
    VoteDataFile file;
    return Doc.CheckSetManager() && file.OpenExisting(Doc.GetDataPath()) == filecode::Done &&
           file.ForEach([&](int, const tWQMDDATARECORDHEADER0x01_tag& header, auto) { visit(header); }) ==
               filecode::Done;
}

int BsePollSelectionMgr::GetDataSet() const
{
    return Doc.GetDataSet();
}

void BsePollSelectionMgr::SetDataSet(int dataSet)
{
    Doc.LoadDataSet(dataSet, false);
}

bool BsePollSelectionMgr::SetHasHoles(int dataSet)
{
    if (!Doc.CheckSetManager())
        return false;
    const int current = Doc.Set->GetDataSet();
    const std::vector<VoteScreen> asTheyWere = Screens;
    Doc.Set->SetDataSet(dataSet);
    SetRunNumbers();
    const bool holes =
        std::ranges::any_of(Screens, [](const VoteScreen& one) { return one.IsRunnable() && one.Run <= 0; });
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
    event.ShowGraph = rule == pauserule::EachSubset ? subsetDone || event.End
                      : rule == pauserule::AtTheEnd ? event.End
                                                    : rule != pauserule::Never; // old sets may have others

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
