#pragma once
// Makes the graphs of a report. A tool brings the composer that fills them.

#include "info/reports/building/builder.h"
#include "info/reports/building/screen_styles.h"

class GraphCompose;

class GraphBuilder : public CompositeBuilder<GraphComposite>
{
public:
    explicit GraphBuilder(ToolSetDoc& document);
    ~GraphBuilder() override;

    void SetGraphType(RptGraphTable kind) override;
    bool RequiresIds() const override { return !Options.CurrentGraph; }
    bool IsMultiSegment() const override { return IsCumulative() || ShowsPages(); }
    bool IsParticipantHandout() const override;
    bool IsCumulative() const override;
    bool AllowSubGroups() const override;
    bool AllowGrpDisplay() const override;

    void Begin() override;
    bool Build() override;
    void End() override;

protected:
    virtual std::unique_ptr<GraphCompose> CreateComposer() = 0; // once for a report

    eReportDecorLbl GetTitleLabel() const override;

private:
    // What one axis of a graph shows: an item, or a page of them.
    struct AxisRecords
    {
        ChoicePrompt Criterion;
        GraphRecordContainer Records;
    };

    bool IsDual() const;
    int BuildType() const;
    bool ShowsPages() const;
    void AddGraphRecord(AxisRecords& axis) const;
    void CreateGraph(AxisRecords axis, BuildDesc step);
    void SetupCore();
    void SetAxis(const AxisRecords& axis, bool vertical);
    void SetCumulativeQuestion();
    void CreateSingleAxisGraph(const AxisRecords& axis);
    void CreateDualAxisGraph(const AxisRecords& vertical, const AxisRecords& horizontal);
    void BuildCurrentGraph();
    void Add(GraphData graph);

    RptGraphTable Kind = RptGraphTable::Averages;
    int ComposerType = 0;
    std::unique_ptr<GraphCompose> Composer;
    std::optional<ScreenStyles> Styles;
    std::map<BuildDesc, AxisRecords> Waiting; // the first criterion of a plot, until its second one comes
    int Made = 0;
};
