/*
 * Holds the fixed descriptions from which TableBuilder makes its tables. GetTableProperties maps a
 * kind of report to its layout: title, columns, way of filling and the records it needs. ColumnOf
 * then gives the header and format of each column that a layout names. Both look things up in
 * static tables that are built on the first call and not changed afterwards.
 */
#include "info/reports/building/table_layouts.h"

StatColumn ColumnOf(eStatColumnDesc column)
{
    using Column = eStatColumnDesc;
    using Label = eStatDecorLbl;
    // Quoted marks a column as text, which WidenForFigures leaves at its width. Columns of plain
    // figures go without it and can grow; RawScore has words between its figures and therefore
    // gets a fixed 20.
    constexpr unsigned right = RptColDesc::Right, centred = RptColDesc::Centred, text = RptColDesc::Quoted;
    static const std::map<Column, StatColumn> columns = {
        {Column::Scale, {Label::Scale, {5, right}}},
        {Column::Responses, {Label::Responses, {5, right}}},
        {Column::Abstentions, {Label::Abstentions, {5, right}}},
        {Column::Average, {Label::Average, {5, right}}},
        {Column::Diversity, {Label::Diversity, {4, right}}},
        {Column::Consensus, {Label::Consensus, {4, right}}},
        {Column::Deviation, {Label::Deviation, {6, right}}},
        {Column::Variance, {Label::Variance, {6, right}}},
        {Column::Reference, {Label::Reference, {5, centred}}},
        {Column::Active, {Label::Active, {7, centred | text}}},
        {Column::Address, {Label::Address, {8, centred}}},
        {Column::Port, {Label::Port, {6, centred}}},
        {Column::Weight, {Label::Weight, {7, centred}}},
        {Column::Export, {Label::Export, {7, centred | text}}},
        {Column::Self, {Label::Self, {4, text}}},
        {Column::Score, {Label::Score, {10, right}}},
        {Column::RawScore, {Label::RawScore, {20, right | text}}},
        {Column::CorrectKeys, {Label::Correct, {10, right}}},
        {Column::ClassScore, {Label::ClassScore, {10, right}}},
        {Column::Name, {Label::None, {RptColDesc::Rest, text}}},
        {Column::Blank, {Label::None, {RptColDesc::Rest, text}}},
        {Column::Setting, {Label::None, {65, text}}},
        {Column::Value, {Label::None, {RptColDesc::Rest, text}}},
        {Column::Spacer, {Label::None, {3, text}}},
    };
    // Key columns have no entry in the map. Their labels are computed, so those from FirstKey on
    // must be consecutive and in the order of the keys: column 3 takes the label three after
    // FirstKey.
    if (column <= Column::LastKey)
        return {Label(int(Label::FirstKey) + int(column)), {5, right}};
    // Every column behind the keys needs an entry above, as `at` throws for one that is missing.
    return columns.at(column);
}

const TableProp* GetTableProperties(RptReportTable kind)
{
    using enum eStatColumnDesc;
    using Titled = eReportDecorLbl;
    using Rows = TableProp::Rows;
    // Diversity is a placeholder here, which ChooseColumns exchanges for the chosen measure. The
    // key columns are not listed either, because their number depends on the criteria. Rows are
    // named by level 0, the default.
    static const TableProp averages{.Title = Titled::DataTables,
                                    .Columns = {Name, Scale, Responses, Abstentions, Average, Diversity},
                                    .KeyColumns = true,
                                    .SubTables = true,
                                    .Stats = true};
    // Needs the vote of a participant besides the statistics, so Build rejects steps that name
    // none. As a handout it leaves the outermost level out of the names above its sub-tables.
    static const TableProp feedback{.Title = Titled::DataTables,
                                    .Columns = {Name, Self, Responses, Abstentions, Average, Diversity},
                                    .KeyColumns = true,
                                    .SubTables = true,
                                    .Stats = true,
                                    .Votes = true,
                                    .Handout = true};
    // Rows are named by level 1 instead of 0, so the names above a sub-table begin at level 2.
    static const TableProp cumulative{.Title = Titled::CumulativeCriteria,
                                      .Columns = {Name, Average},
                                      .KeyColumns = true,
                                      .NameLevel = 1,
                                      .SubTables = true,
                                      .Stats = true,
                                      .Cumulative = true};
    // Stands after the three layouts above because it copies them while it is built. Kinds that
    // share a layout differ in nothing that is set here. A flag left out is false, a missing Fill
    // means one row per step, and a missing NameLevel means level 0.
    static const std::map<RptReportTable, TableProp> tables = {
        {RptReportTable::General, averages},
        {RptReportTable::Diversity, averages},
        {RptReportTable::SubGroups, averages},
        {RptReportTable::Frequencies, averages},
        {RptReportTable::Feedback, feedback},
        {RptReportTable::DiversityFeedback, feedback},
        {RptReportTable::Cumulative, cumulative},
        {RptReportTable::CumulativeBySubGroup, cumulative},
        {RptReportTable::Roster,
         {.Title = Titled::Roster,
          .Columns = {Reference, Spacer, Name, Active, Address, Port, Weight, Export},
          .SubTables = true}},
        {RptReportTable::Membership,
         {.Title = Titled::Membership, .Fill = Rows::Members, .Columns = {Name}, .SubTables = true}},
        {RptReportTable::QuizByParticipant,
         {.Title = Titled::ClassReport,
          .Fill = Rows::ScoreOfParticipant,
          .Columns = {Reference, Spacer, Name, RawScore, Score},
          .NameLevel = 1,
          .Votes = true}},
        {RptReportTable::QuizClass,
         {.Title = Titled::ClassReport,
          .Fill = Rows::ScoreOfQuestion,
          .Columns = {Name, Score, Responses, Abstentions},
          .KeyColumns = true,
          .NameLevel = 1,
          .Stats = true,
          .Votes = true}},
        {RptReportTable::QuizFeedback,
         {.Title = Titled::StudentReport,
          .Fill = Rows::QuizFeedback,
          .Columns = {Name, Self, CorrectKeys, ClassScore},
          .Votes = true,
          .Handout = true}},
        {RptReportTable::Behaviors, {.Title = Titled::Behaviors, .Fill = Rows::Behaviors, .Columns = {Setting, Value}}},
    };
    const auto found = tables.find(kind);
    // The pointer leads into the static map and stays valid between calls, so TableBuilder can
    // keep it without owning it.
    return found == tables.end() ? nullptr : &found->second;
}
