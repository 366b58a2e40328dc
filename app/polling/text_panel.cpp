#include "app/polling/text_panel.h"

#include "info/pollscreens/screen_ink.h"

#include <algorithm>

namespace {
constexpr int Margin = 12; // to the edge of the view
}

BoxLook::BoxLook(const tWMTGLOOKFEEL0x05_tag& look, int text, int ground, int frame, int font)
    : Text(ScreenColor(look.Colours[text])), Ground(ScreenColor(look.Colours[ground])),
      Frame(ScreenColor(look.Colours[frame])), Font(look.Fonts[font])
{
}

TextPanel::TextPanel(TWindow* parent, const BoxLook& look) : TWindow(parent), Look(look)
{
    SetStyle(WindowStyle::Visible);
}

bool TextPanel::Find(TMessage& message)
{
    using Self = TextPanel;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvButtonDown>(msg::LButtonDown),
        OnMessage<Self, &Self::EvMouseMove>(msg::MouseMove),
        OnMessage<Self, &Self::EvButtonUp>(msg::LButtonUp),
    };
    return Answer(table, *this, message) || TWindow::Find(message);
}

void TextPanel::SetupWindow()
{
    TWindow::SetupWindow();
    PositionWindow();
}

void TextPanel::SetColorsAndFont(const BoxLook& look)
{
    Look = look;
    PositionWindow();
}

void TextPanel::SetLines(std::vector<Line> lines)
{
    if (lines == Shown)
        return;
    Shown = std::move(lines);
    PositionWindow();
}

TSize TextPanel::Arrange()
{
    const TRect room = Room().Grown(-Margin, -Margin);
    const int count = std::max(int(Shown.size()), 1);
    for (ScreenFont font(Look.Font);;) {
        Face = font.Font();
        const int height = MetricsOf(Face).Height;
        Gap = height / 2;
        LeftWidth = RightWidth = 0;
        for (const Line& line : Shown) {
            LeftWidth = std::max(LeftWidth, TextWidth(Face, line.Left));
            RightWidth = std::max(RightWidth, line.Right.empty() ? 0 : TextWidth(Face, line.Right) + Gap);
        }
        const int most = std::max((room.Height() * 3 / 4 - Gap) / std::max(height, 1), 1);
        const int columns = (count + most - 1) / most;
        Rows = (count + columns - 1) / columns;
        const TSize size = {std::max(columns * (LeftWidth + RightWidth + 2 * Gap), TextWidth(Face, Heading) + 2 * Gap),
                            (Rows + !Heading.empty()) * height + Gap};
        if (size.cx <= room.Width() / 2 || !font.Shrink())
            return size;
    }
}

void TextPanel::PositionWindow()
{
    if (!IsCreated())
        return;
    const TSize size = Shown.empty() ? TSize{} : Arrange();
    const TRect view = Parent()->ClientRect();
    TPoint at = Place.value_or(TPoint{Room().right - Margin - size.cx, Room().top + Margin});
    at = {std::max(std::min(at.x, view.right - size.cx), 0), std::max(std::min(at.y, view.bottom - size.cy), 0)};
    SetBounds({at, size});
    Invalidate(false);
}

TRect TextPanel::RoomBeside() const
{
    TRect room = Parent()->ClientRect();
    if (IsVisible() && !Place && !Shown.empty())
        room.right = Bounds().left;
    return room;
}

void TextPanel::Paint(TDC& dc, bool, const TRect&)
{
    dc.FillRect(ClientRect(), Look.Ground);
    dc.FrameRect(ClientRect(), Look.Frame);
    dc.SetFont(Face);
    dc.SetTextColor(Look.Text);
    const int height = dc.Metrics().Height;
    dc.TextOut({Gap, Gap / 2}, Heading);
    const int top = Gap / 2 + (Heading.empty() ? 0 : height);
    for (int i = 0; i < int(Shown.size()); ++i) {
        const TPoint at = {i / Rows * (LeftWidth + RightWidth + 2 * Gap) + Gap, top + i % Rows * height};
        dc.TextOut(at, Shown[i].Left);
        dc.DrawText(Shown[i].Right, {at.Moved(LeftWidth + Gap, 0), TSize{RightWidth - Gap, height}},
                    {.Horizontal = RightAlign, .SingleLine = true, .Clip = false});
    }
}

void TextPanel::EvButtonDown(TMouseEvent& event)
{
    Grip = event.At;
    SetCapture();
}

void TextPanel::EvMouseMove(TMouseEvent& event)
{
    if (!Grip)
        return;
    if (!Place)
        Parent()->Invalidate(false); // it has all its room again
    Place = Parent()->FromScreen(event.Screen).Moved(-Grip->x, -Grip->y);
    PositionWindow();
}

void TextPanel::EvButtonUp()
{
    Grip.reset();
    ReleaseCapture();
}
