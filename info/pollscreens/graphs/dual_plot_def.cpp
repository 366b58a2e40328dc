/*
 * Holds the data of a plot with two axes and turns it into points. The setters only store scales,
 * values, votes and statistics; the point methods work everything out anew at each call, from the
 * fields as they then stand. ItemPoints and VotePoints leave out what does not fit the scales, so
 * these must be set before either is called, while GroupPoints and AveragePoint do not look at
 * them. `Column` chooses the subgroup for items and votes, and one that does not exist counts as
 * everybody.
 */
#include "core/util/meeting/subsets.h"
#include "core/util/strings.h"
#include "info/datafiles/votes/group_slices.h"
#include "info/pollscreens/graphs/graph_def.h"

#include <cmath>
#include <map>

namespace {

constexpr int Columns = tWGRAPHSTATS0x01_tag::Groups;

PlotScale ScaleOfKeys(KeyRange keys)
{
    // A scale is at least 1 long, so that nobody divides by a length of zero: keys from 5 to 5
    // give 5 to 6.
    return {double(keys.Low), double(std::max(keys.High, keys.Low + 1))};
}

bool IsValue(double value)
{
    return std::isfinite(value) && value >= 0;
}

// Nothing for an abstention, or no vote.
std::optional<double> PlaceOfVote(int16_t vote, const PlotScale& scale)
{
    // The limits are tested on the vote itself, before it is rounded.
    if (vote < scale.Low || vote > scale.High)
        return std::nullopt;
    const double step = DualPlotDef::VoteStep(scale);
    // Steps are counted from zero and halves go away from it: on a scale from 0 to 100 a vote of
    // 44 goes to 40 and one of 45 to 50. With a step of 1 the vote stays as it is.
    return std::round(vote / step) * step;
}

} // namespace

KeyRange PlotKeysOf(const tWCHOICE0x04_tag& choice)
{
    return choice.Kind == pollkind::PairedComparison ? getMinMaxKeyCompareDualGraph() : getMinMaxKey(choice);
}

int16_t BarOfResponse(int16_t response, const tWCHOICE0x04_tag& choice)
{
    const KeyRange keys = PlotKeysOf(choice);
    // The ends of the scale go first, so a response equal to the lowest or highest key keeps its
    // bar even where the abstain key is the same number.
    if (response == keys.Low || response == keys.High)
        return response;
    const bool abstained = choice.Kind != pollkind::PairedComparison && response == getAbstainKey(choice.AbstainMode);
    return abstained || response < keys.Low || response > keys.High ? NoVote : response;
}

void DualPlotDef::SetAxisLabels(const tWCHOICE0x04_tag& first, const tWCHOICE0x04_tag& second)
{
    FirstName = _strclip(first.Name);
    SecondName = _strclip(second.Name);
}

void DualPlotDef::SetAxisLabels(const tWCHOICE0x04_tag& first, const tWCHOICE0x04_tag& second, std::string_view value,
                                std::string_view group)
{
    SetAxisLabels(first, second);
    SetAxisLabels(value, group);
}

void DualPlotDef::SetScales(KeyRange first, KeyRange second)
{
    FirstScale = ScaleOfKeys(first);
    SecondScale = ScaleOfKeys(second);
}

void DualPlotDef::SetMaxSdVar(KeyRange first, KeyRange second, bool deviation)
{
    auto scale = [&](KeyRange keys) {
        // Keys from 1 to 5 count as 5, but the range of a paired comparison counts as its highest
        // score.
        const int count = keys == getMinMaxKeyCompareDualGraph() ? keys.High : keys.High - keys.Low + 1;
        return PlotScale{0, getMaxSDVAR(count, deviation)};
    };
    FirstScale = scale(first);
    SecondScale = scale(second);
}

void DualPlotDef::SetScalesFor(int displayType, SpreadMeasure measure, KeyRange first, KeyRange second)
{
    // The other measures of spread are drawn from 0 to 100, whatever keys the choices have.
    constexpr KeyRange percent{0, 100};
    if (displayType != displaytype::Spread)
        SetScales(first, second);
    else if (measure == SpreadMeasure::StandardDeviation || measure == SpreadMeasure::Variance)
        SetMaxSdVar(first, second, measure == SpreadMeasure::StandardDeviation);
    else
        SetScales(percent, percent);
}

void DualPlotDef::AssignGraphStats(std::span<const tWGRAPHVALUES_tag> first, std::span<const tWGRAPHVALUES_tag> second)
{
    FirstValues.assign(first.begin(), first.end());
    SecondValues.assign(second.begin(), second.end());
}

void DualPlotDef::SetGraphStats(const tWGRAPHSTATS0x01_tag& first, const tWGRAPHSTATS0x01_tag& second)
{
    FirstStatistics = first;
    SecondStatistics = second;
}

void DualPlotDef::AssignVoteData(std::span<const int16_t> first, std::span<const int16_t> second,
                                 std::span<const int16_t> weights)
{
    FirstVotes.assign(first.begin(), first.end());
    SecondVotes.assign(second.begin(), second.end());
    Weights.assign(weights.begin(), weights.end());
}

void DualPlotDef::AssignGroupData(std::span<const int16_t> memberships)
{
    Memberships.assign(memberships.begin(), memberships.end());
}

void DualPlotDef::AssignStemPrefixes(std::span<const tWSTEMPREFIX_tag> order)
{
    Order.assign(order.begin(), order.end());
}

std::vector<PlotPoint> DualPlotDef::ItemPoints() const
{
    const size_t column = Column >= 0 && Column < Columns ? size_t(Column) : 0;
    // Must read the same field that the scales were set for: spreads for a display of spread,
    // averages for all others.
    auto valueOf = [&](const tWGRAPHVALUES_tag& value) {
        return double(DisplayType == displaytype::Spread ? value.Spreads[column] : value.Averages[column]);
    };
    // An average below the lowest key is that of no votes.
    auto shown = [](double value, const PlotScale& scale) { return IsValue(value) && value >= scale.Low; };

    std::vector<PlotPoint> points;
    for (const tWGRAPHVALUES_tag& first : FirstValues) {
        const auto second = std::ranges::find(SecondValues, first.ItemId, &tWGRAPHVALUES_tag::ItemId);
        // An item needs a shown value on both axes; one that only the second axis holds is never
        // reached, as the loop runs over the first.
        if (second == SecondValues.end() || !shown(valueOf(first), FirstScale) || !shown(valueOf(*second), SecondScale))
            continue;
        // The given order overrules what the values carry, both for the place in the list and for
        // the subsets. An item that stands third in `Order` gets number 2, whatever its `Ordinal`.
        const auto listed = std::ranges::find_if(Order, [&](auto& entry) { return entry.Id == first.ItemId; });
        const uint32_t subsets = listed == Order.end() ? first.SelectionMask : listed->Subsets;
        const int position = listed == Order.end() ? first.Ordinal : int(listed - Order.begin());
        if (position >= 0 && (Subset <= 0 || (subsets & getSubsetMask(Subset))))
            points.push_back({valueOf(first), valueOf(*second), position});
    }
    std::ranges::sort(points, {}, &PlotPoint::Number);
    return points;
}

double DualPlotDef::VoteStep(const PlotScale& scale)
{
    constexpr int MostKeys = 12;
    // The length of the scale decides, not the number of keys: 1 to 13 is 12 long and keeps single
    // steps, 0 to 100 is gathered in tens.
    return scale.High - scale.Low > MostKeys ? 10 : 1;
}

std::vector<PlotPoint> DualPlotDef::VotePoints() const
{
    const bool everybody = Column <= 0 || Column >= Columns;
    // Votes are gathered by their pair of places. Doubles can serve as keys here because equal
    // votes go through the same rounding and come out identical. The map also settles the order of
    // the points: by first axis, then by second.
    std::map<std::pair<double, double>, int> counts;
    // The same index is the same voter in all four lists. Votes beyond the shorter of the two axes
    // have no partner and are left out.
    for (size_t i = 0; i < std::min(FirstVotes.size(), SecondVotes.size()); ++i) {
        // Group g is bit g - 1 of a voter's groups, so column 3 tests bit 2. A voter without a
        // membership entry belongs to no group and counts only for everybody.
        if (!everybody && (i >= Memberships.size() || !(GroupsOfSlice(Memberships[i]) >> (Column - 1) & 1)))
            continue;
        const auto first = PlaceOfVote(FirstVotes[i], FirstScale), second = PlaceOfVote(SecondVotes[i], SecondScale);
        // A voter beyond the end of `Weights` counts once; a weight of zero or less takes the
        // voter out. Two voters on the same pair with weights 2 and 1 make one point with number
        // 3.
        if (const int weight = i < Weights.size() ? Weights[i] : 1; first && second && weight > 0)
            counts[{*first, *second}] += weight;
    }
    std::vector<PlotPoint> points;
    for (const auto& [keys, count] : counts)
        points.push_back({keys.first, keys.second, count});
    return points;
}

std::vector<PlotPoint> DualPlotDef::GroupPoints() const
{
    std::vector<PlotPoint> points;
    // Begins at 1 because column 0 is everybody. A `HighestGroup` of 0 sets no limit.
    // `HiddenGroups` has group g at bit g, unlike the memberships in VotePoints, which begin at
    // bit 0.
    for (int group = 1; group < Columns && (HighestGroup <= 0 || group <= HighestGroup); ++group)
        if (const auto point = HiddenGroups >> group & 1 ? std::nullopt : AveragePoint(group))
            points.push_back(*point);
    return points;
}

std::optional<PlotPoint> DualPlotDef::AveragePoint(int column) const
{
    // The column must be checked before the statistics are read, as it is the index into their
    // arrays.
    if (column < 0 || column >= Columns || FirstStatistics.Responses[column] <= 0 ||
        SecondStatistics.Responses[column] <= 0)
        return std::nullopt;
    // A deviation that cannot be had becomes 0 and the point stays, whereas an average that cannot
    // be had drops the whole point below.
    auto deviation = [&](const tWGRAPHSTATS0x01_tag& statistics) {
        const double spread = getGraphStatDiversity(statistics, column, SpreadMeasure::StandardDeviation);
        return IsValue(spread) ? spread : 0;
    };
    const PlotPoint point{FirstStatistics.Average[column], SecondStatistics.Average[column], column,
                          deviation(FirstStatistics), deviation(SecondStatistics)};
    return IsValue(point.First) && IsValue(point.Second) ? std::optional(point) : std::nullopt;
}
