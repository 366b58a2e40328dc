#pragma once
// A folder is filled beside its place, hidden, and takes that place in one step. Whatever fails or stops the program
// before leaves the tree as it was. Failures are told to the person.

#include "info/meetings/folders/tree_folder.h"

class StagedFolder
{
public:
    explicit StagedFolder(const TreeFolder& place);
    ~StagedFolder(); // what has not taken its place goes
    StagedFolder(const StagedFolder&) = delete;
    StagedFolder& operator=(const StagedFolder&) = delete;

    bool Begin(); // empty
    const std::string& Path() const { return Beside; }
    std::string File(std::string_view name) const;
    bool TakeFile(const std::string& from, std::string_view name);
    bool TakeNote(const std::string& from); // when there is one; it gets the folder's name

    enum class Old
    {
        None, // the place must be free
        Drop,
        Recycle // its files go where the person can get them back
    };
    bool Commit(Old old = Old::None);

private:
    bool Clear();

    const TreeFolder Place;
    const std::string Beside;
};
