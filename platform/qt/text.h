#pragma once
// Texts and fonts of the system for the toolkit's own widgets.

#include "platform/draw/font.h"
#include "platform/host/text.h"

#include <QFont>
#include <QString>

inline QString ToQt(std::string_view text)
{
    return QString::fromStdU16String(host::ToUtf16(text));
}
std::string FromQt(const QString& text); // with the nearest character for one that the system lacks, if there is any
bool HasForeign(const QString& text);    // FromQt puts a "?" or another letter for one of it; signs may only be like it
QString FamilyFor(const std::string& face); // the family that stands in for a stored face on this machine

inline QFont FontOf(const TFont& font)
{
    QFont result(FamilyFor(font.Face));
    result.setPixelSize(font.Height < 0 ? -font.Height : font.Height * 4 / 5);
    result.setBold(font.Bold);
    result.setItalic(font.Italic);
    result.setUnderline(font.Underline);
    return result;
}
