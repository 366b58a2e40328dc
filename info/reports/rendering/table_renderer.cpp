/*
 * Puts the sub-tables of a report on pages, one page for each call of Render. A call writes the
 * heading and column headers, then goes on from the row where the last call stopped, which At
 * keeps. It returns true when rows are left for another page and false after the last one.
 * TablePage holds the free area and moves its top down as rows are put. Heights come from the
 * font, not from the context, so a run without a context breaks the pages at the same rows.
 */
#include "info/reports/rendering/table_renderer.h"

#include "info/reports/rendering/report_font.h"

namespace {

constexpr TColor Shade{224, 224, 224};

// The width set aside for one character: a fifth more than the font's average, so an average of
// 100 gives 120. Column widths are multiples of it.
int UnitOf(const TFont& font)
{
    const int average = MetricsOf(font).AverageWidth;
    return average + average / 5;
}

int CharactersOf(const std::vector<RptColDesc>& columns)
{
    int characters = 0;
    for (const RptColDesc& column : columns)
        characters += std::max(column.Width, 0);
    return characters;
}

// A table that is too wide for the paper gets a smaller font, so that a fifth of the width is left for its names.
TFont FittedFont(TFont font, const std::vector<RptColDesc>& columns, int width)
{
    const int needed = CharactersOf(columns) * UnitOf(font), room = width - width / 5;
    // With a width of 10000 the room is 8000; columns that need 12000 get two thirds of the font
    // height. As needed is above a positive room, the division never meets zero.
    if (needed > room && room > 0)
        font.Height = MulDiv(font.Height, room, needed);
    return font;
}

// Lays rows one below the other, and draws them when it has a context.
class TablePage
{
public:
    // The font is kept by reference and must outlive the page.
    TablePage(TDC* dc, const TFont& font, const TRect& area) : DC(dc), Font(font), Free(area) {}

    bool Fits(int height) const { return height <= Free.Height(); }
    void Skip(int height) { Free.top += height; }

    // At least one line high, even for an empty row. The tallest wrapped cell decides; cells
    // without a value or a visible column do not count.
    int HeightOf(const RptRow& row, const std::vector<RptColDesc>& columns) const
    {
        const std::vector<TRect> boxes = Boxes(columns);
        int height = MetricsOf(Font).Height;
        for (size_t i = 0; i < row.size(); ++i)
            if (row[i] && !boxes[i].IsEmpty())
                height = std::max(height, MeasureText(Font, *row[i], boxes[i].Width(), StyleOf(columns[i])).cy);
        return height + MetricsOf(Font).ExternalLeading;
    }

    int HeightOf(const TableData& table) const
    {
        int height = 0;
        for (const RptRow& row : table.Rows)
            height += HeightOf(row, table.Columns);
        return height;
    }

    // Boxes are indexed by cell, so a row must not have more cells than there are columns. Without
    // a context nothing is drawn, but the free area shrinks all the same.
    void Put(const RptRow& row, const std::vector<RptColDesc>& columns, int height, VertAlign align = VertAlign::Top)
    {
        const std::vector<TRect> boxes = DC ? Boxes(columns) : std::vector<TRect>();
        for (size_t i = 0; DC && i < row.size(); ++i) {
            if (!row[i] || row[i]->empty() || boxes[i].IsEmpty())
                continue;
            TextBox style = StyleOf(columns[i]);
            style.Vertical = align;
            DC->DrawText(*row[i], {boxes[i].left, Free.top, boxes[i].right, Free.top + height}, style);
        }
        Skip(height);
    }

    void Put(const TableData& table)
    {
        for (const RptRow& row : table.Rows)
            Put(row, table.Columns, HeightOf(row, table.Columns));
    }

    // Leaves the free area as it is, and has to come before the row's text, which it would
    // otherwise cover.
    void Fill(int height)
    {
        if (DC)
            DC->FillRect({Free.left, Free.top, Free.right, Free.top + height}, Shade);
    }

    void Rule()
    {
        if (DC)
            DrawRule(*DC, Free.left, Free.right, Free.top);
    }

private:
    static TextBox StyleOf(const RptColDesc& column)
    {
        return {.Horizontal = column.Flags & RptColDesc::Right     ? TextAlign::Right
                              : column.Flags & RptColDesc::Centred ? TextAlign::Center
                                                                   : TextAlign::Left,
                .WordBreak = true,
                .Clip = false};
    }

    std::vector<TRect> Boxes(const std::vector<RptColDesc>& columns) const
    {
        const RptColDesc* rest = nullptr;
        for (const RptColDesc& column : columns)
            rest = column.Width == RptColDesc::Rest ? &column : rest;
        const int characters = CharactersOf(columns), unit = UnitOf(Font);
        std::vector<TRect> boxes;
        boxes.reserve(columns.size());
        int left = Free.left;
        for (const RptColDesc& column : columns) {
            // With 10000 free, a unit of 100 and widths of 0, 10, 0 and 20, the last 0 gets 7000
            // and the first gets no width, so its cells are skipped.
            const int width = &column == rest ? Free.Width() - characters * unit : std::max(column.Width, 0) * unit;
            const int gap = &column == rest ? unit : 0; // a long text stays clear of its neighbour
            boxes.emplace_back(left, 0, left + width - gap, 1);
            left += width;
        }
        return boxes;
    }

    TDC* DC;
    const TFont& Font;
    TRect Free;
};

void PutHeaders(TablePage& page, const TableComposite& table, int lineHeight)
{
    page.Put(table.Heading);
    if (table.HideHeaders || table.Columns.empty())
        return page.Skip(lineHeight);
    page.Put(table.Headers, table.Columns, page.HeightOf(table.Headers, table.Columns), VertAlign::Bottom);
    page.Rule();
    page.Skip(lineHeight / 8);
}

} // namespace

TableRenderer::TableRenderer(const LOGFONT& font, TableLines lines) : Font(ReportFont(font)), Lines(lines) {}

// A sub-table's decorator goes only where its next row fits too. The first row of a page is always put there, whatever
// its height, or the report would never end.
bool TableRenderer::Render(TDC* dc, const TRect& cell)
{
    const TFont font = FittedFont(Font, Current().Columns, cell.Width());
    const int line = LineHeightOf(font);
    if (dc) {
        dc->SetFont(font);
        dc->SetTextColor(TColor::Black);
        dc->ClipTo(cell.Grown(line, line / 2));
    }
    TablePage page(dc, font, cell);
    PutHeaders(page, Current(), line);
    for (bool first = true;; first = false) {
        const auto& [decorator, table] = CurrentPart();
        const RptRow* row = size_t(At.Step) < table.Rows.size() ? &table.Rows[size_t(At.Step)] : nullptr;
        const bool decorated = (first || At.Step == 0) && !decorator.Rows.empty();
        const int height = row ? page.HeightOf(*row, table.Columns) : 0;
        // A row of 300 with a decorator of 480 and a line of 240 needs 1020 free. Returning here
        // leaves At on this row, which then opens the next page.
        if (!first && !page.Fits(height + (decorated ? line + page.HeightOf(decorator) : 0)))
            return true;

        if (decorated) {
            page.Skip(line);
            page.Put(decorator);
        }
        if (row) {
            // Parity follows the row's place in its sub-table, not on the page, so the stripes
            // carry on over a page break.
            if (Lines == TableLines::AlternatingGrey && At.Step % 2 == 0)
                page.Fill(height);
            page.Put(*row, table.Columns, height);
            if (Lines == TableLines::Solid)
                page.Rule();
        }
        if (size_t(++At.Step) >= table.Rows.size() && !IncrementItem())
            return false;
    }
}
