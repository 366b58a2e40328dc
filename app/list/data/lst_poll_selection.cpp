#include "app/list/data/lst_poll_selection.h"

#include "app/list/data/compare_table.h"
#include "app/polling/poll/polled_subsets.h"
#include "core/app/base_app.h"
#include "core/util/meeting/choice_labels.h"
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

// Those without answers wait until somebody has written some.
void DropUnfinished(std::vector<tWCRITERIAPREFIX_tag>& criteria, std::string_view path)
{
    ChoiceRecordContainer scales;
    getAllChoices(path, scales);
    for (tWCRITERIAPREFIX_tag& criterion : criteria)
        if (const ChoicePrompt* scale = scales.Find(criterion.Id); scale && !HasAnswers(*scale))
            criterion.Active = 0;
}

std::set<int16_t> TaggedIds(std::span<const tWSTEMPREFIX_tag> items)
{
    std::set<int16_t> ids;
    for (const tWSTEMPREFIX_tag& item : items)
        if (item.Active)
            ids.insert(item.Id);
    return ids;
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
    DropUnfinished(criteria, Doc.GetChoicePath());
    ActiveItems = TaggedIds(items);
    BySubset = order & InSubsets;

    const std::vector<uint32_t> subsets = BySubset ? PolledSubsets(Doc) : std::vector<uint32_t>{0};
    for (uint32_t subset : subsets) {
        if (order & ByItem) {
            for (const tWSTEMPREFIX_tag& item : items)
                for (const tWCRITERIAPREFIX_tag& criterion : criteria) {
                    if (!BySubset)
                        AddPairScreen(criterion);
                    AddScreen(item, criterion, subset);
                }
            continue;
        }
        for (const tWCRITERIAPREFIX_tag& criterion : criteria) {
            if (!BySubset)
                AddPairScreen(criterion);
            for (const tWSTEMPREFIX_tag& item : items)
                AddScreen(item, criterion, subset);
        }
    }
    if (BySubset && !subsets.empty()) // pairs are made of all items, so they belong to none
        for (const tWCRITERIAPREFIX_tag& criterion : criteria)
            AddPairScreen(criterion);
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

// Once, however often it is met.
void LstPollSelectionMgr::AddPairScreen(const tWCRITERIAPREFIX_tag& criterion)
{
    if (IsPaired(criterion.Kind) && FindCritScreen(criterion.Id) < 0 && !Doc.SeqInfo.ResumeToCaller &&
        IsRequested(RequestedItem, criterion.Id) &&
        (RequestedItem == All || IsLastToCompare(RequestedItem, criterion.Id)))
        Screens.push_back({.Kind = screenkind::Item,
                           .Active = true,
                           .CriterionId = criterion.Id,
                           .CriterionActive = criterion.Active != 0,
                           .Method = criterion.Kind});
}

// All other items have been compared.
bool LstPollSelectionMgr::IsLastToCompare(int item, int criterionId) const
{
    StoredPairs stored = LoadPairs(criterionId);
    bool any = false;
    for (int16_t first : ActiveItems)
        for (int16_t second : ActiveItems) {
            if (first >= second || stored[{first, second}].HasVotes)
                continue;
            if (first != item && second != item)
                return false;
            any = true;
        }
    return any;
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
        if (FillsPairs() && IsPaired(header.Kind) && header.Variant != votevariant::Scores)
            return; // pairs that have come to no result are a gap
        int& run = runs[{IsPaired(header.Kind) ? All : int(header.ItemId), int(header.CriterionId)}];
        run = std::max<int>(run, IsPaired(header.Kind) ? 1 : header.Run);
    });
    OpenPairs.clear();
    for (VoteScreen& screen : Screens) {
        screen.Run = runs[{screen.ItemId, screen.CriterionId}];
        if (!IsPaired(screen.Method))
            continue;
        const int open = CountOpenPairs(screen.CriterionId);
        if (FillsPairs())
            OpenPairs[screen.CriterionId] = open;
        // The scores may be of others than are tagged now. Without any pair they were typed.
        if (open > 0 && (open < AllPairs() ? FillsPairs() : HasPairsOfUntagged(screen)))
            screen.Run = 0;
    }
}

int LstPollSelectionMgr::CountOpenPairs(int criterionId) const
{
    int open = AllPairs();
    for (const auto& [pair, stored] : LoadPairs(criterionId))
        open -= stored.HasVotes && !IsPairOfOthers(pair.first, pair.second);
    return open;
}

bool LstPollSelectionMgr::HasPairsOfUntagged(const VoteScreen& screen) const
{
    return std::ranges::any_of(LoadPairs(screen.CriterionId), [&](const auto& stored) {
        return stored.second.HasVotes && IsPairOfOthers(stored.first.first, stored.first.second);
    });
}

int LstPollSelectionMgr::StepsOf(const VoteScreen& screen) const
{
    const auto open = OpenPairs.find(screen.CriterionId);
    return !IsPaired(screen.Method) ? 1 : open != OpenPairs.end() ? std::max(open->second, 1) : AllPairs();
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
    const int count = int(items.size());
    ActiveItems = TaggedIds(items);
    if (std::string order; LoadCompareOrder(count, order))
        for (const auto& [first, second] : PairsOf(order, count))
            Pairs.push_back({items[first].Id, items[second].Id, items[first].Subsets, items[second].Subsets});
    if (Pairs.empty())
        BaseApp->UserInfo(count < FewestCompared ? text::TooFewToCompare
                          : count > MostCompared ? text::TooManyToCompare
                                                 : text::NoPairs);
    return FirstPair();
}

bool LstPollSelectionMgr::BeginPairs(const VoteScreen& screen)
{
    if (!BuildPairs())
        return false;
    StoredPairs stored = LoadPairs(screen.CriterionId);
    for (ComparePair& pair : Pairs) // another number of items may turn a pair round: it is asked as it was before
        if (stored[std::minmax(pair.First, pair.Second)].First == pair.Second)
            pair = {pair.Second, pair.First, pair.SecondSubsets, pair.FirstSubsets};
    if (!FillsPairs() || screen.Run > 0)
        return true;
    const ComparePair last = Pairs.back();
    std::erase_if(Pairs,
                  [&](const ComparePair& pair) { return stored[std::minmax(pair.First, pair.Second)].HasVotes; });
    if (Pairs.empty())
        Pairs = {last}; // with it come the scores
    return FirstPair();
}

LstPollSelectionMgr::StoredPairs LstPollSelectionMgr::LoadPairs(int criterionId) const
{
    StoredPairs stored;
    VisitRecords([&](const tWQMDDATARECORDHEADER0x01_tag& header, bool hasVotes) {
        if (header.CriterionId == criterionId && header.SecondId > 0)
            stored[std::minmax(header.ItemId, header.SecondId)] = {header.ItemId, hasVotes};
    });
    return stored;
}

bool LstPollSelectionMgr::IsPairStored(const VoteScreen& screen, int ahead) const
{
    const ComparePair& pair = Pairs[size_t(Pair + ahead)];
    return LoadPairs(screen.CriterionId)[std::minmax(pair.First, pair.Second)].HasVotes;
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
