// The tests' main function: no display, and a data folder of the process's own.

#include <cstdlib>
#include <filesystem>
#include <gtest/gtest.h>
#include <unistd.h>

// The host's libraries for fonts and for the desktop's messages keep what they read until the process ends.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libfontconfig\nleak:libdbus\n";
}
extern "C" const char* __lsan_default_options()
{
    return "print_suppressions=0";
}

int main(int argc, char** argv)
{
    namespace fs = std::filesystem;
    setenv("QT_QPA_PLATFORM", "offscreen", 0);

    fs::path home = fs::temp_directory_path() / ("zentara-test-" + std::to_string(getpid()));
    fs::create_directories(home);
    setenv("ZENTARA_HOME", home.c_str(), 1);
    setenv("XDG_DATA_HOME", home.c_str(), 1); // the desktop's trash

    testing::InitGoogleTest(&argc, argv);
    int result = RUN_ALL_TESTS();

    std::error_code ignored;
    fs::remove_all(home, ignored);
    return result;
}
