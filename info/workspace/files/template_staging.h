#pragma once

// The files of a template are put together in the temporary folder, and packed from there.

#include <string_view>

void EmptyStagingFolder(std::string_view folder);
bool CompressStagingFolder(std::string_view folder, std::string_view archive); // and empties it; tells a failure
