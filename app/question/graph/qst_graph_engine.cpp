/*
 * Turns the stored votes of a question set into filled graphs and the figures of the data box.
 * LoadData reads the document once and keeps the raw statistics, the questions by id, and a list
 * of values made from both. The fill functions start with BeginGraph, which empties graph and box,
 * loads when needed, and answers with the current question. Totals over many questions are built
 * when a graph first needs them. Values find their question by item id and their raw statistics by
 * FilePosition, never by their place in the list.
 */
#include "app/question/graph/qst_graph_engine.h"

#include "app/question/data/qst_document.h"
#include "app/question/graph/qst_graph_words.h"
#include "core/util/meeting/choice_labels.h"
#include "core/util/meeting/open_meeting.h"
#include "core/util/meeting/subsets.h"
#include "info/datafiles/results/display_data.h"
#include "info/datafiles/results/figures.h"
#include "info/datafiles/tools/questions.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/workspace/documents/polling_doc.h"

#include <algorithm>

namespace text {
constexpr uint32_t GroupGone = 43027;
}

namespace {

std::string_view Label(int label)
{
    return _MtgLabels.Labels[label];
}

// Such a value is a percentage and not an average of keys, so the two kinds are totalled, labelled
// and boxed apart.
bool IsCorrectAnswer(const tWGRAPHVALUES_tag& value)
{
    return value.Kind == pollkind::CorrectAnswer;
}

// The votes of many questions together.
class Total
{
public:
    // Sums and responses are added separately, so that a question weighs by its votes. Ten votes
    // with a sum of 30 and thirty with a sum of 150 give 180 / 40 = 4.5, not 4, the mean of the
    // averages 3 and 5.
    void Add(const tWGRAPHSTATS0x01_tag& statistics)
    {
        for (size_t group = 0; group < Sum.size(); ++group) {
            Sum[group] += statistics.Sum[group];
            Responses[group] += statistics.Responses[group];
        }
        Seen = {std::min<int>(Seen.Low, statistics.Lowest), std::max<int>(Seen.High, statistics.Highest)};
    }

    KeyRange Keys() const { return KeysOfSum(Seen); }

    // The factor is 1 for an average of keys and 100 for a percentage: a sum of 12 correct answers
    // out of 16 responses becomes 75. A group without responses gets NoFigure, which also avoids a
    // division by zero.
    tWGRAPHVALUES_tag Value(double factor) const
    {
        // Both ends count, hence the 1: keys from 1 to 5 are five keys.
        tWGRAPHVALUES_tag value = {.KeyCount = int16_t(Keys().High - Keys().Low + 1), .Kind = pollkind::Cumulative};
        for (size_t group = 0; group < Sum.size(); ++group)
            value.Averages[group] = Responses[group] > 0 ? float(factor * Sum[group] / Responses[group]) : NoFigure;
        return value;
    }

private:
    std::array<double, tWGRAPHSTATS0x01_tag::Groups> Sum = {}, Responses = {};
    // Low starts above high, so that the first statistics set both ends: keys from 2 to 5 give
    // min(10, 2) = 2 and max(0, 5) = 5.
    KeyRange Seen = {10, 0};
};

} // namespace

QstGraphEngine::QstGraphEngine(QstSetDocument& document) : Doc(document), Behaviours(document.Behaviors) {}

// Loading.

bool QstGraphEngine::LoadData()
{
    // Loaded is set in the last step only, so a load that failed is tried again at the next call.
    if (Loaded)
        return true;
    QstRecordContainer questions;
    if (!Doc.DataExists() || !Doc.LoadQstRecords(questions) || !Doc.GetAllDisplays(Statistics))
        return false;
    Values values = ValuesOf(Statistics, Set.Measure);

    for (const tWQUESTION0x01_tag& question : questions)
        Questions[question.Id] = question;
    // A value whose question is not found stays in the list, but gets no subset mask and no colour
    // bands from here.
    for (tWGRAPHVALUES_tag& value : values) {
        value.Ordinal = value.FilePosition;
        if (const auto question = Questions.find(value.ItemId); question != Questions.end()) {
            value.SelectionMask = question->second.Subsets;
            value.Bands = BandsOf(question->second.Choice);
        }
    }
    SetList(GraphList::Primary, std::move(values));
    return Loaded = true;
}

void QstGraphEngine::Unload()
{
    // Clearing Loaded along with the questions makes the next LoadData read the document again.
    GraphEngine::Unload();
    Questions.clear();
    Loaded = false;
}

bool QstGraphEngine::LoadSlice()
{
    return LoadSliceOf(Doc, text::GroupGone);
}

bool QstGraphEngine::LoadParticipants()
{
    return LoadParticipantsOf(Doc);
}

bool QstGraphEngine::LoadParticipantValues()
{
    const tWPARTICIPANT0x02_tag* participant = GetCurrentParticipant();
    if (!participant || !LoadData())
        return false;
    SyncLists(GetCurrentListCode());
    // A copy, into which the participant's own votes are written; the primary list keeps the
    // figures of the whole audience.
    Values values = GetList(GraphList::Primary);
    const bool answered = Doc.LoadParticipantValues(values, participant->Id);
    // A key is no percentage of correct answers.
    for (tWGRAPHVALUES_tag& value : values)
        value.Kind = IsCorrectAnswer(value) ? pollkind::LabelChoices : value.Kind;
    // Without an answer the list is replaced by an empty one, or the values of the participant
    // shown before would remain.
    SetList(GraphList::PrimaryParticipant, answered ? std::move(values) : Values());
    return answered;
}

void QstGraphEngine::ResetDisplay()
{
    GraphEngine::ResetDisplay();
    GrandCorrect = {};
}

bool QstGraphEngine::BuildCumulative()
{
    ResetDisplay();
    if (!LoadData())
        return false;
    // Key averages and percentages of correct answers are collected apart, since a sum over both
    // would mean nothing.
    Total averages, correct;
    for (const GraphRecord& record : Statistics) {
        const auto question = Questions.find(record.Header.ItemId);
        // Subset 0 stands for all questions. For another subset, a record without a known question
        // is left out, as its membership cannot be told.
        const bool inSubset =
            Set.Subset == 0 || (question != Questions.end() && question->second.Subsets & getSubsetMask(Set.Subset));
        if (record.Header.Kind > 0 && inSubset)
            (record.Statistics.Kind == pollkind::CorrectAnswer ? correct : averages).Add(record.Statistics);
    }
    // The key range comes from the averages alone; the correct answers add nothing to it.
    CumulativeKeys = averages.Keys();
    Grand = averages.Value(1);
    GrandCorrect = correct.Value(100);
    return CumulativeBuilt = true;
}

std::optional<tWQUESTION0x01_tag> QstGraphEngine::LoadCurrentQuestion()
{
    const tWGRAPHVALUES_tag* value = LoadData() ? GetCurrentValue() : nullptr;
    // No data, no current value and an unknown question all end at the same place and give an
    // empty result. A question that is found is returned with its texts substituted, while the
    // stored one stays unchanged.
    const auto question = value ? Questions.find(value->ItemId) : Questions.end();
    return question == Questions.end() ? std::nullopt : std::optional(ShownQuestion(question->second));
}

bool QstGraphEngine::HasMixedKinds() const
{
    // Mixed means some but not all: 2 of 5 questions with correct keys answer true, 0 of 5 or 5 of
    // 5 answer false.
    const auto correct =
        std::ranges::count_if(Questions, [](const auto& entry) { return entry.second.Choice.CorrectKeys > 0; });
    return correct > 0 && correct < std::ssize(Questions);
}

// Graphs.

std::optional<tWQUESTION0x01_tag> QstGraphEngine::BeginGraph(SingleBarDef& graph, int type)
{
    // Graph and box are emptied before anything can fail, so a fill that gives up leaves no
    // figures of the graph shown before.
    graph.Flush();
    ClearDataBoxValues(Box);
    graph.DisplayType = type;
    graph.Measure = Box.Measure = Set.Measure;
    graph.SetSubsetLabel(SubsetLabel(Doc));
    // The order counts: the current item can be checked against the subset only once the data is
    // loaded.
    return LoadData() && IsCurrentInSubset() ? LoadCurrentQuestion() : std::nullopt;
}

void QstGraphEngine::SetQuestionTitle(SingleBarDef& graph, const tWQUESTION0x01_tag& question) const
{
    graph.SetTitle(QuestionTitle(Behaviours, question), GetCurrentItem());
}

bool QstGraphEngine::FillSingleGraph(SingleBarDef& graph, int type)
{
    const auto question = BeginGraph(graph, type);
    // Read after BeginGraph, which does the loading. A missing question is no failure here: the
    // page is still drawn, but no item is singled out. Only an empty page ends the fill.
    const Values page = GetPageValues();
    if (page.empty())
        return false;
    // On a page with both kinds of value both flags are true, and the box gets both overall
    // figures.
    const bool withCorrect = std::ranges::any_of(page, IsCorrectAnswer);
    const bool withAverages = !std::ranges::all_of(page, IsCorrectAnswer);
    const bool singledOut = Set.Segment && question;
    // The values of one participant are not split by group, so they stand in column 0; otherwise
    // the slice decides which group is shown.
    const int column = IsParticipantDisplay(type) ? 0 : Slice.Choice;
    graph.ValueMode = Set.DisplayMode;
    graph.SetUpBars(page, Set.ItemsPerPage, type, Set.Measure, column, singledOut ? GetCurrentItem() : -1,
                    barmark::Current);

    if (IsParticipantDisplay(type)) {
        const tWPARTICIPANT0x02_tag* participant = GetCurrentParticipant();
        graph.SetTitle(participant ? labels::FromPlain(participant->Name) : std::string());
        graph.SetAxisLabels(Label(GraphLabel::ParticipantResponse), {});
    } else if (type == displaytype::Spread) {
        graph.SetTitle(QuestionGraphTitle(Behaviours, GraphTitle::Variability));
        graph.SetAxisLabels(SpreadLabel(Set.Measure), GroupLabel());
        graph.SetDiversityText(singledOut, GetCurrentValue()->Spreads[size_t(column)]);
    } else {
        graph.SetTitle(QuestionGraphTitle(Behaviours, GraphTitle::AllPolls));
        graph.SetAxisLabels(AveragesLabel(page), GroupLabel());
        if (singledOut && !IsCorrectAnswer(*GetCurrentValue()))
            graph.SetAverage(GetCurrentValue()->Averages[size_t(column)]);
    }
    // Comes after the branches above, so that the title of the singled-out question replaces the
    // title of the page.
    if (singledOut)
        SetQuestionTitle(graph, *question);
    if (Set.DataBox)
        FillPageBox(withAverages, withCorrect);
    return graph.Valid = true;
}

void QstGraphEngine::FillPageBox(bool withAverages, bool withCorrect)
{
    // The totals cover all questions of the subset and not just the page, so they are built once
    // and used again for the next pages.
    if (!CumulativeBuilt)
        BuildCumulative();
    if (withAverages)
        Box.OverallAverage = Grand.Averages[size_t(Slice.Choice)];
    if (withCorrect)
        Box.PercentCorrect = GrandCorrect.Averages[size_t(Slice.Choice)];
    // One percentage on the page is enough to make this the box's kind, even when averages stand
    // beside it.
    Box.Kind = withCorrect ? pollkind::CorrectAnswer : GetCurrentValue()->Kind;
}

bool QstGraphEngine::FillFrequencyGraph(SingleBarDef& graph, bool longLabels)
{
    const auto question = BeginGraph(graph, displaytype::Distribution);
    if (!question)
        return false;
    // FilePosition leads back to the raw record; the place in the current list may differ, as that
    // list can be sorted or filtered.
    const tWGRAPHSTATS0x01_tag& statistics = Statistics[GetCurrentValue()->FilePosition].Statistics;
    const int column = Slice.Choice;
    graph.ValueMode = Set.ValueMode;
    SetQuestionTitle(graph, *question);
    graph.SetAxisLabels(Label(Set.Counts ? GraphLabel::Frequency : GraphLabel::Percent), GroupLabel());
    SetUpDistribution(graph, Behaviours, question->Choice, statistics, Set.Counts, column);
    if (longLabels)
        graph.SetUpLongLabels(question->Choice);

    // Replaces the whole box that BeginGraph had cleared. The figures come from the same raw
    // statistics as the bars, so both agree.
    Box = BoxOf(statistics, question->Choice, question->Kind);
    return graph.Valid = true;
}

bool QstGraphEngine::FillSubgroupGraph(SingleBarDef& graph, int type, bool longLabels)
{
    const auto question = BeginGraph(graph, type);
    const bool ofAll = type == displaytype::CorrectByGroup;
    // A slice id below 0 means that there is no question to divide the audience by. The totals are
    // needed only for the graph of all questions; if they are absent and cannot be built, the
    // graph fails too.
    if (!question || Slice.Id < 0 || (ofAll && !CumulativeBuilt && !BuildCumulative()))
        return false;

    const bool correct = question->Kind == pollkind::CorrectAnswer;
    // A copy, because the graph of all questions needs another top key: with CumulativeKeys.High
    // at 9, a question with keys up to 5 still gets a scale up to 9. The question's own choice is
    // not touched.
    tWCHOICE0x04_tag scale = question->Choice;
    if (ofAll) {
        graph.SetTitle(QuestionGraphTitle(Behaviours, correct ? GraphTitle::PercentCorrect : GraphTitle::AllPolls));
        scale.HighestKey = int16_t(CumulativeKeys.High);
    } else
        SetQuestionTitle(graph, *question);
    graph.SetAxisLabels(Label(correct ? GraphLabel::PercentCorrect : GraphLabel::Average), Slice.Question.Name);
    // The bars are the groups of the slice, and their heights come from one of three sources: the
    // current question, or the totals over all questions, as percentages or as averages according
    // to the current question's kind.
    graph.SetUpBars(scale, Slice.Question, (!ofAll ? *GetCurrentValue() : correct ? GrandCorrect : Grand).Averages);
    if (longLabels)
        graph.SetUpLongLabels(Slice.Question);
    return graph.Valid = true;
}
