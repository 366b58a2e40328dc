/*
 * Describes a place in the data tree by a drive letter and a list of names, and derives level,
 * paths and files from them. Child and Parent give new values and leave the old one unchanged.
 * Whether a name is allowed is decided by a CPathManager, which Model fills from the names already
 * there; the answer is kept in Valid, and an invalid folder gives empty paths. The tables of
 * traits and depths are indexed by FolderLevel, so they must follow the order of that enum.
 */
#include "info/meetings/folders/tree_folder.h"

#include "core/util/files/file_lists.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "info/workspace/files/ini_path_manager.h"
#include "platform/host/files/files.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

#include <algorithm>

namespace {

// The first entry is that of the root, which has no archive; ArchivePath tests for its empty
// extension.
constexpr LevelTraits Levels[] = {
    {},
    {".USC", ".UST", ".USB", _UsrIni, sysfolder::ModelUser},
    {".MTC", ".MTT", ".MTB", _MtgIni, sysfolder::ModelMeeting},
    {".MSC", ".MST", ".MSB", _MtgIni, sysfolder::ModelMaster},
    {".SMC", ".SMT", ".SMB", _MtgIni, sysfolder::ModelSub},
};

size_t DepthOf(FolderLevel level)
{
    // Meeting and Master share depth 2, so asking NameAt for a meeting also gives the name of a
    // master. OpenIn makes use of that.
    constexpr size_t depths[] = {0, 1, 2, 2, 3};
    return depths[size_t(level)];
}

bool SetLevel(CPathManager& model, size_t index, std::string_view name)
{
    // A third name is accepted only below a consolidated meeting. From index 3 on the answer is
    // false, so nothing can lie below a sub-meeting.
    return index == 0   ? model.SetUserName(name)
           : index == 1 ? model.SetMasterName(name)
                        : index == 2 && model.IsConsolidated() && model.SetSubMeetingName(name);
}

} // namespace

const LevelTraits& TraitsOf(FolderLevel level)
{
    return Levels[size_t(level)];
}

std::string WithoutMasterExt(std::string_view meeting)
{
    return std::string(meeting.substr(0, meeting.size() - (IsMasterName(meeting) ? _MasterExt.size() : 0)));
}

// Only the first character counts, so "C" and "c:" mean the same drive. An empty text or anything
// but a letter gives an invalid folder.
TreeFolder::TreeFolder(std::string_view drive)
    : Letter(drive.empty() ? '\0' : host::UpperChar(drive[0])), Valid(Letter >= 'A' && Letter <= 'Z')
{
}

TreeFolder::TreeFolder(const CPathManager& model) : TreeFolder(model.GetDrive())
{
    const std::string sub = model.InSubMeeting() ? model.GetSubMeetingName() : "";
    for (const std::string& name : {model.GetUserName(), model.GetMasterName(), sub}) {
        // The position in Names stands for the level, so a name after a gap must not move up.
        if (name.empty())
            break;
        Names.push_back(name);
    }
}

TreeFolder TreeFolder::Child(std::string_view name) const
{
    TreeFolder child = *this;
    CPathManager model = Model();
    // The size is the index of the new name, because that is added afterwards. Nothing valid can
    // lie below an invalid folder. A refused name is added all the same, so Level counts it.
    child.Valid = Valid && SetLevel(model, Names.size(), name);
    child.Names.emplace_back(name);
    return child;
}

TreeFolder TreeFolder::Child(std::string_view shortName, FolderLevel level) const
{
    // An empty name stays empty, as the extension alone might pass for a name.
    const bool master = level == FolderLevel::Master && !shortName.empty();
    TreeFolder child = Child(std::string(shortName) + std::string(master ? _MasterExt : ""));
    child.Valid &= child.Level() == level; // a plain meeting does not become a master by its name
    return child;
}

std::vector<TreeFolder> TreeFolder::Children() const
{
    // The answer of ListChildren is dropped, so a folder that cannot be read looks like an empty
    // one. Where the difference matters, call ListChildren.
    std::vector<TreeFolder> children;
    ListChildren(children);
    return children;
}

// An invalid or absent folder has no children, which is no error. False means that the listing
// failed and `children` may be incomplete.
bool TreeFolder::ListChildren(std::vector<TreeFolder>& children) const
{
    children.clear();
    if (!Valid)
        return true;
    std::vector<FileInfo> folders;
    const FileError error = host::ListFolder(Path(), "*", host::ListKind::Folders, folders);
    for (const FileInfo& info : folders) {
        // Child puts the name to the model, so folders with names that no user or meeting could
        // have are left out, and links are too.
        if (const TreeFolder child = Child(info.Name); !info.Link && child.IsValid())
            children.push_back(child);
    }
    return error == FileError::None || error == FileError::NotFound;
}

TreeFolder TreeFolder::Parent() const
{
    TreeFolder parent(Drive());
    // Written as i + 1 < size() because size() - 1 would wrap round for a root, whose parent is
    // thus the root itself.
    for (size_t i = 0; i + 1 < Names.size(); ++i)
        parent = parent.Child(Names[i]);
    return parent;
}

TreeFolder TreeFolder::UpTo(FolderLevel level) const
{
    // Climbs one level per call: a sub-meeting with three names reaches User, at depth 1, in two
    // steps. A folder at or above the level comes back unchanged.
    return Names.size() > DepthOf(level) ? Parent().UpTo(level) : *this;
}

FolderLevel TreeFolder::Level() const
{
    switch (Names.size()) {
    case 0:
        return FolderLevel::Root;
    case 1:
        return FolderLevel::User;
    case 2:
        return IsMasterName(Names[1]) ? FolderLevel::Master : FolderLevel::Meeting;
    default:
        return FolderLevel::SubMeeting;
    }
}

std::string TreeFolder::NameAt(FolderLevel level) const
{
    const size_t depth = DepthOf(level);
    // A level below this folder gives an empty text, and so does the root, whose depth 0 would
    // make the index wrap round.
    return depth == 0 || depth > Names.size() ? "" : Names[depth - 1];
}

CPathManager TreeFolder::Model() const
{
    CPathManager model;
    model.SetDrive(Drive());
    model.SetDataRootPath(sysfolder::DataRoot);
    // The condition does the work. It stops at the first refused name, since the names after it
    // depend on that one.
    for (size_t i = 0; i < Names.size() && SetLevel(model, i, Names[i]); ++i) {
    }
    return model;
}

void TreeFolder::OpenIn(IniPathManager& model) const
{
    const std::string user = NameAt(FolderLevel::User), meeting = NameAt(FolderLevel::Meeting);
    model.SetDataRootPath(sysfolder::DataRoot);
    if (Level() == FolderLevel::SubMeeting)
        model.SetSubMtg(user, meeting, Name(), Drive());
    else if (!meeting.empty())
        model.SetMaster(user, meeting, Drive());
    else
        model.SetUser(user, Drive());
}

std::string TreeFolder::Path() const
{
    std::string path = Drive() + ":\\" + std::string(sysfolder::DataRoot);
    for (const std::string& name : Names)
        path += '\\' + name;
    return Valid ? path : "";
}

std::string TreeFolder::File(std::string_view name) const
{
    // Tested here as well, because a name joined to an empty path could point into the current
    // folder.
    return Valid ? host::JoinPath(Path(), name) : "";
}

std::unique_ptr<CIniBase> TreeFolder::OpenIni() const
{
    if (Level() == FolderLevel::User)
        return std::make_unique<CUsrIni>(IniPath());
    return std::make_unique<CMtgIni>(IniPath());
}

std::string TreeFolder::NotePath() const
{
    return File(ShortName() + std::string(_MtgNoteExt));
}

std::string TreeFolder::ShelfPath(Shelf shelf) const
{
    return File(shelf == Shelf::Templates ? sysfolder::Templates : sysfolder::Backups);
}

// One of another name is left by a renaming that broke off, or that was done by hand.
std::string TreeFolder::ArchivePath() const
{
    const std::string extension(Traits().ArchiveExt), own = File(ShortName() + extension);
    // `own` is already empty for an invalid folder. With the empty extension of the root, the
    // search below would take any file for an archive.
    if (!Valid || extension.empty() || _fileExists(own, false))
        return own;
    const std::vector<std::string> others = FileList(Path(), "*" + extension, false);
    // Without any archive the name it should have comes back, so a result does not mean that the
    // file exists; IsArchived tests for that.
    return others.empty() ? own : File(others.front());
}

bool TreeFolder::Exists() const
{
    return Valid && _dirExists(Path());
}

bool TreeFolder::IsArchived() const
{
    return Valid && !Names.empty() && _fileExists(ArchivePath(), false);
}

bool TreeFolder::IsModel() const
{
    return !Names.empty() && host::SameNoCase(Name(), Traits().Model);
}

bool TreeFolder::Contains(const TreeFolder& other) const
{
    // The sizes are compared first, since std::equal reads as many names from `other` as there are
    // here. A folder contains itself, and case does not count: C with ANNA contains C with "anna"
    // and a meeting, but not the other way round.
    return Letter == other.Letter && Names.size() <= other.Names.size() &&
           std::equal(Names.begin(), Names.end(), other.Names.begin(), host::SameNoCase);
}
