/*
 * Builds the roster sheet and carries people between records and cells. Build lays out rows and
 * columns from a table, Show and ShowChanges write a person as texts, and ReadPeople turns the
 * texts back into fields. The order of the columns ties these together: the table, the texts and
 * ParColumn must agree. The pane also passes questions from its cells up to the view.
 */
#include "app/roster/views/par_grid.h"

#include "app/roster/views/par_cells.h"
#include "core/app/base_app.h"

#include <array>
#include <cstdlib>

namespace text {
constexpr uint32_t NameColumn = 19404, ActiveColumn = 19405, AddressColumn = 19406, WeightColumn = 19407;
constexpr uint32_t PortColumn = 19408, ExportColumn = 19409, NumberThereColumn = 19410, SubMeetingColumn = 19411;
} // namespace text

namespace {

constexpr int RowHeight = 18;

// In the order of ParColumn.
constexpr struct
{
    // A ConsolidatedHeader of 0 leaves the column as it is in a consolidated roster. Any other
    // value replaces the header there and makes the column read-only.
    uint32_t Header, ConsolidatedHeader;
    int Width;
    CellType Cells;
} ColumnTable[] = {
    {text::NameColumn, 0, 160, parcell::Name},
    {text::ActiveColumn, 0, 70, parcell::Check},
    {text::AddressColumn, text::NumberThereColumn, 70, parcell::Address},
    {text::WeightColumn, 0, 70, parcell::Weight},
    {text::PortColumn, text::SubMeetingColumn, 70, parcell::Port},
    {text::ExportColumn, 0, 70, parcell::Check},
};

// The array takes its size from ColumnTable, but the order is kept by hand. Flags are reduced to
// "0" or "1", the texts that check cells work with, so an Active of -1 shows as "1".
std::array<std::string, std::size(ColumnTable)> TextsOf(const tWPARTICIPANT0x02_tag& person)
{
    return {person.Name.Str(),
            std::to_string(person.Active != 0),
            std::to_string(person.Address),
            std::to_string(person.Weight),
            std::to_string(person.Port),
            std::to_string(person.Selected != 0)};
}

} // namespace

void ParGridPane::RegisterControls()
{
    for (std::unique_ptr<CellControl>& control : MakeParCellControls(*this))
        Controls.Register(std::move(control));
    GridPane::RegisterControls();
}

void ParGridPane::Build(size_t rows, bool consolidated)
{
    DeferLayout(true);
    for (int row = 0; row < int(rows); ++row)
        AddRow(row, std::to_string(row + 1), RowHeight);
    for (const auto& column : ColumnTable) {
        // The count before adding is the index of the next column, so columns land in table order.
        const int index = Columns().Count();
        const bool fixed = consolidated && column.ConsolidatedHeader;
        AddCol(index, GetString(fixed ? column.ConsolidatedHeader : column.Header), column.Width, column.Cells,
               index + 1);
        if (fixed)
            SetColReadOnly(index, true);
    }
    DeferLayout(false);
}

void ParGridPane::AddPerson(const tWPARTICIPANT0x02_tag& person, size_t row)
{
    // Rows count from 0 and their labels from 1.
    AddRow(int(row), std::to_string(row + 1), RowHeight);
    Show(person, row);
}

// Fills rows that are already there; it adds none, so Build or AddPerson must have made them.
void ParGridPane::ShowPeople(std::span<const tWPARTICIPANT0x02_tag> people)
{
    DeferLayout(true);
    for (size_t row = 0; row < people.size(); ++row)
        Show(people[row], row);
    DeferLayout(false);
}

void ParGridPane::Show(const tWPARTICIPANT0x02_tag& person, size_t row)
{
    const auto texts = TextsOf(person);
    for (size_t column = 0; column < texts.size(); ++column)
        SetData(ParCell(ParColumn(column), row), texts[column]);
}

// Writes only the cells whose value differs between the two records and is not shown yet. If a
// weight goes from 1 to 5 and the cell already reads "5", nothing is set. A field that did not
// change keeps whatever its cell holds.
void ParGridPane::ShowChanges(const tWPARTICIPANT0x02_tag& before, const tWPARTICIPANT0x02_tag& now, size_t row)
{
    const auto old = TextsOf(before), texts = TextsOf(now);
    for (size_t column = 0; column < texts.size(); ++column)
        if (const GridCell cell = ParCell(ParColumn(column), row);
            texts[column] != old[column] && texts[column] != GetData(cell)) // setting it would end an edit there
            SetData(cell, texts[column]);
}

// Overwrites six fields of each person and leaves the rest of the record alone. The sheet needs a
// row for every person in the span.
void ParGridPane::ReadPeople(std::span<tWPARTICIPANT0x02_tag> people) const
{
    for (size_t row = 0; row < people.size(); ++row) {
        tWPARTICIPANT0x02_tag& person = people[row];
        person.Name = GetData(ParCell(ParColumn::Name, row));
        person.Active = int16_t(NumberIn(ParColumn::Active, row));
        person.Address = int16_t(NumberIn(ParColumn::Address, row));
        // An emptied weight or port is read as 1; the other numbers become 0.
        person.Weight = int16_t(NumberIn(ParColumn::Weight, row, 1));
        person.Port = int16_t(NumberIn(ParColumn::Port, row, 1));
        person.Selected = int16_t(NumberIn(ParColumn::Export, row));
    }
}

int ParGridPane::NumberIn(ParColumn column, size_t row, int whenEmpty) const
{
    const std::string number = GetData(ParCell(column, row));
    // The default applies to empty text only. Since atoi stops at the first character that is no
    // digit, "12a" gives 12 and "abc" gives 0.
    return number.empty() ? whenEmpty : std::atoi(number.c_str());
}

// The view is expected two levels up, as the parent of the pane's parent. Any answer but 0 counts
// as yes.
bool ParGridPane::AskView(uint32_t message) const
{
    return Parent()->Parent()->Send(message) != 0;
}
