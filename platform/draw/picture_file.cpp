#include "platform/draw/picture_file.h"

#include "platform/host/files/files.h"
#include "platform/qt/bitmap.h"
#include "platform/qt/toolkit.h"

#include <QBuffer>
#include <QImageReader>
#include <QXmlStreamReader>

namespace {

// A drawing may show other pictures, and the reader follows those that are files: also back to the drawing itself,
// until it has no memory left. What it carries within ends somewhere.
bool LeadsToFiles(const QByteArray& drawing)
{
    constexpr QByteArrayView compressed("\x1f\x8b");
    if (drawing.startsWith(compressed))
        return true; // nobody knows
    QXmlStreamReader text(drawing);
    while (!text.atEnd()) {
        if (text.readNext() != QXmlStreamReader::StartElement || text.name() != u"image")
            continue;
        for (const QXmlStreamAttribute& attribute : text.attributes()) {
            const QString link = attribute.value().toString().trimmed();
            if (attribute.name() != u"href" || link.isEmpty())
                continue;
            const QByteArray within = QByteArray::fromBase64(link.mid(link.indexOf(u',') + 1).toLatin1());
            if (!link.startsWith(u"data:") || LeadsToFiles(within))
                return true;
        }
    }
    return false;
}

} // namespace

TBitmap LoadPicture(std::string_view path)
{
    constexpr int64_t LargestFile = 128 << 20;
    TFile file;
    if (file.Open(path, TFile::Access::Read) != FileError::None)
        return {};
    const int64_t length = file.Length();
    if (length <= 0 || length > LargestFile)
        return {};
    QByteArray bytes(length, 0);
    if (file.Read(bytes.data(), size_t(length)) != size_t(length))
        return {};
    Toolkit(); // finds the readers of the formats
    if (LeadsToFiles(bytes))
        return {};
    QBuffer buffer(&bytes);
    QImageReader reader(&buffer);
    reader.setAutoTransform(true); // cameras store how they were held
    return BitmapOf(reader.read());
}
