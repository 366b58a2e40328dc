/*
 * Turns the fixed fields of version 4 into today's strings: filler is cut from the end, characters
 * are mapped from the DOS code page, and labels are split at their backslashes, as rich text for
 * keys or plain lines for bars. UpToItsContent trims the raw codes before it maps them, because
 * filler, solid blocks and typed blanks look alike afterwards.
 */
#include "convert4/engine/dos_text.h"

#include "core/util/files/names.h"
#include "core/util/meeting/choice_labels.h"
#include "core/util/meeting/compare_labels.h"
#include "core/util/strings.h"
#include "platform/host/text.h"
#include "records/choice.h"

#include <cstdint>

namespace {

// The upper half of the DOS code page.
constexpr std::u16string_view UpperHalf =
    u"\u00C7\u00FC\u00E9\u00E2\u00E4\u00E0\u00E5\u00E7\u00EA\u00EB\u00E8\u00EF\u00EE\u00EC\u00C4\u00C5"
    u"\u00C9\u00E6\u00C6\u00F4\u00F6\u00F2\u00FB\u00F9\u00FF\u00D6\u00DC\u00A2\u00A3\u00A5\u20A7\u0192"
    u"\u00E1\u00ED\u00F3\u00FA\u00F1\u00D1\u00AA\u00BA\u00BF\u2310\u00AC\u00BD\u00BC\u00A1\u00AB\u00BB"
    u"\u2591\u2592\u2593\u2502\u2524\u2561\u2562\u2556\u2555\u2563\u2551\u2557\u255D\u255C\u255B\u2510"
    u"\u2514\u2534\u252C\u251C\u2500\u253C\u255E\u255F\u255A\u2554\u2569\u2566\u2560\u2550\u256C\u2567"
    u"\u2568\u2564\u2565\u2559\u2558\u2552\u2553\u256B\u256A\u2518\u250C\u2588\u2584\u258C\u2590\u2580"
    u"\u03B1\u00DF\u0393\u03C0\u03A3\u03C3\u00B5\u03C4\u03A6\u0398\u03A9\u03B4\u221E\u03C6\u03B5\u2229"
    u"\u2261\u00B1\u2265\u2264\u2320\u2321\u00F7\u2248\u00B0\u2219\u00B7\u221A\u207F\u00B2\u25A0\u00A0";
constexpr uint8_t FirstOfUpperHalf = 128, SolidBlock = 219, Delete = 127;

// The first brace stays open until CvtChoiceTextBlock closes it. The blank at the end closes the
// last control word; without it a label beginning with 5 would turn cf3 into cf35.
constexpr std::string_view RichTextStart = "{\\rtf1\\ansi\\deff0\\deftab720{\\fonttbl{\\f0\\fswiss\\fprg2 Arial;}}"
                                           "\\deflang1033\\pard\\plain\\f0\\fs48\\cf3 ";

// Version 4 filled its fields with the characters 1 and 2, and kept blanks together as solid blocks.
char FromDos(char c)
{
    const auto code = static_cast<uint8_t>(c);
    if (code == SolidBlock || code == 1 || code == 2)
        return ' ';
    return code < FirstOfUpperHalf ? c : host::FromUtf16(UpperHalf.substr(code - FirstOfUpperHalf, 1))[0];
}

bool IsContent(char c)
{
    // From code 127 on, letters alone count as content: an accented letter at the end of a text
    // stays, a line-drawing character goes with the filler.
    return static_cast<uint8_t>(c) < Delete ? FromDos(c) != ' ' : host::IsLetter(FromDos(c));
}

std::string FromDos(std::string_view text)
{
    std::string mapped;
    for (const char c : text.substr(0, text.find('\0')))
        mapped += FromDos(c);
    return mapped;
}

std::string UpToItsContent(std::string_view text)
{
    text = text.substr(0, text.find('\0'));
    // The first character stays whatever it is, so a field of nothing but filler yields one blank.
    while (text.size() > 1 && !IsContent(text.back()))
        text.remove_suffix(1);
    return FromDos(text);
}

// Two blanks end short texts; blocks do not.
std::string_view BeforeTwoBlanks(std::string_view text)
{
    return text.substr(0, text.find("  "));
}

std::string InRichText(char c)
{
    const auto code = static_cast<uint8_t>(c);
    // Code 233 is written as its hexadecimal digits e9. Backslashes are not escaped here, as
    // CvtChoiceTextBlock handles them as separators.
    if (code >= FirstOfUpperHalf)
        return {'\\', '\'', host::LowerChar(_getHexidecimal(code / 16)), host::LowerChar(_getHexidecimal(code % 16))};
    return c == '{' || c == '}' ? std::string{'\\', c} : std::string(1, c);
}

} // namespace

std::string VBtoCString(std::string_view field)
{
    return UpToItsContent(field.substr(0, field.size() - 2));
}

std::string DosFileNameOf(std::string_view field)
{
    const std::string name = _strclip(FromDos(field));
    // Without a separator find_last_of gives npos, and adding 1 makes that 0, so the whole name
    // stays.
    return name.substr(name.find_last_of("\\/:") + 1);
}

std::string CvtChoiceTextBlock(std::string_view field, int lines, Labels labels)
{
    constexpr size_t room = sizeof tWCHOICE0x04_tag().KeyLabels - 2; // for the last brace, and the end
    const bool sides = labels == Labels::OfTwoSides;
    std::string text(RichTextStart);
    int line = 1;
    for (const char c : UpToItsContent(sides ? BeforeTwoBlanks(field) : field)) {
        // Asked before `line` moves on: the first backslash of a comparison parts its two sides
        // even when `lines` is 1.
        const bool partsSides = c == '\\' && sides && line == 1;
        // With 3 lines the third backslash ends the text, as it would begin a fourth label.
        if (c == '\\' && line++ >= lines && !partsSides)
            break;
        const std::string piece = c != '\\' ? InRichText(c) : std::string(partsSides ? _CompareSep : _RtfNewLineStr);
        // A piece goes in whole or not at all, so an escape is not cut in half and the last brace
        // still has room.
        if (text.size() + piece.size() > room)
            break;
        text += piece;
    }
    return text + '}';
}

std::string CvtChoiceShortLabels(std::string_view field, int lines)
{
    std::string text;
    int line = 1;
    for (const char c : FromDos(BeforeTwoBlanks(field))) {
        if (c == '\\' && line++ >= lines)
            break;
        text += c == '\\' ? "\n " : std::string(1, c);
    }
    return text;
}
