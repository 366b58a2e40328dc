/*
 * Fills combo and list boxes with the names of files in a folder. For the two tool boxes
 * FillWithToolFiles does the work: it stores the root and extension, lists the matching files,
 * strips their extensions and chooses an entry. The stripped extension stays in CurExt, from which
 * GetEntry rebuilds the file name. Root and extension therefore have to be set before the list is
 * made.
 */
#include "info/meetings/boxes/file_boxes.h"

#include "core/app/base_app.h"
#include "core/util/files/file_lists.h"
#include "info/meetings/boxes/root_path.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

#include <algorithm>

namespace text {
constexpr uint32_t NameTooLong = 41044;
}

namespace {

constexpr size_t LongestExtension = 4, LongestFileName = 26;

// All names are read before the list is cleared, because the shortened ones replace the whole
// content.
void DropExtensions(TListControl& list)
{
    std::vector<std::string> names;
    for (int i = 0; i < list.GetCount(); ++i)
        names.push_back(host::SplitPath(list.GetString(i)).Name);
    list.ClearList();
    for (const std::string& name : names)
        list.AddString(name);
}

bool Choose(TListControl& list, int found)
{
    list.SetSelIndex(std::max(found, 0));
    return list.GetCount() > 0;
}

// A template because the two boxes have no common base with MakeList. Each brings its own, so
// ToolList keeps its check for long names. The folder and extension are read back from the box, as
// an empty argument leaves the earlier value in force.
template <class Box>
bool FillWithToolFiles(Box& box, std::string_view root, std::string_view select, std::string_view extension)
{
    box.ClearList();
    box.SetRootPath(root);
    box.SetCurExt(extension);
    box.MakeList(box.GetRootPath(), box.GetCurExt());
    DropExtensions(box);
    return Choose(box, box.FindExactString(select));
}

} // namespace

bool FileBox::SetDirectory(std::string_view pattern)
{
    const host::PathParts parts = host::SplitPath(pattern);
    // The dot is cut off only when there is an extension, since substr(1) on an empty string
    // throws.
    MakeList(parts.Drive + parts.Dir, parts.Ext.empty() ? "" : parts.Ext.substr(1));
    return GetCount() > 0;
}

void FileBox::MakeList(std::string_view folder, std::string_view extension)
{
    for (const std::string& name : FileList(folder, extension, true))
        AddString(name);
}

ToolFilePlace::ToolFilePlace(std::string_view root, std::string_view extension)
{
    SetRootPath(root);
    SetCurExt(extension);
}

void ToolFilePlace::SetRootPath(std::string_view root)
{
    TakeRoot(RootPath, root);
}

void ToolFilePlace::SetCurExt(std::string_view extension)
{
    if (extension.starts_with('.'))
        extension.remove_prefix(1);
    // An extension of more than four characters, not counting the dot, is ignored like an empty
    // one, and the earlier one stays.
    if (!extension.empty() && extension.size() <= LongestExtension)
        CurExt = extension;
}

ToolFileBox::ToolFileBox(TWindow* parent, uint32_t id, std::string_view root, std::string_view extension)
    : FileBox(parent, id), ToolFilePlace(root, extension)
{
}

bool ToolFileBox::SetDirectory(std::string_view root, std::string_view select, std::string_view extension)
{
    return FillWithToolFiles(*this, root, select, extension);
}

bool ToolFileBox::SetDirectory(std::string_view root, std::string_view excluded, std::string_view select,
                               std::string_view extension)
{
    SetDirectory(root, select, extension);
    const std::string name = host::SplitPath(excluded).Name;
    // The name alone is not enough: a file of the same name in another folder must stay in the
    // list, so the whole path is compared, without regard to case.
    if (const int found = FindExactString(name); found >= 0 && host::SameNoCase(excluded, RootPath + WithExt(name)))
        DeleteString(found);
    // Chosen anew, because the deletion may have hit or shifted the entry chosen before.
    return Choose(*this, FindString(select));
}

ToolList::ToolList(TWindow* parent, uint32_t id, std::string_view root, std::string_view extension)
    : TListBox(parent, id), ToolFilePlace(root, extension)
{
}

bool ToolList::SetDirectory(std::string_view root, std::string_view select, std::string_view extension)
{
    return FillWithToolFiles(*this, root, select, extension);
}

void ToolList::MakeList(std::string_view folder, std::string_view extension)
{
    for (const std::string& name : FileList(folder, extension, true)) {
        if (name.size() <= LongestFileName)
            AddString(name);
        else
            BaseApp->UserInfo(FormatText(::GetString(text::NameTooLong), {name}));
    }
}

void ToolList::Copy(const ToolList& other)
{
    // An empty source leaves this list as it is, rather than clearing it.
    if (&other == this || other.GetCount() == 0)
        return;
    CurExt = other.CurExt;
    // The copies go in front of entries already here, so the other list's selected index fits this
    // one too. RootPath is not taken over.
    for (int i = 0; i < other.GetCount(); ++i)
        InsertString(i, other.GetString(i));
    SetSelIndex(other.GetSelIndex());
}
