// Laying out and painting 1,000 lines: the text service beside the toolkit's own text layout, with the same text.

#include "bench/best_time.h"
#include "bench/limits.h"
#include "platform/draw/dc.h"
#include "platform/qt/bitmap.h"
#include "platform/qt/toolkit.h"

#include <QApplication>
#include <QPainter>
#include <QTextLayout>

namespace {

constexpr int Lines = 1000, Width = 600, Height = 800;

std::vector<std::string> Texts()
{
    const char* words[] = {"vote", "question", "Illinois", "answers", "the", "of", "meeting", "W\xE4hler", "1998"};
    std::vector<std::string> texts;
    // A fixed start makes the texts the same in each run, and the unsigned arithmetic may wrap.
    uint32_t chance = 1;
    for (int line = 0; line < Lines; ++line) {
        std::string text;
        // Words are added until there are 70 characters. The longest word has 8 and a space
        // follows it, so a text ends with 70 to 78, the last space included.
        while (text.size() < 70)
            text += std::string(words[(chance = chance * 1664525 + 1013904223) >> 16 & 7]) + " ";
        texts.push_back(text);
    }
    return texts;
}

// The next text starts below the last by what DrawText returned. The remainder keeps y from 0 to
// 759, so later texts are painted over earlier ones instead of below the page: 755 + 15 gives 10.
void WithService(const std::vector<std::string>& texts, TBitmap& page)
{
    TMemoryDC dc(page);
    dc.SetFont({.Face = "Arial", .Height = -13});
    int y = 0;
    for (const std::string& text : texts)
        y = (y + dc.DrawText(text, {0, y, Width, y + 100}, {.WordBreak = true, .Clip = false})) % (Height - 40);
}

void WithToolkit(const std::vector<QString>& texts, TBitmap& page)
{
    QPainter painter(&page.Data().Image);
    QFont font("Liberation Sans");
    font.setPixelSize(13);
    qreal y = 0;
    for (const QString& text : texts) {
        QTextLayout layout(text, font);
        layout.beginLayout();
        qreal height = 0;
        // createLine gives an invalid line once the text is used up. Each line needs its width
        // before its height is read and before the next line is asked for, since the width decides
        // where it breaks.
        for (QTextLine line = layout.createLine(); line.isValid(); line = layout.createLine()) {
            line.setLineWidth(Width);
            line.setPosition({0, height});
            height += line.height();
        }
        layout.endLayout();
        layout.draw(&painter, {0, y});
        y = y + height < Height - 40 ? y + height : 0;
    }
}

} // namespace

int main()
{
    // Qt needs its application object before fonts are used, and nothing else in main creates one,
    // so this call stays first.
    Toolkit();
    std::vector<std::string> texts = Texts();
    std::vector<QString> unicode;
    // The bytes are Latin-1, where E4 is one letter; read as UTF-8 they would be malformed.
    // Converting here keeps that cost out of the toolkit's time.
    for (const std::string& text : texts)
        unicode.push_back(QString::fromLatin1(text.data(), qsizetype(text.size())));

    TBitmap page({Width, Height});
    double service = BestMilliseconds([&] { WithService(texts, page); });
    double toolkit = BestMilliseconds([&] { WithToolkit(unicode, page); });
    ReportRatio("1,000 lines, beside the toolkit's own layout", service, toolkit, 1);
}
