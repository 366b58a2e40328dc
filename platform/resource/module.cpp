/*
 * Turns a shared library that lies beside the program into a TModule, and hands out its contents
 * by number or file name. Load finds the library, walks its table of files and gives the list to
 * Impl, which answers later questions; picture numbers come from AddPictures instead. Loaded
 * modules stay in one static map, so the pointers that Load hands out stay good while the program
 * runs.
 */
#include "platform/resource/module.h"

#include "platform/draw/pictures.h"
#include "platform/resource/contents.h"

#include <algorithm>
#include <dlfcn.h>
#include <filesystem>
#include <map>

namespace {

// One row of the table that the build makes from a module's folder; the last has no name.
struct FileRow
{
    const char* Name;
    const char* Text;
    uint64_t Size;
};

// The modules share one table name, so RTLD_LOCAL keeps them apart and dlsym asks each library by
// its own handle.
const FileRow* OpenLibrary(std::string_view name)
{
    std::error_code ignored;
    std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe", ignored);
    std::filesystem::path path = program.parent_path() / (std::string(name) + ".so");
    void* library = dlopen(path.c_str(), RTLD_NOW | RTLD_LOCAL);
    return library ? static_cast<const FileRow*>(dlsym(library, "zt_resource_files")) : nullptr;
}

} // namespace

// The header only declares Impl, and unique_ptr needs the whole type to destroy it.
TModule::TModule() = default;
TModule::~TModule() = default;

TModule* TModule::Load(std::string_view name)
{
    static std::map<std::string, std::unique_ptr<TModule>, std::less<>> loaded;
    if (auto known = loaded.find(name); known != loaded.end())
        return known->second.get();
    if (name.empty() || name.find('/') != std::string_view::npos)
        return nullptr;

    const FileRow* row = OpenLibrary(name);
    if (!row)
        return nullptr;
    std::vector<resource::ModuleFile> files;
    for (; row->Name; row++)
        files.push_back({row->Name, {row->Text, row->Size}});

    std::string pictures; // each folder may list its own
    for (const resource::ModuleFile& file : files) {
        // The added line break keeps one list's last line from joining the next list's first.
        if (file.Name.ends_with("pictures.txt"))
            pictures.append(file.Text).append("\n");
    }

    std::unique_ptr<TModule> module(new TModule);
    module->State = std::make_unique<Impl>(std::move(files));
    module->Called = name;
    module->Product = module->State->Product();
    module->Release = module->State->Version();
    // State must be set before this call, as the callback reads through File.
    module->State->Pictures =
        AddPictures(pictures, [&](std::string_view file) { return module->File("pictures/" + std::string(file)); });
    return loaded.emplace(std::string(name), std::move(module)).first->second.get();
}

bool TModule::Has(ResourceKind kind, uint32_t id) const
{
    if (kind == ResourceKind::Picture)
        return std::find(State->Pictures.begin(), State->Pictures.end(), id) != State->Pictures.end();
    return State->Has(kind, id);
}
std::string TModule::Text(uint32_t id) const
{
    return State->Text(id);
}
TMenu TModule::Menu(uint32_t id) const
{
    return State->Menu(id);
}
TAccelerators TModule::Accelerators(uint32_t id) const
{
    return State->Accelerators(id);
}
std::string_view TModule::File(std::string_view name) const
{
    return State->File(name);
}
std::vector<std::string_view> TModule::FilesIn(std::string_view folder) const
{
    return State->FilesIn(folder);
}
