/*
 * Picks the titles of question graphs and fills the bars and side figures of a distribution.
 * QuestionTitle falls back on QuestionGraphTitle when a question has no text to show.
 */
#include "app/question/graph/qst_graph_words.h"

#include "core/util/meeting/open_meeting.h"
#include "core/util/strings.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/pollscreens/graphs/graph_def.h"

tWDSPTITLE_tag QuestionGraphTitle(const tWQMDBEHAVIORS0x01_tag& behaviours, int title)
{
    // The set numbers its titles differently from the meeting: with CustomTitles, Results reads
    // the set's entry 5; without, the title is itself the index into the meeting's.
    const int own = title == GraphTitle::Variability      ? 1
                    : title == GraphTitle::PercentCorrect ? 3
                    : title == GraphTitle::Results        ? 5
                                                          : 0;
    tWDSPTITLE_tag shown =
        behaviours.CustomTitles ? tWDSPTITLE_tag{behaviours.GraphTitles[own]} : _MtgTitles.Titles[title];
    subVar(shown);
    return shown;
}

std::string QuestionTitle(const tWQMDBEHAVIORS0x01_tag& behaviours, const tWQUESTION0x01_tag& question)
{
    const tWQUESTION0x01_tag shown = ShownQuestion(question);
    // Blankness is judged on what labels::Plain makes of the stem, but the stem is returned as it
    // stands.
    if (!_isBlank(labels::Plain(shown.Stem.Text)))
        return shown.Stem.Text.Str();
    return QuestionGraphTitle(behaviours, GraphTitle::Results).Text.Str();
}

void SetUpDistribution(SingleBarDef& graph, const tWQMDBEHAVIORS0x01_tag& behaviours, const tWCHOICE0x04_tag& choice,
                       const tWGRAPHSTATS0x01_tag& statistics, bool counts, int column)
{
    graph.TrimUnused = behaviours.FreqTrimUnusedKeys;
    graph.SetUpBars(choice, statistics, counts, column);
    // A figure whose behaviour is off is not touched and keeps what the graph already held.
    if (behaviours.FreqShowAverage)
        graph.Average = double(statistics.Average[column]);
    if (behaviours.FreqShowAbstentions)
        graph.Abstentions = int(statistics.Counts[column][tWGRAPHSTATS0x01_tag::Abstentions]);
    if (behaviours.FreqShowRespondents)
        graph.Respondents = int(statistics.Responses[column]);
}
