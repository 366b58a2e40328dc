// A full screen of 2,048 characters in mixed fonts, shrunk until it fits: a label beside the toolkit's own text
// document, which gets the same text, formats and sizes.

#include "bench/best_time.h"
#include "bench/limits.h"
#include "core/app/base_app.h"
#include "core/richtext/editor/spc_edit.h"
#include "core/richtext/rtf/label_writer.h"
#include "core/richtext/spc_text_out.h"
#include "platform/qt/bitmap.h"
#include "platform/qt/toolkit.h"

#include <QAbstractTextDocumentLayout>
#include <QApplication>
#include <QPainter>
#include <QTextBlock>
#include <QTextCursor>
#include <QTextDocument>

namespace {

// Draws the same mixed text in two ways and compares them, then times a key typed into an editor
// that holds it. MixedText makes the text once; WithLabel draws it from its written label,
// WithDocument from a Qt document that is refilled in smaller sizes until it fits. Both draw on
// one bitmap of the size of Screen.
constexpr TSize Screen{1920, 1080};

RichText MixedText()
{
    const char* words[] = {"vote ", "question ", "Illinois ", "answers ", "the ", "of ", "meeting ", "W\xE4hler "};
    RichText text;
    text.Fonts.Add(defaultFont());
    uint32_t chance = 1;
    // The longest word has 9 characters, so the last insertion ends at least 2 below the limit.
    while (text.Length() < RichText::MostCharacters - 10) {
        // Unsigned overflow wraps round, so the sequence is the same on each run. Font, height,
        // style, colour and word are each taken from different bits of the number.
        chance = chance * 1664525 + 1013904223;
        text.Typing = {.Font = uint8_t(chance >> 20 & 1),
                       .Style = uint8_t(chance >> 24 & 7),
                       .Color = uint8_t(chance >> 28 & 7),
                       .Height = PointSizeToLf(chance >> 21 & 1 ? 72 : 48)};
        text.Insert(words[chance >> 16 & 7]);
    }
    return text;
}

void WithLabel(const std::string& label, TBitmap& screen)
{
    TMemoryDC dc(screen);
    SpcTextOut out;
    out.SetImportLocks({.FirstFont = false, .FirstColor = false});
    out.DrawText(dc, label, {{}, Screen});
}

void WithDocument(const RichText& text, TBitmap& screen)
{
    QTextDocument document;
    document.setDocumentMargin(0);
    document.setTextWidth(Screen.cx);
    QTextCursor cursor(&document);
    // A copy, so that each measured round starts from the full sizes and shrinks anew.
    RichText sized = text;
    auto fill = [&] {
        document.clear();
        cursor.beginEditBlock();
        // Inserts each stretch of equal format at once. The bound is tested before Format is
        // called, so the last stretch ends with the text.
        for (int from = 0, to = 0; from < sized.Length(); from = to) {
            const CharFormat& look = sized.Format(from);
            while (to < sized.Length() && sized.Format(to) == look)
                ++to;
            QFont font(look.Font ? "Liberation Serif" : "Liberation Sans");
            // Heights are negative here, while Qt takes only pixel sizes above zero.
            font.setPixelSize(-look.Height);
            font.setBold(look.Style & style::Bold);
            font.setItalic(look.Style & style::Italic);
            font.setUnderline(look.Style & style::Underline);
            QTextCharFormat format;
            format.setFont(font);
            // The text holds one byte for each character, such as E4 for an umlaut, which Latin-1
            // reads as it stands.
            cursor.insertText(QString::fromLatin1(sized.GetSubText({from, to})), format);
        }
        cursor.endEditBlock();
    };
    // Fills, measures, and makes each format one step smaller while the document is higher than
    // the screen. The document is filled anew after each step, because the sizes change in the
    // copy only.
    for (fill(); document.size().height() > Screen.cy; fill())
        sized.ChangeEveryFormat([](CharFormat& f) { f.Height = SmallerFontSize(f.Height, SizeUnit::ScreenHeight); });
    QPainter painter(&screen.Data().Image);
    document.drawContents(&painter);
}

struct Program : zt5xbaseApp
{
    Program() : zt5xbaseApp("Zentara", nullptr, {}, {}) {}
    void SetupViewChild(baseMDIChild&, TView&) override {}
};

double TypingMilliseconds(const std::string& label)
{
    Program program;
    TWindow window;
    window.SetStyle(WindowStyle::Popup);
    window.SetBounds({{}, Screen});
    SpcEdit editor(&window, 1, {{}, Screen});
    window.Create();
    window.Show();
    PumpMessages();
    editor.SetTextFormatted(label);
    TCharEvent typed{'x'};
    auto type = [&] {
        // Selects one character, which the typed x replaces, so the length stays the same however
        // many rounds run.
        editor.SetSelection(100, 101); // the text is as long as it can be
        editor.SendEvent(msg::Char, typed);
        editor.Update();
    };
    type(); // shrinks it once
    return BestMilliseconds(type);
}

} // namespace

int main()
{
    // Comes first, since Qt's fonts and text layout need its application object.
    Toolkit();
    RichText text = MixedText();
    std::string label = WriteLabel(text, text.All());
    TBitmap screen(Screen);
    double own = BestMilliseconds([&] { WithLabel(label, screen); });
    double document = BestMilliseconds([&] { WithDocument(text, screen); });
    // The limit of 1 means that the label may take no longer than the document.
    ReportRatio("a label, beside the toolkit's own document", own, document, 1);
    Report("a key typed into it", TypingMilliseconds(label), FrameMs);
}
