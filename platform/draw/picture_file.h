#pragma once

#include "platform/draw/dc.h"

// Reads a picture by the system's path. Empty when the file is missing, or no picture.
TBitmap LoadPicture(std::string_view path);
