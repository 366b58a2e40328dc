#include "platform/host/machine.h"

#include "platform/host/text.h"

#include <filesystem>
#include <fstream>
#include <sys/stat.h>
#include <sys/utsname.h>
#include <unistd.h>

namespace {

// What stands behind the key and its sign in a file of the system's, without quotes and blanks.
std::string ValueIn(const char* path, std::string_view key)
{
    std::ifstream file(path);
    for (std::string line; std::getline(file, line);) {
        const size_t first = line.starts_with(key) ? line.find_first_not_of("=:\" \t", key.size()) : line.npos;
        if (first != line.npos)
            return host::FromUtf8(line.substr(first, line.find_last_not_of("\" ") - first + 1));
    }
    return {};
}

utsname Kernel()
{
    utsname kernel{};
    uname(&kernel);
    return kernel;
}

} // namespace

std::string host::SystemName()
{
    const std::string name = ValueIn("/etc/os-release", "PRETTY_NAME");
    return name.empty() ? Kernel().sysname : name;
}

std::string host::SystemVersion()
{
    const std::string release = Kernel().release;
    return release.substr(0, release.find_first_not_of("0123456789", release.find('.') + 1));
}

std::string host::ProcessorName()
{
    const std::string name = ValueIn("/proc/cpuinfo", "model name");
    return name.empty() ? Kernel().machine : name;
}

std::optional<int64_t> host::MemorySize()
{
    const int64_t pages = sysconf(_SC_PHYS_PAGES);
    return pages > 0 ? std::optional(pages * sysconf(_SC_PAGESIZE)) : std::nullopt;
}

std::optional<int64_t> host::FreeSpace(std::string_view folder)
{
    std::error_code error;
    const auto space = std::filesystem::space(NativePath(folder), error);
    return error ? std::nullopt : std::optional(int64_t(space.available));
}

std::optional<FileInfo> host::ProgramFile(std::string_view name)
{
    std::error_code ignored;
    const auto folder = std::filesystem::read_symlink("/proc/self/exe", ignored).parent_path();
    const std::string bare(name);
    for (const std::string& file : {bare, "lib" + bare + ".so", bare + ".so"}) {
        struct stat facts;
        if (stat((folder / file).c_str(), &facts) == 0)
            return FileInfo{.Name = file, .Size = facts.st_size, .Changed = {facts.st_mtime}};
    }
    return std::nullopt;
}
