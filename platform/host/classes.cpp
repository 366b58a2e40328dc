#include "platform/host/classes.h"

#include <dlfcn.h>
#include <filesystem>

namespace host {

namespace {

// Which module holds a class.
struct Registration
{
    std::string_view ClassId;
    const char* Module;
};
constexpr Registration Registrations[] = {
    {"{EE066E02-04A1-404C-B6D6-C7F3350C93CD}", "Brillix"},
};

// Modules lie beside the library that this function is part of.
const Class* LoadClass(const char* module)
{
    Dl_info self;
    if (!dladdr(reinterpret_cast<void*>(&LoadClass), &self))
        return nullptr;
    const auto path = std::filesystem::path(self.dli_fname).replace_filename(module).concat(".so");
    // Never unloaded: what it drives may still be at work when the last object is gone.
    void* library = dlopen(path.c_str(), RTLD_NOW | RTLD_LOCAL);
    return library ? static_cast<const Class*>(dlsym(library, "zt_class")) : nullptr;
}

} // namespace

std::shared_ptr<Object> CreateObject(std::string_view classId)
{
    for (const Registration& entry : Registrations) {
        if (entry.ClassId != classId)
            continue;
        const Class* found = LoadClass(entry.Module);
        return found && found->Id == classId ? found->Create() : nullptr;
    }
    return nullptr;
}

} // namespace host
