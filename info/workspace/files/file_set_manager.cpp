/*
 * Turns a tool, a folder, a name and a data set number into the paths of a file set, and lists,
 * copies, renames and deletes its files. Design files lie in Folder, votes and statistics in
 * DataFolder, which may be the same. DataFiles and DesignFiles feed Files and MovesTo, on which
 * Copy, Rename and Delete rest, so a file those two pass over is left behind by all three.
 */
#include "info/workspace/files/file_set_manager.h"

#include "core/util/files/files.h"
#include "core/util/files/tool_file_kind.h"
#include "core/util/files/tool_files.h"
#include "core/util/strings.h"
#include "info/datafiles/votes/vote_data.h"
#include "info/workspace/files/ini_files.h"
#include "platform/host/files/files.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

#include <algorithm>

namespace {

// Paths are made by plain joining, folder + name, so the backslash must be there. An empty folder
// means the current one.
std::string WithBackslash(std::string_view folder)
{
    std::string whole = host::FullPath(folder.empty() ? "." : folder);
    return whole.ends_with('\\') ? whole : whole + '\\';
}

// Of a folder that cannot be read, the mask itself: no file has that name, so a copy or a backup fails instead of
// leaving files out.
std::vector<std::string> FilesOf(const std::string& folder, const std::string& mask)
{
    std::vector<FileInfo> files;
    const FileError listed = host::ListFolder(folder, mask, host::ListKind::Files, files);
    // NotFound only means that nothing matches, which gives an empty list and no failure.
    if (listed != FileError::None && listed != FileError::NotFound)
        return {folder + mask};
    std::vector<std::string> paths;
    for (const FileInfo& file : files)
        paths.push_back(folder + file.Name);
    return paths;
}

// Only the extension is kept, and with it the data set, whose character stands at its end.
// "HALL.WPM" with the name NORTH becomes "NORTH.WPM".
std::string Renamed(const std::string& path, const std::string& folder, std::string_view name)
{
    return folder + std::string(name) + host::SplitPath(path).Ext;
}

bool IsGone(FileError deleted)
{
    return deleted == FileError::None || deleted == FileError::NotFound;
}

// Goes on after a failure, so as much as possible is removed; the result is false if one file
// remains. A file that was already missing counts as removed.
bool DeleteAll(const std::vector<std::string>& paths, FileError (*remove)(std::string_view) = host::DeleteFile)
{
    bool all = true;
    for (const std::string& path : paths)
        all &= IsGone(remove(path));
    return all;
}

} // namespace

FileSetManager::FileSetManager(int tool, std::string_view folder, std::string_view name, const FileSetOptions& options)
    : Options(options), Tool(tool), Folder(WithBackslash(folder)), Name(name),
      DataSet(options.Template || tool == tool::Agenda ? dataset::None : 0)
{
    // Needs Folder to be set, since an empty data folder falls back to it.
    SetDataFolder(options.DataFolder);
}

void FileSetManager::SetDataFolder(std::string_view folder)
{
    DataFolder = folder.empty() ? Folder : WithBackslash(folder);
}

// Paths.

std::string FileSetManager::PathOf(int file) const
{
    // Votes and statistics depend on the current data set and lie in DataFolder; the other files
    // exist once per set, in Folder.
    if (file == toolfile::Votes || file == toolfile::Display)
        return DataFile(file, DataSet);
    const std::string_view extension = ToolExtension(Tool, file);
    return extension.empty() ? "" : Folder + Name + std::string(extension);
}

// Empty when the tool has no such file or the number is outside 0 to dataset::Count - 1. Callers
// must test for that before they use the path.
std::string FileSetManager::DataFile(int column, int dataSet) const
{
    const std::string_view extension = ToolExtension(Tool, column);
    if (extension.empty() || dataSet < 0 || dataSet >= dataset::Count)
        return {};
    return DataFolder + Name + std::string(extension) + _getHexidecimal(dataSet);
}

std::string FileSetManager::GetDefPath() const
{
    return PathOf(toolfile::Definition);
}

std::string FileSetManager::GetBehPath() const
{
    return PathOf(toolfile::Behaviours);
}

std::string FileSetManager::GetStemPath() const
{
    return PathOf(toolfile::Stems);
}

std::string FileSetManager::GetChoicePath() const
{
    return PathOf(toolfile::Choices);
}

std::string FileSetManager::GetNotePath() const
{
    return PathOf(toolfile::Notes);
}

std::string FileSetManager::GetSubsetPath() const
{
    return PathOf(toolfile::Subsets);
}

std::string FileSetManager::GetLogicalPath() const
{
    return PathOf(toolfile::LogicalGroups);
}

std::string FileSetManager::GetPrnPath() const
{
    return PathOf(toolfile::PrintSettings);
}

std::string FileSetManager::GetDataPath(int dataSet) const
{
    return DataFile(toolfile::Votes, dataSet);
}

std::string FileSetManager::GetDisplayPath(int dataSet) const
{
    return DataFile(toolfile::Display, dataSet);
}

std::string FileSetManager::GetDefExt() const
{
    return std::string(ToolExtension(Tool, toolfile::Definition));
}

std::string FileSetManager::GetStemExt() const
{
    return std::string(ToolExtension(Tool, toolfile::Stems));
}

std::string FileSetManager::GetChoiceExt() const
{
    return std::string(ToolExtension(Tool, toolfile::Choices));
}

std::string FileSetManager::GetDataExt() const
{
    // Taken from the whole path, so unlike GetDefExt it includes the character of the data set.
    return host::SplitPath(GetDataPath()).Ext;
}

// Data sets.

void FileSetManager::SetDataSet(int number)
{
    // A number out of range selects no data set instead of keeping the old one, and a template has
    // none at all.
    DataSet = number >= 0 && number < dataset::Count && !Options.Template ? number : dataset::None;
}

// Either file is enough: a data set with statistics but no votes still counts.
bool FileSetManager::HasDataSet(int number) const
{
    for (const std::string& path : {GetDataPath(number), GetDisplayPath(number)})
        if (!Options.Template && !path.empty() && _fileExists(path, false))
            return true;
    return false;
}

std::vector<int> FileSetManager::DataSets() const
{
    std::vector<int> numbers;
    for (int number = 0; number < dataset::Count; ++number)
        if (HasDataSet(number))
            numbers.push_back(number);
    return numbers;
}

int FileSetManager::HighestDataSetOf(std::string_view roster) const
{
    const host::PathParts parts = host::SplitPath(roster);
    const bool isFile = host::SameNoCase(parts.Ext, ToolExtension(tool::Roster, toolfile::Definition));
    // "HALL.WPM" is cut to "HALL", while "Staff 1.5" stays whole because ".5" is not the roster
    // extension.
    const std::string name = parts.Name + (isFile ? "" : parts.Ext); // the active roster may be "Staff 1.5"
    int highest = dataset::None;
    // The numbers rise, so the last match is the highest. The test for an empty name matters
    // because GetVoteRosterName is empty for a data set without a vote file.
    for (int number : DataSets())
        if (!name.empty() && host::SameNoCase(GetVoteRosterName(number), name) && HasVoters(GetDataPath(number)))
            highest = number;
    return highest;
}

std::string FileSetManager::GetLastVoteDate() const
{
    return _GetFileDate(GetDataPath(), false);
}

std::string FileSetManager::GetVoteRosterName(int number) const
{
    std::string roster;
    const std::string path = GetDataPath(number);
    if (_fileExists(path, false))
        getVoteRoster(path, roster);
    return host::SplitPath(roster).Name;
}

// The set as a whole.

std::string FileSetManager::SetMask() const
{
    // Takes the second letter of the definition's extension: HALL with ".WPM" gives "HALL.?P*".
    return Name + ".?" + GetDefExt().substr(2, 1) + '*';
}

std::vector<std::string> FileSetManager::DataMask() const
{
    std::vector<std::string> masks;
    // The '?' stands for the character of the data set. A template gets no masks, so copying or
    // deleting it touches no votes.
    for (int column : {toolfile::Votes, toolfile::Display})
        if (const std::string_view extension = ToolExtension(Tool, column); !extension.empty() && !Options.Template)
            masks.push_back(Name + std::string(extension) + '?');
    return masks;
}

// SetMask also finds templates of the same name, and pictures such as NAME.JPG beside the roster NAME.WPM; this mask
// finds NAME.WPS there, which is a text of the person's.
std::vector<std::string> FileSetManager::DesignFiles() const
{
    // HALL with ".WPM" gives "HALL.WP?".
    const std::string mask = Name + GetDefExt().substr(0, 3) + '?';
    std::vector<std::string> paths = FilesOf(Folder, mask);
    // A path that ends with the mask is the mark of an unreadable folder from FilesOf. It must
    // stay in the list, or the failure would be lost.
    std::erase_if(paths, [&](const std::string& path) {
        return !path.ends_with(mask) && KindOfToolFile(host::SplitPath(path).Ext) != ToolFileKind::Design;
    });
    // The main file last: it tells that the set is there.
    std::ranges::stable_partition(paths,
                                  [&](const std::string& path) { return !host::SameNoCase(path, GetDefPath()); });
    return paths;
}

std::vector<std::string> FileSetManager::DataFiles() const
{
    std::vector<std::string> paths;
    for (const std::string& mask : DataMask())
        for (std::string& path : FilesOf(DataFolder, mask))
            if (path.ends_with(mask) || _getDecimal(host::UpperChar(path.back())) >= 0)
                paths.push_back(std::move(path));
    return paths;
}

std::vector<std::string> FileSetManager::Files() const
{
    // Data files come first, so the definition remains the last of the whole list.
    std::vector<std::string> paths = DataFiles();
    std::ranges::move(DesignFiles(), std::back_inserter(paths));
    return paths;
}

// A copy in the set's own folder has its votes where this one has them.
std::vector<FileSetManager::Move> FileSetManager::MovesTo(const std::string& folder, std::string_view name,
                                                          bool withData) const
{
    std::vector<Move> moves;
    // The folder is compared as text with Folder, so it must be a full path with its backslash;
    // Copy and Rename both pass it so.
    if (withData)
        for (const std::string& path : DataFiles())
            moves.push_back({path, Renamed(path, host::SameNoCase(folder, Folder) ? DataFolder : folder, name)});
    for (const std::string& path : DesignFiles())
        moves.push_back({path, Renamed(path, folder, name)});
    return moves;
}

bool FileSetManager::Copy(std::string_view folder, std::string_view name, bool withData) const
{
    const std::string target = WithBackslash(folder);
    if (!host::FileExists(GetDefPath()) || !ZTMakeDirectory(target))
        return false;
    // Copying a set onto itself is done already; going on would copy each file to its own path.
    if (host::SameNoCase(target, Folder) && host::SameNoCase(name, Name))
        return true;
    std::vector<std::string> made;
    for (const Move& move : MovesTo(target, name, withData)) {
        // Must be asked before copying. Only files that were not there before are listed in made,
        // so a failed copy does not delete one that was; its old contents may be overwritten by
        // then.
        const bool isNew = !host::FileExists(move.To);
        if (host::CopyFile(move.From, move.To) != FileError::None) {
            DeleteAll(made);
            return false;
        }
        // The copy is to be changed even where its source is read-only.
        host::SetReadOnly(move.To, false);
        if (isNew)
            made.push_back(move.To);
    }
    return true;
}

bool FileSetManager::Rename(std::string_view name)
{
    // Compares exactly, so a change of case alone, "Quiz" to "QUIZ", does move the files.
    if (name == Name)
        return true;
    const std::vector<Move> moves = MovesTo(Folder, name, true);
    for (size_t done = 0; done < moves.size(); ++done) {
        if (host::MoveFile(moves[done].From, moves[done].To) == FileError::None)
            continue;
        // Moves back in reverse what was moved: if the third move fails, done is 2, and moves 1
        // and 0 are undone. The counter wraps around at the end, so the method must return right
        // after the loop.
        while (done-- > 0)
            host::MoveFile(moves[done].To, moves[done].From);
        return false;
    }
    // Name changes only after all moves, since the paths are built from it. With no files there is
    // nothing to rename: the old name stays and the result is false.
    if (!moves.empty())
        Name = std::string(name);
    return !moves.empty();
}

// For good: only what was never saved, or lies elsewhere too.
bool FileSetManager::Delete() const
{
    return DeleteAll(Files());
}

// Where the person can get them back.
bool FileSetManager::DeleteData() const
{
    // Hands over TrashFile in place of the default DeleteFile; the design files are not touched,
    // and votes of all data sets go, not just the current one.
    return DeleteAll(DataFiles(), host::TrashFile);
}
