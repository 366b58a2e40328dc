/*
 * Puts Unicode text on the toolkit's clipboard and checks which one-byte characters
 * clipboard::Text makes of it and whether clipboard::HasForeign reports a loss.
 */
#include "platform/window/clipboard.h"

#include "platform/qt/toolkit.h"

#include <QApplication>
#include <QClipboard>

#include <gtest/gtest.h>

TEST(Clipboard, GivesTheNearestCharacterForOneThatLabelsLack)
{
    struct
    {
        const char16_t* Copied;
        std::string Text;
        // Set when a letter or symbol is lost, even if a near one replaces it, but not for
        // variants of spaces, hyphens and ligatures.
        bool HasForeign = false;
    } cases[] = {
        {u"caf\u00e9 \u20ac\u2026", "caf\xE9 \x80\x85"},
        {u"e\u0301te\u0301\u202f? \ufb01n\u200bal", "\xE9t\xE9 ? final"},
        {u"a\u2011b \u2212 1", "a-b - 1"},
        {u"\u2192 1", "? 1", true},
        {u"Erd\u0151s", "Erdos", true},
        {u"\u0141a\u0144cut", "?ancut", true},
        {u"medi\u00adcation\vdaily", "medication\ndaily"},
        {u"Yes? \U0001F600 \u03a9", "Yes? ? ?", true},
    };
    for (auto& c : cases) {
        Toolkit().clipboard()->setText(QString::fromUtf16(c.Copied));
        EXPECT_EQ(clipboard::Text(), c.Text);
        EXPECT_EQ(clipboard::HasForeign(), c.HasForeign);
    }
}
