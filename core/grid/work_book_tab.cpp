#include "core/grid/work_book_tab.h"

#include "core/grid/grid_font.h"
#include "core/grid/messages.h"
#include "platform/draw/colors.h"

WorkBookTab::WorkBookTab(TWindow* parent, uint32_t id) : TWindow(parent)
{
    SetId(id);
}

bool WorkBookTab::Find(TMessage& message)
{
    using Self = WorkBookTab;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvSize>(msg::Size),
        OnMessage<Self, &Self::EvSetFocus>(msg::SetFocus),
        OnMessage<Self, &Self::EvLButtonDown>(msg::LButtonDown),
        OnMessage<Self, &Self::EvLButtonDown>(msg::LButtonDblClk),
    };
    return Answer(table, *this, message) || TWindow::Find(message);
}

void WorkBookTab::AddTab(int index, std::string text)
{
    Tabs.Add(index, std::move(text));
    Invalidate(false);
}

bool WorkBookTab::DeleteTab(int index)
{
    Invalidate(false);
    return Tabs.Delete(index);
}

void WorkBookTab::DeleteAll()
{
    Tabs.Clear();
    Invalidate(false);
}

bool WorkBookTab::SelectTab(int index)
{
    if (index < 0 || index >= Tabs.Count())
        return false;
    if (index == Tabs.Selected() && index >= Tabs.First())
        return true;
    if (!Parent()->Send(msg::GridCanTabSelChange, uintptr_t(index)))
        return false;
    Tabs.Select(index);
    Invalidate(false);
    Parent()->Send(msg::GridTabSelChanged, uintptr_t(index));
    return true;
}

void WorkBookTab::EvSize()
{
    TSize size = ClientRect().Size();
    Height = size.cy;
    TFont font = GridFont();
    font.Height = -std::max(6, Height * 3 / 4);
    SetFont(font);
    Tabs.Layout(size.cx - 2 * Height, Height / 2, font);
    Invalidate(false);
}

void WorkBookTab::EvSetFocus()
{
    Parent()->SetFocus();
}

void WorkBookTab::EvLButtonDown(TMouseEvent& event)
{
    int arrows = 2 * Height;
    if (event.At.x >= arrows) {
        SelectTab(Tabs.At(event.At.x - arrows));
        return;
    }
    Tabs.SetFirst(Tabs.First() + (event.At.x < Height ? -1 : 1));
    Invalidate(false);
}

void WorkBookTab::Paint(TDC& dc, bool, const TRect& area)
{
    dc.FillRect(area, ColorOf(SystemColor::Face));
    PaintArrow(dc, false);
    PaintArrow(dc, true);

    int arrows = 2 * Height;
    dc.ClipTo({arrows, 0, ClientRect().right, Height});
    dc.MapPixels({arrows, 0});
    dc.FillRect({0, 0, ClientRect().right, 1}, ColorOf(SystemColor::DarkShadow));
    // Each lies in front of the one behind it, the selected one in front of all.
    for (int i = Tabs.Count() - 1; i >= 0; i--)
        PaintTab(dc, i);
    if (Tabs.Selected() != TabStrip::None)
        PaintTab(dc, Tabs.Selected());
}

void WorkBookTab::PaintArrow(TDC& dc, bool forward) const
{
    TRect button({forward ? Height : 0, 0}, {Height, Height});
    dc.DrawEdge(button, TDC::Edge::Raised);
    bool more = forward ? Tabs.First() < Tabs.Count() - 1 : Tabs.First() > 0;
    TColor color = ColorOf(more ? SystemColor::FaceText : SystemColor::Shadow);
    int half = Height / 4, middle = button.left + Height / 2, tip = forward ? half / 2 : -half / 2;
    const TPoint triangle[] = {
        {middle + tip, Height / 2}, {middle - tip, Height / 2 - half}, {middle - tip, Height / 2 + half}};
    dc.SetPen({.Color = color});
    dc.SetBrush({.Color = color});
    dc.Polygon(triangle);
}

void WorkBookTab::PaintTab(TDC& dc, int index) const
{
    const TabInfo& tab = Tabs[index];
    int right = tab.Left + tab.Width, slant = Tabs.Slant(), bottom = Height - 1;
    bool selected = index == Tabs.Selected();
    const TPoint outline[] = {{tab.Left - slant, 0}, {tab.Left, bottom}, {right, bottom}, {right + slant, 0}};

    dc.SetPen({.Color = {}, .Line = TPen::Style::None});
    dc.SetBrush({.Color = ColorOf(selected ? SystemColor::Window : SystemColor::Face)});
    dc.Polygon(outline);
    dc.SetPen({.Color = ColorOf(SystemColor::DarkShadow)});
    dc.Polyline(outline);
    if (!selected) // the selected one opens into its sheet
        dc.Line(outline[0], outline[3]);

    dc.SetFont(Font());
    dc.SetTextColor(ColorOf(selected ? SystemColor::WindowText : SystemColor::FaceText));
    dc.DrawText(tab.Text, {tab.Left, 0, right, Height},
                {.Horizontal = TextAlign::Center, .Vertical = VertAlign::Middle, .SingleLine = true});
}
