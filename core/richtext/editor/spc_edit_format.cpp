// The fonts, sizes, styles and colours of the text, and what the formatting bar hears and asks.
#include "core/richtext/editor/spc_edit.h"

#include "core/dialogs/boxes/color_dialog.h"

#include <algorithm>
#include <cstring>

namespace {

// A command that is none of the first three counts as strike-out, so just the four style commands
// may be led here.
int StyleOf(uint32_t command)
{
    return command == cmd::Bold        ? style::Bold
           : command == cmd::Italic    ? style::Italic
           : command == cmd::Underline ? style::Underline
                                       : style::StrikeOut;
}

} // namespace

// The change is handed on to ChangeFormat. Changed() is called when there is a selection; without
// one, CheckLines() is enough.
template <class Change>
void SpcEdit::Format(Change change)
{
    Content.ChangeFormat(change);
    Content.IsSelected() ? Changed() : CheckLines();
}

// Tells the parent how the text at the selection looks, starting from the typing format. An empty
// face name stands for several fonts in the selection, and a height of 0 for several sizes.
void SpcEdit::TellFormat()
{
    if (!Parent() || !IsCreated())
        return;
    LOGFONT font;
    EvFontAsk(font);
    if (GetFontChange(Content.GetSelection()))
        font.FaceName[0] = '\0';
    if (GetSizeChange(Content.GetSelection()))
        font.Height = 0;
    Parent()->SendEvent(msg::EditorFont, font, Id());
    Parent()->Send(msg::EditorColor, Id(), Content.Typing.Color);
}

// The table entry supplies the face alone; style and height belong to the character and overwrite
// what the entry holds.
void SpcEdit::EvFontAsk(LOGFONT& font)
{
    font = Content.Fonts[Content.Typing.Font];
    StyleToLog(Content.Typing.Style, font);
    font.Height = Content.Typing.Height;
}

// Looks for the face first, so that another size or style of it does not use up a second number.
// Callers must expect -1 from a full table.
int SpcEdit::AddFont(const LOGFONT& font)
{
    int number = Content.Fonts.Find(font);
    return number >= 0 ? number : Content.Fonts.Add(font);
}

void SpcEdit::EvFontRequest(LOGFONT& font)
{
    if (int number = AddFont(font); number >= 0)
        Format([=](CharFormat& format) { format.Font = uint8_t(number); });
}

// Heights of characters are negative. A 0, which TellFormat() sends for mixed sizes, changes
// nothing when it comes back.
void SpcEdit::EvSizeRequest(uintptr_t, intptr_t height)
{
    if (height < 0)
        Format([=](CharFormat& format) { format.Height = int(height); });
}

// A size beyond the standard ones stays.
void SpcEdit::StepSizes(int (*step)(int, SizeUnit))
{
    // Each format steps from its own height, so mixed sizes stay mixed: upwards, -16 becomes -19
    // while -19 becomes -25 or the next entry there is. An answer of 0 means there is no further
    // size.
    Content.ChangeEveryFormat([=](CharFormat& format) {
        if (int next = step(format.Height, SizeUnit::ScreenHeight))
            format.Height = next;
    });
}

void SpcEdit::CmFontSizeUp()
{
    StepSizes(LargerFontSize);
    Changed();
}

void SpcEdit::CmFontSizeDown()
{
    StepSizes(SmallerFontSize);
    Changed();
}

void SpcEdit::CmRegular()
{
    Format([](CharFormat& format) { format.Style = 0; });
}

void SpcEdit::CmStyle(TMessage& command)
{
    // The typing format decides for the whole selection whether the style goes on or off. With a
    // typing style of 3, Bold gives on = ~3 & 1 = 0, and a character of style 5 becomes 4.
    int bit = StyleOf(command.Id), on = ~Content.Typing.Style & bit;
    Format([=](CharFormat& format) { format.Style = uint8_t((format.Style & ~bit) | on); });
}

void SpcEdit::CeStyle(TMessage& command)
{
    auto& enabler = *static_cast<TCommandEnabler*>(command.Event);
    int bit = StyleOf(command.Id);
    enabler.SetCheck(GetSelectedStyle() & bit);
    // This follows SetCheck so that Mixed has the last word when the style differs within the
    // selection.
    if (GetStyleChange() & bit)
        enabler.State = TCommandEnabler::Check::Mixed;
}

void SpcEdit::EvColorRequest(uintptr_t, intptr_t color)
{
    if (color >= 0 && color < _ScreenColorSize)
        Format([=](CharFormat& format) { format.Color = uint8_t(color); });
}

void SpcEdit::CmFonts()
{
    LOGFONT now;
    EvFontAsk(now);
    std::optional<TFont> chosen = ChooseFont(this, ToFont(now));
    if (!chosen)
        return;
    LOGFONT font = FontNamed(chosen->Face);
    int number = AddFont(font);
    // Bold and italic come from the dialog; underline and strike-out are carried over from the
    // typing format.
    int style = (chosen->Bold ? style::Bold : 0) | (chosen->Italic ? style::Italic : 0) |
                (Content.Typing.Style & (style::Underline | style::StrikeOut));
    if (number >= 0)
        Format([=, height = chosen->Height](CharFormat& format) {
            format.Font = uint8_t(number);
            format.Style = uint8_t(style);
            format.Height = height;
        });
}

// The palette is the whole program's: what is changed here shows on every screen.
void SpcEdit::CmColor()
{
    int color = Content.Typing.Color;
    if (ZTColorDialog(this, _ScreenColors, color).Execute() != control::Ok)
        return;
    EvColorRequest(0, color);
    Invalidate();
}
