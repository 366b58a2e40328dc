#include "core/app/module_manager.h"

#include "platform/host/text.h"

namespace {

template <class Holds>
TModule* FirstOf(const ModuleList& list, Holds holds)
{
    for (TModule* module : list)
        if (module && holds(*module))
            return module;
    return nullptr;
}

} // namespace

ModuleManager::ModuleManager(TModule* program, ModuleList core, ModuleList tools, ResourceLoader byResource,
                             NameLoader byName)
    : Program(program), Core(std::move(core)), Tools(std::move(tools)), ByResource(std::move(byResource)),
      ByName(std::move(byName))
{
}

TModule* ModuleManager::GetModule(uint32_t id, ResourceKind kind) const
{
    if (kind == ResourceKind::Text)
        return nullptr;
    auto holds = [&](TModule& module) { return module.Has(kind, id); };
    if (TModule* module = FirstOf(Core, holds))
        return module;
    if (Program && holds(*Program))
        return Program;
    if (TModule* module = FirstOf(Tools, holds))
        return module;
    if (TModule* module = ByResource ? ByResource(id, kind) : nullptr)
        return module;
    return kind == ResourceKind::Accelerators ? Program : nullptr;
}

TModule* ModuleManager::GetModule(std::string_view name) const
{
    std::string full(name);
    if (full.find('.') == std::string::npos)
        full += ".DLL";
    auto isCalled = [&](TModule& module) { return host::SameNoCase(module.Name() + ".DLL", full); };
    if (TModule* module = FirstOf(Core, isCalled))
        return module;
    if (TModule* module = FirstOf(Tools, isCalled))
        return module;
    return ByName ? ByName(full) : nullptr;
}

TMenu ModuleManager::GetMenu(uint32_t id) const
{
    TModule* module = GetModule(id, ResourceKind::Menu);
    return module ? module->Menu(id) : TMenu();
}

TMenu ModuleManager::GetPopup(uint32_t id) const
{
    TMenu menu = GetMenu(id);
    return menu.IsEmpty() ? TMenu() : TMenu(menu.Items.front().Items);
}

TAccelerators ModuleManager::GetAccelerators(uint32_t id) const
{
    TModule* module = GetAccelModule(id);
    if (!module || !module->Has(ResourceKind::Accelerators, id))
        module = GetModule(id, ResourceKind::Menu); // all its keys may stand at its items
    return module ? module->Accelerators(id) : TAccelerators();
}

TModule* ModuleManager::GetStringModule(uint32_t id) const
{
    auto holds = [id](TModule& module) { return !module.Text(id).empty(); };
    if (!IsOwnText(id)) {
        if (TModule* module = FirstOf(Core, holds))
            return module;
        if (TModule* module = FirstOf(Tools, holds))
            return module;
        if (TModule* module = ByResource ? ByResource(id, ResourceKind::Text) : nullptr)
            return module;
    }
    return Program && holds(*Program) ? Program : nullptr;
}

TModule* ModuleManager::GetStringModule(uint32_t id, uint32_t lastId) const
{
    TModule* module = GetStringModule(id);
    return module && lastId > id && module->Text(lastId).empty() ? nullptr : module;
}

std::string ModuleManager::GetString(uint32_t id) const
{
    TModule* module = GetStringModule(id);
    return module ? module->Text(id) : std::string();
}
