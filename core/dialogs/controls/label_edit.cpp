/*
 * Edits one line of text in the palette colours and the zoomed font of the screen. SetDefaultFont
 * keeps the font as given and shows a zoomed one; the height of the control follows from the shown
 * font. Tab is told to the parent, which decides where to go.
 */
#include "core/dialogs/controls/label_edit.h"

#include "core/richtext/font_sizes.h"
#include "core/util/meeting/screen_colors.h"
#include "core/util/meeting/screen_zoom.h"

ZtLabelEdit::ZtLabelEdit(TWindow* parent, uint32_t id, int limit, const TRect& bounds, std::string_view text)
    : TEdit(parent, id, limit, text, bounds), TextFont(DefaultLogFont(400))
{
    SetFrame(false);
    SetDefaultColor(0, 15);
}

bool ZtLabelEdit::Find(TMessage& message)
{
    using Self = ZtLabelEdit;
    static constexpr TResponse<Self> table[] = {
        OnMessage<Self, &Self::EvKeyDown>(msg::KeyDown),
    };
    return Answer(table, *this, message) || TEdit::Find(message);
}

void ZtLabelEdit::SetDefaultColor(int text, int background)
{
    SetColors(ScreenColor(text), ScreenColor(background));
}

void ZtLabelEdit::SetDefaultFont(const LOGFONT& font)
{
    TextFont = font;
    SetFont(Zoomed(ToFont(font), ScreenZoom(*this)));
    // The new font may have another height, so the control is fitted to it at its present place.
    MoveWindow(Bounds());
}

int ZtLabelEdit::GetFontHeight() const
{
    return MetricsOf(Font()).Height;
}

void ZtLabelEdit::MoveWindow(const TRect& place)
{
    // The height that was asked for is ignored: 200 by 50 with a font 18 high becomes 200 by 18.
    SetBounds(TRect(place.TopLeft(), {place.Width(), GetFontHeight()}));
}

void ZtLabelEdit::EvKeyDown(TKeyEvent& event)
{
    // Tab does not reach the default processing; every other key does.
    if (event.Key == key::Tab)
        Notify(event.Shift ? PreviousField : NextField);
    else
        DefaultProcessing();
}
