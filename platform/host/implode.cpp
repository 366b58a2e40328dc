/*
 * Packs and unpacks byte strings with the implode method of libstorm, and computes CRC-32 sums.
 * The library pulls its input and pushes its output through two callbacks; Read and Write serve
 * both directions and share a Stream, handed through as the untyped `state`. Explode knows the
 * unpacked size beforehand and holds the library to it.
 */
#include "platform/host/implode.h"

#include <array>
#include <vector>

// libstorm exports these two, but installs no header for them.
extern "C" {
using Reader = unsigned (*)(char* buffer, unsigned* size, void* state);
using Writer = void (*)(char* buffer, unsigned* size, void* state);
unsigned implode(Reader read, Writer write, char* work, void* state, unsigned* mode, unsigned* dictionary);
unsigned explode(Reader read, Writer write, char* work, void* state);
}

namespace host {

namespace {

constexpr size_t WorkSize = 40'000; // either method needs less, also with pointers of 64 bits

struct Stream
{
    std::string_view In;
    // The most that `Out` may grow to; as it stands, without limit, which is what Implode uses.
    size_t Room = std::string::npos;
    std::string Out = {};
    bool Overflow = false;
};

// Hands out at most *size bytes and moves on past them; 0 means the end. After an overflow it
// feigns that end, so that the library does not go on unpacking in vain.
unsigned Read(char* buffer, unsigned* size, void* state)
{
    Stream& stream = *static_cast<Stream*>(state);
    const size_t count = stream.Overflow ? 0 : stream.In.copy(buffer, *size);
    stream.In.remove_prefix(count);
    return unsigned(count);
}

void Write(char* buffer, unsigned* size, void* state)
{
    Stream& stream = *static_cast<Stream*>(state);
    // `Out` never grows past `Room`, so the subtraction cannot wrap. Once set, the mark stays, and
    // a later, smaller block is not added after a gap.
    stream.Overflow |= *size > stream.Room - stream.Out.size();
    if (!stream.Overflow)
        stream.Out.append(buffer, *size);
}

// Worked out at compile time, one entry for each value of a byte. Byte 0x80 shifts down to 1 in
// seven steps, and the eighth turns it into 0xEDB88320.
constexpr std::array<uint32_t, 256> CrcTable = [] {
    std::array<uint32_t, 256> table{};
    for (uint32_t byte = 0; byte < table.size(); ++byte) {
        table[byte] = byte;
        for (int bit = 0; bit < 8; ++bit)
            table[byte] = (table[byte] >> 1) ^ (table[byte] & 1 ? 0xEDB88320 : 0);
    }
    return table;
}();

} // namespace

std::string Implode(std::string_view bytes)
{
    std::vector<char> work(WorkSize);
    Stream stream{.In = bytes};
    unsigned binary = 0, dictionary = 4096;
    implode(Read, Write, work.data(), &stream, &binary, &dictionary);
    return std::move(stream.Out);
}

std::optional<std::string> Explode(std::string_view packed, size_t size)
{
    // The library reads a byte ahead, and refuses the four bytes that it makes of an empty file.
    const std::string padded = std::string(packed) + '\0';
    std::vector<char> work(WorkSize);
    Stream stream{.In = padded, .Room = size};
    // The result must have exactly `size` bytes: more shows as an overflow, fewer in the last
    // test. Nothing is handed out in part.
    if (explode(Read, Write, work.data(), &stream) != 0 || stream.Overflow || stream.Out.size() != size)
        return std::nullopt;
    return std::move(stream.Out);
}

// The usual CRC-32, with all bits set at the start and turned over at the end. Empty input gives
// 0.
uint32_t Crc32(std::string_view bytes)
{
    uint32_t crc = 0xFFFFFFFF;
    for (char byte : bytes)
        crc = CrcTable[(crc ^ uint8_t(byte)) & 0xFF] ^ (crc >> 8);
    return ~crc;
}

} // namespace host
