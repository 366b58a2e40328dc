#include "platform/window/frames/recent_menu.h"

#include "platform/host/text.h"
#include "platform/qt/menus.h"

#include <algorithm>

namespace {

std::string WithFolders(const std::string& path, int folders)
{
    size_t begin = path.size();
    for (int names = folders + 1; names > 0 && begin != std::string::npos && begin > 0; --names)
        begin = path.rfind('\\', begin - 1);
    return begin == std::string::npos ? path : path.substr(begin + 1);
}

// Two users may have a meeting of the same name, as one of them has restored the other's backup.
std::string ShortName(const std::string& path, const std::vector<std::string>& files)
{
    int folders = 1;
    const auto isSame = [&](const std::string& file) {
        return host::SameNoCase(WithFolders(file, folders), WithFolders(path, folders));
    };
    while (std::ranges::count_if(files, isSame) > 1 && WithFolders(path, folders) != path)
        ++folders;
    return WithFolders(path, folders);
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
            place = items.insert(place, {.Id = cmd::FirstRecentFile + uint32_t(i),
                                         .Text = host::NumberedEntry(i, ShortName(files[i], files))}) +
                    1;
    }
}
