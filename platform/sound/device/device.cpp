// The loudspeakers. A module of its own; only the thread of sound.cpp calls it.

#include <SDL.h>
#include <SDL_mixer.h>

namespace {

constexpr int Channel = 0, Rate = 44100, Stereo = 2, BufferSamples = 1024;

bool Opened = false;
Mix_Chunk* Playing = nullptr;

void Stop()
{
    Mix_HaltChannel(Channel);
    Mix_FreeChunk(Playing);
    Playing = nullptr;
}

} // namespace

// The bytes are those of a sound file. A device that is missing is looked for again the next time.
extern "C" void zt_sound_play(const char* bytes, int size)
{
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    if (!Opened && !(Opened = Mix_OpenAudio(Rate, AUDIO_S16SYS, Stereo, BufferSamples) == 0))
        return;
    Stop();
    if ((Playing = Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes, size), 1)))
        Mix_PlayChannel(Channel, Playing, 0);
}

extern "C" void zt_sound_close()
{
    if (Opened) {
        Stop();
        Mix_CloseAudio();
    }
    Opened = false;
    Mix_Quit();
    SDL_Quit();
}
