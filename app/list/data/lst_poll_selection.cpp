#include "app/list/data/lst_poll_selection.h"

#include "app/list/data/compare_table.h"
#include "app/polling/poll/polled_subsets.h"
#include "core/app/base_app.h"
#include "core/util/meeting/subsets.h"
#include "info/datafiles/tools/choices.h"
#include "info/datafiles/tools/stems.h"
#include "info/workspace/documents/polling_doc.h"
#include "records/votes.h"

#include <map>

namespace text {
constexpr uint32_t TooManyToCompare = 19019, TooFewToCompare = 19020, NoPairs = 43030;
}

namespace {

// `SequenceOrder` of the behaviours.
constexpr int ByItem = 1, InSubsets = 2, LastOrder = ByItem | InSubsets;
// Their `PauseRule`, beside those of all tools.
constexpr int PauseAfterCriterion = 1, PauseAfterItem = 2;

constexpr int FewestForQuarters = 12;

bool IsPaired(int kind)
{
    return kind == pollkind::PairedComparison;
}

} // namespace

LstPollSelectionMgr::LstPollSelectionMgr(PollingDoc& document, const tWLMDBEHAVIORS0x02_tag& behaviours)
    : BsePollSelectionMgr(document), Behaviours(behaviours)
{
}

// The screens.

void LstPollSelectionMgr::FillPollingArray()
{
    const int order = Behaviours.SequenceOrder;
    std::vector<tWCRITERIAPREFIX_tag> criteria;
    std::vector<tWSTEMPREFIX_tag> items;
    if (order < 0 || order > LastOrder || loadCriteriaOrder(Doc.GetChoicePath(), criteria) != filecode::Done ||
        loadListOrder(Doc.GetStemPath(), items) != filecode::Done)
        return;
    ActiveItems = int(std::ranges::count_if(items, [](const tWSTEMPREFIX_tag& item) { return item.Active != 0; }));
    BySubset = order & InSubsets && RequestedItem == All;

    for (uint32_t subset : BySubset ? PolledSubsets(Doc) : std::vector<uint32_t>{0}) {
        if (order & ByItem) {
            for (const tWSTEMPREFIX_tag& item : items)
                for (const tWCRITERIAPREFIX_tag& criterion : criteria) {
                    AddPairScreen(criterion);
                    AddScreen(item, criterion, subset);
                }
            continue;
        }
        for (const tWCRITERIAPREFIX_tag& criterion : criteria) {
            AddPairScreen(criterion);
            for (const tWSTEMPREFIX_tag& item : items)
                AddScreen(item, criterion, subset);
        }
    }
}

void LstPollSelectionMgr::AddScreen(const tWSTEMPREFIX_tag& item, const tWCRITERIAPREFIX_tag& criterion,
                                    uint32_t subset)
{
    if (!IsPaired(criterion.Kind) && IsRequested(item.Id, criterion.Id) && (!subset || item.Subsets & subset))
        Screens.push_back({.Kind = screenkind::Item,
                           .ItemId = item.Id,
                           .Active = item.Active != 0,
                           .CriterionId = criterion.Id,
                           .CriterionActive = criterion.Active != 0,
                           .Method = criterion.Kind,
                           .Subset = subset});
}

// Once in a series, however often it is met.
void LstPollSelectionMgr::AddPairScreen(const tWCRITERIAPREFIX_tag& criterion)
{
    if (IsPaired(criterion.Kind) && FindCritScreen(criterion.Id) < 0 && !Doc.SeqInfo.ResumeToCaller &&
        IsRequested(RequestedItem, criterion.Id))
        Screens.push_back({.Kind = screenkind::Item,
                           .Active = true,
                           .CriterionId = criterion.Id,
                           .CriterionActive = criterion.Active != 0,
                           .Method = criterion.Kind});
}

int LstPollSelectionMgr::FindCritScreen(int criterionId) const
{
    const auto found = std::ranges::find(Screens, criterionId, &VoteScreen::CriterionId);
    return found == Screens.end() ? -1 : int(found - Screens.begin());
}

void LstPollSelectionMgr::LoadRunNumbers()
{
    std::map<std::pair<int, int>, int> runs; // by item and criterion
    VisitVotes([&](const tWQMDDATARECORDHEADER0x01_tag& header) {
        int& run = runs[{IsPaired(header.Kind) ? All : int(header.ItemId), int(header.CriterionId)}];
        if (!IsPaired(header.Kind))
            run = std::max<int>(run, header.Run);
        else if (run <= 0)
            run = header.Variant == votevariant::Scores ? 1 : -1; // pairs that have come to no result are a gap
    });
    for (VoteScreen& screen : Screens)
        screen.Run = runs[{screen.ItemId, screen.CriterionId}];
}

int LstPollSelectionMgr::StepsOf(const VoteScreen& screen) const
{
    return IsPaired(screen.Method) ? ActiveItems * (ActiveItems - 1) / 2 : 1;
}

bool LstPollSelectionMgr::CheckEvents(PollEvent& event, const EventBeh&)
{
    const bool reported = BsePollSelectionMgr::CheckEvents(event, {.PauseRule = pauserule::Never});
    const VoteScreen* screen = CurrScreen();
    if (!screen)
        return reported;
    if (BySubset)
        Doc.CurrentSubset = int16_t(getSubsetFromMask(screen->Subset));

    // Whatever the outer order goes through ends the inner one, too.
    const VoteScreen* next = PeekNext();
    const bool byItem = Behaviours.SequenceOrder & ByItem;
    const bool newItem = !next || next->ItemId != screen->ItemId;
    const bool newCriterion = !next || next->CriterionId != screen->CriterionId;
    const bool itemDone = newItem || (!byItem && newCriterion);
    const bool criterionDone = newCriterion || (byItem && newItem);
    const bool subsetDone = !next || next->Subset != screen->Subset;

    const int pause = Behaviours.PauseRule;
    event.EndSegment = pause == pauserule::EachScreen || (pause == PauseAfterCriterion && criterionDone) ||
                       (pause == PauseAfterItem && itemDone) || (pause == pauserule::EachSubset && subsetDone) ||
                       (pause == pauserule::AtTheEnd && event.End);
    const int graph = Behaviours.GraphRuleFlags;
    event.ShowGraph = event.End ? graph & graphrule::AtEnd
                                : (graph & graphrule::AfterItem && (itemDone || graph & graphrule::AfterCriterion)) ||
                                      (graph & graphrule::AfterCriterion && criterionDone) ||
                                      (graph & graphrule::AfterSubset && subsetDone);
    return event != PollEvent();
}

// The pairs.

bool LstPollSelectionMgr::BuildPairs()
{
    ClearPairs();
    std::vector<tWSTEMPREFIX_tag> items;
    if (!Doc.CheckError(loadListOrder(Doc.GetStemPath(), items), Doc.GetStemPath()))
        return false;
    std::erase_if(items, [](const tWSTEMPREFIX_tag& item) { return !item.Active; });
    const int count = ActiveItems = int(items.size());
    if (std::string order; LoadCompareOrder(count, order))
        for (const auto& [first, second] : PairsOf(order, count))
            Pairs.push_back({items[first].Id, items[second].Id, items[first].Subsets, items[second].Subsets});
    if (Pairs.empty())
        BaseApp->UserInfo(count < FewestCompared ? text::TooFewToCompare
                          : count > MostCompared ? text::TooManyToCompare
                                                 : text::NoPairs);
    return FirstPair();
}

std::set<std::pair<int, int>> LstPollSelectionMgr::StoredPairs(int criterionId) const
{
    std::set<std::pair<int, int>> stored;
    VisitVotes([&](const tWQMDDATARECORDHEADER0x01_tag& header) {
        if (header.CriterionId == criterionId)
            stored.emplace(int(header.ItemId), int(header.SecondId));
    });
    return stored;
}

bool LstPollSelectionMgr::IsPairStored(const VoteScreen& screen) const
{
    const ComparePair* pair = CurrentPair();
    return pair && StoredPairs(screen.CriterionId).contains({pair->First, pair->Second});
}

bool LstPollSelectionMgr::BeginPairs(const VoteScreen& screen, bool anew)
{
    if (!BuildPairs())
        return false;
    const std::set<std::pair<int, int>> stored = StoredPairs(screen.CriterionId);
    for (ComparePair& pair : Pairs) // another number of items may turn a pair round: it is asked as it was before
        if (stored.contains({pair.Second, pair.First}))
            pair = {pair.Second, pair.First, pair.SecondSubsets, pair.FirstSubsets};
    if (screen.Run > 0 || anew)
        return true;
    const ComparePair last = Pairs.back();
    std::erase_if(Pairs, [&](const ComparePair& pair) { return stored.contains({pair.First, pair.Second}); });
    if (Pairs.empty()) // all have votes: the poll stands behind them, and only makes their result
        Pairs.push_back(last);
    return FirstPair();
}

void LstPollSelectionMgr::ClearPairs()
{
    Pairs.clear();
    Pair = -1;
}

const ComparePair* LstPollSelectionMgr::FirstPair()
{
    Pair = -1;
    return NextPair();
}

const ComparePair* LstPollSelectionMgr::NextPair()
{
    Pair = Pair + 1 < int(Pairs.size()) ? Pair + 1 : -1;
    return CurrentPair();
}

const ComparePair* LstPollSelectionMgr::CurrentPair() const
{
    return Pair >= 0 ? &Pairs[size_t(Pair)] : nullptr;
}

bool LstPollSelectionMgr::CheckPairEvents(PollEvent& event) const
{
    event.NoScreen = !Pairs.empty() && !CurrentPair();
    event.End = IsLastPair();
    if (!CurrentPair() || event.End)
        return event.End;
    event.SoundCue = SoundCue(Pair, int(Pairs.size()) >= FewestForQuarters ? TotalPolls() : 0, false);
    return event.SoundCue != soundcue::None;
}
