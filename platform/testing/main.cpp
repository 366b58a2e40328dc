// The tests' main function: no display, none of a person's settings, and an empty drive for each test.

#include "platform/host/files/paths.h"

#include <cstdlib>
#include <filesystem>
#include <gtest/gtest.h>
#include <map>
#include <sanitizer/lsan_interface.h>
#include <string>
#include <unistd.h>

// The host's libraries for fonts and for the desktop's messages keep what they read until the process ends.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libfontconfig\nleak:libdbus\n";
}
// Otherwise the check for leaks guesses where loaded libraries keep the data of a thread, and may look at a wrong
// place.
extern "C" const char* __asan_default_options()
{
    return "intercept_tls_get_addr=0";
}

extern "C" const char* __lsan_default_options()
{
    return "print_suppressions=0";
}

namespace {

namespace fs = std::filesystem;

// Language, fonts, desktop, display, loudspeakers and scale of whoever runs the tests change nothing.
void ForgetThePerson(const fs::path& home)
{
    std::map<std::string, std::string> kept = {
        {"HOME", home},
        {"XDG_DATA_HOME", home},
        {"XDG_RUNTIME_DIR", home},
        {"LANG", "C.UTF-8"},
        {"QT_QPA_PLATFORM", "offscreen"},
        {"DBUS_SESSION_BUS_ADDRESS", "disabled:"},
        {"SDL_AUDIODRIVER", "dummy"},
    };
    // What the fonts' library has learnt about the machine saves it seconds.
    const char* person = getenv("HOME");
    kept.emplace("XDG_CACHE_HOME", std::string(person ? person : "") + "/.cache");
    for (const char* name : {"PATH", "TMPDIR", "LD_LIBRARY_PATH", "XDG_CACHE_HOME", "ASAN_OPTIONS", "LSAN_OPTIONS",
                             "UBSAN_OPTIONS", "QT_LOGGING_RULES", "ZT_PICTURES", "ZT_MOVES", "ZT_SEED"}) {
        if (const char* value = getenv(name))
            kept[name] = value;
    }
    clearenv();
    for (const auto& [name, value] : kept)
        setenv(name.c_str(), value.c_str(), 1);
}

class EmptyDrives : public testing::EmptyTestEventListener
{
public:
    explicit EmptyDrives(fs::path root) : Root(std::move(root)) {}

private:
    void OnTestStart(const testing::TestInfo&) override
    {
        const fs::path home = Root / std::to_string(++Count);
        fs::create_directory(home);
        setenv("ZENTARA_HOME", home.c_str(), 1);
        setenv("XDG_DATA_HOME", home.c_str(), 1); // the desktop's trash
        host::SetCurrentFolder(host::JoinPath(host::ProgramPath(), ".."));
    }

    const fs::path Root;
    int Count = 0;
};

} // namespace

int main(int argc, char** argv)
{
    testing::InitGoogleTest(&argc, argv);

    std::string home = fs::temp_directory_path() / "zentara-test-XXXXXX";
    if (!mkdtemp(home.data())) {
        perror(home.c_str());
        return 1;
    }
    ForgetThePerson(home);
    testing::UnitTest::GetInstance()->listeners().Append(new EmptyDrives(home));
    int result = RUN_ALL_TESTS();

    std::error_code ignored;
    fs::remove_all(home, ignored);
#ifdef __SANITIZE_ADDRESS__
    // Later the toolkit's threads are ending, and what they still hold would look lost.
    __lsan_do_leak_check();
#endif
    return result;
}
