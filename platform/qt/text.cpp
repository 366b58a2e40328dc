/*
 * Converts toolkit strings to the system's bytes and finds out what is lost on the way. A "?" that
 * the source did not have marks a character that the bytes cannot hold.
 */
#include "platform/qt/text.h"

#include <algorithm>

namespace {

std::string Bytes(const QString& text)
{
    return host::FromUtf16({reinterpret_cast<const char16_t*>(text.utf16()), size_t(text.size())});
}

// Web pages and documents are full of them: narrow spaces, long hyphens, joined letters, marks that nobody sees.
QString Nearest(QChar c)
{
    constexpr char16_t minus = 0x2212;
    if (c.category() == QChar::Punctuation_Dash || c == minus)
        return "-";
    if (c.isMark() || c.category() == QChar::Other_Format)
        return "";
    // A joined "fi" falls apart into "f" and "i" here. From a letter the marks are then dropped,
    // which leaves the plain letter.
    QString parts = QString(c).normalized(QString::NormalizationForm_KD);
    if (c.isLetter())
        parts.removeIf([](QChar part) { return part.isMark(); });
    return parts;
}

} // namespace

std::string FromQt(const QString& text)
{
    std::string bytes = Bytes(text);
    if (bytes.find('?') == bytes.npos)
        return bytes;
    QString known;
    // Composed first, so that a letter and its mark are tried as one character before the mark is
    // given up.
    for (QChar c : text.normalized(QString::NormalizationForm_C))
        known += c.isSurrogate() || c == '?' || Bytes(c) != "?" ? QString(c) : Nearest(c);
    return Bytes(known);
}

bool HasForeign(const QString& text)
{
    const auto losesItsMark = [](QChar c) {
        return c.isLetter() && c.decompositionTag() != QChar::Compat && Bytes(c) == "?";
    };
    const auto lacks = [&](const std::string& bytes) { return std::ranges::count(bytes, '?') > text.count('?'); };
    return lacks(Bytes(text)) &&
           (lacks(FromQt(text)) || std::ranges::any_of(text.normalized(QString::NormalizationForm_C), losesItsMark));
}
