/*
 * Supplies the words, figures and colour bands that graph definitions have in common, and stores
 * their titles and labels. Labels are taken from the open meeting at the moment of the call and
 * kept as copies, so a later change of the meeting's words does not reach a definition that is
 * already filled. The longer forms of SetAxisLabels all end in the one with two texts.
 */
#include "info/pollscreens/graphs/graph_def.h"

#include "core/util/meeting/item_letters.h"
#include "core/util/meeting/open_meeting.h"
#include "core/util/strings.h"
#include "info/datafiles/results/figures.h"
#include "info/datafiles/tools/text_substitution.h"

namespace {
constexpr size_t Bands = 3; // that are used of those in the record
}

std::string ItemLabelText(int style, int position)
{
    if (position < 0)
        return {};
    if (style == itemlabel::Number)
        return createNumberStr(position);
    // A position for which there is no letter comes back as a space and gets no label at all.
    return style == itemlabel::Letter && getLetterPrefix(position) != ' ' ? createFamilyLetterStr(position) : "";
}

std::string SpreadLabel(SpreadMeasure measure)
{
    // The labels of the measures must stand one after another in the order of SpreadMeasure, since
    // the measure is added to the first. Clamping keeps a stray value within that row.
    return _MtgLabels.Labels[GraphLabel::Diversity + std::clamp(int(measure), 0, int(SpreadMeasure::Variance))].Str();
}

std::string AveragesLabel(std::span<const tWGRAPHVALUES_tag> page)
{
    const auto correct = std::ranges::count(page, pollkind::CorrectAnswer, &tWGRAPHVALUES_tag::Kind);
    const std::string average = _MtgLabels.Labels[GraphLabel::Average].Str();
    const std::string percent = _MtgLabels.Labels[GraphLabel::PercentCorrect].Str();
    // With 10 values on the page, 10 correct-answer items give the percentage label, none the
    // average, and 4 both, joined by a backslash. Zero is tested first, so an empty page reads as
    // averages.
    return correct == 0 ? average : size_t(correct) == page.size() ? percent : average + '\\' + percent;
}

std::string ValueAxisLabel(int displayType, SpreadMeasure measure, bool counts)
{
    switch (displayType) {
    case displaytype::Averages:
    case displaytype::ByGroup:
    case displaytype::Cumulative:
        return _MtgLabels.Labels[GraphLabel::Average].Str();
    case displaytype::Distribution:
        return _MtgLabels.Labels[counts ? GraphLabel::Frequency : GraphLabel::Percent].Str();
    case displaytype::Spread:
        return SpreadLabel(measure);
    case displaytype::Participant:
        return _MtgLabels.Labels[GraphLabel::ParticipantResponse].Str();
    case displaytype::CorrectByGroup:
        return _MtgLabels.Labels[GraphLabel::PercentCorrect].Str();
    case displaytype::CumulativeByGroup:
        // This label comes from a title, which is rich text with variables: they are filled in
        // first, then the formatting is removed, as labels are plain.
        return labels::Plain(labels::Filled(_MtgTitles.Titles[GraphTitle::AllCriteria].Text, sizeof(tWDSPTITLE_tag),
                                            labels::Variables()));
    default:
        return {};
    }
}

std::string AverageFigure(double average)
{
    return FigureText(average, 1);
}

std::string SpreadFigure(double spread, SpreadMeasure measure)
{
    const bool exact = measure == SpreadMeasure::StandardDeviation || measure == SpreadMeasure::Variance;
    return FigureText(spread, exact ? 2 : 0);
}

int BandOf(double average, const ColourBands& bands)
{
    // The first limit that is not exceeded wins, so the limits have to ascend. With 2, 3.5 and 5
    // an average of 3.5 is still in band 2. The average is compared as a float like the limits: as
    // a double, 3.3 would lie just above a stored limit of 3.3 and slip into the next band.
    for (size_t band = 0; bands.Count != 0 && band < Bands; ++band)
        if (float(average) <= bands.Limits[band])
            return int(band) + 1;
    return 0;
}

// With limits 2, 4 and 5 and a highest key that is now 7, the limits become 2, 4 and 7, so an
// average of 6 falls in band 3 instead of none. The count is passed on as it is, and BandOf gives
// no band when it is 0.
ColourBands BandsOf(const tWCHOICE0x04_tag& choice)
{
    ColourBands bands{.Count = choice.BandCount};
    for (size_t i = 0; i < bands.Limits.size(); ++i)
        bands.Limits[i] = choice.BandLimits[i];
    // The last band reaches to the end of the scale, also when that has got more answers since.
    bands.Limits[Bands - 1] = std::max(bands.Limits[Bands - 1], float(choice.HighestKey));
    return bands;
}

void GraphDef::SetTitle(std::string_view richText, int position)
{
    Title = richText;
    TitlePosition = position;
}

// Leaves `NameLabel` as it was; the forms with three arguments set that too.
void GraphDef::SetAxisLabels(std::string_view value, std::string_view group)
{
    AxisLabel = _strclip(value);
    GroupLabel = _strclip(group);
}

void GraphDef::SetAxisLabels(std::string_view name, std::string_view value, std::string_view group)
{
    NameLabel = _strclip(name);
    SetAxisLabels(value, group);
}

void GraphDef::SetAxisLabels(const tWCHOICE0x04_tag& named, std::string_view value, std::string_view group)
{
    SetAxisLabels(named.Name.View(), value, group);
}
