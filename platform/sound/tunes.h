#pragma once

#include <string>

namespace host {

// One of the four short tunes, from 1, as the bytes of a sound file. Empty for another number.
std::string TuneFile(int number);

} // namespace host
