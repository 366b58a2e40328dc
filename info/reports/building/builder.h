#pragma once
// Makes what one item of a report shows, from the records of a tool's document. A BuildController queues the steps of
// one segment, a table or a series of graphs, and has it built; a builder that needs no steps is just run once.

#include "core/util/meeting/choice_keys.h"
#include "info/datafiles/results/graph_records.h"
#include "info/reports/building/build_desc.h"
#include "info/reports/rendering/render_data.h"
#include "info/reports/report_heading.h"
#include "info/reports/settings/decor_labels.h"
#include "info/reports/settings/rotation_levels.h"
#include "records/agenda.h"
#include "records/question.h"

#include <memory>
#include <optional>

class ReportSource;
class ToolSetDoc;

// What a document's CreateBuilder is asked for.
namespace builderkind {
inline constexpr int Table = 1, Graph = 2, Screen = 3;
}

struct BuildOptions
{
    bool UseDataDate = false; // the header has the date of the last vote
    bool Color = false;
    bool CurrentGraph = false; // only the graph that the document shows
    bool DualAxis = false;
    int VerticalCriterion = BuildDesc::None;
};

// The records of the step that was loaded last. What a step does not name stays as it was.
struct StepRecords
{
    StepRecords();

    tWPARTICIPANT0x02_tag Participant;
    tWQUESTION0x01_tag Group, Question;
    int SubGroup = 0;
    tWSTEM0x01_tag Stem;
    int ListPosition = -1;
    ChoicePrompt Criterion;
    tWSUBSETNAME0x02_tag Subset;
    bool SubsetActive = false;
    tWAGNTOPIC0x01_tag Topic;
    std::string TopicNote, TopicSettings;
    KeyRange Keys{0, 10};
    GraphRecord Stats;
    int16_t Response = NoVote; // of the participant
};

class Builder
{
public:
    explicit Builder(ToolSetDoc& document);
    virtual ~Builder();

    BuildOptions Options;
    RotationLevels Levels{};
    virtual void SetTableType(RptReportTable) {}
    virtual void SetGraphType(RptGraphTable) {}
    virtual void SetScreenType(RptScreenDef) {}

    // How it wants its steps.
    virtual bool RequiresIds() const { return true; }
    virtual bool IsMultiSegment() const { return false; }       // else all steps are one segment
    virtual bool IsCascade() const { return false; }            // tier after tier, not nested
    virtual bool IsParticipantHandout() const { return false; } // each participant's pages begin anew
    virtual bool IsCumulative() const { return false; }
    virtual bool IsItemSortedByCrit() const;
    virtual bool AllowSubGroups() const { return false; }
    virtual bool AllowGrpDisplay() const { return false; } // groups are what is graphed
    virtual int GetTriggerLevel() const;                   // a segment ends when this level, or one outside it, moves

    virtual void Begin();
    void SubmitParameters(const BuildDesc& step) { Steps.push_back(step); }
    virtual bool Build() { return true; } // the queued steps; false when it made nothing
    void FlushSettings();                 // ends the segment
    virtual void CompleteParHandout() { Commit(); }
    virtual void End();

    std::unique_ptr<RenderData> DetachRenderData() { return std::move(Data); }
    const ReportHeading& GetHeading() const { return Heading; }

protected:
    static constexpr unsigned WithStats = 2, WithVote = 4;

    virtual eReportDecorLbl GetTitleLabel() const { return eReportDecorLbl::None; }
    virtual void Commit() {} // hands over the composite that is being filled

    void PrepareBuild();
    // The answer is that of the last thing that the step names.
    bool LoadRecords(const BuildDesc& step);
    bool IsMemberOfSubset() const;
    bool LoadInSubset(const BuildDesc& step) { return LoadRecords(step) && IsMemberOfSubset(); }
    const std::string& Label(eReportDecorLbl label) const { return ReportLabels->GetLabelText(label); }
    const std::string& Label(eStatDecorLbl label) const { return StatLabels->GetLabelText(label); }

    ToolSetDoc& Document;
    const int Tool;
    std::unique_ptr<ReportSource> Source;
    unsigned LoadMask = WithStats;
    std::vector<BuildDesc> Steps;
    StepRecords Loaded;
    std::string Title, OwnerName;
    std::unique_ptr<RenderData> Data;

private:
    void PrepareLabels();
    bool LoadItem(int id);
    bool LoadCriterion(int id);
    bool LoadSubset(int id);
    bool LoadStats(const BuildDesc& step);
    bool LoadParticipantVote(const BuildDesc& step);
    void CreateCumulative();
    GraphRecordContainer CalcCumulative();

    std::shared_ptr<const ReportDecorLabels> ReportLabels = ReportDecorLabels::GetInstance();
    std::shared_ptr<const StatDecorLabels> StatLabels = StatDecorLabels::GetInstance();
    ReportHeading Heading;
    std::map<int, GraphRecord> Cumulative; // of this segment, by item
};

// A builder of one kind of composite.
template <class CompositeType>
class CompositeBuilder : public Builder
{
public:
    using Builder::Builder;

protected:
    bool HasComposite() const { return Open.has_value(); }
    CompositeType& CurrentComposite()
    {
        if (!Open) {
            Open = CompositeType();
            Open->Title = Title;
            Open->OwnerName = OwnerName;
        }
        return *Open;
    }

    void Commit() override
    {
        if (!Open)
            return;
        if (!Data)
            Data = std::make_unique<RenderContainer<CompositeType>>();
        static_cast<RenderContainer<CompositeType>&>(*Data).Composites.push_back(std::move(*Open));
        Open.reset();
    }

private:
    std::optional<CompositeType> Open;
};
