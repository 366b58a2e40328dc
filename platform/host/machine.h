#pragma once
// What the program runs on, and what it consists of. A text is empty, and a number missing, when the machine does not
// tell.

#include "platform/host/files/files.h"

#include <optional>

namespace host {

std::string SystemName();    // "Debian GNU/Linux 12 (bookworm)"
std::string SystemVersion(); // of its kernel: "6.1"
std::string ProcessorName();
std::optional<int64_t> MemorySize();
std::optional<int64_t> FreeSpace(std::string_view folder);

// A program, library or module that lies beside the running program, by its name without any extension.
std::optional<FileInfo> ProgramFile(std::string_view name);

} // namespace host
