#include "platform/window/frames/recent_menu.h"

#include "platform/window/frames/menu.h"

#include <algorithm>

namespace {

std::string EntryOf(size_t index, const std::string& path)
{
    const size_t name = path.rfind('\\');
    const size_t folder = name == std::string::npos || name == 0 ? std::string::npos : path.rfind('\\', name - 1);
    std::string text = "&" + std::to_string(index + 1) + " ";
    for (char c : path.substr(folder + 1))
        text.append(c == '&' ? 2 : 1, c);
    return text;
}

} // namespace

void ListRecentFiles(TMenu& menu, const std::vector<std::string>& files)
{
    for (TMenuItem& popup : menu.Items) {
        std::vector<TMenuItem>& items = popup.Items;
        auto place = std::ranges::find(items, cmd::FirstRecentFile, &TMenuItem::Id);
        if (place == items.end())
            continue;
        place = items.erase(place);
        if (files.empty() && place != items.end() && place->What == TMenuItem::Kind::Separator)
            items.erase(place);
        for (size_t i = 0; i < files.size(); ++i)
            place = items.insert(place, {.Id = cmd::FirstRecentFile + uint32_t(i), .Text = EntryOf(i, files[i])}) + 1;
    }
}
