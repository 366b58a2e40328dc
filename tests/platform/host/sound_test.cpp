/*
 * Plays a file that holds no sound, then a tune and a proper sound file, and waits until the
 * recorded output contains something other than silence.
 */
#include "platform/host/clock.h"
#include "platform/host/files/files.h"
#include "platform/sound/sound.h"
#include "platform/sound/tunes.h"

#include <gtest/gtest.h>

// The sound library can write what it would play into a file.
TEST(Sound, ReachesTheDeviceAfterAFileThatIsNoSound)
{
    // SDL chooses its driver when the audio is opened, so both variables are set before the first
    // sound.
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", host::NativePath("C:\\HEARD.RAW").c_str(), 1);
    host::ReplaceFile("C:\\NOISE.WAV", "no sound");
    host::ReplaceFile("C:\\FANFARE.WAV", host::TuneFile(2));
    host::PlayFile("C:\\NOISE.WAV");
    host::PlayTune(5);
    host::PlayFile("C:\\FANFARE.WAV");

    std::string heard;
    // Silence is written as zero bytes, so a file that merely grows proves nothing.
    for (int tries = 0; tries < 600 && heard.find_first_not_of('\0') == heard.npos; ++tries) {
        host::Sleep(50);
        host::ReadWholeFile("C:\\HEARD.RAW", heard);
    }
    EXPECT_NE(heard.find_first_not_of('\0'), heard.npos);
}
