/*
 * Builds report tables from a layout that GetTableProperties supplies. SetTableType picks the
 * layout and what must be loaded; Build then settles the columns, fills one sub-table and appends
 * it to the main table, which is created on first need. Quiz feedback takes its own path, with one
 * committed table per participant. Columns has to be settled before any row, header or sub-table
 * is made, as all of them follow its order. Commit adjusts the widths once the rows are known.
 */
#include "info/reports/building/table_builder.h"

#include "info/reports/building/report_source.h"

#include <algorithm>

namespace {

constexpr int KeyColumns = int(eStatColumnDesc::LastKey) + 1;

// Figures are never broken into lines. The tables below each other have the same columns.
void WidenForFigures(TableComposite& table)
{
    for (size_t column = 0; column < table.Columns.size(); ++column) {
        int& width = table.Columns[column].Width;
        // Quoted text keeps the width of its layout, as does a column without a positive width.
        if (width <= 0 || table.Columns[column].Flags & RptColDesc::Quoted)
            continue;
        for (const SubTable& part : table.Parts)
            for (const RptRow& row : part.Data.Rows)
                width = std::max(width, int(row[column].value_or("").size()) + 1);
    }
    for (SubTable& part : table.Parts)
        part.Data.Columns = table.Columns;
}

} // namespace

TableBuilder::TableBuilder(ToolSetDoc& document, SpreadMeasure measure) : CompositeBuilder(document), Measure(measure)
{
    TableBuilder::SetTableType(RptReportTable::General);
}

void TableBuilder::SetTableType(RptReportTable kind)
{
    // A kind without a layout leaves Table null and the mask 0, and Build then returns false.
    Table = GetTableProperties(kind);
    LoadMask = (Table && Table->Stats ? WithStats : 0) | (Table && Table->Votes ? WithVote : 0);
}

// Only the scores of paired comparisons have a twelfth counter.
void TableBuilder::ChooseColumns()
{
    Columns = Table->Columns;
    const int measure = std::clamp(int(Measure), 0, int(SpreadMeasure::Variance));
    // Relies on the four measures standing next to each other in eStatColumnDesc, in the order of
    // SpreadMeasure: a measure of 2 turns Diversity into Deviation.
    std::ranges::replace(Columns, eStatColumnDesc::Diversity,
                         eStatColumnDesc(int(eStatColumnDesc::Diversity) + measure));
    const int keys = !Table->KeyColumns ? 0 : Source->Criteria().HasPairedCompare() ? KeyColumns : KeyColumns - 1;
    for (int key = 0; key < keys; ++key)
        Columns.push_back(eStatColumnDesc(key));
}

bool TableBuilder::Build()
{
    // A table that needs votes cannot be made from steps that name no participant.
    if (!Table || (Table->Votes && !Steps.empty() && Steps.front().ParticipantId == BuildDesc::None))
        return false;
    ChooseColumns();
    PrepareBuild();
    if (Fills(TableProp::Rows::QuizFeedback))
        return CreateQuizParFeedback();

    SubTable part = NewSubTable();
    FillSubTable(part.Data);
    // A segment without rows still shows its name, unless it has none or lies outside the subset.
    if (part.Data.Rows.empty() && ((IsCumulative() && Steps.empty()) || !IsMemberOfSubset()))
        return false;
    // The names come from Loaded, so they are those of the records loaded last; that is why this
    // follows the filling.
    part.Decorator = CreateSubDecorator();
    MainTable().Parts.push_back(std::move(part));
    return true;
}

void TableBuilder::Commit()
{
    if (HasComposite()) {
        TableComposite& table = CurrentComposite();
        WidenForFigures(table);
        const size_t firstKey = Table->Columns.size();
        for (size_t column = 0; Table->KeyColumns && column < table.Columns.size(); ++column) {
            // All key columns add up in the one heading cell at `firstKey`, whose old width is
            // dropped when the first key is reached. With six columns in front and eleven keys of
            // width 5, cell 6 becomes 55 wide.
            int& width = table.Heading.Columns[std::min(column, firstKey)].Width;
            width = table.Columns[column].Width + (column > firstKey ? width : 0);
        }
    }
    CompositeBuilder::Commit();
}

TableComposite& TableBuilder::MainTable()
{
    // An open table is reused, so headers and heading are set up once and further segments are
    // appended to it.
    if (HasComposite())
        return CurrentComposite();
    TableComposite& table = CurrentComposite();
    table.HideHeaders = Fills(TableProp::Rows::Behaviors);
    table.Columns = NewSubTable().Data.Columns;
    // The header of the name column depends on the level that names the rows, so ColumnOf cannot
    // supply it.
    for (eStatColumnDesc column : Columns)
        table.Headers.push_back(Label(column == eStatColumnDesc::Name ? LabelOf(Levels[size_t(Table->NameLevel)])
                                                                      : ColumnOf(column).Header));
    if (!Table->KeyColumns)
        return table;

    // One text over all key columns. It has a cell for each of the twelve, as exported files show.
    const size_t firstKey = Table->Columns.size();
    constexpr unsigned flags = RptColDesc::Centred | RptColDesc::Quoted;
    // Six columns in front give 18 cells, with the text in cell 6. Those behind it stay without a
    // width, even where a twelfth key column is shown.
    table.Heading.Columns.assign(firstKey + KeyColumns, {RptColDesc::NoWidth, flags});
    RptRow heading(table.Heading.Columns.size(), "");
    heading[firstKey] = Label(eStatDecorLbl::Frequencies);
    table.Heading.AddRow(heading);
    return table;
}

SubTable TableBuilder::NewSubTable() const
{
    SubTable part;
    for (eStatColumnDesc column : Columns)
        part.Data.Columns.push_back(ColumnOf(column).Format);
    return part;
}

void TableBuilder::FillSubTable(TableData& table)
{
    switch (Table->Fill) {
    case TableProp::Rows::Members:
        return CreateMembershipSubTable(table);
    case TableProp::Rows::ScoreOfParticipant:
        return CreateQuizSummary(table, &BuildDesc::ParticipantId);
    case TableProp::Rows::ScoreOfQuestion:
        return CreateQuizSummary(table, &BuildDesc::ItemId);
    case TableProp::Rows::Behaviors:
        return CreateBehaviorSubTable(table);
    default:
        // A step that cannot be loaded or lies outside the subset gives no row.
        for (const BuildDesc& step : Steps)
            if (LoadInSubset(step))
                table.AddRow(FillRow());
    }
}

// The levels outside the one that names the rows, the outermost first. A handout has its participant in the header.
TableData TableBuilder::CreateSubDecorator() const
{
    TableData decorator{.Columns = {ColumnOf(eStatColumnDesc::Name).Format}};
    if (!Table->SubTables)
        return decorator;
    // Finds the end of the levels in use. With names at level 0, levels 1 and 2 in use and level 3
    // None, `end` is 3 and the rows are those of levels 2 and 1; a handout starts at level 1
    // instead.
    size_t end = size_t(Table->NameLevel) + 1;
    while (end < Levels.size() && Levels[end] != RptRotationObj::None)
        ++end;
    for (int level = int(end) - (Table->Handout ? 2 : 1); level > Table->NameLevel; --level) {
        const RptRotationObj kind = Levels[size_t(level)];
        decorator.AddRow(
            {NameOf(kind) + ' ' + Label(kind == RptRotationObj::Subsets ? eStatDecorLbl::Subset : LabelOf(kind))});
    }
    return decorator;
}
