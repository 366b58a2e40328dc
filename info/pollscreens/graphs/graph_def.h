#pragma once
// What a graph says, without any drawing. Graph engines and reports fill definitions, drawers read them.

#include "core/util/meeting/choice_keys.h"
#include "info/datafiles/results/graph_values.h"
#include "info/pollscreens/screens/decoration.h"
#include "records/question.h"
#include "records/settings.h"

#include <optional>
#include <span>
#include <string>
#include <vector>

namespace displaytype {
inline constexpr int Averages = 1;
inline constexpr int Distribution = 2; // of one item
inline constexpr int Spread = 3;
inline constexpr int ByGroup = 4; // the averages of one item
inline constexpr int Participant = 5;
inline constexpr int Cumulative = 7;
inline constexpr int CumulativeByGroup = 9;
inline constexpr int CorrectByGroup = 11;
} // namespace displaytype

constexpr bool IsParticipantDisplay(int type)
{
    return type == displaytype::Participant;
}
constexpr bool IsCumulativeDisplay(int type)
{
    return type == displaytype::Cumulative || type == displaytype::CumulativeByGroup;
}

constexpr bool ShowsSubgroups(int type)
{
    return type == displaytype::ByGroup || type == displaytype::CumulativeByGroup ||
           type == displaytype::CorrectByGroup;
}

// Any other mode puts the value over each bar.
namespace valuemode {
inline constexpr int Values = 0;
inline constexpr int Scale = 3;             // numbers and thin lines in place of the values
inline constexpr int TextList = 4;          // lists open their text form
inline constexpr int Letters = 5, Dots = 6; // of plots
inline constexpr int TextForm = 8;          // with the question
} // namespace valuemode

namespace itemlabel {
inline constexpr int None = 0, Letter = 1, Number = 2;
}
std::string ItemLabelText(int style, int position); // "A-", "1-" or nothing

// "Diversity" to "Variance", in the words of the meeting.
std::string SpreadLabel(SpreadMeasure measure);
// What the values of a display type are, likewise.
std::string ValueAxisLabel(int displayType, SpreadMeasure measure, bool counts);
std::string AveragesLabel(std::span<const tWGRAPHVALUES_tag> page); // of a quiz they are percentages, of some both
// As they stand over bars. Nothing for a value that there is not: see NoFigure.
std::string AverageFigure(double average);
std::string SpreadFigure(double spread, SpreadMeasure measure);
// 1 to 3 for an average up to that limit; 0 above them, or without bands.
int BandOf(double average, const ColourBands& bands);
ColourBands BandsOf(const tWCHOICE0x04_tag& choice);

class GraphDef
{
public:
    virtual ~GraphDef() = default;
    virtual void Flush() = 0; // empties all, the decoration too

    // With a position in the list, the item's label goes before the text.
    void SetTitle(std::string_view richText, int position = -1);
    void SetTitle(const tWDSPTITLE_tag& title, int position = -1) { SetTitle(title.Text.View(), position); }
    void SetTitle(const tWSTEM0x01_tag& item, int position = -1) { SetTitle(item.Text.View(), position); }
    void SetTitle(const tWQUESTION0x01_tag& question, int position = -1) { SetTitle(question.Stem, position); }

    void SetAxisLabels(std::string_view value, std::string_view group);
    void SetAxisLabels(std::string_view name, std::string_view value, std::string_view group);
    void SetAxisLabels(const tWCHOICE0x04_tag& named, std::string_view value, std::string_view group);
    void SetSubsetLabel(std::string_view text) { SubsetLabel = text; }

    bool Valid = false;
    int ValueMode = valuemode::Values;
    int DisplayType = displaytype::Averages;
    SpreadMeasure Measure = SpreadMeasure::Diversity;
    int ItemLabelStyle = itemlabel::Letter;
    ScreenDecoration Decoration;

    std::string Title; // rich text; the labels are plain
    int TitlePosition = -1;
    std::string AxisLabel, GroupLabel, NameLabel, SubsetLabel;
};

// What a choice can have as the colour of its own.
inline constexpr std::array<TColor, 8> OwnBarColours = {
    {{0, 0, 0}, {128, 128, 128}, {0, 0, 255}, {255, 0, 255}, {0, 255, 0}, {255, 0, 0}, {255, 255, 0}, {255, 128, 0}}};

namespace barmark {
inline constexpr int Anchor = 1, Current = 2; // bits
}

struct GraphBar
{
    static constexpr double NoValue = -1; // no bar and no figure

    std::string Label;
    double Value = 0;
    std::string Figure;
    std::optional<TColor> Colour; // the choice's own
    int Band = 0;                 // see BandOf
    bool Correct = false;
    int Mark = 0; // see barmark
};

// `SetUpBars` replaces the bars and their scale, and leaves the words and switches as they are.
class SingleBarDef : public GraphDef
{
public:
    void Flush() override { *this = SingleBarDef(); }

    // One for each key, with its count or its share in percent. Set `TrimUnused` first. Choices come as they are
    // stored.
    void SetUpBars(const tWCHOICE0x04_tag& choice, const tWGRAPHSTATS0x01_tag& statistics, bool counts, int column);
    // One for each choice of the grouping; `Average` becomes everybody's.
    void SetUpBars(const tWCHOICE0x04_tag& choice, const tWQUESTION0x01_tag& grouping, std::span<const float> averages);
    void SetUpBars(const tWCHOICE0x04_tag& choice, const tWQUESTION0x01_tag& grouping, const tWGRAPHVALUES_tag& value);
    // One for each value, with the letter of its `Ordinal`; `markedItem` is such an ordinal.
    void SetUpBars(std::span<const tWGRAPHVALUES_tag> values, int pageSize, int displayType, SpreadMeasure measure,
                   int column, int markedItem = -1, int marks = 0);

    // The labels of the keys themselves, in place of the short ones.
    void SetUpLongLabels(const tWCHOICE0x04_tag& criterion);
    void SetUpLongLabels(const tWQUESTION0x01_tag& question);

    // Nothing for a figure that there is not.
    void SetAverage(double value) { Average = value < 0 ? std::nullopt : std::optional(value); }
    void SetDiversityText(bool show, double value)
    {
        Diversity = show && value >= 0 ? std::optional(value) : std::nullopt;
    }
    bool GetArrowDn(int bar) const;
    void SetArrowDn(int bar, bool correct);

    // Where `Average` lies among bars of keys: 0 in the middle of the first, 1 of the second. Nothing for other bars.
    std::optional<double> AveragePlace() const;

    std::vector<GraphBar> Bars;
    int Places = 0; // for bars, so that those of a last page are as wide as the others
    double Top = 1; // of the scale, which begins at 0
    bool Percentages = false;
    bool TrimUnused = false; // keys at the top that nobody chose are left out, and no key is marked
    std::optional<double> Average, Diversity;
    std::optional<int> Abstentions, Respondents;

    enum class Over
    {
        Keys,
        Answers, // keys of which some are correct
        Scores,  // of a paired comparison, in twelve counters
        Groups,
        Items
    };
    Over Standing = Over::Keys;
    int FirstKey = 1;
};

// The labels under the bars of a choice: its bar labels, else those of its keys, else their numbers.
std::vector<std::string> BarLabelsOf(const tWCHOICE0x04_tag& choice);

// One vote for each key, for the label editor of an item without data.
void simulateBars(tWGRAPHSTATS0x01_tag& statistics, const tWCHOICE0x04_tag& choice);

namespace scalemode {
inline constexpr int Plain = 0, Middle = 1, MiddleToo = 2, Narrowed = 3, AtAverages = 4;
}
namespace plotstatistic {
inline constexpr int None = 0, Average = 1, Deviation = 2, GroupAverages = 3, GroupDeviations = 4, Counts = 5;
}

struct PlotScale
{
    double Low = 0, High = 1;
};

struct PlotPoint
{
    double First = 0, Second = 0;
    int Number = 0; // an item's position in the list, a group, or how many voted so
    double FirstDeviation = 0, SecondDeviation = 0;
};

// First is the vertical axis, second the horizontal one. Fields and data may be given in any order.
class DualPlotDef : public GraphDef
{
public:
    void Flush() override { *this = DualPlotDef(); }

    using GraphDef::SetAxisLabels;
    void SetAxisLabels(const tWCHOICE0x04_tag& first, const tWCHOICE0x04_tag& second);
    void SetAxisLabels(const tWCHOICE0x04_tag& first, const tWCHOICE0x04_tag& second, std::string_view value,
                       std::string_view group);

    void SetScales(KeyRange first, KeyRange second);
    // From 0 to the largest deviation, or variance, that votes on these keys can have.
    void SetMaxSdVar(KeyRange first, KeyRange second, bool deviation);
    void SetScalesFor(int displayType, SpreadMeasure measure, KeyRange first, KeyRange second); // whichever fits

    void AssignGraphStats(std::span<const tWGRAPHVALUES_tag> first, std::span<const tWGRAPHVALUES_tag> second);
    void SetGraphStats(const tWGRAPHSTATS0x01_tag& first, const tWGRAPHSTATS0x01_tag& second);
    void AssignVoteData(std::span<const int16_t> first, std::span<const int16_t> second,
                        std::span<const int16_t> weights = {}); // without any, each counts once
    void AssignGroupData(std::span<const int16_t> memberships);
    void AssignStemPrefixes(std::span<const tWSTEMPREFIX_tag> order);

    std::vector<PlotPoint> ItemPoints() const; // each item of the subset that both axes hold, in list order
    std::vector<PlotPoint> VotePoints() const; // each pair of keys that somebody of the column chose
    std::vector<PlotPoint> GroupPoints() const;
    std::optional<PlotPoint> AveragePoint(int column) const; // nothing without votes on both axes
    static double VoteStep(const PlotScale& scale);          // scores are gathered in tens

    PlotScale FirstScale, SecondScale;
    std::string FirstName, SecondName;
    int ScaleMode = scalemode::Plain;
    int Statistic = plotstatistic::None; // of votes
    int Column = 0, Subset = 0, HighestGroup = 0, ItemId = -1;
    unsigned HiddenGroups = 0; // bit g: too small to be shown on its own

private:
    std::vector<tWGRAPHVALUES_tag> FirstValues, SecondValues;
    tWGRAPHSTATS0x01_tag FirstStatistics, SecondStatistics;
    std::vector<int16_t> FirstVotes, SecondVotes, Weights, Memberships;
    std::vector<tWSTEMPREFIX_tag> Order;
};

// The scale of a choice in a plot: its keys, or the scores of a paired comparison.
KeyRange PlotKeysOf(const tWCHOICE0x04_tag& choice);

// The bar of one participant's key: an abstention, or no vote at all, has none.
int16_t BarOfResponse(int16_t response, const tWCHOICE0x04_tag& choice);
