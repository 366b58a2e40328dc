#include "core/outline/node_view.h"

#include "core/util/meeting/item_letters.h"
#include "core/util/meeting/screen_zoom.h"

#include <algorithm>

constexpr int Gap = 4; // behind the picture

uint32_t TNodeView::PictureFor(const TNode& node, bool selected) const
{
    if (Arrow && selected)
        return Pictures.Arrow;
    if (node.HasChildList())
        return node.IsOpen() ? Pictures.Open : Pictures.Closed;
    if (Checkable)
        return node.IsTagged() ? Pictures.Checked : Pictures.Unchecked;
    return Pictures.Node;
}

// As high as a line of text, so that marks are seen from where the text is read.
int TNodeView::PictureSize() const
{
    return std::max(16, MetricsOf(Zoomed(Font)).Height);
}

bool TNodeView::IsOnTag(const TNode& node, int x) const
{
    return Checkable && !node.HasChildList() && x >= 0 && x < PictureSize();
}

void TNodeView::Paint(TDC& dc, const TRect& row, const TNode& node, bool selected)
{
    TRect text = row;
    if (uint32_t picture = PictureFor(node, selected)) {
        int size = PictureSize(), spare = row.Height() - size;
        int top = row.top + (PictureAlign == VertAlign::Top      ? 0
                             : PictureAlign == VertAlign::Middle ? spare / 2
                                                                 : spare);
        TColor color = ScreenColor(selected ? Colors.Background : Colors.Picture);
        dc.DrawBitmap(PictureOf(picture, size).InColor(color), {row.left, top});
        text.left += size + Gap;
    }
    PaintText(dc, text, node, selected);
}

int TNodeView::GetHeight(const TNode& node, int width)
{
    int picture = PictureFor(node, false) ? PictureSize() : 0;
    return std::max({picture + 2, MetricsOf(Zoomed(Font)).Height, TextHeight(node, width - picture - Gap)});
}

// Labels.

LabelView::LabelView()
{
    Checkable = true;
    PictureAlign = VertAlign::Top;
}

void LabelView::SetDefaultFont(const LOGFONT& font)
{
    TNodeView::SetDefaultFont(font);
    Engine.SetDefaultFont(font);
}

void LabelView::Prepare(const TNode& node, bool selected)
{
    Engine.SetDefaultColor(selected ? Colors.Background : Colors.Text, selected ? Colors.Text : Colors.Background);

    std::optional<std::string> id;
    if (Ids == IdString::Letters && node.GetOrder() >= 0)
        id = createFamilyLetterStr(node.GetOrder());
    if (Ids == IdString::Numbers && node.GetOrder() >= 0)
        id = createNumberStr(node.GetOrder());
    Engine.AllowIdObject(std::move(id));

    std::vector<PostFixItem> behind;
    if (node.PostFix)
        behind.push_back(*node.PostFix);
    if (node.PostFix && selected)
        behind.front().Color = Colors.Background;
    Engine.SetPostFix(std::move(behind));
}

void LabelView::PaintText(TDC& dc, const TRect& area, const TNode& node, bool selected)
{
    Prepare(node, selected);
    Engine.DrawText(dc, node.GetText(), area);
}

int LabelView::TextHeight(const TNode& node, int width)
{
    Prepare(node, false);
    // Higher than any text: nothing is made smaller to fit.
    return Engine.GetSize(node.GetText(), {0, 0, std::max(1, width), 1 << 20}).cy;
}

// Names.

void NameView::PaintText(TDC& dc, const TRect& area, const TNode& node, bool selected)
{
    dc.SetFont(Zoomed(Font));
    dc.SetTextColor(ScreenColor(selected ? Colors.Background : Colors.Text));
    dc.DrawText(node.GetText(), area, {.Vertical = VertAlign::Middle, .SingleLine = true, .Ellipsis = true});
}
