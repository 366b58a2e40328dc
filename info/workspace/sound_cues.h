#pragma once

// With `fromFiles`, the numbers 1 to 16 play that entry of the sound set; without, 1 to 4 play a short tune; all else
// is silent. They return at once, and a new sound ends the one before.

#include <string>
#include <string_view>

std::string SoundSetPath(); // of the installation
void PlayCue(std::string_view soundSet, int number, bool fromFiles);

inline void PlayQuestion(std::string_view soundSet, int number, bool fromFiles)
{
    PlayCue(soundSet, number, fromFiles);
}
inline void PlayQuarter(std::string_view soundSet, int number, bool fromFiles)
{
    PlayCue(soundSet, number, fromFiles);
}
inline void PlayEnd(std::string_view soundSet, int number, bool fromFiles)
{
    PlayCue(soundSet, number, fromFiles);
}
inline void PlayPolling(std::string_view soundSet, int number, bool fromFiles)
{
    PlayCue(soundSet, number, fromFiles);
}
