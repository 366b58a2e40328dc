// What a group set adds to the making of reports.

#include "app/common/data/tool_builders.h"
#include "app/group/data/grp_document.h"
#include "app/group/graph/group_bars.h"
#include "info/pollscreens/graphs/graph_compose.h"

namespace {

class GrpGraphCompose : public GraphCompose
{
public:
    explicit GrpGraphCompose(const GrpSetDocument& groupSet) : Behaviors(groupSet.Behaviors) {}

    void GetItemRecords(tWSTEM0x01_tag* item, tWCHOICE0x04_tag* choice, tWPROMPT0x01_tag* prompt) const override
    {
        if (item)
            *item = Question.Stem;
        if (choice)
            *choice = Question.Choice;
        if (prompt)
            *prompt = Question.Prompt;
    }

    bool ShowsQuestion() const override
    {
        return Type == displaytype::Distribution && Behaviors.FreqKind == valuemode::TextForm;
    }

protected:
    std::string GetItemTitle() const override { return GroupGraphTitle(Behaviors, Question); }
    std::string GetCustomTitle() const override { return GetTitleText(Behaviors); }
    bool UsesCustomTitle() const override { return UsesTitleText(Behaviors); }
    std::string GetAxisLabelName(GraphAxis) const override { return Question.Name.Str(); }
    int GetDefaultPerCnt() const override { return Behaviors.FreqMode; }

    void FillFrqGraph(SingleBarDef& graph) override
    {
        if (!Second.Statistics)
            return;
        SetUpGroupBars(graph, Behaviors, Question, *Second.Statistics, Counts);
        graph.Valid = true;
    }

private:
    const tWGMDBEHAVIORS0x02_tag& Behaviors;
};

using GrpGraphBuilder = GraphBuilderOf<GrpGraphCompose, GrpSetDocument>;

} // namespace

std::unique_ptr<Builder> GrpSetDocument::CreateBuilder(int kind)
{
    return MakeBuilder<GrpGraphBuilder>(*this, kind, SpreadMeasure::Diversity);
}
