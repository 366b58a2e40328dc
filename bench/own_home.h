#pragma once

#include <cstdlib>
#include <filesystem>
#include <string>

// Empty drives and settings while it lives, so that a measurement touches none of a person's.
class OwnHome
{
public:
    OwnHome()
    {
        if (!mkdtemp(Folder.data()))
            std::abort();
        setenv("ZENTARA_HOME", Folder.c_str(), 1);
    }
    ~OwnHome() { std::filesystem::remove_all(Folder); }
    OwnHome(const OwnHome&) = delete;

private:
    std::string Folder = std::filesystem::temp_directory_path() / "zentara-bench-XXXXXX";
};
