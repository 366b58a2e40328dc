/*
 * Packs the tiers of a report into a number and back, moves tiers about, and decides which tier
 * may stand at which level. `LevelRules` is built for one kind of report; its counts and flags of
 * what is selected must be filled in before it is asked anything, since they decide what a level
 * offers. `Choose` may leave a gap behind, and `Tidy` then closes it, drops what is not offered,
 * and for lists also reorders the tiers. Each step of that relies on the one before, because
 * adding and moving both go by the first empty level.
 */
#include "info/reports/settings/rotation_levels.h"

#include "core/util/files/tool_files.h"

#include <algorithm>
#include <utility>

namespace {

constexpr int BitsOfLevel = 3, Changeable = 4; // nobody sets the last level
constexpr auto None = RptRotationObj::None, Own = RptRotationObj::Items, Groups = RptRotationObj::Groups,
               Crit = RptRotationObj::Criteria, Subsets = RptRotationObj::Subsets,
               People = RptRotationObj::Participants;

// Writes only as many levels as `first` has. The lists below therefore name their `None` levels
// too, or a tier from an earlier kind of report would stay there.
void SetFirst(RotationLevels& levels, std::initializer_list<RptRotationObj> first)
{
    std::ranges::copy(first, levels.begin());
}

void SetFeedbackLevels(RotationLevels& levels, int toolId)
{
    if (toolId == tool::List)
        SetFirst(levels, {Own, Crit, People, None});
    else
        SetFirst(levels, {Own, People, None});
}

RptRotationObj CriteriaOf(int toolId)
{
    return toolId == tool::List ? Crit : None;
}

} // namespace

RotationLevels LevelsOf(uint32_t word)
{
    RotationLevels levels{};
    // The last level sits in the lowest three bits, so the word is taken apart from the back. With
    // 10, the last level gets 10 % 8 = 2 and the one before it 10 >> 3 = 1.
    for (auto level = levels.rbegin(); level != levels.rend(); ++level, word >>= BitsOfLevel) {
        const auto kind = RptRotationObj(word % (1u << BitsOfLevel));
        *level = kind <= People ? kind : None;
    }
    return levels;
}

uint32_t WordOf(const RotationLevels& levels)
{
    uint32_t word = 0;
    // Each step makes room for three bits, so a code must be below 8 or it would spill into its
    // neighbour.
    for (RptRotationObj kind : levels)
        word = word << BitsOfLevel | uint32_t(kind);
    return word;
}

int LevelOf(const RotationLevels& levels, RptRotationObj kind)
{
    const auto found = std::ranges::find(levels, kind);
    return found == levels.end() ? -1 : int(found - levels.begin());
}

void RemoveLevel(RotationLevels& levels, int level)
{
    std::shift_left(levels.begin() + level, levels.end(), 1);
    levels.back() = None;
}

void MoveLevelToFront(RotationLevels& levels, int level)
{
    if (levels[0] == None)
        return;
    // The moved tier leaves a hole, and the tiers before the first empty level shift back by one
    // to fill it. {Own, Crit, Groups} with level 2 becomes {Own, Crit, None}, then {Groups, Own,
    // Crit}. An empty level further forward takes the shift instead, and so disappears.
    const RptRotationObj moved = std::exchange(levels[level], None);
    std::shift_right(levels.begin(), levels.begin() + LevelOf(levels, None) + 1, 1);
    levels[0] = moved;
}

void MoveLevelToEnd(RotationLevels& levels, int level)
{
    // `Changeable` keeps the tier out of the last level, and an empty level stops it, so no gap
    // arises.
    for (; level + 1 < Changeable && levels[level + 1] != None; ++level)
        std::swap(levels[level], levels[level + 1]);
}

void SetDefaultLevels(RotationLevels& levels, RptReportTable kind, int toolId)
{
    switch (kind) {
    case RptReportTable::General:
        return SetFirst(levels, {Own, CriteriaOf(toolId), None, None});
    case RptReportTable::Feedback:
    case RptReportTable::QuizByParticipant:
    case RptReportTable::QuizFeedback:
        return SetFeedbackLevels(levels, toolId);
    case RptReportTable::Cumulative:
        return SetFirst(levels, {Crit, Own, None, None});
    case RptReportTable::QuizClass:
        return SetFirst(levels, {People, Own, None});
    default:
        return;
    }
}

void SetDefaultLevels(RotationLevels& levels, RptGraphTable kind, int toolId)
{
    switch (kind) {
    case RptGraphTable::Averages:
    case RptGraphTable::Diversity:
    case RptGraphTable::Frequencies:
        return SetFirst(levels, {Own, CriteriaOf(toolId), None, None});
    case RptGraphTable::Feedback:
        return SetFeedbackLevels(levels, toolId);
    case RptGraphTable::SubGroupAverages:
        return SetFirst(levels, {Groups, Own, CriteriaOf(toolId), None});
    case RptGraphTable::Cumulative:
        return SetFirst(levels, {Crit, Own, None, None});
    case RptGraphTable::CumulativeBySubGroup:
        return SetFirst(levels, {Crit, Own, Groups, None});
    case RptGraphTable::CorrectBySubGroup:
        return SetFirst(levels, {Own, Groups, None, None});
    default:
        return;
    }
}

bool ShowsPageOfItems(RptGraphTable kind)
{
    return kind == RptGraphTable::Averages || kind == RptGraphTable::Diversity;
}

bool IsCumulativeOverCriteria(RptGraphTable kind)
{
    return kind == RptGraphTable::Cumulative || kind == RptGraphTable::CumulativeBySubGroup;
}

// The range goes by the stored numbers 9 to 12, so a new kind numbered between them would count as
// well.
bool NeedsParticipants(RptReportTable kind)
{
    return kind == RptReportTable::Feedback ||
           (kind >= RptReportTable::ByParticipant && kind <= RptReportTable::QuizFeedback);
}

// Members are initialised in the order of their declaration, and later ones here read `List` and
// `Cumulative`; those two must stay declared ahead of them. For a list only `Feedback` fixes all
// levels, for questions each kind that needs participants does.
LevelRules::LevelRules(int toolId, RptReportTable kind)
    : List(toolId == tool::List), Graph(false),
      ByParticipant(List ? kind == RptReportTable::Feedback : NeedsParticipants(kind)),
      Cumulative(List && kind == RptReportTable::Cumulative), OnlyCumulative(Cumulative)
{
}

// `CumulativeBySubGroup` fixes the first two levels of a list but is not `OnlyCumulative`, so its
// later levels may still offer items and criteria.
LevelRules::LevelRules(int toolId, RptGraphTable kind)
    : List(toolId == tool::List), Graph(true),
      ByParticipant(kind == RptGraphTable::Feedback || (!List && kind == RptGraphTable::CorrectBySubGroup)),
      Cumulative(List && IsCumulativeOverCriteria(kind)), OnlyCumulative(List && kind == RptGraphTable::Cumulative),
      ItemsFirst(ShowsPageOfItems(kind))
{
}

bool LevelRules::IsFixed(int level) const
{
    return ByParticipant || (Cumulative && level < 2);
}

// `level` must be below `Count()`, for questions have three rows and lists four. A row is cut down
// to what is selected: the second level of a list without groups and subsets keeps {None, Own,
// Crit}. `None` is never taken out, and `DropMissing` needs that to come to an end.
std::vector<RptRotationObj> LevelRules::Offered(int level) const
{
    using Rows = std::vector<RptRotationObj>;
    static const Rows ofQuestions[] = {
        {None, Groups, Own, People}, {None, Groups, Subsets, Own, People}, {None, Groups, Subsets, People}};
    static const Rows ofLists[] = {{None, Own, Groups, Crit},
                                   {None, Own, Subsets, Groups, Crit},
                                   {None, Subsets, Groups, Own, Crit, People},
                                   {None, Subsets, Groups, Crit}};
    Rows rows = !List ? ofQuestions[level] : Graph && level == 3 ? Rows{None, Crit, Subsets, Groups} : ofLists[level];
    std::erase_if(rows, [&](RptRotationObj kind) {
        return (kind == Groups && !HasGroups) || (kind == Subsets && !HasSubsets) ||
               (kind == People && !ByParticipant) || ((kind == Own || kind == Crit) && OnlyCumulative && level >= 2);
    });
    return rows;
}

bool LevelRules::Offers(int level, RptRotationObj kind) const
{
    return std::ranges::count(Offered(level), kind) > 0;
}

void LevelRules::Choose(RotationLevels& levels, int level, RptRotationObj kind) const
{
    // A tier stands at one level only, so it first leaves its old one. Choosing `Crit` for level 0
    // of {Own, Crit} gives {Crit, None}; the gap stays until `Tidy`.
    std::replace(levels.begin(), levels.begin() + Count(), kind, None);
    levels[level] = kind;
    // Subsets sort items, so they stand behind them.
    if (!List && level == 1 && kind == Subsets)
        levels[0] = Own;
    if (List && level == 2 && kind == Own && levels[1] == Subsets)
        levels[1] = None;
}

void LevelRules::DropMissing(RotationLevels& levels) const
{
    for (int level = 0; level < Count(); ++level) {
        // After a removal the next tier has moved into this same level, so it is tested again
        // before the loop goes on. With nothing behind it the level becomes `None`, which every
        // level offers.
        while (!Offers(level, levels[level])) {
            if (level + 1 < Count() && levels[level + 1] != None)
                RemoveLevel(levels, level);
            else
                levels[level] = None;
        }
    }
}

void LevelRules::CloseFirstGap(RotationLevels& levels) const
{
    const int gap = LevelOf(levels, None);
    const auto set = [](RptRotationObj kind) { return kind != None; };
    // Removes one empty level at a time until a tier arrives at the gap: {Own, None, None, Crit}
    // becomes {Own, Crit, None, None} in two rounds. Without a tier behind the gap it would never
    // end, hence the second test.
    while (gap >= 0 && gap < Count() && levels[gap] == None &&
           std::any_of(levels.begin() + gap, levels.begin() + Count(), set))
        RemoveLevel(levels, gap);
    // A tier that moved up may now stand where it is not offered.
    DropMissing(levels);
}

// A move that would push a tier to where it cannot stand is left undone.
void LevelRules::Move(RotationLevels& levels, RptRotationObj kind, void (*move)(RotationLevels&, int)) const
{
    // Tried on a copy, so a refused move leaves no trace in `levels`.
    RotationLevels moved = levels;
    if (const int level = LevelOf(moved, kind); level >= 0)
        move(moved, level);
    for (int level = 0; level < Count(); ++level)
        if (!Offers(level, moved[level]))
            return;
    levels = moved;
}

void LevelRules::Add(RotationLevels& levels, RptRotationObj kind) const
{
    const int free = LevelOf(levels, None);
    if (LevelOf(levels, kind) >= 0 || free < 0 || free >= Count())
        return;
    levels[free] = kind;
    // Questions do not offer `Own` at level 2, so adding it to {Groups, Subsets} gives {Own,
    // Groups, Subsets}.
    if (!Offers(free, kind))
        MoveLevelToFront(levels, free);
}

void LevelRules::TidyList(RotationLevels& levels) const
{
    if (ItemsFirst)
        Move(levels, Own, MoveLevelToFront);
    // What there is only one of would make tables of one row.
    if (!Graph && Criteria == 1 && Items >= 1)
        Move(levels, Crit, MoveLevelToEnd);
    // With one item and one criterion only the criterion has moved, and the items stay in front.
    // {Own, Crit, Groups, Subsets} stays as it is even with one item, as the fourth level does not
    // offer `Own`.
    if (!Graph && Items == 1 && Criteria > 1)
        Move(levels, Own, MoveLevelToEnd);
    Add(levels, Own);
    Add(levels, Crit);
    // Comes last, because the steps above may have put the criteria behind the items or a new tier
    // in front of them.
    if (Cumulative)
        Move(levels, Crit, MoveLevelToFront);
}

bool LevelRules::Tidy(RotationLevels& levels) const
{
    if (ByParticipant)
        return true;
    // Gaps go first: `Add` takes the first empty level and would otherwise set a tier into the
    // middle.
    CloseFirstGap(levels);
    if (!List) {
        Add(levels, Own);
        return true;
    }
    TidyList(levels);
    // Only a table of a list can be refused here; a graph passes even with nothing selected.
    return Graph || (Items > 0 && Criteria > 0);
}
