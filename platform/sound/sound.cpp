/*
 * Plays sounds on a thread of their own, so that reading a file or opening the device does not
 * hold up the caller. PlayFile and PlayTune hand Player a function that makes the bytes; its
 * thread takes that function, runs it and passes the bytes to sound_device.so, which it loads
 * itself. There is one place for a waiting sound, so a newer one replaces it.
 */
#include "platform/sound/sound.h"

#include "platform/host/files/paths.h"
#include "platform/sound/tunes.h"

#include <condition_variable>
#include <dlfcn.h>
#include <filesystem>
#include <fstream>
#include <functional>
#include <mutex>
#include <thread>
#include <utility>

namespace {

constexpr uintmax_t LargestFile = 64 << 20;

// Opening a device and reading a file can take seconds, so a thread of its own does both.
class Player
{
public:
    using Sound = std::function<std::string()>; // answers the bytes of a sound file

    void Play(Sound sound)
    {
        std::lock_guard lock(Mutex);
        Next = std::move(sound);
        Wanted.notify_one();
    }

private:
    void Run(std::stop_token stop)
    {
        std::error_code ignored;
        const auto module = std::filesystem::read_symlink("/proc/self/exe", ignored).parent_path() / "sound_device.so";
        void* device = dlopen(module.c_str(), RTLD_NOW | RTLD_LOCAL);
        if (!device)
            return;
        const auto play = reinterpret_cast<void (*)(const char*, int)>(dlsym(device, "zt_sound_play"));
        while (const Sound sound = Take(stop)) {
            // ReadSound gives at most 64 MiB, 67108864 bytes, which fits an int.
            if (const std::string bytes = sound(); !bytes.empty())
                play(bytes.data(), int(bytes.size()));
        }
        reinterpret_cast<void (*)()>(dlsym(device, "zt_sound_close"))();
    }

    Sound Take(std::stop_token stop) // none when the program ends
    {
        std::unique_lock lock(Mutex);
        Wanted.wait(lock, stop, [this] { return Next != nullptr; });
        // Stopping comes first: a sound still waiting is dropped, and the empty answer ends the
        // loop in Run.
        return stop.stop_requested() ? nullptr : std::exchange(Next, nullptr);
    }

    std::mutex Mutex;
    std::condition_variable_any Wanted;
    Sound Next;
    // Must stay last: the thread uses the members above from its start, and it is destroyed before
    // them, which asks it to stop and joins it.
    std::jthread Thread{[this](std::stop_token stop) { Run(stop); }};
};

void Play(Player::Sound sound)
{
    static Player player;
    player.Play(std::move(sound));
}

std::string ReadSound(const std::string& native)
{
    std::error_code error;
    const uintmax_t size = std::filesystem::file_size(native, error);
    std::string bytes(error || size > LargestFile ? 0 : size, '\0');
    return !bytes.empty() && std::ifstream(native, std::ios::binary).read(bytes.data(), std::streamsize(size)) ? bytes
                                                                                                               : "";
}

} // namespace

void host::PlayFile(std::string_view path)
{
    // The path is turned into a string here, as the view may be gone when the thread reads the
    // file.
    if (!path.empty())
        Play([native = NativePath(path)] { return ReadSound(native); });
}

void host::PlayTune(int number)
{
    Play([number] { return TuneFile(number); });
}
