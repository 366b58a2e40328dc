/*
 * Fills a tree with the drives and reads the folders below a node when it is first expanded.
 * AddFolder only looks whether a folder has others in it and marks the node as expandable;
 * Expanding does the reading, and Read remembers which nodes are done. PathOf puts a path together
 * from the texts of the nodes, so these must keep their form.
 */
#include "info/toolfiles/folder_tree.h"

#include "core/util/files/file_lists.h"
#include "core/util/files/files.h"
#include "platform/host/files/paths.h"
#include "platform/host/text.h"

namespace {

namespace picture {
constexpr uint32_t Folder = 10163, FixedDrive = 48001, CdDrive = 48002, RemovableDrive = 48003;
}

uint32_t PictureOfDrive(host::DriveKind kind)
{
    if (kind == host::DriveKind::Removable)
        return picture::RemovableDrive;
    return kind == host::DriveKind::Cdrom ? picture::CdDrive : picture::FixedDrive;
}

} // namespace

FolderTree::FolderTree(TWindow* parent, uint32_t id, Drives drives) : TTreeWindow(parent, id), Offered(drives) {}

void FolderTree::SetupWindow()
{
    TTreeWindow::SetupWindow();
    Refresh();
}

void FolderTree::Refresh()
{
    Clear();
    // The old nodes are gone; an entry left here could keep a new node of equal value from being
    // read.
    Read.clear();
    for (char letter = 'A'; letter <= 'Z'; ++letter) {
        const host::DriveKind kind = host::KindOfDrive(letter);
        // A drive is shown as "(C:)", the form that PathOf relies on.
        if (kind != host::DriveKind::None && (kind != host::DriveKind::Removable || Offered == Drives::All))
            AddFolder(0, {'(', letter, ':', ')'}, PictureOfDrive(kind));
    }
}

void FolderTree::SelectPath(std::string_view path)
{
    // The added backslash makes only whole names match: "C:\DATA\" does not start with "C:\DAT\".
    const std::string wanted = host::Upper(path) + '\\';
    for (Node node = FirstChild(); node;) {
        if (!wanted.starts_with(host::Upper(PathOf(node)) + '\\')) {
            node = NextSibling(node);
            continue;
        }
        Expand(ParentOf(node));
        Select(node);
        // Has the children read at once, so that the loop can go down a level. Where none of them
        // fits, it runs out of siblings and the last match stays selected.
        Expanding(node);
        node = FirstChild(node);
    }
}

void FolderTree::Expanding(Node node)
{
    // The insertion fails for a node that has been read, so its children are not added twice.
    if (!Read.insert(node).second)
        return;
    for (const std::string& name : DirectoryList(PathOf(node) + '\\'))
        AddFolder(node, name, picture::Folder);
}

std::string FolderTree::PathOf(Node node) const
{
    if (!node)
        return {};
    // Goes up to the drive, whose text "(C:)" gives "C:" by substr(1, 2).
    return ParentOf(node) ? PathOf(ParentOf(node)) + '\\' + GetText(node) : GetText(node).substr(1, 2);
}

void FolderTree::AddFolder(Node parent, const std::string& text, uint32_t picture)
{
    // The node has to be in the tree first, since PathOf works from its text and its parent.
    const Node node = Add(parent, text, 0, picture);
    if (_hasSubDirs(PathOf(node) + '\\'))
        SetExpandable(node);
}
