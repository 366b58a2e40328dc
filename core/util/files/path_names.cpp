#include "core/util/files/path_names.h"

#include "core/util/files/names.h"
#include "platform/host/text.h"

#include <algorithm>

std::vector<std::string_view> FolderNamesIn(std::string_view path)
{
    std::vector<std::string_view> names;
    while (!path.empty()) {
        const size_t end = std::min(path.find('\\'), path.size());
        names.push_back(path.substr(0, end));
        path.remove_prefix(std::min(end + 1, path.size()));
    }
    return names;
}

bool EndsAsMaster(std::string_view name)
{
    return name.size() >= _MasterExt.size() &&
           host::SameNoCase(name.substr(name.size() - _MasterExt.size()), _MasterExt);
}

bool IsMasterName(std::string_view meeting)
{
    return meeting.size() > _MasterExt.size() && EndsAsMaster(meeting);
}
