#pragma once
// The container of all backups, templates and archived folders, as bytes.
//
//     header     version (2 bytes), "ZT5X_CMP", 0, number of folders (4)
//     folder     number of members (4), length of the name (2), 0 (4), name; the first has no name
//     member     length of the name (2), 0 (4), packed size (4), size (4), CRC-32 of the packed bytes (4),
//                time (8; not in version 1), name, packed bytes
//
// Numbers are little-endian; names end with a zero byte that their length counts.

#include "platform/host/files/files.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct ArchiveMember
{
    std::string Name, Content;
    std::optional<FileTime> Time;
};

struct ArchiveFolder
{
    std::string Name; // below the folder that the archive stands for, which itself has none
    std::vector<ArchiveMember> Members;
};

enum class ArchiveFault
{
    None,
    NoArchive,
    Damaged // cut, altered, or with a name that leads out of its folder
};

std::optional<std::string> EncodeArchive(const std::vector<ArchiveFolder>& folders); // nothing: too large
ArchiveFault DecodeArchive(std::string_view bytes, std::vector<ArchiveFolder>& folders);
