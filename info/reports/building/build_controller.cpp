/*
 * Walks through the nested elements of a report and hands each step to a builder as a BuildDesc.
 * Tier 0 moves fastest; when a higher tier moves, a segment may end, and the builder then builds
 * what it was given. SetRotations and Levels have to be filled before Build, which makes the walk,
 * reads a step from it and advances it until it is done.
 */
#include "info/reports/building/build_controller.h"

#include "info/reports/building/builder.h"
#include "info/workspace/documents/tool_set_doc.h"

#include <utility>

namespace {

ElementDesc ElementOf(const RotationDesc& rotation)
{
    ElementDesc element;
    rotation.GetRecId(element.Id);
    rotation.GetSubGrpId(element.SubGroup);
    rotation.GetGraphId(element.GraphId);
    rotation.GetRunNumber(element.Run);
    return element;
}

RotationManager::Tier TierOf(const std::vector<RotationDesc>& rotations)
{
    RotationManager::Tier tier;
    for (const RotationDesc& rotation : rotations)
        tier.push_back(ElementOf(rotation));
    return tier;
}

// Writes one tier into the step and leaves the fields of the others alone. CurrentStep goes from
// tier 0 up, so where items and criteria both give a GraphId, that of the higher tier stays.
void SetBuilderData(BuildDesc& step, RptRotationObj kind, const ElementDesc& element, bool graphsGroups)
{
    switch (kind) {
    case RptRotationObj::Items:
        step.ItemId = element.Id;
        step.GraphId = element.GraphId;
        step.Run = element.Run;
        break;
    case RptRotationObj::Groups:
        step.GroupId = element.Id;
        step.SubGroup = element.SubGroup;
        if (graphsGroups)
            step.GraphId = element.GraphId;
        break;
    case RptRotationObj::Criteria:
        step.CriterionId = element.Id;
        step.GraphId = element.GraphId;
        break;
    case RptRotationObj::Subsets:
        step.SubsetId = element.Id;
        break;
    case RptRotationObj::Participants:
        step.ParticipantId = element.Id;
        break;
    case RptRotationObj::None:
        break;
    }
}

} // namespace

void BuildController::SetRotations(RptRotationObj kind, std::vector<RotationDesc> elements)
{
    if (kind == RptRotationObj::Criteria)
        std::erase_if(elements, [](const RotationDesc& criterion) { return ElementOf(criterion).Id < 1; });
    Elements[kind] = std::move(elements);
}

int BuildController::GetRotationCount(RptRotationObj kind) const
{
    const auto found = Elements.find(kind);
    return found == Elements.end() ? 0 : int(found->second.size());
}

size_t BuildController::TierCount() const
{
    // With the levels items, criteria and groups, but no criteria, the count stops at 1 and the
    // groups are not reached.
    size_t count = 0;
    while (count < Levels.size() && GetRotationCount(Levels[count]) > 0)
        ++count;
    return count;
}

int64_t BuildController::Estimate() const
{
    // Starts at 1 if there is a tier, else at 0: 10 items, 2 criteria and 3 groups give 60 steps,
    // an empty report none. Cascades and criteria that drop out are not reckoned with.
    int64_t steps = TierCount() > 0;
    for (size_t tier = 0; tier < TierCount(); ++tier)
        steps *= GetRotationCount(Levels[tier]);
    return steps;
}

// Each criterion has its own order of the items. One on which none of them was rated goes.
std::vector<RotationManager::Tier> BuildController::ItemsByCriteria(std::vector<RotationDesc>& criteria)
{
    std::vector<RotationManager::Tier> orders;
    // The criteria are emptied and refilled in step with the orders, so that both match by index:
    // if the second of three goes, each list keeps two.
    for (const RotationDesc& criterion : std::exchange(criteria, {})) {
        std::vector<RotationDesc> items = Elements[RptRotationObj::Items];
        Document.SortRotationsByAverage(items, ElementOf(criterion).Id, false);
        if (items.empty())
            continue;
        orders.push_back(TierOf(items));
        criteria.push_back(criterion);
    }
    return orders;
}

RotationManager BuildController::InitRotationManager(const Builder& builder)
{
    RotationManager walk;
    // LevelOf is negative for an absent level. As a size_t that becomes huge, so the criteria then
    // match no tier below.
    const size_t tiers = TierCount(), criteriaTier = size_t(LevelOf(Levels, RptRotationObj::Criteria));
    std::vector<RotationDesc> criteria = Elements[RptRotationObj::Criteria];
    if (builder.IsItemSortedByCrit() && criteriaTier < tiers) {
        std::vector<RotationManager::Tier> orders = ItemsByCriteria(criteria);
        if (orders.empty())
            return walk;
        // Items are on level 0 whenever they are sorted by criterion, so this becomes tier 0 and
        // the loop goes on with tier 1.
        walk.AddTier(std::move(orders), criteriaTier);
    }
    for (size_t tier = walk.TierCount(); tier < tiers; ++tier)
        walk.AddTier(TierOf(tier == criteriaTier ? criteria : Elements[Levels[tier]]));
    walk.Cascade = builder.IsCascade();
    return walk;
}

BuildDesc BuildController::CurrentStep(const RotationManager& walk, const Builder& builder) const
{
    BuildDesc step;
    // In a cascade only the tier that moved last is written, and the others keep their defaults.
    for (size_t tier = 0; tier < walk.TierCount(); ++tier)
        if (!walk.Cascade || tier == walk.LastAdvanced())
            SetBuilderData(step, Levels[tier], walk.GetCurrent(tier), builder.AllowGrpDisplay());
    return step;
}

bool BuildController::Build(Builder& builder)
{
    // This must come first, because the builder answers the questions about sorting and trigger
    // level from its Levels.
    builder.Levels = Levels;
    RotationManager walk = InitRotationManager(builder);
    walk.Start();
    if (walk.IsDone())
        return false;

    const bool segmented = builder.IsMultiSegment();
    const size_t trigger = size_t(builder.GetTriggerLevel());
    builder.Begin();
    while (!walk.IsDone()) {
        builder.SubmitParameters(CurrentStep(walk, builder));
        const size_t before = walk.LastAdvanced();
        walk.Advance();
        const size_t moved = walk.LastAdvanced();
        // With 3 items on tier 0, 2 groups on tier 1 and a trigger of 1, segments end after steps
        // 3 and 6. In a cascade, a change of the moving tier ends one instead. The end of the walk
        // closes the last segment in either case.
        if (!walk.IsDone() && !(segmented && (walk.Cascade ? moved != before : moved >= trigger)))
            continue;
        builder.Build();
        builder.FlushSettings();
        if (builder.IsParticipantHandout() && moved + 1 >= walk.TierCount())
            builder.CompleteParHandout();
        if (AfterEachSegment)
            AfterEachSegment();
    }
    builder.End();
    return true;
}
