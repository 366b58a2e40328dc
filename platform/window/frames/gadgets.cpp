/*
 * Lays out, paints and drives rows of light gadgets that share one window, and builds a status
 * line on top of that. The bar owns its gadgets in a vector whose order is their order on screen;
 * layout asks them for their sizes, writes their places and then tells them so. Mouse messages set
 * the Hot, Pressed and Clicked pointers, which painting reads back, and a finished click goes as a
 * command to the frame's command target. In a frame, idle time asks that same target for the state
 * of the buttons. Insert and Remove do not move the other gadgets: that waits for LayoutSession.
 */
#include "platform/window/frames/gadgets.h"

#include "platform/draw/colors.h"
#include "platform/qt/bitmap.h"
#include "platform/qt/host.h"
#include "platform/qt/text.h"
#include "platform/window/application.h"
#include "platform/window/frames/frame.h"

#include <algorithm>
#include <climits>

namespace {

constexpr int margin = 2, pictureSize = 22, buttonPadding = 4;

// The percentage is the share of the second colour: 0 gives a, 100 gives b. 200 and 100 at 25
// percent make (15000 + 2500) / 100 = 175.
TColor Mix(TColor a, TColor b, int percent)
{
    auto part = [percent](int x, int y) { return (x * (100 - percent) + y * percent) / 100; };
    return {part(a.Red(), b.Red()), part(a.Green(), b.Green()), part(a.Blue(), b.Blue())};
}

TBitmap Faded(const TBitmap& picture)
{
    // The cast to QRgb below needs pixels of four bytes in this format. Writing through scanLine
    // detaches the image, so the picture passed in keeps its colours.
    QImage image = picture.Data().Image.convertToFormat(QImage::Format_ARGB32);
    for (int y = 0; y < image.height(); ++y) {
        auto* line = reinterpret_cast<QRgb*>(image.scanLine(y));
        for (int x = 0; x < image.width(); ++x) {
            int gray = qGray(line[x]);
            // Two fifths of the opacity stay: 255 becomes 102, and clear pixels remain clear.
            line[x] = qRgba(gray, gray, gray, qAlpha(line[x]) * 2 / 5);
        }
    }
    return BitmapOf(image);
}

TFrameWindow* FrameOf(const TWindow& window)
{
    // The search begins at the parent, so a window is never its own frame, and the nearest frame
    // wins.
    for (TWindow* at = window.Parent(); at; at = at->Parent())
        if (auto* frame = dynamic_cast<TFrameWindow*>(at))
            return frame;
    return nullptr;
}

void PaintBorder(TDC& dc, const TRect& place, TGadget::Border border)
{
    if (border == TGadget::Border::Recessed)
        dc.FrameRect(place, Mix(ColorOf(SystemColor::Face), ColorOf(SystemColor::Shadow), 60));
    else if (border == TGadget::Border::Raised)
        dc.DrawEdge(place, TDC::Edge::Raised);
    else if (border == TGadget::Border::Plain)
        dc.FrameRect(place, ColorOf(SystemColor::Shadow));
}

void DrawField(TDC& dc, const TWindow& bar, const std::string& text, const TRect& place, TextAlign align)
{
    dc.SetFont(bar.Font());
    dc.SetTextColor(ColorOf(SystemColor::FaceText));
    // The 5 taken off at either side are the 10 that TTextGadget::DesiredSize adds to the width of
    // its text.
    dc.DrawText(text, place.Grown(-5, 0),
                {.Horizontal = align, .Vertical = VertAlign::Middle, .SingleLine = true, .Ellipsis = true});
}

// Side by side; what finds no room in the width begins another row.
std::vector<TRect> InRows(const TGadgetWindow& bar, int width)
{
    // All rows share the height of the tallest gadget, and at least that of the font, since a
    // separator asks for a height of 1.
    int height = MetricsOf(bar.Font()).Height;
    for (TGadget* gadget = bar.First(); gadget; gadget = bar.Next(gadget))
        height = std::max(height, gadget->DesiredSize(bar).cy);
    std::vector<TRect> places;
    TPoint at{margin, margin};
    for (TGadget* gadget = bar.First(); gadget; gadget = bar.Next(gadget)) {
        const int wide = gadget->DesiredSize(bar).cx;
        // The first gadget of a row stays there even if it is too wide, so no row is left empty.
        // In a width of 100, a gadget 40 wide at x = 60 would end at 100, past 98, and moves to x
        // = 2 one row down.
        if (at.x > margin && at.x + wide > width - margin)
            at = {margin, at.y + height + margin};
        places.push_back({at, TSize{wide, height}});
        at.x += wide + 1;
    }
    return places;
}

// A bar in a frame is as wide as that, and gets the height that it asks for. Others keep to one row.
int RowWidth(const TGadgetWindow& bar)
{
    // The client width counts once the frame is created. INT_MAX stands for no limit, and taking
    // the margin from it in InRows stays in range.
    const auto* frame = dynamic_cast<const TDecoratedFrame*>(bar.Parent());
    return frame && frame->IsCreated() && dynamic_cast<const TControlBar*>(&bar) ? frame->ClientRect().Width()
                                                                                 : INT_MAX;
}

} // namespace

void TGadget::Invalidate()
{
    // A gadget that is in no bar has nothing to repaint.
    if (Owner)
        Owner->TWindow::Invalidate(Place);
}

TSize TSeparatorGadget::DesiredSize(const TGadgetWindow&) const
{
    // The height of 1 leaves the row height to the others; InRows then gives the separator a place
    // as high as the row.
    return {Width + 4, 1};
}

void TSeparatorGadget::Paint(TDC& dc, const TGadgetWindow&) const
{
    int x = (Bounds().left + Bounds().right) / 2;
    dc.FillRect({x, Bounds().top + 3, x + 1, Bounds().bottom - 3}, ColorOf(SystemColor::Shadow));
}

TSize TControlGadget::DesiredSize(const TGadgetWindow&) const
{
    return Control.Bounds().Size();
}

void TControlGadget::Placed()
{
    // Centred in the height of the row: between 2 and 30, a control 20 high gets its top at (2 +
    // 30 - 20) / 2 = 6.
    Control.MoveTo({Bounds().left, (Bounds().top + Bounds().bottom - Control.Bounds().Height()) / 2});
}

TTextGadget::TTextGadget(uint32_t id, Border border, TextAlign align, int chars, std::string text)
    : TGadget(id, border), Align(align), Chars(chars), Content(std::move(text))
{
}

void TTextGadget::SetText(std::string text)
{
    // TStatusBar::IdleAction sets its marks again and again; without this test each pass would
    // repaint them.
    if (text == Content)
        return;
    Content = std::move(text);
    // Repaints the place that the field has now. One that is as wide as its text gets its new
    // width at the next LayoutSession.
    if (Bar())
        Bar()->TWindow::Invalidate(Bounds());
}

TSize TTextGadget::DesiredSize(const TGadgetWindow& bar) const
{
    const TFontMetrics& metrics = MetricsOf(bar.Font());
    int width = Chars ? Chars * metrics.AverageWidth : TextWidth(bar.Font(), Content);
    return {width + 10, metrics.Height + 6};
}

void TTextGadget::Paint(TDC& dc, const TGadgetWindow& bar) const
{
    PaintBorder(dc, Bounds(), GetBorder());
    DrawField(dc, bar, Content, Bounds(), Align);
}

// Without a command of its own, the button takes the picture's number as its id, which is what a
// click sends and what the enabler is asked about.
TButtonGadget::TButtonGadget(uint32_t picture, uint32_t command)
    : TGadget(command ? command : picture), Picture(picture)
{
}

TSize TButtonGadget::DesiredSize(const TGadgetWindow& bar) const
{
    // A button without text is 22 + 8 = 30 square; text 40 wide adds 44 and makes it 74 wide.
    int text = Text.empty() ? 0 : TextWidth(bar.Font(), Text) + buttonPadding;
    return {pictureSize + 2 * buttonPadding + text, pictureSize + 2 * buttonPadding};
}

void TButtonGadget::Paint(TDC& dc, const TGadgetWindow& bar) const
{
    bool pressed = bar.IsPressed(this), hot = bar.IsHot(this);
    if (Enabled && (pressed || hot || Shown != State::Up)) {
        // The first match wins: a press goes before the mouse being over the button, and that
        // before the state. So a button that is down gets paler, from 28 to 20, while the mouse is
        // on it.
        int strength = pressed ? 40 : hot ? 20 : Shown == State::Mixed ? 10 : 28;
        TColor ground = Mix(ColorOf(SystemColor::Face), ColorOf(SystemColor::Highlight), strength);
        dc.SetPen({Mix(ground, ColorOf(SystemColor::Highlight), 50)});
        dc.SetBrush({ground});
        dc.RoundRect(Bounds(), {4, 4});
    }
    TBitmap picture = PictureOf(Picture, pictureSize);
    TPoint at{Bounds().left + buttonPadding, Bounds().top + (Bounds().Height() - pictureSize) / 2};
    dc.DrawBitmap(Enabled ? picture : Faded(picture), at);
    if (Text.empty())
        return;
    dc.SetFont(bar.Font());
    dc.SetTextColor(ColorOf(Enabled ? SystemColor::FaceText : SystemColor::GrayText));
    TRect place = Bounds();
    place.left = at.x + pictureSize + buttonPadding;
    dc.DrawText(Text, place, {.Vertical = VertAlign::Middle, .SingleLine = true});
}

// Bars.

TGadgetWindow::TGadgetWindow(TWindow* parent) : TWindow(parent) {}

TGadget* TGadgetWindow::Insert(std::unique_ptr<TGadget> gadget, const TGadget* after)
{
    // Taken before the move below, which leaves the parameter empty.
    TGadget* made = gadget.get();
    made->Owner = this;
    auto at =
        after ? std::find_if(Gadgets.begin(), Gadgets.end(), [&](auto& g) { return g.get() == after; }) : Gadgets.end();
    // A gadget that is not in this bar counts like null, and the new one goes to the end.
    Gadgets.insert(at == Gadgets.end() ? at : at + 1, std::move(gadget));
    return made;
}

std::unique_ptr<TGadget> TGadgetWindow::Remove(const TGadget* gadget)
{
    auto at = std::find_if(Gadgets.begin(), Gadgets.end(), [&](auto& g) { return g.get() == gadget; });
    if (at == Gadgets.end())
        return nullptr;
    std::unique_ptr<TGadget> removed = std::move(*at);
    Gadgets.erase(at);
    // Must come before the owner is cleared, since TGadget::Invalidate reaches the window through
    // it.
    removed->Invalidate();
    removed->Owner = nullptr;
    // The caller owns the gadget from here on and may destroy it, so none of the three pointers
    // may keep it.
    if (Pressed == gadget)
        Pressed = nullptr;
    if (Clicked == gadget)
        Clicked = nullptr;
    if (Hot == gadget) {
        Hot = nullptr;
        SetHintCommand(0);
    }
    return removed;
}

TGadget* TGadgetWindow::First() const
{
    return Gadgets.empty() ? nullptr : Gadgets.front().get();
}
TGadget* TGadgetWindow::Next(const TGadget* gadget) const
{
    // Written as i + 1 < size, so that an empty bar does not wrap below zero. The last gadget and
    // an unknown one both give null.
    for (size_t i = 0; i + 1 < Gadgets.size(); ++i)
        if (Gadgets[i].get() == gadget)
            return Gadgets[i + 1].get();
    return nullptr;
}
TGadget* TGadgetWindow::WithId(uint32_t id) const
{
    for (auto& gadget : Gadgets)
        if (gadget->Id() == id)
            return gadget.get();
    return nullptr;
}
TGadget* TGadgetWindow::At(TPoint at) const
{
    for (auto& gadget : Gadgets)
        if (gadget->Bounds().Contains(at))
            return gadget.get();
    return nullptr;
}

int TGadgetWindow::DesiredHeight() const
{
    const std::vector<TRect> places = InRows(*this, RowWidth(*this));
    // The last place lies in the lowest row and all rows are equally high, so its bottom is that
    // of the whole. An empty bar is as high as one line of text between its margins.
    return (places.empty() ? margin + MetricsOf(Font()).Height : places.back().bottom) + margin;
}

void TGadgetWindow::LayoutSession()
{
    // One place for each gadget, in the same order, so that both lists share the index.
    const std::vector<TRect> places = InRows(*this, RowWidth(*this));
    int shift = 0; // by which the filling gadget is wider than it asks
    for (size_t i = 0; i < Gadgets.size(); ++i) {
        TRect place = places[i];
        place.left += shift;
        // The filling gadget keeps its left edge and moves its right one; those after it move as a
        // whole. With a client width of 300 and the last gadget ending at 200, the shift is 300 -
        // 2 - 200 = 98. In a narrow window it is negative, but never takes more than the gadget's
        // own width.
        if (Gadgets[i].get() == Filling())
            shift = std::max(-place.Width(), ClientRect().Width() - margin - places.back().right);
        place.right += shift;
        Gadgets[i]->Place = place;
        // Placed comes after the new place is stored, because TControlGadget reads Bounds() there
        // to move its control.
        Gadgets[i]->Placed();
    }
    TWindow::Invalidate();
}

void TGadgetWindow::SetupWindow()
{
    TWindow::SetupWindow();
    LayoutSession();
}

bool TGadgetWindow::Find(TMessage& message)
{
    using Self = TGadgetWindow;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvMouseMove>(msg::MouseMove),
        OnMessage<Self, &Self::EvMouseLeave>(msg::MouseLeave),
        OnMessage<Self, &Self::EvLButtonDown>(msg::LButtonDown),
        OnMessage<Self, &Self::EvLButtonDblClk>(msg::LButtonDblClk),
        OnMessage<Self, &Self::EvLButtonUp>(msg::LButtonUp),
        OnMessage<Self, &Self::LayoutSession>(msg::Size),
    };
    return Answer(table, *this, message) || TWindow::Find(message);
}

// A press is taken here, before it moves the focus: the buttons work on whatever has it.
bool TGadgetWindow::PreProcessMsg(TMessage& message)
{
    if (message.Id != msg::LButtonDown && message.Id != msg::LButtonDblClk)
        return TWindow::PreProcessMsg(message);
    auto& press = *static_cast<TMouseEvent*>(message.Event);
    if (press.At != FromScreen(press.Screen)) // on a control in the bar, or its list
        return TWindow::PreProcessMsg(message);
    SendEvent(message.Id, press);
    return true;
}

void TGadgetWindow::Paint(TDC& dc, bool, const TRect& area)
{
    for (auto& gadget : Gadgets)
        if (gadget->Bounds().Touches(area))
            gadget->Paint(dc, *this);
}

bool TGadgetWindow::IdleAction(long)
{
    TFrameWindow* frame = FrameOf(*this);
    // Outside a frame the bar itself is asked.
    TWindow* target = frame ? frame->CommandTarget() : this;
    for (auto& gadget : Gadgets) {
        auto* button = dynamic_cast<TButtonGadget*>(gadget.get());
        if (!button)
            continue;
        TCommandEnabler enabler{.Id = button->Id()};
        target->AskEnabler(enabler);
        auto state = enabler.State == TCommandEnabler::Check::On      ? TButtonGadget::State::Down
                     : enabler.State == TCommandEnabler::Check::Mixed ? TButtonGadget::State::Mixed
                                                                      : TButtonGadget::State::Up;
        // Idle passes come often; a button whose state is the same is not painted again.
        if (button->Enabled == enabler.Enabled && button->Shown == state)
            continue;
        button->Enabled = enabler.Enabled;
        button->Shown = state;
        button->Invalidate();
    }
    return false;
}

void TGadgetWindow::SetHintMode(Hints mode)
{
    Hint = mode;
}

void TGadgetWindow::SetHintCommand(uint32_t command)
{
    TFrameWindow* frame = FrameOf(*this);
    QWidget* client = host::Client(*this);
    if (!frame || !client)
        return;
    // Hints::Off still gives tool-tips and silences just the status line; Hints::None silences
    // both.
    std::string tip = command && Hint != Hints::None ? frame->GetHintText(command, true) : std::string();
    client->setToolTip(ToQt(tip));
    auto* decorated = dynamic_cast<TDecoratedFrame*>(frame);
    // A status bar does not put hints over itself. An empty text takes the last hint away and
    // uncovers its fields.
    if (decorated && decorated->StatusBar() && decorated->StatusBar() != this)
        decorated->StatusBar()->SetHintText(command && Hint == Hints::On ? frame->GetHintText(command, false) : "");
}

void TGadgetWindow::SetHot(TGadget* gadget)
{
    // Each move of the mouse ends up here, and most stay on the same gadget.
    if (gadget == Hot)
        return;
    if (Hot)
        Hot->Invalidate();
    Hot = gadget;
    if (Hot)
        Hot->Invalidate();
    // Gadgets that are no buttons give no hint, and clear that of the button the mouse came from.
    SetHintCommand(dynamic_cast<TButtonGadget*>(Hot) ? Hot->Id() : 0);
}

void TGadgetWindow::EvMouseMove(TMouseEvent& event)
{
    SetHot(At(event.At));
}
void TGadgetWindow::EvMouseLeave()
{
    SetHot(nullptr);
}

void TGadgetWindow::EvLButtonDown(TMouseEvent& event)
{
    auto* button = dynamic_cast<TButtonGadget*>(At(event.At));
    if (!button || !button->Enabled)
        return;
    // Painting shows the button pressed while it is also Hot, so it comes up again when the mouse
    // is dragged off it.
    Pressed = button;
    button->Invalidate();
}

// Its second half is for the button that it began on, not for one that has taken the place of that.
void TGadgetWindow::EvLButtonDblClk(TMouseEvent& event)
{
    if (Clicked && At(event.At) == Clicked)
        EvLButtonDown(event);
}

void TGadgetWindow::EvLButtonUp(TMouseEvent& event)
{
    // Cleared first, so that the button is painted up and no press is pending while the command
    // runs.
    TGadget* pressed = std::exchange(Pressed, nullptr);
    if (!pressed)
        return;
    pressed->Invalidate();
    // Letting go elsewhere calls the click off.
    if (At(event.At) != pressed)
        return;
    Clicked = pressed;
    SetHintCommand(0); // the status line guides through what follows
    uint32_t command = pressed->Id();
    TFrameWindow* frame = FrameOf(*this);
    TWindow* target = frame ? frame->CommandTarget() : Parent();
    // Comes last, and the id was read before: nothing of the bar is used afterwards, so the
    // command may remove the button.
    if (target)
        target->SendCommand(command);
}

// The status line.

TStatusBar::TStatusBar(TWindow* parent, TGadget::Border border, int indicators) : TGadgetWindow(parent)
{
    // Added first, because Field(0) and InsertField count on the message area being in front.
    Message = Add<TTextGadget>(0u, TGadget::Border::None, TextAlign::Left, 0);
    struct
    {
        Indicators mark;
        int chars;
    } marks[] = {{CapsLock, 6}, {NumLock, 5}, {Overtype, 5}};
    // The indicators are bits: 5 is CapsLock and Overtype, which then stand in the order of this
    // table.
    for (auto& m : marks)
        if (indicators & m.mark)
            Marks.emplace_back(m.mark, Add<TTextGadget>(0u, border, TextAlign::Center, m.chars));
}

TGadget* TStatusBar::Filling() const
{
    // The message area takes the spare width, which pushes fields and marks to the right end.
    return Message;
}

void TStatusBar::SetText(std::string text)
{
    Message->SetText(std::move(text));
}
std::string TStatusBar::Text() const
{
    return Message->Text();
}
void TStatusBar::SetHintText(std::string text)
{
    if (text == HintText)
        return;
    HintText = std::move(text);
    TWindow::Invalidate();
}

void TStatusBar::Paint(TDC& dc, bool erase, const TRect& area)
{
    // The gadgets go on changing under a hint, and are painted with their present text when it is
    // emptied.
    if (HintText.empty())
        TGadgetWindow::Paint(dc, erase, area);
    else
        DrawField(dc, *this, HintText, ClientRect().Grown(-margin, -margin), TextAlign::Left);
}

void TStatusBar::InsertField(std::unique_ptr<TTextGadget> field)
{
    // The marks are the tail of the list. With five gadgets and three marks, before is 2, and the
    // field goes in after index 1. This needs the message area and all marks to be still in the
    // bar.
    size_t before = Gadgets.size() - Marks.size();
    Insert(std::move(field), Gadgets[before - 1].get());
    LayoutSession();
}

TTextGadget* TStatusBar::Field(int index) const
{
    size_t fields = Gadgets.size() - Marks.size();
    // A negative index becomes a huge size_t and fails the test like one that is too large. The
    // marks cannot be had this way.
    return size_t(index) < fields ? dynamic_cast<TTextGadget*>(Gadgets[size_t(index)].get()) : nullptr;
}

bool TStatusBar::IdleAction(long)
{
    screen::LockKeys locks = screen::Locks();
    for (auto& [mark, field] : Marks)
        field->SetText(mark == CapsLock  ? (locks.Caps ? "CAPS" : "")
                       : mark == NumLock ? (locks.Num ? "NUM" : "")
                                         : (screen::Overwrite() ? "OVR" : ""));
    return false;
}
