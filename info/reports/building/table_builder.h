#pragma once
// Makes the tables of a report. A tool that has nothing to add uses it as it is.

#include "info/reports/building/builder.h"
#include "info/reports/building/table_layouts.h"

// How a quiz was answered.
struct ScoreDefinition
{
    int Correct = 0, Answered = 0;

    // Bit k of `correctKeys`: key k is correct. Without any, and without a vote, nothing counts.
    void CalcScore(int correctKeys, int response);
};
bool IsCorrectAnswer(int correctKeys, int response);

class TableBuilder : public CompositeBuilder<TableComposite>
{
public:
    // `measure`: what the column of the spread shows.
    explicit TableBuilder(ToolSetDoc& document, SpreadMeasure measure = SpreadMeasure::Diversity);

    void SetTableType(RptReportTable kind) override;
    bool RequiresIds() const override { return !Fills(TableProp::Rows::Behaviors); }
    bool IsMultiSegment() const override { return Table && Table->SubTables; }
    bool IsParticipantHandout() const override { return Table && Table->Handout; }
    bool IsCumulative() const override { return Table && Table->Cumulative; }
    bool AllowSubGroups() const override { return true; }
    bool Build() override;

protected:
    eReportDecorLbl GetTitleLabel() const override { return Table->Title; }
    void Commit() override;

private:
    bool Fills(TableProp::Rows rows) const { return Table && Table->Fill == rows; }
    void ChooseColumns();
    TableComposite& MainTable();
    SubTable NewSubTable() const;
    void FillSubTable(TableData& table);
    TableData CreateSubDecorator() const;

    // table_cells.cpp: of the records that are loaded
    RptRow FillRow(const ScoreDefinition& score = {}) const;
    std::string CellText(eStatColumnDesc column, const ScoreDefinition& score) const;
    std::string StatisticsCell(eStatColumnDesc column) const;
    std::string NameOf(RptRotationObj kind) const;
    eStatDecorLbl LabelOf(RptRotationObj kind) const;

    // table_fills.cpp
    void CreateMembershipSubTable(TableData& table);
    void CreateQuizSummary(TableData& table, int BuildDesc::*row);
    bool CreateQuizParFeedback();
    void CreateBehaviorSubTable(TableData& table);

    SpreadMeasure Measure;
    const TableProp* Table = nullptr;
    std::vector<eStatColumnDesc> Columns; // with those of the keys
};
