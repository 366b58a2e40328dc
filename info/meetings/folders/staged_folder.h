#pragma once
// A folder is filled beside its place, hidden, and takes that place in one step. Whatever fails or stops the program
// before leaves the tree as it was. What it replaces goes to the trash: the old folder whole, or of a folder that was
// begun as it is, all that was changed or removed. Each function answers false after it has told what failed.

#include "info/meetings/folders/tree_folder.h"
#include "platform/host/files/trees.h"

class StagedFolder
{
public:
    explicit StagedFolder(const TreeFolder& place);
    ~StagedFolder(); // what has not taken its place goes
    StagedFolder(const StagedFolder&) = delete;
    StagedFolder& operator=(const StagedFolder&) = delete;

    bool Begin();       // empty
    bool BeginAsItIs(); // with all that lies in its place, also what no list shows. Replace these files, write in none.
    const std::string& Path() const { return Beside; }
    std::string File(std::string_view name) const;
    bool TakeFile(const std::string& from, std::string_view name);
    bool TakeNote(const std::string& from); // when there is one; it gets the folder's name
    // For a folder below that has none: its password, its roster and its current data sets.
    bool TakeIni(const TreeFolder& from, std::string_view below);

    enum class Old
    {
        None, // the place must be free
        Recycle
    };
    bool Commit(Old old = Old::None);

private:
    FileError Clear();
    bool Answer(FileError error, uint32_t message, const std::string& path) const;

    const TreeFolder Place;
    const std::string Home; // of a linked folder the real one
    const std::string Beside;
    host::ToTrash Replaced = host::ToTrash::Whole;
};
