#include "platform/window/frames/recent.h"

#include "platform/host/text.h"

#include <algorithm>

namespace {

constexpr std::string_view Section = "Recent files";

void Write(TProfile& ini, const std::vector<std::string>& files, int most)
{
    for (int i = 0; i < most; i++) {
        std::string key = std::to_string(i + 1);
        if (i < int(files.size()))
            ini.WriteString(Section, key, files[size_t(i)]);
        else
            ini.RemoveKey(Section, key);
    }
}

void Drop(std::vector<std::string>& files, std::string_view path)
{
    std::erase_if(files, [&](const std::string& file) { return host::SameNoCase(file, path); });
}

} // namespace

TRecentFiles::TRecentFiles(std::string_view iniPath, int entries) : Ini(iniPath), Most(entries) {}

std::vector<std::string> TRecentFiles::Files() const
{
    std::vector<std::string> files;
    for (int i = 1; i <= Most; i++) {
        std::string file = Ini.GetString(Section, std::to_string(i));
        if (!file.empty())
            files.push_back(file);
    }
    return files;
}

void TRecentFiles::SaveMenuChoice(std::string_view path)
{
    std::vector<std::string> files = Files();
    Drop(files, path);
    files.insert(files.begin(), std::string(path));
    if (int(files.size()) > Most)
        files.resize(size_t(Most));
    Write(Ini, files, Most);
}

void TRecentFiles::RemoveMenuChoice(std::string_view path)
{
    std::vector<std::string> files = Files();
    Drop(files, path);
    Write(Ini, files, Most);
}
