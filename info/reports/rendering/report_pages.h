#pragma once
// The pages of a report. One routine both finds where they break and draws them, so they always agree, and a page can
// be drawn at any time and in any order.

#include "info/reports/rendering/layout_object.h"
#include "info/reports/rendering/render_object.h"
#include "info/reports/report_heading.h"
#include "info/reports/settings/decor_labels.h"
#include "info/reports/settings/print_options.h"

#include <functional>

// One item of a report.
struct RenderComposite
{
    std::unique_ptr<RenderObject> Renderer;
    std::unique_ptr<RenderObject> Partner; // takes every second cell
    bool Figures = false;                  // screens or graphs, not tables
    ReportHeading Heading;
};

class ReportPages
{
public:
    // `screen`: the size that screens and graphs are laid out on, before they shrink to their cells.
    ReportPages(const PrintOptions& options, const TSheet& sheet, TSize screen, std::vector<RenderComposite> items);

    void Paginate(const std::function<void()>& afterEachPage = {});
    int PageCount() const { return int(Pages.size()); }
    const TSheet& Sheet() const { return Paper; }
    void PrintPage(TDC& dc, const TRect& sheet, int page); // from 1

private:
    struct PageInfo
    {
        size_t Item = 0;
        PositionHint Hint, PartnerHint;
        int Number = 0; // as printed
    };
    void RunPage(const PageInfo& page, const SheetMapping* device); // without a device it only measures
    void RunCells(const PageInfo& page, const SheetMapping* device);
    void AddGutters(LayoutObject& layout, const PageInfo& page, const SheetMapping* device) const;
    void DrawHeader(TDC& dc, const TRect& gutter, const PageInfo& page) const;
    bool RunFigure(RenderObject& renderer, const LayoutObject& layout, const SheetMapping* device);
    const std::string& Label(eReportDecorLbl label) const { return Labels->GetLabelText(label); }

    PrintOptions Options;
    TSheet Paper;
    TSize Screen;
    std::vector<RenderComposite> Items;
    std::vector<PageInfo> Pages;
    int FigureCount = 0;
    std::shared_ptr<const ReportDecorLabels> Labels = ReportDecorLabels::GetInstance();
};
