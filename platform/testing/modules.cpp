#include "platform/testing/modules.h"

#include <algorithm>
#include <filesystem>

std::vector<TModule*> AllModules()
{
    std::vector<TModule*> modules;
    for (auto& entry :
         std::filesystem::directory_iterator(std::filesystem::read_symlink("/proc/self/exe").parent_path())) {
        std::string name = entry.path().stem();
        if (entry.path().extension() != ".so" || name.starts_with("lib"))
            continue;
        if (TModule* module = TModule::Load(name))
            modules.push_back(module);
    }
    std::sort(modules.begin(), modules.end(), [](TModule* a, TModule* b) { return a->Name() < b->Name(); });
    return modules;
}
