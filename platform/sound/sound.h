#pragma once
// Sounds. No call waits; a new sound ends the one before. Without a device, or for a file that is no sound, all stays
// silent.

#include <string_view>

namespace host {

void PlayFile(std::string_view path);
void PlayTune(int number); // one of four short tunes, from 1

} // namespace host
