#pragma once
// A module of resources: texts, dialogs, menus, short cuts and pictures, each by number. A folder of plain text files
// in `resources/`, compiled into a library of the module's name.
//
// Code names the numbers that it looks up in the namespaces `text`, `dialog`, `menu` and `picture`; a test finds each
// that no module holds.

#include "platform/window/frames/menu.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

enum class ResourceKind
{
    Text,
    Dialog,
    Menu,
    Accelerators,
    Picture
};

struct TVersion
{
    uint32_t High = 0, Low = 0;
};

class TModule
{
public:
    // Null when there is no such module beside the program. Asked again, it answers the same one.
    static TModule* Load(std::string_view name);

    const std::string& Name() const { return Called; }
    const std::string& ProductName() const { return Product; }
    TVersion Version() const { return Release; }

    bool Has(ResourceKind kind, uint32_t id) const;
    std::string Text(uint32_t id) const; // empty when it has none
    TMenu Menu(uint32_t id) const;
    TAccelerators Accelerators(uint32_t id) const;
    std::string_view File(std::string_view name) const;                   // any file of the folder, as it stands
    std::vector<std::string_view> FilesIn(std::string_view folder) const; // likewise, in the order of their names

    struct Impl;
    const Impl& Data() const { return *State; }
    ~TModule();

private:
    TModule();
    std::string Called, Product;
    TVersion Release;
    std::unique_ptr<Impl> State;
};
