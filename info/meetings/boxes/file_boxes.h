#pragma once
// Boxes that fill themselves with the files of a folder.

#include "platform/window/controls/controls.h"

#include <string>
#include <string_view>

class FileBox : public TComboBox
{
public:
    FileBox(TWindow* parent, uint32_t id) : TComboBox(parent, id) {}

    // Both add to what is there. The pattern is a folder and "*.EXT". False when the box is empty.
    bool SetDirectory(std::string_view pattern);
    void MakeList(std::string_view folder, std::string_view extension);
};

// Where a box finds the files of one tool. An empty folder or extension changes nothing; the dot may be left out.
class ToolFilePlace
{
public:
    ToolFilePlace(std::string_view root, std::string_view extension);

    void SetRootPath(std::string_view root);
    void SetCurExt(std::string_view extension);
    const std::string& GetRootPath() const { return RootPath; } // with its backslash
    const std::string& GetCurExt() const { return CurExt; }     // without its dot

protected:
    std::string WithExt(const std::string& name) const { return name.empty() ? "" : name + '.' + CurExt; }
    std::string RootPath, CurExt;
};

// These two show the files without their extension, and choose `select`, else the first. False: there is none.
class ToolFileBox : public FileBox, public ToolFilePlace
{
public:
    ToolFileBox(TWindow* parent, uint32_t id, std::string_view root = {}, std::string_view extension = {});

    bool SetDirectory(std::string_view root, std::string_view select, std::string_view extension);
    // Without the file of that whole path; `select` may be the beginning of a name.
    bool SetDirectory(std::string_view root, std::string_view excluded, std::string_view select,
                      std::string_view extension);
    std::string GetEntry(int index) const { return WithExt(GetString(index)); }
};

class ToolList : public TListBox, public ToolFilePlace
{
public:
    ToolList(TWindow* parent, uint32_t id, std::string_view root = {}, std::string_view extension = {});

    bool SetDirectory(std::string_view root, std::string_view select, std::string_view extension);
    void MakeList(std::string_view folder, std::string_view extension); // tells of names that are too long
    std::string GetEntry(int index) const { return WithExt(GetString(index)); }
    void Copy(const ToolList& other);
};
