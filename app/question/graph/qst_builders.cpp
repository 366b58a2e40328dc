#include "app/question/graph/qst_builders.h"

#include "app/question/graph/qst_graph_words.h"
#include "info/reports/building/graph_builder.h"
#include "info/reports/building/screen_builder.h"
#include "info/reports/building/table_builder.h"

namespace {

class QstGraphBuilder : public GraphBuilder
{
public:
    QstGraphBuilder(ToolSetDoc& document, const tWQMDBEHAVIORS0x01_tag& behaviours)
        : GraphBuilder(document), Behaviours(behaviours)
    {
    }

protected:
    std::unique_ptr<GraphCompose> CreateComposer() override { return std::make_unique<QstGraphCompose>(Behaviours); }

private:
    const tWQMDBEHAVIORS0x01_tag& Behaviours;
};

} // namespace

std::unique_ptr<Builder> CreateQuestionBuilder(ToolSetDoc& document, const tWQMDBEHAVIORS0x01_tag& behaviours, int kind)
{
    switch (kind) {
    case builderkind::Table:
        return std::make_unique<TableBuilder>(document, SpreadMeasure(behaviours.DataDisplayMode));
    case builderkind::Graph:
        return std::make_unique<QstGraphBuilder>(document, behaviours);
    case builderkind::Screen:
        return std::make_unique<ScreenBuilder>(document);
    }
    return nullptr;
}

void QstGraphCompose::GetItemRecords(tWSTEM0x01_tag* item, tWCHOICE0x04_tag* choice, tWPROMPT0x01_tag* prompt) const
{
    const tWQUESTION0x01_tag shown = ShownQuestion(Question);
    if (item)
        *item = shown.Stem;
    if (choice)
        *choice = shown.Choice;
    if (prompt)
        *prompt = shown.Prompt;
}

bool QstGraphCompose::ShowsQuestion() const
{
    return Type == displaytype::Distribution && Behaviours.FreqKind == valuemode::TextForm;
}

std::string QstGraphCompose::GetItemTitle() const
{
    return QuestionTitle(Behaviours, Question);
}

// The title of one question is its item title in any case, which knows the set's own title for one without text.
bool QstGraphCompose::UsesCustomTitle() const
{
    return Behaviours.CustomTitles &&
           (Type == displaytype::Averages || Type == displaytype::Spread || Type == displaytype::CorrectByGroup);
}

std::string QstGraphCompose::GetCustomTitle() const
{
    const int title = Type == displaytype::Spread           ? GraphTitle::Variability
                      : Type == displaytype::CorrectByGroup ? GraphTitle::PercentCorrect
                                                            : GraphTitle::AllPolls;
    return QuestionGraphTitle(Behaviours, title).Text.Str();
}

void QstGraphCompose::FillFrqGraph(SingleBarDef& graph)
{
    if (!Second.Statistics)
        return;
    graph.ValueMode = GetFrqLabelMode();
    SetUpDistribution(graph, Behaviours, ShownQuestion(Question).Choice, *Second.Statistics, Counts, ShownColumn());
    graph.Valid = true;
}

void QstGraphCompose::FillSubGraph(SingleBarDef& graph)
{
    if (!Second.Statistics)
        return;
    graph.ValueMode = valuemode::Values;
    graph.SetUpBars(Question.Choice, Group,
                    GraphStatToValue({}, *Second.Statistics, SpreadMeasure::Diversity).Averages);
    graph.Valid = true;
}
