#include "app/common/views/new_words.h"

#include "core/app/base_app.h"
#include "core/app/format_text.h"
#include "info/workspace/documents/touched_votes.h"

#include <algorithm>

namespace text {
constexpr uint32_t VotesCountForNewWords = 44021, IsNow = 44024, Nothing = 44029, AndMore = 43109;
}

std::string InOneLine(std::string_view label)
{
    constexpr size_t longest = 60;
    std::string text(label.substr(0, longest));
    std::ranges::replace(text, '\n', ' ');
    return label.size() > longest ? text + "..." : text;
}

void NewWords::Add(std::string_view before, std::string_view now)
{
    // Of long texts, what is new may stand far behind their beginning.
    constexpr size_t fewest = 40, shown = 20;
    const size_t same = size_t(std::ranges::mismatch(before, now).in1 - before.begin());
    const size_t from = same > fewest ? before.rfind(' ', same - shown) + 1 : 0;
    const auto part = [&](std::string_view text) {
        return text.empty() ? GetString(text::Nothing) : (from > 0 ? "..." : "") + InOneLine(text.substr(from));
    };
    const std::string line = '\n' + FormatText(GetString(text::IsNow), {part(before), part(now)});
    if (Lines.find(line) == Lines.npos) // items that share their answers say the same
        Lines += line;
}

std::string NewWords::Text() const
{
    constexpr int most = 15; // more would not fit on a small screen
    size_t end = 0;          // where the last line that shows ends
    for (int line = 0; line < most && end != Lines.npos; ++line)
        end = Lines.find('\n', end + 1);
    if (end == Lines.npos)
        return Lines;
    const int more = int(std::count(Lines.begin() + ptrdiff_t(end), Lines.end(), '\n'));
    return Lines.substr(0, end) + '\n' + FormatText(GetString(text::AndMore), {more});
}

bool NewWords::AreMeant(const TouchedVotes& votes, const std::string& whose) const
{
    return BaseApp->UserYesNo(FormatText(GetString(text::VotesCountForNewWords), {Text(), whose}),
                              zt5xbaseApp::Default::Second) == control::Yes &&
           votes.MayGo(BaseApp->MainWindow());
}
