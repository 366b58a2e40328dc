/*
 * Keeps a table from picture numbers to the sources of their parts, and draws a picture when its
 * number and size are first asked for. AddPictures fills the table from a module's list; PictureOf
 * draws the parts as squares side by side and keeps the strip. A part is either SVG bytes from the
 * module or an icon searched for in the theme's folders, and DrawSource renders both in the same
 * way. What yields no valid drawing becomes a framed box, so a gap shows but stops nothing.
 */
#include "platform/draw/pictures.h"

#include "platform/qt/bitmap.h"
#include "platform/qt/painter.h"
#include "platform/qt/toolkit.h"

#include <QApplication>
#include <QFile>
#include <QPalette>
#include <QStandardPaths>
#include <QSvgRenderer>

#include <algorithm>
#include <charconv>
#include <map>
#include <optional>
#include <sstream>
#include <unordered_map>

namespace {

struct Source
{
    std::string Icon;
    // A view, not a copy: these bytes are read again for each new size of the picture.
    std::string_view Svg; // set for a file of a module
};

auto& Sources()
{
    static std::unordered_map<uint32_t, std::vector<Source>> sources;
    return sources;
}

std::string_view Trimmed(std::string_view text)
{
    size_t first = text.find_first_not_of(" \t\r");
    return first == text.npos ? "" : text.substr(first, text.find_last_not_of(" \t\r") - first + 1);
}

// Icons are drawn for their folder's size and are sharp in it only.
constexpr int DrawnSizes[] = {12, 16, 22, 32, 48, 64};
constexpr const char* Kinds[] = {"actions", "places",     "devices", "status",     "mimetypes",
                                 "apps",    "categories", "emblems", "preferences"};

struct Drawing
{
    QByteArray Svg;
    int Size = 0; // that it is meant for; 0: any
};

Drawing FindIcon(const std::string& name, int size)
{
    if (name.empty())
        return {};
    // Looked up once; a theme installed while the program runs is not seen.
    static const QStringList themes =
        QStandardPaths::locateAll(QStandardPaths::GenericDataLocation, "icons/breeze", QStandardPaths::LocateDirectory);
    auto find = [&](int drawn) -> QByteArray {
        for (const QString& theme : themes)
            for (const char* kind : Kinds) {
                QFile file(QString("%1/%2/%3/%4.svg").arg(theme, kind).arg(drawn).arg(name.c_str()));
                if (file.open(QIODevice::ReadOnly))
                    return file.readAll();
            }
        return {};
    };
    // The right size or a little smaller, else made smaller, else made larger.
    std::vector<int> sizes(std::begin(DrawnSizes), std::end(DrawnSizes));
    std::stable_sort(sizes.begin(), sizes.end(), [size](int a, int b) {
        auto rank = [size](int drawn) { return drawn > size ? drawn : drawn + 4 >= size ? 0 : 1000 - drawn; };
        return rank(a) < rank(b);
    });
    for (int drawn : sizes)
        if (QByteArray svg = find(drawn); !svg.isEmpty())
            return {svg, drawn};
    return {};
}

// On a dark desktop the theme's dark lines take the colour that is written in.
QByteArray ForThisDesktop(QByteArray svg)
{
    QColor text = Toolkit().palette().color(QPalette::WindowText);
    // Dark text, with a lightness below 128 of 255, means a light desktop, where the drawing stays
    // as it is. Otherwise every "#232629" written in it changes, also in a module's own SVG.
    return text.lightness() < 128 ? svg : svg.replace("#232629", text.name().toLatin1());
}

// Shows that a picture belongs here, and no more.
void DrawStandIn(QPainter& painter, const QRectF& box)
{
    // A pen one unit wide, centred at 1.5, covers 1 to 2, so the frame is sharp and leaves one
    // pixel free around it.
    QRectF frame = box.adjusted(1.5, 1.5, -1.5, -1.5);
    painter.setPen(QColor(150, 150, 150));
    painter.setBrush(QColor(235, 235, 235));
    painter.drawRect(frame);
    painter.drawLine(frame.topLeft(), frame.bottomRight());
}

void DrawSource(QPainter& painter, const Source& source, const QRectF& box)
{
    const int size = int(box.height());
    // A module's SVG has size 0, so it gets no margin and fills the box.
    Drawing drawing = source.Svg.empty() ? FindIcon(source.Icon, size)
                                         : Drawing{QByteArray(source.Svg.data(), qsizetype(source.Svg.size()))};
    QSvgRenderer renderer(ForThisDesktop(drawing.Svg));
    if (!renderer.isValid()) {
        DrawStandIn(painter, box);
        return;
    }
    // A margin of a pixel or two looks better than an icon scaled by a little.
    int spare = size - drawing.Size;
    // An icon for 22 in a box of 24 has 2 to spare: it is drawn at 22 with a margin of 1. With
    // only 1 to spare the margin is 0 and the icon is scaled to fill the box.
    int margin = drawing.Size && spare > 0 && spare <= 4 ? spare / 2 : 0;
    int drawn = margin ? drawing.Size : size;
    renderer.setAspectRatioMode(Qt::KeepAspectRatio);
    renderer.render(&painter, QRectF(box.left() + margin, box.top() + margin, drawn, drawn));
}

std::optional<uint32_t> NumberIn(std::string_view text)
{
    uint32_t number = 0;
    const char* end = text.data() + text.size();
    std::from_chars_result read = std::from_chars(text.data(), end, number);
    // The number must take up the whole text: "12a", an empty text and a value beyond 32 bits are
    // all refused.
    return read.ec == std::errc() && read.ptr == end ? std::optional(number) : std::nullopt;
}

} // namespace

std::vector<uint32_t> AddPictures(std::string_view list, const std::function<std::string_view(std::string_view)>& file)
{
    std::vector<uint32_t> numbers;
    std::istringstream lines{std::string(list)};
    for (std::string text; std::getline(lines, text);) {
        std::string_view line = std::string_view(text).substr(0, text.find('#'));
        size_t equals = line.find('=');
        if (equals == line.npos)
            continue;
        std::istringstream names{std::string(line.substr(equals + 1))};
        std::vector<Source> parts;
        for (std::string name; names >> name;)
            parts.push_back({name, name.ends_with(".svg") ? file(name) : std::string_view()});
        std::optional<uint32_t> number = NumberIn(Trimmed(line.substr(0, equals)));
        if (!number || parts.empty())
            continue;
        // Does nothing for a known number. Pictures already drawn are kept by number and size, so
        // a changed source would show in new sizes only.
        Sources().try_emplace(*number, std::move(parts));
        numbers.push_back(*number);
    }
    return numbers;
}

bool HasPicture(uint32_t id)
{
    return Sources().contains(id);
}

TBitmap PictureOf(uint32_t id, int size)
{
    static auto& drawn = *new std::map<std::pair<uint32_t, int>, TBitmap>;
    if (auto known = drawn.find({id, size}); known != drawn.end())
        return known->second;

    auto found = Sources().find(id);
    std::vector<Source> parts = found == Sources().end() ? std::vector<Source>(1) : found->second;
    TBitmap picture({size * int(parts.size()), size});
    picture.Data().Image.fill(Qt::transparent);
    {
        // The block ends the painter before the picture is copied or handed out.
        QPainter painter(&picture.Data().Image);
        painter.setRenderHint(QPainter::Antialiasing);
        for (size_t i = 0; i < parts.size(); ++i)
            DrawSource(painter, parts[i], QRectF(int(i) * size, 0, size, size));
    }
    // One that is missing may come with a module loaded later.
    return found == Sources().end() ? picture : drawn.emplace(std::pair(id, size), picture).first->second;
}
