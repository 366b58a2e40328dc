// Finding files in a folder of thousands, beside asking the machine for them by their exact names.

#include "bench/best_time.h"
#include "platform/host/files/files.h"

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>
#include <sys/stat.h>

namespace fs = std::filesystem;

constexpr int Files = 3000, Lookups = 1000;

static double TimeOf(const std::string& folder, const std::string& name)
{
    return BestMilliseconds([&] {
        for (int i = 0; i < Lookups; ++i)
            host::FileExists(folder + name + std::to_string(i) + ".WQM");
    });
}

int main()
{
    const fs::path home = fs::temp_directory_path() / "zentara-bench-folders";
    setenv("ZENTARA_HOME", home.c_str(), 1);
    const std::string folder = "C:\\MEETING\\";
    host::CreateFolder(folder);
    const fs::path native = host::NativePath(folder);
    for (int i = 0; i < Files; ++i)
        std::ofstream(native / ("Budget" + std::to_string(i) + ".WQM"));

    const double plain = BestMilliseconds([&] {
        struct stat status = {};
        for (int i = 0; i < Lookups; ++i)
            stat((native / ("Budget" + std::to_string(i) + ".WQM")).c_str(), &status);
    });
    std::printf("%d lookups in a folder of %d files\n", Lookups, Files);
    std::printf("  asked of the machine %8.2f ms\n", plain);
    std::printf("  exact names          %8.2f ms\n", TimeOf(folder, "Budget"));
    std::printf("  another letter case  %8.2f ms\n", TimeOf(folder, "BUDGET"));
    std::printf("  missing names        %8.2f ms\n", TimeOf(folder, "OTHER"));
    fs::remove_all(home);
}
