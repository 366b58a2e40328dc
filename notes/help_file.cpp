#include "notes/help_file.h"

#include <algorithm>
#include <charconv>

namespace {

constexpr std::string_view pageMark = "page ";

uint32_t NumberAt(std::string_view text)
{
    uint32_t number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

std::string Quoted(std::string_view text)
{
    size_t first = text.find('"'), last = text.rfind('"');
    return first < last ? std::string(text.substr(first + 1, last - first - 1)) : std::string();
}

// "[words](topic)" becomes a part of its own.
std::vector<HelpPart> PartsOf(std::string_view text)
{
    std::vector<HelpPart> parts;
    while (!text.empty()) {
        size_t open = text.find('['), middle = text.find("](", open), close = text.find(')', middle);
        if (open == std::string_view::npos || middle == std::string_view::npos || close == std::string_view::npos) {
            parts.push_back({std::string(text)});
            break;
        }
        if (open > 0)
            parts.push_back({std::string(text.substr(0, open))});
        parts.push_back({std::string(text.substr(open + 1, middle - open - 1)), NumberAt(text.substr(middle + 2))});
        text.remove_prefix(close + 1);
    }
    return parts;
}

} // namespace

std::vector<HelpPage> ReadHelpPages(std::string_view text)
{
    std::vector<HelpPage> pages;
    std::string paragraph;
    bool point = false;
    auto finish = [&] {
        if (!paragraph.empty() && !pages.empty())
            pages.back().Paragraphs.push_back({point, PartsOf(paragraph)});
        paragraph.clear();
        point = false;
    };

    while (!text.empty()) {
        size_t end = std::min(text.find('\n'), text.size());
        std::string_view line = text.substr(0, end);
        text.remove_prefix(std::min(end + 1, text.size()));
        if (line.ends_with('\r'))
            line.remove_suffix(1);

        if (line.starts_with(pageMark)) {
            finish();
            pages.push_back({NumberAt(line.substr(pageMark.size())), Quoted(line), {}});
            continue;
        }
        if (line.empty() || line.starts_with("- "))
            finish();
        if (line.starts_with("- ")) {
            point = true;
            line.remove_prefix(2);
        }
        if (!line.empty())
            paragraph += (paragraph.empty() ? "" : " ") + std::string(line);
    }
    finish();
    return pages;
}

const HelpPage* FindPage(const std::vector<HelpPage>& pages, uint32_t topic)
{
    auto found =
        std::find_if(pages.begin(), pages.end(), [topic](const HelpPage& page) { return page.Topic == topic; });
    return found == pages.end() ? nullptr : &*found;
}
