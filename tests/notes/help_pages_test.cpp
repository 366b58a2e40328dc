/*
 * Follows help text from its file to its place on the screen. A book is read into pages, which
 * hold paragraphs and items; a shelf gathers the books of one folder and finds pages by topic
 * number. A page is then broken into placed words for a given width, and a popup is put beside the
 * rectangle it explains. The expected texts are compared as plain strings, which the two helpers
 * build from the parsed parts.
 */
#include "notes/help_popup.h"
#include "notes/help_shelf.h"
#include "notes/page_layout.h"
#include "platform/host/files/files.h"

#include <gmock/gmock.h>

using namespace testing;

namespace {

constexpr std::string_view book = "page 20 \"A page\"\r\n"
                                  "Two lines\r\n"
                                  "of one paragraph, and [a link](21).\r\n"
                                  "\r\n"
                                  "- a point\r\n"
                                  "- [another](30)\r\n"
                                  "item 21 \"A \"quoted\" button\"\r\n"
                                  "Explained.\r\n"
                                  "\r\n"
                                  "page 22 \"Last\"\r\n"
                                  "Brackets [like these] and [half](a link stay.";

// Marks a point with "* " and writes a link as text and topic, so "[a link](21)" becomes "<a
// link:21>". Topic 0 means that the part is no link.
std::string TextOfParagraph(const HelpParagraph& paragraph)
{
    std::string text = paragraph.Point ? "* " : "";
    for (const HelpPart& part : paragraph.Parts)
        text += part.Topic ? "<" + part.Text + ":" + std::to_string(part.Topic) + ">" : part.Text;
    return text;
}
std::vector<std::string> TextsOf(const HelpText& text)
{
    std::vector<std::string> all;
    for (const HelpParagraph& paragraph : text.Paragraphs)
        all.push_back(TextOfParagraph(paragraph));
    return all;
}

} // namespace

TEST(HelpFile, IsReadAsItsAuthorMeantIt)
{
    HelpBook pages = ReadHelpBook(book);
    // There are three headings but only two pages, since item 21 belongs to page 20 above it.
    ASSERT_THAT(pages, SizeIs(2));
    EXPECT_EQ(pages[0].Title, "A page");
    EXPECT_THAT(TextsOf(pages[0]),
                ElementsAre("Two lines of one paragraph, and <a link:21>.", "* a point", "* <another:30>"));
    ASSERT_THAT(pages[0].Items, SizeIs(1));
    // The title runs to the last quote of its line, so the inner quotes survive.
    EXPECT_EQ(pages[0].Items[0].Title, "A \"quoted\" button");
    EXPECT_THAT(TextsOf(pages[0].Items[0]), ElementsAre("Explained."));
    EXPECT_THAT(TextsOf(pages[1]), ElementsAre("Brackets [like these] and [half](a link stay."));

    // An item's number leads to the page that holds it. Topic 30 is only the target of a link, so
    // nothing is found for it.
    EXPECT_EQ(FindPage(pages, 21), &pages[0]);
    EXPECT_EQ(pages[0].Find(21), &pages[0].Items[0]);
    EXPECT_EQ(FindPage(pages, 30), nullptr);
    // Text before the first page is dropped, and so is an item with no page to belong to.
    EXPECT_THAT(ReadHelpBook("no page at all\n\nitem 3 \"x\"\n"), IsEmpty());
}

TEST(HelpShelf, HoldsTheBooksAroundTheOneThatWasOpened)
{
    std::string folder = host::TempFolder() + "\\HELP";
    host::CreateFolder(folder);
    host::ReplaceFile(folder + "\\B.HLP", "page 1000000 \"Lists\"\n");
    host::ReplaceFile(folder + "\\A.HLP", "page 2000000 \"Questions\"\nitem 2000001 \"Answer\"\n");
    // The length is given because the zero byte among these six would otherwise end the string
    // early.
    host::ReplaceFile(folder + "\\OLD.HLP", std::string("?_\3\0\377\377", 6)); // of another program
    host::ReplaceFile(folder + "\\NOTES.TXT", "page 3 \"No help\"\n");

    HelpShelf shelf;
    ASSERT_TRUE(shelf.Open(folder + "\\A.HLP"));
    ASSERT_THAT(shelf.Books(), SizeIs(2));
    // B.HLP stands first although A.HLP was opened; its topic numbers are the lower ones.
    EXPECT_EQ(shelf.Books().front().front().Title, "Lists");
    EXPECT_EQ(shelf.Opened(), 2000000u);
    EXPECT_EQ(shelf.Page(2000001)->Title, "Questions");
    EXPECT_EQ(shelf.Page(3), nullptr);
    // A foreign file is passed over as a neighbour, but opening it directly fails.
    EXPECT_FALSE(HelpShelf().Open(folder + "\\OLD.HLP"));
    EXPECT_FALSE(HelpShelf().Open(folder + "\\NONE.HLP"));
}

TEST(PageLayout, KeepsWordsInsideAndStopsAtTheirWord)
{
    HelpBook pages = ReadHelpBook("page 1 \"A title that is longer than one line\"\n"
                                  "See [the first of some pages](2), [others](3), and more. See [this](4).\n\n"
                                  "- [A](5)\nitem 6 \"Item\"\nText\n");
    for (PageKind kind : {PageKind::Page, PageKind::PopUp}) {
        PageFonts fonts = FontsFor(kind, DialogFont());
        // Steps of 7 from 130 to 494 give 53 widths, so that lines break in many different places.
        for (int width = 130; width < 500; width += 7) {
            PageLayout page = LayOutPage(pages[0], pages[0].Items, fonts, width);
            EXPECT_THAT(page.Links, ElementsAre(2u, 3u, 4u, 5u));
            EXPECT_THAT(page.Marks, SizeIs(1));
            EXPECT_LE(page.Size.cx, width);
            // Item 6 has to start beneath the mark of the point, which is the last paragraph
            // before it.
            EXPECT_GT(page.Top[6], page.Marks[0].bottom);
            for (size_t i = 0; i < page.Words.size(); ++i) {
                const PageLayout::Word& word = page.Words[i];
                EXPECT_LE(word.Place.bottom, page.Size.cy);
                if (word.Text.starts_with(',') || word.Text.starts_with('.')) {
                    // A comma after a link is a word of its own, yet must touch the link and not
                    // begin a line. Looking at i - 1 works because the page's text does not begin
                    // with such a mark.
                    EXPECT_EQ(word.Place.left, page.Words[i - 1].Place.right) << "at width " << width;
                }
            }
        }
    }
}

TEST(HelpPopup, StandsBesideWhatItTellsAbout)
{
    TRect screen(0, 30, 1000, 800);
    TSize size{300, 100};
    // The gap is 4: below gives 125 + 4 = 129, above 750 - 4 - 100 = 646, and to the left 750 - 4
    // - 300 = 446. With no free side the popup is centred on the rectangle, not on the screen:
    // (800 - 100) / 2 = 350. An empty rectangle ends in the screen's top left corner, at y = 30.
    struct
    {
        TRect about;
        TPoint at;
    } cases[] = {
        {{100, 100, 180, 125}, {100, 129}}, // below
        {{100, 750, 180, 775}, {100, 646}}, // above
        {{900, 100, 980, 125}, {700, 129}}, // pushed in from the edge
        {{100, 40, 200, 780}, {204, 40}},   // beside what fills the height
        {{750, 40, 900, 780}, {446, 40}},
        {{0, 0, 1000, 800}, {350, 350}}, // nowhere free
        {{}, {0, 30}},
    };
    for (auto& c : cases)
        EXPECT_EQ(PlaceBeside(c.about, size, screen), c.at) << c.about.left << ", " << c.about.top;
}
