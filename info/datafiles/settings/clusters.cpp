/*
 * Reads and writes a cluster set as a plain run of bytes: identifier, version, set name, a
 * one-byte count, then for each cluster its name, a member count and the slot numbers. Loading
 * fills the caller's set as it goes and clears it again on failure, so a half-read file leaves
 * nothing behind. Saving builds the whole content in memory first and replaces the file in one
 * call.
 */
#include "info/datafiles/settings/clusters.h"

#include "core/util/files/binary_file.h"
#include "info/datafiles/base/file_codes.h"

#include <algorithm>
#include <span>
#include <string>

namespace {

constexpr std::string_view Check = "5.00-CLUSTER";

template <typename T>
bool Take(TFile& file, T& value)
{
    return file.Read(&value, sizeof value) == sizeof value;
}

template <typename T>
void Append(std::string& content, const T& value)
{
    content.append(reinterpret_cast<const char*>(&value), sizeof value);
}

bool ReadClusters(TFile& file, tWCLUSTERSET0x03_tag& set)
{
    uint8_t count = 0;
    // The count is tested before it sizes anything: 16 is accepted, 17 fails the load.
    if (!Take(file, set.Version) || !Take(file, set.Name) || !Take(file, count) || count > MaxClusters)
        return false;
    set.Clusters.resize(count);
    for (Cluster& cluster : set.Clusters) {
        uint8_t members = 0;
        if (!Take(file, cluster.Name) || !Take(file, members))
            return false;
        cluster.Members.resize(members);
        if (file.Read(cluster.Members.data(), members) != members)
            return false;
    }
    return true;
}

} // namespace

int loadClusterSet(std::string_view path, tWCLUSTERSET0x03_tag& set)
{
    set = {};
    BinaryFile file(Check);
    if (file.OpenAndCheck(path) && ReadClusters(file, set))
        return filecode::Done;
    set = {};
    return filecode::CannotRead;
}

int saveClusterSet(std::string_view path, const tWCLUSTERSET0x03_tag& set)
{
    std::string content(Check);
    // Brings the identifier to its fixed width, with zero bytes if it is shorter, so that the
    // version starts at a fixed offset.
    content.resize(BinaryFile::IdentifierSize);
    Append(content, set.Version);
    Append(content, set.Name);
    Append(content, static_cast<uint8_t>(std::min(set.Clusters.size(), MaxClusters)));
    for (const Cluster& cluster : std::span(set.Clusters).first(std::min(set.Clusters.size(), MaxClusters))) {
        // The length has one byte in the file, so members past 255 are dropped; a plain cast would
        // turn 300 into 44.
        const auto members = static_cast<uint8_t>(std::min<size_t>(cluster.Members.size(), 255));
        Append(content, cluster.Name);
        Append(content, members);
        content.append(cluster.Members.begin(), cluster.Members.begin() + members);
    }
    return host::ReplaceFile(path, content) == FileError::None ? filecode::Done : filecode::CannotWrite;
}
