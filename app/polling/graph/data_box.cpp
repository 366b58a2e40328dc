/*
 * Turns the figures of a graph into labelled lines for a text panel. Construction and later
 * changes both go through Update, which builds the whole set of lines anew in a fixed order. The
 * words come from the meeting's labels, so they are looked up on each update.
 */
#include "app/polling/graph/data_box.h"

#include "core/util/meeting/open_meeting.h"
#include "info/pollscreens/graphs/graph_def.h"

#include <cmath>

DataBox::DataBox(TWindow* parent, const DataBoxValues& values, const BoxLook& look) : TextPanel(parent, look)
{
    Update(values);
}

void DataBox::Update(const DataBoxValues& values)
{
    const tWGRAPHLABELS0x02_tag& words = _MtgLabels;
    std::vector<Line> lines;
    // A value of -1 drops its line. The figure text is an argument and so is formatted even then,
    // and thrown away.
    const auto add = [&](double value, std::string_view word, std::string figure) {
        if (value != -1)
            lines.push_back({std::string(word), std::move(figure)});
    };
    // Rounds to whole percents: 66.5 becomes "67%".
    const auto addPercent = [&](double value) {
        add(value, words.Labels[GraphLabel::PercentCorrect], std::to_string(std::lround(value)) + "%");
    };

    // Of correct answers the average is their share.
    if (values.Kind == pollkind::CorrectAnswer)
        addPercent(values.Average);
    else
        add(values.Average, words.Labels[words.UseGraphAverage ? GraphLabel::Average : GraphLabel::DataBoxAverage],
            AverageFigure(values.Average));
    add(values.OverallAverage, words.Cumulative, AverageFigure(values.OverallAverage));
    addPercent(values.PercentCorrect);
    add(values.Spread, words.UseGraphVariability ? SpreadLabel(values.Measure) : words.Variability.Str(),
        SpreadFigure(values.Spread, values.Measure));
    add(values.Respondents, words.Responses, std::to_string(values.Respondents));
    add(values.Abstentions, words.Abstains, std::to_string(values.Abstentions));
    SetLines(std::move(lines));
}
