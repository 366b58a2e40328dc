#include "core/util/files/file_filter.h"

#include "platform/host/files/paths.h"

bool FileFilter::Takes(std::string_view name) const
{
    return How == Kind::All || Matches(name) == (How == Kind::Only);
}

// A name without an extension matches no mask, and neither does anything match an empty one.
bool FileFilter::Matches(std::string_view name) const
{
    const size_t dot = name.rfind('.');
    std::string_view rest = Masks;
    while (dot != std::string_view::npos && !rest.empty()) {
        const std::string_view mask = rest.substr(0, rest.find('|'));
        rest.remove_prefix(std::min(mask.size() + 1, rest.size()));
        if (!mask.empty() && host::MatchMask(name.substr(dot + 1), mask))
            return true;
    }
    return false;
}
