#pragma once
// A place in the tree of a drive's data root: users, their meetings, and the sub-meetings of master meetings. What
// tells the levels apart stands in one table.

#include "core/util/files/path_names.h"
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class CIniBase;
class CPathManager;
class IniPathManager;

namespace sysfolder {
inline constexpr std::string_view DataRoot = "ZT5XDATA", Templates = "TEMPLATE", Backups = "BACKUP";
// New folders are filled from these models.
inline constexpr std::string_view ModelUser = "MANAGER", ModelMeeting = "NEWMTG", ModelMaster = "NEWMST.CON",
                                  ModelSub = "NEWSUB";
inline constexpr std::string_view CopySub = "COPYSUB";
} // namespace sysfolder

inline constexpr int MaxFolderName = 20;

enum class FolderLevel
{
    Root,
    User,
    Meeting,
    Master,
    SubMeeting
};

// Templates and backups of a folder lie beside it, in a TEMPLATE or BACKUP folder of its parent.
enum class Shelf
{
    Templates,
    Backups
};

struct LevelTraits
{
    std::string_view ArchiveExt, TemplateExt, BackupExt;
    std::string_view Ini, Model;

    std::string_view ExtOn(Shelf shelf) const { return shelf == Shelf::Templates ? TemplateExt : BackupExt; }
};
const LevelTraits& TraitsOf(FolderLevel level);

std::string WithoutMasterExt(std::string_view meeting);

class TreeFolder
{
public:
    explicit TreeFolder(std::string_view drive); // its data root
    explicit TreeFolder(const CPathManager& model);

    // A name that is empty or that the path model refuses gives a folder that is not valid: it has no path and does
    // not exist, so that nobody acts on the folder above instead.
    TreeFolder Child(std::string_view name) const;
    TreeFolder Child(std::string_view shortName, FolderLevel level) const; // by a name as people type it
    std::vector<TreeFolder> Children() const; // those that are there and valid, without links to elsewhere
    bool ListChildren(std::vector<TreeFolder>& children) const; // false: the disk does not tell them all
    TreeFolder Parent() const;
    TreeFolder UpTo(FolderLevel level) const; // itself, when it does not lie deeper
    bool IsValid() const { return Valid; }

    FolderLevel Level() const;
    const LevelTraits& Traits() const { return TraitsOf(Level()); }
    std::string Drive() const { return std::string(1, Letter); }
    std::string NameAt(FolderLevel level) const; // empty when it does not reach so deep
    std::string Name() const { return Names.empty() ? "" : Names.back(); }
    std::string ShortName() const { return WithoutMasterExt(Name()); }
    CPathManager Model() const;
    void OpenIn(IniPathManager& model) const; // with its ini files, which are made where they may be

    // The one that fits what lives in this folder.
    template <class T>
    T ForChildren(T users, T meetings, T subMeetings) const
    {
        return Names.empty() ? users : Names.size() == 1 ? meetings : subMeetings;
    }

    std::string Path() const; // without a backslash at its end
    std::string File(std::string_view name) const;
    std::string IniPath() const { return File(Traits().Ini); }
    std::unique_ptr<CIniBase> OpenIni() const; // makes no file
    std::string NotePath() const;
    std::string ShelfPath(Shelf shelf) const; // where those of its children lie
    std::string ArchivePath() const;          // the archive that its content has moved into, or would

    bool Exists() const;
    bool IsArchived() const;
    bool IsModel() const;
    bool Contains(const TreeFolder& other) const; // or is it
    bool operator==(const TreeFolder& other) const { return Contains(other) && other.Contains(*this); }

private:
    char Letter = 0;
    std::vector<std::string> Names; // user, meeting, sub-meeting
    bool Valid = true;
};
