/*
 * Reads and writes the desktop's clipboard through Qt, as plain text and as bytes under named
 * formats. Put, Data and HasData build the type name with the same function, so what is put under
 * a name is found under it again.
 */
#include "platform/window/clipboard.h"

#include "platform/qt/text.h"
#include "platform/qt/toolkit.h"

#include <QApplication>
#include <QClipboard>
#include <QMimeData>

namespace clipboard {

namespace {

// The desktop knows formats by names of the form kind/name.
QString MimeOf(std::string_view format)
{
    // Encoding leaves only characters that a type name can hold: "RTF (ZT)" becomes
    // "RTF%20%28ZT%29".
    QByteArray name = QByteArray(format.data(), qsizetype(format.size())).toPercentEncoding();
    return "application/x-zentara-" + QString::fromLatin1(name);
}

const QMimeData* Content()
{
    // The clipboard owns this object and may replace it whenever its content changes, so the
    // pointer is fetched for each use and not kept.
    return Toolkit().clipboard()->mimeData();
}

} // namespace

void Put(std::string_view text, const std::vector<std::pair<std::string, std::string>>& formats)
{
    auto* data = new QMimeData;
    data->setText(ToQt(text));
    for (auto& [format, bytes] : formats)
        data->setData(MimeOf(format), QByteArray(bytes.data(), qsizetype(bytes.size())));
    // The clipboard takes ownership of `data`; it must not be deleted here.
    Toolkit().clipboard()->setMimeData(data);
}

std::optional<std::string> Text()
{
    const QMimeData* data = Content();
    if (!data || !data->hasText())
        return std::nullopt;
    // Documents hold places where a word may break, which nobody sees, and line ends within a paragraph.
    constexpr QChar lineEnd(u'\v');
    return FromQt(data->text().remove(QChar(QChar::SoftHyphen)).replace(lineEnd, '\n'));
}

bool HasForeign()
{
    return HasText() && ::HasForeign(Content()->text());
}

std::optional<std::string> Data(std::string_view format)
{
    const QMimeData* data = Content();
    if (!data || !data->hasFormat(MimeOf(format)))
        return std::nullopt;
    return data->data(MimeOf(format)).toStdString();
}

bool HasText()
{
    return Content() && Content()->hasText();
}
bool HasData(std::string_view format)
{
    return Content() && Content()->hasFormat(MimeOf(format));
}
void Clear()
{
    Toolkit().clipboard()->clear();
}

bool IsOwn()
{
    return Toolkit().clipboard()->ownsClipboard();
}

} // namespace clipboard
