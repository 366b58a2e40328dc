#pragma once
// The "implode" method of compression: binary mode, a dictionary of 4096 bytes.

#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace host {

std::string Implode(std::string_view bytes);
// Nothing unless they unpack to exactly `size` bytes; more than those are never held.
std::optional<std::string> Explode(std::string_view packed, size_t size);

uint32_t Crc32(std::string_view bytes);

} // namespace host
