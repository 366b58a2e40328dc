/*
 * Loads a stored label into a RichText, or pastes one over its selection. While the RTF parser
 * reads, it calls back into the overrides here, which map the label's fonts to the text's table,
 * note the starting format, and gather characters and their formats in two buffers of equal
 * length. Only after parsing does a single Replace move the buffers into the text, so a paste that
 * does not fit changes no characters.
 */
#include "core/richtext/rtf/label_reader.h"

#include "core/util/meeting/screen_colors.h"
#include "platform/draw/geometry.h"

#include <utility>

constexpr int MostPoints = 1000;

RtfError LabelReader::SetTextFormatted(std::string_view label)
{
    Text.Fonts.ResetFont();
    Text.Clear();
    Pasting = false;
    ItemEndsLeft = std::numeric_limits<int>::max();
    // An error does not stop the load: what was gathered before it still goes into the text, and
    // the caller gets the error.
    RtfError error = Read(label);
    Text.Replace(Text.GetSelection(), Characters, Formats);
    Text.SetCaret(0);
    return error;
}

bool LabelReader::InsertFormatted(std::string_view label, int itemEnds)
{
    Pasting = true;
    ItemEndsLeft = itemEnds;
    uint8_t color = std::exchange(Text.Default.Color, Text.Typing.Color); // what has no colour of its own blends in
    Read(label);
    Text.Default.Color = color;
    const bool fits = Text.HasRoomFor(Characters);
    if (fits)
        Text.Replace(Text.GetSelection(), Characters, Formats);
    return fits;
}

RtfError LabelReader::Read(std::string_view label)
{
    // Font numbers hold only within one label, so the map must not outlive it.
    FontOf.clear();
    Characters.clear();
    Formats.clear();
    return Parse(label);
}

void LabelReader::DefaultRtf()
{
    Char.SetStyle(Text.Default.Style);
    Char.Foreground = Text.Default.Color;
    // From pixels to half points: at 96 pixels per inch a height of -32 gives 32 * 72 / 96 = 24
    // points, hence 48.
    if (Text.Fonts[0].Height < 0)
        Font.Size = 2 * MulDiv(-Text.Fonts[0].Height, 72, ScreenPixelsPerInch);
}

void LabelReader::InitDocument()
{
    First = FormatOf(Initial.Char, Initial.Font);
}

void LabelReader::AddLogFont(int number, const LOGFONT& font)
{
    // The codec delivers a table's last entry twice; the first font under a number wins.
    if (number < 0 || FontOf.contains(number))
        return;
    int index = 0;
    if (number > 0 || Pasting) {
        // What is pasted again and again must not fill the table.
        index = Pasting ? Text.Fonts.Find(font, 1) : -1;
        if (index < 0)
            index = Text.Fonts.Add(font);
    } else if (!Locks.Font && !Locks.FirstFont) {
        Text.Fonts.SetDefaultFont(font);
    }
    if (index >= 0)
        FontOf[number] = uint8_t(index);
}

void LabelReader::PrintChar(char c)
{
    if (c == '\n' || c == '\r') // the codec's paragraph end is an item end here
        c = c == '\n' ? RichText::ItemEnd : RichText::LineBreak;
    // With one item end allowed, the first finds 1 and passes, the second finds 0 and is dropped.
    if (c == RichText::ItemEnd && ItemEndsLeft-- <= 0)
        return;

    CharFormat format = FormatOf(Char, Font);
    // The locks on first values compare values, not places: a later return to the starting font
    // also gets the default.
    if (Locks.Font || (Locks.FirstFont && Font.Number == Initial.Font.Number))
        format.Font = Text.Default.Font;
    if (Locks.Size || (Locks.FirstSize && Font.Size == Initial.Font.Size))
        format.Height = Text.Default.Height;
    if (Locks.Style)
        format.Style |= Text.Default.Style;
    if (Locks.Color || (Locks.FirstColor && Char.Foreground == Initial.Char.Foreground))
        format.Color = Text.Default.Color;
    Characters += c;
    Formats.push_back(format);
}

// What a file says is bounded by what there is: its fonts, the palette, sizes that can be drawn.
CharFormat LabelReader::FormatOf(const RtfCharProps& props, const RtfFontProps& font) const
{
    CharFormat format = Text.Default;
    if (auto known = FontOf.find(font.Number); known != FontOf.end())
        format.Font = known->second;
    // Odd sizes round down: 25 half points make 12 points, and 1 makes 0, which keeps the default
    // height.
    if (int points = font.Size / 2; points > 0)
        format.Height = PointSizeToLf(std::min(points, MostPoints));
    if (props.Foreground >= 0 && props.Foreground < _ScreenColorSize)
        format.Color = uint8_t(props.Foreground);
    format.Style = uint8_t(props.Style());
    return format;
}
