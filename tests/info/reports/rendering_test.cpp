/*
 * Tests how report tables are split over pages, drawn and written as CSV, and how sheets are
 * divided into cells. Part and Table build small tables, and Attach hands them to a renderer,
 * which has nothing to write before that. The table renderer keeps its place in a position hint
 * that both Measure and Draw move forward, so the tests set it back to repeat a page.
 */
#include "info/reports/dialogs/preview_window.h"
#include "info/reports/rendering/csv_renderer.h"
#include "info/reports/rendering/layout_object.h"
#include "info/reports/rendering/report_font.h"
#include "info/reports/rendering/table_renderer.h"
#include "info/reports/settings/print_options.h"

#include <gmock/gmock.h>

using namespace testing;

namespace {

const std::vector<RptColDesc> TwoColumns = {{}, {5, RptColDesc::Right}};
const TSheet Letter{{12240, 15840}, {0, 0, 12240, 15840}};
const TRect Inch{1000, 1000, 1000, 1000};
const LOGFONT Font = PrintOptions().TableFont;

SubTable Part(int rows, std::string caption = {}, std::string name = "Row")
{
    SubTable part{{{RptColDesc()}}, {TwoColumns}};
    if (!caption.empty())
        part.Decorator.AddRow({caption});
    for (int row = 0; row < rows; ++row)
        part.Data.AddRow({name, std::to_string(row)});
    return part;
}

TableComposite Table(std::vector<SubTable> parts)
{
    TableComposite table;
    table.Parts = std::move(parts);
    table.Columns = TwoColumns;
    table.Headers = {"Item", "Avg"};
    return table;
}

void Attach(RenderObject& renderer, std::vector<TableComposite> tables)
{
    auto data = std::make_unique<RenderContainer<TableComposite>>();
    data->Composites = std::move(tables);
    renderer.AttachRenderData(std::move(data));
}

// Where each page begins, on pages with room for the headers and so many lines.
std::vector<PositionHint> PageStarts(std::vector<TableComposite> tables, int lines)
{
    TableRenderer renderer(Font, TableLines::Solid);
    Attach(renderer, std::move(tables));
    const int line = LineHeightOf(ReportFont(Font));
    // One line goes to the headers, and the extra half line must not be enough for another row.
    const TRect cell{0, 0, 3000, (lines + 1) * line + line / 2};
    TBitmap paper({10, 10});
    std::vector<PositionHint> starts;
    // The cap of 100 pages ends the loop even if a renderer stops moving forward. Each page is
    // measured, set back and drawn, and both ways must end at the same row, or a page count would
    // differ from the pages printed.
    while (!renderer.IsDone() && starts.size() < 100) {
        starts.push_back(renderer.GetPositionHint());
        renderer.Measure(cell);
        const PositionHint measured = renderer.GetPositionHint();
        renderer.SetPositionHint(starts.back());
        TMemoryDC dc(paper);
        renderer.Draw(dc, cell);
        EXPECT_EQ(renderer.GetPositionHint(), measured);
    }
    return starts;
}

} // namespace

TEST(TablePages, BreakWhereARowNoLongerFits)
{
    using At = PositionHint;
    // The hints read as table, part and row. Twelve rows at five a page start at 0, 5 and 10, and
    // the second table starts a new page although the third has room left.
    EXPECT_THAT(PageStarts({Table({Part(12)}), Table({Part(1)})}, 5),
                ElementsAre(At{}, At{0, 0, 5}, At{0, 0, 10}, At{1}));
    EXPECT_THAT(PageStarts({Table({Part(3), Part(4, "North")})}, 5), ElementsAre(At{}, At{0, 1}, At{0, 1, 3}))
        << "no caption alone at the foot; it is repeated on the next page";
}

TEST(TablePages, AlwaysEnd)
{
    // A name of twenty line breaks makes a row taller than the page. It must still be passed, one
    // such row to a page, or the pages would never end.
    EXPECT_THAT(PageStarts({Table({Part(2, "North", std::string(20, '\n'))})}, 5), SizeIs(2));
    EXPECT_THAT(PageStarts({Table({}), Table({Part(0, "Nobody"), Part(1)}), Table({Part(0)}), Table({Part(1)})}, 5),
                SizeIs(3));
}

TEST(TablePages, ShadeRowsByTheirNumber)
{
    TableRenderer renderer(Font, TableLines::AlternatingGrey);
    Attach(renderer, {Table({Part(3)})});
    const int line = LineHeightOf(ReportFont(Font));
    // The second round starts again from the first row and must shade the same ones, so the shade
    // has to follow the row number and not a state that flips while drawing.
    for (int again = 0; again < 2; ++again) {
        TBitmap paper({1500, 5 * line});
        {
            TMemoryDC dc(paper);
            renderer.SetPositionHint({});
            renderer.Draw(dc, {{}, paper.Size()});
        }
        for (int row = 0; row < 3; ++row)
            EXPECT_EQ(paper.Pixel({700, (row + 1) * line + line / 2}) == TColor::White, row == 1) << row;
    }
}

TEST(Csv, HasTheBytesThatItsReadersExpect)
{
    TableComposite first = Table({Part(1, "North", "Say \"a, b\""), Part(1)}), second = Table({Part(0)});
    first.OwnerName = "Anna";
    second.HideHeaders = true;
    // An empty cell leaves no comma behind, and "1,3" is quoted because its comma would otherwise
    // split it. The next row has one cell for two columns and is left out.
    second.Parts[0].Data.AddRow({std::nullopt, "1,3"});
    second.Parts[0].Data.AddRow({"too narrow"});
    CsvRenderer renderer;
    std::string text;
    EXPECT_FALSE(renderer.Write(text));
    Attach(renderer, {first, second});
    EXPECT_TRUE(renderer.Write(text));
    EXPECT_EQ(text, "\"Anna\"\n\"Item\",\"Avg\"\n\"North\"\n\"Say \"\"a, b\"\"\",0\n\n\"Row\",0\n\n\"1,3\"\n\n");
}

TEST(PageLayout, DividesWhatMarginsAndGuttersLeave)
{
    // Margins are in thousandths of an inch and sheets in twips, so 1000 becomes 1440. The two
    // gutters leave 9000 by 12000, which six items share as two columns and three rows of 4500 by
    // 4000.
    LayoutObject layout(Letter, Inch, 6);
    EXPECT_EQ(layout.AddGutter(LayoutObject::Side::Top, 960), TRect(1440, 1440, 10800, 2400));
    EXPECT_EQ(layout.AddGutter(LayoutObject::Side::Left, 360), TRect(1440, 2400, 1800, 14400));
    layout.NextItem();
    EXPECT_EQ(layout.Cell(), TRect(6300, 2400, 10800, 6400));
    // An inset of 90 on both sides leaves a width of 4320. At 4:3 the height is 3240, and the
    // other 760 of the cell's 4000 are halved above and below.
    EXPECT_EQ(layout.Figure({1024, 768}), TRect(6390, 2780, 10710, 6020));
    layout.ResetLayout();
    layout.PrevItem();
    EXPECT_TRUE(layout.IsLayoutFull());

    const TSheet wide{{15840, 12240}, {2000, 100, 15000, 12000}};
    // The printable area starts at 2000, beyond the margin of 1440, and wins on the left; on the
    // other sides the margin is the stricter. The 12400 between 2000 and 14400 make two cells side
    // by side.
    EXPECT_EQ(LayoutObject(wide, Inch, 2).Cell(), TRect(2000, 1440, 8200, 10800));
    EXPECT_EQ(LayoutObject(Letter, Inch, 4, 0).Cell(), TRect(6120, 7920, 10800, 14400));
}

TEST(Preview, KeepsTheShapeOfItsSheets)
{
    // Here the height decides: 632 less 16 above and below gives 600, hence a width of 400 at 2:3.
    // In the next case the width decides, and the sheets are centred in the height.
    EXPECT_THAT(LayoutPages({1000, 632}, {200, 300}, 1), ElementsAre(TRect(300, 16, 700, 616)));
    EXPECT_THAT(LayoutPages({448, 900}, {200, 300}, 2),
                ElementsAre(TRect(8, 300, 208, 600), TRect(224, 300, 424, 600)));
}
