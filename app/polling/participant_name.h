#pragma once

#include "records/roster.h"

#include <string>

// For lists and messages: somebody without a name is called by their row in the roster.
std::string ParticipantName(const tWPARTICIPANT0x02_tag& person, size_t position);
