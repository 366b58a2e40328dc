/*
 * Tells whether files wait for conversion by matching their names against a table of masks, then
 * testing the identifier and the version word at the offset given there. The folder test lists the
 * whole tree first and stops at the first outdated file.
 */
#include "info/conversion/outdated_files.h"

#include "info/conversion/folder_walk.h"
#include "info/conversion/old_file.h"
#include "platform/host/files/paths.h"

#include <algorithm>

namespace {

// Where the kinds that have changed tell their version.
struct VersionPlace
{
    std::string_view Mask, Check;
    size_t Offset;
    int Current;
};
// The identifier alone does not settle the row: *.?PB and *.WPM share one, but have their version
// at 11264 and at 27.
constexpr VersionPlace Places[] = {
    {"*.?AB", "5.00-AGNBEH", 10240, 5},      {"*.?QB", "5.00-QUESTSTYLE", 11264, 5},
    {"*.?GB", "5.00-GRPBEH", 11264, 5},      {"*.?LB", "5.00-LISTSTYLE", 11264, 5},
    {"*.?PB", "5.00-PARTICIPANT", 11264, 5}, {"*.WMB", "5.00-MTGSTYLE", 25, 5},
    {"*.WPM", "5.00-PARTICIPANT", 27, 2},    {"*.??C", "5.00-CHOICES", 27, 4},
    {"*.W?T", "5.00-SUBSET", 25, 2},         {"DSPLABEL.DEF", "5.00-DSPLABEL", 25, 2},
    {"*.TDS", "5.00-DSPLABEL", 25, 2},       {"TEMPLATE.CHT", "5.00-CHTEMPLATE", 31, 2},
};

} // namespace

bool IsOutdatedFile(std::string_view path)
{
    const host::PathParts parts = host::SplitPath(path);
    return std::ranges::any_of(Places, [&](const VersionPlace& place) {
        OldFile file;
        if (!host::MatchMask(parts.Name + parts.Ext, place.Mask) || !file.Read(std::string(path), place.Check))
            return false;
        file.MoveTo(place.Offset);
        // A file too short for the word gives 0 and is not outdated; where 4 is current, 1 to 3
        // are.
        return file.PeekWord() >= 1 && file.PeekWord() < place.Current;
    });
}

bool HasOutdatedFiles(const std::string& folder)
{
    return std::ranges::any_of(dirTreeCollector(folder), [](const WalkedFolder& walked) {
        return std::ranges::any_of(
            walked.Files, [&](const std::string& name) { return IsOutdatedFile(host::JoinPath(walked.Path, name)); });
    });
}
