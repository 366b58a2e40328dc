/*
 * Turns the plain text of a help file into pages, items and paragraphs, and finds topics in the
 * result. ReadHelpBook cuts the text into lines and hands them to a Reader, which gathers a
 * paragraph until a blank line, a point or a new heading ends it. PartsOf then splits the finished
 * paragraph into plain words and links.
 */
#include "notes/help_file.h"

#include "platform/host/number_text.h"

#include <algorithm>

namespace {

constexpr std::string_view pageMark = "page ", itemMark = "item ", pointMark = "- ";

std::string Quoted(std::string_view text)
{
    // The outermost quotes count, so quotes inside a title stay. With one quote or none, both
    // searches give the same position and the title is empty.
    size_t first = text.find('"'), last = text.rfind('"');
    return first < last ? std::string(text.substr(first + 1, last - first - 1)) : std::string();
}

// "[words](topic)" becomes a part of its own.
std::vector<HelpPart> PartsOf(std::string_view text)
{
    std::vector<HelpPart> parts;
    while (!text.empty()) {
        // A search that starts at npos finds nothing, so one missing mark makes the later ones
        // fail too, and the rest is kept as plain text. "See [Showing a meeting](8920011)." gives
        // "See ", a link to 8920011 and ".".
        size_t open = text.find('['), middle = text.find("](", open), close = text.find(')', middle);
        if (open == std::string_view::npos || middle == std::string_view::npos || close == std::string_view::npos) {
            parts.push_back({std::string(text)});
            break;
        }
        if (open > 0)
            parts.push_back({std::string(text.substr(0, open))});
        parts.push_back(
            {std::string(text.substr(open + 1, middle - open - 1)), host::NumberAt<uint32_t>(text.substr(middle + 2))});
        text.remove_prefix(close + 1);
    }
    return parts;
}

class Reader
{
public:
    void Take(std::string_view line)
    {
        if (line.starts_with(pageMark)) {
            Finish();
            Book.push_back({Head(line.substr(pageMark.size())), {}});
        } else if (line.starts_with(itemMark) && !Book.empty()) {
            // The paragraph before must be finished first, while Items still ends with the text
            // that it belongs to.
            Finish();
            Book.back().Items.push_back(Head(line.substr(itemMark.size())));
        } else if (line.empty()) {
            Finish();
        } else if (line.starts_with(pointMark)) {
            Finish();
            Point = true;
            Paragraph = line.substr(pointMark.size());
        } else {
            // Lines of one paragraph are joined by a space, so a link may run over a line end. A
            // point also goes on this way until something ends it.
            Paragraph += (Paragraph.empty() ? "" : " ") + std::string(line);
        }
    }

    // What was read since the last blank line is a paragraph.
    void Finish()
    {
        if (!Paragraph.empty() && !Book.empty()) {
            // Once a page has an item, further paragraphs go to its latest item, so the page's own
            // text must stand before the items. Text ahead of the first page is dropped.
            HelpPage& page = Book.back();
            HelpText& text = page.Items.empty() ? page : page.Items.back();
            text.Paragraphs.push_back({Point, PartsOf(Paragraph)});
        }
        Paragraph.clear();
        Point = false;
    }

    HelpBook Book;

private:
    static HelpText Head(std::string_view text) { return {host::NumberAt<uint32_t>(text), Quoted(text), {}}; }

    std::string Paragraph;
    bool Point = false;
};

} // namespace

HelpBook ReadHelpBook(std::string_view text)
{
    Reader reader;
    while (!text.empty()) {
        // The last line may lack its "\n"; both limits then stop at the end of the text.
        size_t end = std::min(text.find('\n'), text.size());
        std::string_view line = text.substr(0, end);
        text.remove_prefix(std::min(end + 1, text.size()));
        // In a line of blanks the search gives npos, and npos + 1 is 0, so the line counts as
        // empty and ends a paragraph.
        reader.Take(line.substr(0, line.find_last_not_of(" \t\r") + 1));
    }
    reader.Finish();
    return std::move(reader.Book);
}

const HelpText* HelpPage::Find(uint32_t topic) const
{
    if (Topic == topic)
        return this;
    auto item = std::find_if(Items.begin(), Items.end(), [topic](auto& one) { return one.Topic == topic; });
    return item == Items.end() ? nullptr : &*item;
}

const HelpPage* FindPage(const HelpBook& book, uint32_t topic)
{
    // A topic of an item leads to the page that holds it; HelpPage::Find then gives the item
    // itself.
    auto page = std::find_if(book.begin(), book.end(), [topic](auto& one) { return one.Find(topic); });
    return page == book.end() ? nullptr : &*page;
}
