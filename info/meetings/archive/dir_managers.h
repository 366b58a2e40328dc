#pragma once
// Copy, archive and restore whole folders. `except` lists what stays behind, as "W??|DOC|INI": the tools' own files,
// the note of the folder itself, and its ini. All else comes along, or is named by `LeftOut`. Each operation answers
// false when anything failed, which the person has been told.

#include "core/util/files/file_manager.h"
#include "info/meetings/archive/compressor.h"
#include "platform/host/files/files.h"

#include <string>
#include <string_view>
#include <vector>

// What the folder and the tool managers share.
class ArchivingManager : public FileManager
{
public:
    ArchivingManager(zt5xbaseApp& app, std::string_view source, Options options);

    // The archive lies in the source folder.
    bool Expand(std::string_view archiveName, std::string_view target, bool removeArchive, bool askEach);

protected:
    bool Pack(const std::vector<FolderFiles>& tree, std::string_view archiveName, std::string_view archiveFolder,
              bool removeSources);
    bool MakeFolder(std::string_view folder);

    zt5xbaseApp& App;
    const std::string Source;
};

struct FolderParts
{
    bool WithTemplate = true;
    bool WithSubMeetings = true;
    bool DataApart = false; // a copy's votes and rosters go into a sub-meeting that is named after the source
};

// A meeting, a master meeting with its sub-meetings, or one sub-meeting.
class MasterDirMgr : public ArchivingManager
{
public:
    MasterDirMgr(zt5xbaseApp& app, std::string_view source, FolderParts parts,
                 Options options = {.Overwrite = true, .StopOnError = true});

    bool CopyFiles(std::string_view target, std::string_view except);
    bool Compress(std::string_view archiveName, std::string_view archiveFolder, std::string_view except,
                  bool removeSources);

    const std::vector<std::string>& LeftOut() const { return Strangers; } // by the last operation; their paths

protected:
    enum class Purpose
    {
        Copy,
        Archive,
        Move // into an archive: nothing may stay behind
    };
    using Tree = std::vector<FolderFiles>;

    virtual Tree ListTree(std::string_view except, Purpose purpose);
    void ListMeeting(Tree& tree, const std::string& name, std::string_view except, Purpose purpose);
    void ListFiles(Tree& tree, const std::string& name, std::string_view except);
    std::vector<std::string> SubFoldersOf(const std::string& name, Purpose purpose);
    virtual bool Arrange(Tree&) { return true; } // what is to be copied, before the first file is; false: nothing is
    virtual bool MustAsk(const std::string& target) const; // CanCopy, before that file is written
    virtual std::string DataFolder() const;                // below the target, for data that are kept apart

    const FolderParts Parts;

private:
    void ListDeep(Tree& tree, const std::string& name, std::string_view except, Purpose purpose);
    void AddSetsOfVotes(std::vector<std::string>& files, const std::string& master) const;
    bool StaysBehind(const std::string& folder, const std::string& file, std::string_view except) const;
    void SetDataApart(Tree& tree);
    std::vector<FileInfo> List(const std::string& name, host::ListKind kind);
    bool MayUse(const Tree& tree) const;
    bool IsListedWhole();
    bool CopyInto(const std::string& folder, const std::string& file);

    std::string Unreadable; // a folder that could not be listed
    std::vector<std::string> Strangers;
};

// A user with all meetings.
class UserDirMgr : public MasterDirMgr
{
public:
    UserDirMgr(zt5xbaseApp& app, std::string_view source, FolderParts parts, bool stopOnError = true);

    static void RemoveNoteMask(std::string& except);

protected:
    Tree ListTree(std::string_view except, Purpose purpose) override;
};

// The files of one tool's document.
class ToolBackupMgr : public ArchivingManager
{
public:
    using ArchivingManager::ArchivingManager;

    // False too when the mask finds no file.
    bool Compress(std::string_view archiveName, std::string_view archiveFolder, std::string_view mask,
                  bool removeSources);
};
