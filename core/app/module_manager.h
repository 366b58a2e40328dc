#pragma once
// Which of the loaded modules holds a text, a dialog, a menu or a picture of a number.

#include "platform/resource/module.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

using ModuleList = std::vector<TModule*>;

class ModuleManager
{
public:
    // Asked when no listed module holds a resource or has a name; each may answer null.
    using ResourceLoader = std::function<TModule*(uint32_t id, ResourceKind kind)>;
    using NameLoader = std::function<TModule*(std::string_view name)>;

    // The core list is searched first, then the program's own module, then the tool list.
    ModuleManager(TModule* program, ModuleList core, ModuleList tools, ResourceLoader byResource = {},
                  NameLoader byName = {});

    TModule* GetModule(uint32_t id, ResourceKind kind) const; // not for texts: see GetStringModule
    TModule* GetModule(std::string_view name) const;          // with or without ".DLL", in any letter case
    TModule* GetDialogModule(uint32_t id) const { return GetModule(id, ResourceKind::Dialog); }
    TModule* GetAccelModule(uint32_t id) const { return GetModule(id, ResourceKind::Accelerators); }
    TMenu GetMenu(uint32_t id) const;  // empty when no module has it
    TMenu GetPopup(uint32_t id) const; // what the first entry of the menu opens
    TAccelerators GetAccelerators(uint32_t id) const;

    std::string GetString(uint32_t id) const; // empty when no module has a text
    // The module whose text GetString answers; null when there is none.
    TModule* GetStringModule(uint32_t id) const;
    // The module that holds both texts of a series.
    TModule* GetStringModule(uint32_t id, uint32_t lastId) const;

private:
    TModule* Program;
    ModuleList Core, Tools;
    ResourceLoader ByResource;
    NameLoader ByName;
};

// The texts 14001 to 14501 speak about missing modules, so they come from the program's own module alone.
constexpr bool IsOwnText(uint32_t id)
{
    return id >= 14001 && id <= 14501;
}
