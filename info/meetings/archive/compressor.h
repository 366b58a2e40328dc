#pragma once
// Writes archives. An archive is checked before it takes its place, whole; only then do its sources go. Whatever fails
// is told to the person, and leaves what was there.

#include <string>
#include <string_view>
#include <vector>

class zt5xbaseApp;
struct ArchiveFolder;

// Files that belong to one folder of an archive or a copy. They keep their names; a path may lie anywhere.
struct FolderFiles
{
    std::string Name; // empty: the top folder
    std::vector<std::string> Paths;
};

class Compressor
{
public:
    Compressor(zt5xbaseApp& app, std::string_view path, bool removeSources);

    bool Compress(const std::vector<std::string>& files); // makes the archive anew
    bool CompressTree(const std::vector<FolderFiles>& tree);
    bool AppendDirectory(std::string_view name, const std::vector<std::string>& files);

private:
    bool Write(std::vector<ArchiveFolder> folders, const std::vector<FolderFiles>& more);
    bool Collect(const FolderFiles& source, ArchiveFolder& folder);
    bool Store(const std::vector<ArchiveFolder>& folders);
    bool RemoveFiles(const std::vector<FolderFiles>& tree);
    bool IsSelf(std::string_view file) const;

    zt5xbaseApp& App;
    std::string Path;
    bool RemoveSources;
};
