#pragma once
// Whole folders, with all that lies in them: also what is hidden, links, and names that no path of the system can say.

#include "platform/host/files/files.h"

namespace host {

FileError TrashFolder(std::string_view path); // where the user can get it back
FileError KeepInTrash(std::string_view path); // a file that is about to be replaced; it stays in its place as well
FileError DropFolder(std::string_view path);  // for good, whatever bears the mark; does not follow links

// The folder that a link in its place leads to; else the path itself.
std::string RealFolder(std::string_view path);

// To change a folder as a whole, double it beside its place, change the copy, and let that take the place. The files of
// both may be the same ones under two names: they are replaced, never written in place.
FileError DoubleFolder(std::string_view path, std::string_view copy);
enum class ToTrash
{
    Whole,  // the old folder
    Changes // what it held and the new one does not
};
// In one step where the disk can do that. Whatever fails leaves the old folder, and nothing in the trash.
FileError ReplaceFolder(std::string_view fresh, std::string_view place, ToTrash old);

// What no list shows and no copy or archive can take along: hidden entries, links to folders or to nothing, and names
// that no new file may have. As people read them, sorted; what the system leaves while it writes is not among them.
FileError ListStrangers(std::string_view folder, std::vector<std::string>& names);

} // namespace host
