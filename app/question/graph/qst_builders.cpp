// What a question set adds to the making of reports.

#include "app/common/data/tool_builders.h"
#include "app/question/data/qst_document.h"
#include "app/question/graph/qst_graph_words.h"
#include "info/datafiles/tools/text_substitution.h"

namespace {

// Answers the questions that the general graph code asks about a question set: its texts, titles
// and defaults. It keeps a reference to the document's behaviours, so the document has to outlive
// it, and a changed setting counts from the next call on.
class QstGraphCompose : public GraphCompose
{
public:
    explicit QstGraphCompose(const QstSetDocument& document) : Behaviours(document.Behaviors) {}

    void GetItemRecords(tWSTEM0x01_tag* item, tWCHOICE0x04_tag* choice, tWPROMPT0x01_tag* prompt) const override;
    bool ShowsQuestion() const override;

protected:
    std::string GetItemTitle() const override;
    std::string GetCustomTitle() const override;
    bool UsesCustomTitle() const override;
    int GetMarkedItem() const override { return -1; }
    void FillFrqGraph(SingleBarDef& graph) override;
    void FillSubGraph(SingleBarDef& graph) override;
    // A stored size of 0 or less counts as not set and gives 10 items a page.
    int GetDefaultPageSize() const override { return Behaviours.AvgPageSize > 0 ? int(Behaviours.AvgPageSize) : 10; }
    int GetDefaultDiversity() const override { return Behaviours.DataDisplayMode; }
    int GetDefaultPerCnt() const override { return Behaviours.FreqMode; }
    int GetAvgDivLabelMode() const override { return Behaviours.AvgDisplayMode; }
    int GetFrqLabelMode() const override { return Behaviours.FreqKind; }

private:
    const tWQMDBEHAVIORS0x01_tag& Behaviours;
};

void QstGraphCompose::GetItemRecords(tWSTEM0x01_tag* item, tWCHOICE0x04_tag* choice, tWPROMPT0x01_tag* prompt) const
{
    // All three records come from one substituted copy, so their texts agree, and Question itself
    // stays as stored. A null pointer means that the caller does not want that record.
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
    // Both conditions are needed: the other display types answer false even when the labels are
    // set to text form.
    return Type == displaytype::Distribution && Behaviours.FreqKind == valuemode::TextForm;
}

std::string QstGraphCompose::GetItemTitle() const
{
    return QuestionTitle(Behaviours, Question);
}

// The title of one question is its item title in any case, which knows the set's own title for one without text.
bool QstGraphCompose::UsesCustomTitle() const
{
    // A distribution is not among these types, so it takes the item title even when custom titles
    // are switched on.
    return Behaviours.CustomTitles &&
           (Type == displaytype::Averages || Type == displaytype::Spread || Type == displaytype::CorrectByGroup);
}

std::string QstGraphCompose::GetCustomTitle() const
{
    // Types without a title of their own fall to AllPolls; of those that UsesCustomTitle lets
    // through, that is Averages.
    const int title = Type == displaytype::Spread           ? GraphTitle::Variability
                      : Type == displaytype::CorrectByGroup ? GraphTitle::PercentCorrect
                                                            : GraphTitle::AllPolls;
    return QuestionGraphTitle(Behaviours, title).Text.Str();
}

void QstGraphCompose::FillFrqGraph(SingleBarDef& graph)
{
    // Without statistics the graph is left untouched and Valid is not set, by which the caller can
    // tell that nothing was filled. FillSubGraph does the same.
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
    // The raw sums of each group are turned into averages first. GraphStatToValue wants a spread
    // measure as well, but only the averages are used, so the choice of Diversity has no effect on
    // the bars.
    graph.SetUpBars(Question.Choice, Group,
                    GraphStatToValue({}, *Second.Statistics, SpreadMeasure::Diversity).Averages);
    graph.Valid = true;
}

using QstGraphBuilder = GraphBuilderOf<QstGraphCompose, QstSetDocument>;

} // namespace

std::unique_ptr<Builder> QstSetDocument::CreateBuilder(int kind)
{
    // The measure is read from the behaviours at this moment and handed over along with the kind,
    // from which MakeBuilder chooses what to make.
    return MakeBuilder<QstGraphBuilder>(*this, kind, SpreadMeasure(Behaviors.DataDisplayMode));
}
