/*
 * Splits the items of a report into pages and draws single pages later. Paginate walks the items
 * without a device and notes for each page where its renderers start; PrintPage puts them back
 * there and goes the same way with a device. Both pass through RunPage and RunCells, which is why
 * gutters and cells come out the same. Paginate must run first, since it fills the page list and
 * the figure numbers.
 */
#include "info/reports/rendering/report_pages.h"

#include "info/reports/rendering/report_font.h"

namespace {

constexpr int HeaderLines = 5, FooterLines = 2;

// An item with a partner goes on until both are done.
bool IsDone(const RenderComposite& item)
{
    return item.Renderer->IsDone() && (!item.Partner || item.Partner->IsDone());
}

template <class Action>
void ForRenderers(const RenderComposite& item, Action action)
{
    action(*item.Renderer);
    if (item.Partner)
        action(*item.Partner);
}

// The texts at the sides end in dots rather than run into the one in the middle.
void DrawLine(TDC& dc, const TRect& line, std::string_view left, std::string_view middle, std::string_view right)
{
    const auto draw = [&](std::string_view text, int from, int to, TextAlign align) {
        if (!text.empty())
            dc.DrawText(text, {from, line.top, to, line.bottom},
                        {.Horizontal = align, .SingleLine = true, .Ellipsis = true, .Clip = false});
    };
    const int side = std::max((line.Width() - dc.TextExtent(middle).cx - line.Height()) / 2, 0);
    draw(left, line.left, line.left + side, TextAlign::Left);
    draw(middle, line.left, line.right, TextAlign::Center);
    draw(right, line.right - side, line.right, TextAlign::Right);
}

} // namespace

ReportPages::ReportPages(const PrintOptions& options, const TSheet& sheet, TSize screen,
                         std::vector<RenderComposite> items)
    : Options(options), Paper(sheet), Screen(screen), Items(std::move(items))
{
}

void ReportPages::Paginate(const std::function<void()>& afterEachPage)
{
    Pages.clear();
    FigureCount = 0;
    for (size_t index = 0; index < Items.size(); ++index) {
        RenderComposite& item = Items[index];
        ForRenderers(item, [](RenderObject& renderer) {
            renderer.SetPositionHint({});
            renderer.BeginPagination();
        });
        while (!IsDone(item)) {
            // The positions are noted before RunPage moves them. PageCount still counts just the
            // earlier pages here, so with a first number of 5 the third page is numbered 7.
            Pages.push_back({index, item.Renderer->GetPositionHint(),
                             item.Partner ? item.Partner->GetPositionHint() : PositionHint(),
                             Options.FirstPageNumber + PageCount()});
            RunPage(Pages.back(), nullptr);
            if (afterEachPage)
                afterEachPage();
        }
    }
}

void ReportPages::PrintPage(TDC& dc, const TRect& sheet, int page)
{
    // A page out of range draws nothing, and before Paginate has run that is so for every number.
    if (page < 1 || page > PageCount())
        return;
    TDCSaver keep(dc);
    const SheetMapping device(dc, Paper.Size, sheet);
    device.MapTwips();
    dc.SetTextColor(TColor::Black);
    RunPage(Pages[size_t(page - 1)], &device);
}

void ReportPages::RunPage(const PageInfo& page, const SheetMapping* device)
{
    RenderComposite& item = Items[page.Item];
    item.Renderer->SetPositionHint(page.Hint);
    if (item.Partner)
        item.Partner->SetPositionHint(page.PartnerHint);
    ForRenderers(item, std::mem_fn(&RenderObject::BeginPage));
    RunCells(page, device);
    ForRenderers(item, std::mem_fn(&RenderObject::EndPage));
}

void ReportPages::RunCells(const PageInfo& page, const SheetMapping* device)
{
    RenderComposite& item = Items[page.Item];
    // A screen and its graph stay on one page.
    const int figures = Options.FiguresPerPage + (item.Partner ? Options.FiguresPerPage % 2 : 0);
    // A pair needs two cells, so an odd number goes up by one: 3 with a partner becomes 4. Tables
    // get the whole area as one cell.
    LayoutObject layout(Paper, Options.Margins, item.Figures ? figures : 1);
    AddGutters(layout, page, device);
    if (!item.Figures) {
        device ? item.Renderer->Draw(device->DC, layout.Cell()) : item.Renderer->Measure(layout.Cell());
        return;
    }

    layout.FigureLabelHeight = Options.NumberFigures ? LineHeightOf(ReportFont(Options.FigureFont)) : 0;
    // A renderer that is done is passed over and its cell stays empty; Draw would beep for it.
    const auto run = [&](RenderObject& renderer) { return renderer.IsValid() && RunFigure(renderer, layout, device); };
    for (;; layout.NextItem()) {
        bool more = run(*item.Renderer);
        if (item.Partner) {
            layout.NextItem();
            // The partner must run even when the first renderer has more, so this must not become
            // a short-circuit `||`.
            more |= run(*item.Partner);
        }
        // With a partner this is reached at every second cell. The number of cells is even then,
        // so the last one is not missed.
        if (!more || layout.IsLayoutFull())
            return;
    }
}

void ReportPages::AddGutters(LayoutObject& layout, const PageInfo& page, const SheetMapping* device) const
{
    const TFont font = ReportFont(Options.TableFont);
    const int line = LineHeightOf(font);
    if (device)
        device->DC.SetFont(font);
    // Gutters are taken off when measuring too, or the cells would be larger than those drawn
    // later.
    if (Options.PrintHeader) {
        const TRect gutter = layout.AddGutter(LayoutObject::Side::Top, HeaderLines * line);
        if (device)
            DrawHeader(device->DC, gutter, page);
    }
    if (Options.PrintFooter) {
        TRect gutter = layout.AddGutter(LayoutObject::Side::Bottom, FooterLines * line);
        // The upper of the two lines stays free, between the cells and the note.
        gutter.top += line;
        if (device)
            DrawLine(device->DC, gutter, "", Label(eReportDecorLbl::FooterNote), "");
    }
}

void ReportPages::DrawHeader(TDC& dc, const TRect& gutter, const PageInfo& page) const
{
    const RenderComposite& item = Items[page.Item];
    // A page is made only while one of the two has something left, so a finished renderer means
    // that there is a partner. The title is that of the page's first cell, because the header is
    // drawn before the cells move the renderers on.
    const RenderObject& renderer = item.Renderer->IsDone() ? *item.Partner : *item.Renderer;
    const int height = gutter.Height() / HeaderLines;
    const auto line = [&](int number) {
        return TRect(gutter.TopLeft().Moved(0, number * height), TSize{gutter.Width(), height});
    };
    const std::string owner = renderer.GetOwnerName();
    DrawLine(dc, line(0), item.Heading.Meeting, renderer.GetTitle(), item.Heading.Date);
    DrawLine(dc, line(1), item.Heading.File, "", Label(eReportDecorLbl::Page) + std::to_string(page.Number));
    DrawRule(dc, gutter.left, gutter.right, line(2).top + height / 2);
    DrawLine(dc, line(3), owner, owner.empty() ? "" : Label(eReportDecorLbl::Confidential), item.Heading.DataSet);
}

bool ReportPages::RunFigure(RenderObject& renderer, const LayoutObject& layout, const SheetMapping* device)
{
    const TRect screen({}, Screen);
    if (!device) {
        // The number is filed under the current position, so this must come before Measure moves
        // on.
        renderer.SetFigNum(++FigureCount);
        return renderer.Measure(screen);
    }

    // Read before Draw moves on. With a first figure number of 10, the third figure of the report
    // prints as 12.
    const int number = Options.FirstFigureNumber + renderer.GetFigNum() - 1;
    TDC& dc = device->DC;
    const TRect place = layout.Figure(Screen);
    // The mapping to the screen's size and the clipping hold only up to Restore; the frame and the
    // label after it are placed in twips again.
    dc.Save();
    device->MapInto(place, Screen);
    dc.ClipTo(screen);
    const bool more = renderer.Draw(dc, screen);
    dc.Restore();

    dc.SetPen(ThinPen);
    dc.SetBrush({.Fill = TBrush::Style::None});
    dc.Rectangle(place);
    if (Options.NumberFigures) {
        dc.SetFont(ReportFont(Options.FigureFont));
        DrawLine(dc, layout.FigureLabel(Screen), "", Label(eReportDecorLbl::Figure) + ' ' + std::to_string(number), "");
    }
    return more;
}
