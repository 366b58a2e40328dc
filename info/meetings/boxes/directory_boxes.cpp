/*
 * Fills combo boxes and a list with the folder names below a root, and takes out those that are
 * not offered. SetDirectory drives this: it clears, sets the root, calls MakeList and
 * DeleteEntries, and then chooses an entry. The boxes differ in DeleteEntries; an override that
 * narrows another box's choice calls that one first, so the filters add up. Meeting boxes hold a
 * text that can differ from the folder's name, and translate with Shown on the way in and GetEntry
 * on the way out.
 */
#include "info/meetings/boxes/directory_boxes.h"

#include "core/util/files/file_lists.h"
#include "core/util/files/files.h"
#include "core/util/files/names.h"
#include "info/meetings/boxes/root_path.h"
#include "info/meetings/folders/tree_folder.h"
#include "info/workspace/files/ini_files.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

#include <algorithm>

using host::SameNoCase;

namespace {

std::string Shown(std::string_view meeting)
{
    return IsMasterName(meeting) ? WithoutMasterExt(meeting) + std::string(_MstAppend) : std::string(meeting);
}

bool HoldsOwnArchive(const std::string& root, const std::string& name, FolderLevel level)
{
    // The root must end in a backslash, as it is put straight before the name. USER1 is looked for
    // as USER1\USER1 and BUDGET.CON as BUDGET.CON\BUDGET, plus the level's extension, which
    // `data()` requires to be null-terminated.
    return _fileExists(host::JoinPath(root + name, WithoutMasterExt(name)) + TraitsOf(level).ArchiveExt.data(), false);
}

bool ChooseOrFirst(TListControl& list, int found)
{
    list.SetSelIndex(std::max(found, 0));
    return list.GetCount() > 0;
}

} // namespace

void BaseDirBox::CopyStrings(const BaseDirBox& other)
{
    // Copying a box into itself would not end, as each insertion raises the count that the loop
    // runs to.
    if (&other == this || other.GetCount() == 0)
        return;
    for (int i = 0; i < other.GetCount(); ++i)
        InsertString(i, other.GetString(i));
    // The entries went in at their own indices, ahead of what was here, so the index means the
    // same entry in both.
    SetSelIndex(other.GetSelIndex());
}

void BaseDirBox::DeleteWhere(const std::function<bool(int index)>& unwanted)
{
    // Backwards, because a deletion moves up the entries after it and a forward loop would skip
    // one.
    for (int i = GetCount() - 1; i >= 0; --i) {
        if (unwanted(i))
            DeleteString(i);
    }
}

DirectoryBox::DirectoryBox(TWindow* parent, uint32_t id, std::string_view root, int limit)
    : BaseDirBox(parent, id, limit)
{
    SetRootPath(root);
}

void DirectoryBox::SetRootPath(std::string_view root)
{
    TakeRoot(RootPath, root);
}

bool DirectoryBox::SetDirectory(std::string_view root, std::string_view select, std::string_view mask)
{
    ClearList();
    SetRootPath(root);
    if (!RootPath.empty())
        MakeList(RootPath, mask);
    // Before the choice, since deletions shift the indices.
    DeleteEntries();
    return ChooseOrFirst(*this, select.empty() ? 0 : FindEntryNoCase(select));
}

void DirectoryBox::MakeList(std::string_view folder, std::string_view mask)
{
    for (const std::string& name : DirectoryList(folder, mask))
        AddString(name);
}

int DirectoryBox::FindEntryNoCase(std::string_view name, int start) const
{
    return FindExactString(name, start - 1);
}

void DirectoryBox::SetupWindow()
{
    BaseDirBox::SetupWindow();
    // A box that was filled before its window was set up keeps its entries and choice.
    if (!RootPath.empty() && GetCount() == 0)
        SetDirectory();
}

void DirectoryBox::DeleteNamed(std::initializer_list<std::string_view> names)
{
    for (std::string_view name : names) {
        // The search is virtual, so a meeting box finds a master folder here under its shown text.
        if (const int found = FindEntryNoCase(name); found >= 0)
            DeleteString(found);
    }
}

void UserBox::DeleteEntries()
{
    if (SysFilter)
        DeleteNamed({sysfolder::ModelUser});
    DeleteNamed({sysfolder::Backups, sysfolder::Templates, "CONVERT", "CONVERTDATA", "CONVERTWIN"});
}

UnrestrictedUserBox::UnrestrictedUserBox(TWindow* parent, uint32_t id, std::string_view kept, std::string_view root)
    : UserBox(parent, id, root), Kept(kept)
{
}

void UnrestrictedUserBox::DeleteEntries()
{
    UserBox::DeleteEntries();
    DeleteWhere([&](int i) {
        const std::string user = GetString(i);
        return !SameNoCase(user, Kept) && CUsrIni(host::JoinPath(RootPath + user, _UsrIni)).GetPassword() != "";
    });
}

ExpandedUserBox::ExpandedUserBox(TWindow* parent, uint32_t id, std::string_view named, bool include,
                                 std::string_view root)
    : UserBox(parent, id, root), Named(named), Include(include)
{
}

void ExpandedUserBox::DeleteEntries()
{
    UserBox::DeleteEntries();
    DeleteWhere([&](int i) {
        const std::string user = GetString(i);
        // Include saves the named user from the second test only; with an archive of their own
        // they go too.
        return HoldsOwnArchive(RootPath, user, FolderLevel::User) || (!Include && SameNoCase(user, Named));
    });
}

AccessUserBox::AccessUserBox(TWindow* parent, uint32_t id, int access, std::string_view named, bool include,
                             std::string_view root)
    : ExpandedUserBox(parent, id, named, include, root), Access(access)
{
}

void AccessUserBox::DeleteEntries()
{
    ExpandedUserBox::DeleteEntries();
    DeleteWhere([&](int i) {
        const std::string user = GetString(i);
        // With Access 3 a user at 2 goes and one at 3 stays. The named user is exempt, but the
        // base has already dropped them when not included.
        return !SameNoCase(user, Named) &&
               CUsrIni(host::JoinPath(RootPath + user, _UsrIni)).GetTemplateAccess() < Access;
    });
}

MeetingBox::MeetingBox(TWindow* parent, uint32_t id, bool masterOnly, std::string_view root)
    : UserBox(parent, id, root), MasterOnly(masterOnly)
{
}

// An entry's value is the caller's, so its text tells what it is.
bool MeetingBox::IsMasterDir(int index) const
{
    return index >= 0 && GetString(index).ends_with(_MstAppend);
}

std::string MeetingBox::GetEntry(int index) const
{
    if (!IsMasterDir(index))
        return index < 0 ? "" : GetString(index);
    const std::string shown = GetString(index);
    // "BUDGET (Master)" loses its suffix and gets the master extension back: BUDGET.CON.
    return shown.substr(0, shown.size() - _MstAppend.size()) + std::string(_MasterExt);
}

void MeetingBox::CopyMasterStr(const MeetingBox& other)
{
    if (&other == this)
        return;
    for (int i = 0; i < other.GetCount(); ++i) {
        if (other.IsMasterDir(i))
            AddString(other.GetString(i));
    }
    // Both boxes hold shown texts, so these are compared directly. A choice in the other box that
    // was not copied is not found here, and the first entry is chosen.
    SetSelIndex(std::max(FindExactString(other.GetSelString()), 0));
}

void MeetingBox::MakeList(std::string_view folder, std::string_view mask)
{
    for (const std::string& name : DirectoryList(folder, mask))
        AddString(Shown(name));
}

int MeetingBox::FindEntryNoCase(std::string_view name, int start) const
{
    return UserBox::FindEntryNoCase(Shown(name), start);
}

void MeetingBox::DeleteEntries()
{
    if (SysFilter)
        DeleteNamed({sysfolder::ModelMeeting, sysfolder::ModelMaster, sysfolder::ModelSub});
    DeleteNamed({sysfolder::Templates, sysfolder::Backups, sysfolder::CopySub});
    // NormalOnly drops the entries where IsMasterDir is true; with just MasterOnly the comparison
    // is with false and drops the others. When both are set, NormalOnly wins.
    if (NormalOnly || MasterOnly)
        DeleteWhere([&](int i) { return IsMasterDir(i) == NormalOnly; });
}

ExpandedMtgBox::ExpandedMtgBox(TWindow* parent, uint32_t id, std::string_view named, bool include, bool masterOnly,
                               std::string_view root)
    : MeetingBox(parent, id, masterOnly, root), Named(named), Include(include)
{
}

void ExpandedMtgBox::DeleteEntries()
{
    MeetingBox::DeleteEntries();
    DeleteWhere([&](int i) {
        const std::string meeting = GetEntry(i);
        return HoldsOwnArchive(RootPath, meeting, FolderLevel::Master) ||
               HoldsOwnArchive(RootPath, meeting, FolderLevel::Meeting) || (!Include && SameNoCase(meeting, Named));
    });
}

DirList::DirList(TWindow* parent, uint32_t id, std::string_view root) : TListBox(parent, id)
{
    SetRootPath(root);
}

void DirList::SetRootPath(std::string_view root)
{
    TakeRoot(RootPath, root);
}

bool DirList::SetDirectory(std::string_view root, std::string_view select, std::string_view mask)
{
    ClearList();
    // An empty root keeps the earlier one, so a call without arguments refills the list from the
    // same folder.
    SetRootPath(root);
    if (!RootPath.empty())
        MakeList(RootPath, mask);
    DeleteEntries();
    return ChooseOrFirst(*this, select.empty() ? 0 : FindEntry(select));
}

void DirList::MakeList(std::string_view folder, std::string_view mask)
{
    for (const std::string& name : DirectoryList(folder, mask))
        AddString(name);
}

void DirList::SetupWindow()
{
    TListBox::SetupWindow();
    if (!RootPath.empty() && GetCount() == 0)
        SetDirectory();
}

void DirList::DeleteEntries()
{
    for (std::string_view name : {sysfolder::Backups, sysfolder::Templates}) {
        if (const int found = FindEntry(name); found >= 0)
            DeleteString(found);
    }
}
