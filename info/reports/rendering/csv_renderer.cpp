/*
 * Appends composites of tables to one string as lines of comma-separated fields, going down from
 * composite to table, row and field, with each helper adding to the same text.
 */
#include "info/reports/rendering/csv_renderer.h"

namespace {

constexpr char Quote = '"', Separator = ',', LineEnd = '\n';

void WriteField(std::string& text, const std::string& field, bool quoted)
{
    // A field is put between quotes when its column asks for it or when it holds a comma. Quotes
    // inside are then doubled: a"b,c becomes "a""b,c".
    if (!quoted && field.find(Separator) == std::string::npos) {
        text += field;
        return;
    }
    text += Quote;
    for (char letter : field)
        text.append(letter == Quote ? 2 : 1, letter);
    text += Quote;
}

// A missing cell has no separator either.
void WriteRow(std::string& text, const RptRow& row, const std::vector<RptColDesc>& columns)
{
    for (size_t column = 0; column < row.size(); ++column) {
        if (!row[column])
            continue;
        // `columns` is indexed by the cell's place, so it needs an entry for each cell that is
        // present.
        WriteField(text, *row[column], columns[column].Flags & RptColDesc::Quoted);
        if (column + 1 < row.size())
            text += Separator;
    }
    text += LineEnd;
}

void WriteTable(std::string& text, const TableData& table)
{
    for (const RptRow& row : table.Rows)
        WriteRow(text, row, table.Columns);
}

void WriteComposite(std::string& text, const TableComposite& table)
{
    if (table.Columns.empty())
        return;
    if (!table.OwnerName.empty())
        WriteRow(text, {table.OwnerName}, {RptColDesc()});
    WriteTable(text, table.Heading);
    if (!table.HideHeaders)
        WriteRow(text, table.Headers, std::vector<RptColDesc>(table.Headers.size()));
    for (const SubTable& part : table.Parts) {
        WriteTable(text, part.Decorator);
        WriteTable(text, part.Data);
        text += LineEnd;
    }
}

} // namespace

bool CsvRenderer::Write(std::string& text)
{
    // Rewinds first, so the position left by earlier use does not matter. Afterwards it stands
    // behind the last composite.
    for (At = {}; !IsDone(); ++At.Composite)
        WriteComposite(text, Current());
    return At.Composite > 0;
}
