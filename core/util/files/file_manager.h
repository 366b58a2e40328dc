#pragma once

#include "core/util/files/file_filter.h"

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Copies, deletes, renames and protects whole sets of files of one source folder. A set is chosen by a mask of names or
// by a filter of extensions. Each operation answers false when anything failed; what the user chose to skip is no
// failure. Links to folders are passed by.
class FileManager
{
public:
    // Shows a message by its number, with one text in it, and answers the button that was pressed. The program's own
    // message boxes do, unless another way is given.
    using ShowMessage = std::function<uint32_t(uint32_t id, const std::string& text)>;
    struct Options
    {
        bool Overwrite = false; // without asking
        bool StopOnError = false;
    };
    enum class SubFolders
    {
        Leave,
        Include
    };
    struct DeleteOptions
    {
        bool Ask = false; // for each file
        bool SubFolders = false;
        bool RemoveFolders = false; // those that are empty afterwards
    };

    // Without a source folder nothing is found until there is one.
    explicit FileManager(Options options, ShowMessage show = {});
    FileManager(Options options, std::string_view sourceDir, ShowMessage show = {});
    virtual ~FileManager() = default;

    void SetSourceDir(std::string_view folder); // empty: the current one
    std::vector<std::string> GetSourceSet(std::string_view mask);
    std::vector<std::string> GetSourceFiles(const FileFilter& filter);

    // Each file gets the new name, given without extension ("Plan 1.5" is one), and keeps its own extension. A target
    // folder is made when it is missing. There must be something to copy.
    bool CopyFileSet(std::string_view targetDir, std::string_view mask, std::string_view newName);
    bool RenameFileSet(std::string_view mask, std::string_view newName);
    bool CopyFiles(std::string_view targetDir, const FileFilter& filter, SubFolders subFolders);
    bool CopyFile(std::string_view from, std::string_view to);

    bool DeleteFileSet(std::string_view mask, bool ask, bool recycle);
    bool DeleteFiles(const FileFilter& filter, DeleteOptions options); // where the user can get them back
    bool ChangeReadOnly(bool readOnly, const FileFilter& filter, SubFolders subFolders);

    // Asks whether a file that exists may be replaced. It may also name another target, or end the whole run by
    // clearing `go`.
    virtual bool CanCopy(const std::string& path, std::string& newName, bool& go);

protected:
    const ShowMessage Show;
    const Options How;

private:
    enum class Result
    {
        Copied,
        Skipped,
        Failed
    };
    Result TryCopy(const std::string& from, std::string to);
    std::optional<std::string> Begin(); // the source folder, once it is known to be there
    bool MakeTarget(const std::string& folder) const;
    bool Delete(const std::string& path, bool ask, bool recycle) const;
    // Acts on each, until one fails and that is reason to stop.
    template <class Action>
    bool ForEach(const std::vector<std::string>& names, Action act) const;

    std::optional<std::string> SourceDir;
    bool Cancelled = false;
};
