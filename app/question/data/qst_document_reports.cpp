// What reports ask of a question set.

#include "app/question/data/qst_behaviors.h"
#include "app/question/data/qst_document.h"
#include "info/reports/building/builder.h"
#include "info/reports/rotation_desc.h"

#include <map>
#include <set>

namespace {

using NamesById = std::multimap<int, tWPICKEMNAME_tag>;

// Several rotations may carry the same question, so a multimap keeps all their names. Rotations
// without a name drop out.
NamesById NamesOf(const ToolSetDoc::Rotations& rotations)
{
    NamesById names;
    for (const RotationDesc& rotation : rotations)
        if (tWPICKEMNAME_tag name; rotation.GetPickemName(name))
            names.emplace(int(name.Id), name);
    return names;
}

} // namespace

bool QstSetDocument::GetBehaviorListing(std::vector<std::string>& lines)
{
    ListQstBehaviors(lines, Behaviors, LookFeel);
    return true;
}

bool QstSetDocument::FillQstRotations(Rotations& rotations, bool onlyWithData)
{
    // No set at all means no filter; an empty set means that nothing has been polled. The two must
    // stay distinct.
    std::optional<std::set<int>> polled;
    if (onlyWithData) {
        polled.emplace();
        for (const VoteStore::Header& header : Votes.LoadHeaders())
            polled->insert(int(header.ItemId));
    }
    return FillNameRotations(rotations, LoadQuestionNames(), polled);
}

// Rebuilds the list from the averages, one rotation for each value, so a question with values of
// two runs appears twice. The id and the last flag play no part here.
bool QstSetDocument::SortRotationsByAverage(Rotations& rotations, int, bool)
{
    if (!CheckSetManager())
        return false;
    std::vector<tWGRAPHVALUES_tag> values;
    Display.LoadAverages(values, SpreadMeasure(Behaviors.DataDisplayMode));
    const NamesById names = NamesOf(rotations);
    // Must come before the lookups below: they take `lower_bound` without a check, which is right
    // only for ids that are present.
    std::erase_if(values, [&](const tWGRAPHVALUES_tag& value) { return !names.contains(value.ItemId); });
    for (tWGRAPHVALUES_tag& value : values)
        value.Order = names.lower_bound(value.ItemId)->second.Order;
    qsortDisplayByAvg(values, SortOrder(GetSortOrder()), 0);

    rotations.clear();
    for (const tWGRAPHVALUES_tag& value : values)
        rotations.emplace_back().SetQstData(names.lower_bound(value.ItemId)->second, value.FilePosition, value.Run);
    return true;
}

// Pairs each value with every name of its question: two names and three values give six rotations.
// The list is replaced only when something came out; on false it is unchanged.
bool QstSetDocument::ExpandGrpRotations(Rotations& rotations)
{
    // The spread measure is of no interest here, as only the id and the file position are used.
    std::vector<tWGRAPHVALUES_tag> values;
    if (!CheckSetManager() || !Display.LoadAverages(values, SpreadMeasure::Diversity))
        return false;
    const NamesById names = NamesOf(rotations);
    Rotations expanded;
    for (const tWGRAPHVALUES_tag& value : values)
        for (auto [name, end] = names.equal_range(value.ItemId); name != end; ++name)
            expanded.emplace_back().SetQstData(name->second, value.FilePosition, 1);
    if (expanded.empty())
        return false;
    rotations = std::move(expanded);
    return true;
}
