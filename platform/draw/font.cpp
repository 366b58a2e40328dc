/*
 * Turns a TFont into the glyphs and whole-unit metrics that measuring and drawing share. A family
 * in one style is measured once, at DesignSize, as parts of the character height; MakeFace then
 * scales that Design to the height asked for and rounds it. FaceOf runs this path and keeps the
 * result, and MetricsOf and TextWidth read from it. Designs and faces stay in two maps that
 * nothing is removed from, which keeps the references handed out valid. Toolkit() has to come
 * before the font database is asked, so FaceOf and FontFamilies call it first.
 */
#include "platform/qt/face.h"

#include "platform/qt/text.h"
#include "platform/qt/toolkit.h"

#include <QApplication>
#include <QFontDatabase>
#include <QFontInfo>

#include <cmath>
#include <map>
#include <numeric>
#include <tuple>
#include <unordered_map>

namespace {

// Widths are taken from the outlines at this size, where no hinting and no rounding is left in them.
constexpr int DesignSize = 2048;
constexpr int DefaultHeight = 12, LargestHeight = 4000;

constexpr const char* Sans = "Liberation Sans";
constexpr const char* Narrow = "Liberation Sans Narrow";
constexpr const char* Serif = "Liberation Serif";
constexpr const char* Mono = "Liberation Mono";

// These have the same widths as the fonts that stored texts name, so that lines break where they always did.
struct StandIn
{
    const char *Name, *Family;
};
constexpr StandIn SameWidths[] = {
    {"Arial", Sans},
    {"Arial Narrow", Narrow},
    {"Courier New", Mono},
    {"Times New Roman", Serif},
};

// For a family that this machine lacks: the first word found in its name decides.
constexpr StandIn Likeness[] = {
    {"narrow", Narrow}, {"condensed", Narrow}, {"cour", Mono},      {"mono", Mono},   {"consol", Mono},
    {"fixed", Mono},    {"term", Mono},        {"typewr", Mono},    {"sans", Sans},   {"gothic", Sans},
    {"serif", Serif},   {"times", Serif},      {"roman", Serif},    {"rmn", Serif},   {"book", Serif},
    {"georgia", Serif}, {"cambria", Serif},    {"garamond", Serif}, {"palat", Serif}, {"century", Serif},
};

// The toolkit tells makers apart, as in "Nimbus Sans [urw]"; a person does not.
QString WithoutMaker(const QString& family)
{
    return family.section(" [", 0, 0);
}

QRawFont Outlines(const QString& family, const TFont& font, int size)
{
    QFont asked(family);
    asked.setPixelSize(size);
    asked.setBold(font.Bold);
    asked.setItalic(font.Italic);
    asked.setHintingPreference(QFont::PreferVerticalHinting);
    return QRawFont::fromFont(asked);
}

// A family in one style, in parts of the character height.
struct Design
{
    explicit Design(const TFont& font);

    QString Family;
    qreal Ascent, Descent, Leading, XHeight, Underline, LineWidth;
    std::array<qreal, 256> Width{};
    std::array<quint32, 256> Glyph{}; // 0: nothing to draw
};

Design::Design(const TFont& font) : Family(FamilyFor(font.Face))
{
    const QRawFont outlines = Outlines(Family, font, DesignSize);
    Ascent = outlines.ascent() / DesignSize;
    Descent = outlines.descent() / DesignSize;
    Leading = std::max(0.0, outlines.leading() / DesignSize);
    XHeight = outlines.xHeight() / DesignSize;
    Underline = outlines.underlinePosition() / DesignSize;
    LineWidth = outlines.lineThickness() / DesignSize;

    // Bytes below the blank keep width 0 and glyph 0, so they neither draw nor move the text on.
    for (size_t c = ' '; c < 256; ++c) {
        const char16_t character = host::ToUtf16(std::string(1, char(c)))[0];
        // The converted character is tested, not the byte: a byte from 0x80 to 0x9F that stands
        // for something printable is still measured.
        const bool control = character >= 0x7F && character <= 0x9F;
        const QList<quint32> glyph = outlines.glyphIndexesForString(QString(QChar(character)));
        if (control || glyph.isEmpty())
            continue;
        Width[c] = outlines.advancesForGlyphIndexes(glyph).first().x() / DesignSize;
        // A blank has an advance but no outline; with glyph 0 it moves the text on and nothing is
        // drawn.
        Glyph[c] = outlines.boundingRect(glyph[0]).isEmpty() ? 0 : glyph[0];
    }
}

int Round(qreal value)
{
    return int(std::lround(value));
}

// The size of a character for a height that may mean the whole line.
int CharacterSize(int height, const Design& design)
{
    if (height == 0)
        return DefaultHeight;
    // With an ascent of 0.905 and a descent of 0.212, a line of 20 gives 20 / 1.117 = 17.9, so
    // characters of 18. A very low line still gets 1, as a font cannot have a pixel size of 0.
    return height < 0 ? -height : std::max(1, Round(height / (design.Ascent + design.Descent)));
}

TFace MakeFace(const TFont& font, const Design& design)
{
    // Without the limit, negating the lowest int in CharacterSize would overflow.
    const int height = std::clamp(font.Height, -LargestHeight, LargestHeight);
    const int size = CharacterSize(height, design);
    TFace face;
    face.Glyphs = Outlines(design.Family, font, size);

    TFontMetrics& m = face.Metrics;
    m.Ascent = int(std::ceil(design.Ascent * size)); // an accent on a capital is never cut
    // A line height that was asked for is kept exactly, and the descent takes what the ascent
    // leaves. With parts of 0.905 and 0.212, a height of 20 gives size 18, ascent 17 and descent
    // 3; a height of -18 gives ascent 17, descent 4 and a line of 21.
    m.Height = height > 0 ? height : m.Ascent + Round(design.Descent * size);
    m.Descent = m.Height - m.Ascent;
    m.ExternalLeading = Round(design.Leading * size);
    face.LineWidth = std::max(1, Round(design.LineWidth * size));
    // Both tops count down from the top of the line. The underline keeps at least one unit below
    // the baseline, and the strike is centred on half the height of a small x.
    face.UnderlineTop = m.Ascent + std::max(1, Round(design.Underline * size));
    face.StrikeTop = m.Ascent - Round(design.XHeight * size / 2) - face.LineWidth / 2;

    face.Glyph = design.Glyph;
    for (size_t c = 0; c < 256; ++c) {
        const qreal exact = design.Width[c] * size;
        m.Width[c] = int16_t(Round(exact));
        m.MaxWidth = std::max<int>(m.MaxWidth, m.Width[c]);
        // Half of what rounding added or took away, so that the letter sits in the middle of its
        // whole-unit width: an exact 9.4 becomes 9 with an indent of -0.2, and 9.6 becomes 10 with
        // 0.2.
        face.Indent[c] = float((m.Width[c] - exact) / 2);
    }
    m.AverageWidth = std::max(1, Round(std::accumulate(&m.Width['a'], &m.Width['z' + 1], 0) / 26.0));
    return face;
}

using Style = std::tuple<std::string, bool, bool>;

// The height plays no part in the key, so all sizes of a style share one measuring.
const Design& DesignOf(const TFont& font)
{
    static auto& designs = *new std::map<Style, Design>;
    Style style(font.Face, font.Bold, font.Italic);
    auto found = designs.find(style);
    return found != designs.end() ? found->second : designs.emplace(style, Design(font)).first->second;
}

// Turned and underlined text has the same letters.
struct SameLetters
{
    bool operator()(const TFont& a, const TFont& b) const
    {
        return a.Height == b.Height && a.Bold == b.Bold && a.Italic == b.Italic && a.Face == b.Face;
    }
    size_t operator()(const TFont& f) const
    {
        // Made from the same four fields as the comparison: fonts that compare equal must hash
        // alike.
        return std::hash<std::string>()(f.Face) ^ size_t(f.Height * 4 + f.Bold * 2 + f.Italic);
    }
};

} // namespace

QString FamilyFor(const std::string& face)
{
    for (const StandIn& known : SameWidths)
        if (host::SameNoCase(face, known.Name))
            return known.Family;

    QString wanted = QString::fromStdU16String(host::ToUtf16(face));
    for (const QString& family : QFontDatabase::families())
        if (!wanted.isEmpty() && WithoutMaker(family).compare(wanted, Qt::CaseInsensitive) == 0)
            return family;

    // The order of the table matters: a missing "Sans Serif" meets "sans" before "serif" and
    // becomes Sans.
    for (const StandIn& like : Likeness)
        if (wanted.contains(QLatin1String(like.Name), Qt::CaseInsensitive))
            return like.Family;
    return Sans;
}

const TFace& FaceOf(const TFont& font)
{
    // Never destroyed: the toolkit's fonts must not outlive it.
    static auto& faces = *new std::unordered_map<TFont, TFace, SameLetters, SameLetters>;
    auto found = faces.find(font);
    if (found != faces.end())
        return found->second;
    Toolkit();
    return faces.emplace(font, MakeFace(font, DesignOf(font))).first->second;
}

const TFontMetrics& MetricsOf(const TFont& font)
{
    return FaceOf(font).Metrics;
}

// Widths simply add up, with nothing between letters; UnderlineCharacter relies on this to find
// its place within a line.
int TextWidth(const TFont& font, std::string_view text)
{
    const TFontMetrics& metrics = MetricsOf(font);
    int width = 0;
    for (char c : text)
        width += metrics.Width[uint8_t(c)];
    return width;
}

std::vector<std::string> FontFamilies()
{
    Toolkit();
    // The toolkit's own names for whatever the desktop prefers, and what already stands under the name that texts use.
    QStringList hidden = {"Sans Serif", "Serif", "Monospace"};
    std::vector<std::string> names;
    for (const StandIn& known : SameWidths) {
        names.push_back(known.Name);
        hidden << known.Family;
    }
    for (const QString& family : QFontDatabase::families(QFontDatabase::Latin))
        if (!hidden.contains(family) && QFontDatabase::isSmoothlyScalable(family) &&
            !QFontDatabase::isPrivateFamily(family) &&
            !QFontDatabase::writingSystems(family).contains(QFontDatabase::Symbol))
            names.push_back(host::FromUtf16(WithoutMaker(family).toStdU16String()));
    std::sort(names.begin(), names.end(),
              [](const std::string& a, const std::string& b) { return host::CompareNoCase(a, b) < 0; });
    // Removes neighbours only, so the sort above must ignore case too. One family from two makers
    // thus appears once.
    names.erase(std::unique(names.begin(), names.end(), host::SameNoCase), names.end());
    return names;
}

const TFont& DialogFont()
{
    static const TFont font = [] {
        QFontInfo desktop(Toolkit().font());
        TFont f;
        f.Face = host::FromUtf16(desktop.family().toStdU16String());
        // Negative, because the desktop's size is that of a character, not of a line.
        f.Height = -desktop.pixelSize();
        return f;
    }();
    return font;
}
