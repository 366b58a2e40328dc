// Finding files in a folder of thousands, beside asking the machine for them by their exact names. Reading the folder
// for each of them would take hundreds of times as long.

#include "bench/best_time.h"
#include "bench/limits.h"
#include "bench/own_home.h"
#include "platform/host/files/files.h"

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
    const OwnHome home;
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
    ReportRatio("finding files by their exact names", TimeOf(folder, "Budget"), plain, 10);
    ReportRatio("by names in another letter case", TimeOf(folder, "BUDGET"), plain, 20);
    ReportRatio("finding that they are missing", TimeOf(folder, "OTHER"), plain, 20);
}
