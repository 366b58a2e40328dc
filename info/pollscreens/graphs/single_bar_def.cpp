/*
 * Turns counted votes, averages or spreads into the bars of one graph, with their values, figures,
 * labels and colours, and sets how high the scale goes. Each SetUpBars replaces Bars and records
 * in Standing what a bar stands for; AveragePlace goes by that to tell whether the average has a
 * place among the bars. Long labels and arrows change bars that exist already, so they come after.
 * Values that cannot be drawn become the negative NoValue and get no figure.
 */
#include "core/util/meeting/choice_labels.h"
#include "core/util/meeting/compare_labels.h"
#include "core/util/meeting/item_letters.h"
#include "core/util/strings.h"
#include "info/datafiles/results/statistics.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/pollscreens/graphs/graph_def.h"

#include <cmath>

namespace {

using Statistics = tWGRAPHSTATS0x01_tag;
constexpr int HighestKey = 10;
constexpr double Whole = 100; // percent, or the score of an item that won every pair

size_t ColumnOf(int column)
{
    // A column outside the table falls back to 0, the one for everybody; groups begin at 1.
    return column >= 0 && column < Statistics::Groups ? size_t(column) : 0;
}

// Whatever a file says, these have counters.
KeyRange BarKeysOf(const tWCHOICE0x04_tag& choice)
{
    if (choice.Kind == pollkind::PairedComparison)
        return getMinMaxKeyCompareSingleGraph();
    const KeyRange keys = getMinMaxKey(choice);
    // Keys from 2 to 12 come out as 1 to 10.
    return {std::clamp(keys.Low, 0, 1), std::min(keys.High, HighestKey)};
}

std::vector<std::string> Trimmed(std::vector<std::string> labels)
{
    for (std::string& label : labels)
        label = _strpreclip(_strclip(label));
    return labels;
}

// Scales and pairs have one text for all their keys.
std::vector<std::string> KeyLabelsOf(tWCHOICE0x04_tag choice)
{
    const KeyRange keys = BarKeysOf(choice);
    if (choice.Kind == pollkind::MaximumKey || choice.Kind == pollkind::PairedComparison)
        choice.KeyLabels = "";
    stripRtf(choice);
    return Trimmed(getChoiceLabels(choice, keys.Low, keys.High));
}

std::optional<TColor> OwnColour(const tWCHOICE0x04_tag& choice)
{
    if (!choice.UseColour || choice.Colour < 0 || choice.Colour >= std::ssize(OwnBarColours))
        return std::nullopt;
    return OwnBarColours[size_t(choice.Colour)];
}

double Largest(const std::vector<GraphBar>& bars)
{
    // Starting from 0 leaves out bars without a value, and gives 0 if there are no bars.
    double largest = 0;
    for (const GraphBar& bar : bars)
        largest = std::max(largest, bar.Value);
    return largest;
}

// 5, 10, 20, 50, 100 ...
double TopForCount(double count)
{
    // Tries 5, 10 and 20, then ten times those, and so on: 7 gives 10, 23 gives 50, and 0 gives 5.
    for (double ten = 1;; ten *= 10)
        for (double top : {5 * ten, 10 * ten, 20 * ten})
            if (count <= top)
                return top;
}

std::string WholeFigure(double value)
{
    return std::to_string(std::llround(value));
}

bool IsPercentCorrect(int kind)
{
    return kind == pollkind::CorrectAnswer || kind == pollkind::CumulativeCorrectAnswer;
}

// A damaged file can hold anything.
double Drawable(float value)
{
    return std::isfinite(value) && value >= 0 ? std::min<double>(value, 1e6) : GraphBar::NoValue;
}

GraphBar AverageBar(float average, int kind, const ColourBands& bands)
{
    GraphBar bar{.Value = Drawable(average), .Band = BandOf(average, bands)};
    if (bar.Value >= 0)
        bar.Figure = IsPercentCorrect(kind) ? WholeFigure(bar.Value) + "%" : AverageFigure(bar.Value);
    return bar;
}

double TopForSpread(const tWGRAPHVALUES_tag& value, SpreadMeasure measure)
{
    if (measure != SpreadMeasure::StandardDeviation && measure != SpreadMeasure::Variance)
        return Whole;
    // Scores of pairs count as a scale of 100 keys.
    const int keys = value.Kind == pollkind::PairedComparison ? int(Whole) : value.KeyCount;
    return getMaxSDVAR(keys, measure == SpreadMeasure::StandardDeviation);
}

} // namespace

std::vector<std::string> BarLabelsOf(const tWCHOICE0x04_tag& stored)
{
    tWCHOICE0x04_tag choice = stored;
    const bool own = !_strcompact(choice.BarLabels).empty(), pairs = choice.Kind == pollkind::PairedComparison;
    if (!own && pairs)
        choice.BarLabels = _CompareBarLabels;

    const KeyRange keys = BarKeysOf(choice);
    std::vector<std::string> labels = KeyLabelsOf(choice);
    const std::vector<std::string> underBars = Trimmed(getChoiceBarLabels(choice, keys.Low, keys.High));
    // Both lists are asked for the same keys, so one index serves both. A text for below the bar
    // goes first, then the label of the key, then its number: with keys from 1, the third becomes
    // 3.
    for (size_t i = 0; i < labels.size(); ++i) {
        if ((own || pairs) && !underBars[i].empty())
            labels[i] = underBars[i];
        else if (labels[i].empty())
            labels[i] = std::to_string(keys.Low + int(i));
    }
    return labels;
}

void SingleBarDef::SetUpBars(const tWCHOICE0x04_tag& choice, const Statistics& statistics, bool counts, int column)
{
    const bool pairs = choice.Kind == pollkind::PairedComparison;
    Standing = pairs ? Over::Scores : Over::Keys;
    FirstKey = BarKeysOf(choice).Low;
    Percentages = !counts;

    // The respondents of pairs are heads, and their scores have weights.
    int scores = 0;
    // Adds up the counters in front of Abstentions; for other kinds the loop does not run.
    for (int counter = 0; pairs && counter < Statistics::Abstentions; ++counter)
        scores += statistics.Counts[ColumnOf(column)][counter];
    // Bit n stands for key n, so 6 marks keys 1 and 2. A negative value marks none.
    const int correctKeys = TrimUnused || pairs ? 0 : std::max<int>(choice.CorrectKeys, 0);
    Bars.clear();
    for (std::string& label : BarLabelsOf(choice)) {
        // Bars grows by one in each round, so its size is the index of the bar about to be added.
        const int key = FirstKey + int(Bars.size());
        const int count = std::max<int>(statistics.Counts[ColumnOf(column)][key], 0);
        const int responses = pairs ? scores : +statistics.Responses[ColumnOf(column)];
        // 7 votes in 20 responses give 35 percent. Without responses there is no percentage,
        // though a count of 0 is still a value.
        const double value = counts ? count : responses > 0 ? Whole * count / responses : GraphBar::NoValue;
        Bars.push_back({.Label = std::move(label),
                        .Value = value,
                        .Figure = value < 0 ? "" : WholeFigure(value) + (counts ? "" : "%"),
                        .Colour = OwnColour(choice),
                        .Correct = (correctKeys >> key & 1) != 0});
    }
    const double largest = Largest(Bars);
    // Trims from the end alone: 3, 0, 2, 0, 0 keeps the first three. A largest value above 0 makes
    // sure that a bar remains, so back() has something to return.
    while (TrimUnused && largest > 0 && Bars.back().Value == 0)
        Bars.pop_back();
    Places = int(Bars.size());
    // Percentages up to 45 get a scale to 50, which leaves some room above the bars; larger ones
    // get 100, or more if a bar needs it.
    Top = counts ? TopForCount(largest) : largest > 45 ? std::max(Whole, largest) : Whole / 2;
    // That of correct answers is a percentage, and lies nowhere among the keys.
    if (IsPercentCorrect(choice.Kind))
        Standing = Over::Answers;
}

void SingleBarDef::SetUpBars(const tWCHOICE0x04_tag& choice, const tWQUESTION0x01_tag& grouping,
                             std::span<const float> averages)
{
    Standing = Over::Groups;
    Percentages = IsPercentCorrect(choice.Kind);
    Bars.clear();
    for (std::string& label : Trimmed(getGroupChoices(grouping))) {
        // averages[0] belongs to everybody, so the first group reads column 1.
        const size_t column = Bars.size() + 1;
        if (column >= averages.size())
            break;
        GraphBar& bar = Bars.emplace_back(AverageBar(averages[column], choice.Kind, BandsOf(choice)));
        bar.Label = label.empty() ? std::to_string(column) : std::move(label);
        bar.Colour = OwnColour(choice);
    }
    Places = int(Bars.size());
    // At least 1, so that the scale has a span; a bar above the highest key raises it.
    Top = std::max({Percentages ? Whole : double(PlotKeysOf(choice).High), Largest(Bars), 1.0});
    // An average that cannot be drawn leaves Average as it was.
    if (!averages.empty() && Drawable(averages[0]) >= 0)
        Average = Drawable(averages[0]);
}

void SingleBarDef::SetUpBars(const tWCHOICE0x04_tag& choice, const tWQUESTION0x01_tag& grouping,
                             const tWGRAPHVALUES_tag& value)
{
    // A sum over all criteria has a scale of its own.
    tWCHOICE0x04_tag scale = choice;
    if (value.Kind == pollkind::Cumulative && !IsPercentCorrect(choice.Kind)) {
        scale = {};
        scale.ZeroKey = 1; // it may begin there
        // A sum above this limit still fits, as the call below raises Top to the largest bar.
        scale.HighestKey = std::min<int16_t>(value.KeyCount, HighestKey);
    }
    SetUpBars(scale, grouping, value.Averages);
}

void SingleBarDef::SetUpBars(std::span<const tWGRAPHVALUES_tag> values, int pageSize, int displayType,
                             SpreadMeasure measure, int column, int markedItem, int marks)
{
    Standing = Over::Items;
    DisplayType = displayType;
    Measure = measure;
    Percentages = false;
    Bars.clear();
    Top = 0;
    for (const tWGRAPHVALUES_tag& value : values) {
        GraphBar bar;
        if (displayType == displaytype::Spread) {
            bar.Value = Drawable(value.Spreads[ColumnOf(column)]);
            bar.Figure = bar.Value < 0 ? "" : SpreadFigure(bar.Value, measure);
            Top = std::max(Top, TopForSpread(value, measure));
        } else {
            // One participant's answer is a key, whether it was correct or not.
            const bool answer = IsParticipantDisplay(displayType);
            bar = AverageBar(value.Averages[ColumnOf(column)], value.Kind, value.Bands);
            if (answer && bar.Value >= 0)
                bar.Figure = WholeFigure(bar.Value);
            // Top becomes the highest that an item here needs, so a single one out of 100 sets the
            // scale for others with few keys.
            const bool ofHundred =
                value.Kind == pollkind::PairedComparison || (IsPercentCorrect(value.Kind) && !answer);
            Top = std::max(Top, ofHundred ? Whole : std::min<int>(value.KeyCount, HighestKey));
        }
        bar.Label = _strcompact(createFamilyLetterBar(value.Ordinal));
        bar.Mark = markedItem >= 0 && value.Ordinal == markedItem ? marks : 0;
        Bars.push_back(std::move(bar));
    }
    // Three items on a page for eight still count eight places; more items than that raise the
    // number.
    Places = std::max(pageSize, int(Bars.size()));
    Top = std::max(Top, Largest(Bars));
    // With nothing to show, 1 still gives the scale a span.
    if (Top <= 0)
        Top = 1;
}

void SingleBarDef::SetUpLongLabels(const tWCHOICE0x04_tag& criterion)
{
    const std::vector<std::string> labels = KeyLabelsOf(criterion);
    // Labels and bars start at the same key, so this suits bars that were made from keys. Trimming
    // may have left fewer bars than labels, and an empty label keeps the text that is there.
    for (size_t i = 0; i < std::min(labels.size(), Bars.size()); ++i)
        if (!labels[i].empty())
            Bars[i].Label = labels[i];
}

void SingleBarDef::SetUpLongLabels(const tWQUESTION0x01_tag& question)
{
    SetUpLongLabels(question.Choice);
}

bool SingleBarDef::GetArrowDn(int bar) const
{
    return bar >= 0 && bar < std::ssize(Bars) && Bars[size_t(bar)].Correct;
}

void SingleBarDef::SetArrowDn(int bar, bool correct)
{
    if (bar >= 0 && bar < std::ssize(Bars))
        Bars[size_t(bar)].Correct = correct;
}

// The place counts in bars from 0: an average of 3.4 with FirstKey 1 gives 2.4, between the third
// and the fourth bar. A score of 55 gives 6, the counter for the fifties. Groups, items and
// correct answers have no such place.
std::optional<double> SingleBarDef::AveragePlace() const
{
    if (!Average || Largest(Bars) <= 0 || (Standing != Over::Keys && Standing != Over::Scores))
        return std::nullopt;
    // The counters of scores: 0, below 10, the tens, 100.
    const double place = Standing == Over::Keys ? *Average - FirstKey
                         : *Average <= 0        ? 0
                         : *Average >= Whole    ? Statistics::FullScores
                                                : *Average / 10 + 0.5;
    // Bars is not empty here, as Largest was above 0, so the upper limit is at least 0.
    return std::isfinite(place) ? std::optional(std::clamp(place, 0.0, double(Bars.size() - 1))) : std::nullopt;
}

void simulateBars(Statistics& statistics, const tWCHOICE0x04_tag& choice)
{
    const KeyRange keys = BarKeysOf(choice);
    const bool pairs = choice.Kind == pollkind::PairedComparison;
    std::vector<int16_t> votes;
    // One vote for each key gives every bar something to show. For pairs it is a score in the
    // middle of its counter: key 0 gives 0 after clamping, 1 gives 5 and 2 gives 15, up to 100.
    for (int key = keys.Low; key <= keys.High; ++key)
        votes.push_back(int16_t(pairs ? std::clamp(10 * key - 5, 0, int(Whole)) : key));
    statistics = ComputeStatistics({.Votes = votes}, {.Kind = choice.Kind,
                                                      .Lowest = int16_t(keys.Low),
                                                      .Highest = int16_t(keys.High),
                                                      .CorrectKeys = std::max<int>(choice.CorrectKeys, 0)});
}
