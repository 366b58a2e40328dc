#include "platform/qt/face.h"

#include "platform/host/text.h"
#include "platform/qt/toolkit.h"

#include <QApplication>
#include <QFontDatabase>
#include <QFontInfo>

#include <cmath>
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
    {"narrow", Narrow}, {"condensed", Narrow}, {"sans", Sans},   {"cour", Mono},     {"mono", Mono},
    {"consol", Mono},   {"fixed", Mono},       {"term", Mono},   {"typewr", Mono},   {"serif", Serif},
    {"times", Serif},   {"roman", Serif},      {"rmn", Serif},   {"book", Serif},    {"garamond", Serif},
    {"georgia", Serif}, {"cambria", Serif},    {"palat", Serif}, {"century", Serif}, {"minion", Serif},
};

QString FamilyFor(const std::string& face)
{
    for (const StandIn& known : SameWidths)
        if (host::SameNoCase(face, known.Name))
            return known.Family;

    QString wanted = QString::fromStdU16String(host::ToUtf16(face));
    for (const QString& family : QFontDatabase::families())
        if (!wanted.isEmpty() && family.compare(wanted, Qt::CaseInsensitive) == 0)
            return family;

    for (const StandIn& like : Likeness)
        if (wanted.contains(QLatin1String(like.Name), Qt::CaseInsensitive))
            return like.Family;
    return Sans;
}

QRawFont Outlines(const TFont& font, int size)
{
    QFont asked(FamilyFor(font.Face));
    asked.setPixelSize(size);
    asked.setBold(font.Bold);
    asked.setItalic(font.Italic);
    asked.setHintingPreference(QFont::PreferVerticalHinting);
    return QRawFont::fromFont(asked);
}

int Scaled(qreal design, int size)
{
    return int(std::lround(design * size / DesignSize));
}

// The size of a character for a height that may mean the whole line.
int CharacterSize(int height, const QRawFont& design)
{
    if (height == 0)
        return DefaultHeight;
    if (height < 0)
        return std::min(-height, LargestHeight);
    qreal line = design.ascent() + design.descent();
    return std::max(1, int(std::lround(std::min(height, LargestHeight) * DesignSize / line)));
}

void MeasureLine(TFace& face, const QRawFont& design, int size, int height)
{
    TFontMetrics& m = face.Metrics;
    m.Ascent = int(std::ceil(design.ascent() * size / DesignSize)); // an accent on a capital is never cut
    m.Height = height > 0 ? std::min(height, LargestHeight) : m.Ascent + Scaled(design.descent(), size);
    m.Descent = m.Height - m.Ascent;
    m.ExternalLeading = std::max(0, Scaled(design.leading(), size));

    face.LineWidth = std::max(1, Scaled(design.lineThickness(), size));
    face.UnderlineTop = m.Ascent + std::max(1, Scaled(design.underlinePosition(), size));
    face.StrikeTop = m.Ascent - Scaled(design.xHeight() / 2, size) - face.LineWidth / 2;
}

void MeasureCharacters(TFace& face, const QRawFont& design, int size)
{
    std::string all(256, '\0');
    for (int c = 0; c < 256; ++c)
        all[size_t(c)] = char(c);
    std::u16string wide = host::ToUtf16(all);

    TFontMetrics& m = face.Metrics;
    for (size_t c = ' '; c < 256; ++c) {
        QList<quint32> glyph = design.glyphIndexesForString(QString(QChar(wide[c])));
        if (glyph.isEmpty() || (glyph[0] == 0 && wide[c] >= 0x7F && wide[c] <= 0x9F))
            continue;
        qreal exact = design.advancesForGlyphIndexes(glyph).first().x();
        int width = Scaled(exact, size);
        m.Width[c] = int16_t(width);
        m.MaxWidth = std::max(m.MaxWidth, width);
        face.Indent[c] = float((width - exact * size / DesignSize) / 2);
        face.Glyph[c] = design.boundingRect(glyph[0]).isEmpty() ? 0 : glyph[0];
    }

    int letters = 0;
    for (size_t c = 'a'; c <= 'z'; ++c)
        letters += m.Width[c];
    m.AverageWidth = std::max(1, (letters + 13) / 26);
}

TFace MakeFace(const TFont& font)
{
    Toolkit();
    QRawFont design = Outlines(font, DesignSize);
    int size = CharacterSize(font.Height, design);

    TFace face;
    face.Glyphs = Outlines(font, size);
    MeasureLine(face, design, size, font.Height);
    MeasureCharacters(face, design, size);
    return face;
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
        return std::hash<std::string>()(f.Face) ^ size_t(f.Height * 4 + f.Bold * 2 + f.Italic);
    }
};

} // namespace

const TFace& FaceOf(const TFont& font)
{
    // Never destroyed: the toolkit's fonts must not outlive it.
    static auto& faces = *new std::unordered_map<TFont, TFace, SameLetters, SameLetters>;
    auto found = faces.find(font);
    if (found == faces.end())
        found = faces.emplace(font, MakeFace(font)).first;
    return found->second;
}

const TFontMetrics& MetricsOf(const TFont& font)
{
    return FaceOf(font).Metrics;
}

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
    std::vector<std::string> names;
    for (const StandIn& known : SameWidths)
        names.push_back(known.Name);
    for (const QString& family : QFontDatabase::families(QFontDatabase::Latin)) {
        bool offered = std::any_of(std::begin(SameWidths), std::end(SameWidths),
                                   [&](const StandIn& known) { return family == QLatin1String(known.Family); });
        if (!offered && QFontDatabase::isSmoothlyScalable(family) && !QFontDatabase::isPrivateFamily(family))
            names.push_back(host::FromUtf16(family.toStdU16String()));
    }
    std::sort(names.begin(), names.end(),
              [](const std::string& a, const std::string& b) { return host::CompareNoCase(a, b) < 0; });
    names.erase(std::unique(names.begin(), names.end(), host::SameNoCase), names.end());
    return names;
}

const TFont& DialogFont()
{
    static const TFont font = [] {
        QFontInfo desktop(Toolkit().font());
        TFont f;
        f.Face = host::FromUtf16(desktop.family().toStdU16String());
        f.Height = -desktop.pixelSize();
        return f;
    }();
    return font;
}
