#include "platform/window/frames/recent_menu.h"

#include "platform/qt/menus.h"

#include <algorithm>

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
            place = items.insert(place, {.Id = cmd::FirstRecentFile + uint32_t(i),
                                         .Text = host::NumberedEntry(i, files[i])}) +
                    1;
    }
}
