#pragma once

#include <cstdint>

namespace host {

// How many calls the disk has refused in this run, but for those that found something missing, or there already. Work
// that asks a thousand small questions compares it at its end: was each "no" an answer?
uint64_t DiskFailures();

} // namespace host
